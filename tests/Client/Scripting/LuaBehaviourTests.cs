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

    private string Seen => (string)Scripts.CallFunction("seen")!;

    public void Dispose() => _run.Dispose();

    private object? Run(string script, params ReadOnlySpan<object?> arguments)
    {
        Scripts.DoString($"function run(...) {script} end");
        return Scripts.CallFunction("run", arguments);
    }

    [Fact]
    public void What_happens_to_a_component_happens_to_its_table()
    {
        Run("bind((...), Class { 'Start', 'Update', 'OnDestroy', FixedUpdate = 3 }, 'Ape')", _owner);
        _run.Frames(2);
        Assert.Equal("ape Start, ape Update, ape Update", Seen);
        _owner.Destroy();
        _run.Frames(1);
        Assert.Equal("ape OnDestroy", Seen);
    }

    [Fact]
    public void Another_class_takes_the_place_of_the_first_one_wholly()
    {
        Run("b = bind((...), Class { 'Start', 'Update' }, 'One')", _owner);
        Run("b:BindLuaClass(Class { 'Start', class = 'second ' }, 'Two')");
        _run.Frames(2);
        Assert.Equal("ape second Start", Seen);
        Assert.Equal("Two", Run("return b:GetLuaClassName()"));
    }

    [Fact]
    public void Methods_may_come_from_a_base_class()
    {
        Run("bind((...), setmetatable({}, { __index = Class { 'Update' } }), 'Derived')", _owner);
        _run.Frames(1);
        Assert.Equal("ape Update", Seen);
    }

    [Fact]
    public void A_table_that_can_take_no_component_is_refused()
    {
        Assert.Contains("the class Bare has no function 'setBehaviour'", (string)Run("""
            local object = ...
            local _, message = pcall(bind, object, { Update = print }, 'Bare')
            return message
            """, _owner)!);
    }

    [Fact]
    public void A_method_called_by_name_gets_its_arguments_as_one_list()
    {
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
    public void A_method_that_fails_is_called_again_in_the_next_frame()
    {
        Run("local class = Class {}; class.Update = function() log[#log + 1] = 'on'; error('trip') end; bind((...), class, 'Trips')", _owner);
        _run.Frames(2);
        Assert.Equal("on, on", Seen);
    }

    [Fact]
    public void A_widget_calls_a_function_as_often_as_it_was_added()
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
    public void A_mistyped_function_is_told_where_it_is_hung_on_a_widget()
    {
        Run("""
            local _, message = pcall(QVEngine.LuaScriptUtil.Add_Widget_Delegate, (...), clik)
            log[#log + 1] = message
            """, new WidgetEvent());
        Assert.Contains("the function for the event is nil", Seen);
    }
}
