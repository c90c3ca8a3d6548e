using System.Collections.Generic;
using Xunit.Sdk;
using Xunit.v3;

namespace Zorva.Tests;

/// <summary>Shuffles the test classes and the tests in each class, to reveal tests that depend on earlier ones.</summary>
internal sealed class RandomOrder : ITestCollectionOrderer, ITestMethodOrderer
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
