/*
 * Checks ReadOnlyArray, a view that shares its array and compares by array identity, and
 * NullableValue, which tells whether a type has a null.
 */
namespace Halvane.Tests.Containers;

public sealed class ReadOnlyArrayTests
{
    [Fact]
    public void Shows_its_array_and_is_equal_by_it()
    {
        int[] items = [1, 2, 3];
        var view = new ReadOnlyArray<int>(items);
        // The change shows through the view, which holds no copy; ToArray does make one.
        items[0] = 9;
        var seen = new List<int>();
        foreach (var item in view) seen.Add(item);
        Assert.Equal([9, 2, 3], seen);
        Assert.True(view == new ReadOnlyArray<int>(items));
        // Same numbers, other array: not equal.
        Assert.False(view == new ReadOnlyArray<int>([9, 2, 3]));
        Assert.NotSame(items, view.ToArray());

        ReadOnlyArray<int> none = default;
        // A view of null equals the default one, and both act as empty.
        Assert.True(none == new ReadOnlyArray<int>(null));
        Assert.Empty(none);
        Assert.Same(Array.Empty<int>(), none.ToArray());
        Assert.Throws<IndexOutOfRangeException>(() => none[0]);
    }

    [Fact]
    public void Knows_which_types_have_a_null() =>
        Assert.Equal([true, true, false], [NullableValue<string>.Exists, NullableValue<int?>.Exists, NullableValue<int>.Exists]);
}
