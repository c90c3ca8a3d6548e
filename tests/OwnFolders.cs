using System;
using System.IO;
using System.Runtime.CompilerServices;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Gives tests and benchmarks their own folders, so that they never touch a player's files on the same machine.</summary>
internal static class OwnFolders
{
    [ModuleInitializer]
    internal static void Begin()
    {
        string folder = Directory.CreateTempSubdirectory("zorva-tests-").FullName;
        Folders.PersistentData = folder + "/data";
        Folders.TemporaryCache = folder + "/cache";
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
    }
}
