/*
 * Checks that Dissolve copies the progress of a particle effect into the material of a mesh while
 * the effect plays, and leaves it alone once stopped.
 */
using System;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class DissolveTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void A_mesh_stops_dissolving_when_its_particle_effect_stops()
    {
        Material shared = new(null);
        SceneObject o = new("Ghost");
        MeshRenderer mesh = o.Add<MeshRenderer>();
        mesh.SharedMaterial = shared;
        ParticleSystem particles = o.Add<ParticleSystem>();
        particles.Duration = 2;
        particles.ColorOverLife = new Gradient(new GradientKey(0, Color.Clear), new GradientKey(1, Color.White));
        o.Add<Dissolve>();
        particles.Play();
        for (int i = 0; i < 11; i++) _loop.Step(0.1f);
        // The opacity rises from 0 to 1 in two seconds, so 0.5 belongs to one second, one step
        // behind the loop.
        Assert.Equal(0.5f, mesh.SharedMaterial!.GetFloat("_DissolveAmount"), 0.001);
        particles.Stop();
        for (int i = 0; i < 5; i++) _loop.Step(0.1f);
        // The value is frozen, and the shared material still has 0 because the mesh received its
        // own copy.
        Assert.Equal((0.5f, 0f), (MathF.Round(mesh.SharedMaterial.GetFloat("_DissolveAmount"), 3), shared.GetFloat("_DissolveAmount")));
    }
}
