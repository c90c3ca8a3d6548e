using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Zorva.Engine;

namespace Zorva.ContentTool;

// Handles the lines of a map file that add decoration. Decoration is purely visual and has no effect on the simulation.
public sealed partial class MapBaker
{
    // The ground below a path is hidden, so it isn't drawn, except for a narrow strip along each edge that can be seen from the side. This
    // is the strip's width, in hundredths of a unit.
    private const int VisibleEdge = 5;

    // In hundredths of a unit. Taller decorations would look like obstacles.
    private const int MaxDecorationHeight = 25;

    // The colours of patches start with this in the colour table.
    private const string Ground = "ground.";

    private readonly MapGround _ground;
    private readonly Scatter _scatter = new();
    private readonly List<Area> _waters = [];
    private readonly List<Area> _paths = [];
    private readonly List<Area> _covered = [];

    // Areas that must stay free of randomly placed decoration.
    private readonly List<Area> _taken = [];

    private int _patches;

    private void Path(MapRow row)
    {
        _taken.Add(row.Corners());
        _paths.Add(row.Corners());
        _covered.Add(row.Corners().Grown(-VisibleEdge));
        _scene.Paint(row.Corners(), "path", 0.02f);
    }

    /// <summary>Adds patches of another colour to the ground, with an irregular outline.</summary>
    private void Patch(MapRow row)
    {
        const int Corners = 11;
        string[] colours = [.. GroundColours()];
        if (!colours.Contains(row.Name)) throw row.Error("must be followed by a colour: " + string.Join(" or ", colours));
        int radius = row.Length("radius", 3 * Unit);
        // The patches of a line have the same colour, so z-fighting between them is invisible. All must stay below the paths.
        float height = 0.005f + 0.0005f * ++_patches;
        foreach ((int x, int z) in Places(row, radius, _waters))
        {
            _covered.Add(Area.Around(x, z, radius / 2, radius / 2));
            float[] outline = new float[Corners * 2];
            for (int i = 0; i < Corners; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Corners);
                float reach = radius * _scatter.Between(0.75f, 1) / Unit;
                (outline[2 * i], outline[2 * i + 1]) = (sin * reach, cos * reach);
            }
            string corners = string.Join(' ', outline.Select(number => FormattableString.Invariant($"{number:0.##}")));
            _scene.Paint($"prism {corners} at {x / 100f} {height} {z / 100f} colour {Ground}{row.Name}");
        }
    }

    private static IEnumerable<string> GroundColours() =>
        from name in Resources.Load<ColourTable>(ColourTable.FileName)?.Names ?? []
        where name.StartsWith(Ground, StringComparison.Ordinal)
        select name[Ground.Length..];

    private void Show(MapRow row)
    {
        string template = row.Name ?? throw row.Error("needs the name of a template");
        foreach ((int x, int z) in Places(row, Unit / 2, _taken))
        {
            bool many = row.Has("to");
            int turn = many ? _scatter.Below(360) : row.Number("turn", 0);
            Thing thing = _scene.Put(row, template, x, z, turn, Vector3.One * (many ? _scatter.Between(0.8f, 1.2f) : 1));
            if (thing.Height > MaxDecorationHeight && thing.Area.Overlaps(_map))
                throw row.Error($"{template} is {Text(thing.Height)} high and would look like an obstacle: place it outside the map, or make it at most {Text(MaxDecorationHeight)} high");
        }
    }

    /// <summary>
    /// Returns the position given in a line of the map file. If the line gives an area instead, returns random positions in it. They are
    /// spaced apart from each other and from the areas in <paramref name="others"/>.
    /// </summary>
    private IEnumerable<(int X, int Z)> Places(MapRow row, int room, List<Area> others)
    {
        if (!row.Has("to")) return [row.Place()];
        Area area = row.Corners();
        if (!_ground.Seen.Contains(area)) throw row.Error($"reaches outside the visible area, which is {Text(_ground.Seen.X1, _ground.Seen.Z1)} to {Text(_ground.Seen.X2, _ground.Seen.Z2)}");
        return _scatter.Over(area, row.Length("apart", 5 * Unit, least: Unit / 2), room, others);
    }
}
