namespace Game;

/// <summary>
/// Active while a role stands at a place where it can climb. Ends early if the role dashes, jumps, is knocked back or gets onto high land.
/// </summary>
public class WorldObjectStateClimb() : WorldObjectStateLeap<ClimbConfig_Fix>(StateType.Climb, UIFuncBtnTypes.Climb)
{
    public override void BeforeSimulate()
    {
        // Despite its name, IsMoving doesn't include walking: it is only true during a dash, a jump or a knockback.
        if (model.IsMoving() || model.HasState(StateType.HighLand)) model.ExitClimb(body);
    }
}
