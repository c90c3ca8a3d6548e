using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Converts a map file into the simulation's data and into a scene that displays the map. Both come from the same file, so they always
/// match.
/// </summary>
public sealed partial class MapBaker
{
    private static readonly string[] s_keys =
    [
        "size", "both", "only", "block", "ledge", "crate", "water", "bridge", "grass", "hole", "victory", "spawn", "climb", "dive", "item", "poison",
        "show", "path", "patch",
    ];

    private readonly GameConfig _tables;
    private readonly Area _map;
    private readonly MapScene _scene = new();

    // The line of the map file from which each record was created, for error messages.
    private readonly Dictionary<BaseConfig, MapRow> _rows = [];
    private readonly List<string> _mistakes;
    private readonly HashSet<ContentLine> _wrong = [];

    private MapBaker(GameConfig tables, Area map, List<string> mistakes)
    {
        (_tables, _map, _mistakes) = (tables, map, mistakes);
        _ground = new(_scene, map);
    }

    public CollideConfigAsset Asset { get; } = new();

    /// <summary>The template that displays the map, in the format of ".prefab" files.</summary>
    public string Scene => _scene.Text;

    /// <summary>Bakes one variant of a map. Returns null if there are errors.</summary>
    /// <param name="variant">The variant's number. Lines that are "only" for another variant are skipped.</param>
    /// <param name="tables">The config tables, which define the items, the roles and the matches on this map.</param>
    /// <param name="mistakes">Receives the error messages.</param>
    public static MapBaker? Bake(ContentLine source, string name, int variant, GameConfig tables, List<string> mistakes)
    {
        int before = mistakes.Count;
        MapBaker? baker = null;
        try
        {
            ContentLine first = source.Find("size") ?? throw source.Error("a map needs a line \"size WIDTH DEPTH\"");
            MapRow size = new(first);
            (int width, int depth) = size.Place();
            size.CheckAllRead();
            baker = new MapBaker(tables, new(0, 0, width, depth), mistakes);
            (baker.Asset.gridLenX, baker.Asset.gridLenZ) = (width, depth);
            baker.CheckSize(size);
            baker.LayGrids();
            foreach ((ContentLine line, bool both, bool opposite) in Lines(source, variant).Where(row => row.Line != first).OrderBy(row => OrderOf(row.Line))) baker.Place(line, both, opposite);
            // Don't check the rules if there are invalid lines. A required object may only seem to be missing because its line is misspelt.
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

    // Returns the pass in which a line is processed, starting at 0. Water depends on the bridges. Items, poison and decoration depend on
    // all obstacles.
    private static int OrderOf(ContentLine line) => line.Key switch { "water" => 1, "item" or "poison" or "show" or "patch" => 2, _ => 0 };

    /// <summary>
    /// Returns the numbers of all variants that occur after "only" in the map file. A map without "only" has just variant 1.
    /// </summary>
    public static IEnumerable<int> Variants(ContentLine source) => Named(source).DefaultIfEmpty(1).Distinct();

    private static IEnumerable<int> Named(ContentLine lines) =>
        lines.Below.SelectMany(line => line.Key == "only" ? Named(line).Prepend(VariantOf(line)) : Named(line));

    private static int VariantOf(ContentLine only) =>
        int.TryParse(only.Value, NumberStyles.None, CultureInfo.InvariantCulture, out int variant) ? variant
        : throw only.Error("only: must be followed by the number of a variant");

    /// <summary>Returns the lines of a variant. Those below "both" are returned twice, the second time for the opposite side.</summary>
    private static IEnumerable<(ContentLine Line, bool Both, bool Opposite)> Lines(ContentLine lines, int variant, bool both = false)
    {
        foreach (ContentLine line in lines.Below)
        {
            if (line.Key is "only" or "both" && (line.Below.Count == 0 || line is { Key: "both", Value.Length: > 0 }))
                throw line.Error($"{line.Key}: its contents must be on separate, indented lines below it");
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

    /// <summary>
    /// Runs a step and collects its error, so that all errors of a map are reported at once. Skips the step if its line already has an
    /// error, except for the line "size", where checks of the whole map report their errors.
    /// </summary>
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
            case "size": throw row.Error("must occur only once");
            case "show": Show(row); break;
            case "path": Path(row); break;
            case "patch": Patch(row); break;
            default: throw row.Error("unknown key" + NearestName.Offer(row.Kind, s_keys));
        }
    }

    /// <summary>Fills in a record's position and shape, and the name of the scene object that displays it.</summary>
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
