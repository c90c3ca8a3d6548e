namespace Game;

/// <summary>
/// An ability or property of an object, which states and effects can switch on and off. The gate is open while the object has the ability or
/// property.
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
