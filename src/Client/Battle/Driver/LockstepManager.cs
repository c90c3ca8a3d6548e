using System.Collections.Generic;

namespace Game;

/// <summary>What a logic frame does, in the one order that all clients share.</summary>
public sealed partial class LockstepManager
{
    public readonly ClientSimulation simulation = new();
    public readonly ReplayManager replayManager = new();

    /// <summary>The parts of the last frame's state hash.</summary>
    public readonly List<int> hashes = [];

    /// <summary>Of the state after the last frame.</summary>
    public int hash;

    private void simulateFrame()
    {
        Battle battle = Battle.Current;
        if (battle.match.IsTimeUp()) return;

        battle.match.BeforeSimulate();
        battle.roles.BeforeSimulate();
        battle.foods.BeforeSimulate();
        battle.stars.BeforeSimulate();
        battle.tools.BeforeSimulate();
        battle.bullets.BeforeSimulate();

        simulation.Simulate(0, false);

        battle.match.Simulate();
        battle.generator.Simulate();
        battle.projectiles.Simulate();
        battle.actionQuene.Simulate();
        battle.framers.Simulate();

        battle.roles.Simulate();
        battle.foods.Simulate();
        battle.tools.Simulate();
        battle.stars.Simulate();
        battle.holes.Simulate();
        battle.bullets.Simulate();
        battle.bridges.Simulate();
        battle.grass.Simulate();

        hashes.Clear();
        hash = GetHash(hashes);
        battle.match.AfterSimulate();
    }

    /// <summary>What all clients must agree on, and its parts: id and hash of each role, then a number for each kind of thing.</summary>
    public int GetHash(List<int> list)
    {
        Battle battle = Battle.Current;
        int roles = battle.roles.GetHash(list);
        int foods = battle.foods.GetHash(), tools = battle.tools.GetHash(), stars = battle.stars.GetHash();
        int holes = battle.holes.GetHash(), bullets = battle.bullets.GetHash(), framers = battle.framers.GetHash();
        list.Add(foods);
        list.Add(tools);
        list.Add(stars);
        list.Add(holes);
        list.Add(bullets);
        list.Add(framers);
        return roles ^ foods ^ tools ^ stars ^ holes ^ bullets ^ framers;
    }
}
