namespace Game;

/// <summary>The tools of the battle.</summary>
public partial class ToolManager : WorldObjectManager<Tool>;
