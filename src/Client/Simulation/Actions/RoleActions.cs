using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>Moves the role. Parameter: the direction in whole degrees, or -1 to stand still.</summary>
public sealed class MoveAction() : UserAction(ActionType.Move)
{
    protected override string? FindFault()
    {
        if (FindMissing(1) is { } fault) return fault;
        LimitDirection(0);
        return null;
    }

    public override void ProcessAction()
    {
        if (GameLogic.s_roles.Get(roleID)?.model.EnableReceiveLeftJoystickOperation != true) return;
        data.SetInt(EventKey.RoleID, roleID);
        data.SetInt(EventKey.RoleAngle, param[0]);
        Post(EventMessageType.RoleMoveDirChanged);
    }
}

/// <summary>A request to level up. It has no effect, because roles can't level up in battles.</summary>
public sealed class LevelUpAction() : UserAction(ActionType.LevelUp)
{
    public override void ProcessAction() => data.SetInt(EventKey.RoleID, roleID);
}

public sealed class ReviveAction() : UserAction(ActionType.Revive)
{
    public override void ProcessAction()
    {
        data.SetInt(EventKey.RoleID, roleID);
        Post(EventMessageType.RoleStartRevive);
    }
}

/// <summary>Makes the role climb. Parameter: the id of the climb point.</summary>
public sealed class ClimbAction() : UserAction(ActionType.Climb)
{
    protected override string? FindFault() =>
        FindMissing(1) ?? (GameMain.s_gameConfig.GetClimbByID(param[0]) == null ? $"the map has no climb point {param[0]}" : null);

    public override void ProcessAction()
    {
        data.SetInt(EventKey.RoleID, roleID);
        data[EventKey.Climb] = GameMain.s_gameConfig.GetClimbByID(param[0]);
        Post(EventMessageType.RoleUseClimb);
        GameDataCollect.AddClimb(roleID);
    }
}

/// <summary>Makes the role dive into water. Parameter: the id of the dive point.</summary>
public sealed class DiveAction() : UserAction(ActionType.Dive)
{
    protected override string? FindFault() =>
        FindMissing(1) ?? (GameMain.s_gameConfig.GetDiveByID(param[0]) == null ? $"the map has no dive point {param[0]}" : null);

    public override void ProcessAction()
    {
        data.SetInt(EventKey.RoleID, roleID);
        data[EventKey.Dive] = GameMain.s_gameConfig.GetDiveByID(param[0]);
        Post(EventMessageType.RoleUseSwim);
        GameDataCollect.AddDive(roleID);
    }
}
