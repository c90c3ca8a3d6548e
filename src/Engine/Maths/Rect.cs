using System.Numerics;

namespace Zorva.Engine;

public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    /// <summary>Returns whether a point is inside the rectangle. The edges at X and Y count as inside, the opposite ones don't.</summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;
}
