using System.Collections.Generic;
using QVEngine.LuaType;
using static Game.EventMessageType;

namespace Game;

// Raises events when the role's states change. To save time, events are disabled until a skill or script waits for them.
public partial class RoleModel
{
    private static ref bool IsEnabled(EventMessageType type) => ref Battle.Current.enabledRoleEvents[(int)type];

    internal override void SendEvent(EventMessageType type, string? key = null, object? area = null)
    {
        if (IsEnabled(type) || EventLog.IsOn(type, owner.id)) Send(type, key, area);
    }

    // Each event gets its own context, because a listener may raise further events, which would overwrite a shared one. Don't use the
    // role's context: some events are only raised for logging, and these must not change the simulation's data.
    private void Send(EventMessageType type, string? key = null, object? area = null)
    {
        Nesting<ObjectDictionary> contexts = Battle.Current.roleEventContexts;
        ObjectDictionary cxt = contexts.Begin();
        try
        {
            cxt.Clear();
            cxt.SetInt(EventKey.RoleID, owner.id);
            if (key != null) cxt[key] = area;
            GameMain.s_eventManager.Send(type, cxt);
        }
        finally
        {
            contexts.End();
        }
    }

    /// <summary>Enables an event. Called for every event that a skill waits for.</summary>
    public static void EnableStateMsg(int eventID)
    {
        if ((uint)eventID < (uint)Count) IsEnabled((EventMessageType)eventID) = true;
    }

    // These two methods are only called by scripts.
    public static void InitStateMsgs() { }
    public static void ClearStateMsgs() => Battle.Current.enabledRoleEvents = NewSwitches();

    internal static bool[] NewSwitches()
    {
        bool[] enabled = new bool[(int)Count];
        // The game never raises these two events, but modders' scripts may, and may first check whether they are enabled.
        enabled[(int)RoleStartStar] = enabled[(int)RoleEndStar] = true;
        foreach (StateRow row in StateTable.Rows.Values)
        {
            if (row.IsAlwaysSent) enabled[(int)row.Begins!] = enabled[(int)row.Ends!] = true;
        }
        return enabled;
    }

    /// <summary>
    /// Warns about scripts that listen for a disabled event, once for each event. Only called in development mode, after the first logic
    /// frame, when scripts have had the opportunity to enable events.
    /// </summary>
    internal static void ReportDisabledEvents()
    {
        foreach (StateRow row in StateTable.Rows.Values)
        {
            Report(row.Begins);
            Report(row.Ends);
        }
        Report(RolePoisoning);

        static void Report(EventMessageType? message)
        {
            if (message is not { } type || IsEnabled(type) || !GameMain.s_eventManager.mapListeners.TryGetValue((int)type, out List<EventListener?>? listeners)) return;
            bool isHeard = listeners.Exists(listener => listener != null && listener.eventCB != EventHandler.s_aEventMessageFunc[(int)type]);
            if (!isHeard || !GameUtil.IsFirstFault(listeners)) return;
            GameUtil.LogWarning($"A script listens for {type}, but nothing has enabled this event. Set Game.RoleModel.s_Enable_{type.ToString()["Role".Length..]} = true while your script is loading.",
                GameUtil.CHANNEL_LUA, true);
        }
    }

    // Whether each event is enabled. Scripts use these names, which consist of "s_Enable_" and the event's name without "Role".
    public static ref bool s_Enable_StartDead => ref IsEnabled(RoleStartDead);
    public static ref bool s_Enable_EndDead => ref IsEnabled(RoleEndDead);
    public static ref bool s_Enable_StartRevive => ref IsEnabled(RoleStartRevive);
    public static ref bool s_Enable_EndRevive => ref IsEnabled(RoleEndRevive);
    public static ref bool s_Enable_StartScale => ref IsEnabled(RoleStartScale);
    public static ref bool s_Enable_EndScale => ref IsEnabled(RoleEndScale);
    public static ref bool s_Enable_StartCatch => ref IsEnabled(RoleStartCatch);
    public static ref bool s_Enable_EndCatch => ref IsEnabled(RoleEndCatch);
    public static ref bool s_Enable_StartPoison => ref IsEnabled(RoleStartPoison);
    public static ref bool s_Enable_Poisoning => ref IsEnabled(RolePoisoning);
    public static ref bool s_Enable_EndPoison => ref IsEnabled(RoleEndPoison);
    public static ref bool s_Enable_EnterFight => ref IsEnabled(RoleEnterFight);
    public static ref bool s_Enable_ExitFight => ref IsEnabled(RoleExitFight);
    public static ref bool s_Enable_StartLockTarget => ref IsEnabled(RoleStartLockTarget);
    public static ref bool s_Enable_EndLockTarget => ref IsEnabled(RoleEndLockTarget);
    public static ref bool s_Enable_StartDrowning => ref IsEnabled(RoleStartDrowning);
    public static ref bool s_Enable_EndDrowning => ref IsEnabled(RoleEndDrowning);
    public static ref bool s_Enable_StartStar => ref IsEnabled(RoleStartStar);
    public static ref bool s_Enable_EndStar => ref IsEnabled(RoleEndStar);
    public static ref bool s_Enable_StartFly => ref IsEnabled(RoleStartFly);
    public static ref bool s_Enable_EndFly => ref IsEnabled(RoleEndFly);
    public static ref bool s_Enable_StartShift => ref IsEnabled(RoleStartShift);
    public static ref bool s_Enable_EndShift => ref IsEnabled(RoleEndShift);
    public static ref bool s_Enable_StartCurve => ref IsEnabled(RoleStartCurve);
    public static ref bool s_Enable_EndCurve => ref IsEnabled(RoleEndCurve);
    public static ref bool s_Enable_EnterHighLand => ref IsEnabled(RoleEnterHighLand);
    public static ref bool s_Enable_ExitHighLand => ref IsEnabled(RoleExitHighLand);
    public static ref bool s_Enable_EnterWater => ref IsEnabled(RoleEnterWater);
    public static ref bool s_Enable_ExitWater => ref IsEnabled(RoleExitWater);
    public static ref bool s_Enable_EnterDive => ref IsEnabled(RoleEnterDive);
    public static ref bool s_Enable_ExitDive => ref IsEnabled(RoleExitDive);
    public static ref bool s_Enable_EnterBridge => ref IsEnabled(RoleEnterBridge);
    public static ref bool s_Enable_ExitBridge => ref IsEnabled(RoleExitBridge);
    public static ref bool s_Enable_EnterHole => ref IsEnabled(RoleEnterHole);
    public static ref bool s_Enable_ExitHole => ref IsEnabled(RoleExitHole);
    public static ref bool s_Enable_EnterGrass => ref IsEnabled(RoleEnterGrass);
    public static ref bool s_Enable_ExitGrass => ref IsEnabled(RoleExitGrass);
    public static ref bool s_Enable_EnterClimb => ref IsEnabled(RoleEnterClimb);
    public static ref bool s_Enable_ExitClimb => ref IsEnabled(RoleExitClimb);
    public static ref bool s_Enable_EnterVictory => ref IsEnabled(RoleEnterVictory);
    public static ref bool s_Enable_ExitVictory => ref IsEnabled(RoleExitVictory);
}

public sealed partial class Battle
{
    /// <summary>Whether each role event is enabled, indexed by <see cref="EventMessageType"/>.</summary>
    internal bool[] enabledRoleEvents = RoleModel.NewSwitches();

    internal readonly Nesting<ObjectDictionary> roleEventContexts = new();
}
