using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Fingers and keys, the same for every reader during a frame.</summary>
public static class Controls
{
    private static readonly List<RawInput> s_events = [];
    private static readonly List<RawInput> s_touches = [];
    private static readonly List<Finger> s_fingers = [];
    private static readonly List<int> s_held = [];
    private static readonly bool[] s_keys = new bool[Enum.GetValues<Key>().Length];

    public static IReadOnlyList<Finger> Fingers => s_fingers;

    /// <summary>Everything that arrived for this frame, in its order.</summary>
    public static IReadOnlyList<RawInput> Events => s_events;

    /// <summary>Whether the key went down since the last frame, even if it is up again.</summary>
    public static bool WentDown(Key key)
    {
        foreach (RawInput e in s_events)
        {
            if (e.Kind == RawInputKind.KeyDown && e.Id == (int)key) return true;
        }
        return false;
    }

    public static bool IsHeld(Key key) => s_keys[(int)key];

    /// <summary>Takes the input of a new frame.</summary>
    internal static void Begin(List<RawInput> events)
    {
        s_events.Clear();
        s_events.AddRange(events);
        foreach (RawInput e in events) Take(e);
        BuildFingers();
    }

    /// <summary>Lets go of everything.</summary>
    internal static void Reset()
    {
        s_events.Clear();
        s_touches.Clear();
        s_fingers.Clear();
        s_held.Clear();
        Array.Clear(s_keys);
    }

    private static void Take(in RawInput e)
    {
        switch (e.Kind)
        {
            case RawInputKind.KeyDown: s_keys[e.Id] = true; break;
            case RawInputKind.KeyUp: s_keys[e.Id] = false; break;
            case RawInputKind.Press:
                if (s_held.Contains(e.Id)) break;
                s_held.Add(e.Id);
                s_touches.Add(e);
                break;
            case RawInputKind.Move:
                if (s_held.Contains(e.Id)) s_touches.Add(e);
                break;
            case RawInputKind.Release:
                if (s_held.Remove(e.Id)) s_touches.Add(e);
                break;
            case RawInputKind.FocusLost:
                // A release outside the window is never reported.
                foreach (int id in s_held) s_touches.Add(new(RawInputKind.FocusLost, id));
                s_held.Clear();
                Array.Clear(s_keys);
                break;
        }
    }

    /// <summary>
    /// Moves every finger on. A finger shows one change of phase a frame, so what follows a press or a release
    /// within the same frame waits for the next.
    /// </summary>
    private static void BuildFingers()
    {
        s_fingers.RemoveAll(static f => f.Phase >= FingerPhase.Ended);
        for (int i = 0; i < s_fingers.Count; i++)
        {
            s_fingers[i] = s_fingers[i] with { Phase = FingerPhase.Stationary, Moved = Vector2.Zero };
        }
        int waiting = 0;
        foreach (RawInput e in s_touches)
        {
            if (!Apply(e)) s_touches[waiting++] = e;
        }
        s_touches.RemoveRange(waiting, s_touches.Count - waiting);
    }

    private static bool Apply(in RawInput e)
    {
        int id = e.Id;
        int i = 0;
        while (i < s_fingers.Count && s_fingers[i].Id != id) i++;
        if (i == s_fingers.Count)
        {
            s_fingers.Add(new(id, FingerPhase.Began, e.Position, Vector2.Zero));
            return true;
        }
        Finger finger = s_fingers[i];
        if (finger.Phase is not (FingerPhase.Stationary or FingerPhase.Moved)) return false;
        FingerPhase phase = e.Kind switch
        {
            RawInputKind.Release => FingerPhase.Ended,
            RawInputKind.FocusLost => FingerPhase.Cancelled,
            _ => FingerPhase.Moved,
        };
        Vector2 position = phase == FingerPhase.Cancelled ? finger.Position : e.Position;
        s_fingers[i] = new(id, phase, position, finger.Moved + position - finger.Position);
        return true;
    }
}
