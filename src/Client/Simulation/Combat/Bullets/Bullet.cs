using System.Text;
using QVEngine.LuaType;

namespace Game;

/// <summary>Something that flies from a role to whom it hits. It hurts nobody itself: whoever fired it hears where it explodes.</summary>
public sealed class Bullet : WorldObject
{
    // One of them moves it, and takes it out of the battle in the end.
    public readonly BulletShiftMoveComponent componentBulletShiftMove = new();
    public readonly BulletCurveMoveComponent componentBulletCurveMove = new();

    public BulletPool.BulletCategory category = null!;
    public BulletViewMeta metaView = null!;

    /// <summary>Its number among those of its kind. Its id is a new one for each shot.</summary>
    public int id_gen;
    public string name_bullet = "";

    // Of the shot.
    public Role roleProjectile = null!;
    public ActionMeta metaAction = null!;

    /// <summary>The own one of whoever fired it, for formulas.</summary>
    public ObjectDictionary context = null!;

    public Bullet()
    {
        Type = WorldObjectType.Bullet;
        AddTag(TagType.Bullet);
    }

    public new BulletModel model { get => (BulletModel)base.model; set => base.model = value; }
    public new BulletView? view { get => (BulletView?)base.view; set => base.view = value; }

    public override void Destroy()
    {
        base.Destroy();
        GameScene.s_gameBullet.DestroyBullet(this);
    }

    public override void initComponents()
    {
        // Told of it, they would take the bullet out of the battle that it is just entering.
        Drop(componentBulletShiftMove);
        Drop(componentBulletCurveMove);
    }

    public override int GetHash() => model.coord.GetHashCodeXZ();

    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("b=").Append(id));
}
