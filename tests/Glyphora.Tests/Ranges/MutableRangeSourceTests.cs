/*
 * Checks how the ranges of a MutableRangeSource follow edits of their text, and when updates to
 * them count. BoundText plays the text: Take binds a source, Edit hands it a new text under the
 * next revision, and Collect writes the ranges out for comparison. Ranges enter through an update
 * begun on the current snapshot and are in the source only once it is committed.
 */
namespace Halvane.Tests.Ranges;

public sealed class MutableRangeSourceTests
{
    static readonly RangeTracking s_collapsing = new(RangeBoundaryAffinity.After, RangeBoundaryAffinity.Before, RangeDeletionBehavior.Collapse);

    readonly BoundText text = new();
    readonly MutableRangeSource source = new();

    public MutableRangeSourceTests() => text.Take(source);

    /// <summary>
    /// Takes an end, while the source wants a length, so 5, 8 becomes a range of 3 from 5. Each
    /// call commits its own update and so counts as one change.
    /// </summary>
    RangeId Add(int start, int end, RangeTracking tracking = default, RangePointAffinity affinity = RangePointAffinity.After)
    {
        using var update = source.BeginUpdate(text.Snapshot);
        var id = update.Add(new(start, end - start), tracking: tracking, pointAffinity: affinity);
        update.Commit();
        return id;
    }

    /// <summary>The text was 0123456789, the range was 5..8.</summary>
    [Theory]
    [InlineData("01234ab56789", "7..10")]
    [InlineData("01234567ab89", "5..8")]
    [InlineData("012345ab6789", "5..10")]
    [InlineData("0123489", "", "5..5")]
    [InlineData("01234abc89", "", "8..8")]
    [InlineData("0123456", "5..7")]
    [InlineData("56789", "0..3")]
    [InlineData("01234😀56789", "6..9")]
    [InlineData("", "", "0..0")]
    public void A_range_follows_its_text(string edited, string expected, string? collapsing = null)
    {
        // Two characters put in at 5 push the range to 7..10, at 8 they stay outside, and at 6 it
        // grows to 5..10. Positions count code points, so the emoji moves it by 1. When all its
        // text goes, the range is dropped.
        Add(5, 8);
        text.Edit(edited, source);
        Assert.Equal(expected, text.Collect(source));

        if (collapsing is null) return;
        // The first pair has been edited already, so the same edit is tried on a new one, whose
        // range stays as an empty one when its text goes.
        var (other, kept) = (new BoundText(), new MutableRangeSource());
        other.Take(kept);
        using (var update = kept.BeginUpdate(other.Snapshot))
        {
            update.Add(new(5, 3), tracking: s_collapsing);
            update.Commit();
        }
        other.Edit(edited, kept);
        Assert.Equal(collapsing, other.Collect(kept));
    }

    [Theory]
    [InlineData(RangePointAffinity.After, "7..7")]
    [InlineData(RangePointAffinity.Before, "5..5")]
    public void A_point_goes_with_its_neighbour(RangePointAffinity affinity, string expected)
    {
        Add(5, 5, affinity: affinity);
        text.Edit("01234ab56789", source);
        Assert.Equal(expected, text.Collect(source));
    }

    [Fact]
    public void A_range_in_pieces_loses_only_those_whose_text_is_gone()
    {
        using (var update = source.BeginUpdate(text.Snapshot))
        {
            var id = new RangeId(7);
            update.Add(id, [new(new(1), new(0, 2)), new(new(2), new(5, 3))], "x");
            // Move takes a single range and this one has two pieces. The refused call does not
            // spoil the update, which still commits.
            Assert.Throws<InvalidOperationException>(() => update.Move(id, new TextRange(0, 1)));
            update.Commit();
        }
        Assert.Equal("0..2+5..8 x", text.Collect(source));
        text.Edit("0123489", source);
        Assert.Equal("0..2 x", text.Collect(source));
        // Ids given out by the source go on after the highest one in use, here the 7 chosen above.
        Assert.Equal(new(8), Add(0, 1));
    }

    [Fact]
    public void An_update_counts_as_a_whole_or_not_at_all()
    {
        var first = Add(0, 1);
        Assert.Equal(1, text.Changes);
        using (var dropped = source.BeginUpdate(text.Snapshot)) dropped.Clear();
        Assert.Equal(1, source.Count);

        // Both begin from the same state. The first commit makes the other stale, which shows only
        // when that one is committed.
        var (winner, loser) = (source.BeginUpdate(text.Snapshot), source.BeginUpdate(text.Snapshot));
        winner.SetParameters(first, "a");
        winner.AddOpaque(new(2, 2), "b;c");
        winner.Commit();
        loser.Remove(first);
        Assert.StartsWith("MutableRangeSource changed after this update began.", Assert.Throws<InvalidOperationException>(loser.Commit).Message);
        Assert.Throws<ObjectDisposedException>(winner.Clear);
        Assert.Equal("0..1 a, 2..4 b;c", text.Collect(source));

        var stale = source.BeginUpdate(text.Snapshot);
        text.Edit("0123456789!", source);
        Assert.Equal(
            "Range update targets stale text revision 1; current revision is 2.",
            Assert.Throws<InvalidOperationException>(() => stale.Add(new(0, 1))).Message);
        source.SetRanges(text.Snapshot.Revision, []);
        // The three changes are the first Add, the winner's commit and SetRanges; edits and
        // updates that were dropped or refused do not count.
        Assert.Equal((0, 3), (source.Count, text.Changes));
    }

    [Fact]
    public void Ranges_need_a_text_to_be_in()
    {
        Assert.Throws<InvalidOperationException>(() => new MutableRangeSource().BeginUpdate(new TextRevision(1)));
        using var update = source.BeginUpdate(text.Snapshot);
        // An empty range may stand at the very end, 10, but 9 + 2 goes past it. With int.MaxValue
        // the sum of start and length would overflow an int, and must be refused all the same.
        update.Add(new(10, 0));
        Assert.Throws<ArgumentOutOfRangeException>(() => update.Add(new(9, 2)));
        Assert.Throws<ArgumentOutOfRangeException>(() => update.Add(new(-1, 2)));
        Assert.Throws<ArgumentOutOfRangeException>(() => update.Add(new(9, int.MaxValue)));
        Assert.Throws<KeyNotFoundException>(() => update.SetParameters(new(99), "x"));
    }
}
