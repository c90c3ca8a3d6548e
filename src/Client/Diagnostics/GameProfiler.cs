using System;
using System.Collections.Generic;
using System.Diagnostics;
using Zorva.Engine;

namespace Game;

/// <summary>Measures the duration of logic frames and rendered frames, and the intervals between logic frames.</summary>
public static partial class GameProfiler
{
    /// <summary>The measurements of a frame or of one of its sections.</summary>
    public sealed class FrameData
    {
        public int level;
        public int frame;
        public int logicFrame;
        public string name = "";

        /// <summary>The measured duration in milliseconds.</summary>
        public double time;
        public int count;

        /// <summary>The time at which the logic frame started, from <see cref="TimeUtil.GetTimeStampMS"/>.</summary>
        public uint time_current;

        /// <summary>Milliseconds from the start of the previous logic frame to the start of this one.</summary>
        public uint time_rtt;
        public Dictionary<string, FrameData>? mapExtraDatas;
        public readonly Dictionary<int, FrameData> mapLevelDatas = [];
    }

    /// <summary>The normal interval between two logic frames, in milliseconds.</summary>
    public static uint s_fixRTT = 66;

    /// <summary>The initial size of the object pool for measurements: enough for ten minutes at 15 logic frames per second.</summary>
    public static int s_poolNum = 15 * 600;

    /// <summary>
    /// The number of entries that <see cref="s_listLogicDatas"/> has at first, enough for four minutes. The list grows in longer battles.
    /// </summary>
    public static int s_nMaxLogicFrame = 15 * 240;

    /// <summary>Whether to measure the individual sections of each logic frame. The whole frame is always measured.</summary>
    public static bool s_bLogicEnable;
    public static int s_nLogicFrame;

    /// <summary>The measurements of all logic frames, indexed by frame number.</summary>
    public static readonly List<FrameData> s_listLogicDatas = [];

    public static bool s_bRenderEnable;
    public static int s_nRenderFrame;
    public static readonly List<FrameData> s_listRenderDatas = [];

    /// <summary>Whether to print the measurements of every frame to the console.</summary>
    public static bool s_bPrintEnable;

    /// <summary>Rendered frames per second, rounded to an integer.</summary>
    public static int s_nFps;
    public static float s_fFps;
    public static float s_fUpdateInterval = 1;

    /// <summary>The time of the last frame rate update, in seconds since the program's start.</summary>
    public static double s_fLastInterval;

    /// <summary>Number of frames rendered since the frame rate was last updated.</summary>
    public static int s_nFrames;

    public static readonly List<FrameData> s_poolActives = [];
    public static readonly List<FrameData> s_poolFrees = [];
    private static long s_logicStart, s_renderStart;

    public static void Init()
    {
        Clear(false);
        while (s_poolFrees.Count < s_poolNum) s_poolFrees.Add(new());
        if (s_poolFrees.Count > s_poolNum) s_poolFrees.RemoveRange(s_poolNum, s_poolFrees.Count - s_poolNum);
        while (s_listLogicDatas.Count < s_nMaxLogicFrame) s_listLogicDatas.Add(getFrameData());
        s_bLogicEnable = true;
    }

    /// <summary>Deletes all measurements.</summary>
    /// <param name="del">Whether to release their memory instead of reusing it for new measurements.</param>
    public static void Clear(bool del)
    {
        s_nLogicFrame = s_nRenderFrame = s_nFrames = 0;
        s_listLogicDatas.Clear();
        s_listRenderDatas.Clear();
        s_fLastInterval = Time.SinceStart;
        if (del) s_poolFrees.Clear();
        else s_poolFrees.AddRange(s_poolActives);
        s_poolActives.Clear();
    }

    private static FrameData getFrameData()
    {
        FrameData data;
        if (s_poolFrees.Count == 0) data = new();
        else
        {
            data = s_poolFrees[^1];
            s_poolFrees.RemoveAt(s_poolFrees.Count - 1);
        }
        s_poolActives.Add(data);
        data.mapExtraDatas = null;
        data.mapLevelDatas.Clear();
        // A time_current of 0 marks a logic frame that hasn't started yet.
        data.time_current = data.time_rtt = 0;
        return data;
    }

    public static void Update()
    {
        s_nFrames++;
        double passed = Time.SinceStart - s_fLastInterval;
        if (passed <= s_fUpdateInterval) return;
        s_fFps = (float)(s_nFrames / passed);
        s_nFps = (int)(s_fFps + 0.5f);
        s_nFrames = 0;
        s_fLastInterval = Time.SinceStart;
    }

    public static void BeginProfiler_Logic(int frame) => BeginProfiler_Logic(frame, TimeUtil.GetTimeStampMS());

    internal static void BeginProfiler_Logic(int frame, uint now)
    {
        s_nLogicFrame = frame;
        // The frame number comes from the network. Without this check, an invalid number could make the list extremely long.
        if (frame < 0 || frame > GameLogic.LastFrame) return;
        while (s_listLogicDatas.Count <= frame) s_listLogicDatas.Add(getFrameData());
        FrameData data = s_listLogicDatas[frame];
        data.level = 0;
        data.frame = data.logicFrame = frame;
        data.time = 0;
        data.time_current = now;
        uint last = frame > 0 ? s_listLogicDatas[frame - 1].time_current : 0;
        // Use the normal interval if there is no previous frame, or if the system clock has been set back.
        data.time_rtt = last == 0 || (int)(now - last) < 0 ? s_fixRTT : now - last;
        s_logicStart = Stopwatch.GetTimestamp();
    }

    public static void EndProfiler_Logic(bool bLog)
    {
        if (LogicData is not { } data) return;
        data.time = Since(s_logicStart);
        if (bLog && s_bPrintEnable) GameUtil.LogInfo(printLine(data), GameUtil.CHANNEL_MAIN, false);
    }

    private static FrameData? LogicData => s_nLogicFrame >= 0 && s_nLogicFrame < s_listLogicDatas.Count ? s_listLogicDatas[s_nLogicFrame] : null;

    private static double Since(long start) => Stopwatch.GetElapsedTime(start).TotalMilliseconds;

    /// <summary>
    /// Despite its name, returns the interval between the last two logic frames, in milliseconds. It is at least <see cref="s_fixRTT"/>.
    /// </summary>
    public static int GetRtt() => (int)Math.Max(LogicData?.time_rtt ?? 0, s_fixRTT);

    public static FrameData? BeginProfiler_Render(int frame, int logic)
    {
        if (!s_bRenderEnable) return null;
        s_nRenderFrame = frame;
        FrameData data = getFrameData();
        data.level = 0;
        data.frame = frame;
        data.logicFrame = logic;
        data.name = "total";
        data.time = 0;
        s_listRenderDatas.Add(data);
        s_renderStart = Stopwatch.GetTimestamp();
        return data;
    }

    public static void EndProfiler_Render(bool bLog)
    {
        if (!s_bRenderEnable || s_listRenderDatas.Count == 0) return;
        FrameData data = s_listRenderDatas[^1];
        data.time = Since(s_renderStart);
        if (bLog && s_bPrintEnable) GameUtil.LogInfo(printLine(data), GameUtil.CHANNEL_MAIN, false);
    }
}
