using Zorva.Engine;

namespace Game;

public static class GfxUtil
{
    /// <summary>Scales the size and speed of all particle systems in a subtree.</summary>
    public static void AttachStartSize(Transform node, float scale)
    {
        foreach (Transform child in node.Children) AttachStartSize(child, scale);
        if (node.Owner.Get<ParticleSystem>() is not { } particles) return;
        particles.StartSpeed *= scale;
        particles.StartSize *= scale;
    }

    /// <summary>
    /// Creates an effect and attaches it according to its settings. If the template is missing, logs an error and returns null.
    /// </summary>
    internal static SceneObject? Make(GfxParam gfx, WorldObjectView view, float scale)
    {
        if (GameUtil.InstantiateFromAssetName(gfx.gfxPrefabPath) is not { } made) return null;
        SceneObject? parent = gfx.attachType switch
        {
            GfxAttachType.Effect => view.GoEffect,
            GfxAttachType.View => view.GoView,
            GfxAttachType.Ground => view.GoGround,
            GfxAttachType.Bone => view.GoView?.Child(gfx.gfxBonePath),
            _ => GameMain.s_goEffectRoot,
        };
        made.Transform.SetParent(parent?.Transform, Keep.Local);
        made.Name = gfx.gfxName ?? "";
        made.Transform.LocalPosition = gfx.gfxPos;
        made.Transform.LocalEuler = gfx.gfxRot;
        made.Transform.LocalScale = gfx.gfxScale;
        made.Active = gfx.gfxEnable;
        AttachStartSize(made.Transform, scale);
        return made;
    }

    /// <summary>Creates an effect that has no <see cref="GfxParam"/>. It is hidden until it is played.</summary>
    /// <param name="path">The path of the effect's template.</param>
    internal static SceneObject? Make(string path, SceneObject? parent, float scale)
    {
        if (GameUtil.InstantiateFromAssetName(path) is not { } made) return null;
        made.Transform.SetParent(parent?.Transform, Keep.Nothing);
        made.Active = false;
        AttachStartSize(made.Transform, scale);
        return made;
    }
}
