using System.Numerics;

namespace Game;

/// <summary>Where an effect is attached.</summary>
public enum GfxAttachType
{
    /// <summary>Nowhere: it is placed in the scene.</summary>
    None,
    /// <summary>To the owner's effect node, which doesn't rotate with the body.</summary>
    Effect,
    /// <summary>To the owner's body.</summary>
    View,
    /// <summary>To the part of the body given by <see cref="GfxParam.gfxBonePath"/>. Not for bullets.</summary>
    Bone,
    /// <summary>To the ground below the owner, even during jumps. Not for bullets.</summary>
    Ground,
}

/// <summary>The settings of a role's or bullet's visual effect.</summary>
public sealed class GfxParam
{
    /// <summary>The effect's name, unique for its owner.</summary>
    public string? gfxName;

    /// <summary>The path of the template.</summary>
    public string? gfxPrefabPath;

    /// <summary>The role's animation, or the phase of the bullet's flight, during which the effect plays.</summary>
    public string? gfxAnimName;

    /// <summary>The delay after the start of the animation, in seconds.</summary>
    public float gfxDelayTime;

    /// <summary>The effect's duration in seconds. Used to decide whether to resume it when a hidden role becomes visible again.</summary>
    public float gfxDuration = 1;

    /// <summary>Whether the effect is visible from the start. Otherwise, it has to be played.</summary>
    public bool gfxEnable = true;

    /// <summary>Whether an unattached effect starts with its role's position and rotation.</summary>
    public bool gfxPlayPosByRole;

    public GfxAttachType attachType = GfxAttachType.View;
    public string gfxBonePath = "";
    public Vector3 gfxPos;

    /// <summary>The rotation in degrees.</summary>
    public Vector3 gfxRot;

    public Vector3 gfxScale = Vector3.One;

    /// <summary>Whether the effect is shown outside of battles. Only used by scripts.</summary>
    public bool gfxExhibition = true;

    /// <summary>Whether the effect is used in battles.</summary>
    public bool gfxBattle = true;
}
