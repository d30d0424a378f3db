/*
 * Keeps one shaping entry on each font, in its shaperCache field, and hands out leases on it. A
 * request goes through TryAcquireCoreCache to GetOrCreateCoreCache, which reads the field without
 * a lock and builds an entry under fontCacheLock when there is no valid one. The table fontOwners
 * finds fonts by id through weak references, so it keeps no font alive. The clearing methods take
 * the entry out of the field under the lock and dispose it after the lock is released.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halvane;

// One shaping entry for each font, made on first use and retired when the font is cleared: who still shapes with it finishes first.
static partial class Shaper
{
    static readonly Lock fontCacheLock = new();
    static Dictionary<int, WeakReference<GlyphoraFont.Core>> fontOwners = [];

    static FontCacheEntry? GetOrCreateCoreCache(GlyphoraFont.Core? font)
    {
        if (font is not { HasFontData: true }) return null;
        if (Volatile.Read(ref font.shaperCache) is { IsValid: true } known) return known;
        lock (fontCacheLock)
        {
            // Another thread may have built the entry while this one waited for the lock, so the
            // field is read again before anything is made.
            var current = Volatile.Read(ref font.shaperCache);
            if (current is { IsValid: true }) return current;
            current?.Dispose();

            var key = font.FontDataHash;
            if (key == 0 || font.OpenFontData() is not { } data) return null;
            var entry = new FontCacheEntry(data, font.FaceInfo.faceIndex);
            Volatile.Write(ref font.shaperCache, entry);
            TrimDeadFontOwners();
            fontOwners[key] = new(font);
            return entry;
        }
    }

    static void TrimDeadFontOwners()
    {
        // Copies the table only at 1024, 1280, 1536 entries and so on, so that its cost doesn't
        // fall on every new font.
        if (fontOwners.Count < 1024 || fontOwners.Count % 256 != 0) return;
        fontOwners = fontOwners.Where(owner => owner.Value.TryGetTarget(out _)).ToDictionary();
    }

    internal static bool TryAcquireCoreCache(GlyphoraFont.Core? font, [NotNullWhen(true)] out FontCacheEntry? entry, out FontCacheEntry.Lease lease)
    {
        // An entry can be retired between the lookup and the lease. It is then taken off the font,
        // but only if the field still holds it, so that a newer one stays, and the loop asks
        // again.
        while ((entry = GetOrCreateCoreCache(font)) is not null)
        {
            if (entry.TryAcquire(out lease)) return true;
            // Retired in between.
            Interlocked.CompareExchange(ref font!.shaperCache, null, entry);
        }
        lease = default;
        return false;
    }

    public static void ClearCache(GlyphoraFont.Core? font)
    {
        if (font is not null) RetireCoreCache(font);
    }

    static void RetireCoreCache(GlyphoraFont.Core font)
    {
        FontCacheEntry? taken;
        lock (fontCacheLock)
        {
            taken = Interlocked.Exchange(ref font.shaperCache, null);
            if (font.ExistingRuntimeFontId is var id and not 0) fontOwners.Remove(id);
        }
        taken?.Dispose();
    }

    public static void ClearCache(int fontId)
    {
        FontCacheEntry? taken = null;
        lock (fontCacheLock)
            if (fontOwners.Remove(FontCacheKey(fontId), out var owner) && owner.TryGetTarget(out var font))
                taken = Interlocked.Exchange(ref font.shaperCache, null);
        taken?.Dispose();
    }

    public static void ClearAllCaches()
    {
        var taken = new List<FontCacheEntry>();
        lock (fontCacheLock)
        {
            foreach (var owner in fontOwners.Values)
                if (owner.TryGetTarget(out var font) && Interlocked.Exchange(ref font.shaperCache, null) is { } entry) taken.Add(entry);
            fontOwners = [];
        }
        foreach (var entry in taken) entry.Dispose();
    }

    /// <summary>Forgets one instance of a variable font.</summary>
    public static void RetireVariation(GlyphoraFont.Core? font, int fontId)
    {
        // Without an entry no instance was made, so there is nothing to forget.
        if (font is not null) Volatile.Read(ref font.shaperCache)?.RetireSubFont(fontId);
    }

    /// <summary>The id -1 stands for the emoji font, whose own differs.</summary>
    static int FontCacheKey(int fontId) => fontId == EmojiFont.FontId ? EmojiFont.ExistingEmojiFontId : fontId;
}
