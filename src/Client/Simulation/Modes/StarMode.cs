using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Two teams collect stars and deliver them to their bases. The first team that has delivered enough stars wins. If time runs out before
/// that, the team with more stars wins.
/// </summary>
public partial class StarMode : BaseMode
{
    private const int FacingOfTeam1 = 270;

    private static readonly StringIntDictionary s_tempStarPower = new();

    public new StarModeMeta meta => (StarModeMeta)base.meta;

    /// <summary>The local player's team.</summary>
    public StarTeam mainTeam = new(0);
    public StarTeam enemyTeam = new(1);

    public int frameTotal;
    public int frameMatch;
    public int frameExtra;

    /// <summary>Whether the battle is in extra time. Can be set by scripts.</summary>
    public bool isMatchExtra;
    public bool isMatchComplete;

    private readonly List<Star> templistCollisionStars = [];

    public override void Init(GameModeMeta metaMode, MatchMeta metaMatch)
    {
        base.Init(metaMode, metaMatch);
        frameMatch = metaMatch.total_frame;
        frameExtra = metaMatch.extra_frame;
        frameTotal = frameMatch + frameExtra;
        isMatchExtra = isMatchComplete = false;
        RoleModel.s_StarTransValue = meta.star_trans_value;
        RoleModel.s_TopStarShowValue = meta.star_top_show_value;
        RoleModel.s_TopStarRotateValue = meta.star_top_rotate_value;
        RoleModel.s_StarWinCount = meta.star_win_count;
    }

    public override List<int> GetSkillToolIDs() => meta.star_skills;

    public override int RandomSkillToolID(int roleID) =>
        meta.star_skills.Count == 0
            ? -1
            : meta.star_skills[MathUtil.Random(0, meta.star_skills.Count - 1, RandomType.Star_SkillToolID, WorldObjectType.Role, roleID)];

    public override void ProcessTeams(MatchMeta meta)
    {
        int own = GameLogic.s_roles.player?.model.TeamID ?? 0;
        CameraController.s_needCameraOffsetInvert = own == 1;
        mainTeam.id = own;
        enemyTeam.id = 1 - own;
        for (int id = 1; id <= meta.team_player_ids.Count; id++)
        {
            if (GameLogic.s_roles.Get(id) is { } role) (role.model.TeamID == own ? mainTeam : enemyTeam).AddTeamMate(role);
        }
    }

    public override void ProcessRoles(MatchMeta meta)
    {
        foreach (Role role in GameLogic.s_roles.All()) role.view.Try(static view => view.ui?.InitColor());
        processRolePositions(mainTeam);
        processRolePositions(enemyTeam);
    }

    private void processRolePositions(StarTeam team)
    {
        GameConfig config = GameMain.s_gameConfig;
        int next = 0;
        foreach (Role role in team.roleSortByIDs)
        {
            while (next < config.listRoleGeneraters.Count && config.listRoleGeneraters[next].rgc.teamID != team.id) next++;
            if (next == config.listRoleGeneraters.Count)
            {
                GameUtil.LogError($"StarMode.processRolePositions: Can not find Role generater by team id: {team.id}", GameUtil.CHANNEL_COMMON, true);
                return;
            }
            RoleGeneraterConfig_Fix mark = config.listRoleGeneraters[next++];
            role.ChangePos(new(mark.x, 0, mark.z));
            role.view.Try(static view => view.ResetPos());
        }
        ColourVictoryAreas();
    }

    /// <summary>Turns the roles of team 1 around, so that the teams face each other. Until then, all roles face the same way.</summary>
    public override void AdjustRoles()
    {
        foreach (Role role in (mainTeam.id == 1 ? mainTeam : enemyTeam).roles)
        {
            role.model.BornFacing = FacingOfTeam1;
            role.model.ChangeFacing(FacingOfTeam1);
        }
    }

    public override bool IsMatchExtra() => isMatchExtra;

    public override bool IsTimeUp()
    {
        bool isOver = GetTimeSecondShow() <= 0, isNew = isOver && !isMatchComplete;
        // Only call TimeUp in the frame in which the time runs out. If there is extra time, isMatchComplete is reset to false, so TimeUp is
        // called again when the extra time runs out.
        isMatchComplete = isOver;
        if (isNew) TimeUp();
        return isOver;
    }

    public override void TimeUp()
    {
        // Later in this logic frame, scripts play the effect of the deciding star.
        GameMain.s_gameLogic.AfterFrame(static () => GameMain.s_cameraController.Try(static camera => camera.CaptureTexture()));
        GameUtil.SendNotification_StrObject(GameNotification.C2L_QuitFight, null, false);
    }

    public override int GetTimeSecondTotal() => frameTotal / GameConst.logicFramesPerSecond;
    public override int GetTimeSecondShow() => GetTimeSecondLeft(GameLogic.s_logicFrame);

    public override int GetTimeSecondLeft(int logicFrame)
    {
        int passed = System.Math.Max(logicFrame - GameLogic.s_match.GetPreFrame(), 0);
        return ((isMatchExtra ? frameExtra + frameMatch : frameMatch) - passed) / GameConst.logicFramesPerSecond;
    }

    public override int GetFrameTotal() => frameTotal;
    public override int GetFrameMatch() => frameMatch;
    public override int GetFrameExtra() => frameExtra;

    /// <summary>Returns the number of stars by which the local player's team is ahead. Negative if it is behind.</summary>
    public override int GetResult() => mainTeam.TotalStar - enemyTeam.TotalStar;

    /// <summary>
    /// Removes all stars at the start of extra time. From then on, no items spawn, but neutral creatures (type Role) still do.
    /// </summary>
    public override void MatchStartExtraHandler()
    {
        GameScene.s_generator.SetIsGenOtherNotGen(DynamicItemType.Role);
        GameScene.s_gameStar.DestroyAllStar();
    }
}
