namespace Game;

/// <summary>The states that objects can be in. Several can be active at the same time, and are simulated in this order.</summary>
public enum StateType
{
    Empty = 0,
    Dead = 1,
    Revive = 2,
    Recovery = 3,
    Scale = 4,
    Catch = 5,
    Poison = 6,
    Fight = 7,
    LockTarget = 8,
    Drowning = 9,
    Star = 10,
    Fly = 11,
    Shift = 12,
    Curve = 13,
    HighLand = 14,
    Water = 15,
    Dive = 16,
    Bridge = 17,
    Hole = 18,
    Grass = 19,
    Climb = 20,
    Victory = 21,
    Count = 22,
}
