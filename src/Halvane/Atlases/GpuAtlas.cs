using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>
/// Square tiles on the layers of one texture array, an entry with its key for each. Placing a tile changes only the books; the texture grows when
/// the frame's tiles are uploaded, and those who draw see a texture only when everything in it has been sent. Each frame goes
/// <see cref="BeginFrame"/>, tiles asked for, <see cref="FlushPending"/>, meshes made, <see cref="CommitPresentationAfterPublication"/>.
/// Main thread only.
/// </summary>
public abstract partial class GpuAtlas<TEntry> : IGpuAtlasTextureSource, IDisposable where TEntry : struct, IGpuAtlasEntry
{
    public const int DefaultPageSize = 2048;
    /// <summary>From one size class to the next in an encoded tile; what lies below is the place on the page.</summary>
    const int ClassStride = 65536;

    static readonly List<GpuAtlas<TEntry>> liveInstances = [];

    readonly GpuAtlasConfig config;
    readonly CatZone logZone;
    readonly int[] tileSizes;
    readonly int gridUnit;
    readonly FastLongDictionary<TEntry> entries = new();
    readonly HashSet<long> batchProtected = [];
    int colSlots;

    protected GpuAtlas(GpuAtlasConfig config)
    {
        if (config is not { TileSizes.Length: > 0 }) throw new ArgumentException("GpuAtlasConfig.TileSizes must hold at least one tile size.");
        (this.config, tileSizes, gridUnit) = (config, config.TileSizes, config.TileSizes[0]);
        logZone = config.LogZone ?? staticLogZone;
        ValidatePageSize(config.PageSize);
        SetStorage(config.PageSize, config.Format);
        evictable = [.. tileSizes.Select(static _ => new EvictionOrder())];
        freeTiles = [.. tileSizes.Select(static _ => new List<TileSlot>())];
        liveInstances.Add(this);
    }

    public string? Label => config.Label;
    public int PageResolution { get; private set; }
    public float InversePageSize { get; private set; }
    public int PageCount => pages.Count;
    public int EntryCount => entries.Count;
    public int TileGutter => config.TileGutter;
    /// <summary>The largest picture that the smallest tile holds.</summary>
    public int MaxContentSize => gridUnit - 2 * TileGutter;

    protected TextureFormat Format { get; private set; }

    // Levels beyond these would mix texels of neighbouring tiles.
    int TileMipCount => config.Mips == GpuAtlasMips.TileAlignedWindow ? 1 + BitOperations.TrailingZeroCount(gridUnit) : 1;

    /// <summary>Uploads what the atlas's own class has queued, if it makes its tiles itself.</summary>
    protected virtual bool FlushPendingWork(ref FlushTransaction transaction) => true;

    protected virtual bool HasConsumerPendingWork => false;

    /// <summary>Everything is gone.</summary>
    protected virtual void OnAtlasStateCleared() { }

    /// <summary>Every tile lies elsewhere now. False gives up all of them.</summary>
    protected virtual bool OnCompactionRelocated() => true;

    /// <summary>Entries are about to be removed: their queued work can go too.</summary>
    protected virtual void OnRemoveSweep(Predicate<TEntry> match) { }

    protected virtual void OnEntryDropped(in TEntry entry) { }

    /// <summary>A tile was moved, or put back.</summary>
    protected virtual void OnTilePlaced(long key, in TEntry entry) { }

    /// <summary>Changes the size or format of the pages, which drops every tile.</summary>
    protected void ReconfigureStorage(int pageSize, TextureFormat format)
    {
        ValidatePageSize(pageSize);
        if (pageSize == PageResolution && format == Format) return;
        SetStorage(pageSize, format);
        registrationError = GpuUploadError.None;
        InvalidateAllContent(graphicsDeviceLost: false, preservePublished: false);
    }

    protected void InsertEntry(long key, in TEntry entry)
    {
        entries.AddOrUpdate(key, entry);
        pages[entry.PageIndex].entryCount++;
    }

    /// <summary>Overwrites an entry.</summary>
    protected void UpdateEntry(long key, in TEntry entry) => entries.AddOrUpdate(key, entry);

    public bool TryGetEntry(long key, out TEntry entry) => entries.TryGetValue(key, out entry);

    /// <summary>The entry in its place, until the atlas gets another one.</summary>
    public ref TEntry TryGetEntryRef(long key, out bool found) => ref entries.TryGetValueRef(key, out found);

    public void AddRef(long key)
    {
        ref var entry = ref entries.TryGetValueRef(key, out var found);
        if (!found || entry.RefCount++ > 0) return;
        pages[entry.PageIndex].liveCount++;
        evictable[GetSizeClassFromEncoded(entry.EncodedTile)].Remove(key);
    }

    /// <summary>Without references the entry stays until its tile is needed.</summary>
    public void Release(long key)
    {
        ref var entry = ref entries.TryGetValueRef(key, out var found);
        if (!found || entry.RefCount < 1 || --entry.RefCount > 0) return;
        pages[entry.PageIndex].liveCount--;
        reclaimPending = true;
        evictable[GetSizeClassFromEncoded(entry.EncodedTile)].Add(key);
    }

    /// <summary>Holds an entry until the frame is committed.</summary>
    public void ProtectForBatch(long key)
    {
        if (batchProtected.Add(key)) AddRef(key);
    }

    void ReleaseBatchProtection()
    {
        foreach (var key in batchProtected) Release(key);
        batchProtected.Clear();
    }

    void SetStorage(int pageSize, TextureFormat format)
    {
        (PageResolution, InversePageSize, colSlots) = (pageSize, 1f / pageSize, pageSize / gridUnit);
        Format = format;
    }

    void ValidatePageSize(int pageSize)
    {
        if (pageSize < 1 || !int.IsPow2(pageSize) || pageSize < tileSizes[^1])
            throw new ArgumentOutOfRangeException(nameof(pageSize), pageSize, "Atlas page size must be a power of two large enough to contain every tile size.");
        var slots = (long)(pageSize / gridUnit) * (pageSize / gridUnit);
        if (slots > ClassStride)
            throw new ArgumentOutOfRangeException(nameof(pageSize), pageSize, "Atlas tile placement exceeds the encoded tile class stride.");
    }
}
