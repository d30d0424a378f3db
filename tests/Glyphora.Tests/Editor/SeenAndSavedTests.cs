/*
 * Checks that the markup an editor field hands out as Text shows, when read again, the same words
 * and mostly the same styles as the field itself. A test usually gives editor a markup, selects
 * and edits, then assigns editor.Text to reader, a second field with the same styles, and compares
 * the two. Where a plain text component stands in for the reader, AddLabel builds it and
 * AssertLabelShows compares it. Two tests play seeded random sessions, the others hold fixed rows
 * with the exact markup expected. The helpers Edit and AssertSavedAsSeen work on the shared
 * fields, so a test has to assign those first.
 */
using System.Text;
using System.Text.RegularExpressions;
using static Halvane.EditAction;

namespace Halvane.Tests.Editor;

/// <summary>What is seen in a field is what is saved, whatever was done to it. With EDITOR_STEPS=100000 it tries that often.</summary>
public sealed class SeenAndSavedTests : EditorFixture
{
    /// <summary>
    /// Random deeds in one session. PlaySession rounds up to whole sessions: 4000 steps give 134 of
    /// them, since 133 * 30 = 3990 is still below 4000.
    /// </summary>
    const int SessionLength = 30;

    /// <summary>
    /// Typed whole, one piece per input. Lone openers and closers are in it so that sessions pass
    /// through text with unpaired markup, and the emoji and the combining accent make codepoints,
    /// string indices and seen letters differ.
    /// </summary>
    static readonly string[] Pieces =
        ["a", "b", " ", "sea ", "😀", "e\u0301", "\n", "!", "<", ">", "/", "*", "~", "~~", "\\", "<b>", "</b>", "<i>", "</i>", "<u>x</u>", "<color=red>", "</color>", "<br>", "2*3",
            "a<b>c"];

    /// <summary>
    /// Beginnings of a session: nothing, crossing-free nesting, nested colours with an escaped
    /// bracket, markers with and without a partner, a tag left open and a pair with nothing in it.
    /// </summary>
    static readonly string[] Starts =
        ["", "a<b>bc</b>d", "The <b>old <i>net</i></b> holds \\<3 <color=red>😀 <color=blue>fi</color>sh</color>\nand ~~more~~.", "*a* 2*3 ~~ x", "<b>a", "a<b></b>c"];

    /// <summary>
    /// Shown is what VisibleText must contain after the paste. Plain text keeps its tags and stars
    /// as letters, while HTML and Markdown lose theirs and keep the escaped ones: in the last row
    /// the backslashed star is seen, the "**" is not.
    /// </summary>
    static readonly (ClipboardFormat Format, string Payload, string Shown)[] FromElsewhere =
    [
        (ClipboardFormat.PlainText, "2 * 3 <b>x</b> * ~~y~~", "2 * 3 <b>x</b> * ~~y~~"),
        (ClipboardFormat.PlainText, "</b>*", "</b>*"),
        (ClipboardFormat.Html, "<p class=MsoNormal><b>Dear</b> Ferryman,<o:p></o:p></p>", "Dear Ferryman,"),
        (ClipboardFormat.Html, "<i>1 &lt; 2 </i><s>*a</s>", "1 < 2 *a"),
        (ClipboardFormat.Markdown, "**a\\*** ~~b~~", "a* b"),
    ];

    /// <summary>
    /// The log of the running session, emptied when the next one begins. Its lines become the
    /// message of the exception when a check fails, so the deeds that led there can be read in
    /// order.
    /// </summary>
    readonly List<string> deeds = [];
    /// <summary>
    /// Both are null until a test assigns them. The reader needs the same styles as the editor, or
    /// it would read the same markup differently and the comparison would say nothing about saving.
    /// xUnit makes a new instance for each test case, so nothing carries over.
    /// </summary>
    GlyphoraEditable editor = null!, reader = null!;

    [Fact]
    public void TheTextReadBackIsTheTextOnTheScreenWithTheSameStyles()
    {
        (editor, reader) = (AddMixed(), AddMixed());
        Step();
        // Counts deeds, not sessions. Any value from 1 to 30 plays a single session.
        var steps = int.Parse(Environment.GetEnvironmentVariable("EDITOR_STEPS") ?? "4000");
        // The seed of the first session; the later ones count up from it. The seed is written at
        // the head of the log, so a failing session can be started by its number.
        var first = int.Parse(Environment.GetEnvironmentVariable("EDITOR_SEED") ?? "1");
        for (var session = 0; session * SessionLength < steps; session++) PlaySession(new(first + session), first + session);
    }

    /// <summary>A backslash does something only where there would be markup without it.</summary>
    [Theory]
    [InlineData(@"\\srv\_x C:\[a] ¯\_(o)_/¯ \d+\.\d \\")]
    [InlineData(@"I \<3 C:\<name>\(x86)\*.txt \-1 3\. \~ \@ \")]
    [InlineData(@"\<b>x\</b> \<i> <b>y</b>", "<b>x</b> <i> y")]
    [InlineData(@"\~~x\~~ \~~y~~ ~~z~~", "~~x~~ ~~y~~ z")]
    [InlineData(@"\*x\* 2*3 *y*", "*x* 2*3 y", true)]
    [InlineData(@"2*3 \*i\* 2", "2*3 *i* 2", true)]
    [InlineData(@"\- x", "- x", true)]
    [InlineData(@"1\. x", "1. x", true)]
    [InlineData(@"\[a](b) [c](d)", "[a](b) c", true)]
    [InlineData(@"\\a\b [x\y](z) `\*` \", @"\\a\b x\y \* \", true)]
    public void ATypedBackslashIsSeenUnlessItKeepsMarkupFromBeingSome(string typed, string? shown = null, bool isRich = false)
    {
        // Rows marked rich hold markup that the two smaller kinds of field would leave as letters,
        // so they run with AddAll. The other rows must give the same result in the three kinds.
        foreach (var create in isRich ? [AddAll] : (Func<GlyphoraEditable>[])[() => Add(), AddMixed, AddAll])
        {
            // The label takes its styles from a second new field, because AddLabel empties the
            // styles of the field it is given. Passing the typed one would leave it without any.
            var (field, label) = (create(), AddLabel(create()));
            // Runes rather than chars, so that a surrogate pair arrives as one input.
            foreach (var letter in typed.EnumerateRunes())
            {
                field.HandleTextInput(letter.ToString());
                // Compared after each letter, not just at the end: the half-typed states, such as
                // a tag without its bracket, have to be saved as they are seen, too.
                AssertLabelShows(field, label);
                // So it does in a tag of the program.
                label.Text = $"<b>{field.Text}</b>";
                Step();
                Assert.Equal(Drawn(field), label.CleanText.ToString());
            }
            // A row without its own shown text expects that the typed one is seen letter for
            // letter, backslashes included.
            Assert.Equal(shown ?? typed, field.VisibleText);
            field.SelectAll();
            // Pasting the same string over everything has to show it unchanged, even where typing
            // took a backslash for an escape and hid it.
            Paste(field, typed);
            Assert.Equal(typed, field.VisibleText);
            AssertLabelShows(field, label);
        }
    }

    /// <summary>
    /// Weighted towards backslashes: a single one is listed twice and a double one once, so escapes
    /// often meet brackets, list markers and addresses.
    /// </summary>
    static readonly string[] OddPieces =
    [
        "\\", "\\", "\\\\", "<b>", "</b>", "<i>x</i>", "<", ">", "*", "~~", "[", "(", ")", "- ", "1. ", "\n", " ", "a", "sea ", "😀", ".", "@", "https://x.org", "www.a", "_", "3",
    ];

    /// <summary>
    /// Types, pastes, styles, deletes and undoes at random in one field. After each deed its Text
    /// goes to a label with the same styles, and both must show the same.
    /// </summary>
    [Fact]
    public void AnyTextWithTheSameStylesShowsWhatAFieldHandsOut()
    {
        // A quarter of the steps, as each is costlier to repeat over several kinds of field. The
        // session count is rounded down here: 4000 gives 1000 steps and 33 sessions, and a value
        // below 120 gives none.
        var steps = int.Parse(Environment.GetEnvironmentVariable("EDITOR_STEPS") ?? "4000") / 4;
        var first = int.Parse(Environment.GetEnvironmentVariable("EDITOR_SEED") ?? "1");
        (GlyphoraEditable Field, Glyphora Label)[] pairs =
            [.. ((Func<GlyphoraEditable>[])[() => Add(), AddMixed, AddAll]).Select(create => (create(), AddLabel(create())))];
        // The pairs are made once and used again by later sessions, so the field is emptied at the
        // start of each.
        for (var session = first; session < first + steps / SessionLength; session++)
        {
            // The seed alone picks the kind of field, by its remainder: seed 1 takes the second
            // pair, seed 3 the first. Played again by its number, a session therefore gets the
            // same kind.
            var (random, (field, label)) = (new Random(session), pairs[session % pairs.Length]);
            (editor, field.Text) = (field, "");
            deeds.Clear();
            deeds.Add($"seed {session}");
            for (var i = 0; i < SessionLength; i++)
            {
                // One to three pieces joined, as the upper bound of Next is left out.
                var piece = string.Concat(random.GetItems(OddPieces, random.Next(1, 4)));
                // Drawn for each deed, used or not, so the sequence of random numbers depends on
                // the seed and the text's length. The added one lets a position behind the last
                // character be drawn, and start may lie behind end.
                var (start, end) = (random.Next(field.CodepointCount + 1), random.Next(field.CodepointCount + 1));
                // Five of the nine numbers have a deed of their own; the remaining four all type,
                // so text grows faster than it is deleted.
                switch (random.Next(9))
                {
                    case 0: Do($"select {start} {end}", () => field.Select(start, end)); break;
                    // SetStyle gets the ends in order here, whereas the selection above takes them
                    // as drawn and may run backwards.
                    case 1: Do($"bold {start} {end}", () => field.SetStyle<BoldModifier>(Math.Min(start, end), Math.Max(start, end), on: true)); break;
                    case 2: Do("paste " + piece, () => Paste(field, piece)); break;
                    case 3: Do("undo", field.Undo); break;
                    case 4: Do("delete", field.DeletePrevious); break;
                    default:
                        Do("type " + piece, () => { foreach (var letter in piece.EnumerateRunes()) field.HandleTextInput(letter.ToString()); });
                        break;
                }
                // Logged before the check, so the state that fails it is the last line of the
                // message. Line ends are written as two letters to keep one state on one line.
                deeds.Add($"    {Marked(field)}    {field.Text}".Replace("\n", "\\n"));
                try { AssertLabelShows(field, label); }
                catch (Exception error) { throw new InvalidOperationException(string.Join("\n", deeds), error); }
            }
        }
    }

    /// <summary>A text with the styles of a field, as the bubble of a message that was written there.</summary>
    Glyphora AddLabel(GlyphoraEditable field)
    {
        // Takes the styles over instead of sharing them: they are copied to an array, then cleared
        // from the field, then given to the label. The copy has to come first, or nothing would be
        // left to hand on. The field is of no use for typing afterwards.
        var (label, styles) = (host.Texts.Add("", 600, 200), field.TextComponent!.Styles.ToArray());
        field.TextComponent.Styles.Clear();
        label.Styles.ReplaceAll(styles);
        return label;
    }

    /// <summary>
    /// Overwrites the label's text, then runs a step before reading what both show, so the
    /// comparison is made on the result of that step.
    /// </summary>
    void AssertLabelShows(GlyphoraEditable field, Glyphora label)
    {
        label.Text = field.Text;
        Step();
        Assert.Equal(Shown(field.TextComponent!), Shown(label));
    }

    /// <summary>
    /// Each row puts a style over a whole text that holds characters of the style's own markup. The
    /// star in 2*3 gets a backslash because it would close the italics early, "~~" before a space
    /// needs none, and spaces at the edges stay outside the markers.
    /// </summary>
    [Theory]
    [InlineData("2*3", 'i', "*2\\*3*")]
    [InlineData("a<b>c", 'b', "<b>a\\<b>c</b>")]
    [InlineData("~~ x", 's', "~~~~ x~~")]
    [InlineData(" x ", 's', " ~~x~~ ")]
    public void AStyleOverLooseMarkersIsSavedWithThem(string typed, char style, string expected)
    {
        editor = AddMixed();
        Step();
        editor.InsertText(typed);
        editor.SelectAll();
        // Hands in a new modifier, not the one in the field's styles, and the markup of the
        // field's matching style is still what gets written.
        editor.ToggleStyle(style switch { 'i' => new ItalicModifier(), 'b' => new BoldModifier(), _ => new StrikethroughModifier() });
        Assert.Equal((expected, typed), (editor.Text, editor.VisibleText));
    }

    /// <summary>The star of "3*5" has no partner in another item or cell: so a style that begins within a word gets one in its own.</summary>
    [Theory]
    [InlineData("- Pack\n- my\n- books", 2, 14, "- Pa~~ck~~\n- ~~my\n- books~~")]
    [InlineData("- Pack\n- my\n- books", 0, 10, "- ~~Pack\n- my~~\n- ~~bo~~oks")]
    [InlineData("- Pack\n- my\n- books", 0, 14, "- ~~Pack\n- my\n- books~~")]
    [InlineData(@"\begin{tabular}{ll}Rope&Wood\end{tabular}", 2, 7, @"\begin{tabular}{ll}Ro~~pe~~&~~Wo~~od\end{tabular}")]
    public void AStyleFromWithinAWordHasMarkersInEachPartThatIsRead(string markup, int start, int end, string expected)
    {
        (editor, reader) = (AddAll(), AddAll());
        editor.Text = markup;
        // The gap between two cells counts as one position. In Rope and Wood, 2 to 7 covers "pe",
        // the gap at 4 and "Wo", so markers are expected in both cells and none across the gap.
        editor.SetStyle<StrikethroughModifier>(start, end, on: true);
        Assert.Equal(expected, editor.Text);
        AssertSavedAsSeen();
        editor.Text = "";
        // The two stars stand on different lines and must not pair into italics. The dash and
        // space typed first have turned into a list marker, so they are missing from the visible
        // text.
        foreach (var letter in "- Rope 3*5 m\nWood 2*4 m") editor.HandleTextInput(letter.ToString());
        Assert.Equal("Rope 3*5 m\nWood 2*4 m", editor.VisibleText);
    }

    [Fact]
    public void BoldAndItalicWordsThatCrossAreSavedAsTheyAreSeen()
    {
        (editor, reader) = (AddMixed(), AddMixed());
        // Both fields get the bold rule in front of the others, which moves the "*" rule that
        // AddMixed put at index 1 on to index 2. Given to one field alone, the same markup would
        // be read in two ways.
        foreach (var added in new[] { editor, reader }) added.TextComponent!.Styles.Insert(0, Style.FromSource(new MarkdownWrapRule { Marker = "**" }, new BoldModifier()));
        Step();
        // Each non-empty range within five characters: 5 + 4 + 3 + 2 + 1 = 15. With two texts,
        // bold and italic over each pair of ranges make 450 cases, covering nested, equal,
        // touching and crossing ones.
        TextRange[] ranges = [.. from start in Enumerable.Range(0, 5) from end in Enumerable.Range(start + 1, 5 - start) select TextRange.Between(start, end)];
        foreach (var content in (string[])["ab cd", "a-b c"])
            foreach (var bold in ranges)
                foreach (var italic in ranges)
                {
                    editor.Text = content;
                    editor.SetStyle<BoldModifier>(bold.start, bold.End, on: true);
                    editor.SetStyle<ItalicModifier>(italic.start, italic.End, on: true);
                    AssertSavedAsSeen();
                }
    }

    /// <summary>Behind the space, "~~" would end nothing.</summary>
    [Fact]
    public void TheLineThroughWordsHasNoGapWhereAColourEnds()
    {
        editor = Open("<color=red>one two </color>three");
        // Range 4 to 13 is "two three", and the colour ends behind the space at 7. Closing markers
        // there would follow a space, so the colour is parted in two instead and one pair of "~~"
        // spans both its second half and the last word.
        editor.SetStyle<StrikethroughModifier>(4, 13, on: true);
        Assert.Equal("<color=red>one </color>~~<color=red>two </color>three~~", editor.Text);
    }

    [Theory]
    [InlineData("[net](sea)!", "[n](sea)<b>[e*t](sea)</b>!")]
    [InlineData("<noparse>net</noparse>!", "<noparse>n</noparse><b><noparse>e*t</noparse></b>!")]
    [InlineData("`net`!", "`n`<b>`e*t`</b>!")]
    [InlineData("~~`n`~~`et`!", "~~`n`~~<b>`e*t`</b>!")]
    public void WhatIsInMarkupThatProtectsItIsSavedWithoutOtherMarkup(string markup, string expected)
    {
        // Adds three rules whose content is protected: a link, noparse and code. The fixed rows
        // expect that neither a tag nor a backslash is written inside such content.
        editor = AddMixed();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownLinkParseRule(), new LinkModifier()));
        editor.TextComponent.Styles.Add(new() { Source = new NoparseTagRule() });
        editor.TextComponent.Styles.Add(new() { Source = new CodeSpanRule() });
        editor.Text = markup;
        // With literal typing the star is meant as a letter. Put in at 2 it makes "ne*t", and bold
        // over 1 to 4 covers "e*t". The protecting markup is therefore parted behind "n", and the
        // bold tag goes around the second part.
        editor.TypingMarkup = TypingMarkupPolicy.Literal;
        editor.MoveCaretTo(2);
        editor.InsertText("*");
        editor.SetStyle<BoldModifier>(1, 4, on: true);
        Assert.Equal((expected, "ne*t!"), (editor.Text, editor.VisibleText));
    }

    [Theory]
    [InlineData("[link to the sea](x)"), InlineData("a `piece of code` here"), InlineData("a <noparse>piece of text</noparse>")]
    [InlineData("<link=x>link to the sea</link>"), InlineData("~~struck~~ out")]
    public void AThingThatIsPutIntoAStyleLooksAsItWillWhenTheTextIsOpenedAgain(string markup)
    {
        (editor, reader) = (AddThings(), AddThings());
        // A formula and an object tag, each standing for something that takes one place in the
        // line.
        foreach (var thing in (string[])["$x^2$", "<obj=picture/>"])
            for (var place = 0; place <= 16; place++)
            {
                editor.Text = markup;
                // Sixteen goes past the end of the marked part in each row, the longest reaching
                // position 15. Places behind a shorter text are moved back to its end.
                editor.MoveCaretTo(Math.Min(place, editor.CodepointCount));
                editor.InsertMarkupText(thing);
                reader.Text = editor.Text;
                // The thing and the place are on both sides just to be printed when the comparison
                // fails.
                Assert.Equal((thing, place, reader.VisibleText, Looks(reader)), (thing, place, editor.VisibleText, Looks(editor)));
                // One undo has to bring back the exact markup, so inserting the thing and whatever
                // it did to the styles around it form a single step.
                editor.Undo();
                Assert.Equal(markup, editor.Text);
            }

        // One letter per codepoint, and the first match wins: struck before underlined before
        // linked. The "u" marks code here, because AddThings gives code spans an underline.
        static string Looks(GlyphoraEditable one) => string.Concat(Enumerable.Range(0, one.CodepointCount).Select(i =>
            one.IsRangeFullyStyled(one.TextComponent!.GetModifier<StrikethroughModifier>(), i, i + 1) ? 's'
            : one.TextComponent!.GetStylesOfType<UnderlineModifier>().Any(style => one.IsRangeFullyStyled(style.Modifier, i, i + 1)) ? 'u'
            : one.TextComponent!.GetStylesOfType<LinkModifier>().Any(style => one.IsRangeFullyStyled(style.Modifier, i, i + 1)) ? 'l' : '-'));
    }

    [Fact]
    public void ANumberRightBehindAFormulaLeavesThatOne()
    {
        (editor, reader) = (AddThings(), AddThings());
        editor.Text = "$x^2$";
        // Assigning Text leaves the caret at the end, so the digits land right behind the closing
        // dollar.
        foreach (var digit in "50") editor.HandleTextInput(digit.ToString());
        // A formula is seen as one object replacement character. With a digit behind the dollar,
        // the saved form is expected to change its delimiters from dollars to backslashed
        // parentheses, so that the digits don't undo the formula.
        Assert.Equal((@"\(x^2\)50", "\uFFFC50"), (editor.Text, editor.VisibleText));
        AssertSavedAsSeen();
    }

    [Theory]
    [InlineData("a $x^2$ b", "[a ](u)$x^2$[ b](u)"), InlineData("$x^2$b", "$x^2$[b](u)"), InlineData("b$x^2$", "[b](u)$x^2$")]
    public void ALinkOverAThingIsTakenOffAsItWasPutOn(string markup, string expected)
    {
        editor = AddThings();
        editor.Text = markup;
        // Single throws unless the field has exactly one link style. Its modifier and rule are
        // both needed below, as the toggle has to know in which form to write the link.
        var link = editor.TextComponent!.Styles.Single(static style => style?.Source is MarkdownLinkParseRule)!;
        editor.SelectAll();
        // On, off and on again over an unchanged selection. The formula stays outside the link, so
        // the second toggle has to see the selection as fully linked although one place in it
        // isn't, or it would never take the link off.
        foreach (var wanted in (string[])[expected, markup, expected])
        {
            editor.ToggleStyle(link.Modifier, (ParseRule)link.Source!, "u");
            Assert.Equal(wanted, editor.Text);
        }
    }

    /// <summary>Knows formulas and pictures in a line, and code.</summary>
    GlyphoraEditable AddThings()
    {
        // Builds on AddRich. Code gets an underline merely to make it visible to the test's
        // comparison, and the formula an empty modifier.
        var added = AddRich();
        var styles = added.TextComponent!.Styles;
        styles.Add(Style.FromSource(new MathParseRule { Delimiters = MathDelimiters.LatexInline }, new EmptyModifier()));
        styles.Add(Style.Tag(new ObjModifier(), "obj"));
        styles.Add(Style.FromSource(new CodeSpanRule(), new UnderlineModifier()));
        styles.Add(new() { Source = new NoparseTagRule() });
        return added;
    }

    [Theory]
    [InlineData("$$x$$")]
    [InlineData("a$$x$$$$y$$b")]
    [InlineData("a\n$$x$$\nb")]
    [InlineData(@"a\begin{tabular}{l}b&c\end{tabular}d")]
    [InlineData("a\n\\begin{tabular}{l}b&c\\end{tabular}\nd")]
    [InlineData("\\begin{tabular}{l}b\\end{tabular}\n- d")]
    [InlineData("\\begin{tabular}{l}b\\end{tabular}\n")]
    [InlineData(@"a\begin{table}\caption{T}\begin{tabular}{l}\hline b\\c\end{tabular}\end{table}d")]
    [InlineData("<ruby>漢<rt>kan</rt>字<rt>ji</rt></ruby>!")]
    [InlineData("a[one](x)b")]
    public void WhateverIsDoneBesideOrInABlockAReadingOrALinkIsSavedAsItIsSeen(string markup)
    {
        (editor, reader) = (AddRich(), AddRich());
        editor.Text = markup;
        // Counted on the unedited markup, which is restored before each deed, so the places stay
        // valid for the whole loop.
        var count = editor.CodepointCount;
        foreach (var policy in Enum.GetValues<TypingMarkupPolicy>())
            for (var place = 0; place <= count; place++)
                foreach (var deed in (Action[])
                [
                    () => editor.HandleTextInput("x"), () => editor.HandleTextInput("\n"), editor.DeletePrevious, editor.DeleteNext,
                    () => editor.SetStyle<BoldModifier>(place, Math.Min(place + 1, count), on: true), () => editor.InsertMarkupText("[L](u)"),
                    () => editor.PasteFromItems([new(ClipboardFormat.Html, "<a href='q'>L</a>")]),
                ])
                {
                    (editor.TypingMarkup, editor.Text) = (policy, markup);
                    // The policy and the markup are set again just before, as the previous deed
                    // and its undo may have left another caret or state. At the last place the
                    // bold range is empty, since its end is held to the count.
                    editor.MoveCaretTo(place);
                    deed();
                    reader.Text = editor.Text;
                    // Compares what is seen, not the markup: the editor may write the same content
                    // in another form.
                    Assert.Equal(reader.VisibleText, editor.VisibleText);
                    // After one undo the editor must show what a reader makes of the first markup,
                    // so each deed, a typed line end or a pasted link alike, has to be one step.
                    editor.Undo();
                    reader.Text = markup;
                    Assert.Equal(reader.VisibleText, editor.VisibleText);
                }
    }

    /// <summary>
    /// Null cuts and pastes back, an empty text deletes, anything else is typed over the range. A
    /// table that follows text begins on a shown line end of its own: in the row with "de" behind
    /// the table, a is 0, that line end 1, b 2, the gap 3, c 4, the table's end 5 and d 6. So 4 to
    /// 7 empties a cell and takes the d, while the table stays.
    /// </summary>
    [Theory]
    [InlineData("- one\n- two\nx", 0, 4, null, "- one\n- two\nx")]
    [InlineData("1. a\n  - b\nc", 0, 4, null, "1. a\n  - b\nc")]
    [InlineData("- one\nx", 1, 3, null, "- one\nx")]
    [InlineData("<ruby=kan>漢</ruby>!", 0, 1, null, "<ruby=kan>漢</ruby>!")]
    [InlineData("a $$x$$", 0, 3, null, "a $$x$$")]
    [InlineData("a $$x$$", 3, 4, null, "a $$x$$")]
    [InlineData("a $$x$$", 0, 1, "", " $$x$$")]
    [InlineData("- one\n- two\nx", 0, 4, "y", "- ytwo\nx")]
    [InlineData("- one\n- two\nx", 1, 8, "", "- ox")]
    [InlineData(@"a\begin{tabular}{l}b&c\end{tabular}de", 4, 7, "", @"a\begin{tabular}{l}b&\end{tabular}e")]
    [InlineData(@"a\begin{tabular}{l}b&c\end{tabular}de", 0, 3, "", @"\begin{tabular}{l}&c\end{tabular}de")]
    [InlineData(@"a\begin{tabular}{lll}b&c&d\\e&f&g\end{tabular}", 0, 10, "", @"\begin{tabular}{lll}&f&g\end{tabular}")]
    [InlineData(@"a\begin{tabular}{lll}b&c&d\\e&f&g\end{tabular}", 0, 11, "x", @"x\begin{tabular}{lll}&&g\end{tabular}")]
    [InlineData(@"\begin{longtable}{l}\caption{T}\\b\end{longtable}", 0, 9, "", @"\begin{longtable}{l}T\\b\end{longtable}")]
    [InlineData(@"\begin{longtable}{l}\caption{T}\\b\end{longtable}", 10, 11, "", @"\begin{longtable}{l}\caption{T}\\b\end{longtable}")]
    [InlineData(@"\begin{tabular}{ll}\multicolumn{2}{c}{ab}\\c\end{tabular}", 2, 3, "", @"\begin{tabular}{ll}\multicolumn{2}{c}{ab}\\c\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}\multicolumn{2}{c}{ab}\\c\end{tabular}", 1, 3, "", @"\begin{tabular}{ll}\multicolumn{2}{c}{a}\\c\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}ab&c\\\hline d&<b>ef</b>\end{tabular}", 1, 8, "", @"\begin{tabular}{ll}a&\\\hline &<b>f</b>\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}ab&c\\\hline d&<b>ef</b>\end{tabular}", 1, 8, "xy", @"\begin{tabular}{ll}axy&\\\hline &<b>f</b>\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}ab&c\\\hline d&ef\end{tabular}", 0, 5, "", @"\begin{tabular}{ll}d&ef\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}ab&c\\\hline d&ef\end{tabular}", 4, 9, "", @"\begin{tabular}{ll}ab&c\end{tabular}")]
    public void WhatIsCutAndPastedDeletedOrTypedOverInListsTablesAndFormulasIsSavedAsItIsSeen(string markup, int start, int end, string? typed, string expected)
    {
        (editor, reader) = (AddRich(), AddRich());
        // The same markup is expected under each typing policy, so cutting, deleting and replacing
        // with these texts must not depend on it.
        foreach (var policy in Enum.GetValues<TypingMarkupPolicy>())
        {
            (editor.TypingMarkup, editor.Text) = (policy, markup);
            Edit(start, end, typed);
            reader.Text = editor.Text;
            Assert.Equal((expected, reader.VisibleText), (editor.Text, editor.VisibleText));
        }
    }

    /// <summary>
    /// Any selection from at or before first to at or behind last holds the whole thing. The loops
    /// try all of them, so the markup has to survive with and without neighbouring text.
    /// </summary>
    [Theory]
    [InlineData("\\begin{tabular}{ll}a&<b>b</b>\\\\c&d\\end{tabular}\n", 0, 7)]
    [InlineData("x\n\\begin{tabular}{ll}a&b\\\\c&d\\\\\\end{tabular}\ny", 2, 9)]
    [InlineData(@"x\begin{table}\caption{T <i>n</i>}\begin{tabular}{l}\hline b\\c\end{tabular}\end{table}y", 2, 18)]
    [InlineData("x\n$$a^2$$\ny", 2, 3)]
    [InlineData("- a\n  - b\n    1. c\n- d\ne", 0, 7)]
    public void WhatConsistsOfSeveralPiecesIsCutAndPastedWhole(string markup, int first, int last)
    {
        (editor, reader) = (AddRich(), AddRich());
        editor.Text = markup;
        var count = editor.CodepointCount;
        for (var start = 0; start <= first; start++)
            for (var end = last; end <= count; end++)
            {
                editor.Text = markup;
                editor.Select(start, end);
                editor.Cut();
                // A brace left behind would be a remnant of the table's markup, whose content was
                // taken out whole.
                Assert.DoesNotContain("{", editor.Text);
                editor.Paste();
                Assert.Equal(markup, editor.Text);
                // Pasting again over what was just pasted must replace it and not nest or double
                // it.
                editor.Select(start, end);
                editor.Paste();
                Assert.Equal(markup, editor.Text);
            }
        // The clipboard still holds the last cut. A field made by Add gets it without any LaTeX
        // braces, so the copy must also carry a form for fields that don't read tables.
        reader = Add();
        reader.Paste();
        Assert.DoesNotContain("{", reader.Text);
    }

    /// <summary>
    /// Where the paste begins decides: inside an item, new lines become items and later numbers
    /// move up, so "2. b" turns into "4. b" after two new lines. Begun before the list, they stay
    /// plain. An empty line between pasted lines parts the items but the count goes on, and pasted
    /// numbers stay letters.
    /// </summary>
    [Theory]
    [InlineData("- one\n- two", 0, 3, "- x\n- y\n- two")]
    [InlineData("- one\n- two", 0, 0, "- x\n- yone\n- two")]
    [InlineData("- one\n- two", 1, 2, "- ox\n- ye\n- two")]
    [InlineData("a\n- ", 2, 2, "a\n- x\n- y")]
    [InlineData("a\n- b\nc", 0, 3, "x\ny\nc")]
    [InlineData("1. a\n  2) <b>b</b>\n  3) c", 3, 3, "1. a\n  2) <b>b</b>x\n  3) y\n  4) c")]
    [InlineData("1. a\n2. b", 1, 1, "1. a\n2. x\n3. \n4. b", "\nx\n")]
    [InlineData("1. a\n2. b", 1, 1, "1. ax\n\n2. y\n3. b", "x\n\ny")]
    [InlineData("- a", 1, 1, "- a1. x\n- 2. y", "1. x\n2. y")]
    public void LinesThatArePastedIntoAListAreItemsOfIt(string markup, int start, int end, string expected, string pasted = "x\ny")
    {
        (editor, reader) = (AddRich(), AddRich());
        editor.Text = markup;
        editor.Select(start, end);
        Paste(editor, pasted);
        reader.Text = editor.Text;
        Assert.Equal((expected, reader.VisibleText), (editor.Text, editor.VisibleText));
        editor.Undo();
        Assert.Equal(markup, editor.Text);
    }

    /// <summary>
    /// When the gap between two spans is deleted, their contents join in one span. Its fence must
    /// be longer than any run of backticks inside: "ab`c" needs two, "ab" just one.
    /// </summary>
    [Theory]
    [InlineData("`a` `b`", 1, 2, "", "`ab`")]
    [InlineData("`a` ``b`c``", 1, 2, "", "``ab`c``")]
    [InlineData("`abc` `def`", 1, 5, "*", "`a*ef`")]
    [InlineData("`abc`", 1, 2, "`", "``a`c``")]
    public void PiecesOfCodeThatMeetBecomeOneWhateverIsInThem(string markup, int start, int end, string typed, string expected)
    {
        editor = Add();
        editor.TextComponent!.Styles.Add(new() { Source = new CodeSpanRule() });
        foreach (var policy in Enum.GetValues<TypingMarkupPolicy>())
        {
            (editor.TypingMarkup, editor.Text) = (policy, markup);
            Edit(start, end, typed);
            // Trimming the backticks from the expected markup gives the visible text, which works
            // because no row has content that begins or ends with one.
            Assert.Equal((expected, expected.Trim('`')), (editor.Text, editor.VisibleText));
        }
    }

    /// <summary>
    /// The rows follow letters typed one at a time. In a table "%" and "&amp;" get a backslash, and
    /// an empty group comes before "[x]" or "*" at the start of a row, since LaTeX would read
    /// either behind a row end as belonging to it. Text typed over a selection joins the bold word
    /// if part of that word stays: 4 to 11 of "the old lighthouse" gives a bold x, but 4 to 18
    /// leaves no bold and a plain one.
    /// </summary>
    [Theory]
    [InlineData("`bc` ok", 0, 2, "make all", "`make all` ok")]
    [InlineData("~~cold~~ x", 0, 4, "not this", "~~not this~~ x")]
    [InlineData("\\begin{tabular}{ll}a&b\\end{tabular}\nx", 3, 3, "c 5 %d", "\\begin{tabular}{ll}a&bc 5 \\%d\\end{tabular}\nx")]
    [InlineData("\\begin{tabular}{ll}a&b\\end{tabular}\nx", 1, 1, " & co", "\\begin{tabular}{ll}a \\& co&b\\end{tabular}\nx")]
    [InlineData("\\begin{tabular}{ll}a&b\\\\\\hline\\end{tabular}\nx", 3, 3, "c", "\\begin{tabular}{ll}a&bc\\\\\\hline\\end{tabular}\nx")]
    [InlineData("<color=red>red</color><color=blue>blue</color>", 1, 5, "xy", "<color=red>r</color><color=blue>xyue</color>")]
    [InlineData("<color=red>red</color><color=blue>blue</color>", 0, 5, "xy", "<color=blue>xyue</color>")]
    [InlineData("<color=red><color=blue>blue</color>red</color>", 0, 4, "x", "<color=red><color=blue>x</color>red</color>")]
    [InlineData("the old <b>lighthouse</b>", 4, 11, "x", "the <b>xhthouse</b>")]
    [InlineData("<b>light</b> house", 2, 8, "x", "<b>lix</b>use")]
    [InlineData("the old <b>lighthouse</b>", 4, 18, "x", "the x")]
    [InlineData("~~<b>ab</b>~~ c", 2, 2, "x", "<b>~~ab~~</b>x c")]
    [InlineData("()", 1, 1, "C:\\games", "(C:\\games)")]
    [InlineData("\\begin{tabular}{l}b\\end{tabular}\n- d", 2, 2, "c", "\\begin{tabular}{l}b\\end{tabular}\n- cd")]
    [InlineData("\\begin{tabular}{l}b\\end{tabular}", 1, 1, "\n\nc", "\\begin{tabular}{l}b\\end{tabular}\n\nc")]
    [InlineData("\\begin{tabular}{ll}a&b\\end{tabular}\nx", 1, 1, "5 %\\", "\\begin{tabular}{ll}a5 \\%\\textbackslash{}&b\\end{tabular}\nx")]
    [InlineData("\\begin{tabular}{ll}a & b \\\\ c & d\n\\end{tabular}", 1, 1, "b New Bay", "\\begin{tabular}{ll}ab New Bay & b \\\\ c & d\n\\end{tabular}")]
    [InlineData("\\begin{tabular}{ll}a & b \\\\ c & d\n\\end{tabular}", 3, 3, " Bay", "\\begin{tabular}{ll}a & b Bay \\\\ c & d\n\\end{tabular}")]
    [InlineData("\\begin{tabular}{ll}a & b \\\\ c & d\n\\end{tabular}", 7, 7, " Bay ", "\\begin{tabular}{ll}a & b \\\\ c & d Bay {}\n\\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}\begin{tabular}{l}a \end{tabular} & b\end{tabular}", 1, 1, " Bay",
        @"\begin{tabular}{ll}\begin{tabular}{l}a Bay \end{tabular} & b\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}a&b\\c&d\end{tabular}", 4, 4, "[x] ", @"\begin{tabular}{ll}a&b\\{}[x] c&d\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}a&b\\c&d\end{tabular}", 4, 4, "* ", @"\begin{tabular}{ll}a&b\\{}* c&d\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}\hline c\end{tabular}", 0, 0, "[x] ", @"\begin{tabular}{l}\hline {}[x] c\end{tabular}")]
    [InlineData("\\begin{tabular}{ll}\\multicolumn{2}{c}{a } \\\\ c & d\\end{tabular}", 1, 1, " Bay", "\\begin{tabular}{ll}\\multicolumn{2}{c}{a Bay } \\\\ c & d\\end{tabular}")]
    public void AWordThatIsTypedStandsWhereTheCaretWasAndLooksTheSameToItsEnd(string markup, int start, int end, string typed, string expected)
    {
        (editor, reader) = (AddRich(), AddRich());
        // Both fields learn code spans, so rows with backticks are read the same way on both
        // sides.
        foreach (var added in new[] { editor, reader }) added.TextComponent!.Styles.Add(Style.FromSource(new CodeSpanRule(), new HighlightModifier()));
        editor.Text = markup;
        editor.Select(start, end);
        // Goes char by char, which suffices as no row types a character outside the basic plane.
        foreach (var letter in typed) editor.HandleTextInput(letter.ToString());
        reader.Text = editor.Text;
        Assert.Equal((expected, reader.VisibleText), (editor.Text, editor.VisibleText));
        while (editor.CanUndo) editor.Undo();
        // Undo runs until nothing is left to undo and ends at the assigned markup, so assigning
        // Text is no step of its own.
        Assert.Equal(markup, editor.Text);
        // Pasted, it stands there, too.
        editor.Select(start, end);
        Paste(editor, typed);
        // The reader still holds the typed result, so this compares pasting with typing.
        Assert.Equal(reader.VisibleText, editor.VisibleText);
    }

    /// <summary>
    /// After the third deletion the cell begins with the space before "York", which the markup
    /// could lose as padding. The reader is therefore compared after each key and not just at the
    /// end.
    /// </summary>
    [Theory]
    [InlineData(@"\begin{tabular}{ll}New York & a\end{tabular}")]
    [InlineData("\\begin{tabular}{ll}a &\n New York \\\\ \\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}a & b \\\hline New York & c\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}\multicolumn{2}{c}{New York}\end{tabular}")]
    [InlineData(@"\begin{table}\caption{New York}\begin{tabular}{l}a\end{tabular}\end{table}")]
    public void TheFirstWordOfACellCanBeWrittenAnew(string markup)
    {
        (editor, reader) = (AddRich(), AddRich());
        editor.Text = markup;
        // Three behind the start of "New", so the caret stands at the end of that word. Index and
        // codepoint position agree here because these texts have no surrogate pairs.
        editor.MoveCaretTo(editor.VisibleText.IndexOf("New", StringComparison.Ordinal) + 3);
        // A backspace character stands for DeletePrevious, the rest is typed.
        foreach (var letter in "\b\b\bOld")
        {
            if (letter == '\b') editor.DeletePrevious();
            else editor.HandleTextInput(letter.ToString());
            reader.Text = editor.Text;
            Assert.Equal(reader.VisibleText, editor.VisibleText);
        }
        // The markup differs in that word alone, so whatever the field wrote to protect the space
        // in between must be gone again.
        Assert.Equal(markup.Replace("New", "Old"), editor.Text);
    }

    /// <summary>
    /// Two deletions take the words and leave an empty item, in which typing goes on. Later one
    /// deletion takes the "d" and a further one the marker. Undo brings back the marker by itself,
    /// so that last deletion is a step of its own.
    /// </summary>
    [Fact]
    public void AListItemWithoutItsWordsStaysOneUntilItsMarkerIsDeletedToo()
    {
        editor = AddRich();
        foreach (var before in (string[])["", "a\n", "- a\n"])
        {
            editor.Text = before + "- bc";
            editor.DeletePrevious();
            editor.DeletePrevious();
            editor.HandleTextInput("d");
            Assert.Equal(before + "- d", editor.Text);
            editor.DeletePrevious();
            editor.DeletePrevious();
            Assert.Equal(before, editor.Text);
            editor.Undo();
            Assert.Equal(before + "- ", editor.Text);
        }
        editor.Text = "- bc";
        editor.SelectAll();
        // With everything selected, a single deletion takes the marker along with the words.
        editor.DeletePrevious();
        Assert.Equal("", editor.Text);
    }

    [Fact]
    public void NumberedLinesThatArePastedAsTextStayText()
    {
        (editor, reader) = (AddRich(), AddRich());
        // Pasted line numbers must not become list markers. The space typed behind them must not
        // turn them into some, either, and the reader has to see the same text.
        Paste(editor, "1. Boil\n 2) Serve 3. x");
        editor.HandleTextInput(" ");
        reader.Text = editor.Text;
        Assert.Equal(("1. Boil\n 2) Serve 3. x ", "1. Boil\n 2) Serve 3. x "), (editor.VisibleText, reader.VisibleText));

        // So do those that are typed as text below a table, where a line begins without a line end.
        (editor.TypingMarkup, editor.Text) = (TypingMarkupPolicy.Literal, "\\begin{tabular}{l}b\\end{tabular}\nx");
        // Position 2 is right before the x: b is 0 and the end of the table 1.
        editor.MoveCaretTo(2);
        foreach (var letter in "1. ") editor.HandleTextInput(letter.ToString());
        Assert.Equal("\\begin{tabular}{l}b\\end{tabular}\n1\\. x", editor.Text);
    }

    /// <summary>
    /// A table ends in a paragraph separator when shown. The first line end behind its markup
    /// belongs to the table and isn't seen, so two of them leave one empty line and a single one
    /// leaves none.
    /// </summary>
    [Theory]
    [InlineData("\\begin{tabular}{l}a\\end{tabular}\n\nb", "a\u2029\nb")]
    [InlineData("\\begin{tabular}{l}a\\end{tabular}\nb", "a\u2029b")]
    public void AnEditorShowsTheEmptyLineBelowATable(string markup, string shown)
    {
        editor = AddRich();
        editor.Text = markup;
        Assert.Equal(shown, editor.VisibleText);
    }

    /// <summary>Everything that takes a part of it, an edge, or more than it.</summary>
    [Theory]
    [InlineData("see https://a-b.c/d_e, x")]
    [InlineData("<b>a</b> www.b*c*d")]
    [InlineData("<link=x>a www.b.c</link>")]
    [InlineData("p `a` ``b`c``")]
    [InlineData("[2*3](u) a[b]c]\nd")]
    [InlineData(@"\begin{tabular}{ll}ab&c\\\textbf{d}&e\end{tabular}x")]
    [InlineData(@"\begin{table}\caption{T}\begin{tabular}{l}b\\c\end{tabular}\end{table}d")]
    [InlineData("- one\n- two\nx")]
    [InlineData("a $$x$$ b")]
    public void WhateverIsDoneToAPartOfAThingIsSavedAsItIsSeen(string markup)
    {
        (editor, reader) = (AddAll(), AddAll());
        // Collected rather than asserted at once, so that one run lists every combination that
        // fails, with its policy, deed and range.
        var faults = new List<string>();
        editor.Text = markup;
        var count = editor.CodepointCount;
        // Every range of the text, collapsed ones included, meets every deed under every policy.
        // This is how edges, parts and surroundings of a thing are reached without listing them.
        foreach (var policy in Enum.GetValues<TypingMarkupPolicy>())
            for (var start = 0; start <= count; start++)
                for (var end = start; end <= count; end++)
                    foreach (var (name, deed) in (IEnumerable<(string, Action)>)
                    [
                        ("bold", () => editor.SetStyle<BoldModifier>(start, end, on: true)), ("italic", () => editor.SetStyle<ItalicModifier>(start, end, on: true)),
                        ("struck", () => editor.SetStyle<StrikethroughModifier>(start, end, on: true)), ("link", () => editor.SetStyle<LinkModifier>(start, end, on: true, "u")),
                        ("x", () => editor.HandleTextInput("x")), ("line end", () => editor.HandleTextInput("\n")), ("delete", editor.DeletePrevious),
                        ("cut and paste", () => { editor.Cut(); editor.Paste(); }),
                    ])
                    {
                        (editor.TypingMarkup, editor.Text) = (policy, markup);
                        // The selection serves the typing and deleting deeds; the styling ones
                        // pass their range themselves.
                        editor.Select(start, end);
                        deed();
                        reader.Text = editor.Text;
                        var (seen, saved) = (SeenLetters(editor), SeenLetters(reader));
                        if (seen != saved) faults.Add($"{policy}, {name} {start}-{end}: {seen}, saved {editor.Text}: {saved}");
                    }
        Assert.Empty(faults);

        // A space looks the same with and without styles.
        static string SeenLetters(GlyphoraEditable of) => Regex.Replace(Seen(of), @"(\s)[ᵇⁱˢᵘ]+", "$1");
    }

    /// <summary>
    /// An address styled in part is written as a link tag that holds the full address, and a
    /// backslash keeps the shown text from being read as an address of its own. In the row struck
    /// from 15, the dot there stays outside and the markers begin at the c. Styled whole in bold,
    /// from 4 to 21, it can stay bare.
    /// </summary>
    [Theory]
    [InlineData("see https://a-b.c/d~e now", 0, 0, null, "see https://a-b.c/d~e now")]
    [InlineData("see https://a-b.c/d~e now", 12, 15, "b", @"see <link=https://a-b.c/d~e>https\://<b>a-b</b>.c/d~e</link> now")]
    [InlineData("see https://a-b.c/d~e now", 15, 25, "s", @"see <link=https://a-b.c/d~e>https\://a-b.</link>~~<link=https://a-b.c/d~e>c/d~e</link> now~~")]
    [InlineData("see https://a-b.c/d~e now", 4, 21, "b", "see <b>https://a-b.c/d~e</b> now")]
    [InlineData("see https://a-b.c/d~~e now", 0, 26, "s", @"~~see <link=https://a-b.c/d~~e>https\://a-b.c/d\~\~e</link> now~~")]
    public void AnAddressStaysALinkWhateverIsInItAndWhateverIsStyled(string pasted, int start, int end, string? style, string expected)
    {
        editor = AddAll();
        editor.PasteFromItems([new(ClipboardFormat.PlainText, pasted)]);
        if (style == "b") editor.SetStyle<BoldModifier>(start, end, on: true);
        if (style == "s") editor.SetStyle<StrikethroughModifier>(start, end, on: true);
        Assert.Equal(expected, editor.Text);

        // The second word of each row is the address. It begins at 4, behind "see" and its space.
        var address = pasted.Split(' ')[1];
        var shown = AddAll().TextComponent!;
        // A second field reads the saved text, so the links can be checked both where they were
        // edited and where they are opened again.
        shown.Node.GetComponent<GlyphoraEditable>()!.Text = editor.Text;
        Step();
        foreach (var text in (GlyphoraBase[])[editor.TextComponent!, shown])
        {
            var spans = new List<(TextRange Range, BaseModifier? Modifier, string? Parameter)>();
            text.AttributeParser!.CollectSpansForInspection(spans);
            // Distinct, so that a span that is listed twice doesn't count double in the sum below.
            var links = spans.Where(span => span.Modifier is LinkModifier).Distinct().ToArray();
            // The link may be in several pieces, but together they have to be as long as the
            // address and begin where it does.
            Assert.Equal((4, address.Length), (links[0].Range.start, links.Sum(link => link.Range.length)));
            // Each piece has to lead to the full address, not to the part of it that it covers.
            Assert.All(links, link => Assert.Equal(address, link.Parameter));
        }
    }

    /// <summary>A last row without a word, a space behind a table, and markers that a tag would part beside a line end.</summary>
    [Theory]
    [InlineData(@"so \begin{tabular}{l}a \\ b\end{tabular} it is~~ x", 6, 7, "~~")]
    [InlineData(@"\begin{tabular}{l}a\\b\end{tabular}", 2, 3, "")]
    [InlineData(@"so \begin{tabular}{l}a \\ b\end{tabular} it is", 5, 10, " ")]
    [InlineData("<b>from\n~~on\nto</b>\nhere~~!", 15, 15, "x")]
    public void WhatHasNoMarkupOfItsOwnIsReadBackAllTheSame(string markup, int start, int end, string typed)
    {
        (editor, reader) = (AddAll(), AddAll());
        // Positions count the shown line ends around a table. In the first row "so " takes 0 to 2,
        // the line end before the table 3, a 4, the row's end 5 and b 6, so 6 to 7 is the last
        // cell.
        editor.Text = markup;
        editor.Select(start, end);
        if (typed == "") editor.DeletePrevious();
        else editor.InsertText(typed);
        reader.Text = editor.Text;
        Assert.Equal(editor.VisibleText, reader.VisibleText);
    }

    /// <summary>Whatever ends a cell, an item, a style or a formula isn't taken for a part of the address.</summary>
    [Theory]
    [InlineData("#")]
    [InlineData("- #\n- c")]
    [InlineData(@"\begin{tabular}{ll}#&b\\c&d\end{tabular}")]
    [InlineData(@"\begin{table}\caption{#}\begin{tabular}{l}c\end{tabular}\end{table}")]
    public void AnAddressBesideOtherMarkupLeavesThatAsItIs(string around)
    {
        // Each of these takes the place of the "#" in the surrounding markup. The empty one leaves
        // the address alone in its cell or item.
        string[] others =
        [
            "", "<b>b c</b>", "<b>b</b>", "~~b c~~", "~~b~~", "*b c*", "*b*", "`b c`", "[b](u)", "<link=u>b</link>", @"\textbf{b}", "<ruby=x>b</ruby>",
            "$$x^2$$", "@anna", "~~<b>b</b> c~~",
        ];
        var (field, label) = (AddAll(), AddLabel(AddAll()));
        foreach (var address in (string[])["https://a.b", "www.a.b?c=1&d=2"])
            foreach (var other in others)
                for (var place = 0; place == 0 || place <= field.CodepointCount; place++)
                {
                    // Set anew for each place, so addresses from earlier rounds don't add up. The
                    // loop lets place 0 through without looking at the count, because the field
                    // holds nothing yet, or the text of the round before.
                    field.Text = around.Replace("#", other);
                    field.MoveCaretTo(place);
                    foreach (var letter in address) field.HandleTextInput(letter.ToString());
                    label.Text = field.Text;
                    Step();
                    // The markup stands on both sides so that a failure prints it beside the
                    // styles.
                    Assert.Equal((field.Text, Looks(field.TextComponent!)), (field.Text, Looks(label)));
                    Assert.Contains(address, field.VisibleText);
                }

        // A formula and a cell look the same with and without their modifiers.
        static string Looks(GlyphoraBase text) => string.Concat(Shown(text)).Replace("E", "").Replace("T", "");
    }

    /// <summary>
    /// Compares the markup itself, with no reader, so neighbours must come out letter for letter.
    /// Deleting b from the doubled code span leaves a backtick at its edge, which goes behind the
    /// fence with a backslash. A table whose content is selected whole, 0 to 3 for b, row end and
    /// c, goes away altogether.
    /// </summary>
    [Theory]
    [InlineData("``a`b``", 2, 3, "", @"``a``\`")]
    [InlineData("``a`b``", 0, 1, "", @"\```b``")]
    [InlineData("- one\n- two", 0, 5, null, "- one\n- two")]
    [InlineData("p$$x$$q", 0, 4, null, "p$$x$$q")]
    [InlineData(@"\begin{tabular}{l}b\\c\end{tabular}d", 3, 3, "x", @"\begin{tabular}{l}b\\cx\end{tabular}d")]
    [InlineData(@"\begin{tabular}{l}b\\\textbf{c}\end{tabular}d", 0, 1, "x", @"\begin{tabular}{l}x\\\textbf{c}\end{tabular}d")]
    [InlineData(@"\begin{tabular}{l}b\end{tabular}", 1, 1, "x", @"\begin{tabular}{l}bx\end{tabular}")]
    [InlineData("\\begin{tabular}{l}b\\end{tabular}\n", 1, 1, "x", "\\begin{tabular}{l}bx\\end{tabular}\n")]
    [InlineData("\\begin{tabular}{l}b\\end{tabular}\n", 2, 2, "x", "\\begin{tabular}{l}b\\end{tabular}\nx")]
    [InlineData(@"\begin{tabular}{l}b\end{tabular}", 0, 0, "\n", "\n\\begin{tabular}{l}b\\end{tabular}")]
    [InlineData("[2*3*4](u)a", 6, 6, "\n", "[2*3*4](u)a\n")]
    [InlineData("[a](u)", 1, 1, "https://b.c", @"[a](u)https\://b.c")]
    [InlineData(@"\begin{tabular}{l}b\\c\end{tabular}", 0, 0, "\n", "\n\\begin{tabular}{l}b\\\\c\\end{tabular}")]
    [InlineData(@"\begin{tabular}{l}b\\c\end{tabular}", 0, 3, "", "")]
    [InlineData("x\n\\begin{tabular}{ll}b&c\\end{tabular}\ny", 2, 5, "", "x\n\ny")]
    [InlineData(@"a\begin{tabular}{l}b\end{tabular}c", 2, 3, "d", @"a\begin{tabular}{l}d\end{tabular}c")]
    public void WhatStandsBesideAnEditStaysWhatItWas(string markup, int start, int end, string? typed, string expected)
    {
        editor = AddAll();
        foreach (var policy in Enum.GetValues<TypingMarkupPolicy>())
        {
            (editor.TypingMarkup, editor.Text) = (policy, markup);
            Edit(start, end, typed);
            Assert.Equal(expected, editor.Text);
        }
    }

    /// <summary>
    /// Each row leaves a tag open, or holds loose closers and markers. In the second, the one
    /// closing tag pairs with the nearer opening one, so the first opening tag stays text and gets
    /// the backslash.
    /// </summary>
    [Theory]
    [InlineData("use <b> here", @"use \<b> here")]
    [InlineData("<b>1 <b>2</b> <color=red>3 <u #l>", @"\<b>1 <b>2</b> \<color=red>3 \<u #l>")]
    [InlineData("a <color=\"<b>\">", @"a \<color=""\<b>"">")]
    [InlineData("</b> *x `y $$z [a](b", "</b> *x `y $$z [a](b")]
    public void ATagThatIsTypedAndNeverClosedStaysTextWhereTheFieldIsSwitchedOff(string typed, string expected)
    {
        editor = AddAll();
        foreach (var letter in typed) editor.HandleTextInput(letter.ToString());
        Step();
        // Remembered before anything is switched off. The same has to be drawn after disabling the
        // field and after its node went off and on.
        var seen = Drawn(editor);
        editor.Node.ActiveSelf = false;
        // With the node switched off nothing can close the open tag any more, so it has to be
        // saved with a backslash.
        Assert.Equal(expected, editor.Text);
        editor.Node.ActiveSelf = true;
        editor.Enabled = false;
        Step();
        Assert.Equal(seen, Drawn(editor));
        editor.Node.ActiveSelf = false;
        editor.Node.ActiveSelf = true;
        Step();
        Assert.Equal(seen, Drawn(editor));
        editor.Enabled = true;
        // Typing goes on behind the old text, and the backslashes written meanwhile stay.
        editor.HandleTextInput("!");
        Assert.Equal(expected + "!", editor.Text);
    }

    /// <summary>Another field shows the same when it is typed and when it is pasted.</summary>
    [Theory]
    [InlineData("<link=a*b*c>x</link> *d*", "x d")]
    [InlineData("<link=https://a.b/~~c~~`d`>x</link>", "x")]
    [InlineData("*a <link=b*c>x</link> d*", "a x d")]
    [InlineData("<link=\"a*b*c\">*x*</link>", "x")]
    [InlineData("<color=red>*x*</color> *y*", "x y")]
    [InlineData("1<b=2 *x*", "1<b=2 x")]
    [InlineData("a<b *x*", "a<b x")]
    [InlineData("a=<*x*", "a=<x")]
    public void MarkersInTheAddressOfATagAreAPartOfIt(string typed, string shown)
    {
        (editor, reader) = (AddAll(), AddAll());
        // The editor gets the text letter by letter and the reader as markup in one go. Both have
        // to take the stars within a tag's address as part of it, so those around "d" still pair
        // up and aren't seen.
        foreach (var letter in typed) editor.HandleTextInput(letter.ToString());
        reader.Text = typed;
        Step();
        Assert.Equal((shown, shown), (editor.VisibleText, reader.VisibleText));
        Assert.Equal(Shown(reader.TextComponent!), Shown(editor.TextComponent!));
        Assert.Equal(Addresses(reader), Addresses(editor));

        // Sorted, as the two fields may list their annotations in another order. A missing
        // parameter counts as empty.
        static string[] Addresses(GlyphoraEditable field) => [.. field.Document.Annotations.ToArray().Select(static one => one.parameter ?? "").Order()];
    }

    [Fact]
    public void ATagThatIsWrittenInTheMarkupItselfStaysOneUntilItIsClosed()
    {
        editor = Open("net ");
        // In this mode the markup is part of the edited text, so a typed tag is kept as written
        // and gets no backslash while it is open, even when another word is styled.
        editor.MarkupVisibility = MarkupVisibility.Raw;
        editor.HandleTextInput("<b>sea");
        editor.SetStyle<ItalicModifier>(0, 3, on: true);
        Assert.Equal("<i>net</i> <b>sea", editor.Text);
    }

    [Fact]
    public void ATagThatIsTypedToHaveNoMarkupLeavesThatBehindItUntilItIsClosed()
    {
        editor = AddAll();
        editor.TextComponent!.Styles.Add(new() { Source = new NoparseTagRule() });
        editor.Text = "<b>net</b> <i>sea</i>";
        // Between n and e, inside the bold word, so there is markup on both sides of the tag that
        // is typed.
        editor.MoveCaretTo(1);
        foreach (var letter in "<noparse>") editor.HandleTextInput(letter.ToString());
        // While it is open, the tag is saved with a backslash, so the bold and italic tags behind
        // it are still read. Without that, they would turn into letters with the last key of the
        // opening tag.
        Assert.Equal((@"<b>n\<noparse>et</b> <i>sea</i>", "n<noparse>et sea"), (editor.Text, editor.VisibleText));
        // The closing tag makes markup of both: the tags vanish from sight, and the star between
        // them is seen as a letter.
        foreach (var letter in "*</noparse>") editor.HandleTextInput(letter.ToString());
        Assert.Equal("n*et sea", editor.VisibleText);
    }

    [Fact]
    public void AnEscapeThatATextGetsForItselfIsTheOneThatItIsWrittenWith()
    {
        editor = AddAll();
        // This field has an escape rule of its own, so pasted tags are expected to be guarded with
        // its prefix instead of a backslash. Just the opening brackets need it.
        editor.TextComponent!.Styles.Add(new() { Source = new CaretEscapeRule() });
        Step();
        Paste(editor, "<b>x</b>");
        Assert.Equal("^<b>x^</b>", editor.Text);
    }

    /// <summary>
    /// An escape with a caret: the caret and the ASCII punctuation mark or symbol behind it become
    /// one range that shows the second character.
    /// </summary>
    sealed class CaretEscapeRule : ParseRule
    {
        public override bool IsStandalone => true;
        public override string MarkupTriggers => "^";
        public override char EscapePrefix => '^';
        /// <summary>
        /// Symbols are needed beside punctuation because Unicode counts "&lt;" and "^" as symbols.
        /// So a doubled caret shows a single one, while a caret before a letter stays as it is.
        /// </summary>
        public override bool IsEscapable(char c) => char.IsAscii(c) && (char.IsPunctuation(c) || char.IsSymbol(c));

        public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
        {
            // Returning the index itself means no match. The length is tested before the next
            // character is read, so a caret at the very end is left alone. The caller has to pass
            // an index within the text.
            if (text[index] != '^' || index + 1 >= text.Length || !IsEscapable(text[index + 1])) return index;
            // In "a^<b" at index 1, the range runs from 1 to 3, shows "<", and reading goes on at
            // 3.
            results.Add(ParsedRange.SelfClosing(index, index + 2, text[index + 1].ToString()));
            return index + 2;
        }
    }

    [Fact]
    public void ABackslashThatIsTypedBeforeABracketIsStillThereAfterTypingElsewhere()
    {
        editor = AddAll();
        editor.Text = "()";
        // Between the brackets, so the typed backslash ends up right before the closing one, where
        // it could be taken for its escape.
        editor.MoveCaretTo(1);
        foreach (var letter in @"C:\") editor.HandleTextInput(letter.ToString());
        // Behind the closing bracket, as "(C:\)" is five characters long. Typing there saves the
        // text again, and the backslash must neither vanish nor be doubled.
        editor.MoveCaretTo(5);
        foreach (var letter in " 2*3") editor.HandleTextInput(letter.ToString());
        Assert.Equal((@"(C:\) 2*3", @"(C:\) 2*3"), (editor.Text, editor.VisibleText));
        while (editor.CanUndo) editor.Undo();
        Assert.Equal("()", editor.Text);
    }

    [Fact]
    public void AListItemIsNoStyleOfTheWordsInIt()
    {
        editor = AddRich();
        editor.Text = "- <b>one</b> two\n- c";
        editor.Select(0, 3);
        // Bold goes and the marker stays: the list is a style to the field, but clearing must not
        // treat it as formatting of the words.
        editor.ClearFormatting();
        Assert.Equal("- one two\n- c", editor.Text);
        editor.MoveCaretTo(2);
        // The selection is collapsed now, so this concerns what is typed next. The x has to stay
        // in the item.
        editor.ClearFormatting();
        editor.HandleTextInput("x");
        Assert.Equal("- onxe two\n- c", editor.Text);
        // Nor does the line below get it from what is typed over the list.
        editor.SelectAll();
        foreach (var letter in "q\ny") editor.InsertText(letter.ToString());
        Assert.Equal("- q\ny", editor.Text);
        Assert.False(editor.IsRangeFullyStyled(editor.TextComponent!.GetModifier<ListModifier>(), 2, 3));
    }

    [Fact]
    public void AStyleThatIsTakenOffAsFarAsTheEndOfATableLeavesTheListBelow()
    {
        editor = AddAll();
        editor.Text = "\\begin{tabular}{l}b\\end{tabular}\n- d";
        // b is 0, the end of the table 1 and d 2, so this makes both the cell and the item bold.
        // Taking it off 0 to 1 must leave the bold of the d and the list marker on the line below.
        editor.SetStyle<BoldModifier>(0, 3, on: true);
        editor.SetStyle<BoldModifier>(0, 1, on: false);
        Assert.Equal("\\begin{tabular}{l}b\\end{tabular}\n- <b>d</b>", editor.Text);
    }

    [Fact]
    public void AnAddressIsStyledInPartAlsoBesideALinkOnTwoLines()
    {
        editor = AddAll();
        editor.Text = "www.a.b [net](u)";
        // The address takes 0 to 6 and the space 7, so 9 lies between n and e. The line end there
        // parts the link in two, one for each line, with the same target.
        editor.MoveCaretTo(9);
        editor.HandleTextInput("\n");
        // Strikes the single a in the address. That makes it a link tag with the full address,
        // scheme included, while the link in two parts beside it keeps its form.
        editor.SetStyle<StrikethroughModifier>(4, 5, on: true);
        Assert.Equal("<link=https://www.a.b>www\\.~~a~~.b</link> [n](u)\n[et](u)", editor.Text);
    }

    [Fact]
    public void ANameIsStyledWholeOrItWouldBeAShorterOne()
    {
        editor = AddAll();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TriggerWordParseRule(), new UnderlineModifier()));
        editor.Text = "to @anna, @ben";
        // The names take 3 to 7 and 10 to 13, so 5 to 12 begins and ends within one. The range
        // grows to whole names, since a tag in the middle would cut the name short.
        editor.SetStyle<BoldModifier>(5, 12, on: true);
        Assert.Equal("to <b>@anna, @ben</b>", editor.Text);
        // One letter of the second name is enough to take the style off all of it.
        editor.SetStyle<BoldModifier>(11, 12, on: false);
        Assert.Equal("to <b>@anna, </b>@ben", editor.Text);
    }

    /// <summary>Types over a range, or deletes it for an empty text. Null cuts it and pastes it back.</summary>
    void Edit(int start, int end, string? typed)
    {
        // An empty text needs start below end: with a collapsed selection DeletePrevious would
        // take the character before the caret. Other text goes in as a single input, not letter by
        // letter.
        editor.Select(start, end);
        if (typed is null)
        {
            editor.Cut();
            editor.Paste();
        }
        else if (typed == "") editor.DeletePrevious();
        else editor.HandleTextInput(typed);
    }

    [Theory, InlineData("{"), InlineData("}"), InlineData("a}b"), InlineData(@"\}"), InlineData("{x}")]
    public void ABraceInTheTextOfALatexCommandDoesNotEndIt(string typed)
    {
        (editor, reader) = (AddAll(), AddAll());
        editor.Text = @"a \textbf{bc} d";
        // Between b and c, within the braces of the command. Each brace typed there has to be
        // saved so that it doesn't close the command, and the text behind it must still be seen.
        editor.MoveCaretTo(3);
        foreach (var letter in typed) editor.HandleTextInput(letter.ToString());
        reader.Text = editor.Text;
        Assert.Equal(($"a b{typed}c d", $"a b{typed}c d"), (editor.VisibleText, reader.VisibleText));
    }

    [Fact]
    public void ABackslashThatIsPastedIntoATableEndsNoRow()
    {
        (editor, reader) = (AddRich(), AddRich());
        editor.Text = @"\begin{tabular}{l}b\\c\end{tabular}d";
        editor.MoveCaretTo(1);
        // In a cell, two backslashes would end the row, so each is saved as a command. Behind the
        // table the same character is saved as a doubled backslash.
        editor.PasteFromItems([new(ClipboardFormat.PlainText, @"\x\\")]);
        editor.MoveCaretTo(editor.CodepointCount);
        editor.PasteFromItems([new(ClipboardFormat.PlainText, @"\")]);
        reader.Text = editor.Text;
        Assert.Equal((@"\begin{tabular}{l}b\textbackslash{}x\textbackslash{}\textbackslash{}\\c\end{tabular}d\\", editor.VisibleText), (editor.Text, reader.VisibleText));
        Assert.StartsWith(@"b\x\\", reader.VisibleText, StringComparison.Ordinal);
    }

    [Fact]
    public void AListItemGoesOnWithWhatIsTypedBehindIt()
    {
        editor = AddRich();
        editor.Text = "- a";
        editor.HandleTextInput("b");
        // The item must cover the typed letter as well, not just the one from the markup.
        Assert.True(editor.IsRangeFullyStyled(editor.TextComponent!.GetModifier<ListModifier>(), 0, 2));
        editor.Text = "a\n- bc";
        // Takes the line end and the b, which removes the start of the item. After pasting, b and
        // c at 2 to 4 have to be in a list again.
        editor.Select(1, 3);
        editor.Cut();
        editor.Paste();
        Assert.True(editor.IsRangeFullyStyled(editor.TextComponent!.GetModifier<ListModifier>(), 2, 4));
    }

    [Theory]
    [InlineData("a $$x$$", 2, 3, "a $$x$$")]
    [InlineData("$$x$$ www.a.b", 1, 8, @"$$x$$ <link=https://www.a.b>~~www\.a~~.b</link>")]
    [InlineData("\\begin{tabular}{l}b\\end{tabular}\n- it", 1, 3, "\\begin{tabular}{l}b\\end{tabular}\n- ~~i~~t")]
    public void ALineEndThatIsOnlyShownIsNotStruckOut(string markup, int start, int end, string expected)
    {
        editor = AddAll();
        editor.Text = markup;
        // A formula in a block has shown line ends that aren't in its markup. In the first row 2
        // to 3 is just such a one, so nothing changes. In the second it is at 1, and the strike
        // begins with the address at 3, leaving out the space.
        editor.SetStyle<StrikethroughModifier>(start, end, on: true);
        Assert.Equal(expected, editor.Text);
    }

    [Fact]
    public void AReadingIsStyledWholeOrItWouldBeThereTwice()
    {
        editor = Add();
        editor.TextComponent!.Styles.Add(Style.FromSource(new RubyParseRule(), new RubyModifier()));
        editor.Text = "a<ruby=kanji>漢字</ruby> b";
        // Ends between the two characters of the reading. Parting it would write the reading above
        // each half, so the style grows to cover both, and taking it off the second half takes it
        // off both.
        editor.SetStyle<StrikethroughModifier>(0, 2, on: true);
        Assert.Equal("~~a<ruby=kanji>漢字</ruby>~~ b", editor.Text);
        editor.SetStyle<StrikethroughModifier>(2, 3, on: false);
        Assert.Equal("~~a~~<ruby=kanji>漢字</ruby> b", editor.Text);
    }

    [Fact]
    public void ALetterTypedBehindAStyleTakesItOffTheMarkerThatWouldNoLongerClose()
    {
        editor = AddMixed();
        editor.Text = "*2\\**";
        Step();
        // The markup shows "2*" in italics, and 2 is its end. A closing star behind the escaped
        // one would no longer close once a letter follows it, so the italics are expected to draw
        // back to the "2".
        editor.MoveCaretTo(2);
        // Without this the typed letter could go on in the italics before it, and no marker would
        // have to stand between the star and the e.
        editor.SetTypingStyle(new ItalicModifier(), null, null, apply: false);
        editor.InsertText("e");
        Assert.Equal(("*2*\\*e", "2*e"), (editor.Text, editor.VisibleText));
    }

    [Fact]
    public void WhoReadsTheTextInTheMiddleOfAnEditLeavesNoMarkersOfThatMoment()
    {
        editor = Add();
        editor.Text = "~~ab~~c~~de~~";
        // The assertion is there to read Text while the edit is being reported, so that the markup
        // is written at that moment. The final text must not keep anything from it.
        editor.EditApplied += _ => Assert.NotEmpty(editor.Text);
        // Leaves a and e, which come from two struck stretches. With x between them one pair of
        // markers has to cover the three.
        editor.Select(1, 4);
        editor.SetTypingStyle(new BoldModifier(), null, null, apply: false);
        editor.InsertText("x");
        Assert.Equal("~~axe~~", editor.Text);
    }

    /// <summary>Knows Markdown beside the tags.</summary>
    GlyphoraEditable AddMixed()
    {
        // Expects Add to give at least one style, as it inserts behind the first.
        var added = Add();
        added.TextComponent!.Styles.Insert(1, Style.FromSource(new MarkdownWrapRule { Marker = "*" }, new ItalicModifier()));
        return added;
    }

    void PlaySession(Random random, int seed)
    {
        // Set first, so that the starting text is read while markup is hidden; the session's own
        // mode is drawn afterwards.
        editor.MarkupVisibility = MarkupVisibility.Hidden;
        editor.Text = Pick(Starts);
        deeds.Clear();
        deeds.Add($"seed {seed}: {editor.Text}");
        // The three modes by number. They decide whether positions count markup, which the cut and
        // paste checks below have to allow for.
        editor.MarkupVisibility = (MarkupVisibility)random.Next(3);
        deeds.Add(editor.MarkupVisibility.ToString());
        for (var i = 0; i < SessionLength; i++)
        {
            var before = deeds.Count;
            try
            {
                Act();
                // Runs in about one round of four, so several deeds may also follow each other
                // without a step between them.
                if (random.Next(4) == 0) Step();
                AssertSavedAsSeen();
            }
            catch (Exception error)
            {
                throw new InvalidOperationException(string.Join("\n", deeds), error);
            }
            // Reached when the round passed, so in the log a failing round ends with its deed and
            // has no state line.
            deeds.Add($"    {Marked(editor)}    {editor.Text}".Replace("\n", "\\n"));
        }

        T Pick<T>(IReadOnlyList<T> list) => list[random.Next(list.Count)];

        void Act()
        {
            // Ten numbers have deeds, two of them selecting, and the other five type: about a
            // third of the rounds.
            switch (random.Next(15))
            {
                case 0 or 1:
                    // The added one allows the place behind the last character. The ends aren't
                    // put in order, so backward selections occur as well.
                    var (start, end) = (random.Next(editor.CodepointCount + 1), random.Next(editor.CodepointCount + 1));
                    Do($"select {start} {end}", () => editor.Select(start, end));
                    break;
                case 2:
                    var caret = random.Next(editor.CodepointCount + 1);
                    Do($"caret {caret}", () => editor.MoveCaretTo(caret));
                    break;
                case 3:
                    BaseModifier style = Pick<BaseModifier>([new BoldModifier(), new ItalicModifier(), new StrikethroughModifier()]);
                    Do($"toggle {style.GetType().Name}", () => editor.ToggleStyle(style));
                    break;
                case 4: Do("clear", editor.ClearFormatting); break;
                case 5:
                    var action = Pick([DeletePrev, DeleteNext, DeleteWordPrev, Undo, Redo]);
                    Do(action.ToString(), () => editor.Execute(action));
                    break;
                case 6:
                    editor.TypingMarkup = (TypingMarkupPolicy)random.Next(2);
                    deeds.Add($"typing {editor.TypingMarkup}");
                    break;
                case 7:
                    var visibility = (MarkupVisibility)random.Next(3);
                    var shown = editor.VisibleText;
                    Do($"show {visibility}", () => editor.MarkupVisibility = visibility);
                    // Showing or hiding markup changes what the field displays, but not the text
                    // counted as visible.
                    Assert.Equal(shown, editor.VisibleText);
                    break;
                case 8: CutAndPaste(); break;
                case 9:
                    var (format, payload, expected) = Pick(FromElsewhere);
                    // Into a tag, what is pasted goes as it is.
                    if (editor.MarkupVisibility is MarkupVisibility.Raw || PartsMarkup()) return;
                    Do("paste " + payload, () => editor.PasteFromItems([new(format, payload)]));
                    // Contains, as the pasted text stands among what was there before.
                    Assert.Contains(expected, editor.VisibleText);
                    break;
                default:
                    var piece = Pick(Pieces);
                    Do("type " + piece, () => editor.HandleTextInput(piece));
                    break;
            }
        }
    }

    void Do(string deed, Action act)
    {
        // Logged before the act runs, so a deed that throws is still the last line of the message.
        deeds.Add(deed.Replace("\n", "\\n"));
        act();
    }

    /// <summary>Leaves everything as it was, unless it parts a tag.</summary>
    void CutAndPaste()
    {
        // Nothing to cut, or an end within a revealed tag: then the cut would break that tag and
        // the text couldn't come back as it was.
        if (editor.Selection.IsCollapsed || PartsMarkup()) return;
        // Markers like "~~" can't begin and end everywhere: beside a cut they may cover less than before.
        var (before, text) = (Seen(editor, tagsOnly: true), editor.VisibleText);
        // How many characters should remain. It is counted in plain text, because the selection's
        // positions may include revealed markup.
        var rest = editor.PlainText.CodepointCount - editor.ToPlainText(editor.SelectionStart, editor.Selection.Length).length;
        Do("cut", editor.Cut);
        // What the cut brings together may be markup: then the text is another one from here on.
        if (editor.PlainText.CodepointCount != rest) return;
        // Between two letters of one style, what is pasted gets that too.
        var caret = editor.ToPlainText(editor.CaretPosition, 0).start;
        var isInStyle = Styles(editor).Any(style => editor.IsRangeFullyStyled(style.Modifier, caret - 1, caret + 1));
        Do("paste", editor.Paste);
        Assert.Equal(text, editor.VisibleText);
        // Bold and underline are compared, and just where the paste didn't land within a style,
        // from which it could take something on.
        if (!isInStyle) Assert.Equal(before, Seen(editor, tagsOnly: true));
    }

    bool PartsMarkup()
    {
        // Tags can be cut through by position just where the field reveals them around the caret;
        // in the other two modes the answer is false.
        var text = editor.Text;
        return editor.MarkupVisibility is MarkupVisibility.RevealActiveRange && (Inside(editor.SelectionStart) || Inside(editor.SelectionEnd));

        bool Inside(int position)
        {
            var matches = new List<AttributeParser.MarkupMatch>();
            editor.TextComponent!.AttributeParser!.CollectMarkupMatches(text, matches, includeSelfClosing: true);
            // Turns a codepoint position into a string length, since the ranges are offsets into a
            // string, in which an emoji counts two.
            var place = editor.Read(0, position).Length;
            // The outer edges of a tag count as inside, the edges beside its content don't. With a
            // b tag around one letter, opening at 0 to 3 and closing at 4 to 8, places 0 to 2 and
            // 5 to 8 are inside, 3 and 4 are not.
            return matches.Exists(match => match is { range: var range }
                && (range.openStart <= place && place < range.openEnd || range.closeStart < place && place <= range.closeEnd));
        }
    }

    void AssertSavedAsSeen()
    {
        // Assigning replaces whatever the reader held. The comparison goes by visible characters
        // and their styles, so it doesn't mind how the markup is written.
        reader.Text = editor.Text;
        Assert.Equal(Seen(editor), Seen(reader));
    }

    /// <summary>Each character with the styles that it has.</summary>
    static string Seen(GlyphoraEditable of, bool tagsOnly = false)
    {
        var seen = new StringBuilder();
        var text = of.VisibleText;
        // Two counters, because the string is indexed by chars and styles are asked for by
        // codepoint. A surrogate pair moves the first by two and the second by one.
        for (int i = 0, position = 0; i < text.Length; i += char.IsSurrogatePair(text, i) ? 2 : 1, position++)
        {
            seen.Append(text, i, char.IsSurrogatePair(text, i) ? 2 : 1);
            // Style letters follow their character: "ab" with a bold b gives "abᵇ". With tagsOnly,
            // italic and struck are left out, as markers may write those, and markers can't stand
            // everywhere.
            foreach (var (name, modifier) in Styles(of))
                if ((!tagsOnly || modifier is BoldModifier or UnderlineModifier) && of.IsRangeFullyStyled(modifier, position, position + 1)) seen.Append(name);
        }
        return seen.ToString();
    }

    /// <summary>
    /// The order here is the order of the letters behind a character. The pattern in SeenLetters
    /// lists the same four, so a new one has to be added there, too.
    /// </summary>
    static IEnumerable<(char Name, BaseModifier? Modifier)> Styles(GlyphoraEditable of) =>
        [('ᵇ', of.TextComponent!.GetModifier<BoldModifier>()), ('ⁱ', of.TextComponent!.GetModifier<ItalicModifier>()),
         ('ˢ', of.TextComponent!.GetModifier<StrikethroughModifier>()), ('ᵘ', of.TextComponent!.GetModifier<UnderlineModifier>())];
}
