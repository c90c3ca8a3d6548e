using System.Collections.Generic;

namespace Game;

// The uses of triggers that are under way, each inside the one before. The first serves whoever only asks.
public sealed partial class Battle
{
    private readonly List<TriggerUse> _triggerUses = [new()];
    private int _triggerDepth;

    internal TriggerUse TriggerUse => _triggerUses[_triggerDepth];

    internal TriggerUse BeginTriggerUse()
    {
        if (++_triggerDepth == _triggerUses.Count) _triggerUses.Add(new());
        return TriggerUse;
    }

    internal void EndTriggerUse() => _triggerDepth--;

    /// <summary>Lets go of the roles.</summary>
    internal void ClearTriggerUses()
    {
        foreach (TriggerUse use in _triggerUses) use.Clear();
    }
}
