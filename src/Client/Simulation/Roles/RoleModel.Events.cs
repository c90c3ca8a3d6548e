using QVEngine.LuaType;
using static Game.EventMessageType;

namespace Game;

// The role's state changes that are raised as events. Events that nothing waits for are disabled and cost only one check.
public partial class RoleModel
{
    private static ref bool IsEnabled(EventMessageType type) => ref Battle.Current.enabledRoleEvents[(int)type];

    internal override void SendEvent(EventMessageType type, string? key = null, object? area = null)
    {
        if (IsEnabled(type) || EventLog.IsOn(type, owner.id)) Send(type, key, area);
    }

    // Each event gets its own context: listeners may raise further events, and some events are enabled on one client only, so a shared
    // context could differ between clients.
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

    /// <summary>Enables an event, because a skill waits for it.</summary>
    public static void EnableStateMsg(int eventID)
    {
        if ((uint)eventID < (uint)Count) IsEnabled((EventMessageType)eventID) = true;
    }

    // Kept for scripts. Each battle starts with its own set of enabled events.
    public static void InitStateMsgs() { }
    public static void ClearStateMsgs() => Battle.Current.enabledRoleEvents = NewSwitches();

    internal static bool[] NewSwitches()
    {
        bool[] told = new bool[(int)Count];
        // These two are only raised by scripts.
        told[(int)RoleStartStar] = told[(int)RoleEndStar] = true;
        foreach (StateRow row in StateTable.Rows.Values)
        {
            if (row.IsAlwaysSent) told[(int)row.Begins!] = told[(int)row.Ends!] = true;
        }
        return told;
    }

    // Accessors with the names that scripts use.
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
    /// <summary>Which role events are enabled, indexed by <see cref="EventMessageType"/>. Skills and scripts enable those they wait for.</summary>
    internal bool[] enabledRoleEvents = RoleModel.NewSwitches();

    internal readonly Nesting<ObjectDictionary> roleEventContexts = new();
}
