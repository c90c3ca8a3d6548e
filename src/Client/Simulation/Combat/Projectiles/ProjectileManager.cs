namespace Game;

/// <summary>What the actions of skills have launched and is still under way.</summary>
public sealed class ProjectileManager : LiveManager<Projectile>
{
    /// <summary>A new one that isn't under way yet.</summary>
    public Projectile CreateProjectile(ActionProjectileType type) => type == ActionProjectileType.Melee ? new Melee() : new Range();

    public void Simulate()
    {
        foreach (Projectile projectile in walk.Backward(list)) projectile.Try(static projectile => projectile.Simulate());
    }
}
