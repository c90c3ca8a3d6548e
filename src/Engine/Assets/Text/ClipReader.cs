/*
 * Turns the parsed lines of a clip file into an AnimationClip. The work has two stages: parsing,
 * when decoding is requested, and building, when the returned function is called. Building
 * descends from the clip to its nodes, tracks and keyframes. Each kind of track passes down its
 * own function for reading a value, so all of them share the splitting into keyframes and the
 * handling of easings.
 */
using System;
using System.Globalization;
using System.Linq;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Reads ".clip" files, which contain animations: "length" in seconds, "loop yes", and "node NAME" for each animated node. Below a node are
/// its tracks: "at", "turn", "scale", "colour", "alpha" and "active". A track is a comma-separated list of keyframes, each with a time, a
/// value and, optionally, an easing. The values are relative to the node's rest pose, or absolute if the node has a line "fixed yes".
/// <code>
/// length 1.4
/// loop yes
/// node Ring
///   at 0 0 0 0, 0.7 0 0.06 0, 1.4 0 0 0
///   turn 0 8 0 0, 1.4 8 360 0 steady
/// </code>
/// </summary>
internal static class ClipReader
{
    /// <summary>
    /// Enum.GetValues makes a new array on each call, and every keyframe searches this one.
    /// </summary>
    private static readonly Ease[] s_eases = Enum.GetValues<Ease>();

    public static Func<EngineObject> Decode(AssetFile file)
    {
        ContentLine lines = file.Parse();
        return () => Read(file, lines);
    }

    private static AnimationClip Read(AssetFile file, ContentLine lines)
    {
        FieldReader values = new(file);
        AnimationClip clip = new() { Motions = [.. lines.Below.Where(line => line.Key == "node").Select(line => Motion(file, line))] };
        foreach (ContentLine line in lines.Below)
        {
            switch (line.Key)
            {
                // Nodes were already read into Motions above. Without this case they would be
                // rejected as unknown keys.
                case "node": break;
                case "length": clip.Length = values.Value<float>(line); break;
                case "loop": clip.Wrap = values.Value<bool>(line) ? WrapMode.Loop : WrapMode.Default; break;
                default: throw line.Error($"unknown key \"{line.Key}\": a clip has length, loop and node");
            }
        }
        // The negated test also rejects NaN, which "Length <= 0" would let through. The error is
        // raised on the root because there may be no length line to blame.
        if (!(clip.Length > 0)) throw lines.Error("a clip needs a line \"length SECONDS\"");
        return clip;
    }

    private static NodeMotion Motion(AssetFile file, ContentLine node)
    {
        NodeMotion motion = new(node.Value);
        foreach (ContentLine line in node.Below)
        {
            // Each case copies the motion with one part replaced, so the last line wins if a key
            // is repeated. A single scale number fills all components: "0 2" means 2 on each axis
            // at time 0. Active becomes 1 or 0, with Jump as its default easing instead of Smooth.
            motion = line.Key switch
            {
                "fixed" => motion with { IsFixed = new FieldReader(file).Value<bool>(line) },
                "at" => motion with { At = Keys(line, words => Numbers(line, words, 3)) },
                "turn" => motion with { Turn = Keys(line, words => Numbers(line, words, 3)) },
                "scale" => motion with { Scale = Keys(line, words => words.Length == 1 ? new Vector4(Numbers(line, words, 1).X) : Numbers(line, words, 3)) },
                "colour" => motion with { Colour = Keys(line, words => (Vector4)file.Colour(line, string.Join(' ', words))) },
                "alpha" => motion with { Alpha = Keys(line, words => Numbers(line, words, 1)) },
                "active" => motion with { Active = Keys(line, words => new Vector4(words is ["yes"] ? 1 : words is ["no"] ? 0 : throw line.Error("active must be yes or no")), Ease.Jump) },
                _ => throw line.Error($"a clip can't animate \"{line.Key}\""),
            };
        }
        return motion;
    }

    private static Track Keys(ContentLine line, Func<string[], Vector4> read, Ease defaultEase = Ease.Smooth)
    {
        // Splitting at commas keeps empty pieces, so a trailing comma yields a keyframe without
        // words, which Key rejects.
        TrackKey[] keys = [.. line.Value.Split(',').Select(text => Key(line, text.Split(' ', StringSplitOptions.RemoveEmptyEntries), read, defaultEase))];
        try
        {
            return new Track(keys);
        }
        catch (ArgumentException e)
        {
            throw line.Error(e.Message);
        }
    }

    private static TrackKey Key(ContentLine line, string[] words, Func<string[], Vector4> read, Ease defaultEase)
    {
        if (words.Length < 2) throw line.Error("a keyframe needs a time in seconds and a value");
        string last = words[^1];
        // Names are compared because Enum.TryParse would also accept digits, and take the value in
        // "0.7 1" for an easing.
        Ease ease = Array.Find(s_eases, known => known.ToString().Equals(last, StringComparison.OrdinalIgnoreCase));
        // Finding no match also gives the default Ease, so "smooth" is recognised by its text. A
        // recognised easing is cut from the value: "1.4 8 360 0 steady" has time 1.4 and value 8
        // 360 0.
        bool hasEase = ease != default || last == "smooth";
        return new TrackKey(Numbers(line, words[..1], 1).X, read(words[1..^(hasEase ? 1 : 0)]), hasEase ? ease : defaultEase);
    }

    /// <summary>
    /// Components beyond the count stay 0, so a single number is found in X.
    /// </summary>
    private static Vector4 Numbers(ContentLine line, string[] words, int count)
    {
        if (words.Length != count) throw line.Error($"{line.Key} needs {count} numbers after the time of each keyframe");
        Vector4 numbers = default;
        for (int i = 0; i < count; i++)
        {
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out float number)) throw line.Error($"\"{words[i]}\" isn't a number");
            numbers[i] = number;
        }
        return numbers;
    }
}
