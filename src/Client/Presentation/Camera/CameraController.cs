using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The battle's camera. It follows the player's role, except during the opening ceremony and while the player can move it by dragging. The
/// simulation must never depend on it.
/// </summary>
public partial class CameraController : Behaviour
{
    /// <summary>Whether the camera looks from the opposite side of the arena, as it does for players of team 1.</summary>
    public static bool s_needCameraOffsetInvert;

    public Camera? camera;
    public PostEffectController? post;

    /// <summary>Initializes the camera for a battle, after the roles have been placed.</summary>
    /// <param name="minHeight">The height at zoom 0. At zoom 1 it is <paramref name="maxHeight"/>.</param>
    /// <param name="limitMap">Whether to apply the following limits to the camera's position.</param>
    /// <param name="followingSpeed">How fast the camera follows the role, as a fraction of the remaining distance per second.</param>
    /// <param name="cameraOffset">
    /// The camera's position relative to the role, for players of team 0. It is mirrored for players of team 1.
    /// </param>
    /// <param name="baseFov">The vertical field of view in degrees.</param>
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
        // Must be set first, because the following methods access the battle's camera through it.
        GameMain.s_cameraController = this;
        initStatus();
        initShake();
        InitFrozenFrame();
        initPost();
        initDepth();
        animator = Owner.Get<Animator>();
        animator?.Enabled = false;
    }

    /// <summary>Moves the camera to the player's role, and stores the camera's angle, which the joysticks need.</summary>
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
        // If there is an opening ceremony, the role's view is still hidden below the ground. Look at the role's simulated position instead.
        if (ceremony && player != null) Transform.LookAt(player.model.coord.toVector3() + followTargetOffset, Vector3.UnitY);
    }

    public void initPost()
    {
        if (GameMain.s_post) post = Owner.GetOrAdd<PostEffectController>();
    }

    public void initDepth() => camera?.KeepsDepth = GameMain.s_depth;

    protected override void OnLateUpdate()
    {
        ContinueLastMoment();
        FitFrozenFrame();
        // The shake isn't updated in these modes, so its last view would stay on the screen.
        if (cameraShakeEnable && (ceremony || operative)) CameraShakeFinish();
        if (ceremony || PanFreely()) return;
        if (cameraShakeEnable) updateCameraShake(false);
        updateCamera(true);
    }

    // Scripts disable this component to control the camera themselves.
    protected override void OnDisable()
    {
        if (cameraShakeEnable) CameraShakeFinish();
    }

    protected override void OnDestroy()
    {
        ReleaseFrozenFrame();
        if (GameMain.s_cameraController == this) GameMain.s_cameraController = null;
    }

    /// <summary>Returns the camera's height above the ground, or 0 if there is no ground below it.</summary>
    public float DistanceToGround()
    {
        _ray = new Ray(Transform.Position, -Vector3.UnitY);
        return RayCast.First(_ray, groundMask, out float distance) == null ? 0 : distance;
    }
}
