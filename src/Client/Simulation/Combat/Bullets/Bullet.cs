using System.Text;
using QVEngine.LuaType;

namespace Game;

/// <summary>A projectile fired by a role. It does no damage itself: it reports its explosion, and the skill applies the effects there.</summary>
public sealed class Bullet : WorldObject
{
    // One of these moves the bullet, and finally removes it from the battle.
    public readonly BulletShiftMoveComponent componentBulletShiftMove = new();
    public readonly BulletCurveMoveComponent componentBulletCurveMove = new();

    public BulletPool.BulletCategory category = null!;
    public BulletViewMeta metaView = null!;

    /// <summary>The bullet's fixed number within its pool. The id, in contrast, changes with every shot.</summary>
    public int id_gen;
    public string name_bullet = "";

    // Set for each shot.
    public Role roleProjectile = null!;
    public ActionMeta metaAction = null!;

    /// <summary>The context of the skill that fired the bullet, used by formulas.</summary>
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
        // Drop them without notifying them: they would remove the bullet from the battle, which it is just entering.
        Drop(componentBulletShiftMove);
        Drop(componentBulletCurveMove);
    }

    public override int GetHash() => model.coord.GetHashCodeXZ();

    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("b=").Append(id));
}
