/*
 * Turns an outline into one byte per texel, 1 inside and 0 outside. YMonotoneSplit has to run
 * first, because ComputeWinding counts at most one crossing per piece and row. ComputeWinding
 * sorts the pieces by lower end, and in each row of the band adds up the directions of the
 * crossings from left to right. TryCross finds where a piece meets the row's centre line, with the
 * help of SolveQuadratic if it is curved.
 */
namespace Halvane;

// Which texels lie inside: rows are crossed by pieces that only rise or only fall.
static unsafe partial class SdfCore
{
    public struct MonoSegment
    {
        public float p0x, p0y, p1x, p1y, p2x, p2y;
        public float yMin, yMax;
        /// <summary>1 upwards, -1 downwards.</summary>
        public int windingDir;
        public bool isLinear;
    }

    readonly struct ByLowerEnd : IComparer<MonoSegment>
    {
        public int Compare(MonoSegment a, MonoSegment b) => a.yMin.CompareTo(b.yMin);
    }

    /// <summary>Cuts each segment at its highest or lowest point. The output holds two pieces for every segment.</summary>
    public static int YMonotoneSplit(ReadOnlySpan<GlyphCurveCache.Segment> segments, Span<MonoSegment> output)
    {
        var count = 0;
        foreach (ref readonly var s in segments)
        {
            var bend = s.p0y - 2 * s.p1y + s.p2y;
            // Here the slope in y is zero. Heights 0, 1, 0 give a bend of -2 and t = 0.5, so the
            // curve is cut at its top, 0.5. A t at or beyond an end needs no cut.
            var t = MathF.Abs(bend) > 1e-10f ? (s.p0y - s.p1y) / bend : 0;
            if (t > 1e-6f && t < 0.999999f)
            {
                var mt = 1 - t;
                float q0x = s.p0x * mt + s.p1x * t, q0y = s.p0y * mt + s.p1y * t, q1x = s.p1x * mt + s.p2x * t, q1y = s.p1y * mt + s.p2y * t;
                float mx = q0x * mt + q1x * t, my = q0y * mt + q1y * t;
                output[count++] = CreateMonoSegment(s.p0x, s.p0y, q0x, q0y, mx, my);
                output[count++] = CreateMonoSegment(mx, my, q1x, q1y, s.p2x, s.p2y);
            }
            else output[count++] = CreateMonoSegment(s.p0x, s.p0y, s.p1x, s.p1y, s.p2x, s.p2y);
        }
        return count;
    }

    static MonoSegment CreateMonoSegment(float p0x, float p0y, float p1x, float p1y, float p2x, float p2y) => new()
    {
        p0x = p0x, p0y = p0y, p1x = p1x, p1y = p1y, p2x = p2x, p2y = p2y,
        yMin = Math.Min(p0y, p2y),
        yMax = Math.Max(p0y, p2y),
        windingDir = p0y < p2y ? 1 : -1,
        isLinear = MathF.Abs((p1x - p0x) * (p2y - p0y) - (p1y - p0y) * (p2x - p0x)) < 1e-5f,
    };

    /// <summary>Marks the band's texels that the outline winds around, however often.</summary>
    public static void ComputeWinding(Span<MonoSegment> pieces, int tileSize, in Transform transform, byte* signs, in Band band)
    {
        new Span<byte>(signs, tileSize * tileSize).Clear();
        pieces.Sort(new ByLowerEnd());
        var counters = stackalloc int[band.XMax + 1];
        var first = 0;
        for (var y = band.YMin; y <= band.YMax; y++)
        {
            new Span<int>(counters, band.XMax + 1).Clear();
            var rowY = transform.CenterY(y);
            while (first < pieces.Length && pieces[first].yMax <= rowY) first++;
            for (var i = first; i < pieces.Length; i++)
            {
                ref readonly var piece = ref pieces[i];
                // The pieces are sorted by lower end, so the rest start above this row too.
                if (piece.yMin > rowY) break;
                // The lower end counts and the upper does not, so two rising pieces that join
                // exactly on the row's centre are counted once. Level pieces drop out here as
                // well.
                if (rowY >= piece.yMax || !TryCross(piece, rowY, out var crossing)) continue;
                // The first texel whose centre lies right of the crossing: at 2.3 texels it is
                // column 2 with its centre at 2.5, at 2.7 it is column 3.
                var column = (int)((crossing + transform.OffsetX) * transform.Scale + 0.5f);
                // A crossing right of the band changes no texel in it, as the sum runs rightwards.
                if ((uint)column <= (uint)band.XMax) counters[column] += piece.windingDir;
            }

            var winding = 0;
            var row = signs + y * tileSize;
            for (var x = 0; x <= band.XMax; x++)
            {
                winding += counters[x];
                if (x >= band.XMin) row[x] = (byte)(winding != 0 ? 1 : 0);
            }
        }
    }

    static bool TryCross(in MonoSegment piece, float y, out float x)
    {
        x = 0;
        if (piece.isLinear)
        {
            var rise = piece.p2y - piece.p0y;
            if (MathF.Abs(rise) < 1e-9f) return false;
            x = piece.p0x + (y - piece.p0y) / rise * (piece.p2x - piece.p0x);
            return true;
        }
        // The piece passes a height only once, so either root will do.
        if (SolveQuadratic(piece.p0y - 2 * piece.p1y + piece.p2y, 2 * (piece.p1y - piece.p0y), piece.p0y - y, out var t) == 0) return false;
        var mt = 1 - t;
        x = mt * mt * piece.p0x + 2 * t * mt * piece.p1x + t * t * piece.p2x;
        return true;
    }

    /// <summary>The number of roots from 0 to 1, and one of them.</summary>
    public static int SolveQuadratic(float a, float b, float c, out float t0)
    {
        t0 = -1;
        if (MathF.Abs(a) < 1e-8f)
        {
            if (MathF.Abs(b) < 1e-8f) return 0;
            t0 = -c / b;
            return IsOnCurve(t0) ? 1 : 0;
        }
        var discriminant = b * b - 4 * a * c;
        // Slightly below zero is rounding where the curve just touches the height; it counts as a
        // double root.
        if (discriminant < -1e-7f) return 0;
        var root = MathF.Sqrt(Math.Max(discriminant, 0));
        // b and the root are added with equal signs, so that they never cancel. For 1, -3, 2 this
        // gives q = 2 and the roots 2 and 1, of which only 1 is on the curve.
        var q = -0.5f * (b >= 0 ? b + root : b - root);
        var (r1, r2) = MathF.Abs(q) < 1e-12f ? (0, -b / a) : (q / a, c / q);
        if (IsOnCurve(r1))
        {
            t0 = r1;
            return IsOnCurve(r2) ? 2 : 1;
        }
        if (!IsOnCurve(r2)) return 0;
        t0 = r2;
        return 1;

        static bool IsOnCurve(float t) => t is >= 0 and <= 1;
    }
}
