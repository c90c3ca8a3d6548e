using System;
using System.Collections.Generic;
using System.Reflection;
using Zorva.Engine;

namespace Game;

// What went wrong in this battle.
public sealed partial class Battle
{
    /// <summary>The steps of a frame, with the methods that failed in them.</summary>
    private readonly HashSet<(MethodInfo Step, MethodBase? Place)> _failures = [];

    /// <summary>Tells the log of a failure, but only once for each place: most come again in every frame.</summary>
    internal void Tell(Exception e, Delegate step)
    {
        if (_failures.Add((step.Method, e.TargetSite))) EngineLog.Error(e);
    }
}
