/*
 * Computes the end point and duration of a throw from the configuration and the skill's context,
 * then leaves the movement to the model's curve state. Init must run before OnAdd, which reads the
 * bullet and its configuration. The arrive callback ends the flight.
 */
namespace Game;

/// <summary>Moves a bullet in an arc. It can't hit anything during the flight.</summary>
public sealed class BulletCurveMoveComponent() : BulletMoveComponent(ComponentType.BulletCurveMove)
{
    public new CurveBulletMeta metaBullet => (CurveBulletMeta)base.metaBullet;

    public override void Init(Bullet bullet, CallBack_BulletBomb? callback, bool isMultiBullet)
    {
        base.Init(bullet, callback, isMultiBullet);
        moveEffectType = MoveEffectType.Curve;
        // Simulate then skips the test for roles, so the explosion callback gets null instead of a
        // list of targets.
        isCheckCollision = false;
    }

    public override void OnAdd()
    {
        base.OnAdd();
        Fix distance = ConfigMetaUtil.BulletCurve_Distance(metaBullet, bullet.context);
        int duration = ConfigMetaUtil.BulletCurve_Duration(metaBullet, bullet.context);
        FixVec3 end = SkillUtil.CaculateEndCoordByDistance(bullet, isMultiBullet, metaBullet.isFree, distance, bullet.context);

        FixVec3 from = bullet.model.coord;
        from.y += metaBullet.height;
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(metaBullet.lineType, from, end, duration, arrive);
        param.top = metaBullet.top;
        param.isTop = metaBullet.lineType == CurveLineType.Para;
        bullet.model.StartCurve(param);
    }
}
