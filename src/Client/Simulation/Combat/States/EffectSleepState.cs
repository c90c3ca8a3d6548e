namespace Game;

/// <summary>Asleep until somebody hurts it. Laid on a role that nothing interrupts, it takes nothing.</summary>
public sealed class EffectSleepState() : BaseEffectState(EffectStateType.EffectSleepState)
{
    /// <summary>It took something, and gives it back.</summary>
    public bool exec;

    public override void OnAdd()
    {
        base.OnAdd();
        exec = !owner.model.EnableNoInterrupt;
        if (exec) Let(false);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        if (exec) Let(true);
        exec = false;
    }

    private void Let(bool value)
    {
        RoleModel model = owner.model;
        model.EnableMove = value;
        model.EnableRotation = value;
        model.EnableFood = value;
        model.EnableStar = value;
        model.EnableSkill = value;
    }
}
