using System.Collections.Generic;

namespace Game;

/// <summary>A team's roles, and the stars that each of them has delivered.</summary>
public class BaseTeam
{
    private const int MaxRoles = 6;

    public int id;

    /// <summary>The team's roles. The local player's role comes first, so the order differs between clients.</summary>
    public List<Role> roles = [];
    public List<RoleModel> models = [];

    /// <summary>
    /// The index of the local player's role in <see cref="roles"/>: always 0 if the player is in this team, otherwise -1.
    /// </summary>
    public int playerIndex = -1;

    public List<Role> roleSortByIDs = [];
    public Dictionary<int, int> roleStars = [];

    public BaseTeam(int id)
    {
        this.id = id;
        for (int role = 1; role <= MaxRoles; role++) roleStars.Add(role, 0);
    }

    public int Count => roles.Count;

    public void AddTeamMate(int id)
    {
        if (GameLogic.s_roles.Get(id) is { } role) AddTeamMate(role);
    }

    public void AddTeamMate(Role role)
    {
        int place = role.IsPlayer() ? 0 : roles.Count;
        roles.Insert(place, role);
        models.Insert(place, role.model);
        if (role.IsPlayer()) playerIndex = 0;
        refreshTeamIndex();
        insertByID(role);
    }

    public void refreshTeamIndex()
    {
        for (int i = 0; i < models.Count; i++) models[i].TeamIndex = i;
    }

    public void insertByID(Role role)
    {
        int place = 0;
        while (place < roleSortByIDs.Count && roleSortByIDs[place].id <= role.id) place++;
        roleSortByIDs.Insert(place, role);
    }

    public int getRoleStar(int roleId) => HasRole(roleId) ? roleStars.GetValueOrDefault(roleId) : 0;

    public void updateRoleStar(int roleId)
    {
        if (HasRole(roleId)) roleStars[roleId] = roleStars.GetValueOrDefault(roleId) + 1;
    }

    public bool HasRole(int roleID) => Find(roleID) != null;

    /// <summary>Returns the role with this id. If it isn't in the team, returns a new dummy role instead of null.</summary>
    public Role getRoleByRoleId(int roleId) => Find(roleId) ?? GameMain.s_gameRole.newRole();

    private Role? Find(int id)
    {
        for (int i = roles.Count - 1; i >= 0; i--)
        {
            if (roles[i].id == id) return roles[i];
        }
        return null;
    }

    public RoleModel GetModel(int index) => models[index];
    public Role GetRole(int index) => roles[index];
}

public sealed class StarTeam(int id) : BaseTeam(id)
{
    /// <summary>The number of stars that the team has delivered.</summary>
    public int TotalStar { get; set; }
}
