using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Finds in the templates of roles what would only be missed while somebody plays.</summary>
internal sealed class RoleCheck(GameConfig tables, Func<string, ContentLine> parse)
{
    // Those looked at, and whether for whom hides in grass: creatures may share a template, and many skins call the same.
    private readonly HashSet<(string, bool)> _roles = [];

    public void Run()
    {
        foreach (SkinMeta skin in tables.skinMetas.All())
        {
            CheckRole(skin.role_meta!, skin);
            foreach (SummonMeta creature in tables.summonMetas.All()) CheckRole(creature, skin.OfSummon(creature));
        }
    }

    private void CheckRole(RoleMeta role, SkinMeta look)
    {
        if (!_roles.Add((look.path_role_prefab, role.grass_invisible)) || Resources.Load<SceneObject>(look.path_role_prefab) is not { } template) return;
        ContentLine file = parse(Resources.Find(look.path_role_prefab).First());
        if (template.Child("View") == null) file.Warn("a role needs an object \"View\" with all that is seen of it");
        if (template.FindDeep("Effect_001", true) == null) file.Warn("a role needs an object \"Effect_001\", above which its name and bars hang");
        // Who doesn't hide in grass keeps one look.
        if (!role.grass_invisible) return;
        foreach (Renderer part in template.Below<Renderer>(includeInactive: true)) CheckPart(part, file.LineOf(part.Owner), look);
    }

    /// <summary>A battle changes the materials of some renderers only, and only to those that the role brings along.</summary>
    /// <param name="owner">The line of the part's object.</param>
    private static void CheckPart(Renderer part, ContentLine owner, SkinMeta look)
    {
        const string Else = "or this part isn't seen through in grass and doesn't flash";
        ContentLine line = owner.Find(part.GetType().Name) ?? owner;
        if (part is MeshRenderer) line.Warn($"a role needs a SkinnedMeshRenderer, {Else}");
        if (part is SkinnedMeshRenderer && !part.SharedMaterials.All(worn => IsOwn(worn?.Name ?? "")))
            (line.Find(nameof(part.SharedMaterials)) ?? line).Warn($"a role needs one of its own, {look.path_role_mats[0]}, {Else}");

        bool IsOwn(string material) => material == look.name_role || look.name_components.Contains(material) || GamePath.IsRoleEyelightCommon(material);
    }
}
