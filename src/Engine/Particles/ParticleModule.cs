namespace Zorva.Engine;

/// <summary>Advances all running particle systems in each frame.</summary>
internal sealed class ParticleModule : IFrameModule
{
    public ModulePhase Phase => ModulePhase.Particles;

    public void Run(float delta)
    {
        foreach (ParticleSystem particles in World.Current.Particles) particles.Advance(delta);
    }
}
