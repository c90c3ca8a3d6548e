using System.Collections.Generic;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

// Selects the roles in a skill's range, and the preferred target among them.
public static partial class Selector
{
    /// <summary>The squared search radius. Enemies farther away are ignored when looking for the nearest one.</summary>
    private const int Far = 9999;

    private static readonly List<string> s_self = [WorldObject.s_tagSelf], s_team = [WorldObject.s_tagSelf, WorldObject.s_tagFriend];

    /// <summary>
    /// Chooses a target among the selected roles, and deselects all others. If the caster is already locked on to a target, chooses that
    /// one. Otherwise, chooses the preferred role, and the caster locks on to it.
    /// </summary>
    /// <param name="bLocalRandom">
    /// True if only one client makes this call, for example while aiming. The call then doesn't change the simulation: the caster doesn't
    /// lock on to the role, and a random choice doesn't use the battle's random numbers.
    /// </param>
    public static void Favorite(Role triggerRole, ActionFavoriteType favorite, bool bLocalRandom)
    {
        if (triggerRole.model.GetLockTargetState() is { } locked)
        {
            Leave(Find(locked.lockTarget?.owner?.id));
            return;
        }
        Role? chosen = Prefer(triggerRole, favorite, bLocalRandom);
        Leave(chosen);
        if (chosen == null || bLocalRandom) return;
        triggerRole.model.StartLockTarget(chosen.model);
        // Set the result again, because StartLockTarget raises an event whose listeners may have selected other roles.
        Leave(chosen);
    }

    /// <summary>Removes the caster. Also removes its teammates, if it prefers an enemy.</summary>
    public static void ExcludeOwn(Role caster, ActionFavoriteType favorite) =>
        Exclude(favorite is >= ActionFavoriteType.NearestEnemy and <= ActionFavoriteType.HpLowestEnemy ? s_team : s_self, caster);

    private static void Leave(Role? role)
    {
        s_listTemp.Clear();
        if (role != null) s_listTemp.Add(role);
        switchList();
    }

    private static Role? Find(int? id)
    {
        foreach (Role role in s_listRoles)
        {
            if (role.id == id) return role;
        }
        return null;
    }

    private static Role? Prefer(Role trigger, ActionFavoriteType favorite, bool bLocalRandom)
    {
        switch (favorite)
        {
            case ActionFavoriteType.Random: return Draw(trigger, bLocalRandom);
            case ActionFavoriteType.NearestEnemy:
            case ActionFavoriteType.FarestEnemy:
            case ActionFavoriteType.HpHighestEnemy:
            case ActionFavoriteType.HpLowestEnemy: return Best(trigger, favorite);
            case ActionFavoriteType.HpLowestFriend:
            case ActionFavoriteType.NearestFriend: return null;
            default:
                GameUtil.LogError($"Selector.Favorite: Not exit Favorite type: {favorite}", GameUtil.CHANNEL_SKILL, true);
                return null;
        }
    }

    private static Role? Draw(Role trigger, bool bLocalRandom)
    {
        int last = s_listRoles.Count - 1;
        if (last < 0) return null;
#pragma warning disable RS0030 // Only while aiming, on one client.
        if (bLocalRandom) return s_listRoles[LocalRandom.Range(0, last)];
#pragma warning restore RS0030
        return s_listRoles[MathUtil.Random(0, last, RandomType.Skill_ActionFavorite_Random, WorldObjectType.Role, trigger.id)];
    }

    /// <summary>Returns the preferred role. If several are equally good, returns the last of them in the list.</summary>
    private static Role? Best(Role trigger, ActionFavoriteType favorite)
    {
        Role? best = null;
        Fix distance = favorite == ActionFavoriteType.NearestEnemy ? Far : 0;
        int hp = favorite == ActionFavoriteType.HpLowestEnemy ? int.MaxValue : 0;
        for (int i = s_listRoles.Count - 1; i >= 0; i--)
        {
            Role role = s_listRoles[i];
            Fix d = FixMath.DistanceSQDimXZ(trigger.model.coord, role.model.coord);
            bool better = favorite switch
            {
                ActionFavoriteType.NearestEnemy => d < distance,
                ActionFavoriteType.FarestEnemy => d > distance,
                ActionFavoriteType.HpHighestEnemy => role.model.Hp > hp,
                _ => role.model.Hp < hp,
            };
            if (better) (best, distance, hp) = (role, d, role.model.Hp);
        }
        return best;
    }

    /// <summary>Selects the living roles that are in at least one range of a melee attack. Each role is selected only once.</summary>
    public static void MeleeSelector(FixVec3 coord, FixVec3 face, ProjectileMeta meta, ObjectDictionary cxt, List<Role> retTargets, Role? triggerRoleToDraw)
    {
        retTargets.Clear();
        foreach (RangeMeta range in meta.ranges)
        {
            // A range with a negative dir reverses the direction for itself and all later ranges. The next such range reverses it again.
            if (range.dir < 0) face = -face;
            Source(GameLogic.s_roles.All(), true);
            if (range.type == RangeType.Rect)
            {
                Rect(coord, face, range.width, range.height, range.offset);
            }
            else if (range.type == RangeType.Fan)
            {
                MaxRange(coord, ConfigMetaUtil.Range_Range(range, cxt));
                Angle(coord, face, range.dir / 2);
            }
            foreach (Role role in s_listRoles)
            {
                if (!retTargets.Contains(role)) retTargets.Add(role);
            }
        }
    }

    /// <summary>Selects the living roles that a bullet's explosion hits. An explosion without a radius hits all roles.</summary>
    public static void RangeSelector(FixVec3 coord, BulletMeta bm, ObjectDictionary cxt, List<Role> retTargets)
    {
        Source(GameLogic.s_roles.All(), true);
        Fix radius = ConfigMetaUtil.Bullet_SplashRadius(bm, cxt);
        if (radius != Fix.None) MaxRange(coord, radius);
        GetSelectedTo(retTargets);
    }
}
