using System.Numerics;

namespace Halvane;

/// <summary>
/// Gives each segment of an outline the colour channels it shows in, so that the two edges of a corner differ: their distances then meet in a
/// sharp corner.
/// </summary>
static class EdgeColoring
{
    const byte CYAN = 6;
    const byte WHITE = 7;
    /// <summary>A turn of more than 8 degrees is a corner.</summary>
    const float CrossThreshold = 0.1411f;

    /// <summary>The contour ends are the last segment of each, counted from the first of the span.</summary>
    public static void ColorAllContours(Span<GlyphCurveCache.Segment> segments, ReadOnlySpan<int> contourEnds)
    {
        var color = CYAN;
        var start = 0;
        foreach (var end in contourEnds)
        {
            var contour = segments[start..(end + 1)];
            start = end + 1;
            if (contour.IsEmpty) continue;
            ColorContour(contour, ref color);
            ComputeCornerFlags(contour);
        }
    }

    static void ColorContour(Span<GlyphCurveCache.Segment> contour, ref byte color)
    {
        var count = contour.Length;
        if (count == 1)
        {
            contour[0].channelMask = WHITE;
            return;
        }

        var corners = count <= 256 ? stackalloc int[count] : new int[count];
        var cornerCount = 0;
        for (var i = 0; i < count; i++)
            if (IsCorner(SegmentExitDir(contour[(i + count - 1) % count]), SegmentEntryDir(contour[i]))) corners[cornerCount++] = i;

        color = SwitchColor(color);
        if (cornerCount == 0)
        {
            foreach (ref var segment in contour) segment.channelMask = color;
        }
        else if (cornerCount == 1)
        {
            var (first, last) = (color, SwitchColor(color));
            color = last;
            for (var j = 0; j < count; j++)
                contour[(corners[0] + j) % count].channelMask = SymmetricalTrichotomy(j, count) switch { < 0 => first, 0 => WHITE, _ => last };
        }
        else
        {
            var initial = color;
            var spline = 0;
            for (var j = 0; j < count; j++)
            {
                var index = (corners[0] + j) % count;
                if (spline + 1 < cornerCount && corners[spline + 1] == index)
                    color = SwitchColorBanned(color, ++spline == cornerCount - 1 ? initial : (byte)0);
                contour[index].channelMask = color;
            }
        }
    }

    static bool IsCorner(Vector2 arriving, Vector2 leaving) =>
        Vector2.Dot(arriving, leaving) <= 0 || MathF.Abs(arriving.X * leaving.Y - arriving.Y * leaving.X) > CrossThreshold;

    static Vector2 SegmentEntryDir(in GlyphCurveCache.Segment s) => Direction(s.p1x - s.p0x, s.p1y - s.p0y, s);
    static Vector2 SegmentExitDir(in GlyphCurveCache.Segment s) => Direction(s.p2x - s.p1x, s.p2y - s.p1y, s);

    static Vector2 Direction(float x, float y, in GlyphCurveCache.Segment s)
    {
        var direction = new Vector2(x, y);
        if (direction.LengthSquared() <= 1e-20f) direction = new(s.p2x - s.p0x, s.p2y - s.p0y);
        var length = direction.Length();
        return length > 1e-10f ? direction / length : Vector2.Zero;
    }

    /// <summary>Cyan, magenta, yellow and round again.</summary>
    static byte SwitchColor(byte color) => (byte)(color << 1 & 7 | color >> 2);

    /// <summary>The next colour, but not one that shares two channels with the banned one.</summary>
    static byte SwitchColorBanned(byte color, byte banned) => (color & banned) is var shared && int.PopCount(shared) == 1 ? (byte)(shared ^ 7) : SwitchColor(color);

    /// <summary>Cuts a contour with one corner in three: -1, 0 and 1.</summary>
    static int SymmetricalTrichotomy(int position, int count) => (int)(position * 2.875 / (count - 1) + 3 - 1.4375 + 0.5) - 3;

    static void ComputeCornerFlags(Span<GlyphCurveCache.Segment> contour)
    {
        for (var i = 0; i < contour.Length; i++)
        {
            int own = contour[i].channelMask;
            int before = contour[(i + contour.Length - 1) % contour.Length].channelMask, after = contour[(i + 1) % contour.Length].channelMask;
            contour[i].cornerFlags = (byte)(
                (int.PopCount(before & own) <= 1 ? 1 : 0) | (int.PopCount(own & after) <= 1 ? 2 : 0) | (~before & own & 7) << 2 | (~after & own) << 5);
        }
    }
}
