namespace Game;

/// <summary>
/// Active while a role stands in an area from which it can dive into the water. Ends early if the role dashes, jumps, is knocked back or
/// enters the water.
/// </summary>
public class WorldObjectStateDive() : WorldObjectStateLeap<DiveConfig_Fix>(StateType.Dive, UIFuncBtnTypes.Dive)
{
    public override void BeforeSimulate()
    {
        // Despite its name, IsMoving doesn't include walking: it is only true during a dash, a jump or a knockback.
        if (model.IsMoving() || model.HasState(StateType.Water)) model.ExitDive(body);
    }
}
