/*
 * Checks how tag markup becomes plain text plus ranges, and how tag parameters are filled from
 * defaults. Most tests build a Parsed from a source and a set of rules, then compare its text and
 * its ranges, written as content or content=parameter. The parameter tests call
 * ParameterLayerResolver directly, and the last test runs rules through nested composites.
 */
namespace Halvane.Tests.Markup;

public sealed class TagRuleTests
{
    /// <summary>
    /// Ranges are listed in the order they close, and tags still open at the end close innermost
    /// first: "3; 23; 123". An unquoted parameter ends at the first &gt;, and a line break or
    /// another &lt; before that leaves the tag as text; quotes let a parameter hold all three. A
    /// self-closing or inline tag leaves one U+FFFC in the text.
    /// </summary>
    [Theory]
    [InlineData("<b>x</b>", "x", "x")]
    [InlineData("<B>x</b>", "x", "x")]
    [InlineData("<b>1<b>2</b>3</b>", "123", "2; 123")]
    [InlineData("<b>x<i>y</b>z</i>", "xyz", "xy; yz")]
    [InlineData("a<b>x", "ax", "x")]
    [InlineData("<b>1<i>2<b>3", "123", "3; 23; 123")]
    [InlineData("<b=\"#f00\">x</b>", "x", "x=#f00")]
    [InlineData("<b= 'a b' >x</b>", "x", "x=a b")]
    [InlineData("<b=x>y>z</b>", "y>z", "y>z=x")]
    [InlineData("<b=\"x>y\">z</b>", "z", "z=x>y")]
    [InlineData("<b=\"x>z", "<b=\"x>z", "")]
    [InlineData("<b >x</b>", "<b >x</b>", "")]
    [InlineData("<bold>x</b>", "<bold>x</b>", "")]
    [InlineData("<b #>x", "<b #>x", "")]
    [InlineData("<b  #t>x", "<b  #t>x", "")]
    [InlineData("x</b><b", "x</b><b", "")]
    [InlineData("<img=pic/>!", "\uFFFC!", "")]
    [InlineData("<icon=star>x</icon>", "\uFFFCx", "")]
    [InlineData("<icon=star one\ntwo <icon=moon> <b>x</b>", "<icon=star one\ntwo \uFFFC x", "x")]
    [InlineData("<icon=star and <icon=moon>", "<icon=star and \uFFFC", "")]
    [InlineData("<b=red and <img=pic/>", "<b=red and \uFFFC", "")]
    [InlineData("<icon='a<b\nc'>", "\uFFFC", "")]
    public void Tags_are_taken_out_and_what_only_looks_like_one_stays(string source, string text, string ranges)
    {
        var parsed = new Parsed(source, new TagRule("b"), new TagRule("i"), new TagRule("img"), new InlineTagRule("icon"));
        Assert.Equal((text, ranges), (parsed.Text, parsed.Ranges));
    }

    /// <summary>
    /// The parameter ",2" has an empty first slot, which takes 10 from "10,1", while its second
    /// slot overrides the 1.
    /// </summary>
    [Fact]
    public void A_label_names_the_range_and_the_default_fills_empty_slots()
    {
        var parsed = new Parsed("<t #title=,2>x</t>", new TagRule("t") { DefaultParameter = "10,1" });
        Assert.Equal(("title", "10,2"), (parsed.Found[0].Range.label, parsed.Found[0].Range.Parameters.ResolvedValue));
    }

    /// <summary>
    /// Each value holds something that could end or alter a parameter: a bracket, slash, quote,
    /// comma or outer space. Both ways of writing a tag must quote it so that parsing gives back
    /// the very same string.
    /// </summary>
    [Theory]
    [InlineData("a>b")]
    [InlineData("https://a.b/")]
    [InlineData("\"a,b\"")]
    [InlineData("'a,b',\" \"")]
    [InlineData("6\" wide")]
    [InlineData("it's")]
    [InlineData(" a ")]
    [InlineData("a<b")]
    public void A_parameter_is_read_as_it_was_written(string parameter)
    {
        var rule = new TagRule("b");
        foreach (var markup in (string?[])[rule.Apply("x", parameter), rule.SelfClosing(parameter)])
            Assert.Equal(parameter, new Parsed(markup!, rule).Found.Single().Range.parameter);
    }

    /// <summary>
    /// Noparse does not nest: the first closing tag ends it and the second stays as text. Readable
    /// shows a line break as "/". A separator with an empty parameter falls back to " | ".
    /// </summary>
    [Theory]
    [InlineData("<noparse><b>x</b></noparse>", "<b>x</b>")]
    [InlineData("<NOPARSE>a<noparse>b</noparse>c</noparse>", "a<noparse>bc</noparse>")]
    [InlineData("<noparse>a<br>", "a<br>")]
    [InlineData("a<br>b<BR\t/>c<br / >", "a/b/c<br / >")]
    [InlineData("a<br=1></br><br", "a<br=1></br><br")]
    [InlineData("a<sep>b<SEP/>c</sep>d", "a | b | cd")]
    [InlineData("a<sep=\" · \">b<sep=>c<sep #x>", "a · b | c<sep #x>")]
    public void Tags_with_a_meaning_of_their_own_change_the_text(string source, string text) =>
        Assert.Equal(text, Parsed.Readable(new Parsed(source, new NoparseTagRule(), new LineBreakParseRule(), new SeparatorParseRule(), new TagRule("b")).Text));

    /// <summary>
    /// Each reading belongs to the base text since the one before, and base text without a reading
    /// still gets a range. An empty reading is passed over, &lt;rp&gt; content is dropped, and a
    /// ruby that is never closed stays as written.
    /// </summary>
    [Theory]
    [InlineData("<ruby>漢<rt>かん</rt>字<rt>じ</rt></ruby>", "漢字", "漢=かん; 字=じ")]
    [InlineData("<ruby>漢字<rp>(</rp><rt>かんじ</rt><rp>)</rp></ruby>!", "漢字!", "漢字=かんじ")]
    [InlineData("<ruby>漢<rt></rt><rt>かん</rt></ruby>", "漢", "漢=かん")]
    [InlineData("<RUBY>漢<RT>かん</ruby>", "漢", "漢=かん")]
    [InlineData("<ruby>漢<rt>かん</rt>字</ruby>", "漢字", "漢=かん; 字")]
    [InlineData("<ruby= かん >漢</ruby>", "漢", "漢=かん")]
    [InlineData("<ruby>漢<ruby=x>字", "<ruby>漢<ruby=x>字", "")]
    [InlineData("<ruby></ruby>", "", "")]
    public void Readings_leave_the_text_and_stand_above_it(string source, string text, string ranges)
    {
        var parsed = new Parsed(source, new RubyParseRule());
        Assert.Equal((text, ranges), (parsed.Text, parsed.Ranges));
    }

    /// <summary>
    /// Commas part slots, semicolons part groups, and parentheses hold groups of their own. Empty
    /// slots take the default, outer spaces go, and trailing slots empty in both layers are cut:
    /// "a,,," over "x,y" gives "a,y". Nothing at all gives null.
    /// </summary>
    [Theory]
    [InlineData("red,,2", "blue,1,3", "red,1,2")]
    [InlineData(";x", "a;b", "a;x")]
    [InlineData("(a,);c", "(x,y);z", "(a,y);c")]
    [InlineData(" a , b ", "x", "a,b")]
    [InlineData("a,,,", "x,y", "a,y")]
    [InlineData("", "a", "a")]
    [InlineData("", "", null)]
    public void Parameters_are_laid_over_the_defaults(string parameter, string defaults, string? expected) =>
        Assert.Equal(expected, ParameterLayerResolver.Apply(parameter, defaults));

    [Fact]
    public void Groups_in_groups_without_end_are_no_danger()
    {
        // One call per level of nesting could overflow the stack here, which .NET cannot catch and
        // which would end the whole test run.
        var nested = new string('(', 50_000) + new string(')', 50_000);
        Assert.Equal(nested, ParameterLayerResolver.Apply(nested, nested));
        // The first default group is replaced whole, not merged slot by slot, so nothing of (a;b)
        // remains.
        Assert.Equal("v;c", ParameterLayerResolver.ApplyOpaqueFirst("v", "(a;b);c"));
    }

    [Fact]
    public void A_composite_speaks_for_its_rules()
    {
        var (bold, stars) = (new TagRule("b"), new MarkdownWrapRule());
        var inner = new CompositeParseRule();
        inner.Rules.Add(bold);
        var rule = new CompositeParseRule();
        rule.Rules.Add(inner);
        rule.Rules.Add(stars);

        var parsed = new Parsed("<b>x</b> **y** <b>z", rule);
        Assert.Equal(("x y z", "x; y; z"), (parsed.Text, parsed.Ranges));
        // Each range names the leaf rule that found it, not the composite, even when that leaf
        // sits two levels down.
        Assert.Equal([bold, stars, bold], parsed.Found.Select(found => found.Rule));
        Assert.Equal(("<*", 2, "<b>q</b>", bold), (rule.MarkupTriggers, rule.Priority, rule.Apply("q", null), CompositeParseRule.FindLeaf<TagRule>(rule)));
        Assert.Contains("cannot contain itself", Assert.Throws<InvalidOperationException>(() => rule.Rules.Add(rule)).Message);
    }
}
