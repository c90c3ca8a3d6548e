using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Where it stands and what it shows of the arena.
public partial class CameraController
{
    /// <summary>The layers that count as ground.</summary>
    public int groundMask = -1;

    public float maxHeight = 5, minHeight = 2;

    /// <summary>The share of the way to its height and field of view that it goes in a second.</summary>
    public float heightDampening = 1;

    /// <summary>0 to 1: from the least to the greatest height.</summary>
    public float zoomPos;

    // Degrees from the lower to the upper edge: of the battle, aimed at, and now.
    public int baseFov;
    public float finalFov = 15, curFov = 15;

    public bool limitMap = true;
    public float limitX_min = 5, limitX_max = 55, limitZ_min = 5, limitZ_max = 55;

    public SceneObject? followTarget;

    /// <summary>From the target to the point that it looks at.</summary>
    public Vector3 followTargetOffset;
    public float followingSpeed = 1;

    /// <summary>From the target to the camera.</summary>
    public Vector3 cameraOffset;

    /// <summary>A finger moves the camera over the arena.</summary>
    public bool operative;
    public float translateSpeed = 0.1f;
    public float operMinX, operMaxX, operMinZ, operMaxZ;
    public Quaternion operRot = Quaternion.Identity;

    private const float FingerToGround = -0.15f;

    private Vector3 _cameraPos, _vLimitPos;
    private Ray _ray;

    public bool HasFollowTarget => followTarget.Exists();

    /// <summary>Goes there at once.</summary>
    /// <param name="target">Nothing to stay where it is.</param>
    public void SetFollowTarget(SceneObject? target)
    {
        followTarget = target;
        if (HasFollowTarget) updateCamera(false);
    }

    /// <summary>Shows a place, as long as it follows nobody.</summary>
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
            Vector3 target = followTarget.Transform.Position, now = Transform.Position;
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

    /// <summary>Of what lies ahead, in this picture. The one after a battle was caught up with lasts as good as forever.</summary>
    private static float Share(float speed) => Math.Clamp(Time.Delta * speed, 0, 1);

    // Scripts may give limits in the wrong order.
    private static float Within(float value, float min, float max) => MathF.Max(min, MathF.Min(value, max));

    /// <summary>Lets a finger move it as far as the arena reaches.</summary>
    public void InitOperative()
    {
        operMinX = cameraOffset.X;
        operMaxX = TerrainParam.s_gridFloatLenX + cameraOffset.X;
        operMinZ = cameraOffset.Z;
        operMaxZ = TerrainParam.s_gridFloatLenZ + cameraOffset.Z;
        operRot = Rotations.FromEuler(new(0, -CameraUtil.s_CameraAngleConst, 0));
    }

    /// <returns>Whether a finger may lead the camera now.</returns>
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
