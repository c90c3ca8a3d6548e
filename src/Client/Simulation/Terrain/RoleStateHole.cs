namespace Game;

/// <summary>
/// The state of a role that travels underground from one hole to another. The role stays registered with the entry hole until it has come
/// out and landed.
/// </summary>
public sealed class RoleStateHole : WorldObjectStateHole
{
    public new RoleModel model => (RoleModel)base.model;
    public Role role => model.owner;
    public RoleView? view => model.view;

    public override void Init(Hole hole, Hole aimHole)
    {
        base.Init(hole, aimHole);
        hole.roles.Add(role);
        ShowInHole(true);
    }

    // A role that jumps out of a hole is unregistered when it lands. In all other cases, such as when a creature is removed from the battle
    // underground, it must be unregistered here.
    public override void Leave()
    {
        base.Leave();
        if (!model.HasState(StateType.Curve)) cb_exitHole();
    }

    public override void cb_exitHole()
    {
        hole?.Remove(role);
        ShowInHole(false);
    }

    private void ShowInHole(bool isIn)
    {
        view?.ui.Try(isIn, static (ui, isIn) => ui.state.IsInHole = isIn);
    }
}
