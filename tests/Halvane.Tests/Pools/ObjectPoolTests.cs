namespace Halvane.Tests.Pools;

public sealed class ObjectPoolTests
{
    readonly List<string> m_log = [];
    int m_made;

    HVObjectPool<string> Pool(bool keepsActive)
    {
        var pool = new HVObjectPool<string>(() => $"{++m_made}", 0, keepsActive);
        pool.Created += element => m_log.Add($"made {element}");
        pool.Got += element => m_log.Add($"got {element}");
        pool.CreatedOrGot += element => m_log.Add($"out {element}");
        pool.Released += element => m_log.Add($"back {element}");
        pool.Removed += element => m_log.Add($"gone {element}");
        return pool;
    }

    [Fact]
    public void Uses_objects_again()
    {
        var pool = Pool(false);
        var first = pool.Get();
        pool.Release(first);
        pool.Release(first);
        Assert.Same(first, pool.Get());
        Assert.False(pool.Remove(first));
        pool.Release(first);
        Assert.True(pool.Remove(first));
        Assert.Equal(["made 1", "out 1", "back 1", "back 1", "got 1", "out 1", "back 1", "gone 1"], m_log);
        Assert.Equal((0, 0, 0), (pool.CountAll, pool.CountActive, pool.CountInactive));
    }

    [Fact]
    public void Takes_back_all_that_are_out_even_after_a_listener_failed()
    {
        var pool = Pool(true);
        var (a, _) = (pool.Get(), pool.Get());
        Action<string> thrower = _ => throw new FormatException();
        pool.Released += thrower;
        Assert.Throws<FormatException>(pool.ReleaseAll);
        pool.Released -= thrower;
        Assert.Equal(2, pool.activeSet!.Count);

        pool.Release(a);
        Assert.Equal(["2"], pool.activeSet);
        pool.ReleaseAll();
        Assert.Empty(pool.activeSet);
        Assert.Equal(2, pool.CountInactive);

        using var log = new LogCatcher();
        Pool(false).ReleaseAll();
        Assert.Single(log.Entries);
    }

    [Fact]
    public void Is_walked_waiting_objects_first()
    {
        var pool = Pool(true);
        var (a, b, c) = (pool.Get(), pool.Get(), pool.Get());
        pool.Release([a, b]);
        Assert.Equal([a, b, c], pool);

        var walk = pool.GetEnumerator();
        walk.Dispose();
        Assert.True(walk.MoveNext());
        pool.Release(c);
        Assert.Throws<InvalidOperationException>(() => walk.MoveNext());
        Assert.False(walk.MoveNext());
        walk = pool.GetEnumerator();
        Assert.True(walk.MoveNext());
        pool.Remove(b);
        Assert.Throws<InvalidOperationException>(() => walk.MoveNext());
        pool.Release(pool.Get());

        m_log.Clear();
        pool.Get();
        pool.Clear();
        Assert.Equal(2, m_log.Count(entry => entry.StartsWith("gone")));
        Assert.Equal((0, 0), (pool.CountAll, pool.Count()));
    }
}
