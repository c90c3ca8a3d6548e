using System;

namespace Zorva.Engine;

/// <summary>Shows a number from 0 on as the share of a sprite that is filled.</summary>
public sealed class Slider : Component
{
    public Sprite? Fill { get; set; }

    /// <summary>At this value the sprite is full.</summary>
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
