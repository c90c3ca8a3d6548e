namespace Game;

/// <summary>Lasts until no blow has been given or taken for a while. Then it is forgotten who struck.</summary>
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
