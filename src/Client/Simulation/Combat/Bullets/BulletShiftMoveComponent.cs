/*
 * Sets up a straight flight from the bullet's configuration and, for a tracking bullet, turns its
 * model towards a target that is chosen only once. Init has to run before OnAdd, which reads the
 * isTracking flag set there. OnAdd picks the target and starts the shift, and checkDir then uses
 * that target and the model's moveDir to update the facing.
 */
using System.Collections.Generic;

namespace Game;

/// <summary>
/// Moves a bullet in a straight line. A tracking bullet only rotates to face its target: it doesn't change its course.
/// </summary>
public sealed class BulletShiftMoveComponent() : BulletMoveComponent(ComponentType.BulletShiftMove)
{
    public new ShiftBulletMeta metaBullet => (ShiftBulletMeta)base.metaBullet;
    public bool isTracking;
    public Role? trackingTarget;

    public override void Init(Bullet bullet, CallBack_BulletBomb? callback, bool isMultiBullet)
    {
        base.Init(bullet, callback, isMultiBullet);
        moveEffectType = MoveEffectType.Shift;
        isCheckCollision = GameDefine.CollisionEnemyComplete(metaBullet.stopCondType);
        isTracking = metaBullet.tracking;
    }

    public override void OnAdd()
    {
        base.OnAdd();
        // Stays null for a bullet that doesn't track or finds no candidate, and checkDir then
        // leaves the angle alone.
        trackingTarget = isTracking ? selectByFavorite() : null;

        ShiftMoveParam param = MoveParamManager.GetShiftMoveParam();
        param.roleTrigger = bullet.roleProjectile;
        param.speed = ConfigMetaUtil.BulletShift_Speed(metaBullet, bullet.context);
        // If the phases are rejected, the flight isn't started and arrive isn't registered as its
        // callback.
        if (!param.SetPhases(
            ConfigMetaUtil.BulletShift_Speed_T0(metaBullet, bullet.context),
            ConfigMetaUtil.BulletShift_Speed_T1(metaBullet, bullet.context),
            ConfigMetaUtil.BulletShift_Speed_T2(metaBullet, bullet.context)))
        {
            GameUtil.LogError("BulletShiftMoveComponent.OnAdd: Shift speed t0,t1,t2 can not be all empty !", GameUtil.CHANNEL_SKILL, true);
            return;
        }
        param.stopCondType = metaBullet.stopCondType;
        param.top = metaBullet.height;
        param.offLeftRight = metaBullet.offLeftRight;
        param.offFrontBack = metaBullet.offFrontBack;
        param.callback = arrive;
        bullet.model.StartShift(param);
        // StartShift has moved the bullet to its start position, so move the view there as well.
        bullet.view.Try(static view => view.ResetPos());
    }

    /// <summary>
    /// Selector is static and each call narrows the same selection, so Source must come first. The
    /// grass filter is skipped for a caster that is in the Grass state itself.
    /// </summary>
    private Role? selectByFavorite()
    {
        Role caster = bullet.roleProjectile;
        Selector.Source(GameLogic.s_roles.All(), true);
        Selector.ExcludeOwn(caster, bullet.metaAction.favorite);
        Selector.Visiable();
        if (!caster.model.HasState(StateType.Grass)) Selector.NotInGrass(1);
        Selector.Favorite(caster, bullet.metaAction.favorite, false);
        List<Role> chosen = Selector.GetSelectedRaw();
        return chosen.Count > 0 ? chosen[0] : null;
    }

    public override void checkDir()
    {
        if (trackingTarget == null) return;
        BulletModel model = bullet.model;
        FixVec3 way = trackingTarget.model.coord - model.coord, dir = model.moveDir;
        Fix lengths = way.GetMagnitude() * dir.GetMagnitude();
        // If the bullet is exactly at the target's position, there is no direction to turn to.
        if (lengths == 0) return;

        // The quotient is the cosine of the angle. Rounding can push it slightly past 1 or -1,
        // where Acos is undefined, hence the clamp.
        Fix angle = FixMath.Acos(FixMath.Min(FixMath.Max(way.Dot(dir) / lengths, -1), 1));
        // The sign of the cross product's y picks the side to turn to, and sensitivity caps the
        // size. With a sensitivity of 0.1, an angle of 0.5 gives a turn of 0.1 or -0.1, and an
        // angle of 0.05 is turned in full.
        Fix turn = way.Cross(dir).y < 0 ? FixMath.Min(angle, metaBullet.sensitivity) : FixMath.Max(-angle, -metaBullet.sensitivity);
        // The turn starts from moveDir, not from the current Angle, so the result is at most
        // sensitivity away from the direction of movement.
        model.Angle = MathUtil.FixVector3toAngle(FixTrans3.MakeRotationY(turn) * dir);
    }
}
