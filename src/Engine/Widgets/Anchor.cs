using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Aligns an object to an edge, a corner or the centre of the enclosing widget, or of the screen if there is none. If the object has a
/// widget of its own, the whole widget stays inside.
/// </summary>
public sealed class Anchor : Component
{
    /// <summary>The alignment on each axis: -1 for left or bottom, 0 for the centre, 1 for right or top.</summary>
    public Vector2 Side { get; set; }

    /// <summary>The offset from the aligned position, x to the right and y upwards.</summary>
    public Vector2 Offset { get; set; }

    internal void Place(Vector2 centre, Vector2 size)
    {
        Vector3 scale = Transform.Scale, now = Transform.Position;
        Vector2 own = Owner.Get<Widget>() is { } widget ? new Vector2(widget.Width, widget.Height) * new Vector2(scale.X, scale.Y) : Vector2.Zero;
        Vector3 wanted = new(centre + Side * (size - own) / 2 + Offset, now.Z);
        if (Vector3.DistanceSquared(wanted, now) > 1e-4f) Transform.Position = wanted;
    }
}
