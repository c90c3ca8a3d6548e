using System.Collections.Generic;

namespace Game;

/// <summary>The battle's match configuration and its game mode, to which most calls are forwarded.</summary>
public sealed partial class GameMatch
{
    /// <summary>Set by scripts before a battle starts.</summary>
    public int matchID;
    public MatchMeta matchMeta = new();
    public GameModeType modeType;
    public GameModeMeta? modeMeta;

    public BaseMode mode = new();

    /// <summary>Whether match and mode are valid, so that a battle can start.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Loads match and mode for <see cref="matchID"/>.</summary>
    public void Init()
    {
        IsReady = false;
        GameConfig config = GameMain.s_gameConfig;
        if (config.matchMetas.Get(matchID) is not { } match)
        {
            Error($"Can not find match meta from id: {matchID} !");
            return;
        }
        matchMeta = match;
        modeType = (GameModeType)match.mode_type;
        modeMeta = config.modeMetas.GetModeMeta(match.mode_type, match.mode_id);
        if (modeMeta == null)
        {
            Error($"Can not find mode meta from id: {match.mode_id} !");
            return;
        }
        BaseMode? chosen = modeType switch
        {
            GameModeType.Star => new StarMode(),
            GameModeType.Jedi => new JediMode(),
            _ => null,
        };
        if (chosen == null)
        {
            Error($"Game mode type: {modeType} is invalid !");
            return;
        }
        mode = chosen;
        mode.Init(modeMeta, match);
        IsReady = true;
        GameUtil.LogInfo($"GameMatch.Init: Game mode type: {modeType}, mode id: {modeMeta.id}, mode name: {modeMeta.name}", GameUtil.CHANNEL_SKILL, true);
    }

    private static void Error(string text) => GameUtil.LogError("GameMatch.Init: " + text, GameUtil.CHANNEL_COMMON, true);

    public void LoadRes(Dictionary<string, int> mapNames) => mode.LoadRes(mapNames);
    public void ProcessTeams() => mode.ProcessTeams(matchMeta);
    public void ProcessRoles() => mode.ProcessRoles(matchMeta);
    public void AdjustRoles() => mode.AdjustRoles();

    /// <summary>Returns the skills that the mode's tools provide, or null if it has no tools.</summary>
    public List<int>? GetSkillToolIDs() => mode.GetSkillToolIDs();
    public int RandomSkillToolID(int roleID) => mode.RandomSkillToolID(roleID);
    public PoisonManager? GetPoisionManager() => mode.GetPoisionManager();

    public int GetTimeSecondTotal() => mode.GetTimeSecondTotal();
    public int GetTimeSecondShow() => mode.GetTimeSecondShow();
    public int GetTimeSecondLeft(int logicFrame) => mode.GetTimeSecondLeft(logicFrame);
    public int GetFrameTotal() => mode.GetFrameTotal();
    public int GetFrameMatch() => mode.GetFrameMatch();
    public int GetFrameExtra() => mode.GetFrameExtra();

    /// <summary>Returns the logic frames of the countdown before the match.</summary>
    public int GetPreFrame() => GameLogic.s_standAlone ? 0 : matchMeta.pre_frame;

    /// <summary>Returns the maximum number of logic frames of the battle, including countdown and extra time.</summary>
    public int GetMaxFrame() => GetPreFrame() + matchMeta.total_frame + matchMeta.extra_frame;

    public StarMode? GetStarMode(bool noCheck) => noCheck || modeType == GameModeType.Star ? mode as StarMode : null;
    public JediMode? GetJediMode(bool noCheck) => noCheck || modeType == GameModeType.Jedi ? mode as JediMode : null;

    public bool IsTimeUp() => mode.IsTimeUp();
    public void BeforeSimulate() => mode.BeforeSimulate();
    public void Simulate() => mode.Simulate();
    public void AfterSimulate() => mode.AfterSimulate();

#pragma warning disable RS0030 // The duration of a rendered frame.
    public void Render(float dt) => mode.Render(dt);
#pragma warning restore RS0030

    public void Destroy() { }
}
