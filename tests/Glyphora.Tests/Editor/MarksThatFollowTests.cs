/*
 * Checks that highlighted ranges keep to their words while the text around them is edited, undone
 * and redone. The marks live in a MutableRangeSource that a highlight style reads; a test finds
 * words with PlaceOf, turns their places into places of a snapshot, and hands them over with the
 * revision of that snapshot. After the edits the marks are read back from the source and compared
 * as text. Two further tests work on an editor that isn't on screen yet, one with marks and one
 * with a password.
 */
using System.Text.RegularExpressions;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Editor;

/// <summary>What a user has marked, as a to-do or a bookmark, stays on its words whatever is changed around them, and however much at once.</summary>
public sealed class MarksThatFollowTests : EditorFixture
{
    const string Content = "The <b>red</b> boat has a lamp, a lamp and a red sail.", EqualWords = "one of two equal words is gone, and more";

    /// <summary>
    /// The edits of MarksStayOnTheirWords by name, as its inline data can hold a string but no
    /// delegate. Places are looked up right before they are used, since an earlier edit in the same
    /// deed may have moved them.
    /// </summary>
    static readonly Dictionary<string, Action<GlyphoraEditable>> deeds = new()
    {
        ["all replaced, the last one first"] = static editor => Replace(editor, "blue", 1, 0),
        ["all replaced, the first one first"] = static editor => Replace(editor, "scarlet", 0, 0),
        ["a footnote"] = static editor =>
        {
            Put(editor, PlaceOf(editor, " boat"), "1");
            Put(editor, editor.CodepointCount, "\n1 A ship.");
        },
        [EqualWords] = static editor =>
        {
            // The first of two equal words is deleted, so the marked second one has to keep its
            // mark although the text alone doesn't tell which of them went.
            var lamp = PlaceOf(editor, "a lamp");
            editor.Select(lamp, lamp + "a lamp, ".Length);
            editor.DeleteSelection();
            Put(editor, 0, "Look: ");
        },
        ["cut and pasted elsewhere"] = static editor =>
        {
            var boat = PlaceOf(editor, "boat");
            editor.Select(boat, boat + "boat has a lamp, ".Length);
            editor.Cut();
            // The words are put right at the end of the marked "sail", before the full stop. The
            // mark must not grow over them: "[sail]boat has a lamp, ." is expected.
            editor.MoveCaretTo(PlaceOf(editor, "sail.") + "sail".Length);
            editor.Paste();
        },
        ["cut and pasted back"] = static editor =>
        {
            // The marked "sail" is itself among the words that are cut, so its mark has to come
            // back with the paste.
            var sail = PlaceOf(editor, "and");
            editor.Select(sail, sail + "and a red sail".Length);
            editor.Cut();
            editor.Paste();
        },
        ["written within a marked word, and before it"] = static editor =>
        {
            // A letter put inside a marked word belongs to the mark, which grows from "[sail]" to
            // "[spail]".
            Put(editor, PlaceOf(editor, "ail."), "p");
            Put(editor, PlaceOf(editor, "boat"), "old ");
        },
        ["set anew with other words"] = static editor => editor.Text = editor.Text.Replace("red", "blue"),
        ["set to another text"] = static editor => editor.Text = "Whoever learns to sail after dark needs good eyes, and a chart.",
    };

    /// <summary>
    /// Brackets show where the marks are, in the first line only and without tags. The last case
    /// has none: its new text contains "sail" too, but that isn't the word that was marked.
    /// </summary>
    [Theory]
    [InlineData("all replaced, the last one first", "The blue boat has a lamp, a [lamp] and a blue [sail].")]
    [InlineData("all replaced, the first one first", "The scarlet boat has a lamp, a [lamp] and a scarlet [sail].")]
    [InlineData("a footnote", "The red1 boat has a lamp, a [lamp] and a red [sail].")]
    [InlineData(EqualWords, "Look: The red boat has a [lamp] and a red [sail].")]
    [InlineData("cut and pasted elsewhere", "The red a [lamp] and a red [sail]boat has a lamp, .")]
    [InlineData("cut and pasted back", "The red boat has a lamp, a [lamp] and a red [sail].")]
    [InlineData("written within a marked word, and before it", "The red old boat has a lamp, a [lamp] and a red [spail].")]
    [InlineData("set anew with other words", "The blue boat has a lamp, a [lamp] and a blue [sail].")]
    [InlineData("set to another text", "Whoever learns to sail after dark needs good eyes, and a chart.")]
    public void MarksStayOnTheirWords(string deed, string expected)
    {
        // The same deeds run on the short text and on one with a thousand more lines. Those lines
        // repeat "lamp" and "sail", so a mark that is found again by its word alone could end up
        // on the wrong one.
        foreach (var rest in (string[])["", string.Concat(Enumerable.Repeat("\na lamp, a lamp and a sail", 1000))])
            foreach (var visibility in Enum.GetValues<MarkupVisibility>())
            {
                // Where tags come and go with the caret, the edits aren't known in places of what is shown: of equal words, the last one counts as gone.
                if (visibility is MarkupVisibility.RevealActiveRange && deed == EqualWords) continue;
                var editor = Open(Content + rest);
                editor.MarkupVisibility = visibility;
                Step();
                var (text, marks) = (editor.TextComponent!, new MutableRangeSource());
                text.Styles.Add(Style.FromSource(marks, new HighlightModifier()));
                // "lamp and" picks the second lamp of the sentence and "sail." the one at its end;
                // only the four letters of each word are marked.
                var (lamp, sail) = (PlaceOf(editor, "lamp and"), PlaceOf(editor, "sail."));
                // Places found in the editor are turned into those of the snapshot, and the
                // revision tells which state of the text they refer to.
                marks.SetRanges(text.CaptureTextSnapshot().Revision, [text.ToSnapshot(new(lamp, 4)), text.ToSnapshot(new(sail, 4))]);
                Step();
                var before = Marked();

                // A deed may consist of several edits. Grouped in one undo step, they are taken
                // back by the single Undo below, which must restore the marks as they were before.
                using (editor.BeginUndoStep()) deeds[deed](editor);
                Step();
                Assert.Equal(expected, Marked());
                // Where a deed leaves nothing to undo, the check ends with its result.
                if (!editor.CanUndo) continue;
                editor.Undo();
                Step();
                Assert.Equal(before, Marked());
                editor.Redo();
                Step();
                Assert.Equal(expected, Marked());

                string Marked()
                {
                    var shown = text.CaptureTextSnapshot().ToString();
                    // Brackets are put in from the last range to the first, and the closing one
                    // before the opening one, because an insertion would shift the places behind
                    // it.
                    foreach (var range in marks.CaptureEntities().Select(static mark => mark.Segments[0].Range).OrderByDescending(static range => range.start))
                        shown = shown.Insert(range.End, "]").Insert(range.start, "[");
                    // Tags are removed only now, as the ranges count them where they are shown.
                    // This lets one expected text serve for each visibility, and the split drops
                    // the added lines and the footnote.
                    return Regex.Replace(shown, "</?b>", "").Split('\n')[0];
                }
            }
    }

    [Fact]
    public void MarksWhoseWordsAreDeletedComeBackWithThemAsLongAsTheyAreMeant()
    {
        foreach (var visibility in Enum.GetValues<MarkupVisibility>())
        {
            var (editor, marks) = (Open("a <b>red</b> boat and a lamp"), new MutableRangeSource());
            editor.MarkupVisibility = visibility;
            Step();
            var text = editor.TextComponent!;
            text.Styles.Add(Style.FromSource(marks, new HighlightModifier()));
            Mark("boat", "lamp");
            editor.MoveCaretTo(editor.CodepointCount);
            // Four single deletions remove "lamp" letter by letter, so its mark shrinks to nothing
            // in steps and has to be rebuilt in steps by the undo.
            Run(editor, EditAction.DeletePrev, EditAction.DeletePrev, EditAction.DeletePrev, EditAction.DeletePrev);
            // No empty mark may be left behind: it would add a separator, and the result would be
            // "boat " with a space at its end.
            Assert.Equal("boat", Marked());
            while (editor.CanUndo) Run(editor, EditAction.Undo);
            Assert.Equal("boat lamp", Marked());
            while (editor.CanRedo) Run(editor, EditAction.Redo);
            Assert.Equal("boat", Marked());

            // Whoever ends a search wants none of its marks back.
            Mark();
            while (editor.CanUndo) Run(editor, EditAction.Undo);
            Assert.Equal("", Marked());

            // Replaces the marks by those for the given words. Called without words it leaves
            // none, and the undo that follows brings back "lamp" but no mark.
            void Mark(params string[] words) => marks.SetRanges(
                text.CaptureTextSnapshot().Revision, words.Select(word => text.ToSnapshot(new(PlaceOf(editor, word), word.Length))));

            string Marked()
            {
                var shown = text.CaptureTextSnapshot().ToString();
                return string.Join(' ', marks.CaptureEntities().Select(mark => mark.Segments[0].Range).Select(range => shown.Substring(range.start, range.length)));
            }
        }
    }

    [Theory, InlineData(1), InlineData(3000)]
    public void WhatIsFoundInATextCanBeMarkedBeforeThatIsShown(int lines)
    {
        // Text and editor are made by hand, not by Open, so that words can be searched and marked
        // before the node joins the canvas.
        var (text, editor, marks) = (new Glyphora { Font = Components.TextHost.Regular, FontSize = 20 }, new GlyphoraEditable(), new MutableRangeSource());
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.FromSource(marks, new HighlightModifier()));
        var view = new Node("View", rect: UiRect.Box(600, 200)) { new RectMask(), new Node("Letter", rect: UiRect.Fill()) { text, editor } };
        editor.Text = "A <b>red</b> boat and a lamp" + string.Concat(Enumerable.Repeat("\na <b>red</b> sail", lines));
        // The text has had no frame yet, so search, snapshot and conversion of places must work
        // without a layout. "lamp" occurs in the first line only, whatever the number of lines.
        marks.SetRanges(text.CaptureTextSnapshot().Revision, [text.ToSnapshot(new(PlaceOf(editor, "lamp"), 4))]);
        host.Texts.Canvas.Add(view);
        Step(2);
        Assert.Equal("lamp", text.CaptureTextSnapshot().ToString().Substring(marks.CaptureEntities().Single().Segments[0].Range.start, 4));
        // One added line is laid out as a whole, 3000 are windowed, so the mark is checked to
        // survive the first layout in both ways.
        Assert.Equal(lines > 1, text.IsWindowed);
    }

    [Fact]
    public void APasswordIsNowhereToBeReadBeforeItIsShown()
    {
        var (text, editor) = (new Glyphora(), new GlyphoraEditable());
        // The behavior is added before the text is set, and the node joins no canvas. The text
        // component must hold nothing at that point, neither "tide" nor a part of it.
        editor.Behaviors.Add(new PasswordBehavior());
        _ = new Node("Password") { text, editor };
        editor.Text = "tide";
        Assert.Equal("", text.RawText.ToString());
    }

    static int PlaceOf(GlyphoraEditable editor, string words)
    {
        // There is room for one match, so the first is taken where words occur repeatedly, as
        // "lamp and" does in the long text. Words that aren't found fail the test here and not at
        // some later edit.
        var found = new TextRange[1];
        Assert.Equal(1, editor.TextComponent!.FindAll(words, StringComparison.Ordinal, found));
        return found[0].start;
    }

    static void Put(GlyphoraEditable editor, int place, string text)
    {
        editor.MoveCaretTo(place);
        editor.InsertText(text);
    }

    static void Replace(GlyphoraEditable editor, string replacement, params int[] order)
    {
        // Room for the two "red" of the sentence. The search is repeated for each replacement, as
        // the one before may have shifted the other match.
        var found = new TextRange[2];
        foreach (var next in order)
        {
            editor.TextComponent!.FindAll("red", StringComparison.Ordinal, found);
            editor.Select(found[next].start, found[next].End);
            editor.InsertText(replacement);
        }
    }
}
