using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Warns about mistakes in the settings of visual effects, most of which would prevent an effect from appearing.</summary>
/// <param name="paths">The paths of all asset files.</param>
internal sealed class EffectCheck(GameConfig tables, IReadOnlyCollection<string> paths, Func<string, ContentLine> parse)
{
    /// <summary>A role or bullet whose effects are checked.</summary>
    /// <param name="Loaded">The effect templates that the game loads for this role or bullet.</param>
    /// <param name="Animations">The names of the animations that can start effects.</param>
    /// <param name="Parts">Paths of the objects to which effects can be attached, relative to the object "View".</param>
    private sealed record Owner(string Name, bool IsBullet, HashSet<string?> Loaded, IReadOnlyCollection<string> Animations, IReadOnlyCollection<string> Parts);

    public void Run()
    {
        foreach (string path in paths)
        {
            bool isBullet = path.StartsWith(ContentBuild.Root + GamePath.s_strPrefabGfxBulletConfigAssetPath, StringComparison.Ordinal);
            if (!isBullet && !path.StartsWith(ContentBuild.Root + GamePath.s_strPrefabGfxRoleConfigAssetPath, StringComparison.Ordinal)) continue;
            if (Resources.Source.Load(path) is not GfxScriptObject { gfxParamList: { Count: > 0 } effects }) continue;
            ContentLine list = parse(path).Below[0].Find(nameof(GfxScriptObject.gfxParamList))!;
            if (FindOwner(Path.GetFileNameWithoutExtension(path)[GamePath.s_strGfxConfigAssetPrefixName.Length..], isBullet, list) is not { } owner) continue;
            for (int i = 0; i < effects.Count; i++)
            {
                if (effects[i].gfxBattle) Check(effects[i], list.Below[i], owner);
            }
        }
    }

    private Owner? FindOwner(string name, bool isBullet, ContentLine list)
    {
        bool isEveryone = name == GfxScriptObjectManager.s_nameCommon;
        string template = isBullet ? GamePath.GetBulletPrefabPath(name) : GamePath.GetRolePrefabPath(name);
        if (!isEveryone && Resources.Load<SceneObject>(template) == null)
        {
            list.Warn($"these effects are never used: {template} not found{Resources.Offer(template)}");
            return null;
        }
        if (tables.gfxPrefabMetas.GetGfxPrefabs(name) is not { } loaded)
        {
            list.Warn($"these effects are never loaded: Config/Effects.lua has no row named \"{name}\"{NearestName.Offer(name, tables.gfxPrefabMetas.Names)}");
            return null;
        }
        HashSet<string?> all = [.. loaded, .. tables.gfxPrefabMetas.GetGfxPrefabs(GfxScriptObjectManager.s_nameCommon) ?? []];
        if (isBullet) return new(name, isBullet, all, GameGfx.s_gfxBulletCommonNames, []);
        List<SceneObject> roles = TemplatesOf(isEveryone ? GamePath.s_strPrefabRolePath : template);
        return new(name, isBullet, all, [.. AnimationsOf(roles)], [.. roles.SelectMany(PartsOf)]);
    }

    private static void Check(GfxParam effect, ContentLine line, Owner owner)
    {
        void Warn(string key, string problem) => (line.Find(key) ?? line).Warn(problem);

        if (FaultOf(effect, owner) is { } fault) Warn(nameof(GfxParam.gfxPrefabPath), fault);
        // Bullets don't support the attach types Bone and Ground: the game would create neither this effect nor those after it in the
        // bullet's list. With None and no position, the effect would appear at the corner of the map.
        bool isMisplaced = effect.attachType is GfxAttachType.Bone or GfxAttachType.Ground || (effect.attachType == GfxAttachType.None && effect.gfxPos == Vector3.Zero);
        if (owner.IsBullet && isMisplaced) Warn(nameof(GfxParam.attachType), $"{effect.attachType} isn't supported for bullets: use View or Effect");
        if (effect.attachType == GfxAttachType.Bone && !owner.IsBullet && !owner.Parts.Contains(effect.gfxBonePath))
            Warn(nameof(GfxParam.gfxBonePath), $"View/{effect.gfxBonePath} not found{NearestName.Offer(effect.gfxBonePath, owner.Parts)}");
        if (string.IsNullOrEmpty(effect.gfxAnimName) || owner.Animations.Contains(effect.gfxAnimName)) return;
        string remedy = owner.IsBullet ? $": a bullet has {string.Join(", ", owner.Animations)}" : NearestName.Offer(effect.gfxAnimName, owner.Animations);
        Warn(nameof(GfxParam.gfxAnimName), $"unknown animation \"{effect.gfxAnimName}\"{remedy}");
    }

    /// <summary>Returns the reason why an effect never appears, or null if it does appear.</summary>
    private static string? FaultOf(GfxParam effect, Owner owner)
    {
        string template = effect.gfxPrefabPath ?? "";
        if (Resources.Load<SceneObject>(template) is not { } shown) return $"{template} not found{Resources.Offer(template)}";
        if (!owner.Loaded.Contains(template)) return $"the template is never loaded: add it to the row \"{owner.Name}\" in Config/Effects.lua";
        if (effect.gfxEnable || shown.Get<ParticleSystem>() != null) return null;
        // The game can't start this effect unless it has an Animator. The animation of a role only starts effects with particles. For
        // bullet effects, the Animator may also be on a child object.
        if (!owner.IsBullet && !string.IsNullOrEmpty(effect.gfxAnimName)) return "the effect never starts: the template's root object needs a ParticleSystem";
        Animator? animator = owner.IsBullet ? shown.First<Animator>(includeInactive: true) : shown.Get<Animator>();
        return animator != null ? null : "the effect never starts: the template's root object needs a ParticleSystem or an Animator";
    }

    /// <summary>
    /// Returns the names of all animations that can trigger effects. This includes names that skills only use to trigger an effect, without
    /// playing an animation.
    /// </summary>
    private IEnumerable<string> AnimationsOf(List<SceneObject> roles)
    {
        IEnumerable<SkillBaseMeta> skills = [.. tables.skillMetas.All(), .. tables.skillPassiveMetas.All()];
        return GameAnimation.s_animRoleCommonNames
            .Concat(roles.SelectMany(role => role.Get<Animator>()?.Controller?.StateNames ?? []))
            .Concat(skills.SelectMany(skill => skill.actions).Where(action => !action.animPlay).Select(action => action.animation).OfType<string>());
    }

    private static IEnumerable<string> PartsOf(SceneObject role) =>
        role.Below<Transform>(includeInactive: true).Select(part => part.Owner.GetPath().Split("/View/", 2)).Where(way => way.Length == 2).Select(way => way[1]);

    /// <param name="roles">The path of a template, or of a folder with templates.</param>
    private List<SceneObject> TemplatesOf(string roles) =>
        [.. paths.Where(path => path.StartsWith(ContentBuild.Root + roles, StringComparison.Ordinal)).Select(Resources.Source.Load).OfType<SceneObject>()];
}
