using System;
using Zorva.Engine;

namespace Game;

/// <summary>The view of a bullet. Pooled together with the bullet.</summary>
public class BulletView : WorldObjectView
{
    /// <summary>The bullet's own renderers. Hidden during the explosion, while the effects stay visible.</summary>
    public Renderer[] rends = [];

    private bool _isFlying;

    public new Bullet owner { get => (Bullet)base.owner; set => base.owner = value; }
    public new BulletModel model { get => (BulletModel)base.model; set => base.model = value; }
    public new BulletAnimator? animator { get => (BulletAnimator?)base.animator; set => base.animator = value; }
    public new BulletGfx? gfx { get => (BulletGfx?)base.gfx; set => base.gfx = value; }

    public static void Make(Bullet bullet)
    {
        BulletPool.BulletCategory category = bullet.category;
        string name = GamePath.GetBulletPrefixName() + bullet.id_gen;
        SceneObject holder = category.asset_model.Exists() ? category.asset_model.Copy(category.goParent) : new SceneObject(name, category.goParent);
        holder.Name = name;
        bullet.view = bullet.model.view = new BulletView
        {
            owner = bullet,
            model = bullet.model,
            GoHolder = holder,
            GoView = holder.Child(GamePath.GetGameObjectViewName()),
            GoEffect = new SceneObject(GamePath.GetGameObjectEffectName(), holder),
            rends = [.. holder.Below<Renderer>(true)],
        };
    }

    // Does nothing: the position is set when the bullet is fired, and the rotation and scale of a reused view don't need a reset.
    public override void initProperty() { }

    public override void initAnimator()
    {
        if (animator != null) return;
        animator = new(this);
        animator.Init();
    }

    public override void initGfx()
    {
        if (gfx != null) return;
        gfx = new(this, owner.name_bullet);
        gfx.Init();
    }

    // Does nothing, because the view is pooled and reused.
    public override void Destroy() { }

    /// <summary>
    /// Returns false after the bullet's flight. The model moves for another logic frame, but the explosion must stay where the bullet hit.
    /// </summary>
    public override bool enableUpdateMove() => _isFlying;

    // In the simulation, a thrown bullet lands at the height from which it was thrown. Draw it landing on the ground or the obstacle below
    // its target. Otherwise, it would explode inside a ledge, or above the ground if it was thrown from a ledge.
    protected override float ShownHeight()
    {
        float height = base.ShownHeight();
        if (model.curve is not { info: { } line } flight) return height;
        // Above water, it explodes at the height of the shore, which would otherwise hide a part of the explosion.
        float ground = MathF.Max(GroundBelow(line.aimPos.toVector3()), 0);
        return height + (ground - line.aimPos.y.toFloat()) * flight.Progress;
    }

    public override void Render(float dt)
    {
        base.Render(dt);
        SlerpRotation(0.3f);
    }

    public void setBulletActive(bool enable)
    {
        foreach (Renderer renderer in rends) renderer.Enabled = enable;
    }

    /// <summary>Hides the bullet if it is still flying. In the still image at the end of a battle, it would hang in the air.</summary>
    public void HideInFlight()
    {
        if (_isFlying && GoHolder.Exists()) GoHolder.Active = false;
    }

    // The following methods are named after the phases of a bullet's flight. Each method is called when its phase starts.
    public void PlayFly()
    {
        _isFlying = true;
        setBulletActive(true);
        Play(BulletGfxCommonType.Fly, BulletAnimCommonType.Fly);
    }

    public void PlayTrigger()
    {
        _isFlying = false;
        End(BulletGfxCommonType.Fly);
        Play(BulletGfxCommonType.Trigger, BulletAnimCommonType.Trigger);
    }

    public void PlayExplode()
    {
        setBulletActive(false);
        End(BulletGfxCommonType.Trigger);
        Play(BulletGfxCommonType.Explode, BulletAnimCommonType.Explode);
    }

    public void PlayComplete() => End(BulletGfxCommonType.Explode);

    private void Play(BulletGfxCommonType effect, BulletAnimCommonType animation)
    {
        string name = GameGfx.GetGfxBulletCommonName(effect);
        gfx?.SetGfxActive(name, true);
        animator?.PlayBulletCommonAnim(animation);
        gfx?.PlayGfx(name);
    }

    private void End(BulletGfxCommonType effect) => gfx?.SetGfxActive(GameGfx.GetGfxBulletCommonName(effect), false);
}
