/*
 * Reacts to low memory by sweeping the live atlases of an entry type. Compact lists the held
 * entries, places them in a fresh index, copies their texels from the old texture to a new one and
 * then swaps the storage; a failure on the way puts the old texture back before recovery runs.
 * TryShrinkAtlas comes after it and judges by the pages that are left.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

// Ways back to a smaller texture, taken in frames that ask for no new tiles.
public abstract partial class GpuAtlas<TEntry>
{
    /// <summary>
    /// Shared by the atlases of one entry type and refilled by each compaction, so two of them must
    /// not overlap.
    /// </summary>
    static readonly List<CompactRecord> compactList = [];

    static GpuAtlas() => GpuAtlasShared.LowMemory += static () =>
    {
        // Counting down keeps the remaining indices valid if a sweep takes its own atlas out of
        // the list.
        for (var i = liveInstances.Count - 1; i >= 0; i--) liveInstances[i].SweepOnLowMemory();
    };

    record struct CompactRecord(long key, TEntry entry, TileSlot newSlot);

    void SweepOnLowMemory()
    {
        RecycleDeadPages();
        Compact();
        TryShrinkAtlas();
    }

    /// <summary>Packs the tiles that somebody holds afresh, and copies their texels, if that saves a page.</summary>
    void Compact()
    {
        if (config.PixelTiles || atlasTexture is null || PageCount < 2 || !IsSettled || !CompactionSavesPages()) return;
        compactList.Clear();
        foreach (var (key, entry) in entries)
        {
            // Entries that nobody holds get no new place: they are reported as dropped here and
            // leave with the index reset below.
            if (entry.RefCount > 0) compactList.Add(new(key, entry, default));
            else OnEntryDropped(entry);
        }
        var (oldTexture, oldTarget) = (atlasTexture, gpuUploadTarget);
        try
        {
            ResetIndexState();
            PlaceAnew();
            (atlasTexture, gpuUploadTarget) = (null, null);
            atlasTexture = CreateAtlasTexture(PageCount);
            BlitCompactedTiles(oldTexture, atlasTexture);
        }
        catch (Exception failure)
        {
            Abandon();
            RecoverAfterFailedMutation(failure);
            return;
        }
        if (!OnCompactionRelocated())
        {
            Abandon();
            RecoverAfterFailedMutation();
            return;
        }
        // The old pair returns to the fields first, so that ReplaceStorage finds the old texture
        // as the current one.
        var replacement = atlasTexture;
        (atlasTexture, gpuUploadTarget) = (oldTexture, oldTarget);
        ReplaceStorage(replacement);
        PublishCommittedTexture();
        InvokeSafely(AnyAtlasCompacted, compacted => compacted(this), nameof(AnyAtlasCompacted));

        void Abandon()
        {
            // If placing failed, the field still has the old texture, which must not be retired.
            if (atlasTexture != oldTexture) RetireTexture(atlasTexture, null);
            (atlasTexture, gpuUploadTarget) = (oldTexture, oldTarget);
            // The records still have the old places, which takes back what PlaceAnew reported.
            foreach (var record in compactList) OnTilePlaced(record.key, record.entry);
        }
    }

    /// <summary>
    /// Compares the held area, rounded up to whole pages, with the page count. With pages of 1024,
    /// 20 tiles of 256 fill 1.25 pages and so need 2: that saves one of 3 pages, but none of 2.
    /// With nothing held the answer is false.
    /// </summary>
    bool CompactionSavesPages()
    {
        var area = 0L;
        foreach (var (_, entry) in entries)
            if (entry.RefCount > 0) area += (long)TileSizeFromEncoded(entry.EncodedTile) * TileSizeFromEncoded(entry.EncodedTile);
        var pageArea = (long)PageResolution * PageResolution;
        return area > 0 && (area + pageArea - 1) / pageArea < PageCount;
    }

    void PlaceAnew()
    {
        // By reference, because the new slot has to reach the list, where the blit reads it.
        foreach (ref var record in CollectionsMarshal.AsSpan(compactList))
        {
            record.newSlot = AllocateTile(TileSizeFromEncoded(record.entry.EncodedTile));
            var entry = record.entry;
            (entry.PageIndex, entry.EncodedTile) = (record.newSlot.PageIndex, record.newSlot.EncodedTile);
            InsertEntry(record.key, entry);
            // Each listed entry is held, so each counts as live on its new page.
            pages[entry.PageIndex].liveCount++;
            OnTilePlaced(record.key, entry);
        }
    }

    /// <summary>One draw for all tiles that go from one page to another.</summary>
    void BlitCompactedTiles(RenderTarget source, RenderTarget destination)
    {
        using var blit = new AtlasBlit(source);
        foreach (var group in compactList.GroupBy(static record => (record.newSlot.PageIndex, record.entry.PageIndex)))
        {
            foreach (var record in group)
            {
                var tileSize = TileSizeFromEncoded(record.entry.EncodedTile);
                blit.Add(Place(record.entry.EncodedTile), Place(record.newSlot.EncodedTile), tileSize * InversePageSize);
            }
            // Item2 is the old page and Item1 the new one; both parts would be called PageIndex,
            // so the tuple names neither.
            blit.Copy(group.Key.Item2, destination, group.Key.Item1);
        }
        blit.Run();

        Vector2 Place(int encodedTile)
        {
            DecodeTileXY(encodedTile, TileSizeFromEncoded(encodedTile), out var x, out var y);
            return new Vector2(x, y) * InversePageSize;
        }
    }

    /// <summary>Drops empty pages at the end, and half of the texture when it isn't needed.</summary>
    void TryShrinkAtlas()
    {
        // Only pages at the end may go, since entries refer to pages by index.
        if (!IsSettled || HasConsumerPendingWork || pendingTiles.Count > 0) return;
        while (pages.Count > 0 && pages[^1] is { entryCount: 0, usedHeight: 0 }) pages.RemoveAt(pages.Count - 1);
        // Of 8 layers, 4 pages or fewer let the texture shrink and 5 don't. A single layer goes
        // only when no page is left.
        if (atlasTexture is null || PageCount > atlasTexture.Layers / 2) return;
        try
        {
            if (PageCount > 0)
            {
                ReallocateStorage(PageCount);
                PublishCommittedTexture();
                return;
            }
            // What is on the screen stays until the next commit.
            publicationRequiresPresentationCommit = atlasTexture == publishedAtlasTexture;
            ReplaceStorage(null);
            // A texture that isn't the published one is on no screen, so the empty state can be
            // published at once.
            if (!publicationRequiresPresentationCommit) Publish(null);
        }
        catch (Exception e)
        {
            logZone.MeowError($"[{Label}] The atlas keeps its texture: {e.Message}");
        }
    }
}
