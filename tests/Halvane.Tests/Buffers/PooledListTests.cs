/*
 * Checks PooledList, a collection over pooled storage, in its searching, copying and enumeration.
 * The tests contrast what the count admits with what the storage still holds, since FakeClear and
 * RemoveAt can leave old values in slots behind the count.
 */
using System.Collections;

namespace Halvane.Tests.Buffers;

public sealed class PooledListTests
{
    [Fact]
    public void Finds_only_what_is_in_the_list()
    {
        PooledList<(int, int, string)> list = [(0, 0, "a"), (1, 2, "b"), (1, 2, "b")];
        // The new string is another object with the same text, so a match proves comparison by
        // value; of the two equal entries the first, index 1, is reported.
        Assert.Equal(1, list.IndexOf((1, 2, new string("b"))));
        Assert.True(list.Remove((1, 2, "b")));
        Assert.Equal(2, list.Count);
        Assert.False(list.Remove((9, 9, "b")));

        list.FakeClear();
        Assert.DoesNotContain((0, 0, "a"), list);
        Assert.Equal("a", list[0].Item3);
    }

    [Fact]
    public void Copies_its_elements_and_asks_nothing_when_empty()
    {
        var list = new PooledList<int>(4);
        // An empty list returns before it looks at the target or the index.
        list.CopyTo(null!, -1);
        list.Add(1);
        list.Add(2);
        var target = new int[4];
        list.CopyTo(target, 1);
        Assert.Equal([0, 1, 2, 0], target);
        Assert.Throws<ArgumentException>(() => list.CopyTo(target, 3));
    }

    [Fact]
    public void A_walk_keeps_to_the_storage_and_count_of_its_first_step()
    {
        PooledList<string> list = ["a", "b", "c"];
        var walk = list.GetEnumerator();
        // Storage and count are fixed by the first MoveNext, not by GetEnumerator, so "d" is still
        // included. RemoveAt(1) then shifts the storage to a, c, d and leaves the old d in slot 3,
        // which the walk reads as its fourth element. Dispose does not end it.
        list.Add("d");
        Assert.True(walk.MoveNext());
        list.RemoveAt(1);
        walk.Dispose();
        Assert.Throws<NotSupportedException>(((IEnumerator)walk).Reset);

        List<string> seen = [walk.Current];
        while (walk.MoveNext()) seen.Add(walk.Current);
        Assert.Equal(["a", "c", "d", "d"], seen);
        Assert.Equal("d", walk.Current);

        var empty = new PooledList<string>();
        var ended = empty.GetEnumerator();
        Assert.False(ended.MoveNext());
        empty.Add("late");
        Assert.False(ended.MoveNext());
        Assert.Null(ended.Current);
    }
}
