namespace Zorva.Engine;

/// <summary>Advances all enabled particle systems in each frame, even if they are hidden.</summary>
internal sealed class ParticleModule : IFrameModule
{
    public ModulePhase Phase => ModulePhase.Particles;

    public void Run(float delta)
    {
        foreach (ParticleSystem particles in World.Current.Particles)
        {
            if (particles.Enabled) particles.Advance(delta);
        }
    }
}
