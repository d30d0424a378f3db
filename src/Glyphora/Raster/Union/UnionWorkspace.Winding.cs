/*
 * Counts signed crossings of a ray to the right, which tells ClassifyPieces on which side of a
 * piece there is ink. BuildMonoPieces must run first: it splits whole curves at their turning
 * points in Y and files the parts by horizontal band. Winding then reads a single band and calls
 * SolveCrossing only where a part's box doesn't settle the matter.
 */
namespace Halvane;

// How often the outline winds around a point: a ray to the right, against the pieces that its row can meet.
partial class UnionWorkspace
{
    const int Bands = 64;
    const double RayTol = 1e-9;

    /// <summary>A piece of a curve that only rises or only falls.</summary>
    readonly record struct MonoPiece(UnionCurve Curve, double MinX, double MaxX, int Direction);

    readonly List<MonoPiece>[] bands = CreateBands();

    static List<MonoPiece>[] CreateBands()
    {
        var bands = new List<MonoPiece>[Bands];
        for (var i = 0; i < Bands; i++) bands[i] = [];
        return bands;
    }

    /// <summary>
    /// Heights beyond 0 to 1 fall into the first or last band, for pieces and points alike, so they
    /// still meet.
    /// </summary>
    static int BandOf(double y) => Math.Clamp((int)(y * Bands), 0, Bands - 1);

    void BuildMonoPieces()
    {
        foreach (var band in bands) band.Clear();
        foreach (var curve in curves)
        {
            var bend = curve.P0.Y - 2 * curve.P1.Y + curve.P2.Y;
            // The height turns where its derivative is zero: heights 0, 1, 0 give a bend of -2 and
            // t = 0.5.
            var t = Math.Abs(bend) > 1e-14 ? (curve.P0.Y - curve.P1.Y) / bend : 0;
            if (t is > 1e-6 and < 0.999999)
            {
                AddMono(curve.Part(0, t));
                AddMono(curve.Part(t, 1));
            }
            else AddMono(curve);
        }
    }

    void AddMono(in UnionCurve curve)
    {
        var direction = curve.P2.Y.CompareTo(curve.P0.Y);
        if (direction == 0) return;
        var bounds = curve.Bounds;
        var piece = new MonoPiece(curve, bounds.MinX, bounds.MaxX, direction);
        var (low, high) = direction > 0 ? (curve.P0.Y, curve.P2.Y) : (curve.P2.Y, curve.P0.Y);
        for (var band = BandOf(low); band <= BandOf(high); band++) bands[band].Add(piece);
    }

    /// <summary>Unreliable where the point lies on the outline itself.</summary>
    int Winding(UnionPoint point, out bool reliable)
    {
        reliable = true;
        var winding = 0;
        foreach (var piece in bands[BandOf(point.Y)])
        {
            double from = piece.Curve.P0.Y, to = piece.Curve.P2.Y;
            // The lower end counts and the upper doesn't, so a ray through the joint of two rising
            // pieces counts one of them.
            if (point.Y < Math.Min(from, to) || point.Y >= Math.Max(from, to) || piece.MaxX <= point.X) continue;
            if (point.X >= piece.MinX)
            {
                if (!SolveCrossing(piece.Curve, point.Y, out var t)) continue;
                var x = piece.Curve.At(t).X;
                if (Math.Abs(x - point.X) <= RayTol) reliable = false;
                if (x <= point.X) continue;
            }
            winding += piece.Direction;
        }
        return winding;
    }

    static bool SolveCrossing(in UnionCurve curve, double y, out double t)
    {
        double a = curve.P0.Y - 2 * curve.P1.Y + curve.P2.Y, b = 2 * (curve.P1.Y - curve.P0.Y), c = curve.P0.Y - y;
        if (Math.Abs(a) < 1e-14)
        {
            t = b == 0 ? 0 : -c / b;
        }
        else
        {
            var root = Math.Sqrt(Math.Max(0, b * b - 4 * a * c));
            var q = -0.5 * (b >= 0 ? b + root : b - root);
            t = q / a;
            // The second root comes from c / q, which avoids subtracting nearly equal numbers.
            // Heights 0, 0.25, 1 at y = 0.5 give q = -0.809, so t is first -1.618 and then 0.618.
            if (!IsOnCurve(t) && Math.Abs(q) > 1e-300) t = c / q;
        }
        var found = IsOnCurve(t);
        t = Math.Clamp(t, 0, 1);
        return found;

        static bool IsOnCurve(double t) => t is >= -1e-9 and <= 1 + 1e-9;
    }
}
