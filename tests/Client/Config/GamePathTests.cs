/*
 * Pins the exact asset paths that GamePath builds from enum names, ids and prefixes, and the
 * prefab lookup that starts from a skin id. That lookup reads the skin list of the static
 * GameMain.s_gameConfig, so its test installs a fresh GameConfig first.
 */
using Game;
using Xunit;

namespace Zorva.Tests;

public class GamePathTests
{
    [Fact]
    public void Paths_of_assets_are_derived_from_names_and_ids()
    {
        Assert.Equal("Prefab/Common/SkillOp/SkillOp_Ring2_1.prefab", GamePath.GetRoleOpPrefabPath(SkillOpAnimationType.Ring2_1));
        Assert.Equal("Art/Texture/Skill/Skill_1001.png", GamePath.GetSkillIconPath(1001));
        Assert.Equal("Prefab/Config/Bullet/Gfx_Bullet_Common_Arrow.asset", GamePath.GetGfxBulletAssetPath(GamePath.GetBulletCommonPrefixName() + "Arrow"));
        Assert.False(GamePath.IsRoleEyeCommon("Eyelight_01"));
        Assert.True(GamePath.IsRoleEyelightCommon("Eyelight_01"));
    }

    [Fact]
    public void A_skin_without_a_role_has_no_model()
    {
        GameMain.s_gameConfig = new GameConfig();
        GameMain.s_gameConfig.skinMetas.Add(new SkinMeta { id = 1, path_role_prefab = "a", role_meta = new RoleMeta() });
        // Skin 2 has a prefab path but no role_meta, which is enough for the lookup to return null
        // and log one line.
        GameMain.s_gameConfig.skinMetas.Add(new SkinMeta { id = 2, path_role_prefab = "b" });
        using var log = new LogLines();
        Assert.Equal("a", GamePath.GetRolePrefabPathBySkinID(1));
        Assert.Null(GamePath.GetRolePrefabPathBySkinID(2));
        Assert.Equal(["GamePath.GetRolePrefabPathBySkinID: Can not find skin meta from skin id: 2 !"], log);
    }
}
