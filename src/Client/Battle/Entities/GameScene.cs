namespace Game;

/// <summary>What the battle's map holds besides its roles.</summary>
public sealed partial class GameScene
{
    public static GameStar s_gameStar => Battle.Current.gameStar;
    public static GameHole s_gameHole => Battle.Current.gameHole;
    public static DynamicGenerater s_generator => Battle.Current.generator;
}
