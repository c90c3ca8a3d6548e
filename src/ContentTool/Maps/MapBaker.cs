using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Makes of a map's rows what the simulation knows of it and what is seen of it, so that neither can differ from the other.
/// </summary>
public sealed partial class MapBaker
{
    private static readonly string[] s_kinds =
    [
        "size", "both", "only", "block", "ledge", "crate", "water", "bridge", "grass", "hole", "victory", "spawn", "climb", "dive", "item", "poison",
        "show", "path", "patch",
    ];

    private readonly GameConfig _tables;
    private readonly Area _map;
    private readonly MapScene _scene = new();

    // To tell where a mistake is.
    private readonly Dictionary<BaseConfig, MapRow> _rows = [];
    private readonly List<string> _mistakes;
    private readonly HashSet<ContentLine> _wrong = [];

    private MapBaker(GameConfig tables, Area map, List<string> mistakes)
    {
        (_tables, _map, _mistakes) = (tables, map, mistakes);
        _ground = new(_scene, map);
    }

    public CollideConfigAsset Asset { get; } = new();

    /// <summary>The template of the scene, as text.</summary>
    public string Scene => _scene.Text;

    /// <param name="variant">What stands below "only" another variant is left out.</param>
    /// <param name="tables">They know the items and holes by name, the sizes of the roles, and what is played here.</param>
    /// <param name="mistakes">Gets a line for each. A map that has any is of no use.</param>
    public static MapBaker? Bake(ContentLine source, string name, int variant, GameConfig tables, List<string> mistakes)
    {
        int before = mistakes.Count;
        MapBaker? baker = null;
        try
        {
            ContentLine first = source.Find("size") ?? throw source.Error("a map needs a line with its size: size 40 40");
            MapRow size = new(first);
            (int width, int depth) = size.Place();
            size.CheckAllRead();
            baker = new MapBaker(tables, new(0, 0, width, depth), mistakes);
            (baker.Asset.gridLenX, baker.Asset.gridLenZ) = (width, depth);
            baker.CheckSize(size);
            baker.LayGrids();
            foreach ((ContentLine line, bool both, bool opposite) in Lines(source, variant).Where(row => row.Line != first).OrderBy(row => TurnOf(row.Line))) baker.Place(line, both, opposite);
            // What is missing may only be written wrongly.
            if (baker._wrong.Count == 0) baker.CheckRules(size, [.. tables.matchMetas.All().Where(match => match.env_name == name && match.env_cfg_index == variant)]);
        }
        catch (ContentException e)
        {
            mistakes.Add(e.Message);
        }
        if (mistakes.Count > before) return null;
        baker!._ground.Paint(baker._waters, baker._paths, baker._covered);
        baker.FillGrids();
        return baker;
    }

    // Water must know the bridges. Items, poison, and what is only for the eye must know all that stands on the map.
    private static int TurnOf(ContentLine line) => line.Key switch { "water" => 1, "item" or "poison" or "show" or "patch" => 2, _ => 0 };

    /// <summary>The variants that a map comes in. One without "only" is variant 1.</summary>
    public static IEnumerable<int> Variants(ContentLine source) => Named(source).DefaultIfEmpty(1).Distinct();

    private static IEnumerable<int> Named(ContentLine lines) =>
        lines.Below.SelectMany(line => line.Key == "only" ? Named(line).Prepend(VariantOf(line)) : Named(line));

    private static int VariantOf(ContentLine only) =>
        int.TryParse(only.Value, NumberStyles.None, CultureInfo.InvariantCulture, out int variant) ? variant
        : throw only.Error("only: needs the whole number by which matches name the variant");

    /// <summary>The lines of a variant, those below "both" twice.</summary>
    private static IEnumerable<(ContentLine Line, bool Both, bool Opposite)> Lines(ContentLine lines, int variant, bool both = false)
    {
        foreach (ContentLine line in lines.Below)
        {
            if (line.Key is "only" or "both" && (line.Below.Count == 0 || line is { Key: "both", Value.Length: > 0 }))
                throw line.Error($"{line.Key}: what belongs to it stands in lines of its own below, deeper");
            if (line.Key == "only" && VariantOf(line) != variant) continue;
            if (line.Key is "only" or "both")
            {
                foreach ((ContentLine, bool, bool) row in Lines(line, variant, both || line.Key == "both")) yield return row;
                continue;
            }
            yield return (line, both, false);
            if (both) yield return (line, both, true);
        }
    }

    private void Place(ContentLine line, bool both, bool opposite) => Try(line, () =>
    {
        MapRow row = new(line, opposite ? _map : null) { IsBoth = both };
        Place(row);
        row.CheckAllRead();
        line.CheckNothingBelow();
    });

    /// <summary>Goes on after a mistake, so that all are told at once: one for each line, but for that of the whole map.</summary>
    private void Try(ContentLine line, Action step)
    {
        if (line.Key != "size" && _wrong.Contains(line)) return;
        try
        {
            step();
        }
        catch (ContentException e)
        {
            _wrong.Add(line);
            _mistakes.Add(e.Message);
        }
    }

    private void Place(MapRow row)
    {
        switch (row.Kind)
        {
            case "block": Obstacle(row, "Block"); break;
            case "ledge": Obstacle(row, "Ledge").canClimb = true; break;
            case "crate": Crate(row); break;
            case "water": Water(row); break;
            case "bridge": Bridge(row); break;
            case "grass": Grass(row); break;
            case "hole": Hole(row); break;
            case "victory": Victory(row); break;
            case "spawn": Spawn(row); break;
            case "climb": Climb(row); break;
            case "dive": Dive(row); break;
            case "item": Item(row); break;
            case "poison": Poison(row); break;
            case "size": throw row.Error("a map has only one");
            case "show": Show(row); break;
            case "path": Path(row); break;
            case "patch": Patch(row); break;
            default: throw row.Error("no such thing can stand on a map" + NearestName.Offer(row.Kind, s_kinds));
        }
    }

    /// <summary>Gives a record its place and shape, and the object that shows it.</summary>
    private T Record<T>(T record, MapRow row, Area area, bool round = false, string nameGO = "") where T : BaseConfig
    {
        record.nameGO = nameGO;
        record.gridAreaType = round ? AreaShapeType.Sphere : AreaShapeType.Rect;
        (record.centerX, record.centerZ) = (area.X, area.Z);
        (record.rect_AngleW, record.rect_AngleH) = (area.Width / 2, area.Depth / 2);
        record.sphere_Radius = int.Max(record.rect_AngleW, record.rect_AngleH);
        _rows.Add(record, row);
        if (record is not DynamicConfig) _taken.Add(area);
        return record;
    }

    private static Area AreaOf(BaseConfig record) => record.gridAreaType == AreaShapeType.Rect
        ? Area.Around(record.centerX, record.centerZ, record.rect_AngleW, record.rect_AngleH)
        : Area.Around(record.centerX, record.centerZ, record.sphere_Radius, record.sphere_Radius);

    private static int Hundredths(Fix units) => (int)MathF.Round((float)units * Unit);
}
