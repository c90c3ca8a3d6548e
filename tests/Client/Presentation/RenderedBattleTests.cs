/*
 * Plays battles without a window and compares what the scene, camera and effects show with the
 * state of the simulation. A test starts a battle from Lua through a GameRun, or uses a
 * PlayedBattle that exposes the player and an enemy, advances it until a condition holds, and then
 * reads views, transforms and particle systems. Tests that need running roles first wait for
 * GameLogic.s_logicFrame to exceed 0. Battles are reached through static members of GameLogic and
 * GameMain, so each test holds its run in a using declaration, which ends it even if an assertion
 * fails.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests how battles are displayed, without opening a window.</summary>
public sealed class RenderedBattleTests
{
    /// <summary>
    /// Number of logic frames whose hashes are compared. Play steps the loop until the frame
    /// counter passes this value, or gives up after 20 * 900 = 18000 steps.
    /// </summary>
    private const int Frames = 900;

    [Theory]
    [InlineData(1, "1p-2a-3g-1a-2g-3a")]
    [InlineData(2, "1a-2g-3a-1g-2p-3t")]
    public void Rendering_does_not_affect_the_simulation_of_a_battle(int match, string lineUp)
    {
        using GameRun game = new();
        using LogLines log = new();
        // Both names become Lua globals, because the chunks that Play runs later use Battle and
        // Arena without requiring them.
        game.Run("Battle, Arena = require 'Battle', require 'Arena'");
        // Both runs share the seed and the line-up, so they differ in whether views exist. An
        // index in the arrays is the position of a recorded frame, so the first mismatch shows
        // where the battles diverge.
        int[] rendered = Play(game, match, lineUp, isRendered: true);
        int[] simulatedOnly = Play(game, match, lineUp, isRendered: false);
        Assert.Equal(simulatedOnly, rendered);
        // An error in a view need not change any hash, so the log is searched as well.
        Assert.DoesNotContain(log, line => line.Contains("Can not") || line.Contains("Exception"));
    }

    [Theory]
    [InlineData("1p-2a-3g-1a", "4 3 2 1")]
    [InlineData("1a-2a-3p-1a", "4 2 1 3")]
    public void The_health_bar_of_the_player_is_drawn_in_front_of_all_others(string lineUp, string order)
    {
        using GameRun game = new();
        game.Run($"require('Play').fight({{ match = 1, seed = 7, lineUp = '{lineUp}' }})");
        game.Until(() => GameLogic.s_logicFrame > 0);
        // Later children are drawn over earlier ones, so the player's id must come last. In
        // "1a-2a-3p-1a" the player is role 3, which moves behind 4, 2 and 1. Children whose name
        // is not a single character after the prefix is removed are ignored.
        Assert.Equal(order, string.Join(' ', GameMain.s_goUGUIRoleRoot!.Transform.Children.Select(bars => bars.Owner.Name.Replace("RoleInfoBar_", "")).Where(id => id.Length == 1)));
    }

    /// <summary>The arrow must not fly through its target before the damage is dealt.</summary>
    [Fact]
    public void An_arrow_stops_at_the_role_that_it_hits()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40);
        battle.Enemy.model.ResetPos(battle.Player.model.coord + new FixVec3(3, 0, 0));
        battle.LogicFrames(2).Point(3, 0).Frames().Hold(Key.MouseLeft).Free(Key.MouseLeft);
        float farthest = 0;
        int hp = battle.Enemy.model.Hp;
        // The loop ends after the frame in which the enemy loses HP, so `farthest` covers the
        // flight up to the damage and nothing later. If no hit occurs within 40 rounds, the HP
        // check below fails.
        for (int i = 0; i < 40 && battle.Enemy.model.Hp == hp; i++)
        {
            battle.Frames();
            foreach (Bullet arrow in GameLogic.s_bullets.All())
                farthest = Math.Max(farthest, arrow.view!.GoHolder!.Transform.Position.X - battle.Player.view!.GoHolder!.Transform.Position.X);
        }
        Assert.NotEqual(hp, battle.Enemy.model.Hp);
        // The enemy stands 3 units away. The upper bound catches an arrow that flies through it,
        // and the lower bound catches damage dealt before the arrow arrives, or an arrow that was
        // never seen, which leaves 0.
        Assert.InRange(farthest, 2.4f, 3.5f);
    }

    [Fact]
    public void An_arrow_does_not_rise_during_its_flight()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(3, 0).Frames().Hold(Key.MouseLeft).Free(Key.MouseLeft);
        List<float> heights = [];
        for (int i = 0; i < 30; i++)
        {
            battle.Frames();
            heights.AddRange(GameLogic.s_bullets.All().Select(arrow => arrow.view!.GoHolder!.Transform.Position.Y));
        }
        // The arrow may sink but not exceed its first height by more than 0.01. If no arrow was
        // ever in flight, the list is empty and Max throws, so the test cannot pass by accident.
        Assert.Equal(heights.Max(), heights[0], 0.01f);
    }

    /// <summary>The player's role is still hidden below the ground, but the camera must already show its starting point.</summary>
    [Fact]
    public void A_player_who_waits_for_others_sees_where_their_own_role_will_appear()
    {
        using GameRun game = new();
        game.Run("""
            require('Play').fight({ match = 1, seed = 7, lineUp = '1p-1s', kind = 'tcp', run = function() is_ready = true end })
            """);
        // The callback in the script sets this global, which is polled here instead of the logic
        // frame counter that other tests wait for.
        game.Until(() => game.Get("is_ready") is true);
        game.Frames(10);
        // The logical coordinate is projected, not the position of the view, which is still below
        // the ground.
        Vector3 rendered = GameMain.s_cameraMain!.WorldToScreen(GameLogic.s_roles.player!.model.coord.toVector3());
        // The place is near the centre of the screen.
        Vector2 share = new Vector2(rendered.X, rendered.Y) / Device.ScreenSize;
        Assert.True(share is { X: > 0.3f and < 0.7f, Y: > 0.3f and < 0.7f }, $"{share}");
    }

    [Fact]
    public void Respawning_does_not_make_the_camera_or_the_role_rotate()
    {
        using GameRun game = new();
        game.Run("require('Play').fight({ match = 1, seed = 7, lineUp = '1p-1s' })");
        game.Until(() => GameLogic.s_logicFrame > 0);
        Role me = GameLogic.s_roles.player!;
        // The role dies far from its starting point and facing another way, so a camera or body
        // that turned gradually after the respawn would be noticed below.
        me.model.ResetPos(me.model.coord + new FixVec3(15, 0, 15));
        me.model.ChangeFacing(270);
        game.Frames(60);
        me.AddHP(-me.model.Hp, null);
        // Death has to be observed first. Waiting for Alive alone could succeed at once, before
        // the role has died.
        game.Until(() => !me.model.Alive);
        game.Until(() => me.model.Alive);

        Transform camera = GameMain.s_goMainCamera!.Transform, body = me.view!.GoView!.Transform;
        Quaternion cameraAtFirst = camera.Rotation, bodyAtFirst = body.Rotation;
        for (int frame = 1; frame <= 40; frame++)
        {
            game.Frames(1);
            Assert.Equal((0, 0), (Degrees(cameraAtFirst, camera.Rotation), Degrees(bodyAtFirst, body.Rotation)));
        }

        // The angle between two rotations is 2 * acos(|dot|). The absolute value is needed because
        // q and -q are the same rotation, and Min keeps a dot product that rounds above 1 from
        // giving NaN. The cast drops fractions, so differences below one degree count as 0.
        static int Degrees(Quaternion a, Quaternion b) => (int)(2 * MathF.Acos(MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1)) * 180 / MathF.PI);
    }

    [Fact]
    public void The_star_above_a_role_grows_with_its_star_power_unless_a_script_sets_another_size()
    {
        using PlayedBattle battle = new();
        RoleView view = battle.Enemy.view!;
        WorldObjectStateStar star = view.model.GetStarStateRaw()!;
        List<float> sizes = [];
        foreach (Action change in (Action[])[() => star.SetTopStarScale(0, 60), () => star.SetTopStarScale(90, 60), () => view.SetTopStarScale(0.5f)])
        {
            change();
            sizes.Add(view.GoTopStar!.Transform.LocalScale.X);
        }
        // A power of 0 out of 60 gives the smallest size, 0.35. A power of 90 out of 60 stops at 1
        // instead of growing further, and the size set directly replaces the computed one.
        Assert.Equal([0.35f, 1, 0.5f], sizes);
    }

    [Fact]
    public void The_star_above_a_role_is_hidden_while_the_role_travels_underground()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40);
        RoleView view = battle.Player.view!;
        view.model.SetStarPower(RoleModel.s_StarTransValue);
        IReadOnlyList<Hole> holes = GameLogic.s_holes.All();
        battle.Player.ChangePos(holes[0].model.coord);
        view.model.EnterHole(holes[0], holes[1]);
        // The order matters: the role must first be seen entering the Hole state and then leaving
        // it at the second hole. ActiveInTree also covers a star that is hidden through a parent.
        foreach (bool isUnderground in new[] { true, false })
        {
            battle.Until(() => view.model.HasState(StateType.Hole) == isUnderground);
            battle.LogicFrames(2);
            Assert.Equal(!isUnderground, view.m_ChildStar!.ActiveInTree);
        }
    }

    [Fact]
    public void A_full_star_glows_until_it_is_delivered_or_lost()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40);
        RoleModel enemy = battle.Enemy.model;
        Star star = new() { model = new StarModel() };
        // A single star of this power fills the role from 0, so one AddStar call is enough to
        // start the glow.
        star.model.SetMeta(new DynamicMeta { star_power = RoleModel.s_StarTransValue });
        ParticleSystem glow = battle.Enemy.view!.gfx!.mapTopStarGfxStates[GameGfx.GetGfxTopStarCommonName(TopStarGfxCommonType.Full)].pts!;
        foreach (Action end in (Action[])[enemy.CommitStar, Lose, GameMain.s_gameRole.EndStates])
        {
            // Each round starts without star power, so that AddStar fills the star again whatever
            // the previous ending left behind.
            enemy.SetStarPower(0);
            enemy.AddStar(star);
            Assert.True(glow.IsPlaying);
            end();
            Assert.False(glow.IsPlaying);
        }

        void Lose() => enemy.DropStar(((StarMode)GameLogic.s_match.mode).meta, 30, 0, isDie: false);
    }

    [Fact]
    public void A_delivered_star_stays_visible_until_a_script_has_let_it_fly_into_the_base()
    {
        using PlayedBattle battle = new();
        RoleView carrier = battle.Player.view!;
        carrier.model.SetStarPower(RoleModel.s_StarTransValue);
        carrier.model.CommitStar();
        // The power is already 0 while the object is still active. Hiding it is left to
        // PlayGfx_CommitStar, which the test calls in place of a script.
        Assert.Equal((0, true), (carrier.model.StarPower, carrier.m_ChildStar!.Active));
        carrier.animator!.PlayGfx_CommitStar();
        Assert.False(carrier.m_ChildStar.Active);
    }

    [Fact]
    public void The_last_image_of_a_battle_shows_the_delivery_of_the_deciding_star()
    {
        using GameRun game = new();
        game.Run("require('Play').fight({ match = 1, seed = 7, lineUp = '1p-1s-1s-1s' })");
        game.Until(() => GameLogic.s_logicFrame > 0);
        Role enemy = GameLogic.s_roles.Get(4)!;
        (bool HasStar, Vector3 Place) shown = default;
        // Each rendered image overwrites the tuple, so after the wait it describes the newest
        // image and not the current state of the scene.
        game.Backend.Rendered = _ => shown = (enemy.view!.m_ChildStar!.Active, Camera.Main!.WorldToScreen(enemy.view.GoHolder!.Transform.Position));
        // One delivered star now decides the battle, and the enemy is placed with a full star 4
        // units from its own base.
        RoleModel.s_StarWinCount = 1;
        enemy.model.SetStarPower(RoleModel.s_StarTransValue);
        VictoryConfig_Fix home = GameMain.s_gameConfig.listVictories.Find(home => home.vc.teamID == enemy.model.TeamID)!;
        enemy.model.ResetPos(new FixVec3(home.x + 4, Fix.Zero, home.z));
        enemy.model.Angle = 180;
        game.Until(() => GameRun.Shows("Results"));
        Assert.False(shown.HasStar);
        // Within 100 pixels of the centre means that the camera looks at the enemy who delivered
        // the star, not at the player.
        Assert.True(Vector2.Distance(new(shown.Place.X, shown.Place.Y), Device.ScreenSize / 2) < 100, $"{shown}");
    }

    [Fact]
    public void Only_the_winners_have_victory_effects_after_the_battle()
    {
        using GameRun game = new();
        game.Run("require('Play').fight({ match = 1, seed = 7, lineUp = '1p-1s-1s-1s' })");
        game.Until(() => GameLogic.s_logicFrame > 0);
        StarMode mode = (StarMode)GameLogic.s_match.mode;
        (RoleView winner, RoleView loser) = (mode.mainTeam.GetRole(0).view!, mode.enemyTeam.GetRole(0).view!);
        mode.mainTeam.TotalStar = 1;
        mode.TimeUp();
        // The winner's effect is awaited first. Checking the loser earlier would succeed merely
        // because no effect had started yet.
        game.Until(() => HasWinEffect(winner));
        Assert.False(HasWinEffect(loser));

        static bool HasWinEffect(RoleView view) => view.gfx!.GetGfxPts(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Win)) is { IsPlaying: true };
    }

    [Fact]
    public void Bloom_enabled_by_a_script_is_turned_off_after_the_battle()
    {
        using GameRun game = new();
        game.Run("require('Play').fight({ match = 1, seed = 7, lineUp = '1p-1s' })");
        game.Until(() => GameLogic.s_logicFrame > 0);
        PostBloom glow = GameMain.s_cameraController!.post!.p_bloom!;
        game.Run("Game.GameMain.s_cameraController.post:EnablePostEffect_Bloom(true)");
        Assert.True(glow.Enabled);
        game.Run("require('Battle').leave()");
        Assert.False(glow.Enabled);
    }

    [Fact]
    public void Grass_around_the_player_becomes_transparent()
    {
        using GameRun game = new();
        using TestKeys keys = new();
        game.Run("require('Play').fight({ match = 1, seed = 7, lineUp = '1p-1s' })");
        game.Until(() => GameLogic.s_logicFrame > 0);
        Role me = GameLogic.s_roles.player!;
        Assert.True(me.view!.gfx!.bHasWater);

        static bool IsAnyTransparent() => Scene.Find("Map1")!.Below<MeshRenderer>().Any(static tuft => tuft.SharedMaterial?.Name == "GrassAlpha");
        // Checked before the move, so that the transparency found later must come from the
        // player's new place.
        Assert.False(IsAnyTransparent());
        me.model.ResetPos(new FixVec3((Fix)30, Fix.Zero, (Fix)15));
        // The role only notices the grass after it has moved.
        game.Backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)Key.W));
        game.Until(IsAnyTransparent);
    }

    [Fact]
    public void A_player_who_leaves_while_a_battle_is_loading_stays_in_the_menu()
    {
        using GameRun game = new();
        // Leaving happens in the same chunk as starting, before any frame is run, so the battle's
        // assets are still being loaded.
        game.Run("""
            require('Play').fight { match = 1, seed = 7, lineUp = '1p-1s' }
            require('Play').leave()
            -- Is loaded after everything that the battle has requested.
            Game.GameMain.s_assetsManager:LoadAssets({ 'Prefab/Config/Environment/Map1_Scene_1.prefab' }, function() loaded = true end, nil, nil)
            """);
        game.Until(() => game.Get("loaded") is true);
        Assert.True(Scene.FindAny("Backdrop").Exists());
    }

    /// <summary>
    /// Runs one battle and returns the hashes of its first 900 logic frames. The setup must be
    /// changed before Battle.start, which runs in the callback of Arena.open once the arena is
    /// there.
    /// </summary>
    private static int[] Play(GameRun game, int match, string lineUp, bool isRendered)
    {
        Battle.Current.setup.withoutViews = !isRendered;
        game.Run($$"""
            local order = { match = {{match}}, seed = 7, lineUp = "{{lineUp}}" }
            order.ready = Arena.look
            Arena.open({{match}}, function() Battle.start(order) end)
            """);
        for (int i = 0; i < 20 * Frames && GameLogic.s_logicFrame <= Frames; i++) game.Loop.Step(1 / 20f);
        // Confirms that the setting took effect. Otherwise both runs could be of the same kind and
        // their equal hashes would prove nothing.
        Assert.Equal(isRendered, GameLogic.s_roles.GetByIndex(0)!.view != null);
        int[] hashes = [.. GameLogic.s_lockstep.replayManager.listFrames.Take(Frames).Select(frame => frame.hash)];
        // Take returns fewer items without complaint when the battle ended early or the step limit
        // was reached, hence the check of the length.
        Assert.Equal(Frames, hashes.Length);
        // The same GameRun plays the next battle, so this one and its arena must be closed first.
        game.Run("Battle.leave() Arena.close()");
        return hashes;
    }
}
