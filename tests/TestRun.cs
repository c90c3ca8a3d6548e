using System;
using System.IO;
using System.Runtime.CompilerServices;
using System.Threading;
using Xunit;
using Zorva.Engine;

// There is one engine at a time, and the client's state is static: tests never run side by side.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
[assembly: TestCaseOrderer(typeof(Zorva.Tests.AnyOrder))]

namespace Zorva.Tests;

internal static class TestRun
{
    /// <summary>Keeps the tests away from the folders of a player on the same machine, and the errors they cause from the console.</summary>
    [ModuleInitializer]
    internal static void Begin()
    {
        string folder = Directory.CreateTempSubdirectory("zorva-tests-").FullName;
        Folders.PersistentData = folder + "/data";
        Folders.TemporaryCache = folder + "/cache";
        EngineLog.Output = TextWriter.Null;
        // Shown with a test that failed.
        RelayRun.Tell = static text => TestContext.Current.TestOutputHelper?.WriteLine(text);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
    }

    /// <summary>Runs frames until something has happened that other threads take part in.</summary>
    public static void StepUntil(this EngineLoop loop, Func<bool> condition, float delta = 1 / 30f) => Patience.Until(condition, () =>
    {
        loop.Step(delta);
        Thread.Sleep(1);
    });
}
