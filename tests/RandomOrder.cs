using System;
using System.Collections.Generic;
using System.Linq;
using Xunit.Sdk;
using Xunit.v3;

namespace Zorva.Tests;

/// <summary>
/// Shuffles the test classes and the tests in each class, to reveal tests that depend on earlier ones. Sorts them by name first, because
/// their default order depends on the project's folder. A seed therefore gives the same order on every machine.
/// </summary>
internal sealed class RandomOrder : ITestCollectionOrderer, ITestMethodOrderer
{
    public IReadOnlyCollection<TTestCollection> OrderTestCollections<TTestCollection>(IReadOnlyCollection<TTestCollection> testCollections)
        where TTestCollection : ITestCollection => Shuffle(testCollections.OrderBy(tests => tests.TestCollectionDisplayName, StringComparer.Ordinal));

    public IReadOnlyCollection<TTestMethod?> OrderTestMethods<TTestMethod>(IReadOnlyCollection<TTestMethod?> testMethods)
        where TTestMethod : notnull, ITestMethod => Shuffle(testMethods.OrderBy(test => test?.MethodName, StringComparer.Ordinal));

    private static T[] Shuffle<T>(IEnumerable<T> items)
    {
        T[] shuffled = [.. items];
        Randomizer.Current.Shuffle(shuffled);
        return shuffled;
    }
}
