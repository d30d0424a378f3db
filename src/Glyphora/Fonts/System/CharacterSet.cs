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

    public bool Contains(int codepoint)
    {
        var found = Array.BinarySearch(edges, codepoint);
        return (found >= 0 ? found + 1 : ~found) % 2 == 1;
    }
}
