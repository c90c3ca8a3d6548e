namespace Game;

/// <summary>Standing where one can climb. It ends with the leap.</summary>
public class WorldObjectStateClimb() : WorldObjectStateLeap<ClimbConfig_Fix>(StateType.Climb, UIFuncBtnTypes.Climb)
{
    public override void BeforeSimulate()
    {
        if (model.IsMoving() || model.HasState(StateType.HighLand)) model.ExitClimb(body);
    }
}
