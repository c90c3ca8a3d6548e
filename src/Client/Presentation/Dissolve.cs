using Zorva.Engine;

namespace Game;

/// <summary>Lets a mesh dissolve in step with the particles of its object: as far as their colour is opaque at that time.</summary>
public sealed class Dissolve : Behaviour
{
    private static readonly int dissloveId = Shader.PropertyId("_DissolveAmount");

    /// <summary>Those of its own object, if none are given.</summary>
    public ParticleSystem? pts;

    [NotStored]
    public Material? mat;

    protected override void OnCreate()
    {
        if (!pts.Exists()) pts = Owner.Get<ParticleSystem>();
        // The particles are a renderer, too; what dissolves is the mesh.
        if (pts != null) mat = (Owner.Get<MeshRenderer>() ?? (Renderer?)Owner.Get<SkinnedMeshRenderer>() ?? pts).Material;
    }

    protected override void OnUpdate()
    {
        if (!pts.Exists() || mat == null || !pts.IsPlaying) return;
        mat.SetFloat(dissloveId, pts.ColorOverLife.At(pts.Time / pts.Duration).A);
    }
}
