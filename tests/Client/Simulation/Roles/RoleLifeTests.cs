/*
 * Follows roles through damage, death, respawn and regeneration, counting exact frames. Each test
 * builds a Field, hurts a role with Field.Hit or AddHP, steps frames with Run and then compares
 * the model, the recorded events or the script notifications. AddHP with a null context is damage
 * without a known cause, so nobody gets the kill. The frame numbers follow from the rules set in
 * Field: respawn after 30 frames, 5 frames of revival animation and 10 of protection.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;
using static Game.EventMessageType;

namespace Zorva.Tests;

public class RoleLifeTests
{
    [Fact]
    public void A_killed_role_respawns_with_full_HP_and_is_briefly_protected()
    {
        using var field = new Field();
        Role victim = field.Add(1), helper = field.Add(2, team: 2), killer = field.Add(3, team: 2);
        field.Watch(RoleKillComplete, RoleStartDead, RoleEndDead, RoleStartRevive, RoleEndRevive);

        // The hits add up to exactly the 1000 HP of the victim, so the second one kills. The first
        // came from another attacker and counts as an assist.
        Field.Hit(victim, helper, 400);
        Field.Hit(victim, killer, 600);
        Assert.Equal((1, 0, 0, 1), (killer.model.KillCount, killer.model.AssistKillCount, helper.model.KillCount, helper.model.AssistKillCount));
        Assert.Equal((killer, HurtType.RoleAttack, 1), (victim.model.DeadAttacker, victim.model.DeadReason, victim.model.DeadCount));
        Assert.False(victim.model.Alive || victim.model.EnableMove || victim.model.EnableSkill || victim.model.HasHurts());

        // A move that is still pending at death must not shift the role when it respawns, so its
        // position is later compared with BornPos.
        victim.model.nextCoord = new(1, 0, 1);
        // One frame less than revive_frame: the kill and the start of the death are recorded, but
        // not yet its end.
        field.Run(29);
        Assert.Equal(["RoleKillComplete 3", "RoleStartDead 1"], field.Events);
        field.Run(1);
        Assert.Equal(["RoleEndDead 1", "RoleStartRevive 1"], field.Events.Skip(2));
        Assert.Equal((true, 1000, 0, victim.model.BornPos), (victim.model.Alive, victim.model.Hp, victim.model.DeadCount, victim.model.coord));

        List<(bool Move, bool Skill, bool Shield)> phases = [];
        for (int frame = 0; frame < 10; frame++)
        {
            // Recorded before the step, so the first entry shows the role right after the frame in
            // which it respawned.
            phases.Add((victim.model.EnableMove, victim.model.EnableSkill, victim.model.EnableUnEffect));
            field.Run(1);
        }
        // Counted from the frame of the respawn, movement returns after 5 frames (4 entries
        // without it), and skills return after 10, when the shield also ends.
        Assert.Equal([.. Enumerable.Repeat((false, false, true), 4), .. Enumerable.Repeat((true, false, true), 5), (true, true, false)], phases);
        Assert.Equal("RoleEndRevive 1", field.Events[^1]);
        // A count of 0 means enabled. The shield is off by default, so its count rests at -1.
        // Other values would mean that a block was added or released once too often.
        Assert.Equal((0, 0, -1), (victim.model.EnableMoveCount, victim.model.EnableSkillCount, victim.model.EnableUnEffectCount));
    }

    [Fact]
    public void Scripts_are_notified_when_the_player_or_a_teammate_dies()
    {
        using var field = new Field();
        Role player = field.Add(1, type: RoleType.Player), mate = field.Add(2), enemy = field.Add(3, team: 2);
        // This value comes back as "index=1" in the notifications about the teammate.
        mate.model.TeamIndex = 1;
        string[] notes = ["C2L_RoleKillComplete", "RoleReviveOpen", "RoleReviveClose", "RoleDeadUpdate"];

        Field.Hit(player, enemy, 1000);
        field.Run(30);
        // The player's own death opens and closes the death screen but sends no RoleDeadUpdate,
        // which is for teammates.
        Assert.Equal(["C2L_RoleKillComplete RoleID=3 RoleVictimID=1", "RoleReviveOpen roleID=1 reason=1", "RoleReviveClose"], field.NotesOf(notes));

        field.Notes.Clear();
        mate.AddHP(-1000, null);
        // The death of an enemy must add nothing to the notes, so only role 2 appears below.
        enemy.AddHP(-1000, null);
        // Stops after 20 of the 30 frames, before the teammate respawns.
        field.Run(20);
        Assert.Equal(["RoleDeadUpdate id=2 index=1 time=0", "RoleDeadUpdate id=2 index=1 time=1"], field.NotesOf(notes));
    }

    [Fact]
    public void A_role_behaves_the_same_whether_or_not_it_is_rendered()
    {
        // Compares the lockstep hash after each of the 120 frames. A view that changed the
        // simulation would make the two lists differ from that frame on.
        List<int> unseen = Live(false);
        Assert.Equal(unseen, Live(true));
        // Guards against a hash that hardly changes, with which the comparison above would pass
        // without showing anything.
        Assert.True(unseen.Distinct().Count() > 60);

        static List<int> Live(bool isShown)
        {
            using var field = new Field();
            field.Match.revive_type = RoleReviveType.DiePos;
            Role role = field.Add(1, type: RoleType.Player, isShown: isShown), other = field.Add(2, team: 2, isShown: isShown);
            role.model.AttrAngleResetCounterThreshold = 1000;
            List<int> states = [];
            for (int frame = 0; frame < 120; frame++)
            {
                // Turns the role by 7 degrees per frame and wraps at 360, so frame 52 gives 364 -
                // 360 = 4.
                role.model.Angle = frame * 7 % 360;
                if (frame == 10) role.model.StartScale(2, 5, 5, 5);
                // Drowning kills after 12 frames and the respawn takes 30 more, so the role is
                // alive and no longer protected when it gets star power at frame 90 and the lethal
                // hit at frame 100.
                if (frame == 30) role.model.StartDrowning(new(TestMap.Box(600, 500, 100, 100)));
                if (frame == 90) role.model.AddStarPower(60);
                if (frame == 100) Field.Hit(role, other, 1000);
                field.Run(1);
                states.Add(GameLogic.s_lockstep.hash);
            }
            return states;
        }
    }

    [Fact]
    public void A_role_that_has_lost_its_last_life_stays_dead()
    {
        using var field = new Field();
        // Each death takes one life, so the second death is the last.
        field.Match.life_max = 2;
        Role role = field.Add(1);

        role.AddHP(-1000, null);
        Assert.Equal(1, role.model.Life);
        // 30 frames until the respawn and 10 of protection have passed by then, so the next damage
        // is lethal again.
        field.Run(45);
        Assert.True(role.model.Alive);

        role.AddHP(-1000, null);
        Assert.Equal(0, role.model.Life);
        field.Run(200);
        Assert.False(role.model.Alive);
        Assert.True(role.model.HasState(StateType.Dead));
        // The mode hears the end of the last death too, although no respawn follows it.
        Assert.Equal(["start 1", "end 1", "start 1", "end 1"], field.Mode.Heard);
    }

    [Fact]
    public void A_role_with_0_HP_dies_only_when_its_protection_from_death_ends()
    {
        using var field = new Field();
        Role role = field.Add(1);
        role.model.EnableDead = false;
        role.AddHP(-1000, null);
        // The role has 0 HP for longer than a respawn takes, yet it neither dies nor counts as
        // dead.
        field.Run(field.Match.revive_frame + 10);
        Assert.Equal((true, 0), (role.model.Alive, role.model.DeadCount));

        role.model.EnableDead = true;
        field.Run(1);
        Assert.Equal((false, 1), (role.model.Alive, role.model.DeadCount));
        // This death happens inside a frame, and that frame is the first of the 30. Hence 1 + 28
        // frames leave the role dead, and the next one revives it.
        field.Run(field.Match.revive_frame - 2);
        Assert.False(role.model.Alive);
        field.Run(1);
        Assert.True(role.model.Alive);
    }

    [Fact]
    public void A_role_that_jumps_again_as_soon_as_it_lands_can_be_killed_in_the_air()
    {
        using var field = new Field();
        RoleModel model = field.Add(1).model;
        Jump();
        // The jump takes 8 frames. The damage comes after 3, the role lives on through the 7th,
        // and it dies at the landing in the 8th.
        field.Run(3);
        model.owner.AddHP(-1000, null);
        field.Run(4);
        Assert.True(model.Alive);
        field.Run(1);
        Assert.False(model.Alive);

        // Jumps on the spot and passes itself as the callback for the landing, so the next jump
        // starts in the same frame. The delayed death must still get its turn between the two.
        void Jump() => model.StartCurve(MoveParamManager.GetCurveMoveParam(CurveLineType.Para, model.coord, model.coord, 8, Jump));
    }

    /// <summary>
    /// Two values of revive_frame show that the closing of the screen follows the rule and not a
    /// fixed time.
    /// </summary>
    [Theory, InlineData(30), InlineData(40)]
    public void The_death_screen_stays_until_the_player_respawns(int frames)
    {
        using var field = new Field();
        field.Match.revive_frame = frames;
        Role player = field.Add(1, type: RoleType.Player);
        player.AddHP(-1000, null);
        field.Run(frames - 1);
        // This notification has no keys, so it is recorded as the bare name and can be compared as
        // a whole.
        Assert.DoesNotContain("RoleReviveClose", field.Notes);
        field.Run(1);
        Assert.True(player.model.Alive);
        Assert.Single(field.Notes, "RoleReviveClose");
    }

    [Fact]
    public void The_role_that_hit_last_gets_the_kill_even_if_the_death_is_delayed()
    {
        using var field = new Field();
        Role victim = field.Add(1), killer = field.Add(2, team: 2);
        victim.model.EnableDead = false;
        Field.Hit(victim, killer, 1000);
        // Waits longer than escape_frame, so the attacker must be credited even though the hit
        // lies 25 frames back.
        field.Run(field.Match.escape_frame + 5);

        victim.model.EnableDead = true;
        field.Run(1);
        Assert.Equal((false, HurtType.RoleAttack, 1), (victim.model.Alive, victim.model.DeadReason, killer.model.KillCount));
    }

    [Fact]
    public void Hitting_a_dying_role_again_does_not_kill_it_twice()
    {
        using var field = new Field();
        Role victim = field.Add(1), killer = field.Add(2, team: 2);
        // Hits the victim again from inside the kill and death events, while AddHP is still at
        // work on the first hit.
        field.Watch((_, _) => Field.Hit(victim, killer, 5), RoleKillComplete, RoleStartDead, RoleEndDead);

        Field.Hit(victim, killer, 1000);
        Assert.Equal((1, 1), (killer.model.KillCount, victim.model.DeadCount));
        field.Run(30);
        Assert.True(victim.model.Alive);
    }

    [Fact]
    public void A_role_that_dies_while_a_hit_blocks_its_actions_can_act_after_respawning()
    {
        using var field = new Field();
        Role role = field.Add(1);
        // Blocks the actions of the role for 60 frames. The role dies and respawns in that time,
        // and both the block and the death change the same counters.
        FramerUtil.CreateFramer_Hp_RestoreTime(role, 60);
        role.AddHP(-1000, null);
        // By frame 70 the block and the protection are over. A count other than 0 would mean that
        // one of them was released twice or not at all.
        field.Run(70);
        Assert.Equal((0, 0), (role.model.EnableMoveCount, role.model.EnableSkillCount));
    }

    /// <summary>
    /// The parameters are the key and value that describe the cause, then the expected hurt type,
    /// the attacker ID in the hurt entry (-1 if no role attacked) and the victim ID in the event,
    /// where null means that the event has none.
    /// </summary>
    [Theory]
    [InlineData(EventKey.RoleAttackerID, 2, HurtType.RoleAttack, 2, null)]
    [InlineData(EventKey.FoodMetaID, 7, HurtType.FoodAttack, -1, 1)]
    [InlineData(EventKey.RolePoisonReduce, 1, HurtType.Poison, -1, 1)]
    [InlineData(EventKey.RoleWaterReduce, -9, HurtType.Drowning, -1, null)]
    public void A_damage_event_names_the_cause_of_the_damage(string key, int source, HurtType type, int attacker, int? victimID)
    {
        using var field = new Field();
        Role role = field.Add(1);
        field.Add(2);
        ObjectDictionary? received = null;
        // In the first test case, a role attacks, and this listener damages the victim again. The event for the first hit must still be
        // correct.
        field.Watch((_, _) => role.AddHP(-1, null), RoleAttackHP);
        // Keeps a copy, because the role may reuse the context for its next event.
        field.Watch((_, cxt) => received = cxt.Copy(), RoleDamageHP);

        // The damage also raises other events, which may overwrite the role's context. The cause must still be reported correctly.
        RoleModel.EnableStateMsg((int)RoleEnterFight);
        // Uses the role's own shared context, the one that later events can overwrite, and not a
        // new dictionary.
        ObjectDictionary cause = role.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        cause[key] = source;
        role.AddHP(-30, cause);

        var expected = new Dictionary<string, object?> { ["RoleID"] = 1, ["RoleTrigger"] = 1, ["RoleDamageHP"] = 30, ["RoleHurtType"] = type };
        // The water key is the exception: the event reports drowning only by its hurt type.
        if (type != HurtType.Drowning) expected[key] = source;
        if (victimID != null) expected["RoleVictimID"] = victimID;
        Assert.Equal(expected.OrderBy(pair => pair.Key), received!.OrderBy(pair => pair.Key));
        // There is just one entry, even in the first case, where the listener damaged the victim a
        // second time without a cause.
        Assert.Equal([new HurtInfo(attacker, type)], role.model.listHurtInfos);
    }

    [Fact]
    public void HP_and_energy_regenerate_at_intervals_while_out_of_combat()
    {
        using var field = new Field();
        RoleMeta meta = Field.Meta();
        (meta.hp_recovery, meta.hp_recovery_cycle, meta.energy_recovery, meta.energy_recovery_cycle) = (100, 4, 10, 2);
        (meta.charge_recovery, meta.charge_recovery_cycle) = (5, 0);
        Role role = field.Add(1, meta: meta);
        // The bonus raises the recovery from 100 to 150 HP.
        role.model.AttrHpRecoveryBonus = 50;
        role.model.SetHP(500);
        role.model.SetEnergy(50);

        List<(int, int)> points = [];
        for (int frame = 1; frame <= 10; frame++)
        {
            field.Run(1);
            points.Add((role.model.Hp, role.model.Energy));
        }
        // A cycle of n frames pays out every n + 1 frames: HP with cycle 4 at frames 5 and 10,
        // energy with cycle 2 at frames 3, 6 and 9.
        Assert.Equal([(500, 50), (500, 50), (500, 60), (500, 60), (650, 60), (650, 70), (650, 70), (650, 70), (650, 80), (800, 80)], points);
        // A cycle of 0 switches the recovery off, even though charge_recovery is 5.
        Assert.Equal(0, role.model.Charge);

        role.model.EnterFight();
        // Without the fight, these 10 frames would bring two more payouts. They are fewer than
        // escape_frame, so the fight lasts throughout.
        field.Run(10);
        Assert.Equal(800, role.model.Hp);
    }

    [Theory]
    [InlineData(false, 79, 101)]
    [InlineData(true, 65, 105)]
    public void A_role_that_respawns_where_it_died_stands_on_free_and_dry_ground(bool isLake, int x, int z)
    {
        using var field = new Field();
        field.Match.revive_type = RoleReviveType.DiePos;
        // The role dies inside this blocked square, so it can't respawn at the exact spot.
        field.Map.SetSquares(40, 40, 59, 59, GridMap.Blocked);
        Span<byte> ground = field.Map.Ground.map;
        // The terrain is stored column by column, so each slice covers 8 cells of one column. The
        // lake surrounds the blocked square and pushes the respawn further out. Without a lake,
        // the loop ends at once.
        for (int column = 7; isLake && column < 13; column++) ground.Slice(column * TerrainParam.s_terrainGridNumZ + 6, 8).Fill(TerrainParam.s_terrainGridTypeNum);
        Role role = field.Add(1);
        role.ChangePos(new(Fix.Ratio(81, 10), 0, 10));
        role.AddHP(-1000, null);
        // Moves the dead role away. It must still respawn near the place of its death, so that
        // position has to be kept from the moment it died.
        role.ChangePos(new(2, 0, 2));
        field.Run(30);
        // Compares in tenths, rounded to the nearest by adding one half: 79 stands for x = 7.9.
        Assert.Equal((x, z), ((role.model.coord.x * 10 + Fix.Ratio(1, 2)).toInt(), (role.model.coord.z * 10 + Fix.Ratio(1, 2)).toInt()));
    }

    [Fact]
    public void A_role_takes_damage_at_intervals_while_it_is_in_poison()
    {
        using var field = new Field();
        var poison = new Fog { reduceHp = -50 };
        poison.poisonParam.SetInt(EventKey.RolePoisonReduce, 1);
        field.Mode.Poison = poison;
        // The interval between two damages, in frames.
        GameLogic.s_match.modeMeta = new JediModeMeta { poison_damage_frame = 3 };
        // Turns on the three poison events, which a new battle leaves off at least in part, so
        // that Watch can record them.
        RoleModel.s_Enable_StartPoison = RoleModel.s_Enable_EndPoison = RoleModel.s_Enable_Poisoning = true;
        Role role = field.Add(1);
        field.Watch(RoleStartPoison, RolePoisoning, RoleEndPoison);

        field.Run(5);
        Assert.Equal(1000, role.model.Hp);
        poison.IsHere = true;
        // With an interval of 3, seven frames hold two damages: 1000 - 2 * 50 = 900.
        field.Run(7);
        Assert.Equal(900, role.model.Hp);
        // One frame outside restarts the interval, so the two frames after it are too short for
        // another damage.
        poison.IsHere = false;
        field.Run(1);
        poison.IsHere = true;
        field.Run(2);
        Assert.Equal(900, role.model.Hp);
        Assert.Equal(["RoleStartPoison 1", "RolePoisoning 1", "RolePoisoning 1", "RoleEndPoison 1", "RoleStartPoison 1"], field.Events);
    }

    /// <summary>
    /// Poison that covers the whole map or nothing. It ignores the position, so a test switches it
    /// without moving the role.
    /// </summary>
    private sealed class Fog : PoisonManager
    {
        public bool IsHere { get; set; }
        public override bool CheckPoison(FixVec3 pos) => IsHere;
    }
}
