using Zorva.Engine;

namespace Game;

/// <summary>Shows a bullet.</summary>
public class BulletView : WorldObjectView
{
    private Bullet _owner = null!;
    private BulletModel _model = null!;

    public Renderer[] rends = [];

    public new Bullet owner { get => _owner; set => base.owner = _owner = value; }
    public new BulletModel model { get => _model; set => base.model = _model = value; }

    /// <summary>Gives a bullet its picture.</summary>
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

    public virtual void SetActive(bool active)
    {
        if (GoHolder != null) GoHolder.Active = active;
    }

    // The steps of its life.
    public virtual void PlayFly() { }
    public virtual void PlayTrigger() { }
    public virtual void PlayExplode() { }
    public virtual void PlayComplete() { }
}
