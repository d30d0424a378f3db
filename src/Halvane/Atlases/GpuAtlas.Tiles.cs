using System.Runtime.InteropServices;

namespace Halvane;

// Tiles lie in shelves as high as they are, one above the other on a page.
public abstract partial class GpuAtlas<TEntry>
{
    static readonly List<long> removeScratchKeys = [];

    readonly List<Page> pages = [];
    readonly List<Shelf> shelves = [];
    /// <summary>By size class: who may lose its tile, and tiles that nobody has.</summary>
    readonly EvictionOrder[] evictable;
    readonly List<TileSlot>[] freeTiles;
    /// <summary>Tiles that what is on the screen may still show.</summary>
    readonly List<DeferredTileRetirement> deferredTileRetirements = [];
    bool reclaimPending, allocatedThisFrame;

    protected readonly record struct TileSlot(int PageIndex, int EncodedTile);

    sealed class Page
    {
        /// <summary>Tiles in use, those waiting to be freed included.</summary>
        public int entryCount;
        /// <summary>Those of them that somebody holds.</summary>
        public int liveCount;
        public int usedHeight;
    }

    struct Shelf
    {
        public int PageIndex, y, height, nextX;
    }

    readonly record struct DeferredTileRetirement(TileSlot slot, bool live);

    protected int SizeClassIndex(int tileSize) => Math.Max(0, Array.IndexOf(tileSizes, tileSize));
    protected static int GetSizeClassFromEncoded(int encodedTile) => encodedTile / ClassStride;
    public int TileSizeFromEncoded(int encodedTile) => tileSizes[GetSizeClassFromEncoded(encodedTile)];

    /// <summary>The lower left texel of a tile on its page, gutter included.</summary>
    public void DecodeTileXY(int encodedTile, int tileSize, out int x, out int y)
    {
        var (row, column) = Math.DivRem(encodedTile % ClassStride, colSlots);
        (x, y) = (tileSize * column, gridUnit * row);
    }

    /// <summary>
    /// Finds a place for a tile, cheapest first: a free one, room on a shelf, the place of the entry that was let go longest ago, a new page.
    /// Only after <see cref="InsertEntry"/> does it count as taken.
    /// </summary>
    protected TileSlot AllocateTile(int tileSize)
    {
        allocatedThisFrame = true;
        var sizeClass = SizeClassIndex(tileSize);
        var free = freeTiles[sizeClass];
        if (free.Count > 0)
        {
            var slot = free[^1];
            free.RemoveAt(free.Count - 1);
            return slot;
        }
        foreach (ref var shelf in CollectionsMarshal.AsSpan(shelves))
        {
            if (shelf.height != tileSize || shelf.nextX + tileSize > PageResolution) continue;
            var column = shelf.nextX / tileSize;
            shelf.nextX += tileSize;
            return new(shelf.PageIndex, sizeClass * ClassStride + colSlots * (shelf.y / gridUnit) + column);
        }
        if (TryOpenShelf(sizeClass, tileSize, out var opened)) return opened;
        if (evictable[sizeClass].TryTakeOldest(out var key))
        {
            var victim = Drop(key);
            return new(victim.PageIndex, victim.EncodedTile);
        }
        RecycleDeadPages();
        if (TryOpenShelf(sizeClass, tileSize, out opened)) return opened;
        pages.Add(new Page());
        TryOpenShelf(sizeClass, tileSize, out opened);
        return opened;
    }

    bool TryOpenShelf(int sizeClass, int tileSize, out TileSlot slot)
    {
        slot = default;
        var index = 0;
        while (index < pages.Count && pages[index].usedHeight + tileSize > PageResolution) index++;
        if (index == pages.Count) return false;
        var y = pages[index].usedHeight;
        pages[index].usedHeight += tileSize;
        shelves.Add(new Shelf { PageIndex = index, y = y, height = tileSize, nextX = tileSize });
        slot = new(index, sizeClass * ClassStride + colSlots * (y / gridUnit));
        return true;
    }

    /// <summary>
    /// Gives an entry a tile of another size. The old one is kept until the frame is committed; the caller fills the new one and stores the entry.
    /// </summary>
    protected void RelocateEntry(long key, int targetTileSize, ref TEntry entry)
    {
        evictable[GetSizeClassFromEncoded(entry.EncodedTile)].Remove(key);
        // Or the search for room could recycle the page that the entry is leaving.
        pages[entry.PageIndex].liveCount++;
        var slot = AllocateTile(targetTileSize);
        pages[entry.PageIndex].liveCount--;
        deferredTileRetirements.Add(new(new(entry.PageIndex, entry.EncodedTile), entry.RefCount > 0));
        pages[slot.PageIndex].entryCount++;
        if (entry.RefCount > 0) pages[slot.PageIndex].liveCount++;
        (entry.PageIndex, entry.EncodedTile) = (slot.PageIndex, slot.EncodedTile);
    }

    /// <summary>Removes entries, and says how many. A tile that somebody still holds is free after the next commit.</summary>
    public int RemoveWhere(Predicate<TEntry> match)
    {
        OnRemoveSweep(match);
        CollectKeys(match);
        foreach (var key in removeScratchKeys)
        {
            entries.TryGetValue(key, out var entry);
            var slot = new TileSlot(entry.PageIndex, entry.EncodedTile);
            // The batch's own reference ends with the entry.
            var references = batchProtected.Remove(key) ? entry.RefCount - 1 : entry.RefCount;
            entries.Remove(key);
            DropPending(key);
            OnEntryDropped(entry);
            evictable[GetSizeClassFromEncoded(slot.EncodedTile)].Remove(key);
            if (references > 0) deferredTileRetirements.Add(new(slot, live: true));
            else FreeTile(slot, wasLive: entry.RefCount > 0);
        }
        CleanupEmptyPages();
        reclaimPending = true;
        return removeScratchKeys.Count;
    }

    /// <summary>Nothing on the screen shows these tiles any more.</summary>
    void CommitDeferredTileRetirements()
    {
        if (deferredTileRetirements.Count == 0) return;
        foreach (var retirement in deferredTileRetirements) FreeTile(retirement.slot, retirement.live);
        deferredTileRetirements.Clear();
        CleanupEmptyPages();
    }

    /// <summary>Empties pages on which nobody holds anything.</summary>
    void RecycleDeadPages()
    {
        if (deferredTileRetirements.Count > 0 || !pages.Exists(static page => page is { entryCount: > 0, liveCount: 0 })) return;
        CollectKeys(entry => entry.RefCount == 0 && pages[entry.PageIndex].liveCount == 0);
        foreach (var key in removeScratchKeys)
        {
            var entry = Drop(key);
            evictable[GetSizeClassFromEncoded(entry.EncodedTile)].Remove(key);
        }
        CleanupEmptyPages();
    }

    void CleanupEmptyPages()
    {
        for (var i = 0; i < pages.Count; i++)
            if (pages[i] is { entryCount: 0, usedHeight: > 0 }) CleanupPage(i);
    }

    /// <summary>An empty page takes shelves of any height again.</summary>
    void CleanupPage(int page)
    {
        shelves.RemoveAll(shelf => shelf.PageIndex == page);
        foreach (var free in freeTiles) free.RemoveAll(slot => slot.PageIndex == page);
        pages[page].usedHeight = 0;
    }

    void ResetIndexState()
    {
        entries.Clear();
        foreach (var order in evictable) order.Clear();
        foreach (var free in freeTiles) free.Clear();
        pages.Clear();
        shelves.Clear();
    }

    void FreeTile(TileSlot slot, bool wasLive)
    {
        pages[slot.PageIndex].entryCount--;
        if (wasLive) pages[slot.PageIndex].liveCount--;
        if (slot.EncodedTile >= 0) freeTiles[GetSizeClassFromEncoded(slot.EncodedTile)].Add(slot);
    }

    /// <summary>Takes an entry that nobody holds out of the books.</summary>
    TEntry Drop(long key)
    {
        entries.TryGetValue(key, out var entry);
        entries.Remove(key);
        DropPending(key);
        OnEntryDropped(entry);
        pages[entry.PageIndex].entryCount--;
        return entry;
    }

    void CollectKeys(Predicate<TEntry> match)
    {
        removeScratchKeys.Clear();
        foreach (var (key, entry) in entries)
            if (match(entry)) removeScratchKeys.Add(key);
    }

    static void RemoveUnordered<T>(List<T> list, int index)
    {
        list[index] = list[^1];
        list.RemoveAt(list.Count - 1);
    }
}
