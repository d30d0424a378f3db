using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Screens;

public sealed class MenuWidgetTests : IDisposable
{
    readonly ScreenHost m_host = new();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void The_footer_closes_ranks_and_keeps_its_buttons_from_learners_and_locked_ones_from_everybody()
    {
        var buttons = new FooterButton[3];
        var row = new HorizontalManualLayoutGroup { Alignment = MainAxisAlignment.Center };
        // Of a place that no event fills.
        var parts = new ScreenParts((ScreenPlace)(-1));
        var nodes = Enumerable.Range(0, 3).Select(i => Kit.PlainButton(UiRect.Box(100, 100), out _).With(out buttons[i])).ToArray();
        foreach (var button in buttons) button.m_root = button.Node;
        buttons[1].IsShut = true;
        m_host.Show(new Node("Footer", rect: UiRect.Box(900, 100)) { row, new MenuFooterWidget { m_layoutGroup = row, m_buttons = buttons, m_parts = parts }, parts, nodes });
        Assert.Equal([(-100, true), (0, false), (100, true)], buttons.Select(button => ((int)button.Rect.AnchoredPosition.X, button.Interactable)));

        m_host.SetLevel(3);
        buttons[0].ShowWidget();
        Assert.Equal((false, -50, 50), (nodes[0].ActiveSelf, buttons[1].Rect.AnchoredPosition.X, buttons[2].Rect.AnchoredPosition.X));
    }

    [Fact]
    public void Offers_move_up_when_one_goes_until_their_menu_is_put_away()
    {
        var column = new VerticalManualLayoutGroup();
        var offers = new MenuOffersPanelController { m_rootTransform = UiRect.Box(100, 400), m_layoutGroups = [column], m_autoInitializationEnabled = true };
        m_host.Show(new Node("Offers", rect: offers.m_rootTransform)
        {
            offers, column, Offer(out var first), Offer(out var second),
        });
        m_host.Wait(1);
        Assert.Equal(50, second.Rect.AnchoredPosition.Y);
        first.HideWidget();
        Assert.Equal(150, second.Rect.AnchoredPosition.Y);
        offers.Dispose();
        first.ShowWidget();
        m_host.Wait(1);
        Assert.Equal(150, second.Rect.AnchoredPosition.Y);

        static Node Offer(out MenuOfferItemWidget offer) => Kit.PlainButton(UiRect.Box(100, 100), out _).With(out offer);
    }

    [Fact]
    public void A_notch_of_the_wheel_and_a_stroke_over_a_touchpad_turn_one_page_and_leave_none_halfway()
    {
        var root = EventKit.Pages(new(600, 300), out var pages);
        var content = new Node("Content", rect: new UiRect { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = Anchor.Left, SizeDelta = new(1100, 0) });
        var list = new ScrollRect { IsHorizontal = true, IsVertical = false, Content = content.Rect };
        m_host.Show(new Node("Lists", rect: UiRect.Fill())
        {
            root, new Node("Items", rect: UiRect.Box(600, 200, 0, 500)) { new TouchArea(), list, new SnapScroll { m_scrollRect = list }, content },
        });
        for (var i = 0; i < 3; i++)
        {
            pages.AddPage(new Node("Page", rect: UiRect.Fill()));
            content.Add(new Node("Item", rect: UiRect.Box(250, 100)));
        }
        foreach (var scroll in (ScrollRect[])[pages.m_scrollSnap.m_scrollRect, list])
        {
            InputState.Current.Send(InputEvent.MouseMove(UiScreen.ToScreen(new(scroll.Rect.GetBounds().Center, 0))));
            m_host.Wait(0.1);
            List<float> places = [];
            foreach (var notch in (int[])[-1, 1, -1, -1, -1])
            {
                InputState.Current.Send(InputEvent.Wheel(new(0, notch)));
                m_host.Wait(0.5);
                places.Add(MathF.Round(scroll.HorizontalPosition, 2));
            }
            Assert.Equal([0.5f, 0, 0.5f, 1, 1], places);

            // A stroke over a touchpad, down and hardly to the left, now and then by a whole notch.
            for (var i = 0; i < 20; i++)
            {
                InputState.Current.Send(InputEvent.Wheel(i % 6 == 5 ? new(0, 1) : new(-0.01f, 0.3f)));
                m_host.Wait(0.05);
            }
            m_host.Wait(0.5);
            Assert.Equal(0.5f, scroll.HorizontalPosition, 2);
        }
        Assert.Equal(1, pages.CurrentPage);
    }

    [Theory]
    [InlineData(196, 0.5f), InlineData(400, 1)]
    public void Counters_shrink_together_where_they_lack_room(float width, float scale)
    {
        var row = new HorizontalManualLayoutGroup { Spacing = 40 };
        var counters = new MenuCountersContainerWidget { m_targetTransform = UiRect.Box(width, 100), m_layoutGroup = row };
        Node[] pills = [EnergyCounterTemplate.Build(UiRect.Box(176, 96), out _), EnergyCounterTemplate.Build(UiRect.Box(176, 96), out _)];
        m_host.Show(new Node("Counters", rect: counters.m_targetTransform) { row, counters, pills });
        Assert.Equal((scale, scale, 40 * scale), (pills[0].LocalScale.X, pills[1].LocalScale.X, row.Spacing));
    }

    [Fact]
    public void A_lock_rattles_once_at_a_time_and_can_be_shut_again()
    {
        var locker = new LockerTemplate().Create();
        m_host.Show(locker.Node);
        var (rattle, (image, shut)) = (locker.m_lockAnimation!, locker.m_images[0]);
        var ends = new List<string>();
        rattle.PlayLockedAnimation(() => ends.Add("first"));
        rattle.PlayLockedAnimation(() => ends.Add("second"));
        m_host.Wait(1);
        Assert.Equal(["second", "first"], ends);
        Assert.False(rattle.IsPlaying);

        for (var use = 0; use < 2; use++)
        {
            locker.PlayUnlockAnimation();
            m_host.Wait(1);
            Assert.Equal((0, false), (locker.m_canvasGroup.Alpha, image.Sprite == shut));
            locker.ResetWidget();
            m_host.Wait(0.1);
            Assert.Equal((1, shut, Vector2.Zero), (locker.m_canvasGroup.Alpha, image.Sprite, locker.m_rectTransform.AnchoredPosition));
        }
    }

    [Fact]
    public void A_lock_that_is_stopped_in_its_fall_keeps_nobody_waiting()
    {
        var unlock = new UnlockAnimation { m_lockRoot = UiRect.Box(9, 9), m_unlockRoot = UiRect.Box(9, 9), m_canvasGroup = new() };
        m_host.Show(new Node("Lock") { unlock, new Node("Shut", rect: unlock.m_lockRoot), new Node("Open", active: false, rect: unlock.m_unlockRoot) { unlock.m_canvasGroup } });
        using var cancellation = new CancellationTokenSource();
        var falling = unlock.PlayUnlockAnimation(cancellation.Token);
        m_host.Wait(0.2);
        cancellation.Cancel();
        m_host.Wait(1);
        Assert.Equal((true, false, true, 1), (falling.IsCompleted, unlock.m_lockRoot.Node.ActiveSelf, unlock.m_unlockRoot.Node.ActiveSelf, unlock.m_canvasGroup.Alpha));
    }

    [Fact]
    public void The_menu_tells_the_chapter_and_who_speaks_next()
    {
        m_host.SetLevel(24);
        var card = Scene.FindFirst<ChapterCardWidget>()!;
        card.ShowWidget();
        var author = m_host.Get<LevelConfigController>().GetCurrentLevelData(ELevelMode.Endless)!.GetCurrentLevelVariant()!.Author;
        Assert.Equal("Chapter 3", card.m_titleText.RawText.ToString());
        Assert.StartsWith(author, card.m_speakerText.RawText.ToString());
        Assert.All(Townsperson.All, person => Assert.NotNull(Terms.Find($"menu.next.{person.Name}")));
    }

    [Fact]
    public void Dots_of_pages_tell_each_click_once_also_after_they_were_hidden()
    {
        var paginator = new BasePaginatorWidget { m_pageItemWidgetTemplate = new DotTemplate(), m_pagesContainer = UiRect.Fill() };
        m_host.Show(new Node("Dots", rect: paginator.m_pagesContainer) { paginator });
        var pages = new List<int>();
        paginator.OnPageClickedEvent += pages.Add;
        paginator.AddPages(3);
        paginator.ShowWidget();
        Click(0);
        paginator.HideWidget();
        Click(1);
        paginator.ShowWidget();
        Click(2);
        paginator.SelectPage(5);
        Assert.Equal([0, 2], pages);
        Assert.Equal([Kit.PaperEdge, Kit.PaperEdge, Kit.Teal], paginator.Node.FindAllBelow<Shape>().Select(dot => dot.Color));

        void Click(int page) => paginator.Node.Children[page].GetComponent<Button>()!.Click();
    }

    sealed class FooterButton : FooterButtonWidget
    {
        public bool IsShut { get; set; }
        protected override bool IsLocked() => IsShut;
    }

    sealed class DotTemplate : Template<PageItemWidget>
    {
        protected override Node Build(PageItemWidget dot) => new("Dot", rect: UiRect.Box(20, 20))
        {
            (dot.m_targetBackground = new Shape()), (dot.m_button = new Button()), dot,
        };
    }
}
