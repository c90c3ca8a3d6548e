using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Starts a skill in response to an event, if its conditions are met. There is one trigger per row of the skill tables, shared by all
/// roles; passive and global skills have one for each of their events.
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

    /// <summary>The context of the current use.</summary>
    public ObjectDictionary context => Battle.Current.triggerUses.Current.context;

    /// <summary>Prepares a use.</summary>
    /// <returns>False if the event's context has no role with this skill.</returns>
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

    /// <summary>
    /// Notifies the role's other skills, whose actions may wait for this event. Also sent if the skill can't be used.
    /// </summary>
    public virtual void SendSkillUsed() { }

    public bool IsTrue() => CanUseBySelf() && CanUseByConditions();
    public virtual bool CanUseBySelf() => false;
    public virtual bool CanUseByConditions() => false;
    public abstract bool Execute();
}
