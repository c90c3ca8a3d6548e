/*
 * Places, turns and draws the object's view, and renders its components. ChangePos and ChangePosY
 * also write the position to the model, while the OnlyInRender methods leave the simulated state
 * alone. Without a view, only the display changes are skipped.
 */
#pragma warning disable RS0030 // Only what is seen.

using System.Numerics;

namespace Game;

// How an object is drawn where its model stands.
public abstract partial class WorldObject
{
    public virtual void Render(float dt)
    {
        view?.Render(dt);
        // Drop reports each removal to _walk, so a component can be removed during this loop.
        foreach (BaseComponent component in _walk.Backward(Components)) component.Render(dt);
    }

    public void ChangePos(FixVec3 pos)
    {
        ChangePosOnlyInRender(pos);
        // The model gets the fixed-point value, so rounding in the float conversion can't reach
        // the simulation.
        model.ResetPos(pos);
    }

    public void ChangePosOnlyInRender(FixVec3 pos) => ChangePosOnlyInRenderVector3(pos.toVector3());

    public void ChangePosOnlyInRenderVector3(Vector3 v) => view?.Place(v);

    /// <param name="y">Whole units.</param>
    public void ChangePosY(int y)
    {
        ChangePosOnlyInRenderY(y);
        model.SetCoordY(y);
    }

    public void ChangePosOnlyInRenderY(float y)
    {
        if (view?.GoHolder is { } holder) GameUtil.SetLocalPositionY(holder, y);
    }

    public void ChangeRotOnlyInRenderEuler(Vector3 angles)
    {
        // Turns GoView, whereas the height is set on GoHolder.
        if (view?.GoView is { } go) go.Transform.LocalEuler = angles;
    }

    public void ChangeRotOnlyInRenderQuaternion(Quaternion q)
    {
        if (view?.GoView is { } go) go.Transform.LocalRotation = q;
    }

    /// <summary>Headings grow against the clock as seen from above.</summary>
    public void ChangeRotYOnlyInRenderAngle(float angle) =>
        ChangeRotOnlyInRenderQuaternion(Quaternion.CreateFromAxisAngle(-Vector3.UnitY, angle * MathUtil.s_Deg2Rad));
}
