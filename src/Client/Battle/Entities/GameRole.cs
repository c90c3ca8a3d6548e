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

    /// <summary>Takes one of its kind out of the pool and into the battle.</summary>
    public Summon CreateSummon(int summon_id)
    {
        var summon = new Summon { id = RoleManager.c_nSummonIDStart + GameLogic.s_roles.SummonCount + 1 };
        Link(summon, new RoleModel());
        summon.AddTag(TagType.Role);
        summon.AddTag(TagType.Summon);
        summon.config = GameMain.s_gameConfig.summonConfig.mapSummonItems[summon_id].config!.NewRoleItemConfig();
        GameLogic.s_roles.Add(summon);
        return summon;
    }

    /// <summary>Takes one out of the battle and back to the pool.</summary>
    public void DestroyNeutral(Neutral neutral) => GameLogic.s_roles.Remove(neutral);

    private static void Link(Role role, RoleModel model)
    {
        role.model = model;
        model.owner = role;
    }
}
