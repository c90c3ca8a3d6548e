/*
 * Plays a duel in which one skill fires an effect of a different type every few frames. The rows
 * define the skill and a summon, GiveWolf registers that summon with the configuration and the
 * battle's pool, and the test then runs 65 frames in two parts. It looks at the summon count in
 * between, and at charge, star power and logged errors at the end.
 */
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>A fight with a skill that combines rarely used effects.</summary>
public sealed class RareEffectTests
{
    /// <summary>
    /// The frames are spaced so that effects meet: states are removed at frame 9, while the stun of
    /// frame 6 would last 40 frames, and the bounce of frame 11 takes 6 and is over before the
    /// teleport at 20.
    /// </summary>
    private const string Rows = """
        skills = {
          {
            id = 100, name = "Odds", type = Game.SkillType.Skill, op = P.aim_around(300),
            actions = {{
              duration = 60, projectile = P.circle(300), effects = {
                {type = Effect.EnergyEffect, frame = 1, value = -30, filters = P.enemies()},
                {type = Effect.ChargeEffect, frame = 2, value = 40, filters = P.enemies()},
                {type = Effect.StarPowerEffect, frame = 3, percent = 30, filters = P.enemies()},
                {type = Effect.InterruptEffect, frame = 4, filters = P.enemies()},
                {type = Effect.VibrationEffect, frame = 5, duration = 5, filters = P.enemies()},
                {type = Effect.AddStateEffect, frame = 6, states = {{type = State.EffectStunState, duration = 40}}, filters = P.enemies()},
                {type = Effect.RemoveStateEffect, frame = 9, stateType = {"2"}, filters = P.enemies()},
                {type = Effect.BounceEffect, frame = 11, height = 100, heightTime = 3, duration = 6, restoreTime = 4, filters = P.enemies()},
                {type = Effect.TeleportEffect, frame = 20, distance = 150, duration = 4, filters = P.itself_in_range()},
                {type = Effect.SummonEffect, frame = 25, summon_id = 90, lifetime = 20},
                {type = Effect.CreateStarPowerEffect, frame = 30, value = 30, filters = P.enemies()},
                {type = Effect.CollectStarPowerEffect, frame = 31},
                {type = Effect.AddContinuousAreaEffect, frame = 32},
                {type = Effect.SkillCdEffect, frame = 33},
              },
            }},
          },
          {
            id = 101, name = "Long", type = Game.SkillType.Skill, op = P.aim_around(300),
            actions = {{duration = 90, next = {{nextEvent = "Skill_AJP_ActionInterrupted", nextActionId = 0}}}},
          },
        },
        summons = {id = 90, name = "Wolf", hp_max = 100, radius = 40},
        """;

    [Fact]
    public void One_skill_can_combine_many_rarely_used_effects()
    {
        using LogLines log = new();
        using Duel duel = new(tables: Duel.Tables(Rows));
        Role hero = duel.Add("Hero", 10, 10, team: 0), other = duel.Add("Hero", 11, 10, team: 1, facing: 180);
        GiveWolf(duel, hero);
        hero.model.Charge = 0;
        // The opponent uses "Long", which takes 90 frames, so it is in the middle of an action
        // when the interruption comes at frame 4.
        duel.Press(hero, "Odds").Press(other, "Long").Run(30);
        Assert.Equal(1, duel.Battle.roles.SummonCount);
        // The wolf appears at frame 25 and lives for 20 frames, so it is there after 30 frames and
        // gone after 65.
        duel.Run(35);
        Assert.Equal(0, duel.Battle.roles.SummonCount);
        duel.Check();
        // The duel's text file doesn't contain charge and star power. The effect gives 40 charge, and recovery adds 1 per second.
        Assert.Equal((44, 30), (hero.model.Charge, other.model.StarPower));
        // These effects only work in star battles, so they log an error here.
        Assert.Equal(["CreateStarPowerEffect", "CollectStarPowerEffect"], log.Select(line => line.Split('.')[0]));
    }

    /// <summary>
    /// The order matters: AddSummonItem creates the entry that the pool's category reads, and the
    /// category must exist before Init and initSummon run. The wolf borrows skin 80, which the
    /// configuration has to contain.
    /// </summary>
    private static void GiveWolf(Duel duel, Role owner)
    {
        SummonConfig summons = duel.Config.summonConfig;
        summons.AddSummonItem(90, 1, duel.Config.skinMetas.Get(80)!);
        SummonPool pool = duel.Battle.gameRole.summonPool;
        pool.mapSummonCategory[90] = new() { item = summons.mapSummonItems[90].config!, name_role = "Wolf", initCount = 1 };
        pool.Init();
        owner.initSummon();
    }
}
