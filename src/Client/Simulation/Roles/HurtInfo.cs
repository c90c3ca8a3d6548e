namespace Game;

/// <summary>What took hit points.</summary>
public enum HurtType
{
    None = 0,
    RoleAttack = 1,
    Drowning = 2,
    FoodAttack = 3,
    Poison = 4,
}

/// <param name="attackerID">-1 when it was no role.</param>
public readonly record struct HurtInfo(int attackerID, HurtType typeHurt);
