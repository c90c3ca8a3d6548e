using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests the animations and effects of the game's own roles.</summary>
public sealed class RoleMotionTests : IDisposable
{
    private const float FrameTime = 1 / 30f;

    private readonly Walk _walk = new(views: true);
    private readonly RoleView _view;

    public RoleMotionTests()
    {
        GfxScriptObjectManager.Destroy();
        Dictionary<string, int> files = [];
        GfxScriptObjectManager.LoadRes_RoleGSO(files, GfxScriptObjectManager.s_nameCommon);
        foreach (string bullet in new[] { "Arrow", "Bomb", "Orb" }) GfxScriptObjectManager.LoadRes_BulletGSO(files, "Bullet_Common_" + bullet);
        files.Add("Prefab/Character/Blade.prefab", 0);
        WaterConfig water = _walk.Config.sceneConfig.waterConfig;
        foreach (string name in GameGfx.s_gfxRoleWaterNames)
        {
            water.Add(name, $"Prefab/Gfx/Environment/Water_{name}.prefab");
            files.Add(water.mapWaterGfxs[name], 0);
        }
        foreach (string name in files.Keys) EngineSystem.Instance!.ResourceManager.AssetCache[name] = Resources.Load<EngineObject>(name)!;
        _view = Show(_walk.Role);
        GameMain.s_gameLogic.EnableRender(true);
    }

    public void Dispose()
    {
        GfxScriptObjectManager.Destroy();
        _walk.Dispose();
    }

    private static RoleView Show(Role role)
    {
        RoleView view = role.view!;
        view.MakeHolder(null);
        view.animator = new RoleAnimator(view);
        view.animator.Init();
        view.gfx = new RoleGfx(view);
        view.gfx.Init();
        return view;
    }

    private void Draw(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            GameMain.s_gameLogic.Render(FrameTime);
            _view.animator!.Render(FrameTime);
            _view.gfx!.Render(FrameTime);
            _walk.Render(FrameTime);
        }
    }

    private string State => _view.animator!.animator!.State()!.Name;

    private bool Shows(RoleGfxCommonType type) => _view.gfx!.GetGfxPts(GameGfx.GetGfxRoleCommonName(type)) is { IsRunning: true, IsPlaying: true };

    [Fact]
    public void A_role_without_its_own_list_of_effects_uses_the_common_ones()
    {
        using LogLines log = new();
        _walk.Role.config.metaSkin = new SkinMeta { name_role = "Hornet" };
        Dictionary<string, int> files = [];
        GfxScriptObjectManager.LoadRes_RoleGSO(files, "Hornet");
        Assert.Empty(files);
        Assert.NotEmpty(Show(_walk.Role).gfx!.mapGfxStates);
        Assert.DoesNotContain(log, line => line.Contains("Hornet"));
    }

    [Fact]
    public void A_battle_loads_the_template_of_every_effect()
    {
        foreach (string name in new[] { "_Common", "Blade", "Archer", "Mage", "Bullet_Common_Arrow", "Bullet_Common_Bomb", "Bullet_Common_Orb" })
        {
            string list = name.StartsWith("Bullet", StringComparison.Ordinal) ? GamePath.GetGfxBulletAssetPath(name) : GamePath.GetGfxRoleAssetPath(name);
            IEnumerable<string?> shown = Resources.Load<GfxScriptObject>(list)!.gfxParamList.Select(gfx => gfx.gfxPrefabPath);
            Assert.Equal(shown, _walk.Config.gfxPrefabMetas.GetGfxPrefabs(name));
        }
    }

    [Fact]
    public void The_run_animation_continues_for_eight_rendered_frames_after_a_role_stops()
    {
        _walk.Place(20, 20).Steer(0, 3);
        Draw(2);
        Assert.Equal(("Run", true), (State, Shows(RoleGfxCommonType.Run)));
        _walk.Wait(3);
        Draw(8);
        Assert.Equal("Run", State);
        Draw(2);
        Assert.Equal(("Idle", false), (State, Shows(RoleGfxCommonType.Run)));
    }

    [Fact]
    public void A_flying_role_does_not_play_the_run_animation()
    {
        _walk.Place(20, 20);
        _walk.Role.model.StartFly(new() { duration = 30, takeoff = 4, landing = 4, top = 3 });
        _walk.Steer(0, 10);
        Draw(10);
        Assert.True(_walk.Role.model.IsMove());
        Assert.Equal(((int)RoleAnimIntegerAnimationType.Fly, false), (_view.animator!.GetRoleAnimInteger(RoleAnimIntegerType.Animation), Shows(RoleGfxCommonType.Run)));
        _walk.Steer(0, 40);
        Draw(2);
        Assert.Equal(("Run", true), (State, Shows(RoleGfxCommonType.Run)));
    }

    [Fact]
    public void The_ring_under_a_role_stays_flat_on_the_ground_while_the_role_jumps()
    {
        _walk.Place(20, 20).Wait(1);
        CurveMoveParam jump = MoveParamManager.GetCurveMoveParam(CurveLineType.Para, _walk.Role.model.coord, new(22, 0, 20), 10, null);
        jump.top = 2;
        jump.isHorizon = false;
        _walk.Role.model.StartCurve(jump);
        _walk.Wait(4);
        _view.Render(1);
        Transform ring = _view.gfx!.mapGfxStates[GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Standby_Self)].trans;
        Assert.True(_view.GoHolder!.Transform.Position.Y > 1.5f && _view.GoView!.Transform.Up.Y < 0.995f);
        Assert.Equal(0, ring.Position.Y, 0.1f);
        Assert.Equal(1, ring.Up.Y, 0.001f);
    }

    [Fact]
    public void A_killed_role_has_stars_around_its_head_until_it_respawns()
    {
        string stars = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Death_01);
        SceneObject effect = _view.gfx!.mapGfxStates[stars].trans.Owner;
        _view.animator!.Die(HurtType.RoleAttack);
        Draw(60);
        Assert.Equal(("Death_01", true), (State, effect.Active));
        _view.animator.Revive();
        Draw(2);
        Assert.Equal(("Death_03", false), (State, effect.Active));
        Draw(40);
        Assert.Equal("Idle", State);
    }

    [Fact]
    public void The_ring_under_a_role_shows_whether_it_is_an_enemy()
    {
        RoleGfx other = Show(_walk.AddRole(team: 1)).gfx!;
        string friend = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Standby_Self), foe = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Standby_Enemy);
        Assert.Equal((true, false, false, true), (_view.gfx!.HasGfx(friend), _view.gfx.HasGfx(foe), other.HasGfx(friend), other.HasGfx(foe)));
        Assert.True(Shows(RoleGfxCommonType.Standby_Self));
        Assert.False(Shows(RoleGfxCommonType.Hit_01));
    }

    [Fact]
    public void An_animation_can_start_its_effects_after_a_delay()
    {
        RoleGfx gfx = _view.gfx!;
        RoleGfxState[] states = [.. new[] { RoleGfxCommonType.Hit_01, RoleGfxCommonType.Hit_02 }.Select(type => gfx.mapGfxStates[GameGfx.GetGfxRoleCommonName(type)])];
        foreach (RoleGfxState state in states) (state.rgp.gfxAnimName, state.rgp.gfxDelayTime) = ("Attack_01", 0.2f);
        try
        {
            gfx.PlayOnAnim("Attack_01");
            Draw(3);
            Assert.False(Shows(RoleGfxCommonType.Hit_01));
            gfx.StopAnim("Attack_01");
            Draw(4);
            Assert.Equal((true, false), (Shows(RoleGfxCommonType.Hit_01), Shows(RoleGfxCommonType.Hit_02)));

            // A client that catches up runs many logic frames within one rendered frame. It must not play their effects.
            foreach (RoleGfxState state in states) gfx.StopGfx(state.rgp.gfxName!);
            _walk.Wait(30);
            gfx.PlayOnAnim("Attack_01");
            Draw(10);
            Assert.False(Shows(RoleGfxCommonType.Hit_01) || Shows(RoleGfxCommonType.Hit_02));
        }
        finally
        {
            // The list of effects stays cached for the next test, so its entries must be restored.
            foreach (RoleGfxState state in states) (state.rgp.gfxAnimName, state.rgp.gfxDelayTime) = (null, 0);
        }
    }

    [Fact]
    public void A_resting_swimmer_makes_ripples_and_a_moving_one_makes_a_wake()
    {
        RoleGfx gfx = _view.gfx!;
        _walk.PlaceOn("Water").Wait(2);
        _walk.Role.model.EnterWater(_walk.Collider("Water"));
        Draw(1);
        Assert.Equal((true, true, false, "Swim"), (gfx.bStayWater, gfx.ptsWaterGfxs[(int)RoleGfxWaterType.Stay]!.IsPlaying, gfx.bWalkWater, State));
        _walk.Role.model.Angle = 90;
        Draw(1);
        Assert.Equal((false, true), (gfx.bStayWater, gfx.ptsWaterGfxs[(int)RoleGfxWaterType.Walk]!.IsPlaying));
        gfx.ExitWater();
        Assert.False(gfx.ptsWaterGfxs[(int)RoleGfxWaterType.Walk]!.IsPlaying);
    }

    private static BulletGfx EffectsOf(string bullet, out SceneObject holder)
    {
        holder = Resources.Load<SceneObject>("Prefab/Bullet/Bullet_Common_" + bullet)!.Copy();
        BulletGfx gfx = new(new WorldObjectView { GoHolder = holder, GoView = holder.Child("View") }, "Bullet_Common_" + bullet);
        gfx.Init();
        return gfx;
    }

    /// <summary>The impact must not wait for the damage, which is dealt two logic frames later.</summary>
    [Theory, InlineData("Arrow"), InlineData("Orb")]
    public void The_impact_effect_of_a_bullet_appears_without_delay(string bullet)
    {
        BulletGfx gfx = EffectsOf(bullet, out SceneObject holder);
        BulletView view = new() { GoHolder = holder, gfx = gfx };
        view.PlayTrigger();
        _walk.Render(FrameTime);
        Assert.Contains(holder.Below<ParticleSystem>(), particles => particles.Count > 0);
    }

    [Fact]
    public void A_ring_appears_when_a_bomb_explodes()
    {
        BulletGfx gfx = EffectsOf("Bomb", out SceneObject holder);
        string explode = GameGfx.GetGfxBulletCommonName(BulletGfxCommonType.Explode);
        gfx.SetGfxActive(explode, true);
        gfx.PlayGfx(explode);
        _walk.Render(FrameTime);
        Assert.True(holder.FindDeep("Ring", false)!.Get<ParticleSystem>()!.Count > 0);
        gfx.SetGfxActive(explode, false);
        gfx.SetGfxActive("Trigger", true);
        Assert.Null(holder.FindDeep("Ring", false));
    }

    [Fact]
    public void Only_the_first_of_two_bullet_effects_for_the_same_animation_is_kept()
    {
        GfxParam fly = new() { gfxName = "Trail", gfxAnimName = "Fly", gfxPrefabPath = "Prefab/Character/Blade.prefab" };
        GfxScriptObjectManager.s_mapBulletGSO["Twice"] = new() { gfxParamList = [fly, fly] };
        SceneObject body = new("View");
        BulletGfx gfx = new(new WorldObjectView { GoView = body }, "Twice");
        gfx.Init();
        Assert.Single(gfx.mapGfxStates);
        Assert.Single(body.Transform.Children);
    }

    [Theory, InlineData(GfxAttachType.Bone), InlineData(GfxAttachType.Ground)]
    public void An_effect_that_cannot_be_attached_to_a_bullet_is_skipped_and_logged(GfxAttachType place)
    {
        using LogLines log = new();
        GfxScriptObjectManager.s_mapBulletGSO["Lost"] = new() { gfxParamList = [new() { gfxAnimName = "Fly", gfxPrefabPath = "Prefab/Character/Blade.prefab", attachType = place }] };
        BulletGfx gfx = new(new WorldObjectView { GoView = new SceneObject("View") }, "Lost");
        gfx.Init();
        Assert.Empty(gfx.mapGfxStates);
        Assert.Contains($"Wrong bullet gfx attach type: {place}", Assert.Single(log));
    }

    [Fact]
    public void Larger_roles_have_larger_particles()
    {
        SceneObject effect = Resources.Load<SceneObject>("Prefab/Gfx/Character/EF_CH_Common_Hit_01_01_0_Common")!.Copy();
        GfxUtil.AttachStartSize(effect.Transform, 2);
        Assert.Equal(new Spread(14, 24), effect.Child("Splinters")!.Get<ParticleSystem>()!.StartSpeed);
        Assert.Equal(new Spread(3.4f, 3.4f), effect.Get<ParticleSystem>()!.StartSize);
    }

    [Fact]
    public void A_star_that_just_spawned_does_not_shake_after_a_failed_pick_up()
    {
        SceneObject star = Resources.Load<SceneObject>("Prefab/Dynamic/Star_5")!.Copy();
        StarAnimator animator = new(new WorldObjectView { GoView = star });
        animator.Init();
        animator.PlayStarCommonAnim(StarAnimCommonType.Born);
        for (int i = 0; i < 88; i++) animator.Render(FrameTime);
        animator.PlayStarCommonAnim(StarAnimCommonType.Miss);
        Assert.Equal("Star_Born", animator.animator!.State()!.Name);
        animator.Render(FrameTime);
        animator.PlayStarCommonAnim(StarAnimCommonType.Miss);
        Assert.Equal("Star_Miss", animator.animator.State()!.Name);
    }
}
