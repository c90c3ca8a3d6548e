using QVEngine.LuaType;
using static Game.EventMessageType;

namespace Game;

// Which of its transitions a role tells on the event bus. An event that is off costs one test.
public partial class RoleModel
{
    private static ref bool Told(EventMessageType type) => ref Battle.Current.toldRoleEvents[(int)type];

    internal override void Tell(EventMessageType type, string? key = null, object? area = null)
    {
        if (Told(type) || EventLog.IsOn(type, owner.id)) Send(type, key, area);
    }

    // Each in a context of its own. A script or a log may ask for it on one client only, and whoever hears of it may cause the
    // next: neither must change what others read.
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

    /// <summary>A skill waits for the event.</summary>
    public static void EnableStateMsg(int eventID)
    {
        if ((uint)eventID < (uint)Count) Told((EventMessageType)eventID) = true;
    }

    // Scripts know these two. Each battle begins with switches of its own.
    public static void InitStateMsgs() { }
    public static void ClearStateMsgs() => Battle.Current.toldRoleEvents = NewSwitches();

    internal static bool[] NewSwitches()
    {
        bool[] told = new bool[(int)Count];
        // Only scripts post these two.
        told[(int)RoleStartStar] = told[(int)RoleEndStar] = true;
        foreach (StateRow row in StateTable.Rows.Values)
        {
            if (row.IsAlwaysTold) told[(int)row.Begins!] = told[(int)row.Ends!] = true;
        }
        return told;
    }

    // The names that scripts use.
    public static bool s_Enable_StartDead { get => Told(RoleStartDead); set => Told(RoleStartDead) = value; }
    public static bool s_Enable_EndDead { get => Told(RoleEndDead); set => Told(RoleEndDead) = value; }
    public static bool s_Enable_StartRevive { get => Told(RoleStartRevive); set => Told(RoleStartRevive) = value; }
    public static bool s_Enable_EndRevive { get => Told(RoleEndRevive); set => Told(RoleEndRevive) = value; }
    public static bool s_Enable_StartScale { get => Told(RoleStartScale); set => Told(RoleStartScale) = value; }
    public static bool s_Enable_EndScale { get => Told(RoleEndScale); set => Told(RoleEndScale) = value; }
    public static bool s_Enable_StartCatch { get => Told(RoleStartCatch); set => Told(RoleStartCatch) = value; }
    public static bool s_Enable_EndCatch { get => Told(RoleEndCatch); set => Told(RoleEndCatch) = value; }
    public static bool s_Enable_StartPoison { get => Told(RoleStartPoison); set => Told(RoleStartPoison) = value; }
    public static bool s_Enable_Poisoning { get => Told(RolePoisoning); set => Told(RolePoisoning) = value; }
    public static bool s_Enable_EndPoison { get => Told(RoleEndPoison); set => Told(RoleEndPoison) = value; }
    public static bool s_Enable_EnterFight { get => Told(RoleEnterFight); set => Told(RoleEnterFight) = value; }
    public static bool s_Enable_ExitFight { get => Told(RoleExitFight); set => Told(RoleExitFight) = value; }
    public static bool s_Enable_StartLockTarget { get => Told(RoleStartLockTarget); set => Told(RoleStartLockTarget) = value; }
    public static bool s_Enable_EndLockTarget { get => Told(RoleEndLockTarget); set => Told(RoleEndLockTarget) = value; }
    public static bool s_Enable_StartDrowning { get => Told(RoleStartDrowning); set => Told(RoleStartDrowning) = value; }
    public static bool s_Enable_EndDrowning { get => Told(RoleEndDrowning); set => Told(RoleEndDrowning) = value; }
    public static bool s_Enable_StartStar { get => Told(RoleStartStar); set => Told(RoleStartStar) = value; }
    public static bool s_Enable_EndStar { get => Told(RoleEndStar); set => Told(RoleEndStar) = value; }
    public static bool s_Enable_StartFly { get => Told(RoleStartFly); set => Told(RoleStartFly) = value; }
    public static bool s_Enable_EndFly { get => Told(RoleEndFly); set => Told(RoleEndFly) = value; }
    public static bool s_Enable_StartShift { get => Told(RoleStartShift); set => Told(RoleStartShift) = value; }
    public static bool s_Enable_EndShift { get => Told(RoleEndShift); set => Told(RoleEndShift) = value; }
    public static bool s_Enable_StartCurve { get => Told(RoleStartCurve); set => Told(RoleStartCurve) = value; }
    public static bool s_Enable_EndCurve { get => Told(RoleEndCurve); set => Told(RoleEndCurve) = value; }
    public static bool s_Enable_EnterHighLand { get => Told(RoleEnterHighLand); set => Told(RoleEnterHighLand) = value; }
    public static bool s_Enable_ExitHighLand { get => Told(RoleExitHighLand); set => Told(RoleExitHighLand) = value; }
    public static bool s_Enable_EnterWater { get => Told(RoleEnterWater); set => Told(RoleEnterWater) = value; }
    public static bool s_Enable_ExitWater { get => Told(RoleExitWater); set => Told(RoleExitWater) = value; }
    public static bool s_Enable_EnterDive { get => Told(RoleEnterDive); set => Told(RoleEnterDive) = value; }
    public static bool s_Enable_ExitDive { get => Told(RoleExitDive); set => Told(RoleExitDive) = value; }
    public static bool s_Enable_EnterBridge { get => Told(RoleEnterBridge); set => Told(RoleEnterBridge) = value; }
    public static bool s_Enable_ExitBridge { get => Told(RoleExitBridge); set => Told(RoleExitBridge) = value; }
    public static bool s_Enable_EnterHole { get => Told(RoleEnterHole); set => Told(RoleEnterHole) = value; }
    public static bool s_Enable_ExitHole { get => Told(RoleExitHole); set => Told(RoleExitHole) = value; }
    public static bool s_Enable_EnterGrass { get => Told(RoleEnterGrass); set => Told(RoleEnterGrass) = value; }
    public static bool s_Enable_ExitGrass { get => Told(RoleExitGrass); set => Told(RoleExitGrass) = value; }
    public static bool s_Enable_EnterClimb { get => Told(RoleEnterClimb); set => Told(RoleEnterClimb) = value; }
    public static bool s_Enable_ExitClimb { get => Told(RoleExitClimb); set => Told(RoleExitClimb) = value; }
    public static bool s_Enable_EnterVictory { get => Told(RoleEnterVictory); set => Told(RoleEnterVictory) = value; }
    public static bool s_Enable_ExitVictory { get => Told(RoleExitVictory); set => Told(RoleExitVictory) = value; }
}

public sealed partial class Battle
{
    /// <summary>By the events of roles: those that are told. Skills and scripts switch on what they wait for.</summary>
    internal bool[] toldRoleEvents = RoleModel.NewSwitches();

    internal readonly Nesting<ObjectDictionary> roleEventContexts = new();
}
