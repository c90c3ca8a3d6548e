/*
 * Starts a scripted battle per test and reads the meshes that a RoleOp shows while a skill is
 * aimed. The throw tests move the role, point with the mouse and hold Space; other tests call the
 * RoleOp directly to control hold time or show an enemy's aim. Pointer positions are offsets from
 * the role, and changes to a skill's meta are made before the aiming that depends on them.
 */
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests how aim indicators are displayed. The player is an archer, whose third skill is a throw.</summary>
public sealed class AimShapeTests
{
    /// <param name="margin">The distance from the border at which throws must land, in hundredths of a unit.</param>
    [Theory]
    [InlineData(20, 0.2f)]
    [InlineData(300, 2)]
    public void A_throw_that_is_aimed_beyond_the_map_border_is_shortened_to_land_inside(int margin, float landing)
    {
        using PlayedBattle battle = new();
        RoleOp op = battle.Player.skills[2]!.op!;
        // With a margin of 300, the role at x = 2 already stands inside the margin, so the throw
        // lands at its own feet instead of behind it.
        op.meta.fix = margin;
        battle.LogicFrames(40).Player.model.ResetPos(new FixVec3(2, 0, 12));
        battle.LogicFrames(3).Point(-5, 0).Hold(Key.Space).Frames(10);
        Assert.Equal(landing, Indicator(op).Transform.Position.X, 0.01f);
        // The length is in hundredths of a unit: from x = 2 to a landing at 0.2, it is about 180.
        Assert.Equal(battle.Player.view!.GoHolder!.Transform.Position.X - landing, op.GetDirLength() / 100f, 0.02f);
    }

    [Fact]
    public void Aiming_a_throw_at_a_ledge_displays_the_target_on_top_of_the_ledge()
    {
        using PlayedBattle battle = new();
        CollideConfig_Fix land = GameMain.s_gameConfig.listCollides.First(static ledge => ledge.cc.canClimb);
        Vector3 top = new(land.x.toFloat(), land.f_heightClimb.toFloat(), land.z.toFloat());
        battle.LogicFrames(40).Player.model.ResetPos(new FixVec3(land.x + 3, 0, land.z + 2));
        battle.LogicFrames(3);
        // Measured after the logic frames, because the view has to follow the model to its new
        // place first.
        Vector3 way = top - battle.Player.view!.GoHolder!.Transform.Position;
        battle.Point(way.X, way.Z).Hold(Key.Space).Frames(10);
        RoleOp op = battle.Player.skills[2]!.op!;
        Assert.InRange(Indicator(op).Transform.Position.Y - top.Y, 0, 0.2f);
        Material arc = op.meshParams[(int)RoleOp.MeshType.Curve].goMeshEnable!.Get<MeshRenderer>()!.Material!;
        // The arc has to end early, since the ledge is higher than the floor, but more than half
        // of it must remain.
        Assert.InRange(arc.GetFloat("_ClipTailZ"), op.meta.height / 2, op.meta.height - 0.1f);
    }

    [Fact]
    public void An_aim_indicator_can_grow_while_the_skill_button_is_held()
    {
        using PlayedBattle battle = new();
        RoleOp op = battle.Player.skills[0]!.op!;
        // The width is 100 at hold time 0 and 100 + 4 * 50 = 300 at hold time 4, hence the factor
        // of 3 below.
        op.meta.nodeWidth = ExpressionParser.Parse("sum(100, product(holdtime, 50))");
        op.BeginOp(true);
        battle.Frames();
        float width = Indicator(op).Transform.LocalScale.X;
        op.ProcessOp(true, false, 4);
        battle.Frames();
        Assert.Equal(3 * width, Indicator(op).Transform.LocalScale.X, 0.001f);
        op.EndOp(false);
        // A second aim must start from hold time 0 again, not from the last width.
        op.BeginOp(true);
        battle.Frames();
        Assert.Equal(width, Indicator(op).Transform.LocalScale.X, 0.001f);
    }

    [Fact]
    public void The_aim_indicator_of_an_enemy_is_displayed_in_the_enemy_colour()
    {
        using PlayedBattle battle = new();
        RoleSkill skill = battle.Enemy.skills[0]!;
        skill.meta!.op!.typeVisible = SkillOpVisibleType.Both;
        RoleOp op = new();
        op.Init(skill);
        op.UpdateSkillStart(0, 0, 0);
        RoleOp.MeshParam main = op.meshParams[(int)RoleOp.MeshType.Main];
        // Enemy aims use goMeshDisable, so the Indicator helper doesn't fit here.
        Assert.Equal((false, true), (main.goMeshEnable!.Active, main.goMeshDisable!.Active));
        Vector3 way = main.goMeshDisable.Transform.Position - battle.Enemy.view!.GoHolder!.Transform.Position;
        Assert.True(way.X > 0.5f && System.MathF.Abs(way.Z) < 0.01f, $"The indicator's offset from the role is {way}.");
        op.UpdateSkillCancel(0, 0, 0);
        Assert.False(main.goMeshDisable.Active);
        Assert.True(battle.Ui.uiJoystick_Skill1!.skill_DirTex);
    }

    [Fact]
    public void A_skill_without_an_aim_indicator_can_be_used()
    {
        using PlayedBattle battle = new();
        RoleSkill skill = battle.Player.skills[0]!;
        int id = skill.meta!.id;
        skill.meta.op = null;
        // The skill is built again so that it picks up the meta without an op.
        skill.Destroy();
        Assert.True(skill.Init(id));
        battle.Ui.AttachUIJoysticks();
        battle.Hold(Key.MouseLeft).Frames(5);
        Assert.Null(skill.op);
    }

    private static SceneObject Indicator(RoleOp op) => op.meshParams[(int)RoleOp.MeshType.Main].goMeshEnable!;
}
