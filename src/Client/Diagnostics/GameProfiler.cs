using System;
using System.Collections.Generic;
using System.Diagnostics;
using Zorva.Engine;

namespace Game;

/// <summary>Measures logic frames, pictures, and how late the frames of the fight server come.</summary>
public static partial class GameProfiler
{
    /// <summary>A measured frame, or a part of one.</summary>
    public sealed class FrameData
    {
        public int level;
        public int frame;
        public int logicFrame;
        public string name = "";

        /// <summary>Milliseconds.</summary>
        public double time;
        public int count;

        /// <summary>When it came, and how long after the one before, in milliseconds.</summary>
        public uint time_current;
        public uint time_rtt;
        public Dictionary<string, FrameData>? mapExtraDatas;
        public readonly Dictionary<int, FrameData> mapLevelDatas = [];
    }

    /// <summary>The time between two frames that come when they should.</summary>
    public static uint s_fixRTT = 66;

    // Ten minutes of records, and four of them laid out in advance.
    public static int s_poolNum = 15 * 600;
    public static int s_nMaxLogicFrame = 15 * 240;

    /// <summary>Parts of logic frames are measured too.</summary>
    public static bool s_bLogicEnable;
    public static int s_nLogicFrame;

    /// <summary>By the number of the frame.</summary>
    public static readonly List<FrameData> s_listLogicDatas = [];

    public static bool s_bRenderEnable;
    public static int s_nRenderFrame;
    public static readonly List<FrameData> s_listRenderDatas = [];

    /// <summary>Tells each frame on the console.</summary>
    public static bool s_bPrintEnable;

    /// <summary>Pictures a second.</summary>
    public static int s_nFps;
    public static float s_fFps;
    public static float s_fUpdateInterval = 1;

    /// <summary>When they were counted last, in seconds since the start, and how many came since.</summary>
    public static double s_fLastInterval;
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

    /// <param name="del">Lets go of the records instead of using them again.</param>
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
        // A frame that hasn't come has no time.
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
        // The number comes from outside, and the list grows up to it.
        if (frame < 0 || frame > GameLogic.LastFrame) return;
        while (s_listLogicDatas.Count <= frame) s_listLogicDatas.Add(getFrameData());
        FrameData data = s_listLogicDatas[frame];
        data.level = 0;
        data.frame = data.logicFrame = frame;
        data.time = 0;
        data.time_current = now;
        uint last = frame > 0 ? s_listLogicDatas[frame - 1].time_current : 0;
        // The clock may have been set back meanwhile.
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

    /// <summary>In milliseconds.</summary>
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
