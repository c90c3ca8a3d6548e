using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// An indicator at the edge of the screen that points to an off-screen position. Its children, such as an arrow, are always placed on the
/// side of the indicator that faces this position.
/// </summary>
public sealed class EdgeSign : Behaviour
{
    /// <summary>The position in the world to which the indicator points.</summary>
    public Vector3 place;

    /// <summary>The indicator's distance from the edges of the screen, in UI units.</summary>
    public Vector2 margin = new(90, 90);

    /// <summary>The height of the area at the top of the screen that the indicator doesn't cover, in UI units.</summary>
    public float top;

    /// <summary>The size of the lower right corner of the screen that the indicator doesn't cover, in UI units.</summary>
    public Vector2 corner;

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        Vector3 seen = camera.WorldToScreen(place);
        Vector2 at = DesignSpace.FromWindow(new(seen.X, seen.Y)), edge = DesignSpace.Size / 2, room = edge - margin;
        // The projection mirrors positions behind the camera.
        bool isBehind = seen.Z < 0;
        if (isBehind) at = -at;
        bool isBeyond = isBehind || MathF.Abs(at.X) > edge.X || MathF.Abs(at.Y) > edge.Y;
        Transform.LocalScale = isBeyond ? Vector3.One : Vector3.Zero;
        if (!isBeyond) return;
        if (at.Y > 0) room.Y = MathF.Min(room.Y, edge.Y - top);
        float share = MathF.Min(room.X / MathF.Abs(at.X), room.Y / MathF.Abs(at.Y));
        if (at is { X: > 0, Y: < 0 }) share = MathF.Min(share, MathF.Max((edge.X - corner.X) / at.X, (edge.Y - corner.Y) / -at.Y));
        Transform.LocalPosition = new(at * share, 0);
        Vector3 way = Vector3.Normalize(new(at, 0));
        foreach (Transform part in Transform.Children) part.LocalPosition = way * part.LocalPosition.Length();
    }
}
