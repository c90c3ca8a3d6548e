using System.Collections.Generic;
using System.Globalization;
using Game;
using QVEngine.LuaType;

/// <summary>
/// Finds bots that are stuck, and roles that respawn inside a creature. In star battles, also measures how much time bots waste: the share
/// of time that they stay in one area for no reason, and how long they carry a full star until they deliver or lose it.
/// </summary>
internal sealed class BattleAims
{
    private const int Spell = 150;
    private const int NearBy = 5;
    private static readonly Fix s_place = 9;

    /// <summary>The number of logic frames after which a bot that hasn't moved half a unit counts as stuck.</summary>
    private const int Stuck = 75;

    private sealed class Aim
    {
        public readonly Queue<FixVec3> Trail = new(Spell);
        public int StarPower, FullSince, NewFrames;

        /// <summary>The position that the bot hasn't left since a logic frame.</summary>
        public (FixVec3 Coord, int Frame) Stay;
        public bool IsAlive;
    }

    private readonly Dictionary<int, Aim> _aims = [];
    private readonly List<int> _ways = [];
    private readonly List<string> _stuck = [], _crowded = [];
    private int _idle, _alive, _seed;

    /// <summary>Call this after loading a battle, before its first logic frame.</summary>
    public void Watch(int seed)
    {
        _seed = seed;
        _aims.Clear();
        GameMain.s_eventManager.AddEventListener((int)EventMessageType.RoleDamageHP, Hurt, false);
    }

    private Aim Of(Role role) => _aims.TryGetValue(role.id, out Aim? aim) ? aim : _aims[role.id] = new();

    private void Hurt(ObjectDictionary? about)
    {
        if (about?.GetRole(EventKey.RoleID) is not { } victim) return;
        foreach (Role role in GameLogic.s_roles.All())
        {
            if (FixMath.DistanceSQDimXZ(role.model.coord, victim.model.coord) <= NearBy * NearBy) Of(role).Trail.Clear();
        }
    }

    /// <summary>Call this after every logic frame.</summary>
    public void Look()
    {
        if (!GameMain.s_gameLogic.HasPreOver()) return;
        for (int i = 0; i < GameLogic.s_roles.RoleCount; i++)
        {
            Role role = GameLogic.s_roles.GetByIndex(i)!;
            Aim aim = Of(role);
            if (role.model.Alive && !aim.IsAlive && IsInCreature(role.model)) _crowded.Add(Moment);
            if (role.model.Alive && role.IsAI()) FollowStay(aim, role.model);
            aim.IsAlive = role.model.Alive;
            if (GameLogic.s_match.mode is not StarMode) continue;
            FollowStar(aim, role.model.StarPower);
            if (role.model.Alive) FollowWay(aim, role.model.coord);
            else aim.Trail.Clear();
        }
    }

    private string Moment => $"{_seed} {GameLogic.s_logicFrame}";

    // Once the poison has almost covered the map, bots have reason to stand still.
    private static bool HasRoom => GameLogic.s_match.GetPoisionManager() is not { poison: var poison } || poison.right - poison.left > NearBy;

    private void FollowStay(Aim aim, RoleModel model)
    {
        int now = GameLogic.s_logicFrame;
        if (!aim.IsAlive || !HasRoom || FixMath.DistanceSQDimXZ(aim.Stay.Coord, model.coord) > Fix.Ratio(1, 4)) aim.Stay = (model.coord, now);
        else if (now - aim.Stay.Frame == Stuck) _stuck.Add(Moment);
    }

    private static bool IsInCreature(RoleModel model) => GameLogic.s_roles.All().Exists(other =>
        other is Neutral { model.Alive: true } && CollisionUtil.CheckCircleCollision(other.model.coord, model.coord, other.model.RealRadius, model.RealRadius));

    private void FollowStar(Aim aim, int power)
    {
        if (power == aim.StarPower) return;
        int full = RoleModel.s_StarTransValue, now = GameLogic.s_logicFrame;
        if (power >= full) aim.FullSince = now;
        else if (aim.StarPower >= full) _ways.Add(now - aim.FullSince);
        aim.StarPower = power;
        aim.Trail.Clear();
    }

    private void FollowWay(Aim aim, FixVec3 coord)
    {
        _alive++;
        if (aim.Trail.Count == Spell) aim.Trail.Dequeue();
        aim.Trail.Enqueue(coord);
        aim.NewFrames++;
        if (aim.Trail.Count < Spell || !IsOnePlace(aim.Trail)) return;
        // This trail may overlap the last one that was counted as idle, so only add the frames since then.
        _idle += System.Math.Min(aim.NewFrames, Spell);
        aim.NewFrames = 0;
    }

    private static bool IsOnePlace(Queue<FixVec3> trail)
    {
        FixVec3 low = trail.Peek(), high = low;
        foreach (FixVec3 coord in trail)
        {
            low = new(FixMath.Min(low.x, coord.x), 0, FixMath.Min(low.z, coord.z));
            high = new(FixMath.Max(high.x, coord.x), 0, FixMath.Max(high.z, coord.z));
        }
        return high.x - low.x <= s_place && high.z - low.z <= s_place;
    }

    public void Print()
    {
        Print("stuck bots", _stuck);
        Print("roles that respawned inside a creature", _crowded);
        if (_alive == 0) return;
        _ways.Sort();
        string ways = _ways.Count == 0 ? "no star was full" : string.Create(CultureInfo.InvariantCulture, $"9 of 10 full stars are home or lost within {_ways[_ways.Count * 9 / 10] / 15f:0.0} s");
        System.Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{100f * _idle / _alive:0.0} % of the time bots wander about; {ways}"));
    }

    private static void Print(string fault, List<string> moments) =>
        System.Console.WriteLine($"{moments.Count} {fault}{(moments.Count == 0 ? "" : $", with seeds and logic frames: {string.Join(", ", moments)}")}");
}
