using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>A callback that can modify a widget's vertices before they are drawn.</summary>
/// <param name="first">The index of the widget's first vertex.</param>
public delegate void WidgetFilled(Widget widget, int first, List<Vector3> places, List<Vector2> uv, List<Color> colours);

/// <summary>
/// Base class for sprites that create their own vertices, four for each quad: lower left, upper left, upper right, lower right. Positions
/// are relative to the widget's centre. Texture coordinates start at the lower left.
/// </summary>
public abstract class FilledWidget : Sprite
{
    private readonly List<Vector3> _places = [];
    private readonly List<Vector2> _uv = [], _uv2 = [];
    private readonly List<Color> _colours = [];

    /// <summary>The widget's material. Its shader may use the second set of texture coordinates.</summary>
    public Material? SharedMaterial { get; set; }

    public override Material? Material => SharedMaterial;

    /// <summary>The widget's colour, including the tint of its parents.</summary>
    protected Color DrawingColor { get; private set; } = Color.White;

    protected abstract void Fill(List<Vector3> places, List<Vector2> uv, List<Color> colours, List<Vector2> uv2);

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        if (Entry?.Texture is not { } texture) return;
        _places.Clear();
        _uv.Clear();
        _uv2.Clear();
        _colours.Clear();
        DrawingColor = place.Color;
        Fill(_places, _uv, _colours, _uv2);
        Vector2 middle = place.Area.Centre;
        for (int i = 0; i + 3 < _places.Count; i += 4)
        {
            Vector3 low = _places[i] * place.Scale, high = _places[i + 2] * place.Scale;
            painter.Quad(
                new Rect(middle.X + low.X, middle.Y - high.Y, high.X - low.X, high.Y - low.Y), _colours[i], texture,
                FromTop(_uv[i], _uv[i + 2]), Material, FromTop(_uv2[i], _uv2[i + 2]));
        }
    }

    private static Rect FromTop(Vector2 low, Vector2 high) => new(low.X, 1 - high.Y, high.X - low.X, high.Y - low.Y);
}
