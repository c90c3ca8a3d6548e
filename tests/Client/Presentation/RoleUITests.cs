/*
 * Creates the displays of two roles, the player's own and an enemy's, in a small scene with a
 * camera, and reads their widgets after changes to the model. The constructor fills static state
 * in a fixed order: the script with the configuration, the templates, the two roots, the camera,
 * RoleUI.InitRes, and then a display for each role through Show. Tests change a model or call a
 * display directly, and Draw lets the result appear. Damage numbers come from the shared pool
 * RoleUI.s_damages. Dispose clears the static roots again.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>
/// Tests the names, health bars and damage numbers above roles, with the game's own templates. Their layout may change, but not the names of
/// their parts.
/// </summary>
public sealed class RoleUITests : IDisposable
{
    private const float FrameTime = 1 / 30f;

    private readonly Walk _walk = new(views: true);
    private readonly RoleUI _own, _foe;

    public RoleUITests()
    {
        EngineSystem engine = EngineSystem.Instance!;
        engine.LuaScriptManager.DoString(File.ReadAllText($"{Folders.ApplicationData}/Zorva/LuaScript/Config/Heads.lua"));
        Dictionary<string, int> files = [];
        RoleUI.LoadRes(files);
        // The displays are created from cached templates, so these must be loaded before InitRes
        // and Show.
        foreach (string name in files.Keys) engine.ResourceManager.AssetCache[name] = Resources.Load<EngineObject>(name)!;

        SceneObject root = new("UGUIRoot");
        // One unit in the scene equals 100 units of the interface. Distances between local
        // positions below are therefore 100 times larger than those between world positions.
        root.Transform.LocalScale = new Vector3(0.01f);
        root.Add<WidgetRoot>().InScene = true;
        GameMain.s_goUGUIRoleRoot = new SceneObject("Role Root", root);
        GameMain.s_goUGUIDamageRoot = new SceneObject("Damage Root", root);
        SceneObject camera = new("camera") { Tag = "MainCamera" };
        camera.Add<Camera>().FieldOfView = 16;
        camera.Transform.Position = new Vector3(39, 32, 1);
        camera.Transform.Euler = new Vector3(50, -45, 0);

        RoleUI.InitRes();
        _own = Show(_walk.Place(20, 20).Role);
        Role foe = _walk.AddRole(team: 1);
        _walk.Place(foe, 22, 20).Wait(1);
        _foe = Show(foe);
        GameMain.s_gameLogic.EnableRender(true);
    }

    /// <summary>
    /// The roots are static and would otherwise still refer to objects of this test after it has
    /// ended.
    /// </summary>
    public void Dispose()
    {
        GameMain.s_goUGUIRoleRoot = GameMain.s_goUGUIDamageRoot = null;
        _walk.Dispose();
    }

    /// <summary>
    /// Gives a role a fresh holder and display, after destroying a display that it may already
    /// have. Init, InitPanel and CheckActive are called in this order, and the display must be
    /// stored in the view as well.
    /// </summary>
    private static RoleUI Show(Role role)
    {
        role.view!.ui?.Destroy();
        role.view.GoHolder = new SceneObject(role.name);
        role.view.ResetPos();
        // The display is anchored to a child with this name. It has to exist before Init, or the
        // display falls back to the holder and logs the missing anchor.
        _ = new SceneObject("Effect_001", role.view.GoHolder);
        RoleUI ui = role.view.ui = new RoleUI(role.view);
        ui.Init();
        ui.InitPanel();
        ui.CheckActive();
        return ui;
    }

    /// <summary>
    /// Renders the logic, both displays, the damage numbers and finally the engine. Logic frames do
    /// not advance here; tests use `_walk` for that.
    /// </summary>
    private void Draw(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            GameMain.s_gameLogic.Render(FrameTime);
            _own.Render(FrameTime);
            _foe.Render(FrameTime);
            RoleUI.s_damages.Render(FrameTime);
            _walk.Render(FrameTime);
        }
    }

    /// <summary>Returns the HP at which the health bar has a mark, and the kind of the mark.</summary>
    private static IEnumerable<string> Marks(RoleUI ui) =>
        from mark in ui.list_trans_long.Select(mark => (Mark: mark, Kind: "long")).Concat(ui.list_trans_short.Select(mark => (Mark: mark, Kind: "short")))
        where mark.Mark.Owner.Active
        let hp = mark.Mark.Transform.LocalPosition.X / ui.ui_slider_hp!.Owner.Get<Widget>()!.Width * ui.model!.MaxHP
        orderby hp
        select $"{hp:0} {mark.Kind}";

    [Fact]
    public void The_health_bar_has_a_mark_for_every_100_HP_and_every_fifth_mark_is_long()
    {
        void Expect(int maxHp, params string[] marks)
        {
            _foe.model!.MaxHP = maxHp;
            // Marks turns the position of each active mark back into HP: x divided by the width of
            // the bar, times the maximum HP. A mark halfway along a bar for 1000 HP yields 500.
            _foe.UpdateLine();
            Assert.Equal(marks, Marks(_foe));
        }
        Expect(1000, "100 short", "200 short", "300 short", "400 short", "500 long", "600 short", "700 short", "800 short", "900 short");
        // No mark is placed at the very end of the bar, so 500 HP gives four short marks and no
        // long one. For the same reason 2500 HP gives 25 - 1 = 24 marks below.
        Expect(500, "100 short", "200 short", "300 short", "400 short");
        Expect(90);
        // A mark for every 100 HP would mean millions of them here, so none are expected.
        Expect(1_000_000_000);
        _foe.model!.MaxHP = 2500;
        _foe.UpdateLine();
        Assert.Equal(24, Marks(_foe).Count());
    }

    [Fact]
    public void The_health_bar_drops_at_once_when_damaged_and_fills_gradually_when_healed()
    {
        (float, float) Bars() => (MathF.Round(_foe.ui_slider_hp!.Value), MathF.Round(_foe.ui_slider_hp_cache!.Value));
        _foe.model!.MaxHP = 1000;
        _foe.model.Hp = 600;
        _foe.UpdateHp();
        Draw(1);
        // The front bar jumps to 600 / 1000 = 60, while the one behind it loses about one point
        // per frame: 99 after 1 frame, 61 after 39, and then it stops at 60.
        Assert.Equal((60, 99), Bars());
        Draw(38);
        Assert.Equal((60, 61), Bars());
        Draw(5);
        Assert.Equal((60, 60), Bars());

        _foe.model.Hp = 1000;
        _foe.UpdateHp();
        Draw(19);
        // Healing moves the front bar by about two points per frame, so 19 frames lead from 60 to
        // 60 + 38 = 98. The bar behind waits at 60 until the front one is full.
        Assert.Equal((98, 60), Bars());
        Draw(2);
        Assert.Equal((100, 100), Bars());
        Assert.Equal(1, _foe.image_hp!.FillAmount);

        // A living role always has some HP left in its bar.
        _foe.model.Hp = 1;
        _foe.UpdateHp();
        Draw(1);
        // One HP of 1000 would be 0.1 percent, but the bar does not go below 3 while the role
        // lives.
        Assert.Equal(3, _foe.ui_slider_hp!.Value);
    }

    [Fact]
    public void The_health_bar_follows_the_maximum_HP()
    {
        (_foe.model!.MaxHP, _foe.model.Hp) = (300, 150);
        // Neither UpdateHp nor UpdateLine is called, so Simulate itself must notice the new
        // maximum. Both the fill, 150 / 300 = 50, and the marks have to change.
        _foe.Simulate();
        Draw(1);
        Assert.Equal(50, _foe.ui_slider_hp!.Value);
        Assert.Equal(["100 short", "200 short"], Marks(_foe));
    }

    [Fact]
    public void Names_and_bases_have_the_colours_of_the_teams()
    {
        using ContentFolder content = new(("Art/Game.colours", "own 000001\nmy.team 000002\nother.team 000003"));
        // The displays took their colours when they were created, so they must read them again
        // from the replaced file. The tables are loaded after the replacement too.
        _own.InitColor();
        _foe.InitColor();
        using TestTables tables = new("zorva_cfg.starmode_cfg = { { id = 1 } }");
        StarModeMeta mode = tables.Load().modeMetas.starModeMetas.All().First();
        // The player's own name has a colour of its own, 000001, but the player's base has the
        // colour of the team, 000002. Enemy names and bases share 000003.
        Assert.Equal(
            [Color.Parse("000001"), Color.Parse("000003"), Color.Parse("000002"), Color.Parse("000003")],
            [_own.ui_text_name!.Color, _foe.ui_text_name!.Color, mode.main_victory_color_main, mode.enemy_victory_color_main]);
    }

    [Fact]
    public void Frequent_requests_do_not_make_the_health_bar_flash_continuously()
    {
        List<int> flashes = [];
        for (int frame = 0; frame < 85; frame++)
        {
            _foe.ShineHp();
            if (_foe.shineGap == 0) flashes.Add(frame);
            Draw(1);
        }
        // ShineHp is requested in every frame, and a gap of 0 marks a flash. The pattern repeats
        // every 42 frames, with the gap at 0 in two successive frames (41 and 42, 83 and 84). The
        // 85 frames cover two full periods.
        Assert.Equal([0, 41, 42, 83, 84], flashes);
    }

    [Fact]
    public void A_speech_bubble_shows_the_newest_text_for_two_seconds()
    {
        _own.ShowTip("Help!", false);
        // Two seconds are 60 frames. The second text arrives after 50 and is still visible 50
        // frames later, so it must have restarted the time.
        Draw(50);
        _own.ShowTip("My star is full. Off to the base!", true);
        float width = _own.image_tip!.Width;
        Draw(50);
        Assert.Equal((true, true), (_own.image_tip.Owner.Active, _own.image_tip_icon!.Owner.Active));
        _own.ShowTip("Help!", false);
        Assert.True(_own.image_tip.Width < width);
        Assert.False(_own.image_tip_icon.Owner.Active);
        // One frame more than the 60 that a text lasts.
        Draw(61);
        Assert.False(_own.image_tip.Owner.Active);
        // The bubble disappears after two seconds. Showing the same text again restarts the timer.
        _own.ShowTip("Help!", false);
        Draw(50);
        _own.ShowTip("Help!", false);
        Draw(50);
        Assert.True(_own.image_tip.Owner.Active);
        // Together with the 50 frames since the repeated text this makes 61, which is past its
        // end.
        Draw(11);
        Assert.False(_own.image_tip.Owner.Active);
    }

    [Fact]
    public void A_speech_bubble_moves_up_when_its_role_carries_a_star()
    {
        (Vector3 Bubble, Vector3 Icon) Say()
        {
            _own.ShowTip("My star is full. Off to the base!", true);
            return (_own.image_tip!.Transform.Position, _own.image_tip_icon!.Transform.Position);
        }

        (Vector3 bubble, Vector3 icon) = Say();
        // Any object in this field counts as a carried star. The text is shown again because the
        // place of the bubble is chosen in ShowTip.
        _own.view!.m_ChildStar = new SceneObject("Star");
        (Vector3 lifted, Vector3 liftedIcon) = Say();
        Assert.True(lifted.Y > bubble.Y);
        // Bubble and icon must move by the same vector, or the icon would leave its place in the
        // bubble.
        Assert.Equal(0, Vector3.Distance(lifted - bubble, liftedIcon - icon), 3);
    }

    [Fact]
    public void The_progress_bar_and_star_count_above_a_role_are_side_by_side()
    {
        (float?, float?) Places() => (Place(_own.ui_comp_bar!), Place(_own.ui_comp_star!));
        static float? Place(Widget group) => group.Owner.Active ? group.Transform.LocalPosition.X : null;

        _own.ResetBar(RoleUI.BarType.Pick);
        _own.UpdateBar(1, 2, RoleUI.BarType.Pick);
        _own.UpdateBar(2, 2, RoleUI.BarType.Drown);
        // Resetting Pick after Drown was reported must not hide the bar. It stays at its initial
        // place, because no star count is beside it.
        _own.ResetBar(RoleUI.BarType.Pick);
        Assert.Equal((_own.bar_init_pos.X, null), Places());
        _own.Simulate();
        Draw(1);
        Assert.Equal(0.5f, _own.ui_sprite_bar!.FillAmount);

        _own.RefreshStar(12);
        // With both groups visible, neither may cover the other. Once one is hidden, the other
        // returns to its initial place.
        Assert.NotEqual(Place(_own.ui_comp_bar!), Place(_own.ui_comp_star!));
        Assert.Equal("12", _own.text_star!.Text);
        _own.ResetBar(RoleUI.BarType.None);
        Assert.Equal((null, _own.star_init_pos.X), Places());
        _own.RefreshStar(0);
        Assert.Equal((null, null), Places());
    }

    [Fact]
    public void The_energy_bar_of_the_player_refills_gradually()
    {
        // Describes each visible cell by its sprite and fill, for example a full cell, a growing
        // one and an empty one.
        string Cells() => string.Join(' ', _own.image_energy.Where(cell => cell!.Owner.ActiveInTree).Select(cell => $"{cell!.SpriteName} {cell.FillAmount:0.00}"));
        Assert.False(_foe.container_energy!.Active);
        RoleModel model = _own.model!;
        model.SetEnergy(1);
        int cycle = model.meta.energy_recovery_cycle;
        // The division drops fractions, and the expected text repeats it. With a cycle of 60 the
        // wait is 31 frames, and the second cell is filled to 31 / 60 = 0.52.
        _walk.Wait(1 + cycle / 2);
        // Shows the state at the end of the current logic frame instead of a point between two
        // frames.
        _own.view!.Ratio = 1;
        Draw(1);
        string full = RoleUI.spr_enery_yellow!.SpriteName, growing = RoleUI.spr_enery_orange!.SpriteName;
        Assert.Equal($"{full} 1.00 {growing} {(cycle / 2 + 1f) / cycle:0.00} {full} 0.00", Cells());
    }

    [Fact]
    public void A_hidden_role_has_no_health_bar_but_still_shows_damage_numbers()
    {
        Draw(1);
        Vector3 shown = _foe.goUI!.Transform.Position;
        _foe.view!.IsActive = false;
        _foe.CheckActive();
        Draw(1);
        // A hidden display is not deactivated but moved up by 10000 units.
        Assert.Equal(10000, _foe.goUI.Transform.Position.Y - shown.Y, 1);

        _foe.PlayDamage(HpNumFrameType.Big, 120);
        RoleUIDamage number = Assert.Single(RoleUI.s_damages.listUIs, ui => ui.IsWork);
        Assert.Equal(("120", "B"), (number.txt!.Text, number.bg!.Text));
        // The number must appear near the place where the bar was last visible, not 10000 units
        // higher with the hidden bar.
        Assert.True(Vector3.Distance(shown, number.goUI!.Transform.Position) < 1.1f);
    }

    [Fact]
    public void An_invisible_enemy_has_no_health_bar_even_after_a_teleport()
    {
        _foe.view!.SetInvisible(true);
        // A teleport hides the role for a moment.
        _foe.view.SetActive_Renderers(false);
        // Showing the renderers again after a teleport must not cancel the invisibility, which is
        // a separate reason for hiding the display.
        _foe.view.SetActive_Renderers(true);
        Draw(1);
        Assert.Equal(RoleUI.Hidden, _foe.hideY);
        _foe.view.SetInvisible(false);
        Draw(1);
        Assert.Equal(0, _foe.hideY);
    }

    [Fact]
    public void The_name_of_a_role_appears_when_the_role_jumps_out_of_a_hole()
    {
        CollideConfig_Fix hole = _walk.Collider("Hole");
        _walk.Place(_foe.role!, hole.x, hole.z);
        _walk.Directions[_foe.role!] = 90;
        // The Bloom curve is the jump out of the hole. The name is still hidden when the jump
        // begins and visible five logic frames later.
        _walk.Wait(() => _foe.model is { curve.info.lineType: CurveLineType.Bloom }, 200);
        Assert.Equal(RoleUI.Hidden, Shown());
        _walk.Wait(5);
        Assert.Equal(0, Shown());

        float Shown()
        {
            // The view is rendered before the display, so that hideY reflects the latest state of
            // the role.
            _foe.view!.Render(FrameTime);
            _foe.Render(FrameTime);
            return _foe.hideY;
        }
    }

    [Fact]
    public void The_damage_numbers_of_several_arrows_do_not_cover_each_other()
    {
        for (int i = 0; i < 3; i++) _foe.PlayDamage(HpNumFrameType.Small, 115);
        Vector3[] places = [.. RoleUI.s_damages.listUIs.Where(ui => ui.IsWork).Select(ui => ui.goUI!.Transform.LocalPosition)];
        // A place has distance 0 to itself, so a count of 2 means that both other numbers are more
        // than 20 interface units away.
        Assert.All(places, place => Assert.Equal(2, places.Count(other => Vector3.Distance(place, other) > 20)));
    }

    [Fact]
    public void Damage_numbers_are_reused_after_they_have_disappeared()
    {
        List<RoleUIDamage> all = RoleUI.s_damages.listUIs;
        _foe.PlayDamage(HpNumFrameType.None, 5);
        Assert.DoesNotContain(all, ui => ui.IsWork);
        // Even values of i create numbers of the kind Self and odd ones Middle. So entry 1 is
        // damage that the player deals and entry 30 is damage that the player takes.
        for (int i = 0; i < 31; i++) _foe.PlayDamage(i % 2 == 0 ? HpNumFrameType.Self : HpNumFrameType.Middle, i);
        Assert.Equal((31, "RoleUIDamage_0031"), (all.Count, all[^1].goUI!.Name));
        // Numbers for damage that the player deals are drawn in front of those for damage that the player takes.
        Assert.True(all[1].goUI!.Get<Panel>()!.Depth > all[30].goUI!.Get<Panel>()!.Depth);
        // Waits for the longest animation, its length divided by its speed, rounded up to whole
        // frames, plus one.
        Draw(1 + (int)MathF.Ceiling(all.Max(ui => ui.animator!.State()!.Clip.Length / ui.animator.State()!.Speed) / FrameTime));
        Assert.DoesNotContain(all, ui => ui.IsWork);
        _foe.PlayDamage(HpNumFrameType.Small, 7);
        // The pool keeps its 31 entries and uses one of them again instead of creating a 32nd.
        Assert.Equal((31, "7"), (all.Count, Assert.Single(all, ui => ui.IsWork).txt!.Text));
    }

    [Fact]
    public void No_damage_numbers_appear_while_a_client_catches_up_with_the_battle()
    {
        // Six logic frames without a rendered one look like a client that is catching up. One
        // rendered frame ends that state.
        _walk.Wait(6);
        _foe.PlayDamage(HpNumFrameType.Big, 120);
        Assert.DoesNotContain(RoleUI.s_damages.listUIs, ui => ui.IsWork);
        Draw(1);
        _foe.PlayDamage(HpNumFrameType.Big, 120);
        Assert.Contains(RoleUI.s_damages.listUIs, ui => ui.IsWork);
    }

    [Fact]
    public void A_role_whose_model_lacks_an_anchor_still_has_a_health_bar()
    {
        using LogLines log = new();
        _foe.view!.GoHolder!.Child("Effect_001")!.Destroy();
        RoleUI ui = new(_foe.view);
        ui.Init();
        ui.Render(FrameTime);
        ui.Render(FrameTime);
        // The display is rendered twice but the missing anchor may be logged just once, so that it
        // does not fill the log in every frame.
        Assert.Single(log, line => line.Contains("Effect_001"));
        Assert.Equal(_foe.view.GoHolder.Transform.Position.X, ui.goUI!.Transform.Position.X, 3);
    }

    [Fact]
    public void A_role_can_have_no_health_bar_at_all()
    {
        RoleView foe = _foe.view!;
        foe.model.SetMeta(new RoleMeta { hp_max = 100, ui_visible = false });
        _foe.Destroy();
        // Both kinds of display must respect ui_visible. Each is stored in the view first, so that
        // the ceremony can reach it.
        foreach (RoleUI ui in (RoleUI[])[new(foe), new NeutralUI(foe)])
        {
            foe.ui = ui;
            ui.Init();
            ui.InitPanel();
            // The opening ceremony hides all displays, and shows them again at the end.
            _walk.Battle.roles.EndingCeremony();
            Assert.Equal([_own.goUI!.Transform], GameMain.s_goUGUIRoleRoot!.Transform.Children.Where(static display => display.Owner.ActiveInTree));
        }
    }

    [Fact]
    public void Scripts_can_show_a_health_bar_above_food()
    {
        Dictionary<string, int> files = [];
        FoodUI.LoadRes(files);
        // Assert.Single also makes sure that food needs exactly one template, so caching the first
        // key is enough.
        EngineSystem.Instance!.ResourceManager.AssetCache[Assert.Single(files).Key] = Resources.Load<EngineObject>(files.Keys.First())!;
        FoodView view = new() { GoHolder = new SceneObject("berry") };
        view.GoHolder.Transform.Position = new Vector3(7, 0.3f, 9);
        FoodUI ui = new(view);
        ui.Init();
        ui.Render(FrameTime);
        // The bar floats 1.2 units above the food: 0.3 + 1.2 = 1.5.
        Assert.Equal(new Vector3(7, 1.5f, 9), ui.goUI!.Transform.Position);
        // The template also has parts that food does not use, and all of them except the health
        // bar must be hidden.
        Assert.Equal([true, false, false, false, false], Array.ConvertAll(["SliderHp", "SliderEnerge", "TxtLevel", "TxtName", "ImagePhase"], part => ui.goUI.Child(part)!.Active));
    }

    [Fact]
    public void Health_bars_of_moving_roles_allocate_no_memory()
    {
        Painter2D painter = new();
        WidgetLayers layers = new();
        void Move()
        {
            _foe.view!.GoHolder!.Transform.Position += new Vector3(0.05f, 0, 0.02f);
            _own.Render(FrameTime);
            _foe.Render(FrameTime);
            RoleUI.s_damages.Render(FrameTime);
            _foe.PlayDamage(HpNumFrameType.Big, 120);
            painter.Clear();
            layers.CollectDisplays();
            layers.Paint(painter);
        }
        // The first 30 rounds fill the pools and caches, whose allocations are not to be measured.
        for (int i = 0; i < 30; i++) Move();
        // Releases the numbers of the first rounds, so that the measured rounds find enough free
        // entries and the pool need not grow.
        foreach (RoleUIDamage number in RoleUI.s_damages.listUIs) number.IsWork = false;
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 30; i++) Move();
        // Read before any assertion, because assertions may allocate memory themselves.
        long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        Assert.Equal(0, allocated);
        // Proves that the displays were really painted. Otherwise a loop that draws nothing would
        // pass as well.
        Assert.Contains(painter.Commands, command => command.Text == _foe.role!.name);
    }
}
