using System.Collections.Generic;
using System.Linq;
using Game;

namespace Zorva.ContentTool;

/// <summary>Creates the ground and water of a map and its surroundings.</summary>
internal sealed class MapGround(MapScene scene, Area map)
{
    // Heights in units.
    private const float BankHeight = 0.03f, KerbHeight = 0.16f;

    // Widths in hundredths of a unit.
    private const int BankWidth = 25, KerbWidth = 25, EdgeWidth = 10, ShadeWidth = 15, SeenBeyond = 2500;

    /// <summary>
    /// How far the ground extends beyond the map, in hundredths of a unit. Roles can stand partly outside the map, since only their centre
    /// must stay inside.
    /// </summary>
    private const int Overhang = 70;

    private readonly Area _ground = map.Grown(Overhang);

    /// <summary>The map and the part of its surroundings that the camera can see.</summary>
    public Area Seen { get; } = map.Grown(SeenBeyond);

    /// <param name="waters">The areas of water to draw. Water that reaches the map's border must already extend beyond it.</param>
    /// <param name="covered">Areas where the ground is hidden. It isn't drawn there, to save rendering time.</param>
    public void Paint(List<Area> waters, List<Area> paths, List<Area> covered)
    {
        foreach (Area land in _ground.Without(waters))
        {
            // Let the parts overlap slightly. Otherwise, bright dots would be visible at the seams.
            foreach (Area part in land.Without(covered)) scene.Paint(part.Grown(1).Within(land), "ground", 0);
        }
        foreach (Area edge in paths.SelectMany(path => path.Grown(EdgeWidth).Within(_ground).Without(paths.Concat(waters)))) scene.Paint(edge, "path.edge", 0.02f);
        foreach (Area land in Seen.Without(waters.Prepend(_ground))) scene.Paint(land, "surroundings", 0);
        foreach (Area kerb in _ground.Grown(KerbWidth).Without(waters.Prepend(_ground))) PaintRim(kerb, KerbHeight, "block");
        List<Area> lands = [.. Seen.Without(waters)];
        foreach (Area water in waters)
        {
            scene.PaintWater(water, TerrainParam.WaterLevel);
            // The bank also covers the edge of the water. Otherwise, roles at the shore would stand half in the air, since only their centre
            // must be on land.
            Area shore = water.Grown(BankWidth);
            foreach (Area land in lands.Where(shore.Overlaps)) PaintRim(land.Grown(BankWidth).Within(shore), BankHeight, "water.bank");
        }
    }

    /// <summary>Adds dark ground below tall grass. This is cheaper than real shadows.</summary>
    public void Shade(Area grass) => scene.Paint(grass.Grown(ShadeWidth), "grass.shade", 0.025f);

    /// <summary>Adds a kerb or bank that reaches below the water surface.</summary>
    private void PaintRim(Area area, float height, string colour) =>
        scene.Paint($"box {area.Width / 100f} {height + 0.4f} {area.Depth / 100f} at {(area.X1 + area.X2) / 200f} -0.4 {(area.Z1 + area.Z2) / 200f} colour {colour}");
}
