namespace Game;

public class WorldObjectStateScale : WorldObjectState
{
    public bool isScaleEnable;
    public bool isScaleChanging;
    public WorldObjectStateScale() => type = StateType.Scale;
    public virtual void Init(WorldObjectModel model, Fix scale, int frameScaleTo, int frameScaleKeep, int frameScaleBack) { }
}
