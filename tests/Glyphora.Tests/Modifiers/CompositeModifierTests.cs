/*
 * Checks a composite that holds other modifiers and passes owner, sink, preparation and parameters
 * on to them. The tests edit its Modifiers list, with and without a text, then read each part's
 * Calls and the changes that ChangeLog wrote down. They also hold it to its rules: a modifier has
 * one place in a graph, and a part that fails leaves no links behind.
 */
namespace Halvane.Tests.Modifiers;

public sealed class CompositeModifierTests
{
    readonly TestText text = new();
    readonly ChangeLog sink = new();
    readonly CompositeModifier composite = new();
    readonly Ink ink = new();
    readonly Stroke stroke = new();

    [Fact]
    public void Edits_reach_the_parts_while_the_whole_is_in_use()
    {
        composite.Modifiers.ReplaceAll([ink, null]);
        composite.SetOwner(text, sink);
        composite.Prepare();
        Assert.Equal(["enable"], ink.Calls);

        // The composite is already prepared, so a new part is prepared on entry, and the sink
        // hears of one structural change.
        composite.Modifiers.Add(stroke);
        Assert.True(stroke.IsInitialized);
        Assert.Equal(["CompositeModifier Text structure"], sink.Take());
        // A move keeps the part attached: from index 2, behind the empty slot, to 0 without a
        // second "enable".
        composite.Modifiers.Move(2, 0);
        Assert.Equal(["enable"], stroke.Calls);

        composite.Modifiers.Remove(ink);
        Assert.Equal(["enable", "disable", "destroy", "released"], ink.Calls);
        Assert.True(ink is { Owner: null, ChangeSink: null, AttachmentParent: null });
        // The two entries are the move and the removal; Take had emptied the log before them.
        Assert.Equal(2, sink.Take().Length);

        composite.Destroy();
        composite.SetOwner(null, null);
        Assert.Equal(["enable", "disable", "destroy", "released"], stroke.Calls);
        // Releasing the owner ends the part's use of the text but not its place in the list, so
        // its parent stays.
        Assert.Same(composite, stroke.AttachmentParent);
    }

    [Fact]
    public void A_graph_without_a_text_tells_its_sink_of_changes_of_any_part()
    {
        var inner = new CompositeModifier();
        inner.Modifiers.Add(ink);
        composite.Modifiers.Add(inner);
        // The sink is handed down through the inner composite, so a change deep in the graph
        // arrives without any owner. Setting null takes it away on the same path.
        composite.SetChangeSink(sink);
        ink.Align = 3;
        Assert.Equal(["Ink Layout"], sink.Take());
        composite.SetChangeSink(null);
        ink.Align = 4;
        Assert.Empty(sink.Take());
        Assert.Null(ink.ChangeSink);
    }

    [Fact]
    public void Nested_parts_take_their_groups_in_parentheses()
    {
        var inner = new CompositeModifier();
        inner.Modifiers.ReplaceAll([ink, stroke]);
        var last = new Ink();
        composite.Modifiers.ReplaceAll([null, inner, last]);
        // Groups go by position, and the empty slot uses up "x". The parentheses keep "1;2"
        // together as the one group of the inner composite, which shares it out among its own
        // parts.
        TestText.Apply(composite, "x;(1;2);red");
        Assert.Equal(["before", "apply 1"], ink.Calls);
        Assert.Equal(["before", "apply 2"], stroke.Calls);
        Assert.Equal(["before", "apply red"], last.Calls);
    }

    [Fact]
    public void A_modifier_can_not_be_in_a_graph_twice()
    {
        composite.Modifiers.Add(ink);
        Assert.Equal("A CompositeModifier cannot contain itself.", Assert.Throws<InvalidOperationException>(() => composite.Modifiers.Add(composite)).Message);
        Assert.ThrowsAny<InvalidOperationException>(() => composite.Modifiers.Add(ink));
        var outer = new CompositeModifier();
        outer.Modifiers.Add(composite);
        // This would close a loop, as outer already holds composite. The next line would put ink
        // into one graph twice, at two depths. After each refusal the list must be unchanged,
        // which the last check shows.
        Assert.ThrowsAny<InvalidOperationException>(() => composite.Modifiers.Add(outer));
        Assert.ThrowsAny<InvalidOperationException>(() => outer.Modifiers.Add(ink));
        Assert.Same(ink, Assert.Single(composite.Modifiers));
    }

    [Fact]
    public void Nothing_is_left_of_a_part_that_fails()
    {
        var fragile = new Fragile();
        composite.Modifiers.ReplaceAll([fragile, ink]);
        composite.SetOwner(text, sink);
        composite.Prepare();
        composite.Disable();
        fragile.IsBroken = true;
        Assert.Throws<InvalidOperationException>(composite.Prepare);
        // The first two entries come from the earlier Prepare and Disable. In the second Prepare,
        // fragile fails before ink has its turn, so ink gets no new "enable", yet it is destroyed
        // with the rest.
        Assert.Equal(["enable", "disable", "destroy"], ink.Calls);

        composite.Modifiers.Remove(fragile);
        composite.Prepare();
        // The part enters a prepared composite and fails there, so the insertion is undone: no
        // owner, sink or parent may remain.
        Assert.Throws<InvalidOperationException>(() => composite.Modifiers.Add(fragile));
        Assert.True(fragile is { Owner: null, ChangeSink: null, AttachmentParent: null });
        composite.Disable();
        var unset = new ModifierGraphModifier();
        // Even while disabled the composite still has its text, so a new part is given that owner
        // at once, and a reference without a preset refuses it.
        Assert.Throws<InvalidOperationException>(() => composite.Modifiers.Add(unset));
        Assert.Null(unset.AttachmentParent);
        Assert.Same(ink, Assert.Single(composite.Modifiers));
    }

    sealed class Fragile : Ink
    {
        public bool IsBroken { get; set; }

        protected override void OnEnable()
        {
            if (IsBroken) throw new InvalidOperationException("Broken.");
        }
    }

    /// <summary>
    /// Signatures compare types and positions, empty slots included, and not the instances or their
    /// values. ToString leaves empty slots out.
    /// </summary>
    [Fact]
    public void Composites_are_alike_when_their_parts_are()
    {
        var other = new CompositeModifier();
        Assert.True(composite.SignatureMatches(other));
        Assert.Equal(("()", "CompositeModifier"), (composite.Signature, composite.ToString()));
        composite.Modifiers.ReplaceAll([ink, null, stroke]);
        Assert.False(composite.SignatureMatches(other));
        other.Modifiers.ReplaceAll([new Ink(), null, new Stroke()]);
        Assert.True(composite.SignatureMatches(other));
        other.Modifiers.Replace(1, new Ink());
        Assert.False(composite.SignatureMatches(other));
        Assert.Equal($"({typeof(Ink).FullName}+null+{typeof(Stroke).FullName})", composite.Signature);
        Assert.Equal("Ink + Stroke", composite.ToString());
        Assert.Same(stroke, CompositeModifier.FindLeaf(composite, typeof(Stroke)));
        // The search tests the starting modifier first and accepts derived types, so asking for
        // BaseModifier gives the composite itself.
        Assert.Same(composite, CompositeModifier.FindLeaf(composite, typeof(BaseModifier)));
    }
}
