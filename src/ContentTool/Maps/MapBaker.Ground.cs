using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;

namespace Zorva.ContentTool;

// What is only for the eye.
public sealed partial class MapBaker
{
    private const float WaterLevel = -0.3f;
    private const int BankWidth = 30, KerbWidth = 25;

    // As far as the camera sees beyond the map.
    private const int Surroundings = 25 * Unit;

    // So much of what lies below the edge of a path can be seen from the side.
    private const int HiddenEdge = 5;

    // Whatever is higher seems to be in the way.
    private const int HighestToWalkThrough = 25;

    // As they are seen: rivers go on where the map ends.
    private readonly List<Area> _waters = [];

    // Nobody sees the ground below these, so it is left out: without a graphics card a hidden surface costs as much as a seen one.
    private readonly List<Area> _covered = [];

    // Nothing that is only for the eye grows here.
    private readonly List<Area> _taken = [];

    // The look of a map is the same each time that it is baked.
    private readonly Random _random = new(1);

    private int _patches;

    private void Path(MapRow row)
    {
        _taken.Add(row.Corners());
        _covered.Add(row.Corners().Grown(-HiddenEdge));
        _scene.Paint(row.Corners(), "path", 0.02f);
    }

    /// <summary>A stain on the ground with an uneven edge.</summary>
    private void Patch(MapRow row)
    {
        const int Corners = 11;
        int radius = row.Length("radius", 3 * Unit);
        foreach ((int x, int z) in Places(row, radius, _waters))
        {
            _covered.Add(Area.Around(x, z, radius / 2, radius / 2));
            float[] outline = new float[Corners * 2];
            for (int i = 0; i < Corners; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Corners);
                float reach = radius * (0.75f + 0.25f * _random.NextSingle()) / Unit;
                (outline[2 * i], outline[2 * i + 1]) = (sin * reach, cos * reach);
            }
            // Each a little above the last, or they would flicker where they meet.
            _scene.Paint($"prism {string.Join(' ', outline.Select(number => FormattableString.Invariant($"{number:0.##}")))} at {x / 100f} {0.005f + 0.0005f * ++_patches} {z / 100f} colour ground.{row.Name}");
        }
    }

    private void Show(MapRow row)
    {
        string template = row.Name ?? throw row.Error("needs the name of a template");
        foreach ((int x, int z) in Places(row, Unit / 2, _taken))
        {
            bool many = row.Has("to");
            int turn = many ? _random.Next(360) : row.Number("turn", 0);
            Thing thing = _scene.Put(row, template, x, z, turn, Vector3.One * (many ? 0.8f + 0.4f * _random.NextSingle() : 1));
            if (thing.Height > HighestToWalkThrough && thing.Area.Overlaps(_map))
                throw row.Error($"{template} is {Text(thing.Height)} high and blocks nobody: it can only stand beyond the edge of the map");
        }
    }

    /// <summary>The place of the row, or many all over its area, with some room between them and others.</summary>
    private IEnumerable<(int X, int Z)> Places(MapRow row, int room, List<Area> others)
    {
        int apart = row.Length("apart", 5 * Unit);
        if (!row.Has("to"))
        {
            yield return row.Place();
            yield break;
        }
        Area area = row.Corners();
        for (int x = area.X1 + apart / 2; x < area.X2; x += apart)
        {
            for (int z = area.Z1 + apart / 2; z < area.Z2; z += apart)
            {
                (int X, int Z) place = (x + _random.Next(-apart / 3, apart / 3), z + _random.Next(-apart / 3, apart / 3));
                Area around = Area.Around(place.X, place.Z, room, room);
                if (area.Contains(around) && !others.Exists(around.Overlaps)) yield return place;
            }
        }
    }

    private void PaintGround()
    {
        foreach (Area land in Cut(_map, _waters))
        {
            // They overlap a little, or light dots would show through the seams.
            foreach (Area part in Cut(land, _covered)) _scene.Paint(part.Grown(1).Within(land), "ground", 0);
        }
        foreach (Area land in Cut(_map.Grown(Surroundings), _waters.Prepend(_map))) _scene.Paint(land, "surroundings", 0);
        foreach (Area kerb in Cut(_map.Grown(KerbWidth), _waters.Prepend(_map))) Line(kerb, 0.16f, "block");
        foreach (Area water in _waters)
        {
            _scene.Paint(water, "water", WaterLevel);
            PaintWaves(water);
            foreach (Area bank in Cut(water.Grown(BankWidth), _waters)) Line(bank, 0.03f, "water.bank");
        }

        void Line(Area area, float height, string colour) =>
            _scene.Paint($"box {area.Width / 100f} {height + 0.4f} {area.Depth / 100f} at {(area.X1 + area.X2) / 200f} -0.4 {(area.Z1 + area.Z2) / 200f} colour {colour}");
    }

    /// <summary>Light strokes here and there, along the river.</summary>
    private void PaintWaves(Area water)
    {
        Area inner = water.Grown(-Unit / 2);
        bool alongX = inner.Width > inner.Depth;
        for (int i = 0; i < int.Max(inner.Width, inner.Depth); i += 2 * Unit)
        {
            int across = _random.Next(int.Min(inner.Width, inner.Depth));
            (int x, int z) = alongX ? (i, across) : (across, i);
            float length = 0.3f + 0.7f * _random.NextSingle();
            _scene.Paint($"plane {(alongX ? length : 0.06f)} {(alongX ? 0.06f : length)} at {(inner.X1 + x) / 100f} {WaterLevel + 0.01f} {(inner.Z1 + z) / 100f} colour water.bank");
        }
    }

    /// <summary>What is left of an area beside others.</summary>
    private static IEnumerable<Area> Cut(Area area, IEnumerable<Area> others) =>
        others.Aggregate((IEnumerable<Area>)[area], (parts, other) => parts.SelectMany(part => part.Without(other)).ToList());
}
