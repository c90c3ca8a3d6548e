namespace Game;

/// <summary>The configuration of an effect that pushes the target along the ground.</summary>
public sealed class ShiftEffectMeta : MoveEffectMeta
{
    public SpeedPhases phases = new();
    public StopConditionType stopCondType;
    public Fix collide_radius;

    public override void Read(ConfigRow row)
    {
        base.Read(row);
        phases = SpeedPhases.Read(row);
        stopCondType = row.Kind<StopConditionType>("stopCondition");
        collide_radius = row.Hundredths("collide_radius");
        moveEffectType = MoveEffectType.Shift;
    }
}
