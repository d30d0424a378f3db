using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>A part of a segment between two cuts.</summary>
record struct UnionPiece(int Segment, double T0, double T1, UnionPoint Control, int Start, int End)
{
    /// <summary>It lies on the outline of the union.</summary>
    public bool Keep = true;
    /// <summary>The glyph is on its left.</summary>
    public bool InLeft;
}

static class UnionPieceExtensions
{
    public static bool ContainsDropped(this Span<UnionPiece> pieces)
    {
        foreach (ref readonly var piece in pieces)
            if (!piece.Keep) return true;
        return false;
    }
}

// The segments are cut where they cross; what lies inside the union is dropped.
partial class UnionWorkspace
{
    const int MaxSplitsPerSeg = 32;
    const double TDedupe = 0.0001;
    const double ProbeEps = 0.0001;
    const double MaxHair = 10 * ProbeEps;

    readonly List<UnionPiece> pieces = [];
    readonly Dictionary<(int Start, int End), int> twins = [];

    bool BuildVerticesAndPieces()
    {
        records.Sort(static (a, b) => a.Segment != b.Segment ? a.Segment.CompareTo(b.Segment) : a.T.CompareTo(b.T));
        var next = 0;
        for (var segment = 0; segment < curves.Count; segment++)
        {
            var curve = curves[segment];
            int start = AddVertex(curve.P0), end = AddVertex(curve.P2);
            var (from, firstCut) = (0.0, next);
            for (; next < records.Count && records[next].Segment == segment; next++)
            {
                var cut = records[next];
                if (next > firstCut && cut.T - from < TDedupe)
                {
                    Union(start, cut.Vertex);
                    continue;
                }
                AddPiece(curve, segment, from, cut.T, start, cut.Vertex);
                (from, start) = (cut.T, cut.Vertex);
            }
            if (next - firstCut > MaxSplitsPerSeg) return false;
            AddPiece(curve, segment, from, 1, start, end);
        }
        return pieces.Count <= ContourUnionBurst.MaxPieces;
    }

    void AddPiece(in UnionCurve curve, int segment, double from, double to, int start, int end) =>
        pieces.Add(new UnionPiece(segment, from, to, curve.Blossom(from, to), start, end));

    /// <summary>Between two crossings a contour stays inside or outside, so what holds for one piece there holds for all.</summary>
    bool ClassifyPieces()
    {
        var all = CollectionsMarshal.AsSpan(pieces);
        for (var first = 0; first < all.Length;)
        {
            var contour = contourOf[all[first].Segment];
            var end = first + 1;
            while (end < all.Length && contourOf[all[end].Segment] == contour) end++;
            if (!ClassifyContourRuns(all[first..end])) return false;
            first = end;
        }
        return true;
    }

    bool ClassifyContourRuns(Span<UnionPiece> contour)
    {
        var count = contour.Length;
        var start = 0;
        while (start < count && !StartsRun(contour[start])) start++;
        if (start == count) return ClassifyRun(contour, 0, count);
        for (int done = 0, length; done < count; done += length)
        {
            length = 1;
            while (done + length < count && !StartsRun(contour[(start + done + length) % count])) length++;
            if (!ClassifyRun(contour, start + done, length)) return false;
        }
        return true;
    }

    /// <summary>Merged with a crossing, a vertex is one too.</summary>
    bool StartsRun(in UnionPiece piece) => Find(piece.Start) < junctionCount;

    /// <summary>
    /// Every piece is asked: where a contour crosses itself by a hair, the tiny loop's sides say nothing about the letter's. What is longer than
    /// such a loop must agree.
    /// </summary>
    bool ClassifyRun(Span<UnionPiece> contour, int start, int length)
    {
        ReadOnlySpan<double> fractions = [0.5, 0.35, 0.65];
        var hasTangent = false;
        // How much of the run has ink on neither side, on the right, on the left, and on both.
        Span<double> lengths = stackalloc double[4];
        for (var i = 0; i < length; i++)
        {
            var piece = contour[(start + i) % contour.Length];
            var curve = curves[piece.Segment];
            foreach (var fraction in fractions)
            {
                var t = piece.T0 + fraction * (piece.T1 - piece.T0);
                var along = curve.Tangent(t);
                var speed = Math.Sqrt(along.LengthSquared);
                if (speed < 1e-12) continue;
                hasTangent = true;
                var normal = new UnionPoint(-along.Y, along.X) * (ProbeEps / speed);
                var point = curve.At(t);
                var left = Winding(point + normal, out var leftReliable) != 0;
                var right = Winding(point - normal, out var rightReliable) != 0;
                if (!leftReliable || !rightReliable) continue;
                lengths[(left ? 2 : 0) + (right ? 1 : 0)] += speed * (piece.T1 - piece.T0);
                break;
            }
        }
        var sides = 0;
        for (var i = 1; i < 4; i++)
            if (lengths[i] > lengths[sides]) sides = i;
        var known = lengths[sides] > 0;
        for (var i = 0; i < 4; i++)
            if (i != sides && lengths[i] > MaxHair) return false;
        for (var i = 0; i < length; i++)
        {
            ref var piece = ref contour[(start + i) % contour.Length];
            piece.Keep = sides is 1 or 2 && !IsPoint(piece);
            piece.InLeft = sides == 2;
        }
        return known || !hasTangent;
    }

    /// <summary>A loop too small to see.</summary>
    bool IsPoint(in UnionPiece piece) =>
        Find(piece.Start) == Find(piece.End)
        && UnionPoint.DistanceSquared(curves[piece.Segment].At((piece.T0 + piece.T1) / 2), curves[piece.Segment].At(piece.T0)) <= 9e-10;

    /// <summary>Of contours that run together, one stays.</summary>
    void DropCoincidentTwins()
    {
        twins.Clear();
        var all = CollectionsMarshal.AsSpan(pieces);
        nextPiece.Clear();
        for (var i = 0; i < all.Length; i++)
        {
            nextPiece.Add(-1);
            if (!all[i].Keep) continue;
            ref var latest = ref CollectionsMarshal.GetValueRefOrAddDefault(twins, (Find(all[i].Start), Find(all[i].End)), out var exists);
            for (var twin = exists ? latest : -1; twin >= 0 && all[i].Keep; twin = nextPiece[twin])
                if (UnionPoint.DistanceSquared(all[twin].Control, all[i].Control) <= VertexCell * VertexCell) all[i].Keep = false;
            if (!all[i].Keep) continue;
            nextPiece[i] = exists ? latest : -1;
            latest = i;
        }
    }
}
