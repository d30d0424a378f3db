/*
 * Finds where segments cross or touch, and leaves the result as vertices and cut records.
 * FindIntersections goes over all pairs, or through a grid for larger outlines, and both ways lead
 * by TestPair to IntersectPair, which halves a pair of curves until ChordIntersect can guess a
 * crossing and RefineAndRecord settles it. Curves, boxes and contours must be filled first. A
 * false result means that a limit was hit, and Resolve then gives up. The vertices added here
 * count as junctions later, so plain segment ends must not be added before the search is over.
 */
namespace Halvane;

// Where the outline crosses itself: pairs of curves are halved until what is left is straight, then refined.
partial class UnionWorkspace
{
    const int MaxRecords = 1024;
    const int SubdivBudget = 640;
    const int MaxStack = 64;
    const int MaxPairIntersections = 8;
    const int NewtonIters = 10;
    const int GridDim = 32;
    const int GridMinSegs = 128;
    const double TEnd = 0.0001;
    /// <summary>Cut off an end that touches the other curve, so that the contact isn't found again.</summary>
    const double TClip = 0.002;
    const double FlatTol = 0.0001;
    const double LineTol = 1e-9;

    /// <summary>A place where a segment is cut.</summary>
    readonly record struct Cut(int Segment, double T, int Vertex);
    readonly record struct SpanPair(double S0, double S1, double T0, double T1);

    readonly List<Cut> records = [];
    readonly List<SpanPair> pairStack = [];
    readonly List<(double S, double T)> pairFound = [];
    readonly List<int>[] gridCells = new List<int>[GridDim * GridDim];

    bool FindIntersections(out bool anyDuplicate)
    {
        anyDuplicate = false;
        if (curves.Count >= GridMinSegs) return FindIntersectionsByGrid(ref anyDuplicate);
        for (var a = 0; a < curves.Count; a++)
            for (var b = a + 1; b < curves.Count; b++)
                if (!TestPair(a, b, ref anyDuplicate)) return false;
        return true;
    }

    bool TestPair(int a, int b, ref bool anyDuplicate)
    {
        if (!boxes[a].Meets(boxes[b], VertexTol)) return true;
        if (!IsDuplicatePair(curves[a], curves[b])) return IntersectPair(a, b);
        // A duplicate pair gets no cuts. The flag keeps Resolve from its early exit, so that
        // DropCoincidentTwins gets to see the two.
        anyDuplicate = true;
        return true;
    }

    static bool IsDuplicatePair(in UnionCurve a, in UnionCurve b)
    {
        return Near(a.P1, b.P1) && (Near(a.P0, b.P0) && Near(a.P2, b.P2) || Near(a.P0, b.P2) && Near(a.P2, b.P0));

        static bool Near(UnionPoint p, UnionPoint q) => Math.Abs(p.X - q.X) <= 1e-6 && Math.Abs(p.Y - q.Y) <= 1e-6;
    }

    bool FindIntersectionsByGrid(ref bool anyDuplicate)
    {
        var all = boxes[0];
        foreach (var box in boxes) all = all.With(box);
        // The 1e-9 keeps the scale finite when the outline has no width or height. With a width of
        // 1, a box from 0.1 to 0.2 goes into columns 3 to 6.
        double scaleX = GridDim / (all.MaxX - all.MinX + 1e-9), scaleY = GridDim / (all.MaxY - all.MinY + 1e-9);
        for (var i = 0; i < gridCells.Length; i++) (gridCells[i] ??= []).Clear();
        // Indices enter a cell in rising order, so pairs come out with a < b, as AreAdjacent
        // needs.
        for (var i = 0; i < boxes.Count; i++)
            for (var y = LowCell(boxes[i].MinY, all.MinY, scaleY); y <= HighCell(boxes[i].MaxY, all.MinY, scaleY); y++)
                for (var x = LowCell(boxes[i].MinX, all.MinX, scaleX); x <= HighCell(boxes[i].MaxX, all.MinX, scaleX); x++)
                    gridCells[y * GridDim + x].Add(i);

        for (var cell = 0; cell < gridCells.Length; cell++)
            for (var i = 0; i < gridCells[cell].Count; i++)
                for (var j = i + 1; j < gridCells[cell].Count; j++)
                {
                    // A pair that shares several cells is tested in the lowest of them.
                    var (a, b) = (gridCells[cell][i], gridCells[cell][j]);
                    // That cell is where the greater MinX and the greater MinY fall: boxes in
                    // columns 3 to 6 and 5 to 9 share 5 and 6, and only 5 tests them.
                    if (cell % GridDim != LowCell(Math.Max(boxes[a].MinX, boxes[b].MinX), all.MinX, scaleX)
                        || cell / GridDim != LowCell(Math.Max(boxes[a].MinY, boxes[b].MinY), all.MinY, scaleY)) continue;
                    if (!TestPair(a, b, ref anyDuplicate)) return false;
                }
        return true;

        static int LowCell(double min, double origin, double scale) => Math.Clamp((int)((min - VertexTol - origin) * scale), 0, GridDim - 1);
        static int HighCell(double max, double origin, double scale) => Math.Clamp((int)((max + VertexTol - origin) * scale), 0, GridDim - 1);
    }

    /// <summary>
    /// Expects i &lt; j. The last test catches the joint where a contour's last segment runs into
    /// its first.
    /// </summary>
    bool AreAdjacent(int i, int j) => contourOf[i] == contourOf[j] && (j == i + 1 || contours[contourOf[i]] == new Contour(i, j));

    /// <summary>False when the search had to be given up.</summary>
    bool IntersectPair(int i, int j)
    {
        UnionCurve a = curves[i], b = curves[j];
        var adjacent = AreAdjacent(i, j);
        var window = new SpanPair(0, 1, 0, 1);
        for (var ends = 0; ends < 4; ends++)
        {
            bool atStartA = ends < 2, atStartB = ends % 2 == 0;
            var point = atStartA ? a.P0 : a.P2;
            if (UnionPoint.DistanceSquared(point, atStartB ? b.P0 : b.P2) > VertexTolSquared) continue;
            // A joint within a contour is no crossing. Elsewhere the vertex alone marks the
            // junction, as a contact of two ends needs no cut.
            if (!adjacent && IsTransversalContact(i, atStartA, j, atStartB, point)) AddVertex(point);
            window = atStartA ? window with { S0 = TClip } : window with { S1 = 1 - TClip };
            window = atStartB ? window with { T0 = TClip } : window with { T1 = 1 - TClip };
        }

        pairFound.Clear();
        pairStack.Clear();
        pairStack.Add(window);
        // Each step takes one pair and may put back two, so the stack grows by at most one. Pairs
        // left after 640 steps make the search fail.
        for (var step = 0; step < SubdivBudget; step++)
        {
            if (pairStack.Count == 0) return true;
            var pair = pairStack[^1];
            pairStack.RemoveAt(pairStack.Count - 1);
            UnionCurve partA = a.Part(pair.S0, pair.S1), partB = b.Part(pair.T0, pair.T1);
            UnionBox boxA = partA.Bounds, boxB = partB.Bounds;
            if (!boxA.Meets(boxB, LineTol)) continue;
            if (IsFlat(partA, boxA) && IsFlat(partB, boxB))
            {
                if (ChordIntersect(pair, partA, partB, out var s, out var t) && !RefineAndRecord(i, j, s, t)) return false;
                continue;
            }

            SpanPair lower, upper;
            if (boxA.Extent >= boxB.Extent)
            {
                var middle = (pair.S0 + pair.S1) / 2;
                (lower, upper) = (pair with { S1 = middle }, pair with { S0 = middle });
            }
            else
            {
                var middle = (pair.T0 + pair.T1) / 2;
                (lower, upper) = (pair with { T1 = middle }, pair with { T0 = middle });
            }
            if (pairStack.Count + 2 > MaxStack) return false;
            pairStack.Add(lower);
            pairStack.Add(upper);
        }
        return pairStack.Count == 0;
    }

    static bool IsFlat(in UnionCurve part, in UnionBox box)
    {
        if (box.Extent < FlatTol) return true;
        var chord = part.P2 - part.P0;
        // The cross product is the control point's distance from the chord times the chord's
        // length, so squares can be compared without a root. For a chord of 0.5 and a control
        // point 0.00008 off it, 1.6e-9 stays under 2.5e-9 and the part is flat.
        var off = UnionPoint.Cross(part.P1 - part.P0, chord);
        return off * off <= Math.Max(chord.LengthSquared, 1e-30) * (FlatTol * FlatTol);
    }

    static bool ChordIntersect(in SpanPair pair, in UnionCurve a, in UnionCurve b, out double s, out double t)
    {
        UnionPoint chordA = a.P2 - a.P0, chordB = b.P2 - b.P0, between = b.P0 - a.P0;
        var cross = UnionPoint.Cross(chordA, chordB);
        // Nearly parallel chords have no usable crossing, so the middle of both parts serves as
        // the guess.
        double u = 0.5, v = 0.5;
        if (Math.Abs(cross) >= 1e-18)
        {
            u = UnionPoint.Cross(between, chordB) / cross;
            v = UnionPoint.Cross(between, chordA) / cross;
        }
        s = pair.S0 + Math.Clamp(u, 0, 1) * (pair.S1 - pair.S0);
        t = pair.T0 + Math.Clamp(v, 0, 1) * (pair.T1 - pair.T0);
        // A chord only runs near its curve, so a miss by up to a tenth of its length still counts,
        // with the guess clamped to the part: 1.05 on 0.25 to 0.5 gives 0.5, while 1.2 is turned
        // down.
        return u is >= -0.1 and <= 1.1 && v is >= -0.1 and <= 1.1;
    }

    /// <summary>False only when there are too many crossings.</summary>
    bool RefineAndRecord(int i, int j, double s, double t)
    {
        UnionCurve a = curves[i], b = curves[j];
        if (!Refine(a, b, ref s, ref t)) return true;

        var point = a.At(s);
        // Within VertexTol of an end the parameter becomes exactly 0 or 1, so no sliver is cut off
        // there.
        s = Snap(a, point, s);
        t = Snap(b, b.At(t), t);
        foreach (var (knownS, knownT) in pairFound)
            if (Math.Abs(knownS - s) <= 1e-5 && Math.Abs(knownT - t) <= 1e-5) return true;
        if (pairFound.Count == MaxPairIntersections) return false;
        pairFound.Add((s, t));

        bool cutsA = IsInterior(s), cutsB = IsInterior(t);
        if (!cutsA && !cutsB) return true;
        // Both cuts name the same vertex, so the pieces join there. Where only one curve is cut,
        // the other can still reach the vertex when AddVertex looks up its end.
        var vertex = AddVertex(a.At(s));
        if (cutsA) records.Add(new(i, s, vertex));
        if (cutsB) records.Add(new(j, t, vertex));
        return records.Count <= MaxRecords;

        static double Snap(in UnionCurve curve, UnionPoint point, double at) =>
            UnionPoint.DistanceSquared(point, curve.P0) <= VertexTolSquared ? 0 : UnionPoint.DistanceSquared(point, curve.P2) <= VertexTolSquared ? 1 : at;
        static bool IsInterior(double at) => at is > TEnd and < 1 - TEnd;
    }

    /// <summary>Moves both parameters to the crossing; false where the curves don't cross.</summary>
    static bool Refine(in UnionCurve a, in UnionCurve b, ref double s, ref double t)
    {
        for (var i = 0; i < NewtonIters; i++)
        {
            var gap = a.At(s) - b.At(t);
            if (gap.LengthSquared < 1e-20) return true;
            UnionPoint slopeA = a.Tangent(s), slopeB = b.Tangent(t);
            var determinant = UnionPoint.Cross(slopeA, slopeB);
            // With nearly parallel tangents the step would grow out of hand, so the test after the
            // loop decides.
            if (Math.Abs(determinant) < 1e-14) break;
            double stepS = UnionPoint.Cross(gap, slopeB) / determinant, stepT = UnionPoint.Cross(gap, slopeA) / determinant;
            s -= stepS;
            t -= stepT;
            // A small overshoot may still come back in a later step, so only a larger one ends the
            // attempt.
            if (s is < -0.05 or > 1.05 || t is < -0.05 or > 1.05) return false;
            if (Math.Abs(stepS) < 1e-14 && Math.Abs(stepT) < 1e-14) return true;
        }
        if (UnionPoint.DistanceSquared(a.At(s), b.At(t)) > VertexTolSquared) return false;
        // Nearly parallel there: they cross only if one comes out on the other's far side.
        UnionPoint point = b.At(t), along = b.Tangent(t);
        // A mere touch leaves both probes on the same side of b's tangent, which makes the product
        // positive.
        return UnionPoint.Cross(along, a.At(Math.Max(0, s - 0.001)) - point) * UnionPoint.Cross(along, a.At(Math.Min(1, s + 0.001)) - point) < 0;
    }

    /// <summary>Whether two contours that meet at ends of their segments cross there.</summary>
    bool IsTransversalContact(int i, bool iAtStart, int j, bool jAtStart, UnionPoint point)
    {
        var (inI, outI) = iAtStart ? (PrevInContour(i), i) : (i, NextInContour(i));
        var (inJ, outJ) = jAtStart ? (PrevInContour(j), j) : (j, NextInContour(j));
        // Where a contour isn't closed at the point, there is no corner to compare, so the contact
        // counts as a crossing.
        if (!Touches(curves[inI].P2) || !Touches(curves[outI].P0) || !Touches(curves[inJ].P2) || !Touches(curves[outJ].P0)) return true;
        if (!TryGetRay(inI, backwards: true, point, out var a1) || !TryGetRay(outI, backwards: false, point, out var a2)
            || !TryGetRay(inJ, backwards: true, point, out var c1) || !TryGetRay(outJ, backwards: false, point, out var c2)) return false;

        if (SameDir(a1, c1) && SameDir(a2, c2) || SameDir(a1, c2) && SameDir(a2, c1)) return false; // they run together
        if (SameDir(a1, a2) || SameDir(c1, c2)) return true;
        // This holds for opposite rays too. Sides can't be told apart well here, so the answer is
        // yes.
        if (NearParallel(a1, c1) || NearParallel(a1, c2) || NearParallel(a2, c1) || NearParallel(a2, c2)) return true;
        // They cross if one ray lies in the corner and the other outside. With a1 = (1, 0), a2 =
        // (0, 1), c1 = (1, 1) and c2 = (-1, -1), only c1 lies in it.
        return InWedge(c1) != InWedge(c2);

        bool Touches(UnionPoint end) => UnionPoint.DistanceSquared(end, point) <= VertexTolSquared;
        bool InWedge(UnionPoint ray)
        {
            bool after = UnionPoint.Cross(a1, ray) >= 0, before = UnionPoint.Cross(a2, ray) <= 0;
            // The corner runs from a1 round to a2. Up to half a turn a ray must pass both tests;
            // beyond that, one is enough.
            return UnionPoint.Cross(a1, a2) >= 0 ? after && before : after || before;
        }
        static bool NearParallel(UnionPoint a, UnionPoint b)
        {
            var cross = UnionPoint.Cross(a, b);
            return cross * cross <= a.LengthSquared * b.LengthSquared * 1e-12;
        }
        static bool SameDir(UnionPoint a, UnionPoint b) => UnionPoint.Dot(a, b) > 0 && NearParallel(a, b);
    }

    /// <summary>The direction in which a contour leaves a point, past segments that are no longer than one.</summary>
    bool TryGetRay(int segment, bool backwards, UnionPoint point, out UnionPoint ray)
    {
        // The control point gives the tangent. Where it sits on the point, the segment's far end
        // is tried, then the next segment, four in all.
        for (var i = 0; i < 4; i++)
        {
            var curve = curves[segment];
            ray = curve.P1 - point;
            if (ray.LengthSquared > VertexTolSquared) return true;
            ray = (backwards ? curve.P0 : curve.P2) - point;
            if (ray.LengthSquared > VertexTolSquared) return true;
            segment = backwards ? PrevInContour(segment) : NextInContour(segment);
        }
        ray = default;
        return false;
    }
}
