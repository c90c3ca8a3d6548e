/*
 * Checks how much HP an effect row of type 0 takes or gives, and what else a hit causes. xUnit
 * builds a new instance for each test case, so the constructor's field and roles start out fresh
 * and Dispose releases the field. Each test hands a table row to TestEffects, lets role 1 hit, and
 * reads the outcome from the models or the field's recorded events.
 */
using System;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 hits role 2, an enemy that faces it and has 800 of 1000 HP.</summary>
public sealed class HpEffectTests : IDisposable
{
    private readonly Field _field = new();
    private readonly Role _caster;
    private readonly Role _target;

    public HpEffectTests()
    {
        _caster = _field.Add(1);
        _target = _field.Add(2, team: 2);
        _target.model.Hp = 800;
        _target.model.ChangeFacing(180);
        // Prevents role 2 from dodging.
        _target.model.AttrHurtAvoid = -1;
    }

    public void Dispose() => _field.Dispose();

    /// <summary>
    /// Percentages refer to the 1000 maximum HP by default, to the current 800 with percentType 1
    /// (20% is 160) and to the missing 200 with percentType 2 (50% is 100). With max = false the
    /// smaller damage wins; a missing value then counts as 0, but a missing percent is ignored. An
    /// exp_value replaces value, and the last row shows that HP stops at 0.
    /// </summary>
    [Theory]
    [InlineData("value = -150, percent = -20", -200)]
    [InlineData("value = -150, percent = -20, max = false", -150)]
    [InlineData("value = -200, percent = -20, max = false", -200)]
    [InlineData("value = -150, max = false", -150)]
    [InlineData("percent = -20, max = false", 0)]
    [InlineData("percent = -20, percentType = 1", -160)]
    [InlineData("percent = 50, percentType = 2", 100)]
    [InlineData("value = 7, exp_value = 'minus(5, 3)'", -5)]
    [InlineData("exp_value = 'div(-2147483648, 1)', max = false", -800)]
    public void Damage_is_the_larger_or_smaller_of_a_fixed_amount_and_a_percentage(string row, int change)
    {
        new TestEffects(_caster, $"{{ type = 0, {row} }}").Hit(_target);
        Assert.Equal(800 + change, _target.model.Hp);
    }

    // Each bonus to the damage is truncated to whole HP.
    [Theory]
    [InlineData(-100, 50, 20, -180)]
    [InlineData(-100, 50, -20, -120)]
    [InlineData(-3, 10, 0, -3)]
    [InlineData(100, 50, 20, 100)]
    [InlineData(-100, 0, -150, 0)]
    public void Strength_and_weakness_affect_damage_but_not_healing(int value, int strength, int weakness, int change)
    {
        (_caster.model.AttrSkillDamageBonus, _target.model.AttrHurtBonus) = (strength, weakness);
        // The bonuses multiply: 100 damage with 50 strength is 150, and 20 weakness turns that
        // into 180, where adding them would give 170. A weakness of -150 ends at 0 instead of
        // healing.
        new TestEffects(_caster, $"{{ type = 0, value = {value} }}").Hit(_target);
        Assert.Equal(800 + change, _target.model.Hp);
    }

    [Theory]
    [InlineData(EventMessageType.Skill_4_Use, 100, 800)]
    [InlineData(null, -1, 800)]
    // Effects of passive skills can't be dodged.
    [InlineData(EventMessageType.RoleDamageHP, 100, 710)]
    public void A_hit_stops_its_target_and_charges_the_attacker_even_if_it_does_no_damage(EventMessageType? by, int avoid, int hp)
    {
        _target.model.AttrHurtAvoid = avoid;
        _caster.model.Charge = 0;
        new TestEffects(_caster, "{ type = 0, value = -90, charge = 8, restoreTime = 3 }", by: by).Hit(_target);
        Assert.Equal((hp, 8, false, false), (_target.model.Hp, _caster.model.Charge, _target.model.EnableMove, _target.model.EnableSkill));
        _field.Run(3);
        Assert.Equal((true, true), (_target.model.EnableMove, _target.model.EnableSkill));
    }

    [Fact]
    public void A_damage_formula_can_depend_on_whether_the_hit_comes_from_behind()
    {
        _field.Watch(EventMessageType.RoleHurtTheKey, EventMessageType.RoleDamageHP);
        TestEffects effects = new(_caster, "{ type = 0, exp_value = 'minus(sum(50, product(is_back, 100)))' }");
        effects.Hit(_target);
        Assert.Equal(750, _target.model.Hp);
        // The target now turns its back, so is_back changes from 0 to 1 and the damage from 50 to
        // 150.
        _target.model.ChangeFacing(0);
        effects.Hit(_target);
        Assert.Equal(600, _target.model.Hp);
        Assert.Equal(["RoleDamageHP 2", "RoleHurtTheKey 1", "RoleDamageHP 2"], _field.Events);
    }

    [Theory]
    [InlineData("", 2, -90, 1)]
    [InlineData("type = 1", 2, -90, 0)]
    [InlineData("", 1, -90, 0)]
    [InlineData("", 2, 90, 0)]
    public void A_skill_is_notified_once_when_its_melee_attack_damages_enemies(string action, int team, int value, int times)
    {
        Role other = _field.Add(3, team);
        _target.model.TeamID = team;
        // The constructor rules out dodging for role 2 only, so role 3 needs the same setting.
        other.model.AttrHurtAvoid = -1;
        _field.Watch(EventMessageType.Skill_AJP_DamageHP);
        new TestEffects(_caster, $"{{ type = 0, value = {value} }}", action).Hit(_target, other);
        Assert.Equal(times, _field.Events.Count);
    }
}
