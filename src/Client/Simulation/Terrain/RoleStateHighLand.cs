namespace Game;

public sealed class RoleStateHighLand : WorldObjectStateHighLand
{
    public new RoleModel model => (RoleModel)base.model;
    public RoleView? view => model.view;

    public override void Reset()
    {
        base.Reset();
        if (view?.ui is { barType: RoleUI.BarType.Tree } ui) ui.ResetBar(RoleUI.BarType.None);
    }
}
