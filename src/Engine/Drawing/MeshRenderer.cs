namespace Zorva.Engine;

/// <summary>Shows a mesh where its object stands.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh { get; set; }

    /// <summary>Never moves after its first picture, so its shadow need not be drawn again.</summary>
    public bool Static { get; set; }

    public override Mesh? Shape => Mesh;
}
