namespace Game;

/// <summary>What an object can do, or what can happen to it.</summary>
internal enum Gate
{
    // Open (allowed) by default.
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

    // Also closed by default, but not reset when a role respawns, as passive skills open them for the whole battle.
    Climb,
    Swim,
    Fly,

    Count,
}
