using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Logs warnings about content files, with file and line.</summary>
internal static class ContentLines
{
    public static void Warn(this ContentLine line, string problem) =>
        EngineLog.Write(LogKind.Warning, line.Error(line.Key == "" ? problem : $"{line.Key}: {problem}").Message);

    /// <summary>Returns the line of an object. For objects from a copied template, this is the line of the copy.</summary>
    public static ContentLine LineOf(this ContentLine file, SceneObject o)
    {
        if (o.Parent is not { } parent) return file;
        ContentLine above = file.LineOf(parent);
        return above.Below.FirstOrDefault(line => line.Key == "object" && line.Value == o.Name) ?? above;
    }

    /// <summary>Returns the line of a component, or null if it comes from a copied template, and is therefore in another file.</summary>
    public static ContentLine? LineOf(this ContentLine file, Component part) => file.LineOf(part.Owner).Find(part.GetType().Name);
}
