using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Runtime.CompilerServices;
using System.Text;
using System.Threading;
using Xunit;

namespace Zorva.Tests;

/// <summary>Runs the real program and uses it as a player does, through its window.</summary>
[Trait("Tests", "programs")]
public sealed class WindowTests : IDisposable
{
    private readonly VirtualDisplay _display = new();
    private readonly StringBuilder _output = new();
    private readonly Process _game;

    public WindowTests()
    {
        _game = _display.Start(ProgramPath(), "--develop");
        // The game would block once its output pipes are full, so they must be read.
        _game.OutputDataReceived += TakeLine;
        _game.ErrorDataReceived += TakeLine;
        _game.BeginOutputReadLine();
        _game.BeginErrorReadLine();
    }

    // Called on two threads: one for each stream.
    private void TakeLine(object sender, DataReceivedEventArgs line)
    {
        lock (_output) _output.AppendLine(line.Data);
    }

    private string Output
    {
        get { lock (_output) return _output.ToString(); }
    }

    public void Dispose()
    {
        _game.Kill();
        _game.Dispose();
        _display.Dispose();
    }

    [Fact]
    public void The_buttons_of_the_main_menu_react_to_the_mouse()
    {
        // A rendered scene has thousands of colours, because of its shadows and antialiased edges.
        WaitFor("a scene in the window", () => Colours(_display.Screenshot()) > 1000);

        (int X, int Y) button = (120, 657);
        WaitFor("the menu", () => Brightness(button) > 200);
        int idle = Brightness(button);
        _display.Do($"mousemove {button.X} {button.Y}");
        WaitFor("the button to react to the mouse", () => Brightness(button) > idle);
        _display.Do("mousedown 1");
        WaitFor("the pressed button to look pressed", () => Brightness(button) < idle);

        _display.Do("key Escape");
        Assert.False(_game.WaitForExit(500), "Escape closed the window.");
        _display.Do("mousemove 700 300 mouseup 1");
        // The whole menu fits into a window with another aspect ratio, and works there.
        _display.Do("search --name Zorva windowsize 900 700");
        WaitFor("the menu in the smaller window", () => Brightness((1100, 100)) == 0 && Brightness((160, 540)) > 200);
        // This click lasts only microseconds, so the mouse button is released before the game next polls it.
        _display.Do("mousemove 160 540 click 1");
        Assert.True(_game.WaitForExit(Patience.Milliseconds), "The menu's button did not end the game.");
    }

    /// <summary>The game receives the text and the Return key in the same rendered frame.</summary>
    [Fact]
    public void Pressing_Return_submits_all_text_even_if_typed_in_the_same_frame()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Do("key grave sleep 0.5 key --delay 0 l u a space p r i n t apostrophe 7 apostrophe Return");
        WaitFor("the console to run the line", () => Output.Split('\n').Contains("7"));
    }

    [Fact]
    public void Text_can_be_pasted_from_other_programs()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        // Try to paste while the clipboard is empty.
        _display.Do("key grave sleep 0.5 key ctrl+v");
        _display.Copy("lua print('Süß' .. 7)\n");
        _display.Do("type aaa");
        // A held key repeats after 0.66 s, then 25 times a second, but at most once per rendered frame.
        _display.Do("keydown BackSpace sleep 4 keyup BackSpace keydown ctrl sleep 0.5");
        // During a slow frame, V is pressed and Ctrl released.
        Signal("STOP");
        _display.Do("key v keyup ctrl");
        Signal("CONT");
        _display.Do("sleep 0.5 key Return");
        WaitFor("the console to run the line", () => Output.Split('\n').Contains("Süß7"));
    }

    /// <summary>Runs and fights for half a minute.</summary>
    [Fact]
    public void A_battle_can_be_played_with_keyboard_and_mouse()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Do("key Return");
        WaitFor("the player's role, which wears green", () => Count(Middle, IsGreen) > 100);
        Assert.InRange(Count(Middle, IsBlue), 50, 40_000);

        string[] directions = ["w", "d", "s", "a", "w d", "s d"];
        string[] attacks = ["click 1", "key space", "click 3", "key j"];
        byte[] last = _display.Screenshot();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; Stopwatch.GetElapsedTime(start).TotalSeconds < 30; i++)
        {
            string[] keys = directions[i % directions.Length].Split(' ');
            _display.Do($"mousemove {500 + 97 * i % 400} {250 + 61 * i % 250} keydown {string.Join(" keydown ", keys)} sleep 0.8 {attacks[i % attacks.Length]} sleep 0.6 keyup {string.Join(" keyup ", keys)} sleep 0.4");
            byte[] picture = _display.Screenshot();
            Assert.True(Colours(picture) > 1000, $"The window is blank{(_game.HasExited ? ", because the game has ended" : "")}. {Output}");
            Assert.True(Difference(last, picture) > 0.02, "The image in the window is frozen.");
            last = picture;
        }
        _display.Do("key Escape");
        WaitFor("the pause menu", ShowsPauseMenu);
        _display.Do("key Up key Return");
        WaitFor("the main menu", () => Brightness((120, 387)) > 200 && Brightness((1220, 100)) > 150);
        Assert.DoesNotContain("[Error]", Output);
    }

    [Fact]
    public void A_single_player_battle_pauses_when_the_window_is_minimised()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Do("key Return");
        WaitFor("the player's role, which wears green", () => Count(Middle, IsGreen) > 100);
        WaitFor("the pause menu", () =>
        {
            _display.Minimise();
            // If a rendered frame takes longer than half a second, the game may not notice that it was minimised. WaitFor then tries again.
            Thread.Sleep(500);
            _display.Restore();
            return ShowsPauseMenu();
        });
        _display.Minimise();
        _display.Close();
        Assert.True(_game.WaitForExit(Patience.Milliseconds), "The minimised game didn't close.");
    }

    [Fact]
    public void A_full_screen_game_adapts_to_changes_of_the_screen_resolution()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Resize(900, 506);
        _display.Do("key F11");
        WaitFor("full screen", () => IsAsLargeAs(900, 506));
        _display.Resize(VirtualDisplay.Width, VirtualDisplay.Height);
        WaitFor("full screen again", () => IsAsLargeAs(VirtualDisplay.Width, VirtualDisplay.Height));
    }

    [Fact]
    public void Leaving_full_screen_centres_the_window_if_its_old_position_is_off_the_screen()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Do("search --name Zorva windowsize --sync %1 500 300 windowmove --sync %1 800 400");
        _display.Do("key F11");
        WaitFor("full screen", () => IsAsLargeAs(VirtualDisplay.Width, VirtualDisplay.Height));
        _display.Resize(700, 500);
        WaitFor("the smaller screen", () => IsAsLargeAs(700, 500));
        _display.Do("key F11");
        WaitFor("the window", () => Geometry.Contains("Position: 100,100 ") && IsAsLargeAs(500, 300));
    }

    private void Signal(string name)
    {
        using Process kill = Process.Start("bash", $"-c \"kill -{name} {_game.Id}\"");
        kill.WaitForExit();
    }

    private bool IsAsLargeAs(int width, int height) => Geometry.Contains($"Geometry: {width}x{height}");

    private string Geometry => _display.Do("search --name Zorva getwindowgeometry");

    /// <summary>The area around the player's role, which the camera keeps in the middle of the window.</summary>
    private static readonly (int X, int Y, int Width, int Height) Middle = (467, 225, 400, 300);

    /// <summary>Recognises the pause menu by the white border of its selected button.</summary>
    private bool ShowsPauseMenu() => Count((540, 337, 250, 1), (red, green, blue) => red + green + blue > 700) > 240;

    private static bool IsGreen(byte red, byte green, byte blue) => green > 110 && red < green / 2 && blue < green / 2;

    private static bool IsBlue(byte red, byte green, byte blue) => blue > 180 && red < 90;

    private int Count((int X, int Y, int Width, int Height) area, Func<byte, byte, byte, bool> matches)
    {
        byte[] pixels = _display.Screenshot();
        int count = 0;
        for (int y = area.Y; y < area.Y + area.Height; y++)
        {
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                int at = (y * VirtualDisplay.Width + x) * 3;
                if (matches(pixels[at], pixels[at + 1], pixels[at + 2])) count++;
            }
        }
        return count;
    }

    /// <summary>Returns the share of pixels that differ.</summary>
    private static double Difference(byte[] a, byte[] b)
    {
        int changed = 0;
        for (int i = 0; i < a.Length; i += 3)
        {
            if (Math.Abs(a[i] - b[i]) + Math.Abs(a[i + 1] - b[i + 1]) + Math.Abs(a[i + 2] - b[i + 2]) > 12) changed++;
        }
        return 3.0 * changed / a.Length;
    }

    internal static string ProgramPath([CallerFilePath] string here = "") =>
        Path.Combine(Path.GetDirectoryName(here)!, "../../src/Desktop/bin/Release/net10.0/Zorva.Desktop");

    private static int Colours(byte[] pixels)
    {
        HashSet<int> colours = [];
        for (int i = 0; i < pixels.Length; i += 3) colours.Add(pixels[i] << 16 | pixels[i + 1] << 8 | pixels[i + 2]);
        return colours.Count;
    }

    private int Brightness((int X, int Y) at)
    {
        ReadOnlySpan<byte> pixel = _display.Screenshot().AsSpan((at.Y * VirtualDisplay.Width + at.X) * 3, 3);
        return pixel[0] + pixel[1] + pixel[2];
    }

    private void WaitFor(string what, Func<bool> condition) => Patience.Until(condition, () =>
    {
        if (_game.HasExited) Assert.Fail($"The game ended: {Output}");
        Thread.Sleep(50);
    }, () => $"Waited two minutes for {what}. {Output}");
}
