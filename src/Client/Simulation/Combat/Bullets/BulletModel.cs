namespace Game;

/// <summary>The part of a bullet that is simulated.</summary>
public sealed class BulletModel : WorldObjectModel
{
    public readonly WorldObjectStateShift shiftState = new();
    public readonly WorldObjectStateCurve curveState = new();

    /// <summary>Of the shot; there is none before the first one.</summary>
    public new BulletMeta meta = null!;
    public new BulletCollision? collision;
    public new BulletCurve? curve;

    /// <summary>What ended its flight.</summary>
    public BulletTriggerType triggerType;

    /// <summary>It is out of the battle.</summary>
    public bool IsDestory;

    private Bullet _owner = null!;
    private BulletView? _view;

    public BulletModel() => Have(shiftState, curveState);

    public new Bullet owner { get => _owner; set => base.owner = _owner = value; }
    public new BulletView? view { get => _view; set => base.view = _view = value; }

    public override void Destroy()
    {
        base.Destroy();
        RemoveAllStates();
        IsDestory = true;
    }

    public override void Init()
    {
        base.Init();
        triggerType = BulletTriggerType.Complete;
        IsDestory = false;
    }

    public override void SetMeta(WorldObjectMeta meta)
    {
        base.SetMeta(meta);
        this.meta = (BulletMeta)meta;
    }

    public override void initMeta()
    {
        if (meta == null) return;
        base.initMeta();
        RealRadius = MaxRadius = meta.radius;
    }

    public override void initCollision()
    {
        base.initCollision();
        base.collision = collision ??= new BulletCollision(this);
        collision.Init();
        collision.CheckStrength = false;
    }

    public override void initCurve()
    {
        base.initCurve();
        base.curve = curve ??= new BulletCurve(this);
    }
}
