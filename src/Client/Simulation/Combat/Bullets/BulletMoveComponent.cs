using System.Collections.Generic;

namespace Game;

/// <param name="targets">The roles that it ran into; nothing when its flight ended otherwise.</param>
public delegate void CallBack_BulletBomb(List<Role>? targets, FixVec3 coord, Bullet bullet);

/// <summary>
/// The life of a bullet: it flies until its way is over or something stops it, explodes after a while, and leaves the
/// battle after another one.
/// </summary>
public abstract class BulletMoveComponent : BaseComponent
{
    public Bullet bullet = null!;
    public BulletMeta metaBullet = null!;
    public CallBack_BulletBomb? callBack_Bomb;

    /// <summary>The shot has fired others beside it.</summary>
    public bool isMultiBullet;
    public MoveEffectType moveEffectType;

    // The steps of its end, one after the other.
    public bool isCompleteMove;
    public bool isCompleteDelayExplode;
    public bool isCompleteDelayDestroy;

    /// <summary>The frames since its flight ended.</summary>
    public int frameStart;

    /// <summary>Who stopped it.</summary>
    public List<Role>? listTargets;

    /// <summary>The first enemies that it touches stop it.</summary>
    public bool isCheckCollision;

    private readonly List<Role> _listCollisionRoles = [];

    /// <summary>Ends the flight where its way ends.</summary>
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

    /// <summary>Ends the flight, once.</summary>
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
