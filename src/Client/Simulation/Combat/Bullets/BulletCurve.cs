namespace Game;

/// <summary>The curved trajectory of a bullet that is thrown, such as a bomb.</summary>
public sealed class BulletCurve(BulletModel model) : WorldObjectCurve(model)
{
    public new Bullet owner => (Bullet)base.owner;
    public new BulletModel model => (BulletModel)base.model;
    public new BulletView? view => (BulletView?)base.view;
}
