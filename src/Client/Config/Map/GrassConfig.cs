using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A rectangular patch of grass tufts. Row 0 is at the edge with the highest z coordinate, column 0 at the edge with the lowest x.
/// </summary>
public class GrassConfig : BaseConfig
{
    public int row;
    public int col;
    public List<GrassOneConfig> listGrasses = [];
    [NotStored] public Dictionary<int, GrassOneConfig> mapGrasses = [];

    public void MakeDefault()
    {
        row = 0;
        col = 0;
    }

    public void GenerateMapGrasses()
    {
        mapGrasses = [];
        foreach (GrassOneConfig grass in listGrasses) mapGrasses[Key(grass.row, grass.col)] = grass;
    }

    public int GetGrassCount() => listGrasses.Count;

    public GrassOneConfig? GetGrassByIndex(int index) => index >= 0 && index < listGrasses.Count ? listGrasses[index] : null;

    public GrassOneConfig? GetGrassByIndexXZ(int key) => mapGrasses.GetValueOrDefault(key);

    /// <param name="xIndex">Despite its name, the index of the row.</param>
    /// <param name="zIndex">Despite its name, the index of the column.</param>
    public GrassOneConfig? GetGrassByIndexXZ(int xIndex, int zIndex) =>
        xIndex < 0 || zIndex < 0 || xIndex >= row || zIndex >= col ? null : GetGrassByIndexXZ(Key(xIndex, zIndex));

    private int Key(int row, int column) => column + row * col;
}

/// <summary>A single tuft of a grass patch.</summary>
public class GrassOneConfig : BaseConfig
{
    public int row;
    public int col;

    public GrassOneConfig() { }

    public GrassOneConfig(string name) : base(name) { }

    public void MakeDefault()
    {
        row = 0;
        col = 0;
    }

    /// <summary>Finds the tuft's scene object, which has the same name as the tuft.</summary>
    public override void SearchGO() => goConfig = Scene.FindAny(name);
}

public sealed class GrassConfig_Fix(GrassConfig gc) : BaseConfig_Fix(gc)
{
    public readonly GrassConfig gc = gc;
}
