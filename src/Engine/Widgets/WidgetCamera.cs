using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Turns fingers into clicks on what lies topmost under them. Disabled, it lets none reach the interface.</summary>
public sealed class WidgetCamera : Behaviour
{
    private readonly WidgetLayers _layers = new();
    private readonly List<(int Finger, ClickListener Listener)> _held = [];

    protected internal override void OnUpdate()
    {
        IReadOnlyList<Finger> fingers = Controls.Fingers;
        for (int i = 0; i < fingers.Count; i++) Follow(fingers[i]);
    }

    protected internal override void OnDisable()
    {
        foreach ((_, ClickListener listener) in _held) listener.Pressed = false;
        _held.Clear();
    }

    private void Follow(in Finger finger)
    {
        if (finger.Phase == FingerPhase.Began)
        {
            if (Under(finger) is not { } touched) return;
            touched.Pressed = true;
            _held.Add((finger.Id, touched));
            return;
        }
        int id = finger.Id;
        int at = 0;
        while (at < _held.Count && _held[at].Finger != id) at++;
        if (at == _held.Count || finger.Phase == FingerPhase.Stationary) return;

        ClickListener held = _held[at].Listener;
        bool inside = finger.Phase != FingerPhase.Cancelled && Under(finger) == held;
        held.Pressed = inside && finger.Phase == FingerPhase.Moved;
        if (finger.Phase == FingerPhase.Moved) return;
        _held.RemoveAt(at);
        if (inside && held.Enabled) held.Clicked.Raise(held.Owner);
    }

    private ClickListener? Under(in Finger finger)
    {
        _layers.Collect();
        float height = Device.ScreenSize.Y;
        return _layers.At(new Vector2(finger.Position.X, height - finger.Position.Y) * (EngineOptions.DesignSize.Y / height));
    }
}
