/*
 * Keeps the number of open but unused fonts, and the memory of their files, within limits, and can
 * drop the lot. Trim picks fonts without leases under the locks and releases them outside; Reset
 * drops all of them, leased or not, together with the platform's state. Both raise globalVersion
 * when they remove something that cached answers may name, which makes the answers in threads and
 * batches stale. Locks are taken in the order defaultLock, platformLifecycleLock, rwLock, and new
 * code has to keep to it.
 */
namespace Halvane;

static partial class SystemFont
{
    static int inactiveSourceCapacity = 32;

    /// <summary>How many fonts may stay open that nobody holds.</summary>
    public static int InactiveSourceCapacity
    {
        get => inactiveSourceCapacity;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            inactiveSourceCapacity = value;
            Trim();
        }
    }

    public static long InactiveByteBudget
    {
        get => SystemFontByteCache.InactiveByteBudget;
        set
        {
            SystemFontByteCache.InactiveByteBudget = value;
            Trim();
        }
    }

    public static SystemFontMemoryStats MemoryStats
    {
        get
        {
            int sources, active, requests;
            // One read lock covers the three counts, so they fit together. The file numbers are
            // read after it and may be a moment newer.
            using (rwLock.Reading())
                (sources, active, requests) = (sourceCache.Count, sourceCache.Values.Count(entry => entry.leases > 0), requestCache.Count);
            var files = SystemFontByteCache.GetStats();
            return new(sources, active, requests, files.EntryCount, files.ByteCount);
        }
    }

    /// <summary>True when the thread's batch will trim at its end.</summary>
    internal static bool NotifyByteCacheGrowth()
    {
        activeBatch?.MarkCacheDirty();
        return activeBatch is not null;
    }

    public static void Trim() => Trim(aggressive: false);

    /// <summary>Closes every font that nobody holds.</summary>
    public static void TrimUnused() => Trim(aggressive: true);

    /// <summary>
    /// Closes fonts that nobody holds, longest unused first, while there are too many or they keep too much memory. Whoever still has one of
    /// them can go on using it.
    /// </summary>
    static void Trim(bool aggressive)
    {
        // Aggressive means that both limits are zero, so that no font without a lease may stay.
        var budget = aggressive ? 0 : SystemFontByteCache.InactiveByteBudget;
        List<SourceEntry> removed;
        long inactiveBytes;
        // Needed besides rwLock because removing a font may also forget the default one.
        lock (defaultLock)
            using (rwLock.Writing())
            {
                removed = RemoveInactiveLocked(aggressive ? 0 : inactiveSourceCapacity, budget, out inactiveBytes);
                if (removed.Count > 0)
                {
                    // Any answer may name a removed font, so all are dropped, and the new version
                    // turns away those still on their way.
                    requestCache.Clear();
                    globalVersion++;
                    // The count is taken after the removal: with 20 removed and 15 left the tables
                    // shrink, with 5 removed and 30 left they keep their room.
                    if (aggressive || removed.Count >= sourceCache.Count) FreeSpareCapacityLocked();
                }
            }
        // The removed entries can no longer be found through the caches, so this needs none of the
        // locks.
        foreach (var entry in removed)
        {
            GlyphoraFont.Core.ClearDynamicData(entry.font, true);
            SystemFontByteCache.Release(entry.descriptor);
        }
        // What the fonts that stay open keep counts towards the same budget.
        SystemFontByteCache.Trim(aggressive, Math.Max(0, budget - inactiveBytes));
        if (removed.Count > 0) ForgetAnswers();
    }

    /// <summary>
    /// The caller must hold defaultLock and the write lock. Returns what it took out of the tables,
    /// for the caller to release.
    /// </summary>
    static List<SourceEntry> RemoveInactiveLocked(int capacity, long budget, out long inactiveBytes)
    {
        var inactive = new List<SourceEntry>();
        var activeFiles = new HashSet<string>(StringComparer.Ordinal);
        foreach (var entry in sourceCache.Values)
            if (entry.leases > 0) activeFiles.Add(entry.descriptor);
            else inactive.Add(entry);

        // A file's memory comes free with the last font that reads it.
        var files = new Dictionary<string, (int Users, long Bytes)>(StringComparer.Ordinal);
        // Files that a leased font reads are left out, as closing the others would free nothing.
        // The bytes are set and not added up, so two unused fonts on one file of 10 MB count as 10
        // MB with two users.
        foreach (var entry in inactive)
            if (!activeFiles.Contains(entry.descriptor))
                files[entry.descriptor] = (files.GetValueOrDefault(entry.descriptor).Users + 1, entry.font.Source?.OwnedByteCount ?? 0);
        inactiveBytes = files.Values.Sum(file => file.Bytes);

        var removed = new List<SourceEntry>();
        inactive.Sort((left, right) => left.lastUse.CompareTo(right.lastUse));
        foreach (var entry in inactive)
        {
            // Goes on until both limits are met. With 34 unused fonts, a capacity of 32 and enough
            // budget, the two that were used longest ago go.
            if (inactive.Count - removed.Count <= capacity && inactiveBytes <= budget) break;
            removed.Add(entry);
            sourceCache.Remove(entry.key);
            sourceOwners.Remove(entry.font);
            if (entry.font == defaultFont) ForgetDefault();
            // A leased font still reads this file, so its bytes were never counted.
            if (!files.TryGetValue(entry.descriptor, out var file)) continue;
            files[entry.descriptor] = file with { Users = file.Users - 1 };
            // This is the copy from before the decrement, so 1 means that the last unused reader
            // has just gone.
            if (file.Users == 1) inactiveBytes -= file.Bytes;
        }
        return removed;
    }

    static void ForgetDefault()
    {
        defaultFont = null;
        defaultFontResolved = false;
    }

    static void FreeSpareCapacityLocked()
    {
        sourceCache.TrimExcess();
        sourceOwners.TrimExcess();
        requestCache.TrimExcess();
    }

    /// <summary>Looks at the computer's fonts anew.</summary>
    public static void Reset() => Reset(notify: true);

    /// <summary>The same when nobody is left who would need to hear of it.</summary>
    internal static void ResetForReload() => Reset(notify: false);

    static void Reset(bool notify)
    {
        HashSet<GlyphoraFont.Core> fonts;
        // Waits for platform calls that are under way, since they hold the lifecycle lock for
        // reading, and keeps new ones out until the old state is gone.
        lock (defaultLock)
            using (platformLifecycleLock.Writing())
            {
                using (rwLock.Writing())
                {
                    // Collected before the tables are emptied. The default font is added by itself
                    // because it may not be among the owners; the set keeps it from appearing
                    // twice.
                    fonts = [.. sourceOwners.Keys];
                    if (defaultFont is not null) fonts.Add(defaultFont);
                    sourceCache.Clear();
                    sourceOwners.Clear();
                    requestCache.Clear();
                    FreeSpareCapacityLocked();
                    ForgetDefault();
                    // An answer computed before this point carries the old version, and
                    // StoreRequest will refuse it.
                    globalVersion++;
                }
                SystemFontByteCache.Clear();
                AndroidFontsXmlResolver.Shutdown();
            }
        foreach (var font in fonts) GlyphoraFont.Core.ClearDynamicData(font, notify);
        ForgetAnswers();
        // Raised last and outside the locks, so that a listener who asks for fonts at once meets
        // empty caches and cannot block on a lock held here.
        if (notify) Changed?.Invoke();
    }
}
