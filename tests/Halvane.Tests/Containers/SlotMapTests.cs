/*
 * Checks SlotMap, which hands out lasting handles for entries packed into a dense index range. A
 * random run of adds and removals is mirrored in the list `places`, where position i holds the
 * handle that the map should have at i. Check then compares the two and tries each dead handle;
 * clearing and disposing must not bring any of these back.
 */
namespace Halvane.Tests.Containers;

public sealed class SlotMapTests
{
    [Fact]
    public void Handles_keep_naming_their_entry_while_others_move()
    {
        using var map = new SlotMap();
        var random = new Random(1);
        // The default handle starts among the dead ones, as it must never name an entry.
        List<SlotHandle> places = [], gone = [default];
        for (var step = 0; step < 3000; step++)
        {
            // Three adds to two removals on average, so the map grows while entries keep moving.
            if (random.Next(5) < 3)
            {
                places.Add(map.Add());
                continue;
            }
            if (places.Count == 0) continue;
            var handle = places[random.Next(places.Count)];
            Assert.True(map.Remove(handle, out var removed, out var movedFrom));
            Assert.Equal(handle, places[removed]);
            // The last entry fills the gap: with A, B, C, removing A gives removed 0 and movedFrom
            // 2, so C goes to place 0. A negative movedFrom means that nothing moved, as when the
            // last entry itself goes.
            if (movedFrom >= 0) places[removed] = places[movedFrom];
            places.RemoveAt(places.Count - 1);
            gone.Add(handle);
        }
        Check(map, places, gone);

        map.Clear();
        Check(map, [], [.. places, .. gone]);
        map.Dispose();
        // The map can be used again after Dispose, and the new handle must differ from all those
        // given out before.
        Check(map, [map.Add()], [.. places, .. gone]);
    }

    static void Check(SlotMap map, List<SlotHandle> places, List<SlotHandle> gone)
    {
        Assert.Equal(places.Count, map.Count);
        for (var i = 0; i < places.Count; i++)
        {
            Assert.Equal(places[i], map.HandleAt(i));
            Assert.True(map.TryGetIndex(places[i], out var index));
            Assert.Equal(i, index);
        }
        foreach (var handle in gone)
        {
            Assert.False(map.Contains(handle));
            // A dead handle is refused without an exception, and both indexes come back as -1.
            Assert.False(map.Remove(handle, out var removed, out var movedFrom));
            Assert.Equal((-1, -1), (removed, movedFrom));
        }
        Assert.Throws<ArgumentOutOfRangeException>("index", () => map.HandleAt(places.Count));
    }
}
