using System;
using System.Linq;
using System.Text.RegularExpressions;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Finds the #pragma lines of a shader that would be passed over without a word.</summary>
internal static partial class ShaderCheck
{
    private static readonly string[] s_known = ["blend alpha", "blend add", "depth on", "depth off", "sides both", "edges faded"];

    public static void Run(string path, string text)
    {
        foreach (Match line in Pragma().Matches(text))
        {
            string said = $"{line.Groups[1]} {line.Groups[2]}".TrimEnd();
            if (s_known.Contains(said)) continue;
            EngineLog.Write(LogKind.Warning, $"{path}:{text.AsSpan(0, line.Groups[1].Index).Count('\n') + 1}: pragma: \"{said}\" means nothing here{NearestName.Offer(said, s_known)}");
        }
    }

    /// <summary>But for those that take any value, and those of GLSL itself.</summary>
    [GeneratedRegex(@"^\s*#pragma[ \t]+(?!title|queue|optimize|debug|STDGL)(\w+)[ \t]*(\w*)", RegexOptions.Multiline)]
    private static partial Regex Pragma();
}
