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
public sealed class WindowTests : IDisposable
{
    private readonly VirtualDisplay _display = new();
    private readonly StringBuilder _output = new();
    private readonly Process _game;

    public WindowTests()
    {
        _game = _display.Start(ProgramPath(), "--develop");
        // A program whose output nobody reads stops when the pipe is full.
        _game.OutputDataReceived += (_, line) => _output.AppendLine(line.Data);
        _game.ErrorDataReceived += (_, line) => _output.AppendLine(line.Data);
        _game.BeginOutputReadLine();
        _game.BeginErrorReadLine();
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

        (int X, int Y) button = (120, 577);
        WaitFor("the menu", () => Brightness(button) > 200);
        int free = Brightness(button);
        _display.Do($"mousemove {button.X} {button.Y}");
        WaitFor("the button to answer to the mouse", () => Brightness(button) > free);
        _display.Do("mousedown 1");
        WaitFor("the pressed button to look pressed", () => Brightness(button) < free);

        _display.Do("key Escape");
        Assert.False(_game.WaitForExit(500), "Escape closed the window.");
        _display.Do("mousemove 700 300 mouseup 1");
        // A click that is over within microseconds, between two looks at the mouse.
        _display.Do($"mousemove {button.X} {button.Y} click 1");
        Assert.True(_game.WaitForExit(20_000), "The menu's button did not end the game.");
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

    private void WaitFor(string what, Func<bool> condition)
    {
        long start = Stopwatch.GetTimestamp();
        while (!condition())
        {
            if (_game.HasExited) Assert.Fail($"The game ended: {_output}");
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 60) Assert.Fail($"Waited a minute for {what}. {_output}");
            Thread.Sleep(50);
        }
    }
}
