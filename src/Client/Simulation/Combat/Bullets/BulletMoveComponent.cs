using System.Collections.Generic;

namespace Game;

/// <summary>Called when a bullet explodes.</summary>
/// <param name="targets">The roles that the bullet hit, or null if something else ended its flight.</param>
public delegate void CallBack_BulletBomb(List<Role>? targets, FixVec3 coord, Bullet bullet);

/// <summary>
/// Controls a bullet's life cycle: the bullet flies until it hits something or reaches the end of its path, explodes after a delay, and is
/// removed after another delay.
/// </summary>
public abstract class BulletMoveComponent : BaseComponent
{
    public Bullet bullet = null!;
    public BulletMeta metaBullet = null!;
    public CallBack_BulletBomb? callBack_Bomb;

    /// <summary>Whether the shot consists of several bullets.</summary>
    public bool isMultiBullet;
    public MoveEffectType moveEffectType;

    // Whether each step of the bullet's life cycle is complete: the flight, the delayed explosion, and the delayed removal.
    public bool isCompleteMove;
    public bool isCompleteDelayExplode;
    public bool isCompleteDelayDestroy;

    /// <summary>Despite its name, this is the number of logic frames since the flight ended.</summary>
    public int frameStart;

    /// <summary>The roles that the bullet hit, or null if something else ended its flight.</summary>
    public List<Role>? listTargets;

    /// <summary>Whether the flight ends when the bullet touches an enemy.</summary>
    public bool isCheckCollision;

    private readonly List<Role> _listCollisionRoles = [];

    /// <summary>Called when the bullet has reached the end of its path.</summary>
    protected readonly AfterAction arrive;

    protected BulletMoveComponent(ComponentType type)
    {
        (sType, cType, name) = (ComponentSortType.Common, type, ComponentManager.GetComponentName(type));
        arrive = () => completeMove(null);
    }

    public virtual void Init(Bullet bullet, CallBack_BulletBomb? callback, bool isMultiBullet)
    {
        this.bullet = bullet;
        metaBullet = bullet.model.meta;
        callBack_Bomb = callback;
        this.isMultiBullet = isMultiBullet;
    }

    public override void OnRemove() => bullet.Destroy();

    public override void OnAdd()
    {
        isCompleteMove = false;
        BulletModel model = bullet.model;
        Fix y = metaBullet.height + model.nextAimY;
        model.SetCoordY(y);
        model.SetNextCoordY(y);
        bullet.view.Try(static view =>
        {
            view.ResetPos();
            view.PlayFly();
        });
    }

    public override void Simulate()
    {
        if (!isCompleteMove)
        {
            checkDir();
            if (!isCheckCollision || !checkCollisionWithRole()) return;
            bullet.model.triggerType = BulletTriggerType.Collide;
            bullet.model.StopMove();
            completeMove(_listCollisionRoles);
            return;
        }

        if (!isCompleteDelayExplode)
        {
            if (frameStart >= metaBullet.explodeDelay) Explode();
        }
        else if (!isCompleteDelayDestroy && frameStart >= metaBullet.explodeDelay + metaBullet.destroyDelay) Leave();
        frameStart++;
    }

    private void Explode()
    {
        isCompleteDelayExplode = true;
        if (callBack_Bomb == null) return;
        bullet.view.Try(static view => view.PlayExplode());
        callBack_Bomb(listTargets, bullet.model.coord, bullet);
    }

    private void Leave()
    {
        isCompleteDelayDestroy = true;
        bullet.view.Try(static view => view.PlayComplete());
        bullet.ChangePos(FixVec3.Zero);
        bullet.RemoveComponent(this);
    }

    /// <summary>Ends the flight. Later calls have no effect.</summary>
    public void completeMove(List<Role>? roles)
    {
        if (isCompleteMove) return;
        isCompleteMove = true;
        isCompleteDelayExplode = isCompleteDelayDestroy = false;
        frameStart = 0;
        listTargets = roles;
        bullet.view.Try(static view => view.PlayTrigger());
    }

    public virtual void checkDir() { }

    public bool checkCollisionWithRole() =>
        CollisionUtil.CheckCollisionRole(bullet, metaBullet.radius, bullet.roleProjectile, _listCollisionRoles);
}
