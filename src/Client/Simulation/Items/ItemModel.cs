namespace Game;

/// <summary>What food and stars are in the simulation: they fall, lie and fly to whoever takes them.</summary>
public abstract class ItemModel : WorldObjectModel
{
    /// <summary>Somebody has it; it only has to reach him.</summary>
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

    // It has its place before.
    public override void initPosition() { }

    public override void BeforeSimulate() => beforeSimulate_Move();
    public override void Simulate() => simulate_Position();

    /// <summary>Looks how high it comes to rest.</summary>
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
        // Only ground has a height of its own. An item that served before still aims at its last one.
        if (terrainInfo.grid == null) nextAimY = info.toY;
    }
}

public sealed class FoodModel : ItemModel
{
    public bool IsSpecialFood => ((Food)owner).info.IsSpecialFood;
}

public sealed class StarModel : ItemModel;
