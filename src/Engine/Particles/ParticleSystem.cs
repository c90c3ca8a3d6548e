using System;
using System.Numerics;

namespace Zorva.Engine;

public enum ParticleFacing
{
    /// <summary>To the main camera.</summary>
    Camera,
    /// <summary>Up from the ground.</summary>
    Ground,
    /// <summary>To the camera, with its upper edge where it flies.</summary>
    Path,
}

/// <summary>
/// Small pictures that are thrown out along the object's upward axis and fade away. Their sizes and speeds don't depend
/// on how large the objects above are. What is inactive stands still and begins anew.
/// </summary>
public sealed partial class ParticleSystem : Renderer
{
    public ParticleSystem() => CastsShadow = ReceivesShadow = false;

    /// <summary>Seconds during which it throws out particles.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Begins again after its duration.</summary>
    public bool Loops { get; set; }

    /// <summary>Plays whenever its object becomes active.</summary>
    public bool StartsItself { get; set; }

    /// <summary>So many at once at the beginning.</summary>
    public int Burst { get; set; }

    /// <summary>So many in a second.</summary>
    public float Rate { get; set; }

    /// <summary>There are never more than these.</summary>
    public int Limit { get; set; } = 100;

    /// <summary>Seconds that a particle lives.</summary>
    public Spread Life { get; set; } = new(1, 1);

    public Spread StartSpeed { get; set; } = new(1, 1);

    public Spread StartSize { get; set; } = new(0.1f, 0.1f);

    /// <summary>Degrees by which a particle is turned in its plane.</summary>
    public Spread StartTurn { get; set; }

    /// <summary>Degrees by which it turns in a second.</summary>
    public Spread Spin { get; set; }

    /// <summary>Width and height for a size of 1.</summary>
    public Vector2 Stretch { get; set; } = Vector2.One;

    /// <summary>Degrees between the upward axis and the farthest way that particles take: 90 for all upward ones, 180 for all.</summary>
    public float Angle { get; set; } = 30;

    /// <summary>They begin within so far of the middle, across the upward axis.</summary>
    public float Radius { get; set; }

    /// <summary>They begin at the edge only, and fly away from the middle.</summary>
    public bool FromRim { get; set; }

    /// <summary>Units by which the speed downwards grows in a second.</summary>
    public float Gravity { get; set; }

    /// <summary>The share of its speed that a particle loses in a second, roughly.</summary>
    public float Drag { get; set; }

    /// <summary>They stay where they are when the object moves on.</summary>
    public bool StaysBehind { get; set; }

    public ParticleFacing Facing { get; set; }

    /// <summary>They are drawn so much nearer to the camera than they are: what they burst out of doesn't hide them.</summary>
    public float Nearer { get; set; }

    /// <summary>From the birth of a particle at 0 to its end at 1.</summary>
    public Gradient ColorOverLife { get; set; } = new();

    /// <summary>A factor for the size, from birth to end. None: it keeps its size.</summary>
    public Curve? SizeOverLife { get; set; }

    /// <summary>How fast it plays; at 0 all that is in the air stands still.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Seconds since it began, up to its duration.</summary>
    public float Time { get; private set; }

    /// <summary>Until it is stopped, or else until its last particle is gone.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>How many particles are in the air.</summary>
    public int Count { get; private set; }

    /// <summary>Starts it and all below it, as far as they are active. What still plays in a loop goes on, all else begins again.</summary>
    public void Play()
    {
        if (Owner.ActiveInTree && !(IsPlaying && Loops)) Begin();
        foreach (Transform child in Transform.ChildList) Each(child.Owner, static particles => particles.Play());
    }

    /// <summary>As <see cref="Play"/>, after what is in the air was taken away.</summary>
    public void Restart()
    {
        Clear();
        Play();
    }

    /// <summary>Throws out no more, nor does any below it. What is in the air flies on.</summary>
    public void Stop()
    {
        IsPlaying = false;
        foreach (Transform child in Transform.ChildList) Each(child.Owner, static particles => particles.Stop());
    }

    /// <summary>Ends it and all below it at once.</summary>
    public void Clear()
    {
        IsPlaying = false;
        Count = 0;
        foreach (Transform child in Transform.ChildList) Each(child.Owner, static particles => particles.Clear());
    }

    /// <summary>The nearest effects in a tree. Each passes a call on to those below itself.</summary>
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
