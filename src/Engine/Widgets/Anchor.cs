using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Keeps an object at a side, a corner or the middle of the widget around it, or of the screen. A widget touches
/// the side from inside.
/// </summary>
public sealed class Anchor : Component
{
    /// <summary>-1 is the left or lower side, 0 the middle, 1 the right or upper side.</summary>
    public Vector2 Side { get; set; }

    /// <summary>From there, x to the right and y upwards.</summary>
    public Vector2 Offset { get; set; }

    internal void Place(Vector2 centre, Vector2 size)
    {
        Vector3 scale = Transform.Scale, now = Transform.Position;
        Vector2 own = Owner.Get<Widget>() is { } widget ? new Vector2(widget.Width, widget.Height) * new Vector2(scale.X, scale.Y) : Vector2.Zero;
        Vector3 wanted = new(centre + Side * (size - own) / 2 + Offset, now.Z);
        if (Vector3.DistanceSquared(wanted, now) > 1e-4f) Transform.Position = wanted;
    }
}
