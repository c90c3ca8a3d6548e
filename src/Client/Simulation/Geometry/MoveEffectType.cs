namespace Game;

/// <summary>The path of a forced movement or a bullet.</summary>
public enum MoveEffectType
{
    /// <summary>A straight line, for example for a dash or a knockback.</summary>
    Shift = 0,

    /// <summary>An arc through the air, for example for a jump or a throw.</summary>
    Curve = 1,

    Count = 2,
}
