/*
 * Checks when an aura drains energy, whom it hits and what remains once it ends. Cast wraps
 * effects in a state with a duration of 7 and hits a target with it, and running the field then
 * lets the aura act. A listener from the constructor logs drains in _drained, which most tests
 * compare with expected text. xUnit creates a new instance for each test case, so the field and
 * log start afresh.
 */
using System;
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 casts auras that drain energy. Roles 2 and 3 are enemies, 1 and 2 units away.</summary>
public sealed class AuraTests : IDisposable
{
    private readonly Field _field = new();
    private readonly Role _caster;
    private readonly Role _far;
    /// <summary>
    /// Entries have the form frame:role in the order of the events, so "4:2" means that role 2 lost
    /// energy in logic frame 4.
    /// </summary>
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

    private TestEffects Cast(Role target, string keys, string effects = Drain) =>
        new TestEffects(_caster, $"{{ type = 5, states = {{ {{ type = 19, duration = 7, {keys}, effects = {{ {effects} }} }} }} }}").Hit(target);

    /// <summary>
    /// The duration of 7 allows hits in frames 1 to 7, so a period of 3 leaves 1, 4 and 7. Without
    /// a radius, or with one too small, nobody is hit.
    /// </summary>
    [Theory]
    // With radius 60, the aura just reaches the edge of role 2.
    [InlineData("radius = 60", "1:2 2:2 3:2 4:2 5:2 6:2 7:2")]
    [InlineData("radius = 60, interval = 3", "1:2 4:2 7:2")]
    [InlineData("radius = 160, cd = 3", "1:3 1:2 4:3 4:2 7:3 7:2")]
    [InlineData("radius = 40", "")]
    [InlineData("cd = 1", "")]
    public void An_aura_repeatedly_affects_the_enemies_around_its_carrier(string keys, string drained)
    {
        TestEffects effects = Cast(_caster, keys);
        Assert.Equal((1, 1), (effects.Context.GetInt(EventKey.RoleStateTargetID), effects.Context.GetInt(EventKey.RoleStateTriggerID)));
        // Ten frames outlast the aura, so the checks below see the state after it has expired.
        _field.Run(10);
        Assert.Equal(drained, string.Join(' ', _drained));
        Assert.False(effects.Context.ContainsKey(EventKey.RoleStateTargetID));
        Assert.Empty(_caster.Components);
    }

    [Fact]
    public void An_aura_moves_with_its_carrier_but_affects_the_enemies_of_its_caster()
    {
        // Role 1 casts the aura on role 3. All roles are in reach, but only role 1's enemies lose energy: roles 2 and 3.
        Cast(_far, "radius = 160, cd = 9");
        _field.Run(1);
        // The second aura must start around role 3's new position, out of reach of role 2. Hence
        // frame 2 adds only "2:3".
        _far.ChangePos(new(20, 0, 20));
        Cast(_far, "radius = 160, cd = 9");
        _field.Run(1);
        Assert.Equal(["1:3", "1:2", "2:3"], _drained);
    }

    [Fact]
    public void An_effect_can_give_auras_to_several_roles_which_each_affect_their_own_carrier()
    {
        // This filter picks the aura's own carrier instead of enemies, so a mix-up between the two
        // auras would show in the log.
        string carrier = Drain.Replace("TagFilter", "TargetFilter").Replace("enemy", "state_target");
        new TestEffects(_caster, $"{{ type = 5, states = {{ {{ type = 19, duration = 7, radius = 10, cd = 9, effects = {{ {carrier} }} }} }} }}").Hit(_caster, _far);
        _field.Run(1);
        // Each aura hits its carrier twice, because the filter adds a role that is already in reach.
        Assert.Equal(["1:3", "1:3", "1:1", "1:1"], _drained);
    }

    [Fact]
    public void An_effect_of_an_aura_can_end_the_aura()
    {
        // The middle effect ends the aura while its effects are being applied. The second drain
        // must then be skipped, which leaves one entry instead of two.
        Cast(_caster, "radius = 60", $"{Drain}, {{ type = 6, stateType = {{ '19' }} }}, {Drain}");
        _field.Run(3);
        Assert.Equal(["1:2"], _drained);
        Assert.Empty(_caster.Components);
    }

    [Fact]
    public void An_aura_object_is_reused_only_for_auras_with_the_same_effect_types()
    {
        BaseEffectState first = CastAndRemove(Drain), other = CastAndRemove("{ type = 0, value = -1 }");
        Assert.NotSame(first, other);
        Assert.Same(first, CastAndRemove(Drain));
        // The value differs from the earlier cast but the effect type is the same, so the object
        // is still reused.
        Assert.Same(other, CastAndRemove("{ type = 0, value = -2 }"));

        BaseEffectState CastAndRemove(string effects)
        {
            Cast(_caster, "radius = 60", effects);
            BaseComponent aura = Assert.Single(_caster.Components);
            // The aura has to be removed before the next cast, or its object would still be in
            // use.
            _caster.RemoveAllEffectStates();
            return (BaseEffectState)aura;
        }
    }
}
