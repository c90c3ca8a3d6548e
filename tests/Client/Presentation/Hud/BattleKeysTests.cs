/*
 * Drives battles with simulated keys, mouse and touches, then checks role movement, skill buttons
 * and the events that skills send when they are used. Input enters through a PlayedBattle, which
 * advances by rendered frames or by logic frames, two rendered frames to one logic frame. Movement
 * tests compare model coordinates before and after, with MovementDuring keeping the time span
 * equal. Tests of a skill's direction go through UseSkill, which listens for the use event before
 * it runs the input, because a later listener could miss it. Battle state lives in statics of
 * GameMain and GameLogic, so a battle is disposed at the end of its test.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Threading;
using Game;
using QVEngine.LuaType;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests the keyboard and mouse controls in battles.</summary>
public sealed class BattleKeysTests
{
    [Fact]
    public void Every_control_has_a_key_by_default()
    {
        // Looks up every key once, so a control passes if at least one key leads to it.
        KeyUse[] uses = [.. Enum.GetValues<Key>().Select(BattleKeys.Get)];
        Assert.All([KeyUse.Up, KeyUse.Down, KeyUse.Left, KeyUse.Right, KeyUse.Function], control => Assert.Contains(control, uses));
        // Adding the skill index relies on the three values of Strike, Skill and Tap being
        // consecutive in KeyUse. Any of the three kinds is enough for a skill.
        for (int skill = 0; skill < 3; skill++)
            Assert.True(uses.Any(use => use == KeyUse.Strike1 + skill || use == KeyUse.Skill1 + skill || use == KeyUse.Tap1 + skill), $"No key uses skill {skill + 1}.");
    }

    [Fact]
    public void Movement_keys_follow_the_directions_of_the_screen_even_while_the_mouse_aims()
    {
        using PlayedBattle battle = new();
        battle.Point(3, 0).Hold(Key.MouseRight).Frames(3);
        // The camera looks diagonally at the map, so screen up is (-1, 1) and screen right is (1,
        // 1). Up and right together add to (0, 2), and only the direction of the expected vector
        // counts.
        foreach ((Key[] keys, float x, float z) in new[] { (new[] { Key.W }, -1f, 1f), ([Key.D], 1, 1), ([Key.Up, Key.Right], 0, 1.4f), ([Key.S], 1, -1) })
        {
            FixVec3 from = battle.Player.model.coord;
            // The two logic frames after the release let the last movement take effect, so that
            // the check for standing still below starts from rest.
            battle.Hold(keys).LogicFrames(10).Free(keys).LogicFrames(2);
            Vector3 way = (battle.Player.model.coord - from).toVector3();
            Assert.True(way.Length() > 0.5f, $"{keys[0]}: {way}");
            // A dot product of 0.98 allows a deviation of about 11 degrees, which tells the eight
            // directions apart.
            Assert.True(Vector3.Dot(Vector3.Normalize(way), Vector3.Normalize(new(x, 0, z))) > 0.98f, $"{keys[0]}: {way}");
            from = battle.Player.model.coord;
            battle.LogicFrames(5);
            Assert.Equal(from, battle.Player.model.coord);
        }
        // The right mouse button was held all along, so moving must not have ended the aim of the
        // second skill.
        Assert.True(battle.Ui.uiJoystick_Skill2!.joystick_KeyDown);
    }

    /// <summary>If a role ran towards a ledge by only one degree, it would climb it.</summary>
    [Fact]
    public void Two_movement_keys_steer_exactly_parallel_to_the_ledges()
    {
        using PlayedBattle battle = new();
        // On the map, these diagonals of the screen are the axes: W and A give (-1, 1) + (-1, -1)
        // = (-2, 0), which is 180 degrees.
        foreach (Key[] keys in new[] { new[] { Key.W, Key.A }, [Key.W, Key.D], [Key.S, Key.A], [Key.S, Key.D] })
        {
            battle.Hold(keys).LogicFrames(3);
            // The angle is compared without a tolerance, because a rounding error of one degree
            // would already matter.
            Assert.Equal(0, battle.Player.model.Angle % 90);
            battle.Free(keys).LogicFrames(2);
        }
    }

    /// <summary>
    /// With 0 frames, the key goes down and up between two rendered frames, so code that only looks
    /// at the current key state would miss it.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(0, true)]
    [InlineData(1, true)]
    public void A_movement_key_that_is_only_tapped_moves_the_role_one_step(int frames, bool whileRunning)
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40);
        if (whileRunning) battle.Hold(Key.D).LogicFrames(5);
        // There are two rendered frames per logic frame. Tap the key in the first one, then in the second one.
        for (int begin = 0; begin < 2; begin++)
        {
            // The first measurement has no tap and shows what the role does anyway, which is
            // standing or running right. Subtracting it leaves the movement that the tap added.
            Vector3 right = MovementDuring(battle, begin, () => { }), tapped = MovementDuring(battle, begin, () => battle.Hold(Key.W).Frames(frames).Free(Key.W));
            Assert.InRange((tapped - right).Length(), 0.1f, 0.3f);
        }
    }

    /// <summary>Both keys are released before a logic frame reads their direction.</summary>
    [Theory]
    [InlineData(Key.A, Key.D, 1, 1)]
    [InlineData(Key.D, Key.A, -1, -1)]
    [InlineData(Key.W, Key.D, 0, 1.4f)]
    public void The_movement_key_pressed_last_overrides_its_opposite_but_combines_with_others(Key first, Key second, float x, float z)
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40);
        // Starting after one rendered frame makes the two presses straddle a logic frame's input.
        // A and then D must give D's direction (1, 1), not cancel out to zero.
        Vector3 way = MovementDuring(battle, 1, () => battle.Hold(first).Frames().Free(first).Hold(second).Frames().Free(second));
        Assert.True(way.Length() > 0.1f && Vector3.Dot(Vector3.Normalize(way), Vector3.Normalize(new(x, 0, z))) > 0.98f, $"{way}");
    }

    /// <summary>Returns the movement during five logic frames. The action runs after <paramref name="begin"/> rendered frames.</summary>
    private static Vector3 MovementDuring(PlayedBattle battle, int begin, Action act)
    {
        // Running one logic frame first puts the start right behind a logic frame, so that begin
        // counts rendered frames from a known point.
        FixVec3 from = battle.LogicFrames(1).Player.model.coord;
        // The end is a fixed frame number. Whatever time the action takes is part of the five
        // frames, which keeps measurements with different actions comparable.
        int end = GameLogic.s_logicFrame + 5;
        battle.Frames(begin);
        act();
        return (battle.LogicFrames(end - GameLogic.s_logicFrame).Player.model.coord - from).toVector3();
    }

    [Theory]
    [InlineData(0.6f, true)]
    [InlineData(1.1f, true)]
    [InlineData(4, false)]
    public void Pointing_at_the_body_of_an_enemy_aims_a_throw_at_its_feet(float height, bool isOnBody)
    {
        using PlayedBattle battle = new("2p-1s-3s-2s-3s");
        battle.LogicFrames(40);
        // Two enemies are needed: one under the pointer and one that stands behind it as seen from
        // the camera.
        Role behind = battle.Enemy, enemy = GameLogic.s_roles.All().Find(role => !role.IsTeammate() && role != behind)!;
        enemy.model.ResetPos(battle.Player.model.coord + new FixVec3(3, 0, 0));
        // The offset (-0.5, 0.5) points up the screen, so the bodies overlap there and the aim
        // must pick the front one.
        behind.model.ResetPos(enemy.model.coord + new FixVec3(Fix.Ratio(-1, 2), 0, Fix.Ratio(1, 2)));
        battle.LogicFrames(3).Point(3, 0, height).Hold(Key.Space).Frames(10);
        // Extends the line from the camera through the pointed-at height down to the ground. For
        // height 4, the factor is 32 / 28, which gives x = 19 - 16 * 1.143 = 0.71 and z = -19 + 19
        // * 1.143 = 2.71. Even at height 0.6, this point is far enough from the enemy's feet for
        // the tolerance to tell them apart.
        Vector3 camera = new(19, 32, -19), ground = camera + (new Vector3(3, height, 0) - camera) * 32 / (32 - height);
        AssertAimsAt(battle, isOnBody ? 3 : ground.X, isOnBody ? 0 : ground.Z);
        // The aim must not reveal where enemies are hiding.
        enemy.view!.state.IsInHole = behind.view!.state.IsInHole = true;
        battle.LogicFrames(3);
        // The pointer hasn't moved, but with both enemies hidden, the aim falls through to the
        // ground behind them at all three heights.
        AssertAimsAt(battle, ground.X, ground.Z);
    }

    /// <summary>The archer's bomb is aimed at a point. All other skills of this role only have a direction.</summary>
    [Theory]
    [InlineData(3, 2)]
    [InlineData(-4, 1)]
    [InlineData(0, -2.5f)]
    public void A_throw_is_aimed_at_the_position_of_the_mouse_pointer(float x, float z)
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(x, z).Hold(Key.Space).Frames(10);
        AssertAimsAt(battle, x, z);

        (int direction, int length, _) = UseSkill(battle, 2, () => battle.Free(Key.Space));
        // The direction is in degrees from +x towards +z: (3, 2) gives about 33.7. Wrapping makes
        // -90 and 270 count as the same angle for (0, -2.5).
        Assert.InRange(WrapAngle(direction - MathF.Atan2(z, x) * 180 / MathF.PI), -2, 2);
        // The length is in hundredths of a unit, so (3, 2) is sent as about 361.
        Assert.InRange(length / 100f - new Vector2(x, z).Length(), -0.1f, 0.1f);
    }

    [Fact]
    public void Running_and_aiming_continue_when_the_window_is_resized()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 2).Hold(Key.Space, Key.W).Frames(10).Resize(new(900, 1100));
        battle.Frames(3);
        // W is still held, so the stick must still point straight up after the layout has changed.
        Assert.Equal(0, Vector2.Distance(Vector2.UnitY, battle.Ui.uiJoystick_Move!.joystick_Position), 2);
        // Space stays down from before the resize. The new pointer position checks that the mouse
        // is converted with the new window size.
        battle.Free(Key.W).LogicFrames(3).Point(-3, 1).Frames(10);
        AssertAimsAt(battle, -3, 1);
    }

    /// <summary>
    /// Checks that the throw's indicator is visible at the given offset from where the role is
    /// displayed. Height is ignored, because the target may lie on top of something.
    /// </summary>
    private static void AssertAimsAt(PlayedBattle battle, float x, float z)
    {
        SceneObject shape = battle.Player.skills[2]!.op!.meshParams[(int)RoleOp.MeshType.Main].goMeshEnable!;
        Assert.True(shape.ActiveInTree);
        Vector3 off = shape.Transform.Position - battle.Player.view!.GoHolder!.Transform.Position - new Vector3(x, 0, z);
        Assert.True(MathF.Abs(off.X) + MathF.Abs(off.Z) < 0.1f, $"The indicator is off by {off}.");
    }

    /// <summary>The enemy is at +x, and the mouse points in another direction.</summary>
    [Theory]
    [InlineData(Key.MouseLeft, true)]
    [InlineData(Key.MouseRight, true)]
    [InlineData(Key.J, false)]
    [InlineData(Key.K, false)]
    public void A_short_click_shoots_at_the_pointer_and_a_short_key_press_at_the_nearest_enemy(Key key, bool atPointer)
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40);
        battle.Enemy.model.ResetPos(battle.Player.model.coord + new FixVec3(3, 0, 0));
        battle.LogicFrames(3).Point(-2, 2).Frames();
        // The mouse buttons and J and K lead to the same two skills, so only the way of aiming
        // differs between the cases.
        int skill = key is Key.MouseLeft or Key.J ? 0 : 1;
        (int direction, _, _) = UseSkill(battle, skill, () => battle.Hold(key).Free(key));
        // The pointer at (-2, 2) is at 135 degrees and the enemy at 0.
        Assert.InRange(WrapAngle(direction - (atPointer ? 135 : 0)), -3, 3);
    }

    [Fact]
    public void Holding_a_button_during_a_cooldown_starts_aiming_as_soon_as_the_skill_is_ready()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 0);
        RoleSkill skill = battle.Player.skills[1]!;
        skill.SetSkillCD(20);
        // Ten rendered frames are only five logic frames, so most of the cooldown is still left
        // when the first check runs.
        battle.LogicFrames(2).Hold(Key.MouseRight).Frames(10);
        Assert.False(skill.op!.IsOpInProcess());
        // The button isn't pressed again. The press made during the cooldown has to turn into an
        // aim by itself.
        battle.Until(() => skill.skillCD == 0).Frames(4);
        Assert.True(skill.op.IsOpInProcess());
    }

    /// <summary>Players often press a button slightly before the skill is ready. Such a press must not be lost.</summary>
    [Theory]
    [InlineData(Key.MouseLeft, 6)]
    [InlineData(Key.MouseLeft, 0)]
    [InlineData(Key.MouseRight, 1)]
    [InlineData(Key.K, 4)]
    [InlineData(Key.None, 6)]
    public void A_skill_tapped_up_to_six_logic_frames_early_is_used_when_ready(Key key, int early)
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 0);
        int slot = key is Key.MouseRight or Key.K ? 1 : 0;
        RoleSkill skill = battle.Player.skills[slot]!;
        battle.LogicFrames(1);
        int now = GameLogic.s_logicFrame, startFrame = 0;
        // The cooldown is written to the skill and to its button, because no logic frame runs
        // between here and the press that could pass it on.
        skill.skillCD = early;
        battle.Ui.uiJoystick_Skills[slot]!.skill_FramesLeft = early;
        battle.Ui.uiJoystick_Skills[slot]!.skill_CanUse = early == 0;
        // The use events of neighbouring skills are 7 apart. Uses by other roles leave the frame
        // unchanged.
        GameMain.s_eventManager.AddEventListener(EventMessageType.Skill_1_Use + 7 * slot, data => startFrame = IsByPlayer(battle, data) ? GameLogic.s_logicFrame : startFrame, false);
        // Key.None stands for a finger on the first skill's button, which is pressed without being
        // released.
        if (key != Key.None) battle.Hold(key).Free(key);
        else battle.Touch(RawInputKind.Press, 5, battle.Ui.uiJoystick_Skill1!.AreaCenter);
        // Runs just long enough for the expected start. With 6 frames left, the skill starts at
        // now + 7; with 0 or 1 left, it starts at now + 2 in both cases, because sending the
        // action takes a frame.
        battle.LogicFrames(early + 2);
        // An action takes effect one logic frame after it was sent.
        Assert.Equal(now + Math.Max(early, 1) + 1, startFrame);
        Assert.True(skill.actionSeq!.IsRunning());
    }

    /// <summary>While the role is stunned or dashing, all clients reject requests to use a skill.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_queued_skill_waits_until_a_stun_or_dash_ends(bool isStunned)
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 0);
        RoleSkill skill = battle.Player.skills[0]!;
        skill.SetSkillCD(5);
        // Three frames of cooldown are left at the tap, so it is queued, not refused.
        battle.LogicFrames(2).Hold(Key.MouseLeft).Free(Key.MouseLeft).Frames();
        if (isStunned) battle.Player.model.EnableSkill = false;
        else Dash(battle.Player, 4);
        // The cooldown ends within these frames while the stun or dash still blocks the skill. The
        // check below makes sure of the first part, or the test would only show an ordinary
        // cooldown.
        battle.LogicFrames(4);
        Assert.Equal((0, false), (skill.skillCD, skill.actionSeq!.IsRunning()));
        // Only the stun has to be lifted by hand; the dash runs out after its four frames.
        if (isStunned) battle.Player.model.EnableSkill = true;
        battle.LogicFrames(3);
        Assert.True(skill.actionSeq.IsRunning());
    }

    /// <summary>
    /// Starts a slow dash that lasts the given number of logic frames, and fails the test if the
    /// model refuses it.
    /// </summary>
    private static void Dash(Role role, int frames)
    {
        ShiftMoveParam dash = MoveParamManager.GetShiftMoveParam();
        (dash.initSpeed, dash.Duration) = (Fix.Ratio(1, 10), frames);
        Assert.True(role.model.StartShift(dash));
    }

    /// <summary>
    /// The use events are sent for all roles, so listeners that count or time the player's uses
    /// have to compare the role id.
    /// </summary>
    private static bool IsByPlayer(PlayedBattle battle, ObjectDictionary? data) => data!.GetInt(EventKey.RoleID) == battle.Player.id;

    [Fact]
    public void The_button_of_an_unavailable_skill_shakes_when_it_is_pressed()
    {
        using PlayedBattle battle = new();
        UIJoystick_Skill joystick = battle.LogicFrames(40).Point(3, 0).Ui.uiJoystick_Skill1!;
        battle.Player.skills[0]!.SetSkillCD(20);
        battle.LogicFrames(1).Hold(Key.MouseLeft).Free(Key.MouseLeft).Frames();
        // A cooldown of 19 frames is too long for queueing, so the press is refused at once and
        // the button is let go.
        Assert.Equal((1, false), (joystick.skill_Refusals, joystick.IsPressed));
        // If the role can't use skills at all, a press is queued for six logic frames and then rejected.
        battle.Player.skills[0]!.skillCD = 0;
        battle.Player.model.EnableSkill = false;
        battle.LogicFrames(1).Hold(Key.MouseLeft).Free(Key.MouseLeft).LogicFrames(8);
        Assert.Equal((2, false), (joystick.skill_Refusals, joystick.IsPressed));
        battle.Player.model.EnableSkill = true;
        // Skills work again now, but the rejected press must be gone and not start the skill late.
        battle.LogicFrames(5);
        Assert.False(battle.Player.skills[0]!.actionSeq!.IsRunning());
    }

    /// <summary>These presses aren't sent to the server, so no logic frame can say why the skill doesn't start.</summary>
    [Fact]
    public void The_log_says_why_the_button_of_a_skill_rejects_a_press()
    {
        using PlayedBattle battle = new();
        using LogLines log = new();
        battle.LogicFrames(40).Point(3, 0);
        ConsoleCommandsRepository.Instance.ExecuteCommand("log", ["skill"]);
        RoleSkill skill = battle.Player.skills[1]!;
        skill.SetSkillCD(20);
        // One logic frame has already taken the cooldown from 20 to 19, which is the number that
        // the log must show.
        battle.LogicFrames(1).Hold(Key.K).Frames().Free(Key.K).Frames();
        skill.skillCD = 0;
        // The loss is meant to exceed the role's health, so the second press fails for a different
        // reason than the cooldown.
        battle.Player.AddHP(-9999, null);
        battle.LogicFrames(1).Hold(Key.K).Frames().Free(Key.K).LogicFrames(8);
        GameLog.Init();
        // Comparing the whole list also proves that a press is logged once, even though the second
        // one waits for several frames before it is rejected.
        Assert.Equal([$"Skill name: {skill.meta!.name}, Reason: ready in 19 logic frames", $"Skill name: {skill.meta.name}, Reason: the role is dead"],
            log.Where(line => line.StartsWith("UIJoystick_Skill")).Select(line => line[line.IndexOf("Skill name")..]));
    }

    /// <summary>Online, it takes several logic frames until the player's actions take effect.</summary>
    [Theory, InlineData(1), InlineData(3)]
    public void Skills_tapped_during_an_attack_are_used_afterwards_in_the_same_order(int delay)
    {
        using PlayedBattle battle = new();
        battle.Delay(delay).LogicFrames(40).Point(3, 0).Hold(Key.MouseLeft);
        List<int> triggered = [];
        for (int slot = 1; slot < 3; slot++)
        {
            (int id, EventMessageType use) = (slot, EventMessageType.Skill_1_Use + 7 * slot);
            // The listener captures id and use, which are declared inside the loop body. Capturing
            // slot instead would make both listeners see its final value, 3.
            GameMain.s_eventManager.AddEventListener(use, data =>
            {
                // The event alone only shows that a use was requested. CanTrigger tells whether
                // the skill really starts.
                battle.Player.skills[id]!.CanTrigger((int)use, out _, out bool isTriggered);
                if (isTriggered) triggered.Add(id);
            }, false);
        }
        // Shifting the taps by one logic frame per round lets them fall into different phases of
        // the repeated attack.
        for (int moment = 0; moment < 10; moment++)
        {
            triggered.Clear();
            battle.Player.ResetSkill();
            // Both skills cost energy, so it is refilled to make sure that neither is missing from
            // the list for that reason.
            battle.Player.model.AddEnergy(battle.Player.model.MaxEnergy);
            battle.LogicFrames(10 + moment).Hold(Key.Space).Frames().Free(Key.Space);
            battle.Hold(Key.MouseRight).Frames().Free(Key.MouseRight).LogicFrames(50);
            Assert.Equal([2, 1], triggered);
        }
    }

    [Fact]
    public void A_skill_held_during_an_attack_keeps_its_aim_and_charge_until_the_attack_is_over()
    {
        using PlayedBattle battle = new();
        ActionSequence attack = battle.LogicFrames(40).Point(3, 0).Hold(Key.MouseLeft).LogicFrames(4).Player.skills[0]!.actionSeq!;
        Assert.True(attack.IsRunning());
        // The press comes during the attack, and the pointer moves to 90 degrees only afterwards,
        // so the aim has to follow the mouse while the skill waits.
        battle.Hold(Key.MouseRight).LogicFrames(15).Point(0, 3).LogicFrames(2);
        Assert.True(battle.Player.skills[1]!.op!.IsOpInProcess());
        // The left button is still held and attacks repeat. Waiting for a running attack makes the
        // release fall into one, so the skill has to be queued.
        battle.Until(() => attack.IsRunning());
        // The mouse moves on after the button was released. The skill must keep the old direction.
        int charge = GameLogic.s_logicFrame - Game.EventHandler.s_SkillStartFrames[1];
        (int direction, _, int held) = UseSkill(battle, 1, () => battle.Free(Key.MouseRight).Frames().Point(-3, 0));
        // The pointer is at 180 degrees when the skill starts; 90 is where it was on release.
        Assert.InRange(WrapAngle(direction - 90), -3, 3);
        // The hold time may include the frame in which the release is handled, but not the time
        // spent waiting for the attack to end.
        Assert.InRange(held - charge, 0, 1);
    }

    /// <summary>Online, a logic frame may run after the keys were read, but before the skill buttons are updated.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_skill_pressed_just_as_another_skill_starts_is_used_on_release(bool isTap)
    {
        using PlayedBattle battle = new();
        UIJoystick_Skill joystick = battle.LogicFrames(40).Point(3, 0).Frames().Ui.uiJoystick_Skill2!;
        void Start() => joystick.skill_CanUse = false;
        // Mapping is raised while keys are being turned into controls, which is the moment that
        // the handler needs to make the skill unavailable.
        Controls.Mapping += Start;
        battle.Hold(Key.MouseRight).Frames();
        // The handler is removed after one frame, or it would keep blocking the button and outlive
        // the battle.
        Controls.Mapping -= Start;
        if (!isTap) battle.LogicFrames(10);
        ActionSequence skill = battle.Player.skills[1]!.actionSeq!;
        // While the button is down, the skill must only be aimed, also in the case that holds it
        // for ten logic frames.
        Assert.False(skill.IsRunning());
        battle.Free(Key.MouseRight).LogicFrames(4);
        Assert.True(skill.IsRunning());
    }

    [Theory, InlineData(Key.MouseLeft), InlineData(Key.MouseRight), InlineData(Key.K)]
    public void A_skill_that_is_tapped_during_the_countdown_is_not_used_when_the_battle_starts(Key key)
    {
        using PlayedBattle battle = new(countsDown: true);
        // Press and release both happen before the simulation starts, with rendered frames in
        // between so that the buttons do see them.
        battle.Point(3, 0).Frames().Hold(key).Frames(5).Free(key).Frames(5);
        GameMain.s_gameServer.StartSimulate();
        battle.LogicFrames(10);
        // The list of skills may have empty slots, which count as not running.
        Assert.DoesNotContain(battle.Player.skills, static skill => skill?.actionSeq?.IsRunning() == true);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_movement_key_pressed_during_the_countdown_only_moves_the_role_if_it_is_still_held_at_the_start(bool isHeld)
    {
        using PlayedBattle battle = new(countsDown: true);
        FixVec3 start = battle.Player.model.coord;
        battle.Frames().Hold(Key.W).Frames(5);
        // Otherwise, the hint about moving would disappear.
        Assert.False(battle.Ui.uiJoystick_Move!.joystick_KeyDown);
        // In the other case, W stays down and has to be noticed without a new press once the
        // battle runs.
        if (!isHeld) battle.Free(Key.W).Frames(5);
        GameMain.s_gameServer.StartSimulate();
        battle.LogicFrames(10);
        Assert.Equal(isHeld, battle.Player.model.coord != start);
    }

    [Fact]
    public void Releasing_the_attack_button_while_the_menu_is_open_does_not_attack()
    {
        using PlayedBattle battle = new();
        RoleSkill skill = battle.LogicFrames(40).Point(3, 0).Player.skills[0]!;
        skill.SetSkillCD(20);
        // After 19 logic frames, one frame of cooldown is left, so a release at this point would
        // otherwise count as a use of the skill.
        battle.LogicFrames(1).Hold(Key.MouseLeft).LogicFrames(18).Frames();
        battle.Ui.EnableJoystick(false);
        battle.Ui.uiJoystick_Skill1!.Reset();
        // The release happens while the joysticks are disabled. Enabling them again must not make
        // up for it.
        battle.Free(Key.MouseLeft);
        battle.Ui.EnableJoystick(true);
        battle.LogicFrames(5);
        Assert.False(skill.actionSeq!.IsRunning());
    }

    [Fact]
    public void A_queued_skill_is_cancelled_when_another_skill_has_used_up_the_energy()
    {
        using PlayedBattle battle = new();
        RoleSkill first = battle.LogicFrames(40).Point(3, 0).Player.skills[2]!, second = battle.Player.skills[1]!;
        // Sets the energy to exactly the cost of the first skill; the added amount may be
        // negative.
        battle.Player.model.AddEnergy(first.meta!.energy - battle.Player.model.Energy);
        // Both taps are made during an attack, so they are queued together while the energy is
        // still enough for either of them alone.
        battle.Hold(Key.MouseLeft).LogicFrames(3).Hold(Key.Space).Frames().Free(Key.Space).Hold(Key.MouseRight).Frames().Free(Key.MouseRight);
        battle.Until(() => first.actionSeq!.IsRunning()).LogicFrames(2);
        Assert.Equal(1, battle.Ui.uiJoystick_Skill2!.skill_Refusals);
        // Even when the role has enough energy again, the refused press must not start the skill.
        for (int i = 0; i < 60; i++) Assert.False(battle.LogicFrames(1).Player.skills[1]!.actionSeq!.IsRunning());
        // Without this check, the loop above could pass just because the energy never came back.
        Assert.True(battle.Player.model.Energy >= second.meta!.energy);
    }

    [Fact]
    public void Holding_a_skill_button_after_a_queued_tap_aims_without_using_the_skill()
    {
        using PlayedBattle battle = new();
        UIJoystick_Skill joystick = battle.LogicFrames(40).Point(3, 0).Ui.uiJoystick_Skill2!;
        battle.Player.model.EnableSkill = false;
        // The skill is disabled, so the tap is queued. The second press follows one logic frame
        // later, well before the tap would be rejected.
        battle.LogicFrames(1).Hold(Key.MouseRight).Frames().Free(Key.MouseRight).Frames(2).Hold(Key.MouseRight);
        battle.Player.model.EnableSkill = true;
        battle.LogicFrames(12);
        // The new press replaces the tap: the button is held for aiming, and the tap is neither
        // used nor counted as refused.
        Assert.Equal((true, 0), (joystick.joystick_KeyDown, joystick.skill_Refusals));
        Assert.False(battle.Player.skills[1]!.actionSeq!.IsRunning());
    }

    [Fact]
    public void A_skill_held_during_an_attack_is_not_used_if_the_window_loses_focus()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 0).Hold(Key.MouseLeft).Free(Key.MouseLeft).LogicFrames(3).Hold(Key.MouseRight).Frames();
        // Losing focus ends the hold without a release by the player, so it must not count as one.
        battle.Touch(RawInputKind.FocusLost, 0, default);
        for (int i = 0; i < 15; i++) Assert.False(battle.LogicFrames(1).Player.skills[1]!.actionSeq!.IsRunning());
    }

    [Fact]
    public void Touching_a_skill_button_aims_at_the_nearest_enemy_even_after_a_mouse_click()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(-2, 2).Frames();
        battle.Enemy.model.ResetPos(battle.Player.model.coord + new FixVec3(3, 0, 0));
        // The enemy is at 0 degrees and the pointer at 135. The mouse goes first so that the touch
        // afterwards has an older pointer aim to ignore.
        Assert.InRange(WrapAngle(UseEarly(() => battle.Hold(Key.MouseRight).Free(Key.MouseRight)) - 135), -3, 3);
        Assert.InRange(WrapAngle(UseEarly(() => battle.Touch(RawInputKind.Press, 5, battle.Ui.uiJoystick_Skill2!.AreaCenter))), -3, 3);

        // Presses with four frames of cooldown left, so the aim has to survive the time in the
        // queue. The 20 frames at the start let an earlier use finish.
        int UseEarly(Action press)
        {
            battle.LogicFrames(20).Player.skills[1]!.SetSkillCD(5);
            battle.LogicFrames(1);
            return UseSkill(battle, 1, press).Direction;
        }
    }

    [Theory, InlineData(true, 0), InlineData(false, 1)]
    public void Clicking_on_an_enemy_behind_a_skill_button_attacks_it(bool isEnemyThere, int used)
    {
        using PlayedBattle battle = new();
        Vector2 button = battle.LogicFrames(40).Ui.uiJoystick_Skill2!.AreaCenter;
        Ray ray = battle.Camera.ScreenRay(button);
        // Follows the ray to the ground at y = 0. The direction points down, so the quotient is
        // negative and the subtraction moves forwards: from height 32 with a slope of -0.8, it
        // moves 40 units.
        Vector3 place = ray.Origin - ray.Direction * (ray.Origin.Y / ray.Direction.Y);
        if (isEnemyThere) battle.Enemy.ChangePos(new(Fix.Ratio((int)(place.X * 100), 100), 0, Fix.Ratio((int)(place.Z * 100), 100)));
        battle.LogicFrames(3).Touch(RawInputKind.Move, 0, button);
        // The result isn't needed, because UseSkill itself fails if the expected skill isn't used.
        _ = UseSkill(battle, used, () => battle.Frames().Hold(Key.MouseLeft).Frames(5).Free(Key.MouseLeft));
    }

    [Fact]
    public void Clicking_during_a_replay_does_not_aim_a_skill()
    {
        using GameRun game = new();
        game.Begin("1p-2s-3s-2s");
        GameRun.Push(300);
        game.Run("""
            Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil)
            local Joysticks, icons = require "UI.Joysticks", {}
            for n = 1, 3 do icons[n] = Zorva.Engine.SceneObject("icon"):Add(Zorva.Engine.Picture) end
            assert(Battle.replay(nil, { ready = function() Joysticks.attach(icons) end }))
            """);
        // Waits until the replay is well under way, so that its roles and skills exist when the
        // button is pressed.
        game.Until(static () => GameLogic.s_replayEnable && GameLogic.s_logicFrame > 100);
        // The key is never released, so an aim could begin in any of the frames checked below.
        game.Backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)Key.MouseRight));
        for (int i = 0; i < 100; i++)
        {
            game.Frames(1);
            Assert.False(GameLogic.s_roles.player!.skills[1]!.op!.IsOpInProcess());
        }
    }

    [Fact]
    public void A_queued_skill_is_cancelled_when_the_player_reconnects()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 0).Hold(Key.MouseLeft).Free(Key.MouseLeft).LogicFrames(3);
        battle.Hold(Key.MouseRight).Frames().Free(Key.MouseRight).Frames();
        // Makes sure that a press is really waiting, or the test would pass without anything to
        // cancel.
        Assert.True(battle.Ui.uiJoystick_Skill2!.IsPressed);
        // Simulate the logic frames that the client has missed.
        for (int i = 0; i < 30; i++) GameMain.s_gameLogic.lockStepUpdate(GameMain.s_gameServer.nCurFrame++, [], false);
        // By now the attack is long over in the simulated frames, so only the reconnect keeps the
        // old press from being used.
        battle.Ui.AfterReconnect();
        battle.LogicFrames(5);
        Assert.False(battle.Player.skills[1]!.actionSeq!.IsRunning());
    }

    /// <summary>The latency must not slow down the attacks.</summary>
    [Theory, InlineData(1), InlineData(4)]
    public void Holding_the_left_mouse_button_attacks_repeatedly(int delay)
    {
        using PlayedBattle battle = new();
        battle.Delay(delay);
        List<int> frames = [];
        GameMain.s_eventManager.AddEventListener(EventMessageType.Skill_1_Use, data =>
        {
            if (IsByPlayer(battle, data)) frames.Add(GameLogic.s_logicFrame);
        }, false);
        battle.LogicFrames(40).Point(3, 0).Hold(Key.MouseLeft).LogicFrames(35).Free(Key.MouseLeft).LogicFrames(20);
        int pause = battle.Player.skills[0]!.meta!.cd;
        // The gaps must equal the cooldown exactly. Sending an attack only after the cooldown had
        // ended would add the delay to every gap. The full list also rules out a fifth attack
        // after the release.
        Assert.Equal([frames[0], frames[0] + pause, frames[0] + 2 * pause, frames[0] + 3 * pause], frames);
        // Holding through the cooldowns must not count as a series of failed presses.
        Assert.Equal(0, battle.Ui.uiJoystick_Skill1!.skill_Refusals);
    }

    [Fact]
    public void The_aim_indicator_appears_only_after_the_mouse_button_is_held_for_a_moment()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(-2, 2).Hold(Key.MouseRight);
        SceneObject shape = battle.Player.skills[1]!.op!.meshParams[(int)RoleOp.MeshType.Main].goMeshEnable!;
        // A short click ends within these frames, so it must not make the indicator flash.
        for (int i = 0; i < 3; i++) Assert.False(battle.Frames().Player.skills[1]!.op!.opEnableMeshes);
        battle.Frames(3);
        Assert.True(shape.ActiveInTree);
        Vector3 way = shape.Transform.Position - battle.Player.view!.GoHolder!.Transform.Position;
        Assert.InRange(WrapAngle(MathF.Atan2(way.Z, way.X) * 180 / MathF.PI - 135), -2, 2);
    }

    /// <summary>The cooldown itself only changes in logic frames, 15 times per second.</summary>
    [Fact]
    public void The_cooldown_display_of_a_skill_moves_in_every_rendered_frame()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 0).Hold(Key.MouseLeft).Free(Key.MouseLeft).LogicFrames(3);
        float last = battle.Ui.uiJoystick_Skill1!.skill_RealCD;
        for (int i = 0; i < 12; i++)
        {
            float now = battle.Frames().Ui.uiJoystick_Skill1!.skill_RealCD;
            // The value falls by about 0.05 per rendered frame. If it followed the logic frames,
            // it would alternate between no change and a double step, and both are outside this
            // range.
            Assert.InRange(now, last - 0.06f, last - 0.04f);
            last = now;
        }
    }

    /// <summary>
    /// Uses a skill by calling the action. Returns the skill's direction on the map, the distance to its target, and how long its button was
    /// held.
    /// </summary>
    private static (int Direction, int Length, int Held) UseSkill(PlayedBattle battle, int skill, Action act)
    {
        (int, int, int)? found = null;
        // Only the first use is kept, so repeated attacks don't overwrite it. A value that the
        // event lacks becomes -1.
        GameMain.s_eventManager.AddEventListener(EventMessageType.Skill_1_Use + 7 * skill,
            data => found ??= (data!.GetInt(EventKey.SkillDir, -1), data!.GetInt(EventKey.SkillDirLen, -1), data!.GetInt(EventKey.SkillHoldTime, -1)), false);
        act();
        // Stops after 40 rendered frames, which are 20 logic frames, so that a skill that isn't
        // used fails the test instead of hanging it.
        for (int i = 0; i < 40 && found == null; i++)
        {
            battle.Frames();
            // Aiming starts 1 ms (real time) after the press. Without this pause, the loop might end before that.
            Thread.Sleep(1);
        }
        Assert.NotNull(found);
        return found.Value;
    }

    /// <summary>
    /// Maps an angle to the range from -180 to 180, so that differences across the full circle stay
    /// small: 358 becomes -2.
    /// </summary>
    private static float WrapAngle(float degrees) => MathF.IEEERemainder(degrees, 360);
}
