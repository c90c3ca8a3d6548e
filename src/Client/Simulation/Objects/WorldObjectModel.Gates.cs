namespace Game;

// What an object may do. Each of these is a count, open at 0 and above: whatever closes one opens it again once, so that
// several may close it at the same time.
public partial class WorldObjectModel
{
    private int _enableMoveCount;
    private int _enableRotationCount;
    private int _enableRotationSensitivityCount;
    private int _enableReceiveJoystickOperationCount;
    private int _enableResetAngleCount;
    private int _enableGravityCount = -1;
    private int _enableCollectCount = -1;
    private int _enableFoodCount;
    private int _enableStarCount;
    private int _enableToolCount;
    private int _enableDeadCount;
    private int _enableSkillCount;
    private int _enableUnEffectCount = -1;
    private int _enableInvincibleCount = -1;
    private int _enableNoInterruptCount = -1;
    private int _enableSquashCount = -1;
    private int _enableForceCollisionCount = -1;
    private int _enableOppsiteMoveCount = -1;
    private int _enableClimbCount = -1;
    private int _enableSwimCount = -1;
    private int _enableFlyCount = -1;

    /// <summary>The star mode lets it use its star skill.</summary>
    public bool EnableStarSkill { get; set; }

    /// <summary>How hard it hits what can break; -1 not at all.</summary>
    public int EnableDestroyCollider { get; set; } = -1;

    public bool EnableMove
    {
        get => _enableMoveCount >= 0;
        set
        {
            _enableMoveCount += value ? 1 : -1;
            if (!value) velocity = FixVec3.Zero;
        }
    }
    public int EnableMoveCount => _enableMoveCount;

    public bool EnableRotation { get => _enableRotationCount >= 0; set => _enableRotationCount += value ? 1 : -1; }
    public int EnableRotationCount => _enableRotationCount;

    /// <summary>Its turns are limited.</summary>
    public bool EnableRotationSensitivity { get => _enableRotationSensitivityCount >= 0; set => _enableRotationSensitivityCount += value ? 1 : -1; }
    public int EnableRotationSensitivityCount => _enableRotationSensitivityCount;

    /// <summary>It can be steered.</summary>
    public bool EnableReceiveLeftJoystickOperation { get => _enableReceiveJoystickOperationCount >= 0; set => _enableReceiveJoystickOperationCount += value ? 1 : -1; }
    public int EnableReceiveLeftJoystickOperationCount => _enableReceiveJoystickOperationCount;

    public bool EnableResetAngle { get => _enableResetAngleCount >= 0; set => _enableResetAngleCount += value ? 1 : -1; }
    public int EnableResetAngleCount => _enableResetAngleCount;

    /// <summary>For scripts only.</summary>
    public bool EnableGravity { get => _enableGravityCount >= 0; set => _enableGravityCount += value ? 1 : -1; }
    public int EnableGravityCount => _enableGravityCount;

    /// <summary>An item that can be taken.</summary>
    public bool EnableCollect { get => _enableCollectCount >= 0; set => _enableCollectCount += value ? 1 : -1; }
    public int EnableCollectCount => _enableCollectCount;

    public bool EnableFood { get => _enableFoodCount >= 0; set => _enableFoodCount += value ? 1 : -1; }
    public int EnableFoodCount => _enableFoodCount;

    public bool EnableStar { get => _enableStarCount >= 0; set => _enableStarCount += value ? 1 : -1; }
    public int EnableStarCount => _enableStarCount;

    public bool EnableTool { get => _enableToolCount >= 0; set => _enableToolCount += value ? 1 : -1; }
    public int EnableToolCount => _enableToolCount;

    /// <summary>A death that waits may begin.</summary>
    public bool EnableDead { get => _enableDeadCount >= 0; set => _enableDeadCount += value ? 1 : -1; }
    public int EnableDeadCount => _enableDeadCount;

    public bool EnableSkill { get => _enableSkillCount >= 0; set => _enableSkillCount += value ? 1 : -1; }
    public int EnableSkillCount => _enableSkillCount;

    /// <summary>The skills of others pass it by.</summary>
    public bool EnableUnEffect { get => _enableUnEffectCount >= 0; set => _enableUnEffectCount += value ? 1 : -1; }
    public int EnableUnEffectCount => _enableUnEffectCount;

    /// <summary>The skills of others pass it by.</summary>
    public bool EnableInvincible { get => _enableInvincibleCount >= 0; set => _enableInvincibleCount += value ? 1 : -1; }
    public int EnableInvincibleCount => _enableInvincibleCount;

    /// <summary>Hits don't interrupt what it does.</summary>
    public bool EnableNoInterrupt { get => _enableNoInterruptCount >= 0; set => _enableNoInterruptCount += value ? 1 : -1; }
    public int EnableNoInterruptCount => _enableNoInterruptCount;

    /// <summary>It flattens grass.</summary>
    public bool EnableSquash { get => _enableSquashCount >= 0; set => _enableSquashCount += value ? 1 : -1; }
    public int EnableSquashCount => _enableSquashCount;

    /// <summary>Looks once what it touches, even when it stands still.</summary>
    public bool EnableForceCollision { get => _enableForceCollisionCount >= 0; set => _enableForceCollisionCount += value ? 1 : -1; }
    public int EnableForceCollisionCount => _enableForceCollisionCount;

    /// <summary>It goes the other way than it is steered.</summary>
    public bool EnableOppsiteMove { get => _enableOppsiteMoveCount >= 0; set => _enableOppsiteMoveCount += value ? 1 : -1; }
    public int EnableOppsiteMoveCount => _enableOppsiteMoveCount;

    public bool EnableClimb { get => _enableClimbCount >= 0; set => _enableClimbCount += value ? 1 : -1; }
    public int EnableClimbCount => _enableClimbCount;

    public bool EnableSwim { get => _enableSwimCount >= 0; set => _enableSwimCount += value ? 1 : -1; }
    public int EnableSwimCount => _enableSwimCount;

    /// <summary>For scripts only.</summary>
    public bool EnableFly { get => _enableFlyCount >= 0; set => _enableFlyCount += value ? 1 : -1; }
    public int EnableFlyCount => _enableFlyCount;

    /// <summary>All as they are at the start, but for climbing, swimming and flying, which its skills gave it.</summary>
    private void InitGates()
    {
        _enableMoveCount = 0;
        _enableRotationCount = 0;
        _enableReceiveJoystickOperationCount = 0;
        _enableResetAngleCount = 0;
        _enableFoodCount = 0;
        _enableStarCount = 0;
        _enableToolCount = 0;
        _enableDeadCount = 0;
        _enableSkillCount = 0;
        _enableRotationSensitivityCount = -1;
        _enableGravityCount = -1;
        _enableCollectCount = -1;
        _enableUnEffectCount = -1;
        _enableInvincibleCount = -1;
        _enableNoInterruptCount = -1;
        _enableSquashCount = -1;
        _enableForceCollisionCount = -1;
        _enableOppsiteMoveCount = -1;
        EnableDestroyCollider = -1;
    }
}
