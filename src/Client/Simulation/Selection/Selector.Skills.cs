using System.Collections.Generic;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

// Selects the roles in a skill's range, and the preferred target among them.
public static partial class Selector
{
    /// <summary>The squared distance beyond which no role counts as the nearest.</summary>
    private const int Far = 9999;

    /// <summary>
    /// Keeps at most one role: the one that the caster is locked on to, or else the preferred one, to which the caster then locks on.
    /// </summary>
    /// <param name="bLocalRandom">
    /// For local displays such as aiming: must not affect the simulation, so it uses no random number of the battle and doesn't lock on.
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
        // Set the result last: locking on raises an event, whose listeners may have used the selector, too.
        Leave(chosen);
    }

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
        return s_listRoles[bLocalRandom
            ? LocalRandom.Range(0, last)
            : MathUtil.Random(0, last, RandomType.Skill_ActionFavorite_Random, WorldObjectType.Role, trigger.id)];
    }

    /// <summary>Returns the preferred role. Among equal ones, the last in the list wins.</summary>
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

    /// <summary>Selects the living roles in any of a melee attack's ranges, without duplicates.</summary>
    public static void MeleeSelector(FixVec3 coord, FixVec3 face, ProjectileMeta meta, ObjectDictionary cxt, List<Role> retTargets, Role? triggerRoleToDraw)
    {
        retTargets.Clear();
        foreach (RangeMeta range in meta.ranges)
        {
            // This also reverses the direction of all following ranges.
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

    /// <summary>Selects the living roles within an explosion's radius, or all of them if it has none.</summary>
    public static void RangeSelector(FixVec3 coord, BulletMeta bm, ObjectDictionary cxt, List<Role> retTargets)
    {
        Source(GameLogic.s_roles.All(), true);
        Fix radius = ConfigMetaUtil.Bullet_SplashRadius(bm, cxt);
        if (radius != Fix.None) MaxRange(coord, radius);
        GetSelectedTo(retTargets);
    }
}
