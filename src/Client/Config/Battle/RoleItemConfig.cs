namespace Game;

public enum RoleType { Player, Role, AI, Neutral, Summon, Count }

public enum AIType { Still, Attack, Greedy, Timid, Test, Count }

/// <summary>Somebody who takes part in the battle.</summary>
public sealed class RoleItemConfig
{
    public int skin_id;

    /// <summary>The row of its table. Only that of a summon is looked up: all others go by their skin.</summary>
    public int cfg_id;

    /// <summary>Its id in the battle.</summary>
    public int id;

    public string name = "";
    public RoleType roleType;
    public AIType aiType;

    /// <summary>The team.</summary>
    public int groupIndex;

    // Found by Init.
    public SkinMeta? metaSkin;
    public RoleMeta? metaRole;

    public void Init()
    {
        GameConfig config = GameMain.s_gameConfig;
        metaSkin = config.skinMetas.Get(skin_id);
        if (metaSkin == null)
        {
            GameUtil.LogError($"GameRole.LoadRes: Can not find skin meta id: [{skin_id}] from meta datas !", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        int row = IsSummon() ? cfg_id : metaSkin.role_id;
        metaRole = IsSummon() ? config.summonMetas.Get(row) : config.roleMetas.Get(row);
        if (metaRole == null) GameUtil.LogError($"GameRole.LoadRes: Can not find role meta id: {row}, roleType: {roleType} from meta datas !", GameUtil.CHANNEL_COMMON, true);
    }

    /// <summary>A copy for one more of its kind. It belongs to no team.</summary>
    public RoleItemConfig NewRoleItemConfig() => new()
    {
        skin_id = skin_id,
        cfg_id = cfg_id,
        id = id,
        name = name,
        roleType = roleType,
        aiType = aiType,
        metaSkin = metaSkin,
        metaRole = metaRole,
    };

    public bool IsPlayer() => roleType == RoleType.Player;
    public bool IsRole() => roleType == RoleType.Role;
    public bool IsAI() => roleType == RoleType.AI;
    public bool IsNeutral() => roleType == RoleType.Neutral;
    public bool IsSummon() => roleType == RoleType.Summon;
}
