using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// An object's simulated state, identical on every client. Angles are in whole degrees, where 0 is +x and 90 is +z; -1 means no direction.
/// During a logic frame, all movements modify <see cref="nextCoord"/>, which becomes the current position at the start of the next frame.
/// </summary>
public partial class WorldObjectModel
{
    // The creator must set meta and owner before calling Init.
    public WorldObjectMeta meta = null!;
    public WorldObject owner = null!;
    public WorldObjectView? view;
    public WorldObjectAI? ai;
    public WorldObjectCollision? collision;
    public WorldObjectCurve? curve;

    /// <summary>The id of the object's team, or -1 if it is neutral.</summary>
    public int TeamID = -1;
    public int TeamIndex;

    /// <summary>The distance moved per logic frame, before <see cref="attrSpeedBonus"/> is applied.</summary>
    public Fix Speed;

    /// <summary>The percentage by which effects increase the speed. Negative values reduce it.</summary>
    public int attrSpeedBonus;

    public FixVec3 velocity;
    public Fix Scale;
    public Fix RealRadius;
    public Fix MaxRadius;
    public FixVec3 preCoord;
    public FixVec3 coord;
    public FixVec3 nextCoord;

    /// <summary>The target height. The object gradually rises or sinks to it.</summary>
    public Fix nextAimY;

    private int _angle;
    public int resetAngleCounter;
    public int attrAngleResetCounterThreshold = 1;

    /// <summary>The maximum turn per logic frame, in degrees. Only applies to objects that turn gradually.</summary>
    public int angleSensitivity = 180;

    public TowardType towardType;
    private FixVec3 _facing;
    public FixVec3 moveDir;
    public bool Alive;

    /// <summary>Effect states with these tags can't be applied to the object. Each tag is both key and value.</summary>
    public readonly Dictionary<string, string> mapImmuneStateTags = [];

    public int swimFrames;

    /// <summary>How far the object sees in grass, in cells.</summary>
    public int visionInGrass = 1;
    public bool IsSquashed;
    public int squashDuration;

    /// <summary>
    /// The object's radius level, from 1 to 6, which selects its walkability map. See <see cref="CollisionManager.GetRadiusLv"/>.
    /// </summary>
    public int Lv;
    /// <summary>
    /// The level to use instead of <see cref="Lv"/> while an effect changes the object's size. While the object grows, this is already the
    /// level for its largest size.
    /// </summary>
    public int MaxLv;
    public LevelType levelType;

    public readonly TerInfo terrainInfo = new();

    // Scripts access the fields above through these properties.
    public int AttrSpeedBonus { get => attrSpeedBonus; set => attrSpeedBonus = value; }
    public FixVec3 Velocity { get => velocity; set => velocity = value; }
    public FixVec3 PreCoord { get => preCoord; set => preCoord = value; }
    public FixVec3 Coord { get => coord; set => coord = value; }
    public FixVec3 NextCoord { get => nextCoord; set => nextCoord = value; }
    public Fix NextAimY { get => nextAimY; set => nextAimY = value; }
    public TowardType TowardType { get => towardType; set => towardType = value; }
    public FixVec3 MoveDir { get => moveDir; set => moveDir = value; }
    public int VisionInGrass { get => visionInGrass; set => visionInGrass = value; }
    public int SquashDuration { get => squashDuration; set => squashDuration = value; }
    public int AttrAngleResetCounterThreshold { get => attrAngleResetCounterThreshold; set => attrAngleResetCounterThreshold = value; }
    public int AngleSensitivity { get => angleSensitivity; set => angleSensitivity = value; }

    public virtual void Destroy()
    {
        Alive = false;
        mapImmuneStateTags.Clear();
    }

    public virtual void Init()
    {
        initProperty();
        initStatus();
        initMeta();
        initState();
        initAI();
        initCollision();
        initCurve();
    }

    public virtual void initProperty()
    {
        squashDuration = 0;
        Speed = 0;
        velocity = FixVec3.Zero;
        Scale = 1;
        initPosition();
        Angle = -1;
        resetAngleCounter = 0;
        Facing = FixVec3.UnitZ;
        towardType = TowardType.Positive;
        moveDir = FixVec3.Zero;
    }

    public virtual void initPosition() => preCoord = coord = nextCoord = FixVec3.One;

    public virtual void initStatus()
    {
        Alive = true;
        InitGates();
        mapImmuneStateTags.Clear();
    }

    public void SetMeta(WorldObjectMeta meta) => this.meta = meta;

    public virtual void initMeta()
    {
        Speed = meta.speed;
        if (meta.radius != Fix.None) RealRadius = MaxRadius = meta.radius;
        Lv = MaxLv = GameLogic.s_collision.GetRadiusLv(meta.radius);
    }

    // Only some objects have states, AI, collisions or jumps. Their models override these methods.
    public virtual void initState() { }
    public virtual void initAI() { }
    public virtual void initCollision() { }
    public virtual void initCurve() { }

    public virtual void BeforeSimulate()
    {
        beforeSimulate_Move();
        beforeSimulate_State();
    }

    public virtual void beforeSimulate_Move()
    {
        preCoord = coord;
        coord = nextCoord;
    }

    public virtual void Simulate()
    {
        simulate_Position();
        simulate_Rotation();
        simulate_State();
        simulate_Collision();
    }

    public void simulate_Position()
    {
        if (EnableMove && !IsMoving())
        {
            velocity = moveDir * Raised(Speed, attrSpeedBonus);
            velocity.y = 0;
            nextCoord = coord + velocity;
            CollisionUtil.KeepOnMap(this);
        }

        // Move the height gradually toward its target, even during forced movements.
        Fix rest = nextAimY - nextCoord.y;
        nextCoord.y = FixMath.Abs(rest) < LogicConst.g_rawY ? nextAimY : nextCoord.y + LogicConst.g_rawY * (rest < 0 ? -1 : 1);
    }

    /// <summary>
    /// Returns <paramref name="amount"/> increased by <paramref name="bonus"/> percent. A negative bonus can reduce it to 0, but not further.
    /// </summary>
    internal static int Raised(int amount, int bonus) => amount + Math.Max(bonus, -Fix.IR) * amount / Fix.IR;

    /// <inheritdoc cref="Raised(int, int)"/>
    internal static Fix Raised(Fix amount, int bonus) => amount + amount * Math.Max(bonus, -Fix.IR) / Fix.IR;

    public void simulate_Rotation()
    {
        if (moveDir != FixVec3.Zero) FaceMoveDir();
    }

    public void simulate_Collision() => collision?.Simulate();

    public void ResetPos(FixVec3 pos) => coord = nextCoord = pos;

    public void SetCoordXZ(Fix x, Fix z)
    {
        coord.x = x;
        coord.z = z;
    }

    public void SetCoordY(Fix y) => coord.y = y;
    public void SetNextCoordX(Fix x) => nextCoord.x = x;
    public void SetNextCoordY(Fix y) => nextCoord.y = y;
    public void SetNextCoordZ(Fix z) => nextCoord.z = z;

    public void SetNextCoordXZ(Fix x, Fix z)
    {
        nextCoord.x = x;
        nextCoord.z = z;
    }

    public bool IsMove() => velocity != FixVec3.Zero || nextCoord.x != coord.x || nextCoord.z != coord.z;

    public void StartSquash(int duration)
    {
        EnableSquash = true;
        squashDuration = duration;
    }

    public void StopSquash()
    {
        EnableSquash = false;
        squashDuration = 0;
    }

    public virtual void InitTerrain() => RefreshTerrain();

    /// <summary>
    /// Updates <see cref="terrainInfo"/> for the object's next position. If the object is on the ground, also sets the target height to the
    /// height of the ground there.
    /// </summary>
    public void RefreshTerrain()
    {
        terrainInfo.CopyFrom(GameLogic.s_collision.GetPosTerrain(nextCoord.x, nextCoord.z, true));
        if (terrainInfo.grid == null || IsMoving() || HasState(StateType.Fly)) return;

        // Use the bridge's height only if the object's centre is on the bridge.
        nextAimY = GetBridgeState() is { } bridge && bridge.IsOn() ? bridge.body!.heightY : terrainInfo.grid.height_fix;
    }
}
