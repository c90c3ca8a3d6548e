namespace Zorva.Engine;

public enum WrapMode { Default, Loop }

/// <summary>A movement that an <see cref="Animator"/> plays.</summary>
public sealed class AnimationClip : Asset
{
    /// <summary>In seconds.</summary>
    public float Length { get; set; }

    public WrapMode Wrap { get; set; }
}
