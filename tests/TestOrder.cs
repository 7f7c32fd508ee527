/*
 * Registers one orderer for collections, methods and cases alike; all three sort by name through
 * Order and then shuffle if a seed is given.
 */
using Tests;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer(typeof(TestOrder))]
[assembly: TestMethodOrderer(typeof(TestOrder))]
[assembly: TestCaseOrderer(typeof(TestOrder))]

namespace Tests;

/// <summary>
/// Runs tests in the order of their names, or in a random order by the seed in the variable SHUFFLE.
/// </summary>
sealed class TestOrder : ITestCollectionOrderer, ITestMethodOrderer, ITestCaseOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> collections)
        where T : ITestCollection =>
        Order(collections, static collection => collection.TestCollectionDisplayName);

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> methods)
        where T : notnull, ITestMethod =>
        Order(methods, static method => method?.MethodName ?? "");

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> cases) where T : notnull, ITestCase =>
        Order(cases, static one => one.TestCaseDisplayName);

    static T[] Order<T>(IEnumerable<T> tests, Func<T, string> name)
    {
        // Sorting comes first even for a shuffle, so that a seed gives the same order again
        // however the tests arrive. Ordinal comparison keeps it independent of the culture.
        var ordered = tests.OrderBy(name, StringComparer.Ordinal).ToArray();
        // Without a valid number in the variable the order by name remains.
        if (int.TryParse(Environment.GetEnvironmentVariable("SHUFFLE"), out int seed))
            new Random(seed).Shuffle(ordered);
        return ordered;
    }
}
