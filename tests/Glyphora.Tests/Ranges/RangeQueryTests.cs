/*
 * Checks how the ranges of a marked text are selected, ordered and given parameter values through
 * shares and drives. The constructor ties the pen to the tag ink and shows Markup, so a test
 * starts with four words, of which the second and fourth carry the label b and the third resolves
 * Align to 1. Found turns a query into a string of places; Drawn turns the last apply pass into a
 * string of values. Tests that change the text or a share read Drawn again afterwards, because the
 * pen's list is refilled by an apply pass and not by the share itself.
 */
using Halvane.Tests.Modifiers;

namespace Halvane.Tests.Ranges;

/// <summary>Finds ranges of a marked text and drives a parameter on them.</summary>
public sealed class RangeQueryTests
{
    const string Markup = "<ink>one</ink> <ink #b=,3>two</ink> <ink=,2em,outside>three</ink> <ink #b>four</ink>";

    /// <summary>Remembers with which value each range was drawn.</summary>
    sealed class Pen : Ink
    {
        public List<string> Drawn { get; } = [];

        /// <summary>
        /// Without this, the values of an earlier pass would stay in the list behind the new ones.
        /// </summary>
        protected override void BeforeApply() => Drawn.Clear();
        /// <summary>
        /// Ranges arrive from the last to the first, so putting each value in front leaves the list
        /// in the order of the text.
        /// </summary>
        protected override void OnApply(in RangeApplyContext context) => Drawn.Insert(0, $"{Param.Align.Resolve(this, context)}");
    }

    readonly TestText text = new();
    readonly Pen pen = new();

    public RangeQueryTests()
    {
        text.Styles.Add(Style.Tag(pen, "ink"));
        text.Show(Markup);
    }

    string Drawn()
    {
        // Changes that still wait must reach OnApply first, or the pen would report the values of
        // the pass before.
        text.AttributeParser!.ReApplyPending();
        return string.Join(' ', pen.Drawn);
    }

    static string Found(RangeQuery query)
    {
        var ranges = new List<ModifierRange>();
        query.Collect(ranges);
        return string.Join(' ', ranges.Select(range => range.Range));
    }

    /// <summary>The words stand at 0..3, 4..7, 8..13 and 14..18.</summary>
    public static TheoryData<Func<RangeQuery, RangeQuery>, string> Filters => new()
    {
        { query => query, "0..3 4..7 8..13 14..18" },
        { query => query.Skip(2).Take(1), "8..13" },
        { query => query.WhereBare(), "0..3 14..18" },
        { query => query.WhereLabel("b").Skip(1), "14..18" },
        { query => query.WhereToken(Ink.Param.Width, "2em"), "8..13" },
        { query => query.WhereToken(Ink.Param.Width, null), "0..3 14..18" },
        { query => query.WhereParameter(Ink.Param.Width, UnitValue.Absolute(3)), "4..7" },
        { query => query.WherePrimaryValue("x"), "" },
        { query => query.Intersecting(new(3, 2)), "4..7" },
        { query => query.Within(new(3, 10)), "4..7 8..13" },
        { query => query.Within(new(5, int.MaxValue)), "8..13 14..18" },
        { query => query.Intersecting(new(5, int.MaxValue)), "4..7 8..13 14..18" },
        { query => query.WhereChannel(new()), "" },
        { query => query.Where((in ModifierRange range) => range.Range.length > 3).Where((in ModifierRange range) => range.Label is null), "8..13" },
    };

    /// <summary>
    /// An area is a start and a length. Within(3, 10) spans 3..13 and so keeps 4..7 and 8..13,
    /// while Intersecting(3, 2) spans 3..5 and leaves out 0..3, which merely touches it. A length
    /// of int.MaxValue has to mean "to the end" even though start plus length no longer fits an
    /// int. A null token picks the ranges that give no token for Width.
    /// </summary>
    [Theory]
    [MemberData(nameof(Filters))]
    public void All_filters_must_pass(Func<RangeQuery, RangeQuery> filter, string expected) => Assert.Equal(expected, Found(filter(pen.Ranges())));

    [Fact]
    public void Ranges_are_counted_in_the_order_of_the_text()
    {
        text.Show("<ink #a>one <ink #b><ink #c>two</ink></ink> <ink>three</ink></ink> <ink>four</ink>");
        // Ranges go by their start, and of two that cover the same place the outer one comes
        // first: b encloses c, so b has index 1.
        Assert.Equal("0..13 4..7 4..7 8..13 14..18", Found(pen.Ranges()));
        Assert.Equal("b", pen.Ranges().Skip(1).Take(1).Own(Ink.Param.Align).GetRange(0).Label);
        var ranges = new List<ModifierRange>();
        pen.GetRanges(ranges);
        var all = pen.Own(Ink.Param.Align);
        // An index into a set must mean the same range as an index into GetRanges, which is
        // compared by identity since places may repeat.
        Assert.Equal(ranges.Select(static range => range.Identity), Enumerable.Range(0, all.Count).Select(i => all.GetRange(i).Identity));

        var (marked, places) = (new Pen(), new FixedRangeSource(14, 18));
        places.Entries.Add(new("4..7"));
        places.Entries.Add(new("0..3"));
        text.Styles.Add(Style.FromSource(places, marked));
        text.Show(Markup);
        Assert.Equal("4..7", Found(marked.Ranges().Skip(1).Take(1)));
    }

    [Fact]
    public void A_stored_query_leaves_out_what_is_empty()
    {
        var stored = new RangeQueryDefinition { FilterToken = "3", Skip = -3 };
        // A negative Skip counts as zero; otherwise 4..7, the one range with the token 3, might be
        // lost.
        Assert.Equal("4..7", Found(stored.Build(pen, Ink.Param.Width)));
        // Without a parameter there is nothing to compare the token with, so the filter drops out
        // and all four ranges remain.
        Assert.Equal("0..3 4..7 8..13 14..18", Found(stored.Build(pen, null)));
        // The label alone fits 4..7 and 14..18; the area from 4 with length 3 leaves the first of
        // them.
        stored = new() { Label = "b", Area = RangeQueryArea.Within, AreaStart = 4, AreaLength = 3, BareOnly = false };
        Assert.Equal("4..7", Found(stored.Build(pen, null)));
    }

    [Fact]
    public void A_query_that_can_not_be_answered_says_why()
    {
        // A default query can be made without complaint and fails when it is collected.
        Assert.StartsWith("The query has no target.", Assert.Throws<InvalidOperationException>(() => Found(default)).Message);
        Assert.Equal("Ink is not attached to a text component.", Assert.Throws<InvalidOperationException>(() => Found(new Ink().Ranges())).Message);
        // WhereToken and WhereParameter share one place in the query, so the second call throws at
        // once, even for another parameter.
        var filtered = pen.Ranges().WhereToken(Ink.Param.Width, "1");
        Assert.Equal(
            "The query already has a parameter filter.",
            Assert.Throws<InvalidOperationException>(() => filtered.WhereParameter(Ink.Param.Align, 1)).Message);
        Assert.StartsWith("The query targets Pen, not Stroke.", Assert.Throws<ArgumentException>(() => pen.Ranges().Own(Stroke.Param.Reverse)).Message);
    }

    [Fact]
    public void A_share_on_a_query_follows_the_text()
    {
        // The label picks the second and fourth word, so index 1 of this set is the fourth word of
        // the text.
        var set = pen.Ranges().WhereLabel("b").Own(Ink.Param.Align);
        var changes = 0;
        set.Changed += () => changes++;
        Assert.Equal((2, "0 0 1 0"), (set.Count, Drawn()));
        set.Value = 5;
        Assert.Equal("0 5 1 5", Drawn());
        set.SetValue(1, 7);
        Assert.Equal("0 5 1 7", Drawn());
        // Withholding lets the text's own values show through, but the set remembers the 5 it gave
        // to all.
        set.Withhold();
        Assert.Equal("0 0 1 0", Drawn());
        // Gives a value to the last word again while the second stays withheld, which is why it
        // draws 0 below.
        set.SetValue(1, 7);

        // The new range gets what was given to all; the one that stays keeps its own.
        text.Show("<ink #b>new</ink> " + Markup);
        // In text order: "new" takes the remembered 5, "one" has no share, "two" is withheld,
        // "three" has its own 1 and "four" keeps 7.
        Assert.Equal("5 0 0 1 7", Drawn());
        // Changed tells of a new set of ranges, not of values: the assignments above left the
        // count at zero and this text raised it to one.
        Assert.Equal((3, 1), (set.Count, changes));
        Assert.Equal(new(18, 4), set.GetRange(2).Range);
        // With no range left, the values given to single ranges are gone. When the markup returns,
        // both labelled words start from the common 5.
        text.Show("plain");
        text.Show(Markup);
        Assert.Equal("0 5 1 5", Drawn());

        set.Release();
        Assert.Equal("0 0 1 0", Drawn());
        Assert.Equal(nameof(OwnedParameterSet<,>), Assert.Throws<ObjectDisposedException>(() => set.Count).ObjectName);
    }

    [Fact]
    public void A_share_on_a_query_does_not_follow_a_modifier_into_another_text()
    {
        // The style is fetched before Clear, since it is what carries the pen over to the other
        // text.
        var (set, style, other) = (pen.Own(Ink.Param.Align), text.Styles[0]!, new TestText());
        text.Styles.Clear();
        text.Show("plain");
        other.Styles.Add(style);
        other.Show(Markup);
        Assert.Equal("0..3 4..7 8..13 14..18", Found(pen.Ranges()));
        text.Show("plain again");
        // Queries follow the pen to its new text, but the set stays with the text it was taken on:
        // alive there, with no ranges.
        Assert.Equal((true, 0), (set.IsAlive, set.Count));
    }

    [Fact]
    public void A_share_on_one_range_ends_with_it()
    {
        var ranges = new List<ModifierRange>();
        pen.GetRanges(ranges);
        // The last share adds to the text's own value, 0 + 4 = 4, where the second replaces it.
        var (second, last) = (ranges[1].Own(Ink.Param.Align), ranges[3].Own(Ink.Param.Align, ParameterComposition.Add));
        var third = ranges[2].Own(Ink.Param.Align);
        Assert.Equal((1, 1), (third.Baseline, third.Value));
        third.Release();
        (second.Value, last.Value) = (3, 4);
        Assert.Equal("0 3 1 4", Drawn());
        Assert.Equal(3, ranges[1].Resolve(Ink.Param.Align));
        Assert.Equal("3", Ink.Param.Align.DescribeOn(ranges[1]));
        Assert.Throws<ArgumentException>(() => ranges[1].Own(Stroke.Param.Reverse));

        // Cuts off the last tag. The first three ranges match the old ones, so the second share
        // lives on and the fourth ends.
        text.Show(Markup[..^"<ink #b>four</ink>".Length]);
        Assert.Equal((true, false), (second.IsAlive, last.IsAlive));
        Assert.Equal("0 3 1", Drawn());

        // Somebody takes another share while the new text isn't shown yet.
        text.AttributeParser!.Parse("plain", new());
        pen.Own(Ink.Param.Align);
        text.Commit();
        // The share must end although another one was taken between parsing the text and
        // committing it.
        Assert.False(second.IsAlive);
    }

    [Fact]
    public void Shares_may_be_released_by_who_hears_of_what_one_of_them_changes()
    {
        var ranges = new List<ModifierRange>();
        pen.GetRanges(ranges);
        // Each entry is a change during which the handler releases the very shares being worked
        // on. Disposing the text's ranges stands last, so no later round has to take shares from
        // them.
        foreach (var change in (Action<OwnedParameterSet<Ink, float>>[])
            [set => set.Value = 6, static set => set.Withhold(), _ => text.Show("plain"), _ => GlyphoraRanges.For(text).Dispose()])
        {
            text.Show(Markup);
            pen.GetRanges(ranges);
            var shares = ranges.ConvertAll(static range => range.Own(Ink.Param.Align));
            var set = pen.Own(Ink.Param.Align, priority: 1);
            for (var i = 0; i < shares.Count; i++) shares[i].Value = 2 + i;
            set.Value = 7;
            text.Commit();
            // Subscribed after the commit, so that the handler hears the change under test and not
            // the set-up.
            text.DirtyFlagsChanged += ReleaseAll;
            change(set);
            text.DirtyFlagsChanged -= ReleaseAll;
            Assert.DoesNotContain(shares, static share => share.IsAlive);

            void ReleaseAll(GlyphoraDirty flags)
            {
                shares.ForEach(static share => share.Release());
                set.Release();
            }
        }
    }

    [Fact]
    public void Each_part_of_a_composite_knows_its_own_parameters()
    {
        var (both, part, ranges) = (new CompositeModifier(), new Pen(), new List<ModifierRange>());
        both.Modifiers.Add(new Ink());
        both.Modifiers.Add(part);
        text.Styles.Add(Style.Tag(both, "both"));
        text.Show("<both=,9em;,2em,outside>x</both>");
        part.GetRanges(ranges);
        // The semicolon divides the value among the parts in their order: ",9em" goes to the first
        // Ink and ",2em,outside" to the Pen, which therefore resolves Align to 1.
        Assert.Equal((1, 1), (ranges[0].Resolve(Ink.Param.Align), ranges[0].Own(Ink.Param.Align).Baseline));
        Assert.Equal("0..1", Found(part.Ranges().WhereToken(Ink.Param.Width, "2em")));
    }

    [Fact]
    public void A_drive_moves_each_range_on_its_own()
    {
        var values = Ink.Param.Align.Values;
        var drive = Ink.Param.Align.CreateDrive(pen.Ranges().WhereBare(), values.Write(10), values.Write(20), ParameterComposition.Replace, 0);
        // Halfway from 10 to 20 is 15 for both bare words. The next call takes index 1, the fourth
        // word, back to the start value 10.
        drive.ApplyAll(0.5f);
        drive.Apply(1, 0);
        Assert.Equal("15 0 1 10", Drawn());
        drive.Release();
        // After release ApplyAll does nothing, while Apply, which names one range, throws.
        drive.ApplyAll(1);
        Assert.Equal((0, "0 0 1 0"), (drive.Count, Drawn()));
        Assert.Throws<ObjectDisposedException>(() => drive.Apply(0, 1));
    }
}
