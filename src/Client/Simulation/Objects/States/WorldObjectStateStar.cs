#pragma warning disable RS0030 // Visual only.

using System;

namespace Game;

/// <summary>
/// Additional effects for the star above a role's head. Full: a glow, which shows that the star is full and can be delivered. Die: the
/// effect that plays when the star disappears because the role has died.
/// </summary>
public enum TopStarEndType { None, Full, Die }

/// <summary>The star above the head of a role that carries a lot of star power. Purely visual.</summary>
public class WorldObjectStateStar() : WorldObjectState(StateType.Star)
{
    /// <summary>The star's rotation speed, in degrees per logic frame.</summary>
    private const int c_RotateSpeed = 10;

    private bool _isRotate;
    private int _frameTick;

    private RoleView? view => (RoleView?)model.view;

    public override void Init()
    {
        base.Init();
        SetStarStateEnable(true, TopStarEndType.None);
    }

    public override void Reset()
    {
        _isRotate = false;
        _frameTick = 0;
        view.Try(static view => view.SetTopStarRotation(0));
    }

    public override void Simulate()
    {
        if (view == null || !_isRotate) return;
        _frameTick++;
        view.Try(_frameTick * c_RotateSpeed % 360, static (view, degrees) => view.SetTopStarRotation(degrees));
    }

    public void SetStarStateEnable(bool enable, TopStarEndType endType)
    {
        view.Try(enable, static (view, shown) => view.SetTopStarVisible(shown));
        if (view?.gfx == null) return;
        if (enable)
        {
            Play(TopStarGfxCommonType.Appear);
            return;
        }
        Reset();
        StopGlow();
        Stop(TopStarGfxCommonType.Rotate);
        if (endType != TopStarEndType.None) Play(endType == TopStarEndType.Full ? TopStarGfxCommonType.Full : TopStarGfxCommonType.Die);
    }

    public void PlayStarEffect(TopStarEndType endType)
    {
        if (endType == TopStarEndType.Die) return;
        Stop(TopStarGfxCommonType.Rotate);
        if (endType == TopStarEndType.Full)
        {
            Play(TopStarGfxCommonType.Full);
            return;
        }
        Stop(TopStarGfxCommonType.Full);
        Stop(TopStarGfxCommonType.Die);
    }

    /// <summary>Stops the glow of a full star.</summary>
    public void StopGlow() => Stop(TopStarGfxCommonType.Full);

    /// <summary>Scales the star in proportion to the role's star power. Even an almost empty star has a visible minimum size.</summary>
    /// <param name="most">The star power at which the star reaches its maximum size.</param>
    public void SetTopStarScale(int starPower, int most)
    {
        const float Least = 0.35f;
        view.Try((float)starPower / most, static (view, share) => view.SetTopStarScale(Least + (1 - Least) * Math.Min(share, 1)));
    }

    public void SetTopStarRotateEnable(bool enable)
    {
        if (!enable) Reset();
        _isRotate = enable;
        // Even if the star already rotates, its sparks may have stopped: a full star has a glow instead.
        if (enable) Play(TopStarGfxCommonType.Rotate);
        else Stop(TopStarGfxCommonType.Rotate);
    }

    private void Play(TopStarGfxCommonType type) => view?.gfx.Try(type, static (gfx, type) => gfx.PlayTopStarGfx(GameGfx.GetGfxTopStarCommonName(type)));
    private void Stop(TopStarGfxCommonType type) => view?.gfx.Try(type, static (gfx, type) => gfx.StopTopStarGfx(GameGfx.GetGfxTopStarCommonName(type)));
}
