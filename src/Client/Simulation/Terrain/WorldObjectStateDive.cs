namespace Game;

/// <summary>
/// The state of standing where a role can dive. Ends early if the role dashes, jumps, is knocked back or gets into water.
/// IsMoving doesn't include walking.
/// </summary>
public class WorldObjectStateDive() : WorldObjectStateLeap<DiveConfig_Fix>(StateType.Dive, UIFuncBtnTypes.Dive)
{
    public override void BeforeSimulate()
    {
        if (model.IsMoving() || model.HasState(StateType.Water)) model.ExitDive(body);
    }
}
