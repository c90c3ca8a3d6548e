using System.Collections.Generic;

namespace Game;

/// <summary>
/// Types of states that effects can apply to roles, such as a stun. A new type needs an entry here and a class for its behaviour. If it has
/// its own config keys, it also needs a class derived from <see cref="EffectStateMeta"/>. Add it at the end, because tables can contain the
/// numbers of the others.
/// </summary>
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

/// <summary>
/// Settings of a temporary state that an effect applies to a role, such as a stun. State types with additional settings have their own
/// derived classes.
/// </summary>
public class EffectStateMeta : BaseData, IConfigRecord
{
    private static readonly RecordKinds<EffectStateMeta, EffectStateType> s_kinds = new("type",
        "ConfigManager._loadStates: Effect state meta is null !",
        "ConfigManager._loadStates: Can not find effect state meta: ", type => (EffectStateMeta?)Kinds<EffectStateType>.Find(type)?.NewRow());

    public EffectStateType type;
    /// <summary>Duration in logic frames.</summary>
    public int duration;
    public ExpressionNode? nodeDuration;
    public int delay;
    public string? animation;
    public string? gfx;
    public string? stateIcon;
    public int stack;
    public List<string> stateTags = [];
    public bool isDefaultAction;

    /// <summary>True if a role can have several states of this type at the same time.</summary>
    public virtual bool CanStack => false;

    /// <summary>
    /// Whether the state is removed when the role dies. A duration of -1 marks states that outlast the role's death. Their real duration
    /// comes from the formula <see cref="nodeDuration"/>.
    /// </summary>
    public bool DieRemove => duration != -1;

    public virtual void Read(ConfigRow row)
    {
        // States have no IDs in the tables. They are numbered in loading order.
        id = GameIDGen.NextMetaID();
        name = row.Text("name", "");
        type = row.Kind<EffectStateType>("type");
        duration = row.Frames("duration");
        nodeDuration = row.Formula("duration");
        delay = row.Frames("delay");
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

/// <summary>Settings of a state that stacks: a role can have several instances of it at the same time.</summary>
public class StackingStateMeta : EffectStateMeta
{
    public override bool CanStack => true;
}
