using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// The immediate-mode GUI, to be used from <see cref="Behaviour.OnGui"/>. That hook is called once for every key press and character, and
/// then once for drawing. Areas are in window pixels from the upper left corner of the enclosing element.
/// </summary>
public static partial class Gui
{
    public const float TitleHeight = 28;

    private const float Margin = 6, Corner = 6;

    private static readonly Color s_window = Color.Parse("1E1A2BE6"), s_titleBar = Color.Parse("5A5068");
    private static readonly GuiStyle s_title = new() { FontSize = 18 };
    private static readonly Dictionary<string, Key> s_keys = new()
    {
        ["return"] = Key.Enter,
        ["[enter]"] = Key.PadEnter,
        ["escape"] = Key.Escape,
        ["`"] = Key.BackQuote,
    };

    // The current key press or character. Null while drawing.
    private static RawInput? s_event;
    private static Painter2D? s_painter;
    private static Vector2 s_origin;

    // Design pixels per window pixel.
    private static float s_scale;

    /// <summary>Returns whether the current event is a press of the given key: "return", "[enter]" (on the number pad), "escape" or "`".</summary>
    public static bool IsKey(string description) =>
        s_event is { Kind: RawInputKind.KeyDown } e && s_keys.TryGetValue(description, out Key key) && e.Id == (int)key;

    public static Vector2 Measure(string text, GuiStyle style) => Font.Default.Measure(text, style.FontSize);

    public static void Label(Rect area, string text, GuiStyle style)
    {
        if (s_painter == null) return;
        Rect place = Place(area);
        if (style.Background is { } background) s_painter.Box(place, background, Corner);
        s_painter.PushClip(place);
        s_painter.Text(text, new Vector2(place.X, place.Y), style.FontSize * s_scale, style.TextColor);
        s_painter.PopClip();
    }

    /// <summary>Shows a window with a title bar. The content's coordinates start below the title.</summary>
    public static void Window(int id, Rect area, string title, Action<int> content)
    {
        s_painter?.Box(Place(area), s_window, Corner);
        s_painter?.Box(Place(area with { Height = TitleHeight }), s_titleBar, Corner);
        Label(new Rect(area.X + Margin, area.Y + 3, area.Width, TitleHeight), title, s_title);
        Inside(area with { Y = area.Y + TitleHeight, Height = area.Height - TitleHeight }, Vector2.Zero, () => content(id));
    }

    /// <summary>Shows content that is larger than its area and can be scrolled by dragging. Returns the new scroll position.</summary>
    public static Vector2 ScrollView(Rect area, Vector2 position, Vector2 contentSize, Action content)
    {
        if (s_painter != null) position -= Dragged(area);
        position = Vector2.Clamp(position, Vector2.Zero, Vector2.Max(Vector2.Zero, contentSize - new Vector2(area.Width, area.Height)));
        Inside(area, position, content);
        return position;
    }

    /// <summary>Passes a frame's key presses to the GUI, before the game handles them.</summary>
    internal static void TakeKeys()
    {
        IReadOnlyList<RawInput> events = Controls.Events;
        for (int i = 0; i < events.Count; i++)
        {
            if (events[i].Kind is not (RawInputKind.KeyDown or RawInputKind.KeyRepeat or RawInputKind.Text)) continue;
            s_event = events[i];
            World.Current.Hooks.Run(Hook.Gui);
        }
        s_event = null;
    }

    internal static void Paint(Painter2D painter)
    {
        s_painter = painter;
        s_scale = 1 / DesignSpace.Scale;
        s_focusShows = false;
        World.Current.Hooks.Run(Hook.Gui);
        s_painter = null;
        if (!s_focusShows) s_focus = null;
    }

    internal static void Reset()
    {
        s_focus = null;
        s_nextName = null;
    }

    private static Rect Place(Rect area) => new(
        (area.X + s_origin.X) * s_scale, (area.Y + s_origin.Y) * s_scale, area.Width * s_scale, area.Height * s_scale);

    private static void Inside(Rect area, Vector2 scrolled, Action content)
    {
        Vector2 outer = s_origin;
        s_painter?.PushClip(Place(area));
        s_origin += new Vector2(area.X, area.Y) - scrolled;
        try
        {
            content();
        }
        finally
        {
            s_origin = outer;
            s_painter?.PopClip();
        }
    }

    private static Vector2 Dragged(Rect area)
    {
        foreach (Finger finger in Controls.Fingers)
        {
            if (Covers(area, finger)) return finger.Moved * new Vector2(1, -1);
        }
        return Vector2.Zero;
    }

    private static bool Covers(Rect area, in Finger finger) =>
        area.Contains(new Vector2(finger.Position.X, Device.ScreenSize.Y - finger.Position.Y) - s_origin);
}
