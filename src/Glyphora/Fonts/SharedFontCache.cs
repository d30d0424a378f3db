namespace Halvane;

/// <summary>
/// Remembers which font draws a character, in a table of its own for each thread. One version for all of them: whatever can change an
/// answer raises it.
/// </summary>
static class SharedFontCache
{
    const int CacheSize = 16384;
    const int CacheMask = CacheSize - 1;

    readonly record struct FontCacheEntry(
        ulong ChainKey, int Codepoint, int StyleKey, int ExplicitFontId, int ResultFontId, int Version, byte Language);

    [ThreadStatic]
    static FontCacheEntry[]? cache;
    static int fontStateVersion = 1; // an entry never written has version 0

    public static int Version => Volatile.Read(ref fontStateVersion);

    static int GetIndex(int codepoint, ulong chainKey, byte language, int styleKey, int explicitFontId)
    {
        var hash = codepoint * 397 ^ (int)chainKey ^ (int)(chainKey >> 32);
        hash = hash * 397 ^ language;
        hash = hash * 397 ^ styleKey;
        return (hash * 397 ^ explicitFontId) & CacheMask;
    }

    public static bool TryGet(int codepoint, ulong chainKey, byte language, int styleKey, int explicitFontId, out int resultFontId)
    {
        var version = Version;
        ref readonly var entry = ref (cache ??= new FontCacheEntry[CacheSize])[GetIndex(codepoint, chainKey, language, styleKey, explicitFontId)];
        var hit = entry == new FontCacheEntry(chainKey, codepoint, styleKey, explicitFontId, entry.ResultFontId, version, language)
            && version == Version;
        resultFontId = hit ? entry.ResultFontId : -1;
        return hit;
    }

    public static void Set(int codepoint, ulong chainKey, byte language, int styleKey, int explicitFontId, int resultFontId) =>
        (cache ??= new FontCacheEntry[CacheSize])[GetIndex(codepoint, chainKey, language, styleKey, explicitFontId)] =
            new(chainKey, codepoint, styleKey, explicitFontId, resultFontId, Version, language);

    public static void InvalidateAll() => Interlocked.Increment(ref fontStateVersion);

    /// <summary>Also frees what this thread remembers.</summary>
    public static void Clear()
    {
        cache?.AsSpan().Clear();
        InvalidateAll();
    }
}
