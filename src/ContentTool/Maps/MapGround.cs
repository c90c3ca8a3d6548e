using System.Collections.Generic;
using System.Linq;
using Game;

namespace Zorva.ContentTool;

/// <summary>Paints the ground of a map and around it, and the rivers in it.</summary>
internal sealed class MapGround(MapScene scene, Area map)
{
    // In units.
    private const float BankHeight = 0.03f, KerbHeight = 0.16f;

    // In hundredths.
    private const int BankWidth = 28, KerbWidth = 25, EdgeWidth = 10, ShadeWidth = 15, SeenBeyond = 2500;

    /// <summary>Only the middle of a role stays on the map: so much of it reaches over the edge.</summary>
    private const int Overhang = 70;

    private readonly Area _ground = map.Grown(Overhang);

    /// <summary>The map, and as much around it as the camera sees.</summary>
    public Area Seen { get; } = map.Grown(SeenBeyond);

    /// <param name="waters">As they are seen: rivers go on where the map ends.</param>
    /// <param name="covered">Nobody sees the ground below these, so it is left out: without a graphics card a hidden surface costs as much as a seen one.</param>
    public void Paint(List<Area> waters, List<Area> paths, List<Area> covered)
    {
        foreach (Area land in _ground.Without(waters))
        {
            // They overlap a little, or light dots would show through the seams.
            foreach (Area part in land.Without(covered)) scene.Paint(part.Grown(1).Within(land), "ground", 0);
        }
        foreach (Area edge in paths.SelectMany(path => path.Grown(EdgeWidth).Within(_ground).Without(paths.Concat(waters)))) scene.Paint(edge, "path.edge", 0.02f);
        foreach (Area land in Seen.Without(waters.Prepend(_ground))) scene.Paint(land, "surroundings", 0);
        foreach (Area kerb in _ground.Grown(KerbWidth).Without(waters.Prepend(_ground))) PaintRim(kerb, KerbHeight, "block");
        foreach (Area water in waters)
        {
            scene.PaintWater(water, TerrainParam.WaterLevel);
            foreach (Area bank in water.Grown(BankWidth).Without(waters)) PaintRim(bank, BankHeight, "water.bank");
        }
    }

    /// <summary>The dark ground below tall grass, in place of shadows that would be thrown anew in every picture.</summary>
    public void Shade(Area grass) => scene.Paint(grass.Grown(ShadeWidth), "grass.shade", 0.025f);

    /// <summary>It reaches below the water.</summary>
    private void PaintRim(Area area, float height, string colour) =>
        scene.Paint($"box {area.Width / 100f} {height + 0.4f} {area.Depth / 100f} at {(area.X1 + area.X2) / 200f} -0.4 {(area.Z1 + area.Z2) / 200f} colour {colour}");
}
