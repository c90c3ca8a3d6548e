using System;

namespace Game;

/// <summary>Timers for effects. All lengths are logic frames.</summary>
public static class FramerUtil
{
    // What they take from a role until they fire.
    private static readonly Gate[] s_hit = [Gate.Joystick, Gate.Move, Gate.Skill];
    private static readonly Gate[] s_moved = [Gate.Joystick, Gate.Skill];
    private static readonly Gate[] s_untouchable = [Gate.UnEffect];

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
        Restrain(role, FramerType.HpEffect_RestoreTime, restoreTime, s_hit);

    /// <summary>Whoever is moved by force can't steer or use skills for a while, unless nothing interrupts it.</summary>
    public static void CreateFramer_Move_RestoreTime(Role role, FramerType type, int restoreTime)
    {
        if (!role.model.EnableNoInterrupt) Restrain(role, type, restoreTime, s_moved);
    }

    /// <summary>The skills of others pass the role by for a while.</summary>
    public static void CreateFramer_UnableEffectTime(Role role, FramerType type, int unableEffectTime) =>
        Restrain(role, type, unableEffectTime, s_untouchable);

    private static void Restrain(Role role, FramerType type, int frames, Gate[] taken)
    {
        if (frames > 0) CreateFramer(type, frames, null, Framer.Piority.Default, 1, false)?.Restrain(role, taken);
    }
}
