using System.Numerics;

namespace Game;

/// <summary>Where an effect hangs.</summary>
public enum GfxAttachType
{
    /// <summary>In the scene.</summary>
    None,
    /// <summary>Where the bars of its owner hang.</summary>
    Effect,
    /// <summary>At its owner's body.</summary>
    View,
    /// <summary>At the part of the body that <see cref="GfxParam.gfxBonePath"/> names. Not for bullets.</summary>
    Bone,
    /// <summary>Flat on the ground below its owner, also while that leaps. Not for bullets.</summary>
    Ground,
}

/// <summary>An effect of a role or bullet: what it looks like, where it hangs and when it plays.</summary>
public sealed class GfxParam
{
    /// <summary>What the game calls it by. Each effect of an owner has another name.</summary>
    public string? gfxName;

    /// <summary>The template.</summary>
    public string? gfxPrefabPath;

    /// <summary>The animation of a role, or the phase of a bullet, that plays it.</summary>
    public string? gfxAnimName;

    /// <summary>Seconds that it begins later than its animation.</summary>
    public float gfxDelayTime;

    /// <summary>Seconds for which it belongs to an animation that goes on after its role was hidden.</summary>
    public float gfxDuration = 1;

    /// <summary>Shown from the start; all others wait until they are played.</summary>
    public bool gfxEnable = true;

    /// <summary>What hangs in the scene begins where its role stands, and turned as that is.</summary>
    public bool gfxPlayPosByRole;

    public GfxAttachType attachType = GfxAttachType.View;
    public string gfxBonePath = "";
    public Vector3 gfxPos;

    /// <summary>In degrees.</summary>
    public Vector3 gfxRot;

    public Vector3 gfxScale = Vector3.One;

    /// <summary>Kept for scripts: shown outside of battles.</summary>
    public bool gfxExhibition = true;

    /// <summary>Only these exist in a battle.</summary>
    public bool gfxBattle = true;
}
