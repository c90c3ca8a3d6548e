using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Starts a skill in response to an event, if the skill's conditions are met. Triggers are shared by all roles. Active skills have one
/// trigger, passive and global skills have one for each of their events.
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

    /// <summary>The context that is passed to the skill.</summary>
    public ObjectDictionary context => Battle.Current.triggerUses.Current.context;

    /// <summary>Prepares the trigger for handling an event.</summary>
    /// <param name="cxt">The event's context, which is copied.</param>
    /// <returns>
    /// Always true here. The triggers for skills override this, and return false if the context contains no role that has the skill.
    /// </returns>
    public virtual bool SetContext(ObjectDictionary cxt)
    {
        ObjectDictionary own = context;
        own.Clear();
        GameUtil.CopyFromTo(cxt, own);
        own.SetInt(EventKey.ContextEventID, eventID);
        own[EventKey.ContextEventName] = name;
        own[EventKey.ContextTrigger] = this;
        Battle.Current.triggerUses.Current.whyNot = null;
        return true;
    }

    /// <summary>
    /// Notifies the role's other running skills that the player has tried to use this skill. Some skills then continue with another action.
    /// Does nothing for passive and global skills.
    /// </summary>
    public virtual void SendSkillUsed() { }

    public bool IsTrue() => CanUseBySelf() && CanUseByConditions();
    public virtual bool CanUseBySelf() => false;
    public virtual bool CanUseByConditions() => false;
    public abstract bool Execute();
}
