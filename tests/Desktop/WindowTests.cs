using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Runtime.CompilerServices;
using System.Text;
using System.Threading;
using Xunit;

namespace Zorva.Tests;

/// <summary>The real program, as a player meets it.</summary>
[Trait("Tests", "programs")]
public sealed class WindowTests : IDisposable
{
    private readonly VirtualDisplay _display = new();
    private readonly StringBuilder _output = new();
    private readonly Process _game;

    public WindowTests()
    {
        _game = _display.Start(ProgramPath(), "--develop");
        // A program whose output nobody reads stops when the pipe is full.
        _game.OutputDataReceived += TakeLine;
        _game.ErrorDataReceived += TakeLine;
        _game.BeginOutputReadLine();
        _game.BeginErrorReadLine();
    }

    // Each stream is read on a thread of its own.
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
    public void The_window_shows_the_menu_over_a_scene_and_its_button_can_be_pressed()
    {
        // Thousands of colours: shadows and smooth edges are there, not only a few plain faces.
        WaitFor("a scene in the window", () => Colours(_display.Picture()) > 1000);

        (int X, int Y) button = (120, 657);
        WaitFor("the menu", () => Brightness(button) > 200);
        int free = Brightness(button);
        _display.Do($"mousemove {button.X} {button.Y}");
        WaitFor("the button to answer to the mouse", () => Brightness(button) > free);
        _display.Do("mousedown 1");
        WaitFor("the pressed button to look pressed", () => Brightness(button) < free);

        _display.Do("key Escape");
        Assert.False(_game.WaitForExit(500), "Escape closed the window.");
        _display.Do("mousemove 700 300 mouseup 1");
        // All of it fits into a window of another shape, and works there.
        _display.Do("search --name Zorva windowsize 900 700");
        WaitFor("a smaller picture", () => Brightness((1100, 100)) == 0 && Brightness((160, 540)) > 200);
        // A click that is over within microseconds, between two looks at the mouse.
        _display.Do("mousemove 160 540 click 1");
        Assert.True(_game.WaitForExit(Patience.Milliseconds), "The menu's button did not end the game.");
    }

    /// <summary>All these keys come between two pictures.</summary>
    [Fact]
    public void Return_sends_what_was_typed_before_it()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Do("key grave sleep 0.5 key --delay 0 l u a space p r i n t apostrophe 7 apostrophe Return");
        WaitFor("the console to run the line", () => Output.Split('\n').Contains("7"));
    }

    [Fact]
    public void A_text_field_takes_what_was_copied_elsewhere_and_a_held_Backspace_empties_it()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        // Nothing has been copied yet.
        _display.Do("key grave sleep 0.5 key ctrl+v");
        _display.Copy("lua print('Süß' .. 7)\n");
        _display.Do("type aaa");
        // The first repeat comes after 0.66 s, then 25 each second, but at most one in a rendered frame.
        _display.Do("keydown BackSpace sleep 2 keyup BackSpace key ctrl+v Return");
        WaitFor("the console to run the line", () => Output.Split('\n').Contains("Süß7"));
    }

    /// <summary>Half a minute of running and fighting.</summary>
    [Fact]
    public void A_battle_is_played_in_the_window_with_keys_and_mouse()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Do("key Return");
        WaitFor("the player's role, which wears green", () => Count(Middle, IsGreen) > 100);
        Assert.InRange(Count(Middle, IsBlue), 50, 40_000);

        string[] ways = ["w", "d", "s", "a", "w d", "s d"];
        string[] blows = ["click 1", "key space", "click 3", "key j"];
        byte[] last = _display.Picture();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; Stopwatch.GetElapsedTime(start).TotalSeconds < 30; i++)
        {
            string[] keys = ways[i % ways.Length].Split(' ');
            _display.Do($"mousemove {500 + 97 * i % 400} {250 + 61 * i % 250} keydown {string.Join(" keydown ", keys)} sleep 0.8 {blows[i % blows.Length]} sleep 0.6 keyup {string.Join(" keyup ", keys)} sleep 0.4");
            byte[] picture = _display.Picture();
            Assert.True(Colours(picture) > 1000, $"There is nothing to be seen{(_game.HasExited ? ", for the game has ended" : "")}. {Output}");
            Assert.True(Difference(last, picture) > 0.02, "The picture stands still.");
            last = picture;
        }
        _display.Do("key Escape");
        WaitFor("the small menu", ShowsSmallMenu);
        _display.Do("key Up key Return");
        WaitFor("the first menu", () => Brightness((120, 387)) > 200 && Brightness((1220, 100)) > 150);
        Assert.DoesNotContain("[Error]", Output);
    }

    [Fact]
    public void A_battle_alone_waits_for_the_player_while_its_window_is_minimised()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Do("key Return");
        WaitFor("the player's role, which wears green", () => Count(Middle, IsGreen) > 100);
        WaitFor("the small menu", () =>
        {
            _display.Minimise();
            // A picture that takes longer hides from the game that it was away at all.
            Thread.Sleep(500);
            _display.Restore();
            return ShowsSmallMenu();
        });
        _display.Minimise();
        _display.Close();
        Assert.True(_game.WaitForExit(Patience.Milliseconds), "A minimised game can't be closed.");
    }

    [Fact]
    public void In_full_screen_the_game_takes_the_size_of_a_screen_that_changes()
    {
        WaitFor("the menu", () => Brightness((120, 387)) > 200);
        _display.Resize(900, 506);
        _display.Do("key F11");
        WaitFor("full screen", () => IsAsLargeAs(900, 506));
        _display.Resize(VirtualDisplay.Width, VirtualDisplay.Height);
        WaitFor("full screen again", () => IsAsLargeAs(VirtualDisplay.Width, VirtualDisplay.Height));
    }

    [Fact]
    public void The_window_comes_back_from_full_screen_to_the_middle_where_its_place_is_gone()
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

    private bool IsAsLargeAs(int width, int height) => Geometry.Contains($"Geometry: {width}x{height}");

    private string Geometry => _display.Do("search --name Zorva getwindowgeometry");

    /// <summary>Where the camera holds the player's role.</summary>
    private static readonly (int X, int Y, int Width, int Height) Middle = (467, 225, 400, 300);

    /// <summary>Its chosen button has a white rim.</summary>
    private bool ShowsSmallMenu() => Count((540, 337, 250, 1), (red, green, blue) => red + green + blue > 700) > 240;

    private static bool IsGreen(byte red, byte green, byte blue) => green > 110 && red < green / 2 && blue < green / 2;

    private static bool IsBlue(byte red, byte green, byte blue) => blue > 180 && red < 90;

    private int Count((int X, int Y, int Width, int Height) area, Func<byte, byte, byte, bool> isMeant)
    {
        byte[] pixels = _display.Picture();
        int count = 0;
        for (int y = area.Y; y < area.Y + area.Height; y++)
        {
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                int at = (y * VirtualDisplay.Width + x) * 3;
                if (isMeant(pixels[at], pixels[at + 1], pixels[at + 2])) count++;
            }
        }
        return count;
    }

    /// <summary>The share of pixels that changed.</summary>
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
        ReadOnlySpan<byte> pixel = _display.Picture().AsSpan((at.Y * VirtualDisplay.Width + at.X) * 3, 3);
        return pixel[0] + pixel[1] + pixel[2];
    }

    private void WaitFor(string what, Func<bool> condition) => Patience.Until(condition, () =>
    {
        if (_game.HasExited) Assert.Fail($"The game ended: {Output}");
        Thread.Sleep(50);
    }, () => $"Waited two minutes for {what}. {Output}");
}
