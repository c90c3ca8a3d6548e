using System;
using System.Collections.Generic;
using System.Numerics;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>What one sees of a role: where it is, and what happens to it.</summary>
public sealed class RoleViewTests : IDisposable
{
    private const float Picture = 1 / 30f;

    private readonly Walk _walk = new(views: true);
    private readonly Role _role;
    private readonly RoleView _view;

    public RoleViewTests()
    {
        GfxScriptObjectManager.Destroy();
        Dictionary<string, int> files = [];
        GameMain.AddRes(files, GamePath.GetRoleMaterialInvisiblePath());
        GfxScriptObjectManager.LoadRes_RoleGSO(files, GfxScriptObjectManager.s_nameCommon);
        _walk.Role.LoadRes(files);
        foreach (string name in files.Keys) EngineSystem.Instance!.ResourceManager.AssetCache[name] = Resources.Load<EngineObject>(name)!;
        _role = _walk.AddRole(team: 1);
        _view = _role.view!;
        _walk.Place(_role, 20, 20);
        GameLogic.s_interval = GameLogic.FrameTime;
    }

    public void Dispose()
    {
        GfxScriptObjectManager.Destroy();
        _walk.Dispose();
    }

    private Vector3 Place => _view.GoHolder!.Transform.LocalPosition;
    private Material Body => _view.listRends[0].SharedMaterial!;
    private Vector4 Shine => Body.GetVector("_ShineColor") * Body.GetFloat("_ShineMultipler");

    private void Draw(int pictures)
    {
        for (int i = 0; i < pictures; i++) _view.Render(Picture);
    }

    private void Walk(int frames)
    {
        _walk.Directions[_role] = 0;
        _walk.Wait(frames);
    }

    [Fact]
    public void A_role_is_drawn_on_its_way_through_the_last_logic_frame_and_waits_at_its_end()
    {
        RoleModel model = _role.model;
        Walk(2);
        _view.Render(2147483648f);
        Vector3 from = Place;
        Assert.Equal(model.nextCoord.toVector3(), from);
        Walk(1);
        Vector3 to = model.nextCoord.toVector3();
        Assert.NotEqual(from, to);
        _view.Render(0.033f);
        Assert.Equal(0, Vector3.Distance(Vector3.Lerp(from, to, 0.5f), Place), 4);

        // The next frame comes early: it goes on from where it is seen.
        from = Place;
        Walk(1);
        _view.Render(0);
        Assert.Equal(0, Vector3.Distance(from, Place), 4);
        _view.Render(0.033f);
        Assert.Equal(0, Vector3.Distance(Vector3.Lerp(from, model.nextCoord.toVector3(), 0.5f), Place), 4);

        Walk(1);
        GameLogic.s_interval = 0;
        _view.Render(0);
        Assert.Equal(model.nextCoord.toVector3(), Place);
    }

    [Fact]
    public void A_role_that_is_put_elsewhere_stays_there_until_the_next_logic_frame()
    {
        Walk(3);
        _role.ChangePos(new FixVec3(10, 0, 10));
        Draw(3);
        Assert.Equal(new Vector3(10, 0, 10), Place);
    }

    [Fact]
    public void A_role_that_a_script_enlarges_keeps_its_new_size()
    {
        _view.SetScale(1, 2);
        Draw(2);
        for (int frame = 0; frame < 3; frame++)
        {
            _walk.Wait(1);
            Draw(1);
            Assert.Equal(2 * _role.model.meta.scale, _view.GoHolder!.Transform.LocalScale.X, 0.001f);
        }
    }

    [Fact]
    public void A_creature_that_is_summoned_again_in_mid_jump_stands_upright_at_its_new_place()
    {
        SummonMeta meta = new() { id = 50, hp_max = 100, radius = Fix.Ratio(1, 2), height = 1, scale = 1 };
        SummonPool pool = _walk.Battle.gameRole.summonPool;
        pool.mapSummonCategory[50] = new()
        {
            item = new() { name = "Wolf", cfg_id = 50, roleType = RoleType.Summon, metaRole = meta, metaSkin = _role.config.metaSkin },
            name_role = "Wolf",
        };
        pool.Init();
        SummonModel wolf = pool.GetSummon(50)!.model;
        Transform shown = wolf.view!.GoHolder!.Transform;
        wolf.Reset(new FixVec3(20, 0, 20), -1, false);
        Assert.Equal(new Vector3(20, 0, 20), shown.LocalPosition);

        CurveMoveParam jump = MoveParamManager.GetCurveMoveParam(CurveLineType.Para, wolf.coord, new(23, 0, 20), 10, null);
        (jump.top, jump.isTop, jump.isHorizon) = (2, true, false);
        Assert.True(wolf.StartCurve(jump));
        _walk.Wait(3);
        wolf.view.Render(Picture);
        Assert.True(shown.LocalPosition.Y > 0.5f);
        wolf.Reset(new FixVec3(18, 0, 20), -1, false);
        Assert.Equal(new Vector3(18, 0, 20), shown.LocalPosition);
        for (int frame = 0; frame < 30; frame++)
        {
            _walk.Wait(1);
            wolf.view.Render(1);
        }
        Assert.Equal(new Vector3(18, 0, 20), shown.LocalPosition);
        Assert.Equal(1, wolf.view.GoView!.Transform.Up.Y, 0.001f);
    }

    [Fact]
    public void Who_becomes_visible_again_looks_as_it_should_by_then()
    {
        string own = Body.Name;
        _view.SetInvisible(true);
        Assert.Equal(("Invisible", false), (Body.Name, _view.listRends[0].CastsShadow));
        _view.SetAlpha(true);
        Assert.Equal("Invisible", Body.Name);
        _view.SetInvisible(false);
        Assert.Equal((own + "_A", true), (Body.Name, _view.listRends[0].CastsShadow));
        _view.SetAlpha(false);
        Assert.Equal(own, Body.Name);
    }

    [Fact]
    public void Hits_flash_red_and_heals_green_on_whoever_it_happens_to()
    {
        Role other = _walk.AddRole(team: 1);
        ObjectDictionary hit = new() { [EventKey.RoleAttackerID] = 1 };
        _view.AddHP(-10, hit);
        Draw(9);
        Assert.True(Shine is { X: > 0.5f, Y: 0 });
        // It goes on in whatever look the role gets.
        _view.SetAlpha(true);
        Assert.True(Shine is { X: > 0.5f, Y: 0 });
        Assert.Equal(0, other.view!.listRends[0].SharedMaterial!.GetFloat("_ShineMultipler"));
        Draw(12);
        Assert.Equal(Vector4.Zero, Shine);

        _view.AddHP(10, null);
        Draw(9);
        Assert.True(Shine is { X: 0, Y: > 0.4f });
        Draw(12);
        _role.model.EnableNoInterrupt = true;
        _view.AddHP(-10, hit);
        Draw(9);
        Assert.Equal(Vector4.Zero, Shine);
    }

    [Fact]
    public void Only_who_comes_back_under_protection_blinks()
    {
        _view.AddHP(-10, new() { [EventKey.RoleAttackerID] = 1 });
        // As a creature comes.
        _role.model.BecomeNew();
        Draw(5);
        Assert.Equal(Vector4.Zero, Shine);
        _role.Revive();
        Draw(5);
        Assert.True(Shine is { X: > 0.3f, Y: > 0.3f });
    }

    [Fact]
    public void Who_was_hurt_before_his_death_still_blinks_when_points_would_come_back()
    {
        _role.AddHP(-10, null);
        _walk.Wait(2);
        _role.AddHP(-_role.model.Hp, null);
        _walk.Wait(() => _role.model.HasState(StateType.Revive), _walk.Match.revive_frame + 5);
        _walk.Wait(_role.model.meta.hp_recovery_cycle + 2);
        Draw(5);
        Assert.True(Shine is { X: > 0.3f, Y: > 0.3f }, $"{Shine}");
    }

    [Fact]
    public void Who_dashes_into_water_swims_as_deep_as_who_jumps_in_and_drowns_there()
    {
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

    /// <summary>The rules lift him only as he lands.</summary>
    [Theory, InlineData("Water"), InlineData("Hole")]
    public void Who_leaps_out_of_water_or_a_hole_is_seen_above_its_rim(string depth)
    {
        CollideConfig_Fix from = _walk.Collider(depth);
        _walk.Place(_role, from.x, from.z);
        if (depth == "Water") _role.model.EnterWater(from);
        _walk.Directions[_role] = 90;
        _walk.Wait(() => _role.model is { curve.info.lineType: CurveLineType.Bloom }, 200);
        List<float> heights = [];
        while (_role.model.HasState(StateType.Curve))
        {
            Draw(2);
            heights.Add(Place.Y);
            _walk.Wait(1);
        }
        Assert.True(heights is [< 0, ..] && heights[heights.Count / 2] > 0.4f, string.Join(' ', heights));
        _walk.Directions.Clear();
        _walk.Wait(2);
        Draw(2);
        Assert.Equal(0, Place.Y, 3);
    }

    [Fact]
    public void Whoever_is_hit_gives_way_for_a_moment()
    {
        _walk.Place(_walk.Role, 17, 20);
        _view.AddHP(-10, new() { [EventKey.RoleAttackerID] = _walk.Role.id });
        Draw(1);
        Vector3 moved = _view.GoView!.Transform.LocalPosition;
        Assert.True(moved is { X: > 0.2f, Y: 0, Z: < 0.01f }, $"{moved}");
        Draw(7);
        Assert.Equal(Vector3.Zero, _view.GoView.Transform.LocalPosition);
    }

    /// <summary>The frame that begins it is still on its way, and may never come.</summary>
    [Fact]
    public void A_player_winds_up_for_his_skill_and_waits_there()
    {
        Animator body = _view.animator!.animator!;
        _view.WindUp("Attack_01", 0);
        Draw(8);
        Assert.Equal(("Attack_01", 1 / 15f), (body.State()!.Name, body.Time() * body.State()!.Clip.Length));
        Draw(8);
        Assert.Equal("Idle", body.State()!.Name);

        // What happens to him in the meantime goes on.
        _view.WindUp("Attack_01", 0);
        Draw(2);
        _view.animator.PlayRoleCommonAnim(RoleAnimCommonType.Hit_01);
        body.Advance(0.2f);
        float passed = body.Time();
        Draw(8);
        Assert.Equal(("Hit_01", passed), (body.State()!.Name, body.Time()));
    }

    [Fact]
    public void Who_is_hit_from_behind_stumbles_for_seven_frames_also_when_it_is_hit_again()
    {
        ObjectDictionary hit = new() { [EventKey.RoleAttackerID] = 1, [EventKey.RoleVictimPart] = CollisionPart.Tail };
        _role.AddHP(-10, hit);
        Assert.Equal((int)RoleAnimIntegerAnimationType.Hit, Movement());
        _walk.Wait(4);
        _role.AddHP(-10, hit);
        _walk.Wait(5);
        Assert.Equal((int)RoleAnimIntegerAnimationType.Idle, Movement());
        _walk.Wait(5);
        Assert.Equal((int)RoleAnimIntegerAnimationType.Idle, Movement());
    }

    private int Movement() => _view.animator!.GetRoleAnimInteger(RoleAnimIntegerType.Animation);

    [Theory, InlineData(true, RoleAnimIntegerAnimationType.Idle), InlineData(false, RoleAnimIntegerAnimationType.Run)]
    public void Who_stops_or_runs_off_while_it_stumbles_stands_or_runs_afterwards(bool ran, RoleAnimIntegerAnimationType then)
    {
        Go(ran, 3);
        _role.AddHP(-10, new() { [EventKey.RoleAttackerID] = 1, [EventKey.RoleVictimPart] = CollisionPart.Tail });
        Go(!ran, 10);
        Assert.Equal((int)then, Movement());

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

    /// <summary>The first time after the program was started anew, the second time after the line was lost.</summary>
    [Fact]
    public void Each_time_that_the_player_comes_back_the_roles_begin_their_movements_anew()
    {
        Animator body = _view.animator!.animator!;
        GameLogic.s_relogin = true;
        foreach (Action back in (Action[])[() => GameMain.s_eventManager.Send(EventMessageType.L2C_BattlePanelInit, null), GameMain.s_gameLogic.AfterReconnect])
        {
            _view.animator.PlayRoleCommonAnim(RoleAnimCommonType.Hit_01);
            Assert.Equal("Hit_01", body.State()!.Name);
            back();
            Assert.Equal("Idle", body.State()!.Name);
        }
    }

    [Fact]
    public void A_role_in_grass_is_gone_but_for_what_hovers_over_it()
    {
        _view.state.IsInGrass = true;
        _view.CheckActive();
        Assert.Equal((true, false, false), (_view.GoHolder!.Active, _view.GoView!.Active, _view.GoEffect!.Active));
        _view.state.IsInGrass = false;
        _view.CheckActive();
        Assert.True(_view.GoView.Active && _view.GoEffect.Active);
    }

    [Fact]
    public void After_the_battle_the_player_stands_in_front_and_then_the_teams_line_up()
    {
        SceneObject places = new("Position"), mvp = new("MVP", places), fourth = new("Role_04", places);
        mvp.Transform.LocalPosition = new Vector3(1, 2, 3);
        fourth.Transform.LocalPosition = new Vector3(4, 5, 6);
        fourth.Transform.LocalEuler = new Vector3(0, 180, 0);
        RoleView player = _walk.Role.view!;
        player.MakeHolder(null);
        _view.state.IsInGrass = true;
        _view.CheckActive();
        GameLogic.s_roles.BeforeMVP();
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(0, 0, 10)), (player.GoHolder!.Transform.Position, Place));
        _role.model.TeamIndex = 0;
        _view.BeforeAccount(places);
        Assert.Equal((new Vector3(4, 5, 6), true, 180), (Place, _view.GoView!.Active, (int)MathF.Round(_view.GoView.Transform.LocalEuler.Y)));
        places.Destroy();
    }
}
