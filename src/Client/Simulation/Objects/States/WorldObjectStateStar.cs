#pragma warning disable RS0030 // Only for the eye.

using System;

namespace Game;

/// <summary>How the star over a role's head goes.</summary>
public enum TopStarEndType { None, Full, Die }

/// <summary>The star over the head of a role that carries much star power. Nothing in the simulation depends on it.</summary>
public class WorldObjectStateStar : WorldObjectState
{
    /// <summary>Degrees in a frame.</summary>
    private const int c_RotateSpeed = 10;

    private RoleView? _view;
    private bool _isRotate;
    private int _frameTick;

    public WorldObjectStateStar() => type = StateType.Star;

    public void Init(WorldObjectView? view)
    {
        _view = view as RoleView;
        Reset();
    }

    public override void Reset()
    {
        _isRotate = false;
        _frameTick = 0;
        _view?.SetTopStarRotation(0);
    }

    public override void Simulate()
    {
        if (_view == null || !_isRotate) return;
        _frameTick++;
        _view.SetTopStarRotation(_frameTick * c_RotateSpeed % 360);
    }

    public void SetStarStateEnable(bool enable, TopStarEndType endType)
    {
        _view?.SetTopStarVisible(enable);
        if (_view?.gfx == null) return;
        if (enable)
        {
            Play(TopStarGfxCommonType.Appear);
            return;
        }
        Reset();
        if (endType == TopStarEndType.None) return;
        Stop(TopStarGfxCommonType.Rotate);
        Play(endType == TopStarEndType.Full ? TopStarGfxCommonType.Full : TopStarGfxCommonType.Die);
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

    /// <summary>It grows with the star power that the role carries, up to some amount.</summary>
    public void SetTopStarScale(int starPower, int most) => _view?.SetTopStarScale(Math.Min((float)starPower / most, 1));

    public void SetTopStarRotateEnable(bool enable)
    {
        if (enable == _isRotate) return;
        _isRotate = enable;
        if (enable) Play(TopStarGfxCommonType.Rotate);
        else Stop(TopStarGfxCommonType.Rotate);
    }

    private void Play(TopStarGfxCommonType type) => _view?.gfx?.PlayTopStarGfx(GameGfx.GetGfxTopStarCommonName(type));
    private void Stop(TopStarGfxCommonType type) => _view?.gfx?.StopTopStarGfx(GameGfx.GetGfxTopStarCommonName(type));
}
