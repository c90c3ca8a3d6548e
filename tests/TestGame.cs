using System;
using System.IO;
using System.Linq;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

[assembly: AssemblyFixture(typeof(Zorva.Tests.TestGame))]

namespace Zorva.Tests;

/// <summary>
/// The small game that all tests use by default, so that changes to the content of the real game don't affect them. It has the real game's
/// scripts and screens, but its own tables, map and models, from the folder tests/Game.
/// </summary>
public sealed class TestGame : IDisposable
{
    /// <summary>The project folder, which contains the real game.</summary>
    public static string Project { get; } = Path.GetDirectoryName(Folders.ApplicationData)!;

    private readonly string _root = Directory.CreateTempSubdirectory("zorva-game-").FullName;

    public TestGame()
    {
        const string Content = "/Assets/Zorva", Baked = "/Prefab/Config/Environment";
        FolderCopy.Make(Project + Content, _root + Content);
        Directory.Delete(_root + Content + "/Map", recursive: true);
        FolderCopy.Make(Project + "/tests/Game", _root + Content);
        foreach (string script in new[] { "Battle", "Launcher" }) RemoveAddedScripts($"{_root}{Content}/LuaScript/{script}.lua");
        foreach (string script in new[] { "Mods", "UI/Mods" }) File.WriteAllText($"{_root}{Content}/LuaScript/{script}.lua", "");
        using (LogLines log = new())
        {
            if (!MapBuild.Run(_root)) throw new InvalidOperationException("The map in tests/Game has errors:\n" + string.Join('\n', log));
        }
        // Baking has deleted the real game's maps, one of which is behind the menu.
        FolderCopy.Make(Project + Content + Baked, _root + Content + Baked, overwrites: false);
        Folders.ApplicationData = _root + "/Assets";
    }

    /// <summary>Removes the lines with which modders load scripts of their own, because these may change the rules of battles.</summary>
    private static void RemoveAddedScripts(string file) =>
        File.WriteAllLines(file, File.ReadAllLines(file).Where(static line => !line.StartsWith("require") || line.Contains("Config.") || line.Contains("Mods")));

    public void Dispose() => Directory.Delete(_root, recursive: true);
}
