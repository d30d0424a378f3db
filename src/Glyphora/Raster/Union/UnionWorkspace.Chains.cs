/*
 * Links the kept pieces end to end into closed contours. AssembleChains lists them by the vertex
 * they leave, then walks from each unused piece until it is back at its start. PickNext chooses
 * the way at a vertex, and FindNearbyStart bridges a small gap where nothing leaves. chainPieces
 * receives the pieces in order, and chainEnds where each chain stops.
 */
using System.Runtime.InteropServices;

namespace Halvane;

// What is left is chained into new contours.
partial class UnionWorkspace
{
    /// <summary>The first piece that leaves a vertex; each names the next.</summary>
    readonly List<int> firstLeaving = [];
    /// <summary>
    /// Written by index, so it must already have an entry for each kept piece.
    /// </summary>
    readonly List<int> nextPiece = [];
    readonly List<bool> used = [];
    readonly List<int> chainPieces = [];
    readonly List<int> chainEnds = [];

    bool AssembleChains()
    {
        CollectionsMarshal.SetCount(firstLeaving, vertices.Count);
        CollectionsMarshal.AsSpan(firstLeaving).Fill(-1);
        used.Clear();
        // Dropped pieces count as used from the start, so no walk takes them.
        for (var i = 0; i < pieces.Count; i++) used.Add(!pieces[i].Keep);
        // Backwards, as each piece is put in front: the lists come out in rising order.
        for (var i = pieces.Count - 1; i >= 0; i--)
        {
            if (used[i]) continue;
            var start = Find(pieces[i].Start);
            nextPiece[i] = firstLeaving[start];
            firstLeaving[start] = i;
        }

        for (var first = 0; first < pieces.Count; first++)
        {
            if (used[first]) continue;
            if (chainEnds.Count == ContourUnionBurst.MaxContours) return false;
            var chainStart = Find(pieces[first].Start);
            for (var current = first; current >= 0;)
            {
                used[current] = true;
                chainPieces.Add(current);
                var end = Find(pieces[current].End);
                if (end == chainStart) break;
                var next = PickNext(pieces[current], end);
                if (next < 0)
                {
                    // A dead end within one cell of the start counts as closed.
                    if (UnionPoint.DistanceSquared(vertices[end], vertices[chainStart]) <= VertexCell * VertexCell) break;
                    next = FindNearbyStart(vertices[end]);
                    if (next < 0) return false;
                }
                current = next;
            }
            chainEnds.Add(chainPieces.Count);
        }
        return true;
    }

    int PickNext(in UnionPiece current, int vertex)
    {
        int first = -1, count = 0;
        for (var i = firstLeaving[vertex]; i >= 0; i = nextPiece[i])
        {
            if (used[i]) continue;
            if (count++ == 0) first = i;
        }
        if (count <= 1) return first;

        for (var i = firstLeaving[vertex]; i >= 0; i = nextPiece[i])
            if (!used[i] && pieces[i].Segment == current.Segment && pieces[i].T0 >= current.T1 - 1e-12) return i;

        // The sharpest turn keeps the glyph on the same side.
        var back = curves[current.Segment].Tangent(current.T1) * -1;
        // If no piece has the same InLeft, the first unused one is taken.
        var (best, bestTurn) = (first, double.MaxValue);
        for (var i = firstLeaving[vertex]; i >= 0; i = nextPiece[i])
        {
            if (used[i] || pieces[i].InLeft != current.InLeft) continue;
            var leaving = curves[pieces[i].Segment].Tangent(pieces[i].T0);
            var angle = Math.Atan2(UnionPoint.Cross(back, leaving), UnionPoint.Dot(back, leaving));
            // Measured clockwise from the way back. Arriving rightwards, a piece going up turns by
            // a quarter and beats one going down, at three quarters; straight back comes last.
            var turn = angle >= -1e-9 ? 2 * Math.PI - angle : -angle;
            if (turn < bestTurn) (best, bestTurn) = (i, turn);
        }
        return best;
    }

    int FindNearbyStart(UnionPoint point)
    {
        var (nearest, nearestDistance) = (-1, VertexCell * VertexCell);
        for (var i = 0; i < pieces.Count; i++)
        {
            if (used[i]) continue;
            var distance = UnionPoint.DistanceSquared(vertices[Find(pieces[i].Start)], point);
            if (distance < nearestDistance) (nearest, nearestDistance) = (i, distance);
        }
        return nearest;
    }
}
