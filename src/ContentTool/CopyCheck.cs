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
/// Warns about script files that look like copies made with a file manager, such as "Battle (copy).lua". These copies are never run, but
/// they still prevent battles with other players, because all players need the same script files.
/// </summary>
internal static partial class CopyCheck
{
    private const string Folder = EngineConfig.LuaDevRelativePath + "/";

    public static void Run(IReadOnlyCollection<string> scripts, Func<string, byte[]> read)
    {
        // Skip the config tables, because ConfigScripts already warns about unused ones.
        string[] copies = [.. scripts.Where(path => !path.StartsWith(Folder + "Config/", StringComparison.Ordinal) && CopyMark().Replace(path, "") is var original && original != path && scripts.Contains(original))];
        if (copies.Length == 0) return;
        string all = string.Concat(scripts.Select(path => Encoding.UTF8.GetString(read(path)))).Replace('/', '.');
        foreach (string path in copies)
        {
            string module = Path.ChangeExtension(path[Folder.Length..], null).Replace('/', '.');
            if (all.Contains(module) || BattleVersion.IsUnseen(module)) continue;
            EngineLog.Write(LogKind.Warning, $"{path}: no script requires this copy, but players without it can't join your battles: delete it, or move it out of LuaScript");
        }
    }

    /// <summary>Matches what file managers add to the name of a copied file or folder, such as " (copy)" or " - Copy".</summary>
    [GeneratedRegex(@"(?: ?\(| - | copy)[^/]*?(?=/|\.lua$)")]
    private static partial Regex CopyMark();
}
