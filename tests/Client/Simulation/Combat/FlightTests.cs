/*
 * Checks the flight of bullets from the shot to their removal: direction, obstacles, explosion,
 * splash damage and pooling. Each test adds its own keys to the Arrow or Bomb row, fires it
 * through a Shot and steps the field with Run or Until. Config lengths are hundredths of a unit,
 * so an arrow with speed 50 covers half a unit per frame. It is created in frame 1 and moves from
 * frame 2 on, which explains the offsets in the expected frames and positions.
 */
using System;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Role 1 stands at (3, 5), faces +x and shoots. Role 2, an enemy, stands 6 units in front of it.</summary>
public sealed class FlightTests : IDisposable
{
    /// <summary>
    /// Tests append their keys after these, and a repeated key replaces the earlier one: with "t1 =
    /// 4" at the end, the arrow flies for 4 frames instead of 20. Appending "splashRadius = nil"
    /// removes the limit on the radius.
    /// </summary>
    private const string Arrow = "bulletId = 1, count = 1, frame = 1, height = 40, radius = 15, speed = 50, t1 = 20, splashRadius = 100, destroyDelay = 3";
    private const string Bomb = "bulletType = 1, bulletId = 2, count = 1, frame = 1, radius = 15, duration = 7, top = 200, splashRadius = 100, destroyDelay = 3";

    private readonly Field _field = new();
    private readonly Role _caster;
    private readonly Role _enemy;

    public FlightTests()
    {
        _caster = _field.Add(1);
        _enemy = _field.Add(2, team: 2);
        _field.Place(_caster, 3, 5).Place(_enemy, 9, 5);
        _caster.model.ChangeFacing(0);
    }

    public void Dispose() => _field.Dispose();

    /// <summary>
    /// Fix stores 16 binary digits after the point, so a raw value of 557056 is 8.5. Rounding hides
    /// the small errors of fixed-point steps.
    /// </summary>
    private static double Round(Fix value) => Math.Round(value.Raw / 65536.0, 2);

    /// <summary>
    /// The bullets share the angle evenly around the facing: three with an angle of 100 fly at -50,
    /// 0 and 50 degrees. A single bullet flies straight ahead whatever the angle. The offset turns
    /// the shot the other way and wraps around, so -400 becomes 400 - 360 = 40.
    /// </summary>
    [Theory]
    [InlineData("count = 1, angle = 100", 0)]
    // Angles are truncated to whole degrees several times, so 50 becomes 49.
    [InlineData("count = 3, angle = 100", 310, 0, 49)]
    [InlineData("count = 4, angle = 100", 310, 341, 15, 49)]
    [InlineData("count = 1, offset = 10", 348)]
    [InlineData("count = 1, offset = -400", 40)]
    [InlineData("count = 0")]
    public void Several_bullets_spread_out_like_a_fan(string row, params int[] facings) =>
        Assert.Equal(facings, new Shot(_field, _caster, $"{{ {Arrow}, {row} }}").Fire().Run(1).Facings);

    // Columns: the stop condition, the x coordinate at which a 10-unit flight ends, and the same with a wall in front of the enemy.
    [Theory]
    [InlineData(0, 8.5, 5.5)]
    [InlineData(1, 13, 5.5)]
    [InlineData(2, 13, -1.3)] // bounces off the wall
    [InlineData(3, 8.5, 8.5)]
    [InlineData(4, 13, 5.85)]
    [InlineData(5, 8.5, 5.85)]
    [InlineData(6, 13, 13)]
    public void The_stop_condition_of_a_bullet_decides_whether_enemies_or_walls_stop_it(int stopCondition, double alone, double withWall)
    {
        // The order matters, because the wall stays on the map after the second call. A full
        // flight ends at 3 + 20 * 0.5 = 13. The bouncing bullet covers the same 10 units: 2.85 to
        // the wall at 5.85 and 7.15 back, which ends at -1.3.
        Assert.Equal((alone, withWall), (End(), End(TestMap.Box(650, 500, 50, 200))));

        double End(params CollideConfig[] walls)
        {
            foreach (CollideConfig wall in walls) _field.Map.Add(wall);
            Shot shot = new Shot(_field, _caster, $"{{ {Arrow}, stopCondition = {stopCondition} }}").Fire().Run(1);
            Bullet bullet = shot.Bullets[^1];
            shot.Until(() => !bullet.model.IsMoving());
            return Round(bullet.model.coord.x);
        }
    }

    // The bullet starts to fly in logic frame 1. Its effects are applied one logic frame after it explodes.
    [Theory]
    [InlineData("t1 = 4, destroyDelay = 0", 6, 6)]
    [InlineData("t1 = 4, destroyDelay = 5", 6, 10)]
    [InlineData("t1 = 4, explodeDelay = 3, destroyDelay = 5", 9, 13)]
    [InlineData("t1 = 20, destroyDelay = 5", 14, 18)]
    public void A_bullet_explodes_after_its_flight_and_then_disappears(string row, int effect, int gone)
    {
        Shot shot = new Shot(_field, _caster, $"{{ {Arrow}, {row}, splashRadius = 900 }}").Fire();
        // With t1 = 4 the bullet starts in frame 1, explodes in frame 5 and takes effect in frame
        // 6. It stops 4 units before the enemy, so the splash radius is raised to 9 units. In the
        // last row the enemy stops the bullet long before its 20 frames are over.
        int hit = shot.Until(() => _enemy.model.Energy < 100);
        Assert.True(shot.Until(() => shot.IsOver) == 1);
        // If no bullet is left, it vanished together with the hit, and -1 cancels the extra frame
        // in the sum below. Otherwise the frames add up, as in 6 + 1 + 3 = 10.
        int more = shot.Bullets.Count == 0 ? -1 : shot.Until(() => shot.Bullets.Count == 0);
        Assert.Equal((effect, gone), (hit, hit + 1 + more));
    }

    [Theory]
    [InlineData("stopCondition = 0", "2")]
    [InlineData("stopCondition = 1, t1 = 12", "2 3")]
    [InlineData("stopCondition = 1, t1 = 12, splashRadius = nil", "1 2 3 4")]
    public void A_bullet_hits_everybody_in_its_splash_radius_unless_a_role_stops_it(string row, string hit)
    {
        Role near = _field.Add(3, team: 2), far = _field.Add(4, team: 2);
        // With t1 = 12 the arrow flies 6 units and explodes at role 2. Role 3 is exactly one unit
        // away, at the edge of the splash radius. Without a radius even the caster and the distant
        // role 4 are affected.
        _field.Place(near, 9, 6).Place(far, 3, 15);
        new Shot(_field, _caster, $"{{ {Arrow}, {row} }}").Fire().Run(20);
        Role[] all = [_caster, _enemy, near, far];
        Assert.Equal(hit, string.Join(' ', all.Where(role => role.model.Energy < 100).Select(role => role.id)));
    }

    [Theory]
    [InlineData("distance = 500", "5.0")]
    [InlineData("isFree = true", "0.0")]
    [InlineData("isFree = true", "7.0", 10)]
    [InlineData("isFree = true, count = 3, angle = 180", "7.0 7.0 7.0", 10)]
    public void Bombs_fly_over_walls_as_far_as_the_player_aims(string row, string distances, int aim = 0)
    {
        _field.Map.Add(TestMap.Box(650, 500, 50, 200));
        Shot shot = new(_field, _caster, $"{{ {Bomb}, {row} }}");
        // Without an aim, a free bomb lands at the caster's feet. An aim at x = 10 is 7 units away
        // from x = 3.
        if (aim > 0) shot.Context[EventKey.SkillFixedPos] = new FixVec3(aim, 0, 5);
        // A bomb starts to fly immediately. Its duration of 7 logic frames is rounded up to an even number.
        shot.Fire().Run(7);
        Assert.All(shot.Bullets, bullet => Assert.True(bullet.model.IsMoving()));
        shot.Run(1);
        Assert.Equal(distances, string.Join(' ', shot.Bullets.Select(bullet => Round(FixMath.Distance(bullet.model.coord, _caster.model.coord)).ToString("0.0"))));
        Assert.All(shot.Bullets, bullet => Assert.False(bullet.model.IsMoving()));
    }

    [Fact]
    public void A_homing_bullet_turns_its_model_towards_the_target_but_flies_straight_on()
    {
        _field.Place(_enemy, 6, 8);
        // A teammate is nearer, but not a target.
        _field.Place(_field.Add(3), 6, 4);
        Shot shot = new Shot(_field, _caster, $"{{ {Arrow}, stopCondition = 1, tracking = true, sensitivity = 10 }}", "favorite = 1").Fire();
        int[] facings = [.. Enumerable.Range(0, 5).Select(_ => shot.Run(1).Facings[0])];
        // The model turns by at most 10 degrees per frame, while z stays at 5 because the flight
        // ignores the facing.
        Assert.Equal([10, 18, 28, 36, 45], facings);
        Assert.Equal((5, 5), (Round(shot.Bullets[0].model.coord.x), Round(shot.Bullets[0].model.coord.z)));

        // A bullet at the exact position of its target doesn't turn.
        Bullet bullet = shot.Bullets[0];
        _enemy.model.coord = bullet.model.coord;
        // Called directly, since another frame would move the bullet away from the target.
        bullet.componentBulletShiftMove.checkDir();
        Assert.Equal(45, bullet.model.Facing2Angle());
    }

    [Theory]
    [InlineData("", 0, "")]
    [InlineData("{ " + Arrow + ", count = 3, bulletId = 99 }", 0, "GameBullet.CreateBullet: Can not find bullet meta id: 99 from meta datas !")]
    [InlineData("{ " + Arrow + ", t1 = 0 }", 1, "BulletShiftMoveComponent.OnAdd: Shift speed t0,t1,t2 can not be all empty !")]
    public void A_skill_goes_on_even_if_its_bullets_are_missing_or_invalid(string bullets, int fired, string message)
    {
        using LogLines log = new();
        Shot shot = new Shot(_field, _caster, bullets).Fire().Run(3);
        // Only the shot without bullets is over by now. The other two still wait, and the death of
        // the caster below ends them. Three missing bullets cause a single message.
        Assert.Equal((fired, bullets == ""), (shot.Bullets.Count, shot.IsOver));
        Assert.Equal(message, string.Join('|', log));
        _caster.model.Alive = false;
        Assert.True(shot.Run(1).IsOver);
    }

    [Fact]
    public void Bullets_are_pooled_and_get_a_new_id_for_each_shot()
    {
        Shot shot = new(_field, _caster, $"{{ {Arrow}, t1 = 1, destroyDelay = 0 }}");
        Bullet first = shot.Fire().Run(1).Bullets[0];
        for (int i = 2; i <= 11; i++)
        {
            shot.Until(() => shot.IsOver && shot.Bullets.Count == 0);
            Bullet next = shot.Fire().Run(1).Bullets[0];
            // The first object comes back with the eleventh shot, under a new id. Code that keeps
            // a reference to a bullet must therefore compare the id to know whether it is still
            // the same shot.
            Assert.Equal((i, i == 11), (next.id, next == first));
        }
    }

    [Fact]
    public void Bullets_of_a_dead_role_hit_nobody()
    {
        // After 5 frames the bullet has finished its flight, but its effect is due in frame 6. The
        // caster dies in between. Without a splash radius the enemy would otherwise be hit at this
        // distance.
        Shot shot = new Shot(_field, _caster, $"{{ {Arrow}, t1 = 4, splashRadius = nil }}").Fire().Run(5);
        _caster.model.Alive = false;
        shot.Run(20);
        Assert.Equal((100, true, 0), (_enemy.model.Energy, shot.IsOver, shot.Bullets.Count));
    }

    [Fact]
    public void The_state_hash_includes_the_positions_of_bullets()
    {
        Shot shot = new Shot(_field, _caster, $"{{ {Arrow} }}").Fire().Run(1);
        int hash = _field.Battle.bullets.GetHash();
        shot.Run(1);
        Assert.NotEqual(hash, _field.Battle.bullets.GetHash());
        // The arrow has moved once, from x = 3 to 3.5.
        Assert.StartsWith("{bullets={b=1,pos=(3.5, ", _field.Battle.bullets.GetHashString(new()).ToString());
    }
}
