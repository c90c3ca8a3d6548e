using System.Collections.Generic;

namespace Game;

public enum EffectType
{
    HpEffect,
    EnergyEffect,
    ChargeEffect,
    ShiftEffect,
    CurveEffect,
    AddStateEffect,
    RemoveStateEffect,
    VibrationEffect,
    InterruptEffect,
    BounceEffect,
    AddContinuousAreaEffect,
    DestroyColliderEffect,
    TeleportEffect,
    SummonEffect,
    StarPowerEffect,
    CreateStarPowerEffect,
    CollectStarPowerEffect,
    SkillCdEffect,
    Count,
}

/// <summary>Whether a bullet applies the effect at the end of its flight or when it hits.</summary>
public enum BulletTriggerType { Complete, Collide }

/// <summary>One thing that an action does to its targets.</summary>
public abstract class EffectMeta : BaseData, IConfigRecord
{
    private static readonly RecordKinds<EffectMeta> s_kinds = new("type",
        "ConfigManager._loadEffects: Effect meta is null !",
        "ConfigManager._loadEffects: Can not find effect meta: ", type => Create((EffectType)type));

    public EffectType type;
    public string? animation;
    /// <summary>For how many logic frames the target can't act.</summary>
    public int restoreTime;
    public int unableEffectTime;
    /// <summary>The chance in percent; -1 for always.</summary>
    public int pr;
    /// <summary>The logic frame of the action in which it happens.</summary>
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
        restoreTime = row.Int("restoreTime");
        unableEffectTime = row.Int("unableEffectTime");
        pr = row.Int("pr", -1);
        frame = row.Int("frame", 1);
        isSingle = row.Bool("isSingle", false);
        triggerType = row.Kind<BulletTriggerType>("triggerType");
        filters = row.Records<FilterMeta>("filters");
    }

    public override int GetHash() => restoreTime ^ unableEffectTime ^ pr ^ frame;

    internal static List<EffectMeta> ReadList(ConfigRow owner) => s_kinds.Read(owner, "effects");

    private static EffectMeta? Create(EffectType type) => type switch
    {
        EffectType.HpEffect => new HpEffectMeta(),
        EffectType.EnergyEffect => new EnergyEffectMeta(),
        EffectType.ChargeEffect => new ChargeEffectMeta(),
        EffectType.ShiftEffect => new ShiftEffectMeta(),
        EffectType.CurveEffect => new CurveEffectMeta(),
        EffectType.AddStateEffect => new AddStateEffectMeta(),
        EffectType.RemoveStateEffect => new RemoveStateEffectMeta(),
        EffectType.VibrationEffect => new VibrationEffectMeta(),
        EffectType.InterruptEffect => new InterruptEffectMeta(),
        EffectType.BounceEffect => new BounceEffectMeta(),
        EffectType.AddContinuousAreaEffect => new AddContinuousAreaEffectMeta(),
        EffectType.DestroyColliderEffect => new DestroyColliderEffectMeta(),
        EffectType.TeleportEffect => new TeleportEffectMeta(),
        EffectType.SummonEffect => new SummonEffectMeta(),
        EffectType.StarPowerEffect => new StarPowerEffectMeta(),
        EffectType.CreateStarPowerEffect => new CreateStarPowerEffectMeta(),
        EffectType.CollectStarPowerEffect => new CollectStarPowerEffectMeta(),
        EffectType.SkillCdEffect => new SkillCdEffectMeta(),
        _ => null,
    };
}
