using System.Linq;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>Finds the scene object at a screen position, given in pixels from the lower left.</summary>
public static class RaycastHitUtil
{
    public static SceneObject? RaycastHit(Camera camera, Vector2 screenPos) => RayCast.First(camera.ScreenRay(screenPos))?.Owner;

    /// <summary>Returns whether <paramref name="goSrc"/> is at the screen position. Objects in front of it are ignored.</summary>
    public static bool RaycastHit(Camera camera, Vector2 screenPos, SceneObject goSrc) =>
        goSrc.ActiveInTree && goSrc.Components.OfType<Renderer>().Any(renderer => renderer.Enabled && RayCast.Hits(camera.ScreenRay(screenPos), renderer));
}
