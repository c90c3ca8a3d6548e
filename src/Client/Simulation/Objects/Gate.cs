namespace Game;

/// <summary>
/// Something that an object can do, or that can happen to it. Each gate is either open (allowed) or closed, and states and effects can
/// change that.
/// </summary>
internal enum Gate
{
    // Open by default.
    Move,
    Rotation,
    Joystick,
    ResetAngle,
    Food,
    Star,
    Tool,
    Dead,
    Skill,

    // Closed by default.
    RotationSensitivity,
    Gravity,
    Collect,
    UnEffect,
    Invincible,
    NoInterrupt,
    Squash,
    ForceCollision,
    OppsiteMove,

    // Closed by default. Passive skills open them for the whole battle, so a role's respawn doesn't reset them.
    Climb,
    Swim,
    Fly,

    Count,
}
