namespace Game;

/// <summary>Where an item spawned.</summary>
public abstract class ItemInfo : BaseData
{
    // Only used within a single call.
    private static readonly PosInfo s_place = new();

    public int metaID;

    /// <summary>The item's cell in the dynamic grid, as requested. If there was no room, the item itself may be next to it.</summary>
    public int gridX, gridZ;
    public FixVec3 coord;

    /// <summary>The item's final height.</summary>
    public Fix toY;
    public AreaTerrainType terrain;

    public void Set(Item item, int x, int z, FixVec3 coord)
    {
        id = item.id;
        name = item.model.meta.name;
        metaID = item.model.meta.id;
        gridX = x;
        gridZ = z;
        this.coord = coord;
    }

    /// <summary>Sets the spawn position. If there is no room, uses the nearest free one.</summary>
    public void Set(Item item, int x, int z, FixVec3 coord, Fix toY, AreaTerrainType terrain)
    {
        s_place.Set(coord.x, coord.z, item.model.meta.radius);
        if (!GameLogic.s_collision.IsPosLegal(s_place, aboveCol: true))
        {
            GameLogic.s_collision.GetNearLegalPos(s_place, out Fix freeX, out Fix freeZ);
            coord = new(freeX, coord.y, freeZ);
        }
        Set(item, x, z, coord);
        this.toY = toY;
        this.terrain = terrain;
    }
}

public sealed class FoodInfo : ItemInfo
{
    /// <summary>Special food isn't in the grid; instead, every role checks for it.</summary>
    public bool IsSpecialFood;
}

public sealed class StarInfo : ItemInfo;

public sealed class ToolInfo : ItemInfo
{
    public int x => gridX;
    public int z => gridZ;
}
