namespace Game;

/// <summary>The keys of what goes with an event, and what lies under them.</summary>
public static class EventKey
{
    /// <summary>int: the role that the event is about.</summary>
    public const string RoleID = "RoleID";
    public const string RoleAttackerID = "RoleAttackerID";
    public const string RoleVictimID = "RoleVictimID";
    /// <summary>int: who put an aura on the role, while it lasts.</summary>
    public const string RoleStateTriggerID = "RoleStateTriggerID";
    /// <summary>int: who carries that aura.</summary>
    public const string RoleStateTargetID = "RoleStateTargetID";
    /// <summary>int: the new direction of movement in whole degrees.</summary>
    public const string RoleAngle = "RoleAngle";
    /// <summary>Role: whose skill runs. When a role loses hit points, the int of that role instead.</summary>
    public const string RoleTrigger = "RoleTrigger";
    /// <summary>Role: the target that an effect is being applied to.</summary>
    public const string RoleTarget = "RoleTarget";
    public const string RoleTargetCount = "RoleTargetCount";
    /// <summary>CollisionPart: where the victim was hit.</summary>
    public const string RoleVictimPart = "RoleVictimPart";
    public const string RoleHpNumFrameType = "RoleHpNumFrameType";
    public const string RoleHpBarEffectType = "RoleHpBarEffectType";
    /// <summary>int: hit points that the poison zone takes.</summary>
    public const string RolePoisonReduce = "RolePoisonReduce";
    /// <summary>int: hit points that drowning takes.</summary>
    public const string RoleWaterReduce = "RoleWaterReduce";
    /// <summary>int: lost hit points, as a positive number.</summary>
    public const string RoleDamageHP = "RoleDamageHP";
    /// <summary>HurtType: why they were lost.</summary>
    public const string RoleHurtType = "RoleHurtType";
    public const string RoleStarPowerDrop = "RoleStarPowerDrop";
    public const string RoleStarCountDrop = "RoleStarCountDrop";

    // Items: the int of the one in the battle, and of its row in the tables.
    public const string FoodID = "FoodID";
    public const string FoodMetaID = "FoodMetaID";
    public const string StarID = "StarID";
    public const string StarMetaID = "StarMetaID";

    // The area of the map that the role enters or leaves.
    public const string Water = "Water";
    public const string Bridge = "Bridge";
    public const string Hole = "Hole";
    public const string Grass = "Grass";
    public const string Climb = "Climb";
    public const string Dive = "Dive";
    public const string Victory = "Victory";

    /// <summary>int: the kind of player action to send.</summary>
    public const string ActionType = "ActionType";

    // Rows of the skill tables.
    public const string GlobalID = "GlobalID";
    /// <summary>List of int: the global skills that the event may start.</summary>
    public const string GlobalIDs = "GlobalIDs";
    public const string PassiveID = "PassiveID";
    public const string SkillID = "SkillID";

    public const string SkillPos = "SkillPos";
    public const string SkillOpJSType = "SkillOpJSType";
    /// <summary>int: where the player aims, in whole degrees, or -1. Turned with the camera while the button is held.</summary>
    public const string SkillDir = "SkillDir";
    /// <summary>int: how far the player aims, in hundredths, or -1.</summary>
    public const string SkillDirLen = "SkillDirLen";
    /// <summary>FixVec3: the place that the skill goes to.</summary>
    public const string SkillFixedPos = "SkillFixedPos";
    /// <summary>int: the direction that the skill takes, in whole degrees.</summary>
    public const string SkillActualDir = "SkillActualDir";
    public const string SkillDestroyCount = "SkillDestroyCount";
    /// <summary>bool: the hit came from behind.</summary>
    public const string SkillHitIsBack = "SkillHitIsBack";
    /// <summary>int: for how many logic frames the button was held.</summary>
    public const string SkillHoldTime = "SkillHoldTime";
    public const string SkillProcess = "SkillProcess";
    /// <summary>Bullet: whose effect is being applied.</summary>
    public const string SkillBullet = "SkillBullet";

    // The running trigger.
    public const string ContextEventID = "ContextEventID";
    public const string ContextEventName = "ContextEventName";
    public const string ContextTrigger = "ContextTrigger";
    public const string ContextSequence = "ContextSequence";

    // Handed to the scripts when a role may be revived.
    public const string C2L_RoleID = "roleID";
    public const string C2L_RoleDeadReason = "reason";
}
