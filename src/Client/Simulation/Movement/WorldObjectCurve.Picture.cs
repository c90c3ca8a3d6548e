/*
 * Turns the view of a flying object along its path and supplies the curve height in thousandths.
 * FaceWay sets the yaw and stores the start in _lastPos. Lean takes the pitch from the step since
 * _lastPos and then advances it, so FaceWay has to run first.
 */
#pragma warning disable RS0030 // The shape's height is the one number that comes from floats, and it is cut to thousandths. The rest is only seen.

using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// How an object leans while it flies, and the shape of its way.
public partial class WorldObjectCurve
{
    private FixVec3 _lastPos;

    public void Render(float dt) { }

    /// <summary>
    /// Floor rounds down: 0.4567 becomes 456/1000.
    /// </summary>
    private static Fix Height(Curve shape, Fix t) => Fix.Ratio((int)MathF.Floor(shape.At(t.toFloat()) * 1000), 1000);

    private void FaceWay(CurveLineInfo line)
    {
        _lastPos = line.srcPos;
        // A squared horizontal distance of 0.2 or less keeps the old yaw.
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

        // A steep fall is shown at 45 degrees.
        if (dir.y < 0 && !line.isFacedown && dir.y * dir.y > flat)
        {
            if (flat == 0)
            {
                // Scaling the drop to a flat length of 0 would leave no direction, and the pitch
                // would become 0.
                view.rotation = Rotations.WithPitch(view.rotation, 45);
                return;
            }
            // For a step of (3, -10, 4), flat is 25 and y becomes -5.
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
