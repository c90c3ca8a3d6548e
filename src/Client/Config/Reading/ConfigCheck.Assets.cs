/*
 * Reports table rows that refer to missing maps, models, textures, icons or sounds, and warns
 * about effects and animations that don't fit. CheckAssets goes through the tables and hands the
 * paths that a row needs to its local function Need, which tests them with the caller's predicate.
 * The WarnOf methods have to look inside assets, so they load them through Resources. Expect
 * complains when its condition is false, but Warn when it is true, so their conditions are written
 * the opposite way round.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Zorva.Engine;

namespace Game;

// Checks that the assets referenced by the tables exist.
public sealed partial class ConfigCheck
{
    private void CheckAssets(GameConfig config, Predicate<string> exists)
    {
        // Complains once for each missing path, under the config key that the path comes from.
        // Null and empty paths are skipped, so callers can pass optional fields unchecked.
        void Need(object record, string key, params IEnumerable<string?> paths)
        {
            foreach (string? path in paths)
                if (!string.IsNullOrEmpty(path) && !exists(path)) Expect(false, record, $"{key}: {path} not found{Resources.Offer(path)}");
        }

        foreach (MatchMeta match in config.matchMetas.All())
        {
            // The contents of a map can only be checked if this variant of it exists. Otherwise,
            // the code below finds out which of the two fields is to blame.
            if (exists(GameConfig.MapPath(match.env_name, match.env_cfg_index)))
            {
                CheckMap(config, match);
                continue;
            }
            string map = $"Map/{match.env_name}.map";
            // The order of the cases matters: each one assumes that the earlier ones didn't apply.
            // For example, index 3 of an existing map file gets past the first three and is
            // reported as a missing variant.
            Expect(false, match, match switch
            {
                { env_name: "" } => "env_name: is required: the name of a map",
                _ when !Resources.Find(map).Any() => $"env_name: {map} not found{Resources.Offer(map)}",
                { env_cfg_index: 0 } => $"env_cfg_index: is required: the number after \"only\" in {map}, or 1 if the map has no \"only\"",
                _ => $"env_cfg_index: {map} has no variant {match.env_cfg_index}",
            });
        }
        foreach (StarModeMeta mode in config.modeMetas.starModeMetas.All())
            if (mode.star_top_model.Length > 0) Need(mode, "star_top_model", GamePath.GetDynamicPrefabPath(mode.star_top_model));

        foreach (SkinMeta skin in config.skinMetas.All())
        {
            WarnOfAnimations(config, skin.role_meta!, skin);
            Need(skin, "role_char", [skin.path_role_prefab, .. skin.path_role_mats, .. skin.path_components_mats.Values.SelectMany(paths => paths),
                .. skin.path_summons_prefabs.Values, .. skin.path_summons_mats.Values.SelectMany(paths => paths)]);
        }
        foreach (SummonMeta creature in config.summonMetas.All())
        {
            // The creature can have a different model for each character that summons it. At least one of these models must exist.
            List<SkinMeta> looks = config.skinMetas.All().ConvertAll(skin => skin.OfSummon(creature));
            // If no look has a model, the first one stands in, so that the complaint below can
            // name a concrete path. The result is null only if there are no skins at all.
            SkinMeta? look = looks.Find(look => exists(look.path_role_prefab)) ?? looks.FirstOrDefault();
            if (look == null) continue;
            WarnOfAnimations(config, creature, look);
            if (!string.IsNullOrEmpty(creature.name_res)) Need(creature, "name_res", [look.path_role_prefab, .. look.path_role_mats]);
        }
        // Neutral creatures are left out, because they have a skin_id, and the skins are checked
        // above.
        foreach (DynamicMeta item in config.dynamicMetas.All().Where(item => item.type != DynamicItemType.Role))
            Need(item, "name_res", GamePath.GetDynamicPrefabPath(item.name_res ?? ""));
        foreach (HoleMeta hole in config.holeMetas.All()) Need(hole, "prefab_model", hole.prefab_model);
        foreach (BulletViewMeta bullet in config.bulletViewMetas.All().Where(bullet => bullet.type == BulletResType.Common))
        {
            string name = GamePath.GetBulletCommonPrefixName() + bullet.name_res;
            Need(bullet, "name_res", GamePath.GetBulletPrefabPath(name), GamePath.GetGfxBulletAssetPath(name));
        }

        // The list is both the record to blame and the paths to check.
        foreach (List<string?> effects in config.gfxPrefabMetas.All()) Need(effects, "prefabs", effects);

        foreach (SkillOpMeta shape in config.skillOpMetas.All())
        {
            // Both arrays must keep the order of the numbered fields, because the loop derives the
            // key from the index: i = 0 is reported as prefab_model1.
            string?[] models = [shape.prefab_model1, shape.prefab_model2, shape.prefab_model3, shape.prefab_model4];
            string?[] materials = [shape.prefab_material1, shape.prefab_material2, shape.prefab_material3, shape.prefab_material4];
            for (int i = 0; i < models.Length; i++)
            {
                Need(shape, $"prefab_model{i + 1}", models[i]);
                Need(shape, $"prefab_material{i + 1}", materials[i]);
            }
        }
        foreach (SkillOpTexMeta texture in config.skillOpTexMetas.All())
        {
            Need(texture, "tex_enable_path", texture.tex_enable);
            Need(texture, "tex_disable_path", texture.tex_disable);
            Need(texture, "tex_mask_path", texture.tex_mask);
        }
        foreach (SkillMeta skill in config.skillMetas.All())
        {
            if (skill.audio is { audio_name.Length: > 0 } audio)
            {
                string sound = "Audio/" + audio.audio_name;
                Need(skill, "audio", sound);
                // Null passes here, because Need has already reported a missing sound. What
                // remains is a file that exists but was loaded as something other than an audio
                // clip.
                Expect(Resources.Load<EngineObject>(sound) is null or AudioClip, skill, $"audio: the game can't play {Resources.Find(sound).FirstOrDefault()}: convert it to .ogg, .mp3 or .wav, or rename it if it isn't the sound");
            }
            if (skill.hasIcon) Need(skill, "hasIcon", GamePath.GetSkillIconPath(skill.id));
            foreach (OpTexMeta texture in skill.op?.listOpTex ?? []) Need(texture, "type_animation", texture.prefabAnimation);
        }
        WarnOfStates(config);
    }

    /// <summary>
    /// Warns about skill states whose effect isn't in any of the loaded effect lists. A match in
    /// one list is enough, whichever role the list is for.
    /// </summary>
    private void WarnOfStates(GameConfig config)
    {
        // Lists that can't be loaded add nothing, and OfType drops effects without a name.
        List<string> known = [.. config.gfxPrefabMetas.Names.Select(name => Resources.Load<GfxScriptObject>(GamePath.GetGfxRoleAssetPath(name)))
            .SelectMany(list => list?.gfxParamList ?? []).Select(effect => effect.gfxName).OfType<string>()];
        foreach (EffectStateMeta state in StatesOf(SkillsOf(config)).Where(state => !string.IsNullOrEmpty(state.gfx)))
            Warn(!known.Contains(state.gfx!), state, $"gfx: unknown effect \"{state.gfx}\"{NearestName.Offer(state.gfx!, known)}");
    }

    /// <summary>Warns about actions whose animation is missing from the role's animator, or has another length.</summary>
    private void WarnOfAnimations(GameConfig config, RoleMeta role, SkinMeta look)
    {
        // Without a model, animator or controller there is nothing to compare. A missing model is
        // left to CheckAssets.
        if (Resources.Load<SceneObject>(look.path_role_prefab)?.Get<Animator>()?.Controller is not { } controller) return;
        AnimatorState[] states = [.. controller.Layers.SelectMany(layer => layer.States)];
        // IDs without a skill give null here, which OfType removes in the loop.
        IEnumerable<SkillBaseMeta?> skills = [.. role.skill.Select(config.skillMetas.Get), .. role.passive_skill.Select(config.skillPassiveMetas.Get)];
        foreach (ActionMeta action in skills.OfType<SkillBaseMeta>().SelectMany(skill => skill.actions).Where(action => action.animPlay && !string.IsNullOrEmpty(action.animation)))
        {
            if (Array.Find(states, state => state.Name == action.animation) is not { } state)
                Warn(true, action, $"animation: {role.name} has no animation \"{action.animation}\"{NearestName.Offer(action.animation!, controller.StateNames)}");
            // A creature without a name_res looks like its summoner, whose animations may have other lengths than those of this look.
            else if (role is not SummonMeta || !string.IsNullOrEmpty(role.name_res)) WarnOfAnimationLength(role, action, state);
        }
    }

    /// <summary>
    /// Warns if an animation takes much longer or shorter than its action. The game synchronizes the two in every logic frame. In between, the
    /// animation plays at its own speed, so it would jerk.
    /// </summary>
    private void WarnOfAnimationLength(RoleMeta role, ActionMeta action, AnimatorState state)
    {
        // Up to this ratio, the jerks are hardly visible.
        const float MaxRatio = 1.4f;
        // A clip of 2 s at speed 2 takes 1 s. The cast to float keeps the fraction of a second
        // that an integer division would cut off.
        float seconds = state.Clip.Length / state.Speed, needed = (float)action.duration / GameConst.logicFramesPerSecond;
        // An action of length 0 lets the animation play freely. Without movement, there is nothing that could jerk.
        if (needed <= 0 || state.Speed <= 0 || !state.Clip.Motions.Any(static motion => motion.IsMoving)) return;
        // Checks the ratio in both directions: 1.5 s for an action of 1 s is reported, and so is 1
        // s for 1.5 s, but 1.3 s for 1 s isn't. The suggested duration is at least 1, because 0
        // would turn synchronization off.
        Warn(seconds > needed * MaxRatio || needed > seconds * MaxRatio, action,
            $"animation: \"{state.Name}\" of {role.name} takes {seconds:0.##} s, but the action {needed:0.##} s, so it jerks: write duration = {Math.Max(Math.Round(seconds * GameConst.logicFramesPerSecond), 1)}, or make the animation {needed:0.##} s long");
    }
}
