namespace Game;

/// <summary>
/// This state is active while an object is in a fight, which means that it has recently hit somebody or been hit. When the state ends, the
/// list of the object's attackers is cleared.
/// </summary>
public class WorldObjectStateFight() : WorldObjectState(StateType.Fight)
{
    public int fightStateCounter;

    public override void Reset() => fightStateCounter = 0;

    public override void Simulate()
    {
        fightStateCounter++;
        if (fightStateCounter >= GameLogic.s_match.matchMeta.escape_frame) model.ExitFight();
    }

    public override void Leave()
    {
        base.Leave();
        ((RoleModel)model).ClearHurt();
    }
}
