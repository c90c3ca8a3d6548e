using System;
using System.Collections;
using System.Collections.Generic;
using System.Reflection;
using Game;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

public class LeftBattleTests
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    // Else it would keep its memory until the next battle replaces it, and longer.
    [Fact]
    public void Once_its_results_were_seen_nothing_of_a_battle_leads_to_its_roles()
    {
        // Of the game that another test ran.
        LuaState.ErrorOutput = null;
        GameMain.s_netGame = GameMain.s_netFight_Tcp = null;
        GameMain.s_netFight = GameMain.s_netFight_Udp = null;
        using Brawl brawl = new(seed: 1);
        for (int frame = 0; frame < 300; frame++) brawl.Fight();
        brawl.Battle.Leave();
        brawl.Battle.LeaveRoles();
        Assert.Equal([], WaysToRoles());
    }

    private static List<string> WaysToRoles()
    {
        var open = new Queue<(object Value, string Way)>();
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        List<string> found = [];
        void Follow(object? value, string way)
        {
            if (value is Role) found.Add(way);
            else if (value is not (null or string or MemberInfo or Pointer) && !value.GetType().IsPrimitive && seen.Add(value)) open.Enqueue((value, way));
        }

        foreach (Type type in typeof(Battle).Assembly.GetTypes())
        {
            if (type.ContainsGenericParameters) continue;
            foreach (FieldInfo field in type.GetFields(Declared | BindingFlags.Static)) Follow(field.GetValue(null), $"{type.Name}.{field.Name}");
        }
        while (open.TryDequeue(out var next))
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
