using System.Collections.Generic;

namespace Game;

/// <summary>A new kind has its number here and a class of its own, and another when its rows have keys of their own.</summary>
public enum EffectStateType
{
    [Kind<EffectAttributeStateMeta, EffectAttributeState>] EffectAttributeState,
    [Kind<EffectStateMeta, EffectSleepState>] EffectSleepState,
    [Kind<EffectStateMeta, EffectStunState>] EffectStunState,
    [Kind<EffectMoveLockStateMeta, EffectMoveLockState>] EffectMoveLockState,
    [Kind<EffectStateMeta, EffectTiredState>] EffectTiredState,
    [Kind<EffectFearStateMeta, EffectFearState>] EffectFearState,
    [Kind<EffectStateMeta, EffectChaosState>] EffectChaosState,
    [Kind<EffectStateMeta, EffectFascinatedState>] EffectFascinatedState,
    [Kind<EffectStateMeta, EffectOppositeMoveState>] EffectOppositeMoveState,
    [Kind<EffectFlyStateMeta, EffectFlyState>] EffectFlyState,
    [Kind<StackingStateMeta, EffectSwimState>] EffectSwimState,
    [Kind<StackingStateMeta, EffectInvisibleState>] EffectInvisibleState,
    [Kind<StackingStateMeta, EffectInvincibleState>] EffectInvincibleState,
    [Kind<EffectImmuneStateMeta, EffectImmuneState>] EffectImmuneState,
    [Kind<EffectStateMeta, EffectNoInterruptState>] EffectNoInterruptState,
    [Kind<EffectSquashStateMeta, EffectSquashState>] EffectSquashState,
    [Kind<EffectDestroyColliderStateMeta, EffectDestroyColliderState>] EffectDestroyColliderState,
    [Kind<EffectStateMeta, EffectScreenBlockState>] EffectScreenBlockState,
    [Kind<EffectTagStateMeta, EffectTagState>] EffectTagState,
    [Kind<EffectAuraStateMeta, EffectAuraState>] EffectAuraState,
    [Kind<EffectStateMeta, EffectScorchState>] EffectScorchState,
    [Kind<EffectFreezeStateMeta, EffectFreezeState>] EffectFreezeState,
    [Kind<EffectStateMeta, EffectFlatState>] EffectFlatState,
    Count,
}

/// <summary>A condition that an effect puts on a role for a while. Kinds with keys of their own have their own class.</summary>
public class EffectStateMeta : BaseData, IConfigRecord
{
    private static readonly RecordKinds<EffectStateMeta, EffectStateType> s_kinds = new("type",
        "ConfigManager._loadStates: Effect state meta is null !",
        "ConfigManager._loadStates: Can not find effect state meta: ", type => (EffectStateMeta?)Kinds<EffectStateType>.Find(type)?.NewRow());

    public EffectStateType type;
    /// <summary>Logic frames.</summary>
    public int duration;
    public ExpressionNode? nodeDuration;
    public int delay;
    public string? animation;
    public string? gfx;
    public string? stateIcon;
    public int stack;
    public List<string> stateTags = [];
    public bool isDefaultAction;

    /// <summary>Whether a role can carry it more than once.</summary>
    public virtual bool CanStack => false;

    /// <summary>Whether it ends with the role's life.</summary>
    public bool DieRemove => duration != -1;

    public virtual void Read(ConfigRow row)
    {
        // States are numbered as they are read: rows have no ids of their own.
        id = GameIDGen.NextMetaID();
        name = row.Text("name", "");
        type = row.Kind<EffectStateType>("type");
        duration = row.Int("duration");
        nodeDuration = row.Formula("duration");
        delay = row.Int("delay");
        animation = row.Text("animation");
        gfx = row.Text("gfx");
        stateIcon = row.Text("stateIcon");
        stack = row.Int("stack", 1);
        stateTags = row.Texts("stateTags");
        isDefaultAction = row.Bool("isDefaultAction", true);
    }

    public override int GetHash() => duration ^ delay ^ stack;

    internal static List<EffectStateMeta> ReadList(ConfigRow owner) => s_kinds.Read(owner, "states");
}

/// <summary>One that a role can carry more than once.</summary>
public class StackingStateMeta : EffectStateMeta
{
    public override bool CanStack => true;
}
