using System.Collections.Generic;

namespace Game;

/// <summary>Makes and removes the stars of the battle.</summary>
public sealed class GameStar
{
    public readonly StarPool starPool = new();
    private readonly List<Star> listStars = [];

    /// <summary>Names the files of all kinds that the scene has.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        foreach (StarItemConfig item in GameMain.s_gameConfig.sceneConfig.starConfig.listStarItems)
        {
            if (!starPool.AddKind(item.cfg_id, GameMain.s_goStarRoot, mapNames)) return;
        }
    }

    public void Init()
    {
        if (Battle.Current.hasViews) StarAnimator.InitAnimHash();
        initStarPool();
        foreach (Star star in GameLogic.s_stars.All()) star.Init(star.category?.goParent);
    }

    public void initStarPool() => starPool.Init();
    public Star? GetStarFromPool(string name) => starPool.GetStar(name);
    public void RecoveryStarToPool(Star star) => starPool.Recovery(star);

    /// <param name="x">Its square of the dynamic grid.</param>
    /// <returns>None when the tables or the scene don't have its kind.</returns>
    public Star? CreateStar(int metaID, int x, int z, FixVec3 coord, Fix toY, AreaTerrainType terrain)
    {
        if (starPool.Take(metaID) is not { } star) return null;
        star.id = GameIDGen.NextStarID();
        star.info.Set(star, x, z, coord, toY, terrain);
        GameLogic.s_stars.Add(star);
        return star;
    }

    public void DestroyStar(Star star)
    {
        GameLogic.s_stars.Remove(star);
        RecoveryStarToPool(star);
    }

    /// <summary>Clears the arena, for the extra time. Stars that are on their way go too.</summary>
    public void DestroyAllStar()
    {
        GameLogic.s_stars.GetAll(listStars);
        foreach (Star star in listStars) DestroyStar(star);
        listStars.Clear();
    }
}
