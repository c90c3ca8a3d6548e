using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Base class for views. A view displays an object of the simulation and interpolates its movement between two logic frames. The simulation
/// must never read anything from a view.
/// </summary>
public partial class WorldObjectView
{
    public WorldObject owner = null!;
    public WorldObjectModel model = null!;

    public WorldObjectGfx? gfx;
    public WorldObjectAnimator? animator;
    public WorldObjectUI? ui;
    public WorldObjectAudio? audio;

    /// <summary>
    /// GoHolder has the object's position. It has two children: GoView is the body and has the object's rotation, and GoEffect is the parent
    /// of effects.
    /// </summary>
    public SceneObject? GoHolder, GoView, GoEffect;

    /// <summary>The parent of effects on the ground below the object. Only used by roles, and hidden while they are dead.</summary>
    public SceneObject? GoGround;

    /// <summary>The interpolation progress from the last logic frame (0) to the next one (1).</summary>
    public float Ratio;

    /// <summary>The position at which the view's current movement started. The movement ends at the next logic frame.</summary>
    public Vector3 CoordSrc;

    /// <summary>The vector from <see cref="CoordSrc"/> to the object's new simulated position.</summary>
    public Vector3 CoordDelta;

    /// <summary>The body's target rotation. The body may turn towards it gradually.</summary>
    public Quaternion rotation = Quaternion.Identity;

    /// <summary>The scale that was shown at the last logic frame, relative to the configured scale.</summary>
    public float ScaleLast = 1;

    /// <summary>
    /// The scale that the view is gradually changing to, relative to the configured scale. It is reached at the next logic frame.
    /// </summary>
    public float ScaleCurrent = 1;

    /// <summary>The scale currently shown: the configured scale, combined with any temporary change of size.</summary>
    public float ScaleReal = 1;

    /// <summary>Milliseconds since the last logic frame in which the view received a new position.</summary>
    public float renderDelay;

    private static readonly PosInfo s_point = new();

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

    // Starts the next interpolation at the scale currently shown. Otherwise, the last change would be animated again in every logic frame.
    public void BeforeSimulate() => ScaleLast += (ScaleCurrent - ScaleLast) * Ratio;

    public virtual void Simulate()
    {
        if (!enableUpdateMove()) return;
        renderDelay = 0;
        // Start at the height at which the object was last drawn, which may differ from its simulated height.
        Vector3 from = model.coord.toVector3() with { Y = CoordSrc.Y + CoordDelta.Y };
        // A logic frame may arrive before the last movement has been shown completely. The next movement then includes the missing part.
        CoordSrc = from - CoordDelta * (1 - Ratio);
        CoordDelta = model.nextCoord.toVector3() with { Y = ShownHeight() } - CoordSrc;
        Ratio = 0;
    }

    /// <summary>Returns the height at which to draw the object at the end of the current logic frame.</summary>
    protected virtual float ShownHeight() => model.nextCoord.y.toFloat();

    /// <summary>Returns whether the view follows the model in this logic frame. If not, it only completes its previous movement.</summary>
    public virtual bool enableUpdateMove() => true;

    /// <param name="dt">Seconds since the last rendered frame. This is large if the client had to catch up on missed logic frames.</param>
    public virtual void Render(float dt)
    {
        if (Ratio < 1)
        {
            caculateRatio(dt);
            Move(CoordSrc + CoordDelta * Ratio);
        }
        caculateScale();
    }

    /// <summary>Returns the obstacle or ledge at a position, or null if there is none.</summary>
    internal static CollideConfig_Fix? ObstacleAt(Vector3 place)
    {
        CollisionManager map = GameLogic.s_collision;
        s_point.Set(Fix.Ratio((int)(place.X * 100), 100), Fix.Ratio((int)(place.Z * 100), 100), 0);
        List<CollideConfig_Fix>? obstacles = map.GetAllCols(s_point);
        for (int i = 0; i < obstacles?.Count; i++)
        {
            if (map.CheckColCfg(s_point, obstacles[i])) return obstacles[i];
        }
        return null;
    }

    /// <summary>Returns the height of the ground, the water or the obstacle below a position.</summary>
    protected static float GroundBelow(Vector3 place)
    {
        if (ObstacleAt(place) is { } obstacle) return obstacle.f_heightClimb.toFloat();
        TerInfo ground = GameLogic.s_collision.GetPosTerrain(s_point.x, s_point.z, aboveCol: false);
        return ground.type switch
        {
            AreaTerrainType.Water => TerrainParam.WaterLevel,
            AreaTerrainType.Bridge => ground.body!.heightY.toFloat(),
            _ => ground.grid?.height_fix.toFloat() ?? 0,
        };
    }

    public void caculateRatio(float dt)
    {
        renderDelay += dt * 1000;
        Ratio = GameLogic.Ratio(renderDelay);
    }

    public virtual void caculateScale() => ScaleReal = model.meta.scale;

    /// <summary>
    /// Moves the view immediately, without interpolation. From the next logic frame on, the view follows the model again.
    /// </summary>
    public void Place(Vector3 position)
    {
        CoordSrc = position;
        CoordDelta = Vector3.Zero;
        Move(position);
    }

    /// <summary>Draws the object above its simulated position, or below it if the height is negative.</summary>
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

    /// <summary>
    /// Called when the client has caught up. Does nothing, because the views have also been updated for the missed logic frames.
    /// </summary>
    public virtual void AfterReconnect() { }

    /// <summary>Moves the view to the model's position immediately.</summary>
    public void ResetPos() => Place(model.coord.toVector3());

    public virtual void ResetAnim() { }

    /// <summary>Makes the object turn to face a direction. The direction's y component is ignored.</summary>
    public void Face(FixVec3 direction) => rotation = Rotations.Look(direction.toVector3y0());

    public void ResetRotation() => rotation = Quaternion.Identity;

    /// <param name="t">The fraction of the remaining rotation to apply now, from 0 to 1.</param>
    public void SlerpRotation(float t)
    {
        if (GoView.Exists()) GoView.Transform.Rotation = Quaternion.Slerp(GoView.Transform.Rotation, rotation, t);
    }

    /// <summary>Animates the scale from <paramref name="last"/> to <paramref name="current"/>. This takes about one logic frame.</summary>
    public void SetScale(Fix last, Fix current)
    {
        // If this change starts where the previous one ended, keep ScaleLast. The previous change may still be animated, and overwriting
        // ScaleLast would make the size jump.
        if (last.toFloat() != ScaleCurrent) ScaleLast = last.toFloat();
        ScaleCurrent = current.toFloat();
    }

    /// <summary>
    /// Resets the object to its configured scale. <see cref="ScaleReal"/> is temporarily 1, until the next rendered frame calculates the
    /// correct value.
    /// </summary>
    public void ResetScale()
    {
        ScaleLast = ScaleCurrent = ScaleReal = 1;
        if (GoHolder.Exists()) GameUtil.SetLocalScale(GoHolder, model.meta.scale, model.meta.scale, model.meta.scale);
    }
}
