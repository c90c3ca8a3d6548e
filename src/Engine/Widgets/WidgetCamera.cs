/*
 * Turns pointer and finger input into hover, press and click states of click listeners. Each
 * update first compares the listener under the pointer with the hovered one, then follows each
 * finger from the listener it began on until it ends or is cancelled. Every hit test collects the
 * widgets again, so it sees the current layout.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Dispatches touches and clicks to the topmost widgets. The UI receives no input while this component is disabled.</summary>
public sealed class WidgetCamera : Behaviour
{
    private readonly WidgetLayers _layers = new();
    private readonly List<(int Finger, ClickListener Listener)> _held = [];
    private ClickListener? _hovered;
    private Vector2 _pointer;

    protected internal override void OnUpdate()
    {
        // Must run before _pointer changes, because Hover needs the previous position.
        Hover(Under(Controls.Pointer));
        _pointer = Controls.Pointer;
        IReadOnlyList<Finger> fingers = Controls.Fingers;
        for (int i = 0; i < fingers.Count; i++) Follow(fingers[i]);
    }

    protected internal override void OnDisable()
    {
        Hover(null);
        // Released without a click. Later phases of these fingers find no entry and are ignored.
        foreach ((_, ClickListener listener) in _held) listener.Pressed = false;
        _held.Clear();
    }

    private void Hover(ClickListener? listener)
    {
        if (listener == _hovered) return;
        if (_hovered != null) _hovered.Hovered = false;
        if (listener != null) listener.Hovered = true;
        _hovered = listener;
        // Tests the previous position: a widget that appears under a resting pointer becomes
        // hovered, but doesn't raise Entered.
        if (listener != null && Under(_pointer) != listener) listener.Entered.Raise(listener.Owner);
    }

    private void Follow(in Finger finger)
    {
        if (finger.Phase == FingerPhase.Began)
        {
            if (Under(finger.Position) is not { Enabled: true } touched) return;
            touched.Pressed = true;
            _held.Add((finger.Id, touched));
            return;
        }
        int at = 0;
        while (at < _held.Count && _held[at].Finger != finger.Id) at++;
        // A finger that began outside an enabled listener has no entry, so sliding onto a button
        // never clicks it.
        if (at == _held.Count || finger.Phase == FingerPhase.Stationary) return;

        ClickListener held = _held[at].Listener;
        bool inside = finger.Phase != FingerPhase.Cancelled && Under(finger.Position) == held;
        held.Pressed = inside && finger.Phase == FingerPhase.Moved;
        if (finger.Phase == FingerPhase.Moved) return;
        // Removed before Clicked is raised, because a callback may lead to OnDisable, which clears
        // the list.
        _held.RemoveAt(at);
        if (inside && held.Enabled) held.Clicked.Raise(held.Owner);
    }

    /// <summary>Returns the click listener at a position, or null. The position is in window pixels from the lower left.</summary>
    public ClickListener? Under(Vector2 position)
    {
        _layers.Collect();
        return _layers.At(DesignSpace.ToPainter(DesignSpace.FromWindow(position)));
    }
}
