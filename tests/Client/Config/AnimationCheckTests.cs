/*
 * Checks which differences between the length of an animation and its action cause a warning. A
 * temporary content folder supplies a prefab, its controller and clips. Check builds tables whose
 * passive skill has one action, gives that skill to a role or a summoned creature, and returns the
 * warnings without their location.
 */
using System;
using System.Collections.Generic;
using Xunit;

namespace Zorva.Tests;

/// <summary>Tests the check that animations are as long as their actions, with a clip that takes 0.6 seconds.</summary>
public sealed class AnimationCheckTests : IDisposable
{
    /// <summary>
    /// The placeholders are the animation, the name of the creature's row, the seconds of the
    /// animation, the seconds of the action, and the duration in logic frames that would fit.
    /// </summary>
    private const string Message = "animation: \"{0}\" of {1} takes {2} s, but the action {3} s, so it jerks: write duration = {4}, or make the animation {3} s long";

    /// <summary>
    /// Slow plays the clip of Hit at half speed, so it takes 1.2 seconds. Guard has a single key
    /// and therefore no movement that could be cut off.
    /// </summary>
    private readonly ContentFolder _content = new(
        ("Prefab/Character/Mage.prefab", "Animator\n  Controller Art/Mage.controller"),
        ("Art/Mage.controller", "state Hit Art/Hit.clip\nstate Slow Art/Hit.clip\n  speed 0.5\nstate Spin Art/Spin.clip\nstate Guard Art/Guard.clip"),
        ("Art/Hit.clip", "length 0.6\nnode .\n  at 0 0 0 0, 0.6 0 1 0"),
        ("Art/Spin.clip", "length 0.6\nloop yes\nnode .\n  turn 0 0 0 0, 0.6 0 360 0"),
        ("Art/Guard.clip", "length 0.6\nnode .\n  at 0 0 1 0"));

    public void Dispose() => _content.Dispose();

    private static List<string> Check(string action, string creature = "name_res = 'Mage'", string owner = "role")
    {
        using TestTables tables = new($$"""
            zorva_cfg.role_cfg = { { id = 1, name = 'Mage', radius = 35, hp_max = 9 } }
            zorva_cfg.skin_cfg = { { id = 1, role_id = 1, role_char = 'Mage' } }
            zorva_cfg.summon_cfg = { { id = 81, name = 'Wolf', radius = 35, hp_max = 9, {{creature}} } }
            zorva_cfg.{{owner}}_cfg[1].passive_skill = { 1 }
            PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, {{action}} } } } }
            """);
        List<string> warnings = [];
        // The mismatch must not count as an error, so the list of errors stays empty.
        Assert.Empty(tables.Check(assetExists: _ => true, warnings));
        return warnings.ConvertAll(static line => line.Replace("PassiveSkillConfig[id 1].actions[id 1]: ", ""));
    }

    /// <summary>
    /// There are 15 logic frames per second: 5 frames take 0.33 seconds, and 0.6 seconds need 9
    /// frames. Slow needs 1.2 * 15 = 18.
    /// </summary>
    [Theory]
    [InlineData("duration = 5, animation = 'Hit'", "Hit", "0.6", "0.33", 9)]
    [InlineData("duration = 15, animation = 'Hit'", "Hit", "0.6", "1", 9)]
    [InlineData("duration = 9, animation = 'Slow'", "Slow", "1.2", "0.6", 18)]
    [InlineData("duration = 45, animation = 'Spin'", "Spin", "0.6", "3", 9)]
    public void An_animation_that_is_much_longer_or_shorter_than_its_action_causes_a_warning(string action, string name, string seconds, string needed, int duration) =>
        Assert.Equal([string.Format(null, Message, name, "Mage", seconds, needed, duration)], Check(action));

    /// <summary>
    /// Small differences are tolerated: 7 frames are 0.47 seconds and 12 are 0.8, against a clip of
    /// 0.6.
    /// </summary>
    [Theory]
    [InlineData("duration = 9, animation = 'Hit'")]
    [InlineData("duration = 7, animation = 'Hit'")]
    [InlineData("duration = 12, animation = 'Hit'")]
    [InlineData("duration = 18, animation = 'Slow'")]
    // A pose, an animation that plays freely during the following actions, and one that only starts effects.
    [InlineData("duration = 45, animation = 'Guard'")]
    [InlineData("duration = 0, animation = 'Hit'")]
    [InlineData("duration = 45, animation = 'Hit', animPlay = false")]
    public void An_animation_that_fits_its_action_causes_no_warning(string action) => Assert.Empty(Check(action));

    [Fact]
    public void The_animations_of_a_creature_are_only_checked_if_it_does_not_look_like_its_summoner()
    {
        const string Action = "duration = 5, animation = 'Hit'";
        // The message says Wolf although the model is Mage, because it uses the name of the row.
        Assert.Equal([string.Format(null, Message, "Hit", "Wolf", "0.6", "0.33", 9)], Check(Action, owner: "summon"));
        Assert.Empty(Check(Action, "name_res = nil", "summon"));
    }
}
