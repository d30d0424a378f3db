/*
 * Answers which font shows a sequence of characters, from the nearest memory that knows. Resolve
 * looks into the thread's own cache, then the shared requestCache, and for contextual requests
 * only into the batch. What is unknown is deferred to the active batch if it has a place in the
 * text, and otherwise put to the platform at once by ResolveNow. Each answer is tied to the
 * version read before it was computed, so one that a trim or reset overtakes is not kept as
 * current.
 */
namespace Halvane;

static partial class SystemFont
{
    /// <summary>
    /// At either limit the whole cache is emptied and not just its oldest part.
    /// </summary>
    const int RequestCacheCapacity = 131072;
    const int ThreadCacheCapacity = 4096;

    /// <param name="Font">Null when there is no such font.</param>
    readonly record struct ThreadCacheValue(WeakReference<GlyphoraFont.Core>? Font)
    {
        /// <summary>
        /// True with a null font is a remembered "there is none". False means that the font was
        /// collected, so the question has to be asked again.
        /// </summary>
        public bool TryGet(out GlyphoraFont.Core? core)
        {
            core = null;
            return Font is null || Font.TryGetTarget(out core);
        }
    }

    /// <summary>What a thread remembers, which it reads without a lock.</summary>
    sealed class ThreadCacheState
    {
        /// <summary>
        /// Volatile because ClearThreadCaches sets it to null from other threads.
        /// </summary>
        public volatile Dictionary<SystemFontRequestKey, ThreadCacheValue>? cache;
        public int version;
    }

    /// <summary>
    /// A null value is an answer too, and keeps the platform from being asked again for what it
    /// does not have.
    /// </summary>
    static readonly Dictionary<SystemFontRequestKey, GlyphoraFont.Core?> requestCache = [];
    /// <summary>Lets equal questions wait for the first one's answer.</summary>
    static readonly Lock[] requestLocks = CreateStripes();

    [ThreadStatic]
    static ThreadCacheState? tlsState;
    static readonly Lock threadStatesLock = new();
    static readonly List<WeakReference<ThreadCacheState>> threadStates = [];

    static GlyphoraFont.Core? Resolve(
        ReadOnlySpan<int> sequence, string? language, string? family, int weight, bool italic, bool requireFamily, GlyphoraFont.Core? stylePrimary,
        ResolutionMode mode, int sequenceStart, out bool deferred)
    {
        deferred = false;
        // Brings equal wishes to one key: null and blank names become empty, and a weight of 1200
        // is asked as 1000.
        var key = new SystemFontRequestKey(
            new(sequence), language?.Trim() ?? "", family?.Trim() ?? "", Math.Min(weight, 1000), italic, requireFamily, mode);
        // Read before the lookups, so that an answer stored after a change is marked with the old
        // version and missed next time.
        var version = Version;
        var batch = activeBatch;
        if (mode != ResolutionMode.Standard && (sequenceStart < 0 || batch is null))
            throw new InvalidOperationException("Positioned system-font resolution requires an active batch.");

        GlyphoraFont.Core? core;
        bool isKnown;
        // A contextual answer holds for one place only, so the caches keyed without a place are
        // passed by. For the others, a hit in the shared cache is copied into the thread's.
        if (mode == ResolutionMode.Contextual) isKnown = batch!.TryGetBatched(key, sequenceStart, out core) && batch.Protect(core);
        else if (!(isKnown = TryGetThreadCached(key, version, out core)) && (isKnown = TryGetRequest(key, out core))) StoreTls(key, core, version);
        if (isKnown)
        {
            GlyphoraDebug.Increment(ref GlyphoraDebug.SystemFont_RequestHitCount);
            return Style(stylePrimary, core);
        }

        // Null with deferred set does not mean that there is no font. The caller has to run
        // ResolvePending and then ask again.
        if (sequenceStart >= 0 && batch is not null)
        {
            GlyphoraDebug.Increment(ref GlyphoraDebug.SystemFont_DeferredRequestCount);
            batch.Add(new(key, sequenceStart));
            deferred = true;
            return null;
        }
        return Style(stylePrimary, ResolveNow(key));
    }

    static GlyphoraFont.Core? ResolveNow(in SystemFontRequestKey key)
    {
        var asked = false;
        GlyphoraFont.Core? core;
        int version;
        // Threads with the same key share a stripe, so the second one finds the answer of the
        // first instead of asking the platform too.
        lock (StripeOf(requestLocks, key.GetHashCode()))
            for (version = Version; !TryGetRequest(key, out core); version = Version)
            {
                // StoreRequest refuses the answer if the version has moved on. The loop then finds
                // nothing and asks again under the new version.
                StoreRequest(key, ResolvePlatformMatch(key, version), version);
                asked = true;
            }
        // Inside a batch the font is leased and trimming waits for its end. Outside, a newly
        // opened font may exceed the limits, so they are checked here.
        if (asked && activeBatch is null)
        {
            Trim();
            // The trim may have cleared the answers. The caller still gets the font, but the
            // thread does not remember it.
            using (rwLock.Reading())
                if (!requestCache.ContainsKey(key)) return core;
        }
        StoreTls(key, core, version);
        return core;
    }

    static GlyphoraFont.Core? ResolvePlatformMatch(in SystemFontRequestKey key, int version)
    {
        GlyphoraDebug.Increment(ref GlyphoraDebug.SystemFont_PlatformSingleCount);
        var text = key.sequence.GetText();
        SystemFontSourceMatch match;
        // Held for the platform's answer only, so that a waiting Reset is not kept back while the
        // source is opened.
        using (platformLifecycleLock.Reading())
            if (!AndroidFontBackend.TryResolve(text, key.language, key.family, key.weight, key.italic, out match)) return null;
        try
        {
            return ResolveSource(match, text, key.family, key.requireFamily, version);
        }
        finally
        {
            match.glyphOutlineSource?.Dispose();
        }
    }

    /// <summary>An answer of an earlier version is dropped, and one that is there already stays.</summary>
    static void StoreRequest(in SystemFontRequestKey key, GlyphoraFont.Core? core, int version)
    {
        using var _ = rwLock.Writing();
        if (version != globalVersion || requestCache.ContainsKey(key)) return;
        // A full cache starts over under a new version. The answer at hand still goes in below,
        // where the loop in ResolveNow finds it when it reads the version again.
        if (requestCache.Count >= RequestCacheCapacity)
        {
            requestCache.Clear();
            globalVersion++;
            ClearThreadCaches();
        }
        requestCache[key] = core;
    }

    static bool TryGetRequest(in SystemFontRequestKey key, out GlyphoraFont.Core? core)
    {
        using var _ = rwLock.Reading();
        if (!requestCache.TryGetValue(key, out core)) return false;
        // In a batch the font is leased until the end; otherwise only its last use is renewed,
        // which moves it back in the order of trimming. The read lock is held already, hence the
        // variants for locked callers.
        if (activeBatch is { } batch) batch.ProtectLocked(core);
        else TouchSourceLocked(core);
        return true;
    }

    static bool TryGetThreadCached(in SystemFontRequestKey key, int version, out GlyphoraFont.Core? core)
    {
        core = null;
        // A hit needs the current version, a font that was not collected, and a source that can
        // still be leased or touched. If one is missing, the shared cache is asked.
        return tlsState is { cache: { } cache } state && state.version == version && cache.TryGetValue(key, out var value) && value.TryGet(out core)
            && (activeBatch?.Protect(core) ?? TryTouchSource(core));
    }

    static void StoreTls(in SystemFontRequestKey key, GlyphoraFont.Core? core, int version)
    {
        if (tlsState is not { } state)
        {
            state = tlsState = new ThreadCacheState();
            // Listed weakly, so that the list does not keep the memory of an ended thread alive.
            lock (threadStatesLock) threadStates.Add(new(state));
        }
        var cache = state.cache;
        // Covers the first use, a cache cleared by another thread and a change of version, all of
        // which start with a new dictionary.
        if (cache is null || state.version != version)
        {
            state.version = version;
            state.cache = cache = new(64);
        }
        else if (cache.Count >= ThreadCacheCapacity) cache.Clear();
        // The font is held weakly, so that a thread which asks no more does not keep closed fonts
        // in memory.
        cache[key] = new(core is null ? null : new(core));
    }

    static void ClearThreadCaches()
    {
        // Goes backwards because dead entries are removed on the way, which would make a forward
        // loop skip the one after.
        lock (threadStatesLock)
            for (var i = threadStates.Count - 1; i >= 0; i--)
                if (threadStates[i].TryGetTarget(out var state)) state.cache = null;
                else threadStates.RemoveAt(i);
    }
}
