using System.Numerics;

namespace Game;

// Camera shake. It only changes the view matrix, not the camera's position.
public partial class CameraController
{
    public CameraShake? cameraShake;
    public bool cameraShakeEnable;

    /// <summary>The scale that converts the camera object's local space to view space, in which z points backwards.</summary>
    public Vector3 cameraShakeScale = new(1, 1, -1);

    public void initShake() => cameraShake = Owner.GetOrAdd<CameraShake>();

    /// <summary>Starts shaking the camera. If it is already shaking, the new shake replaces the old one.</summary>
    /// <param name="duration">The duration in seconds.</param>
    public virtual void CameraShakeBegin(
        Vector3 vMove, Vector3 vRotate, float speed, float duration, CameraShake.ShakeType shakeType, CameraShake.NoiseType noiseType)
    {
        if (cameraShake == null) return;
        CameraShakeFinish();
        cameraShake.vCameraMove = vMove;
        cameraShake.vCameraRotate = vRotate;
        cameraShake.fCameraSpeed = speed;
        cameraShake.fShakeDuration = duration;
        cameraShake.shakeType = shakeType;
        cameraShake.noiseType = noiseType;
        cameraShakeEnable = true;
        cameraShake.Begin();
    }

    public void CameraShakeFinish() => updateCameraShake(true);

    private void updateCameraShake(bool ends)
    {
        if (cameraShake == null) return;
        if (!ends && !cameraShake.IsDone())
        {
            camera?.View = Transform.WorldToLocal * Matrix4x4.CreateScale(cameraShakeScale) * cameraShake.ComputeMatrix();
            return;
        }
        cameraShake.Finish(true);
        camera?.ResetView();
        cameraShakeEnable = false;
    }
}
