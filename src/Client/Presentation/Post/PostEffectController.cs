/*
 * Loads shaders from a bundle, or from project files if there are no bundles, and attaches to the
 * camera those effects whose shaders were found. InitPostEffect does this once: it checks the
 * graphics version, collects the shaders by title in LoadShaders, and lets Take find or add each
 * effect. Added effects start disabled, and the p_ fields stay null for effects that weren't
 * attached, so users of these fields must expect null.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>Adds post-processing effects to the battle's camera if the device supports them. Scripts then enable the effects.</summary>
public sealed class PostEffectController : Behaviour
{
    private const string BundleName = "prefab/shader";
    private const string VersionStart = "OpenGL ES ";
    private const int MinVersion = 3;

    private static readonly string[] s_shaders = ["Assets/Zorva/Prefab/Shader/PostBloom.shader"];

    public SceneObject? g_camera;
    public Camera? c_camera;
    public PostBloom? p_bloom;
    public PostAntiAliasing? p_antialiasing;
    public PostHdr? p_hdr;
    public bool isInited;

    /// <summary>Whether image effects should use high dynamic range. Copied from the camera's settings.</summary>
    public bool allowHdr;

    protected override void OnStart() => InitPostEffect(Owner, Owner.Get<Camera>());

    public void InitPostEffect(SceneObject? goCamera, Camera? camera)
    {
        if (isInited) return;
        if (!goCamera.Exists() || !camera.Exists())
        {
            Log("There is no camera yet.");
            return;
        }
        g_camera = goCamera;
        c_camera = camera;
        allowHdr = camera.HighRange;
        // Set before the version check, so an unsuitable device isn't examined again. Without a
        // camera, the flag stays false and a later call can try again.
        isInited = true;
        if (!IsCapable(Device.Graphics.Version)) return;

        Dictionary<string, Shader> shaders = LoadShaders();
        if (shaders.TryGetValue("Hidden/PostBloom", out Shader? bloom)) p_bloom = Take<PostBloom>(goCamera, effect => effect.shader = bloom);
        else Log("Camera effect 'Hidden/PostBloom' shader config failed!");

        // All three shaders are required, because the mode can change at any time and a variant
        // without its shader would disable the effect.
        if (shaders.TryGetValue("Hidden/FXAA II", out Shader? second)
            && shaders.TryGetValue("Hidden/FXAA Preset 2", out Shader? presetA)
            && shaders.TryGetValue("Hidden/FXAA Preset 3", out Shader? presetB))
        {
            p_antialiasing = Take<PostAntiAliasing>(goCamera, effect =>
                (effect.shader_FXAA2, effect.shader_FXAA1PresetA, effect.shader_FXAA1PresetB) = (second, presetA, presetB));
        }

        if (shaders.TryGetValue("Hidden/PostHdr", out Shader? hdr)) p_hdr = Take<PostHdr>(goCamera, effect => effect.shader = hdr);
        else Log("Camera effect 'Hidden/PostHdr' shader config failed!");
    }

    public void EnablePostEffect_Bloom(bool enable) => p_bloom?.Enabled = enable;

    public void DisableAllPostEffect() => EnablePostEffect_Bloom(false);

    /// <summary>Returns whether the graphics API supports the effects. False only for old versions of OpenGL ES.</summary>
    private static bool IsCapable(string version)
    {
        if (version.Contains("Metal", StringComparison.Ordinal) || !version.StartsWith(VersionStart, StringComparison.Ordinal)) return true;
        // Takes one character after the prefix, or none if the text ends there. "OpenGL ES 3.2"
        // gives "3" and passes, while "OpenGL ES 2.0" gives "2" and fails. Text that isn't a
        // number counts as capable.
        string number = version.Substring(VersionStart.Length, Math.Min(1, version.Length - VersionStart.Length));
        Log("Current OpenGL ES version is: " + number);
        return !int.TryParse(number, CultureInfo.InvariantCulture, out int major) || major >= MinVersion;
    }

    private static Dictionary<string, Shader> LoadShaders()
    {
        Dictionary<string, Shader> shaders = [];
        BundleCache? bundles = EngineSystem.Instance?.ResourceManager.GetBundleCache();
        // In development mode, there are no bundles, so the shaders are loaded from the project's files.
        Func<string, EngineObject?> load = path => Resources.Load<Shader>(path["Assets/Zorva/".Length..]);
        BundleProxy? bundle = null;
        if (bundles != null)
        {
            string name = FileManager.BundleFileName(BundleName);
            if (!bundles.IsLoaded(name))
            {
                Log($"There is no bundle '{BundleName}'.");
                return shaders;
            }
            bundle = bundles.CreateProxy(name);
            // Bundles are asked for the full path, whereas Resources gets it without the leading
            // "Assets/Zorva/".
            load = bundle!.LoadAsset;
        }
        Log($"Found the bundle '{BundleName}'.");
        foreach (string path in s_shaders)
        {
            if (load(path) is Shader shader)
            {
                // The key is the title that the shader itself carries, not its path, so
                // InitPostEffect must look it up by that title.
                shaders[shader.Title] = shader;
                Log($"Load shader name: '{shader.Title}' success!");
            }
            else Log($"Load shader name: '{path}' failed!");
        }
        // The proxy is given back only after the last load. The early return above comes before a
        // proxy is created, so it has nothing to release.
        bundles?.ReleaseProxy(bundle);
        return shaders;
    }

    /// <summary>Returns the camera's existing effect of this type. If there is none, adds a new one, which is disabled at first.</summary>
    private static T Take<T>(SceneObject camera, Action<T> setShaders) where T : PostEffectBase, new()
    {
        // An effect that is already on the camera keeps its own shaders and its enabled state,
        // because setShaders isn't called for it.
        if (camera.Get<T>() is { } found) return found;
        T effect = camera.Add<T>();
        setShaders(effect);
        effect.Enabled = false;
        return effect;
    }

    private static void Log(string text) => GameUtil.LogInfo("GamePostEffect.InitPostEffect: " + text, GameUtil.CHANNEL_COMMON, true);
}
