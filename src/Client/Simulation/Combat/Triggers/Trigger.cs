using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Decides whether an event starts a skill, and starts it. There is one for each row of the skill tables (for passive and
/// global ones, for each of its events), whoever has the skill.
/// </summary>
public abstract class Trigger : BaseData
{
    public readonly SkillBaseMeta meta;
    public readonly int eventID;

    protected Trigger(SkillBaseMeta meta, int eventID)
    {
        id = GameIDGen.NextMetaID();
        name = meta.name;
        this.meta = meta;
        this.eventID = eventID;
    }

    /// <summary>What the last use knew of its event; the next one fills it anew.</summary>
    public ObjectDictionary context => Battle.Current.triggerUses.Current.context;

    /// <summary>Begins a use.</summary>
    /// <returns>False when the event names no role that has the skill.</returns>
    public virtual bool SetContext(ObjectDictionary cxt)
    {
        ObjectDictionary own = context;
        own.Clear();
        GameUtil.CopyFromTo(cxt, own);
        own.SetInt(EventKey.ContextEventID, eventID);
        own[EventKey.ContextEventName] = name;
        own[EventKey.ContextTrigger] = this;
        return true;
    }

    /// <summary>Tells the other skills of the role, which may go on because of it. A use that is refused tells them too.</summary>
    public virtual void SendSkillUsed() { }

    public bool IsTrue() => CanUseBySelf() && CanUseByConditions();
    public virtual bool CanUseBySelf() => false;
    public virtual bool CanUseByConditions() => false;
    public abstract bool Execute();
}
