/*
 * Checks how creatures spawn, die, come back and get removed, in battles that an Arena steps frame
 * by frame. Creatures come either from the spawn items of a map or from GameRole.CreateNeutral.
 * The map gives the test no reference to what it spawns, so Slimes and Find search the roles of
 * the battle for Neutral instances. Both star and Jedi modes are covered where the spawning rules
 * matter.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class NeutralTests
{
    private const int Slime = 401;

    [Theory, InlineData(GameModeType.Star), InlineData(GameModeType.Jedi)]
    public void A_killed_creature_disappears_and_respawns_with_full_HP(GameModeType mode)
    {
        using Arena arena = new(new TestMap().AddItems(Slime, 10, 10, every: 200, times: 0), mode, roles: 2);
        arena.Wait(1);
        Neutral slime = Find(arena)!;
        int hp = slime.model.Hp;
        // Star power and the hurt entry of the first, non-lethal hit are leftovers that must be
        // gone after the respawn.
        slime.model.SetStarPower(50);
        slime.AddHP(-30, null);
        slime.AddHP(-10000, null);
        Assert.Equal(-1, slime.Rank);
        // The dead creature stays registered for revive_frame frames: it is still found one frame
        // before that, and gone at the last one.
        arena.Wait(arena.Match.revive_frame - 1);
        Assert.Same(slime, Find(arena));
        arena.Wait(1);
        Assert.Null(Find(arena));

        List<EventMessageType> events = [];
        for (EventMessageType type = EventMessageType.RoleInitComplete; type <= EventMessageType.RoleStarCommit; type++)
        {
            // A for loop has one variable for all its rounds, so without this copy each listener
            // would record the final value of type.
            EventMessageType heard = type;
            GameMain.s_eventManager.AddEventListener(type, data => { if (data.GetInt(EventKey.RoleID) == slime.id) events.Add(heard); }, false);
        }
        int draws = 0;
        // The callback runs for each random number drawn. The respawn must draw none, as the check
        // for 0 below shows.
        MathUtil.SetRandomSeed(1, (_, _, _, _, _) => draws++);
        arena.Wait(() => Find(arena) != null, 200);
        Assert.Equal([EventMessageType.RoleGenerateComplete], events);
        Assert.Equal(0, draws);
        // The spawn reuses the same object, so whatever the first life changed must have been
        // reset.
        Assert.Same(slime, Find(arena));
        Assert.Equal((true, hp, 0, 0), (slime.model.Alive, slime.model.Hp, slime.model.StarPower, slime.model.listHurtInfos.Count));
        Assert.False(slime.model.HasState(StateType.Dead));
        Assert.Equal((hp, true), (slime.model.MaxHP, slime.model.EnableMove && slime.model.EnableSkill && !slime.model.EnableUnEffect));
        Assert.Equal(arena.Match.life_max, slime.model.Life);
    }

    [Theory, InlineData(GameModeType.Star), InlineData(GameModeType.Jedi)]
    public void A_spawn_point_creates_a_new_slime_only_after_the_previous_one_has_died(GameModeType mode)
    {
        using Arena arena = new("Map1", mode, roles: 2);
        foreach (Role role in arena.Battle.roles.All()) role.model.EnableInvincible = true;
        arena.Wait(() => Slimes(arena).Length == 2, 200);
        // Many more frames pass while both slimes live, and no third one may appear.
        arena.Wait(350);
        Role[] slimes = Slimes(arena);
        Assert.Equal(2, slimes.Length);

        Fix x = slimes[0].model.Coord.x;
        slimes[0].AddHP(-10000, null);
        arena.Wait(() => Slimes(arena).Length == 1, 100);
        arena.Wait(() => Slimes(arena).Length == 2, 350);
        // The x coordinate tells which spawn point made the new slime: it must be the one whose
        // slime was killed.
        Assert.Contains(x, Slimes(arena).Select(slime => slime.model.Coord.x));
    }

    [Fact]
    public void A_creature_that_a_script_creates_does_not_replace_the_one_of_the_map()
    {
        using Arena arena = new(new TestMap().AddItems(Slime, 10, 10, every: 50, times: 0), GameModeType.Star, roles: 1);
        arena.Wait(1);
        GameRole creatures = arena.Battle.gameRole;
        // With the map's creature gone, its spawn point is due again. The scripted creature must
        // not count as its replacement, so 50 frames later there are two.
        creatures.DestroyNeutral(Find(arena)!);
        creatures.CreateNeutral(90, new(5, 0, 5));
        arena.Wait(50);
        Assert.Equal(2, Slimes(arena).Length);
    }

    [Fact]
    public void A_removed_creature_ends_its_skills_and_is_registered_nowhere()
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 2);
        Battle battle = arena.Battle;
        GrassConfig_Fix patch = arena.Config.listGrasses[0];
        Neutral slime = battle.gameRole.CreateNeutral(90, new(patch.x, 0, patch.z))!;
        RoleModel model = slime.model, enemy = arena.Role(2).model;
        CollideConfig_Fix bridge = arena.Collider("Bridge");
        Hole hole = battle.holes.First()!;
        AIBrain bot = new(arena.AddRole(bot: AIType.Attack));
        ((RoleAI)bot.owner.model.ai!).AttackTarget = slime;

        model.StartSquash(30);
        model.EnterGrass(patch);
        arena.Wait(1);
        // In the next logic frame, the creature would hit the enemy.
        Field.Hit(slime, enemy.owner, 10);
        arena.Wait(1);
        // Moves the enemy onto the creature, within reach of its attack. If the skill outlived the
        // removal, the enemy would lose HP in the five frames at the end.
        enemy.owner.ChangePos(model.Coord);
        model.EnterBridge(bridge);
        model.EnterHole(hole, battle.holes.GetByIndex(1)!);
        enemy.StartLockTarget(model);
        GrassManager.Main tuft = Assert.Single(battle.grass.mapGrassFlaser[patch.gc.id].Values);
        // Makes sure that the hole, the bridge, the lock and the bot all refer to the creature,
        // since the same checks after its removal would otherwise prove nothing.
        Assert.Equal((1, 1, true, true), (hole.roles.Count, battle.bridges.mapBridges[bridge.cc.id].roles.Count, enemy.HasState(StateType.LockTarget), bot.HasAttackTarget()));

        // The tuft counts the roles in it. Exactly one must leave, so the count is compared with
        // its earlier value and not with 0.
        int pressed = tuft.roleNum, hp = enemy.Hp;
        battle.gameRole.DestroyNeutral(slime);
        Assert.Equal((0, 0, false, false), (hole.roles.Count, battle.bridges.mapBridges[bridge.cc.id].roles.Count, enemy.HasState(StateType.LockTarget), bot.HasAttackTarget()));
        Assert.Equal(pressed - 1, tuft.roleNum);
        arena.Wait(5);
        Assert.Equal(hp, enemy.Hp);
    }

    [Fact]
    public void A_spawn_point_can_spawn_several_creatures_at_once()
    {
        using Arena arena = new(new TestMap().AddItems(Slime, 10, 10, times: 3), GameModeType.Star, roles: 1);
        arena.Wait(1);
        Assert.Equal(3, Slimes(arena).Length);
    }

    private static Role[] Slimes(Arena arena) => [.. arena.Battle.roles.All().Where(role => role is Neutral)];

    /// <summary>
    /// Returns null if there is no creature, and throws if there are several, so it suits only
    /// tests with a single one.
    /// </summary>
    private static Neutral? Find(Arena arena) => arena.Battle.roles.All().OfType<Neutral>().SingleOrDefault();

    [Fact]
    public void New_creatures_are_created_when_the_pool_is_empty()
    {
        using Arena arena = new(new TestMap().AddItems(Slime, 10, 10, numX: 3), GameModeType.Star, roles: 1);
        arena.Wait(1);
        // Creatures get consecutive IDs from 1001, which keeps them apart from the small IDs of
        // roles.
        Assert.Equal([1001, 1002, 1003], arena.Battle.roles.All().OfType<Neutral>().Select(neutral => neutral.id));
        // 77 is not a known creature, so the result is null and not an exception.
        Assert.Null(arena.Battle.gameRole.CreateNeutral(77, default));
    }
}
