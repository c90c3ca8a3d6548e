namespace Game;

/// <summary>A creature that belongs to nobody.</summary>
public partial class Neutral : Role;
