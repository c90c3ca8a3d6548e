using System.Collections.Generic;

namespace Game;

public enum AIState { None, FindFood, FindRole }

// Additional behaviours for custom bots. The built-in bots don't use them.
public partial class AIBehaviours
{
    private const int EvadeTurn = 15;
    private const int EvadeFrames = 2;

    public int FindFoodWeight = 1;
    public int FindRoleWeight = 1;

    /// <summary>Number of logic frames for which the bot pursues a role.</summary>
    public int TrackRoleFrame = 150;

    /// <summary>
    /// Whether the bot only targets the local player. Must be false in online battles: each client has a different local player, so they
    /// would desync.
    /// </summary>
    public bool TrackPlayer;

    protected AIState ownerState;
    protected WorldObject? searchTarget;
    protected int trackFrame;

    private readonly List<Food> _foods = [];
    private readonly List<WorldObject> _found = [];

    private Fix Vision => owner.model.meta.vision;

    public void DecideWeight() => ownerState =
        MathUtil.Random(1, FindFoodWeight + FindRoleWeight, RandomType.AIBehaviours_DecideWeight, WorldObjectType.Role, owner.id) <= FindFoodWeight
            ? AIState.FindFood
            : AIState.FindRole;

    public bool FindFood()
    {
        if (ownerState != AIState.FindFood) return false;
        GameLogic.s_foods.GetFoodAround(owner, Vision, _foods);
        bool climbs = owner.HasTag(TagType.Climb);
        for (int i = _foods.Count - 1; i >= 0; i--)
        {
            if (climbs || _foods[i].model.terrainInfo.type != AreaTerrainType.HighLand) Notice(_foods[i]);
        }
        return Choose(RandomType.AIBehaviours_FindFood);
    }

    public bool FindRole()
    {
        if (ownerState != AIState.FindRole) return false;
        if (TrackPlayer)
        {
            searchTarget = GameLogic.s_roles.player;
            return true;
        }
        for (int i = GameLogic.s_roles.Count() - 1; i >= 0; i--)
        {
            Role role = GameLogic.s_roles.GetByIndex(i)!;
            if (role != owner && !role.HasEffectState(EffectStateType.EffectInvisibleState)) Notice(role);
        }
        return Choose(RandomType.AIBehaviours_FindRole);
    }

    private void Notice(WorldObject other)
    {
        if (FixMath.DistanceSQDimXZ(Here, other.model.coord) <= FixMath.Pow2(Vision)) _found.Add(other);
    }

    private bool Choose(RandomType draw)
    {
        if (_found.Count == 0) return false;
        searchTarget = _found[MathUtil.Random(0, _found.Count - 1, draw, WorldObjectType.Role, owner.id)];
        _found.Clear();
        return true;
    }

    public bool HasTarget() => searchTarget != null;
    public bool TargetIsFood() => searchTarget is Food;
    public bool TargetIsRole() => searchTarget is Role;
    public bool IfCloseToTarget() => searchTarget != null && FixMath.DistanceSQDimXZ(Here, searchTarget.model.coord) <= s_arrived;
    public bool IfFarAwayTarget() => searchTarget != null && FixMath.DistanceSQDimXZ(Here, searchTarget.model.coord) >= FixMath.Pow2(Vision);
    public bool IfArriveTrackTime() => trackFrame >= TrackRoleFrame;
    public void AddTrackFrame() => trackFrame++;
    public bool IfHpTooLow() => owner.model.hpTooLow;

    public void RemoveTarget()
    {
        owner.model.Angle = -1;
        searchTarget = null;
        trackFrame = 0;
    }

    public void DirToPosition()
    {
        if (searchTarget != null) Steer(AngleTo(searchTarget.model.coord));
    }

    public void EscapeFromPosition()
    {
        if (searchTarget != null) Steer((AngleTo(searchTarget.model.coord) + 180) % 360);
    }

    public void ChangeDir()
    {
        Steer((owner.model.Angle + EvadeTurn) % 360);
        Mind.AngleLockCounter = EvadeFrames;
    }

    /// <summary>Makes the bot stand still and use its first or second skill, chosen at random.</summary>
    public void Attack()
    {
        owner.model.Angle = -1;
        int slot = MathUtil.Random(0, 1, RandomType.AIBehaviours_Attack, WorldObjectType.Role, owner.id);
        Use((int)(slot == 1 ? EventMessageType.Skill_2_Use : EventMessageType.Skill_1_Use), owner.model.meta.skill[slot]);
    }

    /// <summary>Of the skills that aren't on cooldown, returns the one in the highest slot. Returns null if there are none.</summary>
    public SkillMeta? getAvaliableSkill()
    {
        for (int slot = owner.skills.Length - 1; slot >= 0; slot--)
        {
            if (owner.skills[slot] is { isInit: true } skill && skill.IsSkillNotInCD() && skill.meta != null) return GameMain.s_gameConfig.skillMetas.Get(skill.meta.id);
        }
        return null;
    }
}

public sealed partial class RoleAI
{
    /// <summary>Returns the next node on the bot's path, or null if the given node is the last one or not on the path.</summary>
    public MapNode? GetNextMapNode(MapNode current)
    {
        int index = wayPoints.IndexOf(current);
        return index >= 0 && index + 1 < wayPoints.Count ? wayPoints[index + 1] : null;
    }

    /// <summary>
    /// Updates the path-finding grid. If the bot has hit an obstacle, marks the squares around the bot as blocked. Otherwise, marks the
    /// bot's own square as passable.
    /// </summary>
    public void checkGrid()
    {
        if (GameLogic.s_path.Coord2Node(model.coord) is not { } node) return;
        if (model.collision is RoleCollision { IsCollision: true }) GameLogic.s_path.SetAroundBlock(node);
        else node.type = MapNodeType.Passable;
    }
}
