using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The base of views, which display objects of the simulation and interpolate between the last two logic frames. The simulation must never
/// read anything from a view.
/// </summary>
public partial class WorldObjectView
{
    public WorldObject owner = null!;
    public WorldObjectModel model = null!;

    // All of these may be null.
    public WorldObjectGfx? gfx;
    public WorldObjectAnimator? animator;
    public WorldObjectUI? ui;
    public WorldObjectAudio? audio;

    /// <summary>The holder has the object's position. Its child GoView is the body and has the rotation; GoEffect is the parent of effects.</summary>
    public SceneObject? GoHolder, GoView, GoEffect;

    /// <summary>The parent of effects on the ground below the object. Only used by roles.</summary>
    public SceneObject? GoGround;

    /// <summary>The interpolation progress from the last logic frame (0) to the next one (1).</summary>
    public float Ratio;

    /// <summary>The position shown at the time of the last logic frame, and the offset from there to the new simulated position.</summary>
    public Vector3 CoordSrc, CoordDelta;

    /// <summary>The target rotation.</summary>
    public Quaternion rotation = Quaternion.Identity;

    /// <summary>The scale shown at the time of the last logic frame, and the new target scale.</summary>
    public float ScaleLast = 1, ScaleCurrent = 1;

    /// <summary>The scale currently shown.</summary>
    public float ScaleReal = 1;

    /// <summary>Milliseconds rendered since the last logic frame in which the object moved.</summary>
    public float renderDelay;

    private float _lift;

    public virtual void Init()
    {
        initProperty();
        initAnimator();
        initGfx();
        initUI();
        initAudio();
    }

    public virtual void initProperty()
    {
        Ratio = 0;
        // Keep the current position, as the object may already have been placed.
        Place(GoHolder.Exists() ? GoHolder.Transform.LocalPosition : Vector3.Zero);
        ResetRotation();
        ResetScale();
    }

    public virtual void initAnimator() { }
    public virtual void initGfx() { }
    public virtual void initUI() { }
    public virtual void initAudio() { }

    public virtual void Destroy()
    {
        GoHolder?.Destroy();
        listRends.Clear();
        mapMats.Clear();
        mapMatsCur.Clear();
    }

    // Start from the scale currently shown. Otherwise, a change would be animated again in every logic frame.
    public void BeforeSimulate() => ScaleLast += (ScaleCurrent - ScaleLast) * Ratio;

    public virtual void Simulate()
    {
        if (!enableUpdateMove()) return;
        renderDelay = 0;
        // A logic frame may arrive before the last movement has been shown completely. Its rest is added to the next movement.
        CoordSrc = model.coord.toVector3() - CoordDelta * (1 - Ratio);
        CoordDelta = model.nextCoord.toVector3() - CoordSrc;
        Ratio = 0;
    }

    /// <summary>Returns whether to follow the model's movement. If not, only the last movement is completed.</summary>
    public virtual bool enableUpdateMove() => true;

    /// <param name="dt">The duration of the rendered frame in seconds. Extremely long after catching up.</param>
    public virtual void Render(float dt)
    {
        if (Ratio < 1)
        {
            caculateRatio(dt);
            Move(CoordSrc + CoordDelta * Ratio);
        }
        caculateScale();
    }

    public void caculateRatio(float dt)
    {
        renderDelay += dt * 1000;
        Ratio = GameLogic.Ratio(renderDelay);
    }

    public virtual void caculateScale() => ScaleReal = model.meta.scale;

    /// <summary>Moves the view immediately, without interpolation, until the next logic frame.</summary>
    public void Place(Vector3 position)
    {
        CoordSrc = position;
        CoordDelta = Vector3.Zero;
        Move(position);
    }

    /// <summary>Draws the object higher than its simulated position.</summary>
    public void Raise(float height)
    {
        _lift = height;
        Move(CoordSrc + CoordDelta * Ratio);
    }

    private void Move(Vector3 position)
    {
        if (GoHolder.Exists()) GoHolder.Transform.LocalPosition = position with { Y = position.Y + _lift };
    }

    public bool IsActive => GoHolder is { Active: true };

    public virtual void SetActive(bool active)
    {
        if (GoHolder.Exists()) GoHolder.Active = active;
        ui?.SetActive(active);
    }

    public virtual void AfterReconnect() { }

    /// <summary>Moves the view to the model's position immediately.</summary>
    public void ResetPos() => Place(model.coord.toVector3());

    public virtual void ResetAnim() { }

    /// <summary>Sets the target rotation to a horizontal direction.</summary>
    public void Face(FixVec3 direction) => rotation = Rotations.Look(direction.toVector3y0());

    public void ResetRotation() => rotation = Quaternion.Identity;

    /// <param name="t">The part of the remaining rotation to apply now, from 0 to 1.</param>
    public void SlerpRotation(float t)
    {
        if (GoView.Exists()) GoView.Transform.Rotation = Quaternion.Slerp(GoView.Transform.Rotation, rotation, t);
    }

    /// <summary>Animates a change of scale until the next logic frame.</summary>
    public void SetScale(Fix last, Fix current)
    {
        // If this continues the previous change, start from the scale currently shown, which may not have reached its target yet.
        if (last.toFloat() != ScaleCurrent) ScaleLast = last.toFloat();
        ScaleCurrent = current.toFloat();
    }

    /// <summary>Resets the scale to the configured one.</summary>
    public void ResetScale()
    {
        ScaleLast = ScaleCurrent = ScaleReal = 1;
        if (GoHolder.Exists()) GameUtil.SetLocalScale(GoHolder, model.meta.scale, model.meta.scale, model.meta.scale);
    }
}
