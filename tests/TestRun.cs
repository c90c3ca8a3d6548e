using System;
using System.IO;
using System.Runtime.CompilerServices;
using System.Threading;
using Xunit;
using Xunit.Sdk;
using Xunit.v3;
using Zorva.Engine;

// There is one engine at a time, and the client's state is static: tests never run side by side.
[assembly: Parallelization(Mode = ParallelMode.None)]
[assembly: TestCollectionOrderer(typeof(Zorva.Tests.AnyOrder))]
[assembly: TestMethodOrderer(typeof(Zorva.Tests.AnyOrder))]

namespace Zorva.Tests;

internal static class TestRun
{
    /// <summary>Keeps the errors that tests cause from the console.</summary>
    [ModuleInitializer]
    internal static void Begin()
    {
        EngineLog.Output = TextWriter.Null;
        // Shown with a test that failed.
        RelayRun.LastOutput = static text => TestContext.Current.TestOutputHelper?.WriteLine(text);
    }

    /// <summary>Runs frames until something has happened that other threads take part in.</summary>
    public static void StepUntil(this EngineLoop loop, Func<bool> condition, float delta = 1 / 30f) => Patience.Until(condition, () =>
    {
        loop.Step(delta);
        Thread.Sleep(1);
    });
}
