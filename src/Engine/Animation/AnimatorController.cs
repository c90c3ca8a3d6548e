using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

public readonly record struct AnimatorState(string Name, AnimationClip Clip);

/// <summary>The states that an <see cref="Animator"/> can be in, for each of its layers. It begins in the first of each.</summary>
public sealed class AnimatorController(params AnimatorState[][] layers) : Asset
{
    public IReadOnlyList<IReadOnlyList<AnimatorState>> Layers => layers;

    public IEnumerable<AnimationClip> Clips => layers.SelectMany(states => states).Select(state => state.Clip).Distinct();

    /// <summary>The same states with another clip in place of the one of that name.</summary>
    public AnimatorController Replace(string clipName, AnimationClip clip) =>
        new(Array.ConvertAll(layers, states => Array.ConvertAll(states, state => state.Clip.Name == clipName ? state with { Clip = clip } : state))) { Name = Name };
}
