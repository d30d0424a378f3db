/*
 * Gathers the font requests one thread makes while walking a text and answers them in groups.
 * BeginResolutionBatch makes a batch the thread's active one, Resolve adds to it what no cache can
 * answer, and ResolvePending cuts the list into runs that go to the platform in one call each.
 * Answers bound to a place stay in the batch, the others go to the shared request cache. The
 * caller then asks again and finds them there. Dispose returns the leases and brings back the
 * batch that was active before.
 */
namespace Halvane;

static partial class SystemFont
{
    /// <summary>
    /// The innermost open batch of this thread, null when there is none.
    /// </summary>
    [ThreadStatic]
    static ResolutionBatch? activeBatch;
    /// <summary>
    /// Kept after its end for the next outermost batch, which spares new collections each time;
    /// only nested batches are made fresh.
    /// </summary>
    [ThreadStatic]
    static ResolutionBatch? threadBatch;

    /// <param name="SequenceStart">Where the sequence stands in the text, in code points.</param>
    internal readonly record struct PendingRequest(SystemFontRequestKey Key, int SequenceStart);

    /// <summary>
    /// Collects what one thread asks while it goes through a text, so that the platform is asked once for neighbours and sees them side by
    /// side. The fonts it hands out stay open until its end. Batches of a thread end in the reverse order of their beginnings.
    /// </summary>
    internal sealed class ResolutionBatch : IDisposable
    {
        readonly List<PendingRequest> pending = new(64);
        /// <summary>
        /// The batch holds one lease for each member, so a font that is handed out many times is
        /// counted once.
        /// </summary>
        readonly HashSet<GlyphoraFont.Core> protectedSources = [];
        readonly HashSet<SystemFontRequestKey> independentPending = [];
        /// <summary>The answers that hold only at their place in the text.</summary>
        readonly Dictionary<PendingRequest, GlyphoraFont.Core?> batchedResults = [];
        ResolutionBatch? previous;
        /// <summary>
        /// The version that batchedResults belongs to. TakeVersion empties them when another one
        /// comes, as they may name fonts closed since.
        /// </summary>
        int batchedVersion;
        bool disposed, needsTrim;

        internal void Begin()
        {
            disposed = needsTrim = false;
            batchedVersion = Version;
            previous = activeBatch;
            activeBatch = this;
        }

        /// <summary>Answers what was deferred. False when nothing was.</summary>
        public bool ResolvePending()
        {
            if (pending.Count == 0) return false;
            ResolveBatch([.. pending]);
            // Comes after resolving, so if that throws, the requests stay until Dispose.
            ForgetPending();
            return true;
        }

        void ForgetPending()
        {
            pending.Clear();
            independentPending.Clear();
        }

        public void MarkCacheDirty() => needsTrim = true;

        public void Add(in PendingRequest request)
        {
            // A contextual request counts at each of its places, any other just once: the same key
            // asked at 3 and at 9 gives two entries in Contextual mode and one otherwise.
            if (request.Key.mode == ResolutionMode.Contextual || independentPending.Add(request.Key)) pending.Add(request);
        }

        public bool TryGetBatched(in SystemFontRequestKey key, int sequenceStart, out GlyphoraFont.Core? core)
        {
            TakeVersion(Version);
            return batchedResults.TryGetValue(new(key, sequenceStart), out core);
        }

        public void StoreBatched(in SystemFontRequestKey key, int sequenceStart, GlyphoraFont.Core? core, int version)
        {
            // The fonts were closed or looked up anew while the platform was asked, so the answer
            // is dropped and the request stays unanswered.
            if (version != Version) return;
            TakeVersion(version);
            batchedResults[new(key, sequenceStart)] = core;
        }

        void TakeVersion(int version)
        {
            if (batchedVersion == version) return;
            batchedVersion = version;
            batchedResults.Clear();
        }

        /// <summary>Keeps the font open until the batch ends. False when it was closed already.</summary>
        public bool Protect(GlyphoraFont.Core? core)
        {
            // Tried without the lock first, as the set belongs to this thread. A null answer, or a
            // font without a companion, needs no lease and counts as protected.
            if (core?.SystemFontSource is not { } companion || protectedSources.Contains(companion)) return true;
            using var _ = rwLock.Reading();
            return ProtectLocked(core);
        }

        /// <summary>
        /// The caller must hold rwLock. Trim removes fonts under the write lock, so a lease taken
        /// here cannot slip in between its check and the removal.
        /// </summary>
        public bool ProtectLocked(GlyphoraFont.Core? core)
        {
            if (core?.SystemFontSource is not { } companion || protectedSources.Contains(companion)) return true;
            if (!sourceOwners.TryGetValue(companion, out var entry)) return false;
            protectedSources.Add(companion);
            // Several threads may hold the read lock at once, so the count has to be raised
            // atomically.
            Interlocked.Increment(ref entry.leases);
            Touch(entry);
            return true;
        }

        public void Dispose()
        {
            if (disposed) return;
            disposed = true;
            activeBatch = previous;
            previous = null;
            ForgetPending();
            batchedResults.Clear();
            // Copied out because the set is emptied before the leases are given back, which leaves
            // the batch clean for reuse by then.
            GlyphoraFont.Core[] held = protectedSources.Count == 0 ? [] : [.. protectedSources];
            protectedSources.Clear();
            // Held leases are released in any case; needsTrim only matters when ReleaseAll returns
            // false or nothing was held.
            if (held is not [] && ReleaseAll(held) || needsTrim) Trim();
        }
    }

    internal static ResolutionBatch BeginResolutionBatch()
    {
        // While a batch is active threadBatch may be in use, so a nested one gets an object of its
        // own.
        var batch = activeBatch is null ? threadBatch ??= new ResolutionBatch() : new ResolutionBatch();
        batch.Begin();
        return batch;
    }

    static ResolutionBatch RequireBatch() =>
        activeBatch ?? throw new InvalidOperationException("Positioned system-font results require an active resolution batch.");

    static bool TryGetResolvedRequest(in PendingRequest request, out GlyphoraFont.Core? core)
    {
        if (request.Key.mode != ResolutionMode.Contextual) return TryGetRequest(request.Key, out core);
        var batch = RequireBatch();
        // An answer whose font was closed meanwhile counts as unknown, so that it is asked for
        // again.
        return batch.TryGetBatched(request.Key, request.SequenceStart, out core) && batch.Protect(core);
    }

    static void StoreResolvedRequest(in PendingRequest request, GlyphoraFont.Core? core, int version)
    {
        if (request.Key.mode == ResolutionMode.Contextual) RequireBatch().StoreBatched(request.Key, request.SequenceStart, core, version);
        else StoreRequest(request.Key, core, version);
    }

    /// <summary>The platform sees those together that stand side by side in the text and want the same.</summary>
    static bool CanBatch(in PendingRequest left, in PendingRequest right) =>
        (left.Key.mode == ResolutionMode.CoveringSequence || left.SequenceStart + left.Key.sequence.CodepointCount == right.SequenceStart)
        && left.Key.HasStyleOf(right.Key);

    static void ResolveBatch(ReadOnlySpan<PendingRequest> pending)
    {
        for (var start = 0; start < pending.Length;)
        {
            // Each request is compared with its neighbour and not with the first. Contextual ones
            // at 10 with two code points and at 12 with one join, while the next at 15 opens a new
            // group, because 12 + 1 is not 15.
            var end = start + 1;
            while (end < pending.Length && CanBatch(pending[end - 1], pending[end])) end++;
            ResolveBatchGroup(pending[start..end]);
            start = end;
        }
    }

    static void ResolveBatchGroup(ReadOnlySpan<PendingRequest> group)
    {
        // Contextual answers belong to this thread's batch, so no other thread can be working on
        // the same ones and no lock is needed.
        if (group[0].Key.mode == ResolutionMode.Contextual)
        {
            ResolveBatchGroupCore(group);
            return;
        }
        // Another thread may have answered while this one waited. The platform is asked only if at
        // least one request is still open.
        lock (StripeOf(requestLocks, group[0].Key.GetHashCode()))
            foreach (ref readonly var request in group)
                if (!TryGetResolvedRequest(request, out _))
                {
                    ResolveBatchGroupCore(group);
                    return;
                }
    }

    static void ResolveBatchGroupCore(ReadOnlySpan<PendingRequest> group)
    {
        GlyphoraDebug.Increment(ref GlyphoraDebug.SystemFont_PlatformBatchCount);
        var version = Version;
        // Its language, family, weight and slant stand for the whole group, which CanBatch allows
        // only for requests of one style.
        var first = group[0].Key;
        var texts = new string[group.Length];
        // Counted in UTF-16 units, with one more entry for the end: "ab" followed by one character
        // outside the basic plane gives 0, 2, 4.
        var offsets = new int[group.Length + 1];
        for (var i = 0; i < group.Length; i++)
        {
            texts[i] = group[i].Key.sequence.GetText();
            offsets[i + 1] = offsets[i] + texts[i].Length;
        }
        var matches = new SystemFontSourceMatch[group.Length];
        try
        {
            bool matched;
            // Reset takes this lock for writing before it shuts the platform's resolver down, so
            // that cannot happen during the call.
            using (platformLifecycleLock.Reading())
                matched = AndroidFontBackend.TryResolveBatch(
                    string.Concat(texts), offsets, first.language, first.family, first.weight, first.italic, matches);
            for (var i = 0; i < group.Length; i++)
            {
                if (TryGetResolvedRequest(group[i], out _)) continue;
                var key = group[i].Key;
                // A match from the common call counts only when it names a font and covers the
                // request's whole text. Otherwise this request is put to the platform alone.
                var core = matched && !string.IsNullOrEmpty(matches[i].descriptor) && matches[i].coveredUtf16Length >= texts[i].Length
                    ? ResolveSource(matches[i], texts[i], key.family, key.requireFamily, version)
                    : ResolvePlatformMatch(key, version);
                StoreResolvedRequest(group[i], core, version);
            }
        }
        finally
        {
            // Runs for matches that were used, passed over or cut off by an exception alike.
            foreach (var match in matches) match.glyphOutlineSource?.Dispose();
        }
    }
}
