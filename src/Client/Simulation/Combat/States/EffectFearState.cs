/*
 * Switches off the role's skills and tools until the state ends. Unless canStop is set, it also
 * disables the angle reset and points the role where it faces.
 */
namespace Game;

/// <summary>Afraid: it runs on, and only a row that allows it lets it stop.</summary>
public sealed class EffectFearState() : BaseEffectState(EffectStateType.EffectFearState)
{
    public new EffectFearStateMeta MetaEffectState => (EffectFearStateMeta)base.MetaEffectState;

    public override void OnAdd()
    {
        base.OnAdd();
        RoleModel model = owner.model;
        model.EnableSkill = false;
        model.EnableTool = false;
        if (MetaEffectState.canStop) return;
        model.EnableResetAngle = false;
        model.Angle = model.Facing2Angle();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        RoleModel model = owner.model;
        model.EnableSkill = true;
        model.EnableTool = true;
        // Mirrors the early return in OnAdd: with canStop set, this state never touched the angle
        // reset.
        if (!MetaEffectState.canStop) model.EnableResetAngle = true;
    }
}
