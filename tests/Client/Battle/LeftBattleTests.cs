/*
 * Plays two battles in a row and checks that nothing still refers to the first one. Fight closes
 * the results of the first battle by starting the second, and returns only a weak reference. The
 * test then forces a collection. If the battle survives, WayTo searches from the static fields for
 * a chain of fields that leads to it and names that chain in the failure message.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Reflection;
using System.Runtime.CompilerServices;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class LeftBattleTests : IDisposable
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly GameRun _game = new();

    public void Dispose() => _game.Dispose();

    // Else each battle would stay in memory until the end of the game.
    [Fact]
    public void Nothing_leads_to_a_battle_once_its_results_are_closed_and_the_next_one_runs()
    {
        WeakReference last = Fight();
        // The first collection finds objects with finalizers, which hold their references until
        // they have run. The second one can then free what they held.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.True(last.Target == null, "It is still known as " + WayTo(last.Target));
    }

    /// <summary>
    /// If this were inlined, a temporary reference to the battle could live on in the caller's
    /// frame during the collection.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference Fight()
    {
        _game.Run("require('Play').start('stars')");
        _game.Until(() => GameLogic.s_logicFrame > 60);
        WeakReference battle = new(Battle.Current);
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        _game.Until(() => Scene.Find("UIRoot/Results/Again").Exists());
        Assert.Same(battle.Target, Battle.Current);
        _game.Run("require('Play').start('last_one')");
        _game.Until(() => GameLogic.s_logicFrame > 10);
        return battle;
    }

    /// <summary>
    /// Searches breadth-first, so it reports one of the shortest chains. Array items add no step to
    /// the name.
    /// </summary>
    private static string? WayTo(object? target)
    {
        Queue<(object Value, string Way)> open = [];
        HashSet<object> seen = new(ReferenceEqualityComparer.Instance);
        string? found = null;
        void Follow(object? value, string way)
        {
            if (value != null && value == target) found ??= way;
            else if (value is not (null or string or MemberInfo or Pointer or WeakReference) && !value.GetType().IsPrimitive && seen.Add(value)) open.Enqueue((value, way));
        }

        foreach (Assembly part in new[] { typeof(Battle).Assembly, typeof(SceneObject).Assembly })
        {
            foreach (Type type in part.GetTypes())
            {
                if (type.ContainsGenericParameters) continue;
                foreach (FieldInfo field in type.GetFields(Declared | BindingFlags.Static)) Follow(field.GetValue(null), $"{type.Name}.{field.Name}");
            }
        }
        while (found == null && open.TryDequeue(out var next))
        {
            if (next.Value is Array { Rank: 1 } items)
            {
                if (!items.GetType().GetElementType()!.IsPrimitive) foreach (object? item in (IEnumerable)items) Follow(item, next.Way);
                continue;
            }
            // Private fields of base classes aren't returned for a derived type, so each level is
            // read separately.
            for (Type? type = next.Value.GetType(); type != null; type = type.BaseType)
            {
                foreach (FieldInfo field in type.GetFields(Declared | BindingFlags.Instance))
                    if (!field.FieldType.IsPointer) Follow(field.GetValue(next.Value), $"{next.Way}.{field.Name}");
            }
        }
        return found;
    }
}
