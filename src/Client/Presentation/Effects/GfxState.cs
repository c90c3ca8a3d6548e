using System.Numerics;
using Zorva.Engine;

namespace Game;

public enum GfxStateType { Pts, Anim }

/// <summary>An instance of a visual effect: particles, an animator, or both.</summary>
public class GfxState(GfxParam rgp, SceneObject root)
{
    public GfxStateType type = root.Get<ParticleSystem>() != null ? GfxStateType.Pts : GfxStateType.Anim;
    public GfxParam rgp = rgp;
    public Transform trans = root.Transform;
    public Animator? anim = root.Get<Animator>();
    public ParticleSystem? pts = root.Get<ParticleSystem>();

    /// <summary>Restarts the effect's animation.</summary>
    public void Restart()
    {
        if (!anim.Exists()) return;
        anim.Replay(0, 0);
        anim.Speed = 1;
    }

    /// <summary>Pauses the effect's animation.</summary>
    public void Freeze()
    {
        if (anim.Exists()) anim.Speed = 0;
    }

    public void SetActive(bool enable)
    {
        if (!trans.Exists()) return;
        if (anim.Exists()) anim.Owner.Active = enable;
        trans.Owner.Active = enable;
    }
}

/// <summary>A visual effect of a role or star. Its position, rotation and scale can be changed.</summary>
public class PlacedGfxState(WorldObjectGfx gfx, GfxParam rgp, SceneObject root) : GfxState(rgp, root)
{
    public WorldObjectGfx gfx = gfx;

    public void Play()
    {
        if (pts.Exists())
        {
            if (rgp is { gfxPlayPosByRole: true, attachType: GfxAttachType.None }) SetGfxPosRotScaleByRole();
            pts.Owner.Active = true;
            pts.Play();
        }
        Restart();
    }

    public void SetGfxPos(Vector3 pos)
    {
        if (trans.Exists()) trans.LocalPosition = pos;
    }

    public void SetGfxPos(Vector3 pos, Vector3 angle)
    {
        SetGfxPos(pos);
        if (trans.Exists()) trans.LocalEuler = angle;
    }

    public void SetGfxPos(Vector3 pos, Vector3 angle, Vector3 scale)
    {
        SetGfxPos(pos, angle);
        if (trans.Exists()) trans.LocalScale = scale;
    }

    /// <summary>
    /// Places the effect at the role or star that plays it. The configured position and rotation are offsets from those of the role or star.
    /// </summary>
    public void SetGfxPosRotScaleByRole()
    {
        if (gfx.view is not { GoHolder: { } holder, GoView: { } body } view) return;
        SetGfxPos(holder.Transform.LocalPosition + rgp.gfxPos * view.ScaleReal, body.Transform.LocalEuler + rgp.gfxRot, rgp.gfxScale);
    }
}

public sealed class RoleGfxState(RoleGfx gfx, GfxParam rgp, SceneObject root) : PlacedGfxState(gfx, rgp, root);

public sealed class StarGfxState(StarGfx gfx, GfxParam rgp, SceneObject root) : PlacedGfxState(gfx, rgp, root);

public sealed class BulletGfxState(GfxParam rgp, SceneObject root) : GfxState(rgp, root);
