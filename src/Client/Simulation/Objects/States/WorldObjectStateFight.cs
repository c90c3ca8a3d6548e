namespace Game;

/// <summary>Lasts until no blow has been given or taken for a while.</summary>
public class WorldObjectStateFight : WorldObjectState
{
    private WorldObjectModel _model = null!;
    public int fightStateCounter;

    public WorldObjectStateFight() => type = StateType.Fight;

    public override void Reset() => fightStateCounter = 0;

    public void Init(WorldObjectModel model)
    {
        Reset();
        _model = model;
    }

    public override void Simulate()
    {
        fightStateCounter++;
        if (fightStateCounter >= GameLogic.s_match.matchMeta.escape_frame) _model.ExitFight();
    }
}
