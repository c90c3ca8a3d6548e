using System;

namespace Game;

// The height at which a role is drawn. In water and during jumps, it differs from the simulated one.
public partial class RoleView
{
    private bool _swims;

    private WorldObjectCurve? Flight => model.curve is { info: not null } flight ? flight : null;

    /// <summary>Continues from the height last shown, so that there is no visible jump.</summary>
    private void GoOnFrom(float height)
    {
        CoordSrc.Y += height - model.coord.y.toFloat();
        CoordDelta.Y = ShownHeight() - CoordSrc.Y;
    }

    private float ShownHeight()
    {
        // A dead role is no longer in the water state, but must stay at the same height.
        if (model.Alive) _swims = model.HasState(StateType.Water) && !model.IsMoving();
        if (Flight is { } flight) return flight.ShownHeight();
        float height = model.nextCoord.y.toFloat();
        // In the simulation, a role that dashes or is thrown into water keeps the height of the shore. Draw it as deep as any swimming role.
        return _swims ? MathF.Min(height, (model.meta.height * LogicConst.g_flopBili).toFloat()) : height;
    }
}
