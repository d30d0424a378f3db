/*
 * Splits a range of a text into units by walking its code points once from left to right. The
 * enumerator clips the range to what the buffers hold, cuts the flags to the same part and asks a
 * TextUnitWalk where units start. A unit is given out only when the next one starts or the part
 * ends. Counting runs the same walk again, as no result is kept.
 */
namespace Halvane;

/// <summary>
/// The units of a part of a text, one behind the other without gaps: the spaces and signs after a word belong to it. Of a long text, they are those of the part
/// that is laid out.
/// </summary>
public readonly struct TextUnitSequence(GlyphoraBase? text, TextUnit unit, TextRange range)
{
    public int Count
    {
        get
        {
            var count = 0;
            foreach (var _ in this) count++;
            return count;
        }
    }

    public Enumerator GetEnumerator() => new(text, unit, range);

    public ref struct Enumerator
    {
        readonly ReadOnlySpan<int> codepoints;
        readonly ReadOnlySpan<bool> graphemeBreaks;
        readonly int start;
        TextUnitWalk units;
        int cursor;
        int unitStart = -1;

        internal Enumerator(GlyphoraBase? text, TextUnit unit, TextRange range)
        {
            // Without code points the spans stay empty and the first MoveNext returns false.
            if (text?.Buffers is not { codepoints.count: > 0 } buffers) return;
            range = range.ClipTo(buffers.codepoints.count);
            start = range.start;
            var end = range.End;
            codepoints = buffers.codepoints.Span[start..end];
            graphemeBreaks = Part(buffers.graphemeBreaks.Span, end);
            units = new(unit, codepoints, Part(buffers.wordBoundaries.Span, end), buffers.lines.Span, start);
        }

        public TextRange Current { get; private set; }

        public bool MoveNext()
        {
            while (cursor < codepoints.Length)
            {
                var i = cursor++;
                // Places inside a grapheme cluster are passed without asking the walk, so no unit
                // starts there. Place 0 opens one in any case. With words, "ab cd" starts units at
                // 0 and 3, which gives 0..3 and 3..5.
                if (i > 0 && !graphemeBreaks.IsEmpty && !graphemeBreaks[i] || !units.Starts(i)) continue;
                var previous = unitStart;
                unitStart = i;
                if (previous >= 0) return Found(previous, i);
            }
            if (unitStart < 0) return false;
            // The last unit has no successor to end it, so it runs to the end of the part. The
            // reset to -1 makes the next call return false.
            var last = unitStart;
            unitStart = -1;
            return Found(last, codepoints.Length);
        }

        bool Found(int from, int to)
        {
            Current = new(start + from, to - from);
            return true;
        }

        /// <summary>
        /// Flags that don't reach the end count as missing: words then fall back to clusters.
        /// </summary>
        readonly ReadOnlySpan<bool> Part(ReadOnlySpan<bool> flags, int end) => flags.Length < end ? default : flags[start..end];
    }
}
