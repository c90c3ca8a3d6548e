using System;
using System.Collections.Generic;
using System.Reflection;
using Zorva.Engine;

namespace Game;

// Logs exceptions that occur during the battle.
public sealed partial class Battle
{
    /// <summary>The exceptions logged so far, identified by the step that failed and the method that threw.</summary>
    private readonly HashSet<(MethodInfo Step, MethodBase? Place)> _failures = [];

    /// <summary>
    /// Logs an exception, but only once for each combination of step and throwing method, because many errors recur in every frame.
    /// </summary>
    internal void LogOnce(Exception e, Delegate step)
    {
        if (_failures.Add((step.Method, e.TargetSite))) EngineLog.Error(e);
    }
}
