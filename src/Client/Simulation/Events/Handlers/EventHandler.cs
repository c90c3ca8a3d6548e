using QVEngine.LuaType;

namespace Game;

/// <summary>
/// The client's own listener of each event, which hears it before all others. Some only write a line, but others are
/// rules of the game: they turn roles, let them eat, and carry skills on.
/// </summary>
public static partial class EventHandler
{
    private const int SkillSlots = 5;

    /// <summary>By event.</summary>
    public static readonly CallBack_EventHandler[] s_aEventMessageFunc = new CallBack_EventHandler[(int)EventMessageType.Count];

    static EventHandler()
    {
        AddSkillButtons();
        AddSkillPhases();
        AddSkillJumps();
        AddRoleEvents();
        AddPickUps();
        Set(EventMessageType.ActionCreate, ActionCreateHandler);
        AddBattleFlow();
    }

    /// <summary>Called at the start of each battle: everything is ready since the first.</summary>
    public static void Init() { }

    public static void RegisterEventListeners()
    {
        for (int i = 0; i < s_aEventMessageFunc.Length; i++) GameMain.s_eventManager.AddEventListener(i, s_aEventMessageFunc[i], false);
    }

    public static void UnRegisterEventListeners() => GameMain.s_eventManager.RemoveAllListeners();

    private static void Set(EventMessageType type, CallBack_EventHandler handler) => s_aEventMessageFunc[(int)type] = handler;

    /// <summary>The event of a slot that skill 1 has under this name.</summary>
    private static EventMessageType OfSlot(int slot, EventMessageType first) => first + slot * EventMessage.EventsPerSkill;

    private static Role? RoleOf(ObjectDictionary? data) => data.TryGetInt(EventKey.RoleID, out int id) ? GameLogic.s_roles.Get(id) : null;
}
