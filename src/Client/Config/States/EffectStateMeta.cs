using System.Collections.Generic;

namespace Game;

public enum EffectStateType
{
    EffectAttributeState,
    EffectSleepState,
    EffectStunState,
    EffectMoveLockState,
    EffectTiredState,
    EffectFearState,
    EffectChaosState,
    EffectFascinatedState,
    EffectOppositeMoveState,
    EffectFlyState,
    EffectSwimState,
    EffectInvisibleState,
    EffectInvincibleState,
    EffectImmuneState,
    EffectNoInterruptState,
    EffectSquashState,
    EffectDestroyColliderState,
    EffectScreenBlockState,
    EffectTagState,
    EffectAuraState,
    EffectScorchState,
    EffectFreezeState,
    EffectFlatState,
    Count,
}

/// <summary>A condition that an effect puts on a role for a while. Kinds with keys of their own have their own class.</summary>
public class EffectStateMeta : BaseData, IConfigRecord
{
    private static readonly RecordKinds<EffectStateMeta> s_kinds = new("type",
        "ConfigManager._loadStates: Effect state meta is null !",
        "ConfigManager._loadStates: Can not find effect state meta: ", type => Create((EffectStateType)type));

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
    public bool CanStack => type is EffectStateType.EffectAttributeState or EffectStateType.EffectSwimState
        or EffectStateType.EffectInvisibleState or EffectStateType.EffectInvincibleState or EffectStateType.EffectImmuneState
        or EffectStateType.EffectTagState or EffectStateType.EffectAuraState;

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

    private static EffectStateMeta? Create(EffectStateType type) => type switch
    {
        EffectStateType.EffectAttributeState => new EffectAttributeStateMeta(),
        EffectStateType.EffectMoveLockState => new EffectMoveLockStateMeta(),
        EffectStateType.EffectFearState => new EffectFearStateMeta(),
        EffectStateType.EffectFlyState => new EffectFlyStateMeta(),
        EffectStateType.EffectImmuneState => new EffectImmuneStateMeta(),
        EffectStateType.EffectSquashState => new EffectSquashStateMeta(),
        EffectStateType.EffectDestroyColliderState => new EffectDestroyColliderStateMeta(),
        EffectStateType.EffectTagState => new EffectTagStateMeta(),
        EffectStateType.EffectAuraState => new EffectAuraStateMeta(),
        EffectStateType.EffectFreezeState => new EffectFreezeStateMeta(),
        >= 0 and < EffectStateType.Count => new EffectStateMeta(),
        _ => null,
    };
}
