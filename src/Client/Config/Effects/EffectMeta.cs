using System.Collections.Generic;

namespace Game;

/// <summary>
/// Types of effects. A new type needs an entry here, a class for its config record and one for its behaviour. Add it at the end, because
/// tables can contain the numbers of the others.
/// </summary>
public enum EffectType
{
    [Kind<HpEffectMeta, HpEffect>] HpEffect,
    [Kind<EnergyEffectMeta, EnergyEffect>] EnergyEffect,
    [Kind<ChargeEffectMeta, ChargeEffect>] ChargeEffect,
    [Kind<ShiftEffectMeta, ShiftEffect>] ShiftEffect,
    [Kind<CurveEffectMeta, CurveEffect>] CurveEffect,
    [Kind<AddStateEffectMeta, AddStateEffect>] AddStateEffect,
    [Kind<RemoveStateEffectMeta, RemoveStateEffect>] RemoveStateEffect,
    [Kind<VibrationEffectMeta, VibrationEffect>] VibrationEffect,
    [Kind<InterruptEffectMeta, InterruptEffect>] InterruptEffect,
    [Kind<BounceEffectMeta, BounceEffect>] BounceEffect,
    [Kind<AddContinuousAreaEffectMeta, AddContinuousAreaEffect>] AddContinuousAreaEffect,
    [Kind<DestroyColliderEffectMeta, DestroyColliderEffect>] DestroyColliderEffect,
    [Kind<TeleportEffectMeta, TeleportEffect>] TeleportEffect,
    [Kind<SummonEffectMeta, SummonEffect>] SummonEffect,
    [Kind<StarPowerEffectMeta, StarPowerEffect>] StarPowerEffect,
    [Kind<CreateStarPowerEffectMeta, CreateStarPowerEffect>] CreateStarPowerEffect,
    [Kind<CollectStarPowerEffectMeta, CollectStarPowerEffect>] CollectStarPowerEffect,
    [Kind<SkillCdEffectMeta, SkillCdEffect>] SkillCdEffect,
    Count,
}

/// <summary>When a bullet applies an effect: at the end of its flight or on a hit.</summary>
public enum BulletTriggerType { Complete, Collide }

/// <summary>An effect of an action on its targets, such as damage or a push.</summary>
public abstract class EffectMeta : BaseData, IConfigRecord
{
    private static readonly RecordKinds<EffectMeta, EffectType> s_kinds = new("type",
        "ConfigManager._loadEffects: Effect meta is null !",
        "ConfigManager._loadEffects: Can not find effect meta: ", type => (EffectMeta?)Kinds<EffectType>.Find(type)?.NewRow());

    public EffectType type;
    public string? animation;
    /// <summary>Recovery time: the number of logic frames after the effect during which the target can't act.</summary>
    public int restoreTime;
    public int unableEffectTime;
    /// <summary>Probability that the effect is applied, in percent. -1 means always.</summary>
    public int pr;
    /// <summary>
    /// Logic frame in which a melee attack applies the effect, counted from the attack's start. Bullets and auras ignore it.
    /// </summary>
    public int frame;
    public bool isSingle;
    public BulletTriggerType triggerType;
    public List<FilterMeta> filters = [];

    public virtual void Read(ConfigRow row)
    {
        id = row.Int("id", -1);
        name = row.Text("name", "");
        type = row.Kind<EffectType>("type");
        animation = row.Text("animation");
        restoreTime = row.Frames("restoreTime");
        unableEffectTime = row.Frames("unableEffectTime");
        pr = row.Int("pr", -1);
        frame = row.Frames("frame", 1);
        isSingle = row.Bool("isSingle", false);
        triggerType = row.Kind<BulletTriggerType>("triggerType");
        filters = row.Records<FilterMeta>("filters");
    }

    public override int GetHash() => restoreTime ^ unableEffectTime ^ pr ^ frame;

    internal static List<EffectMeta> ReadList(ConfigRow owner) => s_kinds.Read(owner, "effects");
}
