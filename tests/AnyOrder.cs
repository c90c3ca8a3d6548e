using System.Collections.Generic;
using Xunit.Sdk;
using Xunit.v3;

namespace Zorva.Tests;

/// <summary>Each run has another order, within a class too, so that a test which needs another one before it shows soon.</summary>
internal sealed class AnyOrder : ITestCaseOrderer
{
    public IReadOnlyCollection<TTestCase> OrderTestCases<TTestCase>(IReadOnlyCollection<TTestCase> testCases)
        where TTestCase : notnull, ITestCase
    {
        TTestCase[] cases = [.. DefaultTestCaseOrderer.Instance.OrderTestCases(testCases)];
        Randomizer.Current.Shuffle(cases);
        return cases;
    }
}
