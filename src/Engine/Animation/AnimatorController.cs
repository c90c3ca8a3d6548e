using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

/// <summary>The states that an <see cref="Animator"/> can be in, for each of its layers, and what leads from one to another.</summary>
public sealed class AnimatorController(params AnimatorLayer[] layers) : Asset
{
    /// <summary>Later layers move nodes over earlier ones. An animator begins in the first state of each.</summary>
    public IReadOnlyList<AnimatorLayer> Layers => layers;

    public IReadOnlyList<AnimatorParameter> Parameters { get; init; } = [];

    public IEnumerable<string> StateNames => layers.SelectMany(layer => layer.States).Select(state => state.Name);

    public IEnumerable<AnimationClip> Clips => layers.SelectMany(layer => layer.States).Select(state => state.Clip).Distinct();

    internal MotionTable Motions => field ??= new MotionTable(this);

    /// <summary>The same states with another clip in place of the one of that name.</summary>
    public AnimatorController Replace(string clipName, AnimationClip clip) =>
        new(Array.ConvertAll(layers, layer => layer with { States = [.. layer.States.Select(state => state.Clip.Name == clipName ? state with { Clip = clip } : state)] }))
        {
            Name = Name,
            Parameters = Parameters,
        };
}

/// <summary>States of which one plays at a time.</summary>
public sealed record AnimatorLayer(params IReadOnlyList<AnimatorState> States)
{
    /// <summary>
    /// What it does of its own: the first rule that fits names the state. The states named here give way to each other;
    /// all others are played or triggered, and come back to these when they end. None: a state that ends stays at its end.
    /// </summary>
    public IReadOnlyList<AnimatorRule> Rest { get; init; } = [];
}

public sealed record AnimatorState(string Name, AnimationClip Clip)
{
    public int Id { get; } = Animator.Id(Name);

    public float Speed { get; init; } = 1;

    /// <summary>So many seconds what showed before fades into this state.</summary>
    public float Blend { get; init; }

    /// <summary>Only its own rules lead on from here, as from where a dead role lies. All triggers wait.</summary>
    public bool Holds { get; init; }

    /// <summary>What it leads to: at once where the rule has a condition, else at the end of its clip.</summary>
    public IReadOnlyList<AnimatorRule> Next { get; init; } = [];
}

/// <summary>Leads to a state, always or while a parameter has a value.</summary>
public sealed record AnimatorRule(string State, string? Parameter = null, int Value = 1)
{
    internal int StateId { get; } = Animator.Id(State);

    internal int ParameterId { get; } = Parameter == null ? 0 : Animator.Id(Parameter);
}

public enum AnimatorParameterKind { Trigger, Bool, Int }

/// <summary>Something that the game tells an animator. A trigger leads to the state that it names.</summary>
/// <param name="Value">What it is at first.</param>
/// <param name="State">Where a trigger leads; none: to the state of the same name.</param>
public sealed record AnimatorParameter(string Name, AnimatorParameterKind Kind, int Value = 0, string? State = null)
{
    public int Id { get; } = Animator.Id(Name);

    internal int StateId { get; } = Animator.Id(State ?? Name);
}
