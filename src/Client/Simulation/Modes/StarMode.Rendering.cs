/*
 * Registers the assets that a star battle needs, and marks the delivery areas as own or enemy.
 * LoadRes collects the resources of the tool skills, the appearing star and the top star in
 * mapNames. ColourVictoryAreas is called by processRolePositions and needs the id that
 * ProcessTeams gives to mainTeam. It can run once per team, and then repeats the same assignments.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

// The assets and visual effects of star battles.
public partial class StarMode
{
    private const string Pool = "EF_EN_Star_Pool";

    public override string? GetTopStarModelPath() => meta.star_top_model == "" ? null : GamePath.GetDynamicPrefabPath(meta.star_top_model);

    public override void LoadRes(Dictionary<string, int> mapNames)
    {
        foreach (int id in meta.star_skills)
        {
            if (GameMain.s_gameConfig.skillToolMetas.Get(id) is not { } skill)
            {
                GameUtil.LogError($"StarMode.LoadRes: Can not find skill tool meta from id: {id} !", GameUtil.CHANNEL_COMMON, true);
                return;
            }
            // A skill's resources depend on the local player's skin, so none are added if there is
            // no player or skin.
            if (GameLogic.s_roles.player?.config.metaSkin is { } skin) RoleSkillTool.LoadResByMeta(mapNames, skill, skin, true, false);
        }
        GameMain.AddRes(mapNames, GamePath.GetStarGfxPrefabPath(GameGfx.GetGfxStarCommonName(StarGfxCommonType.Appear)));
        GameMain.AddRes(mapNames, GetTopStarModelPath());
        // Counts up from 0, so Die has to stay the highest value; effects after it wouldn't be
        // loaded.
        for (TopStarGfxCommonType type = 0; type <= TopStarGfxCommonType.Die; type++)
            GameMain.AddRes(mapNames, GamePath.GetRoleGfxPrefabPath(GameGfx.GetGfxTopStarCommonName(type)));
    }

    /// <summary>Colours the areas where stars are delivered, depending on whether they belong to the local player's team.</summary>
    private void ColourVictoryAreas()
    {
        if (!Battle.Current.hasViews) return;
        foreach (VictoryConfig_Fix area in GameMain.s_gameConfig.listVictories)
        {
            if (area.vc.goConfig is not { } go || !go.Exists() || go.Get<MeshRenderer>()?.Material is not { } material) continue;
            // If the local player is in team 1, mainTeam.id is 1, so the area with teamID 1 gets
            // the own colours and the one with 0 the enemy colours.
            bool own = area.vc.teamID == mainTeam.id;
            material.SetColor("_MainColor", own ? meta.main_victory_color_main : meta.enemy_victory_color_main);
            material.SetColor("_EmissionColor", own ? meta.main_victory_color_emission : meta.enemy_victory_color_emission);
            go.FindDeep(own ? Pool + "_Loop" : Pool + "_Loop_Red", true)?.First<ParticleSystem>(true)?.Play();
            if (go.FindDeep(Pool, true) is not { } pool) continue;
            area.ps = pool.First<ParticleSystem>(true);
            area.animator = pool.First<Animator>(true);
        }
    }
}
