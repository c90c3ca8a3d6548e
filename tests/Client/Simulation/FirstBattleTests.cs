using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class FirstBattleTests
{
    /// <summary>A mod that enables an event and changes the current battle while it is loading.</summary>
    private const string Mod = """
        Game.RoleModel.s_Enable_EnterGrass = true
        Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.RoleEnterGrass, function(context)
          Game.GameLogic.s_roles:Get(context.RoleID):AddHP(-10)
          entered = true
        end, false)
        Game.GameLogic.s_roles.RoleCount = Game.MathUtil.Random(7, 9, 0, 0, 0)
        """;

    // Otherwise, players who have played different numbers of battles would desync.
    [Fact]
    public void The_first_battle_after_the_start_does_not_differ_from_later_ones()
    {
        using ModScript mod = new("Mods", Mod);
        using GameRun game = new();
        Dictionary<string, object> first = Play(game), later = Play(game);
        Assert.Empty(first.Where(part => later.TryGetValue(part.Key, out object? value) && !value.Equals(part.Value)).Take(5));
    }

    private static Dictionary<string, object> Play(GameRun game)
    {
        game.Run("entered = false");
        Battle battle = game.Begin();
        GameRun.Push(300);
        Assert.Equal(true, game.Get("entered"));
        Dictionary<string, object> contents = Contents(battle);
        game.Leave();
        return contents;
    }

    /// <summary>Returns all numbers, flags and texts in the battle's data, by their paths.</summary>
    private static Dictionary<string, object> Contents(Battle battle)
    {
        Dictionary<string, object> contents = [];
        HashSet<object> seen = new(ReferenceEqualityComparer.Instance);
        Queue<(object? Value, string Path)> open = new([(battle, "")]);
        while (open.TryDequeue(out var next))
        {
            (object? value, string path) = next;
            // These types measure the real time or only affect sounds.
            if (value is null or MemberInfo or Delegate or BattleNumbers or SimulateInterval or BattleSounds) continue;
            Type type = value.GetType();
            if (type.IsPrimitive || type.IsEnum || value is string) contents[path] = value;
            else if (type.IsValueType || seen.Add(value)) Open(value, type, path);
        }
        return contents;

        void Open(object value, Type? type, string path)
        {
            if (value is IEnumerable items && (type!.IsArray || type.Namespace!.StartsWith("System")))
            {
                int count = 0;
                foreach (object? item in items) open.Enqueue((item, $"{path}[{count++}]"));
                contents[path + ".Count"] = count;
                return;
            }
            // Doesn't follow references to scene objects and other parts of the engine.
            for (; type != null && type.Assembly != typeof(SceneObject).Assembly; type = type.BaseType)
            {
                foreach (FieldInfo field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    open.Enqueue((field.GetValue(value), $"{path}.{field.Name}"));
            }
        }
    }
}
