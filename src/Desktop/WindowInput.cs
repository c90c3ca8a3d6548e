using System;
using System.Collections.Generic;
using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>
/// What the player does at the window. The library tells what is held at the time of a poll, so each poll notes what
/// changed since the one before. Taps that began and ended in between are known from elsewhere. The mouse is finger 0.
/// </summary>
internal sealed class WindowInput : IDisposable
{
    private static readonly (KeyboardKey Raw, Key Key)[] s_keys = [.. Keys()];

    private readonly List<RawInput> _events = [];
    private readonly List<KeyboardKey> _tapped = [];
    private readonly bool[] _held = new bool[Enum.GetValues<Key>().Length];
    private readonly XServer? _server = XServer.Open();
    private int _unseenPresses;
    private bool _pressed;
    private bool _focused = true;
    private bool _minimised;
    private Vector2 _mouse;

    public void Dispose() => _server?.Dispose();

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
        // Only true until the next poll.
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
        if (Changed(ref _pressed, Raylib.IsMouseButtonDown(MouseButton.Left)))
        {
            _events.Add(new RawInput(_pressed ? RawInputKind.Press : RawInputKind.Release, 0, mouse));
            if (_pressed) _unseenPresses = Math.Max(_unseenPresses - 1, -1);
        }
        else if (_unseenPresses > 0 && !_pressed)
        {
            // Still unseen a poll later: it is over already.
            if (Raylib.IsCursorOnScreen())
            {
                _events.Add(new RawInput(RawInputKind.Press, 0, mouse));
                _events.Add(new RawInput(RawInputKind.Release, 0, mouse));
            }
            _unseenPresses--;
        }
        _unseenPresses += _server?.TakePresses() ?? 0;
    }

    private void PollKeys()
    {
        _tapped.Clear();
        for (int raw = Raylib.GetKeyPressed(); raw != 0; raw = Raylib.GetKeyPressed()) _tapped.Add((KeyboardKey)raw);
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
        }
        for (int character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
        {
            _events.Add(new RawInput(RawInputKind.Text, character));
        }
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
