namespace Game;

/// <summary>The part of a neutral creature that is simulated.</summary>
public sealed class NeutralModel : RoleModel
{
    public new readonly NeutralStateDead deadState = new();

    public override NeutralStateDead GetDeadStateRaw() => deadState;
}
