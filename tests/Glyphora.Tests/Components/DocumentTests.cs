/*
 * Checks how a text of thousands of lines is shown although only a window around the view is
 * processed. A test scrolls, edits, restyles or hides the text, lets host.Step run some frames and
 * then reads what stands at the top; dirty flags of None mean that the text has come to rest. Show
 * declares the text's own rectangle as the visible window, while other tests leave that to a
 * GlyphoraDocumentView. Rendered positions hold only for the present window, so they are converted
 * to document positions before they are kept or compared, and to snapshot positions before they
 * are given to a style.
 */
using System.Numerics;
using System.Text;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Components;

public sealed class DocumentTests : IDisposable
{
    /// <summary>
    /// Shared by the tests of the class, which works because a string cannot change.
    /// </summary>
    static readonly string s_lines = Lines(3000);

    readonly TextHost host = new();

    public void Dispose()
    {
        // The settings are static and one test puts in its own with a doubled line height, so they
        // are withdrawn after each test.
        GlyphoraSettings.SetInstance(null);
        host.Dispose();
    }

    static string Lines(int count) => string.Join('\n', Enumerable.Range(1, count).Select(static i => $"{i} {new string('x', i % 40)}"));

    Glyphora Show(string text, bool wraps = true)
    {
        var shown = host.Add(text, 400, 300, 20);
        shown.WordWrap = wraps;
        // Declaring a visible window is what lets a long text be windowed; it needs the final
        // rectangle and so comes after the text is added.
        shown.DeclareVisibleWindow(shown.Rect.Rect);
        host.Step(3);
        return shown;
    }

    /// <summary>The number of the line at the top of the viewport.</summary>
    static int FirstLine(Glyphora text)
    {
        // The point lies 1 to the right of the left edge and 3 below the upper one, so that it
        // falls into the first visible line and not onto its border.
        var codepoint = text.HitTestCaret(UiScreen.ToScreen(text.Node.TransformPoint(new Vector3(text.Rect.Rect.XMin + 1, text.Rect.Rect.YMax - 3, 0))), null);
        // The hit is a position in the rendered window. It goes by way of the document's
        // codepoints and chars to a paragraph, which counts from 0, hence the 1. A text without a
        // document cannot be asked.
        return text.Document!.CharToParagraph(text.Document.CodepointToCharIndex(text.RenderedToDocumentCodepoint(codepoint))) + 1;
    }

    [Fact]
    public void Of_a_long_text_only_the_part_in_view_is_processed()
    {
        var text = Show(s_lines);
        Assert.True(text.IsWindowed);
        // The whole text has about 75,000 characters, so the upper bound proves that a part of it
        // was left out.
        Assert.InRange(text.CodepointCount, 1000, 20000);
        Assert.Equal(1, FirstLine(text));
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        Assert.Equal(s_lines, text.RawText.ToString());

        // Paragraphs count from 0, so 1999 is the line that begins with 2000.
        text.ScrollToParagraph(1999);
        host.Step(3);
        Assert.Equal(2000, FirstLine(text));
        var place = text.RenderedToDocumentCodepoint(0);
        Assert.Equal(0, text.DocumentToRenderedCodepoint(place));
        // The 0 is a place in the document here: the window does have a first rendered letter, but
        // the start of the document is no longer in it.
        Assert.False(text.ContainsRenderedCodepoint(0));

        text.ScrollDocumentTo(double.PositiveInfinity);
        host.Step(3);
        // A target beyond the end is reduced to the greatest possible top, so infinity serves as
        // the end.
        Assert.Equal(text.MaxDocumentTop, text.DocumentTop, 1d);
        // The height includes lines that were never laid out, so it is only held between 58,000
        // and 150,000.
        Assert.InRange(text.Document!.TotalHeight, 2900 * 20, 5000 * 30);
        host.Step();
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);

        // A short way needs no other text.
        text.ScrollDocumentBy(0, -20);
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        // The processed window reaches beyond the view, so a move of 20 merely shifts it by an
        // offset.
        Assert.NotEqual(default, text.WindowLocalOffset);

        var found = new TextRange[2];
        // There is room for two hits and one is returned, so the number with its space occurs
        // once.
        Assert.Equal(1, text.FindAll("2345 ", StringComparison.Ordinal, found));
        Assert.Equal("2345 ", text.GetDocumentText(found[0].start, found[0].End));
        text.SetText("short");
        host.Step();
        // A text short enough is kept without a document, so Document is null and there is nothing
        // to scroll.
        Assert.Null(text.Document);
        Assert.Equal(0, text.MaxDocumentTop);
        Assert.Empty(host.Messages);
    }

    [Theory]
    [InlineData(100)]
    [InlineData(5000)]
    public void Long_lines_between_short_ones_are_seen_from_their_start_and_the_text_comes_to_rest_wherever_it_is_scrolled_to(int length)
    {
        var text = Show(string.Join('\n', Enumerable.Range(0, 2000).Select(i => new string('x', i % 60 == 59 ? length : 10))), wraps: false);
        (text.HorizontalAlignment, text.FontSize) = (HorizontalAlignment.Center, 18);
        for (var top = 0; top < 5000; top += 100)
        {
            text.ScrollDocumentTo(top);
            host.Step(3);
            Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
            // Centring was asked for, yet each line must be laid out from its start, as a centred
            // line wider than the view would begin outside it.
            Assert.DoesNotContain(text.Buffers!.lines.Span.ToArray(), static line => line.alignment != HorizontalAlignment.Start);
        }
    }

    [Fact]
    public void Places_that_code_marks_stay_where_they_are_while_the_text_is_scrolled()
    {
        var text = Show(s_lines);
        var (source, places) = (new MutableRangeSource(), new TextRange[1]);
        text.Styles.Add(Style.FromSource(source, new ColorModifier { Color = new(1, 2, 3) }));
        host.Step(3);
        text.FindAll("2345 ", StringComparison.Ordinal, places);
        var revision = text.CaptureTextSnapshot().Revision;
        // Ranges are given together with the revision of the snapshot that they count in. This
        // first one lies at the start, in view, and must leave no color behind when the next call
        // replaces it.
        source.SetRanges(revision, [new(0, 3)]);
        host.Step(3);
        source.SetRanges(revision, places);
        host.Step(3);
        // The range has been set but lies far below the window, so no rendered letter is colored
        // yet.
        Assert.Equal("", Coloured());
        text.ScrollToCodepoint(places[0].start);
        host.Step(3);
        Assert.Equal("2345 ", Coloured());
        text.ScrollToParagraph(100);
        host.Step(3);
        // Out of the window the color is gone while the source keeps its one range, which is why
        // the color returns on the next scroll.
        Assert.Equal(("", 1), (Coloured(), source.Count));
        text.ScrollToCodepoint(places[0].start);
        host.Step(3);
        Assert.Equal("2345 ", Coloured());

        // Asks each rendered letter of the window whether it has a color. The cast to char is
        // enough because the content has no character beyond the basic plane.
        string Coloured() =>
            string.Concat(Enumerable.Range(0, text.CodepointCount).Where(i => ColorModifier.TryGetColor(text.Buffers, i, out _)).Select(i => (char)text.RenderedCodepoints[i]));
    }

    [Fact]
    public void Places_in_a_long_text_count_what_is_shown_of_it_as_in_a_short_one()
    {
        // In the raw text, 3 to 8 is the word Hello, shown at 0 to 4. Counted in what is shown it
        // is "lo wo" at 3 to 7, and the check below demands the latter.
        const string Beginning = "<b>Hello</b> world\n";
        foreach (var rest in (string[])["", s_lines])
        {
            var text = Show(Beginning + rest);
            text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
            text.Styles.Add(Style.FromSource(new FixedRangeSource(3, 8), new ColorModifier { Color = new(1, 2, 3) }));
            host.Step(3);
            // With nothing after the beginning the text is not windowed, with s_lines it is, so
            // both ways of counting are compared with one expectation.
            Assert.Equal(rest != "", text.IsWindowed);
            Assert.Equal([3, 4, 5, 6, 7], Enumerable.Range(0, "Hello world".Length).Where(i => ColorModifier.TryGetColor(text.Buffers, i, out _)));
            Assert.StartsWith("Hello world", text.CaptureTextSnapshot().ToString());
        }
    }

    [Theory, InlineData(100), InlineData(3000)]
    public void What_is_found_or_read_can_be_marked_and_scrolled_to_and_stays_in_view_in_texts_of_any_length(int lines)
    {
        // In each line the number stands in tags and b is both a tag and a shown letter, so a
        // search of the raw text would miss the number and hit the tags.
        var text = Show(string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"<b>{i}</b> tide{new string('x', i % 40)} <b>b</b>")));
        var (source, places) = (new MutableRangeSource(), new TextRange[2]);
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.FromSource(source, new ColorModifier { Color = new(1, 2, 3) }));
        host.Step(3);
        // The searched words, such as "60 tide", run across a closing tag in the raw text, yet are
        // found, and only once.
        Assert.Equal((lines > 100, 1), (text.IsWindowed, text.FindAll($"{lines - 40} tide", StringComparison.Ordinal, places)));
        text.ScrollToCodepoint(places[0].start);
        // A place that was found counts in the document, a source counts in the snapshot, so
        // ToSnapshot stands between them.
        source.SetRanges(text.CaptureTextSnapshot().Revision, [text.ToSnapshot(places[0])]);
        host.Step(3);
        Assert.Equal($"{lines - 40} tide", Marked());
        // Style 0 is the tag, 1 the source. The source gives way to a style with fixed ranges,
        // which must mark the same words.
        text.Styles.RemoveAt(1);
        text.Styles.Add(Style.Ranges(new ColorModifier { Color = new(1, 2, 3) }, [text.ToSnapshot(places[0])]));
        host.Step(3);
        Assert.Equal($"{lines - 40} tide", Marked());
        // Each line has a letter b, but the result is no more than the array holds, so the array
        // also sets how many hits are wanted.
        Assert.Equal(places.Length, text.FindAll("b", StringComparison.Ordinal, places));
        Assert.Equal("b", text.GetDocumentText(places[0].start, places[0].End));

        text.ScrollToParagraph(lines / 2);
        host.Step(3);
        // Size, width and font change where the lines break, and the last change takes the text
        // out of the scene for a step. Setting ActiveSelf again below matters to that one only.
        foreach (var change in (Action[])[
            () => text.FontSize = 40, () => text.FontSize = 12, () => text.Rect.SizeDelta = new(150, 300), () => text.Font = TextHost.Bold, () => text.Node.ActiveSelf = false])
        {
            change();
            host.Step();
            text.Node.ActiveSelf = true;
            host.Step(2);
            var top = UiScreen.ToScreen(text.Node.TransformPoint(new Vector3(text.Rect.Rect.XMin + 1, text.Rect.Rect.YMax - 3, 0)));
            // Paragraph lines / 2 was scrolled to before the loop, and after each change the point
            // at the top must still hit it. Its number is one higher, as the lines are numbered
            // from 1.
            Assert.StartsWith($"{lines / 2 + 1} tide", text.GetRangeText(text.UnitAt(TextUnit.Paragraph, text.HitTestCaret(top, null))));
        }

        string Marked() => string.Concat(
            Enumerable.Range(0, text.CodepointCount).Where(i => ColorModifier.TryGetColor(text.Buffers, i, out _)).Select(i => (char)text.RenderedCodepoints[i]));
    }

    /// <summary>Whatever tells a place, and whenever it is asked: it can be read, marked, selected and scrolled to.</summary>
    [Theory]
    [InlineData(100, "unseen"), InlineData(100, "new"), InlineData(100, "shown"), InlineData(100, "edited")]
    [InlineData(3000, "unseen"), InlineData(3000, "new"), InlineData(3000, "shown"), InlineData(3000, "edited")]
    public void Places_that_a_text_tells_fit_wherever_it_takes_one(int lines, string state)
    {
        // In the line that is looked for, the ways to count drift apart: tags are in the raw text
        // only, and the emoji is one codepoint but two chars. A forgotten conversion would thus
        // miss the label.
        var content = string.Join('\n', Enumerable.Range(1, lines).Select(
            i => i == lines - 40 ? "<b>A</b> 😀 <b #end>label</b>led, <b>B</b>" : $"<b>{i}</b> {new string('x', i % 40)}"));
        var text = new Glyphora { Text = content, Font = TextHost.Regular, FontSize = 20 };
        var (selectable, view) = (new GlyphoraSelectable(), new GlyphoraDocumentView());
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        // The state says when the places are asked for: before the text is in the scene, before
        // its first step, after it was shown, or with an editor that holds the same content.
        if (state != "unseen") Add();
        if (state is "shown" or "edited") host.Step(3);
        if (state == "edited")
        {
            var editor = new GlyphoraEditable();
            text.Node.Add(editor);
            editor.Text = content;
        }

        var places = new TextRange[3];
        Assert.Equal(1, text.FindAll("labelled, ", StringComparison.Ordinal, places));
        // The label is the #end in the opening tag, and its range covers what the tag encloses,
        // not the tag.
        Assert.True(text.TryGetLabeled("end", out places[1]));
        Assert.Equal(("labelled, ", "label"), (text.GetDocumentText(places[0].start, places[0].End), text.GetDocumentText(places[1].start, places[1].End)));
        text.Styles.Add(Style.Ranges(new ColorModifier { Color = new(1, 2, 3) }, [text.ToSnapshot(places[1])]));
        // For the unseen text, scrolling and selecting come before it joins the scene; both must
        // be kept until there is a layout.
        text.ScrollToCodepoint(places[1].start);
        selectable.SetSelection(places[0].start, places[0].End);
        if (state == "unseen") Add();
        host.Step(5);
        Assert.Equal("labelled, ", selectable.GetSelectedText());
        Assert.Equal("label", Marked());
        // At least 200 from either end, so the text was really scrolled to the place and did not
        // merely stop at an end.
        Assert.InRange(text.DocumentTop, 200, text.MaxDocumentTop - 200);

        // What is clicked.
        var glyph = text.ResultGlyphs.ToArray().First(glyph => ColorModifier.TryGetColor(text.Buffers, glyph.cluster, out _));
        var word = text.ToDocument(text.UnitAt(TextUnit.Word, glyph.cluster));
        // A word takes in the comma and the space behind it, so it equals the range found for
        // "labelled, ", although a tag ends in its middle.
        Assert.Equal(places[0], word);
        selectable.SetSelection(word.start, word.End);
        Assert.Equal("labelled, ", text.GetDocumentText(selectable.Selection.Start, selectable.Selection.End));
        // Going from the document back to the rendered text must give the same words as the way
        // there.
        Assert.Equal("labelled, ", text.GetRangeText(text.ToRendered(word)));
        text.Styles.RemoveAt(1);
        text.Styles.Add(Style.Ranges(new ColorModifier { Color = new(1, 2, 3) }, [text.ToSnapshot(word)]));
        host.Step(3);
        Assert.Equal("labelled, ", Marked());

        void Add() => host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { view, new Node("Text", rect: UiRect.Fill()) { text, selectable } });

        string Marked() => string.Concat(
            Enumerable.Range(0, text.CodepointCount).Where(i => ColorModifier.TryGetColor(text.Buffers, i, out _)).Select(i => (char)text.RenderedCodepoints[i]));
    }

    /// <summary>
    /// Crosses two lengths with eight changes, 16 cases in all, so that each change is tried with a
    /// short and a long text.
    /// </summary>
    public static TheoryData<int, string> Readings() => new(
        from lines in (int[])[150, 3000]
        from change in (string[])[
            "a word above", "a word below", "a name throughout", "a name in the builder", "another end", "older lines before", "line height", "letters of a style"]
        select (lines, change));

    [Theory, MemberData(nameof(Readings))]
    public void Who_reads_stays_where_he_is_when_something_else_in_the_text_changes(int lines, string change)
    {
        var content = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"<b>{i}</b> Anna {string.Concat(Enumerable.Repeat("tide ", i % 20))}"));
        // The size of 10 by 10 does not last: once the text is under the view, that fits it to its
        // own 400 by 300.
        var text = host.Add("", 10, 10, 20);
        var view = new GlyphoraDocumentView();
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { view, text.Node });
        text.Text = content;
        host.Step(3);
        text.ScrollToParagraph(lines / 2);
        host.Step(3);
        // Remembers what stands at the top before the change; its first word, the number, is what
        // has to be found there again.
        var read = Top();
        Assert.StartsWith($"{lines / 2 + 1} Anna", read);

        if (change == "a word above") text.Text = content.Replace(">20<", ">twenty and some more words, so that there is another line of it<");
        else if (change == "a word below") text.SetText(content.Replace($">{lines - 20}<", ">almost there<").AsSpan());
        else if (change == "a name throughout") text.Text = content.Replace("Anna", "Annabella");
        else if (change == "a name in the builder") text.SetText(new StringBuilder(content).Replace("Anna", "Eve"));
        else if (change == "another end") text.Text = content[..^30] + "Somebody writes";
        else if (change == "older lines before") text.Text = string.Concat(Enumerable.Repeat("An older line\n", 90)) + content;
        else if (change == "line height") text.Styles.Add(Style.WholeText(new LineHeightModifier(), "200%"));
        else text.Styles.Add(Style.WholeText(new SizeModifier(), "150%"));
        host.Step(6);
        // Only the number is compared, because some changes replace the name behind it, and the
        // lines put in front change the paragraph's index but not its number.
        Assert.StartsWith(read.Split(' ')[0] + " ", Top());
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);

        // Twenty codepoints from the top are enough for the number and the name.
        string Top() => text.GetDocumentText(view.TopCodepoint, view.TopCodepoint + 20);
    }

    [Theory, InlineData(100), InlineData(5000)]
    public void A_text_opens_where_it_was_closed_whenever_that_is_said(int lines)
    {
        var content = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"{i} {string.Concat(Enumerable.Repeat("tide ", i % 40))}"));
        var (text, view) = Build();
        Add(text, view);
        text.ScrollToParagraph(lines / 3);
        host.Step(5);
        // Moves on by 300, so that the remembered place is not simply the beginning of a
        // paragraph.
        view.Position += 300;
        host.Step(5);
        // Both forms of the place are taken from one view, which is then destroyed; the rounds
        // below must reach it with fresh ones.
        var (position, codepoint) = (view.Position, view.TopCodepoint);
        view.Node.DestroyNow();

        foreach (var when in (string[])["built", "in the tree", "set again", "loaded"])
            foreach (var isPosition in (bool[])[true, false])
            {
                (text, view) = Build();
                // Here the place is given to a view that has neither a text nor a parent yet, so
                // it has to wait until there is a layout.
                if (when == "built") Open();
                Add(text, view);
                if (when == "in the tree") Open();
                if (when is "set again" or "loaded")
                {
                    // In these two cases the view has shown the text at its start before the
                    // content is replaced, and it must not hold on to that start.
                    host.Step(3);
                    if (when == "loaded")
                    {
                        // The document comes from outside, and the search reads it before the text
                        // has laid it out; neither may spoil the place that is set next.
                        text.SetDocument(Rope.FromChars(content), takeOwnership: true);
                        text.FindAll("tide", StringComparison.Ordinal, new TextRange[1]);
                    }
                    else text.Text = content + "!";
                    Open();
                }
                host.Step(8);
                // A position is a height and may be off by 1, while a codepoint has to be met
                // exactly.
                if (isPosition) Assert.Equal(position, view.Position, 1d);
                else Assert.Equal(codepoint, view.TopCodepoint);
                Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
                view.Node.DestroyNow();

                void Open()
                {
                    if (isPosition) view.Position = position;
                    else view.TopCodepoint = codepoint;
                    // What was set must be read back at once, before a step could have applied it.
                    Assert.True(isPosition ? view.Position == position : view.TopCodepoint == codepoint);
                }
            }

        (Glyphora, GlyphoraDocumentView) Build() => (new() { Text = content, Font = TextHost.Regular, FontSize = 20 }, new());

        void Add(Glyphora text, GlyphoraDocumentView view) =>
            host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { view, new Node("Text", rect: UiRect.Fill()) { text } });
    }

    [Theory]
    [InlineData(100, GlyphoraDocumentView.StartEdge.Top), InlineData(3000, GlyphoraDocumentView.StartEdge.Top)]
    [InlineData(100, GlyphoraDocumentView.StartEdge.Bottom), InlineData(3000, GlyphoraDocumentView.StartEdge.Bottom)]
    public void Another_text_begins_at_its_start_and_a_chapter_where_it_is_told_to(int lines, GlyphoraDocumentView.StartEdge startAt)
    {
        // With isShared, the middle line is the same sentence whatever the name. A view that looks
        // for the reader's line in the new text would find it there.
        string Chapter(string name, bool isShared) => string.Join('\n', Enumerable.Range(1, lines).Select(i =>
            isShared && i == lines / 2 ? "The boats came in late that evening, and nobody was surprised." : $"{name} {i}"));
        var text = host.Add(Chapter("tide", true), 10, 10, 20);
        var view = new GlyphoraDocumentView { StartAt = startAt };
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { view, text.Node });
        foreach (var isShared in (bool[])[true, false])
        {
            host.Step(4);
            text.ScrollToParagraph(lines / 2);
            host.Step(4);
            // Makes sure that the text stands between its ends, so that the result below is a real
            // move.
            Assert.InRange(text.DocumentTop, 1, text.MaxDocumentTop - 1);
            text.Text = Chapter($"quay {isShared}", isShared);
            // In this round the shared sentence gives the view a reason to stay, and the explicit
            // 0 must win over it.
            if (isShared) view.TopCodepoint = 0;
            host.Step(4);
            // In the second round nothing is shared or said, so StartAt decides: 0 for the top,
            // MaxDocumentTop for the bottom.
            Assert.Equal(isShared || startAt is GlyphoraDocumentView.StartEdge.Top ? 0 : text.MaxDocumentTop, text.DocumentTop, 1d);
        }
    }

    /// <summary>Any two pages of a language have a few words in common, and no passage.</summary>
    [Theory, InlineData(300, false), InlineData(300, true), InlineData(8000, false), InlineData(8000, true)]
    public void Another_chapter_of_the_same_author_begins_at_its_start(int words, bool isEdited)
    {
        var (common, syllables) = ("the of and in to was it that on with from evening".Split(' '), "ba ren tol mi sa ker lo win har tes per du".Split(' '));
        var (text, editor) = (host.Add("", 10, 10, 20), new GlyphoraEditable());
        if (isEdited) text.Node.Add(editor);
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { new GlyphoraDocumentView(), text.Node });
        for (var seed = 0; seed < 20; seed++)
        {
            // The seed makes a chapter the same in each run. The 20 chapters pass through one
            // text, so each is compared with the one shown before it.
            var random = new Random(seed);
            // About half of the words are common ones and the rest are made of two syllables, so
            // two chapters share single words but hardly a longer passage.
            var chapter = string.Join(' ', Enumerable.Range(0, words).Select(_ => random.Next(2) == 0 ? Any(common) : Any(syllables) + Any(syllables)));
            if (isEdited) editor.Text = chapter;
            else text.Text = chapter;
            host.Step(4);
            // Exactly 0, because holding on to some shared word would leave the view further down.
            Assert.Equal(0, text.DocumentTop);
            // Leaves the chapter by turns at its end and in its middle, since either place could
            // wrongly be carried over to the next.
            text.ScrollDocumentTo(seed % 2 == 0 ? double.PositiveInfinity : text.MaxDocumentTop / 2);
            host.Step(4);
            Assert.True(text.DocumentTop > 0);

            string Any(string[] words) => words[random.Next(words.Length)];
        }
    }

    /// <summary>Wherever the text is cut into pieces that are read one by one: before the backticks that end a block, too.</summary>
    [Fact]
    public void Code_in_a_long_text_ends_where_it_ends()
    {
        // Two more dots in each of the 60 code blocks shift the later fences further with each
        // round, so the cuts fall at other places in and around the backticks.
        for (var extra = 0; extra < 24; extra += 2)
        {
            var (words, code) = (string.Concat(Enumerable.Repeat("A line of text.\n", 15)), $"```\nSome code{new string('.', extra)}\n```\n");
            var page = string.Concat(Enumerable.Repeat(words, 17)) + string.Concat(Enumerable.Repeat(code + words, 60));
            var text = host.Add(page, 400, 300, 20);
            text.Styles.Add(Style.FromSource(new CodeSpanRule(), new BoldModifier()));
            host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { new GlyphoraDocumentView { StartAt = GlyphoraDocumentView.StartEdge.Bottom }, text.Node });
            host.Step(4);
            // The view begins at the end of the page, so the fences before the window must have
            // been counted rightly: one too many or too few would leave backticks to be seen.
            Assert.DoesNotContain("`", text.GetRangeText(new(0, text.CodepointCount)));
            text.Node.Parent!.DestroyNow();
        }
    }

    /// <summary>A part of a long text may begin or end within code, and know only one of its ends.</summary>
    [Fact]
    public void A_long_listing_in_a_long_text_is_shown_as_it_is_written()
    {
        // The listing holds <b> and ** on purpose. They look like markup to the other two styles,
        // and only the code rule keeps them as letters.
        var words = string.Concat(Enumerable.Repeat("A line of text, and another sentence.\n", 400));
        var text = host.Add($"{words}```\n{string.Concat(Enumerable.Repeat("Code: if (a<b>) return **c;\n", 120))}```\n{words}", 400, 300, 20);
        text.Styles.Add(new() { Source = new CodeSpanRule() });
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.FromSource(new MarkdownWrapRule(), new ItalicModifier()));
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { new GlyphoraDocumentView(), text.Node });
        host.Step();
        // Goes down through the text and up again, so the window enters the listing by its start
        // as well as by its end.
        foreach (var step in (int[])[1, -1])
            for (var place = step > 0 ? 0 : 60; place is >= 0 and <= 60; place += step)
            {
                text.ScrollDocumentTo(text.MaxDocumentTop * place / 60);
                host.Step(2);
                var shown = text.CleanText.ToString();
                // If the code were not recognized, its fences would be seen, or <b> would be taken
                // as a tag and "(a<b>)" would become "(a)".
                Assert.False(shown.Contains('`') || shown.Contains("(a)"), $"{place}, by {step}: {shown}");
                // What looks like markup stands only in the listing, so no span may be found
                // anywhere on the way.
                Assert.Equal(0, text.AttributeParser!.Spans.Length);
            }
    }

    [Theory, InlineData(100), InlineData(3000)]
    public void Who_hears_of_a_jump_can_ask_what_is_at_the_top_now(int lines)
    {
        var text = host.Add(string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"{i} tide")), 10, 10, 20);
        var (view, told) = (new GlyphoraDocumentView(), "");
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { view, text.Node });
        host.Step(3);
        // The handler reads the top while the event is being raised. Were it raised before the new
        // place is known, told would keep the former line.
        text.DocumentPositionChanged += () => told = text.GetDocumentText(view.TopCodepoint, view.TopCodepoint + 9);
        foreach (var line in (int[])[lines / 2, lines / 4])
        {
            text.ScrollDocumentTo(text.MaxDocumentTop * line / lines);
            host.Step(4);
            // After the steps the same question must give what the handler last got, so the last
            // event came no earlier than the final place.
            Assert.Equal(text.GetDocumentText(view.TopCodepoint, view.TopCodepoint + 9), told);
        }

        // A search also marks and selects what it has found.
        var selectable = new GlyphoraSelectable();
        text.Node.Add(selectable);
        host.Step(4);
        var found = new TextRange[1];
        // The number is 65 or 790. The array takes one hit, so the first line that has it is used,
        // although 1790 contains it too.
        text.FindAll($"{lines / 4 + 40} ", StringComparison.Ordinal, found);
        text.Styles.Add(Style.Ranges(new HighlightModifier(), [text.ToSnapshot(found[0])]));
        selectable.SetSelection(found[0].start, found[0].End);
        text.ScrollToCodepoint(found[0].start);
        host.Step(4);
        Assert.Equal(text.GetDocumentText(view.TopCodepoint, view.TopCodepoint + 9), told);
    }

    [Theory, InlineData(60, false), InlineData(3000, false), InlineData(60, true), InlineData(3000, true)]
    public void A_chapter_that_is_scrolled_to_shows_all_of_its_large_heading(int lines, bool isNew)
    {
        var text = host.Add(string.Join('\n', Enumerable.Range(1, lines).Select(i => i == lines / 2 ? "<h #it>Chapter</h>" : $"{i} tide")), 10, 10, 20);
        text.Styles.Add(Style.Tag(new SizeModifier { Size = UnitValue.Percent(200) }, "h"));
        var view = new GlyphoraDocumentView();
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { view, text.Node });
        if (!isNew) host.Step(3);
        // With isNew, no step has run yet and the label must be found all the same.
        Assert.True(text.TryGetLabeled("it", out var chapter));
        view.TopCodepoint = chapter.start;
        host.Step(5);
        Assert.Equal("Chapter", text.GetDocumentText(view.TopCodepoint, view.TopCodepoint + 10)[..7]);

        // Its letters are twice as high as those that the line is made for.
        var line = text.Buffers!.lines.Span.ToArray().Single(line => line.range.length > 0 && text.RenderedCodepoints[line.range.start] == 'C');
        // Heights count downwards from LayoutBox.YMax. With a top of 100 and a baseline of 120,
        // letters twice as high begin at 120 - 2 * 20 = 80, which is 20 above the line; that point
        // must meet the upper edge of the view.
        Assert.Equal(text.Rect.Rect.YMax, text.LayoutBox.YMax - (line.baseline - 2 * (line.baseline - line.top)) + text.WindowLocalOffset.Y, 1f);
    }

    [Fact]
    public void Who_reads_in_a_log_stays_where_he_is_while_it_grows()
    {
        var log = new StringBuilder();
        // The lines have no numbers, so the place itself, not its words, is compared below.
        for (var i = 0; i < 2000; i++) log.Append(new string('x', i % 60)).Append(" tide\n");
        var text = Show(log.ToString());
        host.Step(2);
        text.ScrollToParagraph(1000);
        host.Step(3);
        Assert.True(text.TryGetLineAt(text.DocumentTop, out var place));
        for (var i = 0; i < 8; i++)
        {
            log.Append("One more.\n");
            // Four times as a string and four times as a builder, since both ways must keep the
            // reader's place.
            if (i < 4) text.Text = log.ToString();
            else text.SetText(log);
            host.Step(2);
            // Asks 1 below the top, so that a slight shift of the top does not give the line
            // before.
            Assert.True(text.TryGetLineAt(text.DocumentTop + 1, out var read));
            Assert.Equal(place, read);
        }
    }

    [Fact]
    public void What_code_has_changed_on_a_range_stays_while_the_text_is_scrolled()
    {
        var (text, color) = (Show(string.Join('\n', Enumerable.Range(0, 3000).Select(static i => $"<c>line {i}</c>"))), new ColorModifier());
        text.Styles.Add(Style.Tag(color, "c"));
        text.ScrollToParagraph(1000);
        host.Step(3);
        var ranges = new List<ModifierRange>();
        color.GetRanges(ranges);
        // The lines count from 0 here, so the text of a range is also its paragraph's index. It is
        // looked up by its text because its index in the list depends on the window.
        var marked = ranges.Single(range => text.GetRangeText(range.Range) == "line 1005");
        var (share, all) = (marked.Own(ColorModifier.Param.Color), color.Own(ColorModifier.Param.Color, priority: -1));
        share.Value = new(1, 2, 3);
        all.SetValue(ranges.FindIndex(range => text.GetRangeText(range.Range) == "line 1006"), new(4, 5, 6));
        foreach (var top in (int[])[995, 1003, 700, 2500, 1000])
        {
            text.ScrollToParagraph(top);
            host.Step(3);
            color.GetRanges(ranges);
            // White is the color of ranges that nobody has changed, so only the two changed ones
            // remain.
            var changed = ranges.Where(static range => range.Resolve(ColorModifier.Param.Color) != new Color32(255, 255, 255)).ToArray();
            Assert.Equal(top is 700 or 2500 ? "" : "line 1005 line 1006", string.Join(' ', changed.Select(range => text.GetRangeText(range.Range))));
            // At 700 and 2500 the marked line is out of the window, yet its share lives on, while
            // the other always counts as many ranges as the window has.
            Assert.Equal((true, ranges.Count), (share.IsAlive, all.Count));
            if (changed is [var first, ..]) Assert.Equal(marked.Identity, first.Identity);
        }

        text.Styles.Clear();
        host.Step(3);
        // When the style goes, so do its ranges: the single share ends and the other has nothing
        // left to count.
        Assert.Equal((false, 0), (share.IsAlive, all.Count));
    }

    [Fact]
    public void An_area_of_a_long_text_stays_where_it_is_while_the_text_is_scrolled()
    {
        var (text, color, ranges) = (Show(string.Join('\n', Enumerable.Range(0, 3000).Select(static i => $"<c>line {i}</c>"))), new ColorModifier(), new List<ModifierRange>());
        text.Styles.Add(Style.Tag(color, "c"));
        host.Step(3);
        // The start is looked up in the snapshot, where the tags are not counted, because the
        // queries take their areas in the same measure.
        var start = text.CaptureTextSnapshot().Text.IndexOf("line 1004", StringComparison.Ordinal);
        var (two, rest) = (color.Ranges().Within(new(start, 20)), color.Ranges().Intersecting(new(start + 9, int.MaxValue)).Take(1));
        foreach (var top in (int[])[1000, 500, 1003])
        {
            text.ScrollToParagraph(top);
            host.Step(3);
            // At 500 the window ends before the area. The queries are kept and only collected
            // anew, so they must give nothing there and find their lines again afterwards.
            Assert.Equal(top == 500 ? "" : "line 1004 line 1005", Found(two));
            Assert.Equal(top == 500 ? "" : "line 1005", Found(rest));
        }

        string Found(RangeQuery query)
        {
            query.Collect(ranges);
            return string.Join(' ', ranges.Select(range => text.GetRangeText(range.Range)));
        }
    }

    [Fact]
    public void What_moves_in_a_long_text_goes_on_while_that_is_scrolled()
    {
        var text = Show("<b>All</b> of\n" + s_lines);
        text.Color = Color.Black;
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        // The clock is moved by hand and nobody moves it, so the wave stands still and two
        // pictures can differ only by where the text puts each letter in it.
        text.Styles.Add(Style.WholeText(new WaveModifier { Clock = PlaybackClock.Manual, Amplitude = new(0, 10) }));
        var starts = new HashSet<int>();
        for (var top = 1000; top < 1300; top += 10)
        {
            // Draws the place once on the way down and once on coming back from the start. The
            // processed window may begin elsewhere each time, and the wave must not follow it.
            var walked = DrawAt(top);
            DrawAt(0);
            Assert.Equal(0, DrawAt(top).CountDifferent(walked, 100));
        }
        // Proves that the window did begin at different places; otherwise equal pictures would say
        // nothing.
        Assert.True(starts.Count > 2);

        Picture DrawAt(int top)
        {
            text.ScrollToParagraph(top);
            host.Step(3);
            starts.Add(text.RenderedToDocumentCodepoint(0));
            return host.Draw();
        }
    }

    [Fact]
    public void Markup_in_a_long_text_puts_no_letter_out_of_step()
    {
        var markup = string.Concat(Enumerable.Repeat("All <nb>of</nb> them ", 2000));
        // A tag is not shown, so the text with tags must look like the one without. If the tags
        // were counted as letters, the wave would be shifted behind them.
        Assert.Equal(0, Draw(markup).CountDifferent(Draw(markup.Replace("<nb>", "").Replace("</nb>", "")), 100));

        Picture Draw(string content)
        {
            var text = Show(content);
            text.Color = Color.Black;
            text.Styles.Add(Style.Tag(new NoBreakModifier(), "nb"));
            text.Styles.Add(Style.WholeText(new WaveModifier { Clock = PlaybackClock.Manual, Amplitude = new(0, 10) }));
            var picture = host.Draw();
            // Removed at once, so that the second picture does not hold the first text.
            text.Node.DestroyNow();
            return picture;
        }
    }

    [Fact]
    public void A_range_of_a_long_text_stays_the_same_wherever_it_is_seen()
    {
        var (text, color) = (Show(s_lines.Replace("\n1000 ", "\n<b><c></b>1000 ").Replace("\n1400 ", "\n<c>1400</c></c> ")), new ColorModifier());
        text.Styles.Add(Style.Tag(color, "c"));
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        var seen = new HashSet<RangeIdentity>();
        // The start of the long range is at times in the window and at times far above it, so its
        // identity must not come from what is in view.
        foreach (var top in (int[])[1200, 990, 1398, 1100, 995])
        {
            text.ScrollToParagraph(top);
            host.Step(3);
            var ranges = new List<ModifierRange>();
            color.GetRanges(ranges);
            // Only at 1398 is the inner range in view as well.
            Assert.Equal(top == 1398 ? 2 : 1, ranges.Count);
            seen.UnionWith(ranges.Select(range => range.Identity));
        }
        // Five looks and two ranges: a new identity for any look would make the set larger.
        Assert.Equal(2, seen.Count);
        Assert.Empty(host.Messages);
    }

    [Fact]
    public void A_marked_place_that_is_longer_than_the_view_stays_one_range()
    {
        var (text, color, ranges, seen) = (Show("<b>All</b> of\n" + s_lines), new ColorModifier(), new List<ModifierRange>(), new HashSet<RangeIdentity>());
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.Styles.Add(Style.Range(color, 20, 50_000));
        foreach (var top in (int[])[0, 1000, 500, 1500])
        {
            text.ScrollToParagraph(top);
            host.Step(3);
            color.GetRanges(ranges);
            seen.Add(Assert.Single(ranges).Identity);
        }
        Assert.Single(seen);
    }

    [Fact]
    public void Content_stays_in_view_when_the_text_above_turns_out_higher()
    {
        var text = Show(s_lines);
        text.ScrollToParagraph(1499);
        host.Step(3);
        // The lines above have not been laid out, so their heights may turn out different from
        // what was assumed. Each round goes up by four line heights, and the first line may go
        // back by no more than four and never forward.
        for (var (i, before) = (0, 1500); i < 100; i++)
        {
            Assert.InRange(before - FirstLine(text), 0, 4);
            before = FirstLine(text);
            text.ScrollDocumentBy(0, -4 * text.StrutLineHeight);
            host.Step(2);
        }
    }

    [Theory, InlineData(17, true), InlineData(20, false)]
    public void Line_numbers_stand_beside_their_lines_also_where_nobody_has_been(float size, bool wraps)
    {
        // The second text has the bare numbers, which is short enough to be laid out whole, so it
        // gives the true heights. The comparison holds only as long as no line of the first one
        // takes two rows.
        var (lines, numbers) = (Show(s_lines, wraps), Show(string.Join('\n', Enumerable.Range(1, 3000))));
        lines.FontSize = numbers.FontSize = size;
        host.Step(3);
        foreach (var top in (double[])[double.PositiveInfinity, 20_000])
        {
            lines.ScrollDocumentTo(top);
            host.Step(4);
            Assert.True(lines.IsWindowed && !numbers.IsWindowed);
            Assert.True(lines.TryGetLineOf(lines.Viewport.TopCodepoint, out var height, out _));
            // The line ends on both sides keep 100 from being found in 1000; the 1 steps over the
            // first of them to the number.
            Assert.True(numbers.TryGetLineOf(numbers.Text.IndexOf($"\n{FirstLine(lines)}\n", StringComparison.Ordinal) + 1, out var expected, out _));
            Assert.Equal(expected, height, 1d);
        }
    }

    [Theory, InlineData("font"), InlineData("font scale"), InlineData("line height")]
    public void A_long_text_that_was_read_is_as_high_as_another_when_its_lines_change(string change)
    {
        // The settings are replaced by a new instance because one case changes the line height in
        // them, and Dispose withdraws it.
        GlyphoraSettings.SetInstance(new());
        var text = Show(s_lines);
        // A font of its own, so that doubling its scale does not change the font that other texts
        // use.
        var font = text.Font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;
        // Reads 300 * 250 = 75,000 units, so that many lines have measured heights. These are out
        // of date once the font or the line height changes.
        for (var page = 0; page < 300; page++)
        {
            text.ScrollDocumentBy(0, 250);
            host.Step(2);
        }
        var line = FirstLine(text);
        if (change == "font") text.Font = TextHost.Bold;
        else if (change == "font scale") font.FontScale *= 2;
        else GlyphoraSettings.LineHeightScale *= 2;
        host.Step(3);
        Assert.Equal(line, FirstLine(text));
        // A fresh text knows nothing of the old heights. Where the two totals agree to a tenth,
        // the first has let go of what it had measured.
        var other = host.Add(s_lines, 400, 300, 20);
        other.Font = text.Font;
        other.DeclareVisibleWindow(other.Rect.Rect);
        other.ScrollDocumentTo(text.DocumentTop);
        host.Step(3);
        Assert.InRange(text.Document!.TotalHeight / other.Document!.TotalHeight, 0.9, 1.1);
    }

    [Fact]
    public void A_long_text_comes_back_as_it_was()
    {
        var text = Show(s_lines);
        text.ScrollToParagraph(999);
        host.Step(3);
        var shown = text.CleanText.ToString();
        text.Enabled = false;
        host.Step();
        text.Enabled = true;
        host.Step(2);
        // Both the line and the whole processed text are compared, so the same window must be
        // built again.
        Assert.Equal((1000, shown), (FirstLine(text), text.CleanText.ToString()));

        // Another size of the text needs other lines, but the place stays.
        text.FontSize = 30;
        host.Step(4);
        // The text may break its lines differently at this size, so the place is only held to
        // within 100 lines.
        Assert.InRange(FirstLine(text), 900, 1100);
        // Another text opens as far down as the last one stood.
        text.Text = s_lines + "\nend";
        host.Step(3);
        Assert.InRange(FirstLine(text), 500, 2900);
        text.Node.DestroyNow();
        host.Step();
        Assert.Empty(host.Messages);
    }

    /// <param name="trigger">Of a second markup; null for one that may begin with any character.</param>
    [Theory]
    [InlineData("@")]
    [InlineData(null)]
    public void Markup_goes_on_where_the_visible_part_begins(string? trigger)
    {
        var text = host.Add("", 400, 300, 20);
        text.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        text.Styles.Add(Style.FromSource(new TriggerWordParseRule(trigger), new BoldModifier()));
        text.Text = $"<color=#FF0000>{Lines(1500)}</color>\n{Lines(1500)}";
        text.DeclareVisibleWindow(text.Rect.Rect);
        host.Step(2);
        text.ScrollToParagraph(1000);
        host.Step(2);
        Assert.True(ColorModifier.TryGetColor(text.Buffers!, 10, out var color));
        Assert.Equal(new Color32(255, 0, 0), color);
        Assert.Equal(1001, FirstLine(text));
        // Goes from the document to the window and back, which must return to the start of the
        // same line despite the tag before it.
        Assert.Equal("1001 ", text.GetDocumentText(text.RenderedToDocumentCodepoint(text.DocumentToRenderedCodepoint(Start(1000))), Start(1000) + 5));
        text.ScrollToParagraph(2600);
        host.Step(2);
        Assert.False(ColorModifier.TryGetColor(text.Buffers!, 10, out _));

        int Start(int paragraph) => text.Document!.CharToCodepointIndex(text.Document.ParagraphStartChar(paragraph));
    }

    /// <param name="start">What the first block begins with.</param>
    /// <param name="markup">The block ends within this, two characters from its start.</param>
    /// <param name="isOpen">Behind it, the text is coloured.</param>
    [Theory]
    [InlineData("", "<c>", true)]
    [InlineData("<c>", "</c>", false)]
    [InlineData("<noparse>", "xxx<c></noparse>", false)]
    public void Markup_holds_wherever_the_document_is_cut(string start, string markup, bool isOpen)
    {
        // The filling stops two characters short of TargetChars, so a block that ends there cuts
        // the tag in two, as in "<c" and ">".
        var text = Show($"{start.PadRight(TextBlock.TargetChars - 2, 'x')}{markup}\n{s_lines}");
        text.Styles.Add(Style.Tag(new ColorModifier { Color = new(1, 2, 3) }, "c"));
        text.Styles.Add(Style.FromSource(new NoparseTagRule(), new EmptyModifier()));
        text.ScrollToParagraph(1000);
        host.Step(3);
        // Far behind the cut, the color tells how the tag was read. In the third case <c> stands
        // inside noparse and is plain text, so nothing is colored.
        Assert.Equal(isOpen, ColorModifier.TryGetColor(text.Buffers!, 10, out _));
    }

    [Fact]
    public void A_table_of_a_long_text_stays_a_table_with_its_number_wherever_it_is_scrolled_to()
    {
        var rows = string.Concat(Enumerable.Range(0, 800).Select(static i => $"r{i}&c\\\\\n"));
        var text = Show($@"{Table("A", "a & b")}{s_lines}{Table("B", rows)}{s_lines}");
        text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        host.Step(2);
        // The content has no character outside the basic plane, so the char index found here also
        // serves as a codepoint.
        var row = text.RawText.Span.IndexOf("r600&");
        text.ScrollToCodepoint(row);
        host.Step(3);
        // The number 2 counts table A, which is thousands of lines above the window, and the
        // caption is there although the view is at row 600.
        Assert.Contains("Table 2: B", text.CleanText.ToString());
        // Each cell ends in U+2029, the paragraph separator; an unread table would show the & and
        // the backslashes instead.
        Assert.Contains("r600\u2029c\u2029r601\u2029", text.CleanText.ToString());
        Assert.Equal("r600\u2029c\u2029", text.GetDocumentText(row, text.RawText.Span.IndexOf("r601&")));
        Assert.Empty(host.Messages);

        // Doubled braces give single ones in an interpolated string, so the caption is written as
        // three of them.
        static string Table(string caption, string rows) =>
            $@"\begin{{table}}\centering\caption{{{caption}}}\begin{{tabular}}{{ll}}{rows}\end{{tabular}}\end{{table}}";
    }

    [Fact]
    public void Who_scrolls_up_from_one_long_table_to_another_finds_it_as_it_should_be()
    {
        var words = string.Concat(Enumerable.Repeat("word\n", 3000));
        var table = $@"\begin{{tabular}}{{ll}}{string.Concat(Enumerable.Repeat($"{new string('a', 20)}&b\\\\\n", 240))}\end{{tabular}}";
        var text = Show($"\\centering\n{words}{table}\n{table}\n{words}");
        text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        host.Step(2);
        var second = text.RawText.Span.LastIndexOf(@"\begin");
        // Starts near the end of the second table, so that its beginning is first met from below.
        text.ScrollToCodepoint(second + table.Length - 100);
        // The greatest integer lets the loop begin; after that the place comes from the hit at the
        // top. A row has 25 characters, so the last 1000 before the second table reach about 40
        // rows into the first.
        for (var place = int.MaxValue; place > second - 1000;)
        {
            host.Step(2);
            var seen = text.HitTestCaret(UiScreen.ToScreen(text.Node!.TransformPoint(new Vector3(text.Rect.Rect.XMin + 1, text.Rect.Rect.YMax - 3, 0))), null);
            place = text.RenderedToDocumentCodepoint(seen);
            // A row that was not recognized as part of a table would show its & within these 40
            // characters.
            Assert.DoesNotContain("&", text.CleanText.Slice(seen, 40).ToString());
            Assert.True(text.TryGetLocalRectOf(place, out var cell));
            // The centring is asked for in the first line of the document, far above. A cell that
            // begins at least 50 from the edge shows that it still holds here.
            Assert.InRange(cell.XMin, text.Rect.Rect.XMin + 50, text.Rect.Rect.XMax);
            text.ScrollDocumentBy(0, -250);
        }
    }

    [Fact]
    public void Somebody_else_s_document_is_shown_as_he_wants_it()
    {
        var text = host.Add("own", 400, 300);
        var view = Rope.FromChars("secret😀s");
        text.SetDocumentView(view);
        // The first argument covers each shown character, the last is put in among them: eight
        // codepoints of the document and two of the overlay make ten stars.
        text.SetViewOverlay('*', 6, "ab");
        text.NotifyViewChanged();
        host.Step();
        Assert.Equal("**********", text.CleanText);
        Assert.Equal(9, text.DocumentToRenderedCodepoint(9));

        // With -1 nothing is covered. Place 7 counts codepoints: six letters and the emoji, so the
        // overlay comes between the emoji and the last s.
        text.SetViewOverlay(-1, 7, "né");
        text.NotifyViewChanged();
        host.Step();
        Assert.Equal("secret😀nés", text.CleanText);
        Assert.Equal([7, 7, 7, 8], new[] { 8, 9, 10, 11 }.Select(text.ArenaCharToWindowCodepoint));

        var changes = 0;
        text.DocumentChanged += () => changes++;
        // The same view given again raises no event; taking it away does, and leaves the text
        // without a document.
        text.SetDocumentView(view);
        Assert.Equal(0, changes);
        text.ClearDocumentView();
        Assert.Equal((1, null), (changes, text.Document));
        text.SetText("own");
        host.Step();
        Assert.Equal("own", text.CleanText);
        // What the text did with its overlay and its own content has not touched the document of
        // its owner.
        Assert.Equal("secret😀s", view.ToString());
        Assert.Throws<ArgumentNullException>(() => text.SetDocument(null!, false));
    }

    [Fact]
    public void Two_texts_read_one_document_each_with_its_own_markup()
    {
        var document = Rope.FromChars("<b>Hello</b> world");
        var (styled, plain) = (host.Add(""), host.Add(""));
        styled.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        foreach (var text in (Glyphora[])[styled, plain])
        {
            // Neither text owns the document, and what a tag means depends on the styles of the
            // text that reads it.
            text.SetDocument(document, takeOwnership: false);
            host.Step(2);
        }
        // The end, 18, counts the tags too and lies beyond the 11 letters that this text shows;
        // the answer simply ends with them.
        Assert.Equal("Hello world", styled.GetDocumentText(0, document.CodepointCount));
        Assert.Equal("<b>Hello</b> world", plain.GetDocumentText(0, document.CodepointCount));
    }

    [Fact]
    public void A_document_from_outside_is_shown_with_its_edits()
    {
        var text = host.Add("", 400, 300);
        var document = Rope.FromChars("one");
        text.SetDocument(document, takeOwnership: true);
        host.Step();
        Assert.Equal(("one", false), (text.CleanText.ToString(), text.IsWindowed));
        // The document is changed directly, and the text must notice by itself.
        document.Insert(3, " two");
        host.Step();
        Assert.Equal("one two", text.CleanText);
        text.SetText("");
        host.Step();
        // The text took ownership, so it empties the document when another content replaces it.
        Assert.Equal(0, document.BlockCount);
    }

    /// <summary>
    /// The view is 0 to 100. 95 to 110 with a margin of 5 needs 110 + 5 - 100 = 15. A part longer
    /// than the view is met at its nearer end, so -250 to -50 gives -50 - 100 = -150, and one that
    /// already fills the view gives 0. In the last case 90 leaves room for 10, not for two margins
    /// of 20, so each side gets 5: 96 - 5 = 91.
    /// </summary>
    [Theory]
    [InlineData(10, 20, 5, 0)]
    [InlineData(-10, 0, 5, -15)]
    [InlineData(95, 110, 5, 15)]
    [InlineData(50, 250, 5, 50)]
    [InlineData(-250, -50, 5, -150)]
    [InlineData(-50, 150, 5, 0)]
    [InlineData(96, 186, 20, 91)]
    public void A_view_moves_no_further_than_it_must(double min, double max, double margin, double expected) =>
        Assert.Equal(expected, TextViewport.RevealOffset(min, max, 0, 100, margin));

    [Fact]
    public void Text_too_small_to_read_is_drawn_as_bars()
    {
        var text = Show(s_lines);
        // Pretends that the letters are 3.4 high on the screen, whatever the real scale; the flag
        // makes the text process itself again under it.
        text.ProjectedScaleOverride = 3.4f / text.FontSize;
        text.SetDirty(GlyphoraDirty.Text);
        host.Step(2);
        Assert.True(text.IsGreeked);
        // A bar has 12 vertices, and there should be about as many bars as lines near the view,
        // not one for each letter.
        var bars = text.CanvasRenderers.Single().Mesh.VertexCount / 12;
        Assert.InRange(bars, 5, 40);
        // NaN withdraws the override, and the other pixel size gives the text cause to look at its
        // real scale again.
        text.ProjectedScaleOverride = float.NaN;
        UiScreen.PixelSize *= 0.9f;
        host.Step(2);
        Assert.False(text.IsGreeked);
        Assert.True(text.CanvasRenderers.Single().Mesh.VertexCount > 500);
    }

    [Fact]
    public void Bars_give_way_to_the_text_when_that_grows()
    {
        var text = host.Add(s_lines, 400, 300, 20);
        // The scale grows from nothing to full size. A text of 20 is 6 high at 0.3 and still drawn
        // as bars; at 1 it must turn into letters without being told.
        foreach (var (scale, isGreeked) in ((float, bool)[])[(0, true), (0.05f, true), (0.3f, true), (1, false)])
        {
            text.Node.LocalScale = new(scale, scale, 1);
            host.Step(4);
            Assert.Equal((isGreeked, GlyphoraDirty.None), (text.IsGreeked, text.CurrentDirtyFlags));
        }
        Assert.True(text.CanvasRenderers.Single().Mesh.VertexCount > 500);
    }

    [Fact]
    public void A_view_scrolls_its_text_by_hand_wheel_and_bar()
    {
        // Input reaches the text only by way of a raycaster on the canvas and an event system with
        // an input module, so both are needed before an event is sent.
        host.Canvas.Add(new CanvasRaycaster());
        host.Canvas.Add(new Node("Events") { new EventSystem(), new StandaloneInputModule() });
        var text = host.Add(s_lines, 10, 10, 20);
        var bar = new Scrollbar();
        // Without inertia the text stands still when the pointer does, so positions can be
        // compared exactly.
        var view = new GlyphoraDocumentView { VerticalScrollbar = bar, Inertia = false };
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 400)) { view, text.Node, new Node("Bar", rect: UiRect.Box(10, 10, 500)) { bar } });
        host.Step(3);
        // The bar counts from 1 at the start down to 0 at the end, the opposite way to the
        // position.
        Assert.Equal((1f, 400f), (bar.Value, text.Rect.Width));

        var middle = UiScreen.ToScreen(text.Node.TransformPoint(default));
        // The length of one unit of the text on the screen, so that the moves below can be given
        // in units of the text.
        var unit = UiScreen.ToScreen(text.Node.TransformPoint(new(0, 1, 0))).Y - middle.Y;
        Send(InputEvent.MouseMove(middle));
        Send(InputEvent.Wheel(new(0, -2)));
        Assert.Equal(2 * view.ScrollSensitivity, view.Position, 0.1);
        Assert.Equal(1 - view.Position / text.MaxDocumentTop, bar.Value, 0.001);

        // Beyond the start the text gives way ever less, and comes back.
        Send(InputEvent.MouseDown(middle + new Vector2(0, 20 * unit)));
        Send(InputEvent.MouseMove(middle));
        Send(InputEvent.MouseMove(middle - new Vector2(0, 240 * unit)));
        Send(InputEvent.MouseMove(middle - new Vector2(0, 340 * unit)));
        Assert.Equal(0, view.Position, 0.1);
        // The drag goes 100 beyond the start. Of these only (1 - 1 / (100 * 0.55 / 400 + 1)) *
        // 400, about 48, are seen, and however far one drags it stays below the 400 of the view.
        Assert.Equal(-(1 - 1 / (100 * 0.55f / 400 + 1)) * 400, text.ScrollDisplacement.Y, 0.5f);
        Send(InputEvent.MouseUp(middle - new Vector2(0, 340 * unit)));
        host.Step(60);
        Assert.Equal(0, text.ScrollDisplacement.Y, 0.01f);

        bar.Value = 0;
        host.Step(3);
        Assert.Equal(text.MaxDocumentTop, view.Position, 1d);
        // While the view is enabled it holds this callback, so another one is refused; disabling
        // the view gives it free.
        Assert.Throws<InvalidOperationException>(() => text.ViewportScroll = (_, _) => { });
        view.Enabled = false;
        Assert.Null(text.ViewportScroll);

        // Each event gets a step of its own, so that it is handled before the next one is sent.
        void Send(InputEvent input)
        {
            InputState.Current.Send(input);
            host.Step();
        }
    }

    [Fact]
    public void A_press_that_stops_a_gliding_text_clicks_on_nothing_in_it()
    {
        host.Canvas.Add(new CanvasRaycaster());
        host.Canvas.Add(new Node("Events") { new EventSystem(), new StandaloneInputModule() });
        var (text, clicks) = (host.Add(Lines(3000), 10, 10, 20), 0);
        text.TextClicked += _ => clicks++;
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 400)) { new GlyphoraDocumentView(), text.Node });
        host.Step(3);
        var middle = UiScreen.ToScreen(text.Node.TransformPoint(default));
        Send(InputEvent.MouseMove(middle));
        Send(InputEvent.MouseDown(middle));
        // Moves by 30, 60 and 90 and lets go while moving, which leaves the text gliding.
        for (var way = 30; way < 120; way += 30) Send(InputEvent.MouseMove(middle + new Vector2(0, way)));
        Send(InputEvent.MouseUp(middle + new Vector2(0, 90)));
        for (var click = 0; click < 2; click++)
        {
            Send(InputEvent.MouseDown(middle));
            Send(InputEvent.MouseUp(middle));
            // The first press only stops the text, so no click has been counted in round 0; the
            // second meets a resting text and makes it one.
            Assert.Equal(click, clicks);
        }

        void Send(InputEvent input)
        {
            InputState.Current.Send(input);
            host.Step();
        }
    }

    [Fact]
    public void Of_two_fingers_the_first_one_drags()
    {
        var events = new EventSystem();
        var (text, content) = (host.Add(s_lines, 10, 10, 20), new Node("Content", rect: UiRect.Box(400, 3000)));
        var (scroll, view, window) = (new ScrollRect { Content = content.Rect }, new GlyphoraDocumentView { Inertia = false }, new DraggableRect());
        host.Canvas.Add(new Node("Events") { events });
        host.Canvas.Add(new Node("Scroll", rect: UiRect.Box(400, 400)) { scroll, content });
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 400)) { view, text.Node });
        host.Canvas.Add(new Node("Window", rect: UiRect.Box(400, 400)) { window });
        host.Step(3);
        // Three components that can be dragged go through one sequence; each comes with a function
        // that tells how far its own content has moved.
        foreach (var (dragged, place) in ((UiComponent, Func<double>)[])
            [(scroll, () => content.Rect!.AnchoredPosition.Y), (view, () => view.Position), (window, () => window.Rect.AnchoredPosition.Y)])
        {
            // The pointer ids are what tells the fingers apart.
            PointerEventData first = new(events) { PointerId = 0 }, second = new(events) { PointerId = 1 };
            Send(first, 100, EventKind.BeginDrag);
            Send(second, 200, EventKind.BeginDrag);
            Send(second, 210, EventKind.Drag);
            // Read after the second finger has moved from 200 to 210, so a move that it had
            // wrongly caused would show in the later sums.
            var start = place();
            Send(first, 110, EventKind.Drag);
            var way = place() - start;
            Assert.InRange(way, 1, 40);
            Send(second, 210, EventKind.EndDrag);
            Send(first, 120, EventKind.Drag);
            // The second finger has let go, but the first still drags: its moves from 100 to 110
            // and on to 120 make two equal ways.
            Assert.Equal(start + 2 * way, place(), 0.1);
            Send(first, 120, EventKind.EndDrag);
            Send(second, 300, EventKind.Drag);
            // Once the first finger is up, the drag is over, and the second does not take it on.
            Assert.Equal(start + 2 * way, place(), 0.1);

            void Send(PointerEventData finger, float y, EventKind kind)
            {
                finger.Position = new(200, y);
                // Sends the event straight to the component's node, without a raycast, so
                // overlapping windows do not matter.
                EventSystem.Execute(dragged.Node, finger, kind);
            }
        }
    }

    [Fact]
    public void After_an_empty_text_the_next_one_is_seen_from_its_start()
    {
        var text = host.Add(string.Concat(Enumerable.Repeat("A line\n", 40)), 10, 10, 20);
        var bar = new Scrollbar();
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 400))
        {
            new GlyphoraDocumentView { VerticalScrollbar = bar }, text.Node, new Node("Bar", rect: UiRect.Box(10, 10, 500)) { bar },
        });
        host.Step(3);
        text.ScrollDocumentTo(double.PositiveInfinity);
        Assert.InRange(text.DocumentTop, 300, 1000);

        var content = text.Text;
        text.Text = "";
        // Checked before any step: with an empty text, height and position are 0 at once and the
        // bar fills its whole length.
        Assert.Equal((0, 0, 0, 1), (text.DocumentContentHeight, text.MaxDocumentTop, text.DocumentTop, bar.Size));
        text.Text = content;
        host.Step(3);
        // The old place was at the end; it must not come back with the old content.
        Assert.Equal(0, text.DocumentTop);

        // The same after one that fits, with a heading that is higher than its lines.
        text.Text = "short";
        text.Styles.Add(Style.Range(new SizeModifier(), 0, 3, "160%"));
        host.Step(3);
        text.Text = content;
        host.Step(3);
        Assert.Equal(0, text.DocumentTop);
    }

    [Theory]
    [InlineData(HorizontalAlignment.Start)]
    [InlineData(HorizontalAlignment.Center)]
    public void Who_scrolls_along_a_list_and_back_sees_its_markers_again(HorizontalAlignment alignment)
    {
        // Without the marker, the item would fit.
        var text = host.Add("- item of words", 270, 100);
        (text.WordWrap, text.HorizontalAlignment) = (false, alignment);
        text.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        text.DeclareVisibleWindow(text.Rect.Rect);
        host.Step(2);
        // The first glyph belongs to the marker, so its place tells whether that can be seen.
        var start = Place(0);
        Assert.InRange(start, 20, 30);
        text.ScrollDocumentBy(100, 0);
        host.Step();
        // The scroll of 100 is cut short where the last letter meets the right edge, at 270, the
        // width of the text.
        Assert.Equal(270, Place(^1) + text.ResultGlyphs[^1].right - text.ResultGlyphs[^1].left, 0.1f);
        text.ScrollDocumentBy(-100, 0);
        host.Step();
        Assert.Equal(start, Place(0), 0.1f);

        // Glyphs are placed within the processed window, so the scroll offset is added to get the
        // place in the view.
        float Place(Index glyph) => text.ResultGlyphs[glyph].left + text.WindowLocalOffset.X;
    }

    [Theory]
    [InlineData("- item of words that are longer than the view is wide")]
    [InlineData(@"\begin{tabular}{lll}some long words&more long words&and the last words\\\end{tabular}")]
    public void In_a_long_text_lists_and_tables_can_be_scrolled_to_their_end(string widest)
    {
        // The widest line is the first, and the 4000 short ones make the text long enough to be
        // windowed.
        var text = Show($"{widest}\n{string.Concat(Enumerable.Repeat("short\n", 4000))}", wraps: false);
        text.Styles.Add(Style.FromSource(new MarkdownListParseRule(), new ListModifier()));
        text.Styles.Add(Style.FromSource(new TabularParseRule(), new TableModifier()));
        host.Step(3);
        Assert.True(text.IsWindowed);
        text.ScrollDocumentBy(9999, 0);
        host.Step(3);
        // A table is laid out as a block, whose width has still to be scaled by the font size. The
        // list has no such block, so its end is the right side of the last glyph in its first
        // line.
        var blocks = text.Buffers!.layoutBlocks.Span;
        var end = blocks.IsEmpty ? text.ResultGlyphs[text.Buffers.lines[0].glyphCount - 1].right
            : blocks[0].left + blocks[0].width * text.Buffers.GetGlyphScale(text.CurrentFontSize);
        // However far it was told to scroll, the end of the widest line must stop at the right
        // edge of the view, 400.
        Assert.Equal(400, end + text.WindowLocalOffset.X, 0.5f);
    }

    [Fact]
    public void A_view_in_something_that_grows_out_of_nothing_shows_its_text()
    {
        var text = host.Add(s_lines, 10, 10, 20);
        var popup = new Node("Popup", rect: UiRect.Box(600, 600)) { new Node("View", rect: UiRect.Box(400, 300)) { new GlyphoraDocumentView(), text.Node } };
        // At a scale of zero the text has no size on the screen. The steps in this state must not
        // settle on anything that would keep it unseen later.
        popup.LocalScale = Vector3.Zero;
        host.Canvas.Add(popup);
        host.Step(3);
        popup.LocalScale = Vector3.One;
        host.Step(3);
        Assert.Equal((new Vector2(400, 300), 1), (text.ViewportSize, FirstLine(text)));
        Assert.InRange(text.ViewportRect.Height, 299, 301);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(3000)]
    public void A_view_still_shows_its_text_when_that_gets_another_pivot(int lines)
    {
        var text = host.Add(Lines(lines), 10, 10, 20);
        var view = new GlyphoraDocumentView();
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { view, text.Node });
        host.Step(3);
        view.Position = 500;
        text.Rect.Pivot = new(0, 1);
        host.Step(3);
        // With the pivot in the upper left corner, the same area runs from -300 to 0 in the text's
        // own coordinates; the view must follow this without losing its position.
        Assert.Equal((500d, new Rect(0, -300, 400, 300)), (view.Position, text.ViewportRect));
    }

    [Fact]
    public void A_view_that_begins_at_the_end_stays_there()
    {
        var text = host.Add("", 10, 10, 20);
        host.Canvas.Add(new Node("View", rect: UiRect.Box(400, 400)) { new GlyphoraDocumentView { StartAt = GlyphoraDocumentView.StartEdge.Bottom }, text.Node });
        var document = Rope.FromChars(s_lines);
        text.SetDocument(document, takeOwnership: true);
        host.Step(3);
        Assert.Equal(text.MaxDocumentTop, text.DocumentTop, 0.1);
        var before = text.DocumentTop;
        // The view stands at the end when the document grows, so it must move on to the new end by
        // itself.
        document.Insert(document.Length, "\nmore\nand more");
        host.Step(3);
        Assert.Equal(text.MaxDocumentTop, text.DocumentTop, 0.1);
        Assert.NotEqual(before, text.DocumentTop);

        // A text without a document opens there, too, each time it is filled.
        for (var i = 0; i < 2; i++)
        {
            text.Text = "";
            host.Step(3);
            text.Text = Lines(40);
            host.Step(3);
            Assert.InRange(text.MaxDocumentTop, 300, double.PositiveInfinity);
            Assert.Equal(text.MaxDocumentTop, text.DocumentTop, 0.1);
        }

        // One that is short at first, too.
        document = Rope.FromChars("first");
        text.SetDocument(document, takeOwnership: true);
        // The text outgrows the view somewhere in these 40 rounds; the top must equal the greatest
        // possible one before, at and after that moment.
        for (var i = 0; i < 40; i++)
        {
            document.Insert(document.Length, "\nmore");
            host.Step(2);
            Assert.Equal(text.MaxDocumentTop, text.DocumentTop, 0.1);
        }
    }

    [Fact]
    public void A_view_that_was_hidden_shows_the_same_place_and_in_another_height_it_is_hit_where_it_is_seen()
    {
        var text = host.Add("", 10, 10, 20);
        var view = new GlyphoraDocumentView();
        var node = new Node("View", rect: UiRect.Box(400, 300)) { view, text.Node };
        host.Canvas.Add(node);
        // Runs through both lengths, each edge to start from, and the start, middle and end of the
        // text, all on the same view, so each case begins with what the last one left.
        foreach (var count in (int[])[60, 3000])
            foreach (var start in Enum.GetValues<GlyphoraDocumentView.StartEdge>())
                foreach (var share in (double[])[0, 0.5, 1])
                {
                    (view.StartAt, text.Text) = (start, Lines(count));
                    host.Step(3);
                    view.Position = share * text.MaxDocumentTop;
                    host.Step(3);
                    var (position, line) = (view.Position, LineAtTop());
                    node.ActiveSelf = false;
                    host.Step();
                    node.ActiveSelf = true;
                    host.Step(3);
                    // Neither the position nor the line may change through a step in which the
                    // view was inactive.
                    Assert.Equal((position, line), (view.Position, LineAtTop()));
                    // At the end the greatest possible top depends on the height of the view, so a
                    // lower view is tried only with the other two places.
                    if (share == 1) continue;
                    node.Rect!.SizeDelta = new(400, 200);
                    host.Step(3);
                    // The point for the hit is taken from the rectangle as it is now, so it agrees
                    // with the line only if the text has taken on the new height.
                    Assert.Equal((position, line), (view.Position, LineAtTop()));
                    // Gives the view its old height again, which the next round expects.
                    node.Rect.SizeDelta = new(400, 300);
                }

        string LineAtTop()
        {
            var top = UiScreen.ToScreen(text.Node.TransformPoint(new Vector3(text.Rect.Rect.XMin + 1, text.Rect.Rect.YMax - 3, 0)));
            return text.GetRangeText(text.UnitAt(TextUnit.Paragraph, text.HitTestCaret(top, null)));
        }
    }

    [Fact]
    public void A_new_text_can_be_scrolled_before_it_is_laid_out()
    {
        var text = host.Add("short", 100, 40, 20);
        text.WordWrap = false;
        text.DeclareVisibleWindow(text.Rect.Rect);
        host.Step(2);
        text.Text = string.Concat(Enumerable.Repeat("word ", 60));
        // Only the old, short line has been laid out at this moment. The 150 must be measured
        // against the new text, since the old one leaves nothing to scroll.
        text.ScrollDocumentBy(150, 0);
        host.Step(2);
        Assert.Equal(150, text.DocumentLeft);
    }
}
