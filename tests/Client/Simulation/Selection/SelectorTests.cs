/*
 * Tests how skills, attacks and bullets find the roles they affect. Selector keeps its current
 * selection in static state: Source fills it, filters and Favorite narrow it, and GetSelectedRaw
 * reads it, so a test of these calls Source first. MeleeSelector, RangeSelector and
 * CollisionUtil.CheckCollisionRole instead write to a list passed by the caller. xUnit creates a
 * new instance of the class for each test case, so the constructor sets up fresh roles and Dispose
 * removes them.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;

namespace Zorva.Tests;

/// <summary>
/// Role 1 stands in the middle and faces +x. Role 2 is a teammate, roles 3 and 4 are enemies, but role 4 is dead. Role 5 is
/// neutral and stands in the same place as role 1. All have a radius of 0.4.
/// </summary>
public sealed class SelectorTests : IDisposable
{
    private readonly Walk _walk = new(new TestMap());
    private static FixVec3 Middle => new(10, 0, 10);

    /// <summary>
    /// IDs follow the order of AddRole, so the entries of the array become roles 2 to 5. Team 0 is
    /// that of role 1, and -1 is neutral. Role 2 is 3 units from the middle, role 3 is 4 units
    /// away.
    /// </summary>
    public SelectorTests()
    {
        (int Team, int X, int Z)[] others = [(0, 13, 10), (1, 10, 14), (1, 12, 12), (-1, 10, 10)];
        _walk.Place(10, 10);
        foreach ((int team, int x, int z) in others) _walk.Place(_walk.AddRole(team), x, z);
        foreach (Role role in Roles) role.model.SetMeta(new RoleMeta { radius = Fix.Ratio(4, 10), hp_max = 100 });
        At(3).AddTag("big");
        At(4).model.Alive = false;
    }

    public void Dispose() => _walk.Dispose();

    private static List<Role> Roles => GameLogic.s_roles.All();
    private static Role At(int id) => GameLogic.s_roles.Get(id)!;
    /// <summary>
    /// Keeps the order of the selection, and any duplicates, so that the tests notice changes to
    /// either.
    /// </summary>
    private static string Selected => string.Join(' ', Selector.GetSelectedRaw().Select(role => role.id));
    private static Fix F(int hundredths) => Fix.Ratio(hundredths, 100);

    /// <summary>
    /// The lambdas call At and Roles only when they run, after the constructor has created the
    /// roles. Neutral role 5 counts as an enemy, and Include adds a role once per matching tag, so
    /// role 3, an enemy tagged "big", appears twice. Role 2 touches a circle of 2.6, because 3 -
    /// 0.4 = 2.6, but not one of 2.59. A rectangle of half length 1 moved forward by 1.65 covers
    /// 0.65 to 2.65: it touches role 2, which begins at 2.6, but not roles 1 and 5, which end at
    /// 0.4.
    /// </summary>
    public static TheoryData<string, Action> Filters => new()
    {
        { "1 2 3 5", () => { } },
        { "1 2 3 4 5", () => Selector.Source(Roles, false) },
        // Each filter reverses the order of the roles. A filter with an empty list does nothing.
        { "5 3", () => Selector.Enemy(0) },
        { "3 5", () => { Selector.Enemy(0); Selector.NotInHole(); } },
        { "1 2 3 5", () => Selector.Include([], At(1)) },
        { "5 3 3", () => Selector.Include(At(1), "enemy", "big") },
        { "2 1", () => Selector.Exclude(At(1), "enemy", "big") },
        { "5 3 2", () => Selector.Exclude(["self"], At(1)) },
        { "5", () => Selector.Include(["neutral"], null) },
        { "", () => Selector.Include(["self"], null) },
        { "3 2", () => Selector.IncludeID(["2", "3", "nobody"]) },
        { "5 1", () => Selector.ExcludeID(["2", "3", "nobody"]) },
        { "", () => Selector.IncludeState(["StunState"]) },
        { "5 3 2 1", () => Selector.ExcludeState(["StunState"]) },
        // MaxRange keeps roles that touch the circle. MinRange keeps roles whose centre isn't inside it.
        { "5 2 1", () => Selector.MaxRange(Middle, F(260)) },
        { "5 1", () => Selector.MaxRange(Middle, F(259)) },
        // This range is larger than any map. Its square doesn't fit into a fixed-point number.
        { "5 3 2 1", () => Selector.MaxRange(Middle, 200) },
        { "3 2", () => Selector.MinRange(Middle, 3) },
        { "3", () => Selector.MinRange(Middle, F(301)) },
        // The numbers are half the rectangle's width, half its length, and how far it is moved forward.
        { "5 1", () => Selector.Rect(Middle, FixVec3.UnitX, 3, 1, 0) },
        { "5 3 1", () => Selector.Rect(Middle, FixVec3.UnitX, 4, 1, 0) },
        { "2", () => Selector.Rect(Middle, FixVec3.UnitX, 1, 1, F(165)) },
        { "5 2 1", () => Selector.Angle(Middle, FixVec3.UnitX, 0) },
        { "5 3 2 1", () => Selector.Angle(Middle, FixVec3.UnitX, 90) },
        { "5 1", () => Selector.Angle(Middle, -FixVec3.UnitX, 60) },
    };

    /// <summary>
    /// Actions can't be serialized, so the cases are enumerated when the test runs, not during
    /// discovery.
    /// </summary>
    [Theory(DisableDiscoveryEnumeration = true), MemberData(nameof(Filters))]
    public void Skills_can_filter_targets_by_properties_such_as_team_and_distance(string expected, Action filter)
    {
        // Passing true leaves out dead roles, so role 4 is missing unless a case calls Source
        // again with false.
        Selector.Source(Roles, true);
        filter();
        Assert.Equal(expected, Selected);
    }

    /// <param name="fan">Half the opening angle. It is negative if the fan points backwards.</param>
    [Theory, InlineData(180), InlineData(-180)]
    public void A_sector_of_360_degrees_selects_roles_in_every_direction(int fan)
    {
        for (int degrees = 0; degrees < 360; degrees += 7)
        {
            FixVec3 ahead = new(FixMath.Cos(degrees), 0, FixMath.Sin(degrees));
            // Puts the role exactly opposite to the direction of the fan, at the edge where a
            // rounding error could exclude it.
            _walk.Place(At(2), 10 - 3 * ahead.x, 10 - 3 * ahead.z);
            Selector.Source([At(2)], true);
            Selector.Angle(Middle, ahead, fan);
            Assert.Equal("2", Selected);
        }
    }

    [Fact]
    public void A_role_that_has_been_in_the_grass_for_a_while_cannot_be_targeted()
    {
        RoleModel hidden = At(3).model;
        hidden.SetState(StateType.Grass, hidden.GetGrassStateRaw());
        hidden.GetGrassState()!.frameTick = 1;
        Selector.Source(Roles, true);
        // A role is removed once its frameTick has reached the given number: 1 is less than 2, so
        // role 3 stays at first. The second call filters the result of the first and reverses the
        // order again.
        Selector.NotInGrass(2);
        Assert.Equal("5 3 2 1", Selected);
        Selector.NotInGrass(1);
        Assert.Equal("1 2 5", Selected);
    }

    /// <summary>
    /// Favorite doesn't check teams itself: teammate 2 is chosen as the nearest enemy, at 3 units
    /// against 4. The filters before it have to do that. The friend types listed here and an
    /// undefined type select nobody and lock on to nobody.
    /// </summary>
    [Theory]
    [InlineData(ActionFavoriteType.NearestEnemy, "2")]
    [InlineData(ActionFavoriteType.FarestEnemy, "3")]
    [InlineData(ActionFavoriteType.HpHighestEnemy, "3")]
    [InlineData(ActionFavoriteType.HpLowestEnemy, "2")]
    [InlineData(ActionFavoriteType.HpLowestFriend, "")]
    [InlineData(ActionFavoriteType.NearestFriend, "")]
    [InlineData((ActionFavoriteType)7, "")]
    public void A_skill_locks_on_to_its_preferred_target(ActionFavoriteType favorite, string expected)
    {
        (At(2).model.Hp, At(3).model.Hp) = (10, 20);
        // Listeners may use the selector themselves when a role locks on to a target.
        RoleModel.s_Enable_StartLockTarget = true;
        // This listener replaces the shared selection while Favorite is running. The result must
        // still be the single chosen role.
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleStartLockTarget, _ => Selector.Source(Roles, false), false);
        Selector.Source([At(2), At(3)], true);
        Selector.Favorite(At(1), favorite, false);
        Assert.Equal(expected, Selected);
        Assert.Equal(expected, At(1).model.GetLockTargetState()?.lockTarget?.owner.id.ToString() ?? "");
    }

    [Fact]
    public void A_role_that_has_locked_on_to_a_target_selects_nobody_else()
    {
        At(1).model.StartLockTarget(At(3).model);
        Selector.Source(Roles, true);
        Selector.Favorite(At(1), ActionFavoriteType.NearestEnemy, false);
        Assert.Equal("3", Selected);
        // The locked role 3 is no longer among the candidates. The result is then empty, without
        // falling back to role 2.
        Selector.Source([At(2)], true);
        Selector.Favorite(At(1), ActionFavoriteType.NearestEnemy, false);
        Assert.Equal("", Selected);
    }

    [Fact]
    public void Choosing_a_target_only_for_display_does_not_advance_the_random_number_generator()
    {
        int Next() => MathUtil.Random(0, 1000, RandomType.Role_Near, WorldObjectType.Role, 0);
        MathUtil.SetRandomSeed(1, null);
        int first = Next(), second = Next();
        MathUtil.SetRandomSeed(1, null);
        // Uses up the first number, so the next one must be the second. If Favorite drew a number
        // for display, this client's sequence would shift against that of the others.
        Assert.Equal(first, Next());
        Selector.Source([At(2)], true);
        Selector.Favorite(At(1), ActionFavoriteType.Random, true);
        Assert.Equal("2", Selected);
        Assert.Null(At(1).model.GetLockTargetState());
        Assert.Equal(second, Next());
    }

    [Fact]
    public void A_melee_attack_hits_each_role_only_once_even_if_its_ranges_overlap()
    {
        // Role 2 lies within both the first fan and the rectangle, and roles 1 and 5 stand at the
        // origin of the shapes, so a role could be added several times. The comparison with the
        // exact list would reveal duplicates.
        ProjectileMeta strike = new()
        {
            ranges =
            [
                new RangeMeta { type = RangeType.Fan, range = 3, dir = 90 },
                new RangeMeta { type = RangeType.Rect, width = 1, height = 4 },
                new RangeMeta { type = RangeType.Fan, range = 5, dir = -90 },
            ],
        };
        List<Role> hit = [];
        Selector.MeleeSelector(Middle, FixVec3.UnitX, strike, new ObjectDictionary(), hit, null);
        Assert.Equal([5, 2, 1], hit.Select(role => role.id).OrderDescending());
        // Facing -z, role 3 is directly behind at a distance of 4. Only the last fan, which points
        // backwards and has a range of 5, reaches it.
        Selector.MeleeSelector(Middle, -FixVec3.UnitZ, strike, new ObjectDictionary(), hit, null);
        Assert.Contains(At(3), hit);
    }

    [Fact]
    public void An_explosion_without_a_radius_hits_all_living_roles()
    {
        List<Role> hit = [];
        Selector.RangeSelector(Middle, new ShiftBulletMeta { splashRadius = Fix.None }, new ObjectDictionary(), hit);
        Assert.Equal(4, hit.Count);
        // The list still holds four roles from the first call. A count of 2, for roles 1 and 5,
        // shows that it is emptied before being filled.
        Selector.RangeSelector(Middle, new ShiftBulletMeta { splashRadius = 1 }, new ObjectDictionary(), hit);
        Assert.Equal(2, hit.Count);
    }

    /// <summary>
    /// Role 1 faces +x, and the attacker stands at this angle around it. Even 179 degrees still
    /// counts as the body.
    /// </summary>
    [Theory, InlineData(0, CollisionPart.Head), InlineData(59, CollisionPart.Head), InlineData(90, CollisionPart.Body), InlineData(179, CollisionPart.Body), InlineData(180, CollisionPart.Tail)]
    public void A_hit_counts_as_from_behind_only_if_the_attacker_is_exactly_behind(int degrees, CollisionPart part)
    {
        At(1).model.ChangeFacing(0);
        _walk.Place(At(2), 10 + 3 * FixMath.Cos(degrees), 10 + 3 * FixMath.Sin(degrees));
        Assert.Equal(part, CollisionUtil.CheckCollisionPart(At(1), At(2)));
        // Role 5 stands in the same place, so there is no direction to judge by, and the result is
        // the body.
        Assert.Equal(CollisionPart.Body, CollisionUtil.CheckCollisionPart(At(1), At(5)));
    }

    [Fact]
    public void Bullets_and_dashes_do_not_hit_teammates_or_dead_roles()
    {
        List<Role> touched = [];
        // Role 3 is just touched, because 4 - 0.4 = 3.6. Role 2 is closer, but a teammate, and
        // role 4 is dead.
        Assert.True(CollisionUtil.CheckCollisionRole(At(1), F(360), At(1), touched));
        Assert.Equal([At(5), At(3)], touched);
        // The list is optional: with null, the method only tells whether there is a hit. Role 5 is
        // hit even with a radius of 0, as it stands in the same place.
        Assert.True(CollisionUtil.CheckCollisionRole(At(1), 0, At(1), null));
        Assert.False(CollisionUtil.CheckCollisionRole(At(2), 1, At(1), touched));
    }
}
