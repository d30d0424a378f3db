using System.Numerics;
using Halvane.Tests.Selection;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Testing;
using static Halvane.EditAction;

namespace Halvane.Tests.Editor;

public sealed class EditingTests : EditorFixture
{
    [Fact]
    public void KeysOfTheWindowTypeUndoAndPaste()
    {
        var editor = Open("Low ");
        Type("tide at six");
        host.Press(Key.Return);
        Assert.Equal("Low tide at six\n", Drawn(editor));

        host.Press(Key.Z, Primary);
        host.Press(Key.Z, Primary);
        Assert.Equal("Low tide at |", Marked(editor));
        host.Press(Key.A, Primary);
        host.Press(Key.X, Primary);
        host.Press(Key.V, Primary);
        host.Press(Key.V, Primary);
        host.Press(Key.Backspace);
        Assert.Equal("Low tide at Low tide at|", Marked(editor));
    }

    [Fact]
    public void ATextIsSearchedAsSoonAsItsEditorHasIt()
    {
        var (editor, places) = (Add(), new TextRange[8]);
        var text = editor.TextComponent!;
        editor.Text = "low <b>sea</b>";
        Assert.Equal((1, new TextRange(4, 3)), (text.FindAll("sea", StringComparison.Ordinal, places), places[0]));
        editor.Text = "sea";
        editor.InsertText(", sea");
        Assert.Equal((2, "sea, sea"), (text.FindAll("sea", StringComparison.Ordinal, places), text.CaptureTextSnapshot().Text.ToString()));
    }

    /// <summary>A book with an editor for each chapter shows one of them, and replaces a word in all.</summary>
    [Theory]
    [InlineData("text set, then attached")]
    [InlineData("attached, then text set")]
    [InlineData("text set, attached, then styles added")]
    [InlineData("editor attached before the text component")]
    [InlineData("shown once, then text set")]
    public void AnEditorThatIsNotShownReadsItsTextAsOneThatIs(string way)
    {
        const string markup = "A <b>red</b> boat at sea";
        var (text, editor, places) = (host.Texts.Add("", 600, 200), new GlyphoraEditable(), new TextRange[9]);
        text.Node.Destroy();
        text = new Glyphora { Font = text.Font };
        var style = Style.Tag(new BoldModifier(), "b");
        if (way is not "text set, attached, then styles added") text.Styles.Add(style);
        if (way is not ("attached, then text set" or "shown once, then text set")) editor.Text = markup;
        var node = way is "editor attached before the text component" ? new Node("Chapter") { editor, text } : new Node("Chapter") { text, editor };
        if (way is "shown once, then text set")
        {
            host.Texts.Canvas.Add(node);
            Step();
            node.ActiveSelf = false;
        }
        if (editor.Text == "") editor.Text = markup;
        if (text.Styles.Count == 0) text.Styles.Add(style);

        Assert.Equal(1, text.FindAll("boat", StringComparison.Ordinal, places));
        Assert.Equal("A red boat at sea", editor.VisibleText);
        editor.Select(places[0].start, places[0].End);
        editor.InsertText("ship");
        Assert.Equal("A <b>red</b> ship at sea", editor.Text);
        Assert.Equal(1, text.FindAll("ship", StringComparison.Ordinal, places));
        editor.Undo();
        Assert.Equal(markup, editor.Text);

        if (node.Parent is null) host.Texts.Canvas.Add(node);
        node.ActiveSelf = true;
        Step();
        Assert.Equal((markup, "A red boat at sea"), (editor.Text, text.CaptureTextSnapshot().Text.ToString()));
    }

    [Theory, InlineData(1), InlineData(3000)]
    public void WhatIsFoundIsReplacedWholeAlsoWithASoftHyphenOrAnAccentOfItsOwn(int lines)
    {
        var (editor, places) = (Open(string.Concat(Enumerable.Repeat("The har\u00ADbour, <b>cafe\u0301</b> and caf\u00E9s\n", lines))), new TextRange[9000]);
        foreach (var (word, replacement, expected) in (ReadOnlySpan<(string, string, int)>)[("harbour", "port", lines), ("CAF\u00C9", "pub", 2 * lines)])
        {
            var count = editor.TextComponent!.FindAll(word, StringComparison.OrdinalIgnoreCase, places);
            Assert.Equal(expected, count);
            foreach (var place in places.Take(count).Reverse().Take(3))
            {
                editor.Select(place.start, place.End);
                editor.InsertText(replacement);
            }
        }
        Assert.EndsWith("The port, <b>pub</b> and pubs\n", editor.Text);
    }

    [Fact]
    public void WhatIsWrittenBeforeTheEditorIsShownStaysAndWithoutMarkupABackslashIsText()
    {
        var (editor, text) = (new GlyphoraEditable(), host.Texts.Add("", 600, 200));
        editor.InsertText("a");
        Assert.Equal("a", editor.Text);
        text.Language = "de";
        text.Node.Add(editor);
        Step();
        editor.HandleTextInput("\\_");
        Assert.Equal(("a\\_", "a\\_"), (editor.Text, editor.VisibleText));
    }

    [Fact]
    public void AnEditorIsWrittenInBeforeItIsShownAsItIsAfterwards()
    {
        var (shown, hidden, loose) = (Add(), Add(), new GlyphoraEditable());
        hidden.Node.ActiveSelf = false;
        foreach (var write in (Action<GlyphoraEditable>[])
        [
            static editor => { editor.InsertText("4"); editor.InsertText("5"); },
            static editor => { editor.DeletePrevious(); editor.DeletePrevious(); },
            static editor => { editor.Select(4, 7); editor.InsertText("2"); editor.InsertText("!"); },
            static editor => { editor.Select(4, 7); editor.DeleteSelection(); editor.Undo(); },
            static editor => { editor.MoveCaretTo(3); editor.InsertText("!"); editor.Undo(); editor.Redo(); editor.InsertText("?"); },
            static editor => { editor.Execute(MoveDocStart); editor.Execute(MoveRight); editor.Execute(SelectRight); },
            static editor => editor.SelectAll(),
            static editor => { editor.SelectAll(); editor.InsertText("4"); editor.InsertText("5"); },
        ])
        {
            foreach (var editor in (GlyphoraEditable[])[shown, hidden, loose])
            {
                editor.Text = "one two three";
                write(editor);
            }
            Assert.Equal((Marked(shown), Marked(shown)), (Marked(hidden), Marked(loose)));
        }

        // Its words and lines aren't known yet.
        hidden.Text = "one two three";
        hidden.MoveCaretTo(5);
        foreach (var action in (EditAction[])[MoveWordLeft, MoveLineEnd, MoveUp, SelectWordRight, DeleteWordPrev, DeleteWordNext, DeleteLineStart, DeleteLineEnd])
            hidden.Execute(action);
        hidden.Selectable.SelectWord(1);
        Assert.Equal("one t|wo three", Marked(hidden));
    }

    [Fact]
    public void WhatIsSelectedBeforeAFieldIsShownIsSelectedInTheWordsOfItsComponent()
    {
        var text = host.Texts.Add("one two three");
        var editor = new GlyphoraEditable();
        text.Node.ActiveSelf = false;
        text.Node.Add(editor);
        editor.Select(4, 7);
        editor.Execute(DeleteWordPrev);
        text.Node.ActiveSelf = true;
        Step();
        Assert.Equal("one  three", editor.Text);
    }

    [Fact]
    public void AFieldThatIsSwitchedOffCanBeGivenAnotherTextAndStyles()
    {
        var editor = Open();
        editor.Enabled = false;
        editor.Text = "A note";
        editor.SetStyle<BoldModifier>(2, 6, on: true);
        Step();
        Assert.Equal("A <b>note</b>", editor.Text);
    }

    [Fact]
    public void AClickFocusesAndPlacesTheCaretAndOneElsewhereEndsEditing()
    {
        var (editor, caret) = (Add(), new InputCaretRenderer());
        editor.Node.Add(new Node("Caret") { caret });
        (editor.Text, editor.CaretRenderer) = ("ebb and flow", caret);
        Step();
        host.Click(SelectionHost.Before(editor.Selectable, 4));
        Type("x");
        Assert.Equal("ebb x|and flow", Marked(editor));

        host.Click(new(5, 5));
        Type("y");
        Assert.Equal((false, false, caret, "ebb xand flow"), (editor.IsActive, caret.Enabled, editor.CaretRenderer, editor.Text));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void TheFirstClickOnALinkLeavesThePageWhereItIsOrGoesWhereThatLeads(bool leadsOn)
    {
        var editor = Add();
        (editor.ReadOnly, editor.Text) = (true, "<link=x>there</link>" + string.Concat(Enumerable.Repeat("\nline", 200)));
        var (text, clicked) = (editor.TextComponent!, 0);
        text.ScrollDocumentTo(0);
        Step(4);
        ((LinkModifier)text.GetStylesOfType<LinkModifier>().Single().Modifier!).LinkClicked += _ =>
        {
            clicked++;
            if (leadsOn) text.ScrollDocumentTo(500);
        };
        host.Click(SelectionHost.Before(editor.Selectable, 2));
        Step(4);
        Assert.Equal((1, leadsOn ? 500d : 0), (clicked, text.DocumentTop));
    }

    [Theory]
    [InlineData(false, false, "th|ere", 0)]
    [InlineData(false, true, "there|", 1)]
    [InlineData(true, false, "there|", 1)]
    public void AClickOnALinkFollowsItOnlyWithControlWhereTheTextCanBeChanged(bool isReadOnly, bool withControl, string expected, int expectedFollowed)
    {
        var followed = 0;
        var editor = Open("<link=x>there</link>");
        editor.ReadOnly = isReadOnly;
        Step();
        ((LinkModifier)editor.TextComponent!.GetStylesOfType<LinkModifier>().Single().Modifier!).LinkClicked += _ => followed++;
        if (withControl) host.Send(InputEvent.KeyDown(Key.LeftCtrl, Primary));
        host.Click(SelectionHost.Before(editor.Selectable, 2));
        Assert.Equal((expected, expectedFollowed), (Marked(editor), followed));
    }

    public static TheoryData<InteractiveModifierBase> ClickableWords =>
        [new InteractiveModifier(), new SpoilerModifier(), new InteractiveModifier { RoutingProfile = "observe" }, new InteractiveModifier { RoutingProfile = "default" }];

    [Theory, MemberData(nameof(ClickableWords))]
    public void APointerOnAWordThatReactsDoesToTheTextWhatItDoesElsewhere(InteractiveModifierBase modifier)
    {
        var (editor, told) = (Add(), new List<RangeInteractionKind>());
        editor.TextComponent!.Styles.Add(Style.Tag(new CompositeModifier(modifier, new UnderlineModifier()), "word"));
        editor.Text = "the <word>ferry</word> leaves";
        Step();
        modifier.Events.Activated += _ => told.Add(RangeInteractionKind.Activated);
        var (within, after) = (SelectionHost.Before(editor.Selectable, 6), SelectionHost.Before(editor.Selectable, 12));

        host.Click(within);
        Assert.Equal(("the fe|rry leaves", 1), (Marked(editor), told.Count));
        host.Click(within);
        Assert.Equal(("the [ferry] leaves", 2), (Marked(editor), told.Count));
        host.Wait(1);
        host.Drag(within, after);
        Assert.Equal(("the fe[rry le]aves", 2), (Marked(editor), told.Count));

        host.Tap(within);
        Assert.Equal(("the fe|rry leaves", 3), (Marked(editor), told.Count));
        host.Wait(1);
        host.Touch(InputEventKind.TouchDown, within);
        host.Wait(1);
        host.Touch(InputEventKind.TouchUp, within);
        Assert.Equal(("the [ferry] leaves", 3), (Marked(editor), told.Count));
        Assert.NotEmpty(host.Menu);

        modifier.Events.ContextRequested += interaction =>
        {
            told.Add(interaction.Kind);
            interaction.Handle();
        };
        host.Click(after);
        host.Click(within, PointerButton.Secondary);
        Assert.Equal(("the fe|rry leaves", 4), (Marked(editor), told.Count));
        host.Click(after);
        host.Touch(InputEventKind.TouchDown, within);
        host.Wait(1);
        host.Touch(InputEventKind.TouchUp, within);
        Assert.Equal(("the fe|rry leaves", 5), (Marked(editor), told.Count));

        editor.ReadOnly = true;
        host.Click(after);
        host.Click(within);
        Assert.Equal((modifier.RoutingProfile == "observe" ? "the fe|rry leaves" : "the ferry le|aves", 6), (Marked(editor), told.Count));
    }

    [Theory, InlineData(0.2f, "m|um"), InlineData(0.8f, "mu|m")]
    public void TheSecondButtonPutsTheCaretWhereTheFirstDoes(float share, string expected)
    {
        var editor = Open("mum");
        var at = Vector2.Lerp(SelectionHost.Before(editor.Selectable, 1), SelectionHost.Before(editor.Selectable, 2), share);
        foreach (var button in (PointerButton[])[PointerButton.Primary, PointerButton.Secondary])
        {
            editor.MoveCaretTo(3);
            host.Click(at, button);
            Assert.Equal(expected, Marked(editor));
        }
    }

    [Theory]
    [InlineData("a\r\nb\rc", "a\nb\nc")]
    [InlineData("a\0\tb\u007F", "a\tb")]
    public void TypedAndPastedTextIsCleaned(string input, string expected)
    {
        var editor = Open();
        Assert.False(editor.HandleTextInput(input + '\uD83D'));
        Paste(editor, input);
        Assert.Equal(expected + expected, editor.Text);
    }

    /// <summary>Without the line end between them, two words would be one.</summary>
    [Theory]
    [InlineData("Harbour Street 5\n1234 Seatown", "Harbour Street 5 1234 Seatown", "Harbour Street 51234 Seatown")]
    [InlineData("\r\na\r\n\r\nb\u2028😀\r\n", "a b 😀", "ab😀")]
    [InlineData("a \nb\n\tc\td\n \ne", "a b\tc\td e", "a b\tc\td e")]
    [InlineData("\n", "", "")]
    public void InAFieldOfOneLineAPastedLineEndBecomesASpace(string pasted, string expected, string withoutLineEnds)
    {
        var editor = Open("", new SingleLineBehavior());
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        foreach (var policy in Enum.GetValues<PlainTextPastePolicy>())
        {
            editor.PlainTextPaste = policy;
            Replace(() => Paste(editor, pasted), expected);
        }
        Replace(() => editor.InsertText(pasted, EditReasons.Paste), expected);
        Replace(() => editor.ReceiveDrop(editor.GetCaretScreenPosition(0, bottom: false), [], pasted), expected);
        Replace(() => Paste(editor, $"<b>{pasted.Replace("\n", "<br>")}</b>", ClipboardFormat.Html), expected.Length > 0 ? $"<b>{expected.Replace('\t', ' ')}</b>" : "");
        if (pasted.Contains(' '))
            Replace(() => Paste(editor, $"<table><tr><td>{pasted.Replace("\n", "<td>")}</table>", ClipboardFormat.Html), expected.Replace('\t', ' '));
        Replace(() => editor.InsertText(pasted), withoutLineEnds);
        editor.Behaviors.Add(new PasswordBehavior());
        Replace(() => Paste(editor, pasted), withoutLineEnds);

        void Replace(Action insert, string result)
        {
            editor.Text = "";
            insert();
            Assert.Equal(result, editor.Text);
        }
    }

    [Theory]
    [InlineData("ab👨‍👩‍👧", 7, "ab|", DeletePrev)]
    [InlineData("e\u0301x", 0, "|x", DeleteNext)]
    [InlineData("one two three", 7, "one | three", DeleteWordPrev)]
    [InlineData("one\ntwo three\nfour", 7, "one\n| three\nfour", DeleteLineStart)]
    [InlineData("one\ntwo three\nfour", 7, "one\ntwo|\nfour", DeleteLineEnd)]
    [InlineData("ab", 2, "ba|", TransposeChars)]
    [InlineData("abc", 1, "ba|c", TransposeChars)]
    [InlineData("ab", 2, "ab|", DeleteNext)]
    [InlineData("ab", 0, "|ab", DeletePrev, TransposeChars)]
    [InlineData("abcdef", 2, "ab|cdef", SelectRight, SelectRight, MoveLeft)]
    [InlineData("abc def", 7, "abc [def]", SelectWordLeft)]
    [InlineData("שלום", 0, "ש|לום", MoveLeft)]
    [InlineData("0123456\n0\n0123456", 5, "0123456\n0\n01234|56", MoveDown, MoveDown)]
    [InlineData("012\n345", 2, "|012\n345", MoveUp)]
    [InlineData("012\n\n345", 1, "0[12\n\n3]45", SelectDown, SelectDown)]
    [InlineData("0\n1\n2\n3\n4\n5", 0, "0\n1\n|2\n3\n4\n5", MovePageDown)]
    [InlineData("012\n345", 5, "012\n3[45]", SelectDocEnd)]
    public void ActionsMoveAndDelete(string text, int caret, string expected, params EditAction[] actions)
    {
        var editor = Open(text);
        editor.MoveCaretTo(caret);
        Run(editor, actions);
        Assert.Equal(expected, Marked(editor));
    }

    [Fact]
    public void LettersAreSwappedAlsoWhereTheirMarkupIsSeen()
    {
        var editor = Open();
        for (var place = 1; place <= 4; place++)
        {
            Assert.Equal(Swap(place, MarkupVisibility.Hidden), Swap(place, MarkupVisibility.RevealActiveRange));
            editor.Undo();
            Assert.Equal("x<b>ab</b>y", editor.Text);
        }

        string Swap(int place, MarkupVisibility visibility)
        {
            (editor.MarkupVisibility, editor.Text) = (MarkupVisibility.Hidden, "x<b>ab</b>y");
            editor.MoveCaretTo(place);
            editor.MarkupVisibility = visibility;
            Run(editor, TransposeChars);
            return editor.Text;
        }
    }

    /// <param name="caret">A place of the text without its markup.</param>
    /// <param name="back">What deleting the word before the caret leaves.</param>
    /// <param name="forward">What deleting the word behind it leaves.</param>
    [Theory]
    [InlineData("one two\nthree four", 4, "two\nthree four", "one \nthree four")]
    [InlineData("one two\nthree four", 7, "one \nthree four", "one twothree four")]
    [InlineData("one two\nthree four", 8, "one twothree four", "one two\nfour")]
    [InlineData("one \n\n  two", 3, " \n\n  two", "one\n\n  two")]
    [InlineData("one \n\n  two", 5, "one \n  two", "one \n  two")]
    [InlineData("one \n\n  two", 8, "one \n\ntwo", "one \n\n  ")]
    [InlineData("one\n👨‍👩‍👧\ntwo", 4, "one👨‍👩‍👧\ntwo", "one\n\ntwo")]
    [InlineData("<b>one</b>\n<b>two</b>", 3, "\n<b>two</b>", "<b>one</b><b>two</b>")]
    [InlineData("<b>one</b>\n<b>two</b>", 4, "<b>one</b><b>two</b>", "<b>one</b>\n")]
    [InlineData("one four\n\n- alpha\n- beta", 4, "four\n\n- alpha\n- beta", "one \n\n- alpha\n- beta")]
    [InlineData("- alpha\n- beta", 6, "- alpha\nbeta", "- alpha\n- ")]
    [InlineData("- alpha\n- beta", 6, "- alpha\nbeta", "- alpha\n- ", MarkupVisibility.RevealActiveRange)]
    [InlineData("- alpha\n- beta", 5, "- \n- beta", "- alphabeta")]
    [InlineData("- alpha\n- beta", 5, "- \n- beta", "- alpha- beta", MarkupVisibility.Raw)]
    [InlineData(@"\begin{tabular}{ll}a&b\\c&d\end{tabular}", 2, @"\begin{tabular}{ll}a&b\\c&d\end{tabular}", @"\begin{tabular}{ll}a&\\c&d\end{tabular}")]
    [InlineData(@"\begin{tabular}{ll}a&b\\c&d\end{tabular}", 3, @"\begin{tabular}{ll}a&\\c&d\end{tabular}", @"\begin{tabular}{ll}a&b\\c&d\end{tabular}")]
    public void DeletingAWordLeavesTheLinesAround(string markup, int caret, string back, string forward, MarkupVisibility visibility = MarkupVisibility.Hidden)
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.TextComponent.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        foreach (var (action, expected) in new[] { (DeleteWordPrev, back), (DeleteWordNext, forward) })
        {
            (editor.MarkupVisibility, editor.Text) = (MarkupVisibility.Hidden, markup);
            editor.MoveCaretTo(caret);
            editor.MarkupVisibility = visibility;
            Step();
            Run(editor, action);
            Assert.Equal(expected, editor.Text);
        }
    }

    [Fact]
    public void TheCaretStandsAtEdgesInLigaturesAndOnEmptyLines()
    {
        var editor = Open("fi\n\nשלום\n");
        var carets = Enumerable.Range(0, 10).Select(editor.CaretRectAt).ToArray();
        Assert.Equal(-300, carets[0].X);
        Assert.Equal((carets[0].X + carets[2].X) / 2, carets[1].X, tolerance: 2);
        Assert.Equal([0, 0, 0, 1, 2, 2, 2, 2, 2, 3], carets.Select(caret => (int)MathF.Round((carets[0].Y - caret.Y) / carets[0].Height)));
        Assert.True(carets[4].X > carets[5].X && carets[7].X > carets[8].X);
        Assert.Equal(editor.CaretRectAt(9), editor.CaretRenderer!.CaretRect);

        var scrolled = (float)editor.TextComponent!.DocumentTop;
        editor.Text = "";
        Step();
        Assert.Equal(carets[0].X, editor.CaretRenderer.CaretRect.X);
        Assert.Equal(carets[0].Y - scrolled, editor.CaretRenderer.CaretRect.Y, tolerance: 1);
    }

    [Fact]
    public void EnterBeginsALineAlsoInAnEmptyText()
    {
        var editor = Open();
        var first = editor.CaretRenderer!.CaretRect;
        Run(editor, InsertNewline, InsertNewline);
        Assert.Equal(first.Y - 2 * first.Height, editor.CaretRenderer.CaretRect.Y, tolerance: 5);
        Run(editor, MoveUp);
        Assert.Equal("\n|\n", Marked(editor));
    }

    [Fact]
    public void TheCaretOfAnEmptyTextStandsWhereTheFirstLetterWillBegin()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.WholeText(new DirectionModifier { Direction = TextDirection.RightToLeft }));
        Step();
        Assert.Equal(300, editor.CaretRenderer!.CaretRect.X, tolerance: 5);
        Type("a");
        Run(editor, DeletePrev);
        Assert.Equal(300, editor.CaretRenderer.CaretRect.X, tolerance: 5);
    }

    [Theory]
    [InlineData("🇳🇴", 40, 78)]
    [InlineData("क्", 80, 0)]
    public void ALongRowOfJoinedCharactersIsNotCutApart(string piece, int count, int last)
    {
        var rope = new Rope();
        rope.InsertAtCodepoint(0, string.Concat(Enumerable.Repeat(piece, count)));
        Assert.Equal((last, 2 * count), (GraphemeNavigator.Previous(rope, 2 * count), GraphemeNavigator.Next(rope, last)));
    }

    [Fact]
    public void SpacesBeyondTheEndOfALineDontTakeTheCaretOutOfTheField()
    {
        var editor = Open();
        editor.InsertText(new string(' ', 90));
        Step();
        Assert.InRange(editor.CaretRenderer!.CaretRect.X, 0, 300);
    }

    [Fact]
    public void AtTheEndOfAWrappedLineTheCaretStaysOnIt()
    {
        var editor = Open(string.Concat(Enumerable.Repeat("wave ", 12)));
        Run(editor, MoveDocStart, MoveLineEnd);
        var (end, above) = (editor.CaretPosition, editor.CaretRenderer!.CaretRect);
        Run(editor, MoveLeft, MoveRight);
        Assert.Equal(end, editor.CaretPosition);
        Assert.True(above.X > 0 && editor.CaretRenderer.CaretRect.X == -300 && editor.CaretRenderer.CaretRect.Y < above.Y);
    }

    [Theory, InlineData(4), InlineData(6), InlineData(7)]
    public void BesideAWordThatRunsTheOtherWayTheCaretStaysWhereItWasPut(int letter)
    {
        var editor = Open("abc אבג def\nabc אבג def");
        var bounds = new List<Rect>();
        editor.TextComponent!.GetRangeBounds(letter, letter + 1, bounds);
        host.Click(SelectionHost.Before(editor.Selectable, letter));
        foreach (var move in (ReadOnlySpan<EditAction>)[Ignore, MoveDown, MoveUp])
        {
            Run(editor, move);
            Assert.Equal(bounds[0].XMin, editor.CaretRenderer!.CaretRect.X, 0.1f);
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(30_000)]
    public void TheCaretIsScrolledIntoView(int lines)
    {
        var editor = Open(string.Concat(Enumerable.Repeat("a <b>wave</b>\n", lines)));
        Step(3);
        Type("end");
        AssertInView();
        Run(editor, MoveUp, MoveLineEnd, DeleteWordPrev);
        Assert.EndsWith("a <b>wave</b>\na \nend", editor.Text);
        Run(editor, MoveDocStart);
        Step(3);
        AssertInView();
        Assert.Equal(0, editor.TextComponent!.DocumentTop);

        void AssertInView()
        {
            Assert.True(editor.CaretRenderer!.Enabled);
            Assert.InRange(editor.CaretRenderer.CaretRect.Center.Y, -100, 100);
        }
    }

    [Theory]
    [InlineData(DeleteWordPrev, "one two \nthree |")]
    [InlineData(DeleteLineStart, "one two \n|")]
    [InlineData(MoveLineEnd, "one two \nthree four|")]
    [InlineData(MoveWordLeft, "one two \nthree |four")]
    [InlineData(MoveUp, "one two |\nthree four")]
    public void AKeyGoesByWhatWasTypedJustBeforeIt(EditAction action, string expected)
    {
        var editor = Open("one two ");
        foreach (var typed in (string[])["\n", "three ", "four"]) editor.HandleTextInput(typed);
        editor.Execute(action);
        Assert.Equal(expected, Marked(editor));
    }

    [Theory]
    [InlineData(DeleteWordPrev, "\nthe |\n")]
    [InlineData(DeleteLineEnd, "\nthe last|\n")]
    [InlineData(MoveDown, "\nthe last\n|")]
    [InlineData(MoveLineStart, "\n|the last\n")]
    [InlineData(MovePageUp, null)]
    public void KeysGoFromTheCaretHoweverFarTheUserHasScrolledAway(EditAction action, string? expected)
    {
        var start = string.Concat(Enumerable.Repeat("a red wave\n", 30_000));
        var editor = Open(start + "the last\n");
        Run(editor, MoveLeft);
        Step(3);
        editor.TextComponent!.ScrollDocumentTo(0);
        Step(3);
        editor.Execute(action);
        if (expected is not null) Assert.Equal(expected, Marked(editor)[(start.Length - 1)..]);
        Assert.InRange(editor.CaretPosition, start.Length - 200, editor.CodepointCount);
        Step(3);
        Assert.True(editor.CaretRenderer!.Enabled);
    }

    [Theory, InlineData(MoveDocStart), InlineData(MoveDocEnd)]
    public void AKeyThatCannotMoveTheCaretOnShowsIt(EditAction action)
    {
        var editor = Open(string.Concat(Enumerable.Repeat("a red wave\n", 100)));
        var text = editor.TextComponent!;
        Run(editor, action);
        Step(3);
        var top = text.DocumentTop;
        text.ScrollDocumentTo(text.MaxDocumentTop / 2);
        Step(3);
        Run(editor, action);
        Step(3);
        Assert.Equal(top, text.DocumentTop);
    }

    /// <summary>The user goes on typing in the field for the search.</summary>
    [Theory, InlineData(100), InlineData(30_000)]
    public void WhatASearchSelectsIsScrolledToWhileAnotherFieldHasTheFocus(int lines)
    {
        var editor = Add();
        editor.Text = string.Concat(Enumerable.Repeat("a red wave\n", lines));
        Open();
        var text = editor.TextComponent!;
        foreach (var line in (int[])[lines / 2, lines - 1, 3, 3])
        {
            text.ScrollDocumentTo(text.MaxDocumentTop / 3);
            editor.Select(line * 11 + 2, line * 11 + 5);
            Step(4);
            AssertSeen(editor);
        }
        var top = text.DocumentTop;
        text.ScrollDocumentTo(top + 50);
        Step(4);
        Assert.Equal(top + 50, text.DocumentTop, 0.1);

        // Who replaces something elsewhere isn't taken there.
        editor.Select(lines * 11 - 5, lines * 11 - 1);
        editor.InsertText("tide");
        Step(4);
        Assert.Equal(top + 50, text.DocumentTop, 0.1);

        // Who takes it back sees what that was, and who brings it again.
        foreach (var replay in (Action[])[editor.Undo, editor.Redo])
        {
            text.ScrollDocumentTo(0);
            replay();
            Step(4);
            AssertSeen(editor);
        }
        using (editor.BeginUndoStep())
            foreach (var place in (int[])[lines * 11 - 5, 2])
            {
                editor.Select(place, place + 1);
                editor.InsertText("W");
            }
        Step(4);
        text.ScrollDocumentTo(50);
        editor.Undo();
        Step(4);
        Assert.Equal(50, text.DocumentTop, 0.1);

        editor.Behaviors.Add(new SingleLineBehavior());
        editor.Text = string.Concat(Enumerable.Repeat("a red wave ", 50));
        foreach (var word in (int[])[40, 10, 10])
        {
            text.ScrollDocumentBy(300, 0);
            editor.Select(word * 11 + 2, word * 11 + 5);
            Step(4);
            AssertSeen(editor);
        }

        static void AssertSeen(GlyphoraEditable editor)
        {
            var seen = editor.TextComponent!.ViewportRect;
            foreach (var place in (int[])[editor.SelectionStart, editor.SelectionEnd])
            {
                var caret = editor.CaretRectAt(place);
                Assert.InRange(caret.Center.Y, seen.YMin, seen.YMax);
                Assert.InRange(caret.X, seen.XMin, seen.XMax);
            }
        }
    }

    [Fact]
    public void AFieldOfOneLineScrollsSidewaysAndBackWhenItIsLeft()
    {
        var editor = Open("", new SingleLineBehavior());
        editor.TextComponent!.WordWrap = false;
        Type(new('m', 40));
        Assert.InRange(editor.CaretRenderer!.CaretRect.X, 280, 300);
        host.Press(Key.Return);
        Assert.Equal((false, 0), (editor.IsActive, editor.TextComponent.DocumentLeft));
    }

    [Fact]
    public void TheCaretBlinksOnlyWhileNothingHappensAndWaitingAllocatesNothing()
    {
        var editor = Open("x");
        host.Wait(0.6f);
        Assert.False(IsDrawn());
        Type("y");
        Assert.True(IsDrawn());

        Step(3);
        Assert.Equal(0, TakenMemory.By(() => Step(20)));

        bool IsDrawn()
        {
            var (picture, head) = (host.Texts.Draw(), editor.GetCaretScreenPosition(editor.CaretPosition, bottom: false));
            return picture[(int)head.X, (int)head.Y - 2] != picture[0, 0];
        }
    }

    [Fact]
    public void EventsComeOnceAFrameAndAChangeFromOneOfThemWaitsForTheNext()
    {
        var editor = Open();
        var heard = new List<string>();
        editor.TextChanged += () => heard.Add("text");
        editor.ValueChanged += heard.Add;
        editor.DocumentChanged += heard.Add;
        editor.SelectionChanged += (start, end) => heard.Add($"{start}-{end}");
        editor.InsertText("a");
        editor.InsertText("b");
        editor.ApplyStyleRange<BoldModifier>(0, 1);
        Step(2);
        Assert.Equal(["text", "<b>a</b>b", "input.type", "0-1"], heard);

        editor.ValueChanged += value => editor.InsertText(value == "x" ? "y" : "");
        editor.Text = "x";
        Step(3);
        Assert.Equal(["x", "xy"], heard.Where(text => text.StartsWith('x')));
        AssertLogged("Text was modified inside");
    }

    [Fact]
    public void AReadOnlyEditorMovesAndCopiesOnly()
    {
        var editor = Open("calm");
        Type("!");
        editor.ReadOnly = true;
        Run(editor, EditAction.SelectAll, Cut, EditAction.Paste, Undo, DeletePrev, Copy);
        Type("x");
        editor.ToggleStyle<BoldModifier>();
        editor.InsertMarkupText("<b>x</b>");
        Assert.Equal(("calm!", "calm!"), (editor.Text, SelectionHost.Copied));
    }

    [Fact]
    public void AFilterThatMovesTheCaretCancelsTheEditAndOneThatChangesItMakesItInexact()
    {
        var editor = Open("ab");
        Assert.True(editor.HandleTextInput("c"));
        editor.InputFilter.Subscribe((ref edit) =>
        {
            if (edit.text == "x") editor.MoveCaretTo(0);
            edit.text = edit.text!.ToUpperInvariant();
        });
        Assert.False(editor.HandleTextInput("d"));
        Assert.False(editor.HandleTextInput("x"));
        Assert.Equal("|abcD", Marked(editor));
    }

    [Fact]
    public void SavedStateComesBackInAnotherEditor()
    {
        var first = Open(string.Concat(Enumerable.Repeat("<i>gull</i>\n", 20)));
        first.Select(60, 52);
        Step(2);
        var bundle = new Dictionary<string, object?>();
        first.SaveState(bundle);

        var second = Add();
        second.RestoreState(bundle);
        Step(2);
        Assert.Equal((first.Text, first.Selection), (second.Text, second.Selection));
        Assert.True(second.TextComponent!.DocumentTop > 0);
        Assert.Equal(first.TextComponent!.DocumentTop, second.TextComponent.DocumentTop);

        second.RestoreState(new Dictionary<string, object?> { ["glyphora.text"] = 5, ["glyphora.anchor"] = 999 });
        Assert.Equal((first.Text, new TextSelection(100, 0)), (second.Text, second.Selection));
    }

    [Theory]
    [InlineData("")]
    [InlineData("one\n")]
    [InlineData("one\n\n")]
    public void OnAnEmptyLineTheCaretStandsWhereItsFirstLetterWillBegin(string above)
    {
        var editor = Open(above);
        editor.TextComponent!.HorizontalAlignment = HorizontalAlignment.Right;
        foreach (var look in (BaseModifier[])
        [
            new AlignmentModifier { Align = HorizontalAlignment.Left }, new LineHeightModifier { HeightValue = UnitValue.Percent(130) },
            new ParagraphSpacingModifier { Before = UnitValue.Absolute(3), After = UnitValue.Absolute(5) }, new IndentModifier { Indent = UnitValue.Percent(10) },
            new SizeModifier { Size = UnitValue.Percent(50) }, new TextBoxTrimModifier { OverEdge = TextOverEdge.CapHeight, UnderEdge = TextUnderEdge.Baseline },
        ])
            editor.TextComponent.Styles.Add(Style.WholeText(look));
        Step(2);
        var caret = editor.CaretRectAt(above.Length);
        Type("i");
        Assert.Equal(caret, editor.CaretRectAt(above.Length));
    }

    [Fact]
    public void InAJustifiedLineTheCaretStandsAtTheWordThatItIsBehind()
    {
        var editor = Open("שלום עולם טוב מאוד לכולם כאן היום הזה");
        editor.TextComponent!.HorizontalAlignment = HorizontalAlignment.Justify;
        Step();
        var letters = new List<Rect>();
        editor.TextComponent.GetRangeBounds(3, 4, letters);
        Assert.Equal(letters[0].XMin, editor.CaretRectAt(4).X, 0.1f);
    }

    [Theory]
    [InlineData(10)]
    [InlineData(10000)]
    public void APlaceThatIsReadStaysWhenTheEditorIsSwitchedOffOrHiddenForAWhileButAnotherTextBeginsAnew(int threshold)
    {
        GlyphoraSettings.VirtualizationThreshold = threshold;
        var editor = Open();
        editor.Defocus();
        foreach (var set in (Action<bool>[])[on => editor.Enabled = on, on => editor.Node.ActiveSelf = on])
        {
            editor.Text = string.Join('\n', Enumerable.Repeat("a", 100));
            Step(2);
            var text = editor.TextComponent!;
            foreach (var place in (double[])[1000, double.PositiveInfinity])
            {
                text.ScrollDocumentTo(place);
                Step();
                var read = text.DocumentTop;
                set(false);
                Step();
                set(true);
                Step(2);
                Assert.Equal(read, text.DocumentTop, 0.1);
            }
            set(false);
            editor.Text += "b";
            Step();
            set(true);
            Step(2);
            Assert.Equal(0, text.DocumentTop);
        }
    }

    [Fact]
    public void ThePlatformIsAnsweredInUtf16()
    {
        var editor = Open("😀 sea\nשלום");
        editor.Select(2, 5);
        editor.GetCharSelection(out var start, out var length);
        Assert.Equal((3, 3, false), (start, length, editor.IsCharBoundary(1)));
        Assert.Equal([2, 0, 3, 6, -1], ((int[][])[[0, 0, 0, 0], [2, 0, 1, 0], [4, 1, 0, 2], [4, 1, 0, 3], [0, 2, 0, 0]])
            .Select(query => editor.TokenizerQuery(query[0], query[1], query[2], query[3])));
        Assert.Equal((1, 2), (editor.WritingDirectionAtCharIndex(3), editor.WritingDirectionAtCharIndex(8)));

        Assert.True(editor.TryGetFirstScreenRectForCharRange(3, 100, out var rect));
        Assert.Equal(3, editor.ClosestCharIndexAtScreenPoint(new(rect.XMin, rect.Center.Y)));
        Assert.Equal(6, editor.ClosestCharIndexAtScreenPoint(new(rect.XMax, rect.Center.Y)));
    }

    [Theory]
    [InlineData("<b>Minutes</b>\nTom", 8, "Minutes\nTom")]
    [InlineData("<b>one</b>\n\n<b>two</b>", 8, "one\n\ntwo")]
    [InlineData("<b>one</b> two", 4, "one two")]
    public void BoldWordsThatAreSelectedWithLineEndsOrTheSpaceBehindThemAreBold(string markup, int end, string expected)
    {
        var editor = Open(markup);
        editor.Select(0, end);
        Step();
        Assert.True(editor.IsStyleActive<BoldModifier>());
        Assert.False(editor.ToggleStyle<BoldModifier>());
        Assert.Equal(expected, editor.Text);
    }

    [Fact]
    public void TheWheelScrollsAnEditorAsFarAsAList()
    {
        var text = Open(string.Join('\n', Enumerable.Repeat("a", 40))).TextComponent!;
        text.ScrollDocumentTo(0);
        Step();
        host.Send(InputEvent.MouseMove(UiScreen.ToScreen(text.Node.TransformPoint(default))), InputEvent.Wheel(new(0, -2)));
        Assert.Equal(2 * new ScrollRect().ScrollSensitivity, text.DocumentTop, 0.1);
    }

    [Theory]
    [InlineData(10000)]
    [InlineData(10)]
    public void TheCaretStaysInViewWhenTheTextGetsLargerButNotForWhoHasScrolledAway(int threshold)
    {
        GlyphoraSettings.VirtualizationThreshold = threshold;
        var editor = Open(string.Join('\n', Enumerable.Repeat("a", 12)));
        var text = editor.TextComponent!;
        foreach (var scrollsAway in new[] { false, true })
        {
            text.FontSize = 20;
            Step(2);
            if (scrollsAway) text.ScrollDocumentTo(0);
            text.FontSize = 40;
            Step(2);
            Assert.Equal(!scrollsAway, text.DocumentTop > 300);
            // Nor is he taken back when he scrolls and something changes at once.
            text.FontSize = 39;
            text.ScrollDocumentTo(0);
            Step(2);
            Assert.Equal(0, text.DocumentTop);
        }
    }

    [Fact]
    public void EachPageOfALongTextIsAsLongAsTheOthers()
    {
        GlyphoraSettings.VirtualizationThreshold = 5000;
        var editor = Open(string.Join('\n', Enumerable.Repeat(new string('x', 50), 600)));
        editor.TextComponent!.FontSize = 10;
        editor.MoveCaretTo(0);
        Step(2);
        var lines = new List<int>();
        foreach (var action in (ReadOnlySpan<EditAction>)[MovePageDown, MovePageUp])
            for (var (i, last) = (0, editor.CaretPosition); i < 35; i++, last = editor.CaretPosition)
            {
                Run(editor, action);
                lines.Add(Math.Abs(editor.CaretPosition - last));
            }
        Assert.InRange(Assert.Single(lines.Distinct()), 10 * 51, 16 * 51);
    }

    [Fact]
    public void PageDownAtTheEndOfALongTextLeavesThePageAroundItWhereItIs()
    {
        GlyphoraSettings.VirtualizationThreshold = 5000;
        var editor = Open(string.Join('\n', Enumerable.Repeat(new string('x', 50), 600)));
        var (text, content) = (editor.TextComponent!, new Node("Page", rect: UiRect.Box(600, 9000)));
        var (view, scroll) = (text.Node.Parent!, new ScrollRect { Content = content.Rect });
        view.Add(content);
        view.Add(scroll);
        text.Node.SetParent(content);
        (text.FontSize, text.Rect.SizeDelta) = (10, new(600, 8200));
        text.Node.Add(new ScrollRectRangeViewport { ScrollRect = scroll });
        editor.Activate();
        editor.MoveCaretTo(editor.CodepointCount);
        Step(3);
        var place = scroll.VerticalPosition;
        Run(editor, MovePageDown, MoveDown);
        Assert.Equal(place, scroll.VerticalPosition);
    }

    [Fact]
    public void WhoScrollsTheListAroundATextIsNotTakenBackToTheCaret()
    {
        var editor = Open(string.Join('\n', Enumerable.Repeat("a", 50)));
        var text = editor.TextComponent!;
        var scroll = new ScrollRect { Content = text.Rect };
        text.Node.Parent!.Add(scroll);
        text.Rect.SizeDelta = new(600, 3000);
        text.Node.Add(new ScrollRectRangeViewport { ScrollRect = scroll });
        editor.MoveCaretTo(0);
        Step(3);
        foreach (var place in (float[])[0.5f, 0])
        {
            scroll.VerticalPosition = place;
            Step(3);
            Assert.Equal((place, 2800 * (1 - place)), (scroll.VerticalPosition, (float)text.DocumentTop));
        }
    }

    [Fact]
    public void ANoteThatGrowsInAListScrollsTheListAndNotItself()
    {
        var editor = Open("a");
        var text = editor.TextComponent!;
        text.Rect.Pivot = new(0.5f, 1);
        text.Node.Add(new SizeFitter { Height = SizeFit.Preferred });
        var scroll = new ScrollRect { Content = text.Rect };
        text.Node.Parent!.Add(scroll);
        for (var i = 0; i < 12; i++)
        {
            editor.InsertText("\nb");
            Step(2);
        }
        Assert.Equal((0, default), (scroll.VerticalPosition, text.WindowLocalOffset));

        scroll.VerticalPosition = 1;
        Step(3);
        Assert.Equal((1, default), (scroll.VerticalPosition, text.WindowLocalOffset));
        editor.MoveCaretTo(0);
        Step(2);
        editor.MoveCaretTo(editor.CodepointCount);
        Step(2);
        Assert.Equal((0, default), (scroll.VerticalPosition, text.WindowLocalOffset));
    }

    [Theory, InlineData(0), InlineData(25), InlineData(50)]
    public void ANewNoteIsWrittenWhereItStandsInTheList(int place)
    {
        var list = new Node("List", rect: UiRect.Row(0)) { new ColumnLayout { ControlsWidth = true, ControlsHeight = true }, new SizeFitter { Height = SizeFit.Preferred } };
        var scroll = new ScrollRect { Content = list.Rect };
        host.Texts.Canvas.Add(new Node("View", rect: UiRect.Box(600, 200)) { new RectMask(), scroll, list });
        for (var i = 0; i < 50; i++) AddNote("a\nb");
        Step(2);
        Assert.Equal(1, scroll.VerticalPosition);
        var note = AddNote("");
        note.Node.SiblingIndex = place;
        EventSystem.Current!.Select(note.Node);
        Step(3);
        Assert.Equal(1 - place / 50f, scroll.VerticalPosition, 0.05f);

        note.InsertText("x\ny");
        Step(3);
        var shown = list.Rect!.AnchoredPosition;
        note.InsertText("z");
        Step(3);
        Assert.Equal(shown, list.Rect.AnchoredPosition);

        GlyphoraEditable AddNote(string content)
        {
            var editor = new GlyphoraEditable();
            list.Add(new Node("Note") { new Glyphora { Text = content, Font = Components.TextHost.Regular, FontSize = 20 }, editor });
            return editor;
        }
    }

    [Fact]
    public void WhoSearchesWhenTheTextHasChangedMarksWhatHeFinds()
    {
        var (editor, hits, found) = (Open("a cat"), new MutableRangeSource(), new TextRange[9]);
        var text = editor.TextComponent!;
        text.Styles.Add(Style.FromSource(hits, new HighlightModifier()));
        Step();
        editor.ValueChanged += _ =>
        {
            var count = text.FindAll("cat", StringComparison.Ordinal, found);
            hits.SetRanges(text.CaptureTextSnapshot().Revision, found.Take(count));
        };
        editor.MoveCaretTo(0);
        host.Send(InputEvent.Typed("not "));
        Assert.Equal([new TextRange(6, 3)], hits.CaptureEntities().Select(entity => entity.Segments[0].Range));
    }

    [Theory]
    [InlineData("low <b>tide</b> x", 8, EditAction.DeletePrev, "e", "low <b>tide</b> x")]
    [InlineData("low <b>tide</b> x", 7, EditAction.DeleteNext, "al", "low <b>tidal</b> x")]
    [InlineData("low <b><i>t</i></b> x", 5, EditAction.DeletePrev, "z", "low <b><i>z</i></b> x")]
    [InlineData("low <b>tide</b>s x", 9, EditAction.DeletePrev, "z", "low <b>tide</b>z x")]
    public void WhatTakesThePlaceOfTheLastLetterHasItsStyles(string markup, int caret, EditAction deletion, string typed, string expected)
    {
        var editor = Open(markup);
        editor.MoveCaretTo(caret);
        Run(editor, deletion);
        Type(typed);
        Assert.Equal(expected, editor.Text);
        // Who goes away and comes back is behind the word.
        Run(editor, deletion, EditAction.MoveDocStart);
        Assert.False(editor.HasPendingTypingStyles);
    }

    [Theory]
    [InlineData("<b>Tide</b> x", 0, "AB<b>Tide</b> x", "<b>ABTide</b> x")]
    [InlineData("<b>Tide</b> x", 4, "<b>Tide</b>AB x", "<b>TideAB</b> x")]
    [InlineData("<link=a>Tide</link> x", 0, "AB<link=a>Tide</link> x", "<link=a>ABTide</link> x")]
    [InlineData("<link=a>Tide</link> x", 4, "<link=a>Tide</link>AB x", "<link=a>TideAB</link> x")]
    public void WhatIsTypedAtAnEndOfAStyleIsPlainUnlessAProgramGivesItThatStyle(string markup, int caret, string plain, string styled)
    {
        Assert.Equal((plain, styled), (Write(goesOn: false), Write(goesOn: true)));

        string Write(bool goesOn)
        {
            var editor = Open(markup);
            BaseModifier style = markup.StartsWith("<b", StringComparison.Ordinal) ? new BoldModifier() : new LinkModifier();
            if (goesOn) editor.SelectionChanged += (_, _) => editor.ApplyStyle(style, parameter: style is LinkModifier ? "a" : null);
            editor.MoveCaretTo(caret);
            Step();
            Type("AB");
            return editor.Text;
        }
    }

    [Fact]
    public void AFieldOfOneLineDoesNotWrap()
    {
        var single = new SingleLineBehavior();
        var editor = Open("the.lighthouse.keeper@harbour.example the.ferryman@harbour.example", single);
        var text = editor.TextComponent!;
        Assert.Equal(1, text.Buffers!.lines.count);
        editor.Enabled = false;
        Step();
        Assert.Equal(1, text.Buffers.lines.count);
        editor.Enabled = true;
        editor.Behaviors.Remove(single);
        Step();
        Assert.NotEqual(1, text.Buffers.lines.count);
    }

    [Fact]
    public void WhoSetsTheTextBelowAnEditorIsToldWhereItBelongs()
    {
        var editor = Open("shown");
        editor.TextComponent!.Text = "set on the text";
        AssertLogged("Set GlyphoraEditable.Text instead");
        editor.Node.ActiveSelf = false;
        editor.TextComponent.Text = "set while it was away";
        editor.Node.ActiveSelf = true;
        AssertLogged("Set GlyphoraEditable.Text instead");
    }

    [Fact]
    public void ATableInAnEditorIsLaidOutAsInAText()
    {
        const string Table = "x\n\\begin{tabular}{|l|r|}Day & Hours\\\\ <b>Monday</b> & 6\\\\ & \\end{tabular}\ny";
        var editor = Add();
        var plain = host.Texts.Add("", 600, 200);
        foreach (var text in (GlyphoraBase[])[editor.TextComponent!, plain]) text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        plain.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        (editor.Text, plain.Text) = (Table, Table);
        Step();
        Assert.Equal(Places(plain), Places(editor.TextComponent!));

        editor.MoveCaretTo(editor.VisibleText.IndexOf('6') + 1);
        editor.InsertText("0 to 70");
        plain.Text = editor.Text;
        Step();
        Assert.Contains("60 to 70", plain.Text);
        Assert.Equal(Places(plain), Places(editor.TextComponent!));

        static (int, float, float)[] Places(GlyphoraBase text) =>
            [.. text.Buffers!.positionedGlyphs.Span.ToArray().Select(glyph => (glyph.glyphId, MathF.Round(glyph.x, 1), MathF.Round(glyph.y, 1)))];
    }

    [Fact]
    public void UpAndDownLeadFromRowToRowOfATable()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        editor.Text = "x\n\\begin{tabular}{ll}Monday & 6\\\\Tuesday & 7\\end{tabular}\ny";
        Step();
        editor.MoveCaretTo(editor.VisibleText.IndexOf('6'));
        Step();
        Assert.Equal(["7", "y", "7", "6", "x"], ((EditAction[])[EditAction.MoveDown, EditAction.MoveDown, EditAction.MoveUp, EditAction.MoveUp, EditAction.MoveUp]).Select(move =>
        {
            Run(editor, move);
            var place = editor.CaretPosition;
            return editor.Read(place, place + 1) is { Length: > 0 } next && char.IsLetterOrDigit(next[0]) ? next : editor.Read(place - 1, place);
        }));
    }

    [Fact]
    public void AnEditIsReadOnceForAllWhoAskBeforeTheFrame()
    {
        var editor = Open(string.Concat(Enumerable.Repeat("The ferry leaves.\n", 2000)));
        var (text, readings) = (editor.TextComponent!, 0);
        text.DirtyFlagsChanged += _ => readings++;
        editor.InsertText("A boat. ");
        readings = 0;
        var places = new TextRange[100];
        Assert.Equal(100, text.FindAll("ferry", StringComparison.Ordinal, places));
        Assert.Equal(places, places.Select(text.ToSnapshot));
        Assert.InRange(readings, 1, 5);
    }

    [Theory]
    [InlineData(MathDelimiters.LatexDisplay, @"\[x^2\]", "\uFFFC")]
    [InlineData(MathDelimiters.LatexInline, @"a \(x^2\)", "a \uFFFC")]
    [InlineData(MathDelimiters.LatexDisplay, @"\[x\(", @"\[x\(")]
    public void FormulasBetweenBackslashesAreSomeInAnEditorToo(MathDelimiters delimiters, string markup, string shown)
    {
        var editor = Add();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MathParseRule { Delimiters = delimiters }, new EmptyModifier()));
        editor.Text = markup;
        Assert.Equal((markup, shown), (editor.Text, editor.VisibleText));
    }
}
