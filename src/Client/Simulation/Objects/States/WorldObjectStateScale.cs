namespace Game;

public enum ScaleStateType { ScaleTo, ScaleKeep, ScaleBack }

/// <summary>Grows or shrinks an object, keeps it so and takes it back. The phases are counted in frames.</summary>
public class WorldObjectStateScale : WorldObjectState
{
    private WorldObjectModel model = null!;
    private Fix scale;
    private int frameScaleTo;
    private int frameScaleKeep;
    private int frameScaleBack;

    /// <summary>It runs; false in its last frame.</summary>
    public bool isScaleEnable;

    /// <summary>The size has changed in this frame.</summary>
    public bool isScaleChanging;

    private ScaleStateType ssType;
    private int frameTick;
    private bool isInit;

    public WorldObjectStateScale() => type = StateType.Scale;

    public override void Reset()
    {
        isScaleEnable = true;
        isScaleChanging = false;
        ssType = ScaleStateType.ScaleTo;
        frameTick = 0;
        isInit = false;
    }

    public void Init(WorldObjectModel model, Fix scale, int frameScaleTo, int frameScaleKeep, int frameScaleBack)
    {
        Reset();
        this.model = model;
        this.scale = scale;
        this.frameScaleTo = frameScaleTo;
        this.frameScaleKeep = frameScaleKeep;
        this.frameScaleBack = frameScaleBack;
    }

    public override void Simulate()
    {
        isScaleChanging = false;
        if (!isScaleEnable)
        {
            model.view?.ResetScale();
            model.EndScale();
            return;
        }
        if (!isInit) Widen();

        Fix before = model.Scale;
        frameTick++;
        if (ssType == ScaleStateType.ScaleKeep)
        {
            if (frameTick >= frameScaleKeep) Next(ScaleStateType.ScaleBack);
        }
        else if (ssType == ScaleStateType.ScaleTo)
        {
            if (Change(1, scale, frameScaleTo)) Next(ScaleStateType.ScaleKeep);
        }
        else if (Change(scale, 1, frameScaleBack))
        {
            frameTick = 0;
            isScaleEnable = false;
        }
        model.view?.SetScale(before, model.Scale);
    }

    /// <summary>Where it may stand depends on how large it gets.</summary>
    private void Widen()
    {
        isInit = true;
        model.MaxRadius = model.meta.radius;
        if (scale <= 1) return;
        model.MaxRadius = model.meta.radius * scale;
        model.MaxLv = GameLogic.s_collision.GetRadiusLv(model.MaxRadius);
    }

    /// <returns>True with the last step.</returns>
    private bool Change(Fix from, Fix to, int frames)
    {
        isScaleChanging = true;
        bool isLast = frameTick >= frames;
        model.Scale = isLast ? to : from + (to - from) * frameTick / frames;
        return isLast;
    }

    private void Next(ScaleStateType phase)
    {
        ssType = phase;
        frameTick = 0;
    }
}
