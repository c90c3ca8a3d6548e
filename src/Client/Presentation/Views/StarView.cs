namespace Game;

/// <summary>Shows a star.</summary>
public class StarView : ItemView
{
    public new StarModel model => (StarModel)base.model;
    public new StarAnimator? animator { get => (StarAnimator?)base.animator; set => base.animator = value; }
    public new StarGfx? gfx { get => (StarGfx?)base.gfx; set => base.gfx = value; }

    // It is used again and again, and keeps both.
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

    /// <summary>It is new in the arena.</summary>
    public void PlayAppear()
    {
        animator?.PlayStarCommonAnim(StarAnimCommonType.Born);
        gfx?.PlayStarGfx(GameGfx.GetGfxStarCommonName(StarGfxCommonType.Appear));
    }

    /// <summary>A role has lost it, and it flies so much of its way.</summary>
    public void ShowDrop(int frame, int frames)
    {
        if (frame == 0) animator?.PlayStarCommonAnim(StarAnimCommonType.Death);
        else animator?.SetStarCommonAnimTime(StarAnimCommonType.Death, (float)frame / frames);
    }

    /// <summary>Somebody reached it who may not take it.</summary>
    public void PlayMiss() => animator?.PlayStarCommonAnim(StarAnimCommonType.Miss);
}
