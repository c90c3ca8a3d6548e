using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using Game;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>Finds effects that never show: a battle must have loaded them, and something must play them.</summary>
/// <param name="paths">Of all files that hold an asset.</param>
internal sealed class EffectCheck(GameConfig tables, IReadOnlyCollection<string> paths, Func<string, ContentLine> parse)
{
    /// <summary>Who has the effects of a list.</summary>
    /// <param name="Loaded">The templates that a battle with him loads.</param>
    /// <param name="Moments">What effects can play with.</param>
    /// <param name="Parts">Where they can hang: the ways from his object "View" to all that is below.</param>
    private sealed record Owner(string Name, bool IsBullet, HashSet<string?> Loaded, IReadOnlyCollection<string> Moments, IReadOnlyCollection<string> Parts);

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
            list.Warn($"nothing has these effects: there is no {template}{Resources.Offer(template)}");
            return null;
        }
        if (tables.gfxPrefabMetas.GetGfxPrefabs(name) is not { } loaded)
        {
            list.Warn($"no battle loads these effects: Config/Effects.lua lists none for \"{name}\"{NearestName.Offer(name, tables.gfxPrefabMetas.Names)}");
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
        // In the scene itself it would stay at the corner of the map.
        bool isLost = effect.attachType is GfxAttachType.Bone or GfxAttachType.Ground || (effect.attachType == GfxAttachType.None && effect.gfxPos == Vector3.Zero);
        if (owner.IsBullet && isLost) Warn(nameof(GfxParam.attachType), $"{effect.attachType} isn't for bullets: take View or Effect");
        if (effect.attachType == GfxAttachType.Bone && !owner.IsBullet && !owner.Parts.Contains(effect.gfxBonePath))
            Warn(nameof(GfxParam.gfxBonePath), $"there is no View/{effect.gfxBonePath}{NearestName.Offer(effect.gfxBonePath, owner.Parts)}");
        if (string.IsNullOrEmpty(effect.gfxAnimName) || owner.Moments.Contains(effect.gfxAnimName)) return;
        string remedy = owner.IsBullet ? $": a bullet has {string.Join(", ", owner.Moments)}" : NearestName.Offer(effect.gfxAnimName, owner.Moments);
        Warn(nameof(GfxParam.gfxAnimName), $"nothing plays \"{effect.gfxAnimName}\"{remedy}");
    }

    /// <summary>Why its template doesn't show.</summary>
    private static string? FaultOf(GfxParam effect, Owner owner)
    {
        string template = effect.gfxPrefabPath ?? "";
        if (Resources.Load<SceneObject>(template) is not { } shown) return $"there is no {template}{Resources.Offer(template)}";
        if (!owner.Loaded.Contains(template)) return $"no battle loads it: list it for \"{owner.Name}\" in Config/Effects.lua";
        // The game starts what the topmost object has, and that all below it.
        Animator? animator = owner.IsBullet ? shown.First<Animator>(includeInactive: true) : shown.Get<Animator>();
        return effect.gfxEnable || shown.Get<ParticleSystem>() != null || animator != null ? null : "nothing starts it: its topmost object needs a ParticleSystem or an Animator";
    }

    /// <summary>A skill may also name an animation that only effects know.</summary>
    private IEnumerable<string> AnimationsOf(List<SceneObject> roles)
    {
        IEnumerable<SkillBaseMeta> skills = [.. tables.skillMetas.All(), .. tables.skillPassiveMetas.All()];
        return GameAnimation.s_animRoleCommonNames
            .Concat(roles.SelectMany(role => role.Get<Animator>()?.Controller?.StateNames ?? []))
            .Concat(skills.SelectMany(skill => skill.actions).Where(action => !action.animPlay).Select(action => action.animation).OfType<string>());
    }

    private static IEnumerable<string> PartsOf(SceneObject role) =>
        role.Below<Transform>(includeInactive: true).Select(part => part.Owner.GetPath().Split("/View/", 2)).Where(way => way.Length == 2).Select(way => way[1]);

    /// <param name="roles">How their paths begin.</param>
    private List<SceneObject> TemplatesOf(string roles) =>
        [.. paths.Where(path => path.StartsWith(ContentBuild.Root + roles, StringComparison.Ordinal)).Select(Resources.Source.Load).OfType<SceneObject>()];
}
