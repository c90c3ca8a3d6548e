namespace Game;

/// <summary>Standing where one can dive. It ends with the leap.</summary>
public class WorldObjectStateDive() : WorldObjectStateLeap<DiveConfig_Fix>(StateType.Dive, UIFuncBtnTypes.Dive)
{
    public override void BeforeSimulate()
    {
        if (model.IsMoving() || model.HasState(StateType.Water)) model.ExitDive(body);
    }
}
