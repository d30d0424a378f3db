/*
 * Shares loaded font files by path and drops unused ones when they take too much memory. Read and
 * GetOrAdd load a file at most once at a time for a path, while Retain and Release count the fonts
 * that use it. Entries without references stay until a trim, which spares those with references.
 * The state is guarded by gate, which is not held while a loader runs. Clear empties everything
 * and raises generation, so that loads already under way don't put old files back.
 */
namespace Halvane;

/// <summary>
/// The computer's font files that are open, one source for each. Those that no font uses go with the next trim, as far as they cost memory of
/// their own or nothing at all.
/// </summary>
static class SystemFontByteCache
{
    /// <summary>
    /// 64 &lt;&lt; 20 is 67,108,864 bytes, or 64 MiB.
    /// </summary>
    const long DefaultInactiveByteBudget = 64 << 20;

    sealed class Entry(FontSource source)
    {
        public readonly FontSource source = source;
        public int references;
        public long lastUse;
    }

    /// <summary>Held while one thread loads a file, so that others wait for it instead of loading it too.</summary>
    sealed class LoadGate
    {
        public readonly Lock sync = new();
        /// <summary>
        /// Threads that hold this gate or wait for it. The last one to leave removes it from
        /// loadLocks.
        /// </summary>
        public int users;
    }

    public readonly record struct Stats(int EntryCount, long ByteCount);

    static readonly Lock gate = new();
    static readonly Dictionary<string, Entry> cache = new(StringComparer.Ordinal);
    static readonly Dictionary<string, LoadGate> loadLocks = new(StringComparer.Ordinal);
    static int generation;
    /// <summary>
    /// retainedBytes sums OwnedByteCount over the whole cache, used or not, so adding and removing
    /// an entry must both adjust it.
    /// </summary>
    static long useClock, retainedBytes;
    static long inactiveByteBudget = DefaultInactiveByteBudget;
    /// <summary>
    /// The limit that plain trims work to, never above inactiveByteBudget. Each trim stores its own
    /// target here, so after an aggressive one it stays 0 until another target, a new budget or
    /// Clear replaces it.
    /// </summary>
    static long retentionTarget = DefaultInactiveByteBudget;

    public static FontSource? Read(string path) => GetOrAdd(path, FileFontSource.OpenFile);

    public static FontSource? GetOrAdd(string path, Func<string, FontSource?> loader)
    {
        if (TryGet(path, out var known)) return known;
        var load = AcquireLoadGate(path);
        FontSource? source;
        var added = false;
        try
        {
            lock (load.sync)
            {
                // The thread that held the lock before may have loaded the file already.
                if (TryGet(path, out known)) return known;
                // Read before the load: if Clear runs meanwhile, the numbers differ and the file
                // is returned without being kept.
                var started = Volatile.Read(ref generation);
                source = loader(path);
                // A missing or empty source isn't remembered, so the next call tries the loader
                // again.
                if (source is not { Length: > 0 }) return null;
                lock (gate)
                    if (generation == started && !cache.ContainsKey(path)) // a font may have brought it meanwhile
                    {
                        AddLocked(path, source);
                        added = true;
                    }
            }
            // Runs after both locks are released, because the trim reaches into SystemFont.
            if (added) TrimAfterGrowth();
            return source;
        }
        finally
        {
            ReleaseLoadGate(path, load);
        }
    }

    static bool TryGet(string path, out FontSource? source)
    {
        lock (gate)
        {
            var found = cache.GetValueOrDefault(path);
            if (found is not null) found.lastUse = ++useClock;
            source = found?.source;
            return found is not null;
        }
    }

    /// <summary>
    /// The caller must hold gate and have checked that the path is absent, or the bytes of a
    /// replaced entry would stay counted.
    /// </summary>
    static Entry AddLocked(string path, FontSource source)
    {
        retainedBytes += source.OwnedByteCount;
        return cache[path] = new Entry(source) { lastUse = ++useClock };
    }

    /// <summary>
    /// Trims here only if SystemFont doesn't take the notice.
    /// </summary>
    static void TrimAfterGrowth()
    {
        if (!SystemFont.NotifyByteCacheGrowth()) Trim(aggressive: false);
    }

    static LoadGate AcquireLoadGate(string path)
    {
        lock (gate)
        {
            if (!loadLocks.TryGetValue(path, out var load)) loadLocks[path] = load = new LoadGate();
            load.users++;
            return load;
        }
    }

    static void ReleaseLoadGate(string path, LoadGate load)
    {
        lock (gate)
            if (--load.users == 0 && loadLocks.GetValueOrDefault(path) == load) loadLocks.Remove(path);
    }

    /// <summary>Keeps a file open until as many releases.</summary>
    public static void Retain(string? path, FontSource? source)
    {
        if (string.IsNullOrEmpty(path) || source is not { Length: > 0 }) return;
        bool added;
        lock (gate)
        {
            // For a known path the given source is ignored and only the count rises. An unknown
            // one is added and starts with one reference.
            added = !cache.TryGetValue(path, out var entry);
            entry ??= AddLocked(path, source);
            entry.references++;
            entry.lastUse = ++useClock;
        }
        if (added) TrimAfterGrowth();
    }

    /// <summary>
    /// Only lowers the count. The entry stays for reuse until a trim, and a release too many is
    /// ignored.
    /// </summary>
    public static void Release(string? path)
    {
        if (string.IsNullOrEmpty(path)) return;
        lock (gate)
        {
            if (!cache.TryGetValue(path, out var entry) || entry.references < 1) return;
            entry.references--;
            entry.lastUse = ++useClock;
        }
    }

    /// <summary>The most memory that files may take which no font uses.</summary>
    public static long InactiveByteBudget
    {
        get
        {
            lock (gate) return inactiveByteBudget;
        }
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            lock (gate) inactiveByteBudget = retentionTarget = value;
            Trim(aggressive: false);
        }
    }

    public static void Trim(bool aggressive)
    {
        long target;
        lock (gate) target = aggressive ? 0 : retentionTarget;
        Trim(aggressive, target);
    }

    /// <summary>A file mapped into memory costs nothing to open again and goes at once; others go oldest first.</summary>
    public static void Trim(bool aggressive, long target)
    {
        lock (gate)
        {
            retentionTarget = Math.Min(aggressive ? 0 : target, inactiveByteBudget);
            var unused = cache.Where(entry => entry.Value.references == 0).OrderBy(entry => entry.Value.lastUse).ToArray();
            var inactive = unused.Sum(entry => entry.Value.source.OwnedByteCount);
            foreach (var (path, entry) in unused)
            {
                var bytes = entry.source.OwnedByteCount;
                // With a target of 64 MB and unused files of 40, 30 and 10 MB, oldest first, the
                // sum is 80: the first goes, 40 remain, the others stay. It continues rather than
                // breaks, as later entries may own no bytes and should still go.
                if (bytes != 0 && !aggressive && inactive <= retentionTarget) continue;
                cache.Remove(path);
                retainedBytes -= bytes;
                inactive -= bytes;
            }
            if (!aggressive) return;
            cache.TrimExcess();
            loadLocks.TrimExcess();
        }
    }

    public static Stats GetStats()
    {
        lock (gate) return new(cache.Count, retainedBytes);
    }

    /// <summary>Files that are being loaded now won't be kept either.</summary>
    public static void Clear()
    {
        // Entries go even if fonts still hold references; a later Release that finds no entry does
        // nothing.
        lock (gate)
        {
            cache.Clear();
            cache.TrimExcess();
            loadLocks.Clear();
            loadLocks.TrimExcess();
            retainedBytes = 0;
            retentionTarget = inactiveByteBudget;
            generation++;
        }
        FileFontSource.ResetRegistry();
    }
}
