using System.Numerics;

namespace Game;

/// <summary>The scene object to which a visual effect is attached.</summary>
public enum GfxAttachType
{
    /// <summary>The effect isn't attached: it has its own position in the scene.</summary>
    None,
    /// <summary>The owner's node for effects, which doesn't rotate with the body.</summary>
    Effect,
    /// <summary>The owner's body.</summary>
    View,
    /// <summary>The part of the owner's body given by <see cref="GfxParam.gfxBonePath"/>. Not available for bullets.</summary>
    Bone,
    /// <summary>
    /// A node that stays on the ground below the owner, even during jumps. Hidden while the owner is dead. Not available for bullets.
    /// </summary>
    Ground,
}

/// <summary>The settings of a role's or bullet's visual effect.</summary>
public sealed class GfxParam
{
    /// <summary>The effect's name, unique among the effects of its owner.</summary>
    public string? gfxName;

    /// <summary>The path of the effect's template.</summary>
    public string? gfxPrefabPath;

    /// <summary>The role's animation, or the phase of the bullet's flight, during which the effect plays.</summary>
    public string? gfxAnimName;

    /// <summary>Seconds from the start of the animation to the start of the effect.</summary>
    public float gfxDelayTime;

    /// <summary>
    /// The effect's duration in seconds. When a hidden role becomes visible again, the effect is only resumed if this time hasn't elapsed
    /// yet.
    /// </summary>
    public float gfxDuration = 1;

    /// <summary>True if the effect is visible as soon as it is created, false if it only appears when it is played.</summary>
    public bool gfxEnable = true;

    /// <summary>Whether an unattached effect moves to its role's position each time it is played.</summary>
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
