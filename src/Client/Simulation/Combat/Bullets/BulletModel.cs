/*
 * Holds the flight states, radius and outcome of a bullet, and is reused from shot to shot. Init
 * resets the outcome and the destroyed flag, while Destroy drops the states and sets the flag,
 * after which BulletManager no longer renders the bullet. The collision and curve helpers are
 * created once and then kept.
 */
namespace Game;

/// <summary>A bullet's simulated state.</summary>
public sealed class BulletModel : WorldObjectModel
{
    public readonly WorldObjectStateShift shiftState = new();
    public readonly WorldObjectStateCurve curveState = new();

    /// <summary>What ended the flight.</summary>
    public BulletTriggerType triggerType;

    /// <summary>Whether the bullet has been removed from the battle.</summary>
    public bool IsDestory;

    public BulletModel() => Have(shiftState, curveState);

    /// <summary>The bullet's configuration. It changes when the bullet is reused for another shot.</summary>
    public new BulletMeta meta { get => (BulletMeta)base.meta; set => base.meta = value; }
    public new Bullet owner { get => (Bullet)base.owner; set => base.owner = value; }
    public new BulletView? view { get => (BulletView?)base.view; set => base.view = value; }
    public new BulletCollision? collision { get => (BulletCollision?)base.collision; set => base.collision = value; }
    public new BulletCurve? curve { get => (BulletCurve?)base.curve; set => base.curve = value; }

    public override void Destroy()
    {
        base.Destroy();
        // Otherwise, a reused bullet could start its next shot with the movement of the last one.
        RemoveAllStates();
        IsDestory = true;
    }

    public override void Init()
    {
        base.Init();
        // Holds unless the bullet hits an obstacle or a role, which changes it to Collide.
        triggerType = BulletTriggerType.Complete;
        IsDestory = false;
    }

    public override void initMeta()
    {
        if (meta == null) return;
        base.initMeta();
        // BulletCollision uses RealRadius for obstacles, but hits on roles read the configured
        // radius directly.
        RealRadius = MaxRadius = meta.radius;
    }

    public override void initCollision()
    {
        base.initCollision();
        collision ??= new BulletCollision(this);
        collision.Init();
        collision.CheckStrength = false;
    }

    public override void initCurve()
    {
        base.initCurve();
        curve ??= new BulletCurve(this);
    }
}
