namespace Halvane;

/// <summary>
/// Knows for each block of a document which markup is still open behind it. Blocks are read once, and again after edits. A block may end within markup:
/// each is read with the next one.
/// </summary>
sealed class OpenMarkup(Rope document)
{
    /// <param name="Markup">What is open, one after the other; null for nothing.</param>
    /// <param name="Pieces">Where each piece of it ends there, and in the document.</param>
    /// <param name="UndividedFrom">The block in which something begins that goes on there and has to be read as a whole; null for nothing.</param>
    readonly record struct Ending(string? Markup, (int End, int Place)[] Pieces, int? UndividedFrom = null);

    /// <summary>Of what is longer than so many blocks, only a part is read. There a row of a table may be cut, so that one more block is needed.</summary>
    public const int MostUndivided = 32;

    /// <summary>Stands for a table among places where markup is opened.</summary>
    public const int Table = -1;

    readonly List<Ending> endings = [];
    AttributeParser? parser;
    int rulesRevision;
    char[] scratch = [];

    /// <summary>The markup that was opened before a block and goes on in it; null for none.</summary>
    public string? Before(int block, AttributeParser reader)
    {
        if (parser != reader || rulesRevision != reader.RulesRevision) endings.Clear();
        (parser, rulesRevision) = (reader, reader.RulesRevision);
        while (endings.Count < block) endings.Add(Read(endings.Count, reader));
        return EndingBefore(block).Markup;
    }

    /// <summary>The block to begin with so that another one is shown as it should be.</summary>
    public int StartFor(int block, AttributeParser reader)
    {
        Before(block, reader);
        var start = StartFor(block);
        return start == block && EndingBefore(block).UndividedFrom < block ? block - 1 : start;
    }

    /// <summary>The block to end with so that what goes on behind another one is shown as a whole.</summary>
    public int EndFor(int block, AttributeParser reader)
    {
        var end = block;
        while (end + 1 < document.BlockCount && GoesOn())
            if (++end - block > MostUndivided) return block + 1;
        return end;

        bool GoesOn()
        {
            Before(end + 1, reader);
            return EndingBefore(end + 1).UndividedFrom <= block;
        }
    }

    int StartFor(int block)
    {
        var before = EndingBefore(block);
        if (before.UndividedFrom is { } start && block - start <= MostUndivided) return start;
        // Three backticks that go on before three others would be six. What stands between them is read again.
        return before.Markup is [.., var last] && document[document.BlockCharStart(block)] == last ? StartFor(block - 1) : block;
    }

    /// <summary>Where a piece of <see cref="Before"/> ends in the document, by where it ends there; null where none does.</summary>
    public int? PlaceOf(int block, int end)
    {
        foreach (var piece in EndingBefore(block).Pieces)
            if (piece.End == end) return piece.Place;
        return null;
    }

    /// <summary>Finds the markup that goes on before a block and is closed in it or further down: where its opening ends in the document.</summary>
    public List<int> FindClosedFrom(int block, AttributeParser reader)
    {
        Before(block, reader);
        var (start, closed) = (EndingBefore(block), new List<int>());
        var open = start.Pieces.Select(static piece => piece.Place).ToList();
        if (start.UndividedFrom is not null) open.Add(Table);
        for (var i = block + 1; open.Count > 0 && i <= document.BlockCount; i++)
        {
            Before(i, reader);
            var ending = EndingBefore(i);
            closed.AddRange(open.Where(place =>
                place == Table ? ending.UndividedFrom != start.UndividedFrom : !Array.Exists(ending.Pieces, piece => piece.Place == place)));
            open.RemoveAll(closed.Contains);
        }
        return closed;
    }

    public void ForgetFrom(int block)
    {
        block = Math.Max(0, block - 1);
        if (block < endings.Count) endings.RemoveRange(block, endings.Count - block);
    }

    Ending EndingBefore(int block) => block > 0 && block <= endings.Count ? endings[block - 1] : new(null, []);

    Ending Read(int block, AttributeParser reader)
    {
        var first = StartFor(block);
        var carried = EndingBefore(first);
        if (first == block && carried.Markup is null && (document.BlockFlags(block) & TextBlockFlags.ParseTriggers) == 0) return carried;
        var (start, count) = (carried.Markup?.Length ?? 0, document.BlockCharStart(block) + document.BlockCharCount(block) - document.BlockCharStart(first));
        var end = start + count;
        if (block + 1 < document.BlockCount) count += document.BlockCharCount(block + 1);
        if (scratch.Length < start + count) scratch = new char[start + count + TextBlock.MaxChars];
        carried.Markup?.CopyTo(scratch);
        var offset = document.BlockCharStart(first) - start;
        document.CopyChars(offset + start, count, scratch.AsSpan(start));
        var markup = reader.CollectOpenMarkup(scratch.AsSpan(0, start + count), end);
        var (pieces, length) = (new List<(int, int)>(), 0);
        foreach (var (from, to) in reader.OpenMarkupPlaces) pieces.Add((length += to - from, PlaceOf(first, to) ?? offset + to));
        if (reader.UndividedFrom is not { } place) return new(markup, [.. pieces]);
        var undivided = place < start ? carried.UndividedFrom : document.BlockAtChar(offset + place, out _);
        return new(block + 1 - undivided < MostUndivided ? markup : markup + reader.Reopening, [.. pieces], undivided);
    }
}
