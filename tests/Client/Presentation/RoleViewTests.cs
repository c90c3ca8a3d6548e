/*
 * Drives the view of one role and compares its scene objects, materials and animator with what a
 * player should see. The test framework builds a new instance for each test case, so the
 * constructor caches the assets, adds a role to team 1 and places it at (20, 20) each time, and
 * `Dispose` releases the walk. Two clocks run separately: `_walk.Wait` advances the logic frames
 * that change the model, while `Draw` and `Render` only advance the display. Each test chooses the
 * order of the two and then reads the result, often through `Place`, `Body` or `Flash`.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests how a role is displayed: its position, its materials and its animations.</summary>
public sealed class RoleViewTests : IDisposable
{
    /// <summary>
    /// Half a logic frame: at 15 logic frames per second one lasts 1/15 s, so `Draw(2)` covers it.
    /// </summary>
    private const float FrameTime = 1 / 30f;

    private readonly Walk _walk = new(views: true);
    private readonly Role _role;
    private readonly RoleView _view;

    public RoleViewTests()
    {
        // Only the keys are used below. The assets must be in the cache before `AddRole` creates
        // the view that needs them.
        Dictionary<string, int> files = [];
        GameMain.AddRes(files, GamePath.GetRoleMaterialInvisiblePath());
        GfxScriptObjectManager.LoadRes_RoleGSO(files, GfxScriptObjectManager.s_nameCommon);
        _walk.Role.LoadRes(files);
        foreach (string name in files.Keys) EngineSystem.Instance!.ResourceManager.AssetCache[name] = Resources.Load<EngineObject>(name)!;
        _role = _walk.AddRole(team: 1);
        _view = _role.view!;
        _walk.Place(_role, 20, 20);
    }

    public void Dispose() => _walk.Dispose();

    private Vector3 Place => _view.GoHolder!.Transform.LocalPosition;
    /// <summary>
    /// Read anew on each access, because the view swaps the material when the role becomes
    /// transparent or invisible.
    /// </summary>
    private Material Body => _view.listRends[0].SharedMaterial!;
    /// <summary>
    /// The colour is multiplied by its strength, so a flash that has ended reads as zero even if a
    /// colour is still set.
    /// </summary>
    private Vector4 Flash => Body.GetVector("_ShineColor") * Body.GetFloat("_ShineMultipler");

    private void Draw(int frames)
    {
        for (int i = 0; i < frames; i++) _view.Render(FrameTime);
    }

    /// <summary>
    /// The direction stays set afterwards, so the role keeps walking in later calls of `_walk.Wait`
    /// until `Directions` is cleared.
    /// </summary>
    private void Walk(int frames)
    {
        _walk.Directions[_role] = 0;
        _walk.Wait(frames);
    }

    [Fact]
    public void The_displayed_position_of_a_role_is_interpolated_between_logic_frames()
    {
        RoleModel model = _role.model;
        Walk(2);
        // A rendered frame this long outlasts any logic frame, so the interpolation is finished
        // and the start position is known exactly.
        _view.Render(2147483648f);
        Vector3 from = Place;
        Assert.Equal(model.nextCoord.toVector3(), from);
        Walk(1);
        Vector3 to = model.nextCoord.toVector3();
        Assert.NotEqual(from, to);
        // 0.033 s is half of a logic frame of about 0.066 s, so the role must be halfway between
        // the two positions.
        _view.Render(0.033f);
        Assert.Equal(0, Vector3.Distance(Vector3.Lerp(from, to, 0.5f), Place), 4);

        // If the next logic frame comes early, the role continues from its displayed position.
        from = Place;
        // Only half of the previous step has been displayed here. Rendering for 0 s must not move
        // the role, and the next 0.033 s must cover half of the way from that displayed position
        // to the new target.
        Walk(1);
        _view.Render(0);
        Assert.Equal(0, Vector3.Distance(from, Place), 4);
        _view.Render(0.033f);
        Assert.Equal(0, Vector3.Distance(Vector3.Lerp(from, model.nextCoord.toVector3(), 0.5f), Place), 4);

        Walk(1);
        // With no interval there is nothing to interpolate, so even a rendered frame of 0 s must
        // reach the target.
        GameLogic.s_interval = 0;
        _view.Render(0);
        Assert.Equal(model.nextCoord.toVector3(), Place);
    }

    [Fact]
    public void A_teleported_role_is_displayed_at_its_new_position_at_once()
    {
        Walk(3);
        _role.ChangePos(new FixVec3(10, 0, 10));
        Draw(3);
        Assert.Equal(new Vector3(10, 0, 10), Place);
    }

    [Fact]
    public void A_role_stands_on_the_planks_of_a_bridge_that_it_touches()
    {
        BaseConfig_Fix bridge = _walk.Find("Bridge");
        // An offset of half the radius instead of the whole keeps the role in contact with the
        // bridge. The logic frame lets the model notice it before the view is drawn.
        _walk.Place(_role, bridge.x, bridge.z - bridge.h - _role.model.RealRadius / 2).Wait(1);
        Draw(3);
        Assert.Equal(bridge.heightY.toFloat(), Place.Y, 0.001f);
    }

    [Fact]
    public void A_role_that_a_script_enlarges_keeps_its_new_size()
    {
        _view.SetScale(1, 2);
        Draw(2);
        // Logic and rendered frames alternate, so the test fails if either of them sets the scale
        // back to the one in `meta`.
        for (int frame = 0; frame < 3; frame++)
        {
            _walk.Wait(1);
            Draw(1);
            Assert.Equal(2 * _role.model.meta.scale, _view.GoHolder!.Transform.LocalScale.X, 0.001f);
        }
    }

    [Fact]
    public void A_killed_role_shrinks_before_it_vanishes_and_grows_where_it_respawns()
    {
        // One sample per logic frame, as a share of the normal size rounded to 0 or 1. The role
        // must still have its full size five samples before the end of its death, be gone at the
        // last one, start its new life at 0 and end at 1.
        List<float> dead = [], alive = [];
        _role.AddHP(-_role.model.Hp, null);
        for (int frame = 0; frame < _walk.Match.revive_frame + 5; frame++)
        {
            _walk.Wait(1);
            _view.Render(GameServer.s_fSecondDelay);
            (_role.model.Alive ? alive : dead).Add(MathF.Round(_view.GoHolder!.Transform.LocalScale.X / _role.model.meta.scale));
        }
        Assert.Equal((1, 0, 0, 1), (dead[^5], dead[^1], alive[0], alive[^1]));
    }

    [Fact]
    public void A_creature_that_is_summoned_again_in_mid_jump_stands_upright_at_its_new_place()
    {
        SummonMeta meta = new() { id = 50, hp_max = 100, radius = Fix.Ratio(1, 2), height = 1, scale = 1 };
        SummonPool pool = _walk.Battle.gameRole.summonPool;
        // The id 50 must agree in the key, `cfg_id` and the meta, and the entry must exist before
        // `Init` runs. The creature borrows the skin of the role.
        pool.mapSummonCategory[50] = new()
        {
            item = new() { name = "Wolf", cfg_id = 50, roleType = RoleType.Summon, metaRole = meta, metaSkin = _role.config.metaSkin },
            name_role = "Wolf",
        };
        pool.Init();
        SummonModel wolf = pool.GetSummon(50)!.model;
        // Kept for the whole test, so each `Reset` has to move this same holder.
        Transform shown = wolf.view!.GoHolder!.Transform;
        wolf.Reset(new FixVec3(20, 0, 20), -1, false);
        Assert.Equal(new Vector3(20, 0, 20), shown.LocalPosition);

        CurveMoveParam jump = MoveParamManager.GetCurveMoveParam(CurveLineType.Para, wolf.coord, new(23, 0, 20), 10, null);
        (jump.top, jump.isTop, jump.isHorizon) = (2, true, false);
        Assert.True(wolf.StartCurve(jump));
        _walk.Wait(3);
        wolf.view.Render(FrameTime);
        Assert.True(shown.LocalPosition.Y > 0.5f);
        // The creature is still in the air here. `Reset` has to end the jump as well as move the
        // creature.
        wolf.Reset(new FixVec3(18, 0, 20), -1, false);
        Assert.Equal(new Vector3(18, 0, 20), shown.LocalPosition);
        // Enough time for a jump that was still running to carry the creature on towards (23, 0,
        // 20).
        for (int frame = 0; frame < 30; frame++)
        {
            _walk.Wait(1);
            wolf.view.Render(1);
        }
        Assert.Equal(new Vector3(18, 0, 20), shown.LocalPosition);
        // The vertical part of the up vector is the cosine of the tilt, so 1 means upright.
        Assert.Equal(1, wolf.view.GoView!.Transform.Up.Y, 0.001f);
    }

    [Fact]
    public void A_role_in_grass_is_transparent_when_its_invisibility_ends()
    {
        string own = Body.Name;
        _view.SetInvisible(true);
        Assert.Equal(("Invisible", false), (Body.Name, _view.listRends[0].CastsShadow));
        // Invisibility takes precedence: the request for transparency changes nothing yet, but it
        // is remembered and chooses the `_A` material once invisibility ends.
        _view.SetAlpha(true);
        Assert.Equal("Invisible", Body.Name);
        _view.SetInvisible(false);
        Assert.Equal((own + "_A", true), (Body.Name, _view.listRends[0].CastsShadow));
        _view.SetAlpha(false);
        Assert.Equal(own, Body.Name);
    }

    [Fact]
    public void A_role_flashes_red_when_it_is_hit_and_green_when_it_is_healed()
    {
        Role other = _walk.AddRole(team: 1);
        ObjectDictionary hit = new() { [EventKey.RoleAttackerID] = 1 };
        _view.AddHP(-10, hit);
        // 9 frames are 0.3 s, when the flash is still strong. After 12 more, at 0.7 s, it must be
        // over.
        Draw(9);
        Assert.True(Flash is { X: > 0.5f, Y: 0 });
        // The flash continues when the role gets another material.
        _view.SetAlpha(true);
        Assert.True(Flash is { X: > 0.5f, Y: 0 });
        // The other role was not hit, so the flash must not be written to a material that both
        // roles use.
        Assert.Equal(0, other.view!.listRends[0].SharedMaterial!.GetFloat("_ShineMultipler"));
        Draw(12);
        Assert.Equal(Vector4.Zero, Flash);

        _view.AddHP(10, null);
        Draw(9);
        Assert.True(Flash is { X: 0, Y: > 0.4f });
        // The green flash has to end first, or the zero below would not show that
        // `EnableNoInterrupt` suppresses the red one.
        Draw(12);
        _role.model.EnableNoInterrupt = true;
        _view.AddHP(-10, hit);
        Draw(9);
        Assert.Equal(Vector4.Zero, Flash);
    }

    [Fact]
    public void Only_roles_that_respawn_with_protection_blink()
    {
        _view.AddHP(-10, new() { [EventKey.RoleAttackerID] = 1 });
        // BecomeNew() is used for creatures, which respawn without protection.
        _role.model.BecomeNew();
        // After 5 frames a flash from the hit would still be visible, so zero means that
        // `BecomeNew` has stopped it.
        Draw(5);
        Assert.Equal(Vector4.Zero, Flash);
        _role.model.StartRevive();
        Draw(5);
        // Blinking has both red and green, which tells it apart from the flashes for hits and
        // healing, where one of the two is 0.
        Assert.True(Flash is { X: > 0.3f, Y: > 0.3f });
    }

    [Fact]
    public void HP_regeneration_does_not_stop_a_respawned_role_from_blinking()
    {
        _role.AddHP(-10, null);
        _walk.Wait(2);
        _role.AddHP(-_role.model.Hp, null);
        _walk.Wait(() => _role.model.HasState(StateType.Revive), _walk.Match.revive_frame + 5);
        // Waits for longer than one recovery cycle, so that regeneration falls due while the role
        // is still protected.
        _walk.Wait(_role.model.meta.hp_recovery_cycle + 2);
        Draw(5);
        Assert.True(Flash is { X: > 0.3f, Y: > 0.3f }, $"{Flash}");
    }

    [Fact]
    public void A_role_in_water_is_displayed_at_the_normal_swimming_depth_until_it_respawns()
    {
        // The depth is checked three times: while the role swims, after it has drowned, and after
        // it respawns, when it must be back at 0.
        float depth = (_role.model.meta.height * LogicConst.g_flopBili).toFloat();
        CollideConfig_Fix water = _walk.Collider("Water");
        _walk.Place(_role, water.x, water.z);
        _walk.Wait(2);
        _role.model.EnterWater(water);
        _walk.Wait(2);
        Draw(2);
        Assert.Equal(depth, Place.Y, 3);
        _walk.Wait(() => !_role.model.Alive, _walk.Match.drown_frame + 5);
        _walk.Wait(2);
        Draw(2);
        Assert.Equal(depth, Place.Y, 3);

        _walk.Wait(() => _role.model.Alive, _walk.Match.revive_frame + 5);
        _walk.Wait(2);
        Draw(2);
        Assert.Equal(0, Place.Y, 3);
    }

    /// <summary>In the simulation, the height of the role only changes when it lands.</summary>
    [Theory, InlineData("Water"), InlineData("Hole")]
    public void A_role_that_jumps_out_of_water_or_a_hole_rises_above_the_ground(string depth)
    {
        CollideConfig_Fix from = _walk.Collider(depth);
        _walk.Place(_role, from.x, from.z);
        if (depth == "Water") _role.model.EnterWater(from);
        _walk.Directions[_role] = 90;
        // The role walks until it reaches the edge and the simulation starts the jump.
        _walk.Wait(() => _role.model is { curve.info.lineType: CurveLineType.Bloom }, 200);
        List<float> heights = [];
        while (_role.model.HasState(StateType.Curve) && heights.Count < 100)
        {
            Draw(2);
            heights.Add(Place.Y);
            _walk.Wait(1);
        }
        // The list pattern comes first, so an empty list fails the assertion before it is indexed.
        // With 11 samples, the first must be below the ground and the sixth above 0.4.
        Assert.True(heights is [< 0, ..] && heights[heights.Count / 2] > 0.4f, string.Join(' ', heights));
        _walk.Directions.Clear();
        _walk.Wait(2);
        Draw(2);
        Assert.Equal(0, Place.Y, 3);
    }

    [Fact]
    public void A_role_that_is_hit_recoils_for_a_moment()
    {
        // The attacker stands 3 units away on the negative X side, so the recoil must go towards
        // positive X. It moves `GoView` inside the holder, and 8 frames after the hit it must be
        // back at zero.
        _walk.Place(_walk.Role, 17, 20);
        _view.AddHP(-10, new() { [EventKey.RoleAttackerID] = _walk.Role.id });
        Draw(1);
        Vector3 moved = _view.GoView!.Transform.LocalPosition;
        Assert.True(moved is { X: > 0.2f, Y: 0, Z: < 0.01f }, $"{moved}");
        Draw(7);
        Assert.Equal(Vector3.Zero, _view.GoView.Transform.LocalPosition);
    }

    /// <summary>The animation starts before the server confirms the skill. If the server never does, the animation is cancelled.</summary>
    [Fact]
    public void The_attack_animation_starts_before_the_server_confirms_the_attack()
    {
        Animator body = _view.animator!.animator!;
        _view.WindUp("Attack_01", 0);
        Draw(8);
        // `Time` is a share of the clip, so it is multiplied by the length to get seconds.
        // Although 8/30 s have been rendered, the pose is held at 1/15 s.
        Assert.Equal(("Attack_01", 1 / 15f), (body.State()!.Name, body.Time() * body.State()!.Clip.Length));
        Draw(8);
        Assert.Equal("Idle", body.State()!.Name);

        // If another animation has replaced the attack in the meantime, that animation continues.
        _view.WindUp("Attack_01", 0);
        Draw(2);
        _view.animator.PlayRoleCommonAnim(RoleAnimCommonType.Hit_01);
        body.Advance(0.2f);
        float passed = body.Time();
        Draw(8);
        Assert.Equal(("Hit_01", passed), (body.State()!.Name, body.Time()));
    }

    [Fact]
    public void Another_hit_does_not_make_a_role_stumble_for_longer()
    {
        ObjectDictionary hit = new() { [EventKey.RoleAttackerID] = 1, [EventKey.RoleVictimPart] = CollisionPart.Tail };
        _role.AddHP(-10, hit);
        Assert.Equal((int)RoleAnimIntegerAnimationType.Hit, Movement());
        // The second hit comes 4 logic frames after the first. The role must be idle 5 frames
        // later, and still be idle after 5 more, so the second hit neither prolongs the stumble
        // nor starts a late one.
        _walk.Wait(4);
        _role.AddHP(-10, hit);
        _walk.Wait(5);
        Assert.Equal((int)RoleAnimIntegerAnimationType.Idle, Movement());
        _walk.Wait(5);
        Assert.Equal((int)RoleAnimIntegerAnimationType.Idle, Movement());
    }

    private int Movement() => _view.animator!.GetRoleAnimInteger(RoleAnimIntegerType.Animation);

    [Theory, InlineData(true, RoleAnimIntegerAnimationType.Idle), InlineData(false, RoleAnimIntegerAnimationType.Run)]
    public void After_stumbling_a_role_plays_the_animation_for_its_current_movement(bool wasRunning, RoleAnimIntegerAnimationType expected)
    {
        Go(wasRunning, 3);
        _role.AddHP(-10, new() { [EventKey.RoleAttackerID] = 1, [EventKey.RoleVictimPart] = CollisionPart.Tail });
        // The movement changes during the stumble, and 10 logic frames outlast it. An animation
        // remembered from before the hit would be the wrong one.
        Go(!wasRunning, 10);
        Assert.Equal((int)expected, Movement());

        void Go(bool runs, int frames)
        {
            _walk.Directions.Clear();
            if (runs) _walk.Directions[_role] = 0;
            for (int i = 0; i < frames; i++)
            {
                _walk.Wait(1);
                Draw(2);
            }
        }
    }

    [Fact]
    public void An_enemy_is_hidden_while_it_is_in_grass()
    {
        _view.state.IsInGrass = true;
        _view.CheckActive();
        // The holder stays active while its two children are switched off, so the role can still
        // be positioned while it is hidden.
        Assert.Equal((true, false, false), (_view.GoHolder!.Active, _view.GoView!.Active, _view.GoEffect!.Active));
        _view.state.IsInGrass = false;
        _view.CheckActive();
        Assert.True(_view.GoView.Active && _view.GoEffect.Active);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(0, -1)]
    public void A_dying_role_does_not_fall_onto_the_role_beside_it(int x, int z)
    {
        _walk.Place(_walk.Role, 20 + x, 20 + z);
        _view.Die(HurtType.RoleAttack);
        Draw(30);
        // The lying body has its head towards its local negative Z. The sum below is the dot
        // product with the direction to the neighbour: 1 if the head points straight at it, 0 if
        // it falls sideways. Staying below 0.5 means at least 60 degrees away for a flat body.
        Vector3 head = -Vector3.Transform(Vector3.UnitZ, _view.GoView!.Transform.Rotation);
        Assert.True(head.X * x + head.Z * z < 0.5f);
    }

    [Fact]
    public void The_player_stands_alone_on_the_results_screen_before_the_teams_line_up()
    {
        // `BeforeMVP` gets no reference to these objects, so their names matter.
        SceneObject places = new("Position"), mvp = new("MVP", places), fourth = new("Role_04", places);
        mvp.Transform.LocalPosition = new Vector3(1, 2, 3);
        fourth.Transform.LocalPosition = new Vector3(4, 5, 6);
        fourth.Transform.LocalEuler = new Vector3(0, 180, 0);
        RoleView player = _walk.Role.view!;
        player.MakeHolder(null);
        // The role starts out hidden and lying dead, so the test also shows that the results
        // screen undoes both.
        _view.state.IsInGrass = true;
        _view.CheckActive();
        Animator body = _view.animator!.animator!;
        body.Play("Death_01");
        body.Advance(1);
        GameLogic.s_roles.BeforeMVP();
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(0, 0, 10)), (player.GoHolder!.Transform.Position, Place));
        // A dead role stands upright at once.
        Assert.Equal(("Idle", 0), (body.State()!.Name, body.Transition()));
        _role.model.TeamIndex = 0;
        _view.BeforeAccount(places);
        Assert.Equal((new Vector3(4, 5, 6), true, 180), (Place, _view.GoView!.Active, (int)MathF.Round(_view.GoView.Transform.LocalEuler.Y)));
        // The fourth role of a team stands behind the first.
        _role.model.TeamIndex = 3;
        _view.BeforeAccount(places);
        Assert.True(Place.Z < 6);
        places.Destroy();
    }
}
