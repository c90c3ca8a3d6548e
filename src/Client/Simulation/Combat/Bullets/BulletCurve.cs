namespace Game;

/// <summary>Throws a bullet through the air.</summary>
public sealed class BulletCurve(BulletModel model) : WorldObjectCurve(model)
{
    public new readonly Bullet owner = model.owner;
    public new readonly BulletModel model = model;
    public new readonly BulletView? view = model.view;
}
