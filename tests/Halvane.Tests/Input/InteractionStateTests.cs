/*
 * Checks how interaction states such as Hovered or Focused are worked out from pointer signals,
 * event selection, a parent control and code. The test class is itself the host that the sources
 * are bound to. Held() runs the added sources over one set and stores the result in States, and
 * InvalidateStates does the same when a source reports a change. Assertions on Held() therefore
 * force a new computation, while assertions on States also check that the preceding change
 * notified the host.
 */
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane.Tests.Input;

public sealed class InteractionStateTests : IDisposable, IInteractionStateHost
{
    readonly GameHost host = new();
    readonly EventSystem events = new();
    readonly InteractionSignalTracker tracker = new();
    readonly List<InteractionStateSource> sources = [];
    readonly Toggle toggle = new();
    readonly Node child = new();

    /// <summary>
    /// HostObject is assigned inside the initializer, so it becomes a child of the node carrying
    /// the toggle and has child below it. The tests need that nesting: states are read from the
    /// toggle above and from a selection below.
    /// </summary>
    public InteractionStateTests() => new Scene("States").Add(new Node { events, toggle, (HostObject = new() { child }) });

    public void Dispose() => host.Dispose();

    public Node HostObject { get; }
    public InteractionStateSet States { get; private set; }

    void IInteractionStateHost.InvalidateStates() => Held();

    string Held()
    {
        var set = InteractionStateSet.Empty;
        // Sources run in the order they were added and pass the same set along by reference, so a
        // later one can overrule what an earlier one put in.
        foreach (var source in sources) source.Run(ref set, tracker.Signals(chosen: false, interactable: true));
        return (States = set).ToString();
    }

    T Add<T>(T source) where T : InteractionStateSource
    {
        sources.Add(source);
        source.Bind(this);
        return source;
    }

    static PointerEventData Pointer(int id) => new(null) { PointerId = id };

    [Fact]
    public void Pressed_needs_one_pointer_that_is_both_held_and_inside_and_a_finger_doesnt_hover()
    {
        // Pointer -2 is pressed without an entry of its own and -1 is released, yet Pressed stays,
        // so the entry made by -1 counts for -2 as well.
        var source = Add(new PointerStateSource());
        tracker.PointerEntered(Pointer(-1));
        tracker.PointerPressed(Pointer(-1));
        tracker.PointerPressed(Pointer(-2));
        tracker.PointerReleased(Pointer(-1));
        Assert.Equal("Hovered + Pressed", Held());

        // Now -2 is held but outside and 0 is inside but not held. No single pointer is both, and
        // pointer 0 gives no hover until HoverOnTouch is set.
        tracker.PointerEntered(Pointer(0));
        tracker.PointerExited(Pointer(-1));
        Assert.Equal("(resting)", Held());

        source.HoverOnTouch = true;
        Assert.Equal("Hovered", States.ToString());
    }

    [Fact]
    public void A_focus_is_visible_when_it_came_without_a_pointer_and_the_later_source_wins()
    {
        Add(new HostStateSource());
        tracker.Selected(Pointer(-1));
        Assert.Equal("Focused", Held());

        // The second source finds no selection in events and overrules the Focused that came from
        // the tracker, hence the resting state.
        var within = Add(new FocusWithinStateSource());
        Assert.Equal("(resting)", Held());
        events.Select(child);
        Assert.Equal("Focused + Focus Visible", Held());
        tracker.PointerEntered(Pointer(-1));
        Assert.Equal("Focused + Focus Visible", Held());
        // The selection made before the pointer entered kept Focus Visible; this one, made while
        // the pointer is inside, is plain Focused.
        events.Select(HostObject);
        Assert.Equal("Focused", Held());

        // With the selection cleared, the Focused left after disabling the second source can come
        // from the tracker alone.
        events.Select(null);
        within.Disabled = true;
        Assert.Equal("Focused", States.ToString());
    }

    [Fact]
    public void States_come_from_the_control_above_and_from_code()
    {
        Add(new SelectableStateSource());
        // Held() passes chosen: false and interactable: true, so Selected and Disabled must come
        // from the toggle above the host.
        var manual = Add(new ManualStateSource { State = "Loading" });
        (toggle.IsOn, toggle.IsInteractable) = (true, false);

        manual.On = true;

        Assert.Equal("Selected + Disabled + Loading", States.ToString());

        var before = new StateObjectSnapshot(manual);
        manual.State = "Saving";
        Assert.Equal("Selected + Disabled + Saving", States.ToString());
        before.Restore();
        Assert.Equal("Selected + Disabled + Loading", States.ToString());
    }

    [Theory]
    [InlineData("", "", "always", true, 0)]
    [InlineData("Hovered,Pressed", "", "Hovered + Pressed", false, 2)]
    [InlineData("Hovered", "Disabled,Pressed", "Hovered -Disabled -Pressed", true, 3)]
    [InlineData("", "Hovered", "-Hovered", false, 1)]
    [InlineData("Hovered", "Hovered", "Hovered -Hovered", false, 1)]
    public void A_spec_asks_for_some_states_and_refuses_others(string required, string forbidden, string text, bool matchesHovered, int specificity)
    {
        // Removing empty entries turns "" into no names at all instead of one empty name.
        var spec = new InteractionStateSpec(required.Split(',', StringSplitOptions.RemoveEmptyEntries), forbidden.Split(',', StringSplitOptions.RemoveEmptyEntries));

        // The tested set holds Hovered without Pressed or Disabled. "Hovered" with
        // "Disabled,Pressed" forbidden matches and scores 1 + 2 = 3; Hovered both required and
        // forbidden can't match and counts once.
        Assert.Equal((text, matchesHovered, specificity), (spec.ToString(), spec.Matches(new(InteractionStateSpec.MaskOf(["Hovered", " "]))), spec.Specificity));
    }
}
