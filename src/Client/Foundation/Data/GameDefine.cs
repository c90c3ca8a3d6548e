/*
 * Sorts skill types and stop conditions into yes/no groups through stateless pattern tests, where
 * a value that isn't listed gives false, so a new enum member joins a group only if it is added
 * here.
 */
namespace Game;

public static class GameDefine
{
    /// <summary>Returns whether players trigger skills of this type themselves. Passive and global skills work automatically.</summary>
    public static bool IsActiveSkill(SkillType type) =>
        type is SkillType.Attack or SkillType.Skill or SkillType.Charge or SkillType.Tool;

    public static bool CollisionColliderComplete(StopConditionType type) =>
        type is StopConditionType.Col_ColliderOrEnemy or StopConditionType.Col_Collider;

    public static bool CollisionColliderChangeTanDir(StopConditionType type) => type is StopConditionType.Col_ColliderChangedTan;

    public static bool CollisionColliderChangeMirrorDir(StopConditionType type) =>
        type is StopConditionType.Col_ColliderChangedMirror or StopConditionType.Col_ColliderChangedMirrorOrEnemy;

    /// <summary>
    /// Overlaps the obstacle tests: Col_ColliderOrEnemy also passes CollisionColliderComplete, and
    /// Col_ColliderChangedMirrorOrEnemy also passes CollisionColliderChangeMirrorDir.
    /// </summary>
    public static bool CollisionEnemyComplete(StopConditionType type) =>
        type is StopConditionType.Col_ColliderOrEnemy or StopConditionType.Col_Enemy or StopConditionType.Col_ColliderChangedMirrorOrEnemy;
}
