/*
 * Keeps one font for each descriptor, face, axes and scale, and counts who holds it. ResolveSource
 * turns a platform match into a normalized key, FindSource looks that up under the read lock, and
 * CreateSource loads what is missing under a stripe. An entry stands in two dictionaries, by key
 * and by font, and both are filled in one step under the write lock of rwLock. Acquire and Release
 * must be paired; the release that takes a last lease also starts a trim. TryMaterializeFamily
 * goes around these dictionaries and hands its source to the caller.
 */
namespace Halvane;

// The fonts behind the answers: one for each face, axes and scale, counted by who holds it.
static partial class SystemFont
{
    sealed class SourceEntry(SystemFontSourceKey key, GlyphoraFont.Core font, string descriptor)
    {
        public readonly SystemFontSourceKey key = key;
        public readonly GlyphoraFont.Core font = font;
        public readonly string descriptor = descriptor;
        /// <summary>
        /// Changed under the write lock, so a plain increment is enough. lastUse is also written by
        /// several readers at once and therefore goes through Touch.
        /// </summary>
        public int leases;
        public long lastUse;
    }

    static readonly Dictionary<SystemFontSourceKey, SourceEntry> sourceCache = [];
    static readonly Dictionary<GlyphoraFont.Core, SourceEntry> sourceOwners = [];
    static readonly Lock[] sourceLocks = CreateStripes();
    /// <summary>
    /// Counts touches, not time: of two entries, the one with the smaller lastUse was touched
    /// earlier.
    /// </summary>
    static long useClock;

    static void Touch(SourceEntry entry) => Interlocked.Exchange(ref entry.lastUse, Interlocked.Increment(ref useClock));

    /// <summary>The font of a match, or null when it doesn't serve the request after all.</summary>
    static GlyphoraFont.Core? ResolveSource(SystemFontSourceMatch match, string text, string family, bool requireFamily, int version)
    {
        // An answer found under an older version is refused before anything is loaded, and so is
        // one that covers only part of the text, such as 2 of 3 UTF-16 units.
        if (version != Version || string.IsNullOrEmpty(match.descriptor) || match.coveredUtf16Length < text.Length) return null;
        // Both go into the key, so they are normalized first. Otherwise equal requests could load
        // the same face twice.
        match.axes = NormalizeAxes(match.axes);
        match.scale = NormalizeScale(match.scale);

        SystemFontMaterializedSource? chosen = null;
        // A negative index means that the face isn't known yet. The source is read to learn it, so
        // that the key names the real face, and is handed on to CreateSource, which then needn't
        // read it again.
        if (match.faceIndex < 0)
        {
            if (!TryMaterializeSource(match, text, out var materialized)) return null;
            chosen = materialized;
            match.faceIndex = Math.Max(0, materialized.FaceInfo.faceIndex);
        }
        var key = new SystemFontSourceKey(match.descriptor, match.faceIndex, match.axes, match.scale);
        var font = FindSource(key) ?? CreateSource(key, match, chosen, text, version);

        // A font that fails here stays in the cache, as it may still serve another text or a
        // request that doesn't insist on the family.
        if (font is null || font.FaceInfo.familyName is var name && IsLastResort(name) || requireFamily && !FamilyMatches(name, family)
            || !SystemFontFaces.Covers(font, text)) return null;
        // Without a batch the font is returned as it is. Within one, it is only returned if the
        // batch could protect it.
        return activeBatch?.Protect(font) ?? true ? font : null;
    }

    static GlyphoraFont.Core? FindSource(in SystemFontSourceKey key)
    {
        // A read lock is enough, since the dictionaries stay as they are and Touch is interlocked.
        using var _ = rwLock.Reading();
        if (!sourceCache.TryGetValue(key, out var entry)) return null;
        GlyphoraDebug.Increment(ref GlyphoraDebug.SystemFont_SourceHitCount);
        Touch(entry);
        return entry.font;
    }

    static GlyphoraFont.Core? CreateSource(
        in SystemFontSourceKey key, in SystemFontSourceMatch match, SystemFontMaterializedSource? chosen, string text, int version)
    {
        // Threads that want the same key wait here, so only one loads it. Keys that merely share a
        // stripe wait too, but rwLock stays free for readers during the slow load.
        lock (StripeOf(sourceLocks, key.GetHashCode()))
        {
            // Another thread may have added the font while this one waited for the stripe.
            if (FindSource(key) is { } found) return found;
            GlyphoraDebug.Increment(ref GlyphoraDebug.SystemFont_SourceLoadCount);
            if (chosen is not { } materialized && !TryMaterializeSource(match, text, out materialized)) return null;
            var companion = BuildCompanion(match, materialized);
            // The version is compared under the write lock, under which it is also raised, so it
            // can't move between the check and the insertion. If it moved during the load, the new
            // font is disposed and the caller gets null.
            using (rwLock.Writing())
                if (version == globalVersion)
                {
                    var entry = new SourceEntry(key, companion, match.descriptor!);
                    Touch(entry);
                    sourceCache[key] = sourceOwners[companion] = entry;
                    // Ties the file to the entry: with a reference, the byte cache's trims pass it
                    // over.
                    SystemFontByteCache.Retain(match.descriptor, companion.Source);
                    activeBatch?.MarkCacheDirty();
                    return companion;
                }
            companion.Dispose();
            return null;
        }
    }

    static bool TryMaterializeSource(in SystemFontSourceMatch match, string text, out SystemFontMaterializedSource materialized)
    {
        if (!SystemFontFaces.TryReadSource(match.descriptor!, match, text, out materialized)) return false;
        materialized = materialized with { GlyphOutlineSource = match.glyphOutlineSource };
        return true;
    }

    static GlyphoraFont.Core BuildCompanion(in SystemFontSourceMatch match, in SystemFontMaterializedSource materialized) =>
        new(
            materialized.FontSource, materialized.FaceInfo, materialized.FaceInfo.unitsPerEm, match.scale, 1, 0, 0, 0, 0, null,
            match.postScriptName ?? Path.GetFileNameWithoutExtension(match.descriptor), match.axes, GlyphoraFont.SpaceAdvanceUninitialized,
            materialized.GlyphOutlineSource, 0, true) { isSystemFont = true };

    /// <summary>Opens a family for a font asset, which keeps it for itself.</summary>
    internal static bool TryMaterializeFamily(
        string? family, int weight, out SystemFontMaterializedSource materialized, out GlyphoraFont.AxisDefault[]? axes, out string? descriptor)
    {
        const string sample = "A";
        (materialized, axes, descriptor) = (default, null, null);
        SystemFontSourceMatch match;
        // The lifecycle lock covers only the question to the platform; the file is read after it
        // is let go.
        using (platformLifecycleLock.Reading())
            if (!AndroidFontBackend.TryResolve(sample, "", family?.Trim() ?? "", weight, false, out match)) return false;
        try
        {
            if (!TryMaterializeSource(match, sample, out materialized)) return false;
            // The caller gets a hold of its own on the outline source, taken before the finally
            // block disposes the one that came with the match.
            materialized = materialized with { GlyphOutlineSource = match.glyphOutlineSource?.Retain() };
            (axes, descriptor) = (NormalizeAxes(match.axes), match.descriptor);
            return true;
        }
        finally
        {
            match.glyphOutlineSource?.Dispose();
        }
    }

    /// <summary>Keeps the computer's font behind this one open until as many releases. Other fonts need no keeping.</summary>
    public static void Acquire(GlyphoraFont.Core? font)
    {
        if (font?.SystemFontSource is not { } companion) return;
        using var _ = rwLock.Writing();
        if (!sourceOwners.TryGetValue(companion, out var entry)) return;
        entry.leases++;
        Touch(entry);
    }

    /// <summary>
    /// ReleaseAll has let go of the write lock by the time Trim runs.
    /// </summary>
    public static void Release(ReadOnlySpan<GlyphoraFont.Core> fonts)
    {
        if (!fonts.IsEmpty && ReleaseAll(fonts)) Trim();
    }

    /// <summary>True when a font is now held by nobody.</summary>
    static bool ReleaseAll(ReadOnlySpan<GlyphoraFont.Core> fonts)
    {
        var anyFree = false;
        using var _ = rwLock.Writing();
        // The |= doesn't short-circuit, so each font gives up its lease even after one was found
        // free. A font listed twice gives up two.
        foreach (var font in fonts) anyFree |= ReleaseLocked(font.SystemFontSource);
        return anyFree;
    }

    /// <summary>
    /// Needs the write lock. Unknown fonts and surplus releases change nothing; only the step from
    /// 1 to 0 returns true.
    /// </summary>
    static bool ReleaseLocked(GlyphoraFont.Core? companion)
    {
        if (companion is null || !sourceOwners.TryGetValue(companion, out var entry) || entry.leases < 1) return false;
        Touch(entry);
        return --entry.leases == 0;
    }

    /// <summary>False when the font was closed meanwhile. Always true for a font that isn't the computer's.</summary>
    static bool TryTouchSource(GlyphoraFont.Core? font)
    {
        if (font?.SystemFontSource is null) return true;
        using var _ = rwLock.Reading();
        return TouchSourceLocked(font);
    }

    /// <summary>
    /// The caller must hold rwLock, for reading at least.
    /// </summary>
    static bool TouchSourceLocked(GlyphoraFont.Core? font)
    {
        if (font?.SystemFontSource is not { } companion) return true;
        if (!sourceOwners.TryGetValue(companion, out var entry)) return false;
        Touch(entry);
        return true;
    }

    /// <summary>Equal positions give equal arrays, in whatever order and precision the platform tells them.</summary>
    internal static GlyphoraFont.AxisDefault[]? NormalizeAxes(GlyphoraFont.AxisDefault[]? axes)
    {
        // Sorts by tag and keeps the last finite value of each: tags 9, 4, 9 with values 1, 2, 3
        // give 4 = 2, 9 = 3. Going to fixed point and back removes differences too small for that
        // format. No axes left gives null, the same as none given.
        var kept = new SortedDictionary<int, float>();
        foreach (var axis in axes ?? [])
            if (float.IsFinite(axis.value)) kept[axis.tag] = FontVariation.FromFixed(FontVariation.ToFixed(axis.value));
        return kept.Count == 0 ? null : [.. kept.Select(axis => new GlyphoraFont.AxisDefault { tag = axis.Key, value = axis.Value })];
    }

    /// <summary>
    /// Zero, negative, infinite and NaN scales all become 1.
    /// </summary>
    static float NormalizeScale(float scale) => scale > 0 && float.IsFinite(scale) ? scale : 1;

    /// <summary>A font that only draws boxes for what no other font has.</summary>
    internal static bool IsLastResort(string? familyName) =>
        familyName is not null && familyName.Contains("LastResort", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// Ignores case and outer spaces, so " roboto" matches "Roboto". A missing name on either side
    /// is no match.
    /// </summary>
    internal static bool FamilyMatches(string? resolved, string? requested) =>
        !string.IsNullOrEmpty(resolved) && !string.IsNullOrEmpty(requested)
        && resolved.AsSpan().Trim().Equals(requested.AsSpan().Trim(), StringComparison.OrdinalIgnoreCase);
}
