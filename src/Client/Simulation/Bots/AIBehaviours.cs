using QVEngine.LuaType;

namespace Game;

/// <summary>What a bot can perceive and do. <see cref="AIBrain"/> makes the decisions. All distances ignore height.</summary>
public partial class AIBehaviours(Role owner)
{
    private const int Sight = 5;
    private const int Reach = 2;
    private const int PastTarget = 7;
    private const int FleeDistance = 4;
    private const int LeftBehind = 6;
    private const int LongInGrass = 30;

    /// <summary>If the area without poison is narrower than this, bots don't mind standing in the poison.</summary>
    private const int EnoughRoom = 4;

    /// <summary>
    /// The maximum number of random positions that a bot tries when it looks for one that is neither in water nor closer to the enemy from
    /// which it has fled. If it finds none, it heads for the last one.
    /// </summary>
    private const int MaxDraws = 50;

    private static readonly Fix s_FixDis = 5;

    // Squared distance at which a position counts as reached. If it were larger, bots could stop beside a star without picking it up.
    private static readonly Fix s_arrived = Fix.Ratio(1, 4);

    // The radius of a typical bullet.
    private static readonly Fix s_bullet = Fix.Ratio(1, 5);

    // The squared distance from which a bot steps aside for another role.
    private static readonly Fix s_aside = Fix.Ratio(9, 4);

    // Bots don't flee to positions that are closer than this to the poison, because it would soon reach them there.
    private static readonly Fix s_poisonMargin = Fix.Ratio(1, 2);

    // How far a role must be to one side of the bot's way, as a sine, before the bot passes it on its less usual side.
    private static readonly Fix s_sameSide = Fix.Ratio(-1, 2);

    public readonly Role owner = owner;

    protected RoleAI Mind => (RoleAI)owner.model.ai!;

    private static FixVec3 MapCentre => new(TerrainParam.s_gridLenXFix / 2, 0, TerrainParam.s_gridLenZFix / 2);

    protected bool IsInPoison => IsPoisoned(Here);
    protected bool CanLeavePoison => IsInPoison && GameLogic.s_match.GetPoisionManager() is { poison: var poison } && poison.right - poison.left > EnoughRoom;

    private FixVec3 Here => owner.model.coord;
    private bool IsOnLedge => owner.model.HasState(StateType.HighLand);

    public bool GetEnemyAround()
    {
        if (Mind.IsTestAI)
        {
            Mind.EnemyAround.Clear();
            if (GameLogic.s_roles.player is { } player) Mind.EnemyAround.Add(player);
            return true;
        }
        SelectVisibleEnemies();
        Selector.MaxRange(Here, Sight);
        Selector.GetSelectedTo(Mind.EnemyAround);
        return Mind.EnemyAround.Count > 0;
    }

    private void SelectVisibleEnemies()
    {
        Selector.Source(GameLogic.s_roles.All(), true);
        Selector.Enemy(owner.model.TeamID);
        Selector.NotInGrass(LongInGrass);
        Selector.Visiable();
    }

    /// <summary>
    /// Decides whether to attack the first nearby enemy or to flee from it. The bot attacks if it is at least as strong as all nearby
    /// enemies together. Creatures count half, because they are easier to beat.
    /// </summary>
    public void EvaluateAbility()
    {
        Fix own = Mind.GetBattleAbility() * Resolve(), others = 0;
        foreach (Role enemy in Mind.EnemyAround) others += enemy.model.GetHpBattleAbility() / (enemy.IsNeutral() ? 2 : 1);
        Role? first = others == 0 ? null : Mind.EnemyAround[0];
        Mind.AttackTarget = own >= others ? first : null;
        Mind.EscapeTarget = own >= others ? null : first;
    }

    // Returns a factor that makes the bot stick to its last decision. Otherwise, its random estimate would make it run back and forth.
    private Fix Resolve()
    {
        if (Mind.AttackTarget is { } prey && Mind.EnemyAround.Contains(prey)) return Fix.Ratio(11, 10);
        return Mind.EscapeTarget is { } pursuer && Mind.EnemyAround.Contains(pursuer) ? Fix.Ratio(9, 10) : 1;
    }

    public bool HasCollectionTask() => GameLogic.s_match.modeType == GameModeType.Star;

    /// <summary>
    /// Sends the bot to its base if it has enough star power to deliver a star, otherwise to the first suitable star. Returns false if
    /// there is no target.
    /// </summary>
    public bool SetCollectionTargetCoord()
    {
        if (!HasCollectionTask()) return false;
        if (owner.model.EnableStarSkill) return SetCoord2Home();
        foreach (Star star in GameLogic.s_stars.All())
        {
            FixVec3 place = star.model.coord;
            if (!IsWithinReach(place) || IsGuarded(place) || IsTaken(place)) continue;
            GoTo(place);
            return true;
        }
        // The loop above skips stars near the enemy that the bot is fleeing from. Forget this enemy once it is dead or far away, so that
        // these stars are considered again.
        if (!HasEscapeTarget()) Mind.EscapeTarget = null;
        return false;
    }

    private bool IsWithinReach(FixVec3 place)
    {
        AreaTerrainType here = owner.model.terrainInfo.type, there = GameLogic.s_collision.GetPosTerrain(place.x, place.z, true).type;
        return there != AreaTerrainType.Water && (there != AreaTerrainType.HighLand || there == here);
    }

    // Returns whether the enemy from which the bot has fled is closer to a position than the bot is. Heading there would make the bot turn
    // back again and again.
    private bool IsGuarded(FixVec3 place) =>
        Mind.EscapeTarget is { IsInBattle: true, model.Alive: true } enemy && FixMath.DistanceSQDimXZ(enemy.model.coord, place) < FixMath.DistanceSQDimXZ(Here, place);

    // Returns whether another bot of the team is already heading for the star at this position. If several bots ran to the same star, they
    // would get in each other's way.
    private bool IsTaken(FixVec3 place)
    {
        foreach (Role role in GameLogic.s_roles.All())
        {
            if (role != owner && role.model is { Alive: true, ai: { } mind } && role.model.TeamID == owner.model.TeamID && mind.targetCoord == place) return true;
        }
        return false;
    }

    private FixVec3? Home
    {
        get
        {
            foreach (VictoryConfig_Fix home in GameMain.s_gameConfig.listVictories)
            {
                if (home.vc.teamID == owner.model.TeamID) return new(home.x, 0, home.z);
            }
            return null;
        }
    }

    protected bool SetCoord2Home()
    {
        if (Home is not { } home) return false;
        GoTo(home);
        return true;
    }

    /// <summary>Returns whether the bot can deliver a star at its base, and the base is closer than the enemy that the bot attacks.</summary>
    protected bool IsAlmostHome() => owner.model.EnableStarSkill && Home is { } home
        && FixMath.DistanceSQDimXZ(Here, home) < FixMath.DistanceSQDimXZ(Here, Mind.AttackTarget!.model.coord);

    /// <summary>Returns whether the bot has a living enemy to attack.</summary>
    public bool HasAttackTarget() => Mind.AttackTarget is { IsInBattle: true, model.Alive: true } target && target.model.TeamID != owner.model.TeamID;

    public bool IfAttackTargetInRange() => FixMath.DistanceSQDimXZ(Here, Mind.AttackTarget!.model.coord) <= FixMath.Pow2(Sight);

    /// <summary>
    /// Makes the bot run to the enemy that it attacks. If the way is clear, the bot runs on past the enemy instead of stopping there, unless
    /// it would fall off a ledge.
    /// </summary>
    public void SetCoord2AttackTarget()
    {
        if (Mind.AttackTarget is not { model.coord: var place }) return;
        GoTo(place);
        if (Mind.targetCoord != place || Mind.wayPoints.Count > 0 || IsOnLedge) return;
        Mind.targetCoord = Here + (place - Here).Normalize() * PastTarget;
    }

    /// <summary>Uses all skills that are ready, unless an obstacle is in the way. Returns false if the bot has no enemy to attack.</summary>
    public bool AttackTarget()
    {
        if (Mind.AttackTarget is not { model.coord: var place }) return false;
        if (CanShootAt(place)) UseSkills(owner.skills.Length);
        return true;
    }

    /// <summary>Uses a skill if the enemy from which the bot flees is close enough to hit it.</summary>
    protected void DefendItself()
    {
        FixVec3 enemy = Mind.EscapeTarget!.model.coord;
        bool isClose = FixMath.DistanceSQDimXZ(Here, enemy) < FixMath.Pow2(Reach);
        if (isClose && !CanLeavePoison && !owner.model.EnableStarSkill && CanShootAt(enemy)) UseSkills(1);
    }

    // A bot on a ledge stands on an obstacle, but shoots over it.
    private bool CanShootAt(FixVec3 place) => IsOnLedge || GameLogic.s_collision.IsClear(Here, place, s_bullet);

    // Uses skills that are ready, starting with the highest slot.
    private void UseSkills(int most)
    {
        for (int slot = owner.skills.Length - 1; slot >= 0 && most > 0; slot--)
        {
            if (owner.skills[slot] is not { isInit: true } skill || !skill.IsSkillNotInCD() || skill.meta == null) continue;
            // GetEventID returns 0 for the fifth slot, which bots can't use.
            int use = skill.GetEventID();
            if (use <= 0) continue;
            Use(use, skill.meta.id);
            most--;
        }
    }

    private void Use(int use, int skillID)
    {
        ObjectDictionary cxt = owner.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        cxt.SetInt(EventKey.RoleID, owner.id);
        cxt.SetInt(EventKey.SkillID, skillID);
        GameMain.s_eventManager.Send(use, cxt);
    }

    /// <summary>Returns whether the bot needs to keep fleeing: its enemy is alive and still close.</summary>
    public bool HasEscapeTarget() =>
        Mind.EscapeTarget is { IsInBattle: true, model.Alive: true } target && FixMath.DistanceSQDimXZ(Here, target.model.coord) <= FixMath.Pow2(LeftBehind);

    /// <summary>
    /// Makes the bot run away from its enemy, or aside if the map border or the poison is in the way. Returns false if the bot is cornered.
    /// </summary>
    public bool SetCoord2EscapeTarget()
    {
        if (Mind.EscapeTarget is not { model.coord: var enemy }) return false;
        FixVec3 away = -(enemy - Here).Normalize() * FleeDistance;
        FixVec3 side = new(-away.z, 0, away.x);
        if (side.Dot(MapCentre - Here) < 0) side = -side;
        return FleeTo(Here + away) || FleeTo(Here + side) || FleeTo(Here - side);
    }

    private bool FleeTo(FixVec3 place)
    {
        if (!CollisionUtil.CheckBorder(place, out _, out _) || IsPoisoned(place + (place - MapCentre).Normalize() * s_poisonMargin)) return false;
        Mind.targetCoord = place;
        FindWay();
        foreach (MapNode square in Mind.wayPoints)
        {
            if (IsPoisoned(PlaceOf(square))) return false;
        }
        return true;
    }

    public bool IfNothingToDo() => Mind.targetCoord == FixVec3.None;

    /// <summary>
    /// Sends the bot to the nearest enemy if it is healthy, restless and has nothing to collect, and to a random position nearby otherwise.
    /// </summary>
    public void SetRandomTargetCoord()
    {
        bool isHunting = Mind.IsRestless && !HasCollectionTask() && owner.model.Hp > owner.model.MaxHP / 2;
        if (isHunting && FindNearestEnemy() is { model.coord: var enemy }) GoTo(enemy);
        else Wander();
    }

    protected void Wander()
    {
        FixVec3 place;
        int draws = 0;
        do place = MathUtil.NearLegal(Here, s_FixDis, owner.id);
        while (++draws < MaxDraws && (IsGuarded(place) || GameLogic.s_collision.GetPosTerrain(place.x, place.z, false).type == AreaTerrainType.Water));
        GoTo(place);
    }

    private Role? FindNearestEnemy()
    {
        SelectVisibleEnemies();
        Role? nearest = null;
        foreach (Role enemy in Selector.GetSelectedRaw())
        {
            FixVec3 place = enemy.model.coord;
            if (enemy.IsNeutral() || !IsWithinReach(place) || IsPoisoned(place)) continue;
            if (nearest == null || FixMath.DistanceSQDimXZ(Here, place) < FixMath.DistanceSQDimXZ(Here, nearest.model.coord)) nearest = enemy;
        }
        return nearest;
    }

    /// <summary>Sends the bot to the centre of the map if the poison has reached it or its target position.</summary>
    public void LeavePoison()
    {
        if (!IfNothingToDo()) GoTo(Mind.targetCoord);
    }

    private void GoTo(FixVec3 place)
    {
        // If the bot or its target is in the poison zone, run to the centre of the map, which the poison reaches last.
        if (IsPoisoned(Here) || IsPoisoned(place)) place = MapCentre;
        if (place == Mind.targetCoord) return;
        Mind.targetCoord = place;
        FindWay();
    }

    private static bool IsPoisoned(FixVec3 place) => GameLogic.s_match.GetPoisionManager()?.CheckPoison(place) == true;

    /// <summary>Finds a path around obstacles. Returns false if none is needed, or if the bot can't reach its target position.</summary>
    protected bool FindWay() =>
        GameLogic.s_path.FindWay(Here, Mind.targetCoord, GameLogic.s_collision.GetRadiusLv(owner.model.RealRadius), Mind.wayPoints) && Mind.wayPoints.Count > 0;

    public void DirToTargetPosition()
    {
        if (!IfNothingToDo() && Mind.AngleLockCounter <= 0 && !ToSomePosition()) Steer((AngleTo(Mind.targetCoord) + StepAside() + 360) % 360);
    }

    /// <summary>
    /// Returns the angle by which the bot turns to pass beside a role in its way. Otherwise, bots would fight inside each other, and players
    /// couldn't tell them apart.
    /// </summary>
    private int StepAside()
    {
        FixVec3 way = (Mind.targetCoord - Here).Normalize(), nearest = FixVec3.None;
        Fix least = FixMath.Min(s_aside, FixMath.DistanceSQDimXZ(Here, Mind.targetCoord));
        foreach (Role role in GameLogic.s_roles.All())
        {
            FixVec3 other = role.model.coord - Here;
            Fix distance = FixMath.DistanceSQDimXZ(Here, role.model.coord);
            if (role != owner && role.model.Alive && distance < least && other.Dot(way) > 0) (nearest, least) = (other, distance);
        }
        if (nearest == FixVec3.None) return 0;
        nearest = nearest.Normalize();
        // The angle increases the closer the role is, and the more directly it is ahead. Otherwise, the bot would zigzag.
        int turn = ((1 - least / s_aside) * nearest.Dot(way) * 90).toInt();
        // Passes on the same side unless the role is clearly there, so that two bots don't step to the same side again and again.
        return way.x * nearest.z - way.z * nearest.x > s_sameSide ? -turn : turn;
    }

    /// <summary>Steers the bot to the next turning point of its path. Returns false if there are no turning points left.</summary>
    public bool ToSomePosition()
    {
        // Paths lead around ledges, but a bot that has climbed one can run straight to a target on it.
        if (IsOnLedge && GameLogic.s_collision.GetPosTerrain(Mind.targetCoord.x, Mind.targetCoord.z, true).type == AreaTerrainType.HighLand) return false;
        // The bot has reached a turning point when another step wouldn't take it closer. If it turned earlier, it would cut the corner and get
        // stuck, for example at the river bank beside a bridge.
        Fix reached = FixMath.DistanceSQDimXZ(owner.model.velocity / 2, FixVec3.Zero);
        while (Mind.wayPoints.Count > 0)
        {
            FixVec3 turn = PlaceOf(Mind.wayPoints[0]);
            if (FixMath.DistanceSQDimXZ(Here, turn) > reached)
            {
                Steer(AngleTo(turn));
                return true;
            }
            Mind.wayPoints.RemoveAt(0);
        }
        return false;
    }

    private static FixVec3 PlaceOf(MapNode square) => new(CollisionManager.CentreOfMapSquare(square.x), 0, CollisionManager.CentreOfMapSquare(square.z));

    private int AngleTo(FixVec3 place) => MathUtil.FixVector3toAngle(place - Here);

    private void Steer(int angle)
    {
        ObjectDictionary cxt = owner.GetMsgContext(RoleMsgContextType.RoleCommon, false);
        cxt.SetInt(EventKey.RoleID, owner.id);
        cxt.SetInt(EventKey.RoleAngle, angle);
        GameMain.s_eventManager.Send((int)EventMessageType.RoleMoveDirChanged, cxt);
    }

    /// <summary>Returns whether the bot has reached its target position, or the map border if the target is outside the map.</summary>
    public bool IfCloseToTargetPosition()
    {
        if (IfNothingToDo()) return false;
        CollisionUtil.CheckBorder(Mind.targetCoord, out Fix x, out Fix z);
        return FixMath.DistanceSQDimXZ(Here, new(x, 0, z)) <= s_arrived;
    }

    public void StopMove()
    {
        Mind.targetCoord = FixVec3.None;
        Mind.wayPoints.Clear();
        owner.model.Angle = -1;
    }

    public bool IfCollision() => owner.model.collision is { IsCollision: true, IsFree: false };
}
