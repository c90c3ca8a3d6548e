namespace Zorva.Engine;

/// <summary>
/// Renders the mesh of a role or creature. Only these renderers' materials are changed for effects such as transparency and glow.
/// </summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    public override Mesh? Shape => Mesh;
}
