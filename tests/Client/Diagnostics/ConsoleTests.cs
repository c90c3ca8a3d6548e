/*
 * Tests the console window with simulated input and its log without a battle. The constructor
 * loads the console prefab into an engine loop with a null backend. Press and Submit queue raw
 * input events, and Show runs one frame and paints it, after which the tests look at the window,
 * its input field or the log. ConsoleLog and the command repository are shared instances, so the
 * tests look at the last lines or use a unique text.
 */
using System;
using System.Linq;
using System.Text;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ConsoleTests : IDisposable
{
    private readonly NullBackend _backend = new();
    private readonly EngineLoop _loop;
    private readonly SceneObject _window;

    public ConsoleTests()
    {
        _loop = new EngineLoop(_backend, new EngineOptions { Platform = Platform.WindowsEditor });
        SceneObject console = Resources.Load<SceneObject>("Develop/Console.prefab")!.Copy();
        _window = console.Child("Window")!;
        _loop.Step(0.02f);
    }

    public void Dispose() => _loop.Dispose();

    private string Input => _window.Get<ConsoleGUI>()!.input;

    private void Open()
    {
        _window.Parent!.Get<ConsoleToggler>()!.ToggleConsole();
        Show();
    }

    /// <summary>
    /// Queues the key down and up together, then runs a single frame, so a test can check the
    /// result as soon as this returns.
    /// </summary>
    private void Press(Key key)
    {
        _backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)key));
        _backend.Input.Add(new RawInput(RawInputKind.KeyUp, (int)key));
        // Pressing this key also types its character.
        if (key == Key.BackQuote) _backend.Input.Add(new RawInput(RawInputKind.Text, '`'));
        Show();
    }

    /// <summary>
    /// Sends one text event per code point, so a character outside the 16-bit range isn't split in
    /// two. Enter comes last in the queue, after the whole line.
    /// </summary>
    private void Submit(string line)
    {
        foreach (Rune character in line.EnumerateRunes()) _backend.Input.Add(new RawInput(RawInputKind.Text, character.Value));
        Press(Key.Enter);
    }

    /// <summary>
    /// The screen is cleared before painting so that its command list holds just the newest
    /// picture.
    /// </summary>
    private void Show()
    {
        _loop.Step(0.02f);
        _loop.Picture.Screen.Clear();
        Gui.Paint(_loop.Picture.Screen);
    }

    private static string LastLines(int count) => string.Join('\n', ConsoleLog.Instance.Lines.TakeLast(count));

    [Fact]
    public void The_backquote_key_toggles_the_console_even_after_Escape_has_closed_it()
    {
        // After Escape, a single backquote must open the window again. If Escape hid the window
        // without the toggler noticing, that press would be lost on closing it.
        foreach ((Key key, bool shows) in new[]
        {
            (Key.BackQuote, true), (Key.BackQuote, false), (Key.BackQuote, true), (Key.Escape, false), (Key.BackQuote, true), (Key.BackQuote, false),
        })
        {
            Press(key);
            // The input must stay empty, although the backquote key also sends its character as
            // text.
            Assert.Equal((key, shows, shows, ""), (key, _window.Active, Gui.IsTyping, Input));
        }
    }

    [Fact]
    public void The_console_runs_entered_commands_and_recalls_them_with_the_arrow_keys()
    {
        ConsoleCommandsRepository.Instance.RegisterCommand("say", words => string.Join('|', words));
        ConsoleCommandsRepository.Instance.RegisterCommand("fail", _ => throw new InvalidOperationException("It can't."));
        Open();
        Submit("say a  b");
        // The words are split at single spaces, so the two spaces give an empty word in the
        // middle: 'a||b'.
        Assert.Equal("> say a  b\na||b", LastLines(2));
        // Command names are case-sensitive: 'Say' doesn't find 'say'.
        Submit("Say");
        Assert.Equal("> Say\nCommand Say not found", LastLines(2));
        Submit("fail");
        // An exception in a command ends up as a line with its message and doesn't stop the loop.
        Assert.Equal("It can't.", LastLines(1));
        Submit("");
        Assert.Equal("> \nCommand  not found", LastLines(2));

        // Up brings back 'fail', not the empty line entered after it. Down then goes to 'say a
        // b', the first line entered.
        Press(Key.Up);
        Assert.Equal("fail", Input);
        Press(Key.Down);
        Assert.Equal("say a  b", Input);
    }

    [Fact]
    public void The_console_summarises_repeated_errors_every_ten_seconds()
    {
        // The GUID keeps lines of other tests out of the count.
        string text = "broken " + Guid.NewGuid();
        for (int i = 0; i < 3; i++) EngineLog.Write(LogKind.Error, text);
        int Shown() => ConsoleLog.Instance.Lines.Count(line => line.Contains(text));
        _loop.Step(0.02f);
        Assert.Equal(1, Shown());
        Assert.Contains(nameof(The_console_summarises_repeated_errors_every_ten_seconds), ConsoleLog.Instance.log);
        // Moves the clock past the ten seconds without waiting. The summary counts all three
        // errors, including the one already shown.
        _backend.Clock += 11;
        _loop.Step(0.02f);
        _loop.Step(0.02f);
        Assert.Equal("3 times: " + text, LastLines(1));
        // The first error and the summary both contain the text.
        Assert.Equal(2, Shown());
    }

    [Fact]
    public void The_console_keeps_the_last_thousand_lines_and_shows_the_newest_ones()
    {
        for (int i = 0; i < 1100; i++) ConsoleLog.Instance.Log("line " + i);
        Assert.Equal((1000, "line 100"), (ConsoleLog.Instance.Lines.Count, ConsoleLog.Instance.Lines[0]));
        Open();
        Show();
        // Collects the log lines that were really painted. The window has room for a few of them,
        // and the last must be the newest.
        string?[] shown = [.. _loop.Picture.Screen.Commands.Select(command => command.Text).Where(text => text?.StartsWith("line", StringComparison.Ordinal) == true)];
        Assert.Equal("line 1099", shown[^1]);
        Assert.InRange(shown.Length, 5, 20);
    }
}
