using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>The state of touches and keys, updated at the start of each rendered frame.</summary>
public static class Controls
{
    private static readonly List<RawInput> s_events = [];
    private static readonly List<Finger> s_fingers = [];
    private static readonly bool[] s_keys = new bool[Enum.GetValues<Key>().Length];

    // Touch events that haven't been applied to the list of fingers yet.
    private static readonly List<RawInput> s_touches = [];

    // The ids of all fingers on the screen. Updated immediately, whereas s_fingers may lag behind.
    private static readonly List<int> s_down = [];

    /// <summary>
    /// Raised in every rendered frame, after the keys and the pointer have been updated, but before the touches are updated. Handlers can
    /// convert key presses to touches with <see cref="Press"/>.
    /// </summary>
    public static event Action? Mapping;

    /// <summary>
    /// A <see cref="Mapping"/> handler can set this, so that the current press of the left mouse button doesn't count as a touch.
    /// </summary>
    public static bool MouseIsTaken { get; set; }

    public static IReadOnlyList<Finger> Fingers => s_fingers;

    /// <summary>
    /// The position of the mouse, or the last position of the first finger, in pixels from the lower left corner of the window.
    /// </summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>All input events of this rendered frame, in order.</summary>
    public static IReadOnlyList<RawInput> Events => s_events;

    /// <summary>Returns whether a key was pressed since the last rendered frame, even if it has been released again.</summary>
    public static bool WentDown(Key key)
    {
        foreach (RawInput e in s_events)
        {
            if (e.Kind == RawInputKind.KeyDown && e.Id == (int)key) return true;
            if (key == Key.MouseLeft && e is { Kind: RawInputKind.Press, Id: 0 }) return true;
        }
        return false;
    }

    public static bool IsHeld(Key key) => s_keys[(int)key];

    /// <summary>Whether the window has lost the focus since the last rendered frame. All held keys then count as released.</summary>
    public static bool HasLostFocus => s_events.Exists(static e => e.Kind == RawInputKind.FocusLost);

    /// <summary>Starts a touch. Does nothing if that finger is already down.</summary>
    public static void Press(int finger, Vector2 position)
    {
        if (s_down.Contains(finger)) return;
        s_down.Add(finger);
        s_touches.Add(new(RawInputKind.Press, finger, position));
    }

    public static void Move(int finger, Vector2 position)
    {
        if (s_down.Contains(finger)) s_touches.Add(new(RawInputKind.Move, finger, position));
    }

    public static void Release(int finger, Vector2 position)
    {
        if (s_down.Remove(finger)) s_touches.Add(new(RawInputKind.Release, finger, position));
    }

    /// <summary>Processes the input events of a new rendered frame.</summary>
    internal static void Begin(List<RawInput> events)
    {
        s_events.Clear();
        s_events.AddRange(events);
        MouseIsTaken &= IsHeld(Key.MouseLeft);
        foreach (RawInput e in events) TakeKey(e);
        try
        {
            Mapping?.Invoke();
        }
        catch (Exception e)
        {
            EngineLog.Error(e);
        }
        foreach (RawInput e in events) TakeTouch(e);
        ListFingers();
    }

    internal static void Reset()
    {
        s_events.Clear();
        s_fingers.Clear();
        Array.Clear(s_keys);
        s_touches.Clear();
        s_down.Clear();
        Pointer = Vector2.Zero;
        Mapping = null;
        MouseIsTaken = false;
    }

    private static void TakeKey(in RawInput e)
    {
        if (e.Kind <= RawInputKind.Release && e.Id == 0)
        {
            Pointer = e.Position;
            if (e.Kind != RawInputKind.Move) s_keys[(int)Key.MouseLeft] = e.Kind == RawInputKind.Press;
        }
        switch (e.Kind)
        {
            case RawInputKind.KeyDown: s_keys[e.Id] = true; break;
            case RawInputKind.KeyUp: s_keys[e.Id] = false; break;
            case RawInputKind.FocusLost:
                Array.Clear(s_keys);
                CancelFingers();
                break;
        }
    }

    private static void TakeTouch(in RawInput e)
    {
        bool isTaken = MouseIsTaken && e.Id == 0;
        switch (e.Kind)
        {
            case RawInputKind.Press when !isTaken: Press(e.Id, e.Position); break;
            case RawInputKind.Move when !isTaken: Move(e.Id, e.Position); break;
            case RawInputKind.Release: Release(e.Id, e.Position); break;
            case RawInputKind.FocusLost: CancelFingers(); break;
        }
    }

    /// <summary>
    /// Cancels all touches. Called when the window loses the focus: the release of a touch would no longer be reported, so a role would
    /// keep running.
    /// </summary>
    private static void CancelFingers()
    {
        foreach (int finger in s_down) s_touches.Add(new(RawInputKind.FocusLost, finger));
        s_down.Clear();
    }

    /// <summary>
    /// Updates the list of fingers for this rendered frame. If a touch starts or ends in this frame, its later events are deferred to the
    /// next one, so that the game notices even the shortest touch.
    /// </summary>
    private static void ListFingers()
    {
        s_fingers.RemoveAll(static f => f.Phase >= FingerPhase.Ended);
        for (int i = 0; i < s_fingers.Count; i++)
        {
            s_fingers[i] = s_fingers[i] with { Phase = FingerPhase.Stationary, Moved = Vector2.Zero };
        }
        int waiting = 0;
        for (int i = 0; i < s_touches.Count; i++)
        {
            if (!Apply(s_touches[i])) s_touches[waiting++] = s_touches[i];
        }
        s_touches.RemoveRange(waiting, s_touches.Count - waiting);
    }

    /// <summary>
    /// Applies a touch event to the list of fingers. Returns false if the event must be deferred to the next rendered frame.
    /// </summary>
    private static bool Apply(in RawInput touch)
    {
        int id = touch.Id;
        int i = 0;
        while (i < s_fingers.Count && s_fingers[i].Id != id) i++;
        if (i == s_fingers.Count)
        {
            s_fingers.Add(new(id, FingerPhase.Began, touch.Position, Vector2.Zero));
            return true;
        }
        Finger finger = s_fingers[i];
        if (finger.Phase is not (FingerPhase.Stationary or FingerPhase.Moved)) return false;
        FingerPhase phase = touch.Kind switch
        {
            RawInputKind.Release => FingerPhase.Ended,
            RawInputKind.FocusLost => FingerPhase.Cancelled,
            _ when touch.Position != finger.Position => FingerPhase.Moved,
            _ => finger.Phase,
        };
        Vector2 position = phase == FingerPhase.Cancelled ? finger.Position : touch.Position;
        s_fingers[i] = new(id, phase, position, finger.Moved + position - finger.Position);
        return true;
    }
}
