using System.Collections.Generic;
using System.Reflection;
using QVEngine.LuaType;

namespace Game;

// Which of its transitions a role tells on the event bus. They hold for the whole process: scripts write them, and a skill
// switches on what it listens to. An event that is off costs one test.
public partial class RoleModel
{
    public static bool s_Enable_StartDead = true, s_Enable_EndDead = true;
    public static bool s_Enable_StartRevive = true, s_Enable_EndRevive = true;
    public static bool s_Enable_StartScale, s_Enable_EndScale;
    public static bool s_Enable_StartCatch, s_Enable_EndCatch;
    public static bool s_Enable_StartPoison, s_Enable_Poisoning, s_Enable_EndPoison;
    public static bool s_Enable_EnterFight, s_Enable_ExitFight;
    public static bool s_Enable_StartLockTarget, s_Enable_EndLockTarget;
    public static bool s_Enable_StartDrowning, s_Enable_EndDrowning;
    /// <summary>Only scripts post these two.</summary>
    public static bool s_Enable_StartStar = true, s_Enable_EndStar = true;
    public static bool s_Enable_StartFly, s_Enable_EndFly;
    public static bool s_Enable_StartShift, s_Enable_EndShift;
    public static bool s_Enable_StartCurve, s_Enable_EndCurve;
    public static bool s_Enable_EnterHighLand = true, s_Enable_ExitHighLand = true;
    public static bool s_Enable_EnterWater = true, s_Enable_ExitWater = true;
    public static bool s_Enable_EnterDive, s_Enable_ExitDive;
    public static bool s_Enable_EnterBridge, s_Enable_ExitBridge;
    public static bool s_Enable_EnterHole, s_Enable_ExitHole;
    public static bool s_Enable_EnterGrass, s_Enable_ExitGrass;
    public static bool s_Enable_EnterClimb, s_Enable_ExitClimb;
    public static bool s_Enable_EnterVictory = true, s_Enable_ExitVictory = true;

    // The log's switch of a role event stands so far behind the event's own number.
    private const int LogTypeOffset = GameLogType.Event_RoleStartDead - (GameLogType)EventMessageType.RoleStartDead;

    /// <summary>The switches that skills may turn on, by event, with what they are when no skill has.</summary>
    private static readonly Dictionary<int, (FieldInfo Switch, bool Default)> s_mapStateEnables = [];

    /// <summary>Deaths, revivals, high land, victories and stars are left out: nobody but a script changes those.</summary>
    public static void InitStateMsgs()
    {
        for (EventMessageType type = EventMessageType.RoleStartScale; type <= EventMessageType.RoleExitClimb; type++)
        {
            if (type is EventMessageType.RoleStartStar or EventMessageType.RoleEndStar or EventMessageType.RoleEnterHighLand
                or EventMessageType.RoleExitHighLand or EventMessageType.RoleUseSwim) continue;
            FieldInfo field = typeof(RoleModel).GetField("s_Enable_" + type.ToString()["Role".Length..])!;
            s_mapStateEnables[(int)type] = (field, type is EventMessageType.RoleEnterWater or EventMessageType.RoleExitWater);
        }
    }

    public static void EnableStateMsg(int eventID)
    {
        if (s_mapStateEnables.TryGetValue(eventID, out var entry)) entry.Switch.SetValue(null, true);
    }

    /// <summary>After a battle: the next one may have other skills.</summary>
    public static void ClearStateMsgs()
    {
        foreach (var (field, value) in s_mapStateEnables.Values) field.SetValue(null, value);
    }

    /// <param name="area">The area of the map that it is about, and its key.</param>
    private void Post(bool enabled, EventMessageType type, bool clear = true, string? key = null, object? area = null)
    {
        if (!enabled && !(GameLog.s_logEnable && GameLog.IsLogSkill((GameLogType)type + LogTypeOffset, owner.id))) return;
        // What only a log asks for mustn't change what the next event carries.
        ObjectDictionary cxt = enabled ? owner.GetMsgContext(RoleMsgContextType.RoleCommon, clear) : new();
        cxt.SetInt(EventKey.RoleID, owner.id);
        if (key != null) cxt.SetValue(key, area);
        GameMain.s_eventManager.Send((int)type, cxt);
    }

    private void PostArea(bool enabled, EventMessageType type, string key, object? area) => Post(enabled, type, false, key, area);
}
