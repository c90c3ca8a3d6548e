using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Warns about mistakes in the templates of roles and bullets, which would otherwise only be noticed in the game.</summary>
internal sealed class ModelCheck(GameConfig tables, Func<string, ContentLine> parse)
{
    // The templates that have already been checked, so that a template shared by several creatures is only checked once. The second value
    // is true if the template was checked with the additional rules for roles that can hide in grass.
    private readonly HashSet<(string, bool)> _roles = [];

    public void Run()
    {
        foreach (SkinMeta skin in tables.skinMetas.All())
        {
            CheckRole(skin.role_meta!, skin);
            foreach (SummonMeta creature in tables.summonMetas.All()) CheckRole(creature, skin.OfSummon(creature));
        }
        foreach (string name in tables.bulletViewMetas.All().Where(bullet => bullet.type == BulletResType.Common).Select(bullet => bullet.name_res).Distinct())
        {
            string path = GamePath.GetBulletPrefabPath(GamePath.GetBulletCommonPrefixName() + name);
            if (Resources.Load<SceneObject>(path) is { } template) CheckView(template, FileOf(path), "bullet");
        }
    }

    private ContentLine FileOf(string path) => parse(Resources.Find(path).First());

    private static void CheckView(SceneObject template, ContentLine file, string what)
    {
        if (template.Child(GamePath.s_strGameObjectViewName) == null) file.Warn($"a {what} needs an object \"View\" that contains everything visible");
    }

    private void CheckRole(RoleMeta role, SkinMeta look)
    {
        if (!_roles.Add((look.path_role_prefab, role.grass_invisible)) || Resources.Load<SceneObject>(look.path_role_prefab) is not { } template) return;
        ContentLine file = FileOf(look.path_role_prefab);
        CheckView(template, file, "role");
        if (template.FindDeep("Effect_001", true) == null) file.Warn("a role needs an object \"Effect_001\": its name and bars are shown above it");
        // Roles that can't hide in grass never change their materials, not even to flash when hit, so they don't need this check.
        if (!role.grass_invisible) return;
        foreach (Renderer part in template.Below<Renderer>(includeInactive: true)) CheckPart(part, file.LineOf(part.Owner), look);
        foreach (string path in look.path_role_mats)
        {
            if (Resources.Load<Material>(path)?.Has(GameHash.GetShaderHash(ShaderHashType.Shine_Multipler)) == false)
                FileOf(path).Find("shader")?.Warn("without the property _ShineMultipler, the role doesn't flash when hit: use Shader/Role.shader, or Shader/RoleTransparent.shader for grass");
        }
    }

    /// <summary>
    /// Warns if a part of a role can't turn transparent in grass or flash when hit. Both effects require a SkinnedMeshRenderer that uses
    /// the role's own materials.
    /// </summary>
    /// <param name="owner">The line that defines the renderer's object.</param>
    private static void CheckPart(Renderer part, ContentLine owner, SkinMeta look)
    {
        const string Else = "or this part doesn't turn transparent in grass or flash when hit";
        ContentLine line = owner.Find(part.GetType().Name) ?? owner;
        if (part is MeshRenderer) line.Warn($"must be a SkinnedMeshRenderer, {Else}");
        if (part is SkinnedMeshRenderer && !part.SharedMaterials.All(worn => IsOwn(worn?.Name ?? "")))
            (line.Find(nameof(part.SharedMaterials)) ?? line).Warn($"must be the role's own material, {look.path_role_mats[0]}, {Else}");

        bool IsOwn(string material) => material == look.name_role || look.name_components.Contains(material) || GamePath.IsRoleEyelightCommon(material);
    }
}
