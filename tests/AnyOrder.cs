using System.Collections.Generic;
using Xunit.Sdk;
using Xunit.v3;

namespace Zorva.Tests;

/// <summary>Each run has another order of classes and of tests within a class, so that a test which needs another one before it shows soon.</summary>
internal sealed class AnyOrder : ITestCollectionOrderer, ITestMethodOrderer
{
    public IReadOnlyCollection<TTestCollection> OrderTestCollections<TTestCollection>(IReadOnlyCollection<TTestCollection> testCollections)
        where TTestCollection : ITestCollection => Shuffle(DefaultTestCollectionOrderer.Instance.OrderTestCollections(testCollections));

    public IReadOnlyCollection<TTestMethod?> OrderTestMethods<TTestMethod>(IReadOnlyCollection<TTestMethod?> testMethods)
        where TTestMethod : notnull, ITestMethod => Shuffle(DefaultTestMethodOrderer.Instance.OrderTestMethods(testMethods));

    private static T[] Shuffle<T>(IEnumerable<T> items)
    {
        T[] shuffled = [.. items];
        Randomizer.Current.Shuffle(shuffled);
        return shuffled;
    }
}
