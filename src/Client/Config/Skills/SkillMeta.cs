using System.Collections.Generic;

namespace Game;

/// <summary>Base class for the settings of a skill: the events that trigger it, its conditions, its cooldown and its actions.</summary>
public abstract class SkillBaseMeta : BaseData, IConfigRecord
{
    private static readonly Dictionary<string, int> s_eventIDs = MapEvents();

    public SkillType type;
    public int energy;
    public int charge;
    /// <summary>Cooldown in logic frames.</summary>
    public int cd;
    /// <summary>Cooldown at the start of the battle, in logic frames.</summary>
    public int cdOnInitial;
    public int times;
    public List<string> skillTags = [];
    public bool hasIcon;
    public List<string> events = [];
    /// <summary>The names in <see cref="events"/>, converted to event IDs.</summary>
    public List<int> eventIDs = [];
    public List<ConditionMeta> conditions = [];
    public List<ActionMeta> actions = [];

    public virtual void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        type = row.Kind<SkillType>("type");
        energy = row.Int("energy");
        charge = row.Int("charge");
        cd = row.Frames("cd");
        cdOnInitial = row.Frames("cdOnInitial");
        times = row.Int("times");
        skillTags = row.Texts("skillTags");
        hasIcon = row.Bool("hasIcon", false);
        events = row.Texts("events");
        eventIDs = events.ConvertAll(eventName => FindEventID(row, "events", eventName));
        conditions = row.Records<ConditionMeta>("conditions");
        actions = row.Records<ActionMeta>("actions");
    }

    public override int GetHash()
    {
        int hash = energy ^ charge ^ cd ^ cdOnInitial ^ (int)type ^ times;
        foreach (ActionMeta action in actions) hash ^= action.GetHash();
        return hash;
    }

    /// <summary>Returns the ID of an event. Unknown names are reported and treated as event 0.</summary>
    internal static int FindEventID(ConfigRow row, string key, string eventName)
    {
        if (s_eventIDs.TryGetValue(eventName, out int eventID)) return eventID;
        row.ComplainOfName(key, eventName, s_eventIDs.Keys, "ConfigManager._parseEventID: Can not find event id from event name: ", GameUtil.CHANNEL_COMMON);
        return 0;
    }

    private static Dictionary<string, int> MapEvents()
    {
        var eventIDs = new Dictionary<string, int>();
        for (EventMessageType type = 0; type < EventMessageType.Count; type++) eventIDs.Add(type.ToString(), (int)type);
        return eventIDs;
    }
}

/// <summary>A skill that belongs to the battle itself, not to a role.</summary>
public sealed class SkillGlobalMeta : SkillBaseMeta
{
    public override void Read(ConfigRow row)
    {
        base.Read(row);
        type = SkillType.Global;
    }
}

/// <summary>A skill that starts automatically when something happens to the role. The tables list the events that start it.</summary>
public sealed class SkillPassiveMeta : SkillBaseMeta
{
    public override void Read(ConfigRow row)
    {
        base.Read(row);
        type = SkillType.Passive;
    }
}

/// <summary>A skill that players activate with a button.</summary>
public class SkillMeta : SkillBaseMeta
{
    public OpMeta? op;
    public AudioMeta? audio;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        op = row.Record<OpMeta>("op");
        audio = row.Record<AudioMeta>("audio");
    }
}

/// <summary>A skill that a role gets from a tool it has picked up.</summary>
public sealed class SkillToolMeta : SkillMeta;

public sealed class AudioMeta : IConfigRecord
{
    public string? audio_name;
    public bool loop;

    public void Read(ConfigRow row)
    {
        audio_name = row.Text("name");
        loop = row.Bool("loop", true);
    }
}
