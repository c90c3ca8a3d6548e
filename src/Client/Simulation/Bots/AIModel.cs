namespace Game;

/// <summary>The simulated state of a bot's role.</summary>
public partial class AIModel : RoleModel;
