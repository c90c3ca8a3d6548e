using System;
using System.Globalization;
using System.IO;
using System.Runtime.CompilerServices;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Makes tests and benchmarks independent of the machine: of its language, and of the files of a player who uses it.</summary>
internal static class Isolation
{
    [ModuleInitializer]
    internal static void Begin()
    {
        // The game does the same.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        string folder = Directory.CreateTempSubdirectory("zorva-tests-").FullName;
        Folders.PersistentData = folder + "/data";
        Folders.TemporaryCache = folder + "/cache";
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
    }
}
