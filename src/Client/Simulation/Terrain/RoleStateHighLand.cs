namespace Game;

public sealed class RoleStateHighLand : WorldObjectStateHighLand
{
    public override void Reset()
    {
        base.Reset();
        if (model.view?.ui is RoleUI { barType: RoleUI.BarType.Tree } ui) ui.ResetBar(RoleUI.BarType.None);
    }
}
