namespace QVEngine;

public static class EngineEventDelegate
{
    /// <summary>A callback that calls a function of a script, as long as its handle is valid. One for nil does nothing.</summary>
    public static EngineEventHandler Proxy(LuaFunction? func) => sender => func?.Call(sender);
}
