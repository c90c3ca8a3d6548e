/*
 * Runs the UI.Screen Lua module on an engine without a real display and checks the scene objects
 * it builds. The constructor starts the loop, points the static Lua hooks at the script folder and
 * an error list, creates the UI root with its camera, and loads the module into the global Screen.
 * Tests then run scripts through Run, which fails on a reported error, and use Click to feed input
 * to the loop. Dispose must reset the static hooks, because they outlive the test object.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Screens that the game's own scripts build.</summary>
public sealed class ScreenTests : IDisposable
{
    private readonly NullBackend _backend = new();
    private readonly EngineLoop _loop;
    private readonly LuaState _lua = new();
    private readonly List<string> _errors = [];

    public ScreenTests()
    {
        _loop = new EngineLoop(_backend, new EngineOptions());
        // A module name such as UI.Screen becomes the path UI/Screen.lua, so the tests use the
        // game's own script and not a copy.
        LuaState.Loader = name => File.ReadAllBytes($"{Folders.ApplicationData}/Zorva/LuaScript/{name.Replace('.', '/')}.lua");
        LuaState.ErrorOutput = _errors.Add;
        SceneObject root = new("UIRoot") { Tag = "UIRoot" };
        root.Add<WidgetRoot>();
        root.Add<WidgetCamera>();
        _lua.Load("Screen = require('UI.Screen')"u8, "test.lua").Run();
    }

    public void Dispose()
    {
        LuaState.Loader = null;
        LuaState.ErrorOutput = null;
        _lua.Dispose();
        _loop.Dispose();
    }

    private object? Run(string script)
    {
        object? result = _lua.Load(Encoding.UTF8.GetBytes(script), "test.lua").Call();
        Assert.Empty(_errors);
        return result;
    }

    /// <summary>
    /// Takes a place relative to the centre of the screen, with y pointing up, and adds half the
    /// design size to get input coordinates. Press and release go into separate steps, so that the
    /// loop handles them in different frames.
    /// </summary>
    private void Click(float x, float y)
    {
        Vector2 place = EngineOptions.DesignSize / 2 + new Vector2(x, y);
        foreach (RawInputKind kind in (RawInputKind[])[RawInputKind.Press, RawInputKind.Release])
        {
            _backend.Input.Add(new RawInput(kind, 0, place));
            _loop.Step(0.02f);
        }
    }

    [Fact]
    public void Scripts_can_build_a_screen_from_a_Lua_table()
    {
        Run("""
            screen = Screen.open('Shop', {
              { image = 'Panel', width = 400, height = 300, name = 'card', colour = 'star', x = 50,
                { label = 'Coins', size = 40, at = 'top left', x = 10, y = -10, width = 90, align = 'right', name = 'coins' },
                { button = 'Buy', at = 'bottom', width = 200, name = 'buy', click = function() bought = (bought or 0) + 1 end },
              },
            })
            screen.coins.Text = '12'
            """);
        SceneObject card = Scene.Find("UIRoot/Shop/card")!;
        Assert.Equal(true, Run("local _, gold = Game.GameUtil.InstantiateFromResourcesPath('Art/Game.colours'):TryFind('star') return screen.card.Color == gold"));
        Label coins = card.Child("coins")!.Get<Label>()!;
        Assert.Equal(("12", 90, TextAlign.Right), (coins.Text, coins.Width, coins.Align));

        // The card is 300 high and centred at y = 0, so its lower edge is at -150, and the
        // button's centre lies half its height above that.
        float bottom = -150 + card.Child("buy")!.Get<Sprite>()!.Height / 2;
        // The button is 200 wide around x = 50 and thus reaches to 150. A click at 140 tests that
        // its whole width reacts. The second click comes after the button is disabled and must not
        // raise the count above 1.
        Click(50 + 90, bottom);
        Run("screen.buy.Enabled = false");
        Click(50, bottom);
        Assert.Equal(1.0, _lua.Get("bought"));

        Run("screen:close()");
        Assert.False(card.Exists());
    }

    [Fact]
    public void A_button_is_wide_enough_for_its_text()
    {
        Run("Screen.open('Shop', { { button = 'Buy all that there is', name = 'buy' } })");
        SceneObject button = Scene.Find("UIRoot/Shop/buy")!;
        Assert.True(button.Get<Sprite>()!.Width > button.Child("text")!.Get<Label>()!.Width);
    }

    [Fact]
    public void A_closed_screen_is_released_from_memory_even_if_its_buttons_refer_to_it()
    {
        // Open returns only a weak reference, since a strong one in this method would keep the
        // button alive.
        WeakReference button = Open();
        // A C# object only releases its Lua objects when it is garbage-collected, and vice versa. So this takes several collections.
        for (int i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            Run("collectgarbage() collectgarbage()");
        }
        // The last Lua collection may have dropped the final reference to the button, so one more
        // C# collection has to follow it.
        GC.Collect();
        Assert.False(button.IsAlive);

        // Without inlining, the local variable button is gone when Open returns. Inlined, it might
        // stay alive in the test's own frame and make the test fail.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Open()
        {
            // The click function refers to shop, and shop refers to the button that holds the
            // function. This cycle runs through both the Lua and the C# heap.
            var button = (Button)Run("""
                local shop
                shop = Screen.open('Shop', { { button = 'Buy', name = 'buy', click = function() shop.buy.Enabled = false end } })
                shop:close()
                return shop.buy
                """)!;
            return new WeakReference(button);
        }
    }

    /// <summary>
    /// The test adds the outer braces, so the first case is a bare part where a list of parts is
    /// expected. The name 'close' is taken by the screen's own close function.
    /// </summary>
    [Theory]
    [InlineData("label = 'x'", "a screen is a list of parts")]
    [InlineData("{ label = 'x', colr = 'star' }", "unknown key 'colr'")]
    [InlineData("{ label = 'x', at = 'above' }", "unknown side 'above'")]
    [InlineData("{ image = 'Pannel' }", "the atlas has no sprite 'Pannel'")]
    [InlineData("{ label = 'x', name = 'close' }", "the name 'close' is already used")]
    public void An_error_in_the_description_of_a_screen_is_reported(string part, string message)
    {
        // Calls the script directly because the Run helper would fail on the very error that is
        // expected here.
        _lua.Load(Encoding.UTF8.GetBytes($"Screen.open('Shop', {{ {part} }})"), "test.lua").Run();
        Assert.Contains(message, Assert.Single(_errors));
    }
}
