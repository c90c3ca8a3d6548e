namespace Game;

/// <summary>Base class for the simulated state of food and stars.</summary>
public abstract class ItemModel : WorldObjectModel
{
    /// <summary>Whether a role has picked up the item. The item then flies to this role.</summary>
    public bool IsCollect;

    protected ItemModel() => Have(new WorldObjectStateHighLand());

    public new DynamicMeta meta { get => (DynamicMeta)base.meta; set => base.meta = value; }

    public override void Destroy()
    {
        base.Destroy();
        RemoveAllStates();
        IsCollect = false;
    }

    public override void Init()
    {
        base.Init();
        InitTerrain();
        IsCollect = false;
        EnableCollect = true;
        EnableRotation = false;
    }

    // Does nothing, because Item.Init has already set the position.
    public override void initPosition() { }

    public override void BeforeSimulate() => beforeSimulate_Move();
    public override void Simulate() => simulate_Position();

    /// <summary>Sets the height at which the item lands, which depends on the terrain.</summary>
    public override void InitTerrain()
    {
        base.InitTerrain();
        ItemInfo info = ((Item)owner).info;
        info.toY = terrainInfo.type switch
        {
            AreaTerrainType.HighLand => terrainInfo.body?.f_heightClimb ?? 0,
            AreaTerrainType.Water => Fix.Ratio(-1, 10),
            _ => 0,
        };
        // Without a grid, the base method doesn't set nextAimY. Set it here, or a reused item would keep its old target height.
        if (terrainInfo.grid == null) nextAimY = info.toY;
    }
}

public sealed class FoodModel : ItemModel
{
    public bool IsSpecialFood => ((Food)owner).info.IsSpecialFood;
}

public sealed class StarModel : ItemModel;
