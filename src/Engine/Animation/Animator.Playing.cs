using System;
using System.Collections.Generic;

namespace Zorva.Engine;

public sealed partial class Animator
{
    // Created when the controller is set. Creating it on first use would often allocate memory during a battle.
    private AnimatorPose? _pose;

    // The current cross-fade: its duration, and the time since its start, in seconds.
    private float _fade;
    private float _faded;

    // Whether the nodes already have the current pose.
    private bool _shown;

    /// <summary>Returns the progress of the current cross-fade, from 0.001 to 1, or 0 if there is none.</summary>
    public float Transition(int layer = 0) => Has(layer) && _faded < _fade ? MathF.Max(_faded / _fade, 0.001f) : 0;

    /// <summary>Advances the animation and updates the nodes. Passing 0 ends any cross-fade, and shows the current pose at once.</summary>
    public void Advance(float seconds)
    {
        if (Controller == null) return;
        float step = seconds * Speed;
        if (step == 0 && _shown && _faded >= _fade) return;
        for (int layer = 0; step != 0 && layer < _layers.Length; layer++)
        {
            if (Has(layer)) Advance(layer, step);
        }
        _faded = seconds == 0 ? _fade : _faded + seconds;
        _shown = true;
        ShowPose();
    }

    private void ShowPose()
    {
        if (!_pose!.HasBegun) _pose.Begin(this);
        Span<(int, float, float)> states = stackalloc (int, float, float)[_layers.Length];
        for (int layer = 0; layer < _layers.Length; layer++)
        {
            if (State(layer) is not { } state) continue;
            float time = _layers[layer].Time;
            time = state.Clip.Wrap == WrapMode.Loop ? time - MathF.Floor(time) : Math.Clamp(time, 0, 1);
            states[layer] = (_layers[layer].State, time * state.Clip.Length, _layers[layer].Weight);
        }
        _pose.Show(states, _faded < _fade ? _faded / _fade : 1);
    }

    protected internal override void OnEnable() => World.Current.Animators.Add(this);

    protected internal override void OnDisable()
    {
        World.Current.Animators.Remove(this);
        if (Owner.ActiveInTree) return;
        for (int layer = 0; layer < _layers.Length; layer++) (_layers[layer].State, _layers[layer].Time) = (0, 0);
        _fade = 0;
        _shown = false;
    }

    private void Advance(int layer, float step)
    {
        AnimatorState state = State(layer)!;
        ref float time = ref _layers[layer].Time;
        time = state.Clip.Length > 0 ? time + step * state.Speed / state.Clip.Length : time + 1;
        int next = Next(layer, state, ended: time >= 1 && state.Clip.Wrap != WrapMode.Loop);
        if (next >= 0) Enter(layer, next, 0);
    }

    private int Next(int layer, AnimatorState state, bool ended)
    {
        int leads = First(state.Next, ended);
        if (leads >= 0)
        {
            ResetTrigger(state.Next[leads].ParameterId);
            return Find(layer, state.Next[leads].StateId);
        }
        if (state.Holds) return -1;
        int triggered = Triggered(layer);
        if (triggered >= 0) return triggered;
        IReadOnlyList<AnimatorRule> rest = Controller!.Layers[layer].Rest;
        if (!ended && !Names(rest, state)) return -1;
        leads = First(rest, always: true);
        // Return -1 if there is no default state to return to, or if the layer is already in it.
        return leads < 0 || rest[leads].StateId == state.Id ? -1 : Find(layer, rest[leads].StateId);
    }

    private int Triggered(int layer)
    {
        for (int i = 0; i < _values.Length; i++)
        {
            AnimatorParameter parameter = Parameters[i];
            if (parameter.Kind != AnimatorParameterKind.Trigger || _values[i] == 0) continue;
            int target = Find(layer, parameter.StateId);
            if (target < 0) continue;
            _values[i] = 0;
            return target;
        }
        return -1;
    }

    /// <summary>Returns the index of the first rule whose condition is met, or -1.</summary>
    /// <param name="always">Whether rules without a condition count as met.</param>
    private int First(IReadOnlyList<AnimatorRule> rules, bool always)
    {
        for (int i = 0; i < rules.Count; i++)
        {
            AnimatorRule rule = rules[i];
            if (rule.Parameter == null ? always : Get(rule.ParameterId) == rule.Value) return i;
        }
        return -1;
    }

    private static bool Names(IReadOnlyList<AnimatorRule> rules, AnimatorState state)
    {
        for (int i = 0; i < rules.Count; i++)
        {
            if (rules[i].StateId == state.Id) return true;
        }
        return false;
    }

    private void Enter(int layer, int state, float time)
    {
        ref Layer entered = ref _layers[layer];
        if (state != entered.State && _pose is { HasBegun: true })
        {
            _pose.Keep();
            _fade = Controller!.Layers[layer].States[state].Blend;
            _faded = 0;
        }
        entered.State = state;
        entered.Time = float.IsFinite(time) ? time : 0;
        _shown = false;
    }
}
