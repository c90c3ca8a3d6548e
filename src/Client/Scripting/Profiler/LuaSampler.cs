using System.Collections.Generic;

namespace QVEngine.LuaProfiler;

// Messages for a sampling profiler of scripts. The game can serialize them, but doesn't take samples yet.

/// <summary>A call stack and the number of samples in which it occurred.</summary>
public sealed class LuaSamplerRecord : ProfilerMessage<LuaSamplerRecord>
{
    public int SamplesCount { get; set; }
    public int VmState { get; set; }
    public List<string>? FuncStacks { get; set; }
    public List<string>? ModuleStacks { get; set; }

    internal override void MakeLists() => (FuncStacks, ModuleStacks) = (FuncStacks ?? [], ModuleStacks ?? []);

    internal override void Write(ProfilerWriter writer)
    {
        writer.Number(1, SamplesCount);
        writer.Number(2, VmState);
        writer.Texts(3, FuncStacks);
        writer.Texts(4, ModuleStacks);
    }

    internal override bool Read(int key, ProfilerReader reader)
    {
        switch (key)
        {
            case 8: SamplesCount = (int)reader.Number(); return true;
            case 16: VmState = (int)reader.Number(); return true;
            case 26: FuncStacks!.Add(reader.Text()); return true;
            case 34: ModuleStacks!.Add(reader.Text()); return true;
            default: return false;
        }
    }
}

public sealed class LuaSamplerSanpShot : ProfilerMessage<LuaSamplerSanpShot>
{
    public List<LuaSamplerRecord>? Records { get; set; }

    internal override void MakeLists() => Records ??= [];

    internal override void Write(ProfilerWriter writer) => writer.Messages(1, Records);

    internal override bool Read(int key, ProfilerReader reader)
    {
        if (key != 10) return false;
        Records!.Add(reader.Message<LuaSamplerRecord>());
        return true;
    }
}

public sealed class LuaSamplerServer
{
    /// <summary>Format string for LuaJIT's stack dumps.</summary>
    public static string FMT_EXT = "Z<";
    public static int Stack_Depth = 3;

    /// <summary>Callback for LuaJIT's profiler. Does nothing, because the game doesn't take samples yet.</summary>
    public static void profile_callback(nint data, nint L, int samples, int vmstate) { }
}

public sealed class LuaSamplerClient;
