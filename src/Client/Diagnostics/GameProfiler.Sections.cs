/*
 * Records how long nested sections of a frame take, as a tree below the frame's own record. Each
 * record's mapLevelDatas leads from a section's number to its record; Begin finds or creates that
 * record and notes the start time, and End adds the elapsed time. The logic methods work on the
 * current logic frame, the render methods on the latest rendered frame. A separate timer and
 * counter fill dictionaries owned by the caller, which can be attached to a section when it ends.
 */
using System.Collections.Generic;
using System.Diagnostics;

namespace Game;

// Lets scripts measure sections of a frame. Sections can be nested and are identified by numbers: the methods' parameter lev1 is the
// number of the outermost section, lev2 the number of a section inside it, and so on.
public static partial class GameProfiler
{
    /// <summary>
    /// One start time per depth, with lev1 at index 0. End a section before beginning another of
    /// the same depth, or the second overwrites the start of the first.
    /// </summary>
    private static readonly long[] s_logicStarts = new long[4];
    private static readonly long[] s_renderStarts = new long[2];
    /// <summary>
    /// There is only one timer, so a second BeginTimer before EndTimer restarts it.
    /// </summary>
    private static long s_timerStart;

    private static FrameData? RenderData => s_listRenderDatas.Count > 0 ? s_listRenderDatas[^1] : null;

    public static FrameData? BeginProfiler_Logic1(string name, int lev1) => Begin(s_bLogicEnable, s_logicStarts, LogicData, name, lev1);
    public static FrameData? BeginProfiler_Logic2(string name, int lev1, int lev2) => Begin(s_bLogicEnable, s_logicStarts, LogicData, name, lev1, lev2);
    public static FrameData? BeginProfiler_Logic3(string name, int lev1, int lev2, int lev3) => Begin(s_bLogicEnable, s_logicStarts, LogicData, name, lev1, lev2, lev3);
    public static FrameData? BeginProfiler_Logic4(string name, int lev1, int lev2, int lev3, int lev4) =>
        Begin(s_bLogicEnable, s_logicStarts, LogicData, name, lev1, lev2, lev3, lev4);

    public static FrameData? BeginProfiler_Render1(string name, int lev1) => Begin(s_bRenderEnable, s_renderStarts, RenderData, name, lev1);
    public static FrameData? BeginProfiler_Render2(string name, int lev1, int lev2) => Begin(s_bRenderEnable, s_renderStarts, RenderData, name, lev1, lev2);

    public static void EndProfiler_Logic1(int lev1, Dictionary<string, FrameData>? mapDatas) => End(s_bLogicEnable, s_logicStarts, LogicData, mapDatas, lev1);
    public static void EndProfiler_Logic2(int lev1, int lev2, Dictionary<string, FrameData>? mapDatas) => End(s_bLogicEnable, s_logicStarts, LogicData, mapDatas, lev1, lev2);
    public static void EndProfiler_Logic3(int lev1, int lev2, int lev3, Dictionary<string, FrameData>? mapDatas) =>
        End(s_bLogicEnable, s_logicStarts, LogicData, mapDatas, lev1, lev2, lev3);
    public static void EndProfiler_Logic4(int lev1, int lev2, int lev3, int lev4, Dictionary<string, FrameData>? mapDatas) =>
        End(s_bLogicEnable, s_logicStarts, LogicData, mapDatas, lev1, lev2, lev3, lev4);

    public static void EndProfiler_Render1(int lev1, Dictionary<string, FrameData>? mapDatas) => End(s_bRenderEnable, s_renderStarts, RenderData, mapDatas, lev1);
    public static void EndProfiler_Render2(int lev1, int lev2, Dictionary<string, FrameData>? mapDatas) => End(s_bRenderEnable, s_renderStarts, RenderData, mapDatas, lev1, lev2);

    /// <summary>Starts measuring a section. Returns null if measuring is disabled or an enclosing section hasn't been started.</summary>
    private static FrameData? Begin(bool enabled, long[] starts, FrameData? frame, string name, params System.ReadOnlySpan<int> levels)
    {
        // The path without its last number leads to the enclosing section. For lev1 that path is
        // empty, and Find returns the frame itself.
        if (!enabled || Find(frame, levels[..^1]) is not { } around) return null;
        int key = levels[^1];
        // A section that runs several times in a frame keeps one record, named by its first use,
        // and its times add up.
        if (!around.mapLevelDatas.TryGetValue(key, out FrameData? part))
        {
            part = getFrameData();
            // Levels 1 and 3 with the name Move give 1_3_Move.
            part.name = $"{string.Join('_', levels.ToArray())}_{name}";
            // getFrameData doesn't reset these two, so a reused record would otherwise add to its
            // old values.
            part.time = part.count = 0;
            around.mapLevelDatas.Add(key, part);
        }
        // Taken last, so that finding or creating the record doesn't count towards the section.
        starts[levels.Length - 1] = Stopwatch.GetTimestamp();
        return part;
    }

    private static void End(bool enabled, long[] starts, FrameData? frame, Dictionary<string, FrameData>? mapDatas, params System.ReadOnlySpan<int> levels)
    {
        if (!enabled || Find(frame, levels) is not { } part) return;
        part.time += Since(starts[levels.Length - 1]);
        // Replaces the data of an earlier run in the same frame, even with null, whereas the time
        // is summed.
        part.mapExtraDatas = mapDatas;
    }

    /// <summary>
    /// Follows the numbers down the tree. Once a section is missing, the result stays null through
    /// the remaining levels.
    /// </summary>
    private static FrameData? Find(FrameData? data, System.ReadOnlySpan<int> levels)
    {
        foreach (int level in levels) data = data?.mapLevelDatas.GetValueOrDefault(level);
        return data;
    }

    private static bool IsOn => s_bLogicEnable || s_bRenderEnable;

    public static void BeginTimer()
    {
        if (IsOn) s_timerStart = Stopwatch.GetTimestamp();
    }

    /// <summary>
    /// Leaves the start time as it is, so several calls can measure from the same BeginTimer.
    /// </summary>
    public static double EndTimer() => IsOn ? Since(s_timerStart) : 0;

    /// <summary>
    /// Stops the timer started by <see cref="BeginTimer"/>, and adds the elapsed time to the entry <paramref name="name"/> of
    /// <paramref name="mapDatas"/>.
    /// </summary>
    public static void EndTimerPro(string name, Dictionary<string, FrameData> mapDatas) => Count(name, EndTimer(), mapDatas);

    /// <summary>
    /// Adds no time, so only the entry's count goes up.
    /// </summary>
    public static void PushNum(string name, Dictionary<string, FrameData> mapDatas) => Count(name, 0, mapDatas);

    private static void Count(string name, double time, Dictionary<string, FrameData> mapDatas)
    {
        if (!IsOn) return;
        if (!mapDatas.TryGetValue(name, out FrameData? data))
        {
            // The record comes from the shared pool. Don't use the dictionary after Clear, which
            // may hand the same record out again. Its name isn't set, as the text output uses the
            // dictionary's key.
            data = getFrameData();
            data.time = data.count = 0;
            mapDatas.Add(name, data);
        }
        data.time += time;
        data.count++;
    }
}
