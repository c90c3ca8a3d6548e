#pragma warning disable RS0030 // Visual only.

using System.Numerics;

namespace Game;

// Renders the object, and changes its displayed position and rotation.
public abstract partial class WorldObject
{
    public virtual void Render(float dt)
    {
        view.Try(dt, static (view, dt) => view.Render(dt));
        foreach (BaseComponent component in _walk.Backward(Components)) component.Render(dt);
    }

    public void ChangePos(FixVec3 pos)
    {
        ChangePosOnlyInRender(pos);
        model.ResetPos(pos);
    }

    public void ChangePosOnlyInRender(FixVec3 pos) => ChangePosOnlyInRenderVector3(pos.toVector3());

    public void ChangePosOnlyInRenderVector3(Vector3 v) => view.Try(v, static (view, v) => view.Place(v));

    /// <param name="y">The new height, in whole world units.</param>
    public void ChangePosY(int y)
    {
        ChangePosOnlyInRenderY(y);
        model.SetCoordY(y);
    }

    public void ChangePosOnlyInRenderY(float y) => view?.GoHolder.Try(y, static (holder, y) => GameUtil.SetLocalPositionY(holder, y));
    public void ChangeRotOnlyInRenderEuler(Vector3 angles) => view?.GoView.Try(angles, static (go, angles) => go.Transform.LocalEuler = angles);
    public void ChangeRotOnlyInRenderQuaternion(Quaternion q) => view?.GoView.Try(q, static (go, q) => go.Transform.LocalRotation = q);

    /// <summary>Rotates the view to an angle in degrees. At 0 it faces +z, and at 90 it faces -x.</summary>
    public void ChangeRotYOnlyInRenderAngle(float angle) =>
        ChangeRotOnlyInRenderQuaternion(Quaternion.CreateFromAxisAngle(-Vector3.UnitY, angle * MathUtil.s_Deg2Rad));
}
