namespace Game;

/// <summary>Makes and removes the stars of the battle.</summary>
public sealed partial class GameStar
{
    public readonly StarPool starPool = new();
}
