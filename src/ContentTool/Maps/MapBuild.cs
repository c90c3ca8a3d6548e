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
/// Bakes the maps: Map/Map1.map becomes Map1_Collide_1.asset, which battles load, and Map1_Scene_1.prefab, which shows
/// it, and the same again for each further variant. All runs of the game read these files.
/// </summary>
public static class MapBuild
{
    internal const string Sources = EngineConfig.AssetsDevRelativePath + "/Map/";
    private const string Baked = EngineConfig.AssetsDevRelativePath + "/Prefab/Config/Environment";

    // Players who compare their games have opened no map yet.
    private const string Hash = $"{EngineConfig.AssetsDevRelativePath}/{EngineConfig.Resources_Folder_Mark}/{BattleVersion.Maps}.txt";

    // Begins every baked file, so that none of another origin is taken for one.
    private const string BakedFrom = "# Baked from Map/";

    // Hidden files are the locks of editors: links that lead nowhere.
    private static readonly EnumerationOptions s_shown = new();

    /// <summary>False when a table or a map is wrong, which the log tells. Then the maps stay as they were.</summary>
    public static bool Run(string projectFolder)
    {
        Resources.Source = Bundle.FromFolder(projectFolder, EngineConfig.AssetsDevRelativePath);
        using ConfigScripts scripts = new(projectFolder);
        if (scripts.Check() is not { } tables) return false;
        Dictionary<string, string> baked = [];
        List<string> mistakes = [];
        foreach (string file in Directory.EnumerateFiles($"{projectFolder}/{Sources}", "*.map", s_shown).Order(StringComparer.Ordinal)) Bake(file, tables, baked, mistakes);
        Resources.Source = null;
        // Variants share lines, and their mistakes.
        foreach (string mistake in mistakes.Distinct()) EngineLog.Write(LogKind.Error, mistake);
        if (mistakes.Count > 0) return false;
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

    /// <summary>What is baked no more goes.</summary>
    private static void Write(DirectoryInfo folder, Dictionary<string, string> files)
    {
        foreach ((string name, string text) in files) Write($"{folder.FullName}/{name}", text);
        foreach (FileInfo old in folder.EnumerateFiles("*", s_shown).Where(file => !files.ContainsKey(file.Name) && IsBaked(file))) old.Delete();
    }

    /// <summary>What hasn't changed keeps its time, so that nothing is packed again for it.</summary>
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
