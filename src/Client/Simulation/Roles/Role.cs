namespace Game;

/// <summary>Somebody who takes part in the battle.</summary>
public partial class Role : WorldObject
{
    private RoleModel _model = null!;
    private RoleView? _view;

    public Role() => Type = WorldObjectType.Role;

    public new RoleModel model { get => _model; set => base.model = _model = value; }
    public new RoleView? view { get => _view; set => base.view = _view = value; }
}
