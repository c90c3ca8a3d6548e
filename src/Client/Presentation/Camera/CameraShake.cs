using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>Calculates the offset and rotation of a camera shake.</summary>
public partial class CameraShake : Component
{
    /// <summary>How the shake's strength changes over time.</summary>
    public enum ShakeType { Constant, EaseIn, EaseOut, EaseInOut }

    public enum NoiseType { Sin, Perlin }

    private const float c_fSeedRange = 1000;

    public ShakeType shakeType = ShakeType.EaseOut;
    public NoiseType noiseType = NoiseType.Sin;

    /// <summary>The maximum movement along each axis.</summary>
    public Vector3 vCameraMove;

    /// <summary>The maximum rotation around each axis, in degrees.</summary>
    public Vector3 vCameraRotate;

    public float fCameraSpeed;

    /// <summary>The duration in seconds.</summary>
    public float fShakeDuration;

    /// <summary>A random time offset for each axis, so that the camera doesn't move in the same way along all axes.</summary>
    public Vector3 vShakeSeed;
    public float fShakeStartTime;
    public bool bShakeFinish;

    public void Begin()
    {
        fShakeStartTime = Time.Now;
        vShakeSeed = new(LocalRandom.Range(0, c_fSeedRange), LocalRandom.Range(0, c_fSeedRange), LocalRandom.Range(0, c_fSeedRange));
        bShakeFinish = false;
    }

    public bool IsDone() => bShakeFinish || getT() >= 1;

    /// <param name="bClear">Whether to also reset all settings.</param>
    public void Finish(bool bClear)
    {
        if (bClear)
        {
            shakeType = ShakeType.EaseOut;
            noiseType = NoiseType.Sin;
            vCameraMove = vCameraRotate = Vector3.Zero;
            fCameraSpeed = fShakeDuration = 0;
        }
        bShakeFinish = true;
    }

    /// <summary>Returns the shake's progress from 0 to 1. It follows an ease-out curve instead of increasing linearly.</summary>
    public float getT()
    {
        if (fShakeDuration <= 0) return 1;
        float passed = Time.Now - fShakeStartTime;
        return passed >= fShakeDuration ? 1 : MathF.Sin(MathF.Max(passed / fShakeDuration, 0) * MathF.PI / 2);
    }

    /// <summary>Returns the shake's current offset and rotation as a matrix in view space.</summary>
    public Matrix4x4 ComputeMatrix()
    {
        if (vCameraMove == Vector3.Zero && vCameraRotate == Vector3.Zero) return Matrix4x4.Identity;
        Vector3 phase = fCameraSpeed * (vShakeSeed + new Vector3(Time.Now));
        Vector3 offset = applyNoise(phase, adjustOffset(vCameraMove));
        Vector3 turn = applyNoise(phase, adjustOffset(vCameraRotate));
        return Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(turn)) * Matrix4x4.CreateTranslation(offset);
    }

    private Vector3 adjustOffset(Vector3 offset)
    {
        float t = getT();
        return shakeType switch
        {
            ShakeType.EaseIn => offset * t,
            ShakeType.EaseOut => offset * (1 - t),
            ShakeType.EaseInOut => offset * MathF.Min(t, 1 - t),
            _ => offset,
        };
    }

    private Vector3 applyNoise(Vector3 phase, Vector3 strength) => noiseType switch
    {
        NoiseType.Sin => strength * new Vector3(MathF.Sin(phase.X), MathF.Sin(phase.Y), MathF.Sin(phase.Z)),
        NoiseType.Perlin => 2 * strength * (new Vector3(Noise.At(phase.X, phase.X), Noise.At(phase.Y, phase.Y), Noise.At(phase.Z, phase.Z)) - new Vector3(0.5f)),
        _ => phase,
    };
}
