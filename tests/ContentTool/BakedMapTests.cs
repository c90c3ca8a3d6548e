/*
 * Loads both baked variants of Map1 through GameConfig and queries their terrain, then checks that
 * the battle version follows a map's content. Neither test runs a Walk: one fills the game's
 * static config itself, and the other bakes a project and reads BattleVersion.Current from the
 * result.
 */
using System.Linq;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests how battles load the maps that a build has baked.</summary>
public sealed class BakedMapTests
{
    [Theory, InlineData(1), InlineData(2)]
    public void A_battle_can_load_every_variant_of_the_map_and_its_scene(int variant)
    {
        using FrameworkRun run = new(develops: true);
        using LogLines log = new();
        GameConfig config = GameMain.s_gameConfig = new GameConfig();
        SceneObject scene = Resources.Load<SceneObject>($"Prefab/Config/Environment/Map1_Scene_{variant}.prefab")!.Copy();
        Assert.Equal(variant == 2, scene.Child("PoisonRoot/PoisonWall/PoisonWall_4") != null);
        string path = $"Prefab/Config/Environment/Map1_Collide_{variant}.asset";
        // Puts the collision asset in the cache under its path before the config is loaded and
        // initialized.
        run.Engine.ResourceManager.AssetCache[path] = Resources.Load<CollideConfigAsset>(path)!;
        config.sceneConfig.sceneName = "Map1";
        config.sceneConfig.cfgIndex = variant;
        config.LoadRes([]);
        Assert.True(config.Init());
        Assert.Empty(log);
        Assert.All(config.listCollides, thing => Assert.NotNull(thing.cc.goConfig));
        Assert.Equal(variant == 1 ? 2 : 0, config.listVictories.Count(area => area.vc.goConfig!.Get<MeshRenderer>()!.Material!.Has("_MainColor")));

        CollisionManager collision = GameLogic.s_collision;
        collision.Init();
        CollideConfig_Fix bridge = config.GetTerrainTypeConfigByIndex(AreaTerrainType.Bridge, 0)!;
        Assert.Equal(AreaTerrainType.Bridge, collision.GetPosTerrain(bridge.x, bridge.z, false).type);
        Assert.Equal(AreaTerrainType.Water, collision.GetPosTerrain(bridge.x - 3, bridge.z, false).type);
        // Starts from the water just checked, so the search has to move the point. Multiplying by
        // 5 turns a position into a cell index: 2.4 becomes 12.
        collision.GetNearLegalPos(new PosInfo(bridge.x - 3, bridge.z, Fix.One), out Fix x, out Fix z);
        Assert.NotEqual(GridMap.Blocked, collision.GetMap(6)!.getMap((x * 5).toInt(), (z * 5).toInt()));
    }

    [Fact]
    public void Changing_a_map_changes_the_battle_version_unless_only_comments_change()
    {
        using ContentProject project = new();
        string before = project.Read("Map/Map1.map");
        // The order matters: the resources must point to the newly baked output before the version
        // is read.
        int Bake(string text)
        {
            project.Write("Map/Map1.map", text);
            project.ExpectNoMessages(bakesMaps: true);
            Resources.Source = Bundle.FromFolder(project.Root, "Assets/Zorva");
            return BattleVersion.Current;
        }
        int version = Bake(before);
        Assert.Equal(version, Bake("# Nothing new.\n" + before));
        // Moves one crate by 0.2. If the map lacked this text, Replace would change nothing and
        // the check would fail.
        Assert.NotEqual(version, Bake(before.Replace("crate 18.2 17.2", "crate 18.2 17.4")));
    }
}
