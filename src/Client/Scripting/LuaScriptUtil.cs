using Zorva.Engine;

namespace QVEngine;

public static class LuaScriptUtil
{
    /// <summary>Hangs a function on an event of a widget, once more with every call. It gets no argument.</summary>
    public static void Add_Widget_Delegate(WidgetEvent list, LuaFunction func) => list.Add(_ => func.Run());
}
