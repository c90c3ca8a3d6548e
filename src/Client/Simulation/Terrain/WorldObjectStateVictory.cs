namespace Game;

/// <summary>The state of being in the team's base, where roles deliver their stars.</summary>
public class WorldObjectStateVictory() : WorldObjectStateArea<VictoryConfig_Fix>(StateType.Victory);
