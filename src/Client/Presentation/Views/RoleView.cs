namespace Game;

/// <summary>Shows a role.</summary>
public class RoleView : WorldObjectView
{
    private Role _owner = null!;
    private RoleModel _model = null!;

    public new Role owner { get => _owner; set => base.owner = _owner = value; }
    public new RoleModel model { get => _model; set => base.model = _model = value; }
}
