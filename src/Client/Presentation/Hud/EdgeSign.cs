using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// An indicator at the edge of the screen that points to an off-screen position. Children that aren't at its centre rotate around it,
/// toward that position.
/// </summary>
public sealed class EdgeSign : Behaviour
{
    /// <summary>The position in the world to point to.</summary>
    public Vector3 place;

    /// <summary>The distance from the screen's edges in design pixels.</summary>
    public Vector2 margin = new(90, 90);

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        Vector3 seen = camera.WorldToScreen(place);
        Vector2 at = DesignSpace.FromWindow(new(seen.X, seen.Y)), edge = DesignSpace.Size / 2, room = edge - margin;
        bool isBeyond = MathF.Abs(at.X) > edge.X || MathF.Abs(at.Y) > edge.Y;
        Transform.LocalScale = isBeyond ? Vector3.One : Vector3.Zero;
        if (!isBeyond) return;
        Transform.LocalPosition = new(at / MathF.Max(MathF.Abs(at.X) / room.X, MathF.Abs(at.Y) / room.Y), 0);
        Vector3 way = Vector3.Normalize(new(at, 0));
        foreach (Transform part in Transform.Children) part.LocalPosition = way * part.LocalPosition.Length();
    }
}
