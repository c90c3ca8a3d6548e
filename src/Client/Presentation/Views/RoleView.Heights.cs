using System;

namespace Game;

// How high a role is drawn: in the water and in a leap not where the rules have it.
public partial class RoleView
{
    private bool _swims;

    private WorldObjectCurve? Flight => model.curve is { info: not null } flight ? flight : null;

    /// <summary>Leads it on from where the last logic frame did, so that it never jumps up or down.</summary>
    private void GoOnFrom(float height)
    {
        CoordSrc.Y += height - model.coord.y.toFloat();
        CoordDelta.Y = ShownHeight() - CoordSrc.Y;
    }

    private float ShownHeight()
    {
        // The dead are in no state any more, but stay where they are.
        if (model.Alive) _swims = model.HasState(StateType.Water) && !model.IsMoving();
        if (Flight is { } flight) return flight.ShownHeight();
        float height = model.nextCoord.y.toFloat();
        // Whoever dashes or is thrown into water stands there as high as on the bank. To the eye it swims as deep as one that jumped in.
        return _swims ? MathF.Min(height, (model.meta.height * LogicConst.g_flopBili).toFloat()) : height;
    }
}
