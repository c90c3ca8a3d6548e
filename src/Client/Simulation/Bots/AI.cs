namespace Game;

/// <summary>A role controlled by a bot.</summary>
public partial class AI : Role;
