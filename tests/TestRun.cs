using System;
using System.IO;
using System.Linq;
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
    [ModuleInitializer]
    internal static void Begin()
    {
        // Hide the log, because many tests cause errors on purpose.
        EngineLog.Output = TextWriter.Null;
        // Add the relay's last output to the report of a failed test.
        RelayRun.LastOutput = static text => TestContext.Current.TestOutputHelper?.WriteLine(text);
        VirtualDisplay.Needs = static program => Assert.SkipUnless(IsInstalled(program), $"This test needs the program \"{program}\". To install everything that the tests need, run ./test once.");
    }

    private static bool IsInstalled(string program) => Environment.GetEnvironmentVariable("PATH")!.Split(':').Any(folder => File.Exists($"{folder}/{program}"));

    /// <summary>Runs the engine until other threads or programs have met the condition.</summary>
    public static void StepUntil(this EngineLoop loop, Func<bool> condition, float delta = 1 / 30f, [CallerArgumentExpression(nameof(condition))] string expected = "") =>
        Patience.Until(condition, () =>
        {
            loop.Step(delta);
            Thread.Sleep(1);
        }, expected: expected);
}
