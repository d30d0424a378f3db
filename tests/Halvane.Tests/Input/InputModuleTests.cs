/*
 * Checks how the input module turns raw mouse, touch and key input into calls on handlers. The
 * class is itself the raycaster, so a pointer's X alone decides what is hit. Play sends scripted
 * input to the current input state, steps the host so that the module handles it, and returns what
 * the handlers wrote into one shared list. The routing on the cover decides which events it keeps
 * and which go on to the button behind it. Later tests cover selection, held keys, installing the
 * module, dragging a rectangle and highlighting.
 */
using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Input;

/// <summary>A cover lies over a button, both from x 0 to 100; the button stands in a list that reaches to 200.</summary>
public sealed class InputModuleTests : IDisposable, IRaycaster
{
    readonly GameHost host = new();
    readonly Scene scene;
    readonly EventSystem events = new();
    readonly HalvaneInputModule module = new() { SendsHoverToParents = false };
    /// <summary>
    /// Lets everything through the cover, so tests that aren't about profiles hear only from the
    /// button and the list.
    /// </summary>
    readonly PointerRouting routing = new() { Profile = new("transparent") };
    /// <summary>
    /// Shared by the listeners, so that their calls are kept in the order in which they came.
    /// </summary>
    readonly List<string> told = [];
    readonly Listener cover, button;
    readonly Node list;

    public InputModuleTests()
    {
        HalvaneSettings.SetInstance(new());
        host.Start(HalvaneStart.Hooks);
        scene = new("Input");
        scene.Add(new Node("events") { events, module });
        scene.Add(new Node("cover") { routing, (cover = new(told)) });
        // The list is the button's parent and the one with drag handlers, so a drag that begins on
        // the button ends up with the list.
        scene.Add(list = new Node("list") { new Dragged(told), new Node("button") { (button = new(told)) } });
        EventSystem.AddRaycaster(this);
        // Puts the pointer beyond everything, so that the first move or press of a test brings an
        // enter.
        Play("move 300");
    }

    /// <summary>
    /// The raycaster and the settings are registered statically and would otherwise carry over into
    /// later tests.
    /// </summary>
    public void Dispose()
    {
        EventSystem.RemoveRaycaster(this);
        host.Dispose();
        HalvaneSettings.SetInstance(null);
    }

    /// <summary>
    /// Reports hits with the greatest depth first. An X of 20 hits cover, button and list, 150 only
    /// the list, and 300 nothing.
    /// </summary>
    void IRaycaster.Raycast(PointerEventData pointer, List<RaycastResult> results)
    {
        if (pointer.Position.X < 100) results.Add(new() { Node = cover.Node, Raycaster = this, Depth = 3 });
        if (pointer.Position.X < 100) results.Add(new() { Node = button.Node, Raycaster = this, Depth = 2 });
        if (pointer.Position.X < 200) results.Add(new() { Node = list, Raycaster = this, Depth = 1 });
    }

    /// <summary>Frames are parted by commas.</summary>
    string Play(string frames)
    {
        // Each call returns only what its own frames caused.
        told.Clear();
        foreach (var frame in frames.Split(", "))
        {
            // A frame may hold several pairs of a word and a number. "down 20 up 20" sends both
            // before one step, while a comma between them would put a step there.
            foreach (var words in frame.Split(' ').Chunk(2))
            {
                var at = new Vector2(float.Parse(words[1]), 0);
                // A wait steps the host by that many seconds right away, and the step at the end
                // of the frame follows, so it takes two steps.
                if (words[0] == "wait") host.Step(at.X);
                else InputState.Current.Send(words[0] switch
                {
                    "move" => InputEvent.MouseMove(at),
                    "down" => InputEvent.MouseDown(at),
                    "up" => InputEvent.MouseUp(at),
                    "down2" => InputEvent.MouseDown(at, PointerButton.Secondary),
                    "wheel" => InputEvent.Wheel(at),
                    _ => InputEvent.Touch(Enum.Parse<InputEventKind>(words[0]), 0, at),
                });
            }
            host.Step();
        }
        return string.Join(", ", told);
    }

    /// <summary>
    /// Under "hover" the cover shares only the enter, under "interactive" only the wheel, and under
    /// "observe" everything. With "blocker" neither hears a thing.
    /// </summary>
    [Theory]
    [InlineData("default", "cover enter, cover down, cover up, cover click 1, cover wheel")]
    [InlineData("transparent", "button enter, button down, button up, button click 1, button wheel")]
    [InlineData("hover", "cover enter, button enter, button down, button up, button click 1, button wheel")]
    [InlineData("observe", "cover enter, button enter, cover down, button down, cover up, cover click 1, button up, button click 1, cover wheel, button wheel")]
    [InlineData("interactive", "cover enter, cover down, cover up, cover click 1, cover wheel, button wheel")]
    [InlineData("blocker", "")]
    public void A_profile_says_who_gets_each_channel(string profile, string expected)
    {
        // The pointer rests at 300, over nothing. After the input it counts as over a node with
        // each profile, even "blocker", where no handler was called.
        Assert.False(events.IsPointerOverNode());
        routing.Profile = new(profile);

        Assert.Equal(expected, Play("down 20, up 20, wheel 1"));
        Assert.True(events.IsPointerOverNode());
    }

    /// <summary>
    /// A move of 5 is still a click, while one to 150 becomes a drag, and the button then gets its
    /// up without a click. The click count starts over after a pause of 0.4 seconds. A finger that
    /// lifts leaves no pointer behind, so the exit is marked as canceled, and a touch that begins
    /// during a mouse press cancels that press.
    /// </summary>
    [Theory]
    [InlineData("down 20 up 20", "button enter, button down, button up, button click 1")]
    [InlineData("down 20, move 25, up 25", "button enter, button down, button up, button click 1")]
    [InlineData("down 20, up 20, down 20, up 20, wait 0.4, down 20, up 20",
        "button enter, button down, button up, button click 1, button down, button up, button click 2, button down, button up, button click 1")]
    [InlineData("down 20, move 150, up 150", "button enter, button down, button exit, list begin, button up, list drag, list drop, list end")]
    [InlineData("TouchDown 20, TouchUp 20, wait 0", "button enter, button down, button up, button click 1, button exit canceled")]
    [InlineData("TouchDown 20, TouchMove 60, TouchCancel 60, wait 0",
        "button enter, button down, list begin, button up, list drag, list end canceled, button exit canceled")]
    [InlineData("down 20, TouchDown 150", "button enter, button down, button up canceled, button exit canceled")]
    public void Presses_become_clicks_drags_and_drops(string frames, string expected) => Assert.Equal(expected, Play(frames));

    [Fact]
    public void Two_hits_that_lead_to_one_handler_tell_it_once()
    {
        (routing.Profile, cover.Enabled) = (new("observe"), false);
        // The cover's listener is off, but its node is still hit. From there the event climbs to
        // the button, which the ray also hits directly, so two routes lead to one handler.
        cover.Node.SetParent(button.Node);

        Assert.Equal("button enter, button down, button up, button click 1", Play("down 20, up 20"));
    }

    [Fact]
    public void A_pointer_that_rests_on_things_allocates_nothing()
    {
        routing.Profile = new("observe");
        // Enter and press are dealt with before the measurement, so the measured pass meets a
        // pointer that is held still.
        Play("down 20, wait 0");

        Assert.Equal(0, TakenMemory.By(events.Process));
    }

    [Fact]
    public void A_second_button_takes_its_own_route()
    {
        routing.Profile = new("context");
        // Gets the enter out of the way, so that the string below holds only the presses.
        Play("move 20");

        // The cover gets the secondary press and the button the primary one, though both happen at
        // the same point.
        Assert.Equal("cover down, button down", Play("down2 20, down 20"));
    }

    [Fact]
    public void Nothing_stays_pressed_when_a_handler_throws_or_disables_the_module_or_the_window_loses_the_focus()
    {
        // Expected in all three cases: the press is taken back with a canceled up and exit, and no
        // click follows.
        const string Canceled = "button enter, button down, button up canceled, button exit canceled";
        using var log = new LogCatcher();
        // Calls the event system from inside its own callback. The exception ends up in the log
        // and doesn't reach Play.
        button.Pressed = events.Process;
        Assert.Equal(Canceled, Play("down 20"));
        Assert.Equal("Pointer input processing cannot be reentered from an event callback.", Assert.Single(log.Entries).Exception!.Message);
        // Lifts the mouse button away from everything, so that the next case starts with an enter
        // again.
        Play("up 300");

        button.Pressed = () => module.Enabled = false;
        // The up is sent in the same frame as the down, and still mustn't become a click once the
        // handler has disabled the module.
        Assert.Equal(Canceled, Play("down 20 up 20"));
        module.Enabled = true;

        // Losing the focus cancels the press at once, so the up in the next frame adds nothing.
        button.Pressed = () => host.SetFocused(false);
        Assert.Equal(Canceled, Play("down 20, up 20"));
    }

    [Fact]
    public void A_player_root_keeps_events_from_what_lies_outside_it()
    {
        (routing.Profile, module.PlayerRoot) = (default, button.Node);

        // The cover lies in front but outside the root, so the button is told. Its parent, the
        // list, is outside too, so no drag begins, and the up comes without a click because the
        // pointer has left.
        Assert.Equal("button enter, button down, button exit, button up", Play("down 20, move 150, up 150"));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_press_on_nothing_deselects_if_it_is_to(bool deselects, bool staysSelected)
    {
        module.DeselectOnBackgroundClick = deselects;
        events.Select(button.Node);

        // Nothing is hit at 300, so the setting alone decides whether the button stays selected.
        Play("down 300");

        Assert.Equal(staysSelected, events.SelectedNode == button.Node);
    }

    /// <summary>
    /// A hundred days are 8,640,000 seconds, where single-precision numbers lie a whole second
    /// apart. Waits of 0.1 would be lost if the repeat were timed with them.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public void A_held_arrow_repeats_after_a_delay_and_a_turn_moves_at_once(int daysSinceTheStart)
    {
        host.Step(TimeSpan.FromDays(daysSinceTheStart).TotalSeconds);
        events.Select(button.Node);
        InputState.Current.Send(InputEvent.KeyDown(Key.RightArrow));

        // The first move comes at once, and 0.4 seconds are too short for a repeat. The next 0.1
        // brings the first one, and another 0.1 the second.
        Assert.Equal("button Right", Play("wait 0, wait 0.4"));
        Assert.Equal("button Right, button Right", Play("wait 0.1, wait 0.1"));
        InputState.Current.Send(InputEvent.KeyUp(Key.RightArrow));
        InputState.Current.Send(InputEvent.KeyDown(Key.LeftArrow));
        // The opposite arrow moves in its first frame and doesn't wait out the delay again.
        Assert.Equal("button Left", Play("wait 0"));
    }

    [Fact]
    public void The_setting_puts_the_module_in_place_of_the_standard_one_and_takes_it_out_again()
    {
        // The module under test goes first, so that the standard one is what the setting finds and
        // replaces.
        module.DestroyNow();
        var standard = new StandaloneInputModule { InputActionsPerSecond = 4 };
        events.Node.Add(standard);
        host.Step();
        events.Select(button.Node);

        HalvaneSettings.UseHalvaneInputModule = true;
        host.Step();
        var installed = Assert.IsType<HalvaneInputModule>(events.CurrentModule);
        // Four actions a second become an interval of 1/4 = 0.25 seconds, and the selection
        // survives the change of modules.
        Assert.Equal((0.25f, button.Node), (installed.RepeatInterval, events.SelectedNode));

        HalvaneSettings.UseHalvaneInputModule = false;
        host.Step();
        // The standard module is the same object as before, so it was kept while the other stood
        // in for it.
        Assert.Same(standard, events.CurrentModule);
        Assert.True(installed.IsDestroyed);
    }

    [Fact]
    public void A_scene_without_an_event_system_gets_one_with_the_module_of_the_settings()
    {
        events.Node.DestroyNow();
        HalvaneSettings.UseHalvaneInputModule = true;

        // Two bootstraps in one scene must still lead to a single event system.
        scene.Add(new Node { new EventSystemBootstrap(), new EventSystemBootstrap() });
        host.Step();

        Assert.IsType<HalvaneInputModule>(Assert.Single(EventSystem.All).CurrentModule);
    }

    [Fact]
    public void A_rectangle_is_dragged_by_the_point_where_it_was_taken()
    {
        var dragged = new Node("Dragged", rect: UiRect.Box(100, 100)) { new Image(), new DraggableRect(), new FocusGuard() };
        scene.Add(new Node("Canvas") { new Canvas(), new CanvasRaycaster(), dragged });
        host.Step();
        // A point 20 units from the rectangle's position on both axes, so a rectangle that jumped
        // to the pointer would show a wrong offset.
        var grip = UiScreen.ToScreen(dragged.Position) + new Vector2(20, 20) * UiScreen.Scale;

        foreach (var input in (InputEvent[])[InputEvent.MouseDown(grip), InputEvent.MouseMove(grip + new Vector2(15, 0)), InputEvent.MouseMove(grip + new Vector2(15, 30))])
        {
            InputState.Current.Send(input);
            // Each input gets a frame of its own, so the press, the start of the drag and the drag
            // itself are handled one after another.
            host.Step();
        }

        // The first move of 15 starts the drag and isn't made up for. Only the 30 pixels after it
        // count, turned into canvas units by the scale.
        Assert.Equal(new Vector2(0, 30) / UiScreen.Scale, dragged.Rect!.AnchoredPosition);
        Assert.True(FocusGuard.PointerIsOverGuarded());
    }

    [Fact]
    public void A_control_that_comes_up_under_a_pointer_at_rest_isnt_highlighted_until_that_moves()
    {
        var button = new Button();
        Play("move 20");

        // The pointer already rests at 20 when the control comes up there. The frame without
        // movement must leave it Normal, and only the move to 25 highlights it.
        cover.Node.Add(button);
        routing.Profile = default;
        Play("wait 0");
        Assert.Equal(ControlState.Normal, button.CurrentState);

        Play("move 25");
        Assert.Equal(ControlState.Highlighted, button.CurrentState);
    }

    class Teller(List<string> told) : Component
    {
        /// <summary>
        /// Writes the component's name and the event, and adds "canceled" only for this module's
        /// own pointer data with that mark set.
        /// </summary>
        protected void Tell(string what, EventData data) => told.Add($"{Name} {what}{(data is HalvanePointerEventData { Canceled: true } ? " canceled" : "")}");
    }

    sealed class Listener(List<string> told)
        : Teller(told), IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler, IScrollHandler, IMoveHandler
    {
        public Action? Pressed { get; set; }

        public void OnPointerEnter(PointerEventData data) => Tell("enter", data);
        public void OnPointerExit(PointerEventData data) => Tell("exit", data);
        public void OnPointerUp(PointerEventData data) => Tell("up", data);
        public void OnPointerClick(PointerEventData data) => Tell($"click {data.ClickCount}", data);
        public void OnScroll(PointerEventData data) => Tell("wheel", data);
        public void OnMove(AxisEventData data) => Tell($"{data.Direction}", data);

        public void OnPointerDown(PointerEventData data)
        {
            // Logged before the callback runs, so that whatever the callback sets off is listed
            // after the down.
            Tell("down", data);
            Pressed?.Invoke();
        }
    }

    /// <summary>
    /// Has no enter, press or click handlers, so the list shows up in the log only for drags and
    /// drops.
    /// </summary>
    sealed class Dragged(List<string> told) : Teller(told), IBeginDragHandler, IDragHandler, IEndDragHandler, IDropHandler
    {
        public void OnBeginDrag(PointerEventData data) => Tell("begin", data);
        public void OnDrag(PointerEventData data) => Tell("drag", data);
        public void OnEndDrag(PointerEventData data) => Tell("end", data);
        public void OnDrop(PointerEventData data) => Tell("drop", data);
    }
}
