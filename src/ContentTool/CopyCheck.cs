using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// Finds copies of scripts as file managers name them, such as "Battle (copy).lua". Nothing runs them, but the others of a
/// battle refuse a game with scripts that they don't have.
/// </summary>
internal static class CopyCheck
{
    private const string Folder = EngineConfig.LuaDevRelativePath + "/";

    public static void Run(IReadOnlyCollection<string> scripts, Func<string, byte[]> read)
    {
        // Tables that nothing reads are told anyway.
        string[] copies = [.. scripts.Where(path => Path.GetFileName(path).AsSpan().ContainsAny(' ', '(') && !path.StartsWith(Folder + "Config/", StringComparison.Ordinal))];
        if (copies.Length == 0) return;
        string all = string.Concat(scripts.Select(path => Encoding.UTF8.GetString(read(path))));
        foreach (string path in copies)
        {
            string module = Path.ChangeExtension(path[Folder.Length..], null).Replace('/', '.');
            if (all.Contains(Path.GetFileNameWithoutExtension(path)) || BattleVersion.IsUnseen(module)) continue;
            EngineLog.Write(LogKind.Warning, $"{path}: nothing requires this copy, and players without it can't play with you: delete it, or move it out of LuaScript");
        }
    }
}
