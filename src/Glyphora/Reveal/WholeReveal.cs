using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// Counts the units of a long text, of which only the part around the view is laid out: what stands before that counts as well. All of the text is read when it has
/// changed, but never laid out: of what is out of view, the lines are known as well as the height is.
/// </summary>
sealed class WholeReveal
{
    static int lastRevision;

    readonly ParagraphAnalyzer analyzer;
    readonly List<Range> ranges = [];
    string text = "";
    bool isPerRange, hasLines;
    int linesRevision;

    /// <param name="Text">In code points of the whole text.</param>
    /// <param name="Unit">What is counted in it.</param>
    /// <param name="Parameters">What is written for it.</param>
    public record struct Range(TextRange Text, TextUnit Unit, ModifierParameters Parameters)
    {
        /// <summary>How many units there are to reveal, and the last of them that is the range's own.</summary>
        public int Total, Last = RevealUnits.None;
    }

    public WholeReveal() => analyzer = new(Buffers);

    public GlyphoraBuffers Buffers { get; } = new();
    public RevealUnits Units { get; } = new();
    public ReadOnlySpan<Range> Ranges => CollectionsMarshal.AsSpan(ranges);

    /// <summary>Another one when the text or its ranges are others. All texts count together.</summary>
    public int Revision { get; private set; }

    /// <summary>Counts anew where something has changed.</summary>
    /// <param name="parser">Has read the text.</param>
    /// <param name="found">In the order in which they are applied.</param>
    /// <param name="perRange">Each range is counted by itself.</param>
    public void Follow(AttributeParser parser, List<Range> found, bool perRange)
    {
        var shown = parser.WholeText!;
        var isSame = (object)shown == text && perRange == isPerRange && found.Count == ranges.Count;
        for (var i = 0; i < found.Count && isSame; i++) isSame = (found[i].Text, found[i].Unit) == (ranges[i].Text, ranges[i].Unit);
        var hasOtherLines = linesRevision != parser.WholeDocument!.LinesRevision && found.Exists(static range => range.Unit == TextUnit.Line);
        if (isSame && !hasOtherLines)
        {
            for (var i = 0; i < found.Count; i++) ranges[i] = found[i] with { Total = ranges[i].Total, Last = ranges[i].Last };
            return;
        }
        if (!isSame) Revision = Interlocked.Increment(ref lastRevision);
        if ((object)shown != text) Analyze(shown);
        hasLines = false;
        if (found.Exists(static range => range.Unit == TextUnit.Line)) FindLines(parser);
        Count(found, perRange);
    }

    /// <summary>Counts in a text without lines.</summary>
    public void Count(string shown, List<Range> found, bool perRange)
    {
        Analyze(shown);
        Count(found, perRange);
    }

    /// <summary>Gives the units of what is laid out the numbers that they have in the whole text.</summary>
    /// <param name="part">What is laid out, numbered from its start.</param>
    /// <param name="range">The range that is counted there, or none for all of them.</param>
    /// <param name="covered">Where that lies in the part.</param>
    /// <param name="parser">Knows where the part lies.</param>
    /// <returns>The range in the whole text, or none where there is nothing to number.</returns>
    public int Continue(RevealUnits part, int range, TextRange covered, AttributeParser parser)
    {
        var numbers = part.Ordinals;
        var (found, before) = (RevealUnits.None, 0);
        for (var i = covered.start; i < covered.End; i++)
        {
            if (numbers[i] == RevealUnits.None || part.RangeOf[i] == RevealUnits.None || range != RevealUnits.None && part.RangeOf[i] != range) continue;
            if (found == RevealUnits.None)
            {
                var place = parser.ToWhole(i);
                if (place >= Units.Length || Units.RangeOf[place] == RevealUnits.None || Units.Ordinals[place] == RevealUnits.None) return RevealUnits.None;
                (found, before) = (Units.RangeOf[place], Units.Ordinals[place] - numbers[i]);
            }
            numbers[i] += before;
        }
        return found;
    }

    /// <summary>For who counts other units in the text: those of the ranges are counted anew after that.</summary>
    public void Lend(AttributeParser parser)
    {
        FindLines(parser);
        ranges.Clear();
    }

    public void Return()
    {
        Buffers.EnsureReturnBuffers();
        analyzer.Clear();
        Units.Return();
    }

    void Analyze(string shown)
    {
        text = shown;
        Buffers.EnsureRentBuffers(shown.Length);
        Buffers.Reset();
        analyzer.Read(shown);
        analyzer.Begin(TextDirection.Auto);
        for (var i = 0; i < analyzer.JobCount; i++) analyzer.RunJob(i);
        analyzer.Finish();
    }

    void Count(List<Range> counted, bool perRange)
    {
        isPerRange = perRange;
        ranges.Clear();
        ranges.AddRange(counted);
        var all = new TextRange(0, Buffers.codepoints.count);
        var found = CollectionsMarshal.AsSpan(ranges);
        Units.Begin(all.length);
        for (var i = 0; i < found.Length; i++) Units.Cover(i, found[i].Text);
        var total = isPerRange || found.IsEmpty ? 0 : Units.NumberAll(Buffers, found[0].Unit, all);
        for (var i = 0; i < found.Length; i++) found[i].Total = isPerRange ? Units.NumberRange(Buffers, found[i].Unit, i, found[i].Text) : total;
        for (var i = 0; i < all.length; i++)
            if (Units.RangeOf[i] is not RevealUnits.None and var range) found[range].Last = Math.Max(found[range].Last, Units.Ordinals[i]);
    }

    /// <summary>Of each block of the document it is known, or estimated, how many lines begin in it.</summary>
    void FindLines(AttributeParser parser)
    {
        var document = parser.WholeDocument!;
        if (hasLines && linesRevision == document.LinesRevision) return;
        (hasLines, linesRevision) = (true, document.LinesRevision);
        Buffers.lines.FakeClear();
        var pieces = new List<TextRange>();
        for (var (block, start, next) = (0, 0, 0); block < document.BlockCount; block++)
        {
            var end = block + 1 < document.BlockCount ? parser.DocumentToWhole(document.BlockCodepointStart(block + 1)) : Buffers.codepoints.count;
            pieces.Clear();
            for (; next < Buffers.paragraphs.count && Buffers.paragraphs[next].cpStart < end; next++)
            {
                var paragraph = new TextRange(Buffers.paragraphs[next].cpStart, Buffers.paragraphs[next].cpCount);
                pieces.Add(paragraph.Intersect(TextRange.Between(start, end)));
                if (paragraph.End > end) break;
            }
            AddLines(pieces, document.BlockLines(block));
            start = end;
        }
    }

    /// <summary>Breaks paragraphs into so many lines, all of about one length.</summary>
    void AddLines(List<TextRange> paragraphs, int count)
    {
        var (least, length) = (0, paragraphs.Count == 0 ? 1 : paragraphs.Max(static paragraph => paragraph.length) + 1);
        while (length - least > 1)
        {
            var middle = (least + length) / 2;
            if (paragraphs.Sum(paragraph => LinesOf(paragraph, middle)) > count) least = middle;
            else length = middle;
        }
        var spare = count - paragraphs.Sum(paragraph => LinesOf(paragraph, length));
        foreach (var paragraph in paragraphs)
        {
            var lines = LinesOf(paragraph, length);
            var more = Math.Clamp(spare, 0, LinesOf(paragraph, Math.Max(1, least)) - lines);
            (lines, spare) = (lines + more, spare - more);
            for (var i = 0; i < lines; i++)
            {
                var start = paragraph.start + (int)((long)paragraph.length * i / lines);
                while (start < paragraph.End && !Buffers.graphemeBreaks[start]) start++;
                Buffers.lines.Add(new() { range = new(start, 0) });
            }
        }

        static int LinesOf(TextRange paragraph, int length) => Math.Max(1, (paragraph.length + length - 1) / length);
    }
}
