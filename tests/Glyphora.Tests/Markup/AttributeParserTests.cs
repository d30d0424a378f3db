/*
 * Drives an AttributeParser from source text to modifier calls: Parse reads the markup, Apply runs
 * the modifiers, and the tests compare the clean text, the position maps and the log of the
 * Recorder modifiers. xUnit creates a new instance for each test, so parser, styles and recorders
 * start fresh there. Within a test they carry over, and an expected log depends on the Show calls
 * and Take calls before it.
 */
namespace Halvane.Tests.Markup;

public sealed class AttributeParserTests
{
    sealed class Recorder(string name = "") : BaseModifier
    {
        public List<string> Calls { get; } = [];
        public List<RangeIdentity> Identities { get; } = [];

        protected override void OnEnable() => Calls.Add("on");
        protected override void OnDisable() => Calls.Add("off");
        protected override void OnDestroy() => Calls.Add("gone");

        /// <summary>
        /// The range and the parameter are logged without a space between them, so range 2..3 with
        /// parameter 1 reads "2..31".
        /// </summary>
        protected override void OnApply(in RangeApplyContext context)
        {
            Calls.Add($"{context.Segment.Range}{context.Parameters.ResolvedValue}");
            Identities.Add(context.Identity);
        }

        /// <summary>
        /// Emptying the log makes the next assertion see just the calls made since this one;
        /// Identities are left alone and must be cleared separately.
        /// </summary>
        public string Take()
        {
            var calls = string.Join(' ', Calls);
            Calls.Clear();
            return calls;
        }

        /// <summary>
        /// Recorders match by name, so the four unnamed ones match one another and "chrome" matches
        /// none of them.
        /// </summary>
        public override bool SignatureMatches(BaseModifier? other) => other is Recorder recorder && recorder.Name == Name;
        string Name { get; } = name;
    }

    readonly GlyphoraBase owner = new Glyphora();
    readonly AttributeParser parser;
    readonly Recorder bold = new(), italic = new(), link = new(), whole = new();
    readonly List<Style> styles;

    public AttributeParserTests()
    {
        parser = new(owner);
        styles =
        [
            new() { Modifier = bold, Source = new TagRule("b") },
            new() { Modifier = italic, Source = new TagRule("i") },
            new() { Modifier = link, Source = new RawUrlParseRule() },
            new() { Source = new BackslashEscapeRule() },
        ];
        parser.ReconcileStyles(styles);
    }

    /// <summary>
    /// Returns the clean text, but also runs Apply, so the modifiers' logs change with each call.
    /// </summary>
    string Show(string text, ParseProjection? projection = null)
    {
        parser.Parse(text, projection ?? new());
        parser.Apply();
        return parser.CleanTextSpan.ToString();
    }

    [Fact]
    public void Markup_leaves_the_text_and_its_modifiers_are_applied_in_code_points()
    {
        Assert.Equal("\U0001F600ab c", Show("\U0001F600<b>a<i=1>b</i> c"));
        // The emoji is two chars but one code point, so "a" is at 1. The unclosed bold runs to the
        // end at 5.
        Assert.Equal(("on 1..5", "on 2..31"), (bold.Take(), italic.Take()));
        Assert.Equal("<b>", parser.OpenMarkupAtEnd);
    }

    [Fact]
    public void Places_are_found_on_both_sides()
    {
        Show("<b>abcd</b>");
        // Places inside a tag map to the clean position where the tag stood: 1 and 3 give 0, 7 and
        // 11 give 4. Backwards, a place next to a tag lands behind it, so 0 gives 3 and 4 gives
        // 11.
        Assert.Equal([0, 0, 4, 4], new[] { 1, 3, 7, 11 }.Select(parser.SourceCharToCleanChar));
        Assert.Equal([3, 5, 11], new[] { 0, 2, 4 }.Select(parser.CleanCharToSourceChar));
        Show("a\U0001F600b");
        // Char 2 is the second half of the surrogate pair and belongs to code point 1 like char 1.
        Assert.Equal([0, 1, 1, 2, 3], new[] { 0, 1, 2, 3, 4 }.Select(parser.CleanCharToCleanCodepoint));
        Assert.Equal([0, 1, 3, 4], new[] { 0, 1, 2, 3 }.Select(parser.CleanCodepointToCleanChar));
    }

    [Fact]
    public void A_range_keeps_its_identity_while_only_text_around_it_changes()
    {
        Assert.Equal(Identities("x <b>bold</b> y <b>bold</b>"), Identities("more x <b>bold</b> y <b>bold</b>"));

        var before = Identities("more x <b>bold</b> y <b>bold</b>");
        var after = Identities("more x <b>bold</b> y <b>cold</b>");
        // The indexes follow the order of the OnApply calls. One word was edited, so one identity
        // must stay and the other must change.
        Assert.Equal(before[1], after[1]);
        Assert.NotEqual(before[0], after[0]);

        RangeIdentity[] Identities(string text)
        {
            bold.Identities.Clear();
            Show(text);
            // Copied to a new array because the next call clears the recorder's list.
            return [.. bold.Identities];
        }
    }

    [Fact]
    public void Modifiers_stay_ready_as_long_as_they_are_used()
    {
        Show("<b>a</b><i>b</i>");
        bold.Take();
        italic.Take();
        Show("<b>c</b>");
        // Bold is still in use and gets no second "on"; italic has no range left and is switched
        // off.
        Assert.Equal(("0..1", "off"), (bold.Take(), italic.Take()));

        parser.QueueRestart(bold);
        Show("<b>c</b>");
        Assert.Equal("off on 0..1", bold.Take());

        styles.RemoveAt(0);
        Assert.True(parser.ReconcileStyles(styles));
        Assert.False(parser.ReconcileStyles(styles));
        // The log is taken before Show runs, so "off gone" comes from ReconcileStyles itself.
        // Without its rule the tag is plain text.
        Assert.Equal(("off gone", "<b>c</b>"), (bold.Take(), Show("<b>c</b>")));

        Show("<i>b</i>");
        italic.Take();
        // Index 0 is the italic style now that bold has been removed. Its modifier stays in the
        // list, so it is switched off but not destroyed.
        styles[0].Source = new TagRule("x");
        parser.ReconcileStyles(styles);
        Assert.Equal(("<i>b</i>", "off"), (Show("<i>b</i>"), italic.Take()));
    }

    [Fact]
    public void Only_what_a_change_can_touch_is_applied_again()
    {
        styles.Add(new() { Modifier = whole, Source = new TagRule("w") });
        parser.ReconcileStyles(styles);
        Show("<b>ab<i>cd</b>ef</i> <w>gh</w>");
        foreach (var modifier in (Recorder[])[bold, italic, whole]) modifier.Take();

        parser.QueueReapply(bold);
        parser.QueueReapply(bold);
        parser.ReApplyPending();
        // Bold covers 0..4 and italic 2..6, so italic is applied again through the overlap; "gh"
        // lies apart and is left alone. Queueing bold twice applies it once.
        Assert.Equal(("0..4", "2..6", ""), (bold.Take(), italic.Take(), whole.Take()));
        Assert.False(parser.HasPendingReapply);
    }

    [Fact]
    public void An_editor_sees_the_markup_around_its_caret()
    {
        var chrome = new Recorder("chrome");
        chrome.SetOwner(owner, null);
        var projection = new ParseProjection
        {
            PlainText = true, StripCompleted = true, RevealStart = 4, RevealEnd = 4, Chrome = [new() { Selector = new AnyMarkup(), Style = chrome }],
        };
        // The caret at 4 touches the bold pair, whose tags stay visible and get the chrome. The
        // first italic pair is complete and away from the caret, so its tags go; the last one is
        // unclosed and stays as text.
        Assert.Equal("<b>a</b> b <i>c", Show("<b>a</b> <i>b</i> <i>c", projection));
        Assert.Equal(("on 4..8 0..3", "on 3..4", "on 9..10"), (chrome.Take(), bold.Take(), italic.Take()));

        Assert.Equal("<b>a</b> \uFFFC", Show("<b>a</b> <i/>", projection));
        Assert.Equal("9..9", italic.Take());
    }

    [Fact]
    public void Plain_text_with_spans_of_its_own_still_has_its_addresses_found()
    {
        var persistent = new AttributeSpan(0, 3, bold, default, new TagRule("b"));
        parser.ParseAttributed("see http://a.b or http://c.d", [persistent], [(17, 28)]);
        // The pair (17, 28) covers the second address, which gets no link; the first is found at
        // 4..14.
        parser.Apply();
        Assert.Equal(("on 0..3", "on 4..14http://a.b"), (bold.Take(), link.Take()));
    }

    [Fact]
    public void Styles_at_a_place_are_told_with_their_parameters()
    {
        Show("<b=1>ab</b><b=1>cd</b><b=2>e</b> <b=1 >f");
        // Two adjoining ranges with parameter 1 cover 1..4 together. Up to 5 the parameters
        // differ, giving null and False, and the space at 5 is under no range.
        Assert.Equal("1 True", Covering(1, 4));
        Assert.Equal(" False", Covering(1, 5));
        Assert.Equal("", Covering(1, 6));

        string Covering(int start, int end)
        {
            var (modifiers, parameters) = (new List<BaseModifier>(), new List<(string?, bool)>());
            parser.CollectModifiersCovering(start, end, modifiers, parameters);
            return string.Join(", ", parameters.Select(found => $"{found.Item1} {found.Item2}"));
        }
    }

    [Fact]
    public void Characters_that_could_be_markup_are_known()
    {
        Assert.Equal("<\\", parser.MarkupTriggers);
        Assert.Equal(['<', '\\'], Enumerable.Range(0, 128).Where(c => parser.LiteralEscapeTable[c]).Select(c => (char)c));
        Assert.Equal(("<", "\\<"), parser.GetLiteralEscape('<'));
        // Source 1..13 leaves out the "x"; the tags vanish and the escaped bracket appears without
        // its backslash.
        Assert.Equal("a <b", parser.GetRenderedText("x<b>a \\<b</b>", 1, 13));
    }

    [Fact]
    public void A_text_may_go_on_with_markup_from_before()
    {
        const string open = "<b>";
        // The third argument is the length of the carried-over prefix, which opens bold but
        // doesn't count in the clean positions.
        parser.Parse(open + "a</b>b", new(), open.Length);
        parser.Apply();
        Assert.Equal(("ab", "on 0..1"), (parser.CleanTextSpan.ToString(), bold.Take()));
        Assert.Equal("<b=1>", parser.CollectOpenMarkup("a<b=1>b<i></i>"));
    }
}
