namespace Game;

/// <summary>What the battle's map holds besides its roles.</summary>
public sealed class GameScene
{
    public static readonly GameStar s_gameStar = new();
}
