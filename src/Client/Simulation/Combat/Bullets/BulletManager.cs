namespace Game;

/// <summary>The bullets of the battle.</summary>
public partial class BulletManager : WorldObjectManager<Bullet>;
