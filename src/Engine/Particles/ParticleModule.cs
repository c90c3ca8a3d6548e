namespace Zorva.Engine;

/// <summary>Advances all enabled particle systems in each frame, even if they are hidden.</summary>
internal sealed class ParticleModule : IFrameModule
{
    public ModulePhase Phase => ModulePhase.Particles;

    public void Run(float delta) => Advance(delta, known: 0);

    /// <param name="known">Effects with this start number or a lower one aren't advanced.</param>
    public static void Advance(float delta, int known)
    {
        foreach (ParticleSystem particles in World.Current.Particles)
        {
            if (particles.Enabled && particles.StartNumber > known) particles.Advance(delta);
        }
    }
}
