using System;
using System.IO;
using System.Numerics;

namespace Zorva.Tests;

/// <summary>
/// Runs the real program in a window on a virtual display. Instead of the game's menu, the window shows the three buttons of Launcher.lua.
/// </summary>
internal sealed class WindowRun : IDisposable
{
    /// <summary>The places of the buttons in the layout of the UI.</summary>
    public static readonly Vector2 Quit = new(-500, -150), Console = new(0, -150), Battle = new(500, -150);

    private readonly ProgramCopy _copy = new();
    private ProgramRun? _program;

    public WindowRun() => File.Copy(TestGame.Project + "/tests/Desktop/Launcher.lua", Content + "/LuaScript/Launcher.lua", overwrite: true);

    public VirtualDisplay Display { get; } = new();

    /// <summary>The content folder, whose files can be changed until the program starts.</summary>
    public string Content => _copy.Folder + "/Assets/Zorva";

    public ProgramRun Program => _program!;

    /// <summary>Starts the program, and waits until its window fills the screen and shows the buttons.</summary>
    /// <param name="environment">Environment variables for the program, such as "A=1 B=2".</param>
    public void Start(string environment = "")
    {
        _program = new(Display.Start("env", $"{environment} \"{_copy.Program}\" --develop"));
        _program.WaitFor("the buttons", () => _program.Output.Contains("buttons in "));
        Display.FillScreen();
        _program.WaitFor("the buttons to fill the screen", () => _program.Prints($"buttons in {VirtualDisplay.Width} x {VirtualDisplay.Height}"));
    }

    public void Dispose()
    {
        _program?.Dispose();
        Display.Dispose();
        _copy.Dispose();
    }
}
