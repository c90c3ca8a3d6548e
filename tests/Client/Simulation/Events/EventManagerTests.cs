using System.Collections.Generic;
using System.Text;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public sealed class EventManagerTests
{
    private const int Bite = 9001, Howl = 9002;

    private readonly EventManager _bus = new();
    private readonly List<string> _heard = [];

    private CallBack_EventHandler Hear(string name) => _ => _heard.Add(name);

    private string Send(int eventID = Bite)
    {
        _heard.Clear();
        _bus.Send(eventID, null);
        return string.Join(' ', _heard);
    }

    [Fact]
    public void Listeners_hear_an_event_in_the_order_of_their_registration_and_see_what_the_ones_before_them_wrote()
    {
        var context = new ObjectDictionary();
        _bus.AddEventListener(Bite, data => data!.SetInt("bites", data.GetInt("bites") + 1), false);
        _bus.AddEventListener(Bite, data => _heard.Add("bites " + data.GetInt("bites")), false);
        _bus.AddEventListener(Howl, Hear("howl"), false);
        _bus.Send(Bite, context);
        Assert.Equal(["bites 1"], _heard);
        Assert.Equal(1, context.GetInt("bites"));
    }

    [Fact]
    public void A_callback_listens_for_good_only_once_but_any_number_of_times_for_one_event()
    {
        CallBack_EventHandler a = Hear("a");
        Assert.True(_bus.AddEventListener(Bite, a, false));
        Assert.False(_bus.AddEventListener(Bite, a, false));
        Assert.True(_bus.AddEventListener(Bite, a, true));
        Assert.True(_bus.AddEventListener(Bite, a, true));
        Assert.Equal("a a a", Send());
        Assert.Equal("a", Send());

        Assert.True(_bus.RemoveEventListener(Bite, a));
        Assert.False(_bus.RemoveEventListener(Bite, a));
        Assert.False(_bus.HasEventListeners());
    }

    [Fact]
    public void Those_that_listen_once_are_gone_after_one_event_whatever_is_sent_in_between()
    {
        _bus.AddEventListener(Bite, Hear("first"), true);
        _bus.AddEventListener(Bite, _ => _bus.Send(Howl, null), true);
        _bus.AddEventListener(Bite, Hear("last"), true);
        _bus.AddEventListener(Howl, Hear("howl"), true);
        Assert.Equal("first howl last", Send());
        Assert.Equal("", Send());
        Assert.False(_bus.HasEventListeners());
    }

    [Fact]
    public void Listeners_may_register_and_leave_while_an_event_is_told()
    {
        CallBack_EventHandler leaving = null!;
        leaving = _ =>
        {
            _heard.Add("leaving");
            _bus.RemoveEventListener(Bite, leaving);
            _bus.AddEventListener(Bite, Hear("new"), false);
        };
        _bus.AddEventListener(Bite, leaving, false);
        _bus.AddEventListener(Bite, Hear("skipped"), false);
        _bus.AddEventListener(Bite, Hear("next"), false);
        Assert.Equal("leaving next new", Send());
        Assert.Equal("skipped next new", Send());
    }

    [Fact]
    public void Whoever_registers_after_the_event_was_cleared_stays()
    {
        _bus.AddEventListener(Bite, _ =>
        {
            _bus.RemoveEventListeners(Bite);
            _bus.AddEventListener(Bite, Hear("new"), false);
        }, true);
        _bus.AddEventListener(Bite, Hear("old"), true);
        Assert.Equal("old", Send());
        Assert.Equal("new", Send());
    }

    [Fact]
    public void A_listener_that_fails_is_told_in_the_log_and_holds_up_nobody()
    {
        _bus.AddEventListener(Bite, Hear("first"), true);
        _bus.AddEventListener(Bite, _ => throw new KeyNotFoundException("a bone is missing"), true);
        _bus.AddEventListener(Bite, Hear("last"), false);
        using LogLines log = new();
        Assert.Equal("first last", Send());
        Assert.Equal("last", Send());
        Assert.Contains("a bone is missing", Assert.Single(log));
    }

    [Fact]
    public void Scripts_hear_events_with_their_context_and_send_their_own()
    {
        using var lua = new LuaState();
        _bus.AddEventListener(Howl, data => _heard.Add("howl of " + data.GetInt(EventKey.RoleID)), false);
        object? before = lua.Load(Encoding.UTF8.GetBytes("""
            local bus, heard = ...
            local function hear(context)
                heard:Add("bite of " .. context.RoleID)
                local own = QVEngine.LuaType.ObjectDictionary()
                own:SetValue("RoleID", 8)
                bus:Send(9002, own)
            end
            bus:AddEventListener(9001, hear, false)
            return tostring(bus:AddEventListener(9001, hear, false))
            """), "listener.lua").Call(_bus, _heard);
        Assert.Equal("false", before);

        var context = new ObjectDictionary();
        context.SetInt(EventKey.RoleID, 7);
        _bus.Send(Bite, context);
        Assert.Equal(["bite of 7", "howl of 8"], _heard);
    }

    [Fact]
    public void A_context_gives_numbers_and_enumerations_as_either_and_makes_no_garbage()
    {
        var context = new ObjectDictionary();
        context.SetEnum("kind", SkillOpJoystickType.Free);
        context.SetInt("number", 1);
        context.SetBool("isBack", true);
        Assert.Equal(2, context.GetInt("kind"));
        Assert.Equal(SkillOpJoystickType.Dir, context.Get<SkillOpJoystickType>("number"));
        Assert.True(context.Get<bool>("isBack"));
        Assert.Equal(-5, context.GetInt("missing", -5));
        Assert.Same(ContextValues.Box(4095), ContextValues.Box(4095));
        Assert.Same(ContextValues.Box(-1), ContextValues.Box(-1));
        Assert.Equal(70000, ContextValues.Box(70000));
    }
}
