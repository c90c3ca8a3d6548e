using QVEngine.LuaType;

namespace Game;

/// <summary>Decides whether an event starts a skill.</summary>
public abstract class Trigger : BaseData
{
    /// <summary>False when the context names no role that has the skill.</summary>
    public virtual bool SetContext(ObjectDictionary cxt) => true;
    public virtual bool CanUseBySelf() => false;
    public virtual bool CanUseByConditions() => false;
}
