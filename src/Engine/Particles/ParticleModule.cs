namespace Zorva.Engine;

/// <summary>Moves the particles of every effect that runs.</summary>
internal sealed class ParticleModule : IFrameModule
{
    public ModulePhase Phase => ModulePhase.Particles;

    public void Run(float delta)
    {
        foreach (ParticleSystem particles in World.Current.Particles) particles.Advance(delta);
    }
}
