/*
 * Draws the console in the upper half of the screen and handles its keys. OnGui draws the window
 * through RenderWindow, which first handles submit and escape, then measures new log lines, and
 * finally draws the scrolling log and the input field. RenderLines draws the log's text inside the
 * scroll view, using the shared scroll position and width. Up and Down are handled separately in
 * OnUpdate, which replaces the input with an earlier one.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>The console's window: the log and an input line.</summary>
public sealed class ConsoleGUI : Behaviour
{
    private const int WINDOW_ID = 50;
    private const string InputName = "input";
    private const float InputHeight = 50;

    public ConsoleAction? escapeAction;
    public ConsoleAction? submitAction;

    [NotStored] public string input = "";

    private readonly List<string> listInputs = [];
    private readonly ConsoleLog consoleLog = ConsoleLog.Instance;
    private readonly GuiStyle guiStyle_Label = new() { TextColor = Color.White, FontSize = 30 };
    private readonly Action<int> _window;
    private readonly Action _lines;
    private int indexInput;
    private Rect consoleRect;
    private Vector2 scrollPos;
    /// <summary>
    /// Requests keyboard focus for the input field. RenderWindow clears it after passing the
    /// request on, so the field is focused once per opening.
    /// </summary>
    private bool focus;

    // The log's line count when the lines were last measured.
    private int _measured;

    // The width of the widest line, for the scroll bar.
    private float _width;

    public ConsoleGUI() => (_window, _lines) = (RenderWindow, RenderLines);

    private float LineHeight => guiStyle_Label.FontSize * Font.Default.LineHeight;

    protected override void OnEnable()
    {
        // The screen size may have changed since the console was last opened.
        consoleRect = new Rect(0, 0, Device.ScreenSize.X, (int)Device.ScreenSize.Y / 2);
        focus = true;
    }

    protected override void OnDisable() => focus = true;

    protected override void OnUpdate()
    {
        if (Controls.WentDown(Key.Up)) indexInput--;
        else if (Controls.WentDown(Key.Down)) indexInput++;
        else return;
        if (Recall() is { Length: > 0 } line) input = line;
    }

    protected override void OnGui() => Gui.Window(WINDOW_ID, consoleRect, "Console", _window);

    /// <summary>
    /// Moves an index that ran off either end to the other end. With three inputs, Up at 0 gives -1
    /// and then 2, and Down at 2 gives 3 and then 0.
    /// </summary>
    private string Recall()
    {
        if (listInputs.Count == 0) return "";
        if (indexInput < 0) indexInput = listInputs.Count - 1;
        else if (indexInput >= listInputs.Count) indexInput = 0;
        return listInputs[indexInput];
    }

    private void RenderWindow(int id)
    {
        HandleSubmit();
        HandleEscape();
        MeasureLines();
        float height = consoleRect.Height - Gui.TitleHeight - InputHeight;
        scrollPos = Gui.ScrollView(new Rect(0, 0, consoleRect.Width, height), scrollPos, new Vector2(_width, consoleLog.Lines.Count * LineHeight), _lines);
        Gui.NameNextControl(InputName);
        Gui.TextFieldStyle.FontSize = 40;
        input = Gui.TextField(new Rect(0, height, consoleRect.Width, InputHeight), input);
        if (!focus) return;
        Gui.Focus(InputName);
        focus = false;
    }

    /// <summary>If lines have been added to the log, measures their width and scrolls to the end.</summary>
    private void MeasureLines()
    {
        IReadOnlyList<string> lines = consoleLog.Lines;
        if (_measured == consoleLog.Count) return;
        // Measures only the added lines, which are the last ones. With 100 lines and a Count that
        // rose from 247 to 250, it starts at 97. If more were added than the log still holds, it
        // starts at 0.
        for (int i = Math.Max(0, lines.Count - (consoleLog.Count - _measured)); i < lines.Count; i++) _width = Math.Max(_width, Gui.Measure(lines[i], guiStyle_Label).X);
        _measured = consoleLog.Count;
        scrollPos.Y = lines.Count * LineHeight;
    }

    /// <summary>Draws only the visible lines.</summary>
    private void RenderLines()
    {
        IReadOnlyList<string> lines = consoleLog.Lines;
        int first = (int)(scrollPos.Y / LineHeight), last = (int)((scrollPos.Y + consoleRect.Height) / LineHeight);
        for (int i = first; i <= last && i < lines.Count; i++) Gui.Label(new Rect(0, i * LineHeight, _width, LineHeight), lines[i], guiStyle_Label);
    }

    private void HandleSubmit()
    {
        if (!KeyDown("[enter]") && !KeyDown("return")) return;
        // The action runs before the input is cleared, so that it can still read the submitted
        // text.
        submitAction?.Activate();
        if (input.Length > 0) listInputs.Add(input);
        input = "";
    }

    private void HandleEscape()
    {
        if (!KeyDown("escape") && !KeyDown("`")) return;
        escapeAction?.Activate();
        input = "";
    }

    private static bool KeyDown(string key) => Gui.IsKey(key);
}
