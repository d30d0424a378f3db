namespace Halvane;

/// <summary>
/// Writes a text as it is shown, piece by piece. The map, when there is one, gets the place of each source unit; for one that isn't shown, the negated
/// bits of the next place.
/// </summary>
ref struct CleanTextWriter
{
    const string ParagraphBreak = "\u2029", LineBreak = "\u2028";

    readonly ReadOnlySpan<char> source;
    readonly Span<int> map;
    ref PooledBuffer<char> output;

    /// <summary>The markup that ends a block; -1 for none. The line ends once something follows on it.</summary>
    int blockEnd = -1;
    bool tookLineEnd, isFormula;

    public CleanTextWriter(ReadOnlySpan<char> source, Span<int> map, ref PooledBuffer<char> output)
    {
        this.source = source;
        this.map = map;
        this.output = ref output;
    }

    public void Copy(int start, int end)
    {
        if (blockEnd >= 0 && start < end)
        {
            if (!isFormula)
            {
                var from = tookLineEnd ? start : SkipLineEnd(start, end);
                Hide(start, from);
                if (from == end) return;
                start = from;
            }
            if (isFormula && UnicodeData.IsMandatoryBreakChar(source[start])) blockEnd = -1;
            else EndBlock();
        }
        if (!map.IsEmpty)
            for (var i = start; i < end; i++) map[i] = output.count + i - start;
        Append(source[start..end]);
    }

    /// <summary>Writes a text in place of markup.</summary>
    public void Replace(int start, int end, string? text, BlockEdge edge)
    {
        if (edge is BlockEdge.Start or BlockEdge.FormulaStart)
        {
            if (blockEnd >= 0) EndBlock();
            text = BeginsLine(start) ? "" : edge is BlockEdge.Start ? ParagraphBreak : LineBreak;
        }
        else if (edge is BlockEdge.End or BlockEdge.FormulaEnd)
        {
            // With a formula ends a line, and with a caption around that a paragraph.
            if (blockEnd < 0 || isFormula && edge is BlockEdge.End)
                (blockEnd, tookLineEnd, isFormula) = (blockEnd < 0 ? start : blockEnd, source[end - 1] is '\r' or '\n', edge is BlockEdge.FormulaEnd);
            text = "";
        }
        else if (blockEnd >= 0 && !string.IsNullOrEmpty(text))
        {
            if (UnicodeData.IsMandatoryBreakChar(text[0])) blockEnd = -1;
            else EndBlock();
        }
        var place = output.count;
        Append(text);
        Hide(start, end);
        if (text is not null && !map.IsEmpty && start < end) map[start] = place;
    }

    void EndBlock()
    {
        if (!map.IsEmpty) map[blockEnd] = output.count;
        blockEnd = -1;
        if (output.Span is not [.., '\r' or '\n']) Append(isFormula ? LineBreak : ParagraphBreak);
    }

    /// <summary>The line of a block goes on behind its markup, with nothing to be seen there.</summary>
    int SkipLineEnd(int start, int end)
    {
        var next = LatexSyntax.SkipSpaces(source[..end], start);
        if (next < end && source[next] is '\r' or '\n')
        {
            tookLineEnd = true;
            next += UnicodeData.IsCrlfAt(source[..end], next) ? 2 : 1;
        }
        return next;
    }

    /// <summary>Nothing stands on the line yet but an indentation, which is taken back.</summary>
    readonly bool BeginsLine(int at)
    {
        var start = ((ReadOnlySpan<char>)output.Span).TrimEnd(" \t").Length;
        if (start > 0 && !UnicodeData.IsMandatoryBreakChar(output[start - 1])) return false;
        if (start == output.count) return true;
        output.count = start;
        for (var i = at - 1; i >= 0 && i < map.Length && (map[i] < 0 ? ~map[i] : map[i]) >= start; i--) map[i] = ~start;
        return true;
    }

    readonly void Hide(int start, int end)
    {
        if (!map.IsEmpty) map[start..end].Fill(~output.count);
    }

    readonly void Append(ReadOnlySpan<char> added)
    {
        output.EnsureCapacity(output.count + added.Length);
        added.CopyTo(output.data.AsSpan(output.count));
        output.count += added.Length;
    }
}
