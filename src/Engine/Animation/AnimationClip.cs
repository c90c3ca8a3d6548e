using System.Collections.Generic;

namespace Zorva.Engine;

public enum WrapMode { Default, Loop }

/// <summary>A movement that an <see cref="Animator"/> plays: for each node that it moves, where that is at what time.</summary>
public sealed class AnimationClip : Asset
{
    /// <summary>In seconds.</summary>
    public float Length { get; set; }

    public WrapMode Wrap { get; set; }

    public IReadOnlyList<NodeMotion> Motions { get; init; } = [];
}
