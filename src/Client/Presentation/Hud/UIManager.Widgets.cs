using System;
using System.Globalization;
using Zorva.Engine;

namespace Game;

// Updates the widgets of the battle panel. All strings are created in advance, so that the updates don't allocate.
public partial class UIManager
{
    private const int SlowRtt = 200;

    public static readonly string[] s_listFps = Texts(GameConst.fpsTarget_High + 1, "fps: {0}");
    public static readonly string[] s_listRtt = Texts(GameConst.rttMaxTime + 1, "{0}");
    public static readonly string[] s_arrayTimeMinute = Texts(60, "{0:00}");
    public static readonly string[] s_arrayTimeSecond = Texts(60, ":{0:00}");
    public static readonly string[][] s_listTime = Array.ConvertAll(s_arrayTimeMinute, minute => Array.ConvertAll(s_arrayTimeSecond, second => minute + second));

    // The widgets for the respawn countdown and for the cause of the player's death.
    public static ref Sprite? sprite_countdown => ref GameLogic.s_ui._countdown;
    public static ref Label? label_die_reason => ref GameLogic.s_ui._deathReason;

    /// <summary>The black overlay that fades the screen during the opening ceremony.</summary>
    public static ref Picture? tex_mask => ref GameLogic.s_ui._mask;

    private Sprite? _countdown;
    private Label? _deathReason;
    private Picture? _mask;

    public bool uiBattle_FpsRttUpdate;
    public Label? uiBattle_LabelFps;
    public int nLastFps = GameConst.fpsTarget;
    public Label? uiBattle_LabelRtt;
    public Sprite? uiBattle_SpriteRtt;
    public string? uiSpriteRtt_Red, uiSpriteRtt_Normal;

    /// <summary>Number of rendered frames between two updates of the latency display.</summary>
    public int nRefreshRttGap = 20;

    /// <summary>If more than this number of rendered frames pass without a logic frame, the displayed latency starts to increase.</summary>
    public int nFrameCountGap = 3;
    public int nLastRefresh, nLastFrame, nLastFrameCount;
    public int nLastRtt = GameConst.rttMinTime;
    public float fLastRtt_F = GameConst.rttMinTime;
    public bool bRttRed;

    public bool uiBattle_TimeUpdate;
    public Label? uiBattle_LabelTime;

    /// <summary>The label for the seconds. If null, <see cref="uiBattle_LabelTime"/> shows both minutes and seconds.</summary>
    public Label? uiBattle_LabelTime_Ex;

    public void Render(float dt)
    {
        if (!uiBattle_FpsRttUpdate) return;
        nLastFps = Math.Clamp(GameProfiler.s_nFps, 0, GameConst.fpsTarget_High);
        uiBattle_LabelFps!.Text = s_listFps[nLastFps];
        if (!GameLogic.s_replayEnable && !GameLogic.s_forceQuit) ShowRtt(MeasureRtt(dt));
    }

    private float MeasureRtt(float dt)
    {
        float rtt = GameProfiler.GetRtt();
        if (GameLogic.s_logicFrame != nLastFrame) nLastFrameCount = 0;
        else
        {
            nLastFrameCount++;
            rtt = fLastRtt_F;
            if (nLastFrameCount > nFrameCountGap) rtt += dt * 1000;
        }
        nLastFrame = GameLogic.s_logicFrame;
        return fLastRtt_F = Math.Clamp(rtt, 0, GameConst.rttMaxTime);
    }

    private void ShowRtt(float measured)
    {
        if (nLastRefresh < nRefreshRttGap)
        {
            nLastRefresh++;
            return;
        }
        nLastRefresh = 0;
        nLastRtt = (int)measured;
        uiBattle_LabelRtt!.Text = s_listRtt[nLastRtt];
        if (bRttRed == nLastRtt >= SlowRtt) return;
        bRttRed = !bRttRed;
        uiBattle_SpriteRtt!.SpriteName = bRttRed ? uiSpriteRtt_Red : uiSpriteRtt_Normal;
    }

    /// <summary>Updates the battle's clock. Returns true if the clock is enabled and shows zero.</summary>
    public bool UpdateBattleTime()
    {
        if (!uiBattle_TimeUpdate) return false;
        int time = GameLogic.s_match.GetTimeSecondShow();
        int minutes = Math.Clamp(time / 60, 0, 59), seconds = Math.Clamp(time % 60, 0, 59);
        if (uiBattle_LabelTime_Ex == null) uiBattle_LabelTime!.Text = s_listTime[minutes][seconds];
        else
        {
            uiBattle_LabelTime!.Text = s_arrayTimeMinute[minutes];
            uiBattle_LabelTime_Ex.Text = s_arrayTimeSecond[seconds];
        }
        return time <= 0;
    }

    /// <summary>Updates the respawn countdown and the cause of the player's death.</summary>
    /// <param name="count">Whether to update the countdown.</param>
    /// <param name="reason">Whether to update the cause of death.</param>
    /// <param name="passedTime">Seconds since the death.</param>
    public static void RefreshDeadContainer(bool count, bool reason, int passedTime)
    {
        if (reason && label_die_reason != null && GameLogic.s_roles.player is { } player)
        {
            if (player.model.DeadReason == HurtType.Drowning) label_die_reason.Text = GameConst.die_reason_drown;
            else if (player.model is { DeadReason: HurtType.RoleAttack, DeadAttacker: { } attacker }) label_die_reason.Text = GameConst.die_reason_beat + attacker.name;
        }
        if (!count || sprite_countdown == null) return;
        int left = GameLogic.s_match.matchMeta.revive_frame / GameConst.logicFramesPerSecond - passedTime;
        GameMain.SetSpriteAsAtlasSize(sprite_countdown, GameConst.die_sprite_pre + left.ToString(CultureInfo.InvariantCulture));
    }

    private static string[] Texts(int count, string form)
    {
        string[] texts = new string[count];
        for (int i = 0; i < count; i++) texts[i] = string.Format(CultureInfo.InvariantCulture, form, i);
        return texts;
    }
}
