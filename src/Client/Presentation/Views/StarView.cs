using System;

namespace Game;

public class StarView : ItemView
{
    // The height of the ground on which a dropped star lands, and the progress of its flight from 0 to 1.
    private float _landing, _flight;

    public new StarModel model => (StarModel)base.model;
    public new StarAnimator? animator { get => (StarAnimator?)base.animator; set => base.animator = value; }
    public new StarGfx? gfx { get => (StarGfx?)base.gfx; set => base.gfx = value; }

    public override void initProperty()
    {
        base.initProperty();
        _landing = 0;
    }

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
        _flight = (float)frame / frames;
        if (frame > 0)
        {
            animator?.SetStarCommonAnimTime(StarAnimCommonType.Death, _flight);
            return;
        }
        animator?.PlayStarCommonAnim(StarAnimCommonType.Death);
        _landing = GroundBelow(((Star)owner).componentStarDrop.endCoord.toVector3());
    }

    // In the simulation, a star that is dropped onto a ledge flies to the foot of the ledge, and only rises to the top after it has landed.
    // Draw it above the ledge, so that it isn't hidden inside.
    protected override float ShownHeight()
    {
        float height = base.ShownHeight();
        return _landing <= 0 || model.IsCollect ? height : MathF.Max(height, _landing * MathF.Min(2 * _flight, 1));
    }

    /// <summary>Plays the animation for a failed attempt to pick up the star.</summary>
    public void PlayMiss() => animator?.PlayStarCommonAnim(StarAnimCommonType.Miss);
}
