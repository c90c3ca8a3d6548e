using System.Collections.Generic;
using System.Linq;
using QVEngine;
using Zorva.Engine;

namespace Game;

// What is missing is told in the log and answered with nothing.
public static partial class GameUtil
{
    /// <summary>Finds an active object by name in the parent's tree, the parent included, or adds it below the parent.</summary>
    public static SceneObject FindorCreateGO(SceneObject parent, string name) =>
        parent.FindDeep(name, false) ?? new SceneObject(name, parent) { Layer = parent.Layer };

    public static SceneObject? InstantiateFromAssetName(string? assetName)
    {
        EngineObject? asset = ResourceManagerUtil.GetAsset(assetName);
        return asset.Exists() ? InstantiateFromAsset(asset) : Missing("GameUtil.InstantiateFromAssetName: Can not get asset: " + assetName);
    }

    public static SceneObject? InstantiateFromAsset(EngineObject? asset)
    {
        if (!asset.Exists()) return Missing("GameUtil.InstantiateFromAsset: Asset object is null !");
        return (asset as SceneObject)?.Copy() ?? Missing("GameUtil.Instantiate: Can not instantiate asset: " + asset.Name);
    }

    public static SceneObject? InstantiateFromGO(SceneObject? go) =>
        go.Exists() ? go.Copy() : Missing("GameUtil.InstantiateFromGO: GameObject is null !");

    public static SceneObject? FindGOByTag(string tagName) =>
        Scene.FindTag(tagName) ?? Missing("GameUtil.FindGOByTag: Can not find gameobject by tag: " + tagName);

    private static SceneObject? Missing(string error)
    {
        LogError(error, CHANNEL_COMMON, true);
        return null;
    }

    /// <summary>The names from the top of the scene down to the object.</summary>
    public static string GetGOPath(SceneObject go, string sep) => go.GetPath(sep);

    public static ClickListener AddUIEventListener(SceneObject go) => go.GetOrAdd<ClickListener>();

    public static void DestroyGameObject(SceneObject? go) => go?.Destroy();

    public static void DestroyObject(string name) => Scene.Find(name)?.Destroy();

    // In a develop run assets are the project's own files and stay as they are.
    private static bool AssetsStay => EngineSystem.Instance is { DevelopMode: true };

    public static void DestroyAssetObject(EngineObject? obj)
    {
        if (!AssetsStay) obj?.Destroy();
    }

    /// <summary>Takes the main texture off every material of that name.</summary>
    public static void DestroyWidgetMaterial(string name)
    {
        if (AssetsStay) return;
        foreach (Material material in Resources.InMemory<Material>().Where(material => material.Name == name)) material.MainTexture = null;
    }

    /// <summary>As <see cref="DestroyWidgetMaterial"/> for several names, told on the console.</summary>
    public static void DestroyWidgetMaterials(List<string?> listNames)
    {
        if (AssetsStay) return;
        foreach (Material material in Resources.InMemory<Material>().Where(material => listNames.Contains(material.Name)))
        {
            if (material.MainTexture is not { } texture) continue;
            EngineLog.Write(LogKind.Plain, $"GameUtil.DestroyWidgetMaterials: Set material: '{material.Name}'s texture: '{texture.Name}' null!");
            material.MainTexture = null;
        }
    }
}
