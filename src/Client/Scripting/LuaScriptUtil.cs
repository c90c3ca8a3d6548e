using Zorva.Engine;

namespace QVEngine;

public static class LuaScriptUtil
{
    /// <summary>Hangs a function on an event of a widget, once more with every call. It gets no argument.</summary>
    /// <exception cref="LuaException">There is no function, mostly because its name was mistyped.</exception>
    public static void Add_Widget_Delegate(WidgetEvent list, LuaFunction? func)
    {
        if (func == null) throw new LuaException("the function for the event is nil");
        list.Add(_ => func.Run());
    }
}
