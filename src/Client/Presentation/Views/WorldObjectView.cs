using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>Shows an object of the simulation. Nothing that is simulated reads anything back from it.</summary>
public class WorldObjectView
{
    public WorldObject owner = null!;
    public WorldObjectModel model = null!;

    /// <summary>Stands where the object does; the picture turns below it, and effects hang beside that.</summary>
    public SceneObject? GoHolder, GoView, GoEffect;

    /// <summary>What the picture turns toward.</summary>
    public Quaternion rotation = Quaternion.Identity;

    /// <summary>Before and after the last logic frame.</summary>
    public float ScaleLast = 1, ScaleCurrent = 1;

    /// <summary>The size that shows now.</summary>
    public float ScaleReal = 1;

    /// <summary>How far the picture is between the last logic frame, at 0, and the next.</summary>
    public float Ratio;

    public virtual void Init() { }
    public virtual void Destroy() { }
    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }
    public virtual void Render(float dt) { }
    public void SetScale(Fix last, Fix current) => (ScaleLast, ScaleCurrent) = (last.toFloat(), current.toFloat());

    /// <summary>Back to the size that the tables give it.</summary>
    /// <summary>It stands where its model does, wherever it was before.</summary>
    public virtual void ResetPos() { }
    public virtual void ResetScale()
    {
        ScaleLast = ScaleCurrent = 1;
        if (GoHolder != null) GameUtil.SetLocalScale(GoHolder, model.meta.scale, model.meta.scale, model.meta.scale);
    }

    /// <summary>Draws it half seen through.</summary>
    public virtual void SetAlpha(bool on) { }

    /// <summary>Shows it as somebody who is invisible.</summary>
    public virtual void SetInvisible(bool value) { }

    /// <summary>Turns toward a direction on the ground.</summary>
    public virtual void Face(FixVec3 direction) => rotation = Rotations.Look(direction.toVector3y0());
}
