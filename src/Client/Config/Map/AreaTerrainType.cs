/*
 * Numbers the terrain types used by CollideConfig.terrainAreaType; Count is their total.
 */
namespace Game;

public enum AreaTerrainType
{
    Empty = 0,
    Water = 1,
    Bridge = 2,
    Snow = 3,
    Swamp = 4,
    Brick = 5,
    Magma = 6,
    HighLand = 7,
    Hole = 8,
    ShallowGrass = 9,
    DeepGrass = 10,
    Soil = 11,
    Sky = 12,
    Count = 13,
}
