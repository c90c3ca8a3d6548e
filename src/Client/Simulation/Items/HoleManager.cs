namespace Game;

/// <summary>The holes of the battle.</summary>
public partial class HoleManager : WorldObjectManager<Hole>;
