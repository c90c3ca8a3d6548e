namespace Game;

/// <summary>What an object may do, or what others may do to it.</summary>
internal enum Gate
{
    // Open by themselves.
    Move,
    Rotation,
    Joystick,
    ResetAngle,
    Food,
    Star,
    Tool,
    Dead,
    Skill,

    // Closed by themselves.
    RotationSensitivity,
    Gravity,
    Collect,
    UnEffect,
    Invincible,
    NoInterrupt,
    Squash,
    ForceCollision,
    OppsiteMove,

    // Closed as well. What a role's skills opened here stays open in its next life.
    Climb,
    Swim,
    Fly,

    Count,
}
