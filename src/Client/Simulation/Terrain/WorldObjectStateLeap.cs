namespace Game;

/// <summary>
/// Base class for the states of a role that stands at a place where it can climb or dive. If it is the local player's role, shows the
/// button for climbing or diving.
/// </summary>
public abstract class WorldObjectStateLeap<T>(StateType type, UIFuncBtnTypes button) : WorldObjectStateArea<T>(type) where T : BaseConfig_Fix
{
    private bool IsPlayer => ((Role)model.owner).IsPlayer();

    public override void Init(T area)
    {
        base.Init(area);
        if (IsPlayer) UIManager.s_UIFuncBtnManager.Try(button, static (buttons, button) => buttons.AddBtn(button));
    }

    public override void Leave()
    {
        base.Leave();
        if (IsPlayer) UIManager.s_UIFuncBtnManager.Try(button, static (buttons, button) => buttons.DeleBtn(button));
    }
}
