namespace Game;

public class WorldObjectStateShift : WorldObjectState
{
    public WorldObjectStateShift() => type = StateType.Shift;
    public virtual void Init(WorldObjectModel model, ShiftMoveParam param) { }
}
