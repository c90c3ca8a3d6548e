using System.Collections.Generic;

namespace Game;

/// <summary>What the battle's map holds besides its roles.</summary>
public sealed partial class GameScene
{
    /// <summary>Names the files of all that the map can hold.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        s_gameHole.LoadRes(mapNames);
        SceneConfig scene = GameMain.s_gameConfig.sceneConfig;
        GameMain.AddRes(mapNames, scene.linePrefabPath);
        foreach (string path in scene.waterConfig.mapWaterGfxs.Values) GameMain.AddRes(mapNames, path);
        GameMain.AddRes(mapNames, scene.grassConfig.normal);
        GameMain.AddRes(mapNames, scene.grassConfig.alpha);
        GameMain.AddRes(mapNames, scene.grassConfig.shake);
    }

    /// <summary>Makes what the built map holds. The files are loaded.</summary>
    public void Init()
    {
        s_gameHole.Init();
        GameLogic.s_bridges.Init();
        GameLogic.s_grass.Init();
        GameLogic.s_collision.Init();
        GameLogic.s_path.Init();
    }

    public void Destroy()
    {
        s_gameHole.Destroy();
        GameLogic.s_collision.Destroy();
        GameLogic.s_bridges.Destroy();
        GameLogic.s_grass.Destroy();
        GameLogic.s_path.Destroy();
    }

    public static GameStar s_gameStar => Battle.Current.gameStar;
    public static GameHole s_gameHole => Battle.Current.gameHole;
    public static DynamicGenerater s_generator => Battle.Current.generator;
}
