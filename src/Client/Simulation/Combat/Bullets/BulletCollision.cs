/*
 * Checks a bullet's next position against obstacles and applies the contact to its flight.
 * checkCollision gathers the colliders that the bullet would touch, ruins those in the destroy
 * list, and passes the current shift to Meet if there are others. Meet then completes, bounces or
 * traces the shift, depending on its stop condition.
 */
namespace Game;

/// <summary>Collision detection for bullets. Bullets thrown in an arc fly over all obstacles.</summary>
public sealed class BulletCollision(BulletModel model) : WorldObjectCollision(model)
{
    public new Bullet owner => (Bullet)base.owner;
    public new BulletModel model => (BulletModel)base.model;
    public new BulletView? view => (BulletView?)base.view;

    public override void checkCollision()
    {
        if (model.HasState(StateType.Curve)) return;
        WorldObjectStateShift? shift = model.GetShiftState();
        CollisionResult result = tempColResult;
        result.Clear();
        result.isCheckWaterAsCollide = false;
        result.shiftState = shift;
        tempPI.Set(model.nextCoord.x, model.nextCoord.z, model.RealRadius);
        CheckCollides(tempPI, model.EnableDestroyCollider, result, false);
        foreach (CollideConfig_Fix col in result.listDestroyCollides) manager.RuinColImmediatly(col);
        // Colliders in the destroy list alone don't affect the flight: the bullet breaks them and
        // flies on.
        if (shift != null && result.listNormalCollides.Count > 0) Meet(shift);
    }

    private void Meet(WorldObjectStateShift shift)
    {
        if (GameDefine.CollisionColliderComplete(shift.stopCondType))
        {
            shift.Complete();
            // Replaces the Complete that the model's Init sets, which tells this ending from a
            // flight that ran its full path.
            model.triggerType = BulletTriggerType.Collide;
            if (!GameLog.s_logEnable || !GameLog.IsLog(GameLogType.Skill_StateShiftCollision)) return;
            GameUtil.LogInfo(
                $"BulletCollision.checkCollision: Stop move, shift collision collide! Frame: {shift.frame}, ID: {owner.id}, Name: {owner.name}",
                GameUtil.CHANNEL_SKILL, true);
        }
        else if (GameDefine.CollisionColliderChangeTanDir(shift.stopCondType)) Bounce(shift);
        else if (GameDefine.CollisionColliderChangeMirrorDir(shift.stopCondType)) Trace(shift);
    }
}
