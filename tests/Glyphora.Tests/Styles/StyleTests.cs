/*
 * Checks how a StylePreset owns its styles and reports changes. The constructor turns each
 * DeltaChanged event into a line of text, and Heard hands over the lines gathered since the last
 * call. A style in a preset passes on changes of its modifier and source until it is removed.
 * Runtime styles are separate copies that do not report back to the preset.
 */
using Halvane.Tests.Modifiers;

namespace Halvane.Tests.Styles;

public sealed class StyleTests
{
    readonly StylePreset preset = new();
    readonly List<string> heard = [];

    /// <summary>
    /// Reads as kind, style parameter, flags, index and destination index, with -1 where an index
    /// does not apply. An event without a style leaves a gap, hence the two spaces after "Clear".
    /// </summary>
    public StyleTests() => preset.DeltaChanged += (StylePreset _, in StylePresetChange change) => heard.Add(
        $"{change.Kind} {change.Style?.DefaultParameter} {change.Flags} {change.Index} {change.DestinationIndex}{(change.Structural ? " structure" : "")}");

    string[] Heard()
    {
        string[] taken = [.. heard];
        heard.Clear();
        return taken;
    }

    static Style Named(string name) => Style.WholeText(new Ink(), name);

    [Fact]
    public void A_preset_tells_of_its_list_and_of_all_in_it()
    {
        preset.Enable();
        var (a, b) = (Named("a"), Named("b"));
        preset.Styles.Add(a);
        preset.Styles.Insert(0, b);
        preset.Styles.Move(0, 1);
        Assert.Equal(["Add a Text 0 -1 structure", "Insert b Text 0 -1 structure", "Move b Text 0 1 structure"], Heard());

        ((Ink)a.Modifier!).Align = 1;
        // Adds no line, since the style is already enabled: these six statements give only five
        // messages.
        a.Enabled = true;
        a.Enabled = false;
        a.DefaultParameter = "A";
        a.Source = new FixedRangeSource(0, 1);
        ((FixedRangeSource)a.Source).Entries.Clear();
        Assert.Equal(
            ["Value a Layout -1 -1", "Value a Text -1 -1 structure", "Value A Text -1 -1", "Value A Text -1 -1 structure", "Value A Text -1 -1 structure"],
            Heard());

        // Kept before the removal so that the detached parts can be checked for a leftover
        // ChangeSink.
        var (modifier, source) = (a.Modifier, a.Source);
        preset.Styles.Remove(a);
        a.DefaultParameter = "gone";
        Assert.Equal(["Remove A Text 0 -1 structure"], Heard());
        Assert.True(a.ChangeSink is null && modifier.ChangeSink is null && source.ChangeSink is null);
        // Three list edits, five value changes and one removal make 9; the change to the removed
        // style does not count.
        Assert.Equal(9, preset.Version);

        // A disabled preset no longer passes on changes inside its styles, but still reports edits
        // of the list itself.
        preset.Disable();
        b.DefaultParameter = "unheard";
        preset.Styles.Clear();
        Assert.Equal(["Clear  Text -1 -1 structure"], Heard());
    }

    [Fact]
    public void What_belongs_to_one_style_can_not_be_in_another()
    {
        var style = Named("a");
        preset.Styles.Add(style);
        Assert.Throws<ArgumentException>(() => preset.Styles.Add(style));
        Assert.Throws<ArgumentException>(() => preset.Styles.Add(null!));
        Assert.Throws<InvalidOperationException>(() => Style.WholeText(style.Modifier!));
        Assert.Throws<InvalidOperationException>(() => new CompositeModifier().Modifiers.Add(style.Modifier));
        // The refused additions must leave the list as it was, with its one style.
        Assert.Single(preset.Styles.ToArray());
    }

    [Fact]
    public void Each_text_gets_styles_of_its_own()
    {
        preset.Styles.ReplaceAll([Named("a"), Style.Tag(new Ink { Align = 3 }, "ink", "1")]);
        var first = StylePreset.CreateRuntimeStyles(preset);
        var second = StylePreset.CreateRuntimeStyles(preset);
        Assert.Equal(3, ((Ink)first[1].Modifier!).Align);
        Assert.Equal("1", ((TagRule)first[1].Source!).DefaultParameter);
        Assert.NotSame(first[1].Modifier, second[1].Modifier);
        // Copies keep the NodeId of the preset's modifier, so they can be matched to it although
        // they are different objects.
        Assert.Equal(preset.Styles[1].Modifier!.NodeId, second[1].Modifier!.NodeId);
        Assert.Null(first[0].ChangeSink);
    }

    [Fact]
    public void A_style_needs_something_to_do()
    {
        Assert.False(new Style().IsValid);
        Assert.False(new Style { Source = new TagRule("b") }.IsValid);
        // A line break rule is enough without a modifier, whereas a tag rule is not.
        Assert.True(new Style { Source = new LineBreakParseRule() }.IsValid);

        var style = Named("a");
        Assert.True(style.IsValid);
        Assert.Matches("^whole:[0-9A-F]{8}$", style.EffectiveSource.Identity);
        // The source must be the same object on each read, not a new one with a new identity.
        Assert.Same(style.EffectiveSource, style.EffectiveSource);
        // The last argument is the end of the range and not its length.
        Assert.Equal("3..7", ((FixedRangeSource)Style.Range(new Ink(), 3, 7).Source!).Entries[0].Range);
        Assert.StartsWith("tagName must be non-empty", Assert.Throws<ArgumentException>(() => Style.Tag(new Ink(), "")).Message);
    }
}
