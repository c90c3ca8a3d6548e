using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

// Switches the object between its normal, transparent and invisible appearance.
public partial class WorldObjectView
{
    /// <summary>
    /// The renderers whose materials are replaced when the object becomes transparent or invisible. Each object has its own copies of these
    /// materials.
    /// </summary>
    public readonly List<Renderer> listRends = [];

    /// <summary>For each renderer and submesh, the materials indexed by <see cref="RoleMaterialType"/>.</summary>
    public readonly Dictionary<Renderer, List<Material[]>> mapMats = [];

    /// <summary>The current materials of each renderer. The arrays are reused, so that changing the appearance doesn't allocate.</summary>
    public readonly Dictionary<Renderer, Material?[]> mapMatsCur = [];

    public bool Invisible;

    /// <summary>Whether the object should be transparent. Has no effect while it is invisible.</summary>
    public bool alpha;

    /// <summary>Collects all skinned mesh renderers below a scene object, and their normal and transparent materials.</summary>
    protected void parseMats(SceneObject? root)
    {
        if (!root.Exists()) return;
        foreach (Transform child in root.Transform.Children)
        {
            if (child.Owner.Get<SkinnedMeshRenderer>() is { } renderer) parseMat(renderer);
            parseMats(child.Owner);
        }
    }

    /// <summary>
    /// Finds the normal and the transparent variant of a renderer's materials. If a variant is missing, the renderer always keeps its
    /// original materials.
    /// </summary>
    private void parseMat(Renderer renderer)
    {
        List<Material[]> slots = [];
        foreach (Material? worn in renderer.SharedMaterials)
        {
            string name = worn?.Name ?? "";
            Material[] looks = new Material[(int)RoleMaterialType.Count];
            for (RoleMaterialType type = 0; type < RoleMaterialType.Count; type++)
            {
                string? path = getMatPath(name, type);
                if (GameMain.s_assetsManager.GetAsset(path) is not Material asset || !asset.Exists())
                {
                    GameUtil.LogError($"RoleView.parseMat: Can not find material from path: {path}, mat name: {name}, mat type: {type}, role id: {owner.id}, role name: {owner.name}", GameUtil.CHANNEL_COMMON, true);
                    return;
                }
                looks[(int)type] = asset.Copy();
                if (IsEye(name)) SetEye(looks[(int)type], type);
            }
            slots.Add(looks);
        }
        listRends.Add(renderer);
        mapMats.Add(renderer, slots);
        mapMatsCur.Add(renderer, new Material?[slots.Count]);
    }

    public virtual bool IsEye(string name) => false;
    public virtual bool IsEyeLight(string name) => false;
    public virtual void SetEye(Material material, RoleMaterialType type) { }
    public virtual string? getMatPath(string name, RoleMaterialType type) => null;
    public virtual Material? GetInvisibleMat() => null;

    public virtual void SetMat(RoleMaterialType type)
    {
        foreach (Renderer renderer in listRends)
        {
            Material?[] worn = mapMatsCur[renderer];
            List<Material[]> slots = mapMats[renderer];
            for (int i = 0; i < worn.Length; i++) worn[i] = slots[i][(int)type];
            renderer.SharedMaterials = worn;
        }
    }

    public virtual void SetMat(Material material)
    {
        foreach (Renderer renderer in listRends)
        {
            Material?[] worn = mapMatsCur[renderer];
            System.Array.Fill(worn, material);
            renderer.SharedMaterials = worn;
        }
    }

    /// <summary>Applies the transparent materials if <see cref="alpha"/> is set, otherwise the normal ones.</summary>
    protected void ResetMat() => SetMat(alpha ? RoleMaterialType.Alpha : RoleMaterialType.Normal);

    /// <summary>Makes the object transparent if <paramref name="on"/> is true, otherwise opaque.</summary>
    public void SetAlpha(bool on)
    {
        if (on == alpha) return;
        alpha = on;
        if (!Invisible) ResetMat();
    }

    public void SetInvisible(bool on)
    {
        if (on == Invisible) return;
        Invisible = on;
        if (!on) ResetMat();
        else if (GetInvisibleMat() is { } material) SetMat(material);
        EnableShadowCasting(!on);
        SetInvisibleStatus(on);
    }

    public virtual void SetInvisibleStatus(bool value) { }

    public void EnableShadowCasting(bool enable)
    {
        foreach (Renderer renderer in listRends) renderer.CastsShadow = enable;
    }

    /// <summary>Shows or hides the object's body, but not its effects.</summary>
    public virtual void SetActive_Renderers(bool enable)
    {
        foreach (Renderer renderer in listRends) renderer.Owner.Active = enable;
    }
}
