namespace Game;

/// <summary>
/// Active while a role stands at a place where it can dive. Ends early if the role dashes, jumps, is knocked back or gets into water.
/// </summary>
public class WorldObjectStateDive() : WorldObjectStateLeap<DiveConfig_Fix>(StateType.Dive, UIFuncBtnTypes.Dive)
{
    public override void BeforeSimulate()
    {
        // Despite its name, IsMoving doesn't include walking: it is only true during a dash, a jump or a knockback.
        if (model.IsMoving() || model.HasState(StateType.Water)) model.ExitDive(body);
    }
}
