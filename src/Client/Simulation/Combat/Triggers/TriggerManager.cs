/*
 * Keeps the triggers of the configured skills and runs those that an event concerns. Init fills
 * the tables and must run before an event can start a skill. HandleNotification looks up the
 * candidates, copies the event's context into a new level of the battle's trigger uses, and runs
 * the active or tool skill first, then passive skills, then global ones. Each goes through
 * executeTrigger, which binds the context, checks the requirements and starts the skill or logs
 * the refusal. A skill can raise further events that re-enter HandleNotification, so the data of
 * an event lives in the trigger uses, not here.
 */
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>Starts skills in response to events.</summary>
public sealed class TriggerManager
{
    // The triggers of all skills, by skill id. Global and passive skills have a separate trigger for each event to which they react, so
    // their triggers are first grouped by event id.
    private readonly Dictionary<int, Dictionary<int, TriggerSkillGlobal>> mapEvent2TriggerSkilGlobals = [];
    private readonly Dictionary<int, Dictionary<int, TriggerSkillPassive>> mapEvent2TriggerSkillPassives = [];
    private readonly Dictionary<int, TriggerSkill> mapTriggerSkills = [];
    private readonly Dictionary<int, TriggerTool> mapTriggerTools = [];

    /// <summary>
    /// Creates the triggers of all skills. Called after the config tables have been loaded. A skill whose type doesn't fit its table still
    /// gets a trigger, but an error is logged.
    /// </summary>
    public void Init()
    {
        // Empties the tables first, so that a second call rebuilds them instead of reporting
        // duplicates.
        Destroy();
        GameConfig tables = GameMain.s_gameConfig;
        foreach (SkillGlobalMeta meta in tables.skillGlobalMetas.All())
        {
            CheckType(meta, meta.type == SkillType.Global, "Global Skill", "SkillType.Global");
            // A skill that lists events 5 and 9 gets two triggers, one in each event's map, both
            // under its skill id. If it lists 5 twice, the second trigger is logged as a duplicate
            // and dropped.
            foreach (int eventID in meta.eventIDs) Add(MapOf(mapEvent2TriggerSkilGlobals, eventID), new TriggerSkillGlobal(meta, eventID), "Global");
        }
        foreach (SkillPassiveMeta meta in tables.skillPassiveMetas.All())
        {
            CheckType(meta, meta.type == SkillType.Passive, "Passive Skill", "SkillType.Passive");
            foreach (int eventID in meta.eventIDs) Add(MapOf(mapEvent2TriggerSkillPassives, eventID), new TriggerSkillPassive(meta, eventID), "Passive");
        }
        foreach (SkillMeta meta in tables.skillMetas.All())
        {
            CheckType(meta, meta.type is SkillType.Attack or SkillType.Skill or SkillType.Charge, "Skill", "SkillType.Attack or SkillType.Skill or SkillType.Charge");
            // HasEvent must come first, because reading the first event fails on an empty list. A
            // skill with events 5 and 9 logs an error and gets a trigger for 5.
            if (HasEvent(meta, "Skill")) Add(mapTriggerSkills, new TriggerSkill(meta, meta.eventIDs[0]), "Skill");
        }
        foreach (SkillToolMeta meta in tables.skillToolMetas.All())
        {
            CheckType(meta, meta.type == SkillType.Tool, "Tool Skill", "SkillType.Tool");
            if (HasEvent(meta, "Tool Skill")) Add(mapTriggerTools, new TriggerTool(meta, meta.eventIDs[0]), "Tool");
        }
    }

    public void Destroy()
    {
        mapEvent2TriggerSkilGlobals.Clear();
        mapEvent2TriggerSkillPassives.Clear();
        mapTriggerSkills.Clear();
        mapTriggerTools.Clear();
    }

    private static void CheckType(SkillBaseMeta meta, bool fits, string kind, string types)
    {
        if (!fits) SkillLog.Error($"TriggerManager.Init: {kind}: id: {meta.id}, name: {meta.name} is not set to {types} !");
    }

    /// <summary>
    /// Returns whether the skill has an event that triggers it. Logs an error if it has none or several. Only the first event is used.
    /// </summary>
    private static bool HasEvent(SkillBaseMeta meta, string kind)
    {
        if (meta.eventIDs.Count != 1) SkillLog.Error($"TriggerManager.Init: {kind}: id: {meta.id}, name: {meta.name}'s events number <= 0 or > 1 !");
        return meta.eventIDs.Count > 0;
    }

    private static Dictionary<int, T> MapOf<T>(Dictionary<int, Dictionary<int, T>> maps, int eventID)
    {
        if (!maps.TryGetValue(eventID, out Dictionary<int, T>? map)) maps.Add(eventID, map = []);
        return map;
    }

    /// <summary>
    /// The key is the skill's config id, not the trigger's own generated id. The first trigger
    /// under a key stays. The kind only shapes the logged name: "Passive" gives
    /// addTriggerSkillPassive, "Tool" gives addTriggerTool.
    /// </summary>
    private static void Add<T>(Dictionary<int, T> map, T trigger, string kind) where T : Trigger
    {
        if (map.TryAdd(trigger.meta.id, trigger)) return;
        string operation = kind is "Global" or "Passive" ? "addTriggerSkill" + kind : "addTrigger" + kind;
        GameUtil.LogError($"TriggerManager.{operation}: {kind} Trigger id: {trigger.meta.id} is already exist !", GameUtil.CHANNEL_COMMON, true);
    }

    public TriggerSkill? GetTriggerSkill(int triggerID) => mapTriggerSkills.GetValueOrDefault(triggerID);
    public TriggerTool? GetTriggerTool(int id) => mapTriggerTools.GetValueOrDefault(id);
    public Dictionary<int, TriggerSkillPassive>? GetTriggerSkillPassives(int eventID) => mapEvent2TriggerSkillPassives.GetValueOrDefault(eventID);
    public Dictionary<int, TriggerSkillGlobal>? GetTriggerSkillGlobals(int eventID) => mapEvent2TriggerSkilGlobals.GetValueOrDefault(eventID);
    public TriggerSkillPassive? GetTriggerSkillPassive(int eventID, int triggerID) => GetTriggerSkillPassives(eventID)?.GetValueOrDefault(triggerID);
    public TriggerSkillGlobal? GetTriggerSkillGlobal(int eventID, int triggerID) => GetTriggerSkillGlobals(eventID)?.GetValueOrDefault(triggerID);

    /// <summary>Starts the skills that an event triggers. Called for every event, after its listeners.</summary>
    public void HandleNotification(int eventID, ObjectDictionary? cxt)
    {
        if (cxt == null) return;
        Role? role = cxt.GetRole(EventKey.RoleID);
        if (role != null) Log(GameLogType.Skill_Trigger, "Trigger", eventID, role, null);

        Trigger? skill = FindActive(eventID, cxt);
        // Stays null without a role, which the call of RunPassives below relies on.
        Dictionary<int, TriggerSkillPassive>? passives = role is { skillPassiveIDs.Count: > 0 } ? GetTriggerSkillPassives(eventID) : null;
        Dictionary<int, TriggerSkillGlobal>? globals = GetTriggerSkillGlobals(eventID);
        if (skill == null && passives == null && globals == null) return;

        Nesting<TriggerUse> uses = Battle.Current.triggerUses;
        // This copy is separate from the use's context, which SetContext clears and refills from
        // it for each trigger. So keys that one skill adds to its context don't reach the next
        // skill.
        ObjectDictionary sent = uses.Begin().sent;
        try
        {
            sent.Clear();
            GameUtil.CopyFromTo(cxt, sent);
            if (skill != null) Run(skill, GameLogType.Skill_Skill, "Skill");
            if (passives != null) RunPassives(role!, passives);
            if (globals != null) RunGlobals(globals);
        }
        finally
        {
            // Runs even if a skill throws, so that an enclosing event gets its own role, skill and
            // context back as the current use.
            uses.End();
        }

        void Run(Trigger trigger, GameLogType kind, string what)
        {
            executeTrigger(trigger, sent, eventID);
            // Written after the attempt and even if the skill was refused, so this entry doesn't
            // prove that the skill started.
            if (role != null) Log(kind, what, eventID, role, trigger);
        }

        // Don't use foreach: starting a skill may change the role's list of passive skills.
        void RunPassives(Role owner, Dictionary<int, TriggerSkillPassive> triggers)
        {
            for (int i = 0; i < owner.skillPassiveIDs.Count; i++)
            {
                int id = owner.skillPassiveIDs[i];
                if (!triggers.TryGetValue(id, out TriggerSkillPassive? trigger)) continue;
                // The trigger finds its skill by this id, which reaches it through the copy. The
                // caller's dictionary is changed too, and keeps the last matching id after the
                // event.
                cxt.SetInt(EventKey.PassiveID, id);
                sent.SetInt(EventKey.PassiveID, id);
                Run(trigger, GameLogType.Skill_SkillPassive, "Passive Skill");
            }
        }

        void RunGlobals(Dictionary<int, TriggerSkillGlobal> triggers)
        {
            // Only ids listed in the event's context are tried. TriggerSkillGlobal inherits a
            // CanUseBySelf that returns false, so each attempt ends in the refusal log.
            if (sent.Get<List<int>>(EventKey.GlobalIDs) is not { } ids) return;
            for (int i = 0; i < ids.Count; i++)
            {
                if (!triggers.TryGetValue(ids[i], out TriggerSkillGlobal? trigger)) continue;
                cxt.SetInt(EventKey.GlobalID, ids[i]);
                sent.SetInt(EventKey.GlobalID, ids[i]);
                Run(trigger, GameLogType.Skill_SkillGlobal, "Global Skill");
            }
        }
    }

    private Trigger? FindActive(int eventID, ObjectDictionary cxt)
    {
        // The event only decides which table is searched. The skill comes from the id in the
        // context, and the trigger's own event isn't compared.
        bool tool = EventMessage.IsToolEvent(eventID);
        if ((!tool && !EventMessage.IsSkillEvent(eventID)) || !cxt.TryGetInt(EventKey.SkillID, out int skillID)) return null;
        return tool ? GetTriggerTool(skillID) : GetTriggerSkill(skillID);
    }

    public void executeTrigger(Trigger trigger, ObjectDictionary cxt, int eventID)
    {
        // For a role's skills, false means that the role or the skill wasn't found, which
        // SetContext has already logged.
        if (!trigger.SetContext(cxt)) return;
        // Comes before the checks, so running skills hear of a press even if this skill is
        // refused, for example during its cooldown.
        trigger.SendSkillUsed();
        if (trigger.IsTrue())
        {
            trigger.Execute();
            return;
        }
        int roleID = cxt.GetInt(EventKey.RoleID);
        // Explain reads the reason that the failed check left in the current use, so it must run
        // before another trigger sets its context.
        SkillLog.Write(GameLogType.Skill_SkillExeFailed, roleID,
            $"TriggerManager.executeTrigger: Skill exe failed: {Describe(eventID, roleID, trigger)}, Reason: {SkillRefusal.Explain()}");
    }

    private static void Log(GameLogType kind, string what, int eventID, Role role, Trigger? trigger) =>
        SkillLog.Write(kind, role.id, $"TriggerManager.HandleNotification: {what}: {Describe(eventID, role.id, trigger)}");

    private static string Describe(int eventID, int roleID, Trigger? trigger)
    {
        string text = $"Event id: {eventID}, Event name: {EventMessage.GetEventMessageNameByIndex(eventID)}, Role id: {roleID}, Role name: {GameLogic.s_roles.Get(roleID)?.name}";
        return trigger == null ? text : $"{text}, Skill id: {trigger.meta.id}, Skill name: {trigger.meta.name}";
    }
}
