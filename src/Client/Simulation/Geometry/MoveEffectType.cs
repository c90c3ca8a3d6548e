namespace Game;

/// <summary>The kinds of forced movement, such as dashes, knockbacks and jumps.</summary>
public enum MoveEffectType
{
    /// <summary>Movement along the ground.</summary>
    Shift = 0,

    /// <summary>Movement through the air.</summary>
    Curve = 1,

    Count = 2,
}
