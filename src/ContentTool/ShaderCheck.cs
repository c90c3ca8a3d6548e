using System;
using System.Linq;
using System.Text.RegularExpressions;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Warns about unknown #pragma lines, which shaders silently ignore.</summary>
internal static partial class ShaderCheck
{
    public static void Run(Shader shader)
    {
        foreach (Match line in Pragma().Matches(shader.Source))
        {
            string said = $"{line.Groups[1]} {line.Groups[2]}".TrimEnd();
            if (Shader.Pragmas.Contains(said)) continue;
            string remedy = NearestName.Offer(said, Shader.Pragmas) is { Length: > 0 } offer ? offer : ": use one of " + string.Join(", ", Shader.Pragmas);
            EngineLog.Write(LogKind.Warning, $"{shader.File}:{shader.Source.AsSpan(0, line.Groups[1].Index).Count('\n') + 1}: unknown pragma \"{said}\"{remedy}");
        }
    }

    /// <summary>
    /// Matches the #pragma lines to check. Skips those that GLSL defines, and "title" and "queue", which accept any value.
    /// </summary>
    [GeneratedRegex(@"^\s*#pragma[ \t]+(?!title|queue|optimize|debug|STDGL)(\w+)[ \t]*(\w*)", RegexOptions.Multiline)]
    private static partial Regex Pragma();
}
