/*
 * Checks rules that roles follow in the simulation: attributes, energy, star power, cooldowns,
 * charge, ranking and the ceremony before a battle. A test creates a Field, adds roles to it,
 * changes their models directly and compares the resulting numbers. Where events matter,
 * field.Watch comes before the change, so that the events it raises are recorded. The roles live
 * in static state such as GameLogic.s_roles, so each test disposes its Field at the end.
 */
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Game;
using Xunit;
using Zorva.Engine;
using static Game.EventMessageType;

namespace Zorva.Tests;

public class RoleTests
{
    [Fact]
    public void Tables_can_change_the_attributes_of_a_role_by_name()
    {
        using var field = new Field();
        RoleModel model = field.Add(1).model;
        // Bonuses add up as percentages of the base of 1000 and don't compound: 15 + 10 gives 1000
        // * 1.25 = 1250, and a further -58 gives 1000 * 0.67 = 670. Hp isn't touched by these
        // changes, so it can exceed MaxHP.
        RoleAttribute most = RoleAttribute.Find("AttrHpMaxBonus")!;
        most.Add(model, 15);
        most.Add(model, 10);
        Assert.Equal((1250, 1000), (model.MaxHP, model.Hp));
        most.Add(model, -58);
        Assert.Equal((670, 1000), (model.MaxHP, model.Hp));

        // The lookup needs the exact, case-sensitive name and returns null for a name it doesn't
        // know. Hp is a property of the model, but not one of these attributes.
        RoleAttribute.Find("AttrSpeedBonus")!.Add(model, 20);
        Assert.Equal(20, model.attrSpeedBonus);
        Assert.Null(RoleAttribute.Find("Hp"));
        Assert.Null(RoleAttribute.Find("attrspeedbonus"));
    }

    [Fact]
    public void Low_energy_is_reported_only_once_until_the_role_has_enough_again()
    {
        using var field = new Field();
        RoleModel model = field.Add(1).model;
        field.Watch(RoleEnergyTooLow, RoleEnergyReduce);
        // Relative to the start, the energy goes to -85, -90, -80 and -81. The first step crosses
        // the limit, the second stays below it. Reaching -80 counts as enough and arms the report
        // again without an event of its own, so losing a single point afterwards is reported a
        // second time.
        model.AddEnergy(-85);
        model.AddEnergy(-5);
        model.AddEnergy(+10);
        model.AddEnergy(-1);
        Assert.Equal(["RoleEnergyTooLow 1", "RoleEnergyReduce 1", "RoleEnergyReduce 1", "RoleEnergyTooLow 1", "RoleEnergyReduce 1"], field.Events);
    }

    /// <summary>
    /// A Fix has 16 fraction bits, so 60000 is beyond its largest whole number, 32767. The second
    /// case would fail if the ratio were calculated by first converting the HP to Fix.
    /// </summary>
    [Theory, InlineData(1000), InlineData(60000)]
    public void Bots_consider_a_role_with_half_of_its_HP_half_as_strong(int hp)
    {
        using Field field = new();
        RoleMeta meta = Field.Meta();
        meta.hp_max = hp;
        RoleModel role = field.Add(1, meta: meta).model;
        role.SetHP(hp / 2);
        Assert.Equal(Fix.Ratio(1, 2), role.GetHpBattleAbility());
    }

    [Fact]
    public void A_role_carries_at_most_one_full_star_and_can_deliver_only_a_full_one()
    {
        using var field = new Field();
        RoleModel model = field.Add(1).model;
        field.Watch(RoleStarCommit);
        // 99 isn't a full star, so the first commit raises no event and keeps the power. Adding 51
        // would give 150, but the power stops at 100, which is one star. SetStarPower also limits
        // the other end: -5 becomes 0.
        model.AddStarPower(99);
        model.CommitStar();
        Assert.Equal((0, 89), (model.Star, model.StarPowerDrop));
        model.AddStarPower(51);
        Assert.Equal((100, 1, true), (model.StarPower, model.Star, model.EnableStarSkill));
        model.CommitStar();
        model.SetStarPower(-5);
        Assert.Equal((0, 0, false), (model.StarPower, model.Star, model.EnableStarSkill));
        Assert.Equal(["RoleStarCommit 1"], field.Events);
    }

    [Fact]
    public void Bonus_stars_that_a_role_drops_do_not_reduce_its_own_star_power()
    {
        using var field = new Field();
        GameScene.s_gameStar.starPool.mapStarPower2StarIDs[5] = [5];
        RoleModel model = field.Add(1).model;
        model.SetStarPower(60);
        int dropped = 0;
        field.Watch((_, cxt) => dropped = cxt.GetInt(EventKey.RoleStarPowerDrop) * 100 + cxt.GetInt(EventKey.RoleStarCountDrop), RoleStarDrop);
        StarDropLevelMeta fives = new() { spValue = 5, nodeDropStar = ExpressionParser.Parse("div(current_spd,5)") };

        // 22 / 5 is rounded down to 4 stars with a power of 5 each, so the event reports 20 and 4,
        // packed as 20 * 100 + 4 = 2004. The role itself loses just the 10 that is passed
        // separately: 60 - 10 = 50.
        model.DropStar(new StarModeMeta { listSDM = [new() { spMin = 0, spMax = 100, listSDLM = [fives] }] }, 22, 10, false);
        Assert.Equal((2004, 50), (dropped, model.StarPower));
    }

    [Fact]
    public void Neutral_creatures_affect_neither_the_winner_nor_the_state_hash()
    {
        using var field = new Field();
        field.Match.life_max = 1;
        field.Add(1).model.SetStarPower(3);
        field.Add(2, team: 2);
        field.Add(3, team: 2);
        Role creature = new Neutral { id = 1001, model = new RoleModel(), config = new() { roleType = RoleType.Neutral } };
        GameLogic.s_roles.Add(creature);

        List<int> parts = [];
        RoleManager roles = GameLogic.s_roles;
        int hash = roles.GetHash(parts);
        // GetHash appends an ID and a hash for each role it includes, so even positions hold IDs
        // and odd ones hashes. The result is the XOR of these hashes. ID 1001 is missing from
        // them.
        Assert.Equal([1, 2, 3], parts.Where((_, i) => i % 2 == 0));
        Assert.Equal(hash, parts.Where((_, i) => i % 2 == 1).Aggregate((a, b) => a ^ b));
        Assert.StartsWith("{roles={r=1,pos=(6, 0, 5),v=(0, 0, 0)},{r=2,pos=", roles.GetHashString(new StringBuilder()).ToString());
        Assert.Equal((1, 0, 3), (roles.NeutralCount, roles.SummonCount, roles.AliveCount));

        roles.Get(1)!.AddHP(-1000, null);
        roles.Get(2)!.AddHP(-1000, null);
        // The creature is still in the list, but doesn't stop role 3 from winning as the last one
        // alive. The defeated role 1 keeps the rank -1 here.
        roles.SetWinner();
        Assert.Equal((1, 3, 1, -1), (roles.AliveCount, roles.winner!.id, roles.winner.Rank, roles.Get(1)!.Rank));
    }

    [Fact]
    public void Before_a_battle_the_teams_rise_from_the_ground_one_after_the_other()
    {
        using var field = new Field();
        Role player = field.Add(1, type: RoleType.Player, isShown: true), enemy = field.Add(2, team: 2, isShown: true);
        player.view!.GoHolder = new SceneObject("player");
        enemy.view!.GoHolder = new SceneObject("enemy");
        GameLogic.s_roles.InitStatus();
        GameLogic.s_roles.StartCeremony();
        Assert.Equal((0, 0), Heights());

        // StartCeremony lowers the views only now that this object exists; the call before left
        // both heights at 0. ProcessCeremony then raises the player's team for true and the other
        // team for false.
        var places = new SceneObject("Position");
        GameLogic.s_roles.StartCeremony();
        Assert.Equal((-10, -10), Heights());
        GameLogic.s_roles.ProcessCeremony(true);
        Assert.Equal((0, -10), Heights());
        Assert.Equal((player.model.BornPos, enemy.model.BornPos), (player.model.coord, enemy.model.coord));
        GameLogic.s_roles.ProcessCeremony(false);
        Assert.Equal((0, 0), Heights());
        places.Destroy();

        // Only the views move. Each client shows its player's team first, so moving the simulated roles would cause a desync.
        (float, float) Heights() => (player.view.GoHolder.Transform.LocalPosition.Y, enemy.view.GoHolder.Transform.LocalPosition.Y);
    }

    [Fact]
    public void Skill_cooldowns_start_to_run_only_when_the_match_starts()
    {
        using var field = new Field();
        GameConfig tables = GameMain.s_gameConfig;
        tables.skillMetas.Add(new SkillMeta { id = 7, cd = 2, cdOnInitial = 3 });
        tables.skillPassiveMetas.Add(new SkillPassiveMeta { id = 8, cd = 2, skillTags = ["climb"] });
        RoleMeta meta = Field.Meta();
        // Skill 99 is in no table. Its slot still gets a RoleSkill, but isInit stays false.
        meta.skill = [7, 99];
        meta.passive_skill = [8, 8];
        Role role = field.Add(1, meta: meta);
        RoleSkill skill = role.GetSkill(7)!;
        Assert.Equal((3, true, false, 0), (skill.skillCD, role.skills[0]!.isInit, role.skills[1]!.isInit, role.model.EnableClimbCount));

        GameLogic.s_standAlone = false;
        // Two frames leave the cooldown at 3, and the third is the first one to lower it.
        field.Match.pre_frame = 3;
        field.Run(2);
        Assert.Equal(3, skill.skillCD);
        field.Run(1);
        Assert.Equal(2, skill.skillCD);

        skill.SetSkillCD(2);
        role.skillPassives[0].SetSkillCD(2);
        Assert.Equal((5, 5, 2), (skill.skillCD, skill.skillRealCD, role.skillPassives[0].skillCD));
        // Nine frames outlast the cooldown of 5. ResetSkill then restores the values from the
        // table: skillCD starts at cdOnInitial again, and skillRealCD at cd.
        field.Run(9);
        Assert.True(skill.IsSkillNotInCD());
        role.ResetSkill();
        Assert.Equal((3, 2), (skill.skillCD, skill.skillRealCD));
    }

    [Fact]
    public void Scripts_are_notified_only_if_the_charge_of_the_local_player_changes()
    {
        using var field = new Field();
        RoleMeta meta = Field.Meta();
        (meta.charge_recovery, meta.charge_recovery_cycle) = (2, 15);
        Role player = field.Add(1, type: RoleType.Player, meta: meta), other = field.Add(2, meta: meta);
        other.model.AddCharge(10, true);
        player.model.AddCharge(0, true);
        player.model.AddCharge(30, true);
        // The charge stops at 100 instead of reaching 530. A full recovery takes 100 / 2 = 50
        // cycles of 15 logic frames, which last one second each, hence fullSceonds=50.
        player.model.AddCharge(500, false);
        Assert.Equal(["RoleChargeChanged charge=30 changePercent=1 fullSceonds=50 oldCharge=0", "RoleChargeChanged charge=100 changePercent=0 fullSceonds=50 oldCharge=0"], field.NotesOf("RoleChargeChanged"));
    }
}
