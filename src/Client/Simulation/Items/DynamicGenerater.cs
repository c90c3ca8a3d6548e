using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Spawns items and creatures according to the map's schedule. Each entry of the schedule specifies what spawns, in which logic frames, and
/// in which grid cells.
/// </summary>
public sealed class DynamicGenerater
{
    /// <summary>
    /// For each logic frame, the ids of the schedule entries that are due, in spawn order. If an entry spawns several times in the same
    /// frame, its id is repeated.
    /// </summary>
    public readonly Dictionary<int, List<int>> mapFrameIds = [];
    public readonly Dictionary<int, List<DynamicGeneraterUnit>> mapIdUnits = [];

    /// <summary>Whether each type is allowed to spawn, indexed by <see cref="DynamicItemType"/>.</summary>
    public readonly bool[] isGens = new bool[(int)DynamicItemType.Count];

    public bool IsStop { get; set; }

    public void Init()
    {
        Array.Fill(isGens, true);
        GameConfig map = GameMain.s_gameConfig;
        int last = GameLogic.s_match.GetMaxFrame();
        for (int i = 0; i < map.GetDynamicCount(); i++)
        {
            DynamicConfig_Fix entry = map.GetDynamicByIndex(i)!;
            Schedule(entry.dc, last);
            mapIdUnits[entry.dc.id] = Units(entry);
        }
    }

    public bool IsGen(DynamicItemType type) => (uint)type >= (uint)DynamicItemType.Count || isGens[(int)type];
    public void SetIsGen(DynamicItemType type, bool isGen) => isGens[(int)type] = isGen;

    /// <summary>Allows only this type to spawn from now on.</summary>
    public void SetIsGenOtherNotGen(DynamicItemType type)
    {
        Array.Fill(isGens, false);
        SetIsGen(type, true);
    }

    /// <summary>Allows all types except this one to spawn from now on.</summary>
    public void SetIsNotGenOtherGen(DynamicItemType type)
    {
        Array.Fill(isGens, true);
        SetIsGen(type, false);
    }

    private void Schedule(DynamicConfig entry, int last)
    {
        // The sum of two large frame numbers doesn't fit into an int.
        long frame = entry.genFrame;
        if (entry.genType == DynamicAreaType.Dynamic) frame += GameLogic.s_match.GetPreFrame();
        bool isEndless = entry.genTimes <= 0;
        if (!isEndless) last = GameLogic.LastFrame;
        for (int times = 0; (isEndless || times < entry.genTimes) && frame <= last; times++)
        {
            if (!mapFrameIds.TryGetValue((int)frame, out List<int>? due)) mapFrameIds.Add((int)frame, due = []);
            due.Add(entry.id);
            if (entry.genInterval > 0) frame += entry.genInterval;
            else if (isEndless) return;
        }
    }

    private static List<DynamicGeneraterUnit> Units(DynamicConfig_Fix entry)
    {
        List<DynamicGeneraterUnit> units = [];
        DynamicConfig area = entry.dc;
        if (GameMain.s_gameConfig.dynamicMetas.Get(area.genID) is not { } meta)
        {
            GameUtil.LogError($"DynamicGenerater: The map's entry {area.id} names {area.genID}, which the tables don't have.", GameUtil.CHANNEL_COMMON, true);
            return units;
        }
        for (int x = area.gridStartX; x < area.gridStartX + area.gridNumX; x += entry.gridGap)
        {
            for (int z = area.gridStartZ; z < area.gridStartZ + area.gridNumZ; z += entry.gridGap) units.Add(new(x, z, area.ruleID, meta));
        }
        return units;
    }

    public void Simulate()
    {
        if (!IsStop) simulate(GameLogic.s_logicFrame);
    }

    private void simulate(int frame)
    {
        if (!mapFrameIds.TryGetValue(frame, out List<int>? due)) return;
        foreach (int id in due)
        {
            Fix height = GameMain.s_gameConfig.GetDynamicByID(id)!.dc.genHeight / Fix.R;
            foreach (DynamicGeneraterUnit unit in mapIdUnits[id])
            {
                if (IsGen(unit.meta.type)) generate(unit, height, frame);
            }
        }
    }

    /// <summary>Tries to spawn an item or a creature, unless the maximum number of attempts has been reached.</summary>
    private static void generate(DynamicGeneraterUnit unit, Fix height, int frame)
    {
        if (unit.maxExecuteTime >= 1 && unit.executeTime >= unit.maxExecuteTime) return;
        unit.executeTime++;
        FixVec3 coord = TerrainParam.dynamicGridToFixPosition(unit.row, unit.col);
        coord.y = height;
        WorldObject? made = unit.meta.type switch
        {
            DynamicItemType.Food => GenerateFood(unit, coord),
            DynamicItemType.Tool => GenerateTool(unit, coord),
            DynamicItemType.Star => GenerateStar(unit, coord),
            DynamicItemType.Role => GenerateNeutral(unit, coord),
            _ => Refuse(unit),
        };
        if (made != null && GameLog.s_logEnable) Log(made, unit, frame);
    }

    private static Food? GenerateFood(DynamicGeneraterUnit unit, FixVec3 coord)
    {
        if (GameLogic.s_foods.Has(unit.row, unit.col) ||
            GameScene.s_gameFood.CreateFood(unit.genID, unit.row, unit.col, coord, coord.y, AreaTerrainType.Empty, false) is not { } food) return null;
        food.Init(food.category!.goParent);
        food.AddComponent(food.componentFoodBorn, true);
        return food;
    }

    private static Tool? GenerateTool(DynamicGeneraterUnit unit, FixVec3 coord)
    {
        if (GameLogic.s_tools.Has(unit.row, unit.col) ||
            GameScene.s_gameTool.CreateTool(unit.genID, coord, AreaTerrainType.Empty, unit.row, unit.col) is not { } tool) return null;
        tool.Init(tool.category!.goParent);
        return tool;
    }

    private static Star? GenerateStar(DynamicGeneraterUnit unit, FixVec3 coord)
    {
        if (GameLogic.s_match.modeType != GameModeType.Star || GameLogic.s_stars.Has(unit.row, unit.col) ||
            GameScene.s_gameStar.CreateStar(unit.genID, unit.row, unit.col, coord, coord.y, AreaTerrainType.Empty) is not { } star) return null;
        star.Init(star.category!.goParent);
        star.AddComponent(star.componentStarBorn, true);
        star.view.Try(static view => view.PlayAppear());
        return star;
    }

    /// <summary>
    /// Spawns a neutral creature in a cell. Returns null if a creature that spawned there in an earlier logic frame still exists.
    /// </summary>
    private static Neutral? GenerateNeutral(DynamicGeneraterUnit unit, FixVec3 coord)
    {
        // Don't spawn a creature if an earlier one from this cell still exists. Creatures that spawned in this same logic frame don't
        // count.
        if ((unit.lastFrame != GameLogic.s_logicFrame && HasCreature(unit)) || GameMain.s_gameRole.CreateNeutral(unit.meta.skin_id, coord) is not { } neutral) return null;
        neutral.home = unit;
        unit.lastFrame = GameLogic.s_logicFrame;
        ObjectDictionary context = neutral.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        context.SetInt(EventKey.RoleID, neutral.id);
        GameMain.s_eventManager.Send(EventMessageType.RoleGenerateComplete, context);
        return neutral;
    }

    private static bool HasCreature(DynamicGeneraterUnit unit)
    {
        foreach (Role role in GameLogic.s_roles.All())
        {
            if (role is Neutral creature && creature.home == unit) return true;
        }
        return false;
    }

    private static WorldObject? Refuse(DynamicGeneraterUnit unit)
    {
        GameUtil.LogError($"DynamicGenerater.generate: NOT support generate type: {unit.meta.type}", GameUtil.CHANNEL_COMMON, true);
        return null;
    }

    private static void Log(WorldObject made, DynamicGeneraterUnit unit, int frame)
    {
        if (!GameLog.IsLog(GameLogType.Scene_DynamicGenFood + (int)unit.meta.type)) return;
        string kind = made is Neutral ? "Neutral" : unit.meta.type.ToString();
        GameUtil.LogInfo($"DynamicGenerater.generate: {kind} id: {made.id}, {kind} name: {made.name}, Frame: {frame}, " +
            $"X: {unit.row}, Z: {unit.col}, Coord: {made.model.coord}", GameUtil.CHANNEL_SKILL, true);
    }
}

/// <summary>A grid cell in which items or creatures spawn, according to an entry of the map's spawn schedule.</summary>
/// <param name="row">The cell's index along x.</param>
/// <param name="col">The cell's index along z.</param>
public sealed class DynamicGeneraterUnit(int row, int col, int ruleID, DynamicMeta meta)
{
    public readonly int row = row, col = col, ruleID = ruleID;
    public readonly DynamicMeta meta = meta;

    /// <summary>The number of spawn attempts so far.</summary>
    public int executeTime;

    /// <summary>The maximum number of spawn attempts, or 0 if there is no limit.</summary>
    public int maxExecuteTime;

    /// <summary>The logic frame in which a creature last spawned in this cell, or -1.</summary>
    public int lastFrame = -1;

    public int genID => meta.id;
}
