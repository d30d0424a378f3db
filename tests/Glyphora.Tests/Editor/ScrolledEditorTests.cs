/*
 * Checks where a text stands after its editor or document view is opened, edited, resized, hidden,
 * restored or scrolled along with a form around it. A typical test builds a tree of nodes (a
 * masked page, a text, often an editor, a view or a ScrollRect), adds it to host.Texts.Canvas and
 * selects the editor if it needs the focus. Then it makes a change, calls Step so that the layout
 * and the scrolling can follow, and compares DocumentTop, the bounds of a line or the caret
 * rectangle with the viewport. The order counts: a place is read after the steps that settle it
 * and before the change that might move it. The helpers host, Step, Type and Paste are inherited
 * from EditorFixture.
 */
using Halvane.Tests.Components;
using Halvane.Tests.Selection;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Editor;

public sealed class ScrolledEditorTests : EditorFixture
{
    /// <summary>
    /// An offset in the document, not a codepoint. It has to be less than the greatest offset of
    /// the shortest text used with it, 100 lines in a page 300 high, or the scroll would stop short
    /// of it.
    /// </summary>
    const double Position = 1000;

    /// <summary>
    /// Crosses the way a place is asked for with the moment of asking. "top codepoint", "position"
    /// and "end" go through the document view, so they are left out for pages without one. A
    /// focused editor in a view keeps three ways and seven moments. That makes 96 + 96 + 144 + 42 =
    /// 378 cases.
    /// </summary>
    public static TheoryData<string, string, string, int> Openings() => new(
        from way in (string[])["top codepoint", "position", "end", "codepoint", "paragraph", "document", "selection", "caret", "state"]
        from time in (string[])["alone", "built", "added", "started", "filled", "filled again", "switched on", "shown"]
        from page in (string[])["read-only editor", "focused editor", "editor in a view", "focused editor in a view"]
        from lines in (int[])[100, 3000]
        where page.EndsWith("view") || way is not ("top codepoint" or "position" or "end")
        // Later, another size shows the caret again.
        where page != "focused editor in a view" || time != "shown" && way is "top codepoint" or "position" or "paragraph"
        select (way, time, page, lines));

    /// <summary>
    /// The request is made once, at the moment named by time, and the result is checked after the
    /// same eight steps, so a request made before there is a page must come out like one made on a
    /// finished page.
    /// </summary>
    [Theory, MemberData(nameof(Openings))]
    public void An_editor_opens_at_the_place_that_was_asked_for_whenever_that_was(string way, string time, string page, int lines)
    {
        var content = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"{i} of the book"));
        // Both name the same line: paragraphs count from 0, so with 100 lines paragraph 50 is the
        // one that reads "51 of the book", and place is the index just after the line break before
        // it. The content is plain ASCII, so a string index is also a codepoint index.
        var (paragraph, place) = (lines / 2, content.IndexOf($"\n{lines / 2 + 1} ", StringComparison.Ordinal) + 1);
        var text = new Glyphora { Font = TextHost.Regular, FontSize = 20 };
        var (editor, view) = (new GlyphoraEditable { ReadOnly = page == "read-only editor" }, new GlyphoraDocumentView());
        // In the case "filled" the editor stays without a text until the page has been stepped. In
        // "filled again" it first holds another, shorter text, which the content replaces later.
        if (time != "filled") editor.Text = time == "filled again" ? "Another book" : content;
        // The earliest moment: text, editor and view exist, but none of them is on a node yet, so
        // the request has to be kept until they are put together.
        if (time == "alone") Open();
        var node = new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text, editor } };
        if (page.EndsWith("view")) node.Add(view);
        if (time == "built") Open();
        // Starter makes the request from its own OnStart, which means amid the start of the page's
        // other components.
        if (time == "started") node.Add(new Starter(Open));
        editor.Enabled = time != "switched on";
        host.Texts.Canvas.Add(node);
        // The way "caret" selects the editor on whatever page it is, the read-only one included.
        if (way == "caret" || page.StartsWith("focused")) EventSystem.Current!.Select(editor.Node);
        if (time == "added") Open();
        // These four moments come after three steps on the canvas. The text is set or the editor
        // enabled directly before the request, with no step between, so the request meets a layout
        // that still belongs to the old state.
        if (time is "filled" or "filled again" or "switched on" or "shown")
        {
            Step(3);
            if (time is "filled" or "filled again") editor.Text = content;
            editor.Enabled = true;
            Open();
        }
        // The page grows from 400 x 300 to 450 x 350 one step after the request, and the place
        // asked for must outlast the new layout.
        if (page == "focused editor in a view")
        {
            // A window may get its size only when it is on the screen.
            Step();
            node.Rect!.SizeDelta = new(450, 350);
        }
        Step(8);

        // With dirty flags left, the layout would still be under way and the offsets below would
        // not be final.
        Assert.Equal(GlyphoraDirty.None, text.CurrentDirtyFlags);
        // These three ways give an offset, so the offset is compared. The others name a place in
        // the text, whose offset depends on the line heights, so they are checked by the bounds of
        // its line.
        if (way is "position" or "document" or "state") Assert.Equal(Position, text.DocumentTop, 1d);
        else
        {
            Assert.True(text.TryGetLineOf(way == "end" ? content.Length : place, out var top, out var bottom));
            // These two promise the line at the upper edge. The other ways promise no more than
            // that it is in view.
            if (way is "top codepoint" or "paragraph") Assert.Equal(text.DocumentTop, top, 1d);
            // The upper bound is the same as bottom <= DocumentTop + ViewportSize.Y + 1, so the
            // whole line must lie in the viewport, with one unit to spare at either edge.
            Assert.InRange(top, text.DocumentTop - 1, text.DocumentTop + text.ViewportSize.Y + 1 - (bottom - top));
        }

        // Makes the request by the way under test. It takes no step itself, so the caller decides
        // what the page has seen by then. The last branch is the way "caret".
        void Open()
        {
            if (way == "top codepoint") view.TopCodepoint = place;
            else if (way == "position") view.Position = Position;
            else if (way == "end") view.ScrollToEnd();
            else if (way == "codepoint") text.ScrollToCodepoint(place);
            else if (way == "paragraph") text.ScrollToParagraph(paragraph);
            else if (way == "document") text.ScrollDocumentTo(Position);
            else if (way == "selection") editor.Select(place, place + 3);
            else if (way == "state") editor.RestoreState(new Dictionary<string, object?> { ["glyphora.scrollX"] = 0d, ["glyphora.scrollY"] = Position });
            else editor.MoveCaretTo(place);
        }
    }

    /// <summary>
    /// Sets texts one after another into a page scrolled to its middle. The same note with small
    /// changes must keep the line at the top, while a note with other words must be shown from its
    /// start.
    /// </summary>
    [Theory, InlineData(100, true), InlineData(100, false), InlineData(3000, true), InlineData(3000, false)]
    public void Another_note_is_seen_from_its_start_and_one_with_other_words_where_it_was_read(int lines, bool isInView)
    {
        string Note(string name) => string.Join('\n', Enumerable.Range(1, lines).Select(i => $"{name} <b>{i}</b>"));
        var (text, editor) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable());
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        var page = new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text, editor } };
        if (isInView) page.Add(new GlyphoraDocumentView());
        host.Texts.Canvas.Add(page);
        editor.Text = Note("tide");
        Step(4);
        text.ScrollToParagraph(lines / 2);
        Step(4);
        var read = TopLine();
        // At least 100 from both ends, so a jump to the start or to the end would change the line
        // that TopLine gives.
        Assert.InRange(text.DocumentTop, 100, text.MaxDocumentTop - 100);

        // First without the focus, then with the focus and a caret in view. 40 codepoints below
        // the top is four or five of these short lines further down.
        foreach (var isWritten in (bool[])[false, true])
        {
            var caret = text.Viewport.TopCodepoint + 40;
            if (isWritten) editor.MoveCaretTo(caret);
            EventSystem.Current!.Select(isWritten ? editor.Node : null);
            Step(4);
            // The middle text changes the lines whose number begins with 2 and keeps their length.
            // The line at the top is 51 or 1501, so its own words stay the same and the comparison
            // with read holds throughout.
            foreach (var next in (string[])[Note("tide"), Note("tide").Replace("tide <b>2", "Tide <b>2"), Note("tide")])
            {
                editor.Text = next;
                // As a spell checker does.
                if (isWritten) editor.MoveCaretTo(caret);
                Step(4);
                Assert.Equal(read, TopLine());
            }
        }
        EventSystem.Current!.Select(null);
        editor.Text = Note("quay");
        Step(4);
        Assert.Equal("quay 1", TopLine());

        // Reads from the first codepoint in view to the next line break. The text comes back
        // without its tags, as "quay 1" above shows, so the expected strings have none.
        string TopLine() => editor.Read(text.Viewport.TopCodepoint, editor.CodepointCount).Split('\n')[0];
    }

    /// <summary>
    /// Scrolls a form so that a field in it is cut or wholly out of view, and back again. The
    /// offset inside the field must then be the same as before, with and without the focus.
    /// </summary>
    [Theory]
    [InlineData("end", 8), InlineData("end", 3000), InlineData("start", 8), InlineData("start", 3000), InlineData("middle", 8), InlineData("middle", 3000)]
    public void A_field_in_a_form_keeps_its_place_when_the_form_is_scrolled_past_it(string place, int lines)
    {
        // Range is how far the form can scroll, as its content is 300 + Range high in a view of
        // 300. The field takes up 500 to 600 of the content. At Seen the view shows 400.1 to 700.1
        // and so the whole field, at CutBelow it ends at 550.3 and hides the lower half, at
        // CutAbove it begins there and hides the upper half. At 0 and at Range the field is out of
        // view.
        const float Range = 1700.7f, Seen = 400.1f, CutBelow = 250.3f, CutAbove = 550.3f;
        var (text, editor) = (new Glyphora { Font = TextHost.Regular, FontSize = 20, Padding = new(10, 10, 10, 10) }, new GlyphoraEditable());
        var field = new Node("Field", rect: UiRect.Box(400, 100, 0, -500, Anchor.TopLeft)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text, editor } };
        var content = new Node("Content", rect: UiRect.Row(300 + Range)) { field };
        var scroll = new ScrollRect { Content = content.Rect };
        host.Texts.Canvas.Add(new Node("Form", rect: UiRect.Box(400, 300)) { new RectMask(), scroll, content });
        Scroll(Seen);
        EventSystem.Current!.Select(editor.Node);
        editor.InsertText(string.Join('\n', Enumerable.Range(1, lines)));
        Step(4);
        // Inserting leaves the caret and the text at the end, so "end" needs no scroll of its own.
        if (place != "end") text.ScrollDocumentTo(place == "start" ? 0 : 30);
        Step(2);
        Assert.Equal(place switch { "start" => 0, "middle" => 30, _ => text.MaxDocumentTop }, text.DocumentTop, 1d);
        var (expected, line) = (text.DocumentTop, Place());
        // The writing round must come first, as Defocus ends the focus for good in this test.
        foreach (var isWriting in (bool[])[true, false])
        {
            if (!isWriting) editor.Defocus();
            // The positions passed on the way, each list ending back at Seen. They cover leaving
            // by either edge, jumping from one side to the other, and stopping where the field is
            // cut in half.
            float[][] ways = [[0], [Range], [0, Range], [CutBelow], [CutAbove], [CutBelow, Range, CutAbove], [CutAbove, 0, CutBelow], [CutBelow, 0, Range], [CutAbove, Range, 0]];
            foreach (var way in ways)
            {
                foreach (var next in way) Scroll(next);
                Scroll(Seen);
                Assert.Equal((line, expected), (Place(), text.DocumentTop));
                // The field's height of 100 less the padding of 10 above and below. A viewport
                // still cut by the form would be smaller.
                Assert.Equal(80, text.ViewportSize.Y, 0.1f);
            }
            // The same journeys in small moves of a fortieth, down from Range to 0, up to Range
            // and back to 0, then on to Seen, so the field passes through many partly cut states.
            foreach (var end in (float[])[0, Range, 0])
                for (var i = 0; i <= 40; i++) Scroll(end == 0 ? Range * (1 - i / 40f) : Range * i / 40);
            for (var i = 0; i <= 40; i++) Scroll(Seen * i / 40);
            Assert.Equal((line, expected), (Place(), text.DocumentTop));
        }

        // Of the line with the caret, as it is drawn.
        float Place() => editor.CaretRectAt(text.ToDocument(new(0, 0)).start).Y;

        // Takes the distance from the top of the content and turns it into a VerticalPosition,
        // where 1 is the top and 0 the bottom: 400.1 gives about 0.765. The check after the steps
        // makes sure that a focused field hasn't pulled the form back.
        void Scroll(float from)
        {
            scroll.VerticalPosition = 1 - from / Range;
            Step(2);
            Assert.Equal(1 - from / Range, scroll.VerticalPosition, 0.001f);
        }
    }

    /// <summary>
    /// The field begins 800 below the top of a content that scrolls by 1700 in a view of 300. With
    /// away at 1 the view shows 0 to 300 and with 0 it shows 1700 to 2000, so the field is out of
    /// view at both ends.
    /// </summary>
    [Theory]
    [InlineData("field", 0), InlineData("field", 1), InlineData("note", 0), InlineData("note", 1), InlineData("long note", 0), InlineData("long note", 1)]
    public void Who_writes_in_a_field_that_was_scrolled_away_sees_it_again(string kind, float away)
    {
        var (text, editor) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable());
        var field = new Node("Field", rect: UiRect.Box(400, kind == "long note" ? 600 : 100, 0, -800, Anchor.TopLeft)) { new Node("Text", rect: UiRect.Fill()) { text, editor } };
        // The kind "field" clips its own text, and its nine lines are many for a height of 100.
        // The notes have no mask of their own, so the one of the form is what cuts them.
        if (kind == "field") field.Add(new RectMask());
        var content = new Node("Content", rect: UiRect.Row(2000)) { field };
        var scroll = new ScrollRect { Content = content.Rect };
        host.Texts.Canvas.Add(new Node("Form", rect: UiRect.Box(400, 300)) { new RectMask(), scroll, content });
        Step(2);
        EventSystem.Current!.Select(editor.Node);
        editor.InsertText(string.Join('\n', Enumerable.Range(1, kind == "long note" ? 20 : kind == "field" ? 9 : 3)));
        Step(2);
        scroll.VerticalPosition = away;
        Step(3);
        // Having the focus alone must not bring the form back. It is the typing below that does.
        Assert.Equal(away, scroll.VerticalPosition);
        Type("x");
        Step(3);
        var (seen, caret) = (text.ViewportRect, editor.CaretRectAt(editor.CaretPosition));
        Assert.True(seen.YMin <= caret.YMin && caret.YMax <= seen.YMax, $"{caret} in {seen}");

        // Or is sent there.
        editor.Behaviors.Add(new SelectAllOnFocusBehavior());
        // The field loses the focus and is scrolled away again, so that Activate has to bring it
        // back without a letter being typed.
        editor.Defocus();
        scroll.VerticalPosition = away;
        Step(3);
        editor.Activate();
        Step(3);
        Assert.True(text.ViewportRect.Height > 50);
    }

    /// <summary>
    /// 3 x 3 x 3 = 27 cases: what clips or scrolls the field itself, how many scrolled pages lie
    /// around it, and a height that is less than, near to or far beyond that of a page.
    /// </summary>
    public static TheoryData<string, string, float> Surroundings() => new(
        from field in (string[])["view", "mask", "nothing"]
        from page in (string[])["page", "list in a page", "list in a list in a page"]
        from height in (float[])[30, 200, 1200]
        select (field, page, height));

    [Theory, MemberData(nameof(Surroundings))]
    public void The_line_that_is_written_is_in_view_whatever_the_text_lies_in(string field, string page, float height)
    {
        var (text, editor) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable());
        // Half of a small one is below the edge of the page.
        var node = new Node("Field", rect: UiRect.Box(380, height, 0, height < 300 ? height / 2 - 300 : -100, Anchor.TopLeft))
            { new Node("Text", rect: UiRect.Fill()) { text, editor } };
        if (field != "nothing") node.Add(new RectMask());
        if (field == "view") node.Add(new GlyphoraDocumentView());
        var scrolls = new List<ScrollRect>();
        // Wraps the node from the inside out, one ScrollRect for each part of the name: "list in a
        // list in a page" gives three, with views 300, 400 and 500 high. The height is taken
        // before the new scroll is added to the list, so the innermost view gets 300.
        foreach (var _ in page.Split(" in "))
        {
            var content = new Node("Content", rect: UiRect.Row(2000)) { node };
            var view = UiRect.Box(400, 300 + 100 * scrolls.Count, 0, -150, Anchor.TopLeft);
            scrolls.Add(new() { Content = content.Rect });
            node = new Node("Page", rect: view) { new RectMask(), new Image(), scrolls[^1], content };
        }
        host.Texts.Canvas.Add(node);
        Step(2);
        EventSystem.Current!.Select(editor.Node);
        // The deeds share one editor and run in this order. Each starts from the text and the
        // caret left by the one before it, and by the letters and deletions of the inner loop, so
        // moving one changes what the later ones meet.
        foreach (var (name, write) in (IEnumerable<(string, Action)>)
        [
            ("typing", () => Type("1\n2\n3\n4\n5\n6\n7\n8\n9\n10\n11\n12\n13\n14\n15\n16")), ("a line end", () => host.Press(Key.Return)),
            ("pasting", () => Paste(editor, string.Join('\n', Enumerable.Range(17, 20)))), ("undo", () => editor.Execute(EditAction.Undo)),
            ("redo", () => editor.Execute(EditAction.Redo)), ("the start", () => host.Press(Key.Home, Primary)), ("down", () => host.Press(Key.DownArrow)),
            ("deleting", () => host.Press(Key.Delete)), ("a page", () => host.Press(Key.PageDown)), ("the end", () => host.Press(Key.End, Primary)),
            ("up", () => host.Press(Key.UpArrow)),
        ])
        {
            write();
            Step(3);
            AssertSeen(name);
            foreach (var away in (float[])[0, 1])
            {
                // Who only reads isn't taken back.
                foreach (var scroll in scrolls) scroll.VerticalPosition = away;
                Step(3);
                Assert.All(scrolls, scroll => Assert.Equal(away, scroll.VerticalPosition, 0.001f));
                // Delete needs something after the caret. At the end of the text it would change
                // nothing, so a letter is typed there instead.
                if (away > 0 || editor.CaretPosition == editor.CodepointCount) Type("x");
                else host.Press(Key.Delete);
                Step(3);
                AssertSeen($"writing after {name}");
            }
        }

        // Walks up through the masks around the text and demands the caret's full height inside
        // every one, since a line is hidden as soon as a single mask cuts it. The search goes on
        // from the parent of the mask found, which keeps it moving upward.
        void AssertSeen(string after)
        {
            var caret = editor.CaretRectAt(editor.CaretPosition);
            for (var mask = text.Node.FindAbove<RectMask>(); mask is not null; mask = mask.Node.Parent?.FindAbove<RectMask>())
            {
                // Brings the mask's rectangle into the space of the text node, where the caret
                // rectangle is given. Without that the two could not be compared.
                var seen = ImageBounds.Transform(mask.Node, mask.Rect.Rect, text.Node);
                Assert.True(seen.YMin <= caret.YMin + 1 && caret.YMax <= seen.YMax + 1, $"After {after}: {caret} in {seen} of {mask.Node.Name}");
            }
        }
    }

    /// <summary>
    /// Types into a field that reaches past the lower edge of the form, then into a search bar that
    /// belongs to the form but not to its scrolled content. Neither may move the content.
    /// </summary>
    [Fact]
    public void A_form_stays_while_a_field_in_it_can_scroll()
    {
        var editor = new GlyphoraEditable();
        // The field goes from 150 to 550 of the content while the form shows 0 to 300, so 150
        // units of it are in view before anything moves.
        var field = new Node("Field", rect: UiRect.Box(380, 400, 0, -150, Anchor.TopLeft))
            { new RectMask(), new Node("Text", rect: UiRect.Fill()) { new Glyphora { Font = TextHost.Regular, FontSize = 20 }, editor } };
        var content = new Node("Content", rect: UiRect.Row(2000)) { field };
        var search = new GlyphoraEditable();
        var bar = new Node("Search", rect: UiRect.Box(380, 40, 0, 50, Anchor.TopLeft)) { new Glyphora { Font = TextHost.Regular, FontSize = 20 }, search };
        var scroll = new ScrollRect { Content = content.Rect };
        host.Texts.Canvas.Add(new Node("Form", rect: UiRect.Box(400, 300)) { scroll, new Node("View", rect: UiRect.Fill()) { new RectMask(), content }, bar });
        foreach (var written in (GlyphoraEditable[])[editor, search])
        {
            Step(2);
            // Who comes by the keys sees the whole field.
            EventSystem.Current!.Select(written.Node);
            Step(2);
            // Selecting may have scrolled the form, so it is put back to its top. From there any
            // move caused by the typing shows up as an offset other than 0.
            scroll.VerticalPosition = 1;
            Step(2);
            Type("1\n2\n3\n4\n5\n6\n7\n8\n9\n10\n11\n12");
            Step(2);
            Assert.Equal(0, content.Rect!.AnchoredPosition.Y, 0.1f);
        }
    }

    /// <summary>
    /// Turns the wheel over a text inside a scrolled page, down and then up. The text must take the
    /// notches until it reaches its end, and the page must take those that follow.
    /// </summary>
    [Theory]
    [InlineData("one line"), InlineData("message"), InlineData("terms"), InlineData("terms on one node")]
    [InlineData("selectable terms"), InlineData("selectable terms on one node"), InlineData("edited terms")]
    public void The_wheel_goes_on_with_the_page_where_a_text_ends(string kind)
    {
        var (text, page) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new Node("Page", rect: UiRect.Row(2000)));
        text.Text = string.Join(kind == "one line" ? ' ' : '\n', Enumerable.Range(1, 60));
        var box = new Node("Box", rect: UiRect.Box(380, 200, 0, -200, Anchor.TopLeft)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text } };
        if (kind is "one line" or "message" or "edited terms") text.Node.Add(new GlyphoraEditable());
        if (kind == "one line") text.Node.GetComponent<GlyphoraEditable>()!.Behaviors.Add(new SingleLineBehavior());
        if (kind.StartsWith("selectable")) text.Node.Add(new GlyphoraSelectable());
        // The view sits on the text's own node or on the box around it, so the wheel is tried with
        // both arrangements.
        if (kind.Contains("terms")) (kind.EndsWith("node") ? text.Node : box).Add(new GlyphoraDocumentView());
        page.Add(box);
        var scroll = new ScrollRect { Content = page.Rect, ScrollSensitivity = 10 };
        host.Texts.Canvas.Add(new Node("Form", rect: UiRect.Box(400, 500)) { new RectMask(), new Image(), scroll, page });
        Step(3);
        host.Send(InputEvent.MouseMove(SelectionHost.CenterOf(box)));

        foreach (var way in (int[])[1, -1])
        {
            var (start, hidden) = (page.Rect!.AnchoredPosition.Y, text.MaxDocumentTop);
            // One line has nothing hidden in the height, so there are no notches for it and the
            // page moves from the first one on.
            Assert.Equal(kind == "one line", hidden == 0);
            // A notch moves the text by 120, and the last one may be cut short: with 1000 hidden
            // it takes 9 notches, the ninth going from 960 to 1000. The page must not take the
            // rest of that notch.
            var notches = (int)Math.Ceiling(hidden / 120);
            for (var i = 1; i <= notches; i++)
            {
                // The small sideways part makes the movement not quite vertical, and it must not
                // change who takes the wheel.
                host.Send(InputEvent.Wheel(new(0.1f, -way)));
                AssertAt(way > 0 ? Math.Min(120 * i, hidden) : Math.Max(hidden - 120 * i, 0), start);
            }
            for (var i = 1; i <= 5; i++) host.Send(InputEvent.Wheel(new(0.1f, -way)));
            // Five notches at a ScrollSensitivity of 10 move the page by 50. On the way up start
            // is 50, so the page ends at 0 again.
            AssertAt(way > 0 ? hidden : 0, start + 50 * way);
            // A view has given way at its end.
            Step(60);
        }

        void AssertAt(double top, float place)
        {
            Assert.Equal(top, text.DocumentTop, 0.1);
            Assert.Equal(place, page.Rect!.AnchoredPosition.Y);
        }
    }

    /// <summary>
    /// Switches the page, the editor or the hiding of markup off and on twice. The line read must
    /// stay at the top each time.
    /// </summary>
    [Theory]
    [InlineData("page", 100), InlineData("page", 3000), InlineData("editor", 100), InlineData("editor", 3000), InlineData("markup", 100), InlineData("markup", 3000)]
    public void Who_reads_stays_where_he_is_while_something_is_switched_off_and_on(string what, int lines)
    {
        var (text, editor, view) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable(), new GlyphoraDocumentView());
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        editor.Text = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"{i} of the <b>book</b>"));
        host.Texts.Canvas.Add(new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), view, new Node("Text", rect: UiRect.Fill()) { text, editor } });
        Step(3);
        text.ScrollToParagraph(lines / 2);
        Step(3);
        foreach (var isOn in (bool[])[false, true, false, true])
        {
            if (what == "page") view.Node.ActiveSelf = isOn;
            else if (what == "editor") editor.Enabled = isOn;
            else editor.MarkupVisibility = isOn ? MarkupVisibility.Hidden : MarkupVisibility.Raw;
            Step(6);
            // Paragraph lines / 2 carries the number one higher. The number stands before the tag
            // in its line, so the check also holds while the markup is shown raw. A page that is
            // switched off is not checked until it is back.
            if (view.Node.ActiveSelf) Assert.StartsWith($"{lines / 2 + 1} ", text.GetDocumentText(view.TopCodepoint, view.TopCodepoint + 9));
        }
    }

    /// <summary>In any order, and one after the other.</summary>
    [Theory]
    [InlineData(100, false), InlineData(2500, false), InlineData(100, true), InlineData(2500, true)]
    public void Who_reads_stays_at_his_line_whatever_is_done_to_the_text_and_its_page(int lines, bool isEdited)
    {
        // A fixed seed makes a failing round come again with the same changes.
        var random = new Random(lines);
        var (text, editor) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable());
        var page = new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), new GlyphoraDocumentView(), new Node("Text", rect: UiRect.Fill()) { text } };
        if (isEdited) text.Node.Add(editor);
        var content = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"#{i} {Words(i)}"));
        Set(content);
        host.Texts.Canvas.Add(page);
        Step(4);
        for (var round = 0; round < 40; round++)
        {
            // Stays in the first two thirds, so there is enough text below for the line to be at
            // the top.
            text.ScrollToParagraph(random.Next(lines * 2 / 3));
            Step(5);
            // Up to seven lines further, and 5 more so that the top line is partly cut.
            text.ScrollDocumentBy(0, random.Next(8) * text.StrutLineHeight + 5);
            Step(5);
            var read = Top();
            for (var deed = 0; deed < 3; deed++)
            {
                // The start of the words in a paragraph half the text away from the one being
                // read. With 100 lines and read at 10 it is paragraph 61. It may lie above the
                // reader, and then the insertion moves the codepoints of what he reads.
                var elsewhere = content.IndexOf(' ', content.IndexOf($"#{(read + lines / 2) % lines + 1} ", StringComparison.Ordinal)) + 1;
                (string done, Action change) = random.Next(isEdited ? 7 : 6) switch
                {
                    0 => ("another size", () => text.FontSize = random.Next(14, 30)),
                    1 => ("another width", () => page.Rect!.SizeDelta = new(random.Next(250, 500), 300)),
                    2 => ("another height", () => page.Rect!.SizeDelta = new(400, random.Next(200, 400))),
                    3 => ("hidden", () => page.ActiveSelf = false),
                    4 => ("a name throughout", () => Set(content.Contains("Annabel") ? content.Replace("Annabel", "Anna") : content.Replace("Anna", "Annabel"))),
                    5 => ("some words elsewhere", () => Set(content.Insert(elsewhere, "Some more words. "))),
                    _ => ((string, Action))("written elsewhere", () =>
                    {
                        editor.MoveCaretTo(elsewhere);
                        editor.InsertText("Some more words. ");
                        // Content must follow the editor, because Top and the later changes look
                        // up their places in it.
                        content = editor.Text;
                    }),
                };
                change();
                Step();
                // Brings the page back after "hidden" and changes nothing after the others.
                page.ActiveSelf = true;
                Step(7);
                // Round and done are the same on both sides and are there to be shown when the
                // comparison fails.
                Assert.Equal((round, done, read, GlyphoraDirty.None), (round, done, Top(), text.CurrentDirtyFlags));
            }
        }

        static string Words(int line) =>
            string.Join(' ', Enumerable.Range(1, line * 7 % 40).Select(i => i % 9 == 0 ? "Anna" : $"{(line * 40 + i) * 7919 % 9973}"));

        void Set(string next)
        {
            content = next;
            if (isEdited) editor.Text = next;
            else text.Text = next;
        }

        // Finds the number of the paragraph at the top from the last '#' up to and including the
        // top codepoint. Without the + 1 a paragraph that begins exactly there would be taken for
        // the one before it.
        int Top()
        {
            var before = content[..(text.Viewport.TopCodepoint + 1)];
            return int.Parse(content[(before.LastIndexOf('#') + 1)..].Split(' ')[0]);
        }
    }

    /// <summary>
    /// Goes through a row of font sizes and compares the top codepoint whenever the size is 20
    /// again, four times in all. A small loss at each change would add up and show there.
    /// </summary>
    [Theory]
    [InlineData(20, false, false), InlineData(20, true, false), InlineData(600, false, false), InlineData(600, true, false)]
    [InlineData(20, false, true), InlineData(20, true, true), InlineData(600, false, true), InlineData(600, true, true)]
    public void Who_tries_sizes_of_the_font_reads_on_at_the_same_line(int paragraphs, bool isEdited, bool isSetAgain)
    {
        var (text, view) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraDocumentView());
        text.Text = string.Join('\n', Enumerable.Range(1, paragraphs).Select(static i => string.Join(' ', Enumerable.Range(i * 100, 90))));
        host.Texts.Canvas.Add(new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), view, new Node("Text", rect: UiRect.Fill()) { text } });
        if (isEdited) text.Node.Add(new GlyphoraEditable { ReadOnly = true });
        Step(3);
        text.ScrollToParagraph(paragraphs / 2);
        Step(3);
        // Goes on into the paragraph, so the line kept at the top is not simply the first of a
        // paragraph.
        text.ScrollDocumentBy(0, 82);
        Step(3);
        var read = view.TopCodepoint;
        foreach (var size in (float[])[23, 20, 26, 20, 17, 20, 23, 26, 29, 32, 29, 26, 23, 20])
        {
            // Read before the size changes and, with isSetAgain, set back after it, as a caller
            // would who keeps the place himself. Both ways must end at the same codepoint.
            var top = view.TopCodepoint;
            text.FontSize = size;
            if (isSetAgain) view.TopCodepoint = top;
            Step(4);
            if (size == 20) Assert.Equal(read, view.TopCodepoint);
        }
    }

    /// <summary>
    /// Asks for a place directly after changing the font size, before a step has laid out the new
    /// lines. It must be found by the new lines and not by the old ones.
    /// </summary>
    [Theory]
    [InlineData(20, 0), InlineData(20, 200), InlineData(20, 3000), InlineData(600, 0), InlineData(600, 200), InlineData(600, 30000)]
    public void A_place_is_found_in_the_lines_that_a_text_is_about_to_get(int paragraphs, int ahead)
    {
        var (text, view) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraDocumentView());
        text.Text = string.Join('\n', Enumerable.Range(1, paragraphs).Select(static i => string.Join(' ', Enumerable.Range(i * 100, 90))));
        host.Texts.Canvas.Add(new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), view, new Node("Text", rect: UiRect.Fill()) { text } });
        Step(3);
        foreach (var isAtTop in (bool[])[false, true])
        {
            text.ScrollToParagraph(paragraphs / 2);
            Step(3);
            text.ScrollDocumentBy(0, 82);
            Step(3);
            var place = view.TopCodepoint + ahead;
            // Adds 7 in both rounds, so the sizes are 27 and then 34 and the second round has a
            // change of lines as well.
            text.FontSize += 7;
            if (isAtTop) view.TopCodepoint = place;
            else text.ScrollToCodepoint(place);
            Step(8);
            Assert.True(text.TryGetLineOf(place, out var top, out var bottom));
            // With ahead at 0 the place was in view already, so its line may stay cut at the upper
            // edge by up to its own height. Otherwise it must not begin above the view. Asked for
            // at the top it must be within one unit of it, else wholly in view.
            Assert.InRange(top, text.DocumentTop - (ahead == 0 ? bottom - top : 1), isAtTop ? text.DocumentTop + 1 : text.DocumentTop + text.ViewportSize.Y + 1 - (bottom - top));
        }
    }

    /// <summary>
    /// Clicks into a single-line field and scrolls the form away in eight moves. The empty text is
    /// a case of its own, as it has a caret but no letters.
    /// </summary>
    [Theory, InlineData(""), InlineData("a")]
    public void AFormIsScrolledAwayFromTheFieldWithTheCaret(string content)
    {
        var (text, editor) = (new Glyphora { Font = TextHost.Regular, FontSize = 34, Padding = new(14, 8, 14, 8) }, new GlyphoraEditable { Text = content });
        editor.Behaviors.Add(new SingleLineBehavior());
        var field = new Node("Field", rect: UiRect.Box(400, 64, 0, -100, Anchor.TopLeft)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text, editor } };
        var form = new Node("Form", rect: UiRect.Row(1600)) { field };
        var scroll = new ScrollRect { Content = form.Rect };
        host.Texts.Canvas.Add(new Node("View", rect: UiRect.Box(400, 640)) { new RectMask(), scroll, form });
        Step(3);
        host.Click(UiScreen.ToScreen(new(field.Rect!.GetBounds().Center, 0)));
        Step(3);
        for (var notch = 1; notch <= 8; notch++)
        {
            // The form can scroll by 1600 - 640 = 960, so a notch is 96. The field ends at 164 and
            // is therefore out of view from the second notch on, and the form must still stay
            // where it was put.
            scroll.VerticalPosition = 1 - notch / 10f;
            Step(4);
            Assert.Equal(1 - notch / 10f, scroll.VerticalPosition, 0.001f);
        }
    }

    /// <summary>
    /// fieldTop is the distance from the upper edge of the view to the field once the form is
    /// scrolled by 400. At 260 just 40 units of the field are seen at the bottom, at -60 its upper
    /// part is cut. Three lines fit, twelve leave three hidden above.
    /// </summary>
    [Theory]
    [InlineData(260, 3, 0), InlineData(260, 12, 3), InlineData(-60, 12, 3)]
    public void AFormFollowsTheCaretUntilTheFieldIsFull(float fieldTop, int lines, int hiddenLines)
    {
        var (text, editor) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable());
        var field = new Node("Field", rect: UiRect.Row(250, -400 - fieldTop)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text, editor } };
        var form = new Node("Form", rect: UiRect.Row(1600)) { field };
        var scroll = new ScrollRect { Content = form.Rect };
        host.Texts.Canvas.Add(new Node("View", rect: UiRect.Box(400, 300)) { new RectMask(), scroll, form });
        scroll.VerticalPosition = 1 - 400 / 1300f;
        Step(3);
        // The click must hit a part that is in view: near the field's upper edge when it lies low,
        // near its lower edge when its top is cut.
        host.Click(UiScreen.ToScreen(text.Node.TransformPoint(new(0, fieldTop > 0 ? text.Rect.Rect.YMax - 5 : text.Rect.Rect.YMin + 20, 0))));
        Type("1");
        for (var i = 2; i <= lines; i++)
        {
            host.Press(Key.Return);
            Type($"{i}");
            Step(2);
        }
        var lineHeight = text.ContentHeight / lines;
        // How far the first line has moved above the upper edge of the text, counted in lines. The
        // lines are too short to wrap, so the content height divided by their number is the height
        // of one.
        Assert.Equal(hiddenLines, (editor.CaretRectAt(0).YMax - text.Rect.Rect.YMax) / lineHeight, 0.6);
        var (seen, caret) = (text.ViewportRect, editor.CaretRectAt(editor.CaretPosition));
        Assert.True(seen.YMin <= caret.YMin + 1 && caret.YMax <= seen.YMax + 1, $"{caret} in {seen}");
    }

    [Fact]
    public void AFieldThatGrowsWithItsMessageCanBeClickedWhenThatIsSent()
    {
        var (text, editor) = (new Glyphora { Font = TextHost.Regular, FontSize = 40 }, new GlyphoraEditable());
        var field = new Node("Field", rect: UiRect.Box(400, 60)) { new RectMask(), new Node("Text", rect: UiRect.Fill()) { text, editor } };
        host.Texts.Canvas.Add(field);
        // By a hair too low: the text scrolls to its end.
        editor.ValueChanged += _ => field.Rect!.SetLength(1, Math.Max(text.GetHeightForWidth(400) - 0.1f, 60));
        EventSystem.Current!.Select(editor.Node);
        Type("The ferry comes at noon, and nobody is on the quay but the keeper and his dog.");
        Step(3);
        // Makes sure that the field has really grown from its 60, so the click below falls on one
        // that was made high and scrolled before it was emptied.
        Assert.True(field.Rect!.Height > 200);
        editor.Text = "";
        Step(3);
        host.Click(UiScreen.ToScreen(field.Position));
        Assert.True(editor.IsActive);
    }

    /// <summary>
    /// Position, top codepoint and saved state must read the same with the page shown, switched off
    /// and destroyed, so a program may save them late.
    /// </summary>
    [Theory, InlineData(100, true), InlineData(100, false), InlineData(3000, true), InlineData(3000, false)]
    public void A_place_can_be_saved_also_when_the_page_is_hidden_or_gone(int lines, bool isEdited)
    {
        var (text, editor, view) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable(), new GlyphoraDocumentView());
        text.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        // Both get the text, since without isEdited the editor is not put on the node and the text
        // component has to bring the content itself.
        text.Text = editor.Text = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"{i} of the <b>book</b>"));
        var page = new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), view, new Node("Text", rect: UiRect.Fill()) { text } };
        if (isEdited) text.Node.Add(editor);
        host.Texts.Canvas.Add(page);
        Step(3);
        view.Position = 900;
        Step(3);
        var seen = Save();
        Assert.Equal((900d, 900d), (seen.Position, seen.State));
        // A wide range, as the codepoint at offset 900 depends on the line height of the font. It
        // rules out the start of the text and places far down.
        Assert.InRange(seen.Codepoint, 400, 1200);

        page.ActiveSelf = false;
        Assert.Equal(seen, Save());
        page.DestroyNow();
        Assert.Equal(seen, Save());

        (double Position, int Codepoint, object? State) Save()
        {
            var state = new Dictionary<string, object?> { ["glyphora.scrollY"] = text.DocumentTop };
            if (isEdited) editor.SaveState(state);
            return (view.Position, view.TopCodepoint, state["glyphora.scrollY"]);
        }
    }

    /// <summary>An editor with the focus in a page that scrolls.</summary>
    (Glyphora Text, GlyphoraEditable Editor, GlyphoraDocumentView View) OpenPage(int lines)
    {
        var (text, editor, view) = (new Glyphora { Font = TextHost.Regular, FontSize = 20 }, new GlyphoraEditable(), new GlyphoraDocumentView());
        editor.Text = string.Join('\n', Enumerable.Range(1, lines).Select(static i => $"{i} of the book"));
        host.Texts.Canvas.Add(new Node("Page", rect: UiRect.Box(400, 300)) { new RectMask(), view, new Node("Text", rect: UiRect.Fill()) { text, editor } });
        EventSystem.Current!.Select(editor.Node);
        Step(3);
        return (text, editor, view);
    }

    /// <summary>
    /// Writes six lines before the end while the end is in view. The lines above must not move,
    /// whereas writing at the very end must take the view along.
    /// </summary>
    [Theory]
    [InlineData(100), InlineData(3000)]
    public void Who_writes_amid_the_last_lines_keeps_those_above_in_their_place(int lines)
    {
        var (text, editor, view) = OpenPage(lines);
        // The order counts: undo takes back the paste before it and redo brings it back.
        foreach (var write in (Action[])
            [() => host.Press(Key.Return), () => Paste(editor, "a\nb\nc"), () => editor.Execute(EditAction.Undo), () => editor.Execute(EditAction.Redo)])
        {
            view.ScrollToEnd();
            Step(3);
            var top = text.DocumentTop;
            editor.Selectable.SetCaret(editor.Text.IndexOf($"{lines - 5} of", StringComparison.Ordinal));
            write();
            Step(3);
            // When undo takes lines away, the old offset can be past the new end. The new end is
            // the right place then.
            Assert.Equal(Math.Min(top, text.MaxDocumentTop), text.DocumentTop, 1d);
        }
        view.ScrollToEnd();
        editor.Selectable.SetCaret(editor.CodepointCount);
        Type("\nthe end");
        Step(3);
        Assert.Equal(text.MaxDocumentTop, text.DocumentTop, 1d);
    }

    /// <summary>
    /// Types and deletes ten letters near the end of about 240000 characters and compares the
    /// offset after every key, so even a brief jump is noticed.
    /// </summary>
    [Theory, InlineData(3), InlineData(10)]
    public void Letters_amid_the_last_lines_of_a_long_text_leave_them_in_their_place(int shortLines)
    {
        var paragraph = string.Join(' ', Enumerable.Repeat("harbour", 30)) + ".\n";
        var editor = Open(string.Concat(Enumerable.Repeat(paragraph, 1000).Concat(Enumerable.Repeat("\nbread", shortLines))));
        var text = editor.TextComponent!;
        host.Press(Key.End, Primary);
        // With three short lines this leads over them and the empty line into the last line of the
        // long paragraph. With ten it ends at the sixth short line.
        for (var i = 0; i < 4; i++) host.Press(Key.UpArrow);
        var top = text.DocumentTop;
        for (var i = 0; i < 20; i++)
        {
            if (i < 10) Type("i");
            else host.Press(Key.Backspace);
            Assert.Equal(top, text.DocumentTop, 0.1d);
        }
    }

    /// <summary>
    /// Empties a scrolled text in three ways: by deleting the selection, through the editor, and on
    /// the text component after switching the editor off. Neither an offset nor a range may be
    /// left.
    /// </summary>
    [Theory]
    [InlineData(100), InlineData(3000)]
    public void An_emptied_text_has_nothing_to_scroll(int lines)
    {
        foreach (var empty in (Action<Glyphora, GlyphoraEditable>[])
        [
            (_, editor) => editor.Execute(EditAction.DeletePrev), (_, editor) => editor.Text = "", (text, editor) => (editor.Enabled, text.Text) = (false, ""),
        ])
        {
            var (text, editor, view) = OpenPage(lines);
            view.ScrollToEnd();
            Step(3);
            Assert.True(text.MaxDocumentTop > 0);
            editor.SelectAll();
            empty(text, editor);
            Step(3);
            Assert.Equal((0, 0), (text.MaxDocumentTop, text.DocumentTop));
            // The next way opens a page of its own on the same canvas, so this one has to go
            // first.
            view.Node.DestroyNow();
        }
    }

    /// <summary>
    /// Runs the given action when the component starts, which lets a test act from inside the start
    /// of a page.
    /// </summary>
    sealed class Starter(Action action) : Component
    {
        protected override void OnStart() => action();
    }
}
