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
/// A hash of everything that can affect the course of a battle: the program's sources, the maps, the configuration tables and the scripts.
/// Clients with different versions would desync.
/// </summary>
public static class BattleVersion
{
    /// <summary>Scripts and script folders that only affect visuals and audio. Players may have different versions of them.</summary>
    private static readonly string[] s_unseen = ["Launcher", "Sounds", "Wander", "UI"];

    /// <summary>
    /// Path of the text asset with the hash of the baked maps. The hash isn't part of the program, because maps can change without a new
    /// build.
    /// </summary>
    public const string Maps = "Version/Maps";

    // A hash of the program's sources, which the build adds to the assembly's metadata.
    private static readonly byte[] s_sources = Encoding.ASCII.GetBytes(
        typeof(BattleVersion).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(a => a.Key == "Sources").Value!);

    /// <summary>The version of this client. Never 0, because replays use 0 for an unknown version.</summary>
    public static int Current
    {
        get
        {
            using IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
            hash.AppendData(s_sources);
            hash.AppendData(Resources.Load<TextAsset>(Maps)?.Bytes ?? []);
            if (EngineSystem.Instance is { } system)
            {
                // Leaves out files such as Rules.old.lua: because of the extra dot, no script can require them.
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

    /// <summary>
    /// Returns whether a script doesn't affect the simulation. Players can have different versions of such a script and still play together.
    /// </summary>
    public static bool IsUnseen(string module) => s_unseen.Contains(module.Split('.')[0]) || $"/{module.Replace('.', '/')}".Contains(EngineConfig.DevelopFolder);
}
