using Zorva.Engine;

namespace QVEngine.LuaProfiler;

/// <summary>Shows what Lua holds in memory to a tool that connects to it.</summary>
public sealed class LuaMemoryProfilerServer : Behaviour
{
    public const int Port = 50888;
}
