using System;
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 lays auras that drain energy. 2 and 3 are enemies, a unit apart from each other and from role 1.</summary>
public sealed class AuraTests : IDisposable
{
    private readonly Field _field = new();
    private readonly Role _caster;
    private readonly Role _far;
    private readonly List<string> _drained = [];

    public AuraTests()
    {
        _caster = _field.Add(1);
        _field.Add(2, team: 2);
        _far = _field.Add(3, team: 2);
        _field.Watch((_, cxt) => _drained.Add($"{GameLogic.s_logicFrame}:{cxt.GetInt(EventKey.RoleID)}"), EventMessageType.RoleEnergyReduce);
    }

    public void Dispose() => _field.Dispose();

    private const string Drain = "{ type = 1, value = -1, filters = { { meta = 'TagFilter', valid = { 'enemy' } } } }";

    private Blow Lay(Role target, string keys, string effects = Drain) =>
        new Blow(_caster, $"{{ type = 5, states = {{ {{ type = 19, duration = 7, {keys}, effects = {{ {effects} }} }} }} }}").Hit(target);

    [Theory]
    // Role 2 is reached by its edge.
    [InlineData("radius = 60", "1:2 2:2 3:2 4:2 5:2 6:2 7:2")]
    [InlineData("radius = 60, interval = 3", "1:2 4:2 7:2")]
    [InlineData("radius = 160, cd = 3", "1:3 1:2 4:3 4:2 7:3 7:2")]
    [InlineData("radius = 40", "")]
    [InlineData("cd = 1", "")]
    public void An_aura_reaches_out_from_its_carrier_again_and_again(string keys, string drained)
    {
        Blow blow = Lay(_caster, keys);
        Assert.Equal((1, 1), (blow.Context.GetInt(EventKey.RoleStateTargetID), blow.Context.GetInt(EventKey.RoleStateTriggerID)));
        _field.Run(10);
        Assert.Equal(drained, string.Join(' ', _drained));
        Assert.False(blow.Context.ContainsKey(EventKey.RoleStateTargetID));
        Assert.Empty(_caster.Components);
    }

    [Fact]
    public void An_aura_moves_with_its_carrier_and_acts_for_the_caster()
    {
        // Both enemies are in reach of role 3, but role 1 isn't its own enemy.
        Lay(_far, "radius = 160, cd = 9");
        _field.Run(1);
        _far.ChangePos(new(20, 0, 20));
        Lay(_far, "radius = 160, cd = 9");
        _field.Run(1);
        Assert.Equal(["1:3", "1:2", "2:3"], _drained);
    }

    [Fact]
    public void An_aura_may_end_itself()
    {
        Lay(_caster, "radius = 60", $"{Drain}, {{ type = 6, stateType = {{ '19' }} }}, {Drain}");
        _field.Run(3);
        Assert.Equal(["1:2"], _drained);
        Assert.Empty(_caster.Components);
    }

    [Fact]
    public void Auras_keep_their_effects_for_rows_that_fit()
    {
        BaseEffectState first = Carried(Drain), other = Carried("{ type = 0, value = -1 }");
        Assert.NotSame(first, other);
        Assert.Same(first, Carried(Drain));
        Assert.Same(other, Carried("{ type = 0, value = -2 }"));

        BaseEffectState Carried(string effects)
        {
            Lay(_caster, "radius = 60", effects);
            BaseComponent aura = Assert.Single(_caster.Components);
            _caster.RemoveAllEffectStates();
            return (BaseEffectState)aura;
        }
    }
}
