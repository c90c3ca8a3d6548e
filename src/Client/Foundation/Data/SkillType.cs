/*
 * Kinds of skill, which GameDefine.IsActiveSkill splits into player-triggered and automatic ones.
 */
namespace Game;

public enum SkillType
{
    Passive = 0,
    Attack = 1,
    Skill = 2,
    Charge = 3,
    Tool = 4,
    Global = 5,
}
