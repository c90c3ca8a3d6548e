namespace Game;

public class WorldObjectStatePoison : WorldObjectState
{
    public WorldObjectStatePoison() => type = StateType.Poison;
}
