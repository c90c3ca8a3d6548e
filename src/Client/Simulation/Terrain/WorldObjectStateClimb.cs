namespace Game;

/// <summary>The state of standing where a role can climb. Ends when the role jumps or is moved by force.</summary>
public class WorldObjectStateClimb() : WorldObjectStateLeap<ClimbConfig_Fix>(StateType.Climb, UIFuncBtnTypes.Climb)
{
    public override void BeforeSimulate()
    {
        if (model.IsMoving() || model.HasState(StateType.HighLand)) model.ExitClimb(body);
    }
}
