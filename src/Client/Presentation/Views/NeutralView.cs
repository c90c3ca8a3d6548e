namespace Game;

/// <summary>Shows a neutral creature.</summary>
public class NeutralView : RoleView
{
    public new Neutral owner => (Neutral)base.owner;
    public new NeutralModel model => (NeutralModel)base.model;

    // It comes into a battle that has begun, so what hovers over it is complete at once.
    public override void initUI()
    {
        ui = new NeutralUI(this);
        ui.Init();
        ui.InitPanel();
    }

    public override void initTopStar() { }
}
