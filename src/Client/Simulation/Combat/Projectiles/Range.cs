namespace Game;

/// <summary>Fires bullets. Its effects happen where they explode.</summary>
public partial class Range() : Projectile(ActionProjectileType.Range);
