/*
 * Unites the contours of a glyph so that overlaps and inner outlines vanish. Resolve loads the
 * segments, finds crossings, cuts the curves into pieces, classifies these by winding, drops twins
 * and chains the rest; each stage reads the lists that the one before has filled. After OkChanged,
 * WriteOutput copies the chains out, with a span of OutputCount segments. The lists are shared by
 * all stages, so an instance can serve only one run at a time.
 */
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>One thread's memory for uniting contours. Nothing in it outlives a run but the room it takes.</summary>
sealed partial class UnionWorkspace
{
    /// <summary>Points closer than this are one vertex.</summary>
    const double VertexTol = 1e-5;
    const double VertexTolSquared = VertexTol * VertexTol;
    /// <summary>Cells of the vertex index; two ends this close still meet.</summary>
    const double VertexCell = 4 * VertexTol;

    readonly record struct Contour(int First, int Last);

    readonly List<UnionCurve> curves = [];
    readonly List<UnionBox> boxes = [];
    readonly List<Contour> contours = [];
    readonly List<int> contourOf = [];

    public int OutputCount => chainPieces.Count;

    public UnionOutcome Resolve(ReadOnlySpan<GlyphCurveCache.Segment> segments, List<int> contourEnds)
    {
        Reset();
        foreach (ref readonly var s in segments)
        {
            var curve = new UnionCurve(new(s.p0x, s.p0y), new(s.p1x, s.p1y), new(s.p2x, s.p2y));
            curves.Add(curve);
            boxes.Add(curve.Bounds);
        }
        var first = 0;
        foreach (var end in contourEnds)
        {
            // Ends are inclusive and must rise; an empty contour, whose end lies before its first
            // segment, gives up the run.
            if (end < first || end >= segments.Length) return UnionOutcome.BailSilent;
            for (var i = first; i <= end; i++) contourOf.Add(contours.Count);
            contours.Add(new(first, end));
            first = end + 1;
        }
        if (first != segments.Length) return UnionOutcome.BailSilent;

        if (!FindIntersections(out var anyDuplicate)) return UnionOutcome.BailIntersect;
        // Taken before BuildVerticesAndPieces adds the plain segment ends, as StartsRun tells
        // crossings from them by this count.
        junctionCount = vertices.Count;
        if (records.Count == 0 && vertices.Count == 0 && !anyDuplicate && !AnySameWindingNesting()) return UnionOutcome.OkUnchanged;

        BuildMonoPieces();
        if (!BuildVerticesAndPieces()) return UnionOutcome.BailBuild;
        if (!ClassifyPieces()) return UnionOutcome.BailClassify;
        DropCoincidentTwins();
        // The full run may still find nothing to change, for instance when contours only touch.
        if (records.Count == 0 && pieces.Count == curves.Count && !CollectionsMarshal.AsSpan(pieces).ContainsDropped()) return UnionOutcome.OkUnchanged;
        return AssembleChains() && chainEnds.Count > 0 && chainPieces.Count <= ContourUnionBurst.MaxPieces
            ? UnionOutcome.OkChanged
            : UnionOutcome.BailAssembly;
    }

    public void WriteOutput(Span<GlyphCurveCache.Segment> output, List<int> contourEnds)
    {
        for (var i = 0; i < output.Length; i++)
        {
            var piece = pieces[chainPieces[i]];
            // Taking the merged vertex rather than the curve's own end makes neighbouring segments
            // meet exactly.
            UnionPoint start = vertices[Find(piece.Start)], end = vertices[Find(piece.End)];
            output[i] = new GlyphCurveCache.Segment
            {
                p0x = (float)start.X, p0y = (float)start.Y,
                p1x = (float)piece.Control.X, p1y = (float)piece.Control.Y,
                p2x = (float)end.X, p2y = (float)end.Y,
            };
        }
        contourEnds.Clear();
        // Chain ends are exclusive here, while the caller's list holds the last index of each
        // contour.
        foreach (var end in chainEnds) contourEnds.Add(end - 1);
    }

    /// <summary>
    /// The grid, the bands, the pair lists and the twin index aren't cleared here, since the steps
    /// that fill them do so first.
    /// </summary>
    void Reset()
    {
        curves.Clear();
        boxes.Clear();
        contours.Clear();
        contourOf.Clear();
        records.Clear();
        vertices.Clear();
        vertexParent.Clear();
        vertexCells.Clear();
        nextInCell.Clear();
        pieces.Clear();
        chainPieces.Clear();
        chainEnds.Clear();
    }

    int NextInContour(int segment) => contours[contourOf[segment]] is var contour && segment == contour.Last ? contour.First : segment + 1;
    int PrevInContour(int segment) => contours[contourOf[segment]] is var contour && segment == contour.First ? contour.Last : segment - 1;

    /// <summary>A contour within another that winds the same way is covered by it.</summary>
    bool AnySameWindingNesting()
    {
        if (contours.Count < 2) return false;
        Span<UnionBox> bounds = stackalloc UnionBox[contours.Count];
        Span<double> areas = stackalloc double[contours.Count];
        for (var i = 0; i < contours.Count; i++)
        {
            bounds[i] = boxes[contours[i].First];
            for (var segment = contours[i].First; segment <= contours[i].Last; segment++)
            {
                bounds[i] = bounds[i].With(boxes[segment]);
                // Adds up to twice the signed area of the polygon through the segment ends. Bends
                // are left out, as only the sign is used, to compare winding.
                areas[i] += UnionPoint.Cross(curves[segment].P0, curves[segment].P2);
            }
        }
        // Nested boxes are only a hint, since the contours themselves may lie apart. A needless
        // yes costs the full run, which can still end unchanged.
        for (var a = 0; a < contours.Count; a++)
            for (var b = a + 1; b < contours.Count; b++)
                if (areas[a] * areas[b] > 0 && (bounds[a].Contains(bounds[b], 1e-4) || bounds[b].Contains(bounds[a], 1e-4))) return true;
        return false;
    }
}
