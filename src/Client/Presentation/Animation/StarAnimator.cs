namespace Game;

/// <summary>Plays the animations of a star on the map.</summary>
public class StarAnimator(WorldObjectView view) : WorldObjectAnimator(view)
{
    /// <summary>After an animation has started, no "miss" animation can start for this many rendered frames.</summary>
    private const int MissCooldown = 90;

    public static int[] s_animStarCommonIDs = GameAnimation.IDs(GameAnimation.s_animStarCommonNames);

    /// <summary>
    /// Counts the rendered frames since any animation started, and returns to 0 after a while. Only then can a "miss" animation start.
    /// </summary>
    public int animMissFrames;

    public static void InitAnimHash() => s_animStarCommonIDs = GameAnimation.IDs(GameAnimation.s_animStarCommonNames);

    public override void Destroy() { }

    public override void Init()
    {
        // A star's animator is on GoView. Roles and bullets have theirs on GoHolder.
        Attach(view.GoView);
        animMissFrames = 0;
    }

    public override void Render(float dt)
    {
        if (animMissFrames > 0 && ++animMissFrames >= MissCooldown) animMissFrames = 0;
    }

    public void PlayStarCommonAnim(StarAnimCommonType type)
    {
        if (type == StarAnimCommonType.Miss && animMissFrames != 0) return;
        animMissFrames = 1;
        PlayAnimByID(s_animStarCommonIDs[(int)type], 0);
    }

    /// <summary>Sets an animation's progress, from 0 to 1. Used for animations that follow the simulation.</summary>
    public void SetStarCommonAnimTime(StarAnimCommonType type, float normalize) => SetAnimTimeByID(s_animStarCommonIDs[(int)type], normalize, 0);
}
