namespace Zorva.Engine;

/// <summary>
/// Shows a mesh of a living thing. Views change the materials of these renderers only: see-through, invisible, shining.
/// </summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    public override Mesh? Shape => Mesh;
}
