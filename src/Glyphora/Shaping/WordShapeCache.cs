using System.Collections.Concurrent;

namespace Halvane;

/// <summary>
/// Words as the shaping engine last gave them, for all texts and threads. A word gets in when it is seen a second time; a full cache starts
/// over.
/// </summary>
static class WordShapeCache
{
    const int MaxEntries = 8192;
    const int MaxWordLength = 32;
    const int SeenSlots = 8192;

    readonly record struct Entry(RawShapedGlyph[] Glyphs, int Count);

    static readonly ConcurrentDictionary<long, Entry> map = new();
    static readonly long[] seen = new long[2 * SeenSlots];
    static int approxCount;
    static int lastGeneration = -1;

    public static bool IsCacheableLength(int wordLength) => wordLength is >= 1 and <= MaxWordLength;

    /// <param name="neighbours">What the word stands between: fonts may treat letters beside a space in their own way, unless its features forbid it.</param>
    public static long ComputeKey(
        ReadOnlySpan<int> word, int fontId, int variationHash, byte script, byte direction, byte language, byte featureSet, int neighbours)
    {
        var packed = (uint)(featureSet << 24 | script << 16 | direction << 8 | language);
        var seed = XxHash64.Combine(XxHash64.Combine((uint)fontId, (uint)variationHash), packed | (ulong)neighbours << 32);
        return (long)XxHash64.Hash(word, seed);
    }

    /// <summary>The glyphs are shared: nobody changes them.</summary>
    public static bool TryGet(long key, out RawShapedGlyph[]? glyphs, out int count)
    {
        var found = map.TryGetValue(key, out var entry);
        (glyphs, count) = (entry.Glyphs, entry.Count);
        return found;
    }

    /// <summary>
    /// Whether the key was seen before. Each has a place in the first half, and moves to one in the second half when another key wants that:
    /// two words of one text must not keep each other out for ever.
    /// </summary>
    public static bool Admit(long key)
    {
        var previous = Interlocked.Exchange(ref seen[key & (SeenSlots - 1)], key);
        if (previous == key) return true;
        var isSeen = SecondPlace(key) == key;
        SecondPlace(previous) = previous;
        return isSeen;
    }

    static ref long SecondPlace(long key) => ref seen[SeenSlots + (key >> 32 & (SeenSlots - 1))];

    public static void Store(long key, RawShapedGlyph[] glyphs, int count)
    {
        if (map.TryAdd(key, new(glyphs, count))) Interlocked.Increment(ref approxCount);
    }

    public static void Clear()
    {
        map.Clear();
        Interlocked.Exchange(ref approxCount, 0);
    }

    /// <summary>Called once for each pass over the texts, before any of them is shaped, with the version of the font cache.</summary>
    public static void Prune(int generation)
    {
        if (generation == lastGeneration && approxCount <= MaxEntries) return;
        lastGeneration = generation;
        Clear();
    }
}
