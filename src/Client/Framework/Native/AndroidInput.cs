using System;
using System.Collections.Generic;
using System.Numerics;
using System.Runtime.InteropServices;
using Zorva.Engine;

namespace QVEngine.Android;

/// <summary>A touch reported by the native Android layer. The position is in pixels from the lower left corner.</summary>
public readonly struct Touch
{
    private readonly QvWarpper.AndroidTouchEvent _record;

    internal Touch(QvWarpper.AndroidTouchEvent record) => _record = record;

    public int fingerId => _record.FingerId;
    public Vector2 position => new(_record.X, _record.Y);
    public long eventTime => _record.EventTime;
    public float pressure => _record.Pressure;

    /// <summary>Milliseconds since the event. Currently always 0, because <see cref="Input.uptimeMillis"/> always returns 0.</summary>
    public long delay => Math.Max(0, Input.uptimeMillis() - eventTime);

    public FingerPhase phase
    {
        get
        {
            switch (_record.ActionType)
            {
                case 1: return FingerPhase.Began;
                case 2: return FingerPhase.Moved;
                case 3: return FingerPhase.Ended;
                case 4: return FingerPhase.Cancelled;
                default:
                    EngineLog.Write(LogKind.Error, "Unknown Action Type");
                    return FingerPhase.Cancelled;
            }
        }
    }
}

/// <summary>The current touches, as reported by the native Android layer. Call <see cref="Update"/> once per rendered frame.</summary>
public static class Input
{
    private static readonly List<Touch> _touches = [];

    static Input()
    {
        EngineLog.Write(LogKind.Plain, "Init QvEngine Android Input");
        if (QvWarpper.QvAndroidTouchStructureMemSize() != Marshal.SizeOf<QvWarpper.AndroidTouchEvent>()) throw new InvalidOperationException("");
    }

    public static int touchCount => _touches.Count;

    public static Touch[] touches => [.. _touches];

    /// <summary>Whether the game reads touches from the native Android layer. Always false: the engine provides all touches.</summary>
    public static bool enabled
    {
        get => false;
        set { }
    }

    public static Touch GetTouch(int index) => _touches[index];

    /// <summary>Meant to be the device's uptime in milliseconds. Always 0, because the game has no native function for it.</summary>
    public static long uptimeMillis() => 0;

    public static void Update()
    {
        _touches.Clear();
        while (QvWarpper.QvAndroidPopTouchEvent(out QvWarpper.AndroidTouchEvent record) != 0)
        {
            record.Y = (int)Device.ScreenSize.Y - record.Y;
            _touches.Add(new(record));
        }
    }
}
