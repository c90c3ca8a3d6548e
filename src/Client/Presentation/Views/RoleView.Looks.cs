using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Changes a role's materials to make it flash, or to change the expression of its eyes.
public partial class RoleView
{
    /// <summary>The progress of an effect that makes the whole role flash one or more times.</summary>
    public struct ShineState()
    {
        /// <summary>Seconds since the start of the first flash.</summary>
        public float time;

        /// <summary>The duration of each flash in seconds.</summary>
        public float duration;

        public int times = 1;
        public bool work;
        public Color color;

        /// <summary>The maximum intensity of each flash.</summary>
        public float bili = 1;

        public readonly float Strength => duration > 0 ? bili * MathF.Sin(time / duration % 1 * MathF.PI) : 0;
    }

    private const int EyeCells = 16;

    /// <summary>
    /// For each pair of expressions i and j, their positions in the eye texture, so that the eyes can blend between them. The texture
    /// contains 16 expressions in 4 rows.
    /// </summary>
    public static readonly Vector4[,] map_eye_offsets = new Vector4[EyeCells, EyeCells];

    private static readonly int hash_EyeOffsets = GameHash.GetShaderHash(ShaderHashType.Eye_Offsets);
    private static readonly int hash_EyeOffsetLerp = GameHash.GetShaderHash(ShaderHashType.Eye_OffsetLerp);
    private static readonly int hash_EyeBallColor = GameHash.GetShaderHash(ShaderHashType.Eye_BallColor);
    private static readonly int hash_EyeWhiteColor = GameHash.GetShaderHash(ShaderHashType.Eye_WhiteColor);
    private static readonly int hash_ShineColor = GameHash.GetShaderHash(ShaderHashType.Shine_Color);
    private static readonly int hash_ShineMultipler = GameHash.GetShaderHash(ShaderHashType.Shine_Multipler);

    public ShineState shineState = new();

    /// <summary>The eye materials for the opaque and the transparent appearance.</summary>
    public Material? mat_eye, mat_eye_a;

    /// <summary>A node whose position encodes the expression of the eyes. Animations move it to change the expression.</summary>
    public Transform? trans_eye;
    public float last_eye_z;

    private Material? _invisible;

    public static void InitEyes()
    {
        for (int i = 0; i < EyeCells; i++)
        {
            for (int j = 0; j < EyeCells; j++) map_eye_offsets[i, j] = new Vector4(i % 4, i / 4, j % 4, j / 4) * 0.25f;
        }
    }

    public void initEye()
    {
        trans_eye = GoView?.FindDeep("Effect_eye_UV", true)?.Transform;
        last_eye_z = 0;
    }

    // The position of trans_eye encodes the expression: x and y are the numbers of two expressions, and z blends between them. During a
    // blend, z decreases. If z increases, the animation is only preparing the next blend, so the eyes must not change.
    private void RenderEyes()
    {
        if (!trans_eye.Exists()) return;
        Vector3 at = trans_eye.LocalPosition;
        if (at.Z <= last_eye_z && !(animator?.animator?.Transition() > 0))
        {
            int x = (int)MathF.Floor(at.X + 0.5f), y = (int)MathF.Floor(at.Y + 0.5f);
            if (x is >= 0 and < EyeCells && y is >= 0 and < EyeCells) SetEyes(hash_EyeOffsets, map_eye_offsets[x, y]);
            if (at.Z is >= 0 and <= 1) SetEyes(hash_EyeOffsetLerp, new Vector4(at.Z));
        }
        last_eye_z = at.Z;
    }

    private void SetEyes(int property, Vector4 value)
    {
        mat_eye?.SetVector(property, value);
        mat_eye_a?.SetVector(property, value);
    }

    public override bool IsEye(string name) => owner.config.metaSkin is { has_common_eye: true } && GamePath.IsRoleEyeCommon(name);
    public override bool IsEyeLight(string name) => owner.config.metaSkin is { has_common_eye: true } && GamePath.IsRoleEyelightCommon(name);

    public override void SetEye(Material material, RoleMaterialType type)
    {
        if (type == RoleMaterialType.Normal) mat_eye = material;
        else mat_eye_a = material;
        if (owner.config.metaSkin is not { } skin) return;
        material.SetColor(hash_EyeBallColor, skin.eye_ball_color);
        material.SetColor(hash_EyeWhiteColor, skin.eye_white_color);
    }

    public override string? getMatPath(string name, RoleMaterialType type)
    {
        if (IsEye(name)) return GamePath.GetRoleEyeCommonMaterialPath(name, type);
        if (IsEyeLight(name)) return GamePath.GetRoleEyelightCommonMaterialPath(type);
        return GamePath.GetRoleMaterialPath(owner.config.metaSkin?.role_char, name, type);
    }

    // Each role has its own copy of the material. Otherwise, all invisible roles would flash when one of them is hit.
    public override Material? GetInvisibleMat() =>
        _invisible ??= (GameMain.s_assetsManager.GetAsset(GamePath.GetRoleMaterialInvisiblePath()) as Material)?.Copy();

    /// <summary>
    /// Called when the role becomes invisible or visible. Hides or shows the role's status display, except for the local player's. Also
    /// enables the effect "Run" when the role becomes invisible, and disables it when a role that isn't running becomes visible.
    /// </summary>
    /// <param name="value">True if the role is invisible now.</param>
    public override void SetInvisibleStatus(bool value)
    {
        // Despite its name, ui.state.Invisible is true if the status display may be shown.
        if (!owner.IsPlayer() && ui != null) ui.state.Invisible = !value;
        bool isRunning = animator is { animIntegerState: RoleAnimIntegerAnimationType.Run };
        gfx?.SetGfxActive(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Run), value || isRunning);
    }

    public override void SetMat(RoleMaterialType type)
    {
        base.SetMat(type);
        ShineOn();
    }

    public override void SetMat(Material material)
    {
        base.SetMat(material);
        ShineOn();
    }

    /// <summary>Starts a series of flashes.</summary>
    /// <param name="time">How many seconds of the series to skip. 0 plays the whole series.</param>
    /// <param name="duration">The duration of one flash in seconds.</param>
    /// <param name="bili">The maximum intensity of each flash.</param>
    public void SetShineState(float r, float g, float b, float time, float duration, int times, bool isWork, float bili)
    {
        shineState = new() { color = new(r, g, b, 0), time = time, duration = duration, times = times, work = isWork, bili = bili };
        ShowShineColor();
    }

    private void RenderShine(float dt)
    {
        if (shineState.work)
        {
            float end = shineState.duration * shineState.times;
            shineState.time = MathF.Min(shineState.time + dt, end);
            shineState.work = shineState.time < end;
            ShowShine(shineState.work ? shineState.Strength : 0);
        }
        // A respawned role flashes for as long as it can't be hit.
        if (!shineState.work && model.GetReviveState() is RoleStateRevive { ProtectedFrames: > 0 and var left })
            SetShineState(1, 1, 1, 0, MathF.Min(0.5f, left * GameServer.s_fSecondDelay), 1, true, 0.7f);
    }

    /// <summary>Called when the role's materials have been replaced. Makes the new materials continue the current flash.</summary>
    private void ShineOn()
    {
        if (shineState.work) ShowShineColor();
        ShowShine(shineState.work ? shineState.Strength : 0);
    }

    public void resetShine()
    {
        shineState.work = false;
        ShowShine(0);
    }

    private void ShowShineColor() => SetWorn(hash_ShineColor, new Vector4(shineState.color.R, shineState.color.G, shineState.color.B, 0));
    private void ShowShine(float strength) => SetWorn(hash_ShineMultipler, new Vector4(strength));

    private void SetWorn(int property, Vector4 value)
    {
        foreach (Renderer renderer in listRends)
        {
            foreach (Material? worn in mapMatsCur[renderer]) worn?.SetVector(property, value);
        }
    }
}
