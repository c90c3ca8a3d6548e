/*
 * Plays through the program's window with mouse, keyboard, clipboard and window commands, and
 * judges it by screenshots, window geometry and printed lines. xUnit creates a new instance of the
 * class for each test, so the constructor starts a fresh display and program, and Dispose ends
 * both. The program runs in its own process and reacts some time after the input, which is why the
 * tests poll with Game.WaitFor before they rely on an effect. The helpers at the end open the
 * console, start a battle or switch to full screen.
 */
using System;
using System.Threading;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Uses the program through its window, as a player does.</summary>
[Trait("Tests", "programs")]
public sealed class WindowTests : IDisposable
{
    private readonly WindowRun _run = new();

    public WindowTests()
    {
        try
        {
            _run.Start();
        }
        catch
        {
            // Dispose isn't called if the constructor fails.
            _run.Dispose();
            // Rethrows the same exception, so that the test reports why the start failed.
            throw;
        }
    }

    private VirtualDisplay Display => _run.Display;

    /// <summary>
    /// Can't be null in a test, because the constructor has either started the program or thrown.
    /// </summary>
    private ProgramRun Game => _run.Program;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Buttons_react_to_the_mouse()
    {
        (int x, int y) = VirtualDisplay.PixelAt(WindowRun.Quit);
        // The wait below assigns a new colour to hovered at each poll, so afterwards it holds the
        // colour that ended the wait.
        int idle = Colour(), hovered = idle;
        Display.Do($"mousemove {x} {y}");
        Game.WaitFor("the button to react to the mouse", () => (hovered = Colour()) != idle);
        Display.Do("mousedown 1");
        // Comparing with both colours matters: a button that merely fell back to its idle look
        // would also differ from hovered.
        Game.WaitFor("the pressed button to look pressed", () => Colour() is var pressed && pressed != hovered && pressed != idle);
        // Escape doesn't close the window. A button that is released elsewhere does nothing.
        Display.Do("key Escape sleep 0.3 mousemove 700 5 mouseup 1");
        Game.WaitFor("the button to look as before", () => Colour() == idle);

        // The buttons also work in a window with another aspect ratio.
        const int Width = 900, Height = 700;
        // The aspect ratio falls from about 1.78 to 1.29, so the button's pixel has to be
        // calculated again for this size.
        Display.Do($"{VirtualDisplay.Window} windowsize --sync {Width} {Height}");
        (x, y) = VirtualDisplay.PixelAt(WindowRun.Quit, Width, Height);
        // This click lasts only microseconds, so the mouse button is released before the game next polls it.
        Display.Do($"mousemove {x} {y} click 1");
        Assert.Equal(0, Game.End());

        int Colour() => ScreenImage.Colour(Display.Screenshot(), x, y);
    }

    [Fact]
    public void Pressing_Return_submits_all_text_even_if_typed_in_the_same_frame()
    {
        OpenConsole();
        // Without a delay, Return can arrive in the same frame as the letters before it. Lua
        // allows a call with a string literal to omit the parentheses.
        Display.Do("key --delay 0 l u a space p r i n t apostrophe 7 apostrophe Return");
        Game.WaitFor("the console to run the line", () => Game.Prints("7"));
    }

    [Fact]
    public void Text_can_be_pasted_from_other_programs()
    {
        OpenConsole();
        // Try to paste while the clipboard is empty.
        Display.Do("key ctrl+v");
        // The expected line consists of these letters alone, so the paste from the empty clipboard
        // must not have added anything.
        Display.Do("type aaa");
        Game.WaitFor("the typed text", () => Game.Prints("typed: aaa"));
        // The text has letters outside ASCII to test the encoding, and a final line break, which
        // is missing from the line expected below.
        Display.Copy("lua print('Süß' .. 7)\n");
        // A single press has to delete three letters, so this relies on key repeat. The key stays
        // down until the text is empty.
        Display.Do("keydown BackSpace");
        Game.WaitFor("the held key to delete the text", () => Game.Prints("typed: "));
        Display.Do("keyup BackSpace keydown ctrl sleep 0.5");
        // During a slow frame, V is pressed and Ctrl released.
        Game.Signal("STOP");
        // Both events wait while the process is stopped. When it continues, Ctrl is already up, so
        // the paste works only if V counts with the Ctrl state at the time of its press.
        Display.Do("key v keyup ctrl");
        Game.Signal("CONT");
        Game.WaitFor("the pasted text", () => Game.Prints("typed: lua print('Süß' .. 7)"));
        Display.Do("key Return");
        Game.WaitFor("the console to run the line", () => Game.Prints("Süß7"));
    }

    [Fact]
    public void A_battle_can_be_played_with_keyboard_and_mouse()
    {
        StartBattle();
        Display.Do("keydown d");
        Game.WaitFor("the role to run", () => Game.Prints("run"));
        Display.Do("keyup d");
        foreach ((string input, string effect) in ((string, string)[])[("click 1", "skill 1"), ("click 3", "skill 2"), ("key space", "skill 3")])
        {
            // If the role can't use the skill yet, try again.
            Game.WaitFor($"{input} to use {effect}", () =>
            {
                // The pause gives the game time to print the effect before the check. Each retry
                // repeats the input.
                Display.Do($"mousemove 800 300 {input} sleep 0.2");
                return Game.Prints(effect);
            });
        }
        Assert.DoesNotContain("[Error]", Game.Output);
    }

    [Fact]
    public void A_single_player_battle_pauses_when_the_window_is_minimised()
    {
        StartBattle();
        // The condition itself minimises and restores the window, so each retry is a complete new
        // attempt.
        Game.WaitFor("the battle to pause", () =>
        {
            Display.Minimise();
            // If a rendered frame takes longer than this, the game may not notice that it was minimised. WaitFor then tries again.
            Thread.Sleep(200);
            Display.Restore();
            return Game.Prints("pause");
        });
        // Closing must also end the program with exit code 0 while the window is minimised.
        Display.Minimise();
        Thread.Sleep(200);
        Display.Close();
        Assert.Equal(0, Game.End());
    }

    [Fact]
    public void A_full_screen_game_adapts_to_changes_of_the_screen_resolution()
    {
        Display.Resize(900, 506);
        ToggleFullScreen();
        Game.WaitFor("the switch to full screen", () => IsAsLargeAs(900, 506));
        Display.Resize(VirtualDisplay.Width, VirtualDisplay.Height);
        Game.WaitFor("the window to fill the larger screen", () => IsAsLargeAs(VirtualDisplay.Width, VirtualDisplay.Height));
    }

    [Fact]
    public void Leaving_full_screen_centres_the_window_if_its_old_position_is_off_the_screen()
    {
        // In xdotool, %1 is the first window that the search found. The position 800,400 is on the
        // initial screen, but outside the later one of 700 x 500.
        Display.Do($"{VirtualDisplay.Window} windowsize --sync %1 500 300 windowmove --sync %1 800 400");
        ToggleFullScreen();
        Game.WaitFor("the switch to full screen", () => IsAsLargeAs(VirtualDisplay.Width, VirtualDisplay.Height));
        Display.Resize(700, 500);
        Game.WaitFor("the window to fill the smaller screen", () => IsAsLargeAs(700, 500));
        ToggleFullScreen();
        // The window gets its old size back, centred: (700 - 500) / 2 = 100 and (500 - 300) / 2 =
        // 100. The space after the position rules out longer numbers such as 100,1000.
        Game.WaitFor("the centred window", () => Geometry.Contains("Position: 100,100 ") && IsAsLargeAs(500, 300));
    }

    private void ToggleFullScreen() => Display.Do($"key {EngineOptions.FullScreenKey}");

    /// <summary>
    /// Runs xdotool at each access, so a polled condition sees the current state.
    /// </summary>
    private string Geometry => Display.Do(VirtualDisplay.Window + " getwindowgeometry");

    private bool IsAsLargeAs(int width, int height) => Geometry.Contains($"Geometry: {width}x{height}");

    /// <summary>
    /// Waits for the program's confirmation, because keys sent earlier could miss the console.
    /// </summary>
    private void OpenConsole()
    {
        Display.Click(WindowRun.Console);
        Game.WaitFor("the console", () => Game.Prints("console"));
    }

    private void StartBattle()
    {
        Display.Click(WindowRun.Battle);
        Game.WaitFor("the battle", () => Game.Prints("battle"));
    }
}
