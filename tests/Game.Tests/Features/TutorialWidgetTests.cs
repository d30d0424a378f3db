/*
 * Checks what a lesson puts on the screen, namely darkness with holes, a speech bubble and a
 * pointing hand, and the rules for what early levels leave out. The widget tests build a small
 * tree of nodes, show it on a ScreenHost, let time pass with Wait and then read reach, bounds or
 * alpha. Waits are short where a change must take effect while an animation still runs.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Tests.Features;

public sealed class TutorialWidgetTests : IDisposable
{
    readonly Screens.ScreenHost m_host = new();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Only_open_holes_let_touches_through_and_they_follow_what_they_show()
    {
        var buttons = new Button[3];
        // The buttons are 100 wide and 200 apart, so a hole over one does not reach the next.
        var nodes = Enumerable.Range(0, 3).Select(i => Kit.PlainButton(UiRect.Box(100, 100, i * 200), out buttons[i])).ToArray();
        var fade = new TutorialFadeWidgetTemplate().Create();
        m_host.Show(new Node("Screen", rect: UiRect.Fill()) { nodes, fade.Node });
        Open("cell", 0);
        Open("key", 1);
        Open("seen", 2, ignoreRaycast: true);
        fade.Show();
        // Moved after its hole was opened: the button can be reached afterwards only if the hole
        // has followed it. The third stays out of reach because its hole ignores raycasts and
        // merely shows it.
        nodes[1].Rect!.AnchoredPosition += new Vector2(0, 300);
        m_host.Wait(0.3);
        Assert.Equal([true, true, false], buttons.Select(button => button.IsWithinReach()));

        fade.RemoveFade("cell");
        Open("other", 2);
        m_host.Wait(0.1);
        Assert.Equal([false, true, true], buttons.Select(button => button.IsWithinReach()));
        // Four holes were opened and one removed, which leaves three items. HasFade still knows
        // the removed id at this moment and forgets it once the whole fade is hidden.
        Assert.Equal((true, 3), (fade.HasFade("cell"), fade.SpawnedItems.Count));

        fade.Hide();
        m_host.Wait(0.1);
        // The hole over this button was removed before, so it is within reach only because a
        // hidden fade stops no touches.
        Assert.Equal((true, false), (buttons[0].IsWithinReach(), fade.HasFade("cell")));

        // The position is copied at the call, so later moves can reach the hole only through the
        // Rect given last.
        void Open(string id, int button, bool ignoreRaycast = false) =>
            fade.AddFade(id, new(false, null, nodes[button].Position, default, new(100), IgnoreRaycast: ignoreRaycast), nodes[button].Rect);
    }

    [Fact]
    public void Holes_of_soft_darkness_take_touches_themselves_unless_they_only_show()
    {
        var (fade, items) = (new TutorialSoftMaskFadeWidget { m_canvasGroup = new(), m_fadeItemTemplate = new TutorialFadeItemTemplate() }, new Node("Holes", rect: UiRect.Fill()));
        fade.m_itemsContainer = items.Rect!;
        m_host.Show(new Node("Soft", rect: UiRect.Fill()) { fade, fade.m_canvasGroup, items });
        fade.AddFade("cell", new(false, null, default, default, new(100)));
        // The same id a second time adds another hole rather than replacing the first, so the two
        // can be compared in order.
        fade.AddFade("cell", new(false, null, default, default, new(100), IgnoreRaycast: true));
        Assert.Equal([true, false], fade.SpawnedItems.Select(static hole => hole.MaskImage.RaycastTarget));
    }

    // Heights above the foot of the screen, in the order in which they are lit.
    [Theory]
    [InlineData(1000, 1400)]
    [InlineData(1400, 1000)]
    [InlineData(2200, 1900, 1600, 1300, 1000)]
    public void A_speech_bubble_covers_nothing_that_is_lit(params int[] heights)
    {
        var (fade, popup) = (new TutorialFadeWidgetTemplate().Create(), new TutorialPopupTemplate("lesson.sticker", height: 1110).Create());
        // Heights count from the bottom edge. In the longest case the cells lie 300 apart from
        // 2200 down to 1000, which leaves gaps of 160 between them, so the bubble has to find room
        // beyond the row.
        var cells = heights.Select(static height => new Node("Cell", rect: UiRect.Box(80, 140, 0, height, Anchor.Bottom))).ToList();
        m_host.Show(new Node("Screen", rect: UiRect.Fill()) { cells, fade.Node, popup.Node });
        foreach (var cell in cells) fade.AddHole(TutorialHoles.Cell, cell.Rect!, cell.Rect!.Size);
        var bubble = popup.Node.FindBelow<TutorialBubble>()!;
        bubble.m_fadeWidget = fade;
        m_host.Wait(0.1);
        Assert.DoesNotContain(cells, cell => cell.Rect!.GetBounds().Overlaps(bubble.Rect.GetBounds()));
        // The upper limit is lowered by the bubble's own height, so the whole bubble has to lie
        // within the fade and can't dodge the cells by leaving the screen.
        Assert.InRange(bubble.Rect.GetBounds().YMin, fade.Rect.GetBounds().YMin, fade.Rect.GetBounds().YMax - bubble.Rect.Height);
    }

    [Fact]
    public void A_hand_that_is_called_back_while_it_leaves_stays()
    {
        var (hand, cell) = (new TutorialHandTemplate().Create(), new Node("Cell"));
        m_host.Show(new Node("Screen", rect: UiRect.Fill()) { cell, hand.Node });
        hand.SetChaseTransform(cell);
        hand.HideAnimation();
        // Short enough that the hand is still leaving when it is called back. If the hiding went
        // on, the alpha would not be 1 after the long wait; the cell moves as well, to show that
        // the hand still chases it.
        m_host.Wait(0.1);
        hand.ShowAnimation();
        cell.Position = new(300, 400, 0);
        m_host.Wait(1);
        Assert.Equal((1, cell.Position), (hand.Node.FindBelow<CanvasGroup>()!.Alpha, hand.Node.Position));
    }

    [Fact]
    public void The_first_levels_leave_out_less_and_less()
    {
        var rules = m_host.Get<EndlessTutorialProvider>();
        // Each level gives the names of the rules that hold. The counter comes with level 2, the
        // highlight is on in level 3 alone, and at level 4 the learning ends and the shop button
        // appears.
        Assert.Equal(["learning first", "learning counted", "learning counted lit", "counted shop"], Enumerable.Range(1, 4).Select(level =>
        {
            m_host.SetLevel(level);
            (bool Holds, string Name)[] all =
            [
                (rules.IsTutorial(), "learning"), (rules.NeedToStartTutorial, "first"), (rules.HasFieldCounter(), "counted"),
                (rules.NeedShowTutorialHighlight(), "lit"), (rules.CanShowInAppShowButton(), "shop"),
            ];
            return string.Join(' ', all.Where(rule => rule.Holds).Select(rule => rule.Name));
        }));

        m_host.SetLevel(1);
        m_host.Get<LevelModeProvider>().SetCurrentLevelMode(ELevelMode.MonthlyEvent);
        var anyMode = m_host.Get<ITutorialProvider>();
        // In this mode level 1 still counts as a tutorial, but the shop button is allowed, which
        // the endless rules refused at the same level.
        Assert.Equal((true, false, true), (anyMode.IsTutorial(), anyMode.IsCurrentBundleTutorial(), anyMode.CanShowInAppShowButton()));
    }
}
