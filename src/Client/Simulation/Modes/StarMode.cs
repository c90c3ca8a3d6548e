namespace Game;

/// <summary>Two teams carry stars home.</summary>
public partial class StarMode : BaseMode;
