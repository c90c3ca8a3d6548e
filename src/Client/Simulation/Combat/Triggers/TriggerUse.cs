using QVEngine.LuaType;

namespace Game;

/// <summary>
/// The state of a trigger while it handles an event. Kept separately, because triggers are shared by all roles, and starting a skill may
/// raise events that use the same trigger again.
/// </summary>
public sealed class TriggerUse
{
    /// <summary>A copy of the event's context. The sender may reuse the original for other events in the meantime.</summary>
    public readonly ObjectDictionary sent = new();

    /// <summary>The context that is passed to the skill.</summary>
    public readonly ObjectDictionary context = new();
    public Role? role;
    public RoleSkillBase? skill;
}

public sealed partial class Battle
{
    internal readonly Nesting<TriggerUse> triggerUses = new();
}
