namespace Game;

/// <summary>The predefined tags of objects. Config tables can also contain other tags.</summary>
public enum TagType
{
    Role, Summon, AI, Food, Star, Tool, Hole, Bullet,
    Reserve_8, Reserve_9, Reserve_10, Reserve_11, Reserve_12, Reserve_13, Reserve_14, Reserve_15, Reserve_16, Reserve_17, Reserve_18, Reserve_19,
    Self, Friend, Enemy, Neutral,
    Reserve_24, Reserve_25, Reserve_26, Reserve_27, Reserve_28, Reserve_29,
    OppsiteMove, DestroyCollider, Swim, Climb, Fly,
    Count,
}
