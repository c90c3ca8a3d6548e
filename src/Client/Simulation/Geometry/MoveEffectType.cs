namespace Game;

/// <summary>Whether a forced movement or a bullet's flight is straight or an arc.</summary>
public enum MoveEffectType
{
    /// <summary>In a straight line, such as a dash or a knockback.</summary>
    Shift = 0,

    /// <summary>In an arc through the air, such as a jump or a throw.</summary>
    Curve = 1,

    Count = 2,
}
