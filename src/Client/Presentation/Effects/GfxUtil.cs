using Zorva.Engine;

namespace Game;

public static class GfxUtil
{
    /// <summary>Makes all particles below an object, and its own, larger and as much faster.</summary>
    public static void AttachStartSize(Transform node, float scale)
    {
        foreach (Transform child in node.Children) AttachStartSize(child, scale);
        if (node.Owner.Get<ParticleSystem>() is not { } particles) return;
        particles.StartSpeed *= scale;
        particles.StartSize *= scale;
    }

    /// <summary>Makes an effect of its template and hangs it where its entry says. None without the template, which the log tells.</summary>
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

    /// <summary>Makes a hidden effect of a template that no list names.</summary>
    internal static SceneObject? Make(string path, SceneObject? parent, float scale)
    {
        if (GameUtil.InstantiateFromAssetName(path) is not { } made) return null;
        made.Transform.SetParent(parent?.Transform, Keep.Nothing);
        made.Active = false;
        AttachStartSize(made.Transform, scale);
        return made;
    }
}
