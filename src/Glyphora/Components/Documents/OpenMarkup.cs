namespace Halvane;

/// <summary>Knows for each block of a document which markup is still open behind it. Blocks are read once, and again after edits.</summary>
sealed class OpenMarkup(Rope document)
{
    readonly List<string?> endings = [];
    AttributeParser? parser;
    int rulesRevision;
    char[] scratch = [];

    /// <summary>The markup that was opened before a block and goes on in it; null for none.</summary>
    public string? Before(int block, AttributeParser reader)
    {
        if (parser != reader || rulesRevision != reader.RulesRevision) endings.Clear();
        (parser, rulesRevision) = (reader, reader.RulesRevision);
        while (endings.Count < block) endings.Add(Read(endings.Count, reader));
        return block > 0 ? endings[block - 1] : null;
    }

    public void ForgetFrom(int block)
    {
        if (block < endings.Count) endings.RemoveRange(block, endings.Count - block);
    }

    string? Read(int block, AttributeParser reader)
    {
        var carried = block > 0 ? endings[block - 1] : null;
        if ((document.BlockFlags(block) & TextBlockFlags.ParseTriggers) == 0) return carried;
        var (start, count) = (carried?.Length ?? 0, document.BlockCharCount(block));
        if (scratch.Length < start + count) scratch = new char[start + count + TextBlock.MaxChars];
        carried?.CopyTo(scratch);
        document.CopyChars(document.BlockCharStart(block), count, scratch.AsSpan(start));
        return reader.CollectOpenMarkup(scratch.AsSpan(0, start + count));
    }
}
