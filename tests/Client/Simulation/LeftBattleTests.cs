/*
 * Checks that finished battles and closed games can be garbage collected. Helper methods play a
 * battle and hand back only weak references, and AssertReleased then forces a collection and
 * expects their targets to be gone. If one survives, FindReference searches the object graph from
 * the static fields and names a chain of fields that leads to it.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Reflection;
using System.Runtime.CompilerServices;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class LeftBattleTests
{
    /// <summary>
    /// DeclaredOnly suits the walk through the base types below: private fields of a base class
    /// aren't reported for a derived type, and inherited ones would be visited twice.
    /// </summary>
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    // A leak here would keep every battle in memory until the game is closed.
    [Fact]
    public void A_battle_is_released_from_memory_when_its_results_are_closed_and_the_next_one_runs()
    {
        using GameRun game = new();
        AssertReleased(Fight(game));
    }

    // If a closed game leaked, the next game in the same process could receive its packets and run its scripts.
    [Fact]
    public void A_game_that_is_closed_during_a_battle_is_released_from_memory()
    {
        using LogLines log = new();
        foreach (WeakReference part in Play()) AssertReleased(part);
        Assert.DoesNotContain(log, line => line.Contains("Exception"));
    }

    private static void AssertReleased(WeakReference thing)
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // Objects with finalizers survive the first collection, so they and whatever they refer to
        // can only be freed by a second one.
        GC.Collect();
        Assert.True(thing.Target == null, $"{thing.Target} is still referenced by {FindReference(thing.Target)}");
    }

    /// <summary>
    /// Inlining could keep this method's locals alive in the caller's stack frame, and the objects
    /// would then look leaked.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference[] Play()
    {
        using GameRun game = new();
        game.Run("require('Play').fight { match = 1, seed = 7, lineUp = '1p-2a-3g-1a-2g-3a' }");
        game.Until(() => GameLogic.s_logicFrame > 60);
        // The weak references are created before the using declaration disposes of the game, while
        // the objects are still current.
        return [new(Battle.Current), new(GameMain.s_gameMain), new(EngineSystem.Instance!.LuaScriptManager)];
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Fight(GameRun game)
    {
        game.Run("require('Play').fight { match = 1, seed = 7, lineUp = '1p-2a-3g-1a-2g-3a' }");
        game.Until(() => GameLogic.s_logicFrame > 60);
        WeakReference battle = new(Battle.Current);
        // No match time is left now, so the battle goes on to its results.
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        game.Until(() => GameRun.ShowsFinalResults);
        // The battle is still the current one while its results are shown, so it is the next fight
        // that has to let go of it.
        Assert.Same(battle.Target, Battle.Current);
        game.Run("require('Play').fight { match = 2, seed = 7, lineUp = '1p-2t-3t-1a-2t-3t' }");
        game.Until(() => GameLogic.s_logicFrame > 10);
        return battle;
    }

    /// <summary>
    /// Searches breadth first, so the way it returns, such as Type.field.field, is among the
    /// shortest. It returns null if no way is found.
    /// </summary>
    private static string? FindReference(object? target)
    {
        Queue<(object Value, string Way)> open = [];
        // Compares by reference, because types with their own Equals could make two different
        // objects look like one.
        HashSet<object> seen = new(ReferenceEqualityComparer.Instance);
        string? found = null;
        void Follow(object? value, string way)
        {
            // The target is tested before the filter. Reflection objects, strings, primitives and
            // weak references are not searched any further.
            if (value != null && value == target) found ??= way;
            else if (value is not (null or string or MemberInfo or Pointer or WeakReference) && !value.GetType().IsPrimitive && seen.Add(value)) open.Enqueue((value, way));
        }

        foreach (Assembly part in new[] { typeof(Battle).Assembly, typeof(SceneObject).Assembly })
        {
            foreach (Type type in part.GetTypes())
            {
                // Static fields of an open generic type have no value that could be read.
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
            for (Type? type = next.Value.GetType(); type != null; type = type.BaseType)
            {
                foreach (FieldInfo field in type.GetFields(Declared | BindingFlags.Instance))
                    if (!field.FieldType.IsPointer) Follow(field.GetValue(next.Value), $"{next.Way}.{field.Name}");
            }
        }
        return found;
    }
}
