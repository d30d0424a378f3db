namespace Halvane.Tests.Pools;

public sealed class ArrayPoolTests
{
    // Every test has element types of its own, so that nobody else fills or empties its pool.
    record struct Sized(int Value);
    record struct Named(string? Value);
    record struct Order(int Value);
    record struct Idle(int Value);
    record struct Orphan(int Value);
    record struct Strange(int Value);
    record struct Cleared(int Value);

    [Theory]
    [InlineData(0, 4)]
    [InlineData(1, 4)]
    [InlineData(4, 4)]
    [InlineData(5, 8)]
    [InlineData(16, 16)]
    [InlineData(17, 32)]
    [InlineData(32769, 65536)]
    [InlineData(65536, 65536)]
    [InlineData(65537, 65537)]
    public void Rounds_lengths_up_to_the_sizes_it_keeps(int asked, int given)
    {
        var array = ArrayPool<Sized>.Rent(asked);
        Assert.Equal(given, array.Length);

        ArrayPool<Sized>.Return(array);
        Assert.Equal(given <= 65536, ReferenceEquals(array, ArrayPool<Sized>.Rent(asked)));
    }

    [Fact]
    public void Refuses_a_negative_length()
    {
        var error = Assert.Throws<ArgumentOutOfRangeException>(() => ArrayPool<int>.Rent(-1));
        Assert.Equal(("minimumLength", -1), (error.ParamName, error.ActualValue));
    }

    [Fact]
    public void Ignores_what_it_cannot_keep()
    {
        ArrayPool<Strange>.Return(null);
        foreach (var length in (int[])[0, 3, 5, 100, 65537, 131072])
        {
            var array = new Strange[length];
            ArrayPool<Strange>.Return(array);
            Assert.NotSame(array, ArrayPool<Strange>.Rent(length));
        }
    }

    [Fact]
    public void Hands_out_the_threads_own_array_first_then_the_newest_shared_one()
    {
        Order[] own = new Order[8], older = new Order[8], newer = new Order[8];
        foreach (var array in (Order[][])[own, older, newer]) ArrayPool<Order>.Return(array);

        Assert.Same(newer, OnAnotherThread(() => ArrayPool<Order>.Rent(8)));
        Assert.Same(own, ArrayPool<Order>.Rent(5));
        Assert.Same(older, ArrayPool<Order>.Rent(8));
        AssertNew(ArrayPool<Order>.Rent(8), own, older, newer);
    }

    [Fact]
    public void Keeps_no_references_alive_but_leaves_plain_values()
    {
        Named[] own = [new("a"), new("b"), new("c"), new("d")], shared = [.. own];
        ArrayPool<Named>.Return(own);
        ArrayPool<Named>.Return(shared);
        Assert.All([.. own, .. shared], item => Assert.Null(item.Value));

        var numbers = ArrayPool<double>.Rent(4);
        numbers[3] = 7;
        ArrayPool<double>.Return(numbers);
        Assert.Equal(7, ArrayPool<double>.Rent(4)[3]);
    }

    [Fact]
    public void Clear_lets_go_of_everything()
    {
        Cleared[] own = new Cleared[4], shared = new Cleared[4];
        ArrayPool<Cleared>.Return(own);
        ArrayPool<Cleared>.Return(shared);
        ArrayPool<Cleared>.Clear();

        AssertNew(ArrayPool<Cleared>.Rent(4), own, shared);
        var later = new Cleared[4];
        ArrayPool<Cleared>.Return(later);
        Assert.Same(later, ArrayPool<Cleared>.Rent(4));
    }

    static void AssertNew<T>(T[] rented, params T[][] known) => Assert.All(known, array => Assert.NotSame(array, rented));

    static T OnAnotherThread<T>(Func<T> call)
    {
        T result = default!;
        var thread = new Thread(() => result = call());
        thread.Start();
        thread.Join();
        return result;
    }
}
