namespace Halvane;

/// <summary>
/// Turns characters into strings, handing out the same string for the same characters, so that parsers read names without allocating.
/// Each thread remembers the strings of its last two generations.
/// </summary>
public static class SpanIntern
{
    const int MaxEntries = 2048;

    [ThreadStatic]
    static FastIntDictionary<string>? hot;

    [ThreadStatic]
    static FastIntDictionary<string>? cold;

    public static string Get(ReadOnlySpan<char> text)
    {
        if (text.IsEmpty) return "";
        hot ??= new(128);
        var hash = Hash(text);
        if (hot.TryGetValue(hash, out var known) && text.SequenceEqual(known)) return known;
        if (cold is null || !cold.TryGetValue(hash, out known) || !text.SequenceEqual(known)) known = text.ToString();
        if (hot.Count >= MaxEntries) Rotate();
        hot[hash] = known;
        return known;
    }

    static void Rotate()
    {
        (hot, cold) = (cold ?? new(128), hot);
        hot.Clear();
    }

    /// <summary>FNV-1a over whole units. The dictionary can't hold -1.</summary>
    static int Hash(ReadOnlySpan<char> text)
    {
        var hash = 2166136261u;
        foreach (var unit in text) hash = (hash ^ unit) * 16777619;
        return hash == uint.MaxValue ? 1 : (int)hash;
    }
}
