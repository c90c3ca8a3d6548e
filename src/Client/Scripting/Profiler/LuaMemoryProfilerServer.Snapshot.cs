namespace QVEngine.LuaProfiler;

public sealed partial class LuaMemoryProfilerServer
{
    /// <summary>Everything that the scripts hold. The game stands still meanwhile. None when there are no scripts.</summary>
    public static LuaMemSnapshot? Snapshot()
    {
        if (Scripts is not { IsClosed: false } scripts) return null;
        LuaMemSnapshot snapshot = new();
        new LuaHeapWalk(scripts.Stack, snapshot).Run();
        return snapshot;
    }
}
