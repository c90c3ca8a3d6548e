using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Moves its object to a target position, slowing down on the way, and then disables itself.</summary>
public sealed class SpringPosition : Behaviour
{
    private const float Step = 0.001f;

    public Vector3 Target { get; set; }

    /// <summary>How many thousandths of the remaining distance are covered in each millisecond, from 0 to 1000.</summary>
    public float Strength { get; set; } = 10;

    public static void Begin(SceneObject moved, Vector3 target, float strength)
    {
        SpringPosition spring = moved.GetOrAdd<SpringPosition>();
        (spring.Target, spring.Strength, spring.Enabled) = (target, strength, true);
    }

    protected internal override void OnUpdate()
    {
        float left = MathF.Pow(1 - Math.Clamp(Strength * Step, 0, 1), Time.Delta / Step);
        Vector3 place = Vector3.Lerp(Target, Transform.LocalPosition, left);
        bool isThere = Vector3.DistanceSquared(place, Target) < 0.0001f;
        Transform.LocalPosition = isThere ? Target : place;
        if (isThere) Enabled = false;
    }
}
