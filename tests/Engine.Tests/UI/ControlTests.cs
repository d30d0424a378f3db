/*
 * Drives buttons, toggles, sliders, scroll bars and scrolling lists with simulated mouse, wheel
 * and key input, and checks their values and positions. Input goes through the test canvas, whose
 * shared event system carries selection, presses and drags from one event to the next, so the
 * order of events matters. Most list tests build a view of 200 by 200 with AddScroll, and some
 * nest another list in it with AddList. A vertical position of 1 means the top of the content, at
 * offset 0, and 0 means its end.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Engine.Tests.UI;

public sealed class ControlTests : IDisposable
{
    readonly TestCanvas m_canvas = new();

    public void Dispose() => m_canvas.Dispose();

    [Fact]
    public void A_button_clicks_through_its_label_and_not_while_it_is_off()
    {
        var (button, clicks) = (new Button(), 0);
        button.Clicked += () => clicks++;
        // The label's image lies over the button's own and takes the pointer, so the click has to
        // find its way up to the parent.
        m_canvas.Add(new Node { new Image(), button, new Node { new Image() } });

        m_canvas.Click(TestCanvas.On(button.Node));
        button.IsInteractable = false;
        m_canvas.Click(TestCanvas.On(button.Node));

        Assert.Equal(1, clicks);
        Assert.Equal(ControlState.Disabled, button.CurrentState);
    }

    [Fact]
    public void Arrow_keys_lead_to_the_nearest_control_and_enter_presses_it()
    {
        var (log, controls) = (new List<string>(), new Button[4]);
        for (var i = 0; i < 4; i++)
        {
            // Declared inside the loop so that the handlers capture a name of their own. They
            // would share the loop variable i and log its final value.
            var name = $"{i}";
            controls[i] = new Button();
            controls[i].Clicked += () => log.Add(name);
        }
        m_canvas.Add(Place(0, 0, 0), Place(1, 0, 200), Place(2, 150, 210), Place(3, 150, 0));
        // Arrow keys start from the selected control, so one has to be selected first.
        controls[0].Select();

        foreach (var key in (Key[])[Key.UpArrow, Key.RightArrow, Key.DownArrow, Key.LeftArrow])
        {
            m_canvas.Send(InputEvent.KeyDown(key));
            m_canvas.Send(InputEvent.KeyUp(key));
            m_canvas.Send(InputEvent.KeyDown(Key.Return));
            m_canvas.Send(InputEvent.KeyUp(Key.Return));
        }

        // From (0, 0) up to (0, 200), right to (150, 210), though that is not quite level, down to
        // (150, 0), and left to the start again.
        Assert.Equal(["1", "2", "3", "0"], log);

        Node Place(int i, float x, float y) => new($"{i}", rect: UiRect.Box(100, 50, x, y)) { new Image(), controls[i] };
    }

    [Fact]
    public void Arrow_keys_stay_in_their_row_where_a_grid_has_a_gap()
    {
        var row = (ReadOnlySpan<Button>)[Add(0, 0), Add(220, 0)];
        // These two are nearer to the first button, about 156 from centre to centre against 220
        // for its neighbour in the row, so distance alone would choose wrongly.
        Add(110, -110);
        Add(110, 110);
        Assert.Same(row[1], row[0].FindNeighbour(MoveDirection.Right));
        Assert.Same(row[0], row[1].FindNeighbour(MoveDirection.Left));

        Button Add(float x, float y)
        {
            var button = new Button();
            m_canvas.Add(new Node(rect: UiRect.Box(100, 100, x, y)) { new Image(), button });
            return button;
        }
    }

    [Fact]
    public void Tab_reaches_also_what_lies_exactly_over_another_control()
    {
        var controls = Enumerable.Range(0, 20).Select(static _ => new Button()).ToArray();
        // Controls 1 to 18 share one place, while the first stands above them at 100 and the last
        // below at 100 - 190 = -90. Position alone can't order the ones between.
        foreach (var (i, control) in controls.Index()) m_canvas.Add(new Node(rect: UiRect.Box(100, 50, 0, i is 0 or 19 ? 100 - i * 10 : 0)) { new Image(), control });
        foreach (var direction in (MoveDirection[])[MoveDirection.Next, MoveDirection.Previous])
        {
            var reached = new HashSet<Selectable>();
            // Add returns false at the first control seen before, which ends the walk. A walk that
            // jumped between a few of the stacked ones would end with a count below 20.
            for (var at = (Selectable)controls[0]; reached.Add(at); at = at.FindNeighbour(direction)!) { }
            Assert.Equal(controls.Length, reached.Count);
        }
    }

    [Fact]
    public void A_toggle_set_quietly_tells_nobody()
    {
        var (toggle, log) = (new Toggle(), new List<bool>());
        toggle.ValueChanged += log.Add;
        m_canvas.Add(new Node { new Image(), toggle });

        // The toggle starts off, and this turns it on unheard. The click then turns it off, which
        // is the one logged change, and setting it off again changes nothing.
        toggle.SetWithoutNotice(true);
        m_canvas.Click(TestCanvas.On(toggle.Node));
        toggle.IsOn = false;

        Assert.Equal([false], log);
    }

    [Fact]
    public void What_shows_a_control_s_state_may_change_while_it_is_shown()
    {
        // What is changed here affects how the disabled state is shown. It is applied to one
        // toggle before it enters the tree and to another afterwards, and both must end up in the
        // same colours.
        Action<Toggle, Image>[] changes =
        [
            (toggle, _) => toggle.Transition = ControlTransition.None, (toggle, image) => toggle.TargetGraphic = image,
            (toggle, _) => toggle.Colors = new() { Disabled = new(0, 1, 0) }, (toggle, image) => toggle.Mark = image,
        ];
        foreach (var change in changes)
        {
            // Both are disabled from the start, so that the changed Disabled colour is the one on
            // show.
            var (early, late) = (new Toggle { IsInteractable = false }, new Toggle { IsInteractable = false });
            var (first, second) = (new Image(), new Image());
            change(early, first);
            m_canvas.Add(new Node { new Image(), early, new Node { first } }, new Node { new Image(), late, new Node { second } });
            change(late, second);
            Assert.Equal(Colors(early, first), Colors(late, second));
        }

        static (Color, Color) Colors(Toggle toggle, Image other) => (toggle.Node.GetComponent<Image>()!.CanvasRenderer.Color, other.CanvasRenderer.Color);
    }

    /// <summary>
    /// The bar is 200 long and its middle stands for 0.5, so 50 further along gives 0.5 + 50 / 200
    /// = 0.75, or 0.25 where the value grows the other way. A pointer 500 away is past the end and
    /// stops at 1.
    /// </summary>
    [Theory]
    [InlineData(BarDirection.LeftToRight, 50, 0, 0.75)]
    [InlineData(BarDirection.RightToLeft, 50, 0, 0.25)]
    [InlineData(BarDirection.BottomToTop, 0, 50, 0.75)]
    [InlineData(BarDirection.LeftToRight, 500, 0, 1)]
    public void A_slider_follows_the_pointer(BarDirection direction, float x, float y, float expected)
    {
        // It may be put together before its parts are.
        var slider = new Slider { Direction = direction, Fill = UiRect.Fill() };
        // The node takes over the very rectangle that the slider was given before, so the slider
        // must find its fill although the node came later.
        var fill = new Node(rect: slider.Fill) { new Image() };
        m_canvas.Add(new Node(rect: UiRect.Box(200, 200)) { new Image(), slider, fill });
        Assert.False(fill.GetComponent<Image>()!.Enabled); // nothing is full yet
        var center = TestCanvas.On(slider.Node);

        m_canvas.Drag(center, center + new Vector2(x, y));

        Assert.Equal(expected, slider.Value, 3);
        // The fill's length along the bar is the value's share of 200, such as 150 for 0.75.
        Assert.Equal(expected * 200, direction == BarDirection.BottomToTop ? fill.Rect!.Height : fill.Rect!.Width, 1);
    }

    [Fact]
    public void Content_follows_the_finger_resists_beyond_its_end_and_comes_back()
    {
        var scroll = AddScroll(contentHeight: 1000);
        var start = TestCanvas.On(scroll.Node);
        scroll.VerticalPosition = 1;
        Assert.Equal(0, scroll.Content!.AnchoredPosition.Y, 2);

        // One frame goes to the step that begins the drag.
        m_canvas.Send(InputEvent.MouseMove(start));
        m_canvas.Send(InputEvent.MouseDown(start));
        m_canvas.Send(InputEvent.MouseMove(start + new Vector2(0, 20)));
        m_canvas.Send(InputEvent.MouseMove(start + new Vector2(0, 100)));
        // The first move of 20 only begins the drag, so the content follows the remaining 80. The
        // tolerance is wide, at 25.
        Assert.Equal(80, scroll.Content.AnchoredPosition.Y, 25f);

        // The content would be far above its start if it followed fully. It must give way, but by
        // less than the pointer asks.
        m_canvas.Send(InputEvent.MouseMove(start - new Vector2(0, 400)));
        Assert.InRange(scroll.Content.AnchoredPosition.Y, -200, -50);

        m_canvas.Send(InputEvent.MouseUp(start));
        // The release lets it spring back, and the frames give it time to come to rest with no
        // speed left.
        m_canvas.Step(120);
        Assert.Equal(0, scroll.Content.AnchoredPosition.Y, 2);
        Assert.Equal(Vector2.Zero, scroll.Velocity);
    }

    [Theory, InlineData(ScrollMovement.Elastic), InlineData(ScrollMovement.Clamped)]
    public void A_press_that_stops_a_gliding_list_presses_nothing_in_it(ScrollMovement movement)
    {
        // Long enough for the glide to be still under way when the next press comes.
        var scroll = AddScroll(contentHeight: 10_000);
        scroll.Movement = movement;
        var (start, presses) = (TestCanvas.On(scroll.Node), 0);
        var button = new Button();
        button.Clicked += () => presses++;
        // The button covers the whole content, so a click at the start point lands on it wherever
        // the list has moved to.
        scroll.Content!.Node.Add(new Node(rect: UiRect.Fill()) { new Image(), button });
        m_canvas.Step();
        // The steps grow from 20 to 30 to 40, so the pointer is still moving at the release and
        // the list goes on by itself.
        m_canvas.Drag(start, start + new Vector2(0, 20), start + new Vector2(0, 50), start + new Vector2(0, 90));
        m_canvas.Click(start);
        Assert.Equal(0, presses);
        // The click before has stopped the list, so this one finds it standing and counts.
        m_canvas.Click(start);
        Assert.Equal(1, presses);

        // At its end it stands, however hard it was thrown there.
        scroll.VerticalPosition = 0.001f;
        // A position of 0.001 leaves about 9.8 of the 9800 units to scroll, so this drag of 90
        // runs into the end. After the frames below, the list must count as standing, and the
        // click must press at once.
        m_canvas.Drag(start, start + new Vector2(0, 20), start + new Vector2(0, 50), start + new Vector2(0, 90));
        m_canvas.Step(60);
        m_canvas.Click(start);
        Assert.Equal(2, presses);
    }

    [Fact]
    public void The_wheel_also_moves_what_is_being_dragged()
    {
        var scroll = AddScroll(contentHeight: 1000);
        var start = TestCanvas.On(scroll.Node);
        m_canvas.Send(InputEvent.MouseMove(start));
        m_canvas.Send(InputEvent.MouseDown(start));
        m_canvas.Send(InputEvent.MouseMove(start + new Vector2(0, 20)));
        m_canvas.Send(InputEvent.Wheel(new(0, -1)));
        // Read after the wheel has moved the content. The next move of 5 must add to this place
        // and not return to where the drag would be without the wheel.
        var place = scroll.Content!.AnchoredPosition.Y;
        m_canvas.Send(InputEvent.MouseMove(start + new Vector2(0, 25)));
        Assert.Equal(place + 5, scroll.Content.AnchoredPosition.Y, 1f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_press_beside_the_handle_of_a_bar_brings_it_there_and_one_on_it_moves_nothing(bool isWayDrawn)
    {
        var handle = new Node(rect: UiRect.Fill()) { new Image() };
        var bar = new Scrollbar { Direction = BarDirection.BottomToTop, Handle = handle.Rect, Size = 0.4f };
        var way = new Node(rect: UiRect.Box(20, 200)) { bar, handle };
        if (isWayDrawn) way.Add(new Image());
        m_canvas.Add(way);
        m_canvas.Step();
        // The press is 50 units above the middle, 150 from the bottom. The handle is 0.4 * 200 =
        // 80 long and centres there, so it starts at 110 of its 120 units of travel, which is
        // 0.92. The difference of two converted points turns the distance into pixels without the
        // screen's own offset.
        m_canvas.Click(TestCanvas.On(bar.Node) + new Vector2(0, UiScreen.ToScreen(new(0, 50, 0)).Y - UiScreen.ToScreen(default).Y));
        Assert.Equal(0.92f, bar.Value, 0.02f);
        // Were the handle to centre on this press too, the value would move by about 5 / 120 =
        // 0.04, more than the tolerance.
        m_canvas.Click(TestCanvas.On(handle) + new Vector2(0, 5));
        Assert.Equal(0.92f, bar.Value, 0.02f);
    }

    [Theory, InlineData(BarDirection.BottomToTop), InlineData(BarDirection.TopToBottom)]
    public void The_handle_of_a_bar_goes_down_with_a_very_long_content_whichever_way_its_value_grows(BarDirection direction)
    {
        var scroll = AddScroll(contentHeight: 100_000);
        var handle = new Node(rect: UiRect.Fill()) { new Image() };
        // It may be put together before it is in the tree.
        var bar = scroll.VerticalBar = new Scrollbar { Direction = direction, Handle = UiRect.Fill() };
        // This replaces the placeholder rectangle set above, and the bar must move the later one.
        bar.Handle = handle.Rect;
        m_canvas.Add(new Node(rect: UiRect.Box(20, 400, 300)) { new Image(), bar, handle });
        scroll.VerticalPosition = 1;
        m_canvas.Step();
        // By its share of 200 / 100,000 the handle would be 0.8 long in a bar of 400, but it is
        // kept at 48. Its upper edge meets the top of the bar at 200 in both directions.
        Assert.Equal((48, 200), (handle.Rect!.Height, handle.LocalPosition.Y + handle.Rect.Rect.YMax));

        // As far down as it goes.
        m_canvas.Drag(TestCanvas.On(handle), TestCanvas.On(handle) - new Vector2(0, 1000));
        // The pull of 1000 goes far past the bar, yet the handle stops with its lower edge at the
        // bottom, and the content is at its end.
        Assert.Equal((0, -200), (scroll.VerticalPosition, handle.LocalPosition.Y + handle.Rect.Rect.YMin));
    }

    [Fact]
    public void The_wheel_stops_at_the_end_and_bars_and_listeners_follow_whoever_moves_the_content()
    {
        var scroll = AddScroll(contentHeight: 500);
        var handle = new Node(rect: UiRect.Fill());
        scroll.VerticalBar = new Scrollbar { Direction = BarDirection.BottomToTop, Handle = handle.Rect };
        m_canvas.Add(new Node(rect: UiRect.Box(20, 200, 300)) { scroll.VerticalBar, handle });
        var seen = new List<float>();
        scroll.ValueChanged += position => seen.Add(position.Y);
        m_canvas.Send(InputEvent.MouseMove(TestCanvas.On(scroll.Node)));

        // The content can move by 500 - 200 = 300, less than five turns of the wheel ask for.
        for (var i = 0; i < 5; i++) m_canvas.Send(InputEvent.Wheel(new(0, -1)));
        Assert.Equal(0, scroll.VerticalPosition, 3);
        Assert.Equal(0, scroll.VerticalBar.Value, 3);
        // The bar's size is the visible share, 200 / 500 = 0.4.
        Assert.Equal(0.4f, scroll.VerticalBar.Size, 3);

        // This goes past the scroll rectangle altogether, so only the next frame can notice it and
        // tell the bar and the listeners.
        scroll.Content!.AnchoredPosition = Vector2.Zero;
        m_canvas.Step();
        Assert.Equal(1, seen[^1], 3);
        Assert.Equal(1, scroll.VerticalBar.Value, 3);

        scroll.VerticalBar.Value = 0.5f;
        // Half of the 300 units of travel, and already there without a frame.
        Assert.Equal(150, scroll.Content.AnchoredPosition.Y, 1);

        // Content of 100 fits into the view of 200, so the bar hides itself and the content
        // returns to its start.
        scroll.Content.SizeDelta = new(0, 100);
        m_canvas.Step(120);
        Assert.False(scroll.VerticalBar.Node.ActiveSelf);
        Assert.Equal(0, scroll.Content.AnchoredPosition.Y, 1);
    }

    [Fact]
    public void Listeners_hear_of_content_that_grows_out_of_view()
    {
        var (scroll, calls) = (AddScroll(contentHeight: 300), 0);
        // The first frame runs before anyone listens, so that only the growth is counted.
        m_canvas.Step();
        scroll.ValueChanged += _ => calls++;
        scroll.Content!.SizeDelta = new(0, 500);
        m_canvas.Step(2);
        // The position stays 1, as the content grows at its lower end. Listeners are still told,
        // and once rather than in both frames.
        Assert.Equal((1f, 1), (scroll.VerticalPosition, calls));
    }

    [Fact]
    public void What_does_not_scroll_stays_where_it_is()
    {
        var content = new Node("Content", rect: UiRect.Box(100, 150, anchor: Anchor.Top));
        var scroll = new ScrollRect { Content = content.Rect };
        m_canvas.Add(new Node("Scroll", rect: UiRect.Box(200, 200)) { scroll, content });
        // Both sides of the content are smaller than the view, so there is nowhere to go and the
        // request has no effect.
        scroll.NormalizedPosition = Vector2.Zero;
        Assert.Equal(Vector2.Zero, content.Rect!.AnchoredPosition);
    }

    [Fact]
    public void A_list_in_a_list_leaves_it_what_it_can_t_follow_itself()
    {
        var outer = AddScroll(contentHeight: 1000);
        var row = new Node("Row", rect: UiRect.Box(400, 100, anchor: new(0, 1))) { new Image() };
        var inner = new ScrollRect { Content = row.Rect, IsHorizontal = true, IsVertical = false };
        outer.Content!.Node.Add(new Node("Inner", rect: UiRect.Row(100, -50)) { new Image(), inner, row });
        m_canvas.Step(2);
        var start = TestCanvas.On(inner.Node);

        // The drag runs along the inner list, which takes it. The outer one must not move at all.
        m_canvas.Drag(start, start - new Vector2(20, 0), start - new Vector2(70, 0));
        Assert.Equal((true, 0f), (row.Rect!.AnchoredPosition.X < -40, outer.Content.AnchoredPosition.Y));

        var across = row.Rect.AnchoredPosition.X;
        // Ends the glide of the drag before, which would otherwise go on moving the row during the
        // next one.
        inner.StopMovement();
        m_canvas.Drag(start, start + new Vector2(0, 20), start + new Vector2(0, 70));
        Assert.Equal((across, true), (row.Rect.AnchoredPosition.X, outer.Content.AnchoredPosition.Y > 40));

        outer.VerticalPosition = 1;
        // As fingers do on a touchpad, which never go quite straight.
        m_canvas.Send(InputEvent.Wheel(new(0.1f, -1)));
        // One turn of the wheel moves the outer list by 120. The row must not have moved by the
        // slightest, so its part is compared exactly and the other within 1.
        Assert.Equal((across, 120f), (row.Rect.AnchoredPosition.X, outer.Content.AnchoredPosition.Y), (a, b) => a.Item1 == b.Item1 && Math.Abs(a.Item2 - b.Item2) < 1);
    }

    [Fact]
    public void A_list_whose_content_fits_leaves_its_drags_to_the_one_around_it()
    {
        var outer = AddScroll(contentHeight: 1000);
        var inner = AddList(outer, contentHeight: 50);
        var start = TestCanvas.On(inner.Node);
        // The inner content is 50 high in a view of 100, so it has nothing to scroll and the outer
        // list follows instead.
        m_canvas.Drag(start, start + new Vector2(0, 20), start + new Vector2(0, 70));
        Assert.Equal((0f, true), (inner.Content!.AnchoredPosition.Y, outer.Content!.AnchoredPosition.Y > 40));

        // The list of a dropdown leaves nothing to the page below it.
        inner.Node.Add(new Canvas { OverridesSorting = true, SortingOrder = 1 });
        inner.Node.Add(new CanvasRaycaster());
        outer.VerticalPosition = 1;
        m_canvas.Step(60);
        m_canvas.Send(InputEvent.MouseMove(start));
        m_canvas.Send(InputEvent.Wheel(new(0, -1)));
        m_canvas.Drag(start, start + new Vector2(0, 20), start + new Vector2(0, 70));
        // With a canvas of its own sorting on it, the inner list keeps both the wheel and the drag
        // to itself, although it can't use them.
        Assert.Equal(0, outer.Content.AnchoredPosition.Y, 0.01f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_drag_goes_on_when_a_list_that_passed_it_on_leaves_the_view(int leaving)
    {
        var outer = AddScroll(contentHeight: 1000);
        var middle = AddList(outer, contentHeight: 50);
        // Neither of the two inner lists follows a vertical drag, so it is handed on through both
        // to the outer one. The test then hides either the innermost or the middle one in
        // mid-drag.
        middle.IsVertical = false;
        ScrollRect[] lists = [AddList(middle, contentHeight: 50), middle];
        lists[0].IsVertical = false;
        var start = TestCanvas.On(lists[0].Node);
        m_canvas.Send(InputEvent.MouseMove(start));
        m_canvas.Send(InputEvent.MouseDown(start));
        m_canvas.Send(InputEvent.MouseMove(start + new Vector2(0, 20)));
        lists[leaving].Node.ActiveSelf = false;
        for (var i = 0; i < 2; i++)
        {
            var before = outer.Content!.AnchoredPosition.Y;
            m_canvas.Send(InputEvent.MouseMove(start + new Vector2(0, 60 + 40 * i)));
            // The pointer goes from 20 to 60 and then to 100, so both moves are 40 and must arrive
            // in full, the first one after the list has gone included.
            Assert.Equal(40, outer.Content.AnchoredPosition.Y - before, 0.1);
        }
        m_canvas.Send(InputEvent.MouseUp(start));
        outer.VerticalPosition = 1;
        m_canvas.Drag(start, start + new Vector2(0, 20), start + new Vector2(0, 70));
        // A new drag has to work as well. The upper bound also rules out that the pull of 70 is
        // applied twice.
        Assert.InRange(outer.Content!.AnchoredPosition.Y, 40, 100);
    }

    /// <summary>
    /// Puts a list 100 high into the content of another one. The frames let both settle before a
    /// test takes positions from them.
    /// </summary>
    ScrollRect AddList(ScrollRect outer, float contentHeight)
    {
        var content = new Node("Content", rect: UiRect.Row(contentHeight));
        var inner = new ScrollRect { Content = content.Rect };
        outer.Content!.Node.Add(new Node("Inner", rect: UiRect.Row(100, -50)) { new Image(), inner, content });
        m_canvas.Step(2);
        return inner;
    }

    [Fact]
    public void Tab_reads_a_list_to_its_end_and_stops_neither_at_its_bar_nor_too_early_at_what_lies_on_its_edge()
    {
        var (scroll, inner) = (AddScroll(contentHeight: 1000), new Node("Inner", rect: UiRect.Row(300)));
        // The gap between the buttons at 300 and 500 is for the inner list, placed at 400.
        for (var i = 0; i < 9; i++) AddButton(scroll.Content!.Node, $"{i}", i < 4 ? 100 * i : 100 * i + 100);
        scroll.Content!.Node.Add(new Node(rect: UiRect.Box(200, 100, 0, -400, Anchor.TopLeft)) { new ScrollRect { Content = inner.Rect }, inner });
        // Only the first of these is in the inner view. The others would lie at 500 and 600, level
        // with buttons 4 and 5, yet must be read before them.
        for (var i = 0; i < 3; i++) AddButton(inner, $"3{(char)('a' + i)}", 100 * i);
        scroll.VerticalBar = new Scrollbar { Handle = UiRect.Fill() };
        scroll.Node.Add(new Node("Bar", rect: UiRect.Box(20, 200, 90)) { scroll.VerticalBar });
        // This belongs to the view and not to its content. At 160 it lies between buttons 1 and 2,
        // but it must wait until the list has been read.
        AddButton(scroll.Node, "To the top", 160);
        m_canvas.Step();

        var names = new List<string>();
        // There are 9 + 3 + 1 = 13 buttons, so the fourteenth step shows that the order starts
        // again at the first.
        for (var i = 0; i < 14; i++)
        {
            m_canvas.Send(InputEvent.KeyDown(Key.Tab));
            m_canvas.Send(InputEvent.KeyUp(Key.Tab));
            names.Add(EventSystem.Current!.SelectedNode!.Name);
        }
        Assert.Equal("0 1 2 3 3a 3b 3c 4 5 6 7 8 To the top 0", string.Join(' ', names));

        static void AddButton(Node parent, string name, float y) =>
            parent.Add(new Node(name, rect: UiRect.Box(100, 40, 0, -y, Anchor.TopLeft)) { new Image(), new Button() });
    }

    /// <summary>
    /// The image gives the pointer something to hit across the view. The content can scroll by its
    /// height less 200, such as 800 for 1000.
    /// </summary>
    ScrollRect AddScroll(float contentHeight)
    {
        var content = new Node("Content", rect: UiRect.Row(contentHeight));
        var scroll = new ScrollRect { Content = content.Rect };
        m_canvas.Add(new Node("Scroll", rect: UiRect.Box(200, 200)) { new Image(), new RectMask(), scroll, content });
        return scroll;
    }
}
