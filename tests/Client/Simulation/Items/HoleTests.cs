/*
 * Checks the life of holes: how roles enter and leave them, where they lead, and how the pool
 * supplies them. The map itself brings two holes, which the expected counts include.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class HoleTests
{
    [Fact]
    public void A_hole_that_closes_ejects_the_roles_inside()
    {
        using Walk walk = new(rules: match => match.hole_speed = 20);
        HoleManager holes = walk.Battle.holes;
        Hole hole = walk.Battle.gameHole.CreateHole(1, new(10, 0, 10), 60)!;
        walk.Place(9, 10).Steer(0, StateType.Hole);
        Assert.Equal([walk.Role], hole.roles);

        // The hole closes first and ejects its roles afterwards, so these are two separate waits.
        // It is removed from the battle only later.
        walk.Wait(() => !hole.info.isOpen);
        walk.Wait(() => hole.roles.Count == 0);
        Assert.True(CollisionUtil.CheckCircleCollision(walk.Role.model.Coord, hole.info.coord, 1, 1));
        Assert.False(walk.Role.model.HasState(StateType.Hole));

        walk.Wait(() => !holes.Has(hole.id), 10);
        Assert.Equal(2, holes.Count());
        // Getting the same object back shows that the pool reuses the removed hole, which must
        // then be valid again.
        Assert.Same(hole, walk.Battle.gameHole.CreateHole(1, new(12, 0, 10), -1));
        Assert.True(hole.info.IsValid());
    }

    [Fact]
    public void A_hole_can_lead_to_any_other_hole_but_never_to_itself()
    {
        using Walk walk = new();
        for (int i = 0; i < 2; i++) walk.Battle.gameHole.CreateHole(1, new(10 + 5 * i, 0, 10), -1);
        CollisionHoleAction action = walk.Role.model.collision!.chAction!;
        foreach (Hole hole in walk.Battle.holes.All())
        {
            // The exit is drawn at random. With four holes there are three exits, and if they are
            // equally likely, 60 draws miss one of them about once in ten billion runs.
            HashSet<Hole> exits = [.. Enumerable.Range(0, 60).Select(_ => action.checkOutHole(hole)!)];
            Assert.Equal(walk.Battle.holes.All().Where(other => other != hole), exits.OrderBy(exit => exit.id));
        }
    }

    [Fact]
    public void A_role_on_the_rim_of_a_hole_does_not_fall_in()
    {
        // rr is the squared radius, here of 2. At x = 12 the squared distance is exactly 4, which
        // doesn't count as inside, while one Epsilon nearer does.
        HoleInfo hole = new() { coord = new(10, 0, 10), rr = 4 };
        Assert.False(hole.IsCollision(12, 10));
        Assert.True(hole.IsCollision(12 - Fix.Epsilon, 10));
    }

    [Fact]
    public void New_holes_are_created_when_the_pool_is_empty()
    {
        using Walk walk = new(views: true);
        GameHole maker = walk.Battle.gameHole;
        for (int i = 0; i < 3; i++) maker.CreateHole(1, new(10 + i, 0, 10), -1);
        // Two holes from the map and three new ones make five, so index 4 is the last one created.
        Assert.Equal((5, "Hole_5", 5), (maker.holePool.nMaxGenID, walk.Battle.holes.GetByIndex(4)!.view!.GoHolder!.Name, walk.Battle.holes.Count()));
        Assert.Equal(5, walk.Battle.holes.GetByIndex(4)!.id);

        using LogLines log = new();
        Assert.Null(maker.CreateHole(7, default, -1));
        Assert.Equal(["GameHole.CreateHole: Can not find hole meta id: 7 from meta datas !"], log);
    }
}
