using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>The components that affect rendering. Only contains enabled ones on active objects.</summary>
internal sealed class VisibleComponents
{
    public List<Camera> Cameras { get; } = [];

    /// <summary>The camera that is rendering a single frame into a texture, otherwise null. It may be disabled.</summary>
    public Camera? Single { get; set; }

    public List<Renderer> Renderers { get; } = [];
    public List<Light> Lights { get; } = [];
    public List<WidgetRoot> WidgetRoots { get; } = [];
}
