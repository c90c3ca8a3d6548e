/*
 * Checks the lists of a battle's configuration that say which roles, creatures and bullets it
 * needs. Each test starts with a new GameConfig, which is also the static one that the tested
 * classes look ids up in. The constructor adds a few rows, one of them broken on purpose, and the
 * tests compare the resulting lists and log lines.
 */
using System.Linq;
using Game;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

public class BattleConfigTests
{
    /// <summary>
    /// The static field is replaced as well, because Init and the scripts find the configuration
    /// there and not through a parameter.
    /// </summary>
    private readonly GameConfig _config = GameMain.s_gameConfig = new GameConfig();

    public BattleConfigTests()
    {
        _config.roleMetas.Add(new RoleMeta { id = 3 });
        _config.summonMetas.Add(new SummonMeta { id = 50, name = "Cat" });
        _config.skinMetas.Add(new SkinMeta { id = 1, role_id = 3, role_char = "Slime" });
        // Role 4 has no row, which the tests need for the case of a skin with an unknown role.
        _config.skinMetas.Add(new SkinMeta { id = 2, role_id = 4 });
    }

    [Fact]
    public void A_skin_determines_the_role_of_a_player_but_not_of_a_summoned_creature()
    {
        // Both have the same ids and differ in roleType: the role takes 3 from its skin, the
        // creature keeps its own cfg_id 50.
        RoleItemConfig role = new() { skin_id = 1, cfg_id = 50, groupIndex = 2 }, summon = new() { skin_id = 1, cfg_id = 50, roleType = RoleType.Summon };
        role.Init();
        summon.Init();
        Assert.Equal((3, 50), (role.metaRole!.id, summon.metaRole!.id));
        // A copy keeps the resolved role but not the group.
        Assert.Equal((0, 3), (role.NewRoleItemConfig().groupIndex, role.NewRoleItemConfig().metaRole!.id));

        using LogLines log = new();
        new RoleItemConfig { skin_id = 9 }.Init();
        new RoleItemConfig { skin_id = 2, roleType = RoleType.AI }.Init();
        Assert.Equal([
            "GameRole.LoadRes: Can not find skin meta id: [9] from meta datas !",
            "GameRole.LoadRes: Can not find role meta id: 4, roleType: AI from meta datas !",
        ], log);
    }

    [Fact]
    public void Neutral_and_summoned_creatures_are_counted_by_type()
    {
        using LogLines log = new();
        foreach (int skin in (int[])[1, 1, 1, 9]) _config.neutralConfig.AddNeutralItem(skin);
        Assert.Equal((3, 0), (_config.neutralConfig.GetNeutralCount(1), _config.neutralConfig.GetNeutralCount(9)));
        Assert.Equal("Slime", Assert.Single(_config.neutralConfig.listRoleItems).name);

        SummonConfig summons = _config.summonConfig;
        SkinMeta first = _config.skinMetas.Get(1)!, second = _config.skinMetas.Get(2)!;
        summons.AddSummonItem(50, 2, first);
        summons.AddSummonItem(50, 1, first);
        summons.AddSummonItem(50, 1, second);
        summons.AddSummonItem(51, 1, second);
        SummonItemConfig cat = Assert.Single(summons.listSummonItems);
        // The count is 2 + 1 + 1 = 4. The second skin adds to the same item, which keeps role 3
        // from the first skin.
        Assert.Equal((4, 3, "Cat", 50), (cat.count, cat.role_cfg_id, cat.config!.name, cat.config.metaRole!.id));
        Assert.Same(cat, Assert.Single(summons.mapRole2SummonItems[3]));
        Assert.Same(cat, Assert.Single(summons.mapRole2SummonItems[4]));
        // Skin 9 and creature 51 have no rows, so they are logged and add no item.
        Assert.Equal(2, log.Count);
    }

    [Fact]
    public void At_most_ten_bullets_of_each_type_are_preloaded()
    {
        SceneConfig scene = _config.sceneConfig;
        scene.cfgIndex = 2;
        foreach (int count in (int[])[4, 4, 4, 1]) scene.bulletConfig.AddBulletItem(7, _config.skinMetas.Get(1)!, count);
        scene.bulletConfig.AddBulletItem(7, _config.skinMetas.Get(2)!, 1);
        scene.foodConfig.listFoodItems.Add(new FoodItemConfig { cfg_id = 1 });
        _config.ClearAll();
        // 4 + 4 + 4 + 1 would be 13 but stops at 10, and the second skin changes neither the count
        // nor the skin. ClearAll leaves the bullets alone but empties the food list.
        Assert.Equal((10, 1), (scene.bulletConfig.listBulletItems.Single().initCount, scene.bulletConfig.listBulletItems.Single().skin!.id));
        Assert.Equal((2, 0.1f, 0), (scene.cfgIndex, scene.skillOpHeight, scene.foodConfig.listFoodItems.Count));
    }

    [Fact]
    public void Scripts_can_replace_config_objects_and_their_lists()
    {
        using LuaState scripts = new();
        // The last assignment gives a Lua table to a C# list, so the binding has to convert it.
        scripts.Load("""
            local config = Game.GameMain.s_gameConfig
            config.matchMetas = Game.MatchMetaManager()
            config.sceneConfig = Game.SceneConfig()
            config.sceneConfig.foodConfig = Game.FoodConfig()
            local food = Game.FoodItemConfig()
            food.cfg_id = 4
            config.sceneConfig.foodConfig.listFoodItems = { food }
            """u8.ToArray(), "holders.lua").Call();
        Assert.Equal(4, Assert.Single(_config.sceneConfig.foodConfig.listFoodItems).cfg_id);
    }
}
