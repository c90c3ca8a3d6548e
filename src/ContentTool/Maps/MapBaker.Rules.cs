using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

// Rejects maps on which a battle wouldn't work.
public sealed partial class MapBaker
{
    private const int Players = 6;

    // On larger maps, squared distances wouldn't fit into the simulation's fixed-point numbers.
    private const int MaxSize = 128 * Unit;

    // How far roles jump when they leave water or a hole, in hundredths of a unit.
    private static readonly int s_jumpOutOfWater = Hundredths(LogicConst.g_jumpRaw), s_jumpOutOfHole = Hundredths(LogicConst.g_holeRaw);

    // Roles are at (1, 1) until they get a spawn point, and are moved to (12, 3) if they get stuck while they grow.
    private static readonly (Fix X, Fix Z)[] s_fallbackPositions = [(1, 1), (12, 3)];

    private RoleMeta? LargestRole => _tables.roleMetas.All().MaxBy(static role => role.radius.Raw);

    /// <summary>The largest radius of any role.</summary>
    private Fix RoleRadius => LargestRole?.radius ?? Fix.Ratio(1, 2);

    /// <summary>
    /// The end of messages about too little space. If a role is larger than those of the game, the map may be correct, and the role too
    /// large for it.
    /// </summary>
    private string SpaceHint => LargestRole is { } role && Hundredths(role.radius) > 40 ? $". This depends on the largest role, {role.name}: its radius is {Hundredths(role.radius)}" : "";

    private void CheckSize(MapRow size)
    {
        bool Fits(int length) => length > 0 && length <= MaxSize && length % Asset.gridCell == 0;
        if (!Fits(_map.Width) || !Fits(_map.Depth)) throw size.Error("width and depth must be even numbers of units, at most 128");
    }

    private void CheckRules(MapRow size, List<MatchMeta> matches)
    {
        int radius = Hundredths(RoleRadius);
        CheckEach(_rows.Keys, thing =>
        {
            if (!_map.Contains(AreaOf(thing))) throw _rows[thing].Error("reaches outside the map");
        });
        CheckEach(Grounds(AreaTerrainType.Water), water =>
        {
            if (!AreaOf(water).IsWhole) throw NotWhole(_rows[water]);
            if (Asset.listCollideConfigs.Find(thing => AreaOf(thing).Overlaps(AreaOf(water))) is { } inside) throw _rows[inside].Error("can't be in the water");
            NeedRoom(water, s_jumpOutOfWater + 2 * radius, Asset.listCollideConfigs, "because roles that come out land there");
        });
        CheckEach(Asset.listGrassConfigs, grass => NeedRoom(grass, radius, Grounds(AreaTerrainType.Bridge), "because roles that touch a bridge can't hide"));
        CheckEach(Ledges, ledge => NeedRoomAllRound(ledge, 2 * radius, Asset.listCollideConfigs.Concat(Grounds(AreaTerrainType.Water)), "because roles that jump down land there"));
        CheckEach(Asset.listHoleConfigs, hole => CheckHole(hole, radius));
        CheckEach(Asset.listDiveConfigs, dive => CheckDive(dive, radius));
        CheckEach(Asset.listClimbConfigs.Where(climb => climb.climbAreaType == ClimbAreaType.Fall), NeedFree);
        CheckEach(Asset.listVictoryConfigs, CheckHome);
        CheckEach(Asset.listRoleGeneraterConfigs, NeedFree);
        foreach ((Fix x, Fix z) in s_fallbackPositions) Try(size, () => NeedFree(size, x, z));
        Try(size, () => CheckTeams(size));
        foreach (MatchMeta match in matches) Try(size, () => CheckMatch(size, match));
        if (_wrong.Count == 0) CheckPaths();
    }

    private void CheckEach<T>(IEnumerable<T> things, Action<T> check) where T : BaseConfig
    {
        foreach (T thing in things) Try(_rows[thing], () => check(thing));
    }

    private void Try(MapRow row, Action check) => Try(row.Line, check);

    /// <summary>
    /// Creates the error for water whose edges aren't all at whole units. Either the water's own line in the map file causes this, or a
    /// bridge that divides the water.
    /// </summary>
    private ContentException NotWhole(MapRow row)
    {
        Area water = row.Corners();
        if (!water.IsWhole) return row.Error("its edges must be at whole units");
        CollideConfig bridge = Grounds(AreaTerrainType.Bridge).First(bridge => AreaOf(bridge).Overlaps(water) && !AreaOf(bridge).Within(water).IsWhole);
        Area over = AreaOf(bridge);
        bool crossesX = over.X1 <= water.X1 && over.X2 >= water.X2, crossesZ = over.Z1 <= water.Z1 && over.Z2 >= water.Z2;
        if (!crossesX && !crossesZ) return _rows[bridge].Error($"only reaches from {Text(over.X1, over.Z1)} to {Text(over.X2, over.Z2)}, not from bank to bank: move it, or stretch it with \"size\"");
        string remedy = (crossesZ ? over.Width : over.Depth) % Unit == 0 ? $"move it by {Text(int.Abs(crossesZ ? over.X1 : over.Z1) % Unit)}" : "change its width with \"size\"";
        return _rows[bridge].Error($"the sides next to the water must be at whole units: {remedy}");
    }

    private void CheckHole(CollideConfig hole, int radius)
    {
        List<CollideConfig> holes = Asset.listHoleConfigs;
        if (holes.Count == 1) throw _rows[hole].Error("needs another hole to lead to");
        NeedRoomAllRound(hole, s_jumpOutOfHole + radius, Asset.listCollideConfigs.Concat(Grounds(AreaTerrainType.Water)).Concat(holes), "because roles that come out land there");
    }

    /// <summary>
    /// Checks that roles can reach a dive area before they touch the water, and that all dives end in water. Roles can start anywhere in the
    /// area and always dive in the same direction, up to a fixed coordinate. So the possible end points form a line.
    /// </summary>
    private void CheckDive(DiveConfig dive, int radius)
    {
        NeedRoom(dive, radius + 1, Grounds(AreaTerrainType.Water), "because roles must reach it before they touch the water");
        bool alongX = dive.diveCoordType == DiveCoordType.Horizontal;
        Area end = alongX ? AreaOf(dive) with { X1 = dive.coordValue, X2 = dive.coordValue } : AreaOf(dive) with { Z1 = dive.coordValue, Z2 = dive.coordValue };
        if (end.Without(Grounds(AreaTerrainType.Water).Select(AreaOf)).Any())
            throw _rows[dive].Error($"must end in water, but there is land between {Text(end.X1, end.Z1)} and {Text(end.X2, end.Z2)}");
    }

    private void CheckHome(VictoryConfig home)
    {
        NeedFree(home);
        foreach (VictoryConfig other in Asset.listVictoryConfigs.Where(other => other.teamID != home.teamID))
        {
            long x = home.centerX - other.centerX, z = home.centerZ - other.centerZ, apart = home.sphere_Radius + other.sphere_Radius;
            if (x * x + z * z < apart * apart) throw _rows[home].Error($"overlaps {Name(other)}, which belongs to the other team: make them smaller, or move them apart");
        }
    }

    private void CheckTeams(MapRow size)
    {
        List<RoleGeneraterConfig> spawns = Asset.listRoleGeneraterConfigs;
        if (spawns.Count < Players) throw size.Error($"a map needs {Players} spawn points (\"spawn\"), even for matches with fewer roles, but has {spawns.Count}");
        if (Asset.listVictoryConfigs.Count == 0) return;
        for (int team = 0; team < 2; team++)
        {
            if (!Asset.listVictoryConfigs.Exists(victory => victory.teamID == team)) throw size.Error($"team {team} needs a \"victory\", where it delivers its stars");
            if (spawns.Count(spawn => spawn.teamID == team) < Players / 2) throw size.Error($"team {team} needs {Players / 2} spawn points (\"spawn\")");
        }
    }

    private void CheckMatch(MapRow size, MatchMeta match)
    {
        if (match.mode_type == (int)GameModeType.Star && Asset.listVictoryConfigs.Count == 0)
            throw size.Error($"the match \"{match.name}\" needs a \"victory\" for each team, where it delivers its stars");
        if (match.mode_type == (int)GameModeType.Jedi && !_hasPoison)
            throw size.Error($"the match \"{match.name}\" needs \"poison\", which drives the roles together");
    }

    /// <summary>
    /// Checks that the narrowest role can get from each spawn point to at least half of all spawn points. Roles can cross water and ledges,
    /// destroy crates, and use holes and climbs.
    /// </summary>
    private void CheckPaths()
    {
        // Only consider roles with skills, because creatures don't start at spawn points.
        int radius = _tables.roleMetas.All().Where(role => role.skill.Count > 0).Select(role => Hundredths(role.radius)).DefaultIfEmpty(Hundredths(RoleRadius)).Min();
        WalkableSpace space = new(_map, radius, [.. Solids.Where(solid => solid.ruinTimes == 0)]);
        CheckEach(Asset.listRoleGeneraterConfigs, from =>
        {
            HashSet<int> reached = [];
            Reach(from);
            for (int before = 0; before < reached.Count;)
            {
                before = reached.Count;
                if (Asset.listHoleConfigs.Exists(IsReached)) Asset.listHoleConfigs.ForEach(Reach);
                foreach (ClimbConfig climb in Asset.listClimbConfigs.Where(climb => climb.climbAreaType == ClimbAreaType.Climb && IsReached(climb)))
                    Reach(Asset.listClimbConfigs.Find(target => target.id == climb.climbTargetID)!);
            }
            // Paths to half of the spawn points are enough. If all were required, a single walled-in spawn point would cause an error for
            // all the others, too.
            if (Asset.listRoleGeneraterConfigs.Count(IsReached) * 2 < Asset.listRoleGeneraterConfigs.Count)
                throw _rows[from].Error($"is walled in: leave a path to the other spawn points that is wider than {Text(2 * radius)} units, or a way through crates, a climb or a hole");

            bool IsReached(BaseConfig thing) => space.SpacesIn(PlaceOf(thing)).Any(reached.Contains);
            void Reach(BaseConfig thing) => reached.UnionWith(space.SpacesIn(PlaceOf(thing)));
        });

        // Roles can climb as soon as they touch the area. All other places must be reached with the role's centre.
        Area PlaceOf(BaseConfig thing) => thing is ClimbConfig { climbAreaType: ClimbAreaType.Climb } ? AreaOf(thing).Grown(radius) : Area.Around(thing.centerX, thing.centerZ, 1, 1);
    }

    private void NeedRoomAllRound(BaseConfig thing, int room, IEnumerable<BaseConfig> others, string why)
    {
        if (!_map.Contains(AreaOf(thing).Grown(room))) throw _rows[thing].Error($"needs {Text(room)} units of free space around it, {why}: the map border is in the way{SpaceHint}");
        NeedRoom(thing, room, others, why);
    }

    private void NeedRoom(BaseConfig thing, int room, IEnumerable<BaseConfig> others, string why)
    {
        Area around = AreaOf(thing).Grown(room);
        if (others.FirstOrDefault(other => other != thing && AreaOf(other).Overlaps(around)) is { } near)
            throw _rows[thing].Error($"needs {Text(room)} units of free space around it, {why}: {Name(near)} is in the way{SpaceHint}");
    }

    private void NeedFree(BaseConfig thing) => NeedFree(_rows[thing], Fix.Ratio(thing.centerX, Fix.IR), Fix.Ratio(thing.centerZ, Fix.IR));

    private void NeedFree(MapRow row, Fix x, Fix z)
    {
        if (InTheWay(x, z, RoleRadius) is { } inTheWay) throw row.Error($"{Text(Hundredths(x), Hundredths(z))} must be free for a role, but {inTheWay} is in the way{SpaceHint}");
    }

    /// <summary>
    /// Returns the name of an obstacle that overlaps a circle, or null. For water and holes, only the circle's centre counts.
    /// </summary>
    private string? InTheWay(Fix x, Fix z, Fix radius)
    {
        // Check the map border first, because the other checks overflow for positions far outside the map.
        if (!IsOnMap(x, z, radius)) return "the map border";
        CollideConfig? there = Asset.listCollideConfigs.Find(thing => Reaches(thing, x, z, radius))
            ?? Grounds(AreaTerrainType.Water).Concat(Asset.listHoleConfigs).FirstOrDefault(area => Reaches(area, x, z, 0));
        return there == null ? null : Name(there);
    }

    private string Name(BaseConfig thing) => $"the {_rows[thing].Kind} at {Text(thing.centerX, thing.centerZ)}";

    private static string Text(params ReadOnlySpan<int> hundredths)
    {
        string[] units = new string[hundredths.Length];
        for (int i = 0; i < units.Length; i++) units[i] = FormattableString.Invariant($"{hundredths[i] / 100m:0.##}");
        return string.Join(' ', units);
    }
}
