namespace Game;

/// <summary>Shows a bot's role.</summary>
public class AIView : RoleView;
