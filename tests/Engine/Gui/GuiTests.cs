/*
 * Tests the immediate-mode Gui through Form, a behaviour whose OnGui describes one window with a
 * log and a text field. Type, Press and Touch queue raw input in the backend and run one frame, in
 * which the Gui calls in the form react to it. Show paints the interface into the screen's command
 * list, which tests read to check positions and clip areas. The form itself keeps the text and the
 * scroll position between passes.
 */
using System;
using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class GuiTests : IDisposable
{
    private readonly NullBackend _backend = new();
    private readonly EngineLoop _loop;
    private readonly Form _form;

    public GuiTests()
    {
        _loop = new EngineLoop(_backend, new EngineOptions());
        _form = new SceneObject("form").Add<Form>();
        Show();
    }

    public void Dispose() => _loop.Dispose();

    /// <summary>A window with a text field. The Return key moves the field's text to a log.</summary>
    private sealed class Form : Behaviour
    {
        private static readonly GuiStyle s_style = new() { FontSize = 20 };

        public string Input = "";
        public string Log = "";
        public Vector2 Scrolled;
        public bool Breaks;

        protected internal override void OnGui() => Gui.Window(1, new Rect(100, 50, 400, 300), "Form", _ =>
        {
            // The keys are read before the text field is called, so the field below already
            // receives the emptied text in the same pass.
            if (Gui.IsKey("return") || Gui.IsKey("[enter]"))
            {
                Log += Input + "\n";
                Input = "";
            }
            if (Gui.IsKey("escape")) Owner.Active = false;
            // The view takes the old scroll position and returns the new one, so scrolling works
            // only if the result is stored for the next pass. The measured size of the log is the
            // size of the content.
            Scrolled = Gui.ScrollView(new Rect(0, 0, 400, 100), Scrolled, Gui.Measure(Log, s_style), () =>
            {
                Gui.Label(new Rect(0, 0, 400, 1000), Log, s_style);
                if (Breaks) throw new InvalidOperationException("broken content");
            });
            // Must stand directly before the field, because the name goes to the next control.
            // Tests use it to set the focus.
            Gui.NameNextControl("input");
            Input = Gui.TextField(new Rect(0, 200, 400, 50), Input);
        });
    }

    private void Show()
    {
        // Removes the commands of the previous picture, so that a search such as Single finds one
        // match.
        _loop.Picture.Screen.Clear();
        Gui.Paint(_loop.Picture.Screen);
    }

    private void Press(params Key[] keys)
    {
        foreach (Key key in keys) _backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)key));
        _loop.Step(0.02f);
    }

    private void Type(string text)
    {
        // Goes through runes rather than chars, so that an emoji, which takes two chars, arrives
        // as one event.
        foreach (System.Text.Rune character in text.EnumerateRunes()) _backend.Input.Add(new RawInput(RawInputKind.Text, character.Value));
        _loop.Step(0.02f);
    }

    [Fact]
    public void Keyboard_input_edits_a_text_field_only_while_it_is_focused()
    {
        Type("lost");
        Assert.Equal("", _form.Input);
        Assert.False(Gui.IsTyping);

        Gui.Focus("input");
        Type("星ab😀");
        // Left moves in front of the emoji, the two Backspaces remove "b" and "a", and End returns
        // behind the emoji, where "c" is added.
        Press(Key.Left, Key.Backspace, Key.Backspace, Key.End);
        Type("c");
        Assert.Equal("星😀c", _form.Input);
        Press(Key.Backspace, Key.Backspace, Key.Home, Key.Delete);
        Assert.Equal("", _form.Input);

        Type("one");
        Press(Key.Enter);
        // The text changes from outside while the field is focused. The next character must land
        // at the end, although the field was empty before.
        _form.Input = "recalled";
        Type("!");
        Press(Key.PadEnter);
        Assert.Equal("one\nrecalled!\n", _form.Log);
        Assert.Equal("", _form.Input);
    }

    [Fact]
    public void A_closed_window_ignores_text_typed_in_the_same_frame()
    {
        Gui.Focus("input");
        // Type queues its character behind this key and runs a single frame, so both arrive
        // together.
        _backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)Key.Escape));
        Type("`");
        Assert.False(_form.Owner.Active);
        Assert.Equal("", _form.Input);

        Show();
        Assert.False(Gui.IsTyping);
    }

    [Fact]
    public void A_touch_can_focus_a_text_field_and_drag_a_scroll_view()
    {
        void Touch(RawInputKind kind, float x, float y)
        {
            // Callers count y from the top, whereas raw input counts from the bottom of a screen
            // that is 750 high.
            _backend.Input.Add(new RawInput(kind, 0, new Vector2(x, 750 - y)));
            _loop.Step(0.02f);
            Show();
        }
        _form.Log = string.Concat(Enumerable.Repeat("line\n", 20));

        Touch(RawInputKind.Press, 110, 50 + Gui.TitleHeight + 210);
        Touch(RawInputKind.Release, 110, 50 + Gui.TitleHeight + 210);
        Assert.True(Gui.IsTyping);

        Touch(RawInputKind.Press, 110, 170);
        Touch(RawInputKind.Move, 110, 130);
        Assert.Equal(new Vector2(0, 40), _form.Scrolled);
        // The finger is now 5 below its starting point, which would scroll to -5, so the position
        // stops at zero.
        Touch(RawInputKind.Move, 110, 175);
        Assert.Equal(Vector2.Zero, _form.Scrolled);
        Assert.False(Gui.IsTyping);
    }

    [Fact]
    public void The_content_of_a_scroll_view_is_clipped_to_its_visible_area()
    {
        _form.Log = "hello";
        // On a screen of twice the design size, the window takes up half as much of the picture.
        // Its corner at (100, 50) moves to (50, 25), and the 400 by 100 view shrinks to 200 by 50.
        _backend.ScreenSize = EngineOptions.DesignSize * 2;
        Show();
        PaintCommand line = _loop.Picture.Screen.Commands.Single(command => command.Text == "hello");
        Assert.Equal(new Vector2(50, 25 + Gui.TitleHeight / 2), new Vector2(line.Area.X, line.Area.Y));
        Assert.Equal(new Rect(50, 25 + Gui.TitleHeight / 2, 200, 50), line.Clip);

        _form.Breaks = true;
        Show();
        // This quad merely reveals which clip area is in force. The full screen means that the
        // error inside the scroll view left no clip area behind.
        _loop.Picture.Screen.Quad(default, Color.White);
        Assert.Equal(new Rect(0, 0, 1334, 750), _loop.Picture.Screen.Commands[^1].Clip);
    }
}
