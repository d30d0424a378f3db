using Xunit.Sdk;
using Xunit.v3;
using Zarnock.Engine;

// The loop, the main thread and the scenes belong to the whole process.
[assembly: Parallelization(Mode = ParallelMode.None)]
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]
[assembly: TestClassOrderer(typeof(Zarnock.Testing.TestOrder))]
[assembly: TestMethodOrderer(typeof(Zarnock.Testing.TestOrder))]
[assembly: TestCaseOrderer(typeof(Zarnock.Testing.TestOrder))]

namespace Zarnock.Testing;

/// <summary>
/// The same mixed order on every machine, also among a few tests that are run by themselves; the runner's own depends on the folder. Nothing may depend on
/// what ran before: <c>--seed 7</c> tries another order.
/// </summary>
sealed class TestOrder : ITestClassOrderer, ITestMethodOrderer, ITestCaseOrderer
{
    public IReadOnlyCollection<T?> OrderTestClasses<T>(IReadOnlyCollection<T?> testClasses) where T : notnull, ITestClass =>
        Mix(testClasses, static item => item?.TestClassName);

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> testMethods) where T : notnull, ITestMethod =>
        Mix(testMethods, static item => item?.MethodName);

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> testCases) where T : notnull, ITestCase =>
        Mix(testCases, static item => item.TestCaseDisplayName);

    static T[] Mix<T>(IEnumerable<T> items, Func<T, string?> getName) =>
        [.. items.OrderBy(item => BitConverter.ToUInt64(Sha256.Of($"{Randomizer.Seed} {getName(item)}")))];
}
