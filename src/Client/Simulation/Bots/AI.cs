namespace Game;

/// <summary>A role that a bot steers.</summary>
public partial class AI : Role;
