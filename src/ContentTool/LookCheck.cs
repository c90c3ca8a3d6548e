using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Finds in the templates of roles and in lists of effects what would only be missed while somebody plays.</summary>
/// <param name="paths">Of all files that hold an asset.</param>
internal sealed class LookCheck(GameConfig tables, IReadOnlyCollection<string> paths, Func<string, byte[]> read)
{
    private const string Root = EngineConfig.AssetsDevRelativePath + "/";

    // Those looked at, and whether for whom hides in grass: creatures may share a template, and many skins call the same.
    private readonly HashSet<(string, bool)> _roles = [];

    public void Run()
    {
        CheckRoles();
        CheckEffects();
    }

    private void CheckRoles()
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
        ContentLine file = Parse(Resources.Find(look.path_role_prefab).First());
        if (template.Child("View") == null) Warn(file, "a role needs an object \"View\" with all that is seen of it");
        if (template.FindDeep("Effect_001", true) == null) Warn(file, "a role needs an object \"Effect_001\", above which its name and bars hang");
        // Who doesn't hide in grass keeps one look.
        if (!role.grass_invisible) return;
        foreach (Renderer part in template.Below<Renderer>(includeInactive: true)) CheckPart(part, LineOf(part.Owner, file), look);
    }

    /// <summary>A battle changes the materials of some renderers only, and only to those that the role brings along.</summary>
    /// <param name="owner">The line of the part's object.</param>
    private static void CheckPart(Renderer part, ContentLine owner, SkinMeta look)
    {
        const string Else = "or this part isn't seen through in grass and doesn't flash";
        ContentLine line = owner.Find(part.GetType().Name) ?? owner;
        if (part is MeshRenderer) Warn(line, $"a role needs a SkinnedMeshRenderer, {Else}");
        if (part is SkinnedMeshRenderer && !part.SharedMaterials.All(worn => IsOwn(worn?.Name ?? "")))
            Warn(line.Find(nameof(part.SharedMaterials)) ?? line, $"a role needs one of its own, {look.path_role_mats[0]}, {Else}");

        bool IsOwn(string material) => material == look.name_role || look.name_components.Contains(material) || GamePath.IsRoleEyelightCommon(material);
    }

    /// <summary>The line of an object, or of the copied template that brings it along.</summary>
    private static ContentLine LineOf(SceneObject o, ContentLine file)
    {
        if (o.Parent is not { } parent) return file;
        ContentLine above = LineOf(parent, file);
        return above.Below.FirstOrDefault(line => line.Key == "object" && line.Value == o.Name) ?? above;
    }

    private void CheckEffects()
    {
        foreach (string path in paths)
        {
            if (Resources.Source.Load(path) is SceneObject template) CheckParticles(path, template);
            if (Resources.Source.Load(path) is not GfxScriptObject { gfxParamList.Count: > 0 } effects) continue;
            if (path.StartsWith(Root + GamePath.s_strPrefabGfxRoleConfigAssetPath, StringComparison.Ordinal)) CheckEffects(path, effects.gfxParamList, ofBullet: false);
            if (path.StartsWith(Root + GamePath.s_strPrefabGfxBulletConfigAssetPath, StringComparison.Ordinal)) CheckEffects(path, effects.gfxParamList, ofBullet: true);
        }
    }

    private void CheckParticles(string path, SceneObject template)
    {
        foreach (ParticleSystem particles in template.Below<ParticleSystem>(includeInactive: true))
        {
            // One may only start what is below it.
            if (particles is { Burst: > 0 } or { Rate: > 0 } || particles.Owner.Below<Renderer>(includeInactive: true).Any(part => part != particles)) continue;
            // What another template brings along is told there.
            if (LineOf(particles.Owner, Parse(path)).Find(nameof(ParticleSystem)) is { } line) Warn(line, "gives no particle without Burst or Rate");
        }
    }

    /// <summary>An effect shows only if the battle has loaded it and something plays it.</summary>
    private void CheckEffects(string path, List<GfxParam> effects, bool ofBullet)
    {
        ContentLine list = Parse(path).Below[0].Find(nameof(GfxScriptObject.gfxParamList))!;
        string name = Path.GetFileNameWithoutExtension(path)[GamePath.s_strGfxConfigAssetPrefixName.Length..];
        string owner = ofBullet ? GamePath.GetBulletPrefabPath(name) : GamePath.GetRolePrefabPath(name);
        bool ofAll = name == GfxScriptObjectManager.s_nameCommon;
        if (!ofAll && Resources.Load<SceneObject>(owner) == null)
        {
            Warn(list, $"nothing has these effects: there is no {owner}{Resources.Offer(owner)}");
            return;
        }
        if (tables.gfxPrefabMetas.GetGfxPrefabs(name) is not { } loaded)
        {
            Warn(list, $"no battle loads these effects: Config/Effects.lua lists none for \"{name}\"{NearestName.Offer(name, tables.gfxPrefabMetas.Names)}");
            return;
        }
        HashSet<string?> templates = [.. loaded, .. tables.gfxPrefabMetas.GetGfxPrefabs(GfxScriptObjectManager.s_nameCommon) ?? []];
        string roles = ofAll ? GamePath.s_strPrefabRolePath : owner;
        string[] moments = ofBullet ? GameGfx.s_gfxBulletCommonNames : [.. AnimationsOf(roles)];
        for (int i = 0; i < effects.Count; i++)
        {
            if (!effects[i].gfxBattle) continue;
            string template = effects[i].gfxPrefabPath ?? "", moment = effects[i].gfxAnimName ?? "";
            ContentLine Line(string key) => list.Below[i].Find(key) ?? list.Below[i];
            string? fault = Resources.Load<SceneObject>(template) is not { } shown ? $"there is no {template}{Resources.Offer(template)}"
                : !templates.Contains(template) ? $"no battle loads it: list it for \"{name}\" in Config/Effects.lua"
                : !effects[i].gfxEnable && !CanStart(shown, ofBullet) ? "nothing starts it: its topmost object needs a ParticleSystem or an Animator"
                : null;
            if (fault != null) Warn(Line(nameof(GfxParam.gfxPrefabPath)), fault);
            if (effects[i] is { attachType: GfxAttachType.Bone, gfxBonePath: var part } && !ofBullet && PartsOf(roles) is var parts && !parts.Contains(part))
                Warn(Line(nameof(GfxParam.gfxBonePath)), $"there is no View/{part}{NearestName.Offer(part, parts)}");
            if (moment == "" || moments.Contains(moment)) continue;
            string remedy = ofBullet ? $": a bullet has {string.Join(", ", moments)}" : NearestName.Offer(moment, moments);
            Warn(Line(nameof(GfxParam.gfxAnimName)), $"nothing plays \"{moment}\"{remedy}");
        }
    }

    /// <summary>The game starts what the topmost object has, and that all below it.</summary>
    private static bool CanStart(SceneObject effect, bool ofBullet) =>
        effect.Get<ParticleSystem>() != null || (ofBullet ? effect.First<Animator>(includeInactive: true) : effect.Get<Animator>()) != null;

    /// <summary>What effects can play with. A skill may also name what only they know.</summary>
    /// <param name="roles">How the path of their templates begins.</param>
    private IEnumerable<string> AnimationsOf(string roles)
    {
        IEnumerable<SkillBaseMeta> skills = [.. tables.skillMetas.All(), .. tables.skillPassiveMetas.All()];
        return GameAnimation.s_animRoleCommonNames
            .Concat(TemplatesOf(roles).SelectMany(role => role.Get<Animator>()?.Controller?.StateNames ?? []))
            .Concat(skills.SelectMany(skill => skill.actions).Where(action => !action.animPlay).Select(action => action.animation).OfType<string>());
    }

    /// <summary>The ways from their objects "View" to all that is below.</summary>
    private string[] PartsOf(string roles) =>
        [.. TemplatesOf(roles).SelectMany(role => role.Below<Transform>(includeInactive: true)).Select(part => part.Owner.GetPath().Split("/View/", 2)).Where(way => way.Length == 2).Select(way => way[1])];

    private IEnumerable<SceneObject> TemplatesOf(string roles) =>
        paths.Where(path => path.StartsWith(Root + roles, StringComparison.Ordinal)).Select(Resources.Source.Load).OfType<SceneObject>();

    private ContentLine Parse(string path) => ContentLine.Parse(path, Encoding.UTF8.GetString(read(path)));

    private static void Warn(ContentLine line, string problem) => EngineLog.Write(LogKind.Warning, line.Error(line.Key == "" ? problem : $"{line.Key}: {problem}").Message);
}
