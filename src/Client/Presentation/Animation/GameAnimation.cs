/*
 * Keeps one table of names per enum, in which an enum member's numeric value is the index of its
 * name. The getters and setters read and replace single entries, either by enum member or by plain
 * index. IDs converts a whole table into an array of the same order, so the same index also finds
 * the id. Such an array is a snapshot: a name set later reaches it only when the conversion runs
 * again.
 */
using System;

namespace Game;

/// <summary>
/// The names of the animation states and parameters that the game uses. Scripts may change them. Changes take effect in the next battle.
/// </summary>
public static class GameAnimation
{
    /// <summary>
    /// Enum.GetNames sorts by value, so index and value agree only while the enum counts up from 0
    /// without gaps: Death_01 is 7 and finds entry 7. The array is readonly, but its entries can be
    /// replaced.
    /// </summary>
    public static readonly string[] s_animRoleCommonNames = Enum.GetNames<RoleAnimCommonType>();
    /// <summary>
    /// Indices aren't interchangeable between tables: Jump_03 is 0 here, but 25 among the common
    /// animations.
    /// </summary>
    public static readonly string[] s_animRoleTriggerNames = Enum.GetNames<RoleAnimTriggerType>();
    public static readonly string[] s_animRoleBoolNames = Enum.GetNames<RoleAnimBoolType>();
    public static readonly string[] s_animRoleIntegerNames = Enum.GetNames<RoleAnimIntegerType>();
    public static readonly string[] s_animBulletCommonNames = Enum.GetNames<BulletAnimCommonType>();
    /// <summary>
    /// Written out because these names differ from the enum's members. The order must follow
    /// StarAnimCommonType: Born is 1 and finds "Star_Born".
    /// </summary>
    public static readonly string[] s_animStarCommonNames = ["Star_Idle", "Star_Born", "Star_Miss", "Star_Death"];
    public static readonly string[] s_animTopStarCommonNames = ["EF_CH_Star_Top_Die"];

    public static string GetAnimRoleCommonName(RoleAnimCommonType type) => s_animRoleCommonNames[(int)type];
    /// <summary>
    /// Replaces only the string. Ids converted earlier still refer to the old name.
    /// </summary>
    public static void SetAnimRoleCommonName(RoleAnimCommonType type, string name) => s_animRoleCommonNames[(int)type] = name;
    /// <summary>
    /// An index below 0 or past the table's end throws an IndexOutOfRangeException.
    /// </summary>
    public static string GetAnimRoleCommonNameByIndex(int index) => s_animRoleCommonNames[index];

    public static string GetAnimRoleTriggerName(RoleAnimTriggerType type) => s_animRoleTriggerNames[(int)type];
    public static void SetAnimRoleTriggerName(RoleAnimTriggerType type, string name) => s_animRoleTriggerNames[(int)type] = name;
    public static string GetAnimRoleTriggerNameByIndex(int index) => s_animRoleTriggerNames[index];

    public static string GetAnimRoleBoolName(RoleAnimBoolType type) => s_animRoleBoolNames[(int)type];
    public static void SetAnimRoleBoolName(RoleAnimBoolType type, string name) => s_animRoleBoolNames[(int)type] = name;
    public static string GetAnimRoleBoolNameByIndex(int index) => s_animRoleBoolNames[index];

    public static string GetAnimRoleIntegerName(RoleAnimIntegerType type) => s_animRoleIntegerNames[(int)type];
    public static void SetAnimRoleIntegerName(RoleAnimIntegerType type, string name) => s_animRoleIntegerNames[(int)type] = name;
    public static string GetAnimRoleIntegerNameByIndex(int index) => s_animRoleIntegerNames[index];

    public static string GetAnimBulletCommonName(BulletAnimCommonType type) => s_animBulletCommonNames[(int)type];
    public static void SetAnimBulletCommonName(BulletAnimCommonType type, string name) => s_animBulletCommonNames[(int)type] = name;
    public static string GetAnimBulletCommonNameByIndex(int index) => s_animBulletCommonNames[index];

    public static string GetAnimStarCommonName(StarAnimCommonType type) => s_animStarCommonNames[(int)type];
    public static void SetAnimStarCommonName(StarAnimCommonType type, string name) => s_animStarCommonNames[(int)type] = name;
    public static string GetAnimStarCommonNameByIndex(int index) => s_animStarCommonNames[index];

    public static string GetAnimTopStarCommonName(TopStarAnimCommonType type) => s_animTopStarCommonNames[(int)type];
    public static void SetAnimTopStarCommonName(TopStarAnimCommonType type, string name) => s_animTopStarCommonNames[(int)type] = name;
    public static string GetAnimTopStarCommonNameByIndex(int index) => s_animTopStarCommonNames[index];

    /// <summary>Converts the names of states or parameters to the ids that animators use.</summary>
    internal static int[] IDs(string[] names) => Array.ConvertAll(names, Zorva.Engine.Animator.Id);
}
