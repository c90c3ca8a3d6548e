using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Text.RegularExpressions;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Finds copies of scripts as file managers name them, such as "Battle (copy).lua". Nothing runs them, but other players'
/// games refuse a battle with one that has scripts they lack.
/// </summary>
internal static partial class CopyCheck
{
    private const string Folder = EngineConfig.LuaDevRelativePath + "/";

    public static void Run(IReadOnlyCollection<string> scripts, Func<string, byte[]> read)
    {
        // ConfigScripts warns of unused tables.
        string[] copies = [.. scripts.Where(path => !path.StartsWith(Folder + "Config/", StringComparison.Ordinal) && CopyMark().Replace(path, "") is var original && original != path && scripts.Contains(original))];
        if (copies.Length == 0) return;
        string all = string.Concat(scripts.Select(path => Encoding.UTF8.GetString(read(path)))).Replace('/', '.');
        foreach (string path in copies)
        {
            string module = Path.ChangeExtension(path[Folder.Length..], null).Replace('/', '.');
            if (all.Contains(module) || BattleVersion.IsUnseen(module)) continue;
            EngineLog.Write(LogKind.Warning, $"{path}: nothing requires this copy, and players without it can't play with you: delete it, or move it out of LuaScript");
        }
    }

    /// <summary>What the name of a copied file or folder has and the original's lacks.</summary>
    [GeneratedRegex(@"(?: ?\(| - | copy)[^/]*?(?=/|\.lua$)")]
    private static partial Regex CopyMark();
}
