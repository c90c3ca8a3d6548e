namespace Game;

/// <summary>The state of a role that is in its own team's base, where it can deliver stars.</summary>
public class WorldObjectStateVictory() : WorldObjectStateArea<VictoryConfig_Fix>(StateType.Victory);
