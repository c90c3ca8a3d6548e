using System.Collections.Generic;

namespace Game;

/// <summary>Creates and removes stars.</summary>
public sealed class GameStar
{
    public readonly StarPool starPool = new();
    private readonly List<Star> listStars = [];

    /// <summary>Registers the scene's star types with the pool, and adds the required assets to <paramref name="mapNames"/>.</summary>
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

    /// <summary>Creates a star. Returns null if its type isn't in the tables or isn't used by the scene.</summary>
    /// <param name="x">The x index of the star's cell in the spawn grid.</param>
    /// <param name="z">The z index of the cell.</param>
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

    /// <summary>Removes all stars, including those that are already flying to the role that picked them up.</summary>
    public void DestroyAllStar()
    {
        GameLogic.s_stars.GetAll(listStars);
        foreach (Star star in listStars) DestroyStar(star);
        listStars.Clear();
    }
}
