using System.Numerics;

namespace Zorva.Engine;

public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    /// <summary>Returns whether a point is inside the rectangle. This includes its edges at X and Y, but not the opposite ones.</summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;
}
