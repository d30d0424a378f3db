namespace Halvane;

/// <summary>
/// A text of any length in blocks that are quick to edit, with indexes that tell where a character, a paragraph or a height lies.
/// Places are UTF-16 indexes, or code-point indexes where the name says so. For one thread at a time.
/// </summary>
public sealed partial class Rope : ITextDocument, IDisposable
{
    const int StartCapacity = 8;

    readonly Fenwick<int> chars = new();
    readonly Fenwick<int> codepoints = new();
    readonly Fenwick<int> separators = new();
    TextBlock[] blocks = new TextBlock[StartCapacity];
    int blockCount = 1;
    ScanProfile profile;
    char[]? scratch;

    /// <summary>A rope without text. The profile tells which characters can start markup; without one none can.</summary>
    public Rope(ScanProfile? profile = null)
    {
        this.profile = profile ?? new();
        blocks[0] = TextBlock.Empty(this.profile);
        RebuildIndexes(keepMeasured: false);
    }

    public static Rope FromChars(ReadOnlySpan<char> text, ScanProfile? profile = null)
    {
        var rope = new Rope(profile);
        if (text.IsEmpty) return rope;
        var builder = new RopeBuilder(rope.profile);
        builder.AddChars(text);
        rope.AdoptBlocks(builder);
        return rope;
    }

    /// <summary>Raised after each change of the text with the first block whose derived data is stale.</summary>
    public event Action<int>? BlockEdited;

    /// <summary>Raised before <see cref="BlockEdited"/>, whose listeners may edit again: this one tells all edits in their order.</summary>
    internal event Action<EditShape>? Edited;

    /// <summary>What the blocks' bytes lie in: ends with the rope, or when other blocks take their place.</summary>
    public IDisposable? SourceHandle { get; private set; }

    public ScanProfile Profile
    {
        get => profile;
        set
        {
            ArgumentNullException.ThrowIfNull(value);
            if (value == profile) return;
            profile = value;
            foreach (var block in Blocks) block.Resummarize(value);
            RebuildIndexes(keepMeasured: true);
        }
    }

    public int CharCount => chars.Total;
    public int Length => chars.Total;
    public int CodepointCount => codepoints.Total;
    public int ParagraphCount => separators.Total + 1;
    public int BlockCount => blockCount;
    public bool IsEmpty => Length == 0;
    public int Version { get; private set; }

    /// <summary>Long enough for any block, also one that an edit has just made too long.</summary>
    Span<char> Scratch => scratch ??= new char[2 * TextBlock.MaxChars];

    ReadOnlySpan<TextBlock> Blocks => blocks.AsSpan(0, blockCount);

    /// <summary>Takes the builder's blocks in place of the text.</summary>
    public void AdoptBlocks(RopeBuilder builder)
    {
        var removed = CodepointCount;
        ReleaseBlocks();
        SourceHandle = builder.SourceHandle;
        builder.SourceHandle = null;
        blocks = builder.TakeBlocks(out blockCount);
        if (blockCount == 0) blocks[blockCount++] = TextBlock.Empty(profile);
        RebuildIndexes(keepMeasured: false);
        Version++;
        Edited?.Invoke(new(0, removed, CodepointCount));
        BlockEdited?.Invoke(0);
    }

    public void Dispose()
    {
        ReleaseBlocks();
        blocks = [];
        blockCount = 0;
    }

    void ReleaseBlocks()
    {
        foreach (var block in Blocks) block.Release();
        SourceHandle?.Dispose();
        SourceHandle = null;
    }

    /// <summary>A place between two blocks belongs to the one that starts there.</summary>
    public int BlockAtChar(int charIndex, out int offsetInBlock)
    {
        Require((uint)charIndex <= (uint)Length, nameof(charIndex));
        var block = Math.Min(chars.Find(charIndex), blockCount - 1);
        offsetInBlock = charIndex - BlockCharStart(block);
        return block;
    }

    public int BlockAtCodepoint(int cpIndex, out int offsetInBlock)
    {
        Require((uint)cpIndex <= (uint)CodepointCount, nameof(cpIndex));
        var block = Math.Min(codepoints.Find(cpIndex), blockCount - 1);
        offsetInBlock = cpIndex - BlockCodepointStart(block);
        return block;
    }

    public int BlockCharStart(int block) => chars.Prefix(block);
    public int BlockCodepointStart(int block) => codepoints.Prefix(block);
    public int BlockCharCount(int block) => blocks[block].CharCount;
    public int BlockCodepointCount(int block) => blocks[block].CodepointCount;
    public int BlockSeparatorCount(int block) => blocks[block].SeparatorCount;
    public TextBlockFlags BlockFlags(int block) => blocks[block].Flags;
    public bool BlockStartsParagraph(int block) => block == 0 || BlockEndsParagraph(block - 1);
    public bool BlockEndsParagraph(int block) => blocks[block].EndsWithSeparator;

    /// <summary>The paragraph that the block's first character belongs to.</summary>
    public int BlockFirstParagraph(int block) => separators.Prefix(block);

    /// <summary>Between CR and LF this is still the paragraph that they end.</summary>
    public int CharToParagraph(int charIndex)
    {
        var block = BlockAtChar(charIndex, out var offset);
        return BlockFirstParagraph(block) + TextBlock.CountSeparatorsBefore(blocks[block].Chars(Scratch), offset);
    }

    public int ParagraphStartChar(int paragraph)
    {
        Require((uint)paragraph < (uint)ParagraphCount, nameof(paragraph));
        if (paragraph == 0) return 0;
        var block = separators.Find(paragraph - 1);
        return BlockCharStart(block) + TextBlock.CharIndexAfterSeparator(blocks[block].Chars(Scratch), paragraph - 1 - BlockFirstParagraph(block));
    }

    /// <summary>Holds blocks as they are now, whatever becomes of the rope's text.</summary>
    public BlockLease Lease(int first, int count)
    {
        Require((uint)first < (uint)blockCount, nameof(first));
        Require(count > 0 && count <= blockCount - first, nameof(count));
        return new(blocks.AsSpan(first, count).ToArray(), first, BlockCharStart(first), BlockCodepointStart(first), Version);
    }

    static void Require(bool condition, string parameter)
    {
        if (!condition) throw new ArgumentOutOfRangeException(parameter);
    }
}
