using System;

namespace Zorva.Engine;

/// <summary>A progress bar: displays a value by partially filling a sprite.</summary>
public sealed class Slider : Component
{
    public Sprite? Fill { get; set; }

    /// <summary>The value at which the bar is full.</summary>
    public float MaxValue { get; set; } = 100;

    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, MaxValue);
            if (Fill != null) Fill.FillAmount = field / MaxValue;
        }
    }
}
