using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// A chain of cubic curves through knots, for one thread at a time. Each edit publishes one change, or none when it changes nothing.
/// </summary>
[StateSource]
public sealed partial class BezierPath : IRestoredState
{
    [StateList(nameof(NotifyKnotsChanged), Name = "MutableKnots", IsPublic = false)] List<BezierKnot> knots = [];

    /// <summary>The last knot leads back to the first.</summary>
    [StateProperty(nameof(NotifyClosedChanged))] bool closed;

    // While the knots and the flag are replaced together, their changes wait.
    int mutationDepth;
    bool knotsMutationPending, closedMutationPending;
    StateChange pendingKnotsChange;

    List<BezierKnot>? readOnlyKnotSource;
    IReadOnlyList<BezierKnot> readOnlyKnots = [];

    /// <summary>Grows with each change.</summary>
    public int Revision { get; private set; }

    public IReadOnlyList<BezierKnot> Knots =>
        readOnlyKnotSource == knots ? readOnlyKnots : readOnlyKnots = (readOnlyKnotSource = knots).AsReadOnly();
    public int Count => knots.Count;
    public int SegmentCount => closed ? Count : Math.Max(Count - 1, 0);

    /// <summary>Stores a knot as it is: see <see cref="OnHandleMoved"/> and <see cref="OnAnchorMoved"/>.</summary>
    public BezierKnot this[int index]
    {
        get => knots[index];
        set => MutableKnots.Replace(index, value);
    }

    public void Add(BezierKnot knot) => MutableKnots.Add(knot);
    public void Insert(int index, BezierKnot knot) => MutableKnots.Insert(index, knot);
    public void RemoveAt(int index) => MutableKnots.RemoveAt(index);
    public void Clear() => MutableKnots.Clear();

    public void Replace(IEnumerable<BezierKnot> replacement, bool isClosed)
    {
        ArgumentNullException.ThrowIfNull(replacement);
        ReplaceOwned([.. replacement], isClosed);
    }

    /// <summary>Takes the list over. Subscribers hear of the knots and of the flag when both are in place.</summary>
    public void ReplaceOwned(List<BezierKnot> replacement, bool isClosed)
    {
        ArgumentNullException.ThrowIfNull(replacement);
        mutationDepth++;
        try
        {
            SetKnotsState(replacement);
            Closed = isClosed;
        }
        finally
        {
            if (--mutationDepth == 0) PublishPending();
        }
    }

    public void Reverse()
    {
        if (Count > 1)
            MutableKnots.ReplaceAll(Knots.Reverse().Select(knot => knot with { inHandle = knot.outHandle, outHandle = knot.inHandle }));
    }

    public void Translate(Vector2 delta)
    {
        if (delta.LengthSquared() >= 1e-10f) MovePoints(point => point + delta);
    }

    /// <summary>Around all anchors and handles.</summary>
    public Rect Bounds()
    {
        if (Count == 0) return default;
        Vector2 min = knots[0].position, max = min;
        foreach (var knot in knots)
            foreach (var point in (ReadOnlySpan<Vector2>)[knot.position, knot.inHandle, knot.outHandle])
                Encapsulate(point, ref min.X, ref min.Y, ref max.X, ref max.Y);
        return Rect.FromMinMax(min, max);
    }

    /// <summary>Centres the path in a rectangle, as large as it fits in its own proportions.</summary>
    public void FitInto(Rect target, float padding)
    {
        const float Flat = 1e-6f;
        var bounds = Bounds();
        if (bounds is { Width: <= Flat, Height: <= Flat }) return;
        var scale = Math.Min(Fit(target.Width, bounds.Width), Fit(target.Height, bounds.Height));
        MovePoints(point => target.Center + scale * (point - bounds.Center));

        float Fit(float room, float size) => size > Flat ? Math.Max(room / 2 - padding, 1e-4f) * 2 / size : float.MaxValue;
    }

    public void SetMode(int index, TangentMode mode)
    {
        List<BezierKnot> edited = [.. knots];
        edited[index] = edited[index] with { mode = mode };
        Enforce(edited, index);
        MutableKnots.ReplaceAll(edited);
    }

    /// <summary>To be called when a moved handle has been stored: the other follows it.</summary>
    public void OnHandleMoved(int index, HandleSide moved)
    {
        var knot = knots[index];
        BezierKnotEdit.ConstrainHandle(ref knot, moved);
        this[index] = knot;
    }

    /// <summary>To be called when a moved anchor has been stored: the computed handles around it follow.</summary>
    public void OnAnchorMoved(int index)
    {
        List<BezierKnot> edited = [.. knots];
        foreach (var i in (ReadOnlySpan<int>)[index, NeighborIndex(index, -1), NeighborIndex(index, 1)])
            if ((uint)i < (uint)Count && edited[i].mode is TangentMode.Auto or TangentMode.Vector) Enforce(edited, i);
        MutableKnots.ReplaceAll(edited);
    }

    /// <summary>Puts a knot on the curve without changing its course, and returns its index.</summary>
    public int SplitSegment(int segment, float t)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)segment, (uint)SegmentCount, nameof(segment));
        List<BezierKnot> edited = [.. knots];
        var ends = CollectionsMarshal.AsSpan(edited);
        edited.Insert(segment + 1, BezierKnotEdit.Split(ref ends[segment], ref ends[(segment + 1) % Count], t));
        MutableKnots.ReplaceAll(edited);
        return segment + 1;
    }

    /// <summary>-1 beyond the ends of an open path.</summary>
    public int NeighborIndex(int index, int direction)
    {
        var neighbor = index + direction;
        if (closed && Count > 0) return (neighbor % Count + Count) % Count;
        return (uint)neighbor < (uint)Count ? neighbor : -1;
    }

    /// <summary>At an end of an open path the knot stands in for the neighbour that it lacks.</summary>
    Vector2 Neighbor(List<BezierKnot> list, int index, int direction) =>
        list[NeighborIndex(index, direction) is >= 0 and var neighbor ? neighbor : index].position;

    void Enforce(List<BezierKnot> list, int index) =>
        BezierKnotEdit.Enforce(ref CollectionsMarshal.AsSpan(list)[index], Neighbor(list, index, -1), Neighbor(list, index, 1));

    void MovePoints(Func<Vector2, Vector2> move) =>
        MutableKnots.ReplaceAll(
            knots.ConvertAll(knot => new BezierKnot(move(knot.position), move(knot.inHandle), move(knot.outHandle), knot.mode)));

    static void Encapsulate(Vector2 point, ref float minX, ref float minY, ref float maxX, ref float maxY) =>
        (minX, minY, maxX, maxY) = (Math.Min(minX, point.X), Math.Min(minY, point.Y), Math.Max(maxX, point.X), Math.Max(maxY, point.Y));

    void IRestoredState.OnRestored() => Revision++;

    void NotifyKnotsChanged(in StateListMutation<BezierKnot> mutation)
    {
        Revision++;
        (pendingKnotsChange, knotsMutationPending) = (mutation.ToStateChange(Members.Knots), true);
        if (mutationDepth == 0) PublishPending();
    }

    void NotifyClosedChanged(StateMember member)
    {
        Revision++;
        closedMutationPending = true;
        if (mutationDepth == 0) PublishPending();
    }

    void PublishPending()
    {
        if (knotsMutationPending)
        {
            knotsMutationPending = false;
            // A copy: a subscriber that edits the path must not change what the next one is told.
            var change = pendingKnotsChange;
            PublishStateChange(this, change);
        }
        if (!closedMutationPending) return;
        closedMutationPending = false;
        PublishStateChange(Members.Closed);
    }
}
