namespace Game;

/// <summary>What a bot's role is and can do.</summary>
public partial class AIModel : RoleModel;
