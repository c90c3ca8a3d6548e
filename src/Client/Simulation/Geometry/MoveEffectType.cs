namespace Game;

/// <summary>How an object is moved by force.</summary>
public enum MoveEffectType
{
    /// <summary>Along the ground.</summary>
    Shift = 0,

    /// <summary>Through the air.</summary>
    Curve = 1,

    Count = 2,
}
