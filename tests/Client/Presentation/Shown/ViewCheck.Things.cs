/*
 * Checks bullets, food, stars and grass against the battle's state, with one LookAt overload for
 * each kind that Look calls in every frame it checks. Moving things may be anywhere between their
 * last two logic positions. Bullets and items also ask Top for the obstacle below them, and the
 * grass check relies on SeesInto, the same sight rule that decides whether a role is visible.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;

namespace Zorva.Tests;

internal sealed partial class ViewCheck
{
    /// <summary>
    /// Top overwrites this point on each call, so its content means nothing between calls.
    /// </summary>
    private static readonly PosInfo s_point = new();

    /// <summary>For each bullet, its last shot and the place where that ended.</summary>
    private readonly Dictionary<Bullet, (int ID, Vector3 Place)> _hits = [];

    private void LookAt(Bullet bullet)
    {
        if (bullet.view?.GoHolder is not { } holder) return;
        Vector3 at = holder.Transform.Position, there = bullet.model.coord.toVector3();
        if (bullet.Components.OfType<BulletMoveComponent>().Any(static flight => !flight.isCompleteMove))
        {
            Expect(Distance(at, there, bullet.model.nextCoord.toVector3()) < 0.3f, "A bullet is drawn at its position", bullet, 4, () => $"{bullet.name_bullet} at {at} instead of {there}");
            return;
        }
        // The place is stored in the first frame after the flight and kept while the id stays the
        // same. A bullet object that returns with another id gets a new entry.
        if (_hits.GetValueOrDefault(bullet).ID != bullet.id) _hits[bullet] = (bullet.id, there);
        Vector3 hit = _hits[bullet].Place;
        // Thrown bullets are drawn on the ground or the obstacle below their target.
        if (bullet.Components.Contains(bullet.componentBulletCurveMove) && at.Y > Top(at) - 0.1f) hit.Y = at.Y;
        // Unlike in flight, the height counts here and a single wrong frame is a fault.
        Expect(Vector3.Distance(at, hit) < 0.1f, "A bullet explodes where it hits", bullet, 0, () => $"{bullet.name_bullet} at {at} instead of {hit}");
    }

    private void LookAt(Item item)
    {
        if (item.view?.GoHolder is not { } holder) return;
        Vector3 at = holder.Transform.Position, from = item.model.coord.toVector3(), to = item.model.nextCoord.toVector3();
        Expect(holder.ActiveInTree && Distance(at, from, to) < 0.2f, "Food and stars are drawn at their positions", item, 6, () => $"{item.name} at {at} instead of {to}");
        // A star that is still flying may pass the corner of an obstacle.
        if (item.model.EnableCollect && Vector3.Distance(at, to) < 0.01f && holder.First<MeshRenderer>() is { } mesh)
            Expect(mesh.Transform.Position.Y > Top(at) - 0.1f, "Food and stars that can be collected aren't hidden in obstacles", item, 2, () => $"{item.name} at {at}");
    }

    /// <summary>Returns the height of the obstacle at a position. Without one, returns a height below the water.</summary>
    private static float Top(Vector3 place)
    {
        // The cast cuts coordinates to hundredths: 1.239 becomes 123 / 100.
        s_point.Set(Fix.Ratio((int)(place.X * 100), 100), Fix.Ratio((int)(place.Z * 100), 100), 0);
        // If there are no candidates, or none contains the point, the result is -1.
        return GameLogic.s_collision.GetAllCols(s_point)?.Find(static obstacle => GameLogic.s_collision.CheckColCfg(s_point, obstacle))?.f_heightClimb.toFloat() ?? -1;
    }

    private void LookAt(GrassConfig_Fix patch)
    {
        GrassConfig_Lua looks = GameMain.s_gameConfig.sceneConfig.grassConfig;
        foreach (GrassOneConfig tuft in patch.gc.listGrasses)
        {
            if (tuft.goConfig?.First<Renderer>(true)?.SharedMaterial is not { } material) continue;
            // Tufts are numbered row by row: with 10 columns, row 2 and column 3 give 23. The
            // flattened grass and the neighbors of a tuft use the same numbers as keys.
            int index = tuft.col + patch.gc.col * tuft.row;
            // Flattened grass must look opaque even if a teammate hides next to it.
            bool isFlat = GameLogic.s_grass.mapGrassFlaser[patch.gc.id].ContainsKey(index), isSeen = !isFlat && SeesInto(patch, index);
            // The shaking material can be opaque or transparent, so its alpha decides. Any other
            // material is transparent only if it is the configured alpha material.
            bool isTransparent = looks.shake.EndsWith($"/{material.Name}.mat") ? material.GetFloat("_Alpha") < 1 : looks.alpha.EndsWith($"/{material.Name}.mat");
            Expect(isTransparent == isSeen, isSeen ? "The grass around a teammate is transparent" : "Other grass is opaque", tuft, Soon, () => $"patch {patch.gc.id}, tuft {index}");
        }
    }
}
