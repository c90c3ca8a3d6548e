using QVEngine.LuaType;

namespace Game;

/// <summary>
/// The client's built-in listeners, one for each event. They run before all other listeners. Some only log the event, others implement
/// rules of the game, such as picking up items.
/// </summary>
public static partial class EventHandler
{
    private const int SkillSlots = 5;

    /// <summary>The built-in listeners, indexed by <see cref="EventMessageType"/>.</summary>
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

    /// <summary>Empty on purpose: calling it runs the static constructor.</summary>
    public static void Init() { }

    public static void RegisterEventListeners()
    {
        for (int i = 0; i < s_aEventMessageFunc.Length; i++) GameMain.s_eventManager.AddEventListener(i, s_aEventMessageFunc[i], false);
    }

    public static void UnRegisterEventListeners() => GameMain.s_eventManager.RemoveAllListeners();

    private static void Set(EventMessageType type, CallBack_EventHandler handler) => s_aEventMessageFunc[(int)type] = handler;

    /// <summary>Converts an event of the first skill slot to the same event of another slot.</summary>
    /// <param name="slot">The slot's index, starting at 0.</param>
    /// <param name="first">An event of the first slot, such as Skill_1_Use.</param>
    private static EventMessageType OfSlot(int slot, EventMessageType first) => first + slot * EventMessage.EventsPerSkill;

    private static Role? RoleOf(ObjectDictionary? data) => data.TryGetInt(EventKey.RoleID, out int id) ? GameLogic.s_roles.Get(id) : null;
}
