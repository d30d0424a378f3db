/*
 * Tests a path of Bezier knots: how tangent modes place handles, how edits keep or move the curve,
 * and which change notices go out. The constructor sets up three knots, two open segments, and
 * then records each change, so tests can count notices as well as compare geometry. Handles are
 * absolute points, not offsets from their anchor.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane.Tests.Shapes;

public sealed class BezierPathTests
{
    readonly BezierPath path = new();
    readonly List<StateChange> changes = [];

    public BezierPathTests()
    {
        // Done before subscribing, so the list of changes starts empty.
        path.Replace([new(new(0, 0)), new(new(3, 0), new(3, 3), new(5, 0), TangentMode.Free), new(new(6, 3))], isClosed: false);
        path.Changed += (_, in change) => changes.Add(change);
    }

    static string Handles(BezierKnot knot) =>
        FormattableString.Invariant($"{knot.inHandle.X:0.##} {knot.inHandle.Y:0.##}, {knot.outHandle.X:0.##} {knot.outHandle.Y:0.##}");

    /// <summary>
    /// Knot 1 sits at (3, 0). Aligned keeps the in handle's length of 3 and turns it opposite the
    /// out handle, giving (0, 0); Mirrored takes over the out length of 2. Auto goes a sixth of the
    /// way between the neighbours, (6, 3) / 6, to either side, and Vector a third of the way
    /// towards each neighbour. At an open end the anchor itself stands in for the missing
    /// neighbour.
    /// </summary>
    [Theory]
    [InlineData(1, TangentMode.Aligned, "0 0, 5 0")]
    [InlineData(1, TangentMode.Mirrored, "1 0, 5 0")]
    [InlineData(1, TangentMode.Auto, "2 -0.5, 4 0.5")]
    [InlineData(1, TangentMode.Vector, "2 0, 4 1")]
    [InlineData(0, TangentMode.Auto, "-0.5 0, 0.5 0")]
    public void A_mode_sets_the_handles_once(int index, TangentMode mode, string handles)
    {
        path.SetMode(index, mode);
        path.SetMode(index, mode);
        Assert.Equal(handles, Handles(path[index]));
        Assert.Single(changes);
    }

    [Fact]
    public void Computed_handles_follow_anchors_until_one_is_moved_by_hand()
    {
        path.Closed = true;
        path.SetMode(0, TangentMode.Vector);
        path[2] = new(new(0, 9));
        path.OnAnchorMoved(2);
        // Once closed, knot 2 comes before knot 0, and a third of the way to (0, 9) is (0, 3).
        Assert.Equal("0 3, 1 0", Handles(path[0]));

        path[0] = path[0] with { outHandle = new(2, 0) };
        path.OnHandleMoved(0, HandleSide.Out);
        // Dragging a handle ends the computed mode: the knot becomes Aligned, and the in handle
        // keeps its length of 3 while swinging opposite.
        Assert.Equal(("-3 0, 2 0", TangentMode.Aligned), (Handles(path[0]), path[0].mode));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Splitting_keeps_the_curve(int segment)
    {
        path.Closed = true;
        var (early, late) = (path.Evaluate(segment, 0.125f), path.Evaluate(segment, 0.625f));
        Assert.Equal(segment + 1, path.SplitSegment(segment, 0.25f));
        // After a cut at 0.25, the old 0.125 lies at 0.125 / 0.25 = 0.5 of the first piece and
        // 0.625 at (0.625 - 0.25) / 0.75 = 0.5 of the second.
        Assert.Equal(
            0, Vector2.Distance(early, path.Evaluate(segment, 0.5f)) + Vector2.Distance(late, path.Evaluate(segment + 1, 0.5f)), 0.0001f);
        Assert.Equal(4, path.SegmentCount);

        path.Closed = false;
        // Four knots left open make three segments, so index 3 is just past the end.
        Assert.Throws<ArgumentOutOfRangeException>("segment", () => path.SplitSegment(3, 0.5f));
    }

    [Fact]
    public void A_path_is_reversed_moved_and_fitted_whole()
    {
        var point = path.Evaluate(0, 0.25f);
        path.Reverse();
        // Too small to count as a move: the three changes at the end are the reversal, the second
        // move and the fit.
        path.Translate(new(0.000001f, 0));
        path.Translate(new(1, 2));
        Assert.Equal(point + new Vector2(1, 2), path.Evaluate(1, 0.75f));
        path.FitInto(new(0, 0, 80, 100), padding: 10);
        // Padding leaves 60 by 80. The 6 by 3 curve is scaled by 10 without distortion and
        // centred, so y is 10 + (80 - 30) / 2 = 35.
        Assert.Equal(new Rect(10, 35, 60, 30), path.Bounds());
        Assert.Equal(3, changes.Count);
    }

    [Fact]
    public void A_replacement_is_told_of_when_all_of_it_is_in_place()
    {
        var (seen, revision) = (new List<(int, bool)>(), path.Revision);
        path.Changed += (_, in _) => seen.Add((path.Knots.Count, path.Closed));
        path.Replace([new(default)], isClosed: true);
        path.Replace([new(default)], isClosed: false);
        // The first replacement changes both members and the second only Closed, as its knots are
        // equal. Each notice already sees the final state of both.
        Assert.Equal(
            [BezierPath.Members.Knots, BezierPath.Members.Closed, BezierPath.Members.Closed], changes.Select(change => change.Member));
        Assert.Equal([(1, true), (1, true), (1, false)], seen);
        Assert.Equal(revision + 3, path.Revision);
    }

    [Fact]
    public void Each_subscriber_hears_of_every_change_though_another_edits_the_path()
    {
        var (path, heard) = (new BezierPath(), new List<StateChangeKind>());
        path.Changed += (_, in _) =>
        {
            // The count check stops the nested edit from setting off another. The second listener
            // hears of the inner Insert before the outer Add.
            if (path.Count == 1) path.Insert(0, new(default));
        };
        path.Changed += (_, in change) => heard.Add(change.Kind);
        path.Add(new(default));
        Assert.Equal([StateChangeKind.Insert, StateChangeKind.Add], heard);
    }

    [Fact]
    public void A_copy_is_a_path_of_its_own()
    {
        var copy = StateCopy.Copy(path);
        path.Clear();
        Assert.Equal((3, 0), (copy.Knots.Count, path.Knots.Count));
    }

    [Fact]
    public void A_flattened_path_keeps_near_the_curve()
    {
        // The stray point shows that Flatten empties the list before filling it.
        List<Vector2> points = [new(99)];
        path.Closed = true;
        path.Flatten(points, 0.01f);
        Assert.Equal((default, default), (points[0], points[^1]));
        Assert.InRange(points.Count, 10, 100);
        Assert.All(points.Zip(points[1..]), line => Assert.InRange(path.ClosestPoint((line.First + line.Second) / 2, out _, out _, 2000), 0, 0.012f));

        // Point (3, 0) ends segment 0 and starts segment 1; on a tie the earlier segment is kept.
        // With no samples nothing is found, hence -1.
        Assert.Equal((0f, 0, 1f), (path.ClosestPoint(new(3, 0), out var segment, out var t, 8), segment, t));
        Assert.Equal((float.MaxValue, -1), (path.ClosestPoint(default, out segment, out _, 0), segment));
    }
}
