/*
 * Checks which targets an effect reaches, in which order, and how many random numbers it draws on
 * the way. The constructor sets up five roles, and each test builds a TestEffects from a config
 * row, calls Hit with a list of roles and reads the result from their HP or energy, from events or
 * from the effect's context. Effects on HP (type 0) depend on random numbers, so the tests that
 * use them call Seed first. Effects on energy (type 1) draw none unless pr is set.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 attacks. Roles 2 to 4 are enemies, role 5 is a teammate. They stand in a row, one unit apart.</summary>
public sealed class EffectTests : IDisposable
{
    private readonly Field _field = new();
    private readonly Role _caster;
    private readonly Role[] _enemies;
    private readonly Role _friend;
    private readonly Role[] _all;

    public EffectTests()
    {
        _caster = _field.Add(1);
        _enemies = [_field.Add(2, team: 2), _field.Add(3, team: 2), _field.Add(4, team: 2)];
        _friend = _field.Add(5);
        _all = [_caster, .. _enemies, _friend];
    }

    public void Dispose() => _field.Dispose();

    /// <summary>
    /// Returns ids in the order of _all, not in the order of the hits. Damage adds up over several
    /// effects in one test, as nothing heals the roles in between.
    /// </summary>
    private int[] Hurt => [.. _all.Where(role => role.model.Hp < 1000).Select(role => role.id)];

    /// <summary>Sets a random seed with which the next hits all succeed.</summary>
    private static void Seed(int hits)
    {
        // Tries seeds from 0 upwards until the first draws all lie between 1 and 99, which avoids
        // the extreme results 0 and 100. The trial uses up those numbers, so the seed is set a
        // second time to make the effect draw the same ones.
        for (int seed = 0; ; seed++)
        {
            MathUtil.SetRandomSeed(seed, null);
            if (!Enumerable.Range(0, hits).All(_ => MathUtil.Random(0, 100, default, default, 0) is > 0 and < 100)) continue;
            MathUtil.SetRandomSeed(seed, null);
            return;
        }
    }

    [Fact]
    public void An_attack_hits_its_list_of_targets_in_reverse_order()
    {
        Seed(hits: 3);
        List<int> hit = [];
        _field.Watch((_, cxt) => hit.Add(cxt.GetInt(EventKey.RoleID)), EventMessageType.RoleDamageHP);
        TestEffects effects = new TestEffects(_caster, "{ type = 0, value = -90 }").Hit(_enemies);
        Assert.Equal([4, 3, 2], hit);
        // The context keeps the last target that was hit. That is role 2, the first in the list,
        // because the list is processed backwards.
        Assert.Equal((3, _enemies[0]), (effects.Context.GetInt(EventKey.RoleTargetCount), effects.Context.GetRole(EventKey.RoleTarget)));
        Assert.All(_enemies, enemy => Assert.Equal(910, enemy.model.Hp));
        Assert.True(_caster.model.HasState(StateType.Fight));
    }

    // Situations that may protect the target (role 2) from the caster's effects.
    private static readonly Dictionary<string, Action<Role, Role>> s_protections = new()
    {
        ["dead"] = (target, _) => target.model.Alive = false,
        ["untouchable"] = (target, _) => target.model.EnableUnEffect = true,
        ["invincible"] = (target, _) => target.model.EnableInvincible = true,
        ["thrown by the caster"] = (target, caster) => (target.model.EnableUnEffect, target.model.triggerBounceRole) = (true, caster),
        ["above"] = (target, _) => target.model.terrainInfo.type = AreaTerrainType.HighLand,
        ["below"] = (_, caster) => caster.model.terrainInfo.type = AreaTerrainType.HighLand,
        ["beside, high up"] = (target, caster) => target.model.terrainInfo.type = caster.model.terrainInfo.type = AreaTerrainType.HighLand,
    };

    /// <summary>
    /// A thrown role has the same EnableUnEffect flag as an untouchable one, but the caster who
    /// threw it may still hit it. For height only the difference counts: two roles that are both
    /// high up can hit each other.
    /// </summary>
    [Theory]
    [InlineData("dead", false)]
    [InlineData("untouchable", false)]
    [InlineData("invincible", false)]
    [InlineData("thrown by the caster", true)]
    [InlineData("above", false)]
    [InlineData("below", false)]
    [InlineData("beside, high up", true)]
    public void An_attack_cannot_hit_protected_roles_or_roles_at_another_height(string protection, bool isHit)
    {
        s_protections[protection](_enemies[0], _caster);
        TestEffects effects = new TestEffects(_caster, "{ type = 1, value = -30 }").Hit(_enemies[0]);
        Assert.Equal(isHit ? 1 : 0, effects.Context.GetInt(EventKey.RoleTargetCount));
    }

    [Fact]
    public void An_invincible_role_can_still_affect_itself()
    {
        _caster.model.EnableInvincible = true;
        new TestEffects(_caster, "{ type = 1, value = -30 }").Hit(_caster);
        // Energy starts at 100. Affecting oneself doesn't count as fighting, in contrast to the
        // attack on enemies above.
        Assert.Equal(70, _caster.model.Energy);
        Assert.False(_caster.model.HasState(StateType.Fight));
    }

    [Fact]
    public void Filters_choose_which_roles_an_effect_hits()
    {
        Seed(hits: 2);
        // A role must pass both filters: the first leaves 2, 3 and 4, the second removes 3. Two
        // hits remain, hence the seed for two.
        new TestEffects(_caster, "{ type = 0, value = -90, filters = { { meta = 'TagFilter', valid = { 'enemy' } }, { meta = 'IdFilter', invalid = { '3' } } } }").Hit(_all);
        Assert.Equal([2, 4], Hurt);
    }

    [Fact]
    public void A_single_target_effect_hits_only_the_nearest_enemy_in_range()
    {
        Seed(hits: 1);
        new TestEffects(_caster, "{ type = 0, value = -90, isSingle = true }", "lockingRange = 200, favorite = 1").Hit(_enemies);
        Assert.Equal([2], Hurt);
        // Role 2 is left out of the list and the range is ten times shorter, so nobody is hit.
        // Role 2 in the result is still hurt from the first effect.
        new TestEffects(_caster, "{ type = 0, value = -90, isSingle = true }", "lockingRange = 20, favorite = 1").Hit(_enemies[1..]);
        Assert.Equal([2], Hurt);
    }

    // If pr is set, one random number is drawn for each target, even if pr makes the result certain. A client that skipped this would
    // desync.
    [Theory]
    [InlineData("", 0, 3)]
    [InlineData("pr = 0", 3, 0)]
    [InlineData("pr = 101", 3, 3)]
    public void An_effect_with_a_hit_chance_draws_one_random_number_per_target(string chance, int draws, int hits)
    {
        int drawn = 0;
        // The callback runs for each number drawn. Energy effects draw none of their own, so the
        // count shows the draws for pr alone.
        MathUtil.SetRandomSeed(7, (_, _, _, _, _) => drawn++);
        TestEffects effects = new TestEffects(_caster, $"{{ type = 1, value = -30, {chance} }}").Hit(_enemies);
        Assert.Equal((draws, hits), (drawn, effects.Context.GetInt(EventKey.RoleTargetCount)));
    }

    [Fact]
    public void An_effect_that_is_reset_while_it_hits_skips_the_remaining_targets()
    {
        Seed(hits: 1);
        TestEffects effects = new(_caster, "{ type = 0, value = -90 }");
        // The list is processed backwards, so role 4 is hit first. Its damage event clears the
        // effect before roles 3 and 2 have their turn.
        _field.Watch((_, _) => effects.Effect.Clear(), EventMessageType.RoleDamageHP);
        effects.Hit(_enemies);
        Assert.Equal([4], Hurt);
    }
}
