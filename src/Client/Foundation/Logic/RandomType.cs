/*
 * Labels each random draw with its purpose. Since replays record these values, renumbering an
 * existing member would change the meaning of recorded draws. The gaps between the groups leave
 * room to add a purpose without moving others.
 */
namespace Game;

/// <summary>What a random number is used for. Replays record it together with the number.</summary>
public enum RandomType
{
    Role_Pos = 0,
    Role_AI = 1,
    Role_Near = 2,
    Role_GetBattleAbility = 3,
    Role_AI_Name_Head = 4,
    Role_AI_Name_Tail = 5,

    RoleModel_Revive = 20,
    RoleModel_DropStar = 21,

    AIBehaviours_DecideWeight = 40,
    AIBehaviours_FindFood = 41,
    AIBehaviours_FindRole = 42,
    AIBehaviours_Attack = 43,

    /// <summary>
    /// The digits at the end of these names aren't the values, which are 60 to 62.
    /// </summary>
    ToolModel_RandomSkillId3 = 60,
    ToolModel_RandomSkillId7 = 61,
    ToolModel_RandomSkillId10 = 62,

    Skill_ActionFavorite_Random = 80,
    Skill_BaseEffect_FilterByPR = 81,
    Skill_HpEffect_CommonAttackHandler = 82,
    Skill_EChaosState_Counter = 90,
    Skill_EChaosState_Angle = 91,

    Collision_HoleAction_CheckOutHole = 100,
    Collision_HoleAction_NextHoleTrip1 = 101,
    Collision_HoleAction_NextHoleTrip2 = 102,

    Math_RandomOrder = 120,

    StarPower_DropPro = 140,
    StarPower_Drop = 141,
    Star_DropID = 142,
    Star_SkillToolID = 150,
}
