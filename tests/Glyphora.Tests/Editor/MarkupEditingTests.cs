/*
 * Exercises how an editor keeps the saved markup in step with edits made in the shown text. A
 * typical test opens an editor through the base fixture, attaches parse rules with their modifiers
 * as styles, sets Text, places the caret or a selection, types or runs an action, and compares
 * Text. Undo then has to bring the starting markup back, and setting the result as Text again has
 * to show the same. Rules are mostly attached before Text is set, so that the markup is read with
 * them from the start. Step lets frames pass where layout or rendering must catch up.
 */
using Halvane.Tests.Selection;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using static Halvane.EditAction;

namespace Halvane.Tests.Editor;

/// <summary>
/// Places count codepoints, so an emoji is one. With hidden tags they count what is shown: in
/// "ab&lt;b&gt;cd&lt;/b&gt;ef" the middle of the bold word is place 3. Under Raw and
/// RevealActiveRange the tags count too, drawn or not, and the same spot is place 6. VisibleText
/// leaves tags that take effect out in each of these modes.
/// </summary>
public sealed class MarkupEditingTests : EditorFixture
{
    /// <summary>
    /// Text typed at the outer edge of a style stays outside it, but text that replaces a selection
    /// reaching into a style takes that style: "ab" in "a&lt;b&gt;bc&lt;/b&gt;d" becomes
    /// "&lt;b&gt;xyc&lt;/b&gt;d". Escapes follow the letter they serve: deleting the "&lt;" of
    /// "a\&lt;b" takes its backslash along, and a backslash typed right before a tag is saved
    /// doubled, since a single one would escape the tag. Overlapping tags are written properly
    /// nested once an edit touches them.
    /// </summary>
    [Theory]
    [InlineData("<b>ab</b>", 2, 2, "x", "<b>ab</b>x")]
    [InlineData("<b>ab</b>", 0, 0, "x", "x<b>ab</b>")]
    [InlineData("<B>ab</B>", 1, 1, "😀", "<B>a😀b</B>")]
    [InlineData("a<b>bc</b>d", 1, 3, "x", "a<b>x</b>d")]
    [InlineData("a<b>bc</b>d", 1, 3, "", "ad")]
    [InlineData("a<b>bc</b>d", 0, 2, "xy", "<b>xyc</b>d")]
    [InlineData("a<b>bc</b>d", 0, 4, "x", "x")]
    [InlineData("<b>a</b><b>b</b>c", 2, 3, "", "<b>a</b><b>b</b>")]
    [InlineData("<b>a<i>b</b>c</i>d", 3, 4, "", "<b>a<i>b</i></b><i>c</i>")]
    [InlineData("a\\<b", 1, 2, "", "ab")]
    [InlineData("a\\<b <b>open", 0, 1, "", "\\<b <b>open")]
    [InlineData("C:<b>ab</b>", 2, 2, "\\", "C:\\\\<b>ab</b>")]
    [InlineData("a<b></b>c", 2, 2, "d", "a<b></b>cd")]
    public void MarkupFollowsAnEditOfTheShownText(string markup, int start, int end, string typed, string expected)
    {
        var editor = Open(markup);
        // Setting Text must not normalise anything, not even overlapping or empty tags; rewriting
        // starts with an edit.
        Assert.Equal(markup, editor.Text);
        editor.Select(start, end);
        editor.HandleTextInput(typed);
        Assert.Equal(expected, editor.Text);
        editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// A displayed formula shows line ends that are not in the markup. In "a $$x$$ b" deleting 2 to
    /// 3 hits such a line end and changes nothing, while 3 to 4 removes the formula with both
    /// delimiters and one of the two spaces, which leaves "a b".
    /// </summary>
    [Theory]
    [InlineData("$$x$$\n$$y$$", 0, 0, "z", "z$$x$$\n$$y$$")]
    [InlineData("$$x$$\n$$y$$", 0, 2, "", "$$y$$")]
    [InlineData("a $$x$$ b", 2, 3, "", "a $$x$$ b")]
    [InlineData("a $$x$$ b", 3, 4, "", "a b")]
    public void ADisplayedFormulaKeepsItsDelimitersAndTakesThemAlong(string markup, int start, int end, string typed, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = MathDelimiters.LatexDisplay }, new EmptyModifier()));
        editor.Text = markup;
        editor.Select(start, end);
        editor.HandleTextInput(typed);
        Assert.Equal(expected, editor.Text);
        editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// Two presses are needed: between the neighbouring letter and the formula there is a line end,
    /// either one from the text or one that the formula shows by itself. The formula goes as a
    /// whole, delimiters included.
    /// </summary>
    [Theory]
    [InlineData("a$$x$$ b", 4, DeletePrev, "ab")]
    [InlineData("a\n$$x$$\nb", 4, DeletePrev, "a\nb")]
    [InlineData("a$$x$$ b", 1, DeleteNext, "ab")]
    [InlineData("a\n$$x$$\nb", 1, DeleteNext, "a\nb")]
    public void DeletingFromTheLineBesideADisplayedFormulaReachesIt(string markup, int caret, EditAction delete, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = MathDelimiters.LatexDisplay }, new EmptyModifier()));
        editor.Text = markup;
        editor.MoveCaretTo(caret);
        Run(editor, delete, delete);
        Assert.Equal(expected, editor.Text);
        // Each undo has to change the saved text. A step that changes nothing would look to the
        // user like a key that does not work.
        while (editor.CanUndo)
        {
            var before = editor.Text;
            editor.Undo();
            Assert.NotEqual(before, editor.Text);
        }
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>With each key: nothing that stands below changes, not even for who saves before the end is typed.</summary>
    [Theory]
    [InlineData(@"\[", "y", @"\]", MathDelimiters.LatexDisplay)]
    [InlineData("$$", "y", "$$", MathDelimiters.LatexDisplay)]
    [InlineData(@"\begin{equation}", "y", @"\end{equation}", MathDelimiters.LatexDisplay)]
    [InlineData(@"\(", "y", @"\)", MathDelimiters.LatexInline)]
    [InlineData("$", "y", "$", MathDelimiters.LatexInline)]
    [InlineData("<math>", "y", "</math>")]
    [InlineData("<b>", "y", "</b>")]
    [InlineData("~~", "y", "~~")]
    [InlineData("*", "y", "*")]
    [InlineData("`", "y", "`")]
    [InlineData("[", "y", "](z)")]
    [InlineData("<noparse>", "y", "</noparse>")]
    [InlineData("<ruby>", "y", "<rt>z</rt></ruby>")]
    [InlineData(@"\begin{tabular}{ll}", "y&z", @"\end{tabular}")]
    public void MarkupThatIsTypedNeverEndsWithTheEndOfWhatStandsBelow(
        string opening, string content, string closing, MathDelimiters delimiters = MathDelimiters.Tags)
    {
        // The text below ends with the very construct that is typed above it, so an opening that
        // is not closed yet could pair with the closing there. That must not happen after any of
        // the letters.
        var (typed, rest) = (opening + content + closing, $"First.\n\nSecond.\n{opening}{content}{closing}\nLast.");
        var (editor, saved) = (OpenWithAll(rest), OpenWithAll(""));
        var shown = editor.VisibleText;
        editor.MoveCaretTo(0);
        for (var i = 0; i < typed.Length; i++)
        {
            editor.InsertText(typed[i].ToString());
            Assert.EndsWith(shown, editor.VisibleText);
            // The second editor reads the unfinished markup from scratch, as a program would that
            // loads what was saved at this moment. Both must show the same.
            saved.Text = editor.Text;
            Assert.Equal(editor.VisibleText, saved.VisibleText);
            // This detour is taken once, right after the last letter of the opening, when the
            // construct is open and still empty.
            if (i != opening.Length - 1) continue;
            // Nor does what was left open keep other markup from taking effect.
            editor.MoveCaretTo(editor.CodepointCount);
            foreach (var c in "<i>w</i>") editor.InsertText(c.ToString());
            Assert.EndsWith("Last.<i>w</i>", editor.Text);
            // With the tags in effect "w" is the last shown character, so deleting one character
            // removes the italic piece whole. If the tags had stayed text, remains of them would
            // break the comparison at the end.
            editor.Select(editor.CodepointCount - 1, editor.CodepointCount);
            editor.DeleteSelection();
            // Places are codepoints and not UTF-16 units, so runes are counted to get back to the
            // end of what has been typed so far.
            editor.MoveCaretTo(editor.CodepointCount - shown.EnumerateRunes().Count());
        }
        Assert.Equal(typed + rest, editor.Text);

        GlyphoraEditable OpenWithAll(string markup)
        {
            var editor = Open();
            // The modifiers do nothing; what matters is which markup each rule claims. All rules
            // are active at once, so that they can compete for the same letters.
            foreach (var rule in (ParseRule[])[new MathParseRule { Delimiters = delimiters }, new MarkdownWrapRule { Marker = "*" }, new CodeSpanRule(),
                new MarkdownLinkParseRule(), new NoparseTagRule(), new RubyParseRule(), new TabularParseRule()])
                editor.TextComponent!.Styles.Add(Style.FromSource(rule, new EmptyModifier()));
            editor.Text = markup;
            return editor;
        }
    }

    /// <summary>Letter by letter, with every kind of markup in the editor: the same as when the text is set at once.</summary>
    [Theory]
    [InlineData("`a < b`"), InlineData("``a < b``"), InlineData("```a < b```"), InlineData("```\na < b\n```"), InlineData("``a ` b``"), InlineData("`a``b`")]
    [InlineData("`count(*), sum(*)`"), InlineData("`__init__`"), InlineData("`2*3*4`"), InlineData("``2*3*4``"), InlineData("`List<b>x</b>`")]
    [InlineData("```\n3*4*5 <b>x</b>\n```"), InlineData("```\n- a\n- b\n* c\n```"), InlineData("```\n1. a *b*\nc\n```\n- d"), InlineData("`~~a~~ *b* <i>*c*</i>`")]
    [InlineData(@"`C:\*a*\[b\]`"), InlineData(@"``\textbf{a} \* \\``"), InlineData("`[a](https://example.org/)`"), InlineData("`$2*3*4$`")]
    [InlineData("```\n\\begin{tabular}{l}x & *y*\\end{tabular}\n```"), InlineData(@"``\\``"), InlineData(@"`\\`"), InlineData(@"`C:\`")]
    [InlineData(@"``C:\``"), InlineData(@"```C:\```"), InlineData(@"``a \* b``"), InlineData("*a `x* y`"), InlineData("*a `b*c*d` e*"), InlineData("**`a`** `😀*b*`")]
    [InlineData("```\na\n```- b"), InlineData("```\na\n ```- b")]
    [InlineData("`a` *b* `c*d*` <b>e</b>"), InlineData("$2*3*4$"), InlineData("[x](https://example.org/a_b*c*d)"), InlineData("<noparse>*a*</noparse>"), InlineData("<i>*c*</i>")]
    public void CodeAFormulaAndAnAddressHoldWhatWasTyped(string typed)
    {
        // The code rule is tried both with and without an extra style of higher rank that
        // highlights it, because the outcome must not depend on which style claims the code first.
        foreach (var hasModifier in (ReadOnlySpan<bool>)[true, false])
        {
            var (editor, whole) = (OpenWithCode(hasModifier), OpenWithCode(hasModifier));
            whole.Text = typed;
            // Whole runes are typed, since half of a surrogate pair would not be a character.
            foreach (var rune in typed.EnumerateRunes()) editor.HandleTextInput(rune.ToString());
            Assert.Equal(whole.VisibleText, editor.VisibleText);
            Assert.Equal(typed, editor.Text);
            Assert.Equal(editor.CodepointCount, editor.CaretPosition);
            // None of the texts has as many as 50 characters, so even a step for each letter is
            // undone completely, and further calls find nothing left to do. The same holds for
            // Redo.
            for (var i = 0; i < 50; i++) editor.Undo();
            Assert.Equal("", editor.Text);
            for (var i = 0; i < 50; i++) editor.Redo();
            Assert.Equal(typed, editor.Text);
            Step();
            // Compared after a frame, so that it is the finished rendering of both components and
            // not just their text that has to agree.
            Assert.Equal(Shown(whole.TextComponent!), Shown(editor.TextComponent!));
        }

        GlyphoraEditable OpenWithCode(bool hasModifier)
        {
            var editor = AddAll();
            var styles = editor.TextComponent!.Styles;
            if (hasModifier) styles.Insert(0, Style.FromSource(new CodeSpanRule(), new HighlightModifier()));
            styles.Add(Style.FromSource(new MarkdownWrapRule { Marker = "__" }, new BoldModifier()));
            styles.Add(Style.FromSource(new MarkdownWrapRule { Marker = "**" }, new BoldModifier()));
            styles.Add(Style.FromSource(new MathParseRule { Delimiters = MathDelimiters.LatexInline }, new EmptyModifier()));
            return editor;
        }
    }

    /// <summary>Right before it, a backslash would be doubled.</summary>
    [Theory]
    [InlineData(@"\[y\]", @"\[x\]", MathDelimiters.LatexDisplay)]
    [InlineData("$$y$$", "$$x$$", MathDelimiters.LatexDisplay)]
    [InlineData(@"\(y\)", @"\(x\)", MathDelimiters.LatexInline)]
    [InlineData("$y$", "$x$", MathDelimiters.LatexInline)]
    [InlineData("<math>y</math>", "<math>x</math>", MathDelimiters.Tags)]
    public void AFormulaCanBeTypedRightBeforeAnother(string typed, string standing, MathDelimiters delimiters)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = delimiters }, new EmptyModifier()));
        editor.Text = standing;
        editor.MoveCaretTo(0);
        // While the formula is being typed, its last letters stand directly before the delimiter
        // of the next one. The saved text must be the plain concatenation, without an escape put
        // in between.
        foreach (var c in typed) editor.InsertText(c.ToString());
        Assert.Equal(typed + standing, editor.Text);
    }

    /// <summary>With tables and all kinds of formulas at once, letter by letter, in front of a word.</summary>
    [Theory]
    [InlineData("$$x^2$$ y", "one⏎#⏎y two")]
    [InlineData("$$ x $$y", "one⏎#⏎y two")]
    [InlineData(@"\[x\]", "one⏎#⏎ two")]
    [InlineData(@"\[ x \] y", "one⏎#⏎y two")]
    [InlineData(@"\begin{equation}x\end{equation} y", "one⏎#⏎y two")]
    [InlineData(@"\begin{tabular}{l}x\end{tabular} y", "one⏎x⏎y two")]
    [InlineData("$x$ y", "one# y two")]
    [InlineData("$$x$ y", "one$# y two")]
    public void ABlockIsTypedAsItIsWrittenAndTheWordsBehindItStayApart(string typed, string shown)
    {
        var editor = Open();
        // One rule for each kind of delimiter and one for tables, so "$$x$ y" can be read as a
        // dollar sign followed by an inline formula, as its expectation says.
        foreach (ParseRule rule in (ReadOnlySpan<ParseRule>)[
            .. Enum.GetValues<MathDelimiters>().Select(delimiters => new MathParseRule { Delimiters = delimiters }), new TabularParseRule()])
            editor.TextComponent!.Styles.Add(Style.FromSource(rule, new EmptyModifier()));
        editor.Text = "one two";
        editor.MoveCaretTo(3);
        foreach (var c in typed) editor.InsertText(c.ToString());
        Assert.Equal($"one{typed} two", editor.Text);
        // Line separators, paragraph separators and the object placeholder U+FFFC cannot be read
        // in an expectation, so they are replaced by visible signs.
        Assert.Equal(shown, editor.VisibleText.Replace('\u2028', '⏎').Replace('\u2029', '⏎').Replace('\uFFFC', '#'));
        // What is shown behind a block is a line end that the markup does not have. The next
        // letter must nevertheless be saved right behind what was typed before, in front of the
        // space.
        editor.HandleTextInput("z");
        Assert.Equal($"one{typed}z two", editor.Text);
    }

    /// <summary>
    /// A row end "\\" is typed as two letters, and after the first of them a lone backslash stands
    /// in the cell. The table must be saved exactly as typed in spite of these states in between.
    /// </summary>
    [Theory]
    [InlineData(@"\begin{tabular}{ll}a & b\\c & d\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}a & b\\\hline c & d\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}\hline 5 \%\\ \hline\end{tabular}")]
    public void TheRowsOfATableCanBeTypedAndThePathBelowItStaysAsItWas(string table)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new EmptyModifier()));
        // These backslashes are plain text. How they are saved is taken from the editor and not
        // assumed, because the test is about this part staying unchanged while a table is typed
        // above it.
        foreach (var c in @"\\sea\~a") editor.InsertText(c.ToString());
        var (path, written) = (editor.VisibleText, editor.Text);
        editor.MoveCaretTo(0);
        foreach (var c in table) editor.InsertText(c.ToString());
        Assert.Equal(table + written, editor.Text);
        Assert.EndsWith(path, editor.VisibleText);
    }

    /// <summary>Each letter changes what the backslash before it means: what is saved in the end is what was typed.</summary>
    [Theory]
    [InlineData(@"$\sqrt{2}$\(x\)")]
    [InlineData(@"C:\new\a b")]
    [InlineData(@"\new")]
    [InlineData(@"a\*b")]
    [InlineData(@"a\*b\\")]
    public void ABackslashCanBeTypedInAChosenStyleWhereTagsAreShown(string typed)
    {
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.RevealActiveRange, MarkupVisibility.Raw])
        {
            // The plain editor gives the reference: in bold the same letters have to come out,
            // wrapped in one pair of tags, with neither a doubled nor a lost backslash.
            var (plain, bold) = (OpenWithFormulas(), OpenWithFormulas());
            foreach (var c in typed) plain.HandleTextInput(c.ToString());
            bold.ToggleStyle<BoldModifier>();
            foreach (var c in typed)
            {
                bold.HandleTextInput(c.ToString());
                // A frame passes after each letter, so the tags that are shown have been laid out
                // again before the next one arrives.
                Step();
            }
            Assert.Equal((visibility, $"<b>{plain.Text}</b>", plain.VisibleText), (visibility, bold.Text, bold.VisibleText));
            // The parts of a tuple are evaluated from left to right. CountSteps undoes everything,
            // so bold.Text is read afterwards and must be empty, and typing in a chosen style must
            // take as many undo steps as plain typing.
            Assert.Equal((CountSteps(plain), ""), (CountSteps(bold), bold.Text));

            int CountSteps(GlyphoraEditable editor)
            {
                var steps = 0;
                for (; editor.CanUndo; steps++) Run(editor, Undo);
                return steps;
            }

            GlyphoraEditable OpenWithFormulas()
            {
                var editor = Open();
                foreach (var delimiters in Enum.GetValues<MathDelimiters>())
                    editor.TextComponent!.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = delimiters }, new EmptyModifier()));
                editor.MarkupVisibility = visibility;
                return editor;
            }
        }
    }

    /// <param name="markup">What is edited.</param>
    /// <param name="start">The first character that is selected.</param>
    /// <param name="end">The end of the selection.</param>
    /// <param name="typed">Takes its place; null makes it bold.</param>
    /// <param name="expected">What is saved.</param>
    [Theory]
    [InlineData("a\n- item", 2, 2, "x", "a\n- xitem")]
    [InlineData("a\n- item", 2, 3, "x", "a\n- xtem")]
    [InlineData("3. item\n4. two", 0, 0, "5", "3. 5item\n4. two")]
    [InlineData("1. item\n1. two", 0, 0, " ", "1.  item\n1. two")]
    [InlineData("3. \n4. two", 0, 0, "x", "3. x\n4. two")]
    [InlineData("a\n- item", 1, 2, "", "aitem")]
    [InlineData("a\n- item\n- two", 6, 7, "", "a\n- itemtwo")]
    [InlineData("a\n- item", 2, 6, null, "a\n- <b>item</b>")]
    [InlineData("a\n- item", 0, 2, null, "<b>a\n- </b>item")]
    [InlineData("a\n\\begin{tabular}{l}b&c\\end{tabular}", 0, 1, "x", "x\n\\begin{tabular}{l}b&c\\end{tabular}")]
    public void MarkupThatStandsAtTheStartOfALineOrShowsNothingStaysInItsPlace(string markup, int start, int end, string? typed, string expected)
    {
        // None of these edits involves typed markup, so each typing policy has to give the same
        // result.
        foreach (var policy in Enum.GetValues<TypingMarkupPolicy>())
        {
            var editor = Open();
            editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
            editor.TextComponent.Styles.Add(Style.FromSource(new TabularParseRule(), new EmptyModifier()));
            (editor.Text, editor.TypingMarkup) = (markup, policy);
            // The marker and the skeleton of a table are not shown, so two annotations may lie at
            // the same shown places. They are recorded here to prove that undo restores the ranges
            // and not merely the text.
            var places = Places();
            editor.Select(start, end);
            // In "a\n- item" place 2 is the first letter of the item, and text typed there goes
            // behind the marker. If the selection ends at that place, the closing tag also goes
            // behind the marker: "<b>a\n- </b>item".
            if (typed is null) editor.ToggleStyle(new BoldModifier());
            else if (typed == "") Run(editor, DeletePrev);
            else editor.HandleTextInput(typed);
            Assert.Equal(expected, editor.Text);
            editor.Undo();
            Assert.Equal((markup, places), (editor.Text, Places()));

            string Places() => string.Join(' ', editor.Document.Annotations.ToArray().Select(static one => $"{one.start}-{one.end}"));
        }
    }

    /// <summary>
    /// A marker is a sign or number followed by a space. "-5", "*sea*" and "1.5" start like one but
    /// lack the space, so they stay visible; after "- " the marker disappears, and the space that
    /// stood before "two" is what remains in front of it.
    /// </summary>
    [Theory]
    [InlineData("-5", "-5 two")]
    [InlineData("*sea*", "*sea* two")]
    [InlineData("1.5", "1.5 two")]
    [InlineData("- ", " two")]
    [InlineData("- one", "one two")]
    public void AListItemBeginsOnlyWhenItsMarkerIsWritten(string typed, string shown)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = "one two";
        editor.Select(0, 3);
        Type(typed);
        Assert.Equal(shown, editor.VisibleText);
    }

    /// <summary>
    /// Pasted lines that look like items stay shown as they were pasted, and typing further along a
    /// line must not turn them into items either. "\b" in the typed text stands for Backspace:
    /// "sea" loses two letters and becomes "s 5".
    /// </summary>
    [Theory]
    [InlineData("- one\nsea", " 2. x - y ", "- one\nsea 2. x - y ")]
    [InlineData("1. one\nsea", "\b\b 5", "1. one\ns 5")]
    [InlineData("sea\n 1. two", "-", "sea\n 1. two-")]
    public void WhoWritesBehindAWordMakesNoListOfLinesThatWerePasted(string pasted, string typed, string shown)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        Paste(editor, pasted);
        foreach (var letter in typed)
            if (letter == '\b') Run(editor, DeletePrev);
            else Type(letter.ToString());
        Assert.Equal(shown, editor.VisibleText);
    }

    [Fact]
    public void AMarkerThatIsTypedBeforeASpaceMakesAnItemWithTheNextWord()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = " one";
        editor.MoveCaretTo(0);
        // The "-" now stands before a space that was there already, which would make a marker. It
        // stays text for the moment, as somebody may be writing a dash; the words typed behind it
        // later settle it as an item.
        Type("-");
        Assert.Equal("- one", editor.VisibleText);
        editor.MoveCaretTo(5);
        Type(" two");
        Assert.Equal(("- one two", "one two"), (editor.Text, editor.VisibleText));

        // Here the digits complete "12." before an existing space. Nothing has been typed behind
        // it yet, so the number stays visible.
        editor.Text = "A. Harbour";
        editor.Select(0, 1);
        Type("12");
        Assert.Equal("12. Harbour", editor.VisibleText);
    }

    /// <summary>
    /// The new item copies indentation and kind of marker and counts on, so "  9." is followed by "
    /// 10.". The numbers behind it move up as long as they follow each other: after Enter in "1. a"
    /// the items 2 and 3 become 3 and 4, but 7 stays, since there was a gap before it. Enter at the
    /// start of an item leaves an empty one above.
    /// </summary>
    [Theory]
    [InlineData("- one", 3, "- one\n- x")]
    [InlineData("- one\n- two", 3, "- one\n- x\n- two")]
    [InlineData("- one\nend", 3, "- one\n- x\nend")]
    [InlineData("- one", 1, "- o\n- xne")]
    [InlineData("  9. <b>one</b>", 3, "  9. <b>one</b>\n  10. x")]
    [InlineData("1. a\n2. b\n3. c\n7. d", 1, "1. a\n2. x\n3. b\n4. c\n7. d")]
    [InlineData("one", 3, "one\nx")]
    [InlineData("- one", 0, "- \n- xone")]
    [InlineData("a\n- one\n- two", 6, "a\n- one\n- \n- xtwo")]
    [InlineData("1. a\n2. b\n3. c", 2, "1. a\n2. \n3. xb\n4. c")]
    public void EnterInAnItemBeginsAnotherOne(string markup, int caret, string expected)
    {
        foreach (var policy in Enum.GetValues<TypingMarkupPolicy>())
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        {
            var editor = Open();
            editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
            (editor.Text, editor.TypingMarkup) = (markup, policy);
            editor.MoveCaretTo(caret);
            // Set after the caret is placed: the places of the cases count text without tags, and
            // once tags can be revealed they would count as well. In "  9. <b>one</b>" place 3
            // means the end of "one".
            editor.MarkupVisibility = visibility;
            Run(editor, InsertNewline);
            editor.HandleTextInput("x");
            Assert.Equal(expected, editor.Text);
            while (editor.CanUndo) editor.Undo();
            Assert.Equal(markup, editor.Text);
        }
    }

    /// <summary>
    /// Tab moves an item when the caret is at its start or the selection covers it whole; elsewhere
    /// it types a tab, as in "- a\t". An item needs one before it to lie below. In "1. a\n2. b\n3.
    /// c" the second is indented by three, the width of "1. ", starts again at 1, and the third
    /// closes up to 2. Items below the moved one come along.
    /// </summary>
    [Theory]
    [InlineData("- a\n- b", 0, 0, "- a\n- b")] // there is nothing to lie below
    [InlineData("- a\n- b", 0, 3, "- a\n- b")]
    [InlineData("- a\n- ", 2, 2, "- a\n  - ")]
    [InlineData("- a\n- \n- c", 2, 2, "- a\n  - \n- c")]
    [InlineData("- a\n- <b>b</b>\n- c", 2, 2, "- a\n  - <b>b</b>\n- c")]
    [InlineData("1. a\n2. b\n3. c", 2, 2, "1. a\n   1. b\n2. c")] // below the words, as others want it
    [InlineData("1. a\n  1. b\n2) c\n3. d", 4, 4, "1. a\n  1. b\n  2) c\n2. d")]
    [InlineData("1. a\n2. b\n  7. c\n    - d\n3. e\n9. f", 2, 2, "1. a\n  1. b\n    7. c\n       - d\n2. e\n9. f")]
    [InlineData("1. a\n2. b\nx\n3. c", 2, 2, "1. a\n   1. b\nx\n2. c")]
    [InlineData("- x\n- a\n- b\ny\n- c", 3, 5, "- x\n  - a\n  - b\ny\n- c")]
    [InlineData("- a\n- b", 1, 1, "- a\t\n- b")]
    [InlineData("- abc", 0, 2, "- \tc")]
    [InlineData("- a\n- bc", 2, 4, "- a\n  - bc")]
    [InlineData("a\nb", 0, 0, "\ta\nb")]
    public void TabMovesItemsALevelInAndShiftTabOutAgain(string markup, int start, int end, string expected)
    {
        var editor = Open("", new TabKeyBehavior());
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        editor.Select(start, end);
        editor.MarkupVisibility = MarkupVisibility.RevealActiveRange;
        Step();
        host.Press(Key.Tab);
        Assert.Equal(expected, editor.Text);
        editor.MarkupVisibility = MarkupVisibility.Hidden;
        editor.Text = markup;
        editor.Select(start, end);
        // Remembers where caret and selection are, as Undo has to restore these together with the
        // markup.
        var marked = Marked(editor);
        host.Press(Key.Tab);
        Assert.Equal(expected, editor.Text);
        editor.Undo();
        Assert.Equal((markup, marked), (editor.Text, Marked(editor)));
        editor.Redo();
        // An expectation with a tab character means that a tab was typed and no item moved, so
        // there is nothing that Shift+Tab could take back.
        if (!expected.Contains('\t'))
        {
            // After Redo the annotations come from the edit. Reading the same markup afresh must
            // give the same ranges and parameters, or the list would change its look after
            // loading.
            var annotations = Items();
            editor.Text = expected;
            Assert.Equal(Items(), annotations);
            editor.Select(start, end);
            host.Press(Key.Tab, KeyModifiers.Shift);
            Assert.Equal(markup, editor.Text);
            // The item is back where it started and cannot go further out. The key must then do
            // nothing, and in particular not move the focus away from the editor.
            host.Press(Key.Tab, KeyModifiers.Shift);
            Assert.Equal((markup, true), (editor.Text, editor.IsActive));
        }

        string Items() => string.Join(' ', editor.Document.Annotations.ToArray().Select(static one => $"{one.start}-{one.end}:{one.parameter}"));
    }

    /// <summary>
    /// The step of indentation is taken from the list itself: a tab, or two, three or four spaces.
    /// Under "1. a" with children indented by three, a further level gets five, which is three plus
    /// the width of "- ". Enter in an empty nested item moves it one level out, and Backspace at
    /// the start of an item takes its marker together with its indentation.
    /// </summary>
    [Theory]
    [InlineData("- a\n\t- b\n\t- c", 4, Key.Tab, "- a\n\t- b\n\t\t- c")]
    [InlineData("1. a\n   - b\n   - c", 4, Key.Tab, "1. a\n   - b\n     - c")]
    [InlineData("- a\n\t- b\n- c\n- d", 6, Key.Tab, "- a\n\t- b\n- c\n\t- d")]
    [InlineData("1. a\n\t1. b\n2. c\n3. d", 4, Key.Tab, "1. a\n\t1. b\n\t2. c\n2. d")]
    [InlineData("- a\n\t- b\n\t\t- c", 4, Key.Tab, "- a\n\t- b\n\t- c", KeyModifiers.Shift)]
    [InlineData("- a\n    - b\n        - c", 4, Key.Tab, "- a\n    - b\n    - c", KeyModifiers.Shift)]
    [InlineData("- a\n   - b\n      - c", 4, Key.Tab, "- a\n   - b\n   - c", KeyModifiers.Shift)]
    [InlineData("1. a\n\t9. b\n2. c", 3, Key.Return, "1. a\n\t9. b\n\t10. \n2. c")]
    [InlineData("- a\n\t- b\n\t- ", 4, Key.Return, "- a\n\t- b\n- ")]
    [InlineData("- a\n\t- b\n\t\t- c", 2, Key.Backspace, "- a\nb\n\t\t- c")]
    public void AListKeepsTheIndentationThatAnotherProgramGaveIt(string markup, int caret, Key key, string expected, KeyModifiers modifiers = KeyModifiers.None)
    {
        var editor = Open("", new TabKeyBehavior());
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        editor.MoveCaretTo(caret);
        host.Press(key, modifiers);
        Assert.Equal(expected, editor.Text);
        // Kept to compare with a fresh reading of the expected markup, so an edit cannot leave a
        // state that loading would not give.
        var shown = editor.VisibleText;
        editor.Undo();
        Assert.Equal(markup, editor.Text);
        editor.Text = expected;
        Assert.Equal(shown, editor.VisibleText);
    }

    /// <summary>
    /// At the start of a heading with an empty line above, Backspace removes that line and the
    /// heading stays one. Without such a line the marker goes. A list item loses its marker even
    /// below an empty line, and a heading without words, as in "# \n# b", does not count as an
    /// empty line.
    /// </summary>
    [Theory]
    [InlineData("a\n\n# b\nc", 3, "a\n# b\nc")]
    [InlineData("\n# b", 1, "# b")]
    [InlineData("\n\n# *b*", 2, "\n# *b*")]
    [InlineData("a\n# b", 2, "a\nb")]
    [InlineData("a\n\n- b", 3, "a\n\nb")]
    [InlineData("# \n# b", 1, "# \nb")]
    public void BackspaceBeforeAHeadingTakesAnEmptyLineAwayFirst(string markup, int caret, string expected)
    {
        var editor = Open();
        foreach (var (rule, modifier) in (IEnumerable<(ParseRule, BaseModifier)>)
            [(new HeadingRule("# "), new SizeModifier()), (new MarkdownListParseRule(), new ListModifier()), (new MarkdownWrapRule { Marker = "*" }, new ItalicModifier())])
            editor.TextComponent!.Styles.Add(Style.FromSource(rule, modifier));
        editor.Text = markup;
        editor.MoveCaretTo(caret);
        host.Press(Key.Backspace);
        Assert.Equal(expected, editor.Text);
        editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    [Fact]
    public void AMarkerBehindATabThatIsTextStaysText()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.TypingMarkup = TypingMarkupPolicy.Literal;
        editor.InsertText("a\n\t- b\n\t1. c");
        // In what is saved the markers must be written in such a way that reading it again leaves
        // them text, although a tab before a marker could also be taken for the indentation of an
        // item.
        var (shown, saved) = (editor.VisibleText, editor.Text);
        editor.Text = saved;
        Assert.Equal(("a\n\t- b\n\t1. c", shown), (shown, editor.VisibleText));
    }

    /// <summary>
    /// The places run from the start of an item through its middle to its end, and to further lines
    /// that belong to it. Its children come out with it, its siblings stay. Items on the top level
    /// and cells of a table do not change, yet they still take the key for themselves.
    /// </summary>
    [Theory]
    [InlineData("- one\n  - two\n  - three", "- one\n  - two\n- three", 8, 9, 11, 13)]
    [InlineData("- one\n  - two\n    - x\n  - three", "- one\n- two\n  - x\n  - three", 4, 5, 6, 7)]
    [InlineData("- one\n  - two\n    more\n- three", "- one\n- two\n    more\n- three", 4, 7, 8, 14)]
    [InlineData("- one\n- two", "- one\n- two", 0, 2, 3, 4, 7)]
    [InlineData("- one\n- ", "- one\n- ", 4)]
    [InlineData("\\begin{tabular}{l}a\\\\b\\end{tabular}", "\\begin{tabular}{l}a\\\\b\\end{tabular}", 0, 1, 3)]
    public void ShiftTabMovesAnItemOutWhereverTheCaretIsInIt(string markup, string expected, params int[] places)
    {
        // Something that could take the focus stands before the editor. If Shift+Tab were passed
        // on, this one would become active, which the comparison at the end excludes.
        var before = Add();
        var editor = Open("", new TabKeyBehavior());
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.TextComponent.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        foreach (var place in places)
            foreach (var length in (int[])[0, 1])
            {
                // Text is set again for each place, as the press before has already moved the item
                // out.
                editor.Text = markup;
                editor.Select(place, Math.Min(place + length, editor.CodepointCount));
                host.Press(Key.Tab, KeyModifiers.Shift);
                Assert.Equal((expected, true, false), (editor.Text, editor.IsActive, before.IsActive));
            }
    }

    [Theory]
    [InlineData("milk", 0, "- ", "- milk")]
    [InlineData("", 0, "1. ", "1. ")]
    [InlineData("one\nmilk\nlast", 4, "- ", "one\n- milk\nlast")]
    [InlineData("1. one\n2. two\nmilk", 8, "3. ", "1. one\n2. two\n3. milk")]
    public void AButtonForListsInsertsAMarker(string markup, int place, string marker, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        // InsertText comes first, under the default policy. The policy is switched to Literal at
        // the end of the round, so InsertMarkupText has to make an item even where typed markup
        // would stay text.
        foreach (var insert in (Action[])[() => editor.InsertText(marker), () => editor.InsertMarkupText(marker)])
        {
            editor.Text = markup;
            editor.MoveCaretTo(place);
            insert();
            // The marker is not shown, so the caret keeps its number although characters were put
            // in before it.
            Assert.Equal((expected, place), (editor.Text, editor.CaretPosition));
            editor.Undo();
            Assert.Equal(markup, editor.Text);
            editor.TypingMarkup = TypingMarkupPolicy.Literal;
        }
    }

    /// <summary>Two of them would begin another line there.</summary>
    [Theory]
    [InlineData("one", @"C:\", @"oneC:\textbackslash{}")]
    [InlineData("one", @"C:\%x", @"oneC:\textbackslash{}\%x")]
    [InlineData(@"\ldotsx", "7", @"\textbackslash{}ldots7x", 6)]
    [InlineData(@"\begin{tabular}{l}\hlinex\end{tabular}", "7", @"\begin{tabular}{l}\textbackslash{}hline7x\end{tabular}", 6)]
    public void ABackslashInLatexIsSavedAsOne(string markup, string typed, string expected, int place = 3)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new LatexTextRule(), new EmptyModifier()));
        editor.TextComponent.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        foreach (var policy in (TypingMarkupPolicy[])[TypingMarkupPolicy.Parse, TypingMarkupPolicy.Literal])
        {
            (editor.Text, editor.TypingMarkup) = (markup, policy);
            // What should be seen is computed from the text itself: the typed letters inserted at
            // the place, without regard to how they are saved.
            var shown = editor.Read(0, editor.CodepointCount).Insert(place, typed);
            editor.MoveCaretTo(place);
            // In "\ldotsx" the backslash belongs to no command. With "7" put before the "x" it
            // would read as \ldots followed by "7x", so this edit has to rewrite a backslash that
            // stands six letters before the caret.
            editor.InsertText(typed);
            Assert.Equal((expected, shown), (editor.Text, editor.Read(0, editor.CodepointCount)));
            editor.Text = expected;
            Assert.Equal(shown, editor.Read(0, editor.CodepointCount));
        }
    }

    /// <summary>
    /// In a list or a table the key is consumed even where nothing can move; on a plain line it
    /// goes to the control before. Under Raw the places count the markers, so place 9 of "- one\n-
    /// two" lies in the second item. A list whose levels have a width of zero still keeps the key.
    /// </summary>
    [Theory]
    [InlineData("- one\n- two", 5, true)]
    [InlineData("- one\n- two", 5, true, 0)]
    [InlineData("- one\n- two", 9, true, 2, MarkupVisibility.Raw)]
    [InlineData("- one\n- two\nBelow", 10, false)]
    [InlineData("- one\n", 4, false)]
    [InlineData("\\begin{table}\\caption{Prices}\\begin{tabular}{l}a\\end{tabular}\\end{table}", 3, true)]
    [InlineData("\\begin{tabular}{l}a\\end{tabular}\nBelow", 4, false)]
    [InlineData("Above\n\\begin{tabular}{l}a\\end{tabular}", 5, false)]
    public void ShiftTabLeavesAnEditorOnlyOutsideOfListsAndTables(
        string markup, int place, bool stays, int spacesPerLevel = 2, MarkupVisibility visibility = MarkupVisibility.Hidden)
    {
        var before = Add();
        var editor = Open("", new TabKeyBehavior());
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule { SpacesPerLevel = spacesPerLevel }, new ListModifier()));
        editor.TextComponent.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        (editor.Text, editor.MarkupVisibility) = (markup, visibility);
        Step();
        editor.MoveCaretTo(place);
        host.Press(Key.Tab, KeyModifiers.Shift);
        // Exactly one of the two is active, and the markup is unchanged whether the focus stays or
        // goes.
        Assert.Equal((markup, stays, !stays), (editor.Text, editor.IsActive, before.IsActive));
    }

    /// <summary>
    /// A bullet that moves out among numbers becomes a number, and those behind it count on: "2. c"
    /// turns into "3. c". Inwards it takes the kind of the items already on that level. Where it
    /// finds no neighbours it keeps its own marker, and a plain line such as "x" parts the lists,
    /// so an item behind it has no say.
    /// </summary>
    [Theory]
    [InlineData("1. a\n  - b\n2. c\n3. d", 2, 2, false, "1. a\n2. b\n3. c\n4. d")]
    [InlineData("1. a\n  - b\n  - c\n* d", 2, 5, false, "1. a\n2. b\n3. c\n* d")]
    [InlineData("1. a\n  * b\n2. c\n3. d", 4, 4, true, "1. a\n  * b\n  * c\n2. d")]
    [InlineData("- a\n  - b\n    1. x\n  - c", 2, 2, false, "- a\n- b\n  1. x\n  - c")]
    [InlineData("- a\n1. b\n- c\n2. d", 2, 7, true, "- a\n  1. b\n  - c\n  2. d")] // they come to none but each other
    [InlineData("- a\n  - b\nx\n1. c", 2, 2, false, "- a\n- b\nx\n1. c")]
    [InlineData("  - a\n1. b\n2. c", 0, 0, false, "1. a\n2. b\n3. c")]
    [InlineData("  - a\n  - b\n- c\n1. d\n2. e", 0, 3, false, "- a\n- b\n- c\n1. d\n2. e")]
    [InlineData("  - a\n  - b\n1. c\n- d\n2. e", 0, 3, false, "1. a\n2. b\n3. c\n- d\n4. e")]
    public void AnItemThatMovesGetsTheKindOfMarkerThatItsNewNeighboursHave(string markup, int start, int end, bool isInwards, string expected)
    {
        var editor = Open("", new TabKeyBehavior());
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        editor.Select(start, end);
        host.Press(Key.Tab, isInwards ? KeyModifiers.None : KeyModifiers.Shift);
        Assert.Equal(expected, editor.Text);
        editor.Undo();
        // One undo must be enough: the move, the new marker and the renumbering of the others are
        // a single step.
        Assert.Equal((markup, false), (editor.Text, editor.CanUndo));
    }

    /// <summary>
    /// Numbers count on across bullets on the same level, so a number inserted above "- x" raises
    /// those below it. A number that starts again at 1 begins another list and is left alone.
    /// </summary>
    [Theory]
    [InlineData("1. a\n\n2. b\n3. c", 2, "- x", "1. a\n- x\n2. b\n3. c")]
    [InlineData("1. a\n- x\n2. b\n3. c", 1, "!", "1. a!\n- x\n2. b\n3. c")]
    [InlineData("1. a\n- x\n2. b\n3. c", 1, "\n", "1. a\n2. \n- x\n3. b\n4. c")]
    [InlineData("1. a\n- x\n- y\n2. b\n3. c", 0, "\b\b", "a\n- x\n- y\n1. b\n2. c")]
    [InlineData("1. a\n2. b\n- x\n1. c\n2. d", 3, "\n", "1. a\n2. b\n3. \n- x\n1. c\n2. d")] // another list, as its number says
    [InlineData("1. a\n  1. b\n  - x\n  2. c\n2. d", 3, "\n", "1. a\n  1. b\n  2. \n  - x\n  3. c\n2. d")]
    public void ABulletBetweenNumbersLeavesThemCountOn(string markup, int caret, string typed, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        editor.MoveCaretTo(caret);
        // The typed text is a script: "\n" presses Enter and "\b" presses Backspace. At the start
        // of "1. a" the first Backspace takes the marker, and the second finds nothing before the
        // caret.
        foreach (var letter in typed)
            if (letter is '\n' or '\b') Run(editor, letter == '\n' ? InsertNewline : DeletePrev);
            else Type(letter.ToString());
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>
    /// The items behind the removed one move down as long as they follow on from each other. In "1.
    /// a\n2. b\n7. c\n8. d" the first deletion leaves "1. b", but 7 and 8 stay because of the gap.
    /// A list that began at 5 begins at 5 again. When the item that separated two nested lists
    /// goes, they join and count through.
    /// </summary>
    [Theory]
    [InlineData("1. a\n2. b\n3. c", 2, 4, "1. a\n2. c", DeletePrev)]
    [InlineData("5. a\n6. b\n7. c", 0, 2, "5. b\n6. c", DeleteNext)]
    [InlineData("1. a\n2. b\n3. c", 1, 3, "1. a\n2. c", Cut)]
    [InlineData("1. a\n2. b\n3. c", 2, 2, "1. a\nb\n2. c", DeletePrev)]
    [InlineData("1. a\n2. b\n3. c", 1, 1, "1. ab\n2. c", DeleteNext)]
    [InlineData("1. a\n2. \n3. c", 2, 2, "1. a\n\n2. c", InsertNewline)]
    [InlineData("1. a\n2. b\n  1. x\n  2. y\n3. c", 4, 6, "1. a\n2. b\n  1. y\n3. c", DeletePrev)]
    [InlineData("1. a\n2. b\n  1. x\n  2. y\n3. c", 2, 4, "1. a\n  1. x\n  2. y\n2. c", DeletePrev)]
    [InlineData("1. a\n2. b\n7. c\n8. d", 0, 2, "1. b\n7. c\n8. d", DeletePrev)]
    [InlineData("1. a\n2. b\nx\n1. c\n2. d", 6, 8, "1. a\n2. b\nx\n1. d", DeletePrev)]
    [InlineData("1. a\nx\n2. b\n3. c", 4, 6, "1. a\nx\n2. c", DeletePrev)]
    [InlineData("- a\n  1. b\n- c\n  1. d\n  2. e", 4, 6, "- a\n  1. b\n  2. d\n  3. e", DeletePrev)] // what parted them is gone
    public void TheNumbersOfAListCloseUpBehindAnItemThatGoes(string markup, int start, int end, string expected, EditAction action)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        editor.Select(start, end);
        Run(editor, action);
        Assert.Equal(expected, editor.Text);
        editor.Undo();
        // Nothing may be left to undo after one step, which shows that deletion and renumbering
        // belong together.
        Assert.Equal((markup, false), (editor.Text, editor.CanUndo));
        editor.Redo();
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>
    /// The place counts the text after the cut. In the third case "a\n" has been taken out of eight
    /// characters, so place 6 is the end, and the item arrives there as number 4.
    /// </summary>
    [Theory]
    [InlineData(4, 6, 0, "1. c\n2. a\n3. b\n4. d\n")]
    [InlineData(4, 6, 2, "1. a\n2. c\n3. b\n4. d\n")]
    [InlineData(0, 2, 6, "1. b\n2. c\n3. d\n4. a\n")]
    [InlineData(4, 8, 0, "1. c\n2. d\n3. a\n4. b\n")]
    public void AnItemThatIsCutAndPastedElsewhereCountsOnThere(int start, int end, int place, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = "1. a\n2. b\n3. c\n4. d\n";
        editor.Select(start, end);
        editor.Cut();
        editor.MoveCaretTo(place);
        editor.Paste();
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>"|" is where the copy goes.</summary>
    [Theory]
    [InlineData("1. a\n2. b\n3. c\nx\n|\ny", 4, 6, "1. a\n2. b\n3. c\nx\n1. c\n\ny")]
    [InlineData("1. a\n2. b\n3. c\nx\n|\ny", 2, 5, "1. a\n2. b\n3. c\nx\n1. b\n2. c\ny")]
    [InlineData("1. a\n2. b\n|\ny", 0, 2, "1. a\n2. b\n3. a\n\ny")]
    [InlineData("1. a\n2. b\n- x\n|\ny", 0, 2, "1. a\n2. b\n- x\n3. a\n\ny")]
    [InlineData("1. a\n2. b\nx\n|\ny\n3. c\n4. d", 2, 4, "1. a\n2. b\nx\n1. b\n\ny\n3. c\n4. d")]
    [InlineData("1. a\n2. b\nx\n3. c\ny\n|\nz", 2, 8, "1. a\n2. b\nx\n3. c\ny\n1. b\nx\n2. c\n\nz")]
    [InlineData("1. a\n  1. b\n  2. c\n2. d\nx\n|\ny", 4, 8, "1. a\n  1. b\n  2. c\n2. d\nx\n  1. c\n1. d\n\ny")]
    [InlineData("x\n3. a\n4. b\ny\n|\nz", 0, 6, "x\n3. a\n4. b\ny\nx\n3. a\n4. b\n\nz")]
    public void CopiedItemsCountOnFromWhatTheyArePastedBehindOrBeginAnew(string markup, int start, int end, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup.Replace("|", "");
        editor.Select(start, end);
        editor.Copy();
        var plain = editor.Read(0, editor.CodepointCount);
        // Where the bar was, an empty line is left, which shows as two line ends in a row; the
        // caret goes between them. The place is looked up in the shown text, since there the
        // markers take no room.
        editor.MoveCaretTo(plain.IndexOf("\n\n", StringComparison.Ordinal) + 1);
        editor.Paste();
        Assert.Equal(expected, editor.Text);
        // Pasted into an empty editor the items may get new numbers. Cutting that result and
        // pasting it again must change nothing more, so the numbering has to be stable once it
        // stands alone.
        editor.Text = "";
        editor.Paste();
        editor.SelectAll();
        var alone = editor.Text;
        editor.Cut();
        editor.Paste();
        Assert.Equal(alone, editor.Text);
    }

    /// <summary>
    /// The characters have a meaning in LaTeX, such as "&amp;" between cells or "%" for a comment.
    /// As text they have to be escaped when saved and must neither split the cell nor end it.
    /// </summary>
    [Theory]
    [InlineData("a{bc}"), InlineData("}{"), InlineData("5 % & x"), InlineData(@"\%"), InlineData(@"\&"), InlineData(@"\{a\}"), InlineData(@"x^{2}_#$~"), InlineData(@"\textbf{a}")]
    public void WhateverIsWrittenInACellOrACaptionIsSeenThereAndCanBeDeleted(string written)
    {
        // The word "Heron" stands in an ordinary cell, in one that spans two columns and in a
        // caption. Each is filled by typing, by pasting, and letter by letter through a
        // composition, as these ways lead through different input paths.
        foreach (var markup in (string[])
        [
            @"\begin{tabular}{lc}Heron&x\end{tabular}", @"\begin{tabular}{ll}\multicolumn{2}{c}{Heron}\\a&b\end{tabular}",
            @"\begin{table}\caption{Heron}\begin{tabular}{l}a\end{tabular}\end{table}",
        ])
            foreach (var write in (Action<GlyphoraEditable>[])
            [
                _ => Type(written), editor => Paste(editor, written),
                _ => { foreach (var letter in written) host.Send(InputEvent.Composing("k", 1), InputEvent.Typed(letter.ToString())); },
            ])
            {
                var editor = Open();
                editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
                editor.TextComponent.Styles.Add(Style.FromSource(new LatexCommandRule(), new BoldModifier()));
                editor.Text = markup;
                var expected = editor.VisibleText.Replace("eron", written);
                var start = editor.VisibleText.IndexOf("eron", StringComparison.Ordinal);
                // The "H" stays, so the written text always has a neighbour in the same cell.
                editor.Select(start, start + 4);
                write(editor);
                var saved = editor.Text;
                Assert.Equal(expected, editor.VisibleText);
                // One press for each written character must do. A longer escape such as the one
                // for a backslash is one shown character and has to go in one press, too.
                foreach (var _ in written) editor.DeletePrevious();
                Assert.Equal(expected.Replace(written, ""), editor.VisibleText);
                editor.Text = saved;
                Assert.Equal(expected, editor.VisibleText);
            }
    }

    /// <summary>Only above a table that begins the text there is no other place for a line.</summary>
    [Theory]
    [InlineData("Heron", 3, "x\ny", @"\begin{tabular}{ll}Herx\newline{}yon&a\\b&c\end{tabular}")]
    [InlineData("Heron", 5, "\n", @"\begin{tabular}{ll}Heron\newline{}&a\\b&c\end{tabular}")]
    [InlineData("Heron", 0, "\n", "\n\\begin{tabular}{ll}Heron&a\\\\b&c\\end{tabular}")]
    [InlineData("c", 0, "\n", @"\begin{tabular}{ll}Heron&a\\b&\newline{}c\end{tabular}")]
    public void ALineEndInACellIsOneThere(string word, int place, string typed, string expected)
    {
        // Typed or pasted, a line end in a cell is saved as \newline{}, because a raw one would
        // not show as a new line there.
        foreach (var isPasted in (bool[])[false, true])
        {
            var editor = Open();
            editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
            var markup = editor.Text = @"\begin{tabular}{ll}Heron&a\\b&c\end{tabular}";
            editor.MoveCaretTo(editor.VisibleText.IndexOf(word, StringComparison.Ordinal) + place);
            if (isPasted) Paste(editor, typed);
            else editor.InsertText(typed);
            Assert.Equal(expected, editor.Text);
            // Deleting and taking that back must lead to the very same markup, and one further
            // undo to the start, so the insertion is a single step even when it contains letters
            // and a line end.
            editor.DeletePrevious();
            editor.Undo();
            Assert.Equal(expected, editor.Text);
            editor.Undo();
            Assert.Equal(markup, editor.Text);
        }
    }

    /// <summary>
    /// Rows and cells in the inserted source become those of the table. Behind "\\ x &amp; 5 %" a
    /// row end is added so that "c" keeps its own row, and the percent sign is escaped. A space
    /// between "\hline" and "a" keeps the command from running on into the letter, and "{}"
    /// protects a space at the end of a cell.
    /// </summary>
    [Theory]
    [InlineData(3, @"\\ x & 5 %", @"a&b\\ x & 5 \%\\c&d")]
    [InlineData(7, @"\\ x & <b>y</b>", @"a&b\\c&d\\ x & <b>y</b>")]
    [InlineData(4, "x & y \\\\\n", "a&b\\\\x & y \\\\\nc&d")]
    [InlineData(0, @"x & y\\\hline", @"x & y\\\hline a&b\\c&d")]
    [InlineData(3, " & more", @"a&b & more\\c&d")]
    [InlineData(1, " 5 % b/%20 ", @"a 5 \% b/\%20 {}&b\\c&d")]
    public void MarkupThatIsPutIntoACellIsThatOfItsTable(int place, string source, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.TextComponent.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        var markup = editor.Text = "\\begin{tabular}{ll}a&b\\\\c&d\\end{tabular}\nBelow";
        editor.MoveCaretTo(place);
        editor.InsertMarkupText(source);
        Assert.Equal("\\begin{tabular}{ll}" + expected + "\\end{tabular}\nBelow", editor.Text);
        editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// With no line below, or with another table directly below, the caret could not get behind the
    /// table by other means, so Enter opens a line there. Where a line of text follows, even an
    /// empty one, Enter breaks the line inside the cell.
    /// </summary>
    [Theory]
    [InlineData("\nBelow", "\\newline{}x\\end{tabular}\nBelow")]
    [InlineData("\n", "\\newline{}x\\end{tabular}\n")]
    [InlineData("\n- item", "\\newline{}x\\end{tabular}\n- item")]
    [InlineData("", "\\end{tabular}\nx")]
    [InlineData("\n\\begin{tabular}{l}b\\end{tabular}", "\\end{tabular}\nx\n\\begin{tabular}{l}b\\end{tabular}")]
    public void EnterAtTheEndOfATableLeavesItOnlyWhereNoLineIsBelow(string below, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.TextComponent.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = @"\begin{tabular}{l}a\end{tabular}" + below;
        editor.MoveCaretTo(1);
        Run(editor, EditAction.InsertNewline);
        editor.InsertText("x");
        Assert.Equal(@"\begin{tabular}{l}a" + expected, editor.Text);
    }

    [Theory]
    [InlineData("- one", "- one\nx")]
    [InlineData("- one\n- two", "- one\nx\n- two")]
    [InlineData("1. a\n  1. b", "1. a\n  1. b\n2. x")]
    [InlineData("- one\n- two", "- one\nx\n- two", MarkupVisibility.RevealActiveRange)]
    [InlineData("1. a\n  1. b", "1. a\n  1. b\n2. x", MarkupVisibility.RevealActiveRange)]
    public void EnterInAnEmptyItemEndsTheList(string markup, string expected, MarkupVisibility visibility = MarkupVisibility.Hidden)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        editor.MoveCaretTo(3);
        editor.MarkupVisibility = visibility;
        // The first Enter makes an empty item and the second gives it up. On the top level a plain
        // line remains; a nested item moves one level out instead, so "  1. b" is followed by "2.
        // x".
        Run(editor, InsertNewline, InsertNewline);
        editor.HandleTextInput("x");
        Assert.Equal(expected, editor.Text);

        // The marker of a new item is added by the editor itself, but Enter still has to pass the
        // filter as a line end. If that is rejected, neither the line nor the marker may appear.
        editor.InputFilter.Subscribe(static (ref InputEdit edit) => edit.Rejected |= edit.text == "\n");
        editor.MoveCaretTo(3);
        Run(editor, InsertNewline);
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>Or nobody would know that Enter has begun one, and that another ends the list.</summary>
    [Theory, InlineData("- one"), InlineData("- one\nend")]
    public void AnItemIsSeenBeforeAnythingIsWrittenInIt(string markup)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        editor.MoveCaretTo(3);
        Run(editor, InsertNewline);
        Step(2);
        // Two glyphs belong to each bullet. Four of them mean that the second item has its bullet
        // though it has no text yet.
        Assert.Equal(4, Markers().Length);
        // The caret waits directly behind the new bullet, where the first letter will appear.
        Assert.Equal(Markers()[^1].right, CaretX(), 0.01f);
        Run(editor, InsertNewline);
        Step(2);
        // Once the list is ended, the glyphs of the first bullet remain, and the caret is back at
        // the left edge of the text.
        Assert.Equal((2, 0), (Markers().Length, CaretX()));

        ReadOnlySpan<PositionedGlyph> Markers() => editor.TextComponent.Buffers!.virtualPositionedGlyphs.Span;
        float CaretX() => editor.CaretRectAt(editor.CaretPosition).X - editor.TextComponent.Rect.Rect.XMin;
    }

    [Fact]
    public void BackspaceTakesTheMarkerOfAnItemFirst()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = "- one\n- two";
        editor.MoveCaretTo(4);
        // The caret is at the start of "two". The first press removes the marker and keeps the
        // line, the second joins the lines.
        Run(editor, DeletePrev);
        Assert.Equal("- one\ntwo", editor.Text);
        Run(editor, DeletePrev);
        Assert.Equal("- onetwo", editor.Text);

        editor.Text = "- one\n  - two";
        editor.MoveCaretTo(4);
        Run(editor, DeletePrev);
        // For a nested item one press takes marker and indentation together. It does not merely
        // move one level out, and the words behind the line end must no longer count as part of
        // the list.
        Assert.Equal("- one\ntwo", editor.Text);
        Assert.False(editor.IsRangeFullyStyled(editor.TextComponent.GetModifier<ListModifier>(), 4, 7));
    }

    [Fact]
    public void WhatIsTypedIntoAReplacementIsNotLost()
    {
        var editor = Add();
        var rule = new StringParseRule { HasReplacement = true, Replacement = "harbour" };
        rule.Patterns.Add("{h}");
        editor.TextComponent!.Styles.Add(Style.FromSource(rule, new BoldModifier()));
        editor.Text = "{h}!";
        // Place 3 lies inside the shown "harbour", for which the markup has nothing but "{h}". An
        // edit there cannot be expressed by the pattern, so the shown word is saved as ordinary
        // text with the dash in it.
        editor.MoveCaretTo(3);
        editor.InsertText("-");
        Assert.Equal("har-bour!", editor.Text);
        editor.Undo();
        // Undo has brought the replacement back. Deleting a single letter of it takes the whole,
        // as "{h}" cannot stand for a part of the word.
        editor.DeleteNext();
        Assert.Equal("|!", Marked(editor));
    }

    /// <summary>
    /// Under Parse the tags vanish when the closing one is complete. Under Literal they stay
    /// visible, and each "&lt;" that would begin a tag is saved with a backslash.
    /// </summary>
    [Theory]
    [InlineData(TypingMarkupPolicy.Parse, "<i>a<b>x</b>z</i>", "ax|z")]
    [InlineData(TypingMarkupPolicy.Literal, "<i>a\\<b>x\\</b>z</i>", "a<b>x</b>|z")]
    public void TypedTagsTakeEffectAsTheyCloseOrStayText(TypingMarkupPolicy policy, string markup, string shown)
    {
        var editor = Open("<i>az</i>");
        editor.TypingMarkup = policy;
        editor.MoveCaretTo(1);
        Type("<b>x</b>");
        Assert.Equal((markup, shown), (editor.Text, Marked(editor)));
        editor.Undo();
        // The undo gives back tags that can be read as text. Just the beginning is compared,
        // because the two policies need not take back the same number of letters.
        Assert.StartsWith("a<b>x</", Marked(editor));
    }

    [Fact]
    public void UndoMakesMarkupOfAStyleAgainAndRedoAStyleOfTheMarkup()
    {
        var editor = Open("<i>az</i>");
        editor.TypingMarkup = TypingMarkupPolicy.Parse;
        editor.MoveCaretTo(1);
        Type("<b>x</b");
        // The last letter is sent by itself, as it is the one that turns the text into a style,
        // and a single undo should take back exactly this.
        Type(">");
        Run(editor, Undo);
        // Without its end the opening tag is text, so it is saved escaped. Otherwise it could take
        // effect when the markup is read again.
        Assert.Equal(("<i>a\\<b>x</bz</i>", "a<b>x</b|z"), (editor.Text, Marked(editor)));
        Run(editor, Redo);
        Assert.Equal(("<i>a<b>x</b>z</i>", "ax|z"), (editor.Text, Marked(editor)));
        while (editor.CanUndo) Run(editor, Undo);
        Assert.Equal(("<i>az</i>", "a|z"), (editor.Text, Marked(editor)));
    }

    /// <summary>
    /// At place 2 the caret is in red italics. Choosing red changes nothing, so "c" joins the run;
    /// choosing blue splits the red range and puts a blue one between, while the italics run
    /// through all three letters.
    /// </summary>
    [Theory]
    [InlineData("red", "<color=red>a<i>bcd</i></color>")]
    [InlineData("blue", "<color=red>a<i>b</i></color><i><color=blue>c</color><color=red>d</color></i>")]
    public void AStyleThatIsThereAlreadyIsNotAddedAgain(string color, string expected)
    {
        var editor = Open("<color=red>a<i>bd</i></color>");
        editor.MoveCaretTo(2);
        Step();
        editor.ApplyStyle<ColorModifier>(color);
        Type("c");
        Assert.Equal(expected, editor.Text);
    }

    /// <summary>
    /// The style is taken off where the whole selection has it, even in separate pieces, and put on
    /// everywhere if any part lacks it: "a~~b~~cd" becomes "~~abcd~~". Where the selection crosses
    /// other tags, the new markers are written on both sides of them, so that the result stays
    /// nested.
    /// </summary>
    [Theory]
    [InlineData("abcd", 1, 3, "a~~bc~~d")]
    [InlineData("~~abcd~~", 1, 3, "~~a~~bc~~d~~")]
    [InlineData("a~~b~~cd", 0, 4, "~~abcd~~")]
    [InlineData("~~a~~<b>~~b~~</b>", 0, 2, "a<b>b</b>")]
    [InlineData("<b>abc</b>d", 2, 4, "<b>ab~~c~~</b>~~d~~")]
    [InlineData("a<b>b</b>c<b>d</b>e", 1, 4, "a<b>~~b~~</b>~~c~~<b>~~d~~</b>e")]
    public void TogglingAStyleIsOneStep(string markup, int start, int end, string expected)
    {
        var editor = Open(markup);
        editor.Select(start, end);
        editor.ToggleStyle<StrikethroughModifier>();
        Assert.Equal((expected, new TextSelection(start, end)), (editor.Text, editor.Selection));
        editor.Undo();
        Assert.Equal((markup, false), (editor.Text, editor.CanUndo));
    }

    [Fact]
    public void ThePiecesOfAStyleJoinAndUndoPartsThemAgain()
    {
        var editor = Open("<b>abc</b>");
        // Taking bold off "b" leaves two separate ranges around it. When "b" is deleted they touch
        // and become one, and Undo has to restore two ranges, not one that covers "b" as well.
        editor.RemoveStyleRange<BoldModifier>(1, 2);
        editor.Select(1, 2);
        editor.DeleteSelection();
        Assert.Equal("<b>ac</b>", editor.Text);
        editor.Undo();
        Assert.Equal("<b>a</b>b<b>c</b>", editor.Text);
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.RevealActiveRange)]
    public void AStyleForTypingLastsUntilItIsLeft(MarkupVisibility visibility)
    {
        var editor = Open("a", new TextFormattingBehavior { MarkupVisibility = visibility });
        host.Press(Key.B, Primary);
        Type("bc");
        host.Press(Key.I, Primary);
        Type("d");
        host.Press(Key.B, Primary);
        Type("e");
        host.Press(Key.Backslash, Primary);
        Type("f");
        Assert.Equal("a<b>bc<i>d</i></b><i>e</i>f", editor.Text);
        Run(editor, Undo);
        Assert.DoesNotContain("f", editor.Text);
    }

    /// <summary>
    /// The first letter replaces the selection and takes the styles of the text it reaches into,
    /// and the following letters go on with them. Replacing "a ne" in "a &lt;b&gt;net&lt;/b&gt;."
    /// therefore gives "&lt;b&gt;sailt&lt;/b&gt;.", with the remaining "t" in the same range.
    /// </summary>
    [Theory]
    [InlineData("a <b>net</b>.", 2, 5, "a <b>sail</b>.")]
    [InlineData("a <b>net</b>.", 2, 6, "a <b>sail</b>")]
    [InlineData("a <b>net</b>.", 0, 4, "<b>sailt</b>.")]
    [InlineData("a <color=red><color=blue>net</color></color>.", 2, 5, "a <color=red><color=blue>sail</color></color>.")]
    public void AWordThatIsTypedOverAnotherTakesItsStylesWhole(string markup, int start, int end, string expected)
    {
        var editor = Open(markup);
        editor.Select(start, end);
        Type("sail");
        Assert.Equal(expected, editor.Text);
        Run(editor, Undo, Undo);
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>Writes down what it is told.</summary>
    sealed class Listener : BaseModifier
    {
        public string Told { get; private set; } = "";

        /// <summary>
        /// Overwritten at each application, so it describes the most recent one. A part that is
        /// null shows as nothing between the bars.
        /// </summary>
        protected override void OnApply(in RangeApplyContext context) =>
            Told = $"{context.PrimaryValue}|{context.Parameters.ResolvedValue}|{context.Parameters.Label}";
    }

    /// <summary>"[page|text]".</summary>
    sealed class PageRule : ParseRule
    {
        public override string MarkupTriggers => "[";
        public override bool CanWrap => true;
        /// <summary>
        /// The counterpart of TryMatch, used when a command writes this markup: content "net" and
        /// parameter "a,b;c" give "[a,b;c|net]".
        /// </summary>
        public override string Apply(string content, string? parameter) => $"[{parameter}|{content}]";

        /// <summary>
        /// Returns the index it was given when nothing matches, otherwise the place behind the
        /// match. For "[p|ab]" at index 0 the bar is at 2 and the bracket at 5: the range runs from
        /// 0 to 6, its content from 3 to 5, and its parameter is "p". IndexOf gives -1 for a
        /// missing sign, which the patterns refuse.
        /// </summary>
        public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
        {
            if (text[index] != '[' || text[index..].IndexOf('|') is not (> 0 and var bar) || text[index..].IndexOf(']') is not (> 0 and var end)) return index;
            var range = new ParsedRange(index, index + bar + 1, index + end, index + end + 1, text[(index + 1)..(index + bar)].ToString());
            range.SetOpaquePrimary(null);
            results.Add(range);
            return index + end + 1;
        }
    }

    /// <summary>
    /// A missing parameter is filled from the default "red,2", and a given one replaces just the
    /// parts it has, so "blue" is heard as "blue,2". The saved markup keeps what was given and does
    /// not spell out the default.
    /// </summary>
    [Theory]
    [InlineData("tag", null, "<x>net</x>", "|red,2|")]
    [InlineData("tag", "blue", "<x=blue>net</x>", "|blue,2|")]
    [InlineData("marker", null, "::net::", "|red,2|")]
    [InlineData("own", "a,b;c", "[a,b;c|net]", "a,b;c|a,b;c|")]
    public void AModifierIsToldTheSameWhetherItsMarkupIsReadPastedOrAddedByACommand(string kind, string? parameter, string markup, string told)
    {
        ParseRule rule = kind switch
        {
            "tag" => new TagRule("x") { DefaultParameter = "red,2" },
            "marker" => new MarkdownWrapRule { Marker = "::", DefaultParameter = "red,2" },
            _ => new PageRule(),
        };
        var (editor, listener) = (Open(), new Listener());
        editor.TextComponent!.Styles.Add(Style.FromSource(rule, listener));
        editor.InsertText("net");
        editor.SelectAll();
        editor.ApplyStyle<Listener>(parameter);
        // The modifier is applied as the text is processed, so a frame must pass before its note
        // can be read.
        Step();
        Assert.Equal((markup, told), (editor.Text, listener.Told));
        Run(editor, EditAction.Cut, EditAction.Paste);
        Assert.Equal((markup, told), (editor.Text, listener.Told));
        // Only tags can carry a label, written with "#". It has to arrive as the third part of the
        // note and leave the other two as they were.
        editor.Text = kind == "tag" ? markup.Replace("<x", "<x #sea") : markup;
        Step();
        Assert.Equal(kind == "tag" ? told + "sea" : told, listener.Told);
    }

    [Fact]
    public void AStyleIsSwitchedWhereTheCaretIsNow()
    {
        var editor = Open("ab<b>cd</b>ef");
        Run(editor, MoveDocStart, MoveRight, MoveRight);
        // Executed without a frame in between. The caret is now between "c" and "d", though what
        // was last drawn has it before "c". The toggle must go by the present place, so it
        // switches bold off and the "x" splits the range.
        editor.Execute(MoveRight);
        Assert.False(editor.ToggleStyle<BoldModifier>());
        editor.InsertText("x");
        Assert.Equal("ab<b>c</b>x<b>d</b>ef", editor.Text);
    }

    /// <summary>
    /// At the edges the style counts as off when tags are hidden, which leaves place 3 alone. With
    /// tags in the text the places 5 to 7 lie between them, so the edges of the word count as
    /// inside.
    /// </summary>
    [Theory]
    [InlineData(MarkupVisibility.Hidden, 3)]
    [InlineData(MarkupVisibility.RevealActiveRange, 5, 6, 7)]
    [InlineData(MarkupVisibility.Raw, 5, 6, 7)]
    public void WhetherAStyleIsOnIsKnownAsSoonAsTheCaretHasMoved(MarkupVisibility visibility, params int[] expected)
    {
        var editor = Open("ab<b>cd</b>ef");
        editor.MarkupVisibility = visibility;
        Step();
        // Asking for a place moves the caret there, and no frame passes before the answer is read.
        Assert.Equal(expected, Enumerable.Range(0, editor.CodepointCount + 1).Where(place =>
        {
            editor.MoveCaretTo(place);
            return editor.IsStyleActive<BoldModifier>();
        }));
    }

    /// <summary>What every event tells of has happened already, also for who asks for styles.</summary>
    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.RevealActiveRange)]
    [InlineData(MarkupVisibility.Raw)]
    public void WhoHearsOfAnEditorIsToldItsPresentStyles(MarkupVisibility visibility)
    {
        var editor = Open("ab<b>cd</b>ef");
        editor.MarkupVisibility = visibility;
        Step(2);
        var heard = new List<(string Event, bool IsBold)>();
        editor.SelectionChanged += (_, _) => Note("selection");
        editor.InputGeometryChanged += () => Note("geometry");
        editor.Selectable.SelectionChanged += _ => Note("selectable");
        editor.TextChanged += () => Note("text");
        editor.ValueChanged += _ => Note("value");
        editor.DocumentChanged += _ => Note("document");
        editor.CaretContextChanged += _ => Note("context");
        editor.CompositionStateChanged += _ => Note("composition");
        // The letters are looked up in what Read returns, which contains the tags in the modes
        // that count them. "b" is found as the second letter, before any tag, and "d" in the bold
        // word.
        var shown = editor.Read(0, editor.CodepointCount);
        // Neighbouring rows differ in the expected style, so an event that still reports the state
        // before the move gives a wrong answer.
        foreach (var (letter, isBold) in ((char, bool)[])[('b', false), ('d', true), ('f', false), ('d', true)])
        {
            Check(isBold, () => editor.MoveCaretTo(shown.IndexOf(letter)));
            Check(isBold, () => editor.Select(shown.IndexOf(letter), shown.IndexOf(letter) + 1));
        }
        editor.MoveCaretTo(shown.IndexOf('d'));
        Step();
        Check(true, () => editor.HandleCompositionChanged(new("k", [], 1)));
        Check(true, () => editor.HandleCompositionChanged(new("ka", [], 2)));
        Check(true, () => editor.HandleTextInput("x"));
        Check(false, () => editor.ToggleStyle<BoldModifier>());
        Check(false, () => editor.MoveCaretTo(shown.IndexOf('b')));
        Check(true, () => editor.Undo());
        Check(false, () => editor.Text = "plain");

        // The question is asked from within the event handler, the moment at which outdated state
        // would be seen.
        void Note(string name) => heard.Add((name, editor.IsStyleActive<BoldModifier>()));

        void Check(bool isBold, Action act)
        {
            heard.Clear();
            act();
            Step(2);
            // Needed because a check of all entries passes on an empty list, and an action that
            // raises no event would go unnoticed.
            Assert.NotEmpty(heard);
            Assert.All(heard, one => Assert.Equal((one.Event, isBold), one));
        }
    }

    /// <summary>
    /// A bar stands wherever text typed next would belong to an item: at its start, at its end and
    /// in an empty one. The bar before "\n" is the end of an item, and the lines "one" and "end"
    /// have none.
    /// </summary>
    [Theory]
    [InlineData("one\n- two\n- \n  - three\nend", "one\n|t|w|o|\n|\n|t|h|r|e|e|\nend")]
    [InlineData("- ", "|")]
    [InlineData("1. <b>a</b>", "|a|")]
    public void TheCaretIsInAnItemWhereWhatIsTypedNextIs(string markup, string expected)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = markup;
        Assert.Equal(expected, MarkActive<ListModifier>(editor));
    }

    [Theory]
    [InlineData("one\n\\begin{tabular}{ll}a&\\\\&bc\\end{tabular}\ntwo", "one\n|a|¶|¶|¶|b|c|¶two")]
    [InlineData("\\begin{tabular}{l}\\end{tabular}", "|")]
    public void TheCaretIsInATableWhereWhatIsTypedNextIs(string markup, string expected)
    {
        var editor = AddRich();
        editor.Text = markup;
        Step();
        Assert.Equal(expected, MarkActive<TableModifier>(editor));
        // The expectation also gives the range: the characters before the first bar, then one
        // fewer than there are bars. In the first case there are seven bars, so the table covers 4
        // to 10, which is "a", three cell or row ends, and "bc".
        var (start, length) = (expected.IndexOf('|'), expected.Count('|') - 1);
        // An empty table has a single bar and length zero, and an empty range does not count as
        // fully styled.
        Assert.Equal(length > 0, editor.IsRangeFullyStyled(new TableModifier(), start, start + length));
        Assert.False(editor.IsRangeFullyStyled(new TableModifier(), 0, editor.CodepointCount));
    }

    /// <summary>A bar at each place where the caret has a style, as it is told at once and in the next frame.</summary>
    string MarkActive<T>(GlyphoraEditable editor) where T : BaseModifier
    {
        var marked = "";
        for (var place = 0; place <= editor.CodepointCount; place++)
        {
            // The answer is taken before any frame has passed, checked against the list of
            // modifiers at the caret, and compared with the answer after the frame.
            editor.MoveCaretTo(place);
            var isActive = editor.IsStyleActive<T>();
            Assert.Equal((place, isActive), (place, editor.ModifiersAtCaret.Any(static one => one is T)));
            Step();
            Assert.Equal((place, isActive), (place, editor.IsStyleActive<T>()));
            // At the last place there is nothing left to read, so Read gets an empty range and at
            // most a bar is added.
            marked += (isActive ? "|" : "") + editor.Read(place, Math.Min(place + 1, editor.CodepointCount));
        }
        return marked.Replace('\u2029', '¶');
    }

    /// <summary>
    /// Putting bold on splits its tags around the italics, and under the modes that show tags the
    /// selection then contains new ones. These tags have no style themselves and must not make the
    /// answer false, neither at once nor after the frames.
    /// </summary>
    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.RevealActiveRange)]
    [InlineData(MarkupVisibility.Raw)]
    public void AStyleIsOnForASelectionThatReachesIntoOtherStyles(MarkupVisibility visibility)
    {
        var editor = Open("ab<i>cd</i>");
        editor.MarkupVisibility = visibility;
        editor.SelectAll();
        Assert.True(editor.ToggleStyle<BoldModifier>() && editor.IsStyleActive<BoldModifier>());
        Step(2);
        Assert.True(editor.IsStyleActive<BoldModifier>());
    }

    /// <summary>
    /// Where two ranges of the same style touch, the place between them belongs to neither.
    /// Switched on there, the "x" joins the first range, and the second stays separate.
    /// </summary>
    [Fact]
    public void BetweenTwoPiecesOfAStyleItIsOffUntilItIsSwitchedOn()
    {
        var editor = Open("<b>ab</b><b>cd</b>");
        editor.MoveCaretTo(2);
        Step();
        Assert.False(editor.IsStyleActive<BoldModifier>());
        Assert.True(editor.ToggleStyle<BoldModifier>());
        Type("x");
        Assert.Equal("<b>abx</b><b>cd</b>", editor.Text);
        // The selection takes in parts of both ranges. That they are two does not matter, since
        // each selected letter is bold.
        editor.Select(1, 4);
        Assert.True(editor.IsStyleActive<BoldModifier>());
    }

    /// <summary>
    /// The second selection begins with the space right behind the first. The two ranges are
    /// merged, so a letter typed at the seam is inside one pair of tags.
    /// </summary>
    [Fact]
    public void WordsThatAreStyledOneAfterTheOtherAreOnePhrase()
    {
        var editor = Open("Hello world!");
        foreach (var (start, end) in ((int, int)[])[(0, 5), (5, 11)])
        {
            editor.Select(start, end);
            Assert.True(editor.ToggleStyle<BoldModifier>());
        }
        editor.MoveCaretTo(5);
        Type("s");
        Assert.Equal("<b>Hellos world</b>!", editor.Text);
    }

    /// <summary>Knows a link and a heading of several parts before the tags for these parts.</summary>
    GlyphoraEditable OpenWithHeadings(string markup, MarkupVisibility visibility = MarkupVisibility.Hidden)
    {
        var editor = Open("", new TextFormattingBehavior { MarkupVisibility = visibility });
        var styles = editor.TextComponent!.Styles;
        // The index relies on the order in which the fixture adds its styles, so a change there
        // has to be repeated here.
        styles.RemoveAt(4);
        // Both insertions go to the front, so the link ends up before the heading and both before
        // the tags for single styles. Text is set last and is read with this order.
        styles.Insert(0, Style.Tag(new CompositeModifier(new SizeModifier { Size = UnitValue.Percent(150) }, new BoldModifier()), "h1"));
        styles.Insert(0, Style.Tag(new CompositeModifier(new LinkModifier(), new UnderlineModifier(), new ColorModifier()), "link"));
        styles.Add(Style.Tag(new SizeModifier(), "size"));
        editor.Text = markup;
        Step();
        return editor;
    }

    /// <param name="markup">What is edited.</param>
    /// <param name="start">The first character that is selected.</param>
    /// <param name="end">The end of the selection.</param>
    /// <param name="style">Its tag.</param>
    /// <param name="once">What is saved when it is toggled.</param>
    /// <param name="twice">And when it is toggled again; null for the same as at first.</param>
    [Theory]
    [InlineData("a <link=x>b c</link> d", 0, 7, "u", "<u>a <link=x>b c</link> d</u>")]
    [InlineData("a <link=x>b c</link> d", 2, 5, "u", "a <link=x>b c</link> d")]
    [InlineData("a <link=x>b c</link> d", 4, 7, "u", "a <link=x>b <u>c</u></link><u> d</u>")]
    [InlineData("a <link=x>b c</link> d", 0, 7, "color", "<color=red>a <link=x>b c</link> d</color>")]
    [InlineData("a <link=x>b c</link> d", 2, 5, "color", "a <link=x><color=red>b c</color></link> d")]
    [InlineData("a <link=x>b c</link> d", 4, 5, "color", "a <link=x>b <color=red>c</color></link> d")]
    [InlineData("a <link=x>b c</link> d", 4, 5, "link", "a <link=x>b </link>c d", "a <link=x>b </link><link=red>c</link> d")]
    [InlineData("<h1>a b</h1>\nc", 2, 3, "b", "<h1>a b</h1>\nc")]
    [InlineData("<h1>a b</h1>\nc", 0, 5, "b", "<b><h1>a b</h1>\nc</b>")]
    [InlineData("<h1>a <b>b</b></h1>", 2, 3, "b", "<h1>a b</h1>", "<h1>a b</h1>")]
    [InlineData("<h1>a b</h1>\nc", 0, 3, "size", "<h1><size=red>a b</size></h1>\nc")]
    [InlineData("<h1>a <u><link=x>b</link></u></h1>", 2, 3, "u", "<h1>a <link=x>b</link></h1>", "<h1>a <link=x>b</link></h1>")]
    [InlineData("<h1>a <link=x>b</link></h1>", 0, 3, "~~", "~~<h1>a <link=x>b</link></h1>~~")]
    public void WhatIsTakenOffALinkOrAHeadingLeavesItWhatItIs(string markup, int start, int end, string style, string once, string? twice = null)
    {
        // The heading consists of size and bold, the link of link, underline and colour. Toggling
        // a part that comes from such a tag changes nothing when the selection lies within it, as
        // the tag would have to be broken up. A separate tag inside goes: "<h1>a <b>b</b></h1>"
        // loses its b, and the second toggle does not put it back because the heading is bold
        // already. Toggling the link itself does end it.
        var editor = OpenWithHeadings(markup);
        // Commands that take a value get "red", so a style that is put on can be told from the "x"
        // that was there. This is why a link toggled twice comes back as "link=red".
        Func<bool> toggle = style switch
        {
            "u" => () => editor.ToggleStyle<UnderlineModifier>(),
            "b" => () => editor.ToggleStyle(new BoldModifier()),
            "~~" => () => editor.ToggleStyle<StrikethroughModifier>(),
            "color" => () => editor.ToggleStyle<ColorModifier>("red"),
            "size" => () => editor.ToggleStyle<SizeModifier>("red"),
            _ => () => editor.ToggleStyle<LinkModifier>("red"),
        };
        foreach (var expected in (string[])[once, twice ?? markup])
        {
            // Selected anew for each round, since the shown places stay the same while the tags
            // around them change.
            editor.Select(start, end);
            toggle();
            Assert.Equal(expected, editor.Text);
        }
        while (editor.CanUndo) editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    [Theory]
    [InlineData("<h1>ac</h1>", Key.B, "<h1>abc</h1>")]
    [InlineData("<link=x>ac</link>", Key.U, "<link=x>abc</link>")]
    [InlineData("<link=x>ac</link>", Key.B, "<link=x>a<b>b</b>c</link>")]
    [InlineData("<b>ac</b>", Key.B, "<b>a</b>b<b>c</b>")]
    public void WhatIsTypedIntoALinkOrAHeadingStaysInIt(string markup, Key key, string expected)
    {
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Hidden, MarkupVisibility.RevealActiveRange])
        {
            var editor = OpenWithHeadings(markup, visibility);
            // The place is looked up in what the editor counts, as the tags come before "ac" in
            // one of the modes.
            editor.MoveCaretTo(editor.Read(0, editor.CodepointCount).IndexOf("ac", StringComparison.Ordinal) + 1);
            Step(2);
            // Bold is part of the heading and underline part of the link, so switching them off
            // has no effect and the letter stays in the tag. Bold within a link is something of
            // its own and is written inside. A plain b tag is left, which splits it.
            host.Press(key, Primary);
            Type("b");
            Assert.Equal(expected, editor.Text);
        }
    }

    [Fact]
    public void BehindAllStylesThatWereClearedOneOfThemCanBeginAnew()
    {
        var editor = OpenWithHeadings("<h1>ac</h1>");
        editor.MoveCaretTo(1);
        Step();
        // Clearing also leaves the heading. Bold chosen after that must be written as a plain b
        // tag and must not bring the heading back, though that contains bold, too.
        host.Press(Key.Backslash, Primary);
        Assert.False(editor.IsStyleActive<BoldModifier>());
        host.Press(Key.B, Primary);
        Assert.True(editor.IsStyleActive<BoldModifier>());
        Type("b");
        Assert.Equal("<h1>a</h1><b>b</b><h1>c</h1>", editor.Text);
    }

    [Fact]
    public void NothingIsWantedWhenAllThatWasPutOnIsTakenOff()
    {
        var editor = Open("ac", new TextFormattingBehavior());
        editor.MoveCaretTo(1);
        Step();
        // Both styles are switched on and off again. No wish may remain, as an empty one would
        // still count as a choice for the next letter.
        foreach (var key in (Key[])[Key.B, Key.I, Key.B, Key.I]) host.Press(key, Primary);
        Assert.False(editor.HasPendingTypingStyles);
    }

    [Fact]
    public void WhereNothingElseIsBoldAHeadingIsTakenOffAsItWasPutOn()
    {
        var editor = OpenWithHeadings("a");
        // Copied to an array first, because the collection is changed while its matches are being
        // removed.
        foreach (var style in editor.TextComponent!.Styles.Where(style => style.Modifier is BoldModifier or UnderlineModifier).ToArray()) editor.TextComponent.Styles.Remove(style);
        editor.Select(0, 1);
        // With the b tag gone, the heading is the one style left that makes text bold, so the
        // command uses it and can take it off again. For underline the link would be left, but a
        // link is not put on for the sake of its line, so nothing happens.
        Assert.True(editor.ToggleStyle<BoldModifier>());
        Assert.Equal("<h1>a</h1>", editor.Text);
        Assert.False(editor.ToggleStyle<BoldModifier>());
        Assert.False(editor.ToggleStyle<UnderlineModifier>());
        Assert.Equal("a", editor.Text);
    }

    [Fact]
    public void AStyleOfSeveralPartsIsNotOnForTypingBecauseOneOfThemIs()
    {
        var (editor, heading) = (Add(), new CompositeModifier(new BoldModifier(), new UnderlineModifier()));
        editor.TextComponent!.Styles.Add(Style.Tag(heading, "h"));
        EventSystem.Current!.Select(editor.Node);
        Step();
        Assert.True(editor.ToggleStyle<BoldModifier>());
        // One part is switched on for typing, which must not make the whole combination appear to
        // be on. Switching that on adds it around the bold, and both tags are written.
        Assert.False(editor.IsStyleActive<CompositeModifier>());
        Assert.True(editor.ToggleStyle<CompositeModifier>());
        Type("a");
        Assert.Equal("<h><b>a</b></h>", editor.Text);
    }

    [Fact]
    public void AnArrowFirstLeavesTheStyleThatIsBeingTyped()
    {
        var editor = Open("z", new TextFormattingBehavior());
        Run(editor, MoveDocStart);
        host.Press(Key.B, Primary);
        Type("a");
        // The caret stands at the end of the bold "a" with "z" behind it. The arrow ends the style
        // and does not move the caret, so "b" comes before "z" and is plain.
        Run(editor, MoveRight);
        Type("b");
        Assert.Equal("<b>a</b>bz", editor.Text);
    }

    [Fact]
    public void TheStylesAtTheCaretAreToldAsTheyChange()
    {
        var (context, bold, heard) = (new CaretContextBehavior(), new StyleStateHandler { Style = new BoldModifier() }, new List<bool>());
        bold.Changed += heard.Add;
        context.Handlers.Add(bold);
        var editor = Open("ab<b>cde</b><color=red>fg</color><color=blue>h</color>", context);
        // Place 2 is the edge of the bold word, where the style is off. The handler is told this
        // once and not again for each move that changes nothing.
        Run(editor, MoveDocStart, MoveRight, MoveRight);
        Assert.Equal([false], heard);
        // Three moves lead into the word and to its far edge, which adds true and false. Switching
        // bold on there adds true, and the arrow that leaves it adds false.
        Run(editor, MoveRight, MoveRight, MoveRight);
        editor.ToggleStyle<BoldModifier>();
        Run(editor, Ignore, MoveRight);
        Assert.Equal([false, true, false, true, false], heard);

        Assert.Equal((true, "red"), (editor.TryGetStyleParameter<ColorModifier>(out var color), color));
        // The selection now covers red and blue text. Every letter has a colour, so the style is
        // on, but there is no single value to report.
        Run(editor, SelectDocEnd);
        Assert.True(editor.IsStyleActive<ColorModifier>() && !editor.TryGetStyleParameter<ColorModifier>(out _));
    }

    /// <summary>
    /// Between "c" and "d" the inner colour counts, and at its edge the outer one. A selection has
    /// a value if all of it shows the same colour: 2 to 4 is blue throughout, while 1 to 4 mixes
    /// red and blue and gives none.
    /// </summary>
    [Theory]
    [InlineData(3, 3, "blue")]
    [InlineData(2, 2, "red")]
    [InlineData(2, 4, "blue")]
    [InlineData(1, 4, null)]
    public void OfNestedColoursTheOneThatIsSeenCounts(int start, int end, string? expected)
    {
        var editor = Open("<color=red>ab<color=blue>cd</color>ef</color>");
        editor.Select(start, end);
        Step();
        Assert.Equal((expected is not null, expected), (editor.TryGetStyleParameter<ColorModifier>(out var color), color));
    }

    [Fact]
    public void TheStylesOfALongTextAreKnownAlsoWhereItIsNotInView()
    {
        // Six letters come before the red part, and 30,000 lines of seven characters make it
        // 210,000 long, so the italic word begins at 210,006. A selection from 0 includes plain
        // letters and is therefore not red.
        var editor = Open($"plain <color=red>{string.Concat(Enumerable.Repeat("a wave\n", 30_000))}</color><i>end</i>");
        Assert.Equal((false, true), StylesOf(20, 20_000));
        Assert.Equal((false, false), StylesOf(0, 210_000));
        Assert.Equal((true, false), StylesOf(210_007, 210_009));
        editor.ScrollTo(0, 0);
        Step(3);
        // Makes sure that the caret really is outside the rendered part. Otherwise the next check
        // would not show that styles are known without rendering.
        Assert.False(editor.TextComponent!.ContainsRenderedCodepoint(editor.CaretPosition));
        Assert.True(editor.IsStyleActive<ItalicModifier>());

        (bool IsItalic, bool IsRed) StylesOf(int start, int end)
        {
            editor.Select(start, end);
            Step(3);
            return (editor.IsStyleActive<ItalicModifier>(), editor.TryGetStyleParameter<ColorModifier>(out var color) && color == "red");
        }
    }

    [Fact]
    public void MarkupIsRevealedWhereTheCaretIsAndCanBeEditedThere()
    {
        var editor = Open("ab<b>cd</b>ef <i>g</i>.");
        editor.MarkupVisibility = MarkupVisibility.RevealActiveRange;
        Run(editor, MoveDocStart);
        Assert.Equal("abcdef g.", Drawn(editor));
        // The caret is at the edge of the bold range after the deletion, and touching a range is
        // enough to reveal both its tags. The italic one further on stays concealed, though it
        // counts in the places.
        Run(editor, MoveRight, DeleteNext);
        Assert.Equal(("a|<b>cd</b>ef <i>g</i>.", "a<b>cd</b>ef g."), (Marked(editor), Drawn(editor)));

        // The arrow steps over the "<", so the deletion hits the name of the tag. As "<u>" no
        // longer matches "</b>", both are shown as text until undo restores the pair.
        Run(editor, MoveRight, DeleteNext);
        Type("u");
        Assert.Equal("a<u>cd</b>ef g.", editor.VisibleText);
        Run(editor, Undo, Undo);
        Assert.Equal("a<|b>cd</b>ef <i>g</i>.", Marked(editor));

        // With the tags counted, 4 to 6 is "cd". When they are hidden the selection must stay on
        // these letters, now at 1 to 3.
        editor.Select(4, 6);
        editor.MarkupVisibility = MarkupVisibility.Raw;
        Step();
        Assert.Equal(editor.Text, Drawn(editor));
        editor.MarkupVisibility = MarkupVisibility.Hidden;
        Assert.Equal("a[cd]ef g.", Marked(editor));
    }

    [Fact]
    public void MarkupIsRevealedAlsoBetweenTwoKeysOfOneFrame()
    {
        var editor = Open("mn <i>op</i> and more");
        editor.MarkupVisibility = MarkupVisibility.RevealActiveRange;
        Run(editor, MoveDocStart);
        editor.Execute(MoveWordRight);
        // No frame has passed since the first move. The second one has to go through the text with
        // its tags, so it stops inside "<i>" and not behind the whole word.
        editor.Execute(MoveWordRight);
        Step();
        Assert.Equal(("mn <|i>op</i> and more", editor.Text), (Marked(editor), Drawn(editor)));

        editor.Text = "mn <i>op</i>";
        Run(editor, MoveDocStart);
        editor.SelectAll();
        editor.InsertText("x");
        Assert.Equal("x", editor.Text);
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.RevealActiveRange)]
    public void TheMouseSelectsAStyledWordThoughItsTagsComeOut(MarkupVisibility visibility)
    {
        var editor = Open("the <color=#2E7D76>whole sunrise</color> and more");
        editor.MarkupVisibility = visibility;
        Run(editor, MoveDocEnd);
        // Both points are measured before the drag, while the tags are concealed; 5 and 9 enclose
        // "hole" in the drawn text. During the drag the tags may come out and push the letters
        // aside, and the selection must still be the word that was aimed at.
        var (from, to) = (SelectionHost.Before(editor.Selectable, 5), SelectionHost.Before(editor.Selectable, 9));
        host.Drag(from, to);
        host.Wait(1);
        Assert.Equal("hole", editor.SelectedText);
        // The "#" of the colour is found in the drawn text if and only if the tag was revealed.
        Assert.Equal(visibility is MarkupVisibility.RevealActiveRange, Drawn(editor).Contains('#'));

        // Leaving the word conceals its tags again, so the next point is measured in the same
        // layout as before. The first click may bring them out, and the second must still complete
        // a double click on "sunrise".
        Run(editor, MoveDocEnd);
        var word = SelectionHost.Before(editor.Selectable, 12);
        host.Click(word);
        host.Click(word);
        host.Wait(1);
        Assert.Equal("sunrise", editor.SelectedText);
    }

    /// <summary>The caret stands before a formula, or behind it.</summary>
    [Theory]
    [InlineData("a\n$$x$$\nb")]
    [InlineData("a $$x$$ b")]
    [InlineData("$$x$$")]
    [InlineData("\\[x\\] b")]
    [InlineData("a $x$ b")]
    [InlineData("a <math>x</math> b")]
    public void AFormulaIsRevealedWithBothItsDelimiters(string markup)
    {
        var editor = Open();
        foreach (var delimiters in Enum.GetValues<MathDelimiters>())
            editor.TextComponent!.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = delimiters }, new EmptyModifier()));
        (editor.Text, editor.MarkupVisibility) = (markup + "\n\nend", MarkupVisibility.RevealActiveRange);
        Step(2);
        Assert.Equal(0, Drawn(editor).Count(static letter => letter is '$' or '[' or '<'));
        // The two places are the start of the opening delimiter and the end of the closing one.
        // Offsets in the markup serve as places here, because in this mode delimiters count even
        // while they are concealed.
        foreach (var place in (int[])[markup.IndexOfAny(['$', '\\', '<']), markup.LastIndexOfAny(['$', ']', '>']) + 1])
        {
            editor.MoveCaretTo(place);
            Step(2);
            Assert.Equal(markup + "\n\nend", Drawn(editor));
        }
    }

    [Fact]
    public void MarkupIsRevealedAlsoFarDownInALongText()
    {
        var editor = Open(string.Concat(Enumerable.Repeat("a <b>wave</b>\n", 30_000)) + "the <i>last</i> one");
        editor.MarkupVisibility = MarkupVisibility.RevealActiveRange;
        Step(4);
        Assert.EndsWith("a wave\nthe last one", Drawn(editor));
        // The caret comes from the end of the text to the edge of "last". The 30,000 lines above
        // have tags as well, and the line just before must keep its own concealed.
        Run(editor, MoveWordLeft, MoveLeft, MoveLeft);
        Assert.EndsWith("a wave\nthe <i>last</i> one", Drawn(editor));
    }

    [Fact]
    public void TheMostSpecificChromeStylesTheTagsAndFollowsChanges()
    {
        var formatting = new TextFormattingBehavior { MarkupVisibility = MarkupVisibility.Raw };
        // This selector names one rule, the other takes any markup. Although it is added later, it
        // wins for the b tags, while the i tags fall back to gray.
        var ofBold = new ChromeRule { Selector = new ByRule { Identity = "TAG:b" }, Style = new ColorModifier(), Parameter = "red" };
        formatting.MarkupChrome.Add(new() { Selector = new AnyMarkup(), Style = new ColorModifier(), Parameter = "gray" });
        formatting.MarkupChrome.Add(ofBold);
        var editor = Open("<b>a</b><i>b</i>", formatting);
        Assert.Equal("red red gray gray", Colors());
        // Changing the selector of a rule in use must recolour both pairs of tags: the b tags fall
        // back to gray and the i tags become red.
        ofBold.Selector = new ByModifier { Modifier = new ItalicModifier() };
        Assert.Equal("gray gray red red", Colors());

        // Taking the behavior away must undo all it did: the colours go, the tags are concealed
        // again, and the style of the rule no longer has an owner, so it can be used elsewhere.
        editor.Behaviors.Clear();
        Assert.Equal(("", "ab", null), (Colors(), Drawn(editor), ofBold.Style!.Owner));

        string Colors()
        {
            Step();
            var spans = new List<(TextRange Range, BaseModifier? Modifier, string? Parameter)>();
            editor.TextComponent!.AttributeParser!.CollectSpansForInspection(spans);
            // There is one entry for each tag, opening and closing, in the order of the text.
            return string.Join(' ', spans.Where(span => span.Modifier is ColorModifier).OrderBy(span => span.Range.start).Select(span => span.Parameter));
        }
    }

    [Fact]
    public void WithOtherStylesTheMarkupIsReadAgain()
    {
        var editor = Open("<q>a</q><b>bc</b>");
        Run(editor, DeletePrev);
        // The tag "q" was unknown and stood as text; now it has a style, while the b tag loses its
        // own. The same markup is therefore shown the other way round, and Text must not change.
        editor.TextComponent!.Styles.Add(Style.Tag(new ItalicModifier(), "q"));
        editor.TextComponent.Styles.RemoveAt(0);
        Step();
        Assert.Equal(("<q>a</q><b>b</b>", "a<b>b</b>"), (editor.Text, Drawn(editor)));
        // The "c" was deleted under the former styles. Undo does not bring it back after the
        // change, and text and drawing stay as they are.
        Run(editor, Undo);
        Assert.Equal(("<q>a</q><b>b</b>", "a<b>b</b>"), (editor.Text, Drawn(editor)));
    }

    [Fact]
    public void TheMapOfConcealedMarkupLeadsBothWays()
    {
        var map = new MarkupViewMap();
        // Each region gives start, length and what is shown in its place. Of 14 source characters
        // seven are concealed and one "*" is shown, so the rendered text has eight.
        map.Rebuild(14, [new(2, 2, null), new(6, 3, null), new(11, 2, "*")]);
        // A place inside a region leads to where the region is drawn: 3 to 2, 7 to 4 and 12 to 6.
        // Behind regions their lengths are taken off: 10 less 5 gives 5, and 14 less 7 plus the
        // one for the "*" gives 8.
        Assert.Equal([2, 4, 5, 6, 8], ((int[])[3, 7, 10, 12, 14]).Select(map.SourceToRendered));
        // Rendered place 2 stands for both ends of the first region, source 2 and 4; the stick
        // decides which. The third region shows a character, so its two ends have rendered places
        // of their own, 6 and 7.
        Assert.Equal((2, 4), (map.RenderedToSource(2), map.RenderedToSource(2, MarkupViewStick.After)));
        Assert.Equal((11, 13), (map.RenderedToSource(6, MarkupViewStick.After), map.RenderedToSource(7)));

        // Two characters are removed at 1, which cuts into the first region and drops it; the
        // others move to 4 and 9. One character is then inserted at 5, inside the region at 4,
        // which grows to four and pushes the last one to 10.
        map.ApplyEditShape(new(1, 2, 0));
        map.ApplyEditShape(new(5, 0, 1));
        Assert.Equal([(4, 4), (10, 2)], map.Regions.Select(region => (region.start, region.length)));
    }

    [Theory]
    [InlineData(MarkupVisibility.Raw)]
    [InlineData(MarkupVisibility.RevealActiveRange)]
    public void BackspaceTakesBackTheLetterThatWasJustTypedInBold(MarkupVisibility visibility)
    {
        var editor = Open("a ");
        editor.MarkupVisibility = visibility;
        Step();
        editor.ToggleStyle<BoldModifier>();
        Type("seaq");
        // The caret stands before a closing tag that is in the text. Backspace must take the "q"
        // and leave the tags alone, and the letters after it have to be bold still. The backslash
        // behind it is saved as a single one.
        Run(editor, EditAction.DeletePrev);
        Type("\\s");
        editor.ToggleStyle<BoldModifier>();
        Type(" x");
        Assert.Equal(("a <b>sea\\s</b> x", "a sea\\s x"), (editor.Text, editor.VisibleText));
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.Raw)]
    [InlineData(MarkupVisibility.RevealActiveRange)]
    public void WhatIsTypedStruckOutAndBoldStaysSoBehindSpacesAndSlips(MarkupVisibility visibility)
    {
        var editor = Open("un");
        editor.MarkupVisibility = visibility;
        Step();
        editor.ToggleStyle<BoldModifier>();
        editor.ToggleStyle<StrikethroughModifier>();
        // Strikethrough markers cannot close behind a space, so the space is saved outside of them
        // but inside the bold. The chosen style must outlast this: after two deletions "t by" is
        // struck out with the rest, including the space that is now in the middle.
        Type("sea ");
        Assert.Equal("un<b>~~sea~~ </b>", editor.Text);
        Run(editor, EditAction.DeletePrev, EditAction.DeletePrev);
        Type("t by");
        editor.ToggleStyle<StrikethroughModifier>();
        Type(" day");
        Assert.Equal("un<b>~~set by~~ day</b>", editor.Text);
    }

    /// <summary>
    /// The places count the tags: in "&lt;b&gt;sea&lt;/b&gt; a" place 3 is right behind the opening
    /// tag and 6 right before the closing one. A space typed there has to stay inside the bold and
    /// begin the italics, and must not slip out past the tag.
    /// </summary>
    [Theory]
    [InlineData("<b>sea</b> a", 6, "<b>sea<i> x</i></b> a")]
    [InlineData("<b>sea</b> a", 3, "<b><i> x</i>sea</b> a")]
    [InlineData("<b>~~sea~~</b> a", 8, "<b>~~sea<i> x</i>~~</b> a")]
    public void ASpaceThatIsTypedInTagsThatAreShownKeepsTheirStyles(string markup, int caret, string expected)
    {
        foreach (var visibility in (MarkupVisibility[])[MarkupVisibility.Raw, MarkupVisibility.RevealActiveRange])
        {
            var editor = Open(markup);
            editor.MarkupVisibility = visibility;
            Step();
            editor.MoveCaretTo(caret);
            editor.ToggleStyle<ItalicModifier>();
            Type(" x");
            Assert.Equal(expected, editor.Text);
        }
    }
}
