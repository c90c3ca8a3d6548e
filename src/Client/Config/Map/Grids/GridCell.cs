/*
 * Stores which map objects touch one grid cell, as lists of IDs without the objects themselves.
 * When the map is built, GameConfig merges the lists of up to four neighbouring cells and looks up
 * the IDs in its dictionaries, so they must match the IDs of the records in the same file. The
 * counts and the access by index read a single cell.
 */
using System.Collections.Generic;

namespace Game;

/// <summary>A cell of the collision grid as stored in the map file: the IDs of the objects that overlap it.</summary>
public sealed class GridCell
{
    /// <summary>Index along x.</summary>
    public int row;

    /// <summary>Index along z.</summary>
    public int col;

    /// <summary>
    /// A null list means the same as an empty one here: its count is 0 and merging it adds nothing.
    /// </summary>
    public List<int>? listCollideIDs;
    public List<int>? listHoleIDs;
    public List<int>? listRoleGeneraterIDs;
    public List<int>? listTerrainIDs;
    public List<int>? listGrassIDs;
    public List<int>? listClimbIDs;
    public List<int>? listDiveIDs;
    public List<int>? listVictoryIDs;

    public int GetCollideIDsCount() => Count(listCollideIDs);
    public int GetHoleIDsCount() => Count(listHoleIDs);
    public int GetRoleGeneraterIDsCount() => Count(listRoleGeneraterIDs);
    public int GetTerrainIDsCount() => Count(listTerrainIDs);
    public int GetGrassIDsCount() => Count(listGrassIDs);
    public int GetClimbIDsCount() => Count(listClimbIDs);
    public int GetDiveIDsCount() => Count(listDiveIDs);
    public int GetVictoryIDsCount() => Count(listVictoryIDs);

    /// <summary>
    /// These lookups need an existing list and an index from 0 to the matching count - 1. They
    /// throw if the list is null, so check the count first.
    /// </summary>
    public int GetCollideIDByIndex(int index) => listCollideIDs![index];
    public int GetHoleIDByIndex(int index) => listHoleIDs![index];
    public int GetRoleGeneraterIDByIndex(int index) => listRoleGeneraterIDs![index];
    public int GetTerrainIDByIndex(int index) => listTerrainIDs![index];
    public int GetGrassIDByIndex(int index) => listGrassIDs![index];
    public int GetClimbIDByIndex(int index) => listClimbIDs![index];
    public int GetDiveIDByIndex(int index) => listDiveIDs![index];
    public int GetVictoryIDByIndex(int index) => listVictoryIDs![index];

    // Each of these methods adds the cell's IDs for one type of object to a list, without creating duplicates.
    public void MergeCollideIDs(List<int> list) => mergeIDs(list, listCollideIDs);
    public void MergeHoleIDs(List<int> list) => mergeIDs(list, listHoleIDs);
    public void MergeRoleGeneraterIDs(List<int> list) => mergeIDs(list, listRoleGeneraterIDs);
    public void MergeTerrainIDs(List<int> list) => mergeIDs(list, listTerrainIDs);
    public void MergeGrassIDs(List<int> list) => mergeIDs(list, listGrassIDs);
    public void MergeClimbIDs(List<int> list) => mergeIDs(list, listClimbIDs);
    public void MergeDiveIDs(List<int> list) => mergeIDs(list, listDiveIDs);
    public void MergeVictoryIDs(List<int> list) => mergeIDs(list, listVictoryIDs);

    private static int Count(List<int>? ids) => ids?.Count ?? 0;

    /// <summary>
    /// Keeps the order in which IDs are first seen and leaves the source unchanged. Merging [5, 8]
    /// into [3, 5] gives [3, 5, 8].
    /// </summary>
    private static void mergeIDs(List<int> dstList, List<int>? srcList)
    {
        if (srcList == null) return;
        foreach (int id in srcList)
        {
            if (!dstList.Contains(id)) dstList.Add(id);
        }
    }
}
