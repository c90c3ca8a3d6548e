namespace Game;

/// <summary>Each for itself, while poison closes in: the last one standing wins.</summary>
public partial class JediMode : BaseMode;
