/*
 * Checks what can be asked of a text's styles and units: which modifiers apply, with which
 * parameter and from which style, and how many words or lines there are. xUnit builds a new
 * instance for each test, so the text and the enabled, still empty preset start fresh. Queries
 * follow changes directly; host.Step runs only where dirty flags must clear or markup must be
 * parsed.
 */
using Zarnock.Engine;

namespace Halvane.Tests.Components;

public sealed class StyleQueryTests : IDisposable
{
    readonly TextHost host = new();
    readonly StylePreset preset = new();
    readonly Glyphora text;

    public StyleQueryTests()
    {
        text = host.Add("One two.\nThree");
        preset.Enable();
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Styles_of_the_whole_text_come_and_go()
    {
        Assert.False(text.HasModifier<BoldModifier>());
        Assert.Null(text.AttributeParser);
        text.SetWholeText<AlphaModifier>("50%");
        // Setting the same modifier type again replaces the parameter instead of adding a second
        // style.
        text.SetWholeText<AlphaModifier>("40%");
        Assert.Equal("40%", text.GetWholeTextParameter<AlphaModifier>());
        Assert.Equal(text.GetModifier<AlphaModifier>(), Assert.Single(text.Styles).Modifier);

        // The frame clears the dirty flags, so the next check proves that setting an equal value
        // marks nothing.
        host.Step();
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        text.SetWholeText<AlphaModifier>("40%");
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        text.SetWholeText(typeof(AlphaModifier), "20%", null);
        // The factory yields a BoldModifier where an ItalicModifier was asked for; such a mismatch
        // must add no style.
        text.SetWholeText(typeof(ItalicModifier), null, static () => new BoldModifier());
        Assert.Single(text.Styles);

        // A source over part of the text no longer counts as whole-text, so the query gives null.
        // The open range ".." does count.
        text.Styles[0].Source = new FixedRangeSource(0, 3, "10%");
        Assert.Null(text.GetWholeTextParameter<AlphaModifier>());
        var everywhere = new FixedRangeSource();
        everywhere.Entries.Add(new("..", "10%"));
        text.Styles[0].Source = everywhere;
        text.SetWholeText<AlphaModifier>("15%");
        Assert.Equal("15%", text.GetWholeTextParameter<AlphaModifier>());

        // A preset's style is none of the text's own.
        preset.Styles.Add(Style.WholeText(new BoldModifier(), "700"));
        text.StylePresets.Add(preset);
        Assert.Equal("700", text.GetWholeTextParameter<BoldModifier>());
        Assert.False(text.ClearWholeText<BoldModifier>());
        // Toggling looks at the text's own styles only: the first call adds 900, which wins over
        // the preset's 700, and the second removes it. Bold is still found because the preset
        // supplies it.
        Assert.True(text.ToggleWholeText<BoldModifier>("900"));
        Assert.Equal("900", text.GetWholeTextParameter<BoldModifier>());
        Assert.False(text.ToggleWholeText<BoldModifier>("900"));
        Assert.True(text.HasModifier<BoldModifier>());
    }

    [Fact]
    public void Modifiers_are_found_in_the_styles_that_apply()
    {
        var both = new CompositeModifier();
        both.Modifiers.Add(new BoldModifier());
        both.Modifiers.Add(new ItalicModifier());
        text.Styles.Add(Style.Tag(both, "strong"));
        text.Styles.Add(Style.Tag(new ItalicModifier(), "i"));

        Assert.True(text.TryGetModifier<ItalicModifier>(out var italic, out var style));
        // The search enters composites: the match is the child, but the style is the one holding
        // the composite.
        Assert.Equal((both.Modifiers[1], text.Styles[0]), (italic, style));
        Assert.Equal(2, text.GetModifiers<ItalicModifier>([]));
        Assert.Equal(1, text.GetModifiers<CompositeModifier>([], includeChildren: true));
        Assert.Equal(text.Styles, text.GetStylesOfType<ItalicModifier>());
        Assert.True(text.TryGetStyleBySignature(both.Signature, out style));
        Assert.Equal(text.Styles[0], style);

        // The tag of the composite would bring bold along, so italic alone resolves to the second
        // style's rule.
        Assert.Equal(text.Styles[1].Source, text.ResolveWrapRule(new ItalicModifier()));
        Assert.Null(text.ResolveWrapRule(new AlphaModifier()));
        // Without a rule the first style containing an italic wins and its whole composite is
        // returned. Naming a rule picks the style that owns it, and a modifier without a match
        // comes back itself.
        Assert.Equal(both, text.ResolveStyleModifier(new ItalicModifier()));
        Assert.Equal(text.Styles[1].Modifier, text.ResolveStyleModifier(new ItalicModifier(), (ParseRule)text.Styles[1].Source!));
        var other = new AlphaModifier();
        Assert.Equal(other, text.ResolveStyleModifier(other));

        text.Styles[0].Enabled = false;
        Assert.False(text.HasModifier<BoldModifier>());
        Assert.Equal(text.Styles[1].Modifier, text.GetModifier<ItalicModifier>());
    }

    [Fact]
    public void Several_markups_may_mean_the_same()
    {
        var bold = new BoldModifier();
        var style = text.EnsureStyleFor(bold, new TagRule("b"));
        Assert.Equal(bold, style!.Modifier);
        Assert.Equal(style, text.EnsureStyleFor<BoldModifier>(new TagRule("B")));
        Assert.IsType<TagRule>(style.Source);
        // Tag names match regardless of case, so "B" added nothing above. A new name turns the
        // single rule into a composite, and a repeated one is not added again: b, strong and fat
        // make three.
        Assert.Equal(style, text.EnsureStyleFor<BoldModifier>(new TagRule("strong")));
        text.EnsureStyleFor<BoldModifier>(new TagRule("strong"));
        text.EnsureStyleFor<BoldModifier>(new TagRule("fat"));
        Assert.Equal(3, Assert.IsType<CompositeParseRule>(style.Source).Rules.Count);
        Assert.Null(text.EnsureStyleFor<BoldModifier>(null));

        text.Text = "<b>a</b><strong>b</strong><fat>c</fat>";
        host.Step();
        Assert.Equal("abc", text.CleanText);
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void A_text_is_counted_in_units()
    {
        Assert.Equal((14, 3, 2, 2), (text.CountUnits(TextUnit.Cluster), text.CountUnits(TextUnit.Word), text.CountUnits(TextUnit.Line), text.CountUnits(TextUnit.Paragraph)));
        Assert.Equal(2, text.CountUnits(TextUnit.Word, new(4, int.MaxValue)));
        // A unit includes the line break after it: "two." and "\n" are five from place 4. At the
        // very end, place 14, the unit is empty.
        Assert.Equal(new TextRange(4, 5), text.UnitAt(TextUnit.Word, 5));
        Assert.Equal(new TextRange(9, 5), text.UnitAt(TextUnit.Line, 13));
        Assert.Equal(new TextRange(14, 0), text.UnitAt(TextUnit.Line, 14));

        // At once, as for a counter below a field.
        foreach (var (next, words) in new[] { ("low tide", 2), ("", 0), ("sea", 1) })
        {
            text.Text = next;
            Assert.Equal((words, Math.Min(words, 1)), (text.CountUnits(TextUnit.Word), text.CountUnits(TextUnit.Line)));
        }
    }
}
