using System;
using System.IO;
using System.Runtime.CompilerServices;
using System.Threading;
using Xunit;
using Xunit.Sdk;
using Xunit.v3;
using Zorva.Engine;

// Tests in the same process can't run in parallel, because they share the engine and the client's static state.
[assembly: Parallelization(Mode = ParallelMode.None)]
[assembly: TestCollectionOrderer(typeof(Zorva.Tests.RandomOrder))]
[assembly: TestMethodOrderer(typeof(Zorva.Tests.RandomOrder))]

namespace Zorva.Tests;

internal static class TestRun
{
    /// <summary>Hides the errors that tests cause on purpose.</summary>
    [ModuleInitializer]
    internal static void Begin()
    {
        EngineLog.Output = TextWriter.Null;
        // Shows the relay's output with a failed test.
        RelayRun.LastOutput = static text => TestContext.Current.TestOutputHelper?.WriteLine(text);
    }

    /// <summary>Runs the engine until a condition is met that depends on other threads or programs.</summary>
    public static void StepUntil(this EngineLoop loop, Func<bool> condition, float delta = 1 / 30f) => Patience.Until(condition, () =>
    {
        loop.Step(delta);
        Thread.Sleep(1);
    });
}
