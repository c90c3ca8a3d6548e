using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Makes the camera follow the player's role, or lets the player drag it. Also controls the camera's height and field of view.
public partial class CameraController
{
    /// <summary>The layers that count as ground, as a bit mask.</summary>
    public int groundMask = -1;

    public float maxHeight = 5, minHeight = 2;

    /// <summary>
    /// How fast the camera approaches its target height and field of view, as a fraction of the remaining difference per second.
    /// </summary>
    public float heightDampening = 1;

    /// <summary>The zoom: 0 for the minimum height, 1 for the maximum.</summary>
    public float zoomPos;

    /// <summary>The battle's default vertical field of view in degrees.</summary>
    public int baseFov;

    /// <summary>The vertical field of view in degrees: finalFov is the target value, and curFov is the current value.</summary>
    public float finalFov = 15, curFov = 15;

    public bool limitMap = true;
    public float limitX_min = 5, limitX_max = 55, limitZ_min = 5, limitZ_max = 55;

    public SceneObject? followTarget;

    /// <summary>The offset from the target's position to the point that the camera looks at.</summary>
    public Vector3 followTargetOffset;
    public float followingSpeed = 1;

    /// <summary>The offset from the target to the camera.</summary>
    public Vector3 cameraOffset;

    /// <summary>Whether the player can move the camera over the arena by dragging.</summary>
    public bool operative;
    public float translateSpeed = 0.1f;
    public float operMinX, operMaxX, operMinZ, operMaxZ;
    public Quaternion operRot = Quaternion.Identity;

    private const float FingerToGround = -0.15f;

    /// <summary>How fast the camera glides to another target, as a fraction of the remaining distance per second.</summary>
    private const float GlideSpeed = 5;

    /// <summary>The area around the middle of the view in which the camera glides to another target.</summary>
    private static readonly Vector2 s_near = new(1.2f);

    /// <summary>The offset from the target to the point that the camera follows while it glides there from the previous target.</summary>
    private Vector3 _glide;

    /// <summary>The point that the camera has followed last. After an elimination, it stays there without a target.</summary>
    private Vector3 _followed;

    private Vector3 _cameraPos, _vLimitPos;
    private Ray _ray;

    public bool HasFollowTarget => followTarget.Exists();

    /// <summary>Sets the object to follow, and moves the camera there immediately.</summary>
    /// <param name="target">The object, or null to stop following.</param>
    public void SetFollowTarget(SceneObject? target)
    {
        followTarget = target;
        if (HasFollowTarget) updateCamera(false);
    }

    /// <summary>Moves the camera to its target immediately, unless a ceremony, the player or a script controls the camera.</summary>
    public void JumpToTarget()
    {
        if (!IsRunning || ceremony || operative || !HasFollowTarget) return;
        updateCamera(false);
        if (cameraShakeEnable) updateCameraShake(false);
    }

    /// <summary>Moves the camera to an object, unless the player already sees the object.</summary>
    internal void BringIntoView(SceneObject? target)
    {
        if (!target.Exists() || IsInView(target, s_shown)) return;
        followTarget = target;
        JumpToTarget();
    }

    /// <summary>Makes the camera follow another object. If the object isn't far outside the view, the camera glides there instead of jumping.</summary>
    public void ChangeFollowTarget(SceneObject? target)
    {
        if (!IsInView(target, s_near))
        {
            SetFollowTarget(target);
            return;
        }
        _glide = _followed - target!.Transform.Position;
        followTarget = target;
    }

    /// <param name="part">The part of the screen's width and height that counts. 1 is the whole screen.</param>
    private bool IsInView(SceneObject? target, Vector2 part)
    {
        if (!camera.Exists() || !target.Exists()) return false;
        Vector3 seen = camera.WorldToScreen(target.Transform.Position);
        Vector2 place = Vector2.Abs(2 * new Vector2(seen.X, seen.Y) / Device.ScreenSize - Vector2.One);
        return place.X < part.X && place.Y < part.Y;
    }

    /// <summary>Turns the camera toward a position. Does nothing while the camera is following an object.</summary>
    public void SetFollowTargetPos(Vector3 position)
    {
        if (HasFollowTarget) return;
        LookFrom(_cameraPos, position);
        UpdateHeight(false);
        Limit();
    }

    public Vector3 GetFollowTargetOffset() => followTargetOffset;
    public void SetFollowTargetOffset(Vector3 offset) => followTargetOffset = offset;
    public Vector3 GetCameraOffset() => cameraOffset;
    public void SetCameraOffset(Vector3 offset) => cameraOffset = offset;
    public void InvertCameraOffset() => cameraOffset = cameraOffset with { X = -cameraOffset.X, Z = -cameraOffset.Z };
    public Vector3 GetCameraPos() => _cameraPos;

    public void SetBaseFov(int fov) => baseFov = fov;
    public int GetBaseFov() => baseFov;
    public float GetFinalFov() => finalFov;
    public void SetFinalFov(int fov) => finalFov = curFov = fov;
    public float GetCurFov() => curFov;

    private void updateCamera(bool lerp)
    {
        if (followTarget.Exists())
        {
            _glide *= lerp ? 1 - Share(GlideSpeed) : 0;
            Vector3 target = _followed = followTarget.Transform.Position + _glide, now = Transform.Position;
            _cameraPos = target with { Y = now.Y } + cameraOffset;
            LookFrom(lerp ? Vector3.Lerp(now, _cameraPos, Share(followingSpeed)) : _cameraPos, target + followTargetOffset);
        }
        UpdateHeight(lerp);
        Limit();
    }

    private void LookFrom(Vector3 place, Vector3 point)
    {
        Transform.Position = place;
        Transform.LookAt(point, Vector3.UnitY);
    }

    private void UpdateHeight(bool lerp)
    {
        zoomPos = Math.Clamp(zoomPos, 0, 1);
        Vector3 now = Transform.Position;
        _cameraPos = now with { Y = minHeight + (maxHeight - minHeight) * zoomPos };
        float share = lerp ? Share(heightDampening) : 1;
        Transform.Position = Vector3.Lerp(now, _cameraPos, share);
        if (lerp) curFov += (finalFov - curFov) * share;
        camera?.FieldOfView = curFov;
    }

    private void Limit()
    {
        if (!limitMap) return;
        Vector3 now = Transform.Position;
        _vLimitPos = new(Within(now.X, limitX_min, limitX_max), now.Y, Within(now.Z, limitZ_min, limitZ_max));
        Transform.Position = _vLimitPos;
    }

    /// <summary>
    /// Returns the fraction of the remaining distance that the camera covers in this rendered frame. It is at most 1, so that the camera
    /// doesn't overshoot its target after a long frame.
    /// </summary>
    private static float Share(float speed) => Math.Clamp(Time.Delta * speed, 0, 1);

    // Unlike Math.Clamp, this doesn't throw if a script has set min to a larger value than max.
    private static float Within(float value, float min, float max) => MathF.Max(min, MathF.Min(value, max));

    /// <summary>Calculates how far the player can drag the camera, so that the arena stays visible.</summary>
    public void InitOperative()
    {
        operMinX = cameraOffset.X;
        operMaxX = TerrainParam.s_gridFloatLenX + cameraOffset.X;
        operMinZ = cameraOffset.Z;
        operMaxZ = TerrainParam.s_gridFloatLenZ + cameraOffset.Z;
        operRot = Rotations.FromEuler(new(0, -CameraUtil.s_CameraAngleConst, 0));
    }

    /// <summary>Moves the camera by the distance that the player has dragged. Returns false if <see cref="operative"/> is false.</summary>
    private bool PanFreely()
    {
        if (!operative) return false;
        if (Controls.Fingers.Count == 0 || Camera.Main is not { } main) return true;
        Vector2 moved = Controls.Fingers[0].Moved * translateSpeed * FingerToGround;
        if (moved == Vector2.Zero) return true;
        Vector3 place = main.Transform.LocalPosition + Vector3.Transform(new(moved.X, 0, moved.Y), operRot);
        main.Transform.LocalPosition = new(Within(place.X, operMinX, operMaxX), place.Y, Within(place.Z, operMinZ, operMaxZ));
        return true;
    }
}
