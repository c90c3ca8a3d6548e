using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Shows an object of the simulation, between its last two logic frames. Nothing that is simulated reads anything back
/// from it.
/// </summary>
public partial class WorldObjectView
{
    public WorldObject owner = null!;
    public WorldObjectModel model = null!;

    // Each may be absent.
    public WorldObjectGfx? gfx;
    public WorldObjectAnimator? animator;
    public WorldObjectUI? ui;
    public WorldObjectAudio? audio;

    /// <summary>Stands where the object does; the picture turns below it, and effects hang beside that.</summary>
    public SceneObject? GoHolder, GoView, GoEffect;

    /// <summary>Lies flat on the ground below it. Only roles have one.</summary>
    public SceneObject? GoGround;

    /// <summary>How far the picture is between the last logic frame, at 0, and the next.</summary>
    public float Ratio;

    /// <summary>Where it was shown when the last logic frame came, and how far it is from there to where that led.</summary>
    public Vector3 CoordSrc, CoordDelta;

    /// <summary>What the picture turns toward.</summary>
    public Quaternion rotation = Quaternion.Identity;

    /// <summary>What showed when the last logic frame came, and where that led.</summary>
    public float ScaleLast = 1, ScaleCurrent = 1;

    /// <summary>The size that shows now.</summary>
    public float ScaleReal = 1;

    /// <summary>Milliseconds drawn since the last logic frame in which it had somewhere to go.</summary>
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
        // It may have been placed before.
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

    // Or a size that was set once would be shown growing anew in every logic frame.
    public void BeforeSimulate() => ScaleLast += (ScaleCurrent - ScaleLast) * Ratio;

    public virtual void Simulate()
    {
        if (!enableUpdateMove()) return;
        renderDelay = 0;
        // A frame may come before the last one's way is shown to its end: what is left of it is shown together with the next.
        CoordSrc = model.coord.toVector3() - CoordDelta * (1 - Ratio);
        CoordDelta = model.nextCoord.toVector3() - CoordSrc;
        Ratio = 0;
    }

    /// <summary>Whether its model leads it on. What doesn't is still seen on its way to where it was led last.</summary>
    public virtual bool enableUpdateMove() => true;

    /// <param name="dt">Seconds. After a battle was caught up with, it is as good as endless.</param>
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

    /// <summary>Puts it somewhere at once, and lets it stay there until the next logic frame.</summary>
    public void Place(Vector3 position)
    {
        CoordSrc = position;
        CoordDelta = Vector3.Zero;
        Move(position);
    }

    /// <summary>Draws it so much higher than it stands.</summary>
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

    /// <summary>It stands where its model does, wherever it was before.</summary>
    public void ResetPos() => Place(model.coord.toVector3());

    public virtual void ResetAnim() { }

    /// <summary>Turns toward a direction on the ground.</summary>
    public void Face(FixVec3 direction) => rotation = Rotations.Look(direction.toVector3y0());

    public void ResetRotation() => rotation = Quaternion.Identity;

    /// <param name="t">The share of the rest that it turns now.</param>
    public void SlerpRotation(float t)
    {
        if (GoView.Exists()) GoView.Transform.Rotation = Quaternion.Slerp(GoView.Transform.Rotation, rotation, t);
    }

    /// <summary>Lets it grow or shrink until the next logic frame.</summary>
    public void SetScale(Fix last, Fix current)
    {
        // A change that continues the last one starts from the size shown, which may not have got as far yet.
        if (last.toFloat() != ScaleCurrent) ScaleLast = last.toFloat();
        ScaleCurrent = current.toFloat();
    }

    /// <summary>Back to the size that the tables give it.</summary>
    public void ResetScale()
    {
        ScaleLast = ScaleCurrent = ScaleReal = 1;
        if (GoHolder.Exists()) GameUtil.SetLocalScale(GoHolder, model.meta.scale, model.meta.scale, model.meta.scale);
    }
}
