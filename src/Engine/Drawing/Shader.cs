using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Zorva.Engine;

public enum Blend { None, Alpha, Add }

public enum ShaderPropertyKind { Float, Int, Vector, Texture }

/// <summary>A shader property that materials can set, with its default value.</summary>
public readonly record struct ShaderProperty(int Id, string Name, ShaderPropertyKind Kind, Vector4 Default);

/// <summary>
/// A fragment shader in GLSL. Its "uniform" declarations define the properties that materials can set, with their default values. Its
/// "#pragma" lines define the render state: "queue 3000", "blend alpha" or "blend add", "depth off" (doesn't write depth), "sides both",
/// "edges faded" (fades out toward the mesh's edges).
/// </summary>
public sealed partial class Shader : Asset
{
    public const int OpaqueQueue = 2000;
    public const int TransparentQueue = 3000;

    private static readonly Dictionary<string, Action<Shader>> s_pragmas = new()
    {
        ["blend alpha"] = static shader => shader.Blend = Blend.Alpha,
        ["blend add"] = static shader => shader.Blend = Blend.Add,
        ["depth on"] = static shader => shader.WritesDepth = true,
        ["depth off"] = static shader => shader.WritesDepth = false,
        ["sides both"] = static shader => shader.BothSides = true,
        ["edges faded"] = static shader => shader.FadesOut = true,
    };

    private static readonly Dictionary<string, int> s_ids = [];
    private readonly List<ShaderProperty> _properties = [];

    /// <param name="file">The file's path, or just a name if the shader is created in code.</param>
    public Shader(string file, string source)
    {
        File = file;
        Name = Title = Path.GetFileNameWithoutExtension(file);
        Source = source;
        foreach (Match pragma in PragmaLine().Matches(source))
        {
            string word = pragma.Groups[1].Value, value = pragma.Groups[2].Value;
            switch (word)
            {
                case "title": Title = value; break;
                case "queue" when int.TryParse(value, CultureInfo.InvariantCulture, out int queue): Queue = queue; break;
                case "queue": throw new ContentException(file, source.AsSpan(0, pragma.Groups[1].Index).Count('\n') + 1, $"queue must be an integer, not \"{value}\"");
                default: s_pragmas.GetValueOrDefault($"{word} {value}")?.Invoke(this); break;
            }
        }
        while (source.Contains($"vec4 Pass{Passes}()", StringComparison.Ordinal)) Passes++;
        PaintsWidgets = source.Contains("vec4 Widget()", StringComparison.Ordinal);
        if (Queue == 0) Queue = Blend == Blend.None ? OpaqueQueue : TransparentQueue;
        foreach (Match uniform in UniformLine().Matches(source)) _properties.Add(Read(uniform));
    }

    /// <summary>All valid "#pragma" settings, except for "title NAME" and "queue NUMBER".</summary>
    public static IReadOnlyCollection<string> Pragmas => s_pragmas.Keys;

    public string File { get; }
    public string Source { get; }
    public IReadOnlyList<ShaderProperty> Properties => _properties;
    /// <summary>The name by which the program looks up the shader. By default, the file's name.</summary>
    public string Title { get; }

    public int Queue { get; }
    public Blend Blend { get; private set; }
    public bool WritesDepth { get; private set; } = true;
    public bool BothSides { get; private set; }
    public bool FadesOut { get; private set; }

    /// <summary>The number of passes for image effects: functions named "vec4 Pass0()", "vec4 Pass1()" and so on.</summary>
    public int Passes { get; }

    /// <summary>Whether the shader can draw widgets. For this, it must define a function "vec4 Widget()".</summary>
    public bool PaintsWidgets { get; }

    /// <summary>The graphics backend's data for this shader.</summary>
    public object? Uploaded { get; set; }

    /// <summary>Returns the id of a property name. Ids don't change while the program runs.</summary>
    public static int PropertyId(string name)
    {
        lock (s_ids)
        {
            if (!s_ids.TryGetValue(name, out int id)) s_ids.Add(name, id = s_ids.Count + 1);
            return id;
        }
    }

    private static ShaderProperty Read(Match uniform)
    {
        ShaderPropertyKind kind = uniform.Groups["type"].Value switch
        {
            "float" => ShaderPropertyKind.Float,
            "int" => ShaderPropertyKind.Int,
            "sampler2D" => ShaderPropertyKind.Texture,
            _ => ShaderPropertyKind.Vector,
        };
        // As in GLSL, a single number sets all components of a vector.
        string[] numbers = uniform.Groups["value"].Value.Split(',');
        float Number(int i) => float.TryParse(numbers[numbers.Length == 1 ? 0 : i < numbers.Length ? i : 0], NumberStyles.Float, CultureInfo.InvariantCulture, out float n) ? n : 0;
        string name = uniform.Groups["name"].Value;
        return new ShaderProperty(PropertyId(name), name, kind, new Vector4(Number(0), Number(1), Number(2), Number(3)));
    }

    [GeneratedRegex(@"^\s*#pragma[ \t]+(\w+)[ \t]*(\S*)", RegexOptions.Multiline)]
    private static partial Regex PragmaLine();

    [GeneratedRegex(@"^\s*uniform\s+(?<type>float|int|vec4|sampler2D)\s+(?<name>\w+)\s*(=\s*(vec4\()?(?<value>[^;)]*)\)?)?;", RegexOptions.Multiline)]
    private static partial Regex UniformLine();
}
