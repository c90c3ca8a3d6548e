/*
 * Hides the climbing progress bar when the high-land state of a role is reset.
 */
namespace Game;

public sealed class RoleStateHighLand : WorldObjectStateHighLand
{
    public new RoleModel model => (RoleModel)base.model;
    public RoleView? view => model.view;

    public override void Reset()
    {
        base.Reset();
        view?.ui.Try(static ui => ui.HideBar(RoleUI.BarType.Tree));
    }
}
