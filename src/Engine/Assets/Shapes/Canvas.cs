using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Draws 2D shapes with anti-aliased edges into an image. The origin is the upper left corner.</summary>
internal sealed class Canvas(int width, int height)
{
    private readonly byte[] _pixels = new byte[width * height * 4];

    /// <summary>
    /// The part of the image to draw into. The positions of shapes are relative to its upper left corner. Changes only affect shapes that
    /// are drawn afterwards.
    /// </summary>
    public Rect Area { get; set; } = new(0, 0, width, height);

    /// <summary>The width in pixels over which edges fade out. Changes only affect shapes that are drawn afterwards.</summary>
    public float Softness { get; set; } = 1;

    public void Box(Rect area, float corner, Color colour)
    {
        Vector2 half = new Vector2(area.Width, area.Height) / 2, centre = area.Centre;
        Fill(colour, at =>
        {
            Vector2 beyond = Vector2.Abs(at - centre) - half + new Vector2(corner);
            return Vector2.Max(beyond, Vector2.Zero).Length() + MathF.Min(MathF.Max(beyond.X, beyond.Y), 0) - corner;
        });
    }

    public void Circle(Vector2 centre, float radius, Color colour) => Fill(colour, at => Vector2.Distance(at, centre) - radius);

    public void Ring(Vector2 centre, float radius, float thickness, Color colour) =>
        Fill(colour, at => MathF.Abs(Vector2.Distance(at, centre) - radius) - thickness / 2);

    public void Line(Vector2 from, Vector2 to, float thickness, Color colour) => Fill(colour, at => ToLine(at, from, to) - thickness / 2);

    public void Polygon(Vector2[] corners, Color colour) => Fill(colour, at =>
    {
        float distance = float.MaxValue;
        bool inside = false;
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 a = corners[i], b = corners[(i + 1) % corners.Length];
            distance = MathF.Min(distance, ToLine(at, a, b));
            if (a.Y > at.Y != b.Y > at.Y && at.X < (b.X - a.X) * (at.Y - a.Y) / (b.Y - a.Y) + a.X) inside = !inside;
        }
        return inside ? -distance : distance;
    });

    public Texture ToTexture() => new(width, height, _pixels) { Repeats = false };

    private static float ToLine(Vector2 at, Vector2 from, Vector2 to)
    {
        Vector2 line = to - from;
        float share = Math.Clamp(Vector2.Dot(at - from, line) / MathF.Max(line.LengthSquared(), 1e-6f), 0, 1);
        return Vector2.Distance(at, from + line * share);
    }

    /// <param name="distance">Returns the distance from a point to the shape's edge; negative inside the shape.</param>
    private void Fill(Color colour, Func<Vector2, float> distance)
    {
        for (int y = 0; y < Area.Height; y++)
        {
            for (int x = 0; x < Area.Width; x++)
            {
                float share = Math.Clamp(0.5f - distance(new(x + 0.5f, y + 0.5f)) / Softness, 0, 1);
                if (Softness > 1) share *= share * (3 - 2 * share);
                share *= colour.A;
                if (share > 0) Mix(_pixels.AsSpan((((int)Area.Y + y) * width + (int)Area.X + x) * 4, 4), colour, share);
            }
        }
    }

    private static void Mix(Span<byte> pixel, Color colour, float share)
    {
        float below = pixel[3] / 255f * (1 - share), sum = below + share;
        pixel[0] = Mix(pixel[0], colour.R);
        pixel[1] = Mix(pixel[1], colour.G);
        pixel[2] = Mix(pixel[2], colour.B);
        pixel[3] = (byte)MathF.Round(sum * 255);

        byte Mix(byte old, float painted) => (byte)MathF.Round((old * below + painted * 255 * share) / sum);
    }
}
