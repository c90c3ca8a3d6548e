using System;
using System.Numerics;

namespace Zorva.Engine;

public sealed partial class ParticleSystem
{
    private struct Particle
    {
        public Vector3 At;
        public Vector3 Velocity;
        public float Age;
        public float Life;
        public float Size;
        public float Turn;
        public float Spin;
    }

    private const float Degree = MathF.PI / 180;

    private Particle[] _particles = [];

    // The number of particles to emit per frame is rarely an integer. This is the fraction that is carried over to the next frame.
    private float _owed;
    private bool _burstIsDue;

    // False if the component last stopped because its object became inactive. Otherwise, enabling it again resumes the effect instead of
    // restarting it.
    private bool _wasActive;

    protected internal override void OnCreate()
    {
        MakeRoom();
        World.Current.Particles.Add(this);
    }

    protected internal override void OnDestroy() => World.Current.Particles.Remove(this);

    protected internal override void OnEnable()
    {
        base.OnEnable();
        if (!_wasActive && StartsItself) Begin();
        _wasActive = true;
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        if (Owner.ActiveInTree) return;
        _wasActive = false;
        // If only a parent is inactive, the effect continues, so that it looks as if it had always been visible when the parent becomes
        // active again.
        if (!Owner.Active || StartsItself) Clear();
    }

    private void Begin()
    {
        IsPlaying = _burstIsDue = true;
        Time = _owed = 0;
        StartNumber = ++World.Current.StartedEffects;
    }

    public void Advance(float seconds)
    {
        float delta = seconds * Speed;
        if (delta == 0 || Count == 0 && !IsPlaying) return;
        Fly(delta);
        if (IsPlaying) ThrowOut(delta);
        _isBuilt = false;
    }

    private void Fly(float delta)
    {
        // The fraction of the velocity that remains after this frame's drag. Due to the exponential function, it never becomes negative.
        float kept = MathF.Exp(-Drag * delta);
        Vector3 fall = new(0, -Gravity * delta, 0);
        if (Gravity != 0 && !StaysBehind) fall = Vector3.Transform(fall, Quaternion.Conjugate(Transform.Rotation));
        for (int i = 0; i < Count;)
        {
            ref Particle particle = ref _particles[i];
            particle.Age += delta;
            if (particle.Age >= particle.Life)
            {
                particle = _particles[--Count];
                continue;
            }
            particle.Velocity = particle.Velocity * kept + fall;
            particle.At += particle.Velocity * delta;
            particle.Turn += particle.Spin * delta;
            i++;
        }
    }

    private void ThrowOut(float delta)
    {
        bool isOver = !Loops && Time >= Duration;
        if (isOver)
        {
            IsPlaying = Count > 0;
            return;
        }
        if (_burstIsDue) ThrowOut(Burst);
        _burstIsDue = false;
        _owed = MathF.Min(_owed + Rate * delta, Limit);
        ThrowOut((int)_owed);
        _owed -= (int)_owed;

        Time += delta;
        if (Time < Duration) return;
        _burstIsDue = Loops;
        Time = !Loops ? Duration : Duration > 0 ? Time % Duration : 0;
    }

    private void ThrowOut(int count)
    {
        count = Math.Min(count, Limit - Count);
        if (count <= 0) return;
        MakeRoom();
        Vector3 place = Transform.Position;
        Quaternion turn = Transform.Rotation;
        for (int i = 0; i < count; i++)
        {
            ref Particle particle = ref _particles[Count++];
            (particle.At, Vector3 direction) = Source();
            particle.Velocity = direction * StartSpeed.Draw();
            if (StaysBehind)
            {
                particle.At = place + Vector3.Transform(particle.At, turn);
                particle.Velocity = Vector3.Transform(particle.Velocity, turn);
            }
            particle.Age = 0;
            particle.Life = Life.Draw();
            particle.Size = StartSize.Draw();
            particle.Turn = StartTurn.Draw() * Degree;
            particle.Spin = Spin.Draw() * Degree;
        }
    }

    /// <summary>Returns a random start position and direction for a particle.</summary>
    private (Vector3 At, Vector3 Direction) Source()
    {
        (float sin, float cos) = MathF.SinCos(LocalRandom.Range(0, MathF.Tau));
        Vector3 outwards = new(cos, 0, sin);
        float lowest = MathF.Cos(Angle * Degree);
        if (FromRim) return (outwards * Radius, outwards * MathF.Sin(Angle * Degree) + Vector3.UnitY * lowest);
        float up = LocalRandom.Range(lowest, 1);
        // The square root makes the distribution on the disc uniform.
        Vector3 at = outwards * (Radius * MathF.Sqrt(LocalRandom.Range(0f, 1f)));
        (sin, cos) = MathF.SinCos(LocalRandom.Range(0, MathF.Tau));
        return (at, new Vector3(cos, 0, sin) * MathF.Sqrt(MathF.Max(0, 1 - up * up)) + Vector3.UnitY * up);
    }
}
