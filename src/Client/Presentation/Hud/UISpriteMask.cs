using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>A sprite for mask shaders. It has a second set of texture coordinates, which range from 0 to 1 across the sprite.</summary>
public class UISpriteMask : FilledWidget
{
    private Vector4 _outer;

    protected override void Fill(List<Vector3> places, List<Vector2> uv, List<Color> colours, List<Vector2> uv2) => OnFill2(places, uv, colours, uv2);

    /// <summary>Appends the sprite's vertices to the lists. Does nothing if the sprite has no image.</summary>
    public void OnFill2(List<Vector3> verts, List<Vector2> uvs, List<Color> cols, List<Vector2> uv2s)
    {
        if (Entry is not { } entry) return;
        Rect area = entry.Area;
        float border = entry.Border;
        int first = verts.Count;
        Fill2(verts, uvs, cols, uv2s, area, new Rect(area.X + border, area.Y + border, area.Width - 2 * border, area.Height - 2 * border));
        Filled?.Invoke(this, first, verts, uvs, cols);
    }

    /// <param name="outer">The image's area within the texture, in pixels from the texture's upper left corner.</param>
    /// <param name="inner">The same area without the border. Not used.</param>
    public void Fill2(List<Vector3> verts, List<Vector2> uvs, List<Color> cols, List<Vector2> uv2s, Rect outer, Rect inner)
    {
        _outer = ToUv(outer);
        SimpleFill2(verts, uvs, cols, uv2s);
    }

    private void SimpleFill2(List<Vector3> verts, List<Vector2> uvs, List<Color> cols, List<Vector2> uv2s)
    {
        Vector4 place = new Vector4(-Width, -Height, Width, Height) / 2;
        for (int corner = 0; corner < 4; corner++)
        {
            bool right = corner >= 2, up = corner is 1 or 2;
            verts.Add(new Vector3(right ? place.Z : place.X, up ? place.W : place.Y, 0));
            uvs.Add(new Vector2(right ? _outer.Z : _outer.X, up ? _outer.W : _outer.Y));
            uv2s.Add(new Vector2(right ? 1 : 0, up ? 1 : 0));
            cols.Add(DrawingColor);
        }
    }

    /// <summary>Converts an area in pixels to texture coordinates, in the order left, bottom, right, top.</summary>
    private Vector4 ToUv(Rect pixels)
    {
        Texture texture = Entry!.Texture;
        return new Vector4(
            pixels.X / texture.Width, 1 - (pixels.Y + pixels.Height) / texture.Height,
            (pixels.X + pixels.Width) / texture.Width, 1 - pixels.Y / texture.Height);
    }
}
