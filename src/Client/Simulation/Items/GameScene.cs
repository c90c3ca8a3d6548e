using System.Collections.Generic;

namespace Game;

/// <summary>Creates everything on the battle's map except for the roles.</summary>
public sealed partial class GameScene
{
    public static GameFood s_gameFood => Battle.Current.gameFood;
    public static GameTool s_gameTool => Battle.Current.gameTool;
    public static GameStar s_gameStar => Battle.Current.gameStar;
    public static GameHole s_gameHole => Battle.Current.gameHole;
    public static GameBullet s_gameBullet => Battle.Current.gameBullet;
    public static DynamicGenerater s_generator => Battle.Current.generator;

    /// <summary>The background music, loaded and played by scripts.</summary>
    public readonly AudioItem gameMusicBG = new();

    /// <summary>Collects the asset files to load for everything that may appear on the map, except for the roles.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        s_gameFood.LoadRes(mapNames);
        s_gameTool.LoadRes(mapNames);
        s_gameStar.LoadRes(mapNames);
        s_gameHole.LoadRes(mapNames);
        s_gameBullet.LoadRes(mapNames);
        SceneConfig scene = GameMain.s_gameConfig.sceneConfig;
        GameMain.AddRes(mapNames, scene.linePrefabPath);
        foreach (string path in scene.waterConfig.mapWaterGfxs.Values) GameMain.AddRes(mapNames, path);
        GameMain.AddRes(mapNames, scene.grassConfig.normal);
        GameMain.AddRes(mapNames, scene.grassConfig.alpha);
        GameMain.AddRes(mapNames, scene.grassConfig.shake);
    }

    /// <summary>Creates the objects on the map, after the assets have been loaded.</summary>
    public void Init()
    {
        s_gameFood.Init();
        s_gameTool.initToolPool();
        s_gameStar.Init();
        s_gameHole.Init();
        s_gameBullet.Init();
        s_generator.Init();
        GameLogic.s_bridges.Init();
        GameLogic.s_grass.Init();
        GameLogic.s_collision.Init();
        GameLogic.s_path.Init();
        if (Battle.Current.hasViews) Battle.Current.sounds.Init();
    }

    public void Destroy() => gameMusicBG.Destroy();
}
