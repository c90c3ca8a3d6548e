namespace Game;

public class WorldObjectStateCurve : WorldObjectState
{
    public WorldObjectStateCurve() => type = StateType.Curve;
    public virtual void Init(WorldObjectModel model, CurveMoveParam param) { }
}
