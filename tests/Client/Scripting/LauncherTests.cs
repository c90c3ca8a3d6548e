/*
 * Runs the client's Launcher.lua and tests the way from the client's hooks and notifications to
 * the listeners that scripts register with Signals. The constructor loads the script and sets the
 * global heard, listeners append to it or replace it, and the tests read it back. Errors in
 * listeners are looked up in the captured log.
 */
using System;
using System.IO;
using System.Linq;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class LauncherTests : IDisposable
{
    private readonly FrameworkRun _run = new();

    public LauncherTests()
    {
        _ = new SceneObject("GameInitPanel");
        // The loader must be set before the first script runs, because Launcher.lua is read
        // through it.
        Scripts.Loader = name => File.ReadAllBytes($"{Folders.ApplicationData}/Zorva/LuaScript/{name}");
        Scripts.DoFile("Launcher.lua");
        // Both names are global on purpose: locals would end with this chunk and be out of reach
        // for later chunks and GetObject.
        Scripts.DoString("Signals = require 'Signals'; heard = ''");
    }

    private LuaScriptMgr Scripts => _run.Engine.LuaScriptManager;

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData("gameInit", "init 50")]
    [InlineData("gamePause", "pause nil")]
    [InlineData("gameFocus", "focus nil")]
    [InlineData("gameRelease", "release nil")]
    [InlineData("gameUpdate", "update 50")]
    [InlineData("gameLateUpdate", "lateUpdate 50")]
    [InlineData("gameFixedUpdate", "fixedUpdate 50")]
    public void Scripts_receive_every_life_cycle_event_of_the_client(string hook, string heard)
    {
        // The expected text starts with the signal's name, so "init 50" subscribes to init.
        string signal = heard.Split(' ')[0];
        Scripts.DoString($"Signals.on('{signal}', function(value) heard = '{signal} ' .. tostring(value) end)");
        // A hook without a value is called without arguments, and the listener then writes nil.
        if (heard.EndsWith("nil")) Scripts.CallFunction(hook);
        else Scripts.CallFunction(hook, 50);
        Assert.Equal(heard, Scripts.GetObject("heard"));
    }

    [Fact]
    public void Scripts_receive_the_data_of_client_notifications()
    {
        // Addition binds more tightly than concatenation, so a killer of 4 adds "5", which also
        // shows that the value arrives as a number.
        Scripts.DoString("""
            Signals.on('RoleDead', function(body) heard = heard .. body.killer + 1 end)
            Signals.on('Update_LoadingPart', function(body) heard = heard .. tostring(next(body)) end)
            """);
        GameUtil.SendNotification_StrInt("RoleDead", new StringIntDictionary { ["rank"] = 2, ["killer"] = 4 }, false);
        // A missing body must arrive as an empty table: next returns nil for that, but would raise
        // an error for nil itself.
        GameUtil.SendNotification_StrObject("Update_LoadingPart", null, false);
        Assert.Equal("5nil", Scripts.GetObject("heard"));
    }

    [Fact]
    public void A_script_listener_that_fails_or_unsubscribes_does_not_affect_the_others()
    {
        using LogLines log = new();
        // In the first update, once writes "a" and removes itself and never, which must not run
        // even though its turn was still to come. The third listener fails, and the last still
        // writes "b".
        Scripts.DoString("""
            local function never() heard = heard .. 'x' end
            local function once() heard = heard .. 'a'; Signals.off('update', once); Signals.off('update', never) end
            Signals.on('update', once)
            Signals.on('update', never)
            Signals.on('update', function() error('ouch') end)
            Signals.on('update', function() heard = heard .. 'b' end)
            """);
        Scripts.CallFunction("gameUpdate", 0.1);
        // Only the failing listener and the last one are left, so this adds one more "b".
        Scripts.CallFunction("gameUpdate", 0.1);
        Assert.Equal("abb", Scripts.GetObject("heard"));
        Assert.Contains(log, line => line.Contains("ouch"));
    }

    [Fact]
    public void A_script_error_that_repeats_in_every_frame_is_logged_only_once()
    {
        using LogLines log = new();
        Scripts.DoString("""
            local frame = 0
            Signals.on('update', function() frame = frame + 1 error(frame < 5 and 'early' or 'late') end)
            Signals.on('update', function() error('another') end)
            Signals.on('update', function() error() end)
            Signals.on('update', function() error() end)
            """);
        // The first listener fails with "early" in frames 1 to 4 and with "late" in frames 5 to
        // 10. A new message from the same place must be logged again, but a repeated one must not.
        for (int i = 0; i < 10; i++) Scripts.CallFunction("gameUpdate", 0.1);
        Assert.All(["early", "late", "another"], error => Assert.Single(log, line => line.Contains($": {error}\n")));
        // Two errors without a message only differ in their line numbers, but both are logged.
        Assert.Equal(2, log.Count(line => line.Contains(" nil\n")));
    }
}
