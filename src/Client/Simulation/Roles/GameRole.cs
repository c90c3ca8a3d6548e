using System.Collections.Generic;

namespace Game;

/// <summary>Creates and removes roles.</summary>
public sealed partial class GameRole
{
    public readonly NeutralPool neutralPool = new();
    public readonly SummonPool summonPool = new();

    /// <summary>Creates the players and bots, prepares the pools of creatures, and collects the asset files that all of them need.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        GameConfig config = GameMain.s_gameConfig;
        GameMain.AddRes(mapNames, GamePath.GetRoleMaterialInvisiblePath());
        foreach (RoleItemConfig item in config.roleConfig.listRoleItems) AddRole(newRole(), item, mapNames);
        foreach (RoleItemConfig item in config.aiConfig.listRoleItems) AddRole(newAI(), item, mapNames);
        GameLogic.s_roles.RoleCount = GameLogic.s_roles.Count();
        // If only bots take part in the battle, the first bot takes the player's place, so that the camera can follow it.
        GameLogic.s_roles.player ??= GameLogic.s_roles.First();

        foreach (RoleItemConfig item in config.neutralConfig.listRoleItems)
        {
            item.Init();
            Neutral.LoadRes(mapNames, item);
            neutralPool.mapNeutralCategory[item.skin_id] = new()
            {
                item = item,
                name_role = item.name,
                initCount = config.neutralConfig.GetNeutralCount(item.skin_id),
                goParent = Battle.Current.MakePlace("Neutral_" + item.name, GameMain.s_goRoleRoot),
            };
        }
        foreach (SummonItemConfig item in config.summonConfig.listSummonItems)
        {
            RoleItemConfig summon = item.config!;
            Summon.LoadRes(mapNames, summon);
            string name = summon.metaSkin!.name_role;
            summonPool.mapSummonCategory[item.cfg_id] = new()
            {
                item = summon,
                name_role = name,
                initCount = item.count,
                goParent = Battle.Current.MakePlace("Summon_" + name, GameMain.s_goRoleRoot),
            };
        }
        GfxScriptObjectManager.LoadRes_RoleGSO(mapNames, GfxScriptObjectManager.s_nameCommon);
        RoleUI.LoadRes(mapNames);
    }

    public Role newRole() => Make(new Role(), new RoleModel(), Battle.Current.hasViews ? new RoleView() : null);

    public AI newAI()
    {
        AI ai = Make(new AI(), new AIModel(), Battle.Current.hasViews ? new AIView() : null);
        ai.AddTag(TagType.AI);
        return ai;
    }

    /// <summary>Connects a role with its model and view.</summary>
    internal static T Make<T>(T role, RoleModel model, RoleView? view) where T : Role
    {
        role.model = model;
        role.view = model.view = view;
        model.owner = role;
        if (view != null) (view.owner, view.model) = (role, model);
        role.AddTag(TagType.Role);
        return role;
    }

    private static void AddRole(Role role, RoleItemConfig item, Dictionary<string, int> mapNames)
    {
        item.Init();
        role.id = item.id;
        role.name = item.name;
        role.model.TeamID = item.groupIndex;
        role.config = item;
        role.LoadRes(mapNames);
        GameLogic.s_roles.Add(role);
    }

    public void Init()
    {
        if (Battle.Current.hasViews)
        {
            RoleUI.InitRes();
            RoleAnimator.InitAnimHash();
        }
        RoleManager roles = GameLogic.s_roles;
        // Count the players and bots first: neutral creatures add the creatures that they can summon to the battle.
        int count = roles.Count();
        summonPool.Init();
        neutralPool.Init();
        for (int i = 0; i < count; i++) roles.GetByIndex(i)!.Init(GameMain.s_goRoleRoot);
        // Draw the HP bars in the order of the roles, with the first one on top. This is only possible once all roles have their bars.
        for (int i = 0; i < count; i++) roles.GetByIndex(i)!.view?.ui?.SetSibling(count - 1 - i);
        if (Battle.Current.hasViews) RoleView.InitEyes();
    }

    /// <param name="bDestroyRole">
    /// True removes all roles. False removes only the creatures, because the results screen still shows the players and bots.
    /// </param>
    public void Destroy(bool bDestroyRole)
    {
        if (bDestroyRole)
        {
            GameLogic.s_roles.Destroy();
            return;
        }
        GameLogic.s_roles.RemoveAllNeutrals();
        GameLogic.s_roles.RemoveAllSummons();
        neutralPool.Destroy();
        summonPool.Destroy();
    }

    /// <summary>Removes the stars above the roles' heads.</summary>
    public void EndStates()
    {
        foreach (Role role in GameLogic.s_roles.All()) role.model.EndStar(TopStarEndType.None);
    }

    public void BeforeMVP() => GameLogic.s_roles.BeforeMVP();
    public void BeforeAccount() => GameLogic.s_roles.BeforeAccount();
}
