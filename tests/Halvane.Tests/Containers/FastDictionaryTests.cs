/*
 * Checks FastIntDictionary and FastLongDictionary, hash maps that accept any key except -1. The
 * main test plays random edits on both and on an ordinary Dictionary, compares them after each
 * step and then compares the full contents; the others cover the key limits, editing through a
 * reference, and clearing.
 */
namespace Halvane.Tests.Containers;

public sealed class FastDictionaryTests
{
    // Few distinct keys in small tables: long chains that wrap around the end.
    [Theory]
    [InlineData(0, 10)]
    [InlineData(0, 200)]
    [InlineData(16, 40)]
    public void Behaves_like_a_dictionary(int capacity, int range)
    {
        // Seeded with the range, so a failure comes back in the same way on the next run.
        var random = new Random(range);
        var ints = new FastIntDictionary<string>(capacity);
        var longs = new FastLongDictionary<string>(capacity);
        var expected = new Dictionary<int, string>();
        for (var step = 0; step < 20_000; step++)
        {
            // Keys are 7 apart and start below zero: a range of 10 gives -10, -3, 4 and so on up
            // to 53.
            var key = random.Next(range) * 7 - range;
            // Dictionary would accept this key, whereas the maps throw when it is written.
            if (key == -1) continue;
            var value = step.ToString();
            switch (random.Next(5))
            {
                case 0:
                    ints[key] = longs[key] = expected[key] = value;
                    break;
                case 1:
                    var added = expected.TryAdd(key, value);
                    Assert.Equal((added, added), (ints.TryAdd(key, value), longs.TryAdd(key, value)));
                    break;
                // Three of five steps remove, so entries keep leaving the middle of chains, and
                // the key looked up afterwards must still be found or missing just as in the
                // Dictionary.
                default:
                    var removed = expected.Remove(key);
                    Assert.Equal((removed, removed), (ints.Remove(key), longs.Remove(key)));
                    break;
            }
            var found = expected.GetValueOrDefault(key);
            Assert.Equal((found, found), (ints.TryGetValue(key, out var a) ? a : null, longs.TryGetValue(key, out var b) ? b : null));
        }
        Assert.Equal(expected.Count, ints.Count);
        // Walking the maps shows that they hold nothing unexpected; the loop over expected.Keys
        // covers the other direction.
        foreach (var (key, value) in ints) Assert.Equal(expected[key], value);
        foreach (var (key, value) in longs) Assert.Equal(expected[(int)key], value);
        foreach (var key in expected.Keys) Assert.True(ints.ContainsKey(key) && longs.ContainsKey(key));
    }

    [Fact]
    public void Holds_every_key_but_minus_one()
    {
        var map = new FastIntDictionary<int> { [int.MaxValue] = 1, [int.MinValue] = 2 };
        Assert.Equal([1, 2], [map[int.MaxValue], map[int.MinValue]]);
        // Asking for -1 or removing it is harmless and gives false; storing it is what throws.
        Assert.False(map.ContainsKey(-1));
        Assert.False(map.Remove(-1));
        Assert.Throws<ArgumentException>("key", () => map[-1] = 3);
        Assert.Throws<KeyNotFoundException>(() => map[5]);
    }

    [Fact]
    public void Changes_a_value_in_place_and_clears()
    {
        var map = new FastLongDictionary<(int A, int B)>();
        map[4] = (1, 2);
        // The call returns a reference into the map, so setting B changes the stored tuple from
        // (1, 2) to (1, 3) without a second write.
        map.TryGetValueRef(4, out var found).B = 3;
        Assert.True(found);
        Assert.Equal((1, 3), map[4]);
        // With the key absent only the flag is read; the returned reference is left alone.
        map.TryGetValueRef(5, out found);
        Assert.False(found);

        map.ClearFast();
        Assert.False(map.ContainsKey(4));
        // The map has to take the same key again after ClearFast, before Clear empties it once
        // more.
        map[4] = (7, 7);
        map.Clear();
        Assert.Equal(0, map.Count);
        Assert.False(map.GetEnumerator().MoveNext());
    }
}
