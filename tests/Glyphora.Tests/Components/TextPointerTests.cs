/*
 * Checks how texts answer pointers and how points map to characters and back. The first tests send
 * mouse, pen and touch events through Send, which runs a frame so that the event system passes
 * them to the text; handlers write to the list told, which Told reads and empties. The later tests
 * ask the hit testing and bounds methods directly. Layout positions count down from the upper left
 * corner of the text while its rectangle counts upwards, so At and On convert them to points of
 * the window.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Components;

public sealed class TextPointerTests : IDisposable
{
    readonly TextHost host = new();
    readonly List<string> told = [];

    /// <summary>
    /// The raycaster finds what lies under a pointer, and the event system with its input module
    /// delivers the events. They are needed by the tests that send input, not by those that call
    /// the hit tests themselves.
    /// </summary>
    public TextPointerTests()
    {
        host.Canvas.Add(new CanvasRaycaster());
        host.Canvas.Add(new Node("Events") { new EventSystem(), new StandaloneInputModule() });
    }

    public void Dispose() => host.Dispose();

    Glyphora Add(string content)
    {
        var text = host.Add(content, 400, 200);
        // Without this frame there would be no glyphs yet for On to read.
        host.Step();
        return text;
    }

    /// <summary>A point of the window, counted from the upper left corner of a text.</summary>
    static Vector2 At(Glyphora text, float x, float y) => UiScreen.ToScreen(text.Node.TransformPoint(new Vector3(text.Rect.Rect.XMin + x, text.Rect.Rect.YMax - y, 0)));

    /// <summary>
    /// Takes the middle of the glyph's box. The number is an index into ResultGlyphs, which differs
    /// from the cluster where characters such as line breaks have no glyph.
    /// </summary>
    static Vector2 On(Glyphora text, int glyph) =>
        At(text, (text.ResultGlyphs[glyph].left + text.ResultGlyphs[glyph].right) / 2, (text.ResultGlyphs[glyph].top + text.ResultGlyphs[glyph].bottom) / 2);

    void Send(InputEvent input)
    {
        // One frame for each event, so that a press and its release are never handled in the same
        // one.
        InputState.Current.Send(input);
        host.Step();
    }

    void Click(Vector2 at, PointerButton button = PointerButton.Primary)
    {
        // Brings the pointer over the target before the press, so a click takes three frames.
        Send(InputEvent.MouseMove(at));
        Send(InputEvent.MouseDown(at, button));
        Send(InputEvent.MouseUp(at, button));
    }

    void Touch(InputEventKind kind, Vector2 at, int finger = 0) => Send(InputEvent.Touch(kind, finger, at));

    /// <summary>
    /// Empties the list as well, so each assertion sees just what happened since the last one.
    /// </summary>
    string Told()
    {
        var all = string.Join(' ', told);
        told.Clear();
        return all;
    }

    [Fact]
    public void A_click_tells_whether_a_pen_the_mouse_or_a_finger_made_it()
    {
        var text = Add("Play");
        text.TextClicked += clicked => told.Add($"{clicked.Kind}");
        var (at, pen) = (On(text, 1), new PointerContact(1, IsPen: true));

        Send(InputEvent.MouseDown(at, contact: pen));
        Send(InputEvent.MouseUp(at, contact: pen));
        Click(at);
        Touch(InputEventKind.TouchDown, at);
        Touch(InputEventKind.TouchUp, at);

        Assert.Equal("Pen Mouse Touch", Told());
    }

    [Fact]
    public void A_label_leaves_its_button_the_clicks_that_no_listener_takes()
    {
        var button = new Button();
        button.Clicked += () => told.Add("button");
        var text = Add("Play");
        // The text's node becomes a child of the button, so a click on the letters meets the text
        // first and the button behind it second.
        host.Canvas.Add(new Node("Button", rect: UiRect.Box(400, 200)) { new Image(), button, text.Node });
        host.Step();

        Click(On(text, 1));
        Assert.Equal("button", Told());

        var takes = false;
        text.TextClicked += clicked =>
        {
            // The cluster is an index into the text: the second glyph of "Play" gives "l", the
            // third gives "a".
            told.Add(clicked.Hit.hit ? text.Text[clicked.Hit.cluster..][..1] : "none");
            clicked.Consumed = takes;
        };
        Click(On(text, 1));
        // The text hears of the click first. It leaves Consumed false, so the button hears of it
        // too.
        Assert.Equal("l button", Told());
        takes = true;
        Click(On(text, 2));
        Assert.Equal("a", Told());
        // This point is inside the box but far from the letters. The click is still reported,
        // without a hit, and consuming it still keeps it from the button.
        Click(At(text, 380, 180));
        Assert.Equal("none", Told());

        // A release that is consumed makes no click at all, neither for the text nor for the
        // button.
        text.PointerReleased += released => released.Consumed = true;
        Click(On(text, 1));
        Assert.Equal("", Told());

        text.Hide();
        Click(On(text, 1));
        // A hidden text is not hit any more, so its consuming handlers are not asked and the
        // button gets the click.
        Assert.Equal("button", Told());
    }

    [Fact]
    public void A_touch_that_stays_becomes_a_long_press()
    {
        var text = Add("Hold me");
        var progress = new List<float>();
        text.PointerLongPressProgress += (_, share) => progress.Add(share);
        text.TextClicked += _ => told.Add("click");
        text.ContextRequested.Subscribe(asked => told.Add($"{asked.Trigger} {asked.Kind} {asked.Hit.cluster}"));

        Touch(InputEventKind.TouchDown, On(text, 3));
        // Forty frames are long enough for the press to count as long.
        host.Step(40);
        Touch(InputEventKind.TouchUp, On(text, 3));
        // Letting go after a long press adds no click, which would otherwise appear here as well.
        Assert.Equal("LongPress Touch 3", Told());
        Assert.True(progress.Count > 20);
        // The shares never go down, and the full 1 is reported exactly once, so a listener can
        // rely on it as the end.
        Assert.Equal(progress.Order(), progress);
        Assert.Single(progress, 1f);

        // One that moves is a drag, and one of the mouse a click however long it takes.
        progress.Clear();
        Touch(InputEventKind.TouchDown, On(text, 3));
        // Moving by 12 pixels ends the waiting. At most a first step or two of progress may have
        // been reported by then.
        Touch(InputEventKind.TouchMove, On(text, 3) + new Vector2(12, 0));
        host.Step(40);
        Touch(InputEventKind.TouchUp, On(text, 3) + new Vector2(12, 0));
        Assert.Equal("", Told());
        Assert.True(progress.Count < 3);

        progress.Clear();
        Send(InputEvent.MouseMove(On(text, 0)));
        Send(InputEvent.MouseDown(On(text, 0)));
        host.Step(40);
        Send(InputEvent.MouseUp(On(text, 0)));
        Click(On(text, 0), PointerButton.Secondary);
        Click(On(text, 0), PointerButton.Middle);
        // The held mouse button gives the plain click, the secondary one a context request, and
        // the middle one nothing.
        Assert.Equal("click SecondaryClick Mouse 0", Told());
        Assert.Empty(progress);
    }

    [Fact]
    public void A_pointer_that_moves_over_a_text_is_followed()
    {
        var text = Add("ab");
        text.PointerEntered += _ => told.Add("in");
        text.PointerExited += _ => told.Add("out");
        text.HoverChanged += hit => told.Add(hit.hit ? $"{hit.cluster}" : "-");
        Send(InputEvent.MouseMove(On(text, 0)));
        // One pixel further is still the same letter, so nothing may be reported for it.
        Send(InputEvent.MouseMove(On(text, 0) + Vector2.One));
        Send(InputEvent.MouseMove(On(text, 1)));
        Send(InputEvent.MouseMove(At(text, 300, 100)));
        Send(InputEvent.MouseMove(On(text, 1)));
        Send(InputEvent.MouseMove(At(text, 500, 100)));
        // Leaving the letters within the box gives "-" alone. Leaving the box gives "out" first
        // and then the end of the hover.
        Assert.Equal("in 0 1 - 1 out -", Told());
    }

    [Fact]
    public void Points_and_parts_of_a_text_are_found()
    {
        var text = Add("First line and a longer second one\nlast");
        ReadOnlySpan<TextLine> lines = text.Buffers!.lines.Span;
        // One line break but three lines, since the first paragraph is too long for 400 units and
        // wraps.
        Assert.Equal(3, lines.Length);
        var glyphs = text.ResultGlyphs;
        var (second, last) = (lines[1].range.start, lines[2].range.start);
        var middle = (glyphs[0].top + glyphs[0].bottom) / 2;

        var end = glyphs[second - 1].right;
        // The place where a line wraps is both the end of one line and the start of the next. The
        // index is the same for both, and isUpstream tells that the end of the upper line is
        // meant.
        Assert.Equal(second, text.HitTestCaret(At(text, 390, middle), null, out var isUpstream));
        Assert.True(isUpstream);
        // This line ends with a real line break at last - 1. The caret goes before it, which is a
        // place of its own and needs no upstream mark.
        Assert.Equal(last - 1, text.HitTestCaret(At(text, 390, middle + lines[1].top), null, out isUpstream));
        Assert.False(isUpstream);
        Assert.Equal(0, text.HitTestCaret(At(text, -50, middle), null));

        Assert.True(text.IsOverText(On(text, 3), null));
        Assert.False(text.IsOverText(At(text, 390, middle + lines[2].top), null));
        Assert.False(text.IsOverText(At(text, 10, 190), null));

        // Beside a glyph is near enough for a click.
        var beside = At(text, glyphs[^1].right + 4, middle + lines[2].top);
        // Four units beside the last letter miss when no distance is allowed, but hit with the
        // default one. Sixty units are too far even for that.
        Assert.False(text.HitTestRange(beside, null, maxDistance: 0).hit);
        Assert.Equal(last + 3, text.HitTestRange(beside, null).cluster);
        Assert.False(text.HitTestRange(At(text, glyphs[^1].right + 60, middle + lines[2].top), null).hit);

        var bounds = new List<Rect>();
        // The range runs from three characters before the wrap to two after it, so it has one
        // rectangle on each of the two lines.
        text.GetRangeBounds(second - 3, second + 2, bounds);
        Assert.Equal(2, bounds.Count);
        Assert.Equal(text.Rect.Rect.XMin, bounds[1].XMin, 0.01f);
        Assert.Equal(text.Rect.Rect.XMin + end, bounds[0].XMax, 12f);
    }

    [Theory, InlineData(VerticalAlignment.Top), InlineData(VerticalAlignment.Middle), InlineData(VerticalAlignment.Bottom)]
    public void An_empty_first_line_stands_right_above_the_next_one(VerticalAlignment alignment)
    {
        var text = Add("\nabc");
        text.VerticalAlignment = alignment;
        host.Step();
        var bounds = new List<Rect>();
        text.GetRangeBounds(0, 2, bounds);
        // Rectangles count upwards, so the lower edge of the empty line has to meet the upper edge
        // of the line below it.
        Assert.Equal(bounds[1].YMax, bounds[0].YMin, 2f);
    }

    [Theory]
    [InlineData("<s=50%>a\na\na</s>")]
    [InlineData("a\n<s=50%>a</s>\na")]
    [InlineData("a\n<s=200%>a</s>\na")]
    public void Lines_of_another_size_are_hit_where_their_letters_are_drawn(string markup)
    {
        var text = Add(markup);
        text.Styles.Add(Style.Tag(new SizeModifier(), "s"));
        host.Step();
        // Without markup each text is "a\na\na". The letters are clusters 0, 2 and 4, but the
        // glyphs are 0, 1 and 2, as the breaks have none.
        for (var i = 0; i < 5; i += 2)
        {
            // Most of the letter lies between its baseline and half of its size above that.
            var glyph = text.ResultGlyphs[i / 2];
            var height = 0.5f * (glyph.right - glyph.left);
            Assert.Equal(i, text.HitTestRange(At(text, (glyph.left + glyph.right) / 2, glyph.y - height), null).cluster);
        }
    }

    [Theory]
    [InlineData("a\na\na")]
    [InlineData("\na\na")]
    public void What_stands_high_in_its_line_is_hit_and_selected_with_it(string content)
    {
        const float Over = 30, Under = 20;
        var text = Add(content);
        // Asks for 30 units above and 20 below each line but the first, as a modifier with tall
        // content might.
        text.TextProcessor!.OnCalculateLineHeight.Subscribe((ref LineHeightContext line) =>
        {
            if (line.lineIndex > 0) text.TextProcessor.ReserveLineSpace(line.lineIndex, Over, Under);
        });
        // Subscribing alone starts no new layout; without this mark the handler would not be
        // called for lines that are already placed.
        text.SetDirty(GlyphoraDirty.Layout);
        host.Step();
        var strips = new PooledBuffer<RangeBoundsEntry>();
        RangeGeometry.CollectBounds(text, 0, content.Length, RangeHeight.LineAdvance, default, ref strips);
        Assert.Equal(3, strips.count);
        for (var i = 1; i < 3; i++)
        {
            var (line, strip) = (text.Buffers!.lines[i], strips[i].Rect);
            // Neighbouring strips have to touch, so that a selection over several lines shows
            // neither gaps nor overlaps.
            Assert.Equal(strips[i - 1].Rect.YMin, strip.YMax, 0.01f);
            // line.top counts downwards and the strip upwards. The reserved room begins at
            // line.top - Over, which is Over - line.top in the strip's terms.
            Assert.Equal(Over - line.top, strip.YMax, 0.01f);
            Assert.InRange(strip.YMin, float.MinValue, -line.baseline - Under);
            // Two units below the strip's upper edge is already inside the reserved room, and it
            // must belong to this line and not to the one above.
            Assert.Equal(line.range.start, text.HitTestCaret(At(text, text.ResultGlyphs[^1].left + 1, line.top - Over + 2), null));
        }
        // The buffer comes from a pool and has to be given back by whoever had it filled.
        strips.Return();
    }

    [Theory]
    [InlineData(TextDirection.LeftToRight, HorizontalAlignment.Start)]
    [InlineData(TextDirection.LeftToRight, HorizontalAlignment.Center)]
    [InlineData(TextDirection.LeftToRight, HorizontalAlignment.End)]
    [InlineData(TextDirection.RightToLeft, HorizontalAlignment.Start)]
    [InlineData(TextDirection.RightToLeft, HorizontalAlignment.End)]
    public void An_empty_line_is_marked_where_the_others_stand(TextDirection direction, HorizontalAlignment alignment)
    {
        var text = Add("a\n\na");
        text.Styles.Add(Style.WholeText(new DirectionModifier { Direction = direction }));
        text.Styles.Add(Style.WholeText(new IndentModifier { Indent = UnitValue.Absolute(60) }));
        text.HorizontalAlignment = alignment;
        host.Step();
        var bounds = new List<Rect>();
        text.GetRangeBounds(0, 4, bounds);
        // The second rectangle is that of the empty line. Centres are compared, with 10 units to
        // spare, because its mark need not be as wide as a letter.
        Assert.Equal(bounds[0].Center.X, bounds[1].Center.X, 10f);
    }

    [Theory]
    [InlineData("abc אבג")]
    [InlineData("abc אבג def")]
    [InlineData("אבג abc\nאבג")]
    [InlineData("אבג (12) abc")]
    public void The_caret_comes_to_the_edge_that_was_clicked_whichever_way_the_text_runs(string content)
    {
        var text = Add(content);
        var carets = new CaretGeometry(text);
        foreach (var glyph in text.ResultGlyphs.ToArray())
            foreach (var (edge, inside) in new[] { (glyph.left, 1), (glyph.right, -1) })
            {
                var place = text.HitTestCaret(At(text, edge + inside, (glyph.top + glyph.bottom) / 2), null, out var isUpstream);
                // Where the direction changes, one index has two places on the screen, so the
                // affinity from the hit test is needed to draw the caret at the right one.
                var caret = carets.CalculateCaretRect(place, isUpstream ? CaretAffinity.Upstream : CaretAffinity.Downstream);
                // Subtracting XMin turns the caret's position into one counted from the left of
                // the text, like the glyph edges. The comparer allows 0.1 for rounding.
                Assert.Equal((edge, true), (caret.X - text.Rect.Rect.XMin, caret.Height > 0), (a, b) => Math.Abs(a.Item1 - b.Item1) < 0.1f && a.Item2 == b.Item2);
            }
    }
}
