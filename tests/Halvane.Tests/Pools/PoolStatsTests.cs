/*
 * Checks the debug records of pooled arrays and a maximum kept across threads.
 */
#define HALVANE_POOL_DEBUG
namespace Halvane.Tests.Pools;

public sealed class PoolStatsTests
{
    [Fact]
    public void Finds_an_array_that_is_given_back_twice()
    {
        var array = new int[4];
        PoolStats.Returned(array);
        PoolStats.Rented(array);
        PoolStats.Returned(array);
        Assert.Throws<InvalidOperationException>(() => PoolStats.Returned(array));
    }

    [Fact]
    public void Keeps_the_largest_whoever_asks()
    {
        var largest = 0;
        // 7919 shares no factor with 10,000, so each remainder turns up once and 9,999 has a
        // single chance to win.
        Parallel.For(0, 10_000, i => PoolStats.TrackLargest(ref largest, i * 7919 % 10_000));
        Assert.Equal(9_999, largest);
    }
}
