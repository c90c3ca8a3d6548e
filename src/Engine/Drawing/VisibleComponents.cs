using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>The components that affect rendering. Only contains enabled ones on active objects.</summary>
internal sealed class VisibleComponents
{
    public List<Camera> Cameras { get; } = [];
    public List<Renderer> Renderers { get; } = [];
    public List<Light> Lights { get; } = [];
    public List<WidgetRoot> WidgetRoots { get; } = [];
}
