/*
 * Checks how edits are grouped into undo steps and that undo and redo restore the exact source,
 * tags included. A test edits, then calls UndoAll, which undoes to the end and returns the text
 * after each step, newest step first; comparing that list shows both the number of steps and where
 * they were cut. Small cases spell out the list. Others make a seeded random run of edits and
 * compare just the ends, since the states between are not known beforehand.
 */
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using static Halvane.EditAction;

namespace Halvane.Tests.Editor;

public sealed class UndoTests : EditorFixture
{
    /// <summary>
    /// Returns one text per step: the first entry is the text before the latest edit, the last one
    /// is where the history begins. An empty list means there was nothing to undo. Afterwards the
    /// undone steps can still be redone, which several tests rely on.
    /// </summary>
    List<string> UndoAll(GlyphoraEditable editor)
    {
        var texts = new List<string>();
        while (editor.CanUndo)
        {
            Run(editor, Undo);
            texts.Add(editor.Text);
        }
        return texts;
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden)]
    [InlineData(MarkupVisibility.Raw)]
    public void TypingIsUndoneByWordsPausesAndMoves(MarkupVisibility visibility)
    {
        var editor = Open();
        editor.MarkupVisibility = visibility;
        Type("low ti");
        // The pause cuts a word in two: without it, "tide" would be one step and "low ti" would be
        // missing from the list below.
        host.Wait(0.6f);
        Type("de");
        Run(editor, MoveLeft, MoveRight);
        Type("s");
        Run(editor, DeletePrev, DeletePrev, MoveDocStart, DeleteNext, DeleteNext);
        // Read from the left: the two deletions at the start, the two backspaces, the s typed
        // after the caret had moved, the "de" after the pause, "ti", the space, and "low". A space
        // is thus a step of its own between words.
        Assert.Equal(["low tid", "low tides", "low tide", "low ti", "low ", "low", ""], UndoAll(editor));

        // One redo from the empty text brings back "low". Typing then drops the steps that could
        // still be redone, and "er" does not join the restored word, so "low" is a state of its
        // own.
        Run(editor, Redo);
        Type("er");
        Assert.False(editor.CanRedo);
        Assert.Equal(["low", ""], UndoAll(editor));

        // What a word is typed over comes back with it, whatever its style.
        foreach (var text in new[] { "a low tide", "a <b>low</b> tide" })
        {
            // The first letter replaces the selected word, and both belong to one step with the
            // rest of "high". The first undo takes the space, so the second, at index 1, must show
            // the old text with its tags.
            editor.Text = text;
            editor.Select(2, 5);
            Type("high ");
            Assert.Equal(text, UndoAll(editor)[1]);
        }
    }

    [Fact]
    public void TypingInAChosenStyleIsUndoneByWordsToo()
    {
        var editor = Open();
        Type("at");
        // Nothing is selected, so the toggle sets the style for what is typed next. It leaves no
        // step of its own: after the bold words are undone, "at" follows directly.
        editor.ToggleStyle<BoldModifier>();
        Type("low tide");
        Assert.Equal(["at<b>low </b>", "at<b>low</b>", "at", ""], UndoAll(editor));
    }

    [Fact]
    public void TypingBesideCharactersThatCouldBeMarkupIsUndoneByWordsToo()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        editor.Text = "<b>at</b> ";
        Type("low tide");
        // Four backspaces take "tide" away and are one step, so the first undo shows the whole
        // text again. The space typed behind the closing tag must not split the words further.
        Run(editor, DeletePrev, DeletePrev, DeletePrev, DeletePrev);
        Assert.Equal(["<b>at</b> low tide", "<b>at</b> low ", "<b>at</b> low", "<b>at</b> "], UndoAll(editor));
        editor.Text = "at\n- ";
        Type("sea");
        Assert.Equal("at\n- ", UndoAll(editor)[^1]);
    }

    /// <summary>
    /// A formula or table stands on lines of its own, so a word typed beside it needs a line break
    /// in the source. That break must belong to the step of the first word, not be one more step,
    /// and go again when the word is deleted.
    /// </summary>
    [Theory]
    [InlineData("$$x$$", 0)]
    [InlineData("$$x$$", 1)]
    [InlineData("$$x$$\n$$y$$", 1)]
    [InlineData("$$x$$\n$$y$$", 2)]
    [InlineData("\\begin{tabular}{l}a\\end{tabular}", 0)]
    [InlineData("\\begin{tabular}{l}a\\end{tabular}\n", 2)]
    public void AWordBesideWhatStandsOnLinesOfItsOwnIsOneStep(string markup, int place)
    {
        var editor = AddRich();
        EventSystem.Current!.Select(editor.Node);
        editor.Text = markup;
        editor.MoveCaretTo(place);
        Step();
        Type("so it");
        var typed = editor.Text;
        // The source with the break is taken from the editor, and the expected states are made
        // from it by cutting the typed words short. The third undo must reach the markup without
        // the break.
        Assert.Equal([typed.Replace("so it", "so "), typed.Replace("so it", "so"), markup], UndoAll(editor));
        // Three redos bring back "so", the space and "it"; five backspaces then delete these
        // letters one by one. The caret must return to where it was before typing.
        Run(editor, Redo, Redo, Redo, DeletePrev, DeletePrev, DeletePrev, DeletePrev, DeletePrev);
        Assert.Equal((markup, place), (editor.Text, editor.CaretPosition));
        // The backspaces are grouped like the typing, in reverse: "it", the space, "so". Their
        // undo therefore shows "so", "so " and the full words, and the slice leaves out the older
        // steps.
        Assert.Equal([typed.Replace("so it", "so"), typed.Replace("so it", "so "), typed], UndoAll(editor)[..3]);
    }

    /// <summary>
    /// The lengths show where the run was cut: the first undo returns 904 letters, the second the
    /// other 4096, which makes 5000. Without a cut, one undo would bring back all of it.
    /// </summary>
    [Fact]
    public void ALongRunOfBackspacesIsMoreThanOneStep()
    {
        var editor = Open(new('a', 5000));
        for (var i = 0; i < 5000; i++) editor.DeletePrevious();
        Assert.Equal([904, 5000], UndoAll(editor).Select(text => text.Length));
    }

    [Fact]
    public void TheOldestStepsGoWhenTheHistoryIsTooLargeButNeverTheLast()
    {
        // The long text has 501 letters, or 1002 bytes at two bytes each, just over this limit.
        // The step from "start" to "other" is dropped to make room, but the newest step stays
        // although it is too large by itself, so "other" can be reached and "start" cannot.
        GlyphoraSettings.UndoMemoryLimitBytes = 1000;
        var editor = Open("start");
        var large = new string('x', 501);
        editor.SetTextProgrammatic("other", recordUndo: true);
        editor.SetTextProgrammatic(large, recordUndo: true);
        Assert.Equal(["other"], UndoAll(editor));
    }

    [Fact]
    public void AStepThatIsTooLargeIsStillUndoneAsOne()
    {
        var editor = Open();
        editor.ToggleStyle(new BoldModifier());
        // Half the limit plus one letter is just over the limit at two bytes each. The letters
        // come in one input event, in the style chosen before, and must be undone by one step.
        host.Send(InputEvent.Typed(new('x', GlyphoraSettings.UndoMemoryLimitBytes / 2 + 1)));
        Assert.Equal([""], UndoAll(editor));
    }

    [Fact]
    public void EditsOfTheProgramAreAStepByThemselves()
    {
        // The inner step closes before the outer one and must not end it: c, d and the bold a are
        // undone together, back to "ab". The typing before and after stays apart from them.
        var editor = Open();
        Type("ab");
        using (editor.BeginUndoStep())
        {
            editor.InsertText("c");
            using (editor.BeginUndoStep()) editor.InsertText("d");
            editor.SetStyle<BoldModifier>(0, 1, on: true);
        }
        editor.MoveCaretTo(4);
        Type("ef");
        Assert.Equal("<b>a</b>bcdef", editor.Text);
        Assert.Equal(["<b>a</b>bcd", "ab", ""], UndoAll(editor));
        // All is undone here, so there are steps to redo. An undo step in which nothing happens
        // must not discard them, and the Redo after it returns "ab".
        using (editor.BeginUndoStep()) { }
        editor.Redo();
        Assert.Equal("ab", editor.Text);
    }

    [Fact]
    public void AHistoryThatIsKeptMovesPastTheProgramsChange()
    {
        var editor = Open("a m z");
        Type("!");
        editor.MoveCaretTo(0);
        Type("long");
        // The program's text differs from the editor's in the middle, between the two places typed
        // in. The older steps are kept and their places moved, so undo removes "long" and "!" and
        // leaves the mmm standing.
        editor.SetTextProgrammatic("longa mmm z!", preserveHistory: true);
        Assert.Equal(["a mmm z!", "a mmm z"], UndoAll(editor));

        Run(editor, Redo, Redo);
        // This change falls inside the word "long", which a kept step would have to remove. The
        // step no longer fits the text, and the history is given up rather than applied in the
        // wrong place.
        editor.SetTextProgrammatic("loNga mmm z!", preserveHistory: true);
        Assert.False(editor.CanUndo);
    }

    /// <summary>
    /// The new line is added exactly where "ad" had been deleted, so the place alone does not tell
    /// which comes first. The deleted letters must return before it, giving bread and then milk.
    /// </summary>
    [Fact]
    public void WhatWasDeletedComesBackBeforeALineThatSomebodyElseHasAdded()
    {
        var editor = Open("tea\nbread");
        Run(editor, DeletePrev, DeletePrev);
        editor.SetTextProgrammatic("tea\nbre\nmilk", preserveHistory: true);
        Assert.Equal(["tea\nbread\nmilk"], UndoAll(editor));
    }

    [Fact]
    public void AStepThatIsTooLargeStaysUntilAsMuchHasFollowed()
    {
        // A paste of 600 letters takes 1200 bytes and is over the limit from the start. The few
        // letters typed behind it do not push it out, so all four states can be reached. With a
        // second paste as large, the first one goes and a single step is left.
        GlyphoraSettings.UndoMemoryLimitBytes = 1000;
        var (editor, large) = (Open(), new string('x', 600));
        Paste(editor, large);
        Type("a b");
        Assert.Equal([large + "a ", large + "a", large, ""], UndoAll(editor));
        Paste(editor, large);
        Paste(editor, large);
        Assert.Equal([large], UndoAll(editor));
    }

    /// <summary>
    /// The empty bold tags hold no letter, so deleting the letters around them could lose them
    /// unnoticed. The source is read from the editor after typing, and undo must return it with
    /// these tags.
    /// </summary>
    [Fact]
    public void TagsAroundNothingComeBackToo()
    {
        var editor = Open("a<b></b><i>d</i>");
        editor.MoveCaretTo(1);
        Type("bc");
        var before = editor.Text;
        editor.Select(0, 2);
        Run(editor, DeletePrev, Undo);
        Assert.Equal(before, editor.Text);
    }

    [Theory]
    [InlineData(MarkupVisibility.Hidden, 1)]
    [InlineData(MarkupVisibility.Hidden, 2)]
    [InlineData(MarkupVisibility.RevealActiveRange, 3)]
    [InlineData(MarkupVisibility.RevealActiveRange, 4)]
    [InlineData(MarkupVisibility.Raw, 5)]
    [InlineData(MarkupVisibility.Hidden, 6, "- and <u>more</u>\n- of <b><u>them</u></b>")]
    [InlineData(MarkupVisibility.Hidden, 7, "- and <u>more</u>\n- of <b><u>them</u></b>")]
    public void AnySequenceOfEditsIsUndoneExactly(MarkupVisibility visibility, int seed, string lastLines = "and ~~more~~.")
    {
        // The start has an escaped bracket, a letter outside the basic plane, nested tags and, in
        // some rows, list markers, so a wrong count of positions or a lost escape shows in the
        // comparison.
        var start = $"The <b>old <i>net</i></b> holds \\<3 <color=red>😀 fish</color>\n{lastLines}";
        string[] pieces = ["a", "sea ", "😀", "e\u0301", "\n", "<b>", "</b>", "<i>x</i>", "<", ">"];
        var (editor, random) = (Open(), new Random(seed));
        editor.TextComponent!.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        (editor.Text, editor.MarkupVisibility) = (start, visibility);
        for (var i = 0; i < 400; i++)
        {
            switch (random.Next(10))
            {
                case 0: editor.Select(random.Next(editor.CodepointCount + 1), random.Next(editor.CodepointCount + 1)); break;
                // Random.Next leaves out its upper bound, so SelectLineEnd is not drawn here,
                // while the + 1 in the next case lets PasteAsPlain be drawn. Both ranges rest on
                // the order of EditAction: a value that is moved or added changes what the seeds
                // run through.
                case 1 or 2: editor.Execute((EditAction)random.Next((int)FirstMove, (int)SelectLineEnd)); break;
                case 3: editor.Execute((EditAction)random.Next((int)DeletePrev, (int)PasteAsPlain + 1)); break;
                case 4: editor.ToggleStyle(random.Next(2) == 0 ? new BoldModifier() : new UnderlineModifier()); break;
                case 5: editor.Execute(random.Next(3) == 0 ? Redo : Undo); break;
                case 6: editor.HandleCompositionChanged(new("ka", [], 1)); break;
                default: editor.HandleTextInput(pieces[random.Next(pieces.Length)]); break;
            }
            // Between none and two steps pass after an edit, so some edits meet a state the
            // previous one has not been followed up in.
            Step(random.Next(3));
            Assert.InRange(editor.SelectionEnd, 0, editor.CodepointCount);
        }

        // A composition may still be open from the random edits, and it must be closed before the
        // final text is taken.
        editor.CancelComposition();
        while (editor.CanRedo) editor.Redo();
        // The random undos may have left steps to redo. They are redone first, since the loop at
        // the end goes to the very last step and has to arrive at the same text.
        var end = editor.Text;
        Assert.Equal(start, UndoAll(editor)[^1]);
        while (editor.CanRedo) editor.Redo();
        Assert.Equal(end, editor.Text);
    }

    /// <summary>So many paragraphs with six styles each.</summary>
    static string Note(int paragraphs) => string.Join('\n', Enumerable.Range(0, paragraphs).Select(i =>
        $"{i}. The <b>old <i>net</i></b> holds <color=red>fish</color>, and the <u>tide</u> brings ~~more~~ of <i>them</i> before the lamps along the quay are lit."));

    [Fact]
    public void WhatWasDeletedBeforeALongBoldSentenceComesBack()
    {
        // The deletion covers more than one styled paragraph, and the long sentence afterwards
        // adds many steps, one per word and space. The oldest step must still hold its words with
        // all their tags.
        var editor = Open(Note(20));
        var start = editor.Text;
        editor.Select(0, 300);
        Run(editor, DeletePrev, MoveDocEnd);
        editor.ToggleStyle<BoldModifier>();
        Type("Whoever writes a sentence of more than a hundred letters in bold wants to keep what stood there before it all the same.");
        Assert.Equal(start, UndoAll(editor)[^1]);
    }

    [Theory]
    [InlineData(TypingMarkupPolicy.Literal, 1)]
    [InlineData(TypingMarkupPolicy.Parse, 2)]
    public void AllThatWasDoneToALongStyledTextIsUndoneAndDoneAgain(TypingMarkupPolicy typing, int seed)
    {
        string[] pieces = ["sea ", "tide", "\n", "*", "-", "e\u0301", "<b>", "</b>"];
        string[] pages = ["<p>A <b>bold</b> word, a <i>slanted <u>one</u></i></p>", "<p>and <b>two</b></p><p><i>lines</i></p>"];
        var (editor, random) = (Open(Note(200)), new Random(seed));
        editor.TypingMarkup = typing;
        var start = editor.Text;
        for (var i = 0; i < 250; i++)
        {
            var place = random.Next(editor.CodepointCount);
            // The selection is cut at the end of the text, as up to 79 letters are added to a
            // place that may be close to it. An empty selection is possible and is part of the
            // mix.
            editor.Select(place, Math.Min(editor.CodepointCount, place + random.Next(80)));
            switch (random.Next(5))
            {
                case 0: editor.ToggleStyle(random.Next(2) == 0 ? new BoldModifier() : new UnderlineModifier()); break;
                case 1: editor.PasteFromItems([new(ClipboardFormat.Html, pages[random.Next(pages.Length)])]); break;
                case 2: editor.Execute(DeletePrev); break;
                // The selection is given up first, so that italic is chosen for the letters to
                // come and not set on a range. The jump to the default case then types in that
                // style.
                case 3:
                    editor.MoveCaretTo(place);
                    editor.ToggleStyle<ItalicModifier>();
                    goto default;
                default:
                    for (var letters = random.Next(1, 12); letters > 0; letters--) editor.HandleTextInput(pieces[random.Next(pieces.Length)]);
                    break;
            }
        }

        // No undo is among the random edits here, so the text is at its newest state and can be
        // taken as the end at once.
        var end = editor.Text;
        while (editor.CanUndo) editor.Undo();
        Assert.Equal(start, editor.Text);
        while (editor.CanRedo) editor.Redo();
        Assert.Equal(end, editor.Text);
    }

    /// <summary>One copy of all styles for each of the places, or one reading of the whole text, would be several times as much as is allocated here.</summary>
    [Theory]
    [InlineData("The <b>ferry</b> and <u><i>ferry</i> men</u>, a ferryman.\n", 700, "ferry", "boat", 100_000_000)]
    [InlineData("\\begin{tabular}{ll}Day 1&17.50\\\\Day 2&1.50 Euro\\end{tabular}\n", 200, ".", ",", 150_000_000)]
    [InlineData("\\begin{tabular}{ll}Day 1&17.50\\\\Day 2&1.50 Euro\\end{tabular}\nAll days\n", 200, "Day", "Night", 400_000_000)]
    [InlineData("- We bought bread at the market.\n", 1000, "market", "shop & bar", 500_000_000)]
    public void ReplacingWordsThroughoutALongTextIsOneStepAndReadsItForNone(string paragraph, int count, string word, string other, long mostBytes)
    {
        var editor = AddRich();
        editor.Text = string.Concat(Enumerable.Repeat(paragraph, count));
        // The visible text is read once and searched from the back, so the places still to come
        // are not moved by replacements behind them, although "boat" is shorter than "ferry". The
        // loop ends after a find at 0, since there is nothing before it to search.
        var (start, text) = (editor.Text, editor.Read(0, editor.CodepointCount));
        editor.Select(2000, 2005);
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        using (editor.BeginUndoStep())
            for (var place = text.LastIndexOf(word); place >= 0; place = place > 0 ? text.LastIndexOf(word, place - 1) : -1)
            {
                editor.Select(place, place + word.Length);
                editor.InsertText(other);
            }
        // The count is closed before editor.Text is read, so that writing out the long source is
        // not part of it. It covers the current thread alone.
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        var end = editor.Text;
        Assert.Equal(start.Replace(word, other), end);
        editor.Undo();
        // One Undo must empty the history: all the replacements were one step, and setting the
        // text before them left none.
        Assert.Equal((start, false), (editor.Text, editor.CanUndo));
        // Where one was reading, and not at the last place that was replaced.
        Assert.Equal((2000, 2005), (editor.SelectionStart, editor.SelectionEnd));
        editor.Redo();
        Assert.Equal(end, editor.Text);
        Assert.InRange(allocated, 0, mostBytes);
    }

    /// <summary>Styles that begin, end and meet in every way around the words that are replaced.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void ALongStepOfReplacementsGivesEveryStyleBack(int seed)
    {
        var (editor, random) = (Open(new('x', 300)), new Random(seed));
        for (var i = 0; i < 80; i++)
        {
            var place = random.Next(290);
            BaseModifier style = random.Next(3) switch { 0 => new BoldModifier(), 1 => new ItalicModifier(), _ => new UnderlineModifier() };
            editor.Select(place, place + random.Next(1, 10));
            editor.ToggleStyle(style);
        }
        // The text is set to itself to have its markup read anew, so the replacements meet styles
        // that come from the source and not from the toggles.
        editor.Text = editor.Text;
        var start = editor.Text;
        using (editor.BeginUndoStep())
            for (var i = 0; i < 200; i++)
            {
                // Five is left free at the end, and a selection is at most four letters long, so
                // it stays within the text. Replacements of one to four letters move the styles
                // behind them in both directions.
                var place = random.Next(editor.CodepointCount - 5);
                editor.Select(place, place + random.Next(1, 5));
                editor.InsertText(new('y', random.Next(1, 5)));
            }
        var end = editor.Text;
        editor.Undo();
        Assert.Equal(start, editor.Text);
        editor.Redo();
        Assert.Equal(end, editor.Text);
    }

    [Fact]
    public void StylesComeBackAlsoWhenTheMarkupWasReadAnewInBetween()
    {
        var editor = Open("<b>low <i>tide</i></b> and high");
        editor.Select(2, 6);
        editor.ToggleStyle<UnderlineModifier>();
        editor.MoveCaretTo(8);
        Type("s");
        var before = editor.Text;
        editor.TextComponent!.Styles.Add(Style.Tag(new HighlightModifier(), "mark"));
        Step();
        editor.Select(0, 3);
        // The letters from 0 to 3 are bold already, so this takes the style away. The step is made
        // after the new style was added, while the two before it were recorded earlier.
        editor.ToggleStyle<BoldModifier>();
        var after = editor.Text;
        // There are three steps: the bold, the s and the underline. The entry at index 1, with the
        // underline but without the s, is left out of the comparison; the others must be exact.
        Assert.Equal([before, "<b>low <i>tide</i></b> and high"], UndoAll(editor).Where((_, i) => i != 1));
        while (editor.CanRedo) editor.Redo();
        Assert.Equal(after, editor.Text);
    }

    /// <summary>What is replaced begins a style, ends it, is all of it, or lies in it.</summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(4, 8)]
    [InlineData(9, 14)]
    [InlineData(2, 12)]
    [InlineData(0, 14)]
    public void WhatWasReplacedInAStyleComesBackAlsoWhenTheMarkupWasReadAnewInBetween(int start, int end)
    {
        const string markup = "<b>low <i>tide</i> comes</b> in";
        foreach (var typed in (string[])["x", "high water is here"])
        {
            var editor = Open(markup);
            // The visible text is "low tide comes in". The underline runs from within tide to the
            // i of in and so crosses the ends of both tags, and the italic below overlaps it at
            // the last word.
            editor.SetStyle<UnderlineModifier>(5, 16, on: true);
            var underlined = editor.Text;
            editor.SetStyle<ItalicModifier>(15, 17, on: true);
            var styled = editor.Text;
            editor.Select(start, end);
            editor.InsertText(typed);
            var after = editor.Text;
            // A new style makes the editor read the markup again between the edits and their undo,
            // so the steps cannot rest on what was read before.
            editor.TextComponent!.Styles.Add(Style.Tag(new HighlightModifier(), "mark"));
            Assert.Equal([styled, underlined, markup], UndoAll(editor));
            Run(editor, Redo, Redo, Redo);
            Assert.Equal(after, editor.Text);
        }
    }

    /// <summary>A style that begins with its line is an inner one as soon as something is typed before it.</summary>
    [Theory]
    [InlineData("- tea\n- cheese\n- <b>bread</b>", "bread")]
    [InlineData("Dear Anna,\n# <b>When?</b>\nAt noon.", "When")]
    public void WhatIsUndoneBeforeABoldItemLeavesAllStylesWhereTheyWere(string markup, string word)
    {
        var editor = AddRich();
        FirstSteps.AddHeadings((Glyphora)editor.TextComponent!);
        editor.Text = markup;
        editor.MoveCaretTo(editor.VisibleText.IndexOf(word, StringComparison.Ordinal));
        // The letters come singly, right before the bold word at the start of its line, and all
        // steps are then undone.
        foreach (var letter in "fresh ") editor.HandleTextInput(letter.ToString());
        while (editor.CanUndo) editor.Undo();
        // The check is made by one more edit at the far end, where the markup must come out as it
        // was with just the letter added. In the first row it stands behind the closing tag and is
        // not bold.
        editor.MoveCaretTo(editor.CodepointCount);
        editor.HandleTextInput("!");
        Assert.Equal(markup + "!", editor.Text);
    }

    [Fact]
    public void WhatIsTypedRightBehindAPasteIsUndoneByItself()
    {
        // No pause and no move lies between the paste and the letter, yet they are two steps: the
        // paste is closed as soon as it is done.
        var editor = Open();
        Paste(editor, "tide");
        Type("s");
        Assert.Equal(["tide", ""], UndoAll(editor));
    }

    [Fact]
    public void ATextThatIsOnlyReadKeepsItsStyles()
    {
        // Either call would change an editable text: one adds bold to the first letter, the other
        // takes it from "low". With ReadOnly set, neither may.
        var editor = Open();
        (editor.Text, editor.ReadOnly) = ("a <b>low</b> tide", true);
        editor.SetStyle<BoldModifier>(0, 1, on: true);
        editor.SetStyle<BoldModifier>(2, 5, on: false);
        Assert.Equal("a <b>low</b> tide", editor.Text);
    }

    /// <summary>With each letter that is typed over words, the style that began in them stands further behind.</summary>
    [Fact]
    public void AStyleThatBeganInWordsThatWereTypedOverBeginsThereAgain()
    {
        var editor = Open("a w~~ord~~");
        editor.Select(1, 4);
        // The three letters replace the space, the w and the o, where the struck range begins.
        // They form one word, so the single Undo brings the old letters back.
        Type("(!)");
        editor.Undo();
        Step();
        // In the expected string an S follows each struck letter: o, r and d. The w before them
        // must have none.
        Assert.Equal("a woSrSdS", string.Concat(Shown(editor.TextComponent!)));
    }

    /// <summary>The bold pieces on both sides grow together around the link, and part from it again.</summary>
    [Fact]
    public void PiecesOfAStyleThatGrewTogetherAreApartAgain()
    {
        var editor = Open();
        editor.TextComponent!.Styles.Insert(0, Style.FromSource(new MarkdownLinkParseRule(), new LinkModifier()));
        editor.Text = "<b>[two words](x.org)a</b>";
        // Bold is taken from the space and the w, which leaves two bold pieces, "two" and "ordsa",
        // the second reaching beyond the link.
        editor.SetStyle<BoldModifier>(3, 5, on: false);
        Step();
        var before = Shown(editor.TextComponent);
        // From 2 to 8 the selection covers the gap and the inner ends of both pieces, so "tw" and
        // "sa" meet. After the undo, the gap must be there again without bold.
        editor.Select(2, 8);
        editor.DeleteSelection();
        editor.Undo();
        Step();
        Assert.Equal(before, Shown(editor.TextComponent));
    }
}
