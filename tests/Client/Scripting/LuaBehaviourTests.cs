/*
 * Tests how Lua classes are bound to scene objects as components and how their methods and widget
 * callbacks get called. The constructor loads Lua helpers into the engine of a FrameworkRun: Class
 * gives a table its methods, bind adds a LuaBehaviour and binds the class to it, and seen returns
 * the collected log. A test runs a script through Run, lets frames pass or raises an event, and
 * then compares Seen. Globals that a script sets stay available to later scripts of the same test.
 */
using System;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class LuaBehaviourTests : IDisposable
{
    private readonly FrameworkRun _run = new();
    private readonly SceneObject _owner;

    public LuaBehaviourTests()
    {
        _owner = new SceneObject("ape");
        // Class replaces only the names in the list part with logging methods, because ipairs
        // skips named fields. A method writes the object's name, the optional class prefix and its
        // own name: for example "ape second Start".
        Scripts.DoString("""
            log = {}
            function Class(methods)
              methods.setBehaviour = function(self, behaviour) self.behaviour = behaviour end
              methods.setGameObject = function(self, object) self.name = object.Name end
              for _, name in ipairs(methods) do
                methods[name] = function(self) log[#log + 1] = self.name .. ' ' .. (self.class or '') .. name end
              end
              return methods
            end
            function bind(object, class, name)
              local behaviour = object:Add(Game.LuaBehaviour)
              behaviour:BindLuaClass(class, name)
              return behaviour
            end
            function seen() local text = table.concat(log, ', '); log = {}; return text end
            """);
    }

    private LuaScriptMgr Scripts => _run.Engine.LuaScriptManager;

    /// <summary>
    /// Reading this also empties the log, so a second read returns only what was logged in between.
    /// </summary>
    private string Seen => (string)Scripts.CallFunction("seen")!;

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Makes the script the body of a global Lua function, where the arguments arrive as "...".
    /// </summary>
    private object? Run(string script, params ReadOnlySpan<object?> arguments)
    {
        Scripts.DoString($"function run(...) {script} end");
        return Scripts.CallFunction("run", arguments);
    }

    [Fact]
    public void Events_of_a_component_call_the_methods_of_its_Lua_class()
    {
        // FixedUpdate is a number here, not a function. The log must show neither a call of it nor
        // any effect on the other events.
        Run("bind((...), Class { 'Start', 'Update', 'OnDestroy', FixedUpdate = 3 }, 'Ape')", _owner);
        _run.Frames(2);
        Assert.Equal("ape Start, ape Update, ape Update", Seen);
        _owner.Destroy();
        _run.Frames(1);
        Assert.Equal("ape OnDestroy", Seen);
    }

    [Fact]
    public void Binding_a_component_to_another_Lua_class_replaces_the_previous_class()
    {
        Run("b = bind((...), Class { 'Start', 'Update' }, 'One')", _owner);
        // The new class has no Update, so an Update in the log could only come from the first
        // class.
        Run("b:BindLuaClass(Class { 'Start', class = 'second ' }, 'Two')");
        _run.Frames(2);
        Assert.Equal("ape second Start", Seen);
        Assert.Equal("Two", Run("return b:GetLuaClassName()"));
    }

    [Fact]
    public void A_Lua_class_can_inherit_methods_from_a_base_class()
    {
        // The bound table itself is empty. Even setBehaviour and setGameObject are found only
        // through __index.
        Run("bind((...), setmetatable({}, { __index = Class { 'Update' } }), 'Derived')", _owner);
        _run.Frames(1);
        Assert.Equal("ape Update", Seen);
    }

    [Fact]
    public void A_Lua_class_without_the_required_functions_is_rejected()
    {
        Assert.Contains("the class Bare has no function 'setBehaviour'", (string)Run("""
            local object = ...
            local _, message = pcall(bind, object, { Update = print }, 'Bare')
            return message
            """, _owner)!);
    }

    [Fact]
    public void A_Lua_method_that_is_called_by_name_gets_its_arguments_as_one_list()
    {
        // Count gets two values, the instance and the list, and the list has three elements: "2
        // 3". The call of 'Missing' must not raise an error, or the script wouldn't reach its
        // return.
        Assert.Equal("2 3", Run("""
            local class = Class {}
            class.Count = function(...) count = select('#', ...) .. ' ' .. #select(2, ...) end
            local behaviour = bind((...), class, 'Counter')
            behaviour:CallMethod('Count', { 1, 2, 3 })
            behaviour:CallMethod('Missing', {})
            return count
            """, _owner));
    }

    [Fact]
    public void A_Lua_Update_method_that_fails_is_called_again_in_the_next_frame()
    {
        // The method logs before it fails, so each attempt leaves one "on".
        Run("local class = Class {}; class.Update = function() log[#log + 1] = 'on'; error('trip') end; bind((...), class, 'Trips')", _owner);
        _run.Frames(2);
        Assert.Equal("on, on", Seen);
    }

    [Fact]
    public void A_callback_that_is_added_to_a_widget_twice_is_called_twice()
    {
        var clicked = new WidgetEvent();
        Run("""
            local event = ...
            local function click(...) log[#log + 1] = 'click ' .. select('#', ...) end
            QVEngine.LuaScriptUtil.Add_Widget_Delegate(event, click)
            QVEngine.LuaScriptUtil.Add_Widget_Delegate(event, click)
            """, clicked);
        clicked.Raise(_owner);
        Assert.Equal("click 0, click 0", Seen);
    }

    [Fact]
    public void A_misspelt_callback_is_reported_when_it_is_attached_to_a_widget()
    {
        // The misspelt name is an undefined global, so nil is passed as the callback.
        Run("""
            local _, message = pcall(QVEngine.LuaScriptUtil.Add_Widget_Delegate, (...), clik)
            log[#log + 1] = message
            """, new WidgetEvent());
        Assert.Contains("the function for the event is nil", Seen);
    }
}
