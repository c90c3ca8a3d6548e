using System;
using com.quorvanel.zorva.protocol.game;

namespace Game;

/// <summary>Creates the local player's actions. The methods return null for actions that aren't implemented.</summary>
public static class ActionFactory
{
    /// <param name="deg">The direction in whole degrees, or -1 to stand still.</param>
    public static UserAction? CreateMoveAction(int roleID, int deg) => Create(ActionType.Move, roleID, deg);
    public static UserAction? CreateLevelUpAction(int roleID) => Create(ActionType.LevelUp, roleID);
    public static UserAction? CreateReviveAction(int roleID) => Create(ActionType.Revive, roleID);
    public static UserAction? CreateClimbAction(int roleID, int ccID) => Create(ActionType.Climb, roleID, ccID);
    public static UserAction? CreateDiveAction(int roleID, int dcID) => Create(ActionType.Dive, roleID, dcID);

    // These four methods only differ in name. The action type determines the skill's slot and the operation: start, aim, use or cancel.
    public static UserAction? CreateSkillStartAction(ActionType type, int roleID, SkillOpJoystickType soType, int dir, int len, int holdTime) =>
        Create(type, roleID, (int)soType, dir, len, holdTime);

    public static UserAction? CreateSkillProcessAction(ActionType type, int roleID, SkillOpJoystickType soType, int dir, int len, int holdTime) =>
        Create(type, roleID, (int)soType, dir, len, holdTime);

    public static UserAction? CreateSkillUseAction(ActionType type, int roleID, SkillOpJoystickType soType, int dir, int len, int holdTime) =>
        Create(type, roleID, (int)soType, dir, len, holdTime);

    public static UserAction? CreateSkillCancelAction(ActionType type, int roleID, SkillOpJoystickType soType, int dir, int len, int holdTime) =>
        Create(type, roleID, (int)soType, dir, len, holdTime);

    private static UserAction? Create(ActionType type, int roleID, params ReadOnlySpan<int> numbers)
    {
        if (GameLogic.s_actionPool.GetAction(type) is not { } action) return null;
        action.roleID = roleID;
        foreach (int number in numbers) action.param.Add(number);
        return action;
    }
}
