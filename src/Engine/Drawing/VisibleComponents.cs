using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>What takes part in drawing: components that are enabled and active in the scene.</summary>
internal sealed class VisibleComponents
{
    public List<Camera> Cameras { get; } = [];
    public List<Renderer> Renderers { get; } = [];
    public List<Light> Lights { get; } = [];
    public List<WidgetRoot> WidgetRoots { get; } = [];
}
