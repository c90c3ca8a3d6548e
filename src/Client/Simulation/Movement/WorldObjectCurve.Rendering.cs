#pragma warning disable RS0030 // Floats are only used for drawing. The curve's height is rounded before the simulation uses it.

using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Computes the rotation and height at which an object in flight is drawn. Also contains the height curve that the simulation uses.
public partial class WorldObjectCurve
{
    /// <summary>
    /// When a role jumps onto a ledge, into a hole, or out of water or a hole, the top of the jump is drawn at least this many units above
    /// its start and its end.
    /// </summary>
    private const float Hop = 0.5f;

    /// <summary>The progress of the current flight, from 0 to 1. A flight with a duration of 0 ends immediately.</summary>
    internal float Progress => IsComplete() ? 1 : (float)frame / info!.duration;

    private FixVec3 _lastPos;

    /// <summary>The height at which the object was drawn when it took off.</summary>
    private float _from;

    public void Render(float dt) { }

    private static Fix Height(Curve shape, Fix t) => Fix.Ratio((int)MathF.Floor(shape.At(t.toFloat()) * 1000), 1000);

    /// <summary>
    /// Returns the height at which to draw the role in the current logic frame. If it were drawn at its simulated height, it would clip
    /// through the edge when it jumps out of water or a hole.
    /// </summary>
    internal float ShownHeight()
    {
        CurveLineInfo line = info!;
        float t = Progress, to = line.aimPos.y.toFloat();
        Curve? shape = animCurve ?? (line.isJump ? GameLogic.s_collision.bl.paraCurveFactor : null);
        // Without a height curve, the height changes at constant speed. Only a drop into a hole accelerates.
        if (shape == null) return _from + (to - _from) * (line.isHoleDown ? t * (1 + t) / 2 : t);

        float hop = line.lineType is CurveLineType.Para or CurveLineType.Flop ? 0 : Hop;
        float top = MathF.Max((line.srcPos.y + line.top).toFloat(), MathF.Max(_from, to) + hop), foot = t < 0.5f ? _from : to;
        return foot + (top - foot) * shape.At(t);
    }

    private void FaceMovement(CurveLineInfo line)
    {
        _lastPos = line.srcPos;
        _from = view == null ? 0 : view.CoordSrc.Y + view.CoordDelta.Y;
        if (view == null || line.isHitBack || incPos.x * incPos.x + incPos.z * incPos.z <= Fix.Ratio(2, 10)) return;
        Vector3 way = line.isHitJump ? -incPos.toVector3y0() : incPos.toVector3y0();
        view.rotation = Rotations.WithYaw(view.rotation, Rotations.ToEuler(Rotations.Look(way)).Y);
    }

    private void Lean(CurveLineInfo line)
    {
        if (view == null || line.isHorizon) return;
        FixVec3 dir = model.nextCoord - _lastPos;
        _lastPos = model.nextCoord;
        Fix flat = dir.x * dir.x + dir.z * dir.z;

        // Limit the downward tilt of a falling object to 45 degrees, unless isFacedown is set.
        if (dir.y < 0 && !line.isFacedown && dir.y * dir.y > flat)
        {
            if (flat == 0)
            {
                view.rotation = Rotations.WithPitch(view.rotation, 45);
                return;
            }
            dir.y = -FixMath.Sqrt(flat);
        }
        Vector3 way = dir.toVector3();
        view.rotation = Rotations.WithPitch(view.rotation, way == Vector3.Zero ? 0 : Rotations.ToEuler(Rotations.Look(way)).X);
    }

    private void Level()
    {
        if (view != null) view.rotation = Rotations.WithYaw(Quaternion.Identity, Rotations.ToEuler(view.rotation).Y);
    }
}
