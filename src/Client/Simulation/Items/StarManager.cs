namespace Game;

/// <summary>The stars of the battle.</summary>
public partial class StarManager : WorldObjectManager<Star>;
