using Zorva.Engine;

namespace Game;

/// <summary>The configuration that battles read.</summary>
public sealed class GameConfig : Behaviour
{
    public readonly ConfigManager config = new();
}
