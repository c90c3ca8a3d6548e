/*
 * Checks development mode, where assets are read as loose files from the project instead of from
 * bundles. One test builds a localization tree and checks which variant of a file the index picks,
 * and the other checks that a load task carries on after errors. Indices scans a folder by
 * pointing the global application data folder at it for the duration of the scan.
 */
using System;
using System.IO;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class DevelopRunTests : IDisposable
{
    private readonly FrameworkRun _run = new(develops: true);

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// The scan must finish before the finally block restores the global folder, so this waits for
    /// the task and then returns the new indices.
    /// </summary>
    private ResBundleIndices Indices(string folder)
    {
        string applicationData = Folders.ApplicationData;
        Folders.ApplicationData = folder;
        try
        {
            _run.Finish<DevLoadFileIndicesTask>(_run.Engine.FileManager.LoadFileIndices);
            return _run.Engine.FileManager.ResIndices;
        }
        finally
        {
            Folders.ApplicationData = applicationData;
        }
    }

    [Fact]
    public void A_file_is_replaced_by_its_variant_for_the_current_language_and_resolution()
    {
        string root = _run.DataFolder;
        foreach (string file in new[]
        {
            "Invariant/Ui/a.png", "zh_CN/Ui/a.png", "en_US/Ui/b.png", "zh_CN/Ui/c.png.meta", "zh_CN/1280.720/Ui/d.png",
            "zh_CN/1024.768/Ui/e.png", "Invariant/f.png",
        })
        {
            string path = $"{root}/Zorva/Localization/{file}";
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, "");
        }

        // Before a language and a resolution are set, not even the invariant variant is indexed.
        Assert.Null(Indices(root).GetAssetInfo("f.png"));
        _run.Engine.Language = Language.zh_CN;
        _run.Engine.Resolution = QvResolution.FromString("1280.720");
        ResBundleIndices indices = Indices(root);
        Assert.Equal("X/Localization/zh_CN/Ui/a.png", indices.GetNativeAssetPath("Ui/a.png", "X"));
        // "b.png" exists only for another language, so the path falls back to the plain one
        // without checking that a file is there.
        Assert.Equal("X/Ui/b.png", indices.GetNativeAssetPath("Ui/b.png", "X"));
        Assert.False(indices.HasAssetInfo("Ui/c.png.meta"));
        // The folder of the current resolution is left out of the asset's name. Files for 1024.768
        // are skipped.
        Assert.Equal("X/Localization/zh_CN/1280.720/Ui/d.png", indices.GetNativeAssetPath("Ui/d.png", "X"));
        Assert.False(indices.HasAssetInfo("Ui/e.png"));
        Assert.Equal("X/Localization/Invariant/f.png", indices.GetNativeAssetPath("f.png", "X"));
    }

    [Fact]
    public void A_missing_or_broken_asset_does_not_stop_other_assets_from_loading()
    {
        using ContentFolder content = new(("a.txt", "one"), ("broken.png", "no picture"), ("b.txt", "two"));
        DevLoadAssetTask load = new();
        load.Init(["a.txt", "missing.txt", "broken.png", "b.txt"], new ResBundleIndices(), "Assets/Zorva");
        load.Run();
        // Four frames are enough for four assets, including the two that fail.
        _run.Frames(4);
        Assert.True(load.Finished);
        Assert.Equal(["a.txt", "b.txt"], load.LoadedAssetList.Keys);
        Assert.Equal(["missing.txt", "broken.png"], load.ErrorList);
    }
}
