/*
 * Checks that style buttons, which are ReferencedStyle objects, agree with the markup they write:
 * when one is lit, what a press changes, and what typing, line breaks, joined lines and undo make
 * of it. The buttons in s_styles are shared by several tests, and OpenWithHeadings gives an editor
 * with the tags they refer to. Positions in the inputs count the text without tags, so where
 * visibility varies the selection is made while markup is hidden, and only then is the visibility
 * switched. The last two tests cover which styles a button can be for, and whether a link keeps
 * its address.
 */
using Zarnock.Engine.Input;

namespace Halvane.Tests.Editor;

public sealed class StyleButtonTests : EditorFixture
{
    /// <summary>
    /// A button names its style by tag or by modifier, with or without a parameter. Without one,
    /// "colored" is lit for red and green alike, but "h1" isn't lit for &lt;h1=130%&gt;, which
    /// belongs to "h1+". "heading" names its style by its parts, size and bold, and is expected to
    /// be lit for a plain &lt;h1&gt; but not for &lt;h2&gt;.
    /// </summary>
    static readonly Dictionary<string, ReferencedStyle> s_styles = new()
    {
        ["red"] = new() { Modifier = new ColorModifier(), Parameter = "red" },
        ["green"] = new() { Modifier = new ColorModifier(), Parameter = "green" },
        ["colored"] = new() { Modifier = new ColorModifier() },
        ["h1"] = new() { Tag = "h1" },
        ["h2"] = new() { Tag = "h2" },
        ["heading"] = new() { Modifier = new CompositeModifier(new SizeModifier(), new BoldModifier()) },
        ["h1+"] = new() { Tag = "h1", Parameter = "130%" },
        ["small"] = new() { Tag = "small" },
        ["large"] = new() { Tag = "size", Parameter = "30" },
        ["bold"] = new() { Modifier = new BoldModifier() },
    };

    /// <summary>With nothing selected, "x" is typed behind the last press.</summary>
    [Theory]
    [InlineData("A red word", 2, 5, "red", "A <color=red>red</color> word", "red colored")]
    [InlineData("A red word", 2, 5, "red green", "A <color=green>red</color> word", "green colored")]
    [InlineData("A red word", 2, 5, "red green green", "A red word", "")]
    [InlineData("A red word", 2, 5, "red bold colored", "A <b>red</b> word", "bold")]
    [InlineData("<color=red>abc</color>", 1, 2, "green", "<color=red>a</color><color=green>b</color><color=red>c</color>", "green colored")]
    [InlineData("<color=red>ab</color>cd", 0, 4, "red", "<color=red>abcd</color>", "red colored")]
    [InlineData("<color=red>ab</color><color=green>cd</color>", 0, 4, "", "<color=red>ab</color><color=green>cd</color>", "colored")]
    [InlineData("a", 1, 1, "red green", "a<color=green>x</color>", "green colored")]
    [InlineData("a", 1, 1, "red green green", "ax", "")]
    [InlineData("<color=red>ab</color>", 1, 1, "green", "<color=red>a</color><color=green>x</color><color=red>b</color>", "green colored")]
    [InlineData("<color=red>ab</color>", 1, 1, "green red", "<color=red>axb</color>", "red colored")]
    [InlineData("<color=red>ab</color>", 1, 1, "red", "<color=red>a</color>x<color=red>b</color>", "")]
    [InlineData("Title", 0, 5, "h1", "<h1>Title</h1>", "h1 bold heading")]
    [InlineData("Title", 0, 5, "h1 h2", "<h2>Title</h2>", "h2 bold")]
    [InlineData("Title", 0, 5, "h1 h2 h2", "Title", "")]
    [InlineData("Title", 0, 5, "h1 red h2", "<h2><color=red>Title</color></h2>", "red colored h2 bold")]
    [InlineData("Title", 0, 5, "h1 h1+", "<h1=130%>Title</h1>", "h1+ bold")]
    [InlineData("Title", 0, 5, "h1+ h1", "<h1>Title</h1>", "h1 bold heading")]
    [InlineData("Title", 0, 5, "small", "<small>Title</small>", "small")]
    [InlineData("Title", 0, 5, "small large", "<size=30>Title</size>", "large")]
    [InlineData("Title", 0, 5, "h2 heading", "<h1>Title</h1>", "h1 bold heading")]
    [InlineData("Title", 0, 5, "heading h2 heading heading", "Title", "")]
    [InlineData("<link=x>word</link>", 0, 4, "red green", "<color=green><link=x>word</link></color>", "green colored")]
    [InlineData("", 0, 0, "h1 h2", "<h2>x</h2>", "h2 bold")]
    [InlineData("<h1>ab</h1>", 1, 1, "h2", "<h1>a</h1><h2>x</h2><h1>b</h1>", "h2 bold")]
    public void ButtonsForColoursAndHeadingsKnowEachOther(string markup, int start, int end, string presses, string expected, string lit)
    {
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        {
            // Opened hidden so that start and end count letters alone: 1 to 2 in
            // "<color=red>abc</color>" is the "b".
            var editor = OpenWithHeadings(markup, MarkupVisibility.Hidden);
            editor.Select(start, end);
            editor.MarkupVisibility = visibility;
            Step();
            var (before, lights) = (editor.Text, new Dictionary<string, bool>());
            // After one reading at the start, the lights are refreshed by this event only, so a
            // change that the editor doesn't report leaves a stale light.
            editor.CaretContextChanged += _ => Light();
            Light();
            foreach (var press in presses.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                // Overwritten at each press, so the undo below is held to the text before the last
                // one.
                before = editor.Text;
                Assert.True(s_styles[press].CanToggle(editor));
                var isOn = s_styles[press].Toggle(editor);
                // The light must still show the state from before the press here, so the event may
                // not come during Toggle. The result has to be the opposite of that light, and
                // IsActive must agree with it at once.
                Assert.Equal((isOn, isOn), (!lights[press], s_styles[press].IsActive(editor)));
                Step();
                // By now the event must have come, and all lights have to match a fresh question
                // to their styles, also those that weren't pressed: after "red green", "red" has
                // gone out.
                Assert.Equal(s_styles.Select(style => (style.Key, style.Value.IsActive(editor))), lights.Select(light => (light.Key, light.Value)));
            }
            // With nothing selected, a press decides the style of what is typed next: "red green"
            // behind "a" gives a green "x".
            if (start == end) Type("x");
            Assert.Equal(expected, editor.Text);
            Assert.Equal(lit.Split(' ', StringSplitOptions.RemoveEmptyEntries).Order(), s_styles.Where(style => style.Value.IsActive(editor)).Select(style => style.Key).Order());
            // Without a press nothing was changed, so there is nothing to undo.
            if (presses.Length == 0) continue;
            // On a selection one Undo takes back the last press alone: after "red green" the word
            // is red again. With nothing selected it takes back the "x".
            editor.Undo();
            Assert.Equal(before, editor.Text);

            void Light()
            {
                foreach (var (name, style) in s_styles) lights[name] = style.IsActive(editor);
            }
        }
    }

    /// <summary>A button asks whenever the editor tells of something.</summary>
    [Theory]
    [InlineData("Ask <b>Anna</b> now", 0, "")]
    [InlineData("Ask <b>Anna</b> now", 4, "")]
    [InlineData("Ask <b>Anna</b> now", 7, "bold")]
    [InlineData("Ask <b>Anna</b> now", 11, "")]
    [InlineData("<h1>Title</h1>", 0, "")]
    [InlineData("<h1>Title</h1>", 4, "bold h1 heading")]
    public void WhatIsLitIsTypedNext(string markup, int place, string expected)
    {
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        {
            var (editor, lit) = (OpenWithHeadings(markup, MarkupVisibility.Hidden), "");
            editor.MoveCaretTo(place);
            editor.MarkupVisibility = visibility;
            Step();
            // The last event to come decides what is lit, so it must find the editor already up to
            // date.
            editor.TextChanged += Light;
            editor.CaretContextChanged += _ => Light();
            editor.Selectable.SelectionChanged += _ => Light();
            // Typing, pasting and deleting must all leave the lights as expected. The front edge
            // of a tag counts as outside: at 4, just before "Anna", nothing is lit, while at 7,
            // inside the word, "bold" is.
            foreach (var typed in (string[])["Q", "x", "Hello", "\b", "y"])
            {
                if (typed == "\b") Run(editor, EditAction.DeletePrev);
                else if (typed.Length > 1) Paste(editor, typed);
                else Type(typed);
                Assert.Equal((visibility, typed, expected), (visibility, typed, lit));
            }

            // Names are joined in the order of this array, and the expected strings must keep to
            // it.
            void Light() => lit = string.Join(' ', new[] { "bold", "h1", "heading" }.Where(name => s_styles[name].IsActive(editor)));
        }
    }

    [Fact]
    public void AWordThatAProgramHasUnderlinedCanBeUnderlined()
    {
        var editor = Open("Ask Ana now");
        // Underlines "Ana", three characters from 4, without a tag in the text.
        editor.TextComponent!.Styles.Add(Style.Ranges(new UnderlineModifier(), [new(4, 3)]));
        editor.MoveCaretTo(5);
        Step();
        // The range doesn't make the style active, so ToggleStyle switches it on and returns true
        // instead of taking it off.
        Assert.False(editor.IsStyleActive<UnderlineModifier>());
        Assert.True(editor.ToggleStyle<UnderlineModifier>());
        Type("x");
        Assert.Equal(("Ask A<u>x</u>na now", true), (editor.Text, editor.IsStyleActive<UnderlineModifier>()));
        // Read leaves out the tags, and a start of -1 with the largest length still gives just the
        // whole text.
        Assert.Equal("Ask Axna now", editor.Read(-1, int.MaxValue));
    }

    [Theory]
    [InlineData("", "h1", "<h1>Title</h1>\nand text")]
    [InlineData("", "h1 red", "<color=red><h1>Title</h1>\nand text</color>")]
    [InlineData("", "bold", "<b>Title\nand text</b>")]
    [InlineData("", "large", "<size=30>Title\nand text</size>")]
    [InlineData("", "small", "<small>Title</small>\nand text")]
    [InlineData("<h1>A </h1>", "h1", "<h1>A Title</h1>\nand text")]
    public void AHeadingEndsWithItsLineAndOtherStylesGoOn(string markup, string presses, string expected)
    {
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        {
            var editor = OpenWithHeadings(markup, visibility);
            foreach (var press in presses.Split(' ')) s_styles[press].Toggle(editor);
            Type("Titles");
            // The "s" is typed only to be deleted, so the chosen styles must outlast a deletion.
            // The line break then ends <h1> and <small>, while <b>, <size> and <color> go on over
            // it. With "h1 red" the colour therefore encloses both the heading and the next line.
            Run(editor, EditAction.DeletePrev, EditAction.InsertNewline);
            Type("and text");
            Assert.Equal((visibility, expected), (visibility, editor.Text));
        }
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden, 5, 5, "<h1>Title</h1>\nx")]
    [InlineData(MarkupVisibility.Hidden, 2, 2, "<h1>Ti\nxtle</h1>")]
    [InlineData(MarkupVisibility.Hidden, 3, 5, "<h1>Tit</h1>\nx")]
    [InlineData(MarkupVisibility.Hidden, 0, 5, "\nx")]
    [InlineData(MarkupVisibility.RevealActiveRange, 3, 5, "<h1>Tit</h1>\nx")]
    [InlineData(MarkupVisibility.RevealActiveRange, 5, 5, "<h1>Title</h1>\nx")]
    [InlineData(MarkupVisibility.RevealActiveRange, 2, 2, "<h1>Ti\nxtle</h1>")]
    public void AHeadingThatStoodThereEndsWithItsLineToo(MarkupVisibility visibility, int start, int end, string expected)
    {
        var editor = OpenWithHeadings("<h1>Title</h1>", MarkupVisibility.Hidden);
        editor.Select(start, end);
        editor.MarkupVisibility = visibility;
        Step();
        // At the end of the heading the break lands behind </h1> and "x" is plain; at 2, both
        // halves stay in the heading. A selection is replaced: from 3 to 5 "Tit" remains, and from
        // 0 to 5 nothing does, so no empty tag may be left.
        Run(editor, EditAction.InsertNewline);
        Type("x");
        Assert.Equal(expected, editor.Text);
        while (editor.CanUndo) editor.Undo();
        // Undoing everything ends at the markup that was set, so setting Text is no step of its
        // own.
        Assert.Equal("<h1>Title</h1>", editor.Text);
    }

    /// <summary>The lines are joined by Delete, by Backspace, or by typing over what is selected.</summary>
    [Theory]
    [InlineData("<h1>Title</h1>\nand text\nx", 5, 6, "", "<h1>Titleand text</h1>\nx")]
    [InlineData("<h1>Title</h1>\nand <b>text</b>", 5, 6, "", "<h1>Titleand <b>text</b></h1>")]
    [InlineData("<h1>Title</h1>\n<h1>too</h1>", 5, 6, "", "<h1>Titletoo</h1>")]
    [InlineData("<h1>Title</h1>\n<h2>too</h2>", 5, 6, "", "<h1>Titletoo</h1>")]
    [InlineData("<h1>A\nTitle</h1>\ntoo", 7, 8, "", "<h1>A\nTitletoo</h1>")]
    [InlineData("<h1>Title\ntoo</h1>", 5, 6, "", "<h1>Titletoo</h1>")]
    [InlineData("text\n<h1>Title\ntoo</h1>", 4, 5, "", "textTitle\n<h1>too</h1>")]
    [InlineData("\n<h1>Title</h1>", 0, 1, "", "<h1>Title</h1>")]
    [InlineData("<h1>Title</h1>\n", 5, 6, "", "<h1>Title</h1>")]
    [InlineData("<h1>Title</h1>\ntext", 0, 7, "", "ext")]
    [InlineData("<h1>Title</h1>\ntext", 3, 7, "", "<h1>Titext</h1>")]
    [InlineData("<h1>Title</h1>\ntext", 3, 7, "x", "<h1>Titxext</h1>")]
    [InlineData("text\n<h1>Title</h1>", 2, 7, "x", "textle")]
    [InlineData("a <h1>word</h1>\ntext", 6, 7, "", "a <h1>word</h1>text")]
    [InlineData("<size=30>word</size>\ntext", 4, 5, "", "<size=30>word</size>text")]
    [InlineData("<b>word</b>\ntext", 4, 5, "", "<b>word</b>text")]
    public void ALineThatIsJoinedToAHeadingBecomesAPartOfIt(string markup, int start, int end, string typed, string expected)
    {
        // A range of one character is the line break alone, which Delete removes from before it
        // and Backspace from behind it. A longer range is selected, and removed or typed over in
        // one go.
        var isSelected = end > start + 1;
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        foreach (var key in isSelected ? [EditAction.DeleteNext] : (EditAction[])[EditAction.DeleteNext, EditAction.DeletePrev])
        {
            // Whoever selects a tag that is shown deletes that.
            if (isSelected && visibility is not MarkupVisibility.Hidden) continue;
            var editor = OpenWithHeadings(markup, MarkupVisibility.Hidden);
            if (isSelected) editor.Select(start, end);
            else editor.MoveCaretTo(key is EditAction.DeleteNext ? start : end);
            editor.MarkupVisibility = visibility;
            Step();
            if (typed == "") Run(editor, key);
            else Type(typed);
            // The first of the joined lines decides. A heading that fills its line takes in what
            // follows, even an <h2>, and a plain line takes the heading off what is joined to it:
            // "textTitle". An empty first line leaves the heading as it is. A heading that begins
            // inside its line doesn't grow, and neither do <b> and <size>.
            Check(expected, start + typed.Length);
            // One Undo has to bring back both the line break and the tags, so the join and its
            // change of markup are a single step.
            editor.Undo();
            Assert.Equal(markup, editor.Text);
            editor.Redo();
            Check(expected, start + typed.Length);

            // The caret is turned into a position without tags, since the editor's own may count
            // tags that are shown. It ends behind what was typed: 3 + 1 = 4 for "x" typed over 3
            // to 7.
            void Check(string text, int caret) => Assert.Equal((visibility, text, caret), (visibility, editor.Text, editor.ToPlainText(editor.CaretPosition, 0).start));
        }
    }

    /// <summary>
    /// Gives an editor in which h1 and h2 are both size and bold and differ only in the percentage.
    /// "small" brings its own 80%, while "size" takes its value from the tag, as in
    /// &lt;size=30&gt;. Callers that count positions without tags pass Hidden and change the
    /// visibility after selecting.
    /// </summary>
    GlyphoraEditable OpenWithHeadings(string markup, MarkupVisibility visibility)
    {
        var editor = Open();
        foreach (var (tag, size) in (ReadOnlySpan<(string, int)>)[("h1", 200), ("h2", 150)])
            editor.TextComponent!.Styles.Add(Style.Tag(new CompositeModifier(new SizeModifier { Size = UnitValue.Percent(size) }, new BoldModifier()), tag));
        editor.TextComponent!.Styles.Add(Style.Tag(new SizeModifier(), "small", "80%"));
        editor.TextComponent.Styles.Add(Style.Tag(new SizeModifier(), "size"));
        editor.Text = markup;
        editor.MarkupVisibility = visibility;
        Step();
        return editor;
    }

    [Fact]
    public void AButtonIsForAStyleAndNotForAllThatHasItAsAPart()
    {
        var editor = OpenWithHeadings("word", MarkupVisibility.Hidden);
        var styles = editor.TextComponent!.Styles;
        // The new list is built in full before ReplaceAll gets it, so it can read from the one it
        // replaces. Styles of a single modifier are dropped, which leaves bold, colour and
        // underline only as parts of composites.
        styles.ReplaceAll(
        [
            .. styles.Where(static style => style.Modifier is CompositeModifier),
            Style.Tag(new CompositeModifier(new LinkModifier(), new ColorModifier(), new UnderlineModifier()), "a"),
        ]);
        editor.SelectAll();
        // The link can be toggled although its style has colour and underline as well. Those two,
        // and the bold of a heading, are only parts and can't.
        foreach (var modifier in (BaseModifier[])[new BoldModifier(), new UnderlineModifier(), new ColorModifier(), new LinkModifier()])
            Assert.Equal(modifier is LinkModifier, new ReferencedStyle { Modifier = modifier }.CanToggle(editor));
        // The shortcuts keep to the same rule: with no style for bold or underline alone, they
        // must not write a tag.
        host.Press(Key.B, Primary);
        host.Press(Key.U, Primary);
        Assert.Equal("word", editor.Text);
    }

    /// <summary>The web takes a comma and its code for the same.</summary>
    [Theory]
    [InlineData("https://maps.example/@48.85,2.35;z", "https://maps.example/@48.85%2C2.35%3Bz")]
    [InlineData(@"https://words.example/a\,b", "https://words.example/a%2Cb")]
    [InlineData("https://words.example/?a>b<c", "https://words.example/?a%3Eb%3Cc")]
    [InlineData("https://words.example/a b/")]
    [InlineData("https://words.example/(it's)")]
    [InlineData("Smith's boat, Anna's boat, 2; 3")]
    [InlineData("\"Sea\", 2; 3")]
    [InlineData("[2, 3]")]
    public void ALinkHasTheAddressThatItWasGiven(string address, string? expected = null)
    {
        // Inputs without an expected address must come back unchanged.
        expected ??= address;
        // Different calls that put a link on "pier". The last has no word to work on: it deletes
        // the selection, applies the style at the caret and then enters the word.
        Action<GlyphoraEditable>[] ways =
        [
            editor => editor.ApplyStyle<LinkModifier>(address),
            editor => editor.ApplyStyle(new LinkModifier(), parameter: address),
            editor => editor.SetStyle<LinkModifier>(0, 4, on: true, address),
            editor => Assert.True(editor.ToggleStyle(new LinkModifier(), address)),
            editor => Toggle(editor, new() { Modifier = new LinkModifier(), Parameter = address }),
            editor =>
            {
                editor.DeleteSelection();
                editor.ApplyStyle<LinkModifier>(address);
                editor.HandleTextInput("pier");
            },
        ];
        // The link stands alone or in a composite, before or after another modifier, for a tag or
        // for Markdown. The Markdown styles must stay last, from index 3 on, since isMarkdown goes
        // by the index.
        Func<LinkModifier, Style>[] styles =
        [
            link => Style.Tag(link, "a"),
            link => Style.Tag(new CompositeModifier(link, new ColorModifier()), "a"),
            link => Style.Tag(new CompositeModifier(new ColorModifier(), link), "a"),
            link => Style.FromSource(new MarkdownLinkParseRule(), link),
            link => Style.FromSource(new MarkdownLinkParseRule(), new CompositeModifier(link, new ColorModifier(), new UnderlineModifier())),
        ];
        foreach (var create in styles)
        {
            // A new LinkModifier for each style keeps its ranges apart from those of the style for
            // raw addresses.
            var (link, isMarkdown) = (new LinkModifier(), Array.IndexOf(styles, create) >= 3);
            var style = create(link);
            var editor = Open();
            // Addresses in the text are links, too, but no button can make one of a word.
            editor.TextComponent!.Styles.ReplaceAll([Style.FromSource(new RawUrlParseRule(), new CompositeModifier(new LinkModifier(), new ColorModifier())), style]);
            foreach (var way in ways)
            {
                // One editor serves all the ways, so each starts again from the bare word.
                editor.Text = "pier";
                editor.SelectAll();
                way(editor);
                AssertAddress();
                editor.SelectAll();
                // Asked only where the tag's modifier is the link itself and not a composite. The
                // parameter is the encoded form, with "," as %2C and ";" as %3B in the first
                // input.
                if (style.Modifier == link && !isMarkdown) Assert.Equal((true, expected), (editor.TryGetStyleParameter<LinkModifier>(out var told), told));
                // The address must also survive being set again from its own markup. The argument
                // is an equal string but another object.
                editor.Text = new(editor.Text);
                AssertAddress();
                if (isMarkdown) continue; // takes no such characters from outside
                editor.SelectAll();
                // The link has to come back from the clipboard with the same address.
                Run(editor, EditAction.Cut, EditAction.Paste);
                AssertAddress();
            }

            void AssertAddress()
            {
                Step();
                Assert.Equal("pier", Drawn(editor));
                // Single demands one link, not several pieces. Markdown keeps the address as it
                // was given, while a tag has the encoded form: "a\,b" stays so in the one and
                // becomes "a%2Cb" in the other.
                Assert.Equal(isMarkdown ? address : expected, Assert.Single(link.InteractiveRanges.ToArray()).PrimaryValue);
            }
        }

        static void Toggle(GlyphoraEditable editor, ReferencedStyle style)
        {
            // Ends switched on, because the caller then looks for the link. Switching off in
            // between shows that the button knows its own link even where the address was encoded.
            foreach (var isOn in (bool[])[true, false, true])
            {
                Assert.Equal(isOn, style.Toggle(editor));
                Assert.Equal(isOn, style.IsActive(editor));
            }
        }
    }
}
