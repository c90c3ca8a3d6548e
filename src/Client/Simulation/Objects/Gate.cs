namespace Game;

/// <summary>
/// An ability or property of an object, which states and effects can switch on and off. The gate is open while the object has the ability or
/// property.
/// </summary>
internal enum Gate
{
    // The following gates are open by default: objects can move, use skills, die and so on.
    Move,
    Rotation,
    Joystick,
    ResetAngle,
    Food,
    Star,
    Tool,
    Dead,
    Skill,

    // The following gates are closed by default. For example, objects aren't invincible.
    RotationSensitivity,
    Gravity,
    Collect,
    UnEffect,
    Invincible,
    NoInterrupt,
    Squash,
    ForceCollision,
    OppsiteMove,

    // The following gates are also closed by default. If a passive skill opens one, it stays open for the whole battle, even if the role
    // respawns.
    Climb,
    Swim,
    Fly,

    Count,
}
