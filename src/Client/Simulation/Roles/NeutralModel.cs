namespace Game;

/// <summary>The part of a neutral creature that is simulated.</summary>
public sealed class NeutralModel : RoleModel
{
    public new readonly NeutralStateDead deadState = new();

    public override NeutralStateDead GetDeadStateRaw() => deadState;

    /// <summary>Makes it what it was before its first life. Whoever takes it gives it its place.</summary>
    public void BecomeNew()
    {
        RemoveAllStates();
        RemoveDeadState();
        RemoveGrassState();
        RemoveVictoryState();
        recoveryState.Reset();
        owner.RemoveAllEffectStates();
        ClearHurt();
        Renew();
        SetStarPower(0);
        Life = GameLogic.s_match.matchMeta.life_max;
        view?.Revive();
    }
}
