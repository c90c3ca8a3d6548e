using System;

namespace Game;

// The object's gates: abilities and properties that can be switched on and off. Several effects can close the same gate, so each gate is a
// counter. Closing the gate subtracts 1, and opening it adds 1. The gate is closed while the counter is negative. Every effect must undo
// its own change exactly once.
public partial class WorldObjectModel
{
    private static readonly int[] s_gatesAtRest = GatesAtRest();
    private readonly int[] _gates = [.. s_gatesAtRest];

    /// <summary>Whether the role has enough star power for a whole star, which it can deliver to its base.</summary>
    public bool EnableStarSkill { get; set; }

    /// <summary>
    /// The object damages obstacles that it touches if their firmness is between 1 and this value. -1 means that it damages none.
    /// </summary>
    public int EnableDestroyCollider { get; set; } = -1;

    public bool EnableMove { get => IsOpen(Gate.Move); set => Open(Gate.Move, value); }
    public int EnableMoveCount => _gates[(int)Gate.Move];

    public bool EnableRotation { get => IsOpen(Gate.Rotation); set => Open(Gate.Rotation, value); }
    public int EnableRotationCount => _gates[(int)Gate.Rotation];

    /// <summary>Whether the object can only turn gradually. If not, it turns immediately.</summary>
    public bool EnableRotationSensitivity { get => IsOpen(Gate.RotationSensitivity); set => Open(Gate.RotationSensitivity, value); }
    public int EnableRotationSensitivityCount => _gates[(int)Gate.RotationSensitivity];

    /// <summary>Whether the object reacts to movement input.</summary>
    public bool EnableReceiveLeftJoystickOperation { get => IsOpen(Gate.Joystick); set => Open(Gate.Joystick, value); }
    public int EnableReceiveLeftJoystickOperationCount => _gates[(int)Gate.Joystick];

    public bool EnableResetAngle { get => IsOpen(Gate.ResetAngle); set => Open(Gate.ResetAngle, value); }
    public int EnableResetAngleCount => _gates[(int)Gate.ResetAngle];

    /// <summary>Has no effect on the simulation. Scripts can use it for their own purposes.</summary>
    public bool EnableGravity { get => IsOpen(Gate.Gravity); set => Open(Gate.Gravity, value); }
    public int EnableGravityCount => _gates[(int)Gate.Gravity];

    /// <summary>Whether the item can be picked up.</summary>
    public bool EnableCollect { get => IsOpen(Gate.Collect); set => Open(Gate.Collect, value); }
    public int EnableCollectCount => _gates[(int)Gate.Collect];

    public bool EnableFood { get => IsOpen(Gate.Food); set => Open(Gate.Food, value); }
    public int EnableFoodCount => _gates[(int)Gate.Food];

    public bool EnableStar { get => IsOpen(Gate.Star); set => Open(Gate.Star, value); }
    public int EnableStarCount => _gates[(int)Gate.Star];

    public bool EnableTool { get => IsOpen(Gate.Tool); set => Open(Gate.Tool, value); }
    public int EnableToolCount => _gates[(int)Gate.Tool];

    /// <summary>Whether the object can die now. If false, its death is postponed.</summary>
    public bool EnableDead { get => IsOpen(Gate.Dead); set => Open(Gate.Dead, value); }
    public int EnableDeadCount => _gates[(int)Gate.Dead];

    public bool EnableSkill { get => IsOpen(Gate.Skill); set => Open(Gate.Skill, value); }
    public int EnableSkillCount => _gates[(int)Gate.Skill];

    /// <summary>Whether the object is immune to the skills of others.</summary>
    public bool EnableUnEffect { get => IsOpen(Gate.UnEffect); set => Open(Gate.UnEffect, value); }
    public int EnableUnEffectCount => _gates[(int)Gate.UnEffect];

    /// <summary>If true, the object is immune to the skills of others, and its own skills can't be interrupted.</summary>
    public bool EnableInvincible { get => IsOpen(Gate.Invincible); set => Open(Gate.Invincible, value); }
    public int EnableInvincibleCount => _gates[(int)Gate.Invincible];

    /// <summary>If true, hits can't interrupt the object's skills.</summary>
    public bool EnableNoInterrupt { get => IsOpen(Gate.NoInterrupt); set => Open(Gate.NoInterrupt, value); }
    public int EnableNoInterruptCount => _gates[(int)Gate.NoInterrupt];

    /// <summary>Whether the object flattens grass.</summary>
    public bool EnableSquash { get => IsOpen(Gate.Squash); set => Open(Gate.Squash, value); }
    public int EnableSquashCount => _gates[(int)Gate.Squash];

    /// <summary>
    /// Normally, only moving objects are checked for collisions. If this is true, an object that stands still is also checked, but only
    /// once: the check sets this to false.
    /// </summary>
    public bool EnableForceCollision { get => IsOpen(Gate.ForceCollision); set => Open(Gate.ForceCollision, value); }
    public int EnableForceCollisionCount => _gates[(int)Gate.ForceCollision];

    /// <summary>Whether the movement input is reversed.</summary>
    public bool EnableOppsiteMove { get => IsOpen(Gate.OppsiteMove); set => Open(Gate.OppsiteMove, value); }
    public int EnableOppsiteMoveCount => _gates[(int)Gate.OppsiteMove];

    public bool EnableClimb { get => IsOpen(Gate.Climb); set => Open(Gate.Climb, value); }
    public int EnableClimbCount => _gates[(int)Gate.Climb];

    public bool EnableSwim { get => IsOpen(Gate.Swim); set => Open(Gate.Swim, value); }
    public int EnableSwimCount => _gates[(int)Gate.Swim];

    /// <summary>Has no effect on the simulation. Scripts can use it for their own purposes.</summary>
    public bool EnableFly { get => IsOpen(Gate.Fly); set => Open(Gate.Fly, value); }
    public int EnableFlyCount => _gates[(int)Gate.Fly];

    private bool IsOpen(Gate gate) => _gates[(int)gate] >= 0;

    private void Open(Gate gate, bool value)
    {
        _gates[(int)gate] += value ? 1 : -1;
        if (gate == Gate.Move && !value) velocity = FixVec3.Zero;
    }

    /// <summary>
    /// Switches gates to the opposite of their default value. If <paramref name="isHeld"/> is false, undoes one such call. For example,
    /// <c>Hold(true, Gate.Move)</c> prevents the object from moving, and <c>Hold(true, Gate.Invincible)</c> makes it invincible.
    /// </summary>
    internal void Hold(bool isHeld, params ReadOnlySpan<Gate> gates)
    {
        foreach (Gate gate in gates) Open(gate, isHeld == s_gatesAtRest[(int)gate] < 0);
    }

    private static int[] GatesAtRest()
    {
        int[] gates = new int[(int)Gate.Count];
        gates.AsSpan((int)Gate.RotationSensitivity).Fill(-1);
        return gates;
    }

    private void InitGates()
    {
        Array.Copy(s_gatesAtRest, _gates, (int)Gate.Climb);
        EnableDestroyCollider = -1;
    }
}
