using Zorva.Engine;

using System.Numerics;

namespace Game;

/// <summary>Moves the camera of a battle.</summary>
public partial class CameraController : Behaviour
{
    /// <summary>The battle is seen from the other side.</summary>
    public static bool s_needCameraOffsetInvert;

    /// <param name="target">Nothing to stay where it is.</param>
    public void SetFollowTarget(SceneObject? target) { }

    /// <summary>Keeps the picture that it shows.</summary>
    public void CaptureTexture() { }

    /// <summary>After each logic frame.</summary>
    public void Simulate(int frame) { }

    /// <summary>Where it looks, as seen from the place of the role that it follows.</summary>
    public virtual void SetFollowTargetOffset(float x, float y, float z) { }

    /// <summary>Takes the place of a shake that is under way.</summary>
    /// <param name="duration">Seconds.</param>
    public virtual void CameraShakeBegin(
        Vector3 vMove, Vector3 vRotate, float speed, float duration, CameraShake.ShakeType shakeType, CameraShake.NoiseType noiseType)
    { }
}
