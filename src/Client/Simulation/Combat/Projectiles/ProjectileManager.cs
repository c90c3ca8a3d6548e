namespace Game;

/// <summary>All active projectiles.</summary>
public sealed class ProjectileManager : LiveManager<Projectile>
{
    /// <summary>Creates a projectile without launching it.</summary>
    public Projectile CreateProjectile(ActionProjectileType type) => type == ActionProjectileType.Melee ? new Melee() : new Range();

    public void Simulate()
    {
        foreach (Projectile projectile in walk.Backward(list)) projectile.Try(static projectile => projectile.Simulate());
    }
}
