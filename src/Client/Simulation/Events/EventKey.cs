namespace Game;

/// <summary>The keys of the values in an event's context. Most comments give the value's type, followed by its meaning.</summary>
public static class EventKey
{
    /// <summary>int: the id of the role that the event is about.</summary>
    public const string RoleID = "RoleID";
    public const string RoleAttackerID = "RoleAttackerID";
    public const string RoleVictimID = "RoleVictimID";
    /// <summary>int: for the effects of an aura, the id of the role that applied the aura.</summary>
    public const string RoleStateTriggerID = "RoleStateTriggerID";
    /// <summary>int: for the effects of an aura, the id of the role to which the aura is attached.</summary>
    public const string RoleStateTargetID = "RoleStateTargetID";
    /// <summary>int: the new direction of movement in whole degrees.</summary>
    public const string RoleAngle = "RoleAngle";
    /// <summary>
    /// Role: the caster of the running skill. In RoleDamageHP events, this is an int instead: the id of the damaged role.
    /// </summary>
    public const string RoleTrigger = "RoleTrigger";
    /// <summary>Role: the current target of an effect.</summary>
    public const string RoleTarget = "RoleTarget";
    public const string RoleTargetCount = "RoleTargetCount";
    /// <summary>CollisionPart: the side on which the victim was hit.</summary>
    public const string RoleVictimPart = "RoleVictimPart";
    public const string RoleHpNumFrameType = "RoleHpNumFrameType";
    public const string RoleHpBarEffectType = "RoleHpBarEffectType";
    /// <summary>int: damage from the poison zone.</summary>
    public const string RolePoisonReduce = "RolePoisonReduce";
    /// <summary>int: damage from drowning.</summary>
    public const string RoleWaterReduce = "RoleWaterReduce";
    /// <summary>int: lost HP, as a positive number.</summary>
    public const string RoleDamageHP = "RoleDamageHP";
    /// <summary>HurtType: the cause of the damage.</summary>
    public const string RoleHurtType = "RoleHurtType";
    public const string RoleStarPowerDrop = "RoleStarPowerDrop";
    public const string RoleStarCountDrop = "RoleStarCountDrop";

    // In an event's data, these keys hold ints: an item's id in this battle (FoodID, StarID), or the id of its type in the tables
    // (FoodMetaID, StarMetaID).
    public const string FoodID = "FoodID";
    public const string FoodMetaID = "FoodMetaID";
    public const string StarID = "StarID";
    public const string StarMetaID = "StarMetaID";

    // The map area that the event concerns, such as the one that a role has entered. Each kind of area has its own key.
    public const string Water = "Water";
    public const string Bridge = "Bridge";
    public const string Hole = "Hole";
    public const string Grass = "Grass";
    public const string Climb = "Climb";
    public const string Dive = "Dive";
    public const string Victory = "Victory";

    /// <summary>int: the type of the action that the local player wants to perform, such as using a skill.</summary>
    public const string ActionType = "ActionType";

    /// <summary>int: the id of a global skill.</summary>
    public const string GlobalID = "GlobalID";
    /// <summary>List of int: the ids of the global skills that the event can trigger.</summary>
    public const string GlobalIDs = "GlobalIDs";
    /// <summary>int: the id of a passive skill.</summary>
    public const string PassiveID = "PassiveID";
    /// <summary>int: the id of an active skill, which players use with a button.</summary>
    public const string SkillID = "SkillID";

    public const string SkillPos = "SkillPos";
    public const string SkillOpJSType = "SkillOpJSType";
    /// <summary>
    /// int: the direction in which the skill is aimed, in whole degrees, or -1 if it isn't aimed. Events of the skill buttons contain the
    /// direction on the screen, all other events the direction on the map.
    /// </summary>
    public const string SkillDir = "SkillDir";
    /// <summary>
    /// int: the distance at which the skill is aimed, in hundredths of a unit. -1 if the skill isn't aimed, -100 if it is only aimed in a
    /// direction.
    /// </summary>
    public const string SkillDirLen = "SkillDirLen";
    /// <summary>FixVec3: the skill's target position.</summary>
    public const string SkillFixedPos = "SkillFixedPos";
    /// <summary>int: the role's new direction in whole degrees. Only set if the role turned to use the skill.</summary>
    public const string SkillActualDir = "SkillActualDir";
    public const string SkillDestroyCount = "SkillDestroyCount";
    /// <summary>bool: whether the hit came from behind.</summary>
    public const string SkillHitIsBack = "SkillHitIsBack";
    /// <summary>int: the number of logic frames for which the skill button was held.</summary>
    public const string SkillHoldTime = "SkillHoldTime";
    public const string SkillProcess = "SkillProcess";
    /// <summary>Bullet: the bullet whose effect is being applied.</summary>
    public const string SkillBullet = "SkillBullet";

    // The event that started the running skill, and the skill's Trigger and ActionSequence.
    public const string ContextEventID = "ContextEventID";
    public const string ContextEventName = "ContextEventName";
    public const string ContextTrigger = "ContextTrigger";
    public const string ContextSequence = "ContextSequence";

    // Passed to scripts when the local player has died and will respawn.
    public const string C2L_RoleID = "roleID";
    public const string C2L_RoleDeadReason = "reason";
}
