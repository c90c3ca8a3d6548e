using System;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// The state of a trigger while it handles one event. A trigger can have several of these objects at once, because the skill that it starts
/// may raise another event for the same trigger.
/// </summary>
public sealed class TriggerUse
{
    /// <summary>
    /// A copy of the event's context. The sender may reuse the original for another event while this one is being handled.
    /// </summary>
    public readonly ObjectDictionary sent = new();

    /// <summary>The context that is passed to the skill.</summary>
    public readonly ObjectDictionary context = new();
    public Role? role;
    public RoleSkillBase? skill;

    /// <summary>
    /// Explains why the skill can't be used. Set by the check that has failed, and only called if the reason is logged.
    /// </summary>
    internal Func<TriggerUse, string>? whyNot;

    /// <summary>True if the skill's button only needs to know whether the skill can be used. The skill isn't started then.</summary>
    internal bool isQuestion;
}

public sealed partial class Battle
{
    internal readonly Nesting<TriggerUse> triggerUses = new();
}
