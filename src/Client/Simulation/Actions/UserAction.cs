using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// A player's command for one logic frame. An action only raises an event; the event's listeners change the battle. Actions are rented from
/// the <see cref="ActionPool"/>.
/// </summary>
public abstract class UserAction(ActionType type)
{
    /// <summary>
    /// The maximum aiming distance, in hundredths of a unit. The number is converted to a <see cref="Fix"/> before it is divided by 100, so
    /// a larger one would overflow.
    /// </summary>
    private const int MaxLength = short.MaxValue;

    public readonly ActionType type = type;
    public int roleID;

    /// <summary>The parameters, in the order in which they are sent.</summary>
    public readonly List<int> param = [];

    /// <summary>The context of the event that the action raises. Cleared when the action is returned to the pool.</summary>
    public readonly ObjectDictionary data = new();

    /// <summary>
    /// Parses an action from the server. Returns null if the action is invalid. Logs only the first invalid action of each role.
    /// </summary>
    public static UserAction? Parse(int step, int uid, FightAction fa)
    {
        if (GameLogic.s_actionPool.GetAction(fa.type) is not { } action)
        {
            Drop(step, uid, fa.type, "there is no such action");
            return null;
        }

        action.roleID = uid;
        action.param.AddRange(fa.@params);
        if (action.FindFault() is not { } fault) return action;
        Drop(step, uid, fa.type, fault);
        GameLogic.s_actionPool.Recovery(action);
        return null;
    }

    internal static void Drop(int step, int uid, ActionType type, string fault)
    {
        if (GameUtil.IsFirstFault((object?)GameLogic.s_roles.Get(uid) ?? Battle.Current))
            GameUtil.LogError($"UserAction.Parse: Frame: {step}, Role id: {uid}, Action: {type} is dropped: {fault} !", GameUtil.CHANNEL_SCENE, true);
    }

    public void Reset()
    {
        param.Clear();
        data.Clear();
    }

    public abstract void ProcessAction();

    /// <summary>
    /// Returns why the action is invalid, or null if it is valid. Overrides may also correct parameters that are out of range.
    /// </summary>
    protected virtual string? FindFault() => null;

    protected string? FindMissing(int count) => param.Count < count ? $"it has {param.Count} numbers instead of {count}" : null;

    protected void LimitDirection(int index)
    {
        int degrees = param[index];
        if (degrees != -1) param[index] = (degrees % 360 + 360) % 360;
    }

    /// <summary>Limits a distance. It is -1 if the skill isn't aimed, and -100 if it is only aimed in a direction.</summary>
    protected void LimitLength(int index) => param[index] = Math.Clamp(param[index], -100, MaxLength);

    protected void Post(EventMessageType type) => GameMain.s_eventManager.Send(type, data);
}
