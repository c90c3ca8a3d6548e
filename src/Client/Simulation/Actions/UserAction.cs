using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// A command of one player for one frame. It changes nothing itself: it posts the event whose listeners do the work.
/// All of them are lent by the <see cref="ActionPool"/>.
/// </summary>
public abstract class UserAction(ActionType type)
{
    /// <summary>What a length can be, in hundredths, to fit into a <see cref="Fix"/>.</summary>
    private const int LongestLength = short.MaxValue;

    public readonly ActionType type = type;
    public int roleID;

    /// <summary>The numbers that go with it, in the order of the wire.</summary>
    public readonly List<int> param = [];

    /// <summary>The context of its event; empty again when the action goes back.</summary>
    public readonly ObjectDictionary data = new();

    /// <summary>An action as the server sent it. One that can't be carried out is dropped, with an error line for the first of each role.</summary>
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

    /// <summary>Says what keeps a received action from being carried out, and brings its numbers into their ranges.</summary>
    protected virtual string? FindFault() => null;

    protected string? FindMissing(int count) => param.Count < count ? $"it has {param.Count} numbers instead of {count}" : null;

    protected void LimitDirection(int index)
    {
        int degrees = param[index];
        if (degrees != -1) param[index] = (degrees % 360 + 360) % 360;
    }

    protected void LimitLength(int index) => param[index] = Math.Clamp(param[index], -1, LongestLength);

    protected void Post(EventMessageType type) => GameMain.s_eventManager.Send(type, data);
}
