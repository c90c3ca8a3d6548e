using System.Collections.Generic;
using System.IO;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Creates the file index for development mode. It only lists the localized files that suit the current language and resolution, from the
/// folders "Localization/{language}" and "Localization/{language}/{resolution}". Files outside the Localization folder are found by their
/// path, without an index.
/// </summary>
public sealed class DevLoadFileIndicesTask(string localizationPath) : BaseLoadFileIndicesTask
{
    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        yield return null;
        EngineSystem engine = EngineSystem.Instance!;
        if (Language.IsInvariant(engine.Language) && QvResolution.IsAutofit(engine.Resolution))
        {
            Log.LogInfo("No Special Language and Resolution Set in Develop Mode ");
            Success = true;
            yield break;
        }
        if (!Directory.Exists(localizationPath))
        {
            SetError("Not Find Localization Folder, But Request Special Language Or Resolution. Use Default Instead");
            yield break;
        }

        foreach (DirectoryInfo folder in new DirectoryInfo(localizationPath).EnumerateDirectories())
        {
            Language? language = Language.FromString(folder.Name);
            if (language == null || (language != Language.Invariant && language != engine.Language)) continue;
            DealWithLangaugeFolder(folder, FileUtil.PathCombine(EngineConfig.Localization_Folder_Name, folder.Name), language);
        }
        Log.LogInfo("Load FileIndex Success From Localization Folder in Develop Mode");
        Success = true;
    }

    private void DealWithLangaugeFolder(DirectoryInfo folder, string virtualPath, Language language)
    {
        foreach (DirectoryInfo inner in folder.EnumerateDirectories())
        {
            string innerPath = FileUtil.PathCombine(virtualPath, inner.Name);
            QvResolution? resolution = QvResolution.FromString(inner.Name);
            if (resolution == null) DealWithAssetsFolder(inner, inner.Name, innerPath, language, QvResolution.Autofit);
            else if (resolution == QvResolution.Autofit || resolution == EngineSystem.Instance!.Resolution) DealWithAssetsFolder(inner, "", innerPath, language, resolution);
        }
        FindAssets(folder, "", virtualPath, language, QvResolution.Autofit);
    }

    private void DealWithAssetsFolder(DirectoryInfo folder, string assetPath, string virtualPath, Language language, QvResolution resolution)
    {
        foreach (DirectoryInfo inner in folder.EnumerateDirectories())
        {
            DealWithAssetsFolder(inner, FileUtil.PathCombine(assetPath, inner.Name), FileUtil.PathCombine(virtualPath, inner.Name), language, resolution);
        }
        FindAssets(folder, assetPath, virtualPath, language, resolution);
    }

    private void FindAssets(DirectoryInfo folder, string assetPath, string virtualPath, Language language, QvResolution resolution)
    {
        foreach (FileInfo file in folder.EnumerateFiles())
        {
            if (file.Extension == ".meta") continue;
            ResIndices.BuildAssetInfo(FileUtil.PathCombine(assetPath, file.Name), FileUtil.PathCombine(virtualPath, file.Name),
                AssetInfo.StorageMode.Native, language, resolution, Version.Empty);
        }
    }
}
