namespace Game;

/// <summary>Moves a star that lies on the map.</summary>
public class StarAnimator(WorldObjectView view) : WorldObjectAnimator(view)
{
    /// <summary>So many pictures after an animation, a star doesn't shake itself.</summary>
    private const int PicturesOfRest = 90;

    public static int[] s_animStarCommonIDs = GameAnimation.IDs(GameAnimation.s_animStarCommonNames);

    /// <summary>Pictures since the last animation; 0 when it has rested.</summary>
    public int animMissFrames;

    public static void InitAnimHash() => s_animStarCommonIDs = GameAnimation.IDs(GameAnimation.s_animStarCommonNames);

    public override void Destroy() { }

    public override void Init()
    {
        // Its holder is empty: the controller belongs to the picture.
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

    /// <summary>Shows a moment of an animation that the simulation leads.</summary>
    public void SetStarCommonAnimTime(StarAnimCommonType type, float normalize) => SetAnimTimeByID(s_animStarCommonIDs[(int)type], normalize, 0);
}
