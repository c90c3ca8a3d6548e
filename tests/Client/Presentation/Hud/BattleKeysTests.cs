using System;
using System.Numerics;
using System.Threading;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A battle is steered and fought with pressed keys and the mouse.</summary>
public sealed class BattleKeysTests
{
    [Fact]
    public void Keys_run_where_the_screen_points_also_while_the_mouse_aims()
    {
        using PlayedBattle battle = new();
        battle.Point(3, 0).Hold(Key.MouseLeft).Frames(3);
        foreach ((Key[] keys, float x, float z) in new[] { (new[] { Key.W }, -1f, 1f), ([Key.D], 1, 1), ([Key.Up, Key.Right], 0, 1.4f), ([Key.S], 1, -1) })
        {
            FixVec3 from = battle.Player.model.coord;
            battle.Hold(keys).LogicFrames(10).Free(keys).LogicFrames(2);
            Vector3 way = (battle.Player.model.coord - from).toVector3();
            Assert.True(way.Length() > 0.5f, $"{keys[0]}: {way}");
            Assert.True(Vector3.Dot(Vector3.Normalize(way), Vector3.Normalize(new(x, 0, z))) > 0.98f, $"{keys[0]}: {way}");
            from = battle.Player.model.coord;
            battle.LogicFrames(5);
            Assert.Equal(from, battle.Player.model.coord);
        }
        Assert.True(battle.Ui.uiJoystick_Skill1!.joystick_KeyDown);
    }

    /// <summary>The archer throws a bomb onto a place; all other skills of this role have only a direction.</summary>
    [Theory]
    [InlineData(3, 2)]
    [InlineData(-4, 1)]
    [InlineData(0, -2.5f)]
    public void The_shape_of_a_throw_lies_under_the_pointer_and_so_does_what_is_sent(float x, float z)
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(x, z).Hold(Key.Space).Frames(10);
        AssertAimsAt(battle, x, z);

        (int direction, int length) = Used(battle, 2, () => battle.Free(Key.Space));
        Assert.InRange(Turn(direction - MathF.Atan2(z, x) * 180 / MathF.PI), -2, 2);
        Assert.InRange(length / 100f - new Vector2(x, z).Length(), -0.1f, 0.1f);
    }

    [Fact]
    public void Whoever_runs_and_aims_goes_on_when_the_window_changes_its_size()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 2).Hold(Key.Space, Key.W).Frames(10).Resize(new(900, 1100));
        battle.Frames(3);
        Assert.Equal(Vector2.UnitY, battle.Ui.uiJoystick_Move!.joystick_Position);
        battle.Free(Key.W).LogicFrames(3).Point(-3, 1).Frames(10);
        AssertAimsAt(battle, -3, 1);
    }

    private static void AssertAimsAt(PlayedBattle battle, float x, float z)
    {
        SceneObject shape = battle.Player.skills[2]!.op!.meshParams[(int)RoleOp.MeshType.Main].goMeshEnable!;
        Assert.True(shape.ActiveInTree);
        Vector3 off = shape.Transform.Position - battle.Player.view!.GoHolder!.Transform.Position - new Vector3(x, 0, z);
        Assert.True(MathF.Abs(off.X) + MathF.Abs(off.Z) < 0.1f, $"It lies {off} beside.");
    }

    /// <summary>An enemy stands ahead at +x; the pointer is elsewhere.</summary>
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
        int skill = key is Key.MouseLeft or Key.J ? 0 : 1;
        (int direction, _) = Used(battle, skill, () => battle.Hold(key).Free(key));
        Assert.InRange(Turn(direction - (atPointer ? 135 : 0)), -3, 3);
    }

    [Fact]
    public void A_button_held_while_its_skill_cools_down_begins_as_soon_as_that_is_over()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 0);
        RoleSkill skill = battle.Player.skills[0]!;
        skill.SetSkillCD(20);
        battle.LogicFrames(2).Hold(Key.MouseLeft).Frames(10);
        Assert.False(skill.op!.IsOpInProcess());
        while (skill.skillCD > 0) battle.Frames();
        battle.Frames(4);
        Assert.True(skill.op.IsOpInProcess());
    }

    /// <summary>What the next use of a skill is told: its direction in the arena, and its length.</summary>
    private static (int Direction, int Length) Used(PlayedBattle battle, int skill, Action act)
    {
        (int, int)? found = null;
        GameMain.s_eventManager.AddEventListener(EventMessageType.Skill_1_Use + 7 * skill,
            data => found ??= (data!.GetInt(EventKey.SkillDir, -1), data!.GetInt(EventKey.SkillDirLen, -1)), false);
        act();
        for (int i = 0; i < 40 && found == null; i++)
        {
            battle.Frames();
            // Pictures that take no time at all would all belong to a tap.
            Thread.Sleep(1);
        }
        Assert.NotNull(found);
        return found.Value;
    }

    private static float Turn(float degrees) => MathF.IEEERemainder(degrees, 360);
}
