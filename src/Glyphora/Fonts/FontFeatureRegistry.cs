namespace Halvane;

/// <summary>Gives each set of features a one-byte id, so that a text can carry one for every character. Sets are never forgotten.</summary>
public static class FontFeatureRegistry
{
    /// <summary>The empty set, and the answer once all ids are taken.</summary>
    public const byte Unset = 0;
    public const int MaxSets = 255;

    static readonly Dictionary<string, byte> idBySpec = new(StringComparer.Ordinal);
    static readonly Dictionary<int, byte> idByCombination = [];
    static readonly List<FontFeature> scratch = new(8);
    static readonly Lock syncRoot = new();
    static FontFeature[][] sets = [[]];

    /// <summary>Reads a comma-separated list; tokens that are no feature are skipped.</summary>
    public static byte Register(string? specification)
    {
        if (string.IsNullOrWhiteSpace(specification)) return Unset;
        lock (syncRoot)
        {
            if (idBySpec.TryGetValue(specification, out var id)) return id;
            scratch.Clear();
            var reader = new ParameterReader(specification);
            while (reader.Next(out var token))
                if (FontFeature.TryParse(token, out var feature)) scratch.Add(feature);
            return idBySpec[specification] = RegisterCanonical();
        }
    }

    public static byte Register(ReadOnlySpan<FontFeature> features)
    {
        if (features.IsEmpty) return Unset;
        lock (syncRoot)
        {
            scratch.Clear();
            scratch.AddRange(features);
            return RegisterCanonical();
        }
    }

    /// <summary>Both sets together; where they disagree, the second wins.</summary>
    public static byte Combine(byte first, byte second)
    {
        if (first == Unset) return second;
        if (second == Unset || first == second) return first;
        lock (syncRoot)
        {
            var key = first << 8 | second;
            if (idByCombination.TryGetValue(key, out var id)) return id;
            scratch.Clear();
            scratch.AddRange(Get(first));
            scratch.AddRange(Get(second));
            return idByCombination[key] = RegisterCanonical();
        }
    }

    public static ReadOnlySpan<FontFeature> Get(byte id)
    {
        var known = Volatile.Read(ref sets);
        return id < known.Length ? known[id] : [];
    }

    static byte RegisterCanonical()
    {
        Canonicalize();
        if (scratch.Count == 0) return Unset;
        var set = scratch.ToArray();
        var found = Array.FindIndex(sets, known => known.AsSpan().SequenceEqual(set));
        if (found >= 0) return (byte)found;
        if (sets.Length > MaxSets) return Unset;
        Volatile.Write(ref sets, [.. sets, set]);
        return (byte)(sets.Length - 1);
    }

    /// <summary>Orders by tag and keeps the last feature given for each.</summary>
    static void Canonicalize()
    {
        for (var i = 1; i < scratch.Count; i++)
        {
            var feature = scratch[i];
            var at = i;
            for (; at > 0 && scratch[at - 1].Tag > feature.Tag; at--) scratch[at] = scratch[at - 1];
            scratch[at] = feature;
        }
        for (var i = scratch.Count - 1; i > 0; i--)
            if (scratch[i - 1].Tag == scratch[i].Tag) scratch.RemoveAt(i - 1);
    }
}
