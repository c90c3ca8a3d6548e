/*
 * Turns tag numbers into text through one fixed array, where an entry's position is its only link
 * to the number.
 */
namespace Game;

/// <summary>The names of tags in the configuration tables, indexed by <see cref="TagType"/>.</summary>
public static class GameTag
{
    /// <summary>
    /// The reserve entries keep later names at their index: "self" is at 20 and "oppsite_move" at
    /// 30.
    /// </summary>
    public static string[] s_aTagNames =
    [
        "role", "summon", "ai", "food", "star", "tool", "hole", "bullet",
        "reserve_8", "reserve_9", "reserve_10", "reserve_11", "reserve_12", "reserve_13", "reserve_14", "reserve_15", "reserve_16", "reserve_17", "reserve_18", "reserve_19",
        "self", "friend", "enemy", "neutral",
        "reserve_24", "reserve_25", "reserve_26", "reserve_27", "reserve_28", "reserve_29",
        "oppsite_move", "destroy_collider", "swim", "climb", "fly",
    ];

    public static string GetTagName(TagType type) => s_aTagNames[(int)type];
    /// <summary>
    /// An index outside 0 to 34 throws.
    /// </summary>
    public static string GetTagNameByIndex(int index) => s_aTagNames[index];
}
