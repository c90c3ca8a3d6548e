/*
 * Turns a skill's configuration into scene objects and switches their visibility. LoadRes
 * registers the assets, and MakeShapes later copies them, measures them against the configured
 * sizes and leaves everything hidden. The results are kept in meshParams, which the drawing and
 * arc code reads in each frame to place, turn and resize the shapes. enableMeshes and
 * disableMeshes choose which colour is visible, while the delay methods let single shapes linger
 * for some logic frames after a touch. DestroyShapes drops all objects and starts with empty
 * parameters, so that MakeShapes can run again.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Creates the shapes of the aiming indicator. Each shape exists in two colours: one for a usable skill, and one for an unusable skill.
public partial class RoleOp
{
    /// <summary>The indicator's shapes, in this order: area of effect, maximum range, minimum range, and trajectory of a throw.</summary>
    public enum MeshType { Main, Bg1, Bg2, Curve, Count }

    /// <summary>
    /// Holds one shape's two objects and the placement that Measure has calculated for them. Place,
    /// Turn and Scale need both objects, so callers first check that they exist. They change both,
    /// so that the shape keeps its place when its colour changes.
    /// </summary>
    public sealed class MeshParam
    {
        /// <summary>How far the shape's centre is in front of the role. Negative if it is behind the role.</summary>
        public float meshTexZ;
        public float meshTexAngleY;
        /// <summary>
        /// The scale before any growth by hold time. Resize multiplies these by the growth factors,
        /// so they must not be overwritten with a grown size.
        /// </summary>
        public float meshTexScaleX, meshTexScaleY;
        /// <summary>
        /// The offset from the role before it is turned in the aim's direction. DrawMain
        /// recalculates Z in each frame from meshTexZ, because the offset grows with the shape.
        /// </summary>
        public Vector3 meshTexPos;
        public Quaternion meshTexRot = Quaternion.Identity;
        public Vector3 meshTexScale = Vector3.One;

        // The trajectory of a throw is a parabola: height = A * distance² + B, where distance is the horizontal distance from its highest
        // point.
        public float meshCurve_A, meshCurve_B;
        /// <summary>
        /// Null until a texture entry has been found for the shape. Its duration decides whether
        /// and for how long the shape lingers.
        /// </summary>
        public OpTexMeta? otm;

        /// <summary>Logic frames since the touch ended. Only counted while the shape stays visible.</summary>
        public int frameTick;
        public bool isDelayDisable;
        /// <summary>
        /// For the aiming player, these stand for a usable and an unusable skill. DrawOther uses
        /// the same objects for a friend's and an enemy's indicator.
        /// </summary>
        public SceneObject? goMeshEnable, goMeshDisable;

        /// <summary>Returns whether the shape stays visible for a moment after the touch has ended.</summary>
        public bool IsMeshDelayDisable() => otm is { duration: > 0 };

        public void SetMeshDelayDisable(bool shown)
        {
            // Starting again from 0 gives the shape its full duration, even if it was already
            // lingering. Only the enabled colour is shown or hidden here.
            frameTick = 0;
            isDelayDisable = shown;
            Show(goMeshEnable, shown);
        }

        public void Place(Vector3 position)
        {
            goMeshEnable!.Transform.LocalPosition = position;
            goMeshDisable!.Transform.LocalPosition = position;
        }

        public void Turn(Quaternion rotation)
        {
            goMeshEnable!.Transform.LocalRotation = rotation;
            goMeshDisable!.Transform.LocalRotation = rotation;
        }

        public void Scale(Vector3 scale)
        {
            meshTexScale = scale;
            goMeshEnable!.Transform.LocalScale = scale;
            goMeshDisable!.Transform.LocalScale = scale;
        }
    }

    /// <summary>
    /// Indexed by MeshType, so NewParams must create one entry for each value before Count.
    /// </summary>
    public MeshParam[] meshParams = NewParams();

    private static float OpHeight => GameMain.s_gameConfig.sceneConfig.skillOpHeight;

    private static MeshParam[] NewParams() => [new(), new(), new(), new()];

    /// <summary>Registers the files of a skill's aiming indicator for loading.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, SkillMeta meta)
    {
        if (meta.op is not { meta: { } shape } op) return;
        GameMain.AddRes(mapNames, shape.prefab_model1);
        GameMain.AddRes(mapNames, shape.prefab_model2);
        GameMain.AddRes(mapNames, shape.prefab_model3);
        GameMain.AddRes(mapNames, shape.prefab_model4);
        GameMain.AddRes(mapNames, shape.prefab_material1);
        GameMain.AddRes(mapNames, shape.prefab_material2);
        GameMain.AddRes(mapNames, shape.prefab_material3);
        GameMain.AddRes(mapNames, shape.prefab_material4);
        foreach (OpTexMeta part in op.listOpTex)
        {
            if (GameMain.s_gameConfig.skillOpTexMetas.Get(part.texID) is not { } textures) continue;
            GameMain.AddRes(mapNames, textures.tex_enable);
            GameMain.AddRes(mapNames, textures.tex_disable);
            // MakeShape uses the same test before it adds an overlay, so the overlay's files are
            // registered under the condition under which they are needed.
            if (!IsAnimated(part, textures)) continue;
            GameMain.AddRes(mapNames, part.prefabAnimation);
            GameMain.AddRes(mapNames, textures.tex_mask);
        }
    }

    private static bool IsAnimated(OpTexMeta part, SkillOpTexMeta textures) =>
        part.typeMaterial == SkillOpMaterialType.Animation && !string.IsNullOrEmpty(part.prefabAnimation) && !string.IsNullOrEmpty(textures.tex_mask);

    private void MakeShapes()
    {
        if (meta.meta is not { } shape) return;
        // The last index used in listOpTex. The main shape has index 0. The range rings start at index 1, even if there is no main shape.
        // The arc comes after the other shapes, and has index 0 if it is the only one.
        int used = -1;
        // The index is assigned before the call, so it counts as used even if the shape can't be
        // created. With a main shape and two rings, the indexes are 0, 1 and 2, and an arc would
        // get 3. If the first ring has no model, the second ring gets 1.
        if (!string.IsNullOrEmpty(shape.prefab_model1)) MakeShape(MeshType.Main, shape.prefab_model1, "main prefab_model", used = 0);
        if (meta.bg_num >= 1 && !string.IsNullOrEmpty(shape.prefab_model2)) MakeShape(MeshType.Bg1, shape.prefab_model2, "bg1 prefab_model", used = 1);
        if (meta.bg_num > 1 && !string.IsNullOrEmpty(shape.prefab_model3)) MakeShape(MeshType.Bg2, shape.prefab_model3, "bg2 prefab_model", used = Math.Max(used, 0) + 1);
        if (shape.curve_type) MakeArc(used + 1);
        // New objects may be visible, so hide them all. Without force, the arc would be left out
        // if meta.show is false.
        disableMeshes(force: true);
    }

    private OpTexMeta? TextureOf(MeshType type, int index)
    {
        // A list that is too short is logged, and the caller then skips the shape instead of
        // failing.
        if (index < meta.listOpTex.Count) return meta.listOpTex[index];
        LogMissing($"RoleOp.Init: {type}: bg_num: {meta.bg_num}, listOpTex: {meta.listOpTex.Count}, is not match !");
        return null;
    }

    private void MakeShape(MeshType type, string template, string kind, int index)
    {
        if (TextureOf(type, index) is not { } part) return;
        MeshParam param = meshParams[(int)type];
        param.otm = part;
        SkillOpTexMeta? textures = GameMain.s_gameConfig.skillOpTexMetas.Get(part.texID);
        param.goMeshEnable = MakeSide(type, template, kind, "enable", textures?.tex_enable);
        param.goMeshDisable = MakeSide(type, template, kind, "disable", textures?.tex_disable);
        // If only one colour could be created, stop here, because Scale and Turn access both. The
        // single object stays in param, so that DestroyShapes still removes it.
        if (param.goMeshEnable == null || param.goMeshDisable == null) return;

        // Both colours are copies of the same template, so the size of one is enough. This must
        // come before Scale and Turn, which apply the values that Measure stores.
        if (param.goMeshEnable.First<MeshRenderer>(true)?.Mesh is { } mesh) Measure(param, type, mesh.Bounds.Size);
        param.Scale(param.meshTexScale);
        param.Turn(param.meshTexRot);
        if (textures == null || !IsAnimated(part, textures)) return;
        MakeOverlay(type, param.goMeshEnable, part, textures.tex_mask!);
        MakeOverlay(type, param.goMeshDisable, part, textures.tex_mask!);
    }

    private SceneObject? MakeSide(MeshType type, string template, string kind, string side, string? texture)
    {
        if (ResourceManagerUtil.GetAsset(template) is not SceneObject asset)
        {
            LogMissing($"RoleOp.Init: Can not find {kind}: {template}");
            return null;
        }
        SceneObject made = asset.Copy();
        made.Name = $"{SlotName}_{type.ToString().ToLowerInvariant()}_{side}";
        if (GameMain.s_goOpRoot.Exists()) made.Transform.SetParent(GameMain.s_goOpRoot.Transform, Keep.Nothing);
        if (made.First<MeshRenderer>(true) is { } renderer)
            SetUp(renderer, texture, type == MeshType.Main ? "RoleOp.initMeshTex: Can not find tex main: " : "RoleOp.initMeshTexBg: Can not find tex bg: ");
        return made;
    }

    /// <summary>
    /// The number starts at 1: an opType with the value 0 gives Op_Skill1.
    /// </summary>
    private string SlotName => $"Op_Skill{(int)skill.opType + 1}";

    private static void SetUp(MeshRenderer renderer, string? texture, string missing)
    {
        renderer.CastsShadow = renderer.ReceivesShadow = renderer.UsesLightProbes = renderer.UsesReflectionProbes = false;
        // A missing texture is only logged. The renderer then keeps the texture of its material.
        if (ResourceManagerUtil.GetAsset(texture) is not Texture found) LogMissing(missing + texture);
        else if (renderer.Material is { } material) material.MainTexture = found;
    }

    /// <summary>Calculates a shape's scale, position and rotation from the skill's configuration.</summary>
    /// <param name="size">The size of the shape's mesh before scaling.</param>
    private void Measure(MeshParam param, MeshType type, Vector3 size)
    {
        SkillOpMeta shape = meta.meta!;
        float ahead = 0;
        if (type != MeshType.Main || shape.circle_type)
        {
            float radius = type switch { MeshType.Bg1 => meta.rangeMax, MeshType.Bg2 => meta.rangeMin, _ => meta.radius };
            // The scale turns the mesh's width into the circle's diameter. For a radius of 3 and a
            // mesh 2 units wide, it is 2 * 3 / 2 = 3, which gives a width of 6. Both axes use
            // size.X, so the mesh must be as high as it is wide to give a circle.
            param.meshTexScaleX = param.meshTexScaleY = 2 * radius / size.X;
        }
        else
        {
            param.meshTexScaleX = meta.width / size.X;
            param.meshTexScaleY = meta.height / size.Y;
        }
        if (type == MeshType.Main && shape.move_z)
        {
            // Moves the shape forward by half its scaled height, so that its near edge is at the
            // role: with a height of 8, the centre is 4 ahead. For a throw, the main shape marks
            // the point of impact, which is meta.height ahead, at the arc's end. With a free
            // joystick the offset is 0, because DrawMain adds the aimed distance.
            ahead = !shape.curve_type ? size.Y * param.meshTexScaleY * 0.5f
                : meta.typeJoystick == SkillOpJoystickType.Free ? 0 : meta.height;
        }
        bool forward = type != MeshType.Main || meta.face;
        param.meshTexAngleY = forward ? 180 : 0;
        param.meshTexZ = forward ? ahead : -ahead;
        param.meshTexPos = new Vector3(0, OpHeight, param.meshTexZ);
        // The -90 degrees lay the upright mesh flat, so its local Y axis becomes horizontal.
        // DrawMain relies on this when it moves the shape along the rotated Y axis.
        param.meshTexRot = Rotations.FromEuler(new Vector3(-90, param.meshTexAngleY, 0));
        param.meshTexScale = new Vector3(param.meshTexScaleX, param.meshTexScaleY, 1);
    }

    /// <summary>Adds glowing rings or stripes that move across a shape.</summary>
    private void MakeOverlay(MeshType type, SceneObject parent, OpTexMeta part, string mask)
    {
        if (ResourceManagerUtil.GetAsset(part.prefabAnimation) is not SceneObject asset)
        {
            LogMissing($"RoleOp.Init: Can not find {type.ToString().ToLowerInvariant()} prefabAnimation: {part.prefabAnimation}");
            return;
        }
        SceneObject made = asset.Copy();
        made.Name = parent.Name + "_mask";
        // As a child of the shape, the overlay follows its position, scale and visibility without
        // further code.
        made.Transform.SetParent(parent.Transform, Keep.Nothing);
        if (made.First<MeshRenderer>(true) is { } renderer)
            renderer.CastsShadow = renderer.ReceivesShadow = renderer.UsesLightProbes = renderer.UsesReflectionProbes = false;
        if (made.First<SkillOpPainter>(true) is not { } painter) return;

        painter.standard = parent;
        if (ResourceManagerUtil.GetAsset(mask) is Texture texture) painter.SetMask(texture);
        else LogMissing("RoleOp.initMeshTexMask: Can not find tex mask: " + mask);
        // Show types that aren't listed keep the centre that the copied painter already has.
        painter.circleCenter = meta.typeShow switch
        {
            SkillOpShowType.Fan or SkillOpShowType.SemiCircle => new Vector2(0.5f, 0),
            SkillOpShowType.Circle or SkillOpShowType.Curve => new Vector2(0.5f, 0.5f),
            SkillOpShowType.Line or SkillOpShowType.Rect => new Vector2(0, 0.5f),
            _ => painter.circleCenter,
        };
        // Surplus entries are ignored. If the list is shorter or null, the remaining delays keep
        // the values of the copied painter.
        for (int i = 0; i < Math.Min(SkillOpPainter.len, part.anim_delays?.Count ?? 0); i++) painter.delays[i] = part.anim_delays![i];
        painter.color = part.anim_color;
        painter.speed = part.anim_speed;
    }

    private void DestroyShapes()
    {
        foreach (MeshParam param in meshParams)
        {
            param.goMeshEnable?.Destroy();
            param.goMeshDisable?.Destroy();
        }
        // Fresh parameters also end any lingering and hold no references to destroyed objects. The
        // arc's mesh isn't destroyed here, because s_mapMesh shares it between roles.
        meshParams = NewParams();
        _arcs = null;
    }

    /// <summary>Shows the aiming indicator. Its colour depends on whether the skill can be used.</summary>
    /// <param name="enable">Whether the skill can be used.</param>
    public void enableMeshes(bool enable)
    {
        // Records the colour, not the visibility: it is also false while the indicator is shown
        // for an unusable skill.
        opEnableMeshes = enable;
        ShowMeshes(enable, !enable, force: false);
    }

    public void disableMeshes() => disableMeshes(force: false);

    private void disableMeshes(bool force)
    {
        opEnableMeshes = false;
        ShowMeshes(false, false, force);
    }

    private void ShowMeshes(bool enable, bool disable, bool force)
    {
        for (int i = 0; i < meshParams.Length; i++)
        {
            // The arc only follows the other shapes if meta.show is set. Otherwise it keeps its
            // current state, unless force is used.
            if (i == (int)MeshType.Curve && !force && !meta.show) continue;
            Show(meshParams[i].goMeshEnable, enable);
            Show(meshParams[i].goMeshDisable, disable);
        }
    }

    private void startDelayDisable()
    {
        opDelayDisable = true;
        foreach (MeshParam param in meshParams)
        {
            // Shapes without a duration are left as they are.
            if (param.IsMeshDelayDisable()) param.SetMeshDelayDisable(true);
        }
    }

    private void processDelayDisable()
    {
        foreach (MeshParam param in meshParams)
        {
            // With a duration of 3, the first two calls count to 1 and 2, and the third hides the
            // shape. otm can't be null here, because isDelayDisable is only set for shapes that
            // have a duration. opDelayDisable stays true until endDelayDisable is called.
            if (param.isDelayDisable && ++param.frameTick >= param.otm!.duration) param.SetMeshDelayDisable(false);
        }
    }

    private void endDelayDisable()
    {
        opDelayDisable = false;
        foreach (MeshParam param in meshParams)
        {
            // Hides lingering shapes before their time is up. The check leaves shapes alone that
            // are visible for another reason.
            if (param.isDelayDisable) param.SetMeshDelayDisable(false);
        }
    }

    private static void LogMissing(string text) => GameUtil.LogError(text, GameUtil.CHANNEL_COMMON, true);
}
