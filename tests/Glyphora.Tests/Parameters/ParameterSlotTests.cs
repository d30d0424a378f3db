/*
 * Follows one parameter of one modifier on one range segment while several parties contribute to
 * it. Contributions enter a slot either directly or through handles from GlyphoraRanges.Own, and
 * Resolve applies them to the baseline of the range. The fixture ties a stroke to a text before it
 * asks for that text's ranges, so changes appear in the text's dirty flags. Tests read those flags
 * or resolve again after each step, and the order of steps matters because earlier shares stay in
 * place.
 */
using System.Globalization;
using Halvane.Tests.Modifiers;

namespace Halvane.Tests.Parameters;

/// <summary>Several who want something of one parameter on one range.</summary>
public sealed class ParameterSlotTests
{
    /// <summary>
    /// Both identities are nonzero on purpose in these tests, since a default entity is rejected as
    /// invalid.
    /// </summary>
    static readonly RangeIdentity s_entity = new(new(1), new(1));
    static readonly RangeSegmentId s_segment = new(1);

    readonly TestText text = new();
    readonly Stroke stroke = new();
    readonly GlyphoraRanges ranges;

    public ParameterSlotTests()
    {
        stroke.SetOwner(text, null);
        ranges = GlyphoraRanges.For(text);
    }

    /// <summary>
    /// Align is declared by Ink and inherited by Stroke, so the descriptor also works on this
    /// modifier.
    /// </summary>
    float Resolve(float baseline) => Ink.Param.Align.ApplyOwned(stroke, s_entity, s_segment, baseline);

    OwnedParameter<float> Own(ParameterComposition composition = ParameterComposition.Replace, int priority = 0) =>
        ranges.Own(stroke, Ink.Param.Align, s_entity, s_segment, composition, priority);

    /// <summary>Each share: composition, priority, target, weight. They count by priority, not by when they were made.</summary>
    [Theory]
    [InlineData("", 10)]
    [InlineData("Replace 0 20 1", 20)]
    [InlineData("Replace 0 20 0.25", 12.5f)]
    [InlineData("Replace 0 20 0", 10)]
    [InlineData("Replace 1 40 0.5, Add 0 4 0.5, Replace 0 20 1, Multiply -5 3 1", 96)]
    [InlineData("Replace 5 20 1, Add 0 1 1", 21)]
    [InlineData("Replace 0 20 1, Replace 1 99 0, Replace 2 40 0.5", 30)]
    [InlineData("Replace 0 1 1, Replace 0 2 1", 2)]
    [InlineData("Add 0 5 -1", 5)]
    public void Shares_are_replaced_then_added_then_multiplied(string shares, float expected)
    {
        // Traced for the row that gives 96: the baseline 10 is replaced by 20, moves halfway to 40
        // and is 30, gains half of 4 and is 32, and is tripled. Multiply comes last in spite of
        // its priority -5. Priority orders shares only within one kind of composition.
        var slot = ranges.GetOrCreateSlot(stroke, Ink.Param.Align, s_entity, s_segment);
        foreach (var share in shares.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = share.Split(' ');
            // The declaration order breaks ties of priority, so of two full replacements with
            // priority 0 the later one wins.
            var order = new ParameterContributionOrder(int.Parse(parts[1], CultureInfo.InvariantCulture), ranges.NextDeclarationOrder());
            // The constructor enters the share into the slot, so no reference is kept here.
            // Weights are not clamped: adding 5 with weight -1 turns 10 into 5.
            new ParameterContribution<Ink, float>(slot, Number(parts[2]), Enum.Parse<ParameterComposition>(parts[0]), order).SetWeight(Number(parts[3]));
        }
        Assert.Equal(expected, Resolve(10));

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    [Fact]
    public void A_weighted_share_follows_what_lies_below_until_it_gets_a_value()
    {
        var slot = ranges.GetOrCreateSlot(stroke, Ink.Param.Align, s_entity, s_segment);
        var share = new ParameterContribution<Ink, float>(slot, 20, ParameterComposition.Replace, default);
        share.SetWeight(0.5f);
        Assert.Equal([15, 25], [Resolve(10), Resolve(30)]);
        // The last result was already 25, so setting it changes nothing and the share stays
        // weighted: halfway from 10 to 20 is still 15. The value 7 differs and holds regardless of
        // the baseline, until a new weight brings back the target 20.
        share.SetValue(25);
        Assert.Equal(15, Resolve(10));
        share.SetValue(7);
        Assert.Equal(7, Resolve(10));
        share.SetWeight(0.5f);
        Assert.Equal(15, Resolve(10));
        // Only the first call withdraws something and returns true; the second finds the share
        // already withheld.
        Assert.Equal([true, false], [share.Withhold(), share.Withhold()]);
        Assert.Equal(10, Resolve(10));
    }

    [Fact]
    public void An_addition_in_another_unit_than_pixels_begins_with_nothing()
    {
        var slot = ranges.GetOrCreateSlot(stroke, Ink.Param.Width, s_entity, s_segment);
        var share = new ParameterContribution<Ink, UnitValue>(slot, UnitValue.Em(4), ParameterComposition.Add, default);
        share.SetWeight(0.5f);
        // Half of 4em is 2em, added to 1em. Starting from zero pixels must not make the units
        // clash.
        Assert.Equal(UnitValue.Em(3), slot.Resolve(UnitValue.Em(1)));
    }

    [Fact]
    public void Only_a_change_of_the_result_redoes_the_text()
    {
        Resolve(10);
        // A handle without a value contributes nothing, so owning alone neither changes the result
        // nor marks the text.
        var (first, second) = (Own(), Own());
        Assert.Equal(10, Resolve(10));
        Assert.Equal(GlyphoraDirty.None, Redone());

        first.Value = 3;
        Assert.Equal(GlyphoraDirty.Layout, Redone());
        // The second handle now decides, but the result stays 3 and no layout is due.
        second.Value = 3;
        Assert.Equal(GlyphoraDirty.None, Redone());
        second.Value = 4;
        Assert.Equal(4, Resolve(10));
        Assert.Equal(10, first.Baseline);
        Assert.Equal(GlyphoraDirty.Layout, Redone());
        second.Release();
        Assert.Equal(3, Resolve(10));
        Assert.Equal(GlyphoraDirty.Layout, Redone());

        GlyphoraDirty Redone()
        {
            // Committing clears the flags, so each check sees only what happened since the one
            // before.
            var flags = text.CurrentDirtyFlags;
            text.Commit();
            return flags;
        }
    }

    [Fact]
    public void A_value_like_the_modifiers_own_replaces_that_of_the_range()
    {
        text.Commit();
        Own().Value = stroke.Align;
        // The range's own baseline can differ from the modifier's value, so an equal value still
        // has to mark the text; here it replaces 10.
        Assert.Equal(GlyphoraDirty.Layout, text.CurrentDirtyFlags);
        Assert.Equal(stroke.Align, Resolve(10));
    }

    [Fact]
    public void Resolving_a_parameter_takes_no_memory()
    {
        Own().Value = 3;
        var parameters = ModifierParameters.Positional(",,,,outside", "1,2,3");
        // One pass beforehand lets one-time allocations happen outside the measurement.
        Sum(1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        var sum = Sum(100);
        Assert.Equal((300, 0), (sum, GC.GetAllocatedBytesForCurrentThread() - before));

        float Sum(int times)
        {
            var total = 0f;
            for (var i = 0; i < times; i++) total += Resolve(Ink.Param.Align.CascadeFrom(stroke, in parameters));
            return total;
        }
    }

    [Fact]
    public void A_share_ends_for_good()
    {
        var owned = Own();
        owned.Value = 3;
        Assert.True(GlyphoraRanges.HasOwned(text, stroke, Ink.Param.Align, s_entity, s_segment));
        // Ending a handle twice is allowed, but reading its value afterwards throws.
        owned.Dispose();
        owned.Release();
        Assert.False(owned.IsAlive);
        Assert.False(GlyphoraRanges.HasOwned(text, stroke, Ink.Param.Align, s_entity, s_segment));
        Assert.Equal(nameof(OwnedParameter<>), Assert.Throws<ObjectDisposedException>(() => owned.Value).ObjectName);

        var other = Own();
        // Deinitializing the text ends existing handles yet allows new ones; disposing the ranges
        // is final.
        text.Deinitialize();
        Assert.False(other.IsAlive);
        Assert.True(Own().IsAlive);
        ranges.Dispose();
        Assert.Throws<ObjectDisposedException>(() => Own());
    }

    [Fact]
    public void An_unsupported_composition_leaves_nothing_behind()
    {
        Assert.Throws<NotSupportedException>(() => ranges.Own(stroke, Ink.Param.Nib, s_entity, s_segment, ParameterComposition.Add));
        // The refusal must come before anything is registered, or the range would count as owned.
        Assert.False(GlyphoraRanges.HasOwned(text, stroke, Ink.Param.Nib, s_entity, s_segment));
        Assert.StartsWith("Entity identity is invalid.", Assert.Throws<ArgumentException>(() => ranges.Own(stroke, Ink.Param.Nib, default, s_segment)).Message);
    }

    [Fact]
    public void A_rule_has_one_share_on_each_of_its_ranges()
    {
        var change = new ParameterChange { Composition = ParameterComposition.Add };
        change.SetTarget(stroke, Ink.Param.Align, 8);
        var rule = new RangeStateRule { Priority = 2 };
        rule.Changes.Add(change);
        var output = Ink.Param.Align.Bind(ranges, new(ranges, new LinkModifier(), rule, s_entity, default, 5), stroke, change);
        var access = (IOwnedParameterAccess<float>)output;
        var (here, there) = (new InteractiveRange(s_entity, new(s_segment, default)), new InteractiveRange(s_entity, new(new(2), default)));
        // Without any range the output already reports its target 8, over a baseline of 0.
        Assert.Equal([8, 0], [access.Value, access.Baseline]);

        output.SetWeight(0.5f);
        // The same range twice gets one share: 10 plus half of 8 is 14, where two shares would
        // give 18.
        output.ReconcileTargets([here, here]);
        Assert.Equal(14, Resolve(10));
        output.ReconcileTargets([there]);
        Assert.Equal(10, Resolve(10));
        // A range that joins later takes over the weight set earlier.
        output.ReconcileTargets([there, here]);
        Assert.Equal(14, Resolve(10));

        var handle = ((ParameterChangeOutput<Ink, float>)output).GetHandle();
        // A value set through the handle counts in full, giving 11. The next weight returns to the
        // target 8, giving 18.
        handle.Value = 1;
        Assert.Equal(11, Resolve(10));
        output.SetWeight(1);
        Assert.Equal(18, Resolve(10));

        // The rule goes on although somebody ended its output.
        handle.Release();
        output.SetWeight(1);
        output.ReconcileTargets([here]);
        Assert.Equal(10, Resolve(10));
    }
}
