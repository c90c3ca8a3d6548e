using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

/// <summary>The state machine of an <see cref="Animator"/>: for each layer, the states and the transitions between them.</summary>
public sealed class AnimatorController(params AnimatorLayer[] layers) : Asset
{
    /// <summary>The layers. The poses of later layers override those of earlier ones. Each layer starts in its first state.</summary>
    public IReadOnlyList<AnimatorLayer> Layers => layers;

    public IReadOnlyList<AnimatorParameter> Parameters { get; init; } = [];

    public IEnumerable<string> StateNames => layers.SelectMany(layer => layer.States).Select(state => state.Name);

    public IEnumerable<AnimationClip> Clips => layers.SelectMany(layer => layer.States).Select(state => state.Clip).Distinct();

    internal MotionTable Motions => field ??= new MotionTable(this);

    /// <summary>Returns a copy of the controller that uses <paramref name="clip"/> instead of the clip with the given name.</summary>
    public AnimatorController Replace(string clipName, AnimationClip clip) =>
        new(Array.ConvertAll(layers, layer => layer with { States = [.. layer.States.Select(state => state.Clip.Name == clipName ? state with { Clip = clip } : state)] }))
        {
            Name = Name,
            Parameters = Parameters,
        };
}

/// <summary>A layer of a controller. One of its states plays at a time.</summary>
public sealed record AnimatorLayer(params IReadOnlyList<AnimatorState> States)
{
    /// <summary>
    /// The rules that choose the default state, such as standing or walking. The first rule whose condition is met applies. The layer
    /// switches between default states automatically, and returns to them when another state ends. Without rules, it keeps the last pose.
    /// </summary>
    public IReadOnlyList<AnimatorRule> Rest { get; init; } = [];
}

public sealed record AnimatorState(string Name, AnimationClip Clip)
{
    public int Id { get; } = Animator.Id(Name);

    public float Speed { get; init; } = 1;

    /// <summary>The duration in seconds of the cross-fade from the previous state.</summary>
    public float Blend { get; init; }

    /// <summary>
    /// If true, only the transitions in <see cref="Next"/> can end the state. Useful for a death animation, for example. Transitions that
    /// apply in every state are blocked while this state lasts. Their triggers stay set, and take effect afterwards.
    /// </summary>
    public bool Holds { get; init; }

    /// <summary>
    /// The transitions to other states. Those with a condition happen as soon as it is met, those without one at the end of the clip.
    /// </summary>
    public IReadOnlyList<AnimatorRule> Next { get; init; } = [];
}

/// <summary>A transition to a state, optionally on the condition that a parameter has a certain value.</summary>
public sealed record AnimatorRule(string State, string? Parameter = null, int Value = 1)
{
    internal int StateId { get; } = Animator.Id(State);

    internal int ParameterId { get; } = Parameter == null ? 0 : Animator.Id(Parameter);
}

public enum AnimatorParameterKind { Trigger, Bool, Int }

/// <summary>A parameter of a controller, set by the game. A trigger starts a state.</summary>
/// <param name="Value">The initial value.</param>
/// <param name="State">The state that a trigger starts. If null, the state with the same name as the trigger.</param>
public sealed record AnimatorParameter(string Name, AnimatorParameterKind Kind, int Value = 0, string? State = null)
{
    public int Id { get; } = Animator.Id(Name);

    internal int StateId { get; } = Animator.Id(State ?? Name);
}
