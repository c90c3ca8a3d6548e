namespace Zorva.Engine;

/// <summary>Renders a mesh with its object's transform.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>Whether the object never moves after its first frame, so that its shadow can be cached.</summary>
    public bool Static { get; set; }

    public override Mesh? Shape => Mesh;
}
