#pragma warning disable RS0030 // Floats are only used to render between logic frames, not in the simulation.

using System;
using Zorva.Engine;

namespace Game;

// Renders the battle. There are usually several rendered frames for each logic frame.
public sealed partial class GameLogic
{
    /// <summary>The nominal duration of a logic frame, in milliseconds.</summary>
    public const float FrameTime = 66;

    private const float StartDelta = 0.005f;

    /// <summary>The number of frames rendered while the simulation was enabled.</summary>
    public static int s_renderFrame;

    /// <summary>
    /// Milliseconds that views take to move to the newest logic state. Network jitter can make this longer than a logic frame.
    /// </summary>
    public static float s_interval = FrameTime;

    /// <summary>The time from the last logic frame to the current rendered frame, in milliseconds.</summary>
    public static float s_renderDelay;

    /// <summary>The delta time of the current rendered frame, in seconds.</summary>
    public static float s_renderDelta;

    /// <summary>How far views have moved toward the newest logic state, from 0 to 1.</summary>
    public static float s_ratio;

    /// <summary>
    /// Whether the next rendered frame uses a short, fixed delta time. Scripts can set this after loading, because the measured time would
    /// include the loading.
    /// </summary>
    public static bool s_simulateStart;

    /// <summary>If more logic frames than this run between two rendered frames, the battle counts as skipping ahead.</summary>
    private const int MaxFramesPerRender = 5;

    // The logic frame that was last rendered, and the number of particle effects that had started by then.
    private int _frameShown, _effectsShown;

    /// <summary>The last logic frame for which <see cref="SkipRendering"/> has updated the views.</summary>
    private int _frameSkipped;

    /// <summary>
    /// Whether the battle simulates frames without showing them, because the client is catching up or a replay jumps forward. Don't start
    /// sounds or camera shakes while this is true: they would be outdated by the next rendered frame.
    /// </summary>
    public bool JumpsAhead => !Battle.Current.IsLeft && (!isRenderEnable && !s_replayEnable || s_logicFrame - _frameShown > MaxFramesPerRender);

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
            if (isRenderEnable)
            {
                s_lockstep.Render(dt);
                _effectsShown = EngineLoop.Current?.StartedEffects ?? 0;
            }
            s_renderFrame++;
            GameProfiler.EndProfiler_Render(true);
        }
        else if (Battle.Current.IsLeft) s_roles.Try(dt, static (roles, dt) => roles.RenderStage(dt));
        UIManager.s_UIFuncBtnManager.Try(dt, static (buttons, dt) => buttons.Render(dt));
    }

    /// <summary>
    /// Updates the views after a logic frame that is never rendered, as if it had been. Otherwise, the effects and animations of the whole
    /// missed time would play at once when the client has caught up.
    /// </summary>
    private void SkipRendering()
    {
        float seconds = (s_logicFrame - Math.Max(_frameSkipped, _frameShown)) * GameServer.s_fSecondDelay;
        _frameSkipped = s_logicFrame;
        float interval = s_interval;
        // Makes the views move all the way to their models' positions.
        s_interval = 0;
        s_lockstep.Render(seconds);
        s_interval = interval;
        EngineLoop.Current?.SkipTime(seconds, _effectsShown);
        // If the battle ends now, the results are displayed over what the camera shows.
        if (JumpsAhead) GameMain.s_cameraController?.JumpToTarget();
    }

    /// <summary>Returns how far a view has moved toward the newest logic state, from 0 to 1.</summary>
    /// <param name="passed">The time since that logic state was computed, in milliseconds.</param>
    internal static float Ratio(float passed) => s_interval > 0 ? Math.Min(passed / s_interval, 1) : 1;
}
