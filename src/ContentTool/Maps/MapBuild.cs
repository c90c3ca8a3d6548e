using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Bakes the maps. A map file can describe several variants of a map, and each of them becomes two files. For example, the first variant of
/// Map/Map1.map becomes Map1_Collide_1.asset, with the data for the simulation, and Map1_Scene_1.prefab, which displays it. The game only
/// loads these baked files, never the .map file itself.
/// </summary>
public static class MapBuild
{
    internal const string Sources = EngineConfig.AssetsDevRelativePath + "/Map/";
    private const string Baked = EngineConfig.AssetsDevRelativePath + "/Prefab/Config/Environment";

    // A file with the hash of all maps, which is part of the client's version. Clients compare their versions before any map is loaded, so
    // the file is built into the client.
    private const string Hash = $"{EngineConfig.AssetsDevRelativePath}/{EngineConfig.Resources_Folder_Mark}/{BattleVersion.Maps}.txt";

    // Every baked file starts with this text. It marks the files that a build may delete.
    private const string BakedFrom = "# Baked from Map/";

    // The default options skip hidden files. That is necessary, because some editors create hidden lock files that can't be read.
    private static readonly EnumerationOptions s_shown = new();

    /// <summary>Bakes all maps. If there are errors in a map or table, logs them, writes nothing and returns false.</summary>
    public static bool Run(string projectFolder)
    {
        Resources.Source = Bundle.FromFolder(projectFolder, EngineConfig.AssetsDevRelativePath);
        using ConfigScripts scripts = new(projectFolder);
        if (scripts.Check() is not { } tables) return false;
        Dictionary<string, string> baked = [];
        List<string> mistakes = [];
        foreach (string file in Directory.EnumerateFiles($"{projectFolder}/{Sources}", "*.map", s_shown).Order(StringComparer.Ordinal)) Bake(file, tables, baked, mistakes);
        Resources.Source = null;
        // The variants of a map share most lines, so the same error can occur several times.
        foreach (string mistake in mistakes.Distinct()) EngineLog.Write(LogKind.Error, mistake);
        if (mistakes.Count > 0)
        {
            scripts.WarnOfUnused();
            return false;
        }
        Write(Directory.CreateDirectory($"{projectFolder}/{Baked}"), baked);
        string all = string.Concat(baked.Where(file => file.Key.EndsWith(".asset", StringComparison.Ordinal)).Select(file => file.Value));
        Write($"{projectFolder}/{Hash}", Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(all))));
        return true;
    }

    private static void Bake(string file, GameConfig tables, Dictionary<string, string> baked, List<string> mistakes)
    {
        try
        {
            string name = Path.GetFileNameWithoutExtension(file), remark = $"{BakedFrom}{Path.GetFileName(file)}: change that instead.\n";
            ContentLine source = ContentLine.Parse(Sources + Path.GetFileName(file), File.ReadAllText(file));
            foreach (int variant in MapBaker.Variants(source))
            {
                if (MapBaker.Bake(source, name, variant, tables, mistakes) is not { } map) continue;
                baked.Add($"{name}_Collide_{variant}.asset", remark + DataText.Write(map.Asset));
                baked.Add($"{name}_Scene_{variant}.prefab", remark + map.Scene);
            }
        }
        catch (ContentException e)
        {
            mistakes.Add(e.Message);
        }
    }

    /// <summary>Writes the baked files, and deletes those of maps that no longer exist.</summary>
    private static void Write(DirectoryInfo folder, Dictionary<string, string> files)
    {
        foreach ((string name, string text) in files) Write($"{folder.FullName}/{name}", text);
        foreach (FileInfo old in folder.EnumerateFiles("*", s_shown).Where(file => !files.ContainsKey(file.Name) && IsBaked(file))) old.Delete();
    }

    /// <summary>Writes a file if its content has changed. Otherwise, keeps its timestamp, so that it isn't packed again.</summary>
    private static void Write(string path, string text)
    {
        if (!File.Exists(path) || File.ReadAllText(path) != text) File.WriteAllText(path, text);
    }

    private static bool IsBaked(FileInfo file)
    {
        using StreamReader text = file.OpenText();
        return text.ReadLine()?.StartsWith(BakedFrom, StringComparison.Ordinal) == true;
    }
}
