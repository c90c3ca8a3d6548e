/*
 * Puts an object into the first grass area that contains its current position, unless it is
 * already in grass and not leaving.
 */
namespace Game;

public sealed class CollisionGrassAction : CollisionAction
{
    private readonly PosInfo _tempPI = new();

    /// <summary>Whether the map has any grass.</summary>
    public bool bNeedCheckGrass;

    public void CheckEnterGrass()
    {
        if (model.preCoord == model.coord && model.EnableSquash == model.IsSquashed) return;
        WorldObjectStateGrass? state = model.GetGrassState();
        if (state is { isLeave: false }) return;

        Fix x = model.coord.x, z = model.coord.z;
        _tempPI.Set(x, z, 0);
        if (manager.GetAllGrasses(_tempPI) is not { } areas) return;
        foreach (GrassConfig_Fix area in areas)
        {
            // An object that is leaving grass can only enter a different area.
            if (state != null && area.gc.id == state.body?.gc.id) continue;
            // w and h are half sizes, edges included: x 10 with w 2 covers 8 to 12.
            if (area.x - area.w > x || x > area.x + area.w || area.z - area.h > z || z > area.z + area.h) continue;
            model.EnterGrass(area);
            return;
        }
    }
}
