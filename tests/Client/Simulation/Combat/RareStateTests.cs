/*
 * Applies one state after another to an enemy through a single skill and lets the duel run to the
 * end, without expecting a particular result for any state.
 */
using System.Linq;
using Xunit;

namespace Zorva.Tests;

/// <summary>A fight with a skill that applies rarely used states, one after the other.</summary>
public sealed class RareStateTests
{
    /// <summary>
    /// Each entry is pasted behind "State." and followed by the duration, so it starts with the
    /// state's name and may add keys of its own after a comma.
    /// </summary>
    private static readonly string[] s_states =
    [
        "EffectSleepState", "EffectMoveLockState", "EffectTiredState", "EffectFearState", "EffectChaosState", "EffectFascinatedState",
        "EffectOppositeMoveState", "EffectFlyState, takeoff = 2, landing = 2, top = 200", "EffectSwimState", "EffectInvisibleState",
        "EffectImmuneState, states = {'cold'}", "EffectNoInterruptState", "EffectSquashState, squashDuration = 9", "EffectDestroyColliderState, value = 5",
        "EffectScreenBlockState", "EffectTagState, tags = {'boss'}", "EffectScorchState", "EffectFreezeState", "EffectFlatState",
        "EffectAuraState, radius = 300, cd = 2, effects = {{type = Effect.EnergyEffect, value = -5, filters = P.enemies()}}",
    ];

    /// <summary>
    /// State i starts at frame 9 * i + 1 and lasts 4 frames, so it is over before the next one: the
    /// first starts at 1, the second at 10, the last of the 20 at 172. Longer lists must still fit
    /// into the 200 frames of the action and the test.
    /// </summary>
    private static string Rows => $$$"""
        skills = {
          {
            id = 100, name = "Curses", type = Game.SkillType.Skill, op = P.aim_around(900),
            actions = {{
              duration = 200, projectile = P.circle(900), effects = {
                {{{string.Join(",\n", s_states.Select((state, i) =>
                    $"{{type = Effect.AddStateEffect, frame = {i * 9 + 1}, states = {{{{type = State.{state}, duration = 4}}}}, filters = P.enemies()}}"))}}}
              },
            }},
          },
        }
        """;

    [Fact]
    public void One_skill_can_apply_many_rarely_used_states_one_after_another()
    {
        using Duel duel = new(tables: Duel.Tables(Rows));
        duel.Press(duel.Add("Hero", 10, 10, team: 0), "Curses");
        duel.Add("Hero", 12, 10, team: 1);
        duel.Run(200).Check();
    }
}
