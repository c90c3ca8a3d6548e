using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The camera of a battle. It follows the player's role, or is led by the opening ceremony or by a finger. Nothing that
/// is simulated reads anything of it.
/// </summary>
public partial class CameraController : Behaviour
{
    /// <summary>The battle is seen from the other side.</summary>
    public static bool s_needCameraOffsetInvert;

    public Camera? camera;
    public PostEffectController? post;

    /// <summary>Sets it up for a battle whose roles stand at their places.</summary>
    /// <param name="minHeight">With the zoom at 0; at 1 it is <paramref name="maxHeight"/>.</param>
    /// <param name="limitX_min">The limits hold for where the camera stands, not for what it looks at.</param>
    /// <param name="followingSpeed">The share of its way that it goes in a second.</param>
    /// <param name="cameraOffset">From the role to the camera, as team 0 sees it.</param>
    /// <param name="baseFov">Degrees from the lower to the upper edge of the picture.</param>
    public void Init(
        float minHeight, float maxHeight, bool limitMap, float limitX_min, float limitX_max, float limitZ_min, float limitZ_max,
        float followingSpeed, Vector3 cameraOffset, int baseFov)
    {
        (this.minHeight, this.maxHeight) = (minHeight, maxHeight);
        this.limitMap = limitMap;
        (this.limitX_min, this.limitX_max, this.limitZ_min, this.limitZ_max) = (limitX_min, limitX_max, limitZ_min, limitZ_max);
        this.followingSpeed = followingSpeed;
        this.cameraOffset = cameraOffset;
        if (s_needCameraOffsetInvert) InvertCameraOffset();
        this.baseFov = baseFov;
        camera = Owner.Get<Camera>();
        // Who sets up a battle's camera means this one.
        GameMain.s_cameraController = this;
        initStatus();
        initShake();
        InitStillPicture();
        initPost();
        initDepth();
        animator = Owner.Get<Animator>();
        animator?.Enabled = false;
    }

    /// <summary>Goes to the player's role and tells the joysticks where it looks.</summary>
    public void initStatus()
    {
        Role? player = GameLogic.s_roles.player;
        SetFollowTarget(player?.view?.GoHolder);
        player?.ChangeCameraFollow();
        CameraUtil.FitCamera(0);
        int angle = CameraUtil.CameraToCoordDeg(Transform.Euler.Y);
        CameraUtil.s_CameraAngleConst = s_needCameraOffsetInvert ? 360 - angle : angle;
        operative = false;
        ceremony = GameMain.s_gameLogic.HasCeremony;
        // Until the opening starts, the role is hidden below the ground, and the camera doesn't follow it.
        if (ceremony && player != null) Transform.LookAt(player.model.coord.toVector3() + followTargetOffset, Vector3.UnitY);
    }

    public void initPost()
    {
        if (GameMain.s_post) post = Owner.GetOrAdd<PostEffectController>();
    }

    public void initDepth() => camera?.KeepsDepth = GameMain.s_depth;

    protected override void OnLateUpdate()
    {
        FitStillPicture();
        if (ceremony || PanFreely()) return;
        if (cameraShakeEnable) updateCameraShake(false);
        updateCamera(true);
    }

    protected override void OnDestroy()
    {
        ForgetStillPicture();
        if (cameraShakeEnable) CameraShakeFinish();
        if (GameMain.s_cameraController == this) GameMain.s_cameraController = null;
    }

    /// <summary>How far the ground lies below the camera; 0 when nothing does.</summary>
    public float DistanceToGround()
    {
        _ray = new Ray(Transform.Position, -Vector3.UnitY);
        return RayCast.First(_ray, groundMask, out float distance) == null ? 0 : distance;
    }
}
