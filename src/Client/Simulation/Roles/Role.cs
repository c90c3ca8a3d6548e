using System.Collections.Generic;
using System.Text;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

/// <summary>A character in the battle: a player, a bot or a creature.</summary>
public partial class Role : WorldObject
{
    public RoleItemConfig config = null!;

    /// <summary>
    /// The creatures that the role can summon. They are created before the battle, and reused each time they are summoned.
    /// </summary>
    public List<Summon> summons = [];

    private readonly ObjectDictionary[] _msgContexts = [new(), new(), new()];

    public Role() => Type = WorldObjectType.Role;

    public new RoleModel model { get => (RoleModel)base.model; set => base.model = value; }
    public new RoleView? view { get => (RoleView?)base.view; set => base.view = value; }

    /// <summary>The role's rank in the results, or -1 if not yet known.</summary>
    public int Rank { get; set; } = -1;

    /// <summary>The name of the role's skin.</summary>
    public virtual string NameCfg => config.metaSkin?.name_role ?? "";

    public bool IsPlayer() => config.roleType == RoleType.Player;
    public bool IsRole() => config.roleType == RoleType.Role;
    public bool IsAI() => config.roleType == RoleType.AI;
    public bool IsNeutral() => config.roleType == RoleType.Neutral;
    public bool IsSummon() => config.roleType == RoleType.Summon;

    /// <summary>Whether the role takes part in the battle. Creatures leave it when they die or when their lifetime is over.</summary>
    public bool IsInBattle => GameLogic.s_roles.Has(id);

    /// <summary>Returns whether the role is on the local player's team.</summary>
    public bool IsTeammate() => IsPlayer() || GameLogic.s_roles.IsTeammate(model.TeamID);

    /// <summary>Returns one of the role's reusable event contexts. Listeners must not store it, as later events overwrite it.</summary>
    public ObjectDictionary GetMsgContext(RoleMsgContextType type, bool bClear)
    {
        ObjectDictionary cxt = _msgContexts[(int)type];
        if (bClear) cxt.Clear();
        return cxt;
    }

    /// <param name="parent">The parent for the view's scene objects.</param>
    public override void Init(SceneObject? parent)
    {
        initRole(parent);
        view.Try(static view => view.Init());
        model.Init();
        initSkills(model.meta);
        initSummon();
        SendReady();
    }

    /// <summary>Raises the event that starts the role's passive skills.</summary>
    internal void SendReady() => Post(EventMessageType.RoleInitComplete, RoleMsgContextType.RoleCommon, false);

    public void initRole(SceneObject? parent)
    {
        model.SetMeta(config.metaRole!);
        view.Try(parent, static (view, parent) => view.MakeHolder(parent));
    }

    public void initSummon()
    {
        if (!GameMain.s_gameConfig.summonConfig.mapRole2SummonItems.TryGetValue(config.cfg_id, out List<SummonItemConfig>? items)) return;
        foreach (SummonItemConfig item in items)
        {
            if (GameMain.s_gameRole.CreateSummon(item.cfg_id) is not { } summon) continue;
            summon.BelongTo(this);
            summons.Add(summon);
        }
    }

    public override void Destroy()
    {
        base.Destroy();
        summons.Clear();
        DestroySkills();
    }

    /// <summary>Sets the role's configuration id, and resets the cooldowns of all its skills.</summary>
    public void Reset(RoleMeta meta)
    {
        config.cfg_id = meta.id;
        ResetSkill();
    }

    public void ResetRole()
    {
        model.RemoveAllStates();
        view.Try(static view => view.Reset());
        view?.gfx.Try(static gfx => gfx.Destroy());
    }

    public override void Simulate()
    {
        SimulateSkills();
        base.Simulate();
    }

    public void FaceTo(Role role) => model.FaceTo(role);

    /// <summary>Makes the camera look at a point above the role's position. The taller the role, the higher the point.</summary>
    public void ChangeCameraFollow()
    {
#pragma warning disable RS0030 // Visual only.
        float height = model.meta.height.toFloat() * model.meta.camera_y_scale / 100;
        GameMain.s_cameraController?.SetFollowTargetOffset(new(0, height, 0));
#pragma warning restore RS0030
    }

    public override int GetHash() => base.GetHash() ^ model.StarPower;

    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("r=").Append(id));

    /// <summary>
    /// Appends the role's HP, energy and effect states, to help find the cause of a desync. The state hash doesn't contain these values,
    /// but they often differ between clients before the hash does.
    /// </summary>
    internal StringBuilder GetFightString(StringBuilder sb)
    {
        sb.Append("r=").Append(id).Append(",hp=").Append(model.Hp).Append(",energy=").Append(model.Energy).Append(",states=");
        foreach (BaseComponent component in Components)
        {
            if (component is BaseEffectState state) sb.Append(state.name).Append(' ').Append(state.LeftFrame).Append(';');
        }
        return sb;
    }

    private void Post(EventMessageType type, RoleMsgContextType context, bool clear)
    {
        ObjectDictionary cxt = GetMsgContext(context, clear);
        cxt.SetInt(EventKey.RoleID, id);
        GameMain.s_eventManager.Send((int)type, cxt);
    }
}
