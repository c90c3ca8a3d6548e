using System.Linq;
using System.Reflection;
using System.Text;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class BrawlTests
{
    private static readonly int s_threeMinutes = 3 * 60 * GameConst.logicFramesPerSecond;

    private static readonly PropertyInfo[] s_gates =
        [.. typeof(WorldObjectModel).GetProperties().Where(property => property.Name.StartsWith("Enable") && property.Name.EndsWith("Count"))];

    [Fact]
    public void A_long_fight_goes_the_same_way_twice_and_leaves_nothing_behind()
    {
        using Brawl one = new(seed: 1), other = new(seed: 1);
        string before = Gates(one);
        int deaths = 0;
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleEndDead, _ => deaths++, false);
        for (int frame = 0; frame < s_threeMinutes; frame++)
        {
            one.Fight();
            other.Fight();
            if (!one.Battle.lockstep.hashes.SequenceEqual(other.Battle.lockstep.hashes)) Assert.Fail($"Frame {frame}:\n{State(one)}\n{State(other)}");
        }
        Assert.True(deaths > 50, $"{deaths} deaths in both");

        one.Rest(30 * GameConst.logicFramesPerSecond);
        Assert.Equal(before, Gates(one));
        Assert.Equal((0, 0, 0, 0), (one.Battle.projectiles.Count(), one.Battle.actionQuene.Count(), one.Battle.bullets.Count(), one.Battle.framers.Count()));
    }

    private static string Gates(Brawl brawl)
    {
        StringBuilder text = new();
        foreach (Role role in brawl.Battle.roles.All())
        {
            text.Append($"{role.name}: {string.Join(' ', s_gates.Select(gate => $"{gate.Name[6..^5]} {gate.GetValue(role.model)}"))}, ");
            text.Append($"Strength {role.model.EnableDestroyCollider}, speed {role.model.AttrSpeedBonus}, states {string.Join(' ', role.Components.Select(state => state.name))}\n");
        }
        return text.ToString();
    }

    private static string State(Walk walk)
    {
        walk.Battle.Enter();
        return GameLogic.s_roles.GetHashString(new StringBuilder()).ToString();
    }
}
