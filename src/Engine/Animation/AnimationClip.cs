using System.Collections.Generic;

namespace Zorva.Engine;

public enum WrapMode { Default, Loop }

/// <summary>An animation for an <see cref="Animator"/>: the keyframes of all animated nodes.</summary>
public sealed class AnimationClip : Asset
{
    /// <summary>The length in seconds.</summary>
    public float Length { get; set; }

    public WrapMode Wrap { get; set; }

    public IReadOnlyList<NodeMotion> Motions { get; init; } = [];
}
