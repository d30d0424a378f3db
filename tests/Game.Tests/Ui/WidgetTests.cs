/*
 * Exercises the game's widgets, tweens and scroll helpers in a live scene that a UiHost runs. A
 * test usually builds nodes, hangs them under a canvas with Place, calls the widget, lets time
 * pass with m_host.Step and then asserts on its state or on the order of strings in m_events.
 * Sixty steps make one second, and the step counts depend on that: a linear tween of one second is
 * half done after Step(30). xUnit makes a new instance for each test case, so host and events
 * start fresh.
 */
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    readonly UiHost m_host = new();
    readonly List<string> m_events = [];

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Returns the node it was given, not the canvas, so that a caller can build and place in one
    /// expression.
    /// </summary>
    Node Place(Node node)
    {
        Scene.Active.Add(new Node("Canvas") { new Canvas(), node });
        return node;
    }

    /// <summary>
    /// Both ways to listen hear the first click, the listener ahead of the event. The second click
    /// must add nothing, so the list still holds two entries.
    /// </summary>
    [Fact]
    public void A_button_clicks_only_while_it_can()
    {
        Place(Kit.MainButton("Next", out var button).With(out UIButtonWidget widget));
        widget.AddListener(() => m_events.Add("action"));
        widget.EventButtonClick.Subscribe(_ => m_events.Add("event"));
        button.Click();
        widget.Interactable = false;
        button.Click();
        Assert.Equal(["action", "event"], m_events);
    }

    [Fact]
    public void An_animated_button_shows_late_unless_it_was_hidden_meanwhile()
    {
        var root = new Node("popup_scale_root", rect: UiRect.Fill());
        Place(Kit.PlainButton(UiRect.Box(10, 10), out _, root).With(out UIAnimatedButtonWidget widget));
        widget.m_showAtStart = false;
        widget.m_delayBeforeShow = 0.2f;
        widget.m_buttonAnimator = new()
        {
            Show = new UIButtonScaleAnimation(new TweenScaleParameters { Scale = new(2) }.Lasting(0.1f)) { StartScale = Vector3.Zero },
            Hide = new UIButtonScaleAnimation(new TweenScaleParameters { Scale = new(3) }.Lasting(0.1f)),
        };
        // Six steps are 0.1 s, so the hide comes inside the delay of 0.2 s. Twenty more steps run
        // past the moment of the delayed show; a scale of 3 proves that it did not override the
        // hide.
        widget.ShowWidget();
        m_host.Step(6);
        widget.HideWidget();
        m_host.Step(20);
        Assert.Equal(3, root.LocalScale.X);
        // Delay and tween take 0.2 + 0.1 s, which is 18 steps, so 20 are enough to reach the scale
        // of 2.
        widget.ShowWidget();
        m_host.Step(20);
        Assert.Equal(2, root.LocalScale.X);
    }

    [Fact]
    public void Labels_follow_the_language_until_they_are_told_another_text()
    {
        Terms.Import("Key,English,German\nharbour,Harbour,Hafen\n");
        var screen = Place(new Node("Screen") { Kit.Text("harbour", 40, out var fixedLabel), Kit.Text("harbour", 40, out var told) });
        told.SetText("Pier 4");
        Terms.CurrentLanguage = "German";
        // Turning the screen off and on after the change of language means that the test covers
        // labels that come back into view, not a change while they are shown.
        screen.ActiveSelf = false;
        screen.ActiveSelf = true;
        Assert.Equal(("Hafen", "Pier 4"), (fixedLabel.RawText.ToString(), told.RawText.ToString()));
    }

    [Theory, InlineData("Race the people of the town through their own quotes. A chest waits at the top.", 2), InlineData("One line.", 1)]
    public void The_lines_of_an_explanation_are_about_as_long_as_each_other(string text, int lines)
    {
        var note = Kit.Note(text, 3);
        note.Rect!.SizeDelta = new(1100, 200);
        Place(new Node("Screen") { note });
        m_host.Step(3);
        var label = note.GetComponent<Glyphora>()!;
        // GetRangeBounds gives one rectangle for each line here, so their count is the number of
        // lines. With a single line, first and last are the same and only the limit of 1100, the
        // width of the note, is really tested.
        var bounds = new List<Rect>();
        label.GetRangeBounds(0, text.Length, bounds);
        Assert.Equal(lines, bounds.Count);
        Assert.InRange(bounds[^1].Width, 0.7f * bounds[0].Width, 1100);
    }

    [Fact]
    public void A_bubble_goes_by_itself_and_its_bounce_does_not_keep_it()
    {
        var root = new Node("root", active: false);
        var bounce = new TweenBounceComponent { m_scaleRoot = root };
        var popup = new InfoPopupWithBounceWidget { m_animatedRoot = root, m_bounceComponent = bounce, m_showingDuration = 1 };
        Place(new Node("popup") { popup, bounce, root });
        popup.Show();
        // The second Show comes at 0.67 s and the last check at 1.5 s. That is only 0.83 s after
        // the second Show, less than m_showingDuration, so calling Show again must not start a
        // whole new second.
        m_host.Step(40);
        popup.Show();
        m_host.Step(20);
        Assert.True(root.ActiveSelf);
        m_host.Step(30);
        Assert.Equal((false, false), (popup.IsShowing.CurrentValue, root.ActiveSelf));
    }

    [Fact]
    public void Another_pivot_or_anchor_moves_nothing()
    {
        // One rectangle has a fixed size and the other is stretched with insets, because a change
        // of pivot or anchor has to be balanced differently in each.
        foreach (var rect in (UiRect[])[UiRect.Box(200, 100, 30, 40), UiRect.Fill(10, 20, 30, 40)])
        {
            Place(new Node("Parent", rect: UiRect.Box(500, 300)) { new Node("Child", rect: rect) });
            var (corner, pivot) = (rect.GetBounds().Position, new Vector2(0.75f, 0.25f));
            rect.SetPivot(pivot);
            Assert.Equal((corner, pivot), (rect.GetBounds().Position, rect.Pivot));
            var position = rect.Node.Position;
            rect.SetAnchor(Vector2.Zero, new(0.5f));
            Assert.Equal(position, rect.Node.Position);
        }
    }

    [Fact]
    public void Touches_stay_blocked_until_all_who_counted_let_go()
    {
        var blocker = m_host.Container.Resolve<IRaycastBlockerService>();
        blocker.ShowByCounter();
        blocker.ShowByCounter();
        blocker.HideByCounter();
        var panel = Scene.FindFirst<RaycastBlockerPanel>();
        Assert.NotNull(panel);
        blocker.HideByCounter();
        Assert.False(panel.Node.ActiveSelf);
        // One call too many must not take the count below zero, or the next ShowByCounter would
        // only bring it back to zero and block nothing.
        blocker.HideByCounter();
        blocker.ShowByCounter();
        Assert.True(panel.Node.ActiveSelf);
        blocker.HideRaycastBlocker();
        Assert.False(panel.Node.ActiveSelf);
    }

    sealed class Look : ViewState<ViewContext>
    {
        public List<string> Events { get; init; } = null!;
        /// <summary>
        /// Name is that of the node which holds the state, hence "enter a".
        /// </summary>
        public override void Enter(ViewContext context) => Events.Add("enter " + Name);
        public override void Exit() => Events.Add("exit " + Name);
    }

    sealed class Looks : BaseViewStateController<ViewContext>
    {
        protected override ViewContext Context { get; } = new();
    }

    [Fact]
    public void A_view_has_one_state_and_is_told_only_of_another()
    {
        var look = new Look { Events = m_events };
        var looks = new Looks { m_states = [look] };
        Place(new Node("a") { looks, look });
        // State hands its current value to a new subscriber at once; Skip(1) drops that, so only
        // real changes are logged.
        looks.State.Skip(1).Subscribe(_ => m_events.Add("changed"));
        looks.SetState<Look>();
        looks.SetState<Look>();
        // A forced update leaves and enters the same state again, but State does not report it, as
        // its value is the same. The expected order also shows that State changes before Enter is
        // called.
        looks.SetState<Look>(forceUpdate: true);
        Assert.Equal(["changed", "enter a", "exit a", "enter a"], m_events);
    }

    [Fact]
    public void Parameters_become_tweens_that_can_begin_at_their_default()
    {
        var node = Place(new Node("box", rect: UiRect.Box(10, 10)));
        var rect = node.Rect!;
        // With reset the rect jumps to 4 at once, before any step. Half a second later it is at 4
        // + (8 - 4) / 2 = 6.
        rect.DOAnchorPosX(new TweenAnchorMoveXParameters { TargetPositionX = 8, DefaultPositionX = 4 }.Lasting(1, TweenEase.Linear), reset: true);
        var anchors = rect.DOAnchor(new TweenAnchorParameters { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One }.Lasting(1, delay: 0.5f));
        Assert.Equal((4f, 1.5), (rect.AnchoredPosition.X, anchors.Duration));
        m_host.Step(30);
        Assert.Equal(6, rect.AnchoredPosition.X, 3);

        // Two stretches of 100 make a line of 200, so the corner, point 1, lies at ratio 0.5.
        var line = new UILine { Points = [new(0, 0), new(100, 0), new(100, 100)] };
        node.Add(line);
        line.DOProgress(new TweenFillUILineParameters { DefaultProgress = 0.2f }.Lasting(0.5f), reset: true);
        Assert.Equal((0.2f, 0.5f), (line.EndRatio, line.RatioOf(1)));
        m_host.Step(31);
        Assert.Equal(1, line.EndRatio);

        var arc = new Node("arc");
        Scene.Active.Add(arc);
        // Half way through the linear path the node is at the top of the arc, so Y equals
        // ArcHeight.
        arc.DOPath(new TweenArchMovementParameters { TargetPosition = new(10, 0, 0), ArcHeight = 5, ArcResolution = 3 }.Lasting(1, TweenEase.Linear), applyLookForward: true);
        m_host.Step(30);
        Assert.Equal(5, arc.Position.Y, 2);
    }

    [Fact]
    public void Scrolling_moves_as_little_as_shows_a_row()
    {
        // Row i covers 100 * i to 100 * i + 100 from the top of a content of 1000, seen through a
        // window of 400. The expected positions below follow from these numbers.
        var rows = Enumerable.Range(0, 10).Select(i => new Node("row", rect: UiRect.Row(100, -100 * i))).ToArray();
        var content = new Node("content", rect: UiRect.Row(1000)) { rows };
        var scroll = new ScrollRect { Content = content.Rect };
        Place(new Node("list", rect: UiRect.Box(300, 400)) { scroll, content });
        m_host.Step();

        // Row 2 is in view already, so nothing moves and the callback runs within the call,
        // without a step.
        scroll.EnsureManualVisibility(rows[2].Rect!, 0.1f, onCompleted: () => m_events.Add("there"));
        Assert.Equal(["there"], m_events);
        // Asked back before it has left, a row stays.
        scroll.EnsureManualVisibility(rows[9].Rect!, 0.1f);
        scroll.EnsureManualVisibility(rows[0].Rect!, 0.1f);
        m_host.Step(10);
        Assert.Equal(0, content.Rect!.AnchoredPosition.Y, 2);
        // The bottom of row 5 is at 600, and 600 + 20 - 400 = 220. FocusOnItem centres the row
        // instead: 550 - 200 = 350.
        scroll.EnsureManualVisibility(rows[5].Rect!, 0.1f, paddingBottom: 20);
        m_host.Step(10);
        Assert.Equal(220, content.Rect!.AnchoredPosition.Y, 2);
        scroll.FocusOnItem(rows[5].Rect!);
        m_host.Step(2);
        Assert.Equal(350, content.Rect!.AnchoredPosition.Y, 2);

        // The window now covers 350 to 750. Rows 3 and 7 are cut by its edges and do not count as
        // visible.
        Assert.Equal([4, 5, 6], Enumerable.Range(0, 10).Where(i => scroll.IsVisible(rows[i].Rect!)));

        // The third row stays in view at the edge that it went out by.
        var clamp = new ElementViewportClamp { m_scrollArea = scroll };
        scroll.Node.Add(clamp);
        clamp.EnableClamping(rows[2].Rect!);
        // Index 10 means that ten other children come before the row, one more than the other nine
        // rows, so the content holds an extra node while the row is clamped. Scrolling back to the
        // top must restore both place and index.
        Assert.Equal((-350f, 10), (rows[2].Rect!.AnchoredPosition.Y, rows[2].SiblingIndex));
        scroll.VerticalPosition = 1;
        m_host.Step(2);
        Assert.Equal((-200f, 2), (rows[2].Rect!.AnchoredPosition.Y, rows[2].SiblingIndex));
        // Row 7 lies below the window of 0 to 400, so it is held at the lower edge, with its top
        // at 400 - 100 = 300.
        clamp.EnableClamping(rows[7].Rect!);
        Assert.Equal(-300, rows[7].Rect!.AnchoredPosition.Y, 2);
        clamp.DisableClamping();
        Assert.Equal((-700f, 7), (rows[7].Rect!.AnchoredPosition.Y, rows[7].SiblingIndex));

        new ScrollChildUtil(scroll, rows[8], () => m_events.Add("seen")).StartObserve();
        // Row 4 is in view with its padding at 220, so nothing moves. Row 8 needs 900 + 20 - 400 =
        // 520, row 1 needs 100 - 10 = 90. The count starts at 1 from "there", and the second sight
        // of row 8 must not report again.
        foreach (var (row, top, events) in new[] { (5, 220, 1), (4, 220, 1), (8, 520, 2), (1, 90, 2), (8, 520, 2) })
        {
            scroll.EnsureVisibility(rows[row].Rect!, 0.1f, paddingTop: 10, paddingBottom: 20);
            m_host.Step(10);
            Assert.Equal((top, events), ((int)MathF.Round(content.Rect!.AnchoredPosition.Y), m_events.Count));
        }
    }
}
