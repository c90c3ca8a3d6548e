using System.Text;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// A bullet that a role has fired. It does no damage itself: when it explodes, the effects of the skill are applied to the targets.
/// </summary>
public sealed class Bullet : WorldObject
{
    // Each shot uses one of these two components, which moves the bullet and finally removes it from the battle.
    public readonly BulletShiftMoveComponent componentBulletShiftMove = new();
    public readonly BulletCurveMoveComponent componentBulletCurveMove = new();

    public BulletPool.BulletCategory category = null!;
    public BulletViewMeta metaView = null!;

    /// <summary>The bullet's number within its pool. It never changes, unlike the id, which is new for every shot.</summary>
    public int id_gen;
    public string name_bullet = "";

    /// <summary>The role that fired the bullet.</summary>
    public Role roleProjectile = null!;

    /// <summary>The configuration of the action that fired the bullet.</summary>
    public ActionMeta metaAction = null!;

    /// <summary>Values that describe the skill that fired the bullet. Formulas can use them.</summary>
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
        // This bullet is being prepared for reuse. Don't call RemoveComponent: it notifies the component, which would then remove the
        // bullet from the battle.
        Drop(componentBulletShiftMove);
        Drop(componentBulletCurveMove);
    }

    public override int GetHash() => model.coord.GetHashCodeXZ();

    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("b=").Append(id));
}
