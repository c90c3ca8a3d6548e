using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>All enabled components in the active part of the scene that affect rendering.</summary>
internal sealed class VisibleComponents
{
    public List<Camera> Cameras { get; } = [];
    public List<Renderer> Renderers { get; } = [];
    public List<Light> Lights { get; } = [];
    public List<WidgetRoot> WidgetRoots { get; } = [];
}
