namespace Game;

/// <summary>Being where the team brings its stars.</summary>
public class WorldObjectStateVictory() : WorldObjectStateArea<VictoryConfig_Fix>(StateType.Victory);
