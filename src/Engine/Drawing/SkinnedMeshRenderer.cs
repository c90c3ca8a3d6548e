namespace Zorva.Engine;

/// <summary>
/// Renders the mesh of a role or creature. Effects such as transparency and glow only change the materials of these renderers.
/// </summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    public override Mesh? Shape => Mesh;
}
