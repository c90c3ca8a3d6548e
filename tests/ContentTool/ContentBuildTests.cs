/*
 * Builds a small invented project into bundles and checks them from the game's side: it loads
 * assets, a scene and scripts, serves the bundles over HTTP as an update, rebuilds them after
 * changes, and feeds the build broken content. A ContentFolder turns the shared list s_files into
 * files on disk, and ContentBuild.Run writes the result to Folders.StreamingAssets, from where the
 * engine in _run loads it. Loading has a fixed order: the version, then the file indices, then
 * assets and scripts.
 */
using System;
using System.IO;
using System.Linq;
using QVEngine;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ContentBuildTests : IDisposable
{
    /// <summary>
    /// The returned 1 shows that the script survived packing and ran: DoFile gives 1.0 for it, but
    /// null for a script that was left out of the bundle.
    /// </summary>
    private const string Script = "-- long enough to have both of its ends encrypted\nreturn 1";

    /// <summary>
    /// Paths are relative to Assets/Zorva. Pile refers to Box, Box to Wood.mat and Wood.mat to
    /// Lit.shader, so loading Pile follows references through four files. The entries in Develop
    /// folders must not reach the bundles.
    /// </summary>
    private static readonly (string, string)[] s_files =
    [
        ("Resources/Version/Release_Android_ResVersion.txt", "1.2.3"),
        ("Resources/Scene/Boot.scene", "object Box\n  from Prefab/Box.prefab"),
        ("LuaScript/Menu/Main.lua", Script),
        ("LuaScript/Develop/Tool.lua", Script),
        ("Develop/Tool.prefab", "MeshRenderer"),
        ("Prefab/Box.prefab", "MeshRenderer\n  SharedMaterials Art/Wood.mat"),
        ("Prefab/Pile.prefab", "object First\n  from Prefab/Box.prefab"),
        ("Art/Wood.mat", "shader Shader/Lit.shader"),
        ("Art/Tool.png.picture", "size 8 4\nbox 0 0 8 4 colour FF0000"),
        ("Shader/Lit.shader", "uniform vec4 _Color;"),
    ];

    private readonly FrameworkRun _run = new();

    public void Dispose()
    {
        // This is static, so a source set during one test would otherwise still be there in the
        // next.
        Resources.Source = null;
        _run.Dispose();
    }

    [Fact]
    public void The_game_can_load_the_bundles_that_a_build_creates()
    {
        // The project is disposed before anything is loaded, so the assets below have to come from
        // the build's output.
        using (ContentFolder content = new(s_files)) Assert.True(new ContentBuild(content.Root, Folders.StreamingAssets).Run());
        Assert.Equal("1.2.3", _run.Finish<LoadVersionTask>(_run.Engine.FileManager.LoadVersionFile).AppBundleVersion.ToString());
        _run.Finish<LoadFileIndicesTask>(_run.Engine.FileManager.LoadFileIndices);

        LoadAssetTask task = _run.Finish<LoadAssetTask>(finish => _run.Engine.ResourceManager.LoadAssets(["Prefab/Pile.prefab"], finish, null));
        SceneObject pile = Assert.IsType<SceneObject>(task.CurLoadAsset);
        Assert.Equal("Lit", pile.Child("First")!.Get<MeshRenderer>()!.SharedMaterial!.Shader!.Name);
        Assert.True(_run.Engine.FileManager.HasBundleFile("Prefab/Box"));
        // The asset name has no ".picture" at the end, although the source file does. The width of
        // 8 comes from its line "size 8 4".
        task = _run.Finish<LoadAssetTask>(finish => _run.Engine.ResourceManager.LoadAssets(["Art/Tool.png"], finish, null));
        Assert.Equal(8, Assert.IsType<Texture>(task.CurLoadAsset).Width);

        _run.Engine.ResourceManager.CreateLuaFileCache("lua_32.bundle", "LuaScript", EngineConfig.LuaReleaseRelativePath);
        _run.Finish<LoadBundleTask>(finish => _run.Engine.ResourceManager.LoadBundles(["lua_32.bundle"], finish, null, false));
        Assert.Equal(1.0, _run.Engine.LuaScriptManager.DoFile("Menu/Main.lua"));
        Assert.Null(_run.Engine.LuaScriptManager.DoFile("Develop/Tool.lua"));
        // The same check succeeds for Prefab/Box above, which shows that names are written without
        // an extension here and that this result isn't just due to a misspelt name.
        Assert.False(_run.Engine.FileManager.HasBundleFile("Develop/Tool"));

        // The built-in package is opened directly, and its assets go by their full path from
        // Assets on, not by the short names used above.
        Bundle builtIn = Bundle.FromBytes(File.ReadAllBytes($"{Folders.StreamingAssets}/{Resources.PackageName}"))!;
        SceneObject scene = Assert.IsType<SceneObject>(builtIn.Load("Assets/Zorva/Resources/Scene/Boot.scene"));
        Assert.Equal("Lit", scene.Child("Box")!.Get<MeshRenderer>()!.SharedMaterial!.Shader!.Name);
        builtIn.Unload();
    }

    [Fact]
    public void The_bundles_can_be_downloaded_as_an_update()
    {
        using (ContentFolder content = new(s_files)) Assert.True(new ContentBuild(content.Root, Folders.StreamingAssets).Run());
        using ContentServer server = new();
        string folder = _run.AppFolder;
        // Cutting off the folder leaves keys such as "/shader.bundle", which is the part of the
        // address after the server's URL.
        foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories)) server.Files[file[folder.Length..]] = File.ReadAllBytes(file);
        _run.Finish<HttpDownloadSingleTask>(finish =>
            _run.Engine.FileManager.DownloadSingleFile($"{server.Url}/{EngineConfig.FileIndices_Path}", "new.bytes", null, 0, finish, null));

        // Needs the index that was downloaded to new.bytes just before.
        UpdateFilesTask update = _run.Finish<UpdateFilesTask>(finish =>
            _run.Engine.FileManager.UpdateFilesFromFileIndices(server.Url, "new.bytes", finish, null, null));
        Assert.Empty(update.ErrorList);
        // An update that found nothing to do could also count as a success, hence the check of the
        // file count.
        Assert.True(update.Success && update.TotalFileCount > 0);
    }

    [Fact]
    public void A_repeated_build_only_writes_changed_bundles_unless_the_previous_one_was_interrupted()
    {
        using ContentFolder content = new(s_files);
        Assert.Equal((6, 6), Build());
        Assert.Equal((6, 0), Build());
        File.WriteAllText(content.Root + "/Assets/Zorva/Prefab/Pile.prefab", "object Other\n  from Prefab/Box.prefab");
        Assert.Equal((6, 1), Build());
        File.Delete(content.Root + "/Assets/Zorva/Prefab/Pile.prefab");
        // Removing a prefab rewrites no other bundle, but the build has to delete the bundle that
        // no longer has a source.
        Assert.Equal((5, 0), Build());
        Assert.False(File.Exists(_run.AppFolder + "/prefab/pile.bundle"));

        // An interrupted build leaves a mixture of old and new files.
        string blocked = _run.AppFolder + "/shader.bundle";
        // The missing bundle forces the build to write it again, and a folder of the same name
        // makes that write fail halfway.
        File.Delete(blocked);
        Directory.CreateDirectory(blocked);
        Assert.ThrowsAny<Exception>(() => Build());
        Directory.Delete(blocked);
        // The content hasn't changed since the build with (5, 0), yet all five bundles are
        // written, because those on disk can't be relied on after a failure.
        Assert.Equal((5, 5), Build());

        (int, int) Build()
        {
            // A new object for each build, so that what it knows about the previous one can only
            // come from the disk.
            ContentBuild build = new(content.Root, Folders.StreamingAssets);
            Assert.True(build.Run());
            return (build.Bundles, build.Written);
        }
    }

    /// <summary>
    /// Each case replaces a file of s_files, or adds one if the name is new. Lines count from 1:
    /// the misspelt "Art/Wod.mat" is on the third line of its prefab, hence ":3:".
    /// </summary>
    [Theory]
    [InlineData("Prefab/Box.prefab", "tag Box\nMeshRenderer\n  SharedMaterials Art/Wod.mat", "Assets/Zorva/Prefab/Box.prefab:3: Material \"Art/Wod.mat\" not found: did you mean \"Art/Wood.mat\"?")]
    [InlineData("LuaScript/Menu/Main.lua", "local a = 1\nlocal = 2", "Assets/Zorva/LuaScript/Menu/Main.lua:2: '<name>' expected near '='")]
    [InlineData("LuaScript/Config/Tables.lua", "zorva_cfg = { jedimode_cfg = { { id = 1, poison_speed = 'fast' } } }", "zorva_cfg.jedimode_cfg[id 1].poison_speed: must be a number, not \"fast\"")]
    [InlineData("LuaScript/Config/Tables.lua", "require 'Config.Roles.Mgae'", "Assets/Zorva/LuaScript/Config/Tables.lua:1: module 'Config.Roles.Mgae' not found")]
    [InlineData("LuaScript/Config/Tables.lua", "local Pieces = {}\nPieces.enmies()", "Assets/Zorva/LuaScript/Config/Tables.lua:2: attempt to call field 'enmies' (a nil value)")]
    [InlineData("Resources/Version/Release_Android_ResVersion.txt", "one", "Assets/Zorva/Resources/Version/Release_Android_ResVersion.txt must contain the version of the content, such as 1.0.0")]
    public void A_build_that_finds_errors_reports_them_and_writes_no_files(string name, string text, string message)
    {
        using ContentFolder content = new([.. s_files.Where(file => file.Item1 != name), (name, text)]);
        using LogLines log = new();
        Assert.False(new ContentBuild(content.Root, Folders.StreamingAssets).Run());
        Assert.Contains(message, log);
        // Errors must be found before the first write, so not even the output folder may exist.
        Assert.False(Directory.Exists(Folders.StreamingAssets));
    }
}
