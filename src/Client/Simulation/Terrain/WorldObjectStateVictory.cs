namespace Game;

/// <summary>Being where the team brings its stars.</summary>
public class WorldObjectStateVictory : WorldObjectStateCollision
{
    public new VictoryConfig_Fix? body;

    public WorldObjectStateVictory() => type = StateType.Victory;

    public override void Reset() => body = null;

    public void Init(WorldObjectModel model, VictoryConfig_Fix vc) => body = vc;
}
