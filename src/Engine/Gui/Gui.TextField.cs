using System;
using System.Numerics;
using System.Text;

namespace Zorva.Engine;

public static partial class Gui
{
    // The focused text field, identified by its name or, if it has none, by its area.
    private static (string? Name, Rect Area)? s_focus;
    private static bool s_focusShows;
    private static string? s_nextName;
    private static string s_edited = "";
    private static int s_caret;

    public static GuiStyle TextFieldStyle { get; } = new() { Background = Color.Parse("00000080") };

    /// <summary>Whether a text field has the focus. The game should then ignore key presses.</summary>
    public static bool IsTyping => s_focus != null;

    public static void NameNextControl(string name) => s_nextName = name;

    /// <summary>Sets the focus to the text field with this name.</summary>
    public static void Focus(string name)
    {
        s_focus = (name, default);
        s_focusShows = true;
    }

    /// <summary>Shows a text field with a single line. Returns its text, including changes made by the current key press.</summary>
    public static string TextField(Rect area, string text)
    {
        (string? Name, Rect Area) self = (s_nextName, s_nextName == null ? area : default);
        s_nextName = null;
        if (s_painter != null) TakePress(area, self);
        bool focused = s_focus == self;
        if (focused)
        {
            s_focusShows = true;
            if (text != s_edited) s_caret = text.Length;
            if (s_event is { } e) text = Edit(text, e);
            s_edited = text;
        }
        if (s_painter != null) PaintField(s_painter, area, text, focused);
        return text;
    }

    private static void TakePress(Rect area, (string?, Rect) self)
    {
        foreach (Finger finger in Controls.Fingers)
        {
            if (finger.Phase != FingerPhase.Began) continue;
            if (Covers(area, finger)) s_focus = self;
            else if (s_focus == self) s_focus = null;
        }
    }

    private static string Edit(string text, RawInput e)
    {
        int before = s_caret - (s_caret > 1 && char.IsLowSurrogate(text[s_caret - 1]) ? 2 : 1);
        int after = s_caret + (s_caret < text.Length && char.IsHighSurrogate(text[s_caret]) ? 2 : 1);
        if (e.Kind == RawInputKind.Text)
        {
            if (!Rune.TryCreate(e.Id, out Rune character) || Rune.IsControl(character)) return text;
            text = text.Insert(s_caret, character.ToString());
            s_caret += character.Utf16SequenceLength;
            return text;
        }
        switch ((Key)e.Id)
        {
            case Key.Left: s_caret = Math.Max(before, 0); break;
            case Key.Right: s_caret = Math.Min(after, text.Length); break;
            case Key.Home: s_caret = 0; break;
            case Key.End: s_caret = text.Length; break;
            case Key.Delete when s_caret < text.Length: return text.Remove(s_caret, after - s_caret);
            case Key.Backspace when s_caret > 0:
                text = text.Remove(before, s_caret - before);
                s_caret = before;
                break;
        }
        return text;
    }

    private static void PaintField(Painter2D painter, Rect area, string text, bool focused)
    {
        GuiStyle style = TextFieldStyle;
        Rect place = Place(area);
        float size = style.FontSize * s_scale, y = place.Y + (place.Height - size * Font.Default.LineHeight) / 2;
        float caret = focused ? Font.Default.Measure(text.AsSpan(0, s_caret), size).X : 0;
        // If the text is wider than the field, scroll it so that the caret stays visible.
        float x = place.X + Margin - Math.Max(0, caret + 2 * Margin - place.Width);

        if (style.Background is { } background) painter.Box(place, background, Corner);
        painter.PushClip(place);
        painter.Text(text, new Vector2(x, y), size, style.TextColor);
        if (focused) painter.Quad(new Rect(x + caret, y, 2, size * Font.Default.LineHeight), style.TextColor);
        painter.PopClip();
    }
}
