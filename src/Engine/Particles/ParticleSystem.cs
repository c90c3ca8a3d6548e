using System;
using System.Numerics;

namespace Zorva.Engine;

public enum ParticleFacing
{
    /// <summary>Particles face the main camera.</summary>
    Camera,
    /// <summary>Particles lie flat, slightly above their position, and face upwards.</summary>
    Ground,
    /// <summary>Particles face the camera, with their top edge pointing in the direction of flight.</summary>
    Path,
}

/// <summary>Emits particles along the object's up axis. Sizes and speeds don't depend on the scale of parent objects.</summary>
public sealed partial class ParticleSystem : Renderer
{
    public ParticleSystem() => CastsShadow = ReceivesShadow = false;

    /// <summary>How long particles are emitted, in seconds.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Whether the effect repeats.</summary>
    public bool Loops { get; set; }

    /// <summary>Whether the effect starts automatically each time its object becomes active.</summary>
    public bool StartsItself { get; set; }

    /// <summary>The number of particles emitted at once when the effect starts.</summary>
    public int Burst { get; set; }

    /// <summary>The number of particles emitted per second.</summary>
    public float Rate { get; set; }

    /// <summary>The maximum number of particles at any time.</summary>
    public int Limit { get; set; } = 100;

    /// <summary>A particle's lifetime in seconds.</summary>
    public Spread Life { get; set; } = new(1, 1);

    public Spread StartSpeed { get; set; } = new(1, 1);

    public Spread StartSize { get; set; } = new(0.1f, 0.1f);

    /// <summary>The initial rotation of a particle in its plane, in degrees.</summary>
    public Spread StartTurn { get; set; }

    /// <summary>The rotation speed in degrees per second.</summary>
    public Spread Spin { get; set; }

    /// <summary>The width and height of a particle of size 1.</summary>
    public Vector2 Stretch { get; set; } = Vector2.One;

    /// <summary>The maximum angle between the up axis and a particle's direction: 90 for a hemisphere, 180 for all directions.</summary>
    public float Angle { get; set; } = 30;

    /// <summary>The radius of the disc from which particles are emitted.</summary>
    public float Radius { get; set; }

    /// <summary>Whether particles start at the edge of the disc and fly outwards. Otherwise, they start anywhere on the disc.</summary>
    public bool FromRim { get; set; }

    /// <summary>The downward acceleration in units per second squared.</summary>
    public float Gravity { get; set; }

    /// <summary>The approximate fraction of its speed that a particle loses per second.</summary>
    public float Drag { get; set; }

    /// <summary>Whether particles stay behind when the object moves.</summary>
    public bool StaysBehind { get; set; }

    public ParticleFacing Facing { get; set; }

    /// <summary>
    /// The distance by which particles are drawn closer to the camera, so that the object that emits them doesn't hide them.
    /// </summary>
    public float Nearer { get; set; }

    /// <summary>The colour of a particle during its life, from its birth (0) to its end (1).</summary>
    public Gradient ColorOverLife { get; set; } = new();

    /// <summary>Scales a particle during its life, from its birth (0) to its end (1). If null, the size is constant.</summary>
    public Curve? SizeOverLife { get; set; }

    /// <summary>The playback speed. 0 pauses the effect.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds since the effect started, up to <see cref="Duration"/>. Looping effects then start again at 0.</summary>
    public float Time { get; private set; }

    /// <summary>Increases with every start of any effect. 0 if this effect has never started.</summary>
    internal int StartNumber { get; private set; }

    /// <summary>Whether the effect is playing. A non-looping effect ends when its last particle has disappeared.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>The current number of particles.</summary>
    public int Count { get; private set; }

    /// <summary>
    /// Starts the effect and all active effects below it. Looping effects that are already playing continue, others restart. Does nothing if
    /// the object itself is inactive. If a parent is inactive, the effect plays invisibly.
    /// </summary>
    public void Play()
    {
        if (!Owner.Active) return;
        if (!(IsPlaying && Loops)) Begin();
        foreach (Transform child in Transform.ChildList) Each(child.Owner, static particles => particles.Play());
    }

    /// <summary>Removes all particles and starts again.</summary>
    public void Restart()
    {
        Clear();
        Play();
    }

    /// <summary>
    /// Stops this effect and all effects below it from emitting particles. Existing particles remain until the end of their lifetime.
    /// </summary>
    public void Stop()
    {
        IsPlaying = false;
        foreach (Transform child in Transform.ChildList) Each(child.Owner, static particles => particles.Stop());
    }

    /// <summary>Stops the effect and all effects below it, and removes their particles.</summary>
    public void Clear()
    {
        IsPlaying = false;
        Count = 0;
        foreach (Transform child in Transform.ChildList) Each(child.Owner, static particles => particles.Clear());
    }

    /// <summary>Calls a method on the topmost effects in a subtree. The method itself must handle the effects below them.</summary>
    private static void Each(SceneObject o, Action<ParticleSystem> call)
    {
        if (o.Get<ParticleSystem>() is { } particles)
        {
            call(particles);
            return;
        }
        foreach (Transform child in o.Transform.ChildList) Each(child.Owner, call);
    }
}
