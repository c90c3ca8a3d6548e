using System;
using System.Collections.Generic;
using System.Numerics;
using System.Text;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>
/// Converts keyboard and mouse input to events, by comparing the state of all keys and buttons with the previous poll. To catch presses
/// that start and end between two polls, mouse clicks are also read from <see cref="XServer"/>, and keys from Raylib's key queue. The left
/// mouse button is reported as a touch with finger 0.
/// </summary>
internal sealed class WindowInput(XServer? server)
{
    /// <summary>Maximum number of pasted characters.</summary>
    private const int MaxPasteLength = 1000;

    private static readonly (KeyboardKey Raw, Key Key)[] s_keys = [.. Keys()];

    private readonly List<RawInput> _events = [];
    private readonly List<KeyboardKey> _tapped = [];
    private readonly bool[] _held = new bool[Enum.GetValues<Key>().Length];

    // The left mouse button, then the right one.
    private readonly Button[] _buttons = [new(), new()];
    private bool _focused = true;
    private bool _minimised;
    private Vector2 _mouse;

    public bool IsMinimised => _minimised;

    public void Take(List<RawInput> events)
    {
        events.AddRange(_events);
        _events.Clear();
    }

    public void Close() => _events.Add(new RawInput(RawInputKind.Close));

    public void Poll()
    {
        Raylib.PollInputEvents();
        PollWindow();
        PollMouse();
        PollKeys();
    }

    private void PollWindow()
    {
        // Check this after every poll, because the next poll resets WindowShouldClose.
        if (Raylib.WindowShouldClose()) Close();
        if (Changed(ref _focused, Raylib.IsWindowFocused())) _events.Add(new RawInput(_focused ? RawInputKind.FocusGained : RawInputKind.FocusLost));
        if (Changed(ref _minimised, Raylib.IsWindowMinimized())) _events.Add(new RawInput(_minimised ? RawInputKind.Paused : RawInputKind.Resumed));
    }

    private void PollMouse()
    {
        Vector2 mouse = Raylib.GetMousePosition();
        mouse.Y = Raylib.GetScreenHeight() - mouse.Y;
        if (mouse != _mouse)
        {
            _mouse = mouse;
            _events.Add(new RawInput(RawInputKind.Move, 0, mouse));
        }
        for (int i = 0; i < _buttons.Length; i++)
        {
            Button button = _buttons[i];
            if (Changed(ref button.Pressed, Raylib.IsMouseButtonDown((MouseButton)i)))
            {
                Press(i, button.Pressed);
                if (button.Pressed) button.Unseen = Math.Max(button.Unseen - 1, -1);
            }
            else if (button.Unseen > 0 && !button.Pressed)
            {
                // The X server has reported a press, but Raylib reports the button as up. So it was pressed and released between two polls.
                if (Raylib.IsCursorOnScreen())
                {
                    Press(i, true);
                    Press(i, false);
                }
                button.Unseen--;
            }
        }
        server?.CountPresses(ref _buttons[0].Unseen, ref _buttons[1].Unseen);
    }

    private void Press(int button, bool down) => _events.Add(button == 0
        ? new RawInput(down ? RawInputKind.Press : RawInputKind.Release, 0, _mouse)
        : new RawInput(down ? RawInputKind.KeyDown : RawInputKind.KeyUp, (int)Key.MouseRight));

    private void PollKeys()
    {
        // Raylib reports typed characters and key presses separately, so their order is unknown. Characters are handled first, so that
        // Return submits everything that was typed.
        for (int character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
        {
            _events.Add(new RawInput(RawInputKind.Text, character));
        }
        _tapped.Clear();
        for (int raw = Raylib.GetKeyPressed(); raw != 0; raw = Raylib.GetKeyPressed()) _tapped.Add((KeyboardKey)raw);
        // During a slow frame, the player may release Ctrl before the next poll. It was then held at the last one.
        if (_tapped.Contains(KeyboardKey.V) && (_held[(int)Key.Control] || IsHit(KeyboardKey.LeftControl) || IsHit(KeyboardKey.RightControl))) Paste();
        foreach ((KeyboardKey raw, Key key) in s_keys)
        {
            if (Changed(ref _held[(int)key], Raylib.IsKeyDown(raw)))
            {
                _events.Add(new RawInput(_held[(int)key] ? RawInputKind.KeyDown : RawInputKind.KeyUp, (int)key));
            }
            else if (!_held[(int)key] && _tapped.Contains(raw))
            {
                _events.Add(new RawInput(RawInputKind.KeyDown, (int)key));
                _events.Add(new RawInput(RawInputKind.KeyUp, (int)key));
            }
            else if (Raylib.IsKeyPressedRepeat(raw)) _events.Add(new RawInput(RawInputKind.KeyRepeat, (int)key));
        }
    }

    /// <summary>Returns whether a key is down or was pressed since the last poll.</summary>
    private bool IsHit(KeyboardKey key) => Raylib.IsKeyDown(key) || _tapped.Contains(key);

    private void Paste()
    {
        // Null if the clipboard contains something other than text, such as an image.
        string? text = Raylib.GetClipboardText_();
        int length = 0;
        foreach (Rune character in (text ?? "").EnumerateRunes())
        {
            if (length++ == MaxPasteLength) break;
            if (!Rune.IsControl(character)) _events.Add(new RawInput(RawInputKind.Text, character.Value));
        }
    }

    private sealed class Button
    {
        public bool Pressed;

        /// <summary>
        /// The number of presses reported by the X server, but not yet by Raylib. Negative if Raylib has reported a press first.
        /// </summary>
        public int Unseen;
    }

    private static bool Changed(ref bool state, bool now)
    {
        if (state == now) return false;
        state = now;
        return true;
    }

    private static IEnumerable<(KeyboardKey, Key)> Keys()
    {
        for (int i = 0; i < 26; i++) yield return (KeyboardKey.A + i, Key.A + i);
        for (int i = 0; i < 10; i++) yield return (KeyboardKey.Zero + i, Key.D0 + i);
        for (int i = 0; i < 12; i++) yield return (KeyboardKey.F1 + i, Key.F1 + i);
        yield return (KeyboardKey.Up, Key.Up);
        yield return (KeyboardKey.Down, Key.Down);
        yield return (KeyboardKey.Left, Key.Left);
        yield return (KeyboardKey.Right, Key.Right);
        yield return (KeyboardKey.Home, Key.Home);
        yield return (KeyboardKey.End, Key.End);
        yield return (KeyboardKey.PageUp, Key.PageUp);
        yield return (KeyboardKey.PageDown, Key.PageDown);
        yield return (KeyboardKey.Enter, Key.Enter);
        yield return (KeyboardKey.KpEnter, Key.PadEnter);
        yield return (KeyboardKey.Escape, Key.Escape);
        yield return (KeyboardKey.Space, Key.Space);
        yield return (KeyboardKey.Tab, Key.Tab);
        yield return (KeyboardKey.Backspace, Key.Backspace);
        yield return (KeyboardKey.Delete, Key.Delete);
        yield return (KeyboardKey.Grave, Key.BackQuote);
        yield return (KeyboardKey.Minus, Key.Minus);
        yield return (KeyboardKey.Equal, Key.Equal);
        yield return (KeyboardKey.Comma, Key.Comma);
        yield return (KeyboardKey.Period, Key.Period);
        yield return (KeyboardKey.Slash, Key.Slash);
        yield return (KeyboardKey.LeftShift, Key.Shift);
        yield return (KeyboardKey.LeftControl, Key.Control);
        yield return (KeyboardKey.LeftAlt, Key.Alt);
    }
}
