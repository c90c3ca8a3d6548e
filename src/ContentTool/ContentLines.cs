using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Logs warnings that include the file name and line number of the content, and finds the lines that define objects and components.
/// </summary>
internal static class ContentLines
{
    public static void Warn(this ContentLine line, string problem) =>
        EngineLog.Write(LogKind.Warning, line.Error(line.Key == "" ? problem : $"{line.Key}: {problem}").Message);

    /// <summary>
    /// Returns the line that defines an object. Objects inside a copied template have no line of their own in this file. For them, returns
    /// the line that adds the copy.
    /// </summary>
    public static ContentLine LineOf(this ContentLine file, SceneObject o)
    {
        if (o.Parent is not { } parent) return file;
        ContentLine above = file.LineOf(parent);
        return above.Below.FirstOrDefault(line => line.Key == "object" && line.Value == o.Name) ?? above;
    }

    /// <summary>
    /// Returns the line that defines a component, or null if it is in another file because the object is a copy of a template.
    /// </summary>
    public static ContentLine? LineOf(this ContentLine file, Component part) => file.LineOf(part.Owner).Find(part.GetType().Name);
}
