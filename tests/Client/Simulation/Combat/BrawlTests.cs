/*
 * Plays whole brawls and checks that they are deterministic, unaffected by rendering and free of
 * leftovers. Determinism is checked by comparing lockstep hashes after each frame, so a failure
 * appears in the first frame that differs. Leftovers are found by comparing the text from Describe
 * before the fight with the text after it, once the roles have rested. Describe itself moves the
 * roles and runs frames, so it is part of the course of a brawl.
 */
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class BrawlTests
{
    private static readonly int s_threeMinutes = 3 * 60 * GameConst.logicFramesPerSecond;

    [Fact]
    public void A_long_fight_is_deterministic_and_has_no_lasting_effects()
    {
        using Brawl one = new(seed: 1), other = new(seed: 1);
        string before = Describe(one);
        // Describe has already lined up the first brawl and run frames in it. The second needs the
        // same treatment, or the two would start from different states.
        other.LineUp();
        int deaths = 0;
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleEndDead, _ => deaths++, false);
        for (int frame = 0; frame < s_threeMinutes; frame++)
        {
            one.Fight();
            other.Fight();
            if (!one.Battle.lockstep.hashes.SequenceEqual(other.Battle.lockstep.hashes)) Assert.Fail($"Frame {frame}:\n{State(one)}\n{State(other)}");
        }
        // Guards against a fight in which too little happens for the comparisons to mean much.
        Assert.True(deaths > 50, $"{deaths} deaths in both");

        // Thirty seconds without player actions let remaining effects run out before the roles are
        // compared.
        one.Rest(30 * GameConst.logicFramesPerSecond);
        AssertNoLastingEffects(one, before);
    }

    [Theory, InlineData(12, false), InlineData(3, true)]
    public void Random_skills_leave_nothing_behind_and_every_role_can_die(int fights, bool views)
    {
        for (int seed = 0; seed < fights; seed++)
        {
            using Brawl brawl = new(seed, Brawl.RandomTables(seed), views, isComplete: true);
            // The description must be taken before StartSkills, which starts passive skills that
            // could change the traits.
            string before = Describe(brawl);
            brawl.StartSkills();
            HashSet<Role> trapped = [];
            for (int frame = 0; frame < 500; frame++)
            {
                brawl.Fight();
                if (views) Draw(brawl, 1);
                AssertNobodyIsStuck(brawl, trapped);
            }
            KillEverybody(brawl);
            // Skills that never end would survive any rest, so they are stopped first. The rest
            // then gives other effects time to expire.
            brawl.StopSkills();
            brawl.Rest(500);
            AssertNoLastingEffects(brawl, before);
        }
    }

    /// <summary>Repeats each fight while another battle runs in the same process. The fights must not affect each other.</summary>
    [Fact]
    public void Fights_with_random_skills_are_deterministic()
    {
        for (int seed = 0; seed < 8; seed++)
        {
            GameConfig tables = Brawl.RandomTables(seed);
            List<string> alone = [];
            using (Brawl brawl = new(seed, tables, isComplete: true))
            {
                brawl.StartSkills();
                for (int frame = 0; frame < 500; frame++)
                {
                    brawl.Fight();
                    alone.Add(brawl.Battle.lockstep.GetHashString());
                }
            }
            using Brawl again = new(seed, tables, isComplete: true), beside = new(seed + 1, tables, isComplete: true);
            again.StartSkills();
            beside.StartSkills();
            foreach (string state in alone)
            {
                again.Fight();
                Assert.Equal(state, again.Battle.lockstep.GetHashString());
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
            // Only one of the two brawls is drawn, between its logic frames, so any change that
            // drawing makes to the game state shows up in the hashes.
            Draw(seen, 1);
            unseen.Fight();
            if (!seen.Battle.lockstep.hashes.SequenceEqual(unseen.Battle.lockstep.hashes)) Assert.Fail($"Frame {frame}:\n{State(seen)}\n{State(unseen)}");
        }
    }

    private static void Draw(Brawl brawl, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            // Another battle may have run last, so this one has to be entered before anything is
            // drawn.
            brawl.Battle.Enter();
            brawl.Battle.roles.Render(1 / 30f);
            brawl.Battle.bullets.Render(1 / 30f);
            brawl.Render(1 / 30f);
        }
    }

    /// <param name="trapped">The roles that overlapped an obstacle in the previous frame. Pushing them out can take one frame.</param>
    private static void AssertNobodyIsStuck(Brawl brawl, HashSet<Role> trapped)
    {
        foreach (Role role in brawl.Battle.roles.All())
        {
            string who = $"Fight {brawl.Seed}, frame {brawl.Battle.logicFrame}: {role.name} at {role.model.Coord}";
            Assert.True(CollisionUtil.CheckBorder(role.model.Coord, out _, out _), who + " is off the map.");
            // Add returns false if the role was already trapped in the previous check, so only two
            // frames in a row fail. An overlap in frames 10 and 11 fails, while one in 10 and 12
            // passes, because frame 11 removes the role.
            if (!Walk.IsFree(role) || brawl.FindTrap(role) is not { } trap) trapped.Remove(role);
            else if (!trapped.Add(role)) Assert.Fail($"{who} is inside {Walk.NameOf(trap)}.");
        }
    }

    private static void KillEverybody(Brawl brawl)
    {
        // The revive count identifies a life. A role that dies and revives between two checks is
        // alive again but has a different count, so it still counts as dead. Creatures that spawn
        // later are not in the list.
        List<(Role Role, int Life)> living = [.. brawl.Battle.roles.All().Where(role => role.model.Alive).Select(role => (role, role.model.ReviveCount))];
        foreach ((Role role, _) in living) role.AddHP(-role.model.MaxHP, null);
        for (int frame = 0; living.Count > 0; frame++)
        {
            // Roles in holes die when they come out.
            if (frame == 200) Assert.Fail($"Fight {brawl.Seed}: {living[0].Role.name} doesn't die.");
            brawl.Fight();
            living.RemoveAll(one => !one.Role.model.Alive || one.Role.model.ReviveCount != one.Life);
        }
    }

    private static void AssertNoLastingEffects(Brawl brawl, string before)
    {
        string after = Describe(brawl);
        char[] separators = [',', '\n'];
        // The message first lists the fragments that occur only afterwards. Traits that have
        // disappeared are not among them, so both full texts follow.
        if (after != before) Assert.Fail($"Fight {brawl.Seed} has changed the roles: {string.Join(',', after.Split(separators).Except(before.Split(separators)))}\nBefore:\n{before}\nAfter:\n{after}");
        Battle battle = brawl.Battle;
        Assert.Equal((0, 0, 0, 0), (battle.projectiles.Count(), battle.actionQuene.Count(), battle.bullets.Count(), battle.framers.Count()));
        Assert.Equal((0, 0, 0), (battle.holes.All().Sum(hole => hole.roles.Count), battle.bridges.listBridges.Sum(bridge => bridge.roles.Count),
            battle.grass.mapGrassFlaser.Values.Sum(patch => patch.Count)));
        Assert.Equal(0, GameMain.s_states.mapActives.Values.Sum(states => states.Count));
        // A role without a lock or a locked target passes, because null is not equal to false.
        Assert.DoesNotContain(battle.roles.All(), role => role is Summon || role.model.GetRoleLockTargetState()?.lockTarget?.owner.IsInBattle == false);
    }

    /// <summary>
    /// Returns one line per distinct role description, after lining up the roles so that position
    /// and terrain don't matter. Identical neutral creatures merge into one line, so their number
    /// has no influence, but a creature with a deviating trait adds a line and makes the comparison
    /// fail.
    /// </summary>
    private static string Describe(Brawl brawl)
    {
        brawl.LineUp();
        // With views, two seconds are drawn as well, in 60 steps of 1/30 second, before the traits
        // are read.
        if (brawl.Battle.hasViews) Draw(brawl, 60);
        // All neutral creatures have the same name, and should have the same traits.
        return string.Join('\n', brawl.Battle.roles.All().Select(role =>
            $"{role.name}: {string.Join(", ", Traits.Of(role))}, states {string.Join(' ', role.Components.Select(state => state.name))}").Distinct());
    }

    private static string State(Walk walk)
    {
        // The roles are read from a static field, so the battle of this walk must be entered
        // first.
        walk.Battle.Enter();
        return GameLogic.s_roles.GetHashString(new StringBuilder()).ToString();
    }
}
