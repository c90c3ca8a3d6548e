using System.Linq;
using Game;
using QVEngine.LuaType;

namespace Zorva.Tests;

/// <summary>Applies the effects of the given table rows directly to targets, without a skill.</summary>
internal sealed class TestEffects
{
    private readonly BaseEffect[] _effects;

    /// <param name="effects">The effects' table rows, each in braces.</param>
    /// <param name="action">Additional keys for the action's table row.</param>
    /// <param name="by">The event that started the skill, or null to leave it out of the context.</param>
    public TestEffects(Role caster, string effects, string action = "", EventMessageType? by = EventMessageType.Skill_1_Use)
    {
        using var tables = new TestTables($"PassiveSkillConfig = {{ {{ id = 1, actions = {{ {{ id = 1, duration = 30, effects = {{ {effects} }}, {action} }} }} }} }}");
        Action = tables.Load().skillPassiveMetas.Get(1)!.actions[0];
        Caster = caster;
        Context[EventKey.RoleTrigger] = caster;
        if (by != null) Context.SetEnum(EventKey.ContextEventID, by.Value);
        _effects = [.. Action.effects.Select(Make)];
    }

    public Role Caster { get; }
    public ActionMeta Action { get; }
    public ObjectDictionary Context { get; } = [];
    public BaseEffect Effect => _effects[0];

    /// <summary>Null for a melee attack.</summary>
    public BulletMeta? Bullet { get; init; }

    /// <summary>The point where the bullet explodes.</summary>
    public FixVec3? At { get; init; }

    private BaseEffect Make(EffectMeta meta)
    {
        BaseEffect effect = GameMain.s_effects.CreateEffect(meta.type);
        effect.Init(Action, Action.projectile, meta, Caster, 0, 1, 1);
        effect.SetContext(Context);
        effect.Clear();
        return effect;
    }

    public TestEffects Hit(params Role[] targets)
    {
        foreach (BaseEffect effect in _effects)
        {
            effect.SetBulletParam(Bullet, At ?? Caster.model.coord);
            effect.Execute([.. targets], 1);
        }
        return this;
    }
}
