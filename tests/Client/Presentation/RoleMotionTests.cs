/*
 * Checks one role's animator and effects without playing a whole battle. The constructor puts the
 * templates of the common effects into the asset cache and then calls Show, which gives the role a
 * holder, an animator and effects. Tests alternate between `_walk`, which places and steers the
 * role and advances the logic, and Draw, which renders frames without advancing it, so the two can
 * be put out of step on purpose. Tests that change the skin or the list of effects call Show again
 * to rebuild the view. Bullets and stars get small views of their own.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests when the animations and effects of roles, bullets and stars start and end.</summary>
public sealed class RoleMotionTests : IDisposable
{
    /// <summary>
    /// Thirty rendered frames make one second, so Draw(60) shows two seconds.
    /// </summary>
    private const float FrameTime = 1 / 30f;

    /// <summary>The template of an effect that emits a few particles when it starts.</summary>
    private const string Sparks = "Prefab/Gfx/Sparks.prefab";

    private readonly Walk _walk = new(views: true);
    private readonly RoleView _view;

    public RoleMotionTests()
    {
        Dictionary<string, int> files = [];
        GfxScriptObjectManager.LoadRes_RoleGSO(files, GfxScriptObjectManager.s_nameCommon);
        _walk.Role.LoadRes(files);
        // The cache must be filled before Show, because the effects are created from these
        // templates when RoleGfx is initialised.
        foreach (string name in files.Keys) Templates[name] = Resources.Load<EngineObject>(name)!;
        _view = Show(_walk.Role);
        GameMain.s_gameLogic.EnableRender(true);
    }

    public void Dispose() => _walk.Dispose();

    private static Dictionary<string, EngineObject> Templates => EngineSystem.Instance!.ResourceManager.AssetCache;

    /// <summary>
    /// Replaces the animator and effects of the role's own view, so it can be called repeatedly.
    /// RoleGfx takes its list of effects here, so changes to the skin, the common list or the water
    /// configuration must be made before the call.
    /// </summary>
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

    /// <summary>
    /// Renders the logic first, then the animator and effects of `_view`, and the engine last.
    /// Other roles created by a test are not rendered here, and no logic frame passes.
    /// </summary>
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

    /// <summary>
    /// Returns false for an effect that the role does not have, as the pattern does not match null.
    /// </summary>
    private bool Shows(RoleGfxCommonType type) => _view.gfx!.GetGfxPts(GameGfx.GetGfxRoleCommonName(type)) is { IsRunning: true, IsPlaying: true };

    [Fact]
    public void A_role_without_its_own_list_of_effects_uses_the_common_ones()
    {
        using LogLines log = new();
        _walk.Role.config.metaSkin = new SkinMeta { name_role = "Hornet" };
        Dictionary<string, int> files = [];
        GfxScriptObjectManager.LoadRes_RoleGSO(files, "Hornet");
        // A name without a list adds no files and, as the last check shows, no log line either.
        // The effects found on the role therefore come from the common list.
        Assert.Empty(files);
        Assert.NotEmpty(Show(_walk.Role).gfx!.mapGfxStates);
        Assert.DoesNotContain(log, line => line.Contains("Hornet"));
    }

    [Fact]
    public void Effects_of_a_role_without_a_model_play_at_its_position()
    {
        _walk.Role.config.metaSkin = new SkinMeta();
        RoleView view = Show(_walk.Role);
        _walk.Place(20, 10);
        Vector3 ring = view.gfx!.mapGfxStates[GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Standby_Self)].trans.Position;
        // The role is moved after its effects were created, so the ring has to follow it. The
        // height is not compared.
        Assert.Equal((20, 10), (ring.X, ring.Z));
    }

    [Fact]
    public void The_run_animation_continues_for_eight_rendered_frames_after_a_role_stops()
    {
        _walk.Place(20, 20).Steer(0, 3);
        Draw(2);
        Assert.Equal(("Run", true), (State, Shows(RoleGfxCommonType.Run)));
        // Three logic frames without steering stop the role. The animation must survive the next 8
        // rendered frames and be over after 10, together with the dust.
        _walk.Wait(3);
        Draw(8);
        Assert.Equal("Run", State);
        Draw(2);
        Assert.Equal(("Idle", false), (State, Shows(RoleGfxCommonType.Run)));
    }

    [Fact]
    public void A_running_role_stands_still_while_no_logic_frames_arrive()
    {
        _walk.Place(20, 20).Steer(0, 3);
        // Twenty rendered frames without a logic frame are enough to make the role idle, although
        // its last logic frame was a step. One more step brings the animation back.
        Draw(20);
        Assert.Equal("Idle", State);
        _walk.Steer(0, 1);
        Draw(2);
        Assert.Equal("Run", State);
    }

    [Fact]
    public void A_running_role_still_has_dust_when_its_invisibility_ends()
    {
        _walk.Place(20, 20).Steer(0, 3);
        _view.SetInvisible(true);
        Draw(2);
        _view.SetInvisible(false);
        // A single frame must be enough, since the role never stopped running while it was
        // invisible.
        Draw(1);
        Assert.True(Shows(RoleGfxCommonType.Run));
    }

    [Theory, InlineData(true, "Run"), InlineData(false, "Idle")]
    public void A_running_role_runs_on_after_a_skill(bool runs, string state)
    {
        _walk.Place(20, 20).Steer(0, 3);
        Draw(2);
        // The smallest skill that can run: a sequence with one passive action. The action must be
        // initialised with the context of the sequence and added before Start.
        ActionSequence skill = new("Skill");
        skill.Init(_walk.Role, SkillType.Passive, -1);
        SkillAction action = new(_walk.Role, new() { id = 1, projectile = new() }, new SkillPassiveMeta());
        action.Init(skill.Context, -1, skill.id);
        skill.AddAction(action);
        skill.Start();
        // Two logic frames without steering stop the role during the skill. As one frame is drawn
        // after Complete, the animation must match the movement at once, without the usual
        // lingering of the run.
        if (!runs) _walk.Wait(2);
        skill.Complete();
        Draw(1);
        Assert.Equal(state, State);
    }

    [Fact]
    public void A_flying_role_does_not_play_the_run_animation()
    {
        _walk.Place(20, 20);
        _walk.Role.model.StartFly(new() { duration = 30, takeoff = 4, landing = 4, top = 3 });
        _walk.Steer(0, 10);
        Draw(10);
        // Makes sure that the role really moves, as a resting role would have no run animation
        // anyway. The flight lasts 30 logic frames, so it still goes on after 10 and is over after
        // 10 + 40.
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
        // Confirms that the jump is high and the body is tilted, here by more than about 5.7
        // degrees (cos 5.7° = 0.995). Without this the ring would be flat and on the ground for
        // trivial reasons.
        Assert.True(_view.GoHolder!.Transform.Position.Y > 1.5f && _view.GoView!.Transform.Up.Y < 0.995f);
        Assert.Equal(0, ring.Position.Y, 0.1f);
        Assert.Equal(1, ring.Up.Y, 0.001f);
    }

    [Fact]
    public void A_killed_role_has_stars_around_its_head_until_it_respawns()
    {
        string stars = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Death_01);
        SceneObject effect = _view.gfx!.mapGfxStates[stars].trans.Owner;
        // Death is played on the animator alone and the model is not touched, so Revive is called
        // by hand as well. The stars must last for two seconds and vanish as soon as Death_03
        // begins.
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
        // The second role belongs to team 1 and gets its own view. Each role should have one of
        // the two rings and lack the other.
        RoleGfx other = Show(_walk.AddRole(team: 1)).gfx!;
        string friend = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Standby_Self), foe = GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Standby_Enemy);
        Assert.Equal((true, false, false, true), (_view.gfx!.HasGfx(friend), _view.gfx.HasGfx(foe), other.HasGfx(friend), other.HasGfx(foe)));
        Assert.True(_view.gfx.GetGfxPts(friend)!.IsRunning);
        // A counterexample: an effect that nothing has triggered must not count as shown.
        Assert.False(Shows(RoleGfxCommonType.Hit_01));
    }

    [Fact]
    public void An_animation_can_start_its_effects_after_a_delay()
    {
        // The delay of 0.2 s equals 6 frames. After 3 frames nothing may be visible, and after 3 +
        // 4 = 7 frames (0.23 s) the delay is over.
        GfxParam Delayed(string name) => new() { gfxName = name, gfxPrefabPath = Sparks, gfxEnable = false, gfxAnimName = "Wave", gfxDelayTime = 0.2f };
        GfxScriptObjectManager.s_commonRoleGSO = new() { gfxParamList = [Delayed("first"), Delayed("second")] };
        RoleGfx gfx = Show(_walk.Role).gfx!;
        bool IsShown(string effect) => gfx.GetGfxPts(effect) is { IsRunning: true, IsPlaying: true };

        gfx.PlayOnAnim("Wave");
        Draw(3);
        Assert.False(IsShown("first"));
        gfx.StopAnim("Wave");
        Draw(4);
        // StopAnim was called while both effects were still waiting. The first one nevertheless
        // starts and the second one does not.
        Assert.Equal((true, false), (IsShown("first"), IsShown("second")));
    }

    [Fact]
    public void A_resting_swimmer_makes_ripples_and_a_moving_one_makes_a_wake()
    {
        SceneObject waves = SceneObject.NewTemplate("waves");
        // RoleGfx finds the particle system by the name of this child, so the template must
        // contain it.
        new SceneObject(GameGfx.s_gfxRoleWaterPtsName, waves).Add<ParticleSystem>();
        Templates["waves"] = waves;
        foreach (string name in GameGfx.s_gfxRoleWaterNames) _walk.Config.sceneConfig.waterConfig.Add(name, "waves");
        RoleGfx gfx = Show(_walk.Role).gfx!;

        _walk.PlaceOn("Water").Wait(2);
        _walk.Role.model.EnterWater(_walk.Collider("Water"));
        Draw(1);
        Assert.Equal((true, true, false, "Swim"), (gfx.bStayWater, gfx.ptsWaterGfxs[(int)RoleGfxWaterType.Stay]!.IsPlaying, gfx.bWalkWater, State));
        // Changing the angle, without any step, is enough to replace the ripples by the wake.
        _walk.Role.model.Angle = 90;
        Draw(1);
        Assert.Equal((false, true), (gfx.bStayWater, gfx.ptsWaterGfxs[(int)RoleGfxWaterType.Walk]!.IsPlaying));
        gfx.ExitWater();
        Assert.False(gfx.ptsWaterGfxs[(int)RoleGfxWaterType.Walk]!.IsPlaying);
    }

    /// <summary>Creates a bullet with the given effects.</summary>
    private static BulletView Bullet(params List<GfxParam> effects)
    {
        // The list is registered under the name that the bullet's effects ask for, and each call
        // overwrites the previous one. GoView must exist before Init, since the effects become its
        // children.
        GfxScriptObjectManager.s_mapBulletGSO["test"] = new() { gfxParamList = effects };
        BulletView bullet = new() { GoView = new SceneObject("View") };
        bullet.gfx = new(bullet, "test");
        bullet.gfx.Init();
        return bullet;
    }

    /// <summary>The impact must not wait for the damage, which is dealt two logic frames later.</summary>
    [Fact]
    public void The_impact_effect_of_a_bullet_appears_without_delay()
    {
        BulletView bullet = Bullet(new GfxParam { gfxAnimName = "Trigger", gfxPrefabPath = Sparks, gfxEnable = false });
        bullet.PlayTrigger();
        _walk.Render(FrameTime);
        // A bullet effect is found by the name of its animation, here without any gfxName.
        Assert.NotEqual(0, bullet.gfx!.mapGfxStates["Trigger"].pts!.Count);
    }

    [Fact]
    public void All_parts_of_an_explosion_appear_and_disappear_together()
    {
        // One effect is nested in another, so the explosion consists of two particle systems. Only
        // the inner one is examined, which shows that starting and stopping reach beyond the root.
        SceneObject explosion = Resources.Load<SceneObject>(Sparks)!.Copy();
        Resources.Load<SceneObject>(Sparks)!.Copy(explosion).Name = "Ring";
        Templates["explosion"] = explosion;
        BulletView bullet = Bullet(new GfxParam { gfxAnimName = "Explode", gfxPrefabPath = "explosion", gfxEnable = false });
        bullet.PlayExplode();
        _walk.Render(FrameTime);
        SceneObject ring = bullet.GoView!.FindDeep("Ring", true)!;
        Assert.NotEqual(0, ring.Get<ParticleSystem>()!.Count);
        bullet.PlayComplete();
        Assert.False(ring.ActiveInTree);
    }

    [Fact]
    public void Only_the_first_of_two_bullet_effects_for_the_same_animation_is_kept()
    {
        GfxParam fly = new() { gfxName = "Trail", gfxAnimName = "Fly", gfxPrefabPath = Sparks };
        BulletView bullet = Bullet(fly, fly);
        Assert.Single(bullet.gfx!.mapGfxStates);
        // The repeated effect must not leave an unused copy in the scene either.
        Assert.Single(bullet.GoView!.Transform.Children);
    }

    [Theory, InlineData(GfxAttachType.Bone), InlineData(GfxAttachType.Ground)]
    public void An_effect_that_cannot_be_attached_to_a_bullet_is_skipped_and_logged(GfxAttachType place)
    {
        using LogLines log = new();
        BulletView bullet = Bullet(new GfxParam { gfxAnimName = "Fly", gfxPrefabPath = Sparks, attachType = place });
        Assert.Empty(bullet.gfx!.mapGfxStates);
        Assert.Contains($"Wrong bullet gfx attach type: {place}", Assert.Single(log));
    }

    [Fact]
    public void Larger_roles_have_larger_particles()
    {
        SceneObject effect = new("effect");
        ParticleSystem glow = effect.Add<ParticleSystem>(), splinters = new SceneObject("splinters", effect).Add<ParticleSystem>();
        glow.StartSize = new(1, 1.5f);
        splinters.StartSpeed = new(7, 12);
        GfxUtil.AttachStartSize(effect.Transform, 2);
        // Factor 2 turns the size 1 to 1.5 into 2 to 3, and the speed 7 to 12 into 14 to 24. The
        // second system sits on a child object, so the scaling must descend into the hierarchy.
        Assert.Equal((new Spread(2, 3), new Spread(14, 24)), (glow.StartSize, splinters.StartSpeed));
    }

    [Fact]
    public void A_star_that_just_spawned_does_not_shake_after_a_failed_pick_up()
    {
        AnimationClip clip = new() { Length = 1 };
        SceneObject star = new("star");
        // Every common star animation gets a state, so a request that is refused cannot be
        // mistaken for a missing state.
        star.Add<Animator>().Controller = new(new AnimatorLayer([.. GameAnimation.s_animStarCommonNames.Select(name => new AnimatorState(name, clip))]));
        StarAnimator animator = new(new WorldObjectView { GoView = star });
        animator.Init();
        animator.PlayStarCommonAnim(StarAnimCommonType.Born);
        // The boundary is tested to the frame: after 88 frames (about 2.93 s) Miss is ignored and
        // Star_Born stays, and after 89 (about 2.97 s) it is accepted.
        for (int i = 0; i < 88; i++) animator.Render(FrameTime);
        animator.PlayStarCommonAnim(StarAnimCommonType.Miss);
        Assert.Equal("Star_Born", animator.animator!.State()!.Name);
        animator.Render(FrameTime);
        animator.PlayStarCommonAnim(StarAnimCommonType.Miss);
        Assert.Equal("Star_Miss", animator.animator.State()!.Name);
    }
}
