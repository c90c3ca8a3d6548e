namespace Game;

/// <summary>The view of a bot's role.</summary>
public class AIView : RoleView;
