/*
 * Checks how skill conditions and target filters are evaluated, using rows built by the tests. The
 * constructor sets up a new field with three roles for every test case, and Dispose releases it.
 * During builds the context of an event, and Holds puts a condition into a row and hands both to
 * GameMain.s_conditions. The filter tests call GameMain.s_filters instead, which changes the list
 * of targets in place. Tags such as enemy and friend are relative to role 1. The static context
 * s_hurt is shared by the test cases, so it must not be modified.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 checks the conditions. It has 250 of 999 HP and 50 of 100 energy. Role 2 is an enemy, role 3 a teammate.</summary>
public sealed class ConditionTests : IDisposable
{
    private readonly Field _field = new();
    private readonly Role _self;
    private readonly Role _enemy;
    private readonly Role _friend;

    public ConditionTests()
    {
        _self = _field.Add(1);
        _enemy = _field.Add(2, team: 2);
        _friend = _field.Add(3);
        (_self.model.Hp, _self.model.MaxHP) = (250, 999);
        _self.model.SetEnergy(50);
        // The terrain rows below rely on this type having the number 9.
        _self.model.terrainInfo.type = AreaTerrainType.ShallowGrass;
        _enemy.AddTag(TagType.Fly);
        // Differs from the role's own id, 2, so the Id conditions show that they compare the id of
        // the meta.
        _enemy.model.meta.id = 7;
    }

    public void Dispose() => _field.Dispose();

    /// <summary>
    /// The event happens to role 1. Without further pairs of key and id, the context names no other
    /// role.
    /// </summary>
    private static ObjectDictionary During(EventMessageType type, params (string Key, int Id)[] roles)
    {
        var cxt = new ObjectDictionary { [EventKey.RoleID] = 1 };
        cxt.SetEnum(EventKey.ContextEventID, type);
        foreach ((string key, int id) in roles) cxt[key] = id;
        return cxt;
    }

    /// <summary>
    /// Contains a victim although this type of event offers no attack_target, so a lookup has to go
    /// by the event type and not by the keys that are present.
    /// </summary>
    private static readonly ObjectDictionary s_hurt = During(EventMessageType.RoleDamageHP, (EventKey.RoleAttackerID, 2), (EventKey.RoleVictimID, 3));

    /// <summary>
    /// Null stands for s_hurt, but an empty context is passed on as it is.
    /// </summary>
    private static bool Holds(string kind, string v1, string op, string v2, ObjectDictionary? cxt = null) =>
        GameMain.s_conditions.DoCondition(new() { meta = kind + "Condition", v1 = v1, op = op, v2 = v2 }, cxt ?? s_hurt, out _);

    /// <summary>
    /// Percentages refer to the maximum: 30% of 999 HP is 299.7 and 25% is 249.75, so 250 HP lies
    /// between them. For tags, one match in the list is enough: role 2 has no swim tag, but
    /// "swim,enemy" holds. If the role is missing, "notin" holds for a tag, while "!=" fails for an
    /// id.
    /// </summary>
    [Theory]
    [InlineData("Property", "hp", "<", "30%", true)]
    [InlineData("Property", "hp", ">", "25%", true)]
    [InlineData("Property", "hp", "==", "250", true)]
    [InlineData("Property", "energy", ">=", "51", false)]
    [InlineData("Property", "energy", "<=", "50%", true)]
    [InlineData("Terrain", "", "==", "9", true)]
    [InlineData("Terrain", "", "in", "1,9,4", true)]
    [InlineData("Terrain", "", "notin", "1,9,4", false)]
    [InlineData("Terrain", "", "notin", "1,4", true)]
    [InlineData("Tag", "attack_source", "in", "swim,enemy", true)]
    [InlineData("Tag", "attack_source", "notin", "swim,fly", false)]
    [InlineData("Tag", "attack_source", "notin", "swim,friend", true)]
    [InlineData("Tag", "self", "in", "self", true)]
    // The tested event says that role 1 was hurt. It has an attack_source, but no attack_target.
    [InlineData("Tag", "attack_target", "in", "friend", false)]
    [InlineData("Tag", "attack_target", "notin", "friend", true)]
    [InlineData("Id", "attack_source", "==", "7", true)]
    [InlineData("Id", "attack_source", "!=", "7", false)]
    [InlineData("Id", "attack_target", "!=", "7", false)]
    [InlineData("StateType", "self", "in", "StunState", false)]
    [InlineData("Play", "", "==", "", true)]
    [InlineData("Play", "", "!=", "", false)]
    public void A_skill_condition_can_check_the_roles_involved_in_an_event(string kind, string v1, string op, string v2, bool holds) =>
        Assert.Equal(holds, Holds(kind, v1, op, v2));

    /// <summary>
    /// Each row is checked twice, with food 102 in the context and with s_hurt, which has no food.
    /// Without food even "!=" must be false.
    /// </summary>
    [Theory]
    [InlineData(EventMessageType.RoleFoodCollect, "==", "102", true)]
    [InlineData(EventMessageType.RoleFoodCollect, "!=", "102", false)]
    [InlineData(EventMessageType.RoleFoodCollect, "==", "101", false)]
    public void A_skill_condition_can_check_which_food_was_eaten(EventMessageType type, string op, string v2, bool holds) =>
        Assert.Equal((holds, false), (Holds("Id", "food", op, v2, During(type, (EventKey.FoodMetaID, 102))), Holds("Id", "food", op, v2)));

    [Fact]
    public void The_event_determines_which_roles_a_condition_can_refer_to()
    {
        (string Key, int Id)[] roles = [(EventKey.RoleAttackerID, 2), (EventKey.RoleVictimID, 3), (EventKey.RoleStateTargetID, 2)];
        // Lists the id found for each target name, in the order of s_valueConditionTypes, with 0
        // for a name that the event doesn't support.
        string At(EventMessageType type) => string.Join(' ', ConditionManager.s_valueConditionTypes
            .Select(name => GameMain.s_conditions.GetTarget(name, During(type, roles), this)?.id ?? 0));

        // When role 1 attacks, the second name finds the victim, and the attacker in the context
        // is ignored.
        Assert.Equal("1 3 0 2", At(EventMessageType.RoleAttackHP));
        Assert.Equal("1 3 0 2", At(EventMessageType.RoleKillComplete));
        // When role 1 is the one hurt, it is the other way round: the third name finds the
        // attacker.
        Assert.Equal("1 0 2 2", At(EventMessageType.RoleDamageHP));
        Assert.Equal("1 0 2 2", At(EventMessageType.RoleEndDead));
        // Climbing involves neither attacker nor victim, although the context contains both ids.
        Assert.Equal("1 0 0 2", At(EventMessageType.RoleUseClimb));
    }

    /// <summary>
    /// Several rows use "!=" or "notin", because an error must not turn into true by negation. One
    /// bad entry spoils a whole list, as in "1,x".
    /// </summary>
    [Theory]
    [InlineData("Property", "hp", "<", "much", "PropertyCondition.GetValue: v2 is no number: much")]
    [InlineData("Terrain", "", "!=", "1,x", "TerrainCondition.GetValue: v2 is no number: 1,x")]
    [InlineData("Id", "attack_target", "!=", "7", "IdCondition.GetValue: There is no role: attack_target")]
    [InlineData("Tag", "them", "in", "enemy", "ConditionManager.GetTarget: Unsupport condition target: them")]
    [InlineData("StateType", "self", "notin", "StunState", "StateTypeCondition.GetValue: Unsupport op: notin")]
    [InlineData("Hunger", "", "!=", "", "ConditionManager.DoConditionParser: Can not find condition: HungerCondition")]
    [InlineData("Play", "", "=", "", "ConditionManager.DoOperation: Can not find operation: =")]
    public void An_invalid_condition_is_false_and_logged_only_once(string kind, string v1, string op, string v2, string line)
    {
        using var log = new LogLines();
        // The same row is evaluated in all three passes, like a table row that is checked in every
        // frame.
        var row = new ConditionMeta { meta = kind + "Condition", v1 = v1, op = op, v2 = v2, failTip = "no" };
        for (int frame = 0; frame < 3; frame++) Assert.False(GameMain.s_conditions.DoCondition(row, s_hurt, out _));
        Assert.Equal([line], log);
    }

    /// <summary>
    /// The context is empty, so not even role 1 can be found. Both operators of a pair are tested,
    /// since a plain negation would make one of them true.
    /// </summary>
    [Fact]
    public void Conditions_are_false_if_the_role_they_refer_to_is_missing()
    {
        foreach (string op in new[] { "==", "!=" }) Assert.False(Holds("Terrain", "", op, "9", []));
        foreach (string op in new[] { "in", "notin" }) Assert.False(Holds("Tag", "self", op, "fly", []));
        Assert.False(Holds("Property", "hp", "!=", "3", []));
    }

    /// <summary>
    /// This event can have an attacker, so a missing one is normal and stays silent. Asking it for
    /// an attack_target is logged as an error, as tested above.
    /// </summary>
    [Fact]
    public void A_condition_about_the_attacker_is_false_without_an_error_if_nobody_attacked()
    {
        using var log = new LogLines();
        Assert.False(Holds("Id", "attack_source", "==", "7", During(EventMessageType.RoleDamageHP)));
        Assert.Empty(log);
    }

    /// <summary>
    /// The Tag, Id and StateType filters drop dead role 5. Tag filters also reverse the order:
    /// enemies 2 and 4 come out as "4 2". The Id filter skips the unreadable x. The Target filter
    /// removes nobody and appends the role it finds, so role 2 appears twice. The exact order
    /// matters, since clients that process targets differently would drift apart.
    /// </summary>
    [Theory]
    [InlineData("Tag", "enemy", "", "4 2")]
    [InlineData("Tag", "enemy", "fly", "4")]
    [InlineData("Tag", "enemy,fly", "", "4 2")]
    [InlineData("Tag", "", "self", "4 3 2")]
    [InlineData("Id", "", "", "1 2 3 4")]
    [InlineData("Id", "3,x,1", "", "3 1")]
    [InlineData("StateType", "StunState", "", "")]
    [InlineData("Target", "attack_source", "", "1 2 3 4 5 2")]
    [InlineData("Target", "attack_target", "", "1 2 3 4 5")]
    public void A_filter_selects_targets_in_the_same_order_on_all_clients(string kind, string valid, string invalid, string left)
    {
        Role foe = _field.Add(4, team: 2), dead = _field.Add(5, team: 2);
        dead.model.Alive = false;
        var targets = new List<Role> { _self, _enemy, _friend, foe, dead };
        // Removing empty entries turns "" into an empty list instead of a list with one empty tag.
        var filter = new FilterMeta { meta = kind + "Filter", valid = [.. valid.Split(',', StringSplitOptions.RemoveEmptyEntries)], invalid = [.. invalid.Split(',', StringSplitOptions.RemoveEmptyEntries)] };
        GameMain.s_filters.DoFilter(filter, s_hurt, _self, targets);
        Assert.Equal(left, string.Join(' ', targets.Select(role => role.id)));
    }

    [Fact]
    public void An_invalid_filter_keeps_all_targets_and_is_logged_only_once()
    {
        using var log = new LogLines();
        var targets = new List<Role> { _enemy, _friend };
        FilterMeta[] rows = [new() { meta = "TargetFilter", valid = ["self", "attack_source"] }, new() { meta = "NearFilter" }];
        // Concatenating the rows with themselves runs each filter twice, so four calls must give
        // two log lines.
        foreach (FilterMeta row in rows.Concat(rows)) GameMain.s_filters.DoFilter(row, s_hurt, _self, targets);
        Assert.Equal([_enemy, _friend], targets);
        Assert.Equal(["TargetFilter.Filter: TargetFilter valid count must =1 !", "FilterManager.DoFilter: Can not find filter: NearFilter"], log);
    }
}
