using System;
using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>
/// Animates an object and its descendants, according to the states of a controller. Calls with an unknown layer, state or parameter have no
/// effect. When the object is reactivated, the animation restarts, but the parameters keep their values.
/// </summary>
public sealed partial class Animator : Component
{
    private struct Layer
    {
        public int State;
        public float Time;
        public float Weight;
    }

    private Layer[] _layers = [];

    /// <summary>The controller. Changing it resets all layers and parameters.</summary>
    public AnimatorController? Controller
    {
        get;
        set
        {
            if (value == field) return;
            _pose?.Release();
            _pose = value != null ? new AnimatorPose(value.Motions) : null;
            field = value;
            _layers = new Layer[value?.Layers.Count ?? 0];
            Array.Fill(_layers, new() { Weight = 1 });
            ResetParameters();
        }
    }

    public float Speed { get; set; } = 1;

    /// <summary>Returns the id for the name of a state or parameter. It is the same on every machine.</summary>
    public static int Id(string name)
    {
        uint hash = 2166136261;
        foreach (char c in name) hash = (hash ^ c) * 16777619;
        return (int)hash;
    }

    public bool HasState(int layer, int state) => Find(layer, state) >= 0;

    public bool HasState(int layer, string state) => HasState(layer, Id(state));

    /// <summary>Finds an animated node: "." for the animator's own object, a path, or the name of any descendant.</summary>
    public SceneObject? FindNode(string name) =>
        name == "." ? Owner : name.Contains('/') ? Owner.Child(name) : Owner.FindDeep(name, includeInactive: true);

    public AnimatorState? State(int layer = 0) => Has(layer) ? Controller!.Layers[layer].States[_layers[layer].State] : null;

    /// <summary>Returns the normalized time of a layer's state: 0 at the start of the clip, 1 at its end, and more than 1 afterwards.</summary>
    public float Time(int layer = 0) => Has(layer) ? _layers[layer].Time : 0;

    /// <summary>Starts a state.</summary>
    /// <param name="time">The normalized start time. If null, the state starts from the beginning, unless it is already playing.</param>
    public void Play(int state, int layer = 0, float? time = null)
    {
        int index = Find(layer, state);
        if (index < 0 || time == null && index == _layers[layer].State) return;
        Enter(layer, index, time ?? 0);
    }

    public void Play(string state, int layer = 0, float? time = null) => Play(Id(state), layer, time);

    /// <summary>Jumps to a normalized time in the layer's current state.</summary>
    public void Replay(int layer, float time)
    {
        if (Has(layer)) Enter(layer, _layers[layer].State, time);
    }

    /// <summary>Jumps to a time in the layer's current state, in seconds.</summary>
    public void ReplaySeconds(int layer, float seconds)
    {
        if (State(layer) is { } state) Replay(layer, seconds / state.Clip.Length);
    }

    public float Weight(int layer) => Has(layer) ? _layers[layer].Weight : 0;

    public void SetWeight(int layer, float weight)
    {
        if (Has(layer)) _layers[layer].Weight = weight;
    }

    private bool Has(int layer) => layer >= 0 && layer < _layers.Length && Controller!.Layers[layer].States.Count > 0;

    private int Find(int layer, int state)
    {
        if (!Has(layer)) return -1;
        IReadOnlyList<AnimatorState> states = Controller!.Layers[layer].States;
        for (int i = 0; i < states.Count; i++)
        {
            if (states[i].Id == state) return i;
        }
        return -1;
    }
}
