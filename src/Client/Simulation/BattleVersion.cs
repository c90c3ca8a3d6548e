using System;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A number over all that may decide how a battle goes: the program's sources, the maps, the tables and the scripts. Only
/// games with the same number see the same.
/// </summary>
public static class BattleVersion
{
    /// <summary>Scripts, and folders of them, that are only for the eye and the ear. Friends may have others.</summary>
    private static readonly string[] s_unseen = ["Launcher", "Sounds", "Wander", "UI"];

    /// <summary>The text that says which maps were baked: these change without a build of the program.</summary>
    public const string Maps = "Version/Maps";

    // The build writes it.
    private static readonly byte[] s_sources = Encoding.ASCII.GetBytes(
        typeof(BattleVersion).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(a => a.Key == "Sources").Value!);

    /// <summary>Never 0.</summary>
    public static int Current
    {
        get
        {
            using IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
            hash.AppendData(s_sources);
            hash.AppendData(Resources.Load<TextAsset>(Maps)?.Bytes ?? []);
            if (EngineSystem.Instance is { } system)
            {
                // No script can require a file such as Rules.old.lua.
                var files = system.ResourceManager.ScriptNames.Where(static file => file.AsSpan().Count('.') == 1);
                var modules = files.Select(static file => Path.ChangeExtension(file, null).Replace('/', '.'));
                foreach (string module in modules.Order(StringComparer.Ordinal))
                {
                    if (!IsUnseen(module)) hash.AppendData(system.LuaScriptManager.HashOf(module));
                }
            }
            return BitConverter.ToInt32(hash.GetHashAndReset()) | 1;
        }
    }

    /// <summary>Whether friends may have another script of that name, or none.</summary>
    public static bool IsUnseen(string module) => s_unseen.Contains(module.Split('.')[0]) || $"/{module.Replace('.', '/')}".Contains(EngineConfig.DevelopFolder);
}
