using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Zorva.Engine;

/// <summary>
/// Reads ".controller" files, which contain state machines for animations:
/// <code>
/// from FILE                                    includes another controller, whose entries can be overridden here
/// trigger NAME [STATE]                         a parameter that starts a state, by default the one with the same name
/// bool NAME                                    a parameter for conditions
/// int NAME                                     a parameter for conditions
/// blend SECONDS                                the cross-fade's duration for states of this file without their own
/// rest STATE [if PARAMETER VALUE]              a default state, which plays when no other state does
/// state NAME CLIP
///   then STATE [if PARAMETER VALUE]            the next state
///   speed NUMBER                               the playback speed, 1 by default
///   blend SECONDS                              the duration of the cross-fade from the previous state
///   holds yes                                  allows only the "then" lines to end the state
/// layer                                        another layer, with its states indented below this line
/// </code>
/// </summary>
internal sealed class ControllerReader
{
    private readonly AssetFile _file;
    private readonly FieldReader _values;
    private readonly List<AnimatorParameter> _parameters = [];
    private readonly List<AnimatorLayer> _layers = [];
    private float _blend;

    private ControllerReader(AssetFile file)
    {
        _file = file;
        _values = new FieldReader(file);
    }

    public static Func<EngineObject> Decode(AssetFile file)
    {
        ContentLine lines = file.Parse();
        return () => new ControllerReader(file).Read(lines);
    }

    private AnimatorController Read(ContentLine lines)
    {
        if (lines.Find("from") is { } from)
        {
            AnimatorController other = (AnimatorController)_file.Load(from, from.Value, typeof(AnimatorController));
            _parameters.AddRange(other.Parameters);
            _layers.AddRange(other.Layers);
        }
        if (lines.Find("blend") is { } blend) _blend = _values.Value<float>(blend);
        foreach (ContentLine line in lines.Below)
        {
            if (Parameter(line) is { } parameter) Put(_parameters, parameter, known => known.Name == parameter.Name);
        }
        ReadLayer(lines, 0);
        ContentLine[] further = [.. lines.Below.Where(line => line.Key == "layer")];
        for (int i = 0; i < further.Length; i++) ReadLayer(further[i], i + 1);
        return new AnimatorController([.. _layers]) { Parameters = _parameters };
    }

    private static AnimatorParameter? Parameter(ContentLine line)
    {
        string[] words = line.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return (line.Key, words) switch
        {
            ("trigger", [string name]) => new(name, AnimatorParameterKind.Trigger),
            ("trigger", [string name, string state]) => new(name, AnimatorParameterKind.Trigger, State: state),
            ("bool", [string name]) => new(name, AnimatorParameterKind.Bool),
            ("int", [string name]) => new(name, AnimatorParameterKind.Int),
            ("int", [string name, string value]) => new(name, AnimatorParameterKind.Int, Whole(line, value)),
            ("trigger" or "bool" or "int", _) => throw line.Error("a parameter needs a name"),
            _ => null,
        };
    }

    private void ReadLayer(ContentLine lines, int index)
    {
        if (index == _layers.Count) _layers.Add(new AnimatorLayer());
        List<AnimatorState> states = [.. _layers[index].States];
        foreach (ContentLine line in lines.Below)
        {
            switch (line.Key)
            {
                case "state":
                    AnimatorState state = State(line);
                    Put(states, state, known => known.Name == state.Name);
                    break;
                case "rest": break;
                case "from" or "blend" or "layer" or "trigger" or "bool" or "int" when index == 0: break;
                default: throw line.Error($"unknown key \"{line.Key}\" in a controller");
            }
        }
        if (states.Count == 0) throw lines.Error("a controller needs a line \"state NAME CLIP\" in each layer");
        // Check targets last, as rules may refer to states defined further down.
        foreach (ContentLine line in lines.Below.SelectMany(line => line.Key == "state" ? line.Below.Where(inner => inner.Key == "then") : line.Key == "rest" ? [line] : []))
        {
            string target = Rule(line).State;
            if (!states.Exists(state => state.Name == target)) throw line.Error($"this layer has no state \"{target}\"");
        }
        AnimatorRule[] rest = [.. lines.Below.Where(line => line.Key == "rest").Select(Rule)];
        _layers[index] = new AnimatorLayer(states) { Rest = rest.Length > 0 ? rest : _layers[index].Rest };
    }

    private AnimatorState State(ContentLine line)
    {
        if (line.Value.Split(' ', 2, StringSplitOptions.TrimEntries) is not [string name, string clip]) throw line.Error("a state needs a name and a clip");
        AnimatorState state = new(name, (AnimationClip)_file.Load(line, clip, typeof(AnimationClip))) { Blend = _blend, Next = [.. line.Below.Where(inner => inner.Key == "then").Select(Rule)] };
        foreach (ContentLine inner in line.Below)
        {
            state = inner.Key switch
            {
                "then" => state,
                "speed" => state with { Speed = _values.Value<float>(inner) },
                "blend" => state with { Blend = _values.Value<float>(inner) },
                "holds" => state with { Holds = _values.Value<bool>(inner) },
                _ => throw inner.Error($"unknown key \"{inner.Key}\" in a state"),
            };
        }
        return state;
    }

    private AnimatorRule Rule(ContentLine line)
    {
        AnimatorRule rule = line.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
        {
            [string state] => new(state),
            [string state, "if", string parameter] => new(state, parameter),
            [string state, "if", string parameter, string value] => new(state, parameter, Whole(line, value)),
            _ => throw line.Error($"write \"{line.Key} STATE\", or \"{line.Key} STATE if PARAMETER VALUE\""),
        };
        if (rule.Parameter != null && !_parameters.Exists(parameter => parameter.Name == rule.Parameter)) throw line.Error($"unknown parameter \"{rule.Parameter}\"");
        return rule;
    }

    private static int Whole(ContentLine line, string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int value) ? value : throw line.Error($"\"{text}\" isn't an integer");

    private static void Put<T>(List<T> list, T item, Predicate<T> isSame)
    {
        int at = list.FindIndex(isSame);
        if (at < 0) list.Add(item);
        else list[at] = item;
    }
}
