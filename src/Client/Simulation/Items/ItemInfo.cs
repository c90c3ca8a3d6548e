namespace Game;

/// <summary>Describes an item and the place where it spawned.</summary>
public abstract class ItemInfo : BaseData
{
    // Reused by every call of Set, to avoid allocations.
    private static readonly PosInfo s_place = new();

    public int metaID;

    /// <summary>The cell of the spawn grid for which the item was created. The item may lie outside the cell to avoid an obstacle.</summary>
    public int gridX, gridZ;
    public FixVec3 coord;

    /// <summary>The height at which the item lands.</summary>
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

    /// <summary>
    /// Stores the item's properties and position. If the item doesn't fit there, stores the nearest free position instead.
    /// </summary>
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
    /// <summary>
    /// Whether the food is in a separate list instead of the spawn grid. Roles check their distance to all food in this list, however far
    /// away it is.
    /// </summary>
    public bool IsSpecialFood;
}

public sealed class StarInfo : ItemInfo;

public sealed class ToolInfo : ItemInfo
{
    public int x => gridX;
    public int z => gridZ;
}
