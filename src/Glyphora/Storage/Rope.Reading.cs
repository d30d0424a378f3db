/*
 * Reads the text by UTF-16 unit or by code point. A position is first turned into a block and an
 * offset within it, and the block answers the rest. Strings and comparisons both go through
 * CopyChars; comparisons copy piece by piece into Scratch and so overwrite what it held.
 */
namespace Halvane;

partial class Rope
{
    public char this[int charIndex]
    {
        get
        {
            // As uint a negative index becomes huge, so one comparison checks both ends. Length
            // itself is no valid index here, though it is a valid start for CopyChars.
            Require((uint)charIndex < (uint)Length, nameof(charIndex));
            var block = BlockAtChar(charIndex, out var offset);
            return blocks[block].CharAt(offset);
        }
    }

    /// <summary>Between the halves of a pair the answer is the code point after it.</summary>
    public int CharToCodepointIndex(int charIndex)
    {
        // Adds the code points before the block to those before the offset: in "a😀b", unit 3 is
        // code point 2.
        var block = BlockAtChar(charIndex, out var offset);
        return BlockCodepointStart(block) + blocks[block].CharToCodepointIndex(offset);
    }

    public int CodepointToCharIndex(int cpIndex)
    {
        var block = BlockAtCodepoint(cpIndex, out var offset);
        return BlockCharStart(block) + blocks[block].CodepointToCharIndex(offset);
    }

    public int CopyTo(Span<char> destination) => CopyChars(0, Length, destination);
    public int CopyTo(int start, int count, Span<char> destination) => CopyChars(start, count, destination);

    /// <summary>Copies as much of the range as there is and fits; returns the units copied.</summary>
    public int CopyChars(int start, int count, Span<char> destination)
    {
        Require((uint)start <= (uint)Length, nameof(start));
        Require(count >= 0, nameof(count));
        // With 10 units in the text, start 7, count 5 and room for 2, two are copied.
        count = Math.Min(Math.Min(count, Length - start), destination.Length);
        if (count == 0) return 0;

        var block = BlockAtChar(start, out var offset);
        // The offset holds for the first block only; later ones are read from their beginning. The
        // count was cut to what exists, so the loop ends before the blocks do.
        for (var copied = 0; copied < count; offset = 0)
            copied += blocks[block++].CopyChars(offset, count - copied, destination[copied..]);
        return count;
    }

    public int CopyCodepointRange(int startCodepoint, int codepointCount, Span<char> destination)
    {
        if (codepointCount < 1) return 0;
        var (start, length) = CharRange(startCodepoint, codepointCount);
        return CopyChars(start, length, destination);
    }

    public string GetCodepointRange(int codepointIndex, int codepointCount)
    {
        if (codepointCount < 1) return "";
        var (start, length) = CharRange(codepointIndex, codepointCount);
        return Substring(start, length);
    }

    public override string ToString() => Substring(0, Length);

    /// <summary>
    /// Writes straight into the new string, whose length must therefore be exact. Rope and start
    /// travel as state, which lets the lambda be static.
    /// </summary>
    string Substring(int start, int length) =>
        string.Create(length, (Rope: this, start), static (text, source) => source.Rope.CopyChars(source.start, text.Length, text));

    (int Start, int Length) CharRange(int startCodepoint, int codepointCount)
    {
        var start = CodepointToCharIndex(startCodepoint);
        // The count is cut before it is added, so even int.MaxValue can't overflow: from 8 of 10
        // code points, a count of 5 ends at 10.
        return (start, CodepointToCharIndex(startCodepoint + Math.Min(codepointCount, CodepointCount - startCodepoint)) - start);
    }

    /// <summary>0 outside the text, U+FFFD for a lone surrogate.</summary>
    public int GetCodepointAt(int codepointIndex)
    {
        if ((uint)codepointIndex >= (uint)CodepointCount) return 0;
        var block = BlockAtCodepoint(codepointIndex, out var offset);
        return blocks[block].CodepointAt(offset);
    }

    /// <summary>
    /// A pair counts where its first half lies: in "a😀", units 0 and 1 give 2, and unit 2 alone
    /// gives 0.
    /// </summary>
    public int CountCodepoints(int charStart, int charCount) =>
        charCount < 1 ? 0 : CharToCodepointIndex(charStart + charCount) - CharToCodepointIndex(charStart);

    /// <summary>The place itself within the text, or the one before it where it would part a surrogate pair.</summary>
    public int SnapToPairBoundary(int charPosition)
    {
        // In "a😀", 2 becomes 1 and 99 becomes 3.
        var position = Math.Clamp(charPosition, 0, Length);
        return SplitsPairAt(position) ? position - 1 : position;
    }

    /// <summary>
    /// The ends of the text never part a pair, and ruling them out keeps both reads in range.
    /// </summary>
    bool SplitsPairAt(int index) => index > 0 && index < Length && char.IsLowSurrogate(this[index]) && char.IsHighSurrogate(this[index - 1]);

    public bool ContentEquals(ReadOnlySpan<char> other) => other.Length == Length && ContentEquals(0, other);

    /// <summary>The text goes on like this from a place.</summary>
    public bool ContentEquals(int start, ReadOnlySpan<char> other) =>
        start >= 0 && Length - start >= other.Length && CommonPrefixLength(start, other) == other.Length;

    int CommonPrefixLength(int start, ReadOnlySpan<char> other)
    {
        for (var at = 0; at < other.Length;)
        {
            var chunk = Scratch[..CopyChars(start + at, other.Length - at, Scratch)];
            var common = chunk.CommonPrefixLength(other[at..]);
            at += common;
            // A shorter match means a difference was found. An empty chunk means the text is over,
            // and without that check the loop would never end.
            if (common < chunk.Length || chunk.IsEmpty) return at;
        }
        return other.Length;
    }

    /// <summary>How many of the last units are the same.</summary>
    int CommonSuffixLength(ReadOnlySpan<char> other)
    {
        // The argument may not be longer than the text, or the copy would start below 0 and fail.
        for (var found = 0; found < other.Length;)
        {
            var size = Math.Min(other.Length - found, Scratch.Length);
            var chunk = Scratch[..CopyChars(Length - found - size, size, Scratch)];
            // The piece just ahead of what already matched. For 10 units and room for 4, the
            // pieces are 6 to 9, 2 to 5, then 0 and 1.
            var wanted = other[..^found][^size..];
            for (var i = size - 1; i >= 0; i--, found++)
                if (chunk[i] != wanted[i]) return found;
        }
        return other.Length;
    }
}
