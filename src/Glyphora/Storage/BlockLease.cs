/*
 * Keeps a run of blocks referenced so that their text and counts can be read until Dispose gives
 * the references back. The constructor takes one reference on each block and adds up the totals.
 * The block methods count from the first leased block, not from the start of the rope.
 */
namespace Halvane;

/// <summary>Blocks of a rope as they were when leased.</summary>
public sealed class BlockLease : IDisposable
{
    TextBlock[] leased;

    internal BlockLease(TextBlock[] leased, int firstBlock, int charOffset, int codepointOffset, int version)
    {
        // The array is kept, not copied, so nobody may change it afterwards: Dispose releases the
        // blocks it finds there.
        this.leased = leased;
        (FirstBlock, CharOffset, CodepointOffset, Version) = (firstBlock, charOffset, codepointOffset, version);
        foreach (var block in leased)
        {
            block.AddRef();
            CharCount += block.CharCount;
            CodepointCount += block.CodepointCount;
        }
    }

    public int FirstBlock { get; }
    public int CharOffset { get; }
    public int CodepointOffset { get; }
    public int CharCount { get; }
    public int CodepointCount { get; }

    /// <summary>That of the rope at the time.</summary>
    public int Version { get; }

    public int BlockCount => leased.Length;
    public bool IsValid => leased.Length > 0;

    public int BlockCharCount(int i) => leased[i].CharCount;
    public int BlockCodepointCount(int i) => leased[i].CodepointCount;
    public int BlockSeparatorCount(int i) => leased[i].SeparatorCount;
    public TextBlockFlags BlockFlags(int i) => leased[i].Flags;
    public bool BlockEndsParagraph(int i) => leased[i].EndsWithSeparator;

    /// <summary>Copies the blocks one after the other as far as there is room; returns the units copied.</summary>
    public int CopyChars(Span<char> destination)
    {
        var copied = 0;
        // With blocks of 3 and 4 chars and room for 5, the second block is handed the 2 places
        // left.
        for (var i = 0; i < leased.Length && copied < destination.Length; i++) copied += CopyBlockChars(i, destination[copied..]);
        return copied;
    }

    public int CopyBlockChars(int i, Span<char> destination) => CopyBlockChars(i, 0, leased[i].CharCount, destination);
    public int CopyBlockChars(int i, int start, int count, Span<char> destination) => leased[i].CopyChars(start, count, destination);

    public void Dispose()
    {
        foreach (var block in leased) block.Release();
        // With the array empty, a second Dispose releases nothing and IsValid turns false; the
        // totals stay.
        leased = [];
    }
}
