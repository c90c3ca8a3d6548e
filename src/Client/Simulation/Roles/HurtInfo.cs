namespace Game;

/// <summary>The cause of damage.</summary>
public enum HurtType
{
    None = 0,
    RoleAttack = 1,
    Drowning = 2,
    FoodAttack = 3,
    Poison = 4,
}

/// <summary>The source of damage that a role has taken.</summary>
/// <param name="attackerID">The attacking role's id, or -1 if the damage didn't come from a role.</param>
public readonly record struct HurtInfo(int attackerID, HurtType typeHurt);
