using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 strikes. 2 to 4 are enemies, 5 is a friend, and they stand in a row with a unit between them.</summary>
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

    private int[] Hurt => [.. _all.Where(role => role.model.Hp < 1000).Select(role => role.id)];

    /// <summary>Lets chance neither dodge nor miss.</summary>
    private static void Seed(params int[] draws)
    {
        for (int seed = 0; ; seed++)
        {
            MathUtil.SetRandomSeed(seed, null);
            if (!draws.All(_ => MathUtil.Random(0, 100, default, default, 0) is > 0 and < 100)) continue;
            MathUtil.SetRandomSeed(seed, null);
            return;
        }
    }

    [Fact]
    public void Three_enemies_in_one_strike_are_hit_from_the_last_to_the_first()
    {
        Seed(0, 0, 0);
        List<int> hit = [];
        _field.Watch((_, cxt) => hit.Add(cxt.GetInt(EventKey.RoleID)), EventMessageType.RoleDamageHP);
        Blow blow = new Blow(_caster, "{ type = 0, value = -90 }").Hit(_enemies);
        Assert.Equal([4, 3, 2], hit);
        Assert.Equal((3, _enemies[0]), (blow.Context.GetInt(EventKey.RoleTargetCount), blow.Context.GetRole(EventKey.RoleTarget)));
        Assert.All(_enemies, enemy => Assert.Equal(910, enemy.model.Hp));
        Assert.True(_caster.model.HasState(StateType.Fight));
    }

    // What keeps an effect off, laid on role 2 or on the caster.
    private static readonly Dictionary<string, Action<Role, Role>> s_covers = new()
    {
        ["dead"] = (target, _) => target.model.Alive = false,
        ["untouchable"] = (target, _) => target.model.EnableUnEffect = true,
        ["invincible"] = (target, _) => target.model.EnableInvincible = true,
        ["thrown by the caster"] = (target, caster) => (target.model.EnableUnEffect, target.model.triggerBounceRole) = (true, caster),
        ["above"] = (target, _) => target.model.terrainInfo.type = AreaTerrainType.HighLand,
        ["below"] = (_, caster) => caster.model.terrainInfo.type = AreaTerrainType.HighLand,
        ["beside, high up"] = (target, caster) => target.model.terrainInfo.type = caster.model.terrainInfo.type = AreaTerrainType.HighLand,
    };

    [Theory]
    [InlineData("dead", false)]
    [InlineData("untouchable", false)]
    [InlineData("invincible", false)]
    [InlineData("thrown by the caster", true)]
    [InlineData("above", false)]
    [InlineData("below", false)]
    [InlineData("beside, high up", true)]
    public void Who_is_out_of_reach_is_spared(string cover, bool isHit)
    {
        s_covers[cover](_enemies[0], _caster);
        Blow blow = new Blow(_caster, "{ type = 1, value = -30 }").Hit(_enemies[0]);
        Assert.Equal(isHit ? 1 : 0, blow.Context.GetInt(EventKey.RoleTargetCount));
    }

    [Fact]
    public void The_invincible_still_reach_themselves()
    {
        _caster.model.EnableInvincible = true;
        new Blow(_caster, "{ type = 1, value = -30 }").Hit(_caster);
        Assert.Equal(70, _caster.model.Energy);
        Assert.False(_caster.model.HasState(StateType.Fight));
    }

    [Fact]
    public void Rows_choose_whom_they_hit()
    {
        Seed(0, 0);
        new Blow(_caster, "{ type = 0, value = -90, filters = { { meta = 'TagFilter', valid = { 'enemy' } }, { meta = 'IdFilter', invalid = { '3' } } } }").Hit(_all);
        Assert.Equal([2, 4], Hurt);
    }

    [Fact]
    public void A_single_target_is_the_preferred_one_in_reach()
    {
        Seed(0);
        new Blow(_caster, "{ type = 0, value = -90, isSingle = true }", "lockingRange = 200, favorite = 1").Hit(_enemies);
        Assert.Equal([2], Hurt);
        new Blow(_caster, "{ type = 0, value = -90, isSingle = true }", "lockingRange = 20, favorite = 1").Hit(_enemies[1..]);
        Assert.Equal([2], Hurt);
    }

    // All clients draw alike, whoever ends up hit.
    [Theory]
    [InlineData("", 0, 3)]
    [InlineData("pr = 0", 3, 0)]
    [InlineData("pr = 101", 3, 3)]
    public void Chance_is_drawn_once_for_each_target(string chance, int draws, int hits)
    {
        int drawn = 0;
        MathUtil.SetRandomSeed(7, (_, _, _, _, _) => drawn++);
        Blow blow = new Blow(_caster, $"{{ type = 1, value = -30, {chance} }}").Hit(_enemies);
        Assert.Equal((draws, hits), (drawn, blow.Context.GetInt(EventKey.RoleTargetCount)));
    }

    [Fact]
    public void An_owner_that_begins_anew_on_the_way_forgets_the_other_targets()
    {
        Seed(0);
        Blow blow = new(_caster, "{ type = 0, value = -90 }");
        _field.Watch((_, _) => blow.Effect.Clear(), EventMessageType.RoleDamageHP);
        blow.Hit(_enemies);
        Assert.Equal([4], Hurt);
    }
}
