namespace Game;

/// <summary>Where an item appeared.</summary>
public abstract class ItemInfo : BaseData
{
    // Empty between uses.
    private static readonly PosInfo s_place = new();

    public int metaID;

    /// <summary>Its square of the dynamic grid. It keeps the one that it was asked for, even when it lies beside it.</summary>
    public int gridX, gridZ;
    public FixVec3 coord;

    /// <summary>The height at which it comes to rest.</summary>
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

    /// <summary>An item that has no room there lies at the next free place.</summary>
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
    /// <summary>It lies in no square, and every role looks for it.</summary>
    public bool IsSpecialFood;
}

public sealed class StarInfo : ItemInfo;

public sealed class ToolInfo : ItemInfo
{
    public int x => gridX;
    public int z => gridZ;
}
