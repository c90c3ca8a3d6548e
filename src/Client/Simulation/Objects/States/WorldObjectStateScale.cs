namespace Game;

public enum ScaleStateType { ScaleTo, ScaleKeep, ScaleBack }

/// <summary>Temporarily changes an object's size. The three phases are scaling up or down, keeping that size, and scaling back.</summary>
public class WorldObjectStateScale() : WorldObjectState(StateType.Scale)
{
    private Fix _scale;
    private int _frameScaleTo;
    private int _frameScaleKeep;
    private int _frameScaleBack;

    /// <summary>
    /// Whether the scaling effect is still active. Becomes false when the object is back at its normal size; the state then ends in the
    /// next logic frame.
    /// </summary>
    public bool isScaleEnable;

    /// <summary>Whether the size has changed in this logic frame.</summary>
    public bool isScaleChanging;

    private ScaleStateType _ssType;
    private int _frameTick;
    private bool _isInit;

    public override void Reset()
    {
        isScaleEnable = true;
        isScaleChanging = false;
        _ssType = ScaleStateType.ScaleTo;
        _frameTick = 0;
        _isInit = false;
    }

    public void Init(Fix scale, int frameScaleTo, int frameScaleKeep, int frameScaleBack)
    {
        Reset();
        _scale = scale;
        _frameScaleTo = frameScaleTo;
        _frameScaleKeep = frameScaleKeep;
        _frameScaleBack = frameScaleBack;
    }

    public override void Simulate()
    {
        isScaleChanging = false;
        if (!isScaleEnable)
        {
            model.EndScale();
            return;
        }
        if (!_isInit) Widen();

        Fix before = model.Scale;
        _frameTick++;
        if (_ssType == ScaleStateType.ScaleKeep)
        {
            if (_frameTick >= _frameScaleKeep) Next(ScaleStateType.ScaleBack);
        }
        else if (_ssType == ScaleStateType.ScaleTo)
        {
            if (Change(1, _scale, _frameScaleTo)) Next(ScaleStateType.ScaleKeep);
        }
        else if (Change(_scale, 1, _frameScaleBack))
        {
            _frameTick = 0;
            isScaleEnable = false;
        }
        model.view.Try((before, now: model.Scale), static (view, scale) => view.SetScale(scale.before, scale.now));
    }

    /// <summary>
    /// Stores the largest radius that the object will reach while it grows. If the object jumps or is thrown in the meantime, it needs this
    /// much space where it lands.
    /// </summary>
    private void Widen()
    {
        _isInit = true;
        model.MaxRadius = model.meta.radius;
        if (_scale <= 1) return;
        model.MaxRadius = model.meta.radius * _scale;
        model.MaxLv = GameLogic.s_collision.GetRadiusLv(model.MaxRadius);
    }

    /// <summary>Interpolates the size for this logic frame. Returns true when the final size is reached.</summary>
    private bool Change(Fix from, Fix to, int frames)
    {
        isScaleChanging = true;
        bool isLast = _frameTick >= frames;
        model.Scale = isLast ? to : from + (to - from) * _frameTick / frames;
        return isLast;
    }

    private void Next(ScaleStateType phase)
    {
        _ssType = phase;
        _frameTick = 0;
    }

    // Restores the normal size, because the state may end before the object has returned to it, for example if the object dies.
    public override void Leave()
    {
        base.Leave();
        model.Scale = 1;
        model.view.Try(static view => view.ResetScale());
    }
}
