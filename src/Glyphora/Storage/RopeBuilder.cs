namespace Halvane;

/// <summary>Cuts new text into blocks, where it can at the end of a paragraph.</summary>
public sealed class RopeBuilder(ScanProfile profile)
{
    const int StartCapacity = 16;

    TextBlock[] built = new TextBlock[StartCapacity];
    int count;

    /// <summary>What the blocks' bytes lie in; the rope that takes the blocks takes it too.</summary>
    public IDisposable? SourceHandle { get; set; }

    public void Add(TextBlock block)
    {
        if (count == built.Length) Array.Resize(ref built, 2 * count);
        built[count++] = block;
    }

    public void AddChars(ReadOnlySpan<char> text)
    {
        while (!text.IsEmpty)
        {
            var cut = text.Length > TextBlock.TargetChars ? ChooseCut(text, TextBlock.TargetChars) : text.Length;
            Add(TextBlock.FromChars(text[..cut], profile));
            text = text[cut..];
        }
    }

    /// <summary>Hands the blocks over; the builder starts again without any.</summary>
    public TextBlock[] TakeBlocks(out int blockCount)
    {
        var blocks = built;
        (built, blockCount, count) = (new TextBlock[StartCapacity], count, 0);
        return blocks;
    }

    /// <summary>The end of the first piece of a longer text: after a separator in its second half, else not inside a pair or CR LF.</summary>
    public static int ChooseCut(ReadOnlySpan<char> text, int target)
    {
        var cut = Math.Min(target, text.Length - 1);
        for (var i = cut; i > target / 2; i--)
            if (TextBlock.IsSeparator(text[i - 1]) && !UnicodeData.IsCrlfAt(text, i - 1)) return i;

        if (cut > 0 && char.IsSurrogatePair(text[cut - 1], text[cut])) cut--;
        if (cut > 0 && UnicodeData.IsCrlfAt(text, cut - 1)) cut--;
        return Math.Max(cut, 1);
    }

    public static int ChooseCut(TextBlock block, int target, Span<char> scratch) =>
        target >= block.CharCount ? block.CharCount : ChooseCut(block.Chars(scratch), target);

    /// <summary>The same for UTF-8, counted in bytes.</summary>
    public static int ChooseUtf8Cut(ReadOnlySpan<byte> bytes, int target)
    {
        var cut = Math.Min(target, bytes.Length - 1);
        for (var i = cut; i > target / 2; i--)
            if (EndsWithSeparator(bytes[..i]) && !IsCrlf(bytes, i)) return i;

        for (var steps = 0; steps < 3 && cut > 1 && (bytes[cut] & 0xC0) == 0x80; steps++) cut--;
        if (cut > 0 && IsCrlf(bytes, cut)) cut--;
        return Math.Max(cut, 1);
    }

    static bool EndsWithSeparator(ReadOnlySpan<byte> bytes) =>
        bytes[^1] is (byte)'\n' or (byte)'\r' or >= 0x1C and <= 0x1E || bytes.EndsWith("\u0085"u8) || bytes.EndsWith("\u2029"u8);

    static bool IsCrlf(ReadOnlySpan<byte> bytes, int cut) => bytes[cut - 1] == '\r' && bytes[cut] == '\n';
}
