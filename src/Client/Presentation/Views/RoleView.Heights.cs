using System;

namespace Game;

// Determines the height at which a role is drawn. In water and during jumps, it differs from the simulated height.
public partial class RoleView
{
    private bool _swims;

    private WorldObjectCurve? Flight => model.curve is { info: not null } flight ? flight : null;

    protected override float ShownHeight()
    {
        // Don't update _swims for a dead role. It has left the water state, but its body must stay at the same height.
        if (model.Alive) _swims = model.HasState(StateType.Water) && !model.IsMoving();
        if (Flight is { } flight) return flight.ShownHeight();
        float height = model.nextCoord.y.toFloat();
        // In the simulation, a role that dashes or is thrown into water stays at the height of the shore. Draw it as deep as a swimming
        // role, so that it doesn't float above the water.
        return _swims ? MathF.Min(height, (model.meta.height * LogicConst.g_flopBili).toFloat()) : height;
    }
}
