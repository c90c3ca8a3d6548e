using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>
/// A small project that passes all content checks: the test game, and a few more files. Contains nothing of the real game, except for the
/// script that merges the tables.
/// </summary>
public class ContentProject : IDisposable
{
    // Small versions of files that the test game shares with the real game.
    private static readonly (string, string)[] s_standIns =
    [
        ("Resources/Version/Release_Android_ResVersion.txt", "1.0.0"),
        ("LuaScript/Signals.lua", "return {}"),
        ("LuaScript/UI/MainMenu.lua", "return {}"),
        ("LuaScript/Play.lua", "return {\n  stars = { match = 1, lineUp = \"1p-2a-3g-1a-2g-3a\" },\n}"),
        ("Shader/LitTransparent.shader", "uniform vec4 _Color = vec4(1);"),
    ];

    // Other files that the checks or the examples in the docs need.
    private static readonly (string, string)[] s_files =
    [
        (ColourTable.FileName, "ground 8CAB5C\nsurroundings 4C6E55\nblock 6B6678\ncrate B07A45\nstar F7D25C\nwater 3F93A2\nwater.bank 9CCBC2\ngrass.shade 5A7A3C"),
        (MapScene.Material, "shader Shader/Lit.shader"),
        ("Art/Material/Gfx/Spark.mat", "shader Shader/Lit.shader\n_Color FFFFFF80"),
        ("Art/Animation/Mage/Attack_01.clip", "length 0.6"),
        ("Art/Animation/Mage/Attack_02.clip", "length 0.6"),
        ("Prefab/Gfx/Bullet/Orb_Explode.prefab", "ParticleSystem\n  SharedMaterials Art/Material/Solid.mat\n  Burst 8"),
        ("Art/UI/Plain.atlas", "picture Trail 8 8\n  box 0 0 8 8"),
        ("Resources/Audio/Ring.sound", "sine 0.3 volume 0.2"),
        ("Resources/Audio/Drum.flac", "fLaC"),
    ];

    // The original text of each changed file, or null if the file is new.
    private readonly Dictionary<string, string?> _originals = [];
    private bool _hasChangedMaps;

    public ContentProject()
    {
        const string Merge = "LuaScript/Config/Merge.lua";
        Write(Merge, File.ReadAllText($"{TestGame.Project}/Assets/Zorva/{Merge}"));
        FolderCopy.Make(TestGame.Project + "/tests/Game", Root + "/Assets/Zorva");
        foreach ((string file, string text) in s_standIns) Write(file, text);
        foreach ((string file, string text) in s_files) Write(file, text);
        _originals.Clear();
        BakeMaps();
    }

    public string Root { get; } = Directory.CreateTempSubdirectory("zorva-content-").FullName;

    public void Dispose()
    {
        Resources.Source = null;
        Directory.Delete(Root, recursive: true);
    }

    /// <param name="file">The path of a file in Assets/Zorva.</param>
    public string Read(string file) => File.ReadAllText(PathOf(file));

    /// <inheritdoc cref="Read"/>
    public void Write(string file, string text)
    {
        string path = PathOf(file);
        _originals.TryAdd(path, File.Exists(path) ? File.ReadAllText(path) : null);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>Replaces a text in a file. Returns the file's previous content.</summary>
    public string Replace(string file, string original, string replacement)
    {
        string before = Read(file);
        Assert.True(before.Contains(original), $"{file} doesn't contain \"{original}\".");
        Write(file, before.Replace(original, replacement));
        return before;
    }

    /// <summary>Reverts all changes.</summary>
    public void Undo()
    {
        foreach ((string path, string? text) in _originals)
        {
            if (text == null) File.Delete(path);
            else File.WriteAllText(path, text);
        }
        _originals.Clear();
        if (_hasChangedMaps) BakeMaps();
    }

    /// <summary>Runs the checks of a build. Returns the messages.</summary>
    /// <param name="bakesMaps">Only needed after changes that affect the maps.</param>
    public string[] Check(bool bakesMaps = false)
    {
        using LogLines log = new();
        if (!bakesMaps || BakeMaps()) new ContentBuild(Root, "").Run(packs: false);
        Resources.Source = null;
        return [.. log];
    }

    /// <inheritdoc cref="Check"/>
    public void ExpectNoMessages(bool bakesMaps = false)
    {
        string[] lines = Check(bakesMaps);
        Assert.True(lines.Length == 0, string.Join('\n', lines));
    }

    /// <summary>Adds the files that the test game shares with the real game, so that a <see cref="GameRun"/> can play the project.</summary>
    public void AddGame()
    {
        foreach ((string file, _) in s_standIns) File.Delete(PathOf(file));
        string colours = PathOf(ColourTable.FileName);
        string[] all = [.. File.ReadLines(colours), .. File.ReadLines($"{Folders.ApplicationData}/Zorva/{ColourTable.FileName}")];
        File.WriteAllLines(colours, all.DistinctBy(line => line.Split(' ')[0]));
        FolderCopy.Make(Folders.ApplicationData, Root + "/Assets", overwrites: false);
    }

    private string PathOf(string file) => $"{Root}/Assets/Zorva/{file}";

    private bool BakeMaps()
    {
        bool isBaked = MapBuild.Run(Root);
        _hasChangedMaps = isBaked && _originals.Count > 0;
        return isBaked;
    }
}
