using static Halvane.LineBreakType;

namespace Halvane;

/// <summary>
/// Breaks shaped text into lines that fit a width, each as full as can be. Spaces at a line's end hang over it, and Korean words
/// stay whole.
/// </summary>
public static class LineBreaker
{
    internal const int FirstHangul = 0x1100;

    /// <summary>
    /// Fills the lines and the runs of each from left to right; the arrays come from the pool and are replaced when too small.
    /// </summary>
    /// <param name="input">The text.</param>
    /// <param name="maxWidth">The width of the root box.</param>
    /// <param name="unbreakableDemand">The widest stretch of the root box that can't be broken.</param>
    /// <param name="measureOnly">Leaves the runs in the order of the text.</param>
    public static void BreakLines(in LineBreakInput input, float maxWidth, ref TextLine[] lines, out int lineCount,
        ref ShapedRun[] orderedRuns, out int orderedRunCount, out float unbreakableDemand, bool measureOnly = false)
    {
        (lineCount, orderedRunCount, unbreakableDemand) = (0, 0, 0);
        if (input.CodePoints.IsEmpty) return;

        var writer = new LineWriter(input, lines, orderedRuns);
        var wrap = new LineWrap(input, maxWidth);
        wrap.WrapParagraphs(ref writer);
        unbreakableDemand = wrap.MaxUnbreakableDemand;
        if (!measureOnly) writer.ReorderRunsPerLine();
        writer.HandBack(out lines, out lineCount, out orderedRuns, out orderedRunCount);
    }

    /// <summary>The width of the widest line when only mandatory breaks end one.</summary>
    /// <param name="suppressedBreaks">Boundaries that don't count as breaks, the last one first.</param>
    public static float ComputeMaxLineWidthAtMandatoryBreaks(in LineBreakInput input, bool measureTrailingWhitespace,
        ReadOnlySpan<int> suppressedBreaks = default)
    {
        var (widest, width, start) = (0f, 0f, 0);
        for (var i = 0; i < input.CodePoints.Length; i++)
        {
            width += input.Widths[i];
            if (input.GetBreakTypeAfter(i) != Mandatory && i + 1 < input.CodePoints.Length) continue;
            while (suppressedBreaks is [.., var next] && next < i + 1) suppressedBreaks = suppressedBreaks[..^1];
            if (suppressedBreaks is [.., var suppressed] && suppressed == i + 1 && i + 1 < input.CodePoints.Length) continue;

            if (!measureTrailingWhitespace) width -= input.TrailingHangingWidth(start, i);
            widest = Math.Max(widest, width + input.MarginAt(start));
            (width, start) = (0, i + 1);
        }
        return widest;
    }

    /// <summary>
    /// Raises the least width that a part of the text can be wrapped in, and the width at which it needs no wrapping.
    /// </summary>
    public static void MeasureIntrinsic(in LineBreakInput input, int start, int end, float marginBase, ref float minContent, ref float maxContent)
    {
        var segment = (Start: start, Width: 0f);
        var line = (Start: start, Width: 0f);
        for (var i = start; i < end; i++)
        {
            segment.Width += input.Widths[i];
            line.Width += input.Widths[i];
            var type = input.GetBreakTypeAfter(i);
            if (type == Optional && i + 1 < end && IsHangul(input.CodePoints[i]) && IsHangul(input.CodePoints[i + 1])) type = None;

            if (type != None || i + 1 == end) CloseStretch(input, ref segment, i, marginBase, ref minContent);
            if (type == Mandatory || i + 1 == end) CloseStretch(input, ref line, i, marginBase, ref maxContent);
        }
    }

    static void CloseStretch(in LineBreakInput input, ref (int Start, float Width) stretch, int end, float marginBase, ref float widest)
    {
        var width = stretch.Width + input.MarginAt(stretch.Start) - marginBase - input.TrailingHangingWidth(stretch.Start, end);
        widest = Math.Max(widest, width);
        stretch = (end + 1, 0);
    }

    internal static bool IsHangul(int codePoint) => codePoint >= FirstHangul && UnicodeData.Provider.GetLineBreakClass(codePoint).IsHangul();
}
