/*
 * Checks how particle effects play, stop, follow their objects, allocate memory and build their
 * shape, and also tests gradients and noise. Effect creates a small standard effect, which a test
 * adjusts before calling Play. Run then advances the whole loop in steps of 0.1 seconds, after
 * which the test compares IsPlaying, Count, Time or the vertices. The memory test calls Advance on
 * the effect itself instead of stepping the loop.
 */
using System;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ParticleTests : IDisposable
{
    private readonly EngineLoop _loop = new(new NullBackend(), new EngineOptions());

    public void Dispose() => _loop.Dispose();

    /// <summary>
    /// Both ends of Life are equal, so each particle lives exactly 0.5 seconds and the counts are
    /// predictable. The effect stays idle until Play is called.
    /// </summary>
    private static ParticleSystem Effect(string name = "Effect", SceneObject? parent = null)
    {
        ParticleSystem particles = new SceneObject(name, parent).Add<ParticleSystem>();
        particles.Burst = 5;
        particles.Life = new Spread(0.5f, 0.5f);
        return particles;
    }

    private void Run(float seconds)
    {
        // Rounds before the cast, because a product such as 2.9999 would otherwise be cut to 2 and
        // lose a step.
        for (int i = 0; i < (int)MathF.Round(seconds * 10); i++) _loop.Step(0.1f);
    }

    [Fact]
    public void Playing_a_particle_effect_also_plays_its_child_effects()
    {
        // The object in the middle has no effect of its own, so Play must reach through it to find
        // the lower one.
        ParticleSystem above = Effect(), below = Effect("Below", new SceneObject("Between", above.Owner));
        Run(0.1f);
        Assert.False(above.IsPlaying);
        above.Play();
        Run(0.1f);
        Assert.Equal((true, 5, 5), (below.IsPlaying, above.Count, below.Count));
        Run(1.2f);
        // 1.3 seconds have passed in total, but Time stops at 1 when an effect that doesn't loop
        // ends. The particles died before that, after half a second.
        Assert.Equal((false, 0, 1), (above.IsPlaying, above.Count, above.Time));
    }

    [Fact]
    public void Stopping_a_particle_effect_keeps_existing_particles_and_restarting_it_removes_them()
    {
        ParticleSystem particles = Effect();
        particles.Loops = true;
        particles.Rate = 20;
        particles.Play();
        Run(0.3f);
        particles.Stop();
        int count = particles.Count;
        Assert.Equal((false, true), (particles.IsPlaying, count > 5));
        // The oldest particles are at most 0.4 seconds old after this step, so none expires and
        // the count must stay the same.
        Run(0.1f);
        Assert.Equal(count, particles.Count);
        particles.Restart();
        Run(0.1f);
        // One step of 0.1 seconds emits 2 particles at a rate of 20, and the burst adds 5. A
        // higher count would mean that old particles survived the restart.
        Assert.Equal((true, 7), (particles.IsPlaying, particles.Count));
    }

    [Fact]
    public void An_automatic_particle_effect_starts_whenever_its_object_appears()
    {
        ParticleSystem particles = Effect();
        particles.Owner.Active = false;
        particles.StartsItself = true;
        // Play has no effect while the effect's own object is switched off. In the loop below,
        // showing the object is enough to start it.
        particles.Play();
        Assert.False(particles.IsPlaying);
        for (int i = 0; i < 2; i++)
        {
            particles.Owner.Active = true;
            Run(0.2f);
            Assert.Equal((true, 5), (particles.IsPlaying, particles.Count));
            particles.Owner.Active = false;
            // Hiding the object itself removes its particles, so the second round begins with a
            // fresh burst of 5.
            Assert.Equal((false, 0), (particles.IsPlaying, particles.Count));
        }
    }

    [Fact]
    public void A_particle_effect_continues_while_a_parent_is_inactive()
    {
        SceneObject parent = new("Parent");
        ParticleSystem looping = Effect("Looping", parent), burst = Effect("Burst", parent);
        looping.Loops = true;
        looping.Play();
        parent.Active = false;
        // Here the parent is hidden, not the effect's own object, so Play still works and time
        // goes on for both effects.
        burst.Play();
        Run(0.2f);
        parent.Active = true;
        Assert.Equal((true, 5, true, 5), (looping.IsPlaying, looping.Count, burst.IsPlaying, burst.Count));
        parent.Active = false;
        Run(1.2f);
        Assert.Equal((true, false), (looping.IsPlaying, burst.IsPlaying));
    }

    [Fact]
    public void Only_new_particle_effects_advance_with_frames_that_were_never_run()
    {
        ParticleSystem known = Effect("Known"), recent = Effect("Recent");
        known.Play();
        // The counter is read between the two calls of Play, so it separates the known effect from
        // the recent one. SkipTime advances just those that were started after it.
        int started = _loop.StartedEffects;
        recent.Play();
        _loop.SkipTime(0.25f, started);
        Assert.Equal((0, 0.25f), (known.Time, recent.Time));
    }

    [Fact]
    public void The_number_of_particles_never_exceeds_the_limit_even_after_a_very_long_frame()
    {
        ParticleSystem particles = Effect();
        (particles.Limit, particles.Rate, particles.Loops) = (30, 1000, true);
        particles.Play();
        // This is one more than the largest int. At a rate of 1000, the number of particles due is
        // larger still, so it can't be held in an int before the limit of 30 is applied.
        _loop.Step(2147483648f);
        Run(0.3f);
        Assert.Equal(30, particles.Count);
    }

    [Fact]
    public void Each_particle_is_drawn_as_a_square_at_its_current_position()
    {
        ParticleSystem particles = Effect();
        particles.Transform.Position = new Vector3(3, 0, 0);
        (particles.Burst, particles.Angle, particles.StaysBehind) = (1, 0, true);
        particles.StartSpeed = new Spread(2, 2);
        // Scaling a spread scales both ends, so the particle is 1 wide, which is the size expected
        // below.
        particles.StartSize = new Spread(0.5f, 0.5f) * 2;
        particles.Facing = ParticleFacing.Ground;
        particles.Play();
        Run(0.3f);
        // Moves the effect away after the particle was emitted. Because of StaysBehind, the
        // particle must remain at x = 3.
        particles.Transform.Position = default;
        Bounds bounds = particles.Shape!.Bounds;
        // The particle has risen by 0.4. Flat particles are drawn 0.1 above their position.
        Assert.Equal(0, Vector3.Distance(new Vector3(3, 0.5f, 0), bounds.Centre), 0.001);
        Assert.Equal(0, Vector3.Distance(new Vector3(1, 0, 1), bounds.Size), 0.001);
    }

    [Fact]
    public void Particles_face_a_disabled_camera_that_renders_into_a_texture()
    {
        Camera camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.Position = new Vector3(-10, 0, 0);
        camera.Transform.LookAt(Vector3.Zero, Vector3.UnitY);
        ParticleSystem particles = Effect();
        particles.Play();
        Run(0.1f);
        camera.Enabled = false;
        Run(0.1f);
        RenderTexture picture = RenderTexture.Take(100, 100, 16);
        camera.DrawInto(picture);
        // Takes the corners of the first particle. The camera looks along the X axis, so a square
        // that faces it has the same X at all four corners.
        Vector3[] corners = particles.Shape!.Vertices[..4];
        Assert.All(corners, corner => Assert.Equal(corners[0].X, corner.X, 4));
        picture.Release();
    }

    [Fact]
    public void Particle_effects_allocate_no_memory_while_they_play()
    {
        // The first effect creates data that all effects share.
        Assert.InRange(AllocatedBytes(), 0, 10_000);
        // By the second call the shared data exists, so not a single byte may be allocated.
        Assert.Equal(0, AllocatedBytes());

        static long AllocatedBytes()
        {
            ParticleSystem particles = Effect();
            (particles.Loops, particles.Rate) = (true, 100);
            // The count starts after the effect was created, so it covers playing but not the
            // construction of the object.
            long before = GC.GetAllocatedBytesForCurrentThread();
            particles.Play();
            for (int i = 0; i < 60; i++)
            {
                particles.Advance(1 / 60f);
                // Reading the bounds makes the building of the shape part of what is measured.
                _ = particles.Shape is { IsWhole: true } mesh ? mesh.Bounds : default;
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Fact]
    public void A_gradient_interpolates_between_its_colours()
    {
        using ContentFolder content = new(("Prefab/Light.prefab", """
            ParticleSystem
              ColorOverLife 0 FF0000, 0.5 0000FF00
              Life 1 2
              StartSize 0.5
            """));
        ParticleSystem particles = Resources.Load<SceneObject>("Prefab/Light")!.Copy().Get<ParticleSystem>()!;
        // 0.25 is halfway between opaque red at 0 and transparent blue at 0.5, so each channel,
        // alpha included, is the mean of both. After the last entry the colour stays constant.
        Assert.Equal(new Color(0.5f, 0, 0.5f, 0.5f), particles.ColorOverLife.At(0.25f));
        Assert.Equal(new Color(0, 0, 1, 0), particles.ColorOverLife.At(0.7f));
        // A spread that is written with a single number gets that number at both ends.
        Assert.Equal((new Spread(1, 2), new Spread(0.5f, 0.5f)), (particles.Life, particles.StartSize));
    }

    [Fact]
    public void Noise_changes_smoothly_and_stays_within_its_range()
    {
        // The extremes start at the opposite ends of the range, so the first value replaces both.
        float before = Noise.At(-3, 0.7f), lowest = 1, highest = 0;
        for (int i = 1; i < 6000; i++)
        {
            float value = Noise.At(-3 + i * 0.01f, 0.7f + i * 0.003f);
            Assert.InRange(value, 0, 1);
            Assert.InRange(value - before, -0.05f, 0.05f);
            (before, lowest, highest) = (value, MathF.Min(lowest, value), MathF.Max(highest, value));
        }
        // Rules out a constant function, which would pass the two checks in the loop.
        Assert.True(lowest < 0.25f && highest > 0.75f, $"The noise only ranged from {lowest} to {highest}.");
        Assert.Equal(0.5f, Noise.At(12, -7));
    }
}
