#pragma warning disable RS0030 // What is drawn between logic frames; no rule asks.

using System;

namespace Game;

// What happens in rendered frames.
public sealed partial class GameLogic
{
    /// <summary>Milliseconds that a logic frame should take.</summary>
    public const float FrameTime = 66;

    private const float StartDelta = 0.005f;

    /// <summary>Rendered frames while logic frames run.</summary>
    public static int s_renderFrame;

    /// <summary>How long views take to move to the newest logic state, in milliseconds. Jitter makes it longer than a logic frame.</summary>
    public static float s_interval = FrameTime;

    /// <summary>Milliseconds rendered since the last logic frame.</summary>
    public static float s_renderDelay;

    /// <summary>Seconds of the current rendered frame.</summary>
    public static float s_renderDelta;

    /// <summary>The share of the way to the next logic frame, from 0 to 1.</summary>
    public static float s_ratio;

    /// <summary>Set when the picture appears after loading: its long frame doesn't count.</summary>
    public static bool s_simulateStart;

    /// <summary>Logic frames within one picture of which more means that the battle jumps ahead.</summary>
    private const int FramesOfAJump = 5;

    private int _frameShown;

    /// <summary>It catches up, or a replay skips a part: what happens now is long over when the next picture shows.</summary>
    public bool JumpsAhead => !Battle.Current.IsLeft && (!isRenderEnable && !s_replayEnable || s_logicFrame - _frameShown > FramesOfAJump);

    internal void RenderFrame(float delta)
    {
        GameProfiler.Update();
        s_renderDelta = s_simulateStart ? StartDelta : delta;
        s_simulateStart = false;
        Render(s_renderDelta);
    }

    public void Render(float dt)
    {
        s_renderDelay += dt * 1000;
        _frameShown = s_logicFrame;
        s_ratio = Ratio(s_renderDelay);
        if (isLogicEnable)
        {
            GameProfiler.BeginProfiler_Render(s_renderFrame, s_logicFrame);
            if (isRenderEnable) s_lockstep.Render(dt);
            s_renderFrame++;
            GameProfiler.EndProfiler_Render(true);
        }
        else if (Battle.Current.IsLeft) s_roles.Try(dt, static (roles, dt) => roles.RenderStage(dt));
        UIManager.s_UIFuncBtnManager.Try(dt, static (buttons, dt) => buttons.Render(dt));
    }

    /// <summary>Where a view stands between two logic frames after so many milliseconds.</summary>
    internal static float Ratio(float passed) => s_interval > 0 ? Math.Min(passed / s_interval, 1) : 1;
}
