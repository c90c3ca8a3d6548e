using System.Collections.Generic;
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
        [.. typeof(WorldObjectModel).GetProperties().Where(property => property.Name.StartsWith("Enable") && property.Name.EndsWith("Count")
            // Jumps increase this counter, and it only decreases while the role stands still. So it may differ after a fight.
            && property.Name != nameof(WorldObjectModel.EnableForceCollisionCount))];

    [Fact]
    public void A_long_fight_is_deterministic_and_has_no_lasting_effects()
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
        AssertNoLastingEffects(one, before);
    }

    /// <summary>Repeats each fight while another battle runs in the same process. The fights must not affect each other.</summary>
    [Fact]
    public void Fights_with_random_skills_are_deterministic_and_have_no_lasting_effects()
    {
        for (int seed = 0; seed < 8; seed++)
        {
            GameConfig tables = Brawl.RandomTables(seed);
            List<int> alone = [];
            using (Brawl brawl = new(seed, tables))
            {
                string before = Gates(brawl);
                for (int frame = 0; frame < 500; frame++)
                {
                    brawl.Fight();
                    alone.Add(brawl.Battle.lockstep.hash);
                }
                brawl.StopSkills();
                brawl.Rest(500);
                AssertNoLastingEffects(brawl, before);
            }
            using Brawl again = new(seed, tables), beside = new(seed + 1, tables);
            foreach (int hash in alone)
            {
                again.Fight();
                Assert.Equal(hash, again.Battle.lockstep.hash);
                beside.Fight();
            }
        }
    }

    [Fact]
    public void Rendering_does_not_affect_the_course_of_a_fight()
    {
        using Brawl seen = new(seed: 2, views: true), unseen = new(seed: 2);
        for (int frame = 0; frame < 600; frame++)
        {
            seen.Fight();
            seen.Battle.roles.Render(1 / 30f);
            seen.Battle.bullets.Render(1 / 30f);
            seen.Render(1 / 30f);
            unseen.Fight();
            if (!seen.Battle.lockstep.hashes.SequenceEqual(unseen.Battle.lockstep.hashes)) Assert.Fail($"Frame {frame}:\n{State(seen)}\n{State(unseen)}");
        }
    }

    private static void AssertNoLastingEffects(Brawl brawl, string gates)
    {
        Assert.Equal(gates, Gates(brawl));
        Battle battle = brawl.Battle;
        Assert.Equal((0, 0, 0, 0), (battle.projectiles.Count(), battle.actionQuene.Count(), battle.bullets.Count(), battle.framers.Count()));
    }

    private static string Gates(Brawl brawl)
    {
        StringBuilder text = new();
        foreach (Role role in brawl.Fighters)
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
