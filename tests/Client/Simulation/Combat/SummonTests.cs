/*
 * Checks the life of a summoned creature: how it is summoned, leaves, dies and comes back. The
 * constructor fills the summon pool by hand, and adding a role then gives it a wolf of its own,
 * which waits outside the battle until SummonWolf applies a summon effect. The same Summon object
 * is used again for later summons, so many tests damage, move or kill it first and check what is
 * left of that afterwards. The last test runs the whole path in a Duel with skills from tables.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Roles 2 and 3 are in different teams. Each can summon a wolf.</summary>
public sealed class SummonTests : IDisposable
{
    private const int Wolf = 50;

    private readonly Field _field = new();
    private readonly Role _enemy;
    private readonly Role _caster;
    private readonly Summon _wolf;

    /// <summary>
    /// The order matters: the pool must hold its two wolves before roles 2 and 3 are added, because
    /// a role receives its summon when it is added. The wolves get their ids in the same order,
    /// 2001 for the enemy and 2002 for the caster.
    /// </summary>
    public SummonTests()
    {
        SummonMeta meta = new() { id = Wolf, name = "Wolf", hp_max = 100, speed = Fix.Ratio(1, 10), radius = Fix.Ratio(1, 2), height = 1 };
        RoleItemConfig config = new() { name = "Wolf", cfg_id = Wolf, roleType = RoleType.Summon, metaRole = meta };
        _field.Add(1);
        _field.Config.summonConfig.mapRole2SummonItems[0] = [new() { cfg_id = Wolf, config = config }];
        SummonPool pool = _field.Battle.gameRole.summonPool;
        pool.mapSummonCategory[Wolf] = new() { item = config, name_role = "Wolf", initCount = 2 };
        pool.Init();
        _enemy = _field.Add(2, team: 2);
        _caster = _field.Add(3, team: 3);
        _wolf = _caster.summons.Single();
        _field.Run(1);
    }

    public void Dispose() => _field.Dispose();

    private bool IsWolfPresent => _field.Battle.roles.Has(_wolf.id);

    /// <summary>
    /// Effect type 13 summons. The row adds further fields, and the default lifetime of -1 means
    /// that the wolf stays until something else removes it.
    /// </summary>
    private TestEffects SummonWolf(string row = "lifetime = -1") => new TestEffects(_caster, $"{{ type = 13, summon_id = {Wolf}, {row} }}") { At = new FixVec3(12, 0, 12) }.Hit();

    [Fact]
    public void Each_role_has_its_own_creature_which_appears_only_when_summoned()
    {
        Assert.Equal([(2001, 2, _enemy), (2002, 3, _caster)],
            new[] { _enemy, _caster }.Select(role => role.summons.Single()).Select(wolf => (wolf.id, wolf.model.TeamID, wolf.triggerRole!)));
        // The wolf already exists as an object of its owner, but it is not among the roles of the
        // battle yet.
        Assert.False(IsWolfPresent);
        SummonWolf();
        _field.Run(1);
        Assert.Equal((true, new FixVec3(12, 0, 12)), (IsWolfPresent, _wolf.model.coord));
        Assert.Equal((_wolf, true), (_field.Battle.roles.Get(2002), _wolf.HasTag(TagType.Summon)));
    }

    // The wolf is summoned just before frame 1. The numbers are the first and last frame in which it is present, or 0 for never.
    [Theory]
    [InlineData("lifetime = 5", 1, 4)]
    [InlineData("lifetime = 5, delay = 1", 1, 4)]
    [InlineData("lifetime = 5, delay = 3", 3, 6)]
    [InlineData("lifetime = 1", 0, 0)]
    [InlineData("lifetime = -1", 1, 30)]
    public void A_summoned_creature_stays_for_its_lifetime(string row, int first, int last)
    {
        SummonWolf(row);
        // The filter itself advances the battle by one frame per number, so it must be evaluated
        // exactly once, which the array ensures. A lifetime of 5 gives four frames of presence,
        // and a delay of 3 moves them from 1 to 4 to 3 to 6.
        int[] frames = [.. Enumerable.Range(1, 30).Where(_ =>
        {
            _field.Run(1);
            return IsWolfPresent;
        })];
        Assert.Equal((first, last), (frames.FirstOrDefault(), frames.LastOrDefault()));
    }

    // On the walkability maps, a square is 0.2 units wide.
    [Theory]
    [InlineData(GridMap.Blocked, 12, 12, 60, 70)]
    [InlineData(GridMap.Passable, 12, 12, 60, 70)]
    [InlineData(GridMap.Blocked, -3, 25, 0, 99)]
    public void A_creature_that_cannot_stand_where_it_is_summoned_appears_nearby(byte obstacle, int x, int z, int column, int row)
    {
        // The point (12, 12) is in square 12 / 0.2 = 60, inside the area from 50 to 69, so row 70
        // is the first one beyond it. Both kinds of squares keep the wolf out. A point off the map
        // ends up in the nearest border square, 0 or 99.
        _field.Map.SetSquares(50, 50, 69, 69, obstacle);
        _wolf.model.Reset(new(x, 0, z), -1, false);
        Assert.Equal((CollisionManager.CentreOfMapSquare(column), CollisionManager.CentreOfMapSquare(row)), (_wolf.model.coord.x, _wolf.model.coord.z));
    }

    [Fact]
    public void A_creature_that_is_summoned_onto_a_ledge_stands_on_it()
    {
        // The values are hundredths of a unit: the ledge is centred on (12, 12), where the wolf is
        // summoned, and a height of 150 puts it at y = 1.5.
        CollideConfig ledge = TestMap.Box(1200, 1200, 200, 200);
        (ledge.canClimb, ledge.heightClimb) = (true, 150);
        _field.Map.Add(ledge);
        _field.Watch(EventMessageType.RoleEnterHighLand, EventMessageType.RoleInitComplete);
        SummonWolf();
        _field.Run(30);
        // The wolf must be announced as ready before it enters the ledge, and each event may occur
        // once.
        Assert.Equal([$"RoleInitComplete {_wolf.id}", $"RoleEnterHighLand {_wolf.id}"], _field.Events);
        Assert.Equal((new FixVec3(12, Fix.Ratio(3, 2), 12), true), (_wolf.model.coord, _wolf.model.HasState(StateType.HighLand)));
    }

    [Fact]
    public void Summoning_a_creature_again_moves_it_to_the_new_place()
    {
        SummonWolf("lifetime = 10");
        _field.Run(8);
        // This flight would carry the wolf to (3, 3) within ten frames. The second summon has to
        // stop it, or the wolf would not stay at its new place.
        _wolf.model.StartCurve(MoveParamManager.GetCurveMoveParam(CurveLineType.Para, _wolf.model.coord, new(3, 0, 3), 10, null));
        _wolf.model.EnterVictory(new(new() { teamID = _wolf.model.TeamID }));
        _wolf.AddHP(-30, null);
        SummonWolf("lifetime = 10");
        _field.Run(8);
        // 16 frames have passed since the first summon, so the wolf is present only because the
        // second one restarted its lifetime. It was still in the battle when summoned, so it keeps
        // its damage: 100 - 30 = 70.
        Assert.Equal((true, new FixVec3(12, 0, 12), 70, false), (IsWolfPresent, _wolf.model.coord, _wolf.model.Hp, _wolf.model.HasState(StateType.Victory)));
    }

    [Fact]
    public void A_creature_summoned_again_after_its_lifetime_has_full_HP_and_no_states()
    {
        SummonWolf("lifetime = 10");
        _field.Run(2);
        // The state lasts 90 frames, far longer than the lifetime, so it can't end by itself
        // before the wolf is summoned again.
        new TestEffects(_enemy, "{ type = 5, states = { { type = 2, duration = 90 } } }").Hit(_wolf);
        Field.Hit(_wolf, _enemy, 30);
        Assert.False(_wolf.model.EnableMove);
        _field.Run(10);
        // Leaving the battle removes the components but does not heal. The HP are restored by the
        // next summon.
        Assert.Equal((false, 70, 0), (IsWolfPresent, _wolf.model.Hp, _wolf.Components.Count));
        SummonWolf();
        _field.Run(1);
        Assert.Equal((true, 100, true), (IsWolfPresent, _wolf.model.Hp, _wolf.model.EnableMove));
    }

    [Fact]
    public void A_creature_that_was_pushed_faces_its_walking_direction_after_it_is_summoned_again()
    {
        SummonWolf();
        _field.Run(1);
        new TestEffects(_enemy, "{ type = 3, toward = 2, speed = 20, t1 = 9 }").Hit(_wolf);
        _field.Run(3);
        SummonWolf();
        _field.Run(1);
        // The push can make the wolf face another way than it walks. If that were left over,
        // changing the angle would not change the facing.
        _wolf.model.Angle = 90;
        Assert.Equal(90, _wolf.model.Facing2Angle());
    }

    [Theory]
    // After 5 frames, the wolf is still dying. After 60, it is long dead.
    [InlineData(5)]
    [InlineData(60)]
    public void A_killed_creature_is_alive_with_full_HP_when_summoned_again(int frames)
    {
        SummonPool pool = _field.Battle.gameRole.summonPool;
        SummonWolf();
        _field.Run(1);
        // Movement is switched off by hand to show that summoning the wolf turns it on again.
        _wolf.model.EnableMove = false;
        Field.Hit(_wolf, _enemy, 500);
        _field.Run(frames);
        // A dead wolf stays in the battle and among the active summons for a while, so the two
        // rows summon it from different states: while it is active, and after it has been returned
        // to the pool.
        Assert.Equal((frames < 30, frames < 30), (IsWolfPresent, pool.mapActives[Wolf].Contains(_wolf)));

        SummonWolf();
        _field.Run(1);
        RoleModel model = _wolf.model;
        Assert.Equal((true, true, 100, false), (IsWolfPresent, model.Alive, model.Hp, model.HasState(StateType.Dead)));
        Assert.True(model is { EnableMove: true, EnableSkill: true, EnableRotation: true, EnableUnEffect: false });
        // The two active wolves are those of both roles. None is free, so the killed wolf itself
        // was taken back from the pool.
        Assert.Equal(2, pool.mapActives[Wolf].Count);
        Assert.Empty(pool.mapFrees[Wolf]);
        // What remains of the first death must not remove the revived wolf later.
        _field.Run(60);
        Assert.True(IsWolfPresent);
    }

    [Fact]
    public void A_creature_that_was_killed_in_the_air_is_alive_when_summoned_again()
    {
        SummonWolf();
        _field.Run(1);
        // The wolf is killed in mid-flight, and just one frame passes before it is summoned again,
        // so neither the flight nor the death has come to its end.
        _wolf.model.StartCurve(MoveParamManager.GetCurveMoveParam(CurveLineType.Para, _wolf.model.coord, new(3, 0, 3), 10, null));
        Field.Hit(_wolf, _enemy, 500);
        _field.Run(1);
        SummonWolf();
        _field.Run(5);
        Assert.Equal((true, 100), (_wolf.model.Alive, _wolf.model.Hp));
    }

    /// <summary>Neutral creatures that spawn during a battle can have summons, too.</summary>
    [Fact]
    public void A_role_that_is_created_later_does_not_get_the_dead_creature_of_another_one()
    {
        SummonWolf();
        _field.Run(1);
        Field.Hit(_wolf, _enemy, 500);
        _field.Run(60);
        // By now the dead wolf is back in the pool, but it still belongs to role 3. The new role
        // must get another creature, or two roles would share one.
        Role late = _field.Add(4, team: 4);
        Assert.NotSame(_wolf, late.summons.Single());
        Assert.Equal(3, _wolf.model.TeamID);
    }

    [Fact]
    public void A_role_cannot_summon_a_creature_that_it_does_not_have()
    {
        using LogLines log = new();
        new TestEffects(_caster, "{ type = 13, summon_id = 51 }").Hit();
        // The id 51 is not configured for any role. The effect reports this in a single line and
        // doesn't throw.
        Assert.Equal("SummonEffect.DoEffect: Can not find summon cfg id: [51] from role: role 3", Assert.Single(log));
    }

    [Fact]
    public void Passive_skills_from_the_game_mode_can_summon_creatures_too()
    {
        _field.Config.summonMetas.Add(new SummonMeta { id = 81 });
        _field.Config.skillPassiveMetas.Add(new SkillPassiveMeta { id = 9, actions = [new() { effects = [new SummonEffectMeta { summon_id = 81, count = 1 }] }] });
        // Creature 81 can be reached only through passive 9 of the game mode. Finding it in the
        // list of role 3 shows that LoadRes follows the passives of the mode to the effects of
        // their actions.
        _field.Battle.match.modeMeta = new JediModeMeta { passives = [9] };
        _caster.config.metaSkin = new() { id = 3, role_id = 3 };
        _field.Config.skinMetas.Add(_caster.config.metaSkin);
        _caster.LoadRes([]);
        Assert.Equal(81, Assert.Single(_field.Config.summonConfig.mapRole2SummonItems[3]).cfg_id);
    }

    [Fact]
    public void A_summoned_creature_attacks_at_once_and_its_skills_end_when_it_leaves()
    {
        using Duel duel = new(tables: Duel.Tables("""
            summons = {{id = 81, name = "Wolf", hp_max = 100, radius = 40, passive_skill = {101}}},
            passives = {{
              id = 101, name = "Bite", events = {"RoleInitComplete"},
              actions = {{
                duration = 10, projectile = P.circle(150),
                effects = {{type = Effect.HpEffect, frame = 5, value = -10, filters = P.enemies()}},
                next = {{nextEvent = "Skill_AJP_ActionComplete", nextActionId = 1}},
              }},
            }},
            skills = {{
              id = 100, name = "Call", type = Game.SkillType.Skill, op = P.aim_place(100, 100, 500),
              actions = {{duration = 10, effects = {{type = Effect.SummonEffect, frame = 2, summon_id = 81, isFree = true, lifetime = 30}}}},
            }},
            """));
        // The creatures that the Hero's skills need must be loaded and pooled before the heroes
        // are added, or they would get no summons.
        Dictionary<string, int> files = [];
        Role.LoadResByMeta(files, duel.Config.skinMetas.All().First(skin => skin.name == "Hero"), true);
        duel.Battle.gameRole.LoadRes(files);
        duel.Battle.gameRole.Init();
        Role hero = duel.Add("Hero", 10, 10, team: 1), foe = duel.Add("Hero", 10, 14, team: 2);
        Summon wolf = hero.summons.Single();
        for (int call = 1; call <= 2; call++)
        {
            // The aim of 300 at 90° puts the wolf 3 units along +z, at (10, 13). The enemy at (10,
            // 14) is then within its circle of 150.
            duel.Press(hero, "Call", 90, 300).Run(3);
            Assert.True(duel.Battle.roles.Has(wolf.id));
            Assert.Equal("(10.00, 13.00)", Duel.At(wolf.model.coord));
            duel.Run(60);
            Assert.False(duel.Battle.roles.Has(wolf.id));
            // The wolf's action jumps back to itself whenever it completes, so it would go on if
            // leaving the battle didn't end it.
            Assert.False(wolf.skillPassives[0].actionSeq!.IsRunning());
            // The wolf bites in frame 5 of each ten-frame action. A lifetime of 30 allows three
            // bites of 10 HP per call, so 970 HP are left after the first call and 940 after the
            // second.
            Assert.Equal(1000 - call * 30, foe.model.Hp);
        }
    }
}
