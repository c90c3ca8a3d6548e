/*
 * Runs a ranged attack in logic frames: Simulate first checks whether the attack is over, then
 * fires the bullets due in this frame, then applies the effects of waiting explosions. A fired
 * bullet's movement component receives the bulletBomb callback, which only records the explosion
 * in listBulletBombInfos; Simulate later takes it out and passes it to bulletEffect. Two counters
 * decide the end: the attack is over once as many explosions have been processed as bullets were
 * fired. Init must run before DoProjectile, which reads hasBullet.
 */
using System;
using System.Collections.Generic;

namespace Game;

/// <summary>A ranged attack, which fires bullets. The attack's effects are applied one logic frame after a bullet explodes.</summary>
public sealed class Range : Projectile
{
    public bool hasBullet = true;

    /// <summary>The number of bullets fired so far.</summary>
    public int bulletGenCount;

    /// <summary>The number of explosions whose effects have been executed.</summary>
    public int bulletBombCount;

    /// <summary>The logic frame in which the last bullet is fired, counted from the start of the attack.</summary>
    public int bulletGenMaxFrame;
    /// <summary>
    /// Filled by bulletBomb and emptied by Simulate. An entry is either here or in _spareInfos, and
    /// in neither while its effects run.
    /// </summary>
    public readonly List<BulletBombInfo> listBulletBombInfos = [];

    private readonly Stack<BulletBombInfo> _spareInfos = [];
    /// <summary>
    /// Created once and handed to each bullet's movement, since converting the method to a delegate
    /// at every launch would allocate.
    /// </summary>
    private readonly CallBack_BulletBomb _bulletBomb;

    public Range() : base(ActionProjectileType.Range) => _bulletBomb = bulletBomb;

    /// <summary>
    /// Resets only what changes during an attack. hasBullet and bulletGenMaxFrame stay, because
    /// they come from the tables and SkillAction calls Init only when it creates a projectile, not
    /// when it reuses one.
    /// </summary>
    public override void Clear()
    {
        base.Clear();
        bulletGenCount = bulletBombCount = 0;
        foreach (BulletBombInfo info in listBulletBombInfos) _spareInfos.Push(info);
        listBulletBombInfos.Clear();
    }

    public override void Init(ActionMeta am, ProjectileMeta pm, Role trigger, int skillOpType, int sequenceID, int actionID)
    {
        base.Init(am, pm, trigger, skillOpType, sequenceID, actionID);
        hasBullet = pm.bullets.Count > 0;
        bulletGenMaxFrame = 0;
        // The bullets needn't be sorted by frame: frames 0, 6 and 4 give 6.
        foreach (BulletMeta bullet in pm.bullets) bulletGenMaxFrame = Math.Max(bulletGenMaxFrame, bullet.frame);
    }

    public override void DoProjectile(bool bExeOnce)
    {
        // Without bullets, bulletGenCount would stay 0 and CanComplete would keep the attack open
        // for as long as the caster is alive and in battle.
        if (hasBullet) base.DoProjectile(bExeOnce);
        else Destroy();
    }

    public override void Simulate()
    {
        base.Simulate();
        if (CanComplete())
        {
            Destroy();
            return;
        }
        // Copy currentFrame: an effect may end this attack and start a new one with the same object, which resets the counter.
        int frame = currentFrame;
        foreach (BulletMeta bullet in metaProjectile.bullets)
        {
            if (bullet.frame == frame && triggerRole.IsInBattle) bulletFire(bullet);
        }
        // Goes backward so that explosions added by an effect land behind i and wait for a later
        // call.
        for (int i = listBulletBombInfos.Count - 1; i >= 0; i--)
        {
            // The first check is needed because an effect can reset the attack and empty the list
            // during this loop. Postponed explosions stay in the list and aren't counted yet.
            if (i >= listBulletBombInfos.Count || listBulletBombInfos[i].frameStart < 0) continue;
            BulletBombInfo info = listBulletBombInfos[i];
            // Removed and counted before the effects run, because they may restart this attack.
            // Otherwise Clear would put the entry into the pool a first time before the push
            // below, and the new attack would start with a count of 1.
            listBulletBombInfos.RemoveAt(i);
            bulletBombCount++;
            bulletEffect(info.bomb_Targets, info.bomb_Coord, info.bullet, info.triggerType, info.bomb_BM);
            // Returned only now, so that an explosion raised by the effects can't reuse this entry
            // and overwrite the target list they are working on.
            _spareInfos.Push(info);
        }
        SkillLog.Write(GameLogType.Skill_BulletFrame, triggerRole.id,
            $"Range.Simulate: Role id: {triggerRole.id}, Role name: {triggerRole.name}, Bullet id: {id}{Counts()}");
    }

    /// <summary>
    /// A dead caster ends the attack even if explosions are waiting. Otherwise, with bullets at
    /// frames 3 and 8, the earliest end is frame 9, provided that both explosions have been
    /// processed.
    /// </summary>
    public override bool CanComplete() => !triggerRole.model.Alive || (HasFired && bulletBombCount >= bulletGenCount);

    // A creature that has left the battle fires no more bullets, but those in flight still hit.
    private bool HasFired => !triggerRole.IsInBattle || (currentFrame > bulletGenMaxFrame && bulletGenCount > 0);

    private void bulletFire(BulletMeta bm)
    {
        int count = ConfigMetaUtil.Bullet_Count(bm, context);
        if (count < 1) return;
        int angle = ConfigMetaUtil.Bullet_Angle(bm, context);
        // Spreads the bullets evenly around the facing direction. With 3 bullets and an angle of
        // 60, step and half are 30, which gives 30, 0 and -30 degrees. Integer division may narrow
        // the fan: 4 bullets over 50 degrees get a step of 16, so 25, 9, -7 and -23.
        int step = count >= 2 ? angle / (count - 1) : 0, half = count >= 2 ? angle / 2 : 0;
        FixTrans3 first = FixTrans3.MakeRotationY(half);
        FixVec3 facing = triggerRole.model.Facing.Normalize();
        for (int i = 0, turn = 0; i < count; i++, turn -= step)
        {
            FixVec3 way = first.RotateY(turn) * facing;
            // Gives up the rest of the salvo if no bullet is created. Only created bullets are
            // counted, so CanComplete doesn't wait for the others.
            if (GameScene.s_gameBullet.CreateBullet(bm.bulletId) is not { } bullet) return;
            Place(bullet, bm, way);
            Launch(bullet, bm, count > 1);
            bulletGenCount++;
            SkillLog.Write(GameLogType.Skill_BulletFire, triggerRole.id,
                $"Range.bulletFire: Role id:{triggerRole.id}, Role name: {triggerRole.name}, Bullet id: {bm.bulletId}, Bullet type: {bm.bulletType}, " +
                $"Bullet count: {count}, Bullet index: {i}{Counts()}");
        }
    }

    private void Place(Bullet bullet, BulletMeta bm, FixVec3 way)
    {
        (bullet.roleProjectile, bullet.context, bullet.metaAction) = (triggerRole, context, metaAction);
        bullet.model.SetMeta(bm);
        bullet.Init(bullet.category.goParent);
        bullet.ChangePos(triggerRole.model.coord);
        bullet.model.ChangeFacing(MathUtil.RoundAngle((MathUtil.FixVector3toAngle(way) - bm.offset) % 360));
        if (bullet.view is { } view) bullet.ChangeRotOnlyInRenderQuaternion(view.rotation);
        bullet.model.InitTerrain();
    }

    private void Launch(Bullet bullet, BulletMeta bm, bool isMultiBullet)
    {
        BulletMoveComponent? flight = bm.bulletType switch
        {
            BulletType.Shift => bullet.componentBulletShiftMove,
            BulletType.Curve => bullet.componentBulletCurveMove,
            _ => null,
        };
        if (flight == null)
        {
            SkillLog.Error("Range.bulletFire: Wrong bullet type !");
            return;
        }
        flight.Init(bullet, _bulletBomb, isMultiBullet);
        bullet.AddComponent(flight, true);
    }

    /// <summary>
    /// Called by a bullet's movement when it explodes. If it passes no target list, the targets are
    /// selected around the explosion; an empty list is kept as it is.
    /// </summary>
    private void bulletBomb(List<Role>? targets, FixVec3 bombCoord, Bullet bullet)
    {
        BulletModel model = bullet.model;
        BulletBombInfo info = _spareInfos.Count > 0 ? _spareInfos.Pop() : new BulletBombInfo();
        listTargets.Clear();
        if (targets != null) listTargets.AddRange(targets);
        else Selector.RangeSelector(bombCoord, model.meta, context, listTargets);
        info.Set(listTargets, bombCoord, bullet);
        listBulletBombInfos.Add(info);
        SkillLog.Write(GameLogType.Skill_BulletBomb, triggerRole.id,
            $"Range.bulletBomb: Role id:{triggerRole.id}, Role name: {triggerRole.name}, Bullet id: {model.meta.bulletId}, " +
            $"Bullet type: {model.meta.bulletType}, Bullet TriggerType: {model.triggerType}{Counts()}");
    }

    private void bulletEffect(List<Role> targets, FixVec3 bombCoord, Bullet bullet, BulletTriggerType triggerType, BulletMeta bMeta)
    {
        // Read once, so that all effects of this explosion get the same frame even if one of them
        // resets currentFrame.
        int frame = currentFrame;
        foreach (BaseEffect effect in listEffects)
        {
            effect.Context[EventKey.SkillBullet] = bullet;
            effect.SetBulletParam(bMeta, bombCoord);
            effect.Execute(targets, frame);
            SkillLog.Write(GameLogType.Skill_BulletEffect, triggerRole.id,
                $"Range.bulletEffect: Role id:{triggerRole.id}, Role name: {triggerRole.name}, Bullet id: {bMeta.bulletId}, Bullet type: {bMeta.bulletType}, " +
                $"Bullet TriggerType: {triggerType}, Effect Type: {effect.MetaEffect.type}{Counts()}");
        }
    }

    private string Counts() =>
        $", Bullet gen count: {bulletGenCount}, Bullet bomb count: {bulletBombCount}, Bullet gen max frame: {bulletGenMaxFrame}, " +
        $"Bullet frame: {currentFrame}, Logic frame: {GameLogic.s_logicFrame}";

    /// <summary>An explosion whose effects haven't been applied yet.</summary>
    public sealed class BulletBombInfo
    {
        /// <summary>
        /// The effects are applied when this is 0. Scripts can postpone them by setting a negative value, and apply them later by setting
        /// it back to 0.
        /// </summary>
        public int frameStart;
        public readonly List<Role> bomb_Targets = [];
        public FixVec3 bomb_Coord;
        public Bullet bullet = null!;
        public BulletTriggerType triggerType;
        public BulletMeta bomb_BM = null!;

        /// <summary>
        /// Copies the targets because the caller's listTargets is refilled at the next explosion.
        /// The trigger type and table entry are captured too, so a later change to the bullet's
        /// model doesn't alter them.
        /// </summary>
        internal void Set(List<Role> targets, FixVec3 coord, Bullet bullet)
        {
            frameStart = 0;
            bomb_Targets.Clear();
            bomb_Targets.AddRange(targets);
            bomb_Coord = coord;
            this.bullet = bullet;
            triggerType = bullet.model.triggerType;
            bomb_BM = bullet.model.meta;
        }
    }
}
