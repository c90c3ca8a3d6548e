using Zorva.Engine;

namespace QVEngine;

public static class LuaScriptUtil
{
    /// <summary>
    /// Adds a Lua function as a listener of a widget event. The function gets no arguments. If it is added twice, it is called
    /// twice.
    /// </summary>
    /// <exception cref="LuaException"><paramref name="func"/> is nil, usually because its name was misspelt.</exception>
    public static void Add_Widget_Delegate(WidgetEvent list, LuaFunction? func)
    {
        if (func == null) throw new LuaException("the function for the event is nil");
        list.Add(_ => func.Run());
    }
}
