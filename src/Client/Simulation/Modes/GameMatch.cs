using System.Collections.Generic;

namespace Game;

/// <summary>Holds the battle's match configuration and its game mode. Most calls are forwarded to the mode.</summary>
public sealed partial class GameMatch
{
    /// <summary>The id of the match configuration. Scripts set it before a battle starts.</summary>
    public int matchID;
    public MatchMeta matchMeta = new();
    public GameModeType modeType;
    public GameModeMeta? modeMeta;

    public BaseMode mode = new();

    /// <summary>Whether <see cref="Init"/> has found a valid match configuration and mode. Otherwise, the battle can't start.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Looks up the match configuration for <see cref="matchID"/>, and creates its game mode.</summary>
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

    /// <summary>
    /// Returns the ids of the mode's tool skills, or null if it has none. A role can have one of these skills in its fifth skill slot.
    /// </summary>
    public List<int>? GetSkillToolIDs() => mode.GetSkillToolIDs();
    public int RandomSkillToolID(int roleID) => mode.RandomSkillToolID(roleID);
    public PoisonManager? GetPoisionManager() => mode.GetPoisionManager();

    public int GetTimeSecondTotal() => mode.GetTimeSecondTotal();
    public int GetTimeSecondShow() => mode.GetTimeSecondShow();
    public int GetTimeSecondLeft(int logicFrame) => mode.GetTimeSecondLeft(logicFrame);
    public int GetFrameTotal() => mode.GetFrameTotal();
    public int GetFrameMatch() => mode.GetFrameMatch();
    public int GetFrameExtra() => mode.GetFrameExtra();

    /// <summary>
    /// Returns the length of the countdown before the match, in logic frames. Returns 0 for offline battles, because no logic frames run
    /// during their countdown.
    /// </summary>
    public int GetPreFrame() => GameLogic.s_standAlone ? 0 : matchMeta.pre_frame;

    /// <summary>Returns the maximum length of the battle in logic frames, including the countdown and extra time.</summary>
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
