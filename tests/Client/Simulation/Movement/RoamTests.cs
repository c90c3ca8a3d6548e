/*
 * Lets a Crowd of roles wander for many frames and checks rules that must hold whatever happens,
 * rather than fixed positions. One test examines each role's position and locks, one compares two
 * battles with the same input by their hashes, and one measures memory over many battles. Failure
 * messages name the frame, as that is where an investigation has to start.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Checks invariants while roles move around randomly on the first map.</summary>
public class RoamTests
{
    [Theory, InlineData(false), InlineData(true)]
    public void Roles_that_move_at_random_never_enter_obstacles_or_leave_the_map(bool swims)
    {
        using Crowd crowd = new(swims: swims);
        Dictionary<Role, FixVec3> free = [];
        for (int frame = 0; frame < 5000; frame++)
        {
            crowd.Wander();
            foreach (Role role in crowd.Battle.roles.All())
            {
                FixVec3 at = role.model.Coord;
                string who = $"Frame {crowd.Battle.logicFrame}: {role.name} at {at}";
                Assert.True(CollisionUtil.CheckBorder(at, out _, out _), who + " is off the map.");
                // Remove both fetches and clears the last position. A role is compared only if it
                // was free in two successive frames, so movement by a dash or a jump is not
                // mistaken for an error.
                bool wasFree = free.Remove(role, out FixVec3 from);
                if (!Walk.IsFree(role)) continue;
                free.Add(role, at);
                if (wasFree) AssertInvariants(crowd, role, from, who);
            }
        }
    }

    private static void AssertInvariants(Crowd crowd, Role role, FixVec3 from, string who)
    {
        RoleModel model = role.model;
        // These counters record locks on abilities. For a free role they have to be back at 0, or
        // some state has ended without releasing what it locked.
        Assert.True(model is { EnableMoveCount: 0, EnableReceiveLeftJoystickOperationCount: 0, EnableSkillCount: 0, EnableDeadCount: 0, EnableFoodCount: 0, EnableStarCount: 0 },
            who + " has an ability that is still locked.");
        if (crowd.FindTrap(role) is { } trap) Assert.Fail($"{who} is inside {Walk.NameOf(trap)}.");
        // From time to time, the test itself moves the role to another position.
        bool isPut = (crowd.Battle.logicFrame - 1 + role.id * 50) % 300 == 0;
        // Role 1, for example, is skipped in frames 251 and 551, where frame - 1 + 50 is a
        // multiple of 300.
        Assert.True(isPut || FixMath.Distance(from, model.Coord) < 1, $"{who} came from {from}.");
    }

    [Fact]
    public void The_same_input_results_in_the_same_battle_with_and_without_rendering()
    {
        using Crowd seen = new(views: true, swims: true), unseen = new(swims: true);
        for (int frame = 0; frame < 1500; frame++)
        {
            seen.Wander();
            seen.Render(1 / 30f);
            unseen.Wander();
            // The hashes are compared after every frame, so the message shows the first frame that
            // differs and not a later consequence.
            if (!seen.Battle.lockstep.hashes.SequenceEqual(unseen.Battle.lockstep.hashes)) Assert.Fail($"Frame {frame}:\n{State(seen)}\n{State(unseen)}");
        }
    }

    private static string State(Walk walk)
    {
        // The roles are read from a static field. Two battles exist at once, so the wanted one has
        // to be entered first.
        walk.Battle.Enter();
        return GameLogic.s_roles.GetHashString(new System.Text.StringBuilder()).ToString();
    }

    [Fact]
    public void A_hundred_battles_leak_no_memory()
    {
        long after3 = 0;
        for (int i = 0; i < 100; i++)
        {
            using (Crowd crowd = new())
            {
                for (int frame = 0; frame < 20; frame++) crowd.Wander();
            }
            // The baseline is taken after three battles, so that caches filled only once do not
            // count as a leak.
            if (i == 2) after3 = System.GC.GetTotalMemory(forceFullCollection: true);
        }
        // The other 97 battles together may add at most 1 MiB. Using less memory than before is
        // fine, hence the open lower bound.
        Assert.InRange(System.GC.GetTotalMemory(forceFullCollection: true) - after3, long.MinValue, 1 << 20);
    }
}
