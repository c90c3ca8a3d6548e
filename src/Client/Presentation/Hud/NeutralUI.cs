namespace Game;

/// <summary>What hovers over a neutral creature.</summary>
public class NeutralUI(RoleView view) : RoleUI(view);
