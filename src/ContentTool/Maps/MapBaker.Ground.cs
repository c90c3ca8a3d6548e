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
    private const int BankWidth = 30;

    // As far as the camera sees beyond the map.
    private const int Surroundings = 25 * Unit;

    private readonly List<Area> _waters = [];

    // Nothing that is only for the eye grows here.
    private readonly List<Area> _taken = [];

    // The look of a map is the same each time that it is baked.
    private readonly Random _random = new(1);

    private void Path(MapRow row)
    {
        _taken.Add(row.Corners());
        _scene.Paint(row.Corners(), "path", 0.02f);
    }

    /// <summary>A stain on the ground with an uneven edge.</summary>
    private void Patch(MapRow row)
    {
        const int Corners = 11;
        int radius = row.Length("radius", 3 * Unit);
        foreach ((int x, int z) in Places(row, radius))
        {
            float[] outline = new float[Corners * 2];
            for (int i = 0; i < Corners; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Corners);
                float reach = radius * (0.75f + 0.25f * _random.NextSingle()) / Unit;
                (outline[2 * i], outline[2 * i + 1]) = (sin * reach, cos * reach);
            }
            _scene.Paint($"prism {string.Join(' ', outline.Select(number => FormattableString.Invariant($"{number:0.##}")))} at {x / 100f} 0.01 {z / 100f} colour ground.{row.Name}");
        }
    }

    private void Show(MapRow row)
    {
        string template = row.Name ?? throw row.Error("needs the name of a template");
        foreach ((int x, int z) in Places(row, Unit / 2))
        {
            bool many = row.Has("to");
            int turn = many ? _random.Next(360) : row.Number("turn", 0);
            _scene.Put(row, template, x, z, turn, Vector3.One * (many ? 0.8f + 0.4f * _random.NextSingle() : 1));
        }
    }

    /// <summary>The place of the row, or many all over its area, where there is room for them.</summary>
    private IEnumerable<(int X, int Z)> Places(MapRow row, int room)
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
                if (!_taken.Exists(around.Overlaps)) yield return place;
            }
        }
    }

    private void PaintGround()
    {
        // Rivers go on where the map ends.
        List<Area> waters = _waters.ConvertAll(water => new Area(
            water.X1 == _map.X1 ? -Surroundings : water.X1, water.Z1 == _map.Z1 ? -Surroundings : water.Z1,
            water.X2 == _map.X2 ? _map.X2 + Surroundings : water.X2, water.Z2 == _map.Z2 ? _map.Z2 + Surroundings : water.Z2));

        foreach (Area land in Cut(_map, waters)) _scene.Paint(land, "ground", 0);
        foreach (Area land in Cut(_map.Grown(Surroundings), waters.Prepend(_map))) _scene.Paint(land, "surroundings", 0);
        foreach (Area water in waters)
        {
            _scene.Paint(water, "water", WaterLevel);
            foreach (Area bank in Cut(water.Grown(BankWidth), waters))
                _scene.Paint($"box {bank.Width / 100f} 0.43 {bank.Depth / 100f} at {(bank.X1 + bank.X2) / 200f} -0.4 {(bank.Z1 + bank.Z2) / 200f} colour water.bank");
        }
    }

    /// <summary>What is left of an area beside others.</summary>
    private static IEnumerable<Area> Cut(Area area, IEnumerable<Area> others) =>
        others.Aggregate((IEnumerable<Area>)[area], (parts, other) => parts.SelectMany(part => part.Without(other)).ToList());
}
