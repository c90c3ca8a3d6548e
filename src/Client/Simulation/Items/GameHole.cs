using System.Collections.Generic;

namespace Game;

/// <summary>Creates the holes on the map. Roles can enter a hole and travel underground to another one.</summary>
public sealed class GameHole
{
    public readonly HolePool holePool = new();

    /// <summary>Registers the scene's hole types with the pool, and adds the required assets to <paramref name="mapNames"/>.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        foreach (HoleItemConfig item in GameMain.s_gameConfig.sceneConfig.holeConfig.listHoleItems)
        {
            if (!holePool.AddKind(item.cfg_id, GameMain.s_goHoleRoot, mapNames)) return;
        }
    }

    /// <summary>Creates the map's holes.</summary>
    public void Init()
    {
        initHolePool();
        foreach (CollideConfig_Fix hole in GameMain.s_gameConfig.listHoles) CreateHole(hole.cc.id_obj, new(hole.x, hole.heightY, hole.z), -1);
    }

    public void initHolePool() => holePool.Init();
    public Hole? GetHoleFromPool(string name) => holePool.GetHole(name);
    public void RecoveryHoleToPool(Hole hole) => holePool.Recovery(hole);

    /// <param name="life">Logic frames until the hole closes, or -1 if it never closes.</param>
    public Hole? CreateHole(int metaID, FixVec3 coord, int life)
    {
        if (holePool.Take(metaID) is not { } hole) return null;
        HoleMeta meta = hole.meta;
        HoleInfo info = hole.info;
        hole.id = info.id = GameIDGen.NextHoleID();
        info.name = meta.name;
        info.metaID = metaID;
        info.r = meta.radius;
        info.rr = meta.radius * meta.radius;
        info.coord = coord;
        info.isOpen = info.isWork = true;
        info.hasLife = life != -1;
        info.life = life;
        info.onScale = info.hasLife ? 1 : 0;
        hole.Reset(info.hasLife);
        GameLogic.s_holes.Add(hole);
        return hole;
    }
}
