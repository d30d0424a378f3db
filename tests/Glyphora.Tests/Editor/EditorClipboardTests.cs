/*
 * Drives copy, cut, paste and drop through editors and through texts that can be selected but not
 * changed, and compares what lands on the clipboard and in the field. A typical test opens an
 * editor, sets its list of styles and its markup, selects a range, runs edit actions and checks
 * the saved markup in Text, often beside the visible text, the plain copy or another clipboard
 * format. The clipboard is shared state: a paste reads what the copy before it wrote, also when
 * that came from another field, so the order of steps in a test matters. Expected strings are
 * exact, down to escapes, quotes and line breaks.
 */
using Halvane.Tests.Selection;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using Zarnock.Testing;

namespace Halvane.Tests.Editor;

public sealed class EditorClipboardTests : EditorFixture
{
    /// <summary>
    /// Reads one format from the provider that a copy has written to. The result can be null, so
    /// tests that ask whether a format was offered look at its length and count null and empty
    /// alike.
    /// </summary>
    static string? OnClipboard(ClipboardFormat format) => GlyphoraClipboard.Provider.GetText(format);

    /// <summary>
    /// One text goes through four forms. In HTML the literal \&lt; turns into &amp;lt; and the bold
    /// inside bold stays nested; in Markdown that bold folds into one, so a is ***a***, and the
    /// colours, which it can't express, are dropped. The # at the start and the lone * get a
    /// backslash there, as they would read as markup, while the &lt; before a space needs none. The
    /// address with a space in it is put between &lt; and &gt;.
    /// </summary>
    [Fact]
    public void StyledTextIsCopiedInAllFormatsAndPastedAsItWas()
    {
        const string markup = "#<b><i><b>a</b></i></b> \\< <color=#FF0000>b<color=blue>😀</color></color>\n<link=\"https://x.org/a b/\">c</link>~~*~~";
        var editor = Open(markup);
        Run(editor, EditAction.SelectAll, EditAction.Cut, EditAction.Paste);
        Assert.Equal(markup, editor.Text);
        Assert.Equal("#a < b😀\nc*", SelectionHost.Copied);
        Assert.Equal(
            "#<b><i><b>a</b></i></b> &lt; <span style=\"color:#FF0000\">b<span style=\"color:blue\">😀</span></span><br><a href=\"https://x.org/a b/\">c</a><s>*</s>",
            OnClipboard(ClipboardFormat.Html));
        Assert.Equal("\\#***a*** < b😀\n[c](<https://x.org/a b/>)~~\\*~~", OnClipboard(ClipboardFormat.Markdown));
        Assert.True(editor.ClipboardOffersFormatting());

        // The plain form holds a bare <, so the field has to escape it again when it saves it. All
        // the styles are gone after this, as the whole text was selected and replaced.
        Run(editor, EditAction.SelectAll, EditAction.PasteAsPlain);
        Assert.Equal("#a \\< b😀\nc*", editor.Text);
    }

    /// <summary>
    /// With raw markup the tags are part of what the reader sees, so the plain copy holds them and
    /// no HTML is offered. In the other two modes the plain copy is the bare letter and HTML is
    /// there. The text pasted back is the same bold piece in each mode.
    /// </summary>
    [Theory]
    [InlineData(MarkupVisibility.Raw, "<b>a</b>", false)]
    [InlineData(MarkupVisibility.RevealActiveRange, "a", true)]
    [InlineData(MarkupVisibility.Hidden, "a", true)]
    public void MarkupThatIsSeenIsCopiedAsText(MarkupVisibility visibility, string plain, bool isRich)
    {
        var editor = Open("<b>a</b>");
        editor.MarkupVisibility = visibility;
        // Going to the end of the document drops the selection, so the paste adds a second piece
        // behind the first instead of replacing it.
        Run(editor, EditAction.SelectAll, EditAction.Copy, EditAction.MoveDocEnd, EditAction.Paste);
        Assert.Equal((plain, isRich, "<b>a</b><b>a</b>"), (SelectionHost.Copied, OnClipboard(ClipboardFormat.Html) is { Length: > 0 }, editor.Text));
    }

    /// <summary>
    /// The offsets count the characters of the tags: "one " is 0 to 4, &lt;b&gt; is 4 to 7 and
    /// "two" is 7 to 10, which makes 20 in all. Cutting 7 to 10 takes the emptied pair of tags
    /// along, and the paste brings it back. Cutting 5 to 6 takes the letter out of &lt;b&gt;
    /// itself; what remains is no tag, so the letter returns as text and both halves of the former
    /// pair are saved with escapes.
    /// </summary>
    [Theory]
    [InlineData(0, 20, "one two three", "", "one <b>two</b> three")]
    [InlineData(7, 10, "two", "one  three", "one <b>two</b> three")]
    [InlineData(5, 6, "b", "one <>two</b> three", "one \\<b>two\\</b> three")]
    public void CutAndPasteKeepStylesButAPieceOfATagComesBackAsText(int start, int end, string plain, string rest, string pasted)
    {
        var editor = Open("one <b>two</b> three");
        editor.MarkupVisibility = MarkupVisibility.RevealActiveRange;
        Step();
        editor.Select(start, end);
        Run(editor, EditAction.Cut);
        Assert.Equal((plain, rest), (SelectionHost.Copied, editor.Text));
        Run(editor, EditAction.Paste);
        Assert.Equal(pasted, editor.Text);
    }

    /// <summary>
    /// Pasting a text over itself must not wrap the new styles in the old ones, which would give
    /// bold inside bold. The second half replaces the styled text by its plain form and expects a
    /// single undo to bring back words and styles together.
    /// </summary>
    [Theory]
    [InlineData("<b>one</b> two")]
    [InlineData("<b>one two</b>")]
    [InlineData("<u>one</u> <i>two</i>")]
    public void PastedStylesTakeThePlaceOfThoseThatTheReplacedTextHad(string markup)
    {
        var editor = Open(markup);
        Run(editor, EditAction.SelectAll, EditAction.Copy, EditAction.Paste);
        Assert.Equal(markup, editor.Text);
        Run(editor, EditAction.SelectAll, EditAction.PasteAsPlain, EditAction.Undo);
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// A label, such as #end, may stand once in a text. A cut piece takes it along, since the place
    /// it came from is gone; a copy beside the labelled piece leaves it out but keeps the value, as
    /// in &lt;link=n1&gt;. When just "end", 4 to 7, is cut from "The end", the label stays with the
    /// words that remain. The picture in the last case takes a single position, 1 to 2.
    /// </summary>
    [Theory]
    [InlineData("<b #end>The end</b>\n.", 0, 8, ".<b #end>The end</b>\n", "<b #end>The end</b>\n.<b>The end</b>\n")]
    [InlineData("A <link #r1=n1>1</link> b.", 0, 5, ".A <link #r1=n1>1</link> b", "A <link #r1=n1>1</link> b.A <link=n1>1</link> b")]
    [InlineData("<b #end>The end</b>.", 4, 7, "<b #end>The </b>.<b>end</b>", "<b #end>The end</b>.<b>end</b>")]
    [InlineData("a<img #fig=x/>b", 1, 2, "ab<img #fig=x/>", "a<img #fig=x/>b<img=x/>")]
    public void WhatIsMovedKeepsItsLabelAndACopyBesideItHasNone(string markup, int start, int end, string moved, string copied)
    {
        var editor = Add();
        editor.TextComponent!.Styles.Add(Style.Tag(new ObjModifier(), "img"));
        foreach (var (taken, expected) in new[] { (EditAction.Cut, moved), (EditAction.Copy, copied) })
        {
            // The markup is set anew for both actions, as the cut of the first round has changed
            // the text. The field must be selected in the event system again before actions are
            // run on it.
            editor.Text = markup;
            EventSystem.Current!.Select(editor.Node);
            Step();
            editor.Select(start, end);
            Run(editor, taken, EditAction.MoveDocEnd, EditAction.Paste);
            Assert.Equal(expected, editor.Text);
            // In place of itself it is no second one.
            Run(editor, EditAction.SelectAll, EditAction.Copy, EditAction.Paste);
            Assert.Equal(expected, editor.Text);
        }

        var shown = host.Add(markup);
        shown.TextComponent!.Styles.ReplaceAll([Style.Tag(new BoldModifier(), "b"), Style.Tag(new LinkModifier(), "link"), Style.Tag(new ObjModifier(), "img")]);
        Step();
        shown.SelectAll();
        shown.CopyToClipboard();
        // The editor is emptied first, so no piece with the same label stands in it and the one on
        // the clipboard can keep its own. This also shows that a copy from a text without an
        // editor carries the label.
        editor.Text = "";
        Run(editor, EditAction.Paste);
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// A new colour on the whole word changes the value and leaves #a in place. On the last two
    /// letters, 2 to 4, the word splits: the label stays with "wo" and "rd" gets a tag without one.
    /// In the last case the word becomes as blue as the run before it, yet the two stay separate
    /// tags, as merging them would lose the label.
    /// </summary>
    [Theory]
    [InlineData("<color #a=red>word</color> more", "<color #a=blue>word</color> more", 0, 4)]
    [InlineData("<color #a=red>word</color> more", "<color #a=red>wo</color><color=blue>rd</color> more", 2, 4)]
    [InlineData("<color=blue>some </color><color #a=red>word</color>", "<color=blue>some </color><color #a=blue>word</color>", 5, 9)]
    public void AStyleThatTakesThePlaceOfAnotherKeepsItsLabel(string markup, string expected, int start, int end)
    {
        var editor = Open(markup);
        editor.Select(start, end);
        editor.ApplyStyle<ColorModifier>("blue");
        Assert.Equal(expected, editor.Text);
        editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    [Fact]
    public void AStyleComesBackAsItWasAlsoWhereOthersDoTheSameInAnotherWay()
    {
        // Four ways to colour a text share one modifier type here: a tag with a fixed colour, a ++
        // marker, a tag with a value and a tag whose value is given by its style. The type alone
        // can't tell them apart, so a paste that looked for the first style that colours would
        // turn all four pieces into <red>.
        var editor = Add();
        editor.TextComponent!.Styles.Add(Style.Tag(new ColorModifier { Color = new(255, 0, 0) }, "red"));
        editor.TextComponent.Styles.Add(Style.FromSource(new MarkdownWrapRule { Marker = "++" }, new ColorModifier { Color = new(0, 255, 0) }));
        editor.TextComponent.Styles.Add(Style.Tag(new ColorModifier(), "grey", "#888888"));
        const string markup = "<red>a</red> ++b++ <color=blue>c</color> <grey>d</grey>";
        editor.Text = markup;
        EventSystem.Current!.Select(editor.Node);
        Step();
        Run(editor, EditAction.SelectAll, EditAction.Cut, EditAction.Paste);
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// Commas and semicolons divide the parts of a value in a tag, so those of an address are
    /// stored as %2C and %3B; otherwise the address would end at the first of them. The @, ? and =
    /// stay as they are. Both ways to get a link are tried: a plain address pasted over the
    /// selected word, and an anchor pasted as HTML behind it.
    /// </summary>
    [Fact]
    public void ALinkKeepsItsAddressWhateverStandsInThat()
    {
        const string address = "https://maps.example/@48.85,2.35;z?a=b";
        var editor = Open("pier", new LinkOnPasteBehavior());
        editor.SelectAll();
        Paste(editor, address);
        Run(editor, EditAction.MoveDocEnd);
        Paste(editor, $"<a href='{address}'>map</a>", ClipboardFormat.Html);
        var links = new List<string?>();
        foreach (ref readonly var range in editor.TextComponent!.GetModifier<LinkModifier>()!.InteractiveRanges) links.Add(range.PrimaryValue);
        Assert.Equal(Enumerable.Repeat("https://maps.example/@48.85%2C2.35%3Bz?a=b", 2), links);
    }

    /// <summary>
    /// The selection runs forwards in one case and backwards in the other, and the caret must end
    /// up behind the link in both, outside its tag, so that " is" is no part of it. Three undos
    /// then have to take back the typing and the link and leave the word selected as before.
    /// </summary>
    [Theory]
    [InlineData(0, 4), InlineData(4, 0)]
    public void WhoHasMadeALinkWritesOnBehindIt(int anchor, int focus)
    {
        var editor = Open("pier", new LinkOnPasteBehavior());
        editor.Selectable.SetSelection(anchor, focus);
        Paste(editor, "http://a.org");
        Type(" is");
        Assert.Equal("<link=http://a.org>pier</link> is", editor.Text);
        for (var i = 0; i < 3; i++) editor.Undo();
        Assert.Equal("[pier]", Marked(editor));
    }

    /// <summary>
    /// Unlike the value of a tag, an address between the parentheses of a Markdown link is not
    /// divided, so its comma and semicolon reach the modifier unescaped and whole as the primary
    /// value.
    /// </summary>
    [Fact]
    public void AnAddressInMarkdownIsOneValueWhateverStandsInIt()
    {
        const string markup = "[map](https://maps.example/@48.85,2.35;z)";
        var (editor, link) = (Open(), new LinkModifier());
        editor.TextComponent!.Styles.ReplaceAll([Style.FromSource(new MarkdownLinkParseRule(), link)]);
        editor.Text = markup;
        Run(editor, EditAction.SelectAll, EditAction.Cut, EditAction.Paste);
        Assert.Equal((markup, "https://maps.example/@48.85,2.35;z"), (editor.Text, link.InteractiveRanges[0].PrimaryValue));
    }

    /// <summary>
    /// The preset holds an underline and then a colour, and the parts of a value follow that order.
    /// The colour is the second part, so red is saved as ;red with the first part left empty. The
    /// letter b is red without an underline; as no style of the field stands for that alone, it
    /// comes in as plain text.
    /// </summary>
    [Fact]
    public void AValueFindsItsPartOfAPreset()
    {
        var (editor, marked) = (Open(), new CompositeModifier(new UnderlineModifier(), new ColorModifier()));
        editor.TextComponent!.Styles.ReplaceAll([Style.Tag(new ModifierGraphModifier { Preset = new() { Root = marked } }, "mark")]);
        Step();
        Paste(editor, "<span style='color:red;text-decoration:underline'>a</span><span style='color:red'>b</span>", ClipboardFormat.Html);
        Assert.Equal("<mark=;red>a</mark>b", editor.Text);
    }

    /// <summary>Browsers and offices write the size and the weight of all that they copy. What a link looks like is the field's own affair.</summary>
    [Theory]
    [InlineData("<span style='font-size: 16px; font-weight: 400'>a</span>", "a")]
    [InlineData("<p style='font-size: 16px'><span style='font-size:11pt;font-weight:400;font-style:normal'>a</span></p>", "a")]
    [InlineData("<span style='font-size: 30px; font-weight: 700'>a</span>", "<h1=30px>a</h1>")]
    [InlineData("<span style='font-size: 16px; font-weight: 700'>a</span>", "<b>a</b>", true)]
    [InlineData("<a href='x' style='font-size: 16px'>a</a>", "<link=x>a</link>")]
    public void AStyleOfSeveralPartsIsPastedOnlyWhereAllOfThemAreMeant(string html, string expected, bool hasBold = false)
    {
        var editor = Open();
        // The heading asks for a size and for bold, so text of 30px at weight 700 becomes
        // <h1=30px>, while ordinary 16px or weight 400 becomes nothing. The link style also holds
        // an underline and a colour, but for that one an address is enough, whatever the anchor
        // looks like.
        editor.TextComponent!.Styles.ReplaceAll(
        [
            Style.Tag(new CompositeModifier(new SizeModifier { Size = UnitValue.Percent(150) }, new BoldModifier()), "h1"),
            Style.Tag(new CompositeModifier(new LinkModifier(), new UnderlineModifier(), new ColorModifier()), "link"),
        ]);
        // With a plain bold tag at hand, 16px at weight 700 must pick that one and not the
        // heading, as the size is the ordinary one.
        if (hasBold) editor.TextComponent.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        Step();
        Paste(editor, html, ClipboardFormat.Html);
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>Names are bold and addresses are links without any markup, which makes nothing else bold or a link.</summary>
    [Theory]
    [InlineData("<p>a <b>b</b> @c <a href='x.org'>d</a></p>", "a <b>b</b> @c <link=x.org>d</link>", "a b @c d")]
    [InlineData("<b>@c</b> <a href='https://x.org'>https://x.org</a>", "<b>@c</b> <link=https://x.org>https://x.org</link>", "@c https://x.org")]
    public void WhatIsPastedWithAStyleIsSavedWithItAlsoWhereWordsGetTheSameByThemselves(string html, string expected, string plain)
    {
        var (editor, shown) = (Open(), host.Add("", y: 300));
        foreach (var text in (GlyphoraBase[])[editor.TextComponent!, shown.TextComponent!])
            text.Styles.ReplaceAll(
            [
                Style.FromSource(new TriggerWordParseRule(), new BoldModifier()), Style.FromSource(new RawUrlParseRule(), new LinkModifier()),
                Style.Tag(new BoldModifier(), "b"), Style.Tag(new CompositeModifier(new LinkModifier(), new ColorModifier()), "link"),
            ]);
        Step();
        Paste(editor, html, ClipboardFormat.Html);
        Assert.Equal((expected, plain), (editor.Text, editor.VisibleText));

        // So it does between two texts.
        Run(editor, EditAction.SelectAll, EditAction.Cut, EditAction.Paste);
        Assert.Equal(expected, editor.Text);
        // The same markup in the text without an editor must give the same clipboard, so pasting
        // it over the whole editor may change nothing. The step comes first because the selection
        // and the copy work on the text as it has been laid out.
        shown.TextComponent!.Text = expected;
        Step();
        shown.SelectAll();
        shown.CopyToClipboard();
        Run(editor, EditAction.SelectAll, EditAction.Paste);
        Assert.Equal(expected, editor.Text);
    }

    [Fact]
    public void AHeadingIsBoldElsewhereAndBoldTextFromElsewhereIsNoHeading()
    {
        var (editor, heading) = (Add(), new CompositeModifier(new SizeModifier(), new BoldModifier(), new ColorModifier()));
        // The heading goes in at index 0, before the styles that the field already has. Its value
        // ";;red" fills the third part, the colour, and leaves the size open. <h1=30> adds a size
        // to that and stays red, which is why the HTML shows a font size for b and none for a.
        editor.TextComponent!.Styles.Insert(0, Style.Tag(heading, "h1", ";;red"));
        editor.Text = "<h1>a</h1> <h1=30>b</h1>";
        Step();
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        Assert.Equal("**a** **b**", OnClipboard(ClipboardFormat.Markdown));
        Assert.Equal(
            "<b><span style=\"color:red\">a</span></b> <span style=\"font-size:30px\"><b><span style=\"color:red\">b</span></b></span>", OnClipboard(ClipboardFormat.Html));
        foreach (var (format, bold) in (ReadOnlySpan<(ClipboardFormat, string)>)[(ClipboardFormat.Html, "<b>c</b>"), (ClipboardFormat.Markdown, "**c**")])
        {
            editor.SelectAll();
            Paste(editor, bold, format);
            Assert.Equal("<b>c</b>", editor.Text);
        }
        // With the heading at 0, index 1 is the bold tag. Once it is gone the heading is the one
        // style left that makes text bold, and a pasted <b> must come in as plain text rather than
        // as a heading.
        editor.TextComponent.Styles.RemoveAt(1);
        Step();
        editor.SelectAll();
        Paste(editor, "<b>c</b>", ClipboardFormat.Html);
        Assert.Equal("c", editor.Text);
    }

    [Fact]
    public void WhatIsOnlyTextIsNoHtmlForWhoReadsMarkdown()
    {
        // The field knows none of these tags, so they are all text. In Markdown a < gets a
        // backslash where a tag or a comment could start, and &lt; gets one because a reader would
        // decode it. The < before a space and R&D; mean nothing there and stay bare.
        const string Markup = "<ul> a < b &lt; R&D; </p> <!--";
        var editor = Open(Markup);
        editor.ApplyStyleRange<BoldModifier>(5, 6);
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        var markdown = OnClipboard(ClipboardFormat.Markdown)!;
        Assert.Equal(@"\<ul> **a** < b \&lt; R&D; \</p> \<!--", markdown);
        // The undo removes the bold on a before everything is replaced by the Markdown. The check
        // then reads the text without its markup, since the pasted a is bold again and Text would
        // hold its tag.
        Run(editor, EditAction.Undo, EditAction.SelectAll);
        Paste(editor, markdown, ClipboardFormat.Markdown);
        Assert.Equal(Markup, editor.PlainText.Read(0, editor.PlainText.CodepointCount));
    }

    /// <summary>
    /// A formula has to be drawn again after the paste and not just come back as letters, so the
    /// count of virtual glyphs is compared before and after along with the markup. In the plain
    /// copy a formula between &lt;math&gt; tags is written between dollar signs; the two LaTeX
    /// forms are copied as they stand.
    /// </summary>
    [Theory]
    [InlineData(MathDelimiters.Tags, @"a <math>\frac{1}{2}</math>")]
    [InlineData(MathDelimiters.LatexInline, @"a $\frac{1}{2}$")]
    [InlineData(MathDelimiters.LatexDisplay, "a\n$$\\frac{1}{2}$$\nb")]
    public void FormulasAreShownAndSurviveCutAndPaste(MathDelimiters delimiters, string markup)
    {
        var font = GlyphoraFont.CreateFontAsset(InstalledMathFont.Read());
        // Without the font there is nothing to draw a formula with, so the test is skipped rather
        // than failed on such a machine.
        Assert.SkipWhen(font is null, $"{InstalledMathFont.FileName} is not installed.");
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = delimiters }, new MathModifier { MathFont = font }));
        editor.Text = markup;
        Step();
        Assert.Equal(2, editor.TextComponent.Buffers!.virtualPositionedGlyphs.count);
        Run(editor, EditAction.SelectAll, EditAction.Cut, EditAction.Paste);
        Assert.Equal((markup, 2), (editor.Text, editor.TextComponent.Buffers.virtualPositionedGlyphs.count));
        Assert.Equal(delimiters is MathDelimiters.Tags ? @"a $\frac{1}{2}$" : markup, SelectionHost.Copied);
    }

    /// <summary>
    /// Nothing inside code may be escaped or read as markup, so the * between the backticks must
    /// return without a backslash. The second case needs a double fence, because the code holds a
    /// backtick itself, and it also has a strike around the code.
    /// </summary>
    [Theory]
    [InlineData("a `b*c` d")]
    [InlineData("~~``b`c``~~ `d`")]
    public void CodeStaysCodeWhenItIsCutAndPasted(string markup)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new CodeSpanRule(), new SizeModifier()));
        editor.Text = markup;
        Run(editor, EditAction.SelectAll, EditAction.Cut, EditAction.Paste);
        Assert.Equal(markup, editor.Text);
    }

    [Theory]
    [InlineData("- one\n- two\n- three\nBehind")]
    [InlineData("1. one\n2. <b>two</b>\n  - three\n\nBehind")]
    [InlineData("<b>one\ntwo</b>\n`three\\four` **~~five~~**")]
    [InlineData("<color=red>one\n<i>two</i>\n</color>- three\n<u>- four\n- five</u>\n")]
    public void TheSameIsCopiedFromATextThatCanOnlyBeReadAsFromAnEditor(string markup)
    {
        var (editor, shown) = (Open(), Add());
        foreach (var text in (GlyphoraBase[])[editor.TextComponent!, shown.TextComponent!])
        {
            text.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
            text.Styles.Add(Style.FromSource(new CodeSpanRule(), new SizeModifier()));
        }
        var selectable = shown.Selectable;
        // Removes the editor but keeps its selectable, which was fetched before, so from here on
        // the text is copied without any help from an editor.
        shown.DestroyNow();
        selectable.TextComponent!.Text = editor.Text = markup;
        Step();
        // Each start is paired with each later end, so ranges that begin or stop inside an item, a
        // code span or two nested styles are all met. A text of 10 positions gives 55 ranges. The
        // range is written in front of both strings compared, so that a failure tells which one it
        // was.
        for (var start = 0; start < editor.CodepointCount; start++)
            for (var end = start + 1; end <= editor.CodepointCount; end++)
            {
                editor.Select(start, end);
                editor.Copy();
                var expected = Formats();
                selectable.SetSelection(start, end);
                selectable.CopyToClipboard();
                Assert.Equal($"{start}-{end} {expected}", $"{start}-{end} {Formats()}");
            }

        // Joins what is on the clipboard for the format of each default adapter, so one comparison
        // covers them all.
        static string Formats() => string.Join('\n', ClipboardAdapterDefaults.All.Select(adapter => OnClipboard(adapter.Format)));
    }

    /// <summary>
    /// A picture has no form in HTML here, so that format holds just "ab". The editor still gets
    /// both tags with their values, which shows that the paste takes them from a richer format than
    /// HTML.
    /// </summary>
    [Fact]
    public void PicturesComeAlongFromATextThatCanOnlyBeRead()
    {
        var (editor, shown) = (Open(), host.Add("", y: 300));
        foreach (var text in (GlyphoraBase[])[editor.TextComponent!, shown.TextComponent!]) text.Styles.Add(Style.FromSource(new InlineTagRule("img"), new EmptyModifier()));
        shown.TextComponent!.Text = "<img=key>a<img=coin>b";
        Step();
        shown.SelectAll();
        shown.CopyToClipboard();
        Run(editor, EditAction.Paste);
        Assert.Equal(("<img=key>a<img=coin>b", "ab"), (editor.Text, OnClipboard(ClipboardFormat.Html)));
    }

    [Theory]
    [InlineData(3, "")]
    [InlineData(3000, "")]
    [InlineData(3, "one <b>")]
    [InlineData(3000, "one <b>")]
    public void ATextThatCanOnlyBeReadIsCopiedAsFromAnEditorWhereverItIsScrolledTo(int lines, string before)
    {
        // Styles cross line and item borders here, and with "one <b>" in front a bold tag stays
        // open to the end of the text. The editor gets a closing tag for that below, while the
        // other text is left without one, and their copies must still agree.
        var markup = before + string.Concat(Enumerable.Repeat("- one <b>two\n- th</b>ree 😀\n- <link=x>four</link>\nBehind it \\<b> <i>a</i>.\n", lines));
        var (editor, shown) = (Open(), host.Add("", y: 300));
        var (text, places) = (shown.TextComponent!, new TextRange[10 * lines]);
        foreach (var dressed in (GlyphoraBase[])[editor.TextComponent!, text])
            dressed.Styles.ReplaceAll(
            [
                Style.Tag(new BoldModifier(), "b"), Style.Tag(new ItalicModifier(), "i"), Style.Tag(new LinkModifier(), "link"),
                Style.FromSource(new MarkdownListParseRule(), new ListModifier()),
            ]);
        (editor.Text, editor.ReadOnly, text.Text) = (before == "" ? markup : markup + "</b>", true, markup);
        // Declares what part of the text is in view, which lets a long text lay out just a window
        // of itself. The 3 line case stays whole and the 3000 line case is windowed, as the
        // assertion below checks.
        text.DeclareVisibleWindow(text.Rect.Rect);
        Step(3);
        Assert.Equal(lines > 3, text.IsWindowed);
        foreach (var isInView in (bool[])[true, false])
        {
            // A list up to the end of its last item, a part of a word, and everything.
            foreach (var (first, last) in (ReadOnlySpan<(string, string)>)[("one", "four"), ("wo", "h"), ("", "")])
            {
                Select(editor.TextComponent!, first, last, (start, end) => editor.Select(start, end));
                Run(editor, EditAction.Copy);
                var expected = Formats();
                // Empties the clipboard between the two copies. Without this a copy that wrote
                // nothing would leave the editor's result in place and pass.
                GlyphoraClipboard.SetText("");
                Select(text, first, last, (start, end) => shown.SetSelection(start, end));
                shown.CopyToClipboard();
                Assert.Equal(expected, Formats());
            }
            // Each repetition has four paragraphs, so number 2 * lines is in the middle of the
            // text. The words selected stand in the last repetition, so in the long text a range
            // far from the window is copied in both rounds.
            text.ScrollToParagraph(2 * lines);
            Step(3);
        }

        void Select(GlyphoraBase from, string first, string last, Action<int, int> select)
        {
            // An empty word stands for the whole text; the end then lies far beyond the last
            // position and has to be cut down to it.
            if (first == "") select(0, int.MaxValue);
            else select(Find(from, first).start, Find(from, last).End);
        }

        // Takes the last match: the search fills the array and returns how many it found. With ten
        // places for each repetition the array has room, as the words searched for occur at most
        // twice in one. A word that isn't found would give index -1 and throw.
        TextRange Find(GlyphoraBase from, string word) => places[from.FindAll(word, StringComparison.Ordinal, places) - 1];

        static string?[] Formats() => [.. ClipboardAdapterDefaults.All.Select(adapter => OnClipboard(adapter.Format))];
    }

    /// <summary>
    /// Each cell border takes one position, so a is 0, b is 2, c is 4 and d is 6. The range 0 to 11
    /// ends before the g of the last cell, and 2 to 5 holds b and c with their borders, which keeps
    /// the columns c and r. Lines around cells are drawn again in the copy. Columns of fixed width
    /// come back as plain l, or as r where they are set ragged left.
    /// </summary>
    [Theory]
    [InlineData("{|l|c|r|}", 0, 11, @"{|l|c|r|}\hline a&b&c\\\hline d&e&f\\\hline")]
    [InlineData("{|l|c|r|}", 2, 5, @"{|c|r|}\hline b&c\\\hline")]
    [InlineData("{lp{3cm}>{\\raggedleft}p{3cm}}", 0, 11, @"{llr}a&b&c\\d&e&f")]
    public void APartOfATableKeepsTheAlignmentOfItsColumns(string columns, int start, int end, string expected)
    {
        var editor = AddRich();
        editor.Text = $"\\begin{{tabular}}{columns}a&b&c\\\\d&e&fg\\end{{tabular}}\n";
        EventSystem.Current!.Select(editor.Node);
        editor.Select(start, end);
        Run(editor, EditAction.Copy, EditAction.MoveDocEnd, EditAction.Paste);
        Assert.EndsWith($"\n\\begin{{tabular}}{expected}\\end{{tabular}}\n", editor.Text);
    }

    [Fact]
    public void ATableComesAlongWholeFromATextThatCanOnlyBeRead()
    {
        const string Table = @"\begin{tabular}{ll}a&<b>b</b>\\c&d\end{tabular}";
        var (editor, shown) = (Open(), host.Add("", y: 300));
        foreach (var text in (GlyphoraBase[])[editor.TextComponent!, shown.TextComponent!])
        {
            text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
            // The editor knows bold from the start, but the bare text has to be given the tag.
            if (text != editor.TextComponent) text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        }
        shown.TextComponent!.Text = $"x\n{Table}\ny";
        Step();
        shown.SelectAll();
        shown.CopyToClipboard();
        Run(editor, EditAction.Paste);
        Assert.Equal(shown.TextComponent.Text, editor.Text);
        // Some of its cells are a table of their own, and fill those of another one.
        shown.SetSelection(2, 7, CaretAffinity.Downstream, SelectionEvents.Programmatic);
        shown.CopyToClipboard();
        Run(editor, EditAction.SelectAll, EditAction.Paste);
        Assert.Equal("\\begin{tabular}{ll}a&<b>b</b>\\\\c&\\end{tabular}\n", editor.Text);
        editor.Text = Table;
        Step();
        editor.Select(0, 5);
        Run(editor, EditAction.Copy, EditAction.SelectAll, EditAction.Paste);
        Assert.Equal("\\begin{tabular}{ll}a&<b>b</b>\\\\c&\\end{tabular}\n", editor.Text);
        // With the frame, 4 to 7 is the second row, c and d. Its copy becomes a table of one row
        // that has the frame on all sides, placed behind the first one.
        editor.Text = Table.Replace("{ll}", @"{|l|l|}\hline ") + "\n";
        Step();
        editor.Select(4, 7);
        Run(editor, EditAction.Copy, EditAction.MoveDocEnd, EditAction.Paste);
        Assert.EndsWith("\n\\begin{tabular}{|l|l|}\\hline c&d\\\\\\hline\\end{tabular}\n", editor.Text);
        // Just the first cell is selected, yet the copied row has two cells: it fills that one and
        // the one beside it. So a and b become c and d, and with the old second row and the table
        // pasted before there are three equal rows.
        editor.Select(0, 1);
        Run(editor, EditAction.Paste);
        Assert.Equal("c\u2029d\u2029c\u2029d\u2029c\u2029d\u2029", editor.VisibleText);
        // Also without any style.
        foreach (var (selectable, start) in (ReadOnlySpan<(GlyphoraSelectable, int)>)[(editor.Selectable, 4), (shown, 6)])
        {
            editor.Text = Table;
            Step();
            selectable.SetSelection(start, start + 3);
            selectable.CopyToClipboard();
            Assert.Equal("c\td", SelectionHost.Copied);
        }
    }

    /// <summary>
    /// Layout comes from the elements: blocks and rows give line breaks, cells give tabs, and white
    /// space collapses except where pre asks for it. Tags left open are closed at the end, and i
    /// that crosses the end of strong stops with it. A picture is kept if its alternative text is
    /// an emoji, so "A boat" vanishes. Colours keep their opacity: 50% of 255 rounds to 128,
    /// written as 80 in #FF000080. Scripts, styles, titles and comments leave nothing behind, and a
    /// literal &lt; is escaped.
    /// </summary>
    [Theory]
    [InlineData("<p>one</p>\n<P>two  \t three</P>", "one\ntwo three")]
    [InlineData("<header>one</header><section>two<dl><dt>three<dd>four</dl></section>five", "one\ntwo\nthree\nfour\nfive")]
    [InlineData("<p class=MsoNormal>Dear Ferryman,<o:p></o:p></p>\n<p>come<o:p>&nbsp;</o:p></p>", "Dear Ferryman,\ncome\u00A0")]
    [InlineData("<table><tr><td>12</td><td><b>34</b></td></tr><tr><th>5</th></tr></table>", "12\t<b>34</b>\n<b>5</b>")]
    [InlineData("<table><tr><td style='font-weight:bold;color:red'>12</td><td style='width:9pt'>34</td></tr></table>", "<color=red><b>12</b></color>\t34")]
    [InlineData("<table><tr>\n<td><p>New York</p></td>\n<td> <p>3</p> </td></tr> <tr><td></td><td>7</td><td></td></tr><tr><td>8</table>9", "New York\t3\n\t7\t\n8\n9")]
    [InlineData("<pre>a  b\r\n<b>c</b></pre>d<br/>e</br>", "a  b\n<b>c</b>\nd\ne")]
    [InlineData("a<span style='white-space:pre'>\t</span>b<span style=\"white-space: pre-wrap\">  c\n</span>  d", "a\tb  c\nd")]
    [InlineData("&amp;lt; &nope; &#x41;&euro; R&D<br>;", "&lt; &nope; A€ R&D\n;")]
    [InlineData("<head><title>t</title></head><!-- <b> --><!DOCTYPE x>a<script>b</SCRIPT>c<style>d", "ac")]
    [InlineData("<html><head><title>t</title><style>p {}</style><meta charset=utf-8><body><p>a", "a")]
    [InlineData("<p>Tea <img class=emoji alt='👨‍👩‍👧' src='a.png'>, <img alt='1️⃣'><img alt='A boat' src='b.png'><img alt=''>!", "Tea 👨‍👩‍👧, 1️⃣!")]
    [InlineData("<u>a </u>b<u> </u><i><u>c</u> </i> d <b>e </b><br>f", "<u>a </u>b<u> </u><i><u>c</u> </i>d <b>e</b>\nf")]
    [InlineData("<strong>a<em>b</strong>c</em>", "<b>a<i>b</i></b>c")]
    [InlineData("<b style='font-weight:normal'>a</b><span style=\"font-weight: 700\">b</span><span>c</span>", "a<b>b</b>c")]
    [InlineData("<span style='text-decoration: underline line-through'>a</span>", "~~<u>a</u>~~")]
    [InlineData("<span style='background-color:red; COLOR : rgb(100% 0% 0% / 50%)'>a</span>", "<color=#FF000080>a</color>")]
    [InlineData("<a href=x>a</a><a title='>' href='u&lt;b&gt;/'>b</a><sup>c</sup>", "a<link=\"ub/\">b</link>c")]
    [InlineData("<a href=\"it's\">a</a>b", "<link=\"it's\">a</link>b")]
    [InlineData("1 < 2 <i>open<br><br>", "1 \\< 2 <i>open</i>")]
    [InlineData("\uFEFF<b>\u200B</b><i>a</i>", "<i>a</i>")]
    [InlineData("<?xml:namespace prefix = o />a", "a")]
    public void HtmlGivesOnlyTheStylesOfTheField(string html, string expected) => AssertPasted(html, ClipboardFormat.Html, expected);

    /// <summary>A quote is one whatever it looks like, and its lines belong together.</summary>
    [Fact]
    public void AQuoteOfAProgramGoesThroughHtmlAsItIs()
    {
        // Ties a modifier type to an HTML element. The line break after each quote is implied by
        // the element, so two quotes follow each other without <br>, and of the two breaks before
        // d one is written. Pasting has to put the implied ones back.
        ClipboardModifierBindMap.Register<QuoteModifier>(ModifierClipboardSchema.HtmlInline("blockquote"));
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.Tag(new CompositeModifier(new QuoteModifier(), new SizeModifier()), "quote"));
        const string markup = "a\n<quote>b</quote>\n<quote>c</quote>\n\nd";
        editor.Text = markup;
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        var html = OnClipboard(ClipboardFormat.Html);
        Assert.Equal("a<br><blockquote>b</blockquote><blockquote>c</blockquote><br>d", html);
        Paste(editor, html!, ClipboardFormat.Html);
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// A type of its own, so that the element registered for it does not become that of other
    /// modifiers without effect.
    /// </summary>
    sealed class QuoteModifier : EmptyModifier;

    /// <summary>As a line of a log, which a rule colours by what it says.</summary>
    [Fact]
    public void APartOfAColouredLineIsCopiedInItsColour()
    {
        // The first line and its break take 5 positions, so 5 to 12 is the word "warning". The
        // rule colours the line up to its end, and the copy must trim that range to the selection
        // while keeping its colour.
        var text = host.Texts.Add("well\nwarning: rain\nwell");
        text.Styles.Add(Style.FromSource(new WarningRule(), new ColorModifier()));
        var selectable = new GlyphoraSelectable();
        text.Node.Add(selectable);
        Step();
        selectable.SetSelection(5, 12);
        selectable.CopyToClipboard();
        Assert.Equal("<span style=\"color:red\">warning</span>", OnClipboard(ClipboardFormat.Html));
    }

    /// <summary>Says only that it finds no markup.</summary>
    sealed class WarningRule : ParseRule
    {
        public override string MarkupTriggers => "";

        /// <summary>
        /// Returns the index it was given where nothing matches, and otherwise the index behind the
        /// match, which is where the coloured range ends.
        /// </summary>
        public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
        {
            if (!text[index..].StartsWith("warning")) return index;
            // The search starts at index, so its result is relative and has to be added back: the
            // warning starts at 5 and its break comes 13 characters later, which gives 18. The
            // break itself is left out. A last line without one yields -1, fails the pattern and
            // runs to the end of the text.
            var end = text[index..].IndexOf('\n') is >= 0 and var length ? index + length : text.Length;
            results.Add(new(index, end, "red"));
            return end;
        }
    }

    /// <summary>Black letters couldn't be seen in a dark field, nor those of a dark page in a light one.</summary>
    [Theory]
    [InlineData("#202122", "a")]
    [InlineData("rgb(0, 0, 0)", "a")]
    [InlineData("rgba(255, 255, 255, 0.87)", "a")]
    [InlineData("#1f2328", "a")]
    [InlineData("#c9d1d9", "a")]
    [InlineData("windowtext", "a")]
    [InlineData("red", "<color=red>a</color>")]
    [InlineData("#800000", "<color=#800000>a</color>")]
    [InlineData("rgb(255, 200, 200)", "<color=#FFC8C8>a</color>")]
    public void OrdinaryTextOfAPageGetsTheColourOfTheFieldAndAChosenOneStays(string color, string expected) =>
        AssertPasted($"<span style='color: {color}; font-weight: 400'>a</span>", ClipboardFormat.Html, expected);

    /// <summary>
    /// Runs of three asterisks are split by what closes them, so ***a** b* is bold inside italic. A
    /// marker followed by a space opens nothing, and backticks stay text since the field has no
    /// style for code. A backslash counts before punctuation but not before a letter; there it is
    /// itself text and is saved doubled. The title of a link is dropped, and [e]() has no address
    /// and so remains text.
    /// </summary>
    [Theory]
    [InlineData("***x*** __y__ _z_", "<b><i>x</i></b> <b>y</b> <i>z</i>")]
    [InlineData("***a** b* ***a* b** ***a**", "<i><b>a</b> b</i> <b><i>a</i> b</b> *<b>a</b>")]
    [InlineData("*a **b** c* **d *e***", "<i>a <b>b</b> c</i> <b>d <i>e</i></b>")]
    [InlineData("** x** `y`", "** x** `y`")]
    [InlineData("\\*x\\* \\a\\", "*x* \\\\a\\\\")]
    [InlineData("[t](u \"title\") [a[**b**](<c d>) [e]()", "<link=u>t</link> [a<link=c d><b>b</b></link> [e]()")]
    [InlineData("[t](<u> \"x\")", "[t](\\<u> \"x\")")]
    public void MarkdownGivesEmphasisAndLinks(string markdown, string expected) => AssertPasted(markdown, ClipboardFormat.Markdown, expected);

    /// <summary>
    /// Nested emphasis puts markers side by side, where a reader must find out which closes which.
    /// Each case is therefore checked both ways: the copy gives the Markdown, and that Markdown
    /// pasted into a fresh editor gives the first markup again.
    /// </summary>
    [Theory]
    [InlineData("<b><i>a</i>b</b>", "***a*b**")]
    [InlineData("<i><b>a</b>b</i>", "***a**b*")]
    [InlineData("<b>a<i>b</i></b><i>c</i>", "**a*b****c*")]
    [InlineData("<b>a</b><i>b~~c~~</i>", "**a***b~~c~~*")]
    public void EmphasisInsideOtherEmphasisReadsBackFromMarkdown(string markup, string markdown)
    {
        var editor = Open(markup);
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        Assert.Equal(markdown, OnClipboard(ClipboardFormat.Markdown));
        AssertPasted(markdown, ClipboardFormat.Markdown, markup);
    }

    /// <summary>
    /// Bold is 0 to 7, italic 4 to 11 and underline 6 to 9, so none of them fits inside another.
    /// HTML has to nest, so at 7, where bold ends, the other two are closed and opened again. Each
    /// letter keeps all of its styles, and the pasted markup is the same string as the HTML.
    /// </summary>
    [Fact]
    public void StylesThatOverlapAreCopiedWholeAsHtml()
    {
        var editor = Open("one two six");
        editor.ApplyStyleRange<BoldModifier>(0, 7);
        editor.ApplyStyleRange<ItalicModifier>(4, 11);
        editor.ApplyStyleRange<UnderlineModifier>(6, 9);
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        const string html = "<b>one <i>tw<u>o</u></i></b><i><u> s</u>ix</i>";
        Assert.Equal(html, OnClipboard(ClipboardFormat.Html));
        AssertPasted(html, ClipboardFormat.Html, html);
    }

    /// <summary>
    /// Bold pieces that touch would give **a****b**, where the markers in the middle are no longer
    /// an end and a start. They are joined first, also when one of them sits inside italic. Links
    /// are joined when their address is the same; the one to y.org stays separate.
    /// </summary>
    [Theory]
    [InlineData("<b>a</b><b>b</b><i><b>c</b>d</i>", "**ab*c****d*")]
    [InlineData("<link=x.org>a<link=x.org>b</link></link><link=x.org>c</link><link=y.org>d</link>", "[abc](x.org)[d](y.org)")]
    public void PiecesOfAStyleThatTouchAreOneInMarkdown(string markup, string markdown)
    {
        var editor = Open(markup);
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        Assert.Equal(markdown, OnClipboard(ClipboardFormat.Markdown));
    }

    /// <summary>
    /// Pastes into a fresh editor and checks the markup, then sets that markup directly and
    /// compares the visible text. This catches a paste that looks right but would read differently
    /// once saved and loaded again.
    /// </summary>
    void AssertPasted(string payload, ClipboardFormat format, string expected)
    {
        var editor = Open();
        Paste(editor, payload, format);
        Assert.Equal(expected, editor.Text);
        var shown = editor.VisibleText;
        editor.Text = expected;
        Assert.Equal(shown, editor.VisibleText);
    }

    /// <summary>
    /// The own format is tried first wherever it stands among the items; if it can't be read or has
    /// no text, HTML is next, before Markdown. Inside a readable one, spans that are null or have
    /// an unknown signature are skipped, and so is the one at offset 1 that covers half of the
    /// emoji's two chars. A length of 2147483647 from offset 1 would overflow when added, and is
    /// cut at the end of the text.
    /// </summary>
    [Theory]
    [InlineData("{oops", "<i>html</i>")]
    [InlineData("""{"text":null}""", "<i>html</i>")]
    [InlineData("""{"text":"a😀","spans":[null,{"offset":1,"length":1,"signature":"Halvane.BoldModifier"},{"offset":0,"length":1,"signature":"?"}]}""", "a😀")]
    [InlineData("""{"text":"ab","spans":[{"offset":1,"length":2147483647,"signature":"Halvane.BoldModifier"}]}""", "a<b>b</b>")]
    public void OurOwnFormatGoesFirstButIsNotTrusted(string payload, string expected)
    {
        var editor = Open();
        editor.PasteFromItems([new(ClipboardFormat.Markdown, "md"), new(ClipboardFormat.Html, "<i>html</i>"), new(ClipboardFormat.GlyphoraSource, payload)]);
        Assert.Equal(expected, editor.Text);
    }

    [Fact]
    public void NestingWithoutEndIsCutOff()
    {
        var context = new ClipboardPasteContext(Add());
        // Of 70 nested tags 64 become spans, and the rest are dropped without losing text. The
        // greatest end is 1, so the closing tags are still matched and y stays outside.
        var html = TagHtmlClipboardAdapter.Instance.DeserializePaste(Repeat("<b>", 70) + "x" + Repeat("</b>", 70) + "y", context)!;
        Assert.Equal(("xy", 64, 1), (html.Text, html.Spans.Count, html.Spans.Max(span => span.End)));
        // Each piece opens an emphasis, a link and another emphasis and closes none. That makes
        // 600,000 characters in which a search through the rest of the text from each opener would
        // be repeated 50,000 times. All of it must come back as text.
        var unmatched = Repeat("*a [b](c _d ", 50_000);
        Assert.Equal(unmatched, MarkdownClipboardAdapter.Instance.DeserializePaste(unmatched, context)!.Text);

        // Here each repetition holds one complete bold b inside a link that is never finished, so
        // exactly 50,000 spans are expected and no link is among them.
        var unended = Repeat("[a[**b**](<e\") ", 50_000) + "(<c d>) [e]()";
        Assert.Equal(50_000, MarkdownClipboardAdapter.Instance.DeserializePaste(unended, context)!.Spans.Count);

        static string Repeat(string text, int count) => string.Concat(Enumerable.Repeat(text, count));
    }

    /// <summary>
    /// A converter returns null for what the other side can't express, such as the relative size +2
    /// or the word large. Units end up as pixels: 12PT is 12 * 96 / 72 = 16px, whatever its case,
    /// and 1.5rem is 24px. A line height without a unit becomes em. The opacity #80 is 128 / 255,
    /// or 0.502, and a full alpha of 1 is left out of the colour.
    /// </summary>
    [Theory]
    [InlineData(CssValueFormat.Length, true, "12", "12px")]
    [InlineData(CssValueFormat.Length, true, "+2", null)]
    [InlineData(CssValueFormat.Length, true, " 50% ", "50%")]
    [InlineData(CssValueFormat.Length, false, "12PT", "16px")]
    [InlineData(CssValueFormat.Length, false, "1.5rem", "24px")]
    [InlineData(CssValueFormat.Length, false, "large", null)]
    [InlineData(CssValueFormat.LineHeight, false, "1.5", "1.5em")]
    [InlineData(CssValueFormat.Color, false, "rgba(255, 0, 16, 1)", "#FF0010")]
    [InlineData(CssValueFormat.Color, false, "rgb(1, 2)", null)]
    [InlineData(CssValueFormat.Opacity, true, "#80", "0.502")]
    [InlineData(CssValueFormat.Opacity, false, "#80", null)]
    public void ValuesOfCssAreConverted(CssValueFormat format, bool toCss, string value, string? expected) =>
        Assert.Equal(expected, (toCss ? CssValueConversion.ToCssConverter(format) : CssValueConversion.FromCssConverter(format))!(value));

    [Fact]
    public void PastedStylesSurviveFiltersThatKeepTheirPlaces()
    {
        // Three behaviors change what is pasted: letters are raised, italic is stripped and the
        // text ends at 4 characters. After "AB" two places are left, so "12" fits and keeps its
        // underline, and the bold 4 is cut off with its style.
        var editor = Open("", new CaseTransformBehavior(), new StripFormatOnPasteBehavior { Format = new ItalicModifier() }, new LengthLimitBehavior { Limit = 4 });
        Paste(editor, "<i>a</i><b>b</b>", ClipboardFormat.Html);
        Paste(editor, "<u>123</u><b>4</b>", ClipboardFormat.Html);
        Assert.Equal("A<b>B</b><u>12</u>", editor.Text);

        // The link style now contains italic as one of its parts. Stripping italic removes the
        // plain i tag but must leave the link whole.
        editor.TextComponent!.Styles.ReplaceAll([Style.Tag(new CompositeModifier(new LinkModifier(), new ItalicModifier()), "link"), Style.Tag(new ItalicModifier(), "i")]);
        editor.Text = "";
        Paste(editor, "<a href='x'>a</a><i>b</i>", ClipboardFormat.Html);
        Assert.Equal("<link=x>A</link>B", editor.Text);
    }

    /// <summary>
    /// The pasted text must be an address and nothing else, apart from spaces around it, and
    /// something must be selected. With words in front of it, or with the empty selection 4 to 4,
    /// it goes in as text. The saved address gets quotes because it ends in a slash, which before
    /// &gt; would read as a tag that closes itself, as in &lt;img=x/&gt;.
    /// </summary>
    [Theory]
    [InlineData(" https://x.org/ ", 0, "<link=\"https://x.org/\">pier</link>")]
    [InlineData("see https://x.org", 0, "see https://x.org")]
    [InlineData("https://x.org", 4, "pierhttps://x.org")]
    public void AnAddressOverASelectionMakesItALink(string pasted, int start, string expected)
    {
        var editor = Open("pier", new LinkOnPasteBehavior());
        editor.Select(start, 4);
        Paste(editor, pasted);
        Assert.Equal(expected, editor.Text);
    }

    [Theory]
    [InlineData(MarkupVisibility.Raw)]
    [InlineData(MarkupVisibility.RevealActiveRange)]
    public void AnAddressOverTheOneInATagTakesItsPlace(MarkupVisibility visibility)
    {
        var editor = Open("<link=http://a.org>quay</link>", new LinkOnPasteBehavior());
        editor.MarkupVisibility = visibility;
        // Puts the selection inside the link first, so that its tag is revealed before the next
        // offsets are used. Those count the tag: <link= takes 6 characters and the address 12,
        // hence 6 to 18. The paste must change the value there and not make a link inside the tag.
        editor.Select(1, 2);
        Step(2);
        editor.Select(6, 18);
        Paste(editor, "http://b.net");
        Assert.Equal("<link=http://b.net>quay</link>", editor.Text);
    }

    [Theory]
    [InlineData("<link=https://a.org>quay</link>", 0, "https://a.org")]
    [InlineData("<link=;https://a.org>quay</link>", 1, "https://a.org")]
    [InlineData("[quay](https://a.org/b,c;d)", 0, "https://a.org/b,c;d")]
    [InlineData("[quay](https://a.org/b,c;d)", 1, "https://a.org/b,c;d")]
    public void ALinkThatIsShownInItsOwnWayKeepsItsAddressInEveryFormat(string source, int place, string address)
    {
        var (editor, parts) = (Open(), new List<BaseModifier> { new UnderlineModifier() });
        parts.Insert(place, new LinkModifier());
        var link = new CompositeModifier([.. parts]);
        editor.TextComponent!.Styles.ReplaceAll([source.StartsWith('[') ? Style.FromSource(new MarkdownLinkParseRule(), link) : Style.Tag(link, "link")]);
        editor.Text = source;
        Step(2);
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        Assert.Contains($"<a href=\"{address}\">", OnClipboard(ClipboardFormat.Html));
        Assert.Contains($"]({address})", OnClipboard(ClipboardFormat.Markdown));

        // In a field whose links look otherwise, it is one of those.
        var other = Add();
        // This field has no tag for links and combines them with a colour instead of an underline.
        // The address has to find the link part of this other style and be written in its Markdown
        // form.
        other.TextComponent!.Styles.ReplaceAll([Style.FromSource(new MarkdownLinkParseRule(), new CompositeModifier(new LinkModifier(), new ColorModifier()))]);
        Step(2);
        other.Paste();
        Assert.Equal($"[quay]({address})", other.Text);
    }

    [Theory]
    [InlineData("- eggs\n- ", "milk\nbread", "- eggs\n- milk\n- bread")]
    [InlineData("- eggs\n- ", "*milk*\nbread", "- eggs\n- *milk*\nbread")]
    [InlineData(@"\begin{tabular}{ll}a&b\\\end{tabular}", "c\td\n", @"\begin{tabular}{ll}a&b\\c&d\\\end{tabular}")]
    public void PlainLinesAreItemsAndRowsWhetherOrNotTheFieldReadsMarkup(string source, string pasted, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.ReplaceAll([
            Style.FromSource(new TabularParseRule(), new TableModifier()), Style.FromSource(new MarkdownListParseRule(), new ListModifier()),
            Style.FromSource(new MarkdownWrapRule { Marker = "*" }, new ItalicModifier()),
        ]);
        // With nothing in it to parse, the plain text becomes items or cells under both policies:
        // each line is an item, a tab parts two cells and a line break ends the row. The case with
        // asterisks is run for Parse alone, as its result relies on them being read as markup.
        // There the second line gets no marker.
        foreach (var policy in (PlainTextPastePolicy[])[PlainTextPastePolicy.Parse, PlainTextPastePolicy.Literal])
        {
            if (policy is PlainTextPastePolicy.Literal && pasted.Contains('*')) continue;
            (editor.PlainTextPaste, editor.Text) = (policy, source);
            Step(2);
            Paste(editor, pasted);
            Assert.Equal(expected, editor.Text);
        }
    }

    /// <summary>Also where markup stays text, unless the field insists on that.</summary>
    [Theory]
    [InlineData("- eggs\n- ", "- milk", "- eggs\n- milk")]
    [InlineData("- eggs\n- ", "1. milk", "- eggs\n- milk")]
    [InlineData("1. eggs\n2. ", "- milk\n  - fresh\n- bread", "1. eggs\n- milk\n  - fresh\n- bread")]
    public void AListThatIsPastedIntoAnEmptyItemBringsNoSecondMarkerForIt(string source, string pasted, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        // A single item takes the marker of the empty one it lands in, so "1. milk" turns into "-
        // milk". A list of several items keeps its own markers, and the empty 2. is replaced. The
        // literal policy is the exception: the pasted marker has to be seen as text.
        foreach (var policy in Enum.GetValues<PlainTextPastePolicy>())
        {
            (editor.PlainTextPaste, editor.Text) = (policy, source);
            Step(2);
            Paste(editor, pasted);
            if (policy is PlainTextPastePolicy.Literal) Assert.Contains(pasted.Trim(), editor.VisibleText);
            else Assert.Equal((policy, expected), (policy, editor.Text));
        }
    }

    /// <summary>From the second item to the start of the last line.</summary>
    [Theory]
    [InlineData(5, 9, "- milk\n- eggs\neggs")]
    [InlineData(5, 10, "- milk\n- eggs\n- eggs\n")]
    [InlineData(0, 9, "- milk\n- eggs\n- milk\n- eggs")]
    public void AWordOfAListIsNoItemElsewhere(int start, int end, string expected)
    {
        // Markers take no positions, so milk is 0 to 4, its break 4 to 5 and eggs 5 to 9. The
        // range 5 to 9 is a word and is pasted without a marker; with its line break, up to 10, it
        // is an item. A range over two lines, 0 to 9, is a list even though the last break is
        // missing.
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = "- milk\n- eggs\n";
        editor.Select(start, end);
        Run(editor, EditAction.Copy, EditAction.MoveDocEnd, EditAction.Paste);
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>
    /// HTML collapses spaces, so the second of two, and those at the edge of a line, are written as
    /// &amp;nbsp;. Markdown does not read emphasis with a space just inside its markers, so the
    /// spaces of the bold c are moved outside them. The brackets in the link text are escaped so
    /// that they don't end it.
    /// </summary>
    [Fact]
    public void SpacesSurviveInEveryFormat()
    {
        var editor = Open("a  b<b> c </b><link=x>[d]</link> \n<b> e </b>");
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        Assert.Equal("a &nbsp;b<b> c </b><a href=\"x\">[d]</a>&nbsp;<br><b>&nbsp;e&nbsp;</b>", OnClipboard(ClipboardFormat.Html));
        Assert.Equal("a  b **c** [\\[d\\]](x) \n **e** ", OnClipboard(ClipboardFormat.Markdown));
    }

    /// <summary>
    /// When the clipboard turns down the richer types, the copy must not fail as a whole; the plain
    /// letter still has to arrive.
    /// </summary>
    [Fact]
    public void ASystemThatRefusesStyledTextGetsItPlain()
    {
        var editor = Open("<b>a</b>");
        SelectionHost.Platform.Clipboard.RefusedTypes = 2;
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        Assert.Equal("a", SelectionHost.Copied);
    }

    [Fact]
    public void WhatIsDroppedGoesWhereItIsLetGo()
    {
        var (first, second) = (Open("stay"), Add(new FileTaker()));
        second.Text = "bridge";
        // Moves the second field away from the first, so that the position of the drop lies in one
        // of them. The first holds the focus until then, and the drop has to go by position and
        // make the second active.
        second.Node.Parent!.Rect!.AnchoredPosition = new(0, -300);
        Step(2);
        var at = SelectionHost.Before(second.Selectable, 3);
        host.Send(new InputEvent(InputEventKind.TextDrop) { Text = "-", Position = at });
        Assert.Equal(("bri-dge", "stay", true), (second.Text, first.Text, second.IsActive));

        // Two file events are sent one after the other. The behavior overwrites its list on each
        // call, so finding both paths in it shows that they arrived together in one call. The text
        // of the field stays as it was.
        InputState.Current.Send(new InputEvent(InputEventKind.FileDrop) { Text = "/a.png", Position = at });
        host.Send(new InputEvent(InputEventKind.FileDrop) { Text = "/b.png", Position = at });
        Assert.Equal(("bri-dge", "/a.png /b.png"), (second.Text, second.GetBehavior<FileTaker>()!.Taken));
    }

    sealed class FileTaker : MediaInputBehavior
    {
        public string? Taken { get; private set; }

        /// <summary>
        /// The joined string can't be null, so this stores the paths and returns true, which tells
        /// the field that the files have been dealt with.
        /// </summary>
        protected override bool OnFiles(string[] paths) => (Taken = string.Join(' ', paths)) is not null;
    }

    [Fact]
    public void APictureThatIsTakenIsNotPastedAsText()
    {
        var pictures = new PictureTaker();
        var editor = Open("", pictures);
        // A caption and a picture lie on the clipboard together. An ordinary paste offers the
        // picture to the behavior first, and since that takes it, no text is inserted. A plain
        // paste passes over the picture and inserts the caption.
        GlyphoraClipboard.Write([new(ClipboardFormat.PlainText, "caption"), new(ClipboardFormat.Png, [0x89, 0x50, 0x4E, 0x47, 13, 10, 26, 10, 7])]);
        Run(editor, EditAction.Paste);
        Assert.Equal(("", 9), (editor.Text, pictures.Taken?.Length));
        Run(editor, EditAction.PasteAsPlain);
        Assert.Equal("caption", editor.Text);
    }

    sealed class PictureTaker : MediaInputBehavior
    {
        public byte[]? Taken { get; private set; }

        /// <summary>
        /// Stores the nine bytes and reports them as taken in one expression; the array is not null
        /// here, so the result is true and the text beside it is not pasted.
        /// </summary>
        protected override bool OnImage(byte[] data, ClipboardFormat format) => (Taken = data) is not null;
    }

    [Theory]
    [InlineData("{ll}", @"\\")]
    [InlineData("{|l|l|}", @"\\\hline ")]
    public void ARowStaysOneWhereverItIsMovedInATable(string columns, string rowEnd)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        const string Moved = @"c\newline{}C&<b>d</b>";
        // With the end of the row before it, or with its own.
        foreach (var (start, end) in (ReadOnlySpan<(int, int)>)[(3, 9), (4, 10)])
            foreach (var (place, rows) in (ReadOnlySpan<(int, string[])>)[
                (0, [Moved, "a&b", "e&f"]), (3, ["a&b", Moved, "e&f"]), (4, ["a&b", Moved, "e&f"]), (7, ["a&b", "e&f", Moved])])
            {
                editor.Text = Table(["a&b", Moved, "e&f"]);
                Step();
                editor.Select(start, end);
                Run(editor, EditAction.Cut);
                Assert.Equal(Table(["a&b", "e&f"]), editor.Text);
                // Once the row is cut, the table reads a, b, e, f with borders between them.
                // Position 0 is the start of the first row, 3 the end of it, 4 the start of the
                // second and 7 the end of the last. At 3 and 4 the row lands in the same place
                // between the two, and nowhere may it be split or leave an empty row.
                editor.MoveCaretTo(place);
                Run(editor, EditAction.Paste);
                Assert.Equal(Table(rows), editor.Text);
            }
        // Who cuts only the words leaves an empty row, for the next ones.
        foreach (var rows in (string[][])[["a&b", Moved, "e&f"], [Moved, "a&b"], ["a&b", Moved]])
        {
            editor.Text = Table(rows);
            Step();
            // The words c, line break, C, border and d make 5 positions, without a border on
            // either side. Cutting them leaves a row of two empty cells, written as a bare &, and
            // the paste fills those cells instead of adding a row.
            var start = editor.VisibleText.IndexOf('c');
            editor.Select(start, start + 5);
            Run(editor, EditAction.Cut);
            Assert.Equal(Table([.. rows.Select(static row => row == Moved ? "&" : row)]), editor.Text);
            Run(editor, EditAction.Paste);
            Assert.Equal(Table(rows), editor.Text);
        }

        string Table(string[] rows) => $"\\begin{{tabular}}{columns}{string.Join(rowEnd, rows)}\\end{{tabular}}\nBelow";
    }

    /// <summary>
    /// The receiving field has no style for tables, so it gets a tab between cells and a line break
    /// between rows. The bold of b is kept, and the empty last cell still leaves its tab behind c.
    /// </summary>
    [Fact]
    public void AFieldWithoutTablesGetsTheirCellsWithTabsBetweenThem()
    {
        var (editor, plain) = (Open(), Open());
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.Text = "Prices:\n\\begin{tabular}{ll}a&<b>b</b>\\\\c&\\end{tabular}\nend";
        Step();
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        Run(plain, EditAction.Paste);
        Assert.Equal("Prices:\na\t<b>b</b>\nc\t\nend", plain.Text);
    }

    [Fact]
    public void OtherProgramsGetLinesCellsItemsAndFormulas()
    {
        var editor = Open();
        foreach (var (rule, modifier) in (ReadOnlySpan<(ParseRule, BaseModifier)>)[
            (new TabularParseRule(), new TableModifier()), (new MarkdownListParseRule(), new ListModifier()),
            (new MathParseRule { Delimiters = MathDelimiters.LatexInline }, new EmptyModifier())])
            editor.TextComponent!.Styles.Add(Style.FromSource(rule, modifier));
        // The source has spaces around its cells and a nested item indented by two. Other formats
        // get tidied forms: the cells are trimmed, and in Markdown the item below "3. " is
        // indented by three, the width of that marker. The number 3 goes into the start of the
        // HTML list. Pasting back over the selection must restore the source as it was, spaces
        // included.
        const string Markup = "- <b>net</b>\n3. sea\n  - deep\nso $x^2$\n\\begin{tabular}{ll}Day  &6 \\\\Night&7\\end{tabular}\nend";
        editor.Text = Markup;
        Step();
        Run(editor, EditAction.SelectAll, EditAction.Copy);
        Assert.Equal("net\nsea\ndeep\nso $x^2$\nDay\t6\nNight\t7\nend", SelectionHost.Copied);
        Assert.Equal("- **net**\n3. sea\n   - deep\nso $x^2$\nDay\t6\nNight\t7\nend", OnClipboard(ClipboardFormat.Markdown));
        Assert.Equal(
            "<ul style=\"margin:0\"><li><b>net</b><br></li></ul>"
            + "<ol start=\"3\" style=\"margin:0\"><li>sea<br><ul style=\"margin:0\"><li>deep<br></li></ul></li></ol>so $x^2$<br>"
            + "<table><tr><td>Day</td><td>6</td></tr><tr><td>Night</td><td>7</td></tr></table>end",
            OnClipboard(ClipboardFormat.Html));
        Run(editor, EditAction.Paste);
        Assert.Equal(Markup, editor.Text);
    }

    /// <summary>The items are copied from above the table, and take the place of the first or the last cell.</summary>
    [Theory]
    [InlineData(0, 4, "Item", @"{ll}milk&Price\\\end{tabular}")]
    [InlineData(0, 9, "Item", @"{ll}milk\newline{}eggs&Price\\\end{tabular}")]
    [InlineData(0, 9, "Price", @"{ll}Item&milk\newline{}eggs\\\end{tabular}")]
    public void ListItemsAreLinesInACell(int start, int end, string cell, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.Text = "- milk\n- eggs\n\\begin{tabular}{ll}Item&Price\\\\\\end{tabular}\nend";
        editor.Select(start, end);
        editor.Copy();
        // Finds the cell by its visible words, so the test doesn't count the borders and the list
        // above it. Two items come in as one cell with \newline{} between them, since a line break
        // would otherwise end the row or the cell.
        var place = editor.VisibleText.IndexOf(cell, StringComparison.Ordinal);
        editor.Select(place, place + cell.Length);
        editor.Paste();
        Assert.Equal($"- milk\n- eggs\n\\begin{{tabular}}{expected}\nend", editor.Text);
    }

    [Fact]
    public void CellsReachOtherProgramsAsATableAlsoWithAStyleThatGoesOnInTheNext()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.Text = @"x\begin{tabular}{lll}a&&b\\c&&d\end{tabular}";
        Step();
        // The visible text has a line break between x and the table, so a is at 2, b at 5 and c at
        // 7. Bold from 0 to 6 thus runs over an empty cell into b. In HTML a style can't span
        // cells, so it is closed and opened again in each one that has text.
        editor.ApplyStyleRange<BoldModifier>(0, 6);
        editor.Select(0, 8);
        Run(editor, EditAction.Copy);
        Assert.Equal("<b>x<br></b><table><tr><td><b>a</b></td><td></td><td><b>b</b></td></tr><tr><td>c</td></tr></table>", OnClipboard(ClipboardFormat.Html));
        editor.Select(2, 7);
        Run(editor, EditAction.Copy);
        Assert.Equal("<table><tr><td><b>a</b></td><td></td><td><b>b</b></td></tr></table>", OnClipboard(ClipboardFormat.Html));
        // The words of a single one are text.
        editor.Select(2, 3);
        Run(editor, EditAction.Copy);
        Assert.Equal("<b>a</b>", OnClipboard(ClipboardFormat.Html));
        // The range touches cells of two rows, from a to c. Their words are replaced, with the new
        // one in the first cell, and the rows themselves stay: the table keeps its shape and d its
        // place.
        editor.Select(2, 8);
        Paste(editor, "<b>z</b>", ClipboardFormat.Html);
        Assert.Equal(@"<b>x\begin{tabular}{lll}<b>z</b>&&</b>\\&&d\end{tabular}", editor.Text);
    }

    [Theory]
    [InlineData("<table><caption>T<thead><tr><th><b>😀</b><th>Price<tbody><tr><td>R&D</td><td>5%</td></tr><tr><td>a\\b</td><td></td></tr></table><p>b</p>",
        "a\nT\n\\begin{tabular}{ll}<b>😀</b>&<b>Price</b>\\\\R\\&D&5\\%\\\\a\\textbackslash{}b&\\end{tabular}\nb", "aT😀PriceR&D5%a\\bb")]
    [InlineData("<table border=\"1\"><tr><th>a</th><th style='font-weight:normal'>b</th></tr><tr><td>c</td><td></td></tr></table>",
        "a\n\\begin{tabular}{|l|l|}\\hline <b>a</b>&b\\\\\\hline c&\\\\\\hline\\end{tabular}\n", "aabc")]
    [InlineData("<table border=\"0\"><tr><td style='border:solid windowtext 1.0pt'>b</td><td>c</td></tr></table>",
        "a\n\\begin{tabular}{|l|l|}\\hline b&c\\\\\\hline\\end{tabular}\n", "abc")]
    [InlineData("<table><tr><td style='border-top: none; border-left: 1px solid #000000'>b</td><td>c</td></tr></table>",
        "a\n\\begin{tabular}{|l|l|}\\hline b&c\\\\\\hline\\end{tabular}\n", "abc")]
    [InlineData("<table border=\"0\"><tr><td style='border:none;border-top:0px solid'>b</td><td>c</td></tr></table>", "a\n\\begin{tabular}{ll}b&c\\end{tabular}\n", "abc")]
    [InlineData("<table><tr><td>Day</td><td>Price</td></tr><tr><td>b</td><td align=right>2</td></tr>"
        + "<tr><td align='center'>c</td><td><p style='text-align: right'>3</p></td></tr></table>",
        "a\n\\begin{tabular}{lr}Day&Price\\\\b&2\\\\c&3\\end{tabular}\n", "aDayPriceb2c3")]
    [InlineData("<table><tr><td><p>Dear</p><p>all</p></td><td>x</td></tr></table>", "a\nDear\nall\tx", "aDearallx")]
    [InlineData("<table><tr><td><table><tr><td>1</td><td>2</td></tr></table></td></tr><tr><td>3</td></tr></table>", "a\n\\begin{tabular}{ll}1&2\\end{tabular}\n3", "a123")]
    [InlineData("<table><tr><td>1</td><td><table><tr><td>2</td><td>3</td></tr></table></td><td>4</td></tr></table>", "a\n1\t\n\\begin{tabular}{ll}2&3\\end{tabular}\t4", "a1234")]
    [InlineData("<table><tr><td>1<table><tr></tr><td>2</td></table></td><td>3</td></tr></table>", "a\n1\t2\t3", "a123")]
    public void ATableIsOneWhereTheFieldHasTables(string html, string expected, string letters)
    {
        // In the cases, one border found on the table or on any cell frames all of it, while none
        // or 0px does not. A column is aligned right when the cells below its heading are, and one
        // centred cell out of three changes nothing. Signs that have a meaning in a table are
        // escaped, such as & and %. A table with several paragraphs in a cell, or with another
        // table around or inside it, is written partly as lines and tabs.
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        Step();
        Paste(editor, $"<p>a</p>{html}", ClipboardFormat.Html);
        // The second part leaves out white space and cell borders, so it checks that no word is
        // lost, doubled or moved, whatever the layout turns into.
        Assert.Equal((expected, letters), (editor.Text, string.Concat(editor.VisibleText.Where(c => !char.IsWhiteSpace(c) && c != '\u2029'))));
        Run(editor, EditAction.Undo);
        Assert.Equal("", editor.Text);
        // Pastes the same table into the middle of a line, where it has to be set apart from the
        // words around it. The saved markup is then read in again and must show the same as the
        // paste did.
        editor.Text = "one two";
        editor.MoveCaretTo(3);
        Paste(editor, html, ClipboardFormat.Html);
        var (shown, saved) = (editor.VisibleText, editor.Text);
        editor.Text = saved;
        Assert.Equal(shown, editor.VisibleText);
    }

    /// <summary>
    /// The paste ends the table with a line break and leaves the caret below it, so x doesn't land
    /// in the last cell. The first undo takes back the typing and the second the whole table,
    /// including that line break.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("Above", "Above")]
    [InlineData("Above\n", "Above\n")]
    public void WhoPastesATableAtTheEndWritesOnBelowIt(string markup, string before)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.Text = markup;
        Step();
        Paste(editor, "<table><tr><td>1</td><td>2</td></tr></table>", ClipboardFormat.Html);
        Type("x");
        Assert.Equal(before + "\\begin{tabular}{ll}1&2\\end{tabular}\nx", editor.Text);
        editor.Undo();
        editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>A cell that reaches over others leaves them empty, and each row of a table gets all of its cells.</summary>
    [Theory]
    [InlineData("<tr><td>A<td>B<td>C<tr><td rowspan=2>d<td>1<td>2<tr><td>3<td>4<tr><td colspan=2>e<td>5", @"{lll}A&B&C\\d&1&2\\&3&4\\e&&5", "A\tB\tC\nd\t1\t2\n\t3\t4\ne\t\t5")]
    [InlineData("<tr><td colspan='99'>T<tr><td>a<td rowspan='2'><b>b</b><tr><td>c<tr><td colspan=2><tr><td><i>d</i><td>e",
        @"{ll}T&\\a&<b>b</b>\\c&\\&\\<i>d</i>&e", "T\na\t<b>b</b>\nc\n\n<i>d</i>\te")]
    [InlineData("<tr><td rowspan=2 colspan=2>a<td>b<tr><td>c<tr><td>d", @"{lll}a&&b\\&&c\\d&&", "a\t\tb\n\t\tc\nd")]
    [InlineData("<thead><tr><th rowspan=0>A<th>B<tbody><tr><td>a<td>b", @"{ll}<b>A</b>&<b>B</b>\\a&b", "<b>A</b>\t<b>B</b>\na\tb")]
    [InlineData("<tr><td rowspan=2>a<td rowspan=2>b<tr></tr><tr><td>c<td>d", @"{ll}a&b\\c&d", "a\tb\nc\td")]
    public void ValuesStayUnderTheirHeadingsInAPastedTable(string rows, string cells, string withTabs)
    {
        var (editor, other) = (Open(), Open());
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        Step();
        // Both fields get the same HTML; one writes a table and the other tabs. A d over two rows
        // leaves the first cell of the next row empty, so 3 and 4 stay below B and C. A colspan of
        // 99 is limited to the two columns that the other rows have, and a rowspan of 0 ends with
        // the head of the table.
        foreach (var (field, expected) in (ReadOnlySpan<(GlyphoraEditable, string)>)[(editor, $"\\begin{{tabular}}{cells}\\end{{tabular}}\n"), (other, withTabs)])
        {
            Paste(field, $"<table>{rows}</table>", ClipboardFormat.Html);
            Assert.Equal(expected, field.Text);
        }
    }

    /// <summary>Its last row, of which the first cell is merged, or all of it.</summary>
    [Theory]
    [InlineData(6, "Total\t\t<b>5</b>", "<tr><td>Total</td><td></td><td><b>5</b></td></tr>", @"{lll}Total&&<b>5</b>")]
    [InlineData(0, "A\tB\tC\nTotal\t\t<b>5</b>", "<tr><td>A</td><td>B</td><td>C</td></tr><tr><td>Total</td><td></td><td><b>5</b></td></tr>",
        @"{lll}A&B&C\\\multicolumn{2}{l}{Total}&<b>5</b>")]
    public void ValuesStayUnderTheirHeadingsInACopiedTable(int start, string withTabs, string html, string table)
    {
        var (editor, other) = (Open(), Open());
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.Text = @"\begin{tabular}{lll}A&B&C\\\multicolumn{2}{l}{Total}&<b>5</b>\end{tabular}";
        Step();
        // A, B, C and their borders take 0 to 6, so 6 is the start of Total. With the whole table
        // copied the merged cell survives in the own format; with its row alone it becomes a cell
        // and an empty one. HTML and tabs get the empty cell in both cases, which keeps the 5 in
        // the third column.
        editor.Select(start, editor.CodepointCount);
        Run(editor, EditAction.Copy);
        Assert.Equal($"<table>{html}</table>", OnClipboard(ClipboardFormat.Html));
        Run(other, EditAction.Paste);
        Assert.Equal(withTabs, other.Text);
        // Empties the field so that it holds nothing but the pasted table. The line break that a
        // paste adds behind it is trimmed before the comparison.
        editor.Text = "";
        Run(editor, EditAction.Paste);
        Assert.Equal($@"\begin{{tabular}}{table}\end{{tabular}}", editor.Text.TrimEnd());
    }

    /// <summary>
    /// Numbers start where the HTML says, so start='4' gives 4 and 5. A nested item is indented to
    /// where the words of its parent begin: two spaces below "- " and three below "1. ". Tags left
    /// open and a blank line behind a Markdown list must not change that.
    /// </summary>
    [Theory]
    [InlineData("<p>a</p><ul><li>net<li><b>sea</b><ol start='4'><li>low</li><li>high</li></ol></li></ul><p>b</p>", "a\n- net\n- <b>sea</b>\n  4. low\n  5. high\nb", false)]
    [InlineData("a\n- net\n- **sea**\n  4. low\n\nb", "a\n- net\n- <b>sea</b>\n  4. low\n\nb", true)]
    [InlineData("<ol><li>Sort<ul><li>keep</li><li>sell</li></ul></li><li>Go</li></ol>", "1. Sort\n   - keep\n   - sell\n2. Go", false)] // below the words, as others want it
    public void ListsComeFromOtherPrograms(string pasted, string expected, bool isMarkdown)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        Step();
        Paste(editor, pasted, isMarkdown ? ClipboardFormat.Markdown : ClipboardFormat.Html);
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>Others take one with too few spaces for an item of the list around it.</summary>
    [Theory]
    [InlineData("- Sort\n  - attic\n1. Call\n", "- Sort\n1. Call\n   - attic\n")]
    [InlineData("- Sort\n  - attic\n1. Call\n   - Ann\n", "- Sort\n1. Call\n   - Ann\n   - attic\n")]
    [InlineData("- Sort\n  - attic\n1. Go\n\nCall\n", "- Sort\n1. Go\n\nCall\n  - attic\n")]
    public void AnItemIsIndentedBelowTheWordsOfTheOneThatItIsPastedInto(string before, string after)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = before;
        // Markers and indents take no positions, so the lengths of the bare words give the range,
        // 5 to 11: the nested item with its line break. Pasted at the end it gets three spaces if
        // it falls below "1. Call", while below the paragraph "Call", which is no item, it keeps
        // its two.
        editor.Select("Sort\n".Length, "Sort\nattic\n".Length);
        editor.Cut();
        editor.MoveCaretTo(editor.CodepointCount);
        editor.Paste();
        Assert.Equal(after, editor.Text);
    }

    /// <summary>
    /// A marker counts at the start of a line with a space or nothing behind it, so "- b", "1. e"
    /// and a lone "-" are escaped, and "-5", "2.5" and "+49" are not. Behind "a " the first pasted
    /// line continues an existing one and needs no escape, but the second does. Strikes and the i
    /// tag are known to the field and are escaped too; asterisks are not, as it has no rule for
    /// them.
    /// </summary>
    [Theory]
    [InlineData("", "tel. +49-30, *well*-known", "tel. +49-30, *well*-known")]
    [InlineData("", "a\n- b\n  + c - d\n1. e\n2.5 - 3\n-5", "a\n\\- b\n  \\+ c - d\n1\\. e\n2.5 - 3\n-5")]
    [InlineData("", "-", "\\-")]
    [InlineData("a ", "- b\n- c", "a - b\n\\- c")]
    [InlineData("a ", "2. b", "a 2. b")]
    [InlineData("", "a-~~b~~ <i>c</i>", "a-\\~\\~b\\~\\~ \\<i>c\\</i>")]
    public void PastedTextHasEscapesOnlyWhereItWouldBeMarkup(string before, string pasted, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = before;
        Step();
        Paste(editor, pasted);
        Assert.Equal((expected, before + pasted), (editor.Text, editor.VisibleText));
        // Reads the escaped markup in afresh. Too few escapes would turn text into items or styles
        // here, and one too many would show its backslash.
        editor.Text = expected;
        Assert.Equal(before + pasted, editor.VisibleText);
    }
}
