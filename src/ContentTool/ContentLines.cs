using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Tells of what a file says, with its line.</summary>
internal static class ContentLines
{
    public static void Warn(this ContentLine line, string problem) =>
        EngineLog.Write(LogKind.Warning, line.Error(line.Key == "" ? problem : $"{line.Key}: {problem}").Message);

    /// <summary>The line of an object, or of the copied template that brings it along.</summary>
    public static ContentLine LineOf(this ContentLine file, SceneObject o)
    {
        if (o.Parent is not { } parent) return file;
        ContentLine above = file.LineOf(parent);
        return above.Below.FirstOrDefault(line => line.Key == "object" && line.Value == o.Name) ?? above;
    }

    /// <summary>The line of a component; none where a copied template brings it along, whose own file has it.</summary>
    public static ContentLine? LineOf(this ContentLine file, Component part) => file.LineOf(part.Owner).Find(part.GetType().Name);
}
