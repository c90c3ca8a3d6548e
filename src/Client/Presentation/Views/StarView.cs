namespace Game;

public class StarView : ItemView
{
    public new StarModel model => (StarModel)base.model;
    public new StarAnimator? animator { get => (StarAnimator?)base.animator; set => base.animator = value; }
    public new StarGfx? gfx { get => (StarGfx?)base.gfx; set => base.gfx = value; }

    // The view is pooled, so the animator and the effects are only created once.
    public override void initAnimator()
    {
        animator ??= new(this);
        animator.Init();
    }

    public override void initGfx()
    {
        if (gfx != null) return;
        gfx = new(this);
        gfx.Init();
    }

    public override void caculateScale() { }

    public override void Render(float dt)
    {
        base.Render(dt);
        animator?.Render(dt);
    }

    /// <summary>Plays the animation and the visual effect for the star's appearance.</summary>
    public void PlayAppear()
    {
        animator?.PlayStarCommonAnim(StarAnimCommonType.Born);
        gfx?.PlayStarGfx(GameGfx.GetGfxStarCommonName(StarGfxCommonType.Appear));
    }

    /// <summary>Updates the animation of a dropped star during its flight.</summary>
    public void ShowDrop(int frame, int frames)
    {
        if (frame == 0) animator?.PlayStarCommonAnim(StarAnimCommonType.Death);
        else animator?.SetStarCommonAnimTime(StarAnimCommonType.Death, (float)frame / frames);
    }

    /// <summary>Plays the animation for a failed attempt to pick up the star.</summary>
    public void PlayMiss() => animator?.PlayStarCommonAnim(StarAnimCommonType.Miss);
}
