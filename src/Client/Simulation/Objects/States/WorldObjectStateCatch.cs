namespace Game;

public class WorldObjectStateCatch : WorldObjectState
{
    public WorldObjectStateCatch() => type = StateType.Catch;
}
