/*
 * Runs short duels whose skills are written as Lua table text and checks what the heroes do. Pay,
 * Jump and Act build the rows of an action, Skill and Passive wrap them, and Fight loads the
 * result into a Duel with one hero. A test then presses a button or sends an event through the
 * static GameMain.s_eventManager, lets frames pass with Run, and compares the story, the log lines
 * or the state of the role. Frames advance just in Run, so whatever is checked before the next Run
 * happened while the event was being handled.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

/// <summary>
/// Tests how button presses and events start skills, and how a skill moves from one action to the next. Each effect costs a different
/// amount of energy, so the payments show which effects have been applied.
/// </summary>
public sealed class SkillUseTests
{
    /// <summary>
    /// The amount is negated because the effect adds its value to the energy. Effect frames count
    /// from 1, so frame n falls n - 1 frames after the action starts: Pay(3, 3) is paid in frame 2
    /// of the story. The trailing comma lets rows be joined with +.
    /// </summary>
    private static string Pay(int amount, int frame = 1) => $"{{type = Effect.EnergyEffect, frame = {frame}, value = -{amount}, filters = P.itself()}}, ";

    /// <summary>
    /// An empty condition becomes an empty nextConditions table, which means the jump is not
    /// restricted.
    /// </summary>
    private static string Jump(string jump, int action, string condition = "") =>
        $"{{nextEvent = 'Skill_AJP_{jump}', nextActionId = {action}, nextConditions = {{{condition}}}}}, ";

    /// <summary>
    /// The keys are pasted unchanged into the action's table, so a test can add fields such as
    /// projectile or lockingRange.
    /// </summary>
    private static string Act(int duration, string effects, string jumps = "", string keys = "") =>
        $"{{duration = {duration}, effects = {{{effects}}}, next = {{{jumps}}}, {keys}}}, ";

    /// <summary>
    /// The id is the length of the name followed by 00, so "Long" gets 400 and "Other" gets 500.
    /// Skills in the same duel therefore need names of different lengths, or they would share an
    /// id.
    /// </summary>
    private static string Skill(string name, string actions, string keys = "") =>
        $"{{name = '{name}', id = {name.Length}00, type = Game.SkillType.Skill, op = P.aim_around(100), actions = {{{actions}}}, {keys}}}, ";

    /// <summary>
    /// Passive ids end in 01 instead of 00, so a passive can't collide with a skill whose name is
    /// equally long. Passives among themselves still need names of different lengths, hence "A",
    /// "Bc" and "Lock".
    /// </summary>
    private static string Passive(string name, string on, string actions, string keys = "") =>
        $"{{name = '{name}', id = {name.Length}01, events = {{'{on}'}}, actions = {{{actions}}}, {keys}}}, ";

    /// <summary>Creates a duel with a hero that has these skills.</summary>
    private static Duel Fight(string skills, out Role hero, string passives = "")
    {
        // The caller owns the duel and has to dispose it.
        Duel duel = new(tables: Duel.Tables($"skills = {{{skills}}}, passives = {{{passives}}}"));
        hero = duel.Add("Hero", 10, 10, team: 0);
        return duel;
    }

    [Fact]
    public void The_next_action_of_a_skill_starts_when_the_previous_one_ends()
    {
        using Duel duel = Fight(Skill("Two", Act(3, Pay(1) + Pay(3, 3), Jump("ActionComplete", 2)) + Act(2, Pay(11) + Pay(12, 2))), out Role hero);
        // Action 1 fills frames 0 to 2, so action 2 starts in frame 3, pays its second effect in
        // frame 4 and ends in frame 5. Ten frames are enough to show that nothing follows.
        duel.Press(hero, "Two").Run(10);
        Assert.Equal("""
            0   Hero presses Two
            0   Hero pays 1 energy
            0   Hero cannot steer
            2   Hero pays 3 energy
            3   Hero pays 11 energy
            4   Hero pays 12 energy
            5   Hero can do everything again

            """, duel.Story);
    }

    /// <summary>
    /// A living role has more than 0 HP, so this condition fails whenever it is checked.
    /// </summary>
    private const string Never = "{meta = 'PropertyCondition', v1 = 'hp', op = '<', v2 = '0'}";

    // Columns: the jumps of action 1 (event and next action), and the energy costs in the order in which they are paid. Action 1 costs 1 at
    // once and 4 later, even if it has ended by then. Actions 2 and 3 cost 20 and 30. During action 1, the player presses the button of
    // another skill, which costs 50.
    [Theory]
    [InlineData("", "1 4")]                         // the other skill can't start while action 1 runs
    [InlineData("Move 2", "1 4")]
    [InlineData("Use 2", "1 20 4")]                 // the button press sends the event "Use", which starts action 2
    [InlineData("Use 0, Use 2", "1 50 4")]          // 0 ends the skill, so the other one starts
    [InlineData("Use 9, Use 3, Use 2", "1 30 4")]   // there is no action 9
    [InlineData("Use 2 never, Use 3", "1 30 4")]    // the condition of the first jump is never met
    [InlineData("Use 2 never", "1 50 4")]           // the only jump for "Use" isn't allowed, so the skill ends
    public void Events_can_end_a_skill_or_make_it_jump_to_another_action(string jumps, string paid)
    {
        // The game tries up to three jumps from last to first, so reverse them here.
        string rows = string.Concat(jumps.Split(", ").Reverse().Where(jump => jump != "").Select(jump => jump.Split(' '))
            .Select(jump => Jump(jump[0], int.Parse(jump[1]), jump.Length > 2 ? Never : "")));
        using Duel duel = Fight(Skill("Long", Act(6, Pay(1) + Pay(4, 4), rows) + Act(6, Pay(20)) + Act(6, Pay(30))) + Skill("Other", Act(1, Pay(50))), out Role hero);
        // The second press comes after two frames, before the frame 4 effect of action 1 is due.
        // What the press causes is therefore paid between 1 and 4, and an ignored press leaves
        // just "1 4".
        duel.Press(hero, "Long").Run(2).Press(hero, "Other").Run(8);
        Assert.Equal(paid, Payments(duel));
    }

    /// <summary>
    /// Takes the number after "pays " from each line of the story, so "2   Hero pays 3 energy"
    /// gives "3". The result is empty if nobody has paid.
    /// </summary>
    private static string Payments(Duel duel) =>
        string.Join(' ', duel.Story.Split('\n').Where(line => line.Contains("pays")).Select(line => line.Split("pays ")[1].Split(' ')[0]));

    [Fact]
    public void Interrupting_a_skill_cancels_the_remaining_effects_of_its_current_action()
    {
        using Duel duel = Fight(Skill("Long", Act(6, Pay(1) + Pay(4, 4), Jump("ActionInterrupted", 2)) + Act(6, Pay(20))), out Role hero);
        duel.Press(hero, "Long").Run(2);
        // The event carries the context of the running sequence, which ties it to this skill.
        // Unlike a jump caused by "Use", an interruption drops the pending payment of 4, so the
        // result is "1 20" and not "1 20 4".
        GameMain.s_eventManager.Send(EventMessageType.Skill_AJP_ActionInterrupted, hero.skills[0]!.actionSeq!.Context);
        duel.Run(8);
        Assert.Equal("1 20", Payments(duel));
    }

    [Fact]
    public void An_endless_loop_of_actions_ends_the_skill_and_does_not_freeze_the_battle()
    {
        using LogLines log = new();
        // The effect interrupts its own user in the first frame of the action, and the jump for
        // that interruption leads back to the same action. Each pass would thus start the next one
        // without a frame going by.
        string interrupt = "{type = Effect.InterruptEffect, frame = 1, filters = P.itself()}, ";
        using Duel duel = Fight(Skill("Spin", Act(6, Pay(1) + interrupt, Jump("ActionInterrupted", 1))) + Skill("Other", Act(1, Pay(50))), out Role hero);
        // The loop arises within this single frame, so the test gets past this line only if the
        // game breaks out of it.
        duel.Press(hero, "Spin").Run(1);
        Assert.Contains("Spin", Assert.Single(log, line => line.Contains("ActionSequence")));
        Assert.False(hero.skills[0]!.actionSeq!.IsRunning());
        duel.Press(hero, "Other").Run(8);
        // Neither projectiles nor queued actions of the aborted skill may be left over.
        Assert.Equal((0, 0), (duel.Battle.projectiles.Count(), duel.Battle.actionQuene.Count()));
        // Just the end is compared, because the number of passes before the loop is stopped
        // doesn't matter here. The 50 shows that the hero can use skills again.
        Assert.EndsWith("50", Payments(duel));
    }

    [Fact]
    public void A_melee_attack_ends_after_its_last_effect_or_when_the_attacker_dies()
    {
        using Duel duel = Fight(Skill("Early", Act(3, Pay(1, 0) + Pay(2, 2))) + Skill("Late", Act(9, Pay(4, 4) + Pay(8, 8))) + Skill("Nothing", Act(9, "")), out Role hero);
        // The attack exists as a projectile, so the number of projectiles tells whether it is
        // still going on. This is a function because the number is read anew at each step.
        int live() => duel.Battle.projectiles.Count();
        duel.Press(hero, "Early").Run(2);
        Assert.Equal(1, live());
        duel.Run(1);
        Assert.Equal(0, live());
        // The three frames let "Early" finish first, as a new skill can't start while another one
        // runs. An action without effects has nothing to wait for, so its attack is gone after one
        // frame although the action lasts nine.
        duel.Run(3).Press(hero, "Nothing").Run(1);
        Assert.Equal(0, live());
        duel.Run(9).Press(hero, "Late").Run(5);
        // Five frames after the press, the 4 has been paid and the 8 is still due. The damage
        // equals the hero's full HP.
        hero.AddHP(-1000, null);
        duel.Run(1);
        // The 1 is missing because its effect has frame 0, which lies before the first frame of an
        // action. The 8 is missing because the hero died first.
        Assert.Equal((0, "2 4"), (live(), Payments(duel)));
    }

    /// <summary>Collects the reasons that "log skill" gives for a role.</summary>
    private static IEnumerable<string> Reasons(Role role, Action use) =>
        Logged(GameLogType.Skill_SkillExeFailed, role, use).Where(line => line.Contains("Skill exe failed")).Select(line => line[line.IndexOf("Skill name: ")..]);

    /// <summary>
    /// Turns on one type of log for one role while the action runs. The switches in GameLog are
    /// static and would outlast the call, so Init is called again afterwards. The lines are copied
    /// into an array before the log is disposed.
    /// </summary>
    private static string[] Logged(GameLogType type, Role role, Action use)
    {
        using LogLines log = new();
        GameLog.Init();
        GameLog.s_logEnable = GameLog.s_aLogs[(int)type] = true;
        GameLog.AddFilter(type, role.id);
        use();
        GameLog.Init();
        return [.. log];
    }

    [Fact]
    public void The_log_says_which_condition_keeps_a_skill_from_continuing()
    {
        using Duel duel = Fight(Skill("Two", Act(3, "", Jump("ActionComplete", 2, Never)) + Act(2, "")), out Role hero);
        // Action 1 ends after three frames, and the condition of its jump is checked then. Five
        // frames include that moment, and exactly one line may be logged.
        string line = Assert.Single(Logged(GameLogType.Skill_ActionCondition, hero, () => duel.Press(hero, "Two").Run(5)));
        Assert.EndsWith("ActSeq name: Two, Next Act id: 2, Condition: PropertyCondition hp < 0 (1000 < 0)", line);
    }

    [Theory]
    [InlineData("")]
    [InlineData("dead", "the role is dead")]
    [InlineData("dashing", "the role is dashing or being pushed")]
    [InlineData("in a hole", "the role is in a hole")]
    [InlineData("silenced", "the role can't use skills because of a script")]
    [InlineData("hit", "the role can't use skills because of a hit or push, for 9 more logic frames")]
    [InlineData("just used", "ready in 7 logic frames")]
    [InlineData("busy", "the role is still using Long")]
    [InlineData("tired", "needs 50 energy, has 49")]
    [InlineData("uncharged", "needs 40 charge, has 39")]
    [InlineData("above half HP", "condition not met: PropertyCondition hp <= 50% (501 <= 500)")]
    public void A_role_cannot_use_a_skill_while_dead_silenced_or_short_of_energy_and_the_log_says_why(string reason, string? logged = null)
    {
        using Duel duel = Fight(
            Skill("Costly", Act(1, Pay(5)), "energy = 50, charge = 40, cd = 30, conditions = { {meta = 'PropertyCondition', v1 = 'hp', op = '<=', v2 = '50%'} }") + Skill("Long", Act(20, "")),
            out Role hero);
        // With 500 of 1000 HP, the condition "hp <= 50%" is just met, so 501 HP is enough to break
        // it. The charge of 100 covers the cost of 40.
        RoleModel model = hero.model;
        (model.Hp, model.Charge) = (500, 100);
        switch (reason)
        {
            case "dead": hero.AddHP(-500, null); break;
            case "dashing": Dash(model); break;
            case "in a hole": model.terrainInfo.type = AreaTerrainType.Hole; break;
            case "silenced": model.EnableSkill = false; break;
            case "hit": FramerUtil.CreateFramer_Hp_RestoreTime(hero, 9); break;
            case "just used": hero.skills[0]!.SetSkillCD(7); break;
            // "Long" lasts 20 frames, so it is still running after one.
            case "busy": duel.Press(hero, "Long").Run(1); break;
            case "tired": model.Energy = 49; break;
            case "uncharged": model.Charge = 39; break;
            case "above half HP": model.Hp = 501; break;
        }
        (int energy, int charge) = (model.Energy, model.Charge);
        // The event is sent directly and no frame follows, so the result shows the check and the
        // price of the skill but not its Pay(5) effect. A use that succeeds must not log any
        // reason.
        Assert.Equal(logged == null ? [] : ["Skill name: Costly, Reason: " + logged], Reasons(hero, () => GameMain.s_eventManager.Send(EventMessageType.Skill_1_Use, Use(hero, 0))));
        bool works = logged == null;
        Assert.Equal(works, hero.skills[0]!.actionSeq!.IsRunning());
        // A successful use takes 50 energy and 40 charge, which leaves 100 - 40 = 60 charge. A
        // refused use must cost nothing.
        Assert.Equal(works ? (50, 60) : (energy, charge), (model.Energy, model.Charge));
    }

    [Theory]
    [InlineData("cd = 30", "ready in 29 logic frames")]
    [InlineData("energy = 60", "needs 60 energy, has 40")]
    [InlineData("charge = 60", "needs 60 charge, has 40")]
    [InlineData("conditions = { {meta = 'StateTypeCondition', v1 = 'self', op = 'in', v2 = 'StunState'} }", "condition not met: StateTypeCondition self in StunState")]
    [InlineData("", "the skill is still running")]
    public void The_log_says_why_a_passive_skill_does_not_start(string keys, string logged)
    {
        using Duel duel = Fight("", out Role hero, Passive("Answer", "RoleDamageHP", Act(20, ""), keys));
        // Without this charge, the passive that costs 60 could not start the first time, and the
        // second attempt would not test what remains afterwards.
        hero.model.Charge = 100;
        hero.AddHP(-1, null);
        duel.Run(1);
        (hero.model.Energy, hero.model.Charge) = (40, 40);
        // The first hit started the passive one frame ago, which is why 29 of 30 cooldown frames
        // remain. Its action lasts 20 frames, so in the rows with a cooldown or a cost it is also
        // still running. The log names the cooldown or the cost then, and "still running" only if
        // nothing else stands in the way.
        Assert.Equal(["Skill name: Answer, Reason: " + logged], Reasons(hero, () => hero.AddHP(-1, null)));
    }

    /// <summary>
    /// Frames are counted from the button press. The attack hits in frame 1 and ends in frame 3. A passive skill acts at once if the press
    /// itself starts it, otherwise one frame after the event.
    /// </summary>
    [Theory]
    [InlineData("Skill_1_Use", 0)]
    [InlineData("RoleAttackHP", 2)]
    [InlineData("Skill_AJP_ActionComplete", 4)]
    public void Passive_skills_act_one_frame_after_their_event_unless_a_button_press_starts_them(string on, int frame)
    {
        // Frame 2 of the effect is frame 1 of the story. The cooldown of 99 below outlasts the
        // eight frames of the test, so the passive can't start a second time, for instance when
        // its own action completes.
        string hit = "{type = Effect.HpEffect, frame = 2, value = -10, filters = P.enemies()}";
        using Duel duel = Fight(Skill("Hit", Act(3, hit, keys: "projectile = P.circle(200)")), out Role hero, Passive("Answer", on, Act(1, Pay(7)), "cd = 99"));
        duel.Add("Archer", 11, 10, team: 1);
        duel.Press(hero, "Hit").Run(8);
        Assert.Contains($"{frame}   Hero pays 7 energy", duel.Story);
    }

    [Theory]
    [InlineData("RoleStartDead", "")]
    [InlineData("RoleEndDead", "7")]
    public void Passive_skills_can_start_when_a_role_respawns_but_not_when_it_dies(string on, string paid)
    {
        using Duel duel = Fight("", out Role hero, Passive("Answer", on, Act(1, Pay(7))));
        hero.AddHP(-1000, null);
        // The extra five frames give a passive that is started by the respawn time to pay. Both
        // rows expect the hero to be alive, so an empty payment can't be explained by a missing
        // respawn.
        duel.Run(duel.Match.revive_frame + 5);
        Assert.Equal((true, paid), (hero.model.Alive, Payments(duel)));
    }

    /// <summary>Passive skill A locks on to an enemy. This sends RoleStartLockTarget while RoleDamageHP is still being handled.</summary>
    [Fact]
    public void Passive_skills_started_by_the_same_event_all_get_its_original_data()
    {
        // This condition needs the attacker from the event data. "Bc" thus pays only if the data
        // still names the enemy after "A" has locked on and its nested event has been handled.
        string ifHit = "conditions = { {meta = 'TagCondition', v1 = 'attack_source', op = 'in', v2 = 'enemy'} }";
        using Duel duel = Fight("", out Role hero,
            Passive("A", "RoleDamageHP", Act(1, Pay(1), keys: "lockingRange = 500, favorite = 1")) + Passive("Bc", "RoleDamageHP", Act(1, Pay(2)), ifHit)
            + Passive("Lock", "RoleStartLockTarget", Act(1, Pay(10))));
        Role enemy = duel.Add("Hero", 11, 10, team: 1);
        // The data object is taken from the hero's message contexts, not created for this event as
        // in Use.
        ObjectDictionary data = hero.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        data.SetInt(EventKey.RoleID, hero.id);
        data.SetInt(EventKey.RoleAttackerID, enemy.id);
        GameMain.s_eventManager.Send(EventMessageType.RoleDamageHP, data);
        duel.Run(3);
        // Payments in the same frame appear in the story as one sum: 1 + 2 + 10 = 13. If "Bc"
        // missed the attacker, it would be 11.
        Assert.Equal("13", Payments(duel));
    }

    [Theory]
    [InlineData(ActionFavoriteType.NearestEnemy)]
    [InlineData(ActionFavoriteType.HpLowestEnemy)]
    public void A_skill_that_turns_its_user_towards_an_enemy_ignores_nearer_and_weaker_teammates(ActionFavoriteType favorite)
    {
        using Duel duel = Fight("", out Role hero, Passive("Turn", "RoleDamageHP", Act(1, "", keys: $"lockingRange = 500, favorite = {(int)favorite}")));
        // The teammate is 1 unit away and has 5 HP, the enemy is 3 units away with full HP. A
        // search that included teammates would choose the teammate by either measure and turn the
        // hero to 180°.
        duel.Add("Hero", 9, 10, hero.model.TeamID, hp: 5);
        duel.Add("Hero", 10, 13, hero.model.TeamID + 1);
        hero.AddHP(-1, null);
        // The enemy stands in the direction of +z, which is 90°. The hero turns while the damage
        // event is handled, so no frame has to pass.
        Assert.Equal(90, hero.model.Facing2Angle());
        // Of two equally good enemies, the last one in the list of roles is chosen.
        hero.model.EndLockTarget();
        duel.Add("Hero", 10, 7, hero.model.TeamID + 1);
        // The passive has to finish before the next hit can start it again.
        duel.Run(3);
        hero.AddHP(-1, null);
        Assert.InRange(hero.model.Facing2Angle(), 269, 271);
    }

    [Theory]
    [InlineData(600, 6)]
    [InlineData(32767, 180)]
    public void Skills_cannot_be_aimed_further_than_the_size_of_the_largest_map(int length, int units)
    {
        using Duel duel = Fight(Skill("Throw", Act(5, "")), out Role hero);
        ObjectDictionary use = Use(hero, 0);
        use.SetEnum(EventKey.SkillOpJSType, SkillOpJoystickType.Free);
        use.SetInt(EventKey.SkillDir, 90);
        // Lengths are hundredths of a unit, so 600 means 6 units, while 32767 would be 327.67
        // units and is cut to 180.
        use.SetInt(EventKey.SkillDirLen, length);
        GameMain.s_eventManager.Send(EventMessageType.Skill_1_Use, use);
        ObjectDictionary known = hero.skills[0]!.actionSeq!.Context;
        Assert.Equal((90, new FixVec3(10, 0, 10 + units)), (known.GetInt(EventKey.SkillActualDir), known.Get<FixVec3>(EventKey.SkillFixedPos)));
    }

    /// <summary>
    /// Only a modified client can aim as far as 17000. The squared distance between the explosion and the enemy then overflows a
    /// fixed-point number.
    /// </summary>
    [Fact]
    public void A_bomb_thrown_far_off_the_map_hits_nobody_behind_its_caster()
    {
        using Duel duel = new();
        // The aim point lies 170 units along +x, at x = 200, and is not shortened by the limit of
        // 180 units. From there to the enemy it is 195 units, and 195² = 38025.
        Role archer = duel.Add("Archer", 30, 20, team: 0), enemy = duel.Add("Blade", 5, 20, team: 1);
        duel.Press(archer, "Bomb", 0, 17000).Run(20);
        Assert.Equal(enemy.model.MaxHP, enemy.model.Hp);
    }

    [Fact]
    public void A_skill_starts_even_if_an_event_listener_checks_another_skill_meanwhile()
    {
        using Duel duel = Fight(Skill("Costly", Act(3, ""), "energy = 5") + Skill("Other", Act(3, "")), out Role hero);
        // RoleEnergyReduce is sent while "Costly" is being paid for. The listener thus checks
        // "Other" in the middle of the start of "Costly", which must neither stop the one nor
        // start the other.
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleEnergyReduce, _ => hero.skills[1]!.CanTrigger(0, out bool _, out bool _), false);
        duel.Press(hero, "Costly").Run(1);
        Assert.Equal((true, false), (hero.skills[0]!.actionSeq!.IsRunning(), hero.skills[1]!.actionSeq!.IsRunning()));
    }

    [Fact]
    public void A_role_that_a_script_kills_while_it_pays_for_a_skill_does_not_start_it()
    {
        using Duel duel = Fight(Skill("Costly", Act(30, ""), "energy = 5"), out Role hero);
        // The hero passes the check for the skill alive and dies during the payment. The action
        // lasts 30 frames, so after one frame it can't simply have run out.
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleEnergyReduce, _ => hero.AddHP(-1000, null), true);
        duel.Press(hero, "Costly").Run(1);
        Assert.Equal((false, false), (hero.model.Alive, hero.skills[0]!.actionSeq!.IsRunning()));
    }

    /// <summary>
    /// Builds the least data that a Skill_1_Use event needs. Slots count from 0, so Skill_1_Use
    /// belongs to slot 0. Tests that aim add the direction and length themselves.
    /// </summary>
    private static ObjectDictionary Use(Role role, int slot)
    {
        ObjectDictionary use = new();
        use.SetInt(EventKey.RoleID, role.id);
        use.SetInt(EventKey.SkillID, role.skills[slot]!.meta!.id);
        return use;
    }

    /// <summary>
    /// StartShift can refuse, so its result is asserted here. Otherwise, a dash that didn't start
    /// would show up later as a confusing mismatch in the log.
    /// </summary>
    private static void Dash(RoleModel model)
    {
        ShiftMoveParam dash = MoveParamManager.GetShiftMoveParam();
        dash.speed = Fix.Ratio(1, 10);
        dash.SetPhases(0, 5, 0);
        Assert.True(model.StartShift(dash));
    }
}
