namespace Game;

/// <summary>The object is in a fight, until it hasn't dealt or taken a hit for some time. Then the list of its attackers is cleared.</summary>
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
