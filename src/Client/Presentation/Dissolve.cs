using Zorva.Engine;

namespace Game;

/// <summary>Dissolves a mesh over time, controlled by the opacity in the colour gradient of the object's particles.</summary>
public sealed class Dissolve : Behaviour
{
    private static readonly int dissloveId = Shader.PropertyId("_DissolveAmount");

    /// <summary>The particles. If null, those of the same object are used.</summary>
    public ParticleSystem? pts;

    [NotStored]
    public Material? mat;

    protected override void OnCreate()
    {
        if (!pts.Exists()) pts = Owner.Get<ParticleSystem>();
        // Particle systems are renderers, too, but the mesh is to be dissolved.
        if (pts != null) mat = (Owner.Get<MeshRenderer>() ?? (Renderer?)Owner.Get<SkinnedMeshRenderer>() ?? pts).Material;
    }

    protected override void OnUpdate()
    {
        if (!pts.Exists() || mat == null || !pts.IsPlaying) return;
        mat.SetFloat(dissloveId, pts.ColorOverLife.At(pts.Time / pts.Duration).A);
    }
}
