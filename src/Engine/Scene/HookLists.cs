using System;
using System.Collections.Generic;
using System.Reflection;

namespace Zorva.Engine;

/// <summary>The hooks that the main loop calls. The methods in <see cref="Behaviour"/> have the same names with the prefix "On".</summary>
internal enum Hook { FixedUpdate, Update, LateUpdate, Gui, Pause, Focus, Quit }

/// <summary>For each hook, the behaviours that implement it, in the order of their creation.</summary>
internal sealed class HookLists
{
    private static readonly Hook[] s_hooks = Enum.GetValues<Hook>();
    private static readonly Dictionary<Type, Hook[]> s_hooksOfType = [];

    private readonly List<Behaviour>[] _lists = Array.ConvertAll(s_hooks, _ => new List<Behaviour>());
    private readonly List<Behaviour> _starts = [];

    public void Add(Behaviour behaviour)
    {
        foreach (Hook hook in HooksOf(behaviour.GetType())) _lists[(int)hook].Add(behaviour);
    }

    public void AddStart(Behaviour behaviour) => _starts.Add(behaviour);

    /// <summary>Calls OnStart on new behaviours, then the hook on all behaviours that existed when this method was called.</summary>
    public void Run(Hook hook)
    {
        List<Behaviour> list = _lists[(int)hook];
        list.RemoveAll(static b => b.IsDestroyed);
        int count = list.Count;
        Start();
        for (int i = 0; i < count; i++) list[i].Call(hook);
    }

    private void Start()
    {
        int count = _starts.Count;
        for (int i = 0; i < count; i++) _starts[i].Start();
        _starts.RemoveRange(0, count);
    }

    private static Hook[] HooksOf(Type type)
    {
        if (s_hooksOfType.TryGetValue(type, out Hook[]? hooks)) return hooks;
        hooks = Array.FindAll(s_hooks, hook => type.GetMethod("On" + hook,
            BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)!.DeclaringType != typeof(Behaviour));
        s_hooksOfType.Add(type, hooks);
        return hooks;
    }
}
