/*
 * Plays a bullet's animations by looking up the id at the enum value's position in a static table,
 * on the animator that Init attaches to the view's GoHolder.
 */
namespace Game;

public class BulletAnimator(WorldObjectView view) : WorldObjectAnimator(view)
{
    public static int[] s_animBulletCommonIDs = GameAnimation.IDs(GameAnimation.s_animBulletCommonNames);

    /// <summary>
    /// Rebuilds the ids, since a renamed state doesn't change those already converted.
    /// </summary>
    public static void InitAnimHash() => s_animBulletCommonIDs = GameAnimation.IDs(GameAnimation.s_animBulletCommonNames);

    public override void Destroy() { }
    public override void Init() => Attach(view.GoHolder);

    public void PlayBulletCommonAnim(BulletAnimCommonType type) => PlayBulletCommonAnim(type, 0);
    public void PlayBulletCommonAnim(BulletAnimCommonType type, float normalize) => PlayAnimByID(s_animBulletCommonIDs[(int)type], normalize);
}
