namespace Game;

/// <summary>Plays the animations of a star on the map.</summary>
public class StarAnimator(WorldObjectView view) : WorldObjectAnimator(view)
{
    /// <summary>Rendered frames after an animation during which a star doesn't play the "miss" animation again.</summary>
    private const int PicturesOfRest = 90;

    public static int[] s_animStarCommonIDs = GameAnimation.IDs(GameAnimation.s_animStarCommonNames);

    /// <summary>Rendered frames since the last animation, or 0 if it was long enough ago.</summary>
    public int animMissFrames;

    public static void InitAnimHash() => s_animStarCommonIDs = GameAnimation.IDs(GameAnimation.s_animStarCommonNames);

    public override void Destroy() { }

    public override void Init()
    {
        // The animator is on the model, not on its (empty) holder.
        Attach(view.GoView);
        animMissFrames = 0;
    }

    public override void Render(float dt)
    {
        if (animMissFrames > 0 && ++animMissFrames >= PicturesOfRest) animMissFrames = 0;
    }

    public void PlayStarCommonAnim(StarAnimCommonType type)
    {
        if (type == StarAnimCommonType.Miss && animMissFrames != 0) return;
        animMissFrames = 1;
        PlayAnimByID(s_animStarCommonIDs[(int)type], 0);
    }

    /// <summary>Sets the time of an animation that is controlled by the simulation.</summary>
    public void SetStarCommonAnimTime(StarAnimCommonType type, float normalize) => SetAnimTimeByID(s_animStarCommonIDs[(int)type], normalize, 0);
}
