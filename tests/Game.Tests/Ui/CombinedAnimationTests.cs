using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Tests.Ui;

public sealed class CombinedAnimationTests
{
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
        host.Step(20);
        Assert.Equal((1, 0), (group.Alpha, ends.Count));
        host.Step(60);
        Assert.Equal(Vector2.Zero, rect.AnchoredPosition);

        animation.Show(node, false, () => ends.Add("cut short"));
        animation.Hide(node, true, () => ends.Add("hidden"));
        host.Step(80);
        Assert.Equal(["shown", "hidden"], ends);
        Assert.Equal((0, away), (group.Alpha, rect.AnchoredPosition));
    }
}
