using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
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

    /// <exception cref="ContentException">A source is wrong.</exception>
    /// <exception cref="InvalidDataException">The tables are wrong: a line for each mistake.</exception>
    public static void Run(string projectFolder)
    {
        Resources.Source = Bundle.FromFolder(projectFolder, EngineConfig.AssetsDevRelativePath);
        using ConfigScripts scripts = new(projectFolder);
        if (scripts.Check() is { Count: > 0 } mistakes) throw new InvalidDataException(string.Join('\n', mistakes));
        GameConfig tables = scripts.Read();
        Dictionary<string, string> baked = [];
        foreach (string file in Directory.EnumerateFiles($"{projectFolder}/{Sources}", "*.map").Order(StringComparer.Ordinal))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            ContentLine source = ContentLine.Parse(Sources + Path.GetFileName(file), File.ReadAllText(file));
            foreach (string variant in source.Below.Where(line => line.Key == "only").Select(line => line.Value).DefaultIfEmpty("1").Distinct())
            {
                MapBaker map = MapBaker.Bake(source, variant, tables);
                baked.Add($"{name}_Collide_{variant}.asset", DataText.Write(map.Asset));
                baked.Add($"{name}_Scene_{variant}.prefab", map.Scene);
            }
        }
        Resources.Source = null;
        Write(Directory.CreateDirectory($"{projectFolder}/{Baked}"), baked);
    }

    /// <summary>What hasn't changed keeps its time, so that nothing is packed again for it. What is baked no more goes.</summary>
    private static void Write(DirectoryInfo folder, Dictionary<string, string> files)
    {
        foreach ((string name, string text) in files)
        {
            string path = $"{folder.FullName}/{name}";
            if (!File.Exists(path) || File.ReadAllText(path) != text) File.WriteAllText(path, text);
        }
        foreach (FileInfo old in folder.EnumerateFiles().Where(file => !files.ContainsKey(file.Name))) old.Delete();
    }
}
