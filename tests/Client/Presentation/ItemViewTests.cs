/*
 * Checks that the views of stars and bullets follow their models. The logic moves a model in
 * fixed-point steps, and Render moves the view's scene object in between, so the tests run both
 * and then compare the object's position with the model, the target or the map. Each test gets a
 * Walk with views, and some start an Arena or a PlayedBattle as well to have real terrain or a
 * real throw.
 */
using System;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ItemViewTests : IDisposable
{
    private readonly Walk _walk = new(views: true);

    public void Dispose() => _walk.Dispose();

    [Fact]
    public void A_thrown_star_is_displayed_exactly_where_it_lands()
    {
        GameMain.s_gameLogic.EnableRender(true);
        StarModel star = new();
        WorldObjectView view = new StarView { GoHolder = new SceneObject("star") };
        view.model = star;
        for (int frame = 0; frame < 4; frame++)
        {
            // Coord is where a step starts and nextCoord is where it ends. The star goes from 0 to
            // 1, then from 1 to 2, and stays there.
            star.coord = new FixVec3(Math.Min(frame, 2), 0, 0);
            star.nextCoord = new FixVec3(Math.Min(frame + 1, 2), 0, 0);
            // EnableMove is already false when the star makes its last step. The view must still show this step.
            if (frame == 1) star.EnableMove = false;
            view.Simulate();
            view.Render(0.02f);
        }
        view.Render(0.1f);
        Assert.Equal(new Vector3(2, 0, 0), view.GoHolder!.Transform.LocalPosition);
        // The object is moved away by hand to show that a view whose star has landed no longer
        // writes its position.
        view.GoHolder.Transform.LocalPosition = Vector3.One;
        view.Render(1);
        Assert.Equal(Vector3.One, view.GoHolder.Transform.LocalPosition);
    }

    /// <param name="isRendered">If false, the star falls between two rendered frames, as when a client catches up.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void A_star_that_falls_on_a_rock_is_drawn_on_top_of_it(bool isRendered)
    {
        using Arena arena = new("Map1", GameModeType.Star, roles: 1, views: true);
        GameMain.s_gameLogic.EnableRender(true);
        CollideConfig_Fix rock = arena.Collider("Ledge");
        // The fall starts and ends at height 0, so the height above 0.5 checked below can only
        // come from the ledge.
        FixVec3 from = new(rock.x - 4, 0, rock.z);
        Star star = arena.Battle.gameStar.CreateStar(303, 0, 0, from, 0, AreaTerrainType.Empty)!;
        star.Init(null);
        (star.componentStarDrop.startCoord, star.componentStarDrop.endCoord) = (from, new(rock.x, 0, rock.z));
        star.AddComponent(star.componentStarDrop, true);
        for (int frame = 0; frame < 60; frame++)
        {
            arena.Step();
            if (isRendered) star.view!.Render(0.1f);
        }
        // If nothing was rendered during the fall, this single frame must bring the view all the
        // way to the landing place.
        star.view!.Render(0.1f);
        Vector3 place = star.view.GoHolder!.Transform.LocalPosition;
        Assert.Equal(star.model.coord.toVector3(), place);
        Assert.True(place.Y > 0.5f, $"{place}");
    }

    /// <param name="onto">Whether the bomb is thrown onto a ledge, instead of from the height of a ledge to the ground.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void A_bomb_is_drawn_on_the_ground_or_ledge_on_which_it_explodes(bool onto)
    {
        using PlayedBattle battle = new();
        CollideConfig_Fix ledge = GameMain.s_gameConfig.listCollides.First(static ledge => ledge.cc.canClimb);
        // The player stands 3 units beside the middle of the ledge. From the ground, a throw by -3
        // lands on the ledge. From the height of the ledge, a throw by 2 goes further away and
        // lands on the ground.
        battle.LogicFrames(40).Player.ChangePos(new(ledge.x + 3, onto ? 0 : ledge.f_heightClimb, ledge.z));
        battle.LogicFrames(3).Point(onto ? -3 : 2, 0).Hold(Key.Space).Frames(10).Free(Key.Space);
        Bullet? bomb = null;
        // The bomb is kept once it has been found, because the condition is checked again in later
        // frames, when the list may no longer contain it.
        battle.Until(() => (bomb ??= GameLogic.s_bullets.All().FirstOrDefault()) is { componentBulletCurveMove.isCompleteDelayExplode: true });
        Assert.Equal(onto ? ledge.f_heightClimb.toFloat() : 0, bomb!.view!.GoHolder!.Transform.Position.Y, 0.01f);
    }

    [Fact]
    public void A_thrown_bullet_without_flight_time_explodes_visibly()
    {
        using PlayedBattle battle = new();
        battle.LogicFrames(40).Point(2, 0).Hold(Key.Space).Frames(10).Free(Key.Space);
        Bullet? bomb = null;
        battle.Until(() => (bomb ??= GameLogic.s_bullets.All().FirstOrDefault()) != null);
        // The bomb already exists when its duration becomes 0, so no time is left for a gradual
        // flight. The view must reach the target all the same.
        CurveLineInfo flight = bomb!.model.curve!.info!;
        (Vector3 target, flight.duration) = (flight.aimPos.toVector3(), 0);
        battle.LogicFrames(3);
        Assert.Equal(0, Vector3.Distance(target, bomb.view!.GoHolder!.Transform.Position), 0.1f);
    }

    [Fact]
    public void A_bullet_is_hidden_while_it_explodes()
    {
        Bullet bullet = GameScene.s_gameBullet.CreateBullet(_walk.Config.bulletViewMetas.First()!.id)!;
        BulletView view = bullet.view!;
        MeshRenderer body = new SceneObject("body").Add<MeshRenderer>();
        // The view hides and shows the renderers in this array, so a single known one makes the
        // effect visible to the test.
        view.rends = [body];
        BulletAnimator? animator = view.animator;
        view.PlayFly();
        Assert.True(body.Enabled);
        view.PlayTrigger();
        view.PlayExplode();
        // Only the body disappears. The view has to stay active while the explosion is played.
        Assert.Equal((false, true), (body.Enabled, view.IsActive));
        view.PlayComplete();
        // Completing and initializing the view again prepares it for another flight. The body must
        // come back, and the animator must be the same object as before.
        view.Init();
        view.PlayFly();
        Assert.True(body.Enabled);
        Assert.Same(animator, view.animator);
    }

    [Fact]
    public void Animation_names_changed_by_a_script_apply_in_the_next_battle()
    {
        // The names change while a Walk already exists. The ids are computed from them when the
        // next one starts, which is why a second Walk is created.
        GameAnimation.SetAnimBulletCommonName(BulletAnimCommonType.Fly, "Soar");
        GameAnimation.SetAnimStarCommonName(StarAnimCommonType.Idle, "Twinkle");
        try
        {
            using Walk next = new(views: true);
            Assert.Equal((Animator.Id("Soar"), Animator.Id("Twinkle")), (BulletAnimator.s_animBulletCommonIDs[0], StarAnimator.s_animStarCommonIDs[0]));
        }
        finally
        {
            // Names and ids are static and would affect later tests. The names must be restored
            // first, because InitAnimHash computes the ids from them.
            GameAnimation.SetAnimBulletCommonName(BulletAnimCommonType.Fly, "Fly");
            GameAnimation.SetAnimStarCommonName(StarAnimCommonType.Idle, "Star_Idle");
            BulletAnimator.InitAnimHash();
            StarAnimator.InitAnimHash();
        }
    }
}
