namespace Game;

// Finds free positions to stand on, near a point or at the end of a forced move.
public sealed partial class CollisionManager
{
    /// <summary>
    /// Returns the level of the walkability map for objects with this radius: level 1 for up to 0.5 units, level 2 for up to 0.6
    /// units and so on. All radii above 0.9 units have level 6.
    /// </summary>
    public int GetRadiusLv(Fix radius)
    {
        int lv = 1;
        while (lv < Levels && RadiusOfLv(lv) < radius) lv++;
        return lv;
    }

    /// <summary>Returns the object radius for which the walkability map of level <paramref name="lv"/> is generated.</summary>
    public static Fix RadiusOfLv(int lv) => Fix.Ratio(lv + 4, 10);

    public void GetNearLegalPos(PosInfo info, out Fix X, out Fix Z) => GetNearLegalPos(info.x, info.z, GetRadiusLv(info.r), out X, out Z);

    /// <summary>
    /// Returns the centre of the nearest square that isn't blocked in the walkability map of level <paramref name="lv"/>. If all
    /// are blocked, returns the centre of the point's own square.
    /// </summary>
    public void GetNearLegalPos(Fix posX, Fix posZ, int lv, out Fix X, out Fix Z)
    {
        TransferToGridIndexXZ(OnMap(posX, TerrainParam.s_gridLenXFix), OnMap(posZ, TerrainParam.s_gridLenZFix),
            TerrainParam.s_gridMapFix, out int x, out int z);
        FindNearSquare(map[lv]!, mustBeFree: false, ref x, ref z);
        X = CentreOfMapSquare(x);
        Z = CentreOfMapSquare(z);
    }

    /// <summary>
    /// Returns the nearest position where an object of level <paramref name="lv"/> can stand: on the ground, on a bridge or on a ledge. If this
    /// isn't the given position itself, it is the centre of a free square in the walkability map.
    /// </summary>
    public FixVec3 GetNearStandingPos(FixVec3 pos, int lv)
    {
        pos = new(OnMap(pos.x, TerrainParam.s_gridLenXFix), pos.y, OnMap(pos.z, TerrainParam.s_gridLenZFix));
        TransferToGridIndexXZ(pos.x, pos.z, TerrainParam.s_gridMapFix, out int x, out int z);
        GridMap grid = map[lv]!;
        if (grid.getMap(x, z) == GridMap.Free || GetPosTerrain(pos.x, pos.z, true).type == AreaTerrainType.HighLand) return pos;
        FindNearSquare(grid, mustBeFree: true, ref x, ref z);
        return new(CentreOfMapSquare(x), pos.y, CentreOfMapSquare(z));
    }

    // Finds the nearest square that is free or, unless mustBeFree is true, passable. If there is none, x and z don't change.
    private static void FindNearSquare(GridMap grid, bool mustBeFree, ref int x, ref int z)
    {
        var near = new Diamond(x, z);
        int farthest = TerrainParam.s_gridMapNumX + TerrainParam.s_gridMapNumZ;
        while (near.MoveNext(farthest))
        {
            byte square = grid.getMap(near.X, near.Z);
            if (square == GridMap.Blocked || (mustBeFree && square != GridMap.Free)) continue;
            (x, z) = (near.X, near.Z);
            return;
        }
    }

    /// <summary>
    /// Returns the centre of the nearest terrain-grid square that isn't water, or of the given square if all are water. Water squares have
    /// the value <see cref="TerrainParam.s_terrainGridTypeNum"/>.
    /// </summary>
    public void GetNearSidePos(int indexX, int indexZ, out Fix X, out Fix Z)
    {
        var near = new Diamond(indexX, indexZ);
        int farthest = TerrainParam.s_terrainGridNumX + TerrainParam.s_terrainGridNumZ;
        while (near.MoveNext(farthest))
        {
            if (!TerrainGrid.IsInside(near.X, near.Z) || _config.GetTerrainGrid(near.X, near.Z) == TerrainParam.s_terrainGridTypeNum) continue;
            (indexX, indexZ) = (near.X, near.Z);
            break;
        }
        X = indexX * TerrainParam.s_terrainGridFix + TerrainParam.s_terrainGridFixHalf;
        Z = indexZ * TerrainParam.s_terrainGridFix + TerrainParam.s_terrainGridFixHalf;
    }

    /// <summary>
    /// Returns where a forced movement in a straight line ends. A movement along the ground ends on the last free square before the first
    /// blocked one. A movement through the air passes over obstacles, and ends on the last free square of its path. If there is no free
    /// square, the object stays where it is.
    /// </summary>
    public FixVec3 DetermineTrans(FixVec3 srcPos, FixVec3 aimPos, MoveEffectType moveType, int lv)
    {
        Fix size = TerrainParam.s_gridMapFix;
        Fix aimX = OnMap(aimPos.x, TerrainParam.s_gridLenXFix), aimZ = OnMap(aimPos.z, TerrainParam.s_gridLenZFix);
        Fix deltaX = aimX - srcPos.x, deltaZ = aimZ - srcPos.z;
        int stepX = deltaX > 0 ? 1 : -1, stepZ = deltaZ > 0 ? 1 : -1;
        TransferToGridIndexXZ(srcPos.x, srcPos.z, size, out int srcX, out int srcZ);
        TransferToGridIndexXZ(aimX, aimZ, size, out int endX, out int endZ);

        GridMap grid = map[lv]!;
        int freeX = srcX, freeZ = srcZ;
        Fix rowX = srcPos.x;
        for (int x = srcX, z = srcZ; ; z += stepZ)
        {
            // The last column that the line crosses in this row of squares.
            int lastX = endX;
            if (z != endZ)
            {
                Fix height = z == srcZ ? (z + FixMath.Max(0, stepZ)) * size - srcPos.z : size * stepZ;
                rowX += deltaX * FixMath.Abs(height / deltaZ);
                TransferToGridIndex(rowX, size, out lastX);
            }

            for (; ; x += stepX)
            {
                byte square = grid.getMap(x, z);
                if (square == GridMap.Free) (freeX, freeZ) = (x, z);
                if (square == GridMap.Blocked && moveType == MoveEffectType.Shift) return End();
                if ((lastX - x) * stepX <= 0) break;
            }
            if (z == endZ) return End();
            x = lastX;
        }

        FixVec3 End() => freeX == srcX && freeZ == srcZ
            ? new(srcPos.x, 0, srcPos.z)
            : new(CentreOfMapSquare(freeX), 0, CentreOfMapSquare(freeZ));
    }

    private static Fix OnMap(Fix coordinate, Fix length) => FixMath.Min(FixMath.Max(coordinate, 0), length);

    public static Fix CentreOfMapSquare(int index) => index * TerrainParam.s_gridMapFix + TerrainParam.s_gridMapFixHalf;

    /// <summary>
    /// Enumerates the squares around (x, z) by ascending Manhattan distance. Squares at the same distance are sorted by ascending x,
    /// then by descending z.
    /// </summary>
    internal struct Diamond(int x, int z)
    {
        private int _ring = -1, _x = -1, _z;

        public readonly int X => x + _x;
        public readonly int Z => z + _z;

        /// <summary>Moves to the next square. Returns false if its distance from the centre exceeds <paramref name="farthest"/>.</summary>
        public bool MoveNext(int farthest)
        {
            if (_z > 0)
            {
                _z = -_z;
                return true;
            }
            if (_x == _ring) _x = -++_ring;
            else _x++;
            _z = _ring - (_x < 0 ? -_x : _x);
            return _ring <= farthest;
        }
    }
}
