namespace QVEngine;

public static class EngineEventDelegate
{
    /// <summary>Creates a callback that calls a Lua function. If the function is nil or was released, the callback does nothing.</summary>
    public static EngineEventHandler Proxy(LuaFunction? func) => sender => func?.Call(sender);
}
