namespace Game;

/// <summary>The state of standing where a role can dive. Ends when the role jumps or is moved by force.</summary>
public class WorldObjectStateDive() : WorldObjectStateLeap<DiveConfig_Fix>(StateType.Dive, UIFuncBtnTypes.Dive)
{
    public override void BeforeSimulate()
    {
        if (model.IsMoving() || model.HasState(StateType.Water)) model.ExitDive(body);
    }
}
