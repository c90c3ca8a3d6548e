using System;

namespace Game;

// Determines the height at which a role is drawn. In water, next to bridges and during jumps, it differs from the simulated height.
public partial class RoleView
{
    private static readonly PosInfo s_feet = new();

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
        if (_swims) return MathF.Min(height, (model.meta.height * LogicConst.g_flopBili).toFloat());
        // In the simulation, a role only rises once its centre is on a bridge. Draw it on the planks as soon as its feet touch them. Roles
        // with a negative height are in holes.
        return height >= 0 && TouchedBridge is { } bridge ? MathF.Max(height, bridge.heightY.toFloat()) : height;
    }

    private CollideConfig_Fix? TouchedBridge
    {
        get
        {
            s_feet.Set(model.nextCoord.x, model.nextCoord.z, model.RealRadius);
            return GameLogic.s_collision.GetGridCell(s_feet) is { } cell ? (CollideConfig_Fix?)CollisionResult.GetCollideBridge(s_feet, cell) : null;
        }
    }
}
