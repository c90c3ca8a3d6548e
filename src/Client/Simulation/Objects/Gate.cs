namespace Game;

/// <summary>
/// An ability or property of an object, which states and effects can switch on and off. The gate is open while the object has the ability or
/// property.
/// </summary>
internal enum Gate
{
    // These gates are open by default: objects can move, use skills, die and so on.
    Move,
    Rotation,
    Joystick,
    ResetAngle,
    Food,
    Star,
    Tool,
    Dead,
    Skill,

    // These gates are closed by default: objects aren't invincible, for example.
    RotationSensitivity,
    Gravity,
    Collect,
    UnEffect,
    Invincible,
    NoInterrupt,
    Squash,
    ForceCollision,
    OppsiteMove,

    // These gates are closed by default. Passive skills can open them for the whole battle, so a role's respawn doesn't close them again.
    Climb,
    Swim,
    Fly,

    Count,
}
