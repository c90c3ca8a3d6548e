namespace Game;

/// <summary>The view of a neutral creature.</summary>
public class NeutralView : RoleView
{
    public new Neutral owner => (Neutral)base.owner;
    public new NeutralModel model => (NeutralModel)base.model;

    // Creatures spawn during the battle, so the status display must be initialized completely.
    public override void initUI()
    {
        ui = new NeutralUI(this);
        ui.Init();
        ui.InitPanel();
    }

    public override void initTopStar() { }
}
