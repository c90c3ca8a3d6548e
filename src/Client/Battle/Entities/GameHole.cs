/*
 * Registers the scene's hole kinds with a pool and opens holes from it. LoadRes comes first: it
 * names each prefab for loading and fills the pool's categories. Init then prepares the pool and
 * asks CreateHole for a hole at each configured position. Both LoadRes and CreateHole look kinds
 * up in holeMetas, so that table must be filled before. CreateHole adds each hole to the static
 * GameLogic.s_holes, which Destroy empties.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Makes the holes of the battle.</summary>
public sealed class GameHole
{
    public readonly HolePool holePool = new();

    /// <summary>Names the files of all kinds that the scene has.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        foreach (HoleItemConfig item in GameMain.s_gameConfig.sceneConfig.holeConfig.listHoleItems)
        {
            if (GameMain.s_gameConfig.holeMetas.Get(item.cfg_id) is not { } meta)
            {
                GameUtil.LogError($"GameHole.LoadRes: Can not find hole cfg id: {item.cfg_id} from meta datas !", GameUtil.CHANNEL_COMMON, true);
                return;
            }
            GameMain.AddRes(mapNames, meta.prefab_model);
            // The key is the name that CreateHole later asks the pool for; a second item with the
            // same name replaces the first.
            holePool.mapHoleCategory[meta.name] = new()
            {
                item = item,
                meta = meta,
                initCount = 3,
                goParent = Battle.Current.hasViews ? new SceneObject(meta.name) : null,
            };
        }
    }

    /// <summary>Opens the holes of the map.</summary>
    public void Init()
    {
        initHolePool();
        foreach (CollideConfig_Fix hole in GameMain.s_gameConfig.listHoles) CreateHole(hole.cc.id_obj, new(hole.x, hole.heightY, hole.z), -1);
    }

    public void initHolePool() => holePool.Init();
    public Hole? GetHoleFromPool(string name) => holePool.GetHole(name);
    public void RecoveryHoleToPool(Hole hole) => holePool.Recovery(hole);

    /// <param name="life">The frames until it closes; -1: it never does.</param>
    public Hole? CreateHole(int metaID, FixVec3 coord, int life)
    {
        if (GameMain.s_gameConfig.holeMetas.Get(metaID) is not { } meta)
        {
            GameUtil.LogError($"GameHole.CreateHole: Can not find hole meta id: {metaID} from meta datas !", GameUtil.CHANNEL_COMMON, true);
            return null;
        }
        if (GetHoleFromPool(meta.name) is not { } hole) return null;
        HoleInfo info = hole.info;
        // Drawn only after both lookups succeeded, so a failed call uses up no id.
        hole.id = info.id = GameIDGen.NextHoleID();
        info.name = meta.name;
        info.metaID = metaID;
        info.r = meta.radius;
        info.rr = meta.radius * meta.radius;
        info.coord = coord;
        info.isOpen = info.isWork = true;
        // Only -1 means no end: a life of 0 still sets hasLife, and onScale to 1.
        info.hasLife = life != -1;
        info.life = life;
        info.onScale = info.hasLife ? 1 : 0;
        hole.Reset(info.hasLife);
        GameLogic.s_holes.Add(hole);
        return hole;
    }

    public void Destroy()
    {
        // The list is static, so holes left in it would still be there in the next battle.
        GameLogic.s_holes.Clear();
        holePool.Destroy();
    }
}
