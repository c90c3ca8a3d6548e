using System;

namespace Game;

/// <summary>What a role can't do while a timer runs.</summary>
internal enum Restraint
{
    /// <summary>Steer, walk and use skills.</summary>
    Still,

    /// <summary>Steer and use skills.</summary>
    Moved,

    /// <summary>Be reached by the skills of others.</summary>
    Untouchable,
}

/// <summary>Timers for effects. All lengths are logic frames.</summary>
public static class FramerUtil
{
    /// <returns>Nothing for a kind that doesn't exist.</returns>
    public static Framer? CreateFramer(FramerType type, int delayFrame, Action? callback, int piority, int repeatCount, bool startImmediately)
    {
        Framer? framer = GameMain.s_framers.CreateFramer(type, delayFrame, repeatCount, piority);
        if (framer == null) return null;
        framer.IsStartImmediately = startImmediately;
        framer.framerCallback = callback;
        framer.Start();
        return framer;
    }

    /// <summary>Whoever was hit can't steer, walk or use skills for a while.</summary>
    public static void CreateFramer_Hp_RestoreTime(Role role, int restoreTime) =>
        Restrain(role, FramerType.HpEffect_RestoreTime, restoreTime, Restraint.Still);

    /// <summary>Whoever is moved by force can't steer or use skills for a while, unless nothing interrupts it.</summary>
    public static void CreateFramer_Move_RestoreTime(Role role, FramerType type, int restoreTime)
    {
        if (!role.model.EnableNoInterrupt) Restrain(role, type, restoreTime, Restraint.Moved);
    }

    /// <summary>The skills of others pass the role by for a while.</summary>
    public static void CreateFramer_UnableEffectTime(Role role, FramerType type, int unableEffectTime) =>
        Restrain(role, type, unableEffectTime, Restraint.Untouchable);

    private static void Restrain(Role role, FramerType type, int frames, Restraint restraint)
    {
        if (frames > 0) CreateFramer(type, frames, null, Framer.Piority.Default, 1, false)?.Restrain(role, restraint);
    }

    internal static void Apply(this Restraint restraint, RoleModel model, bool begin)
    {
        if (restraint == Restraint.Untouchable)
        {
            model.EnableUnEffect = begin;
            return;
        }
        model.EnableReceiveLeftJoystickOperation = !begin;
        if (restraint == Restraint.Still) model.EnableMove = !begin;
        model.EnableSkill = !begin;
    }
}
