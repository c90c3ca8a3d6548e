namespace Zorva.Engine;

/// <summary>
/// Renders the mesh of a role or creature. Effects such as transparency and glow search for renderers of this class and change their
/// materials.
/// </summary>
public sealed class SkinnedMeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    public override Mesh? Shape => Mesh;
}
