/*
 * Checks two ways of animating a panel: a recorded sequence of curves and events bound to nodes by
 * path, and a combination of separate alpha and position animations. The host advances 60 steps to
 * a second, so the step counts below are times on the curves. Both tests look once in the middle
 * of the movement and once after its end, and then play again on the same objects to see that
 * nothing is left over from the first time.
 */
using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Ui;

public sealed class CombinedAnimationTests
{
    [Fact]
    public void A_recorded_movement_plays_in_its_own_time_and_again()
    {
        using var host = new UiHost();
        var (group, rect) = (new CanvasGroup(), UiRect.Box(100, 100, 0, 7));
        var root = new Node("Root") { new Node("Card", rect: rect) { group, new Node("Mark") } };
        var recorded = new AnimationSequenceContainer(
            [
                new("Card", "m_AnchoredPosition.x", AnimationCurve.Straight(0.2f, 10, 1, 90)),
                new("Card", "m_Alpha", AnimationCurve.Straight(0, 1, 1, 0)),
                new("Card/Mark", "m_IsActive", new(new CurveKey(0, 0), new(0.5f, 1), new(1, 0))),
            ],
            [new("landed", 0.9f)]);
        var (mark, calls) = (root.FindPath("Card/Mark")!, 0);
        // No event is called "unknown", so its action must stay silent; a call would show as ten
        // too many.
        recorded.Initialize(root, new Dictionary<string, Action> { ["landed"] = () => calls++, ["unknown"] = () => calls += 10 });
        host.Step(10);
        // Initialising binds the tracks but plays nothing: x is still 0, not the 10 with which its
        // curve begins.
        Assert.Equal(new(0, 7), rect.AnchoredPosition);

        for (var round = 1; round <= 2; round++)
        {
            recorded.CurrentSequence!.Restart();
            // 36 steps are 0.6 s. The x curve runs from 0.2 to 1, so x is 10 + 80 * 0.4 / 0.8 =
            // 50, and alpha is 1 - 0.6 = 0.4. "landed" waits for 0.9 s. No track touches y, which
            // keeps its 7.
            host.Step(36);
            Assert.Equal((50, 7, 0.4f, true, round - 1), (MathF.Round(rect.AnchoredPosition.X), rect.AnchoredPosition.Y, MathF.Round(group.Alpha, 1), mark.ActiveSelf, calls));
            host.Step(60);
            Assert.Equal((90, 0, false, round), (rect.AnchoredPosition.X, group.Alpha, mark.ActiveSelf, calls));
        }
        recorded.DeInitialize();
        Assert.Null(recorded.CurrentSequence);
    }

    [Fact]
    public void It_is_over_with_its_slowest_part_and_a_show_that_was_cut_short_never_ends()
    {
        using var host = new UiHost();
        var (group, rect, away) = (new CanvasGroup(), UiRect.Box(100, 100), new Vector2(0, -200));
        var node = new Node("Sheet", rect: rect) { group };
        var animation = new CustomUIPanelCombinedAnimation(
            new CustomUIAlphaAnimation(group, new TweenFadeParameters { Alpha = 1 }.Lasting(0.1f), new TweenFadeParameters().Lasting(0.1f)),
            new CustomUIAnchoredPositionAnimation(rect, new TweenAnchorMoveParameters().Lasting(1), new TweenAnchorMoveParameters { TargetPosition = away }.Lasting(1)));
        List<string> ends = [];

        animation.Show(node, false, () => ends.Add("shown"));
        // After a third of a second the fade of 0.1 s is complete, but the move of 1 s is not, so
        // the end isn't reported yet.
        host.Step(20);
        Assert.Equal((1, 0), (group.Alpha, ends.Count));
        host.Step(60);
        Assert.Equal(Vector2.Zero, rect.AnchoredPosition);

        animation.Show(node, false, () => ends.Add("cut short"));
        // Hiding in the same frame takes over from the show, whose callback is dropped and not
        // called late.
        animation.Hide(node, true, () => ends.Add("hidden"));
        host.Step(80);
        Assert.Equal(["shown", "hidden"], ends);
        Assert.Equal((0, away), (group.Alpha, rect.AnchoredPosition));
    }
}
