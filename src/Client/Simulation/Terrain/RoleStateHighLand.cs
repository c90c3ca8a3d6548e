namespace Game;

public sealed class RoleStateHighLand : WorldObjectStateHighLand
{
    public new RoleModel model = null!;
    public RoleView? view;

    public override void Init(WorldObjectModel model, CollideConfig_Fix cc)
    {
        this.model = (RoleModel)model;
        view = this.model.view;
        base.Init(model, cc);
    }

    public override void Reset()
    {
        base.Reset();
        if (view?.ui is { barType: RoleUI.BarType.Tree } ui) ui.ResetBar(RoleUI.BarType.None);
    }
}
