using System;

namespace Game;

/// <summary>Creates timers for effects. All durations are in logic frames.</summary>
public static class FramerUtil
{
    /// <summary>Restrictions after a hit: the role stops, ignores movement input and can't use skills.</summary>
    private static readonly Gate[] s_hit = [Gate.Joystick, Gate.Move, Gate.Skill];
    /// <summary>Restrictions after a forced movement: the role ignores movement input, and can't use skills.</summary>
    private static readonly Gate[] s_moved = [Gate.Joystick, Gate.Skill];
    /// <summary>Protection after a forced movement: other roles' skills can't hit the role.</summary>
    private static readonly Gate[] s_untouchable = [Gate.UnEffect];

    /// <summary>Creates and starts a timer. Returns null if the type doesn't exist.</summary>
    public static Framer? CreateFramer(FramerType type, int delayFrame, Action? callback, int piority, int repeatCount, bool startImmediately)
    {
        Framer? framer = GameMain.s_framers.CreateFramer(type, delayFrame, repeatCount, piority);
        if (framer == null) return null;
        framer.IsStartImmediately = startImmediately;
        framer.framerCallback = callback;
        framer.Start();
        return framer;
    }

    /// <summary>After a hit, prevents the role from moving and using skills for a short time.</summary>
    public static void CreateFramer_Hp_RestoreTime(Role role, int restoreTime) =>
        Restrain(role, FramerType.HpEffect_RestoreTime, restoreTime, s_hit);

    /// <summary>After a forced movement, prevents the role from acting for a short time, unless it is immune to interruptions.</summary>
    public static void CreateFramer_Move_RestoreTime(Role role, FramerType type, int restoreTime)
    {
        if (!role.model.EnableNoInterrupt) Restrain(role, type, restoreTime, s_moved);
    }

    /// <summary>Makes the role immune to other roles' skills for a short time.</summary>
    public static void CreateFramer_UnableEffectTime(Role role, FramerType type, int unableEffectTime) =>
        Restrain(role, type, unableEffectTime, s_untouchable);

    private static void Restrain(Role role, FramerType type, int frames, Gate[] taken)
    {
        if (frames > 0) CreateFramer(type, frames, null, Framer.Piority.Default, 1, false)?.Restrain(role, taken);
    }
}
