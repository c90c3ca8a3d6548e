/*
 * Tests the event bus on its own, without a battle: the order of listeners, one-time and permanent
 * listeners, changes during sending, errors, and access from Lua scripts. Listeners add their
 * names to _received, and Send returns those names as one string, so a test can compare the order
 * of calls directly. The last test covers the dictionary that carries the event data. The order of
 * the calls to AddEventListener matters in nearly all tests.
 */
using System.Collections.Generic;
using System.Text;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

public sealed class EventManagerTests
{
    /// <summary>
    /// The Lua script below contains these two numbers as literals, so they must be changed
    /// together.
    /// </summary>
    private const int Bite = 9001, Howl = 9002;

    private readonly EventManager _bus = new();
    private readonly List<string> _received = [];

    /// <summary>
    /// Each call returns a new delegate, so two listeners with the same name count as different
    /// ones. To add or remove the same listener twice, keep the delegate in a variable.
    /// </summary>
    private CallBack_EventHandler Listener(string name) => _ => _received.Add(name);

    /// <summary>
    /// Clears the earlier names first, so the result covers this event and any that its listeners
    /// send in turn.
    /// </summary>
    private string Send(int eventID = Bite)
    {
        _received.Clear();
        _bus.Send(eventID, null);
        return string.Join(' ', _received);
    }

    [Fact]
    public void Event_listeners_are_called_in_the_order_in_which_they_were_added()
    {
        var context = new ObjectDictionary();
        // A missing number reads as 0, so the first listener stores 1 and the second one sees it.
        // All listeners share the sender's dictionary, which still holds the 1 after sending.
        _bus.AddEventListener(Bite, data => data!.SetInt("bites", data.GetInt("bites") + 1), false);
        _bus.AddEventListener(Bite, data => _received.Add("bites " + data.GetInt("bites")), false);
        _bus.AddEventListener(Howl, Listener("howl"), false);
        _bus.Send(Bite, context);
        Assert.Equal(["bites 1"], _received);
        Assert.Equal(1, context.GetInt("bites"));
    }

    [Fact]
    public void A_permanent_listener_can_be_added_only_once_but_a_one_time_listener_repeatedly()
    {
        CallBack_EventHandler a = Listener("a");
        Assert.True(_bus.AddEventListener(Bite, a, false));
        Assert.False(_bus.AddEventListener(Bite, a, false));
        // One-time listeners aren't checked for duplicates, not even against the same delegate
        // added permanently. The first event thus calls it three times and the second once.
        Assert.True(_bus.AddEventListener(Bite, a, true));
        Assert.True(_bus.AddEventListener(Bite, a, true));
        Assert.Equal("a a a", Send());
        Assert.Equal("a", Send());

        Assert.True(_bus.RemoveEventListener(Bite, a));
        Assert.False(_bus.RemoveEventListener(Bite, a));
        // Removing the permanent entry leaves nothing, which shows that the one-time entries went
        // away by being called.
        Assert.False(_bus.HasEventListeners());
    }

    [Fact]
    public void One_time_listeners_are_called_only_once_even_if_they_send_another_event()
    {
        _bus.AddEventListener(Bite, Listener("first"), true);
        _bus.AddEventListener(Bite, _ => _bus.Send(Howl, null), true);
        _bus.AddEventListener(Bite, Listener("last"), true);
        _bus.AddEventListener(Howl, Listener("howl"), true);
        // The nested event is sent at once, so "howl" comes before "last". It must not disturb the
        // one-time listeners of the outer event that are still waiting.
        Assert.Equal("first howl last", Send());
        Assert.Equal("", Send());
        Assert.False(_bus.HasEventListeners());
    }

    [Fact]
    public void Listeners_can_be_added_and_removed_while_an_event_is_being_sent()
    {
        // Declared before it is assigned, because the lambda refers to itself in order to remove
        // itself.
        CallBack_EventHandler leaving = null!;
        leaving = _ =>
        {
            _received.Add("leaving");
            _bus.RemoveEventListener(Bite, leaving);
            _bus.AddEventListener(Bite, Listener("new"), false);
        };
        _bus.AddEventListener(Bite, leaving, false);
        _bus.AddEventListener(Bite, Listener("skipped"), false);
        _bus.AddEventListener(Bite, Listener("next"), false);
        // The list changes while it is being walked. Removing the entry at index 0 moves "skipped"
        // there, the walk goes on at index 1 with "next", and then reaches "new", which was added
        // at the end. The simulation may depend on this order, so a copy of the list would change
        // behavior.
        Assert.Equal("leaving next new", Send());
        Assert.Equal("skipped next new", Send());
    }

    [Fact]
    public void A_listener_can_replace_all_listeners_of_the_event_that_it_receives()
    {
        _bus.AddEventListener(Bite, _ =>
        {
            _bus.RemoveEventListeners(Bite);
            _bus.AddEventListener(Bite, Listener("new"), false);
        }, true);
        _bus.AddEventListener(Bite, Listener("old"), true);
        // Both listeners are one-time listeners. "old" still gets the event being sent although it
        // has just been removed, while "new" gets only the next one.
        Assert.Equal("old", Send());
        Assert.Equal("new", Send());
    }

    [Fact]
    public void An_error_in_a_listener_is_logged_and_does_not_affect_the_others()
    {
        _bus.AddEventListener(Bite, Listener("first"), true);
        _bus.AddEventListener(Bite, _ => throw new KeyNotFoundException("a bone is missing"), true);
        _bus.AddEventListener(Bite, Listener("last"), false);
        using LogLines log = new();
        Assert.Equal("first last", Send());
        // The failing one-time listener is used up like any other. It isn't called again, so the
        // log still has a single line after two events.
        Assert.Equal("last", Send());
        Assert.Contains("a bone is missing", Assert.Single(log));
    }

    [Fact]
    public void Scripts_can_receive_and_send_events_with_data()
    {
        using var lua = new LuaState();
        _bus.AddEventListener(Howl, data => _received.Add("howl of " + data.GetInt(EventKey.RoleID)), false);
        // The script gets the bus and the list as arguments. It adds the same function twice, and
        // the second call must return false, so a Lua function has to be recognized as the same
        // listener each time it is passed.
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
            """), "listener.lua").Call(_bus, _received);
        Assert.Equal("false", before);

        var context = new ObjectDictionary();
        context.SetInt(EventKey.RoleID, 7);
        _bus.Send(Bite, context);
        // The script's own dictionary reaches the C# listener, and its Lua number 8 can be read
        // with GetInt.
        Assert.Equal(["bite of 7", "howl of 8"], _received);
    }

    [Fact]
    public void Event_data_can_be_read_as_numbers_or_enum_values()
    {
        var context = new ObjectDictionary();
        context.SetEnum("kind", SkillOpJoystickType.Free);
        context.SetInt("number", 1);
        context.SetBool("isBack", true);
        Assert.Equal(2, context.GetInt("kind"));
        // Enum values and integers are interchangeable: Free is read as 2, and the integer 1 as
        // Dir.
        Assert.Equal(SkillOpJoystickType.Dir, context.Get<SkillOpJoystickType>("number"));
        Assert.True(context.Get<bool>("isBack"));
        Assert.Equal(-5, context.GetInt("missing", -5));
        // Boxes of these values are shared, so two calls return the same object. For 70000, only
        // the value matters.
        Assert.Same(ContextValues.Box(4095), ContextValues.Box(4095));
        Assert.Same(ContextValues.Box(-1), ContextValues.Box(-1));
        Assert.Equal(70000, ContextValues.Box(70000));
    }
}
