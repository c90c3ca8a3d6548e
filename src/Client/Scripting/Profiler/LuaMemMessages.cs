using System.Collections.Generic;

namespace QVEngine.LuaProfiler;

/// <summary>Message types of the profiler connection.</summary>
public enum MsgType
{
    MemoryCount = 1,
    MemorySnapshot = 2,
    /// <summary>A command from the profiling tool to the game.</summary>
    CtrlCmd = 1000,
}

public enum CmdType
{
    RequireSnapshot = 1,
}

/// <summary>A message that contains Lua's current memory use, in kilobytes.</summary>
public sealed class LuaMemCount : ProfilerMessage<LuaMemCount>
{
    public int MemCount { get; set; }

    internal override void Write(ProfilerWriter writer) => writer.Number(1, MemCount);

    internal override bool Read(int key, ProfilerReader reader)
    {
        if (key != 8) return false;
        MemCount = (int)reader.Number();
        return true;
    }
}

/// <summary>A command from the profiling tool to the game.</summary>
public sealed class LuaMemCtrlCmd : ProfilerMessage<LuaMemCtrlCmd>
{
    public int CmdType { get; set; }
    public List<string>? Params { get; set; } = [];

    internal override void MakeLists() => Params ??= [];

    internal override void Write(ProfilerWriter writer)
    {
        writer.Number(1, CmdType);
        writer.Texts(2, Params);
    }

    internal override bool Read(int key, ProfilerReader reader)
    {
        switch (key)
        {
            case 8: CmdType = (int)reader.Number(); return true;
            case 18: Params!.Add(reader.Text()); return true;
            default: return false;
        }
    }
}
