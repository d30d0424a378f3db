/*
 * Breaks text greedily: widths add up code point by code point, and once the open line is too
 * wide, it is cut at the last recorded break or, failing that, before the current character.
 * WrapParagraphs drives WrapParagraph over the paragraphs in ascending order, and FinishText
 * closes what is left at the text's end. The state of the open line lives in fields and can
 * outlast a paragraph, so the code points must be visited in order. Finished lines go to a
 * LineWriter. Beside this, the widest stretch without a break is measured for each paragraph.
 */
using static Halvane.LineBreakType;

namespace Halvane;

/// <summary>Walks a text and decides where its lines end.</summary>
ref struct LineWrap
{
    const float FitEpsilon = 0.05f;

    readonly LineBreakInput input;
    readonly float maxWidth;

    // The open line.
    int lineStartCp;
    float lineWidth;
    /// <summary>
    /// The part of lineWidth that is trailing white space; it may stand over the edge without
    /// causing a cut.
    /// </summary>
    float hangingWidth;
    /// <summary>
    /// The last code point before the break, so the next line starts one later. A widthAtLastBreak
    /// of 0 means that there is no break to use.
    /// </summary>
    int lastBreakCp = -1;
    float widthAtLastBreak;

    /// <summary>The line began at the text's start, a mandatory break or a delimiter, not because the one before was full.</summary>
    bool lineIsClean = true;

    float rawMargin;
    float effectiveMaxWidth;

    // The stretch since the last place where a line may end.
    int unbreakableStartCp;
    float unbreakableWidth;
    float paragraphDemand;

    ParagraphBox box = ParagraphBox.Root;
    float boxWidth;
    /// <summary>
    /// Belongs to the code point whose following break is decided next. Code that skips ahead must
    /// set it anew.
    /// </summary>
    bool leftIsHangul;
    int segIdx;
    /// <summary>
    /// A delimiter can reach beyond its paragraph; the next paragraph then starts here.
    /// </summary>
    int resumeCp;

    public LineWrap(in LineBreakInput input, float maxWidth)
    {
        this.input = input;
        this.maxWidth = boxWidth = maxWidth;
        lineStartCp = unbreakableStartCp = input.Paragraphs.IsEmpty ? 0 : input.Paragraphs[0].cpStart;
        leftIsHangul = IsHangulAt(lineStartCp);
        RefreshMargin();
    }

    public float MaxUnbreakableDemand { get; private set; }

    readonly int Count => input.CodePoints.Length;

    public void WrapParagraphs(ref LineWriter writer)
    {
        for (var i = 0; i < input.Paragraphs.Length; i++)
        {
            var paragraph = input.Paragraphs[i];
            var next = i < input.ParagraphBoxes.Length ? input.ParagraphBoxes[i] : ParagraphBox.Root;
            paragraphDemand = 0;
            WrapParagraph(ref writer, paragraph.cpStart, paragraph.CpEnd, next);
            // Must come before the demand is read, because closing the last stretch can still
            // raise it.
            if (paragraph.CpEnd == Count) FinishText(ref writer);
            MaxUnbreakableDemand = Math.Max(MaxUnbreakableDemand, paragraphDemand);
            if (i < input.ParagraphDemands.Length) input.ParagraphDemands[i] = paragraphDemand;
        }
    }

    void WrapParagraph(ref LineWriter writer, int paraStart, int paraEnd, ParagraphBox paragraphBox)
    {
        boxWidth = paragraphBox.frame < 0 ? maxWidth : paragraphBox.width;
        // A line still open from the paragraph before keeps its box, margin and frame.
        if (lineStartCp >= paraStart)
        {
            box = paragraphBox;
            RefreshMargin();
        }
        writer.Frame = box.frame;

        for (var b = Math.Max(paraStart, resumeCp); b < paraEnd; b++)
        {
            b = PassWord(b, paraEnd);
            if (!input.SegmentBreaks.IsEmpty && TryBreakSegment(ref writer, b, out var next))
            {
                // The loop's own step then lands on next. For an empty delimiter that is b again,
                // now taken as text because segIdx has moved on.
                b = next - 1;
                continue;
            }

            var width = input.Widths[b];
            lineWidth += width;
            unbreakableWidth += width;
            // Hidden code points leave the value alone, so they don't interrupt trailing white
            // space.
            if (!input.IsHidden(b)) hangingWidth = LineBreakInput.IsHangingWhitespace(input.CodePoints[b]) ? hangingWidth + width : 0;

            var type = KeepKoreanWord(b, input.GetBreakTypeAfter(b));
            if (type != None) CloseUnbreakableStretch(b);
            // Cut before the break after b is recorded, or the line could end after the very code
            // point that made it too wide. With a width of 35 and code points of 10 each, "ab cd"
            // overflows at c with 40; the line ends after the space at 30, and c opens the next
            // with 10.
            if (lineWidth > effectiveMaxWidth) CutOverflow(ref writer, b);
            if (type == Optional && FitsHyphen(b)) (lastBreakCp, widthAtLastBreak) = (b, lineWidth);
            else if (type == Mandatory)
            {
                writer.Add(lineStartCp, b, rawMargin, endedByMandatoryBreak: true);
                StartLine(b + 1, clean: true);
            }
        }
    }

    /// <summary>Inside a word nothing happens but that the line gets longer. Returns the first place where more may, the last one of the word.</summary>
    int PassWord(int b, int end)
    {
        // Hidden code points and delimiters must be looked at one by one in the main loop.
        if (input.HiddenMask != 0 || !input.SegmentBreaks.IsEmpty) return b;
        var codePoints = input.CodePoints;
        var widths = input.Widths;
        var breakTypes = input.BreakTypes;
        var (start, line, stretch) = (b, lineWidth, unbreakableWidth);
        for (; b + 1 < end && breakTypes[b + 1] == None && codePoints[b] is > UnicodeData.Space and < LineBreaker.FirstHangul; b++)
        {
            // The code point that would overflow is left to the main loop, which can cut the line.
            if (line + widths[b] > effectiveMaxWidth) break;
            line += widths[b];
            stretch += widths[b];
        }
        if (b == start) return b;
        (lineWidth, unbreakableWidth, hangingWidth) = (line, stretch, 0);
        leftIsHangul = IsHangulAt(b);
        return b;
    }

    /// <summary>Between two Korean syllables a line ends only where nothing else is left.</summary>
    LineBreakType KeepKoreanWord(int b, LineBreakType type)
    {
        var rightIsHangul = IsHangulAt(b + 1);
        // The early return may leave leftIsHangul as it is, since the right side is Hangul too.
        // Mandatory breaks pass through.
        if (rightIsHangul && leftIsHangul && type == Optional) return None;
        leftIsHangul = rightIsHangul;
        return type;
    }

    void CutOverflow(ref LineWriter writer, int b)
    {
        // Goes round again because the rest can be too wide for the new line as well. StartLine
        // has cleared the break by then, so the second cut falls before a character.
        while (lineWidth > effectiveMaxWidth && lineWidth - hangingWidth > effectiveMaxWidth)
        {
            // Before a break without a width there is nothing but what is invisible.
            if (widthAtLastBreak > 0)
            {
                writer.Add(lineStartCp, lastBreakCp, rawMargin);
                StartLine(lastBreakCp + 1, clean: false, lineWidth - widthAtLastBreak);
            }
            else if (input.CharacterStart(b) is var start && start > lineStartCp && input.Widths[b] > 0 && hangingWidth == 0)
            {
                // The whole character that b belongs to moves down, so its width is summed from
                // its start.
                writer.Add(lineStartCp, start - 1, rawMargin);
                var width = 0f;
                for (var i = start; i <= b; i++) width += input.Widths[i];
                StartLine(start, clean: false, width);
            }
            else return; // one character wider than the line, or what belongs to it
            hangingWidth = input.TrailingHangingWidth(lineStartCp, b);
        }
    }

    /// <summary>Where there is no better place, a line also ends with a hyphen that hangs over it.</summary>
    readonly bool FitsHyphen(int b) => widthAtLastBreak <= 0 || !input.EndsInHyphen(b) || lineWidth + input.HyphenWidth <= effectiveMaxWidth;

    void StartLine(int start, bool clean, float width = 0)
    {
        (lineStartCp, lineWidth, hangingWidth, lineIsClean) = (start, width, 0, clean);
        (lastBreakCp, widthAtLastBreak) = (-1, 0);
        RefreshMargin();
    }

    void RefreshMargin()
    {
        // Depends on the line's start, the box and its width. A margin of 30 with a marginBase of
        // 10 in a box of 200 leaves 180.
        rawMargin = input.MarginAt(lineStartCp) - box.marginBase;
        effectiveMaxWidth = boxWidth - rawMargin;
    }

    /// <summary>At a delimiter the line ends, unless it is a fresh one that holds the next segment too.</summary>
    bool TryBreakSegment(ref LineWriter writer, int b, out int next)
    {
        next = b;
        while (segIdx < input.SegmentBreaks.Length && input.SegmentBreaks[segIdx].start < b) segIdx++;
        if (segIdx >= input.SegmentBreaks.Length || input.SegmentBreaks[segIdx].start != b) return false;

        // The end is kept between b and the text's end.
        next = Math.Max(b, Math.Min(input.SegmentBreaks[segIdx].End, Count));
        segIdx++;
        CloseUnbreakableStretch(b - 1);

        if (b == lineStartCp)
        {
            // With no line to attach it to, a leading delimiter is treated as ordinary text.
            if (!writer.HasLines) return false;
            writer.ExtendLastLine(next - b);
        }
        else
        {
            // Returning false keeps the delimiter visible within the line; segIdx is already past
            // it, so it isn't tried again.
            if (lineIsClean && SegmentFits(b, next, effectiveMaxWidth - lineWidth)) return false;
            // The range takes in the delimiter, though it isn't shown, so that the next line
            // starts right after it.
            writer.Add(lineStartCp, next - 1, rawMargin, hiddenFromCp: b);
        }

        StartLine(next, clean: true);
        (resumeCp, unbreakableStartCp, unbreakableWidth) = (next, next, 0);
        leftIsHangul = IsHangulAt(next);
        return true;
    }

    readonly bool SegmentFits(int delimiterStart, int delimiterEnd, float remaining)
    {
        // segIdx already points to the following delimiter, which bounds the segment.
        var limit = segIdx < input.SegmentBreaks.Length ? Math.Min(input.SegmentBreaks[segIdx].start, Count) : Count;
        var width = 0f;
        for (var i = delimiterStart; i < delimiterEnd; i++) width += input.Widths[i];
        var end = delimiterEnd;
        while (end < limit)
        {
            width += input.Widths[end++];
            if (input.GetBreakTypeAfter(end - 1) == Mandatory) break;
        }
        // A delimiter of 10 and a segment of 45 that ends in a space of 5 need 50.
        return width - input.TrailingHangingWidth(delimiterEnd, end - 1) <= remaining + FitEpsilon;
    }

    void CloseUnbreakableStretch(int end)
    {
        // Only stretches in the root box count. Trailing white space is taken off: 60 wide with a
        // space of 5 and a margin of 20 demands 75.
        if (end >= unbreakableStartCp && box.frame < 0)
        {
            var margin = input.MarginAt(unbreakableStartCp) - box.marginBase;
            paragraphDemand = Math.Max(paragraphDemand, unbreakableWidth + margin - input.TrailingHangingWidth(unbreakableStartCp, end));
        }
        (unbreakableStartCp, unbreakableWidth) = (end + 1, 0);
    }

    void FinishText(ref LineWriter writer)
    {
        CloseUnbreakableStretch(Count - 1);
        // A text that ends in a line break gets an empty line after it, but one that ends in a
        // delimiter doesn't. With hidden text this also requires that the last line was really
        // written, since Add can drop it.
        if (lineStartCp < Count) writer.Add(lineStartCp, Count - 1, rawMargin);
        else if (Count > 0 && lineStartCp == Count
            && UnicodeData.Provider.GetLineBreakClass(input.CodePoints[^1]) is LineBreakClass.BK or LineBreakClass.CR or LineBreakClass.LF or LineBreakClass.NL
            && (input.HiddenMask == 0 || writer.LastLineEndsAt(Count))) writer.AddEmptyLine(Count);
    }

    readonly bool IsHangulAt(int index) => index < Count && LineBreaker.IsHangul(input.CodePoints[index]);
}
