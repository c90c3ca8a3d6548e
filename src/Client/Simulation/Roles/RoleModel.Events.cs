using QVEngine.LuaType;
using static Game.EventMessageType;

namespace Game;

// The role's state changes that are raised as events. Events that nothing waits for are disabled and cost only one check.
public partial class RoleModel
{
    private static ref bool Told(EventMessageType type) => ref Battle.Current.toldRoleEvents[(int)type];

    internal override void Tell(EventMessageType type, string? key = null, object? area = null)
    {
        if (Told(type) || EventLog.IsOn(type, owner.id)) Send(type, key, area);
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
        if ((uint)eventID < (uint)Count) Told((EventMessageType)eventID) = true;
    }

    // Kept for scripts. Each battle starts with its own set of enabled events.
    public static void InitStateMsgs() { }
    public static void ClearStateMsgs() => Battle.Current.toldRoleEvents = NewSwitches();

    internal static bool[] NewSwitches()
    {
        bool[] told = new bool[(int)Count];
        // These two are only raised by scripts.
        told[(int)RoleStartStar] = told[(int)RoleEndStar] = true;
        foreach (StateRow row in StateTable.Rows.Values)
        {
            if (row.IsAlwaysTold) told[(int)row.Begins!] = told[(int)row.Ends!] = true;
        }
        return told;
    }

    // Accessors with the names that scripts use.
    public static ref bool s_Enable_StartDead => ref Told(RoleStartDead);
    public static ref bool s_Enable_EndDead => ref Told(RoleEndDead);
    public static ref bool s_Enable_StartRevive => ref Told(RoleStartRevive);
    public static ref bool s_Enable_EndRevive => ref Told(RoleEndRevive);
    public static ref bool s_Enable_StartScale => ref Told(RoleStartScale);
    public static ref bool s_Enable_EndScale => ref Told(RoleEndScale);
    public static ref bool s_Enable_StartCatch => ref Told(RoleStartCatch);
    public static ref bool s_Enable_EndCatch => ref Told(RoleEndCatch);
    public static ref bool s_Enable_StartPoison => ref Told(RoleStartPoison);
    public static ref bool s_Enable_Poisoning => ref Told(RolePoisoning);
    public static ref bool s_Enable_EndPoison => ref Told(RoleEndPoison);
    public static ref bool s_Enable_EnterFight => ref Told(RoleEnterFight);
    public static ref bool s_Enable_ExitFight => ref Told(RoleExitFight);
    public static ref bool s_Enable_StartLockTarget => ref Told(RoleStartLockTarget);
    public static ref bool s_Enable_EndLockTarget => ref Told(RoleEndLockTarget);
    public static ref bool s_Enable_StartDrowning => ref Told(RoleStartDrowning);
    public static ref bool s_Enable_EndDrowning => ref Told(RoleEndDrowning);
    public static ref bool s_Enable_StartStar => ref Told(RoleStartStar);
    public static ref bool s_Enable_EndStar => ref Told(RoleEndStar);
    public static ref bool s_Enable_StartFly => ref Told(RoleStartFly);
    public static ref bool s_Enable_EndFly => ref Told(RoleEndFly);
    public static ref bool s_Enable_StartShift => ref Told(RoleStartShift);
    public static ref bool s_Enable_EndShift => ref Told(RoleEndShift);
    public static ref bool s_Enable_StartCurve => ref Told(RoleStartCurve);
    public static ref bool s_Enable_EndCurve => ref Told(RoleEndCurve);
    public static ref bool s_Enable_EnterHighLand => ref Told(RoleEnterHighLand);
    public static ref bool s_Enable_ExitHighLand => ref Told(RoleExitHighLand);
    public static ref bool s_Enable_EnterWater => ref Told(RoleEnterWater);
    public static ref bool s_Enable_ExitWater => ref Told(RoleExitWater);
    public static ref bool s_Enable_EnterDive => ref Told(RoleEnterDive);
    public static ref bool s_Enable_ExitDive => ref Told(RoleExitDive);
    public static ref bool s_Enable_EnterBridge => ref Told(RoleEnterBridge);
    public static ref bool s_Enable_ExitBridge => ref Told(RoleExitBridge);
    public static ref bool s_Enable_EnterHole => ref Told(RoleEnterHole);
    public static ref bool s_Enable_ExitHole => ref Told(RoleExitHole);
    public static ref bool s_Enable_EnterGrass => ref Told(RoleEnterGrass);
    public static ref bool s_Enable_ExitGrass => ref Told(RoleExitGrass);
    public static ref bool s_Enable_EnterClimb => ref Told(RoleEnterClimb);
    public static ref bool s_Enable_ExitClimb => ref Told(RoleExitClimb);
    public static ref bool s_Enable_EnterVictory => ref Told(RoleEnterVictory);
    public static ref bool s_Enable_ExitVictory => ref Told(RoleExitVictory);
}

public sealed partial class Battle
{
    /// <summary>Which role events are enabled, indexed by <see cref="EventMessageType"/>. Skills and scripts enable those they wait for.</summary>
    internal bool[] toldRoleEvents = RoleModel.NewSwitches();

    internal readonly Nesting<ObjectDictionary> roleEventContexts = new();
}
