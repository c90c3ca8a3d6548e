namespace Game;

/// <summary>What a role is and can do.</summary>
public partial class RoleModel : WorldObjectModel
{
    private Role _owner = null!;
    private RoleView? _view;

    public new Role owner { get => _owner; set => base.owner = _owner = value; }
    public new RoleView? view { get => _view; set => base.view = _view = value; }
}
