/*
 * Turns each frame's tree of sections into a single line of text. printLine writes the frame's own
 * values, Parts descends through the sections, and Extras adds the times and counts attached to
 * them. SaveLogGame writes such a line for each logic frame, then for each rendered frame, to a
 * new file.
 */
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Text;
using QVEngine;
using Zorva.Engine;

namespace Game;

// Converts the measurements to text, for the console and for log files.
public static partial class GameProfiler
{
    /// <summary>
    /// A rendered frame 5 of logic frame 3 that took 10 ms, 4 of them in section 1_Move, gives:
    /// frame: 5,3,[total:10],[rtt:0]{[1_Move:4](40.00%)}
    /// </summary>
    public static string printLine(FrameData data)
    {
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"frame: {data.frame},{data.logicFrame},[{data.name}:{data.time}],[rtt:{data.time_rtt}]");
        Parts(text, data, data.time);
        return text.ToString();
    }

    /// <summary>
    /// The total is passed down unchanged, so percentages at every depth refer to the whole frame
    /// and not to the enclosing section.
    /// </summary>
    private static void Parts(StringBuilder text, FrameData data, double total)
    {
        foreach (FrameData part in data.mapLevelDatas.Values)
        {
            text.Append(CultureInfo.InvariantCulture, $"{{[{part.name}:{part.time}]({perf(part.time, total)})");
            if (part.mapExtraDatas != null) Extras(text, part.mapExtraDatas, part.name);
            Parts(text, part, total);
            text.Append('}');
        }
    }

    /// <summary>
    /// A total of 0 doesn't throw, as these are floating-point numbers; the text then shows NaN or
    /// infinity.
    /// </summary>
    private static string perf(double time, double total) => string.Create(CultureInfo.InvariantCulture, $"{time / total * 100:N2}%");

    /// <summary>
    /// Nested entries keep the section's name as their prefix; the key of the outer entry is
    /// written once before their braces.
    /// </summary>
    private static void Extras(StringBuilder text, Dictionary<string, FrameData> extras, string name)
    {
        text.Append('{');
        foreach ((string key, FrameData data) in extras)
        {
            text.Append(CultureInfo.InvariantCulture, $"[{name}{key}_t:{data.time}],[{name}{key}_c:{data.count}]");
            if (data.mapExtraDatas == null) continue;
            text.Append(key).Append(':');
            Extras(text, data.mapExtraDatas, name);
        }
        text.Append('}');
    }

    public static void SaveLogGame(string sceneName, string netType, string serverName)
    {
        string path = $"{Folders.PersistentData}/{FileUtil.ToFileName($"log_game_{sceneName}_{netType}_{serverName}_{TimeUtil.GetDateString()}")}.txt";
        try
        {
            Directory.CreateDirectory(Folders.PersistentData);
            // CreateNew fails if the file exists, so an earlier log is never overwritten; the
            // exception is caught below and logged.
            using var text = new StreamWriter(new FileStream(path, FileMode.CreateNew));
            // Includes the records that Init creates in advance, so the count can exceed the
            // number of frames played.
            Write(text, s_listLogicDatas);
            Write(text, s_listRenderDatas);
            GameUtil.LogInfo($"Save profiler log to path: [{path}] success !", GameUtil.CHANNEL_COMMON, true);
        }
        catch (IOException e)
        {
            GameUtil.LogInfo($"Save profiler log to path: [{path}] failed, {e.Message}", GameUtil.CHANNEL_COMMON, true);
        }
    }

    private static void Write(TextWriter text, List<FrameData> records)
    {
        text.WriteLine($"count: {records.Count}");
        foreach (FrameData data in records) text.WriteLine(printLine(data));
    }
}
