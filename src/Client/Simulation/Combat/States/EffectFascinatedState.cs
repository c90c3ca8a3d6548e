namespace Game;

/// <summary>
/// Fascinated by whoever laid it: it turns toward that role. It also walks there when something keeps it from letting go
/// of its steering, as fear does.
/// </summary>
public sealed class EffectFascinatedState() : BaseEffectState(EffectStateType.EffectFascinatedState)
{
    public override void OnAdd()
    {
        base.OnAdd();
        Steering.Let(owner.model, false);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        Steering.Let(owner.model, true);
    }

    public override void Simulate()
    {
        base.Simulate();
        if (owner == null) return;
        FixVec3 way = TriggerRole.model.Coord - owner.model.Coord;
        owner.model.Angle = MathUtil.FAtan2(way.z, way.x);
    }
}
