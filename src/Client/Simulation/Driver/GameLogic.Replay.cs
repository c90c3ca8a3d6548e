#pragma warning disable RS0030 // Floats are only used for the playback speed, not in the simulation.

using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

// Plays a recorded battle.
public sealed partial class GameLogic
{
    private const int DefaultReplaySpeed = 60;

    // The playback controls. Scripts set them before playback and, unless noted otherwise, may also change them during playback.
    public static bool s_replayEnable { get => Battle.Current.setup.replayEnable; set => Battle.Current.setup.replayEnable = value; }
    public static bool s_replayPause { get => Battle.Current.setup.replayPause; set => Battle.Current.setup.replayPause = value; }

    /// <summary>
    /// Whether playback advances <see cref="s_replaySpeed"/> times per second. Otherwise, it advances once in every rendered frame.
    /// </summary>
    public static bool s_replaySpeedEnable { get => Battle.Current.setup.replaySpeedEnable; set => Battle.Current.setup.replaySpeedEnable = value; }

    /// <summary>
    /// How many times per second playback advances, each time by <see cref="s_replayStep"/> logic frames. Changes during playback only take
    /// effect in the next playback.
    /// </summary>
    public static int s_replaySpeed { get => Battle.Current.setup.replaySpeed; set => Battle.Current.setup.replaySpeed = value; }

    /// <summary>Seconds to wait before playback starts.</summary>
    public static float s_replayDelay { get => Battle.Current.setup.replayDelay; set => Battle.Current.setup.replayDelay = value; }

    /// <summary>How many logic frames playback simulates at once. A higher value plays the replay faster.</summary>
    public static int s_replayStep { get => Battle.Current.setup.replayStep; set => Battle.Current.setup.replayStep = value; }

    // If s_replayDirectToEnable is set, playback skips ahead to frame s_replayDirectToFrame and pauses there.
    public static bool s_replayDirectToEnable { get => Battle.Current.setup.replayDirectToEnable; set => Battle.Current.setup.replayDirectToEnable = value; }
    public static int s_replayDirectToFrame { get => Battle.Current.setup.replayDirectToFrame; set => Battle.Current.setup.replayDirectToFrame = value; }

    private Routine? _playback;

    public void StartReplay()
    {
        if (!IsBuilt("GameLogic.StartReplay")) return;
        EnableLogic(true);
        EnableRender(true);
        _playback?.Stop();
        _playback = GameMain.s_gameMain!.Run(Play(Battle.Current));
    }

    private IEnumerator<Wait?> Play(Battle battle)
    {
        yield return Wait.Seconds(s_replayDelay);
        float playSpeed = 1f / (s_replaySpeed < 1 ? DefaultReplaySpeed : s_replaySpeed);
        // Seconds until the next step is due. A late step shortens the next wait, so that a low frame rate doesn't slow down the playback.
        float left = 0;
        while (battle == Battle.Current && !battle.IsLeft && s_logicFrame < s_lockstep.replayManager.GetFrameCount())
        {
            if (!s_replaySpeedEnable || left < Time.Delta / 2)
            {
                if (!s_replayPause) PlayStep(battle);
                left = s_replaySpeedEnable ? Math.Max(left + playSpeed, 0) : 0;
            }
            yield return s_replaySpeedEnable ? null : Wait.EndOfFrame;
            left -= Time.Delta;
        }
    }

    private void PlayStep(Battle battle)
    {
        isRenderEnable = false;
        if (s_replayDirectToEnable && s_logicFrame < s_replayDirectToFrame)
        {
            while (!battle.IsLeft && s_logicFrame < s_replayDirectToFrame) PlayFrame();
            s_replayDirectToEnable = false;
            s_replayPause = true;
        }
        else
        {
            for (int i = 0; i < s_replayStep && !battle.IsLeft; i++) PlayFrame();
        }
        // Turn rendering on again, unless the battle has just ended. In that case, isLogicEnable is already false.
        isRenderEnable = isLogicEnable;
    }

    private void PlayFrame()
    {
        Simulate();
        s_logicFrame++;
    }
}
