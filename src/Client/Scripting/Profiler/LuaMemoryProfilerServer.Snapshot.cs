namespace QVEngine.LuaProfiler;

public sealed partial class LuaMemoryProfilerServer
{
    /// <summary>Takes a snapshot of the Lua heap. The game freezes until it is complete. Returns null if no Lua state is open.</summary>
    public static LuaMemSnapshot? Snapshot()
    {
        if (Scripts is not { IsClosed: false } scripts) return null;
        LuaMemSnapshot snapshot = new();
        new LuaHeapWalk(scripts.Stack, snapshot).Run();
        return snapshot;
    }
}
