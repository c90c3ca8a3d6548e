using System.Linq;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>Tells which scene object lies under a point of the screen, in pixels from the lower left.</summary>
public static class RaycastHitUtil
{
    public static SceneObject? RaycastHit(Camera camera, Vector2 screenPos) => RayCast.First(camera.ScreenRay(screenPos))?.Owner;

    /// <summary>Whether the object lies there, also behind others.</summary>
    public static bool RaycastHit(Camera camera, Vector2 screenPos, SceneObject goSrc) =>
        goSrc.ActiveInTree && goSrc.Components.OfType<Renderer>().Any(renderer => renderer.Enabled && RayCast.Hits(camera.ScreenRay(screenPos), renderer));
}
