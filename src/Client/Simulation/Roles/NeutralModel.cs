namespace Game;

/// <summary>A neutral creature's simulated state.</summary>
public sealed class NeutralModel() : RoleModel(new NeutralStateDead());
