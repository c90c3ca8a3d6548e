using System.Numerics;

namespace Zorva.Engine;

public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    /// <summary>Returns whether a point is inside. Only the edges with the smaller coordinates belong to the rectangle.</summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;
}
