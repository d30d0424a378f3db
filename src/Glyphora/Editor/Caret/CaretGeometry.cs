using Zarnock.Engine;

namespace Halvane;

/// <summary>Where a caret stands in a text as it was last laid out. Places are code points that are drawn; carets have no width.</summary>
sealed class CaretGeometry(GlyphoraBase text)
{
    /// <summary>The glyphs that begin at one code point: how far they reach, and the box of the first.</summary>
    readonly record struct Cluster(int Start, float Left, float Right, float Top, float Bottom) : IComparable<Cluster>
    {
        public int CompareTo(Cluster other) => Start.CompareTo(other.Start);
    }

    /// <summary>In the order of the text.</summary>
    readonly List<Cluster> clusters = [];

    /// <summary>For each code point, its cluster or -1; used while they are collected.</summary>
    int[] clusterAt = [];

    /// <summary>The layout that they were collected from, and its length.</summary>
    (TextProcessor?, int, int) collected;

    public GlyphoraBase Text => text;

    /// <summary>The box that the text is laid out in, as far as it is scrolled.</summary>
    public Rect TextRect => ImageBounds.Translate(text.LayoutBox, text.WindowLocalOffset);

    /// <param name="place">The place.</param>
    /// <param name="affinity">Where a line is wrapped or the direction changes, upstream stays with the character before.</param>
    public Rect CalculateCaretRect(int place, CaretAffinity affinity)
    {
        if (text.Buffers is not { lines.count: > 0, codepoints.count: var count } buffers) return text.GetEmptyLineRect();
        if (collected != (text.TextProcessor, text.TextProcessor!.LayoutCount, count)) CollectClusters(count);
        place = Math.Clamp(place, 0, count);

        var isAtBreak = place < count && UnicodeData.IsMandatoryBreakChar(buffers.codepoints[place]);
        var isBehindBreak = place > 0 && UnicodeData.IsMandatoryBreakChar(buffers.codepoints[place - 1]);
        var isUpstream = affinity is CaretAffinity.Upstream && !isAtBreak && !isBehindBreak;
        ref readonly var line = ref buffers.lines[SelectionHitTest.FindLineAtCodepoint(place, buffers.lines.Span, isUpstream)];

        var found = clusters.BinarySearch(new(place, 0, 0, 0, 0));
        var next = found < 0 ? ~found : found;
        var hasPrevious = next > 0 && clusters[next - 1].Start >= line.range.start;
        // What a justified line adds to a space stands on its right, which is where a word ends that runs to the left.
        var isBehindWord = hasPrevious && buffers.IsWhiteSpaceAt(place) && buffers.IsRtlLevelAt(place) && buffers.IsRtlLevelAt(clusters[next - 1].Start);
        if (hasPrevious && (found < 0 || isUpstream || isAtBreak || isBehindWord))
            return CaretIn(clusters[next - 1], ShareBefore(text, place, clusters[next - 1].Start, next < clusters.Count ? clusters[next].Start : count));
        return !isAtBreak && next < clusters.Count && clusters[next].Start < line.range.End ? CaretIn(clusters[next], 0) : CaretOnEmptyLine(line);
    }

    void CollectClusters(int count)
    {
        collected = (text.TextProcessor, text.TextProcessor!.LayoutCount, count);
        if (clusterAt.Length < count) clusterAt = new int[count * 2];
        clusterAt.AsSpan(0, count).Fill(-1);
        clusters.Clear();
        foreach (ref readonly var glyph in text.ResultGlyphs)
        {
            // The bullet of a list and the like belong to no character.
            if ((uint)glyph.cluster >= count || glyph.shapedGlyphIndex < 0) continue;
            if (clusterAt[glyph.cluster] is >= 0 and var index && clusters[index] is var known)
                clusters[index] = known with { Left = Math.Min(known.Left, glyph.left), Right = Math.Max(known.Right, glyph.right) };
            else
            {
                clusterAt[glyph.cluster] = clusters.Count;
                clusters.Add(new(glyph.cluster, glyph.left, glyph.right, glyph.top, glyph.bottom));
            }
        }
        clusters.Sort();
    }

    /// <summary>How much of the glyphs for some characters lies before a place among these. A ligature is shared evenly among those that take room.</summary>
    public static float ShareBefore(GlyphoraBase text, int place, int start, int end)
    {
        var (before, all) = (0, 0);
        for (var i = start; i < Math.Min(end, text.CodepointCount); i++)
        {
            var codepoint = text.RenderedCodepoints[i];
            if (UnicodeData.IsMandatoryBreakChar(codepoint)) break;
            if (!text.Buffers!.graphemeBreaks[i] || UnicodeData.IsDefaultIgnorable(codepoint) || text.TextProcessor!.IsClusterHiddenFromLayout(i)) continue;
            all++;
            if (i < place) before++;
        }
        return all > 1 ? (float)before / all : 1;
    }

    Rect CaretIn(in Cluster cluster, float share) =>
        Place(float.Lerp(cluster.Left, cluster.Right, text.Buffers!.IsRtlLevelAt(cluster.Start) ? 1 - share : share), cluster.Top, cluster.Bottom - cluster.Top);

    Rect CaretOnEmptyLine(in TextLine line)
    {
        var height = clusters.Count > 0 ? clusters[0].Bottom - clusters[0].Top : text.StrutLineHeight;
        var top = text.Buffers!.HasLineGeometry ? line.top : clusters.Count > 0 ? clusters[0].Top : 0;
        return Place(RangeGeometry.EmptyLineX(text, in line, TextRect.Width, width: 0), top, height);
    }

    /// <summary>From the layout's measures, which count downwards from the top of the box. Spaces at the end of a full line hang out of it; a caret doesn't.</summary>
    Rect Place(float x, float top, float height)
    {
        if (text.WordWrap) x = Math.Clamp(x, 0, Math.Max(0, TextRect.Width));
        return new(TextRect.XMin + x, TextRect.YMax - top - height, 0, height);
    }
}
