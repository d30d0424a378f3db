namespace Halvane;

/// <summary>The characters that a face has glyphs for, known without keeping its file open.</summary>
sealed class CharacterSet
{
    /// <summary>Where the ranges begin and end, in turn; an end lies one past its range.</summary>
    readonly int[] edges;

    CharacterSet(int[] edges) => this.edges = edges;

    public static CharacterSet Empty { get; } = new([]);

    /// <summary>Empty for what is no font.</summary>
    public static CharacterSet Read(FontSource source, int faceIndex)
    {
        using var lease = source.Open();
        return new(HB.CollectCharacterRanges(lease.Pointer, lease.Length, faceIndex));
    }

    /// <summary>Undoes <see cref="ToString"/>; null for anything else.</summary>
    public static CharacterSet? TryParse(string text)
    {
        try
        {
            var packed = new MemoryStream(Convert.FromBase64String(text));
            using var reader = new BinaryReader(packed);
            var edges = new List<int>();
            while (packed.Position < packed.Length) edges.Add(reader.Read7BitEncodedInt() + edges.LastOrDefault());
            return new([.. edges]);
        }
        catch (Exception error) when (error is FormatException or EndOfStreamException)
        {
            return null;
        }
    }

    /// <summary>The distances between the edges, as short as they go.</summary>
    public override string ToString()
    {
        var packed = new MemoryStream();
        using var writer = new BinaryWriter(packed);
        var last = 0;
        foreach (var edge in edges)
        {
            writer.Write7BitEncodedInt(edge - last);
            last = edge;
        }
        return Convert.ToBase64String(packed.GetBuffer(), 0, (int)packed.Length);
    }

    public bool Contains(int codepoint)
    {
        var found = Array.BinarySearch(edges, codepoint);
        return (found >= 0 ? found + 1 : ~found) % 2 == 1;
    }
}
