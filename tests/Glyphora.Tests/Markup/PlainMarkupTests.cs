/*
 * Checks the rules for Markdown, addresses, names, escapes and replaced strings by running small
 * sources through Parsed and comparing the shown text and the ranges. Ranges are listed as the
 * rules report them, so inner markup comes before what surrounds it. Later tests combine many
 * rules, to show that they leave each other's markup alone, and feed long unfinished sources,
 * where repeated scanning would show as a very long run.
 */
namespace Halvane.Tests.Markup;

public sealed class PlainMarkupTests
{
    /// <summary>
    /// A backslash before a letter or at the end stays, so \b is kept while \\ becomes one. A code
    /// span closes at a run of as many backticks as opened it; in ``a` the first backtick is
    /// therefore text and the second opens the span.
    /// </summary>
    [Theory]
    [InlineData(@"\*a\b\\\", @"*a\b\\")]
    [InlineData("`a**b**` **c**", "a**b** c")]
    [InlineData("``a`b`` ` x", "a`b ` x")]
    [InlineData("``a`", "`a")]
    [InlineData(@"\`a`", "`a`")]
    public void Escapes_and_code_keep_markup_as_text(string source, string text) =>
        Assert.Equal(text, new Parsed(source, new BackslashEscapeRule(), new CodeSpanRule(), new MarkdownWrapRule()).Text);

    /// <summary>
    /// A marker next to a space can't open or close on that side, and markers between digits, as in
    /// 3*5 or 4**2, are text. Stars may mark part of a word, as in a**b**c, but underscores may
    /// not.
    /// </summary>
    [Theory]
    [InlineData("**a b** c", "a b c", "a b")]
    [InlineData("__ a__", "__ a__", "")]
    [InlineData("**a", "**a", "")]
    [InlineData("a**b**c a__b__c", "abc a__b__c", "b")]
    [InlineData("(__b__)", "(b)", "b")]
    [InlineData("**a **b** c**", "a b c", "b; a b c")]
    [InlineData("*a **b***", "a b", "b; a b")]
    [InlineData("- 3*5 m\n- 2*4 m, 3**2\n4**2 *now*", "- 3*5 m\n- 2*4 m, 3**2\n4**2 now", "now")]
    [InlineData("*a\n2*4 m\nb* x*y* z", "a\n2*4 m\nb xy z", "a\n2*4 m\nb; y")]
    [InlineData("**a\n- b** 漢**字\n漢**字", "a\n- b 漢字\n漢字", "a\n- b; 字\n漢")]
    public void Markers_wrap_words_but_not_spaces(string source, string text, string ranges)
    {
        // The rule without a Marker handles the double star, next to the single star and the
        // underscores.
        var parsed = new Parsed(source, new MarkdownWrapRule { Marker = "*" }, new MarkdownWrapRule(), new MarkdownWrapRule { Marker = "__" });
        Assert.Equal((text, ranges), (parsed.Text, parsed.Ranges));
    }

    /// <summary>
    /// The parameter is the nesting level, followed by the number for numbered items, so "007)"
    /// gives 0,7. An outer item's range includes its nested items and is reported before them; a
    /// blank line ends the item, and a ten-digit number starts none.
    /// </summary>
    [Theory]
    [InlineData("- a\n- b", "a\nb", "a\n=0; b=0")]
    [InlineData("- a\n  - b\n- c", "a\nb\nc", "a\nb\n=0; b\n=1; c=0")]
    [InlineData("- a\n\n   b", "a\n\n   b", "a\n=0")]
    [InlineData("10. a\n007) b", "a\nb", "a\n=0,10; b=0,7")]
    [InlineData("- a\n\t- b\n \t - c\n\t\t1. d\n\te\n- f", "a\nb\nc\nd\n\te\nf", "a\nb\nc\nd\n\te\n=0; b\nc\nd\n=1; c\nd\n=2; d\n=2,1; f=0")]
    [InlineData("-a\nb - c\n1234567890. e\n1.", "-a\nb - c\n1234567890. e\n1.", "")]
    [InlineData("- ", "", "=0")]
    public void Lists_start_their_lines(string source, string text, string ranges)
    {
        var parsed = new Parsed(source, new MarkdownListParseRule());
        Assert.Equal((text, ranges), (parsed.Text, parsed.Ranges));
    }

    [Theory]
    [InlineData("[a](b)", "a", "a=b")]
    [InlineData("[a[b]c]( u(v)w,1 )", "a[b]c", "a[b]c=u(v)w,1")]
    [InlineData("[a] (b) [a]() [a\n](b) [a](b", "[a] (b) [a]() [a\n](b) [a](b", "")]
    [InlineData("[[a](b)", "[a", "a=b")]
    [InlineData("see http://a.b/c(d)e. (HTTPS://x.y)", "see http://a.b/c(d)e. (HTTPS://x.y)", "http://a.b/c(d)e=http://a.b/c(d)e; HTTPS://x.y=HTTPS://x.y")]
    [InlineData("www.a.b, xhttp://a http:// \"mailto:a@b\"", "www.a.b, xhttp://a http:// \"mailto:a@b\"", "www.a.b=https://www.a.b; mailto:a@b=mailto:a@b")]
    [InlineData("<b>http://a.b/c.</b> \"www.a.b?\"", "<b>http://a.b/c.</b> \"www.a.b?\"", "http://a.b/c=http://a.b/c; www.a.b=https://www.a.b")]
    [InlineData("www.a.b... (see www.a.b/..c?!) (http://a.b.), www.a.b?", "www.a.b... (see www.a.b/..c?!) (http://a.b.), www.a.b?",
        "www.a.b=https://www.a.b; www.a.b/..c=https://www.a.b/..c; http://a.b=http://a.b; www.a.b=https://www.a.b")]
    [InlineData("to @anna_b now, a@b @@c @ @_", "to @anna_b now, a@b @@c @ @_", "@anna_b=anna_b; @_=_")]
    public void Links_and_names_are_found(string source, string text, string ranges)
    {
        var parsed = new Parsed(source, new MarkdownLinkParseRule(), new RawUrlParseRule(), new TriggerWordParseRule());
        Assert.Equal((text, ranges), (parsed.Text, parsed.Ranges));
    }

    [Theory]
    [InlineData("**http://a.b/c**", "http://a.b/c", "http://a.b/c=http://a.b/c; http://a.b/c")]
    [InlineData("(*see www.a.b*).", "(see www.a.b).", "www.a.b=https://www.a.b; see www.a.b")]
    [InlineData("***http://a.b.***", "http://a.b.", "http://a.b=http://a.b; http://a.b.; http://a.b.")]
    [InlineData("__to @anna__ http://a.b/*", "to @anna http://a.b/*", "@anna=anna; to @anna; http://a.b/*=http://a.b/*")]
    public void Addresses_and_names_leave_emphasis_its_end(string source, string text, string ranges)
    {
        var links = new CompositeParseRule();
        links.Rules.Add(new MarkdownLinkParseRule());
        links.Rules.Add(new RawUrlParseRule());
        var parsed = new Parsed(
            source, links, new TriggerWordParseRule(), new MarkdownWrapRule { Marker = "*" }, new MarkdownWrapRule(), new MarkdownWrapRule { Marker = "__" });
        Assert.Equal((text, ranges), (parsed.Text, parsed.Ranges));
    }

    /// <summary>
    /// An &amp; ends an address or name between cells, even when ExtraWordChars allows it, but not
    /// within a group such as the one of \multicolumn.
    /// </summary>
    [Theory]
    [InlineData(@"\begin{tabular}{ll}www.a.b&c\\d&@e&f\end{tabular}", "www.a.b¶c¶d¶@e¶f")]
    [InlineData(@"\begin{tabular}{ll}\multicolumn{2}{l}{http://a.b?c&d}\\{www.a.b}&f\end{tabular}", "http://a.b?c&d¶www.a.b¶f")]
    [InlineData(@"www.a.b&c\begin{tabular}{l}x\end{tabular}www.a.b&c", "www.a.b&c¶x¶www.a.b&c")]
    public void Addresses_and_names_leave_cells_their_ends(string source, string text) => Assert.Equal(
        text, Parsed.Readable(new Parsed(source, new TabularParseRule(), new RawUrlParseRule(), new TriggerWordParseRule { ExtraWordChars = "&" }).Text));

    [Fact]
    public void Markup_means_the_same_within_other_markup_as_alone()
    {
        string[] around = ["#", "<b>#</b>", "<b=red>#</b>", "**#**", "*#*", "~~#~~"];
        string[] inside =
        [
            "a b", "<i>a</i>", "http://a.b/c_d", "[a](u*v*w)", "see @anna", @"\*", "`a*b*`", "<noparse><b>a*</noparse>", "<ruby=x>a</ruby>", "<math>x*y*z</math>", "$x*y*z$",
            "a<br>b", "<img=a/>",
        ];
        foreach (var outer in around)
            foreach (var middle in around.Where(middle => middle != outer))
                foreach (var inner in inside)
                {
                    var source = $"p {outer.Replace("#", middle.Replace("#", inner))} q";
                    var (alone, nested) = (Read(inner), Read(source));
                    // The source is on both sides so that a failure shows which combination broke.
                    Assert.Equal((source, $"p {alone.Text} q"), (source, nested.Text));
                    // The inner ranges are reported first and those of the wrappers follow, so a
                    // common beginning is what can be compared.
                    Assert.StartsWith(alone.Ranges, nested.Ranges);
                }

        static Parsed Read(string source) => new(
            source, new TagRule("b"), new TagRule("i"), new InlineTagRule("img"), new MarkdownWrapRule(), new MarkdownWrapRule { Marker = "*" },
            new MarkdownWrapRule { Marker = "~~" }, new MarkdownLinkParseRule(), new RawUrlParseRule(), new TriggerWordParseRule(), new BackslashEscapeRule(),
            new CodeSpanRule(), new NoparseTagRule(), new LineBreakParseRule(), new RubyParseRule(), new MathParseRule(),
            new MathParseRule { Delimiters = MathDelimiters.LatexInline }, new MarkdownListParseRule());
    }

    /// <summary>
    /// Outer spaces are ignored, but anything after a space within the text makes it no address,
    /// and the url is then null.
    /// </summary>
    [Theory]
    [InlineData(" https://a.b ", true, "https://a.b")]
    [InlineData("www.a.b", true, "https://www.a.b")]
    [InlineData("https://a.b c", false, null)]
    public void A_text_can_be_one_address(string text, bool expected, string? url) =>
        Assert.Equal((expected, url), (RawUrlParseRule.IsBareUrl(text, out var found), found));

    [Fact]
    public void Given_strings_are_replaced()
    {
        var rule = new StringParseRule { HasReplacement = true, Replacement = "☺" };
        rule.Patterns.Add(":)");
        rule.Patterns.Add("");
        rule.Patterns.Add(":(");
        // The empty pattern must neither match nor add a trigger. Both patterns begin with ":",
        // which is listed once, while the typing triggers hold the distinct characters of both.
        Assert.Equal(("a☺ b☺ :|", ":", ":)("), (new Parsed("a:) b:( :|", rule).Text, rule.MarkupTriggers, rule.TypingTriggers));
    }

    /// <summary>Cut-off markup without end must not make any rule read the text again for each piece.</summary>
    [Theory]
    [InlineData("<b>")]
    [InlineData("<b=\"")]
    [InlineData("<ruby>")]
    [InlineData("<noparse")]
    [InlineData("[")]
    [InlineData("[a](")]
    [InlineData("`")]
    [InlineData("`a``b")]
    [InlineData("**a ")]
    [InlineData("- a\n")]
    [InlineData(@"\textbf{")]
    [InlineData(@"\begin{tabular}{l}a&")]
    [InlineData("\uD83D")]
    [InlineData("<b=\"", "'>")]
    [InlineData("<sep=\"", "'>")]
    [InlineData("<ruby=\"", "'>")]
    [InlineData(@"\\[", "{]")]
    public void Cut_off_markup_takes_no_more_than_its_length(string piece, string tail = "")
    {
        // Dividing by the piece's length gives about 200,000 characters whatever the piece, enough
        // for quadratic reading to be felt. The tail adds a closing character that can't complete
        // the markup before it.
        var source = string.Concat(Enumerable.Repeat(piece, 200_000 / piece.Length)) + tail;
        var parsed = new Parsed(source, new TagRule("b"), new RubyParseRule(), new NoparseTagRule(), new MarkdownLinkParseRule(), new CodeSpanRule(),
            new MarkdownWrapRule(), new MarkdownListParseRule(), new BackslashEscapeRule(), new LatexCommandRule(), new TabularParseRule(), new SeparatorParseRule(),
            new LatexTextRule());
        // No time is measured here; the assertion just checks that the text didn't grow.
        Assert.True(parsed.Text.Length <= source.Length);
    }

    [Fact]
    public void Tags_that_end_at_one_bracket_are_not_read_on_from_there_each_time()
    {
        // All 16,000 openings lead to the same bracket, so scanning from each would take about
        // 16,000 * 48,000 steps. The "</" pieces after it have no bracket to find at all.
        var source = string.Concat(Enumerable.Repeat("<ruby=", 16_000)) + ">" + string.Concat(Enumerable.Repeat("</", 50_000));
        Assert.Equal(source, new Parsed(source, new RubyParseRule()).Text);
    }
}
