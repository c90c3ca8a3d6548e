namespace Game;

/// <summary>
/// The state of standing where a role can climb. Ends when the role dashes, jumps or is knocked back. IsMoving doesn't include walking.
/// </summary>
public class WorldObjectStateClimb() : WorldObjectStateLeap<ClimbConfig_Fix>(StateType.Climb, UIFuncBtnTypes.Climb)
{
    public override void BeforeSimulate()
    {
        if (model.IsMoving() || model.HasState(StateType.HighLand)) model.ExitClimb(body);
    }
}
