/*
 * Plays battles to check how touches, keys and the battle panel work together. Touch, Hold and
 * Point only queue input, which takes effect when Frames or LogicFrames runs, so such a call
 * stands between an input and its check. Other tests start the game through a script, call the
 * panel or a skill operation directly, or lay out widgets in a bare EngineLoop. GameMain,
 * GameLogic and GameConst hold static state, so each battle is disposed at the end of its test.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests the touch controls and the battle panel.</summary>
public sealed class JoystickTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new object for each test, so this is read before the test changes the static
    /// target frame rate, and Dispose puts it back.
    /// </summary>
    private readonly int _frameRate = GameConst.fpsTarget;

    public void Dispose() => GameConst.fpsTarget = _frameRate;

    [Fact]
    public void The_first_touch_in_the_joystick_area_steers_until_it_is_released()
    {
        using PlayedBattle battle = new();
        UIJoystick_Move move = battle.Frames().Ui.uiJoystick_Move!;
        Vector2 middle = move.AreaCenter;
        // This place is a full height away from the middle, but the area ends after half a height.
        // A finger that starts outside must not steer, even when it moves into the area later.
        battle.Touch(RawInputKind.Press, 5, middle + new Vector2(0, move.joystickAreaRect.Height));
        battle.Frames().Touch(RawInputKind.Move, 5, middle);
        Assert.False(battle.Frames().Ui.uiJoystick_Move!.joystick_KeyDown);

        battle.Touch(RawInputKind.Press, 6, middle);
        // Finger 7 arrives while finger 6 is already steering, so it must not take over.
        battle.Frames().Touch(RawInputKind.Press, 7, middle);
        // A drag far beyond the area still gives a joystick position of length 1, here (0, 1).
        battle.Frames().Touch(RawInputKind.Move, 6, middle + new Vector2(0, 700));
        battle.Frames();
        Assert.Equal((6, Vector2.UnitY), (move.move_FingerID, move.joystick_Position));
        battle.Touch(RawInputKind.Release, 6, middle);
        battle.Frames();
        Assert.Equal((false, Vector2.Zero), (move.joystick_KeyDown, move.joystick_Position));
    }

    [Fact]
    public void Joysticks_stay_on_their_buttons_when_the_window_is_resized_or_the_buttons_are_moved()
    {
        using GameRun game = new();
        game.Run("require('Play').fight({ match = 1, seed = 7, lineUp = '1p-1s' })");
        game.Until(static () => GameLogic.s_logicFrame > 0);
        Transform first = GameRun.Part("BattlePanel", "skill1")!.Transform, all = first.Parent!;
        // The changes below move both the button and its parent, so the two positions are added.
        // The offsets (-900, 200) and (0, 300) make up the (-900, 500) expected at the end.
        Vector3 before = first.LocalPosition + all.LocalPosition;
        // The changes build on each other: each starts from the window size and positions that the
        // previous ones left. The first does nothing, which checks the initial layout.
        Action[] changes =
        [
            static () => { },
            () => game.Backend.ScreenSize = EngineOptions.DesignSize * 1.5f,
            () => game.Backend.ScreenSize = new(2400, 900),
            () => first.LocalPosition += new Vector3(-900, 200, 0),
            () => all.LocalPosition += new Vector3(0, 300, 0),
            () => game.Backend.ScreenSize = new(900, 900),
        ];
        foreach (Action change in changes)
        {
            change();
            game.Frames(3);
            for (int skill = 1; skill <= 3; skill++)
            {
                Vector3 button = GameRun.Part("BattlePanel", "skill" + skill)!.Transform.Position;
                // AreaCenter is in window pixels, but the button's position is in design units, so
                // they can be compared only after this conversion.
                Vector2 joystick = DesignSpace.FromWindow(GameLogic.s_ui.uiJoystick_Skills[skill - 1]!.AreaCenter);
                Assert.True(Vector2.Distance(joystick, new(button.X, button.Y)) < 1, $"Skill {skill} has its button at {button}, but its joystick at {joystick}.");
            }
        }
        // The button is still where the script has moved it, and hasn't been reset by its animation.
        Assert.Equal(before + new Vector3(-900, 500, 0), first.LocalPosition + all.LocalPosition);
    }

    [Theory]
    [InlineData(Key.None, true)]
    [InlineData(Key.J, true)]
    [InlineData(Key.W, false)]
    public void Only_keys_can_steer_where_a_skill_button_covers_the_movement_joystick(Key key, bool usesSkill)
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40);
        UIJoystick_Skill skill = battle.Ui.uiJoystick_Skill1!;
        UIJoystick_Move move = battle.Ui.uiJoystick_Move!;
        // The skill joystick follows its button. A substitute button in the middle of the movement
        // area therefore brings both joysticks to the same place once a frame has run.
        skill.joystickButton = new SceneObject("Button");
        skill.joystickButton.Transform.Position = new(DesignSpace.FromWindow(move.AreaCenter), 0);
        battle.Frames();
        // Key.None stands for a touch, which both joysticks could claim. TestKeys makes J a tap on
        // the first skill and W a movement key.
        if (key == Key.None) battle.Touch(RawInputKind.Press, 5, move.AreaCenter);
        else battle.Hold(key);
        battle.Frames();
        Assert.Equal((usesSkill, !usesSkill), (skill.joystick_KeyDown, move.joystick_KeyDown));
    }

    [Theory]
    [InlineData(114, 228)]
    [InlineData(1220, 2540)]
    public void In_a_wider_window_joysticks_stay_at_the_same_distance_from_the_nearest_corner(int x, int expected)
    {
        using PlayedBattle battle = new();
        UIJoystick_Skill skill = battle.Frames().Ui.uiJoystick_Skill1!;
        (skill.joystickAreaRect, skill.skill_Radius) = (new Rect(x - 66, 49, 132, 132), 100);
        // The window doubles and becomes 100 pixels wider. The area's centre is (x, 115), so its
        // height becomes 230. 114 is near the left edge and becomes 2 * 114 = 228. 1220 is near
        // the right edge and becomes 2 * 1220 + 100 = 2540, which doubles its distance from that
        // edge.
        battle.Resize(EngineOptions.DesignSize * 2 + new Vector2(100, 0));
        Assert.Equal((new Vector2(expected, 230), 200f), (skill.AreaCenter, skill.skill_Radius));
    }

    [Fact]
    public void Dragging_a_skill_button_away_from_its_centre_aims_the_skill()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40);
        UIJoystick_Skill skill = battle.Ui.uiJoystick_Skill3!;
        List<int> phases = [];
        for (int i = 0; i < 3; i++)
        {
            // The listener runs after the loop has changed i, so it needs its own copy. Otherwise
            // each phase would be recorded as 3.
            int phase = i;
            // Relies on the three operation events of this skill having consecutive values,
            // beginning with the start. The list checked at the end shows their order and also
            // that none is sent too often.
            GameMain.s_eventManager.AddEventListener(EventMessageType.Skill_3_OpStart + i, _ => phases.Add(phase), false);
        }
        // With a limit of 0 ms, the sleep below is enough to make the press last longer than the
        // limit.
        skill.skill_FastModeMS = 0;
        battle.Touch(RawInputKind.Press, 5, skill.AreaCenter);
        battle.Frames();
        System.Threading.Thread.Sleep(2);
        // 0.19 of the radius is still too close to the centre to aim: the length stays 0 and the
        // press still counts as a hit on the button.
        battle.Touch(RawInputKind.Move, 5, skill.AreaCenter + new Vector2(0.19f * skill.skill_Radius, 0));
        battle.Frames();
        Assert.Equal((true, 0f), (skill.skill_KeyDownHit, skill.GetSkillDirLen()));
        // Half the radius is far enough. The direction has length 1, and the distance is reported
        // separately by GetSkillDirLen as a share of the radius.
        battle.Touch(RawInputKind.Move, 5, skill.AreaCenter - new Vector2(0, 0.5f * skill.skill_Radius));
        battle.Frames();
        Assert.Equal((false, 0.5f, -Vector2.UnitY), (skill.skill_KeyDownHit, skill.GetSkillDirLen(), skill.joystick_Position));
        battle.Touch(RawInputKind.Release, 5, default);
        battle.Frames();
        Assert.Equal([0, 1, 1, 2], phases);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_missing_icon_is_only_reported_if_the_skill_should_have_one(bool hasIcon)
    {
        using PlayedBattle battle = new();
        SkillMeta skill = battle.Player.skills[0]!.meta!;
        (skill.id, skill.hasIcon) = (1801, hasIcon);
        using LogLines log = new();
        // The battle has already attached its joysticks with the original skill. Attaching them
        // again looks up the icon for the changed id, and the log, opened just before, contains
        // only messages from this call.
        battle.Ui.AttachUIJoysticks();
        Assert.Equal(hasIcon ? ["UIManager.AttachUIJoysticks: Can not find tex: Art/Texture/Skill/Skill_1801.png"] : [], log);
    }

    /// <summary>After a tap, the aim indicator stays visible for 0.3 s. The next press may start during this time.</summary>
    [Fact]
    public void Aiming_continues_when_the_aim_indicator_of_the_previous_tap_disappears()
    {
        using PlayedBattle battle = new();
        RoleOp op = battle.Player.skills[0]!.op!;
        op.BeginOp(true);
        op.EndOp(true);
        // Three frames are shorter than the 0.3 s, so the indicator of the tap must still be
        // visible.
        battle.Frames(3);
        SceneObject shape = op.meshParams[(int)RoleOp.MeshType.Main].goMeshEnable!;
        Assert.True(shape.Active);
        op.BeginOp(true);
        // The new press hides the old indicator at once, without waiting for the rest of its time.
        Assert.False(shape.Active);
        // At 30 frames per second, 20 frames take about 0.67 s. The delay of the first tap has run
        // out by then and must not end the second operation.
        battle.Frames(20);
        Assert.True(op.IsOpInProcess());
    }

    /// <summary>Joysticks are reset when a menu opens during a battle.</summary>
    [Fact]
    public void Opening_a_menu_while_aiming_does_not_use_the_skill()
    {
        using PlayedBattle battle = new();
        // The mouse is placed before the key goes down, so aiming has a target 3 units from the
        // player. TestKeys gives Space the third skill, which is skills[2].
        battle.LogicFrames(40).Point(3, 0).Hold(Key.Space).Frames(10);
        RoleOp op = battle.Player.skills[2]!.op!;
        SceneObject shape = op.meshParams[(int)RoleOp.MeshType.Main].goMeshEnable!;
        Assert.True(shape.Active);
        bool isUsed = false;
        GameMain.s_eventManager.AddEventListener(EventMessageType.Skill_3_Use, _ => isUsed = true, false);
        // Space is still held here. Reset has to cancel the operation rather than complete it as a
        // release would.
        battle.Ui.uiJoystick_Skill3!.Reset();
        battle.Ui.EnableJoystick(false);
        // A use of the skill would pass through the game logic first, so some logic frames must
        // run before its absence means anything.
        battle.LogicFrames(5);
        Assert.Equal((false, false, false), (op.IsOpInProcess(), shape.Active, isUsed));
    }

    [Fact]
    public void Leaving_a_battle_clears_the_battle_panel()
    {
        using PlayedBattle battle = new();
        // Without this check, the test would also pass if the joysticks had never been attached.
        Assert.NotNull(battle.Ui.uiJoystick_Skills[2]);
        battle.Ui.Destroy();
        Assert.All(battle.Ui.uiJoystick_Skills, Assert.Null);
        // Clearing the array isn't enough: the scene object outlives the battle panel, so its
        // joystick component must be removed too.
        Assert.Null(GameMain.s_goUIJoystick_Move!.Get<UIJoystick>());
    }

    /// <summary>
    /// Each battle has a new label. Its text must be set even if the frame rate hasn't changed since the last battle, or is equal to the
    /// target frame rate.
    /// </summary>
    [Theory, InlineData(30), InlineData(60)]
    public void Every_battle_can_display_the_frame_rate(int target)
    {
        GameConst.fpsTarget = target;
        using PlayedBattle battle = new();
        for (int i = 0; i < 2; i++)
        {
            Label fps = new SceneObject("fps").Add<Label>();
            (battle.Ui.uiBattle_LabelFps, battle.Ui.uiBattle_LabelRtt, battle.Ui.uiBattle_FpsRttUpdate) = (fps, fps, true);
            // Both rounds show the same value on different labels. If the panel remembered the
            // last value across Destroy, it would see no change in the second round and leave the
            // new label without its text.
            GameProfiler.s_nFps = 60;
            battle.Ui.Render(0);
            Assert.Equal("fps: 60", fps.Text);
            battle.Ui.Destroy();
        }
    }

    [Fact]
    public void The_F_key_presses_the_climb_or_dive_button_that_is_lower_on_the_screen()
    {
        using PlayedBattle battle = new();
        UIFuncBtnManager buttons = AddButtons();
        buttons.AddBtn(UIFuncBtnTypes.Dive);
        buttons.AddBtn(UIFuncBtnTypes.Climb);
        // A repeated request must not add another button. The single DeleBtn below is then enough
        // to remove Climb and leave Dive as the lowest.
        buttons.AddBtn(UIFuncBtnTypes.Climb);
        Assert.Equal([1, 0], buttons.aIndex_Anims);
        SceneObject lowest = buttons.Lowest!.Owner;
        Assert.Equal((int)UIFuncBtnTypes.Climb, buttons.mapBtn2Types[lowest]);
        lowest.Transform.LocalPosition = new Vector3(200, -250, 0);
        List<SceneObject> clicked = [];
        lowest.Get<Button>()!.Clicked.Add(clicked.Add);
        // The key is held for three frames, but the button must be clicked only once.
        battle.Hold(Key.F).Frames(3);
        Assert.Equal([lowest], clicked);

        buttons.DeleBtn(UIFuncBtnTypes.Climb);
        Assert.Equal([0, 0], buttons.aIndex_Anims);
        Assert.Equal((int)UIFuncBtnTypes.Dive, buttons.mapBtn2Types[buttons.Lowest!.Owner]);
    }

    [Fact]
    public void The_F_key_makes_a_role_climb_at_a_climbing_spot()
    {
        using PlayedBattle battle = new();
        UIFuncBtnManager buttons = AddButtons();
        ClimbConfig_Fix place = GameMain.s_gameConfig.listClimbs[0];
        // The role is put at the spot directly, which doesn't count as a movement. That is why W
        // is held for one logic frame before the climb button is expected.
        battle.Player.model.ResetPos(new FixVec3(place.x, 0, place.z));
        // A role looks for climbing spots only after it has moved.
        battle.LogicFrames(3).Hold(Key.W).LogicFrames(1).Free(Key.W).LogicFrames(3);
        buttons.Lowest!.Transform.LocalPosition = new Vector3(200, -250, 0);
        // F stays down for the whole climb. After 25 logic frames, the role must be within 0.2 of
        // the target's Z.
        battle.Hold(Key.F).LogicFrames(25);
        Assert.Equal(place.climb_Target!.z.toFloat(), battle.Player.model.coord.z.toFloat(), 0.2f);
    }

    [Fact]
    public void The_F_key_makes_a_role_dive_into_the_water_at_a_diving_spot()
    {
        using PlayedBattle battle = new();
        UIFuncBtnManager buttons = AddButtons();
        DiveConfig_Fix place = GameMain.s_gameConfig.listDives[0];
        RoleModel model = battle.Player.model;
        model.ResetPos(new FixVec3(place.x, 0, place.z));
        battle.LogicFrames(3).Hold(Key.W).LogicFrames(1).Free(Key.W).LogicFrames(3);
        buttons.Lowest!.Transform.LocalPosition = new Vector3(200, -250, 0);
        // F is released after two logic frames, and the dive has to continue by itself until the
        // role is in the water.
        battle.Hold(Key.F).LogicFrames(2).Free(Key.F).LogicFrames(30);
        Assert.True(model.HasState(StateType.Water));
        Assert.True(battle.Player.HasTag(TagType.Swim));
        Assert.InRange(model.swimFrames, 1, 149);
    }

    /// <summary>
    /// Gives the static button manager a template from which it makes its buttons. A battle must
    /// have been started before, because the template is placed under the object tagged UIRoot. The
    /// template is deactivated after it has been attached, so it isn't a usable button itself.
    /// </summary>
    private static UIFuncBtnManager AddButtons()
    {
        SceneObject template = new("button", Scene.FindTag("UIRoot"));
        template.Add<Button>();
        template.Add<Sprite>();
        UIManager.s_UIFuncBtnManager.AttachUI(template);
        template.Active = false;
        return UIManager.s_UIFuncBtnManager;
    }

    /// <summary>The widgets are 100 and 50 pixels wide. CellWidth is the gap between them.</summary>
    [Theory]
    [InlineData(0, 85)]
    [InlineData(1, 0)]
    public void A_grid_arranges_widgets_of_different_sizes(int maxPerLine, float second)
    {
        using EngineLoop loop = new(new NullBackend(), new EngineOptions());
        UIDynamicGrid grid = new SceneObject("grid").Add<UIDynamicGrid>();
        (grid.CellWidth, grid.CellHeight, grid.MaxPerLine) = (10, 0, maxPerLine);
        foreach (float width in new[] { 100f, 50 }) new SceneObject("thing", grid.Owner).Add<Picture>().Width = width;
        loop.Step(0.02f);
        // Positions refer to the centres of the widgets. In one line, the second is at 100 / 2 +
        // 10 + 50 / 2 = 85. With one widget per line, both are at 0. A MaxPerLine of 0 sets no
        // limit.
        Assert.Equal((0, second), (grid.Transform.Children[0].LocalPosition.X, grid.Transform.Children[1].LocalPosition.X));
    }

    /// <summary>Texture coordinates refer to the atlas, so a shader can't use them to find a pixel's position in the widget.</summary>
    [Fact]
    public void A_mask_shader_gets_the_position_of_each_pixel_in_its_widget()
    {
        using EngineLoop loop = new(new NullBackend(), new EngineOptions());
        SceneObject root = new("root");
        root.Add<WidgetRoot>();
        UISpriteMask sprite = root.Add<UISpriteMask>();
        (sprite.Atlas, sprite.SpriteName, sprite.SharedMaterial) = (new Atlas(), "head", new Material(new Shader("mask", "vec4 Widget() {}")));
        // The entry covers 4 x 1 pixels from (2, 0) in a texture of 8 x 4, so its texture
        // coordinates are 2/8 = 0.25, 0, 4/8 = 0.5 and 1/4 = 0.25. The position inside the widget
        // must still run from 0 to 1.
        sprite.Atlas.Add(new AtlasEntry("head", new Texture(8, 4, new byte[128]), new Rect(2, 0, 4, 1)));
        new WidgetPainter().Run(0);
        PaintCommand painted = Assert.Single(loop.Picture.Screen.Commands);
        Assert.Equal((sprite.SharedMaterial, new Rect(0.25f, 0, 0.5f, 0.25f), new Rect(0, 0, 1, 1)), (painted.Material, painted.Uv, painted.Inside));
    }
}
