namespace Game;

/// <summary>The view of a neutral creature.</summary>
public class NeutralView : RoleView
{
    public new Neutral owner => (Neutral)base.owner;
    public new NeutralModel model => (NeutralModel)base.model;

    // For other roles, InitPanel is called when the battle starts. Neutral creatures spawn later, so it must be called here.
    public override void initUI()
    {
        ui = new NeutralUI(this);
        ui.Init();
        ui.InitPanel();
    }

    public override void initTopStar() { }
}
