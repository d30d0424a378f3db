/*
 * Sends input events to InputState.Current, lets a GameHost step through frames, and compares what
 * the handlers wrote into one shared log. The nodes are a label in a button in a list, and the
 * Areas raycaster finds them by x alone, so no drawing or layout is needed. Events take effect
 * only when the host steps, so which events share a frame is part of each test. The raycaster is
 * registered statically and has to be removed again in Dispose.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Tests.Input;

public sealed class PointerEventTests : IDisposable
{
    readonly GameHost m_host = new();
    readonly EventSystem m_events = new();
    readonly Areas m_areas = new();
    /// <summary>
    /// One log for all handlers, so that the order of calls between different nodes can be checked
    /// too.
    /// </summary>
    readonly List<string> m_log = [];
    readonly Node m_button, m_list, m_label;

    public PointerEventTests()
    {
        // A list that can be dragged, from x 0 to 200, with a button from 0 to 100 and a label on the button from 0 to 50.
        m_label = new Node("label");
        m_button = new Node("button") { new Clickable(m_log), m_label };
        m_list = new Node("list") { new Draggable(m_log), m_button };
        new Scene("Test").Add(new Node("events") { m_events, new StandaloneInputModule() });
        new Scene("More").Add(m_list);
        // The areas overlap from 0 on: x = 20 meets all three, 90 the button and the list, 150
        // only the list, and 300 nothing.
        m_areas.Add(m_label, 50, depth: 3);
        m_areas.Add(m_button, 100, depth: 2);
        m_areas.Add(m_list, 200, depth: 1);
        EventSystem.AddRaycaster(m_areas);
        // One frame passes before any test sends input, so the scenes have been through a step by
        // then.
        m_host.Step();
    }

    public void Dispose()
    {
        EventSystem.RemoveRaycaster(m_areas);
        m_host.Dispose();
    }

    /// <summary>
    /// Enter goes from the button up to the list, and leaving the button for the list exits the
    /// button alone. Moving by 9 in all, from 90 to 99, still clicks; moving by 20 starts a drag,
    /// which takes the press from the button, so it gets its up but no click.
    /// </summary>
    [Theory]
    [InlineData("a click through a label that handles nothing", "down 20, up 20", "button enter, list enter, button down, button up, button click 1")]
    [InlineData("a slow frame holds press and release", "down 20 up 20", "button enter, list enter, button down, button up, button click 1")]
    [InlineData("released elsewhere", "down 90, move 95, up 99", "button enter, list enter, button down, button up, button click 1")]
    [InlineData("dragged by its button, the list lets go of it", "down 20, move 40, up 40",
        "button enter, list enter, button down, list begin, button up, list drag, list drop, list end")]
    [InlineData("a second press soon after", "down 20, up 20, down 20, up 20",
        "button enter, list enter, button down, button up, button click 1, button down, button up, button click 2")]
    [InlineData("out of everything", "move 150, move 300", "list enter, list exit")]
    [InlineData("from the button to the list", "move 20, move 150", "button enter, list enter, button exit")]
    public void The_mouse_reaches_the_handlers(string what, string moves, string expected)
    {
        // Commas separate frames, and within a frame each word is followed by its x: "down 20 up
        // 20" is two events in one step, "down 20, up 20" is one event in each of two.
        foreach (var frame in moves.Split(", "))
        {
            var words = frame.Split(' ');
            for (var i = 0; i < words.Length; i += 2)
            {
                var position = new Vector2(int.Parse(words[i + 1]), 0);
                Send(words[i] switch
                {
                    "down" => InputEvent.MouseDown(position),
                    "up" => InputEvent.MouseUp(position),
                    _ => InputEvent.MouseMove(position),
                });
            }
            m_host.Step();
        }
        // Compares by hand, as this way the message can name the case along with the log.
        Assert.True(expected == string.Join(", ", m_log), $"{what}: {string.Join(", ", m_log)}");
    }

    [Fact]
    public void A_tap_presses_clicks_and_leaves_even_within_one_frame()
    {
        Send(InputEvent.Touch(InputEventKind.TouchDown, 0, new(20, 0)), InputEvent.Touch(InputEventKind.TouchUp, 0, new(20, 0)));

        m_host.Step();
        // The finger still counts as over a node after the first frame, though its release was
        // sent in it; the log is compared only after the second.
        Assert.True(m_events.IsPointerOverNode(0));
        m_host.Step();

        Assert.Equal("button enter, list enter, button down, button up, button click 1, button exit, list exit", string.Join(", ", m_log));
    }

    /// <summary>
    /// With a pause of 0.02 the second finger leaves no trace. With 0.1 it ends the first tap with
    /// a click and then enters the list itself. With 0.6 the first finger has rested too long, so
    /// it is let go without a click.
    /// </summary>
    [Theory]
    [InlineData(0.02, "button enter, list enter, button down, button up, button click 1, button exit, list exit")]
    [InlineData(0.1, "button enter, list enter, button down, button up, button click 1, button exit, list exit, list enter, list exit")]
    [InlineData(0.6, "button enter, list enter, button down, button up, button exit, list exit, list enter, list exit")]
    public void The_next_thumb_ends_the_tap_of_the_last_unless_they_come_together_and_a_finger_that_rests_presses_nothing(double pause, string expected)
    {
        InputState.Current.IsMultiTouchEnabled = false;
        Send(InputEvent.Touch(InputEventKind.TouchDown, 0, new(20, 0)));
        m_host.Step();
        // The time is set on the event itself, so the pause doesn't depend on how long the steps
        // take.
        Send(InputEvent.Touch(InputEventKind.TouchDown, 1, new(150, 0)) with { Time = pause });
        m_host.Step();
        m_host.Step();
        // The expected logs hold one button up at most, so lifting the first finger must not end
        // its press a second time.
        Send(InputEvent.Touch(InputEventKind.TouchUp, 0, new(20, 0)), InputEvent.Touch(InputEventKind.TouchUp, 1, new(150, 0)));
        m_host.Step();
        m_host.Step();

        Assert.Equal(expected, string.Join(", ", m_log));
    }

    [Fact]
    public void The_mouse_holds_nothing_any_more_when_a_finger_has_come()
    {
        Send(InputEvent.MouseDown(new(20, 0)));
        m_host.Step();
        // At 300 the finger meets nothing, so whatever reaches the log from here on comes from the
        // mouse.
        Send(InputEvent.Touch(InputEventKind.TouchDown, 0, new(300, 0)));
        m_host.Step();
        Send(InputEvent.MouseUp(new(20, 0)), InputEvent.Touch(InputEventKind.TouchUp, 0, new(300, 0)));
        m_host.Step(2);
        // This is 40 away from the press, enough to drag the list if the mouse still held it.
        Send(InputEvent.MouseMove(new(60, 0)));
        m_host.Step();

        Assert.Equal("button enter, list enter, button down, button up", string.Join(", ", m_log));
    }

    [Fact]
    public void Losing_the_focus_ends_a_press_without_a_click()
    {
        Send(InputEvent.MouseDown(new(20, 0)));
        m_host.Step();
        // Drops the enter and down events, so that only what the lost focus causes is compared.
        m_log.Clear();

        m_host.SetFocused(false);
        m_host.Step();

        Assert.Equal("button up, button exit, list exit", string.Join(", ", m_log));
    }

    [Fact]
    public void A_held_direction_moves_at_once_then_after_a_pause_again_and_again()
    {
        var selected = new Node("selected") { new Selectable(m_log) };
        new Scene("Selected").Add(selected);
        m_events.Select(selected);
        Send(InputEvent.KeyDown(Key.RightArrow));

        // The key is held for eight eighths of a second, which gives five moves and not eight. An
        // eighth is exact in binary, so the times add up without rounding.
        for (var i = 0; i < 8; i++) m_host.Step(0.125);
        // Return and Space go down in the same frame, yet only one submit is expected.
        Send(InputEvent.KeyUp(Key.RightArrow), InputEvent.KeyDown(Key.Return), InputEvent.KeyDown(Key.Space, text: " "));
        m_host.Step(0.1);

        Assert.Equal("select, Right, Right, Right, Right, Right, submit", string.Join(", ", m_log));
    }

    /// <summary>
    /// Only queues the events; the test must step the host for them to be handled.
    /// </summary>
    static void Send(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var e in events) InputState.Current.Send(e);
    }

    /// <summary>Finds nodes by how far they reach from 0 on.</summary>
    sealed class Areas : IRaycaster
    {
        readonly List<(Node Node, float Width, int Depth)> m_areas = [];

        public void Add(Node node, float width, int depth) => m_areas.Add((node, width, depth));

        public void Raycast(PointerEventData pointer, List<RaycastResult> results)
        {
            // Inserting at the front returns the list first and the label last, the reverse of
            // their depths. The expected logs hold only if the depth decides which node is on top,
            // not the order of the results.
            foreach (var (node, width, depth) in m_areas)
                if (pointer.Position.X > 0 && pointer.Position.X < width) results.Insert(0, new RaycastResult { Node = node, Raycaster = this, Depth = depth });
        }
    }

    /// <summary>
    /// Has no drag handlers, so a drag that starts on the button goes to the list above it.
    /// </summary>
    sealed class Clickable(List<string> log) : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
    {
        public void OnPointerEnter(PointerEventData data) => log.Add("button enter");
        public void OnPointerExit(PointerEventData data) => log.Add("button exit");
        public void OnPointerDown(PointerEventData data) => log.Add("button down");
        public void OnPointerUp(PointerEventData data) => log.Add("button up");
        public void OnPointerClick(PointerEventData data) => log.Add($"button click {data.ClickCount}");
    }

    /// <summary>
    /// Has no handlers for down, up or click, so presses show in the log only for the button. It
    /// takes drops as well, so a drag that ends over the list drops it on itself, before the end is
    /// told.
    /// </summary>
    sealed class Draggable(List<string> log) : Component, IPointerEnterHandler, IPointerExitHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IDropHandler
    {
        public void OnPointerEnter(PointerEventData data) => log.Add("list enter");
        public void OnPointerExit(PointerEventData data) => log.Add("list exit");
        public void OnBeginDrag(PointerEventData data) => log.Add("list begin");
        public void OnDrag(PointerEventData data) => log.Add("list drag");
        public void OnEndDrag(PointerEventData data) => log.Add("list end");
        public void OnDrop(PointerEventData data) => log.Add("list drop");
    }

    sealed class Selectable(List<string> log) : Component, ISelectHandler, IMoveHandler, ISubmitHandler
    {
        public void OnSelect(EventData data) => log.Add("select");
        public void OnMove(AxisEventData data) => log.Add(data.Direction.ToString());
        public void OnSubmit(EventData data) => log.Add("submit");
    }

    [Fact]
    public void A_press_is_met_where_it_was_though_the_mouse_moved_on_within_the_frame()
    {
        // The frame stops at the press, so that it is met at 20; the move to 150 waits for the
        // next frame.
        Send(InputEvent.MouseMove(new(20, 0)), InputEvent.MouseDown(new(20, 0)), InputEvent.MouseMove(new(150, 0)));
        m_host.Step();
        Assert.Equal(20, InputState.Current.MousePosition.X);
        m_host.Step();
        Assert.Equal(150, InputState.Current.MousePosition.X);
    }
}
