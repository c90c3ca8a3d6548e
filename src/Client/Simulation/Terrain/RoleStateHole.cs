namespace Game;

/// <summary>A hole knows the roles that went into it, until they have landed outside.</summary>
public sealed class RoleStateHole : WorldObjectStateHole
{
    public new RoleModel model = null!;
    public Role role = null!;
    public RoleView? view;

    public override void Init(WorldObjectModel model, Hole hole, Hole aimHole)
    {
        base.Init(model, hole, aimHole);
        this.model = (RoleModel)model;
        role = this.model.owner;
        view = this.model.view;
        hole.roles.Add(role);
        ShowInHole(true);
    }

    public override void cb_exitHole()
    {
        hole.Remove(role);
        ShowInHole(false);
    }

    private void ShowInHole(bool isIn)
    {
        if (view?.ui is { } ui) ui.state.IsInHole = isIn;
    }
}
