using QVEngine.LuaType;

namespace Game;

// Handles events that concern roles. Most of them are only logged.
public static partial class EventHandler
{
    private static void AddRoleEvents()
    {
        for (EventMessageType i = EventMessageType.RoleInitComplete; i <= EventMessageType.RoleExitVictory; i++)
        {
            EventMessageType type = i;
            Set(type, data => LogRole(type, data));
        }
        Set(EventMessageType.RoleMoveDirChanged, RoleMoveDirChangedHandler);
        Set(EventMessageType.RoleDamageHP, data => GameLogic.s_match.mode.RoleDamageHPHandler(data!));
        Set(EventMessageType.RoleUseSwim, RoleUseSwimHandler);
        Set(EventMessageType.RoleEnterVictory, RoleEnterVictoryHandler);
    }

    private static void LogRole(EventMessageType type, ObjectDictionary? data)
    {
        if (!GameLog.s_logEnable || !data.TryGetInt(EventKey.RoleID, out int id) || !EventLog.IsOn(type, id)) return;
        Role? role = GameLogic.s_roles.Get(id);
        string? area = AreaOf(type);
        if (area != null)
        {
            BaseConfig? config = data.Get<BaseConfig_Fix>(area)?.config;
            EventLog.Write(type, id, role?.name, $", {area} id: {config?.id}, {area} name: {config?.name}");
        }
        else if (type == EventMessageType.RoleGenerateComplete) EventLog.Write(type, id, role?.name, $", Coord: {role?.model.Coord}");
        else EventLog.Write(type, id, role?.name);
    }

    /// <summary>
    /// Returns the <see cref="EventKey"/> under which events of this type store their map area, for logging. Returns null if they have
    /// none, or if the area is a hole, because holes have no configured id and name.
    /// </summary>
    private static string? AreaOf(EventMessageType type)
    {
        foreach (StateRow row in StateTable.Rows.Values)
        {
            if (row.Begins == type || row.Ends == type) return row.Key == EventKey.Hole ? null : row.Key;
        }
        return null;
    }

    private static void RoleMoveDirChangedHandler(ObjectDictionary? data)
    {
        if (RoleOf(data) is not { } role) return;
        LogRole(EventMessageType.RoleMoveDirChanged, data);
        if (role.model.EnableReceiveLeftJoystickOperation && data.TryGetInt(EventKey.RoleAngle, out int angle)) role.model.Angle = angle;
        role.SendSkillMoved();
    }

    // Lets the role swim. EffectSwimState, which the dive skill applies, removes the tag at its end.
    private static void RoleUseSwimHandler(ObjectDictionary? data)
    {
        RoleOf(data)?.AddTemporaryTag(GameTag.GetTagName(TagType.Swim));
        LogRole(EventMessageType.RoleUseSwim, data);
    }

    private static void RoleEnterVictoryHandler(ObjectDictionary? data)
    {
        RoleOf(data)?.model.CommitStar();
        LogRole(EventMessageType.RoleEnterVictory, data);
    }
}
