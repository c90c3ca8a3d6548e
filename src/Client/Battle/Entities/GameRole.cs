namespace Game;

/// <summary>Makes and removes the roles of the battle.</summary>
public sealed partial class GameRole
{
    public Role newRole()
    {
        var role = new Role();
        Link(role, new RoleModel());
        role.AddTag(TagType.Role);
        return role;
    }

    private static void Link(Role role, RoleModel model)
    {
        role.model = model;
        model.owner = role;
    }
}
