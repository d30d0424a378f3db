/*
 * Turns the line ranges found by wrapping into TextLine records and a flat list of runs, where
 * each line owns the stretch given by runStart and runCount. Add must be called with ascending
 * starts, because it drops runs that lie behind for good. After the last line, ReorderRunsPerLine
 * lowers trailing white space to the paragraph's level and puts each line's runs in visual order.
 * HandBack then gives out the buffers with their counts.
 */
namespace Halvane;

/// <summary>Collects the lines, and for each the parts of the shaped runs that it shows.</summary>
ref struct LineWriter(in LineBreakInput input, TextLine[] lines, ShapedRun[] orderedRuns)
{
    readonly LineBreakInput input = input;
    /// <summary>
    /// Growing replaces these buffers and returns the old ones to the pool, so the caller must go
    /// on with those from HandBack, not with the ones it passed in.
    /// </summary>
    TextLine[] lines = lines;
    ShapedRun[] orderedRuns = orderedRuns;
    int lineCount, orderedRunCount;

    /// <summary>The first run that can still reach into the next line.</summary>
    int searchStartRunIdx;

    /// <summary>The frame that lines are written for.</summary>
    public int Frame { get; set; } = -1;

    public readonly bool HasLines => lineCount > 0;

    public readonly bool LastLineEndsAt(int codePoint) => lineCount > 0 && lines[lineCount - 1].range.End == codePoint;

    /// <summary>
    /// Needs at least one line. Width and runs stay as they are, so the added code points belong to
    /// the line without being shown.
    /// </summary>
    public readonly void ExtendLastLine(int count)
    {
        ref var line = ref lines[lineCount - 1];
        line.range = new(line.range.start, line.range.length + count);
    }

    public readonly void HandBack(out TextLine[] lines, out int lineCount, out ShapedRun[] orderedRuns, out int orderedRunCount) =>
        (lines, lineCount, orderedRuns, orderedRunCount) = (this.lines, this.lineCount, this.orderedRuns, this.orderedRunCount);

    /// <summary>Adds the line from start to end, both included; what stands from hiddenFromCp on isn't shown.</summary>
    public void Add(int start, int end, float startMargin, int hiddenFromCp = int.MaxValue, bool endedByMandatoryBreak = false)
    {
        // Nothing is added for an empty range or a line without layout content, so a call doesn't
        // guarantee a new line.
        if (end < start || input.HiddenMask != 0 && !HasLayoutContent(start, end)) return;

        var lastShown = Math.Min(end, hiddenFromCp - 1);
        var runStart = orderedRunCount;
        var width = 0f;
        for (var r = searchStartRunIdx; r < input.Runs.Length; r++)
        {
            var run = input.Runs[r];
            if (run.range.End <= start)
            {
                // Later lines start no earlier, so this run can't reach them. A run that goes on
                // past the line's end stays in the search.
                searchStartRunIdx = r + 1;
                continue;
            }
            if (run.range.start > end) break;
            if (!LocateGlyphSpan(ref run, start, lastShown)) continue;

            run.width = SumAdvances(run.glyphStart, run.glyphCount);
            width += run.width;
            EnsureCapacity(ref orderedRuns, orderedRunCount + 1, 512);
            orderedRuns[orderedRunCount++] = run;
        }

        var hanging = input.TrailingHangingWidth(start, lastShown);
        // Trailing white space keeps its glyphs but is counted apart: advances of 108 with 8
        // hanging give a width of 100. The hyphen is added only if the line's last code point is
        // shown.
        Append(new()
        {
            range = new(start, end - start + 1),
            runStart = runStart,
            runCount = orderedRunCount - runStart,
            width = width - hanging + (lastShown == end && input.EndsInHyphen(end) ? input.HyphenWidth : 0),
            trailingWhitespace = hanging,
            startMargin = startMargin,
            frame = Frame,
            endedByMandatoryBreak = endedByMandatoryBreak,
        });
    }

    /// <summary>
    /// The valid runStart matters even without runs, because ReorderRunsPerLine shifts it and takes
    /// a span from it.
    /// </summary>
    public void AddEmptyLine(int start) => Append(new() { range = new(start, 0), runStart = orderedRunCount, frame = -1 });

    void Append(in TextLine line)
    {
        EnsureCapacity(ref lines, lineCount + 1, 128);
        lines[lineCount++] = line;
    }

    /// <summary>
    /// Doubles the buffer, so 512 full entries become 1024. References into the old array must not
    /// be used after the call, as it goes back to the pool.
    /// </summary>
    static void EnsureCapacity<T>(ref T[] array, int required, int least)
    {
        if (array?.Length >= required) return;
        var grown = ArrayPool<T>.Rent(Math.Max(required, array is null or [] ? least : 2 * array.Length));
        array?.CopyTo(grown, 0);
        ArrayPool<T>.Return(array);
        array = grown;
    }

    /// <summary>A line of which all is hidden but its line ending isn't laid out.</summary>
    readonly bool HasLayoutContent(int start, int end)
    {
        var anyHidden = false;
        for (var i = start; i <= end; i++)
        {
            if (input.IsHidden(i)) anyHidden = true;
            else if (!UnicodeData.IsMandatoryBreakChar(input.CodePoints[i])) return true;
        }
        // A line of nothing but its line ending still counts when none of it is hidden; that is an
        // ordinary blank line.
        return !anyHidden;
    }

    /// <summary>Narrows a run to its glyphs from one code point to another, both included; false when it has none there.</summary>
    readonly bool LocateGlyphSpan(ref ShapedRun run, int from, int to)
    {
        var glyphs = input.Glyphs.Slice(run.glyphStart, run.glyphCount);
        var isRtl = run.direction == TextDirection.RightToLeft;
        // In a right-to-left run the high code points come first, so the bounds swap. For clusters
        // 7 6 5 4 and code points 5 to 6, one glyph lies before the span and three before its end,
        // which leaves 6 and 5.
        var first = isRtl ? CountLeading(glyphs, isRtl, to + 1) : CountLeading(glyphs, isRtl, from);
        var end = isRtl ? CountLeading(glyphs, isRtl, from) : CountLeading(glyphs, isRtl, to + 1);
        while (first < end && input.IsHidden(glyphs[first].cluster)) first++;
        while (first < end && input.IsHidden(glyphs[end - 1].cluster)) end--;
        // Hidden glyphs are trimmed only at the two ends; those in the middle stay in the span,
        // and SumAdvances leaves them out of the width.
        run.glyphStart += first;
        run.glyphCount = end - first;
        return first < end;
    }

    /// <summary>Glyphs before the place where a code point would stand: clusters rise, or fall in a right-to-left run.</summary>
    public static int CountLeading(ReadOnlySpan<ShapedGlyph> glyphs, bool isRtl, int codePoint)
    {
        var (low, high) = (0, glyphs.Length);
        while (low < high)
        {
            var middle = (low + high) >> 1;
            // Left to right, this steps over clusters below the code point; right to left, over
            // those at or above it. With clusters 0 1 1 3, code point 2 gives 3, and code point 1
            // gives 1, the first of the equal ones.
            if (glyphs[middle].cluster >= codePoint == isRtl) low = middle + 1;
            else high = middle;
        }
        return low;
    }

    readonly float SumAdvances(int glyphStart, int glyphCount)
    {
        var sum = 0f;
        foreach (ref readonly var glyph in input.Glyphs.Slice(glyphStart, glyphCount))
            if (!input.IsHidden(glyph.cluster)) sum += glyph.advanceX;
        return sum;
    }

    /// <summary>Puts the runs of every line in the order in which they are seen.</summary>
    public void ReorderRunsPerLine()
    {
        // Run this once, when all lines are there; a second pass would reverse the runs again.
        // split counts the runs inserted so far, by which the later lines have moved.
        var (paragraph, split) = (0, 0);
        for (var i = 0; i < lineCount; i++)
        {
            ref var line = ref lines[i];
            while (paragraph + 1 < input.Paragraphs.Length && line.range.start >= input.Paragraphs[paragraph].CpEnd) paragraph++;
            // An empty line at the text's end lies behind every paragraph and takes the level of
            // the last.
            line.paragraphBaseLevel = input.Paragraphs.IsEmpty ? (byte)0 : input.Paragraphs[paragraph].baseLevel;
            line.runStart += split;
            split += LowerTrailingWhitespace(ref line);
            ReorderRuns(orderedRuns.AsSpan(line.runStart, line.runCount), line.paragraphBaseLevel);
        }
    }

    /// <summary>
    /// Rule L1 of UAX #9: white space that ends the line takes the paragraph's level. Returns how many runs were split for that.
    /// </summary>
    int LowerTrailingWhitespace(ref TextLine line)
    {
        var trailing = line.range.End;
        for (var i = trailing - 1; i >= line.range.start; i--)
        {
            // Hidden code points neither end the white space nor extend it.
            if (input.IsHidden(i)) continue;
            if (!UnicodeData.Provider.GetBidiClass(input.CodePoints[i]).IsL1Trailing()) break;
            trailing = i;
        }
        if (trailing == line.range.End) return 0;

        var before = line.runCount;
        for (var r = line.runStart; r < line.runStart + line.runCount; r++)
        {
            ref var run = ref orderedRuns[r];
            if (run.bidiLevel == line.paragraphBaseLevel) continue;
            // Counts the run's glyphs in the trailing white space: all of them lower the whole
            // run, some of them split it.
            var count = 0;
            foreach (ref readonly var glyph in input.Glyphs.Slice(run.glyphStart, run.glyphCount))
                if (glyph.cluster >= trailing && glyph.cluster < line.range.End) count++;
            if (count == run.glyphCount) run.bidiLevel = line.paragraphBaseLevel;
            else if (count > 0)
            {
                SplitRun(r, count, line.paragraphBaseLevel);
                line.runCount++;
                r++;
            }
        }
        return line.runCount - before;
    }

    void SplitRun(int index, int count, byte level)
    {
        EnsureCapacity(ref orderedRuns, orderedRunCount + 1, 512);
        // Moves everything from index on up by one, which leaves the run standing twice; the two
        // are then cut to their parts.
        orderedRuns.AsSpan(index..orderedRunCount++).CopyTo(orderedRuns.AsSpan(index + 1));

        ref var rest = ref orderedRuns[index];
        ref var trailing = ref orderedRuns[index + 1];
        rest.glyphCount -= count;
        trailing.glyphCount = count;
        // The trailing part has the highest code points, which come first in a right-to-left run.
        // Five glyphs from 10 with two trailing give 10 to 11 for the white space and 12 to 14 for
        // the rest; left to right, the rest has 10 to 12 and the white space 13 to 14.
        if (rest.direction == TextDirection.RightToLeft) rest.glyphStart += count;
        else trailing.glyphStart += rest.glyphCount;
        trailing.width = SumAdvances(trailing.glyphStart, count);
        rest.width -= trailing.width;
        trailing.bidiLevel = level;
    }

    /// <summary>Rule L2 of UAX #9, over runs.</summary>
    static void ReorderRuns(Span<ShapedRun> runs, byte baseLevel)
    {
        if (runs.Length < 2) return;
        var (highest, lowest) = (baseLevel, baseLevel);
        foreach (ref readonly var run in runs) (highest, lowest) = (Math.Max(highest, run.bidiLevel), Math.Min(lowest, run.bidiLevel));

        // Goes down to the lowest odd level, reversing every unbroken row of runs at or above the
        // current one. Runs A B C D with levels 0 1 2 1 end up as A D C B.
        for (int level = highest; level >= (lowest | 1); level--)
            for (var i = 0; i < runs.Length; i++)
            {
                var first = i;
                while (i < runs.Length && runs[i].bidiLevel >= level) i++;
                runs[first..i].Reverse();
            }
    }
}
