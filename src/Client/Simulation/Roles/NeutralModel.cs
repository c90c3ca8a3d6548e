namespace Game;

/// <summary>The part of a neutral creature that is simulated.</summary>
public sealed class NeutralModel() : RoleModel(new NeutralStateDead());
