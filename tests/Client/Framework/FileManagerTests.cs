/*
 * Checks how the file manager chooses between variants of a file and how it combines shipped
 * content with patches. The filter tests compare two candidates directly. The others write version
 * and index files into the app and data folders of a FrameworkRun, start a task and step frames
 * until it calls back. Versions have to be loaded and assigned to the engine before the indices,
 * because the required version limits which patch entries count.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using QVEngine;
using Xunit;
using Version = QVEngine.Version;

namespace Zorva.Tests;

public sealed class FileManagerTests : IDisposable
{
    private readonly FrameworkRun _run = new();

    private FileManager Files => _run.Engine.FileManager;

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Creates the parent folder first, replaces an existing file and returns the path, so that a
    /// caller can keep it for later checks.
    /// </summary>
    private string Write(string path, params string[] lines)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllLines(path, lines);
        return path;
    }

    /// <summary>
    /// A result of 1 means that the other version wins, -1 that the selected one stays, and 0 that
    /// neither is better. For 1.0.3, two candidates of 1.0.4 are both too new and give 0, yet 1.0.4
    /// still beats null.
    /// </summary>
    [Theory]
    [InlineData("1.0.3", "1.0.0", "1.0.3", 1)]
    [InlineData("1.0.3", "1.0.0", "1.0.4", -1)]
    [InlineData("1.0.3", "1.0.2", "1.0.1", -1)]
    [InlineData("1.0.3", "1.0.4", "1.0.3", -1)]
    [InlineData("1.0.3", "1.0.4", "1.0.4", 0)]
    [InlineData("1.0.3", "1.0.4", null, -1)]
    [InlineData("1.0.3", null, "1.0.4", 1)]
    public void The_newest_version_up_to_the_required_one_is_preferred(string required, string? selected, string? other, int preference) =>
        Assert.Equal(preference, FileManager.FilterVersion(Version.FromString(required), Version.FromString(selected), Version.FromString(other)));

    /// <summary>
    /// The order is the player's language, then Invariant, then anything else. Two foreign
    /// languages such as en_US and ja_JP give 0, so the selected file isn't replaced.
    /// </summary>
    [Theory]
    [InlineData("zh_CN", "Invariant", "zh_CN", 1)]
    [InlineData("zh_CN", "zh_CN", "Invariant", -1)]
    [InlineData("zh_CN", "en_US", "ja_JP", 0)]
    [InlineData("zh_CN", "en_US", "Invariant", 1)]
    [InlineData("Invariant", "en_US", "Invariant", 1)]
    [InlineData("Invariant", "en_US", "ja_JP", 0)]
    public void Files_for_the_current_language_take_precedence_over_files_for_all_languages(string player, string selected, string other, int preference) =>
        Assert.Equal(preference, FileManager.FilterLanguage(Language.FromString(player), Language.FromString(selected), Language.FromString(other)));

    /// <summary>
    /// The first four rows are two pairs in both orders. The sign flips with the order, so the
    /// result depends on the sizes and not on which candidate came first.
    /// </summary>
    [Theory]
    [InlineData("1280.720", "2048.1536", 1)]
    [InlineData("2048.1536", "1280.720", -1)]
    [InlineData("1920.1200", "2000.1125", 1)]
    [InlineData("2000.1125", "1920.1200", -1)]
    [InlineData("1280.720", "720.1280", -1)]
    [InlineData("1280.720", "1280.720", 0)]
    public void Files_for_the_resolution_closest_to_that_of_the_screen_are_preferred(string selected, string other, int preference) =>
        Assert.Equal(preference, FileManager.FilterResolution(QvResolution.Autofit, QvResolution.FromString(selected), QvResolution.FromString(other)));

    [Fact]
    public void Files_for_other_languages_or_resolutions_are_not_downloaded_if_a_language_is_set()
    {
        // The position becomes the file name: 0 is neutral, 1 is Chinese, 2 is Chinese with a
        // resolution, 3 is English and 4 has only a resolution. With zh_CN set, 0 and 1 remain.
        // Without a language the same list object comes back.
        string[] made = ["\t\t", "zh_CN\t\t", "zh_CN\t1280.720\t", "en_US\t\t", "\t1280.720\t"];
        List<AssetFileInfo> all = [.. made.Select((variant, i) => AssetFileInfo.FromCsv($"{i}\t\t\t0\t\t\t{variant}")!)];
        Assert.Same(all, Files.DefaultFilterDownload(all));
        _run.Engine.Language = Language.zh_CN;
        Assert.Equal(["0", "1"], Files.DefaultFilterDownload(all)!.Select(file => file.FileName));
    }

    [Fact]
    public void A_patched_file_replaces_the_shipped_one()
    {
        Write(_run.AppFolder + "/Version/Version.bytes", "1.2.0");
        Write(_run.DataFolder + "/Version/Version.bytes", "1.2.1");
        Write(_run.AppFolder + "/Version/FileIndex.bytes", "ui/main.bundle\t\t\t0\tUi/Main.prefab;Ui/Old.png;\t", "map.bundle\t\t\t0\tMap.asset;\t", "Resources\t\t\t0\tMap.asset;Font;\t");
        // Both lines describe the same bundle. The second belongs to 1.2.2, which is above the
        // required 1.2.1, so the hash "NEW" must win over "LATER".
        Write(_run.DataFolder + "/Version/FileIndex.bytes", "ui/main.bundle\tNEW\t\t0\tUi/Main.prefab;\t\t\t\t1.2.1", "ui/main.bundle\tLATER\t\t0\tUi/Main.prefab;\t\t\t\t1.2.2");

        LoadVersionTask version = _run.Finish<LoadVersionTask>(Files.LoadVersionFile);
        Assert.Equal(("1.2.0", "1.2.1"), (version.AppBundleVersion.ToString(), version.DynamicUpdateVersion.ToString()));
        _run.Engine.AppBundleVersion = version.AppBundleVersion;
        _run.Engine.RequiredVersion = version.DynamicUpdateVersion;
        Assert.True(_run.Finish<LoadFileIndicesTask>(Files.LoadFileIndices).Success);

        ResBundleIndices indices = Files.ResIndices;
        Assert.Same(indices, _run.Engine.ResourceManager.ResIndices);
        Assert.Equal(_run.Engine.PersisDataUrl, indices.GetBundleURL("ui/main.bundle", out string hash));
        Assert.Equal("NEW", hash);
        Assert.Equal(_run.Engine.StreamAssetsUrl, indices.GetBundleURL("map.bundle"));
        // The patch entry replaces the shipped entry as a whole. Its asset list doesn't name
        // Old.png, so that asset is gone rather than merged in.
        Assert.Null(indices.GetAssetInfo("Ui/Old.png"));
        // Map.asset is listed under both map.bundle and Resources, and the bundle takes
        // precedence. Font is listed only under Resources.
        Assert.Equal(AssetInfo.StorageMode.BundleFile, indices.GetAssetInfo("Map.asset")!.Storage);
        Assert.Equal(AssetInfo.StorageMode.Resources, indices.GetAssetInfo("Font")!.Storage);
        // The name is given without its extension and still matches "Ui/Main.prefab".
        Assert.True(Files.HasBundleFile("Ui/Main"));
        Assert.False(Files.HasBundleFile("Ui/Other"));
    }

    [Fact]
    public void A_missing_file_index_is_reported_as_an_error()
    {
        // The data folder has just a backup of the version file, and neither folder has an index.
        // The dynamic version is then reported as empty, and loading the indices fails with an
        // error instead of never finishing.
        Write(_run.DataFolder + "/Version/Version.bytes.bak", "1.2.1");
        Assert.Same(Version.Empty, _run.Finish<LoadVersionTask>(Files.LoadVersionFile).DynamicUpdateVersion);
        LoadFileIndicesTask load = _run.Finish<LoadFileIndicesTask>(Files.LoadFileIndices);
        Assert.False(load.Success);
        Assert.NotNull(load.Error);
        Assert.Null(load.DynamicIndices);
    }

    /// <summary>
    /// The earlier index is in place, exists only as a backup, or doesn't exist at all.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData(".bak")]
    [InlineData(null)]
    public void A_downloaded_index_is_appended_to_the_index_of_earlier_patches(string? suffix)
    {
        string main = Files.FullDynamicFileIndicesPath;
        if (suffix != null) Write(main + suffix, "old\t\t\t0\t\t");
        // The content of an abandoned temporary file must not get into the merged index.
        Write(main + ".tmp", "left over");
        Write(_run.DataFolder + "/Version/TMP_FileIndex.bytes", "a\t\t\t0\t\t", "b\t\t\t0\t\t\t\t\t1.0.1");

        MergeIndicesTask merge = _run.Finish<MergeIndicesTask>(callback =>
            Files.MergeToLocalFileIndices("Version/TMP_FileIndex.bytes", Version.FromString("1.0.9"), callback));

        Assert.True(merge.Success);
        // Entries without a version receive the one passed to the merge, 1.0.9. Entry b already
        // has 1.0.1 and keeps it.
        string[] added = ["a\t\t\t0\t\t\t\t\t1.0.9", "b\t\t\t0\t\t\t\t\t1.0.1"];
        Assert.Equal(suffix == null ? added : ["old\t\t\t0\t\t", .. added], File.ReadAllLines(main));
        // With the empty suffix the folder held three files before the merge, so two means that
        // the temporary file was cleared away and no backup was left.
        Assert.Equal(2, Directory.GetFiles(_run.DataFolder + "/Version").Length);
    }

    [Fact]
    public void A_downloaded_index_without_valid_entries_is_rejected()
    {
        string main = Write(Files.FullDynamicFileIndicesPath, "old\t\t\t0\t\t");
        // One column is too few for an entry, so nothing valid remains. The task then names the
        // rejected file as its error and leaves the earlier index unchanged.
        Write(_run.DataFolder + "/Version/TMP_FileIndex.bytes", "broken");
        MergeIndicesTask merge = _run.Finish<MergeIndicesTask>(callback => Files.MergeToLocalFileIndices("Version/TMP_FileIndex.bytes", null, callback));
        Assert.False(merge.Success);
        Assert.EndsWith("Version/TMP_FileIndex.bytes", merge.Error);
        Assert.Equal(["old\t\t\t0\t\t"], File.ReadAllLines(main));

        Files.DeleteLocalVersionFolder();
        Assert.False(Directory.Exists(_run.DataFolder + "/Version"));
    }
}
