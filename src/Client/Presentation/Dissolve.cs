using Zorva.Engine;

namespace Game;

/// <summary>
/// Dissolves a mesh while a particle system is playing. The alpha of the particles' colour gradient controls the progress.
/// </summary>
public sealed class Dissolve : Behaviour
{
    private static readonly int dissloveId = Shader.PropertyId("_DissolveAmount");

    /// <summary>The particle system that controls the effect. If null, the one on the same object is used.</summary>
    public ParticleSystem? pts;

    [NotStored]
    public Material? mat;

    protected override void OnCreate()
    {
        if (!pts.Exists()) pts = Owner.Get<ParticleSystem>();
        // Use the material of the object's mesh or, if it has none, of the particle system.
        if (pts != null) mat = (Owner.Get<MeshRenderer>() ?? (Renderer?)Owner.Get<SkinnedMeshRenderer>() ?? pts).Material;
    }

    protected override void OnUpdate()
    {
        if (!pts.Exists() || mat == null || !pts.IsPlaying) return;
        mat.SetFloat(dissloveId, pts.ColorOverLife.At(pts.Time / pts.Duration).A);
    }
}
