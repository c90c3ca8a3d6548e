using System;
using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>Which state each layer of an object's animation is in, and how far. Layers that don't exist are ignored.</summary>
public sealed class Animator : Component
{
    private struct Layer
    {
        public int State;
        public float Time;
        public float Weight;
    }

    private readonly HashSet<string> _set = [];
    private Layer[] _layers = [];

    /// <summary>Another one starts every layer anew.</summary>
    public AnimatorController? Controller
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            _layers = new Layer[value?.Layers.Count ?? 0];
            Array.Fill(_layers, new() { Weight = 1 });
        }
    }

    public float Speed { get; set; } = 1;

    public AnimatorState? State(int layer) => Has(layer) ? Controller!.Layers[layer][_layers[layer].State] : null;

    /// <summary>How far the state is: 1 at the end of its clip.</summary>
    public float Time(int layer) => Has(layer) ? _layers[layer].Time : 0;

    /// <summary>Puts a layer into a state. An unknown one changes nothing.</summary>
    public void Play(string state, int layer, float time)
    {
        for (int i = 0; Has(layer) && i < Controller!.Layers[layer].Count; i++)
        {
            if (Controller.Layers[layer][i].Name == state) (_layers[layer].State, _layers[layer].Time) = (i, time);
        }
    }

    /// <summary>Goes on with the layer's state from that time.</summary>
    public void Play(int layer, float time)
    {
        if (Has(layer)) _layers[layer].Time = time;
    }

    public float Weight(int layer) => Has(layer) ? _layers[layer].Weight : 0;

    public void SetWeight(int layer, float weight)
    {
        if (Has(layer)) _layers[layer].Weight = weight;
    }

    public bool GetBool(string name) => _set.Contains(name);

    public void SetBool(string name, bool value)
    {
        if (value) _set.Add(name);
        else _set.Remove(name);
    }

    private bool Has(int layer) => layer >= 0 && layer < _layers.Length && Controller!.Layers[layer].Count > 0;
}
