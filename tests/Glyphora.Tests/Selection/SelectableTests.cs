/*
 * Drives selectable text as a person would, with mouse, finger and keys sent through a headless
 * platform, and checks the selection, the clipboard, the focus and the painted highlight. A
 * typical test builds a SelectionHost, adds a text, turns character indices into screen points
 * with Before, sends gestures there and reads the outcome from the GlyphoraSelectable. Frames run
 * when the host sends input or waits, so Wait serves both to let the layout catch up with a
 * changed text and to let a series of clicks run out. A selection is written with its anchor first
 * and its focus second, so a drag backwards has the larger number in front. The hosts share
 * process-wide settings and one clipboard, and have to be disposed before the next test builds its
 * own.
 */
using System.Numerics;
using Halvane.Tests.Components;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using static Halvane.Tests.Selection.SelectionHost;

namespace Halvane.Tests.Selection;

public sealed class SelectableTests
{
    /// <summary>
    /// Many indices below count into this text. With exclusive ends, "tide" is 4 to 8, "turns" 9 to
    /// 14, "twice" 15 to 20, the line break is 21, "Boats" is 22 to 27 and "wait." 28 to 33.
    /// </summary>
    const string Tide = "The tide turns twice.\nBoats wait.";

    /// <summary>
    /// The modifier depends on the system the tests run on, so a shortcut written with a fixed Ctrl
    /// would fail on macOS.
    /// </summary>
    static KeyModifiers Primary => OperatingSystem.IsMacOS() ? KeyModifiers.Cmd : KeyModifiers.Ctrl;

    /// <summary>
    /// Runs with both input modules, since the gestures and shortcuts have to give the same result
    /// whichever of them feeds the event system.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_mouse_selects_by_dragging_and_the_keys_copy(bool usesOwnModule)
    {
        using var host = new SelectionHost(usesOwnModule);
        var text = host.Add(Tide);

        // Dragging backwards puts the anchor at 27 and the focus at 15, while the copied text
        // still reads forwards and keeps its line break.
        host.Drag(Before(text, 27), Before(text, 15));
        host.Press(Key.C, Primary);
        Assert.Equal((new(27, 15), "twice.\nBoats"), (text.Selection, Copied));

        host.Press(Key.A, Primary);
        Assert.Equal(Tide, text.GetSelectedText());

        // The point lies beside the text. The click there has to collapse the selection and also
        // take the keys away, which the second select-all shows by changing nothing.
        host.Click(new(5, 5));
        Assert.True(text.Selection.IsCollapsed);
        host.Press(Key.A, Primary);
        Assert.True(text.Selection.IsCollapsed);
    }

    /// <summary>
    /// A document view on the same node could take the drag for scrolling. The long text gives it
    /// room to scroll, and its position must still be 0 when the selection has reached from 60 back
    /// to 15.
    /// </summary>
    [Fact]
    public void A_mouse_selects_also_where_a_drag_would_scroll()
    {
        using var host = new SelectionHost();
        var text = host.Add(string.Join('\n', Enumerable.Repeat(Tide, 50)));
        var view = new GlyphoraDocumentView();
        text.Node.Add(view);
        host.Wait(0.05f);

        var (from, to) = (Before(text, 60), Before(text, 15));
        // The button isn't released, so the check falls in the middle of the drag, and the halfway
        // move gives the view a second chance to claim it.
        host.Send(InputEvent.MouseMove(from), InputEvent.MouseDown(from), InputEvent.MouseMove(Vector2.Lerp(from, to, 0.5f)), InputEvent.MouseMove(to));
        Assert.Equal((new(60, 15), 0), (text.Selection, view.Position));
    }

    [Theory]
    [InlineData("Line 1|Line 2|Line [3]", "Line 2|Line 3|Line 4", "Line 2|Line [3]|Line 4")]
    [InlineData("1 ok|2 [ok]", "2 ok|3 ok", "2 [ok]|3 ok")]
    [InlineData("[1 ok|2 ok|3 ok]", "3 ok|4 ok|5 ok", "[3 ok]|4 ok|5 ok")]
    [InlineData("Log|1 o[k|2] ok", "Log|2 ok|3 ok", "Log|[2] ok|3 ok")]
    [InlineData("3 [new]|2 new|1 new", "4 new|3 new|2 new", "4 new|3 [new]|2 new")]
    [InlineData("Line [1]|Line 2", "Line 2|Line 3", "Line 2|Line 3")]
    [InlineData("ebb|[flood]", "ebb|flood|slack", "ebb|[flood]|slack")]
    [InlineData("ebb|flood|slack|ne[ap]", "flood|neap|spring", "flood|ne[ap]|spring")]
    [InlineData("b|[a]|c", "a|b|c", "[a]|b|c")]
    [InlineData("[Ferry] in 12", "Ferry in 11", "[Ferry] in 11")]
    [InlineData("[Ferry in 12]", "Ferry in 11", "[Ferry in 11]")]
    [InlineData("Ferry in [12]", "Ferry in 30", "Ferry in 30")]
    [InlineData("Pier 1: [Ferry] in 12 minutes", "Pier 2: Ferry in 9 minutes", "Pier 2: [Ferry] in 9 minutes")]
    [InlineData("🙂 <b>tide</b>|🙂 <b>[e]bb</b>", "🙂🙂|🙂 <b>ebb</b>|<b>🙂</b>", "🙂🙂|🙂 <b>[e]bb</b>|<b>🙂</b>")]
    [InlineData(
        "F[ish|- cod|let a;|End.]", "News|Fish|- cod|- herring from the north|let a;|let b = another line;|End.||A new paragraph",
        "News|F[ish|- cod|- herring from the north|let a;|let b = another line;|End.]||A new paragraph")]
    [InlineData("[Fish|- cod|End.]|", "A new title|Fish|- eels and herring|- cod|- crabs|End.|A new end|", "A new title|[Fish|- eels and herring|- cod|- crabs|End.]|A new end|")]
    [InlineData("The [tide] turns", "Boats wait", "Boats wait")]
    [InlineData("The [tide] turns", "", "")]
    public void A_selection_goes_with_its_words_when_the_text_is_another_one(string before, string after, string expected)
    {
        using var host = new SelectionHost();
        // Each row of data runs eight times: two thresholds, two directions and two ways of
        // setting the text. The array is built before the loop starts, so the initial threshold is
        // read before the body overwrites it.
        foreach (var threshold in new[] { GlyphoraSettings.VirtualizationThreshold, 1 })
            foreach (var isReversed in new[] { false, true })
                foreach (var set in (Action<Glyphora, string>[])[(text, value) => text.Text = value, (text, value) => text.SetText(value.ToCharArray(), 0, value.Length)])
                {
                    GlyphoraSettings.VirtualizationThreshold = threshold;
                    var selectable = host.Add("", height: 600);
                    // The bold tag is registered before the text is set, so that "<b>" is markup
                    // and not plain letters.
                    var text = (Glyphora)selectable.TextComponent!;
                    text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
                    var isLong = threshold == 1;
                    set(text, Plain(before));
                    // Places gives positions in the text as it is laid out, so the frames have to
                    // run before the selection is made.
                    host.Wait(0.05f);
                    var (start, end) = Places(before, isLong);
                    selectable.SetSelection(isReversed ? end : start, isReversed ? start : end);
                    set(text, Plain(after));
                    host.Wait(0.05f);
                    // Start and End are compared without regard to direction. The next check
                    // covers the direction by itself: anchor before focus gives -1, the reverse 1,
                    // and a collapsed selection 0.
                    if (expected.Contains('[')) Assert.Equal(Places(expected, isLong), (selectable.Selection.Start, selectable.Selection.End));
                    Assert.Equal(expected.Contains('[') ? isReversed ? 1 : -1 : 0, selectable.Selection.Anchor.CompareTo(selectable.Selection.Focus));
                    // Removes this round's text, so that the next round doesn't add its own on top
                    // of it.
                    selectable.Node.DestroyNow();
                }

        static string Plain(string marked) => marked.Replace("[", "").Replace("]", "").Replace('|', '\n');

        // Turns the marks into a start and an end counted in codepoints, which is what the
        // selection uses, while IndexOf counts UTF-16 units. In the second line of "🙂
        // <b>tide</b>|🙂 <b>[e]bb</b>" the bracket stands at unit 11 once the tags are out. The two
        // emoji take two units each, so the start is 9 and the end 10.
        static (int, int) Places(string marked, bool isLong)
        {
            // With the threshold at 1 the positions count the tags as well. The same example then
            // gives 19 and 20, because two "<b>" and one "</b>" add ten characters.
            if (!isLong) marked = marked.Replace("<b>", "").Replace("</b>", "");
            // The closing bracket is found while the opening one is still in the string, hence the
            // minus one. The end is later counted in a string without the opening bracket.
            var (start, end) = (marked.IndexOf('['), marked.IndexOf(']') - 1);
            return (Utf16.CountCodepoints(marked.AsSpan(0, start)), Utf16.CountCodepoints(marked.Remove(start, 1).AsSpan(0, end)));
        }
    }

    /// <summary>
    /// Here the text is edited in place through its rope rather than replaced, so the selection has
    /// to follow from the edits themselves.
    /// </summary>
    [Fact]
    public void A_selection_in_a_document_goes_with_each_edit()
    {
        using var host = new SelectionHost();
        var selectable = host.Add("");
        var rope = Rope.FromChars("Line 1\nLine 2\nLine 3");
        selectable.TextComponent!.SetDocument(rope, takeOwnership: true);
        host.Wait(0.05f);
        selectable.SetSelection(7, 20);
        rope.Insert(20, "\nLine 4");
        Assert.Equal("Line 2\nLine 3", Selected());
        rope.Delete(0, 7);
        Assert.Equal("Line 2\nLine 3", Selected());
        rope.Delete(0, 7);
        Assert.Equal("Line 3", Selected());
        rope.Delete(0, 7);
        Assert.Equal("", Selected());

        // Lets frames run before reading, so the answer is the one after the edit has been taken
        // up.
        string Selected()
        {
            host.Wait(0.05f);
            return selectable.GetSelectedText();
        }
    }

    /// <summary>
    /// The font joins "ffi" into one glyph, so the six letters of "office" make four glyphs. Carets
    /// and highlights have to divide that glyph into three parts.
    /// </summary>
    [Fact]
    public void Letters_that_are_drawn_as_one_are_clicked_and_highlighted_one_by_one()
    {
        using var host = new SelectionHost();
        var selectable = host.Add("office");
        var text = selectable.TextComponent!;
        Assert.Equal(4, text.ResultGlyphs.Length);
        selectable.SetSelection(0, 6);
        // The range geometry is looked up after a further step, once the selection has had a frame
        // to take effect.
        host.Texts.Step();
        Assert.True(RangeGeometryIndex.TryGet(text, out var geometry));
        var end = 0f;
        for (var i = 0; i < 6; i++)
        {
            Assert.Equal(i, text.HitTestCaret(Before(selectable, i), null));
            var piece = Assert.Single(geometry.GetLineFragments(i, i + 1, RangeHeight.LineBox, componentLocal: false, isWhole: true).ToArray()).Bounds;
            // Neighbouring pieces must meet without a gap or an overlap: the left edge of one
            // letter is the right edge of the letter before it.
            if (i > 0) Assert.Equal(end, piece.XMin, 0.01f);
            end = piece.XMax;
        }
    }

    /// <summary>
    /// A finger drags a list by a text inside it, and the text is switched off halfway. The rows
    /// vary the input module, whether a link takes the touch in place of the selection, and whether
    /// a row that scrolls sideways lies in between.
    /// </summary>
    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    [InlineData(false, true, true)]
    public void A_list_that_is_dragged_by_a_text_follows_the_finger_also_when_the_text_is_gone(bool usesOwnModule, bool isLink, bool isInRow)
    {
        using var host = new SelectionHost(usesOwnModule);
        var text = host.Add(isLink ? "<a=https://harbour.example>Tides</a>" : Tide);
        // For the link case the selection component is off, so that the text's link is what the
        // finger meets.
        text.Enabled = !isLink;
        text.TextComponent!.Styles.Add(Style.Tag(new LinkModifier(), "a"));
        var content = new Node("Content", rect: UiRect.Box(600, 400));
        host.Texts.Canvas.Add(new Node("List", rect: UiRect.Box(600, 400)) { new Image(), new ScrollRect { Content = content.Rect }, content });
        // This is the node that disappears during the drag: the text itself, or the whole row
        // around it. The row scrolls sideways alone, so an upward drag has to reach the outer
        // list.
        var gone = isInRow ? new("Row", rect: UiRect.Box(600, 400)) { new ScrollRect { Content = text.Node.Rect, IsHorizontal = true, IsVertical = false } } : text.Node;
        content.Add(gone);
        if (isInRow) text.Node.SetParent(gone);
        host.Wait(0.1f);
        var (at, places) = (Before(text, 1), new List<float>());

        host.Touch(InputEventKind.TouchDown, at);
        foreach (var way in new[] { 40, 80, 120 })
        {
            host.Touch(InputEventKind.TouchMove, at + new Vector2(0, way));
            places.Add(content.Rect!.AnchoredPosition.Y);
            // The node goes after the position for 80 is noted. places[1] is therefore from before
            // and places[2] from after, and the second must still have grown.
            if (way == 80) gone.ActiveSelf = false;
        }
        host.Touch(InputEventKind.TouchUp, at);
        host.Wait(2);

        Assert.True(places[1] > 10 && places[2] > places[1] + 10, string.Join(' ', places));
        // The content is as large as its list and has nowhere to stay scrolled to, so after the
        // finger lifts it must come back to 0. If the drag were never ended, it would stay where
        // it was pulled.
        Assert.Equal(0, content.Rect!.AnchoredPosition.Y, 1f);
    }

    /// <summary>
    /// Two styles over the same letters have equal ranges, so the ranges can't tell which is
    /// outside. The "b" and "c" in the text nest colour and bold in opposite orders, and the HTML
    /// must keep both orders.
    /// </summary>
    [Fact]
    public void Styles_are_copied_with_the_outer_around_the_inner_also_over_the_same_letters()
    {
        using var host = new SelectionHost();
        var text = host.Add("");
        text.TextComponent!.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        text.TextComponent.Styles.Add(Style.Tag(new ColorModifier(), "color"));
        text.TextComponent.SetText("<color=red><color=blue>a</color></color> <color=blue><b>b</b></color> <b><color=red>c</color></b>");
        host.Wait(0);
        // The click gives the text the keys. Without it the two shortcuts would have no text to
        // act on.
        host.Click(Before(text, 2));
        host.Press(Key.A, Primary);
        host.Press(Key.C, Primary);
        Assert.Equal(
            """<span style="color:red"><span style="color:blue">a</span></span> <span style="color:blue"><b>b</b></span> <b><span style="color:red">c</span></b>""",
            GlyphoraClipboard.Provider.GetText(ClipboardFormat.Html));
    }

    [Fact]
    public void A_bare_address_is_copied_with_its_text()
    {
        using var host = new SelectionHost();
        var text = host.Add("see https://x.org now");
        text.TextComponent!.Styles.Add(Style.FromSource(new RawUrlParseRule(), new LinkModifier()));
        host.Wait(0);
        text.SelectAll();
        text.CopyToClipboard();
        Assert.Equal("""see <a href="https://x.org">https://x.org</a> now""", GlyphoraClipboard.Provider.GetText(ClipboardFormat.Html));
        text.SetSelection(0, 15);
        text.CopyToClipboard();
        Assert.Equal((null, "see https://x.o"), (GlyphoraClipboard.Provider.GetText(ClipboardFormat.Html), Copied));
    }

    /// <summary>
    /// Copying directly after a new text is set, with no frame between, must not reach beyond that
    /// text. In the first round the old selection is longer than the three letters of "sea". In the
    /// second the text is empty, and the clipboard must keep "sea" rather than be emptied.
    /// </summary>
    [Fact]
    public void Of_a_text_that_was_just_set_only_what_it_has_is_copied()
    {
        using var host = new SelectionHost();
        var text = host.Add("low <b>tide</b>, high tide");
        text.TextComponent!.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        host.Wait(0);
        foreach (var next in (string[])["<b>sea</b>", ""])
        {
            text.SelectAll();
            text.TextComponent.Text = next;
            text.CopyToClipboard();
            Assert.Equal("sea", Copied);
            // Lets the new text be laid out, so that the next round selects all of "sea" and not
            // what came before.
            host.Wait(0);
        }
    }

    /// <summary>
    /// An editor on the same node takes over the focus and the keys. Once it is disabled, the
    /// selection has to get them back, whether or not the text had the focus before the editor
    /// came.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_text_whose_editor_was_disabled_is_copied_by_the_keys_again(bool hadFocusBefore)
    {
        using var host = new SelectionHost(usesOwnModule: true);
        var (text, editor) = (host.Add(Tide), new GlyphoraEditable());
        if (hadFocusBefore) host.Click(Before(text, 5));
        text.Node.Add(editor);
        editor.Text = Tide;
        host.Wait(0);
        host.Click(Before(text, 5));
        host.Press(Key.A, Primary);
        editor.Enabled = false;
        host.Wait(0);
        host.Drag(Before(text, 9), Before(text, 13));
        host.Press(Key.C, Primary);
        Assert.Equal("turn", Copied);
    }

    /// <summary>
    /// The handles that a selectable is created with count as its own too, so assigning them to
    /// another one throws.
    /// </summary>
    [Fact]
    public void Handles_belong_to_one_text_also_those_it_came_with()
    {
        var (one, other) = (new GlyphoraSelectable(), new GlyphoraSelectable());
        Assert.Throws<InvalidOperationException>(() => other.SelectionHandles = one.SelectionHandles);
    }

    /// <summary>
    /// Four clicks on one spot give caret, word, paragraph and caret again, so the series starts
    /// over after three. The paragraph comes without its line break.
    /// </summary>
    [Fact]
    public void Clicks_take_a_word_then_the_paragraph_and_shift_extends()
    {
        using var host = new SelectionHost();
        var text = host.Add(Tide);
        var seen = new List<string>();
        text.SelectionChanged += change => seen.Add($"{change.UserEvent} {text.GetSelectedText()}");

        for (var i = 0; i < 4; i++) host.Click(Before(text, 6));
        // Shift is sent down and not released, so it is held during the click that follows. That
        // click extends from the caret at 6 to 12, which gives "de tur".
        host.Send(InputEvent.KeyDown(Key.LeftShift, KeyModifiers.Shift));
        host.Click(Before(text, 12));

        Assert.Equal(["select.pointer ", "select.word tide", "select.paragraph The tide turns twice.", "select.pointer ", "select.extend de tur"], seen);
    }

    /// <summary>
    /// The first click and the press of the drag together make a double click on "tide". From there
    /// whole words are added on either side: 16 lies inside "twice" and takes the word without its
    /// full stop, 1 lies inside "The", and 7 is still in "tide".
    /// </summary>
    [Theory]
    [InlineData(16, "tide turns twice")]
    [InlineData(1, "The tide")]
    [InlineData(7, "tide")]
    public void A_drag_after_a_double_click_goes_from_word_to_word(int to, string expected)
    {
        using var host = new SelectionHost();
        var text = host.Add(Tide);

        host.Click(Before(text, 5));
        host.Drag(Before(text, 5), Before(text, to));

        Assert.Equal((expected, false), (text.GetSelectedText(), text.IsDragging));
    }

    /// <summary>
    /// A one-pixel move during the third press is a drag to the event system. It must not turn the
    /// paragraph back into a word, nor revive a word from an earlier double click.
    /// </summary>
    [Fact]
    public void A_hand_that_moves_in_a_click_keeps_the_paragraph_and_brings_back_no_earlier_word()
    {
        using var host = new SelectionHost();
        var text = host.Add(Tide);
        var at = Before(text, 6);

        host.Click(at);
        host.Click(at);
        host.Drag(at, at + Vector2.UnitX);
        Assert.Equal("The tide turns twice.", text.GetSelectedText());

        host.Click(at);
        host.Click(at);
        // The caret is moved by code after "tide" was double-clicked. Shift and the press at 15
        // must extend from 20, which gives "twice". An anchor left over from the old word would
        // give a range beginning at "tide".
        text.SetCaret(20);
        host.Send(InputEvent.KeyDown(Key.LeftShift, KeyModifiers.Shift));
        host.Drag(Before(text, 15), Before(text, 15) + Vector2.UnitX);
        Assert.Equal("twice", text.GetSelectedText());
    }

    /// <summary>A line's end isn't seen when it is selected, and who types then joins two lines.</summary>
    [Theory]
    [InlineData("the old boat\nis old", 8, "boat")]
    [InlineData("the tide\n\nturns", 9, "")]
    [InlineData("the tide that turns twice a day and never once has asked", 0, "day")]
    public void A_double_click_behind_a_line_takes_its_last_word(string content, int character, string expected)
    {
        using var host = new SelectionHost();
        var text = host.Add(content);
        // Keeps the height of the given character but moves to one unit inside the text's right
        // edge, behind the end of that line. In the second row character 9 is the break of an
        // empty line, which has no word to take. In the third the line wraps after "day".
        var at = Before(text, character) with { X = UiScreen.ToScreen(text.Node.TransformPoint(new(text.Node.Rect!.Rect.XMax - 1, 0, 0))).X };
        host.Click(at);
        host.Click(at);
        Assert.Equal(expected, text.GetSelectedText());
        // Lets the click series run out, so the taps count from one. The selection is cleared as
        // well, or the old result could pass for the new one.
        host.Wait(1);
        text.ClearSelection();
        host.Tap(at);
        host.Tap(at);
        Assert.Equal(expected, text.GetSelectedText());
    }

    /// <summary>Both halves of the last letter belong to the word, not to the space behind it.</summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void A_word_reaches_to_the_end_of_its_last_letter(bool isRightHalf)
    {
        using var host = new SelectionHost();
        var text = host.Add("the old boat\nis old");
        // Before points just inside the left edge of the space at 7. Two pixels to the left is
        // therefore the right half of the "d", where the nearest caret place is already behind the
        // word.
        var at = isRightHalf ? Before(text, 7) - new Vector2(2, 0) : Before(text, 6);

        host.Click(at);
        host.Click(at);
        Assert.Equal("old", text.GetSelectedText());
        host.Wait(1);

        host.Click(at);
        // The second press moves by a pixel, so the word has to survive the path for drags as well
        // as the one for clicks.
        host.Drag(at, at + new Vector2(1, 0));
        Assert.Equal("old", text.GetSelectedText());
        host.Wait(1);

        host.Tap(at);
        host.Tap(at);
        Assert.Equal("old", text.GetSelectedText());
        host.Wait(1);
        // A long press should find the word by itself, so the word left by the taps is removed
        // first.
        text.ClearSelection();

        host.Touch(InputEventKind.TouchDown, at);
        host.Wait(1);
        host.Touch(InputEventKind.TouchUp, at);
        Assert.Equal("old", text.GetSelectedText());
    }

    /// <summary>
    /// The double click leaves "tide" behind as a selected word. A later drag that starts on the
    /// link must begin at 15 and go by letters to 22, giving "twice a". Positions don't count the
    /// link's tags.
    /// </summary>
    [Fact]
    public void A_drag_that_begins_on_a_link_begins_a_selection_of_its_own()
    {
        using var host = new SelectionHost();
        var text = host.Add("The tide turns <link=x>twice</link> a day.");
        text.TextComponent!.Styles.Add(Style.Tag(new LinkModifier { AutoOpenUrl = false }, "link"));
        host.Wait(0);
        host.Click(Before(text, 5));
        host.Click(Before(text, 5));
        Assert.Equal("tide", text.GetSelectedText());
        host.Wait(1);
        host.Drag(Before(text, 15), Before(text, 22));
        Assert.Equal("twice a", text.GetSelectedText());
    }

    /// <summary>
    /// An unsteady click is a press that moves two pixels across and one up before release. It must
    /// still activate the word, with or without an editor on the text and with both input modules.
    /// </summary>
    [Theory]
    [InlineData(false, false), InlineData(false, true), InlineData(true, false), InlineData(true, true)]
    public void A_click_on_a_word_that_reacts_counts_also_from_a_hand_that_is_not_quite_steady(bool isEdited, bool usesOwnModule)
    {
        using var host = new SelectionHost(usesOwnModule);
        var (text, word, clicks) = (host.Add(Tide), new InteractiveModifier(), 0);
        text.TextComponent!.Styles.Add(Style.Range(word, 4, 8));
        if (isEdited) text.Node.Add(new GlyphoraEditable { Text = Tide });
        word.Events.Activated += _ => clicks++;
        host.Wait(0);
        // Twenty starting points, a pixel apart, run without a pause between them, so neither the
        // place inside the word nor the count of a double click may swallow an activation.
        for (var x = 0; x < 20; x++) host.Drag(Before(text, 4) + new Vector2(x, 0), Before(text, 4) + new Vector2(x + 2, 1));
        Assert.Equal(20, clicks);
        host.Wait(1);
        // A real drag inside the word selects "id" and must not count as a twenty-first click.
        host.Drag(Before(text, 5), Before(text, 7));
        Assert.Equal((Tide[5..7], 20), (text.GetSelectedText(), clicks));
    }

    /// <summary>
    /// A press on the guarded button must leave the selection in place until its handler has read
    /// it. The handler may then move the focus to the field, which may have a guard of its own.
    /// </summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void What_a_guarded_press_leads_to_may_take_the_focus(bool isGuarded)
    {
        using var host = new SelectionHost();
        var (text, field) = (host.Add(Tide, y: 300), host.Texts.Add("", 600, 100));
        field.Rect.AnchoredPosition = new(0, -300);
        var editor = new GlyphoraEditable();
        field.Node.Add(editor);
        if (isGuarded) field.Node.Add(new FocusGuard());
        var button = new Button();
        host.Texts.Canvas.Add(new Node("Quote", rect: UiRect.Box(100, 60)) { new Shape(), button, new FocusGuard() });
        button.Clicked += () =>
        {
            editor.Text = text.GetSelectedText();
            EventSystem.Current!.Select(field.Node);
        };
        host.Wait(0);

        host.Drag(Before(text, 0), Before(text, 3));
        host.Click(CenterOf(button.Node));
        host.Wait(0.1f);
        // The typed character shows that the focus really arrived. If the press had cleared the
        // selection, the editor would hold "!" alone instead of "The!".
        host.Send(InputEvent.Typed("!"));

        Assert.Equal(("The!", true), (editor.Text, editor.IsActive));
    }

    /// <summary>
    /// Using a scroll bar is not leaving the text: the selection stays, and the select-all that
    /// follows still goes to the text, with or without an editor on it.
    /// </summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Scrolling_by_the_bar_leaves_the_selection_and_the_keys_with_the_text(bool isEdited)
    {
        using var host = new SelectionHost();
        var text = host.Add(Tide, y: 300);
        if (isEdited) text.Node.Add(new GlyphoraEditable());
        var bar = new Scrollbar();
        host.Texts.Canvas.Add(new Node("Bar", rect: UiRect.Box(20, 100)) { new Shape(), bar, new Node("Handle", rect: bar.Handle = UiRect.Fill()) });
        host.Wait(0);

        host.Drag(Before(text, 0), Before(text, 3));
        host.Click(CenterOf(bar.Node));
        host.Wait(0.1f);
        Assert.Equal("The", text.GetSelectedText());

        host.Press(Key.A, Primary);
        Assert.Equal(Tide, text.GetSelectedText());
    }

    /// <summary>
    /// Changes and selections follow each other without a frame between them, so the calls can't
    /// rely on the last layout. The host's own Add steps a frame, which is why the component is
    /// added by hand here.
    /// </summary>
    [Fact]
    public void A_text_can_be_selected_before_the_frame_gets_to_it()
    {
        using var host = new SelectionHost();
        var text = host.Texts.Add("turn");
        var selectable = text.Node.AddComponent<GlyphoraSelectable>();
        // The end is cut to the text's length: 9 becomes 4 in "turn".
        selectable.SetSelection(1, 9);
        Assert.Equal(new(1, 4), selectable.Selection);
        text.Text = "turn of the tide";
        selectable.SelectAll();
        host.Wait(0);
        Assert.Equal(new(0, 16), selectable.Selection);

        text.Text = Tide;
        // In the text before this one, index 5 began the word "of". A word looked up in the old
        // text would come out as "id" here.
        selectable.SelectWord(5);
        Assert.Equal("tide", selectable.GetSelectedText());
        text.Text = "Low " + Tide;
        selectable.SelectParagraph(28);
        Assert.Equal("Boats wait.", selectable.GetSelectedText());
        text.Text = Tide;
        // In the text before this one, index 25 was the break that ends the first line. In the new
        // text it lies in "Boats", so an outdated layout would give the wrong line.
        selectable.SelectLine(25);
        Assert.Equal("Boats wait.", selectable.GetSelectedText());
        // Its highlight is drawn at once, too.
        for (var page = 8; page < 12; page++)
        {
            // From page 9 to page 10 the text grows by one character, so a length remembered from
            // the page before would miss the last one.
            text.Text = $"Page {page}\n" + string.Concat(Enumerable.Repeat(Tide, 10));
            selectable.SelectAll();
            Assert.Equal(text.Text, selectable.GetSelectedText());
            host.Wait(0);
        }
    }

    /// <summary>
    /// An empty text collapses the selection for good. The frame in between makes the empty text
    /// count, and the range 5 to 15 must not return with the old words.
    /// </summary>
    [Fact]
    public void A_selection_ends_with_its_text()
    {
        using var host = new SelectionHost();
        var text = host.Add(Tide);
        text.SetSelection(5, 15);
        text.TextComponent!.Text = "";
        host.Wait(0);
        text.TextComponent.Text = Tide;
        host.Wait(0);
        Assert.Equal(new(0, 0), text.Selection);
    }

    /// <summary>
    /// Clicking the second text clears the selection in the first and takes over the keys. The
    /// pointer then changes over the letters but not over the empty middle of the 600 by 200 box.
    /// </summary>
    [Fact]
    public void The_keys_follow_the_focus_from_text_to_text_and_the_pointer_shows_where_there_is_text()
    {
        using var host = new SelectionHost();
        var (first, second) = (host.Add(Tide, y: 300), host.Add("Gulls"));

        host.Drag(Before(first, 0), Before(first, 3));
        host.Click(Before(second, 1));
        host.Press(Key.A, Primary);
        Assert.Equal(("", "Gulls"), (first.GetSelectedText(), second.GetSelectedText()));

        host.Send(InputEvent.MouseMove(Before(second, 2)));
        Assert.Equal(CursorShape.Text, Platform.Window.Cursor);
        host.Send(InputEvent.MouseMove(CenterOf(second.Node)));
        Assert.Equal(CursorShape.Default, Platform.Window.Cursor);
    }

    /// <summary>
    /// Measures the highlight by the number of picture rows with red in them. The line box is
    /// higher than the letters "l", and those are higher than "x", so the three counts must be in
    /// that order.
    /// </summary>
    [Fact]
    public void The_selection_is_painted_as_its_presentation_says_for_as_long_as_there_is_one()
    {
        using var host = new SelectionHost();
        var text = host.Add("xxxx llll");
        text.SelectionHighlight.Paint = PaintRef.Solid(new(255, 0, 0));

        text.SetSelection(0, 4);
        var lineBox = PaintedRows();
        text.SelectionHighlight.Height = RangeHeight.Content;
        var lowLetters = PaintedRows();
        text.SetSelection(5, 9);
        var highLetters = PaintedRows();
        Assert.True(5 < lowLetters && lowLetters < highLetters && highLetters < lineBox, $"{lowLetters}, {highLetters}, {lineBox}");

        // Disabling hides the highlight but keeps the range, so enabling again paints as many rows
        // as before.
        text.Enabled = false;
        Assert.Equal(0, PaintedRows());
        text.Enabled = true;
        Assert.Equal(highLetters, PaintedRows());
        text.ClearSelection();
        Assert.Equal(0, PaintedRows());

        // Counts a row as painted when at least one pixel is strongly red with little green, which
        // tells the highlight from the other colours in the picture.
        int PaintedRows()
        {
            var picture = host.Texts.Draw();
            return picture.Pixels.Chunk(picture.Width).Count(row => row.Any(pixel => pixel is { R: > 200, G: < 50 }));
        }
    }

    /// <summary>
    /// The listener cancels what starts before 4 and moves the focus of the rest to 20. Select-all
    /// starts at 0 and is refused, while the caret at 4 becomes the range 4 to 20.
    /// </summary>
    [Fact]
    public void A_listener_may_refuse_or_alter_a_change_but_not_that_the_text_shrinks()
    {
        using var host = new SelectionHost();
        var text = host.Add(Tide);
        text.SelectionChanging.Subscribe(change => (change.Cancel, change.Proposed) = (change.Proposed.Start < 4, change.Proposed with { Focus = 20 }));

        Assert.False(text.SelectAll());
        Assert.True(text.SetCaret(4));
        // The new text has eight characters. The listener would ask for 20 again, but the range
        // must end at 8.
        text.TextComponent!.Text = "The tide";
        host.Wait(0);

        Assert.Equal(new(4, 8), text.Selection);
    }

    /// <summary>
    /// The text is "a", "e" with an accent at 1 to 3, "o" with dots at 3 to 5, and "u", six
    /// codepoints in all. From the range 1 to 5, a focus dragged onto the anchor stops at 3, so
    /// that one whole letter remains. Dragged past it to 0 the range turns round, and 99 is cut to
    /// 6.
    /// </summary>
    [Theory]
    [InlineData(false, 1, 1, 3)]
    [InlineData(true, 5, 3, 5)]
    [InlineData(false, 0, 1, 0)]
    [InlineData(false, 99, 1, 6)]
    public void A_handle_stops_a_whole_character_short_of_the_other(bool dragsAnchor, int to, int anchor, int focus)
    {
        using var host = new SelectionHost();
        var text = host.Add("ae\u0301o\u0308u");
        text.SetSelection(1, 5);

        text.DragSelectionHandle(dragsAnchor, to);

        Assert.Equal(new(anchor, focus), text.Selection);
    }

    /// <summary>
    /// "quiet" is 0 to 5, two spaces follow, "quay" is 7 to 11 and the full stop 11 to 12. The
    /// boundary steps skip white space, so from 0 the next is 7 and from 7 the previous is 0, while
    /// selecting a word at 6 takes the two spaces themselves.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 7, "quiet")]
    [InlineData(6, 0, 7, "  ")]
    [InlineData(7, 0, 11, "quay")]
    [InlineData(8, 7, 11, "quay")]
    [InlineData(12, 11, 12, ".")]
    public void Words_are_found_over_white_space(int place, int previous, int next, string word)
    {
        using var host = new SelectionHost();
        var text = host.Add("quiet  quay.");

        text.SelectWord(place);

        Assert.Equal((previous, next, word),
            (SelectionWordBreak.FindWordBoundaryPrevious(text.TextComponent, place), SelectionWordBreak.FindWordBoundaryNext(text.TextComponent, place), text.GetSelectedText()));
    }

    /// <summary>
    /// Laying out a visible window leaves most of the 5000 lines without glyphs. Copied text must
    /// therefore come from the content and not from the layout.
    /// </summary>
    [Fact]
    public void Of_a_long_document_more_can_be_copied_than_is_laid_out_and_a_drag_below_it_scrolls_on()
    {
        using var host = new SelectionHost();
        var lines = string.Concat(Enumerable.Range(0, 5000).Select(i => $"Line {i}\n"));
        var text = host.Add(lines);
        text.TextComponent!.DeclareVisibleWindow(text.Node.Rect!.Rect);
        host.Wait(0);

        // The target is 100 units below the bottom edge of the 200-unit box. The button stays
        // down, so waiting alone has to scroll on and carry the focus along. The upper limit
        // checks that it doesn't race to the end.
        host.Send(InputEvent.MouseDown(Before(text, 0)), InputEvent.MouseMove(CenterOf(text.Node) - new Vector2(0, 200)));
        var atFirst = text.Selection.Focus;
        host.Wait(1);
        Assert.InRange(text.Selection.Focus, atFirst + 100, 1000);
        Assert.Equal(lines[..text.Selection.Focus], text.GetSelectedText());

        text.SelectAll();
        Assert.Equal(lines, text.GetSelectedText());
    }

    /// <summary>
    /// The prose is one paragraph of 120000 characters, far more than the window lays out, so the
    /// ends of the paragraph and of a distant word have to be found in the content.
    /// </summary>
    [Fact]
    public void A_paragraph_and_a_word_go_on_where_the_layout_ends()
    {
        using var host = new SelectionHost();
        var prose = string.Concat(Enumerable.Repeat("wind and water ", 8000));
        var text = host.Add($"First.\n{prose}\nLast.");
        text.TextComponent!.DeclareVisibleWindow(text.Node.Rect!.Rect);
        host.Wait(0);
        Assert.True(text.TextComponent.IsWindowed);

        text.SelectParagraph(20);
        Assert.Equal(prose, text.GetSelectedText());
        // The first line takes 7 characters and each repetition 15. Place 10 in a repetition is
        // the "a" of "water", here after 7000 repetitions.
        text.SelectWord(7 + 15 * 7000 + 10);
        Assert.Equal("water", text.GetSelectedText());
    }

    /// <summary>
    /// With "The" selected in another text, the guarded text with a link gets the focus in the
    /// middle of a click. Return must then go to the link and not to the waiting selection.
    /// </summary>
    [Fact]
    public void A_text_with_links_takes_the_keys_from_a_selection_that_waits_behind_a_guard()
    {
        using var host = new SelectionHost();
        var text = host.Add(Tide);
        var links = host.Texts.Add("<link=x>go</link>", 600, 60);
        (links.Rect.AnchoredPosition, links.Node.Name) = (new(0, -300), "Links");
        links.Styles.Add(Style.Tag(new LinkModifier { AutoOpenUrl = false }, "link"));
        links.Node.Add(new FocusGuard());
        var followed = 0;
        links.GetStylesOfType<LinkModifier>().Select(style => (LinkModifier)style.Modifier!).Single().LinkClicked += _ => followed++;
        host.Wait(0);

        host.Drag(Before(text, 0), Before(text, 3));
        var at = UiScreen.ToScreen(links.Node.TransformPoint(new Vector3(links.Rect.Rect.XMin + 10, links.Rect.Rect.YMax - 25, 0)));
        host.Send(InputEvent.MouseMove(at), InputEvent.MouseDown(at));
        EventSystem.Current!.Select(links.Node);
        host.Send(InputEvent.MouseUp(at));
        host.Press(Key.Return);

        // The mouse click follows the link once and Return a second time, hence the count of 2.
        Assert.Equal((2, links.Node), (followed, EventSystem.Current.SelectedNode));
    }

    /// <summary>
    /// The sign stands turned and at a distance from a perspective camera, so pointer positions
    /// have to be cast through the camera to find the letters.
    /// </summary>
    [Fact]
    public void A_text_that_stands_in_the_world_is_selected_through_the_camera()
    {
        using var host = new SelectionHost();
        var (camera, selectable) = (new Camera { IsOrthographic = false, FieldOfView = 50 }, new GlyphoraSelectable());
        var text = new GlyphoraWorld { Text = "Low tide", Font = TextHost.Regular, FontSize = 40 };
        host.Texts.Scene.Add(new Node("Camera") { camera, new WorldPointerRaycaster() });
        host.Texts.Scene.Add(new Node("Sign", rect: UiRect.Box(300, 60)) { text, selectable });
        (text.Node.Position, text.Node.Rotation) = (new(0, 0, 700), Quaternion.CreateFromYawPitchRoll(0.5f, 0, 0));
        host.Texts.Draw();
        // Glyph positions start at the left edge of the 300-unit box, while the node's origin is
        // its middle. Subtracting 149 instead of 150 lands one unit inside the glyph. The frame
        // drawn before this provides the glyphs.
        Vector2 Seen(int glyph) => camera.WorldToScreen(text.Node.TransformPoint(new(text.ResultGlyphs[glyph].left - 149, 0, 0))).AsVector2();

        host.Drag(Seen(1), Seen(6));

        Assert.Equal("ow ti", selectable.GetSelectedText());
        Assert.True(selectable.TryGetSelectionScreenRect(out var rect) && rect.Contains(Seen(3)) && !rect.Contains(Seen(7)));
    }

    /// <summary>
    /// A finger that moves at once scrolls the list and selects nothing, although it starts on
    /// selectable text. The text is 1500 units high in a list of 400, so there is room to scroll.
    /// </summary>
    [Fact]
    public void The_wheel_and_a_finger_scroll_the_list_that_a_text_lies_in()
    {
        using var host = new SelectionHost();
        var text = host.Add(Tide, height: 1500);
        var scroll = new ScrollRect { Content = text.Node.Rect };
        host.Texts.Canvas.Add(new Node("List", rect: UiRect.Box(600, 400)) { scroll });
        text.Node.SetParent(scroll.Node);
        var at = CenterOf(scroll.Node);

        host.Swipe(at, at + new Vector2(0, 30), at + new Vector2(0, 60));
        var swiped = text.Node.Position.Y;
        Assert.True(text.Node.Rect!.AnchoredPosition.Y > 30 && text.Selection.IsCollapsed);

        host.Send(InputEvent.MouseMove(at), InputEvent.Wheel(new(0, 20)));
        host.Wait(0.5f);
        Assert.True(text.Node.Position.Y < swiped);

        // Two taps take a word, and only a finger that stays down then goes on from word to word.
        var word = Before(text, 5);
        host.Tap(word);
        host.Tap(word);
        Assert.Equal("tide", text.GetSelectedText());
        // Ends the series of taps, so the swipe isn't taken for a third tap or for a drag that
        // goes on from word to word.
        host.Wait(1);
        var before = text.Node.Position.Y;
        host.Swipe(at, at + new Vector2(0, 30), at + new Vector2(0, 60));
        Assert.NotEqual(before, text.Node.Position.Y, 5f);
        Assert.Equal("tide", text.GetSelectedText());
    }
}
