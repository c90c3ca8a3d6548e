using QVEngine.LuaType;

namespace Game;

/// <summary>
/// What triggers know while one event is handled. They themselves serve all roles and battles. A skill that starts can
/// cause events that start others, so that uses lie within each other.
/// </summary>
public sealed class TriggerUse
{
    /// <summary>What the sender of the event filled in; its own dictionary may carry other events meanwhile.</summary>
    public readonly ObjectDictionary sent = new();

    /// <summary>What the skill is started with.</summary>
    public readonly ObjectDictionary context = new();
    public Role? role;
    public RoleSkillBase? skill;
}

public sealed partial class Battle
{
    internal readonly Nesting<TriggerUse> triggerUses = new();
}
