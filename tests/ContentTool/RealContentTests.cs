/*
 * Runs the content build and parts of the game on the real project, and fails on anything that is
 * logged. One test only checks, one builds the client's package and loads from it what the scripts
 * name, and the others load maps and texts. They share the static Resources.Source, which selects
 * where files are loaded from, so it has to be set before loading and is cleared after each test.
 */
using System;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Game;
using QVEngine;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Checks the files of the real game, whatever they contain.</summary>
public sealed partial class RealContentTests : IDisposable
{
    private static readonly string s_assets = TestGame.Project + "/Assets/Zorva";

    private readonly FrameworkRun _run = new(develops: true);
    private readonly LogLines _log = new();

    public void Dispose()
    {
        _log.Dispose();
        // The source is static and would otherwise still serve this test's bundle to later tests.
        Resources.Source = null;
        _run.Dispose();
    }

    private void AssertNoMessages() => Assert.True(_log.Count == 0, string.Join('\n', _log));

    [Fact]
    public void The_content_has_no_errors_or_warnings()
    {
        new ContentBuild(TestGame.Project, "").Run(packs: false);
        AssertNoMessages();
    }

    /// <summary>
    /// Paths are found as quoted texts in the scripts, such as "Art/Some/Picture.png". Texts with a
    /// % are left out, because they are patterns that string.format completes, not paths.
    /// </summary>
    [Fact]
    public void A_build_of_the_game_includes_all_files_that_its_scripts_load()
    {
        Assert.True(new ContentBuild(TestGame.Project, Folders.StreamingAssets).Run(), string.Join('\n', _log));

        // Files that scripts load must be built into the players' client. With --develop, scripts can load any file.
        Resources.Source = Bundle.FromBytes(File.ReadAllBytes($"{Folders.StreamingAssets}/{Resources.PackageName}"))!;
        // LoadAssets also finds all other files.
        string[] paths = [.. Directory.GetFiles(s_assets + "/LuaScript", "*.lua", SearchOption.AllDirectories).Where(file => !file.Contains("/Config/"))
            .Select(File.ReadAllText).Where(script => !script.Contains("LoadAssets")).SelectMany(script => ScriptPath().Matches(script)).Select(found => found.Groups[1].Value)];
        Assert.DoesNotContain(paths, path => Resources.Load<EngineObject>(path) == null);
    }

    // Files in "Prefab/Config" and "Prefab/Shader" needn't be built in, because battles load them from other bundles.
    [GeneratedRegex("\"((?:Art|Prefab/(?!Config/|Shader/))[^\"%]+\\.[a-z]+)\"")]
    private static partial Regex ScriptPath();

    /// <summary>
    /// Each file is a test case of its own. Without any such file, xUnit reports the theory as
    /// failed.
    /// </summary>
    public static TheoryData<string> Maps => [.. Directory.GetFiles(s_assets + "/Prefab/Config/Environment", "*_Collide_*.asset").Select(file => Path.GetFileNameWithoutExtension(file))];

    [Theory, MemberData(nameof(Maps))]
    public void A_battle_can_load_every_variant_of_every_map_with_its_scene(string map)
    {
        Resources.Source = Bundle.FromFolder(TestGame.Project, "Assets/Zorva");
        string path = $"Prefab/Config/Environment/{map}.asset";
        // The scene of Name_Collide_2.asset is expected to be Name_Scene_2.prefab.
        Resources.Load<SceneObject>(path.Replace("_Collide_", "_Scene_").Replace(".asset", ".prefab"))!.Copy();
        _run.Engine.ResourceManager.AssetCache[path] = Resources.Load<CollideConfigAsset>(path)!;
        GameConfig config = GameMain.s_gameConfig = new GameConfig();
        // Name_Collide_2 is split into the scene name "Name" and the variant 2. A suffix that
        // isn't a number fails the test.
        string[] name = map.Split("_Collide_");
        (config.sceneConfig.sceneName, config.sceneConfig.cfgIndex) = (name[0], int.Parse(name[1]));
        config.LoadRes([]);
        Assert.True(config.Init());
        AssertNoMessages();
        Assert.All(config.listCollides, thing => Assert.NotNull(thing.cc.goConfig));
    }

    /// <summary>These are the keys that the game uses.</summary>
    [Theory]
    [InlineData("swim")]
    [InlineData("noSwim")]
    [InlineData("collectStarFull")]
    public void Roles_have_texts_for_their_speech_bubbles(string key)
    {
        using LuaState lua = new();
        lua.Load(File.ReadAllBytes(s_assets + "/LuaScript/Config/Talk.lua"), "Talk.lua").Call();
        Assert.True(TalkMeta.instance[key] != "", $"Config/Talk.lua has no text for \"{key}\", so the speech bubble would be empty.");
        // The first text of a key has to win, so a later Insert must not replace it.
        TalkMeta.Insert(key, "later");
        Assert.NotEqual("later", TalkMeta.instance[key]);
    }
}
