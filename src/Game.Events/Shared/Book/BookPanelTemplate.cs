using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>The book lies open on the ground of its own colour, and below it is the one thing to do.</summary>
abstract class BookPanelTemplate<T> : Template<T> where T : BaseBookEventPanel, new()
{
    UiRect Way => UiRect.Box(780, 200, 0, Foot, Anchor.Bottom);

    /// <summary>What is free below the button.</summary>
    protected virtual float Foot => 190;

    protected override Node Build(T panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.ScreenOrder);
        return new Node(typeof(T).Name, rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            (panel.m_pellorPaletteBindersContainer = new()),
            (panel.m_tutorialStepEventAnalytics = new() { m_tutorialType = ThematicsEventTutorialPanel.TutorialType }),
            Kit.Skyline(300, Color.Clear).Colored("accent_color", 0.09f),
            Kit.Text("", 76, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Row(104, -220, left: 60, right: 60)).OneLine(),
            EventKit.Timer(UiRect.Row(56, -330), out panel.m_eventTimerWidget),
            Book(panel.m_thematicsEventBook = new()),
            Levels(panel),
            Kit.MainButton(Way, out _, Kit.ButtonText("book.next_chapter", size: 62)).With(out panel.m_nextChapterButton),
            Kit.PlainButton(Way, out _, Kit.ButtonText("book.open_chapter", Kit.Teal, 52)).With(out panel.m_previousChapterButton),
            Kit.MainButton(Way, out _, Kit.IconText("home", "book.home", 62)).With(out panel.m_homeButton),
            Additions(panel),
            Kit.IconButton("question", UiRect.Box(96, 96, -156, -56, Anchor.TopRight), out _).With(out panel.m_infoButton),
            Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out _).With(out panel.m_closeButton),
            (panel.m_uiLocker = new Node("Locker", active: false, rect: UiRect.Fill()) { new TouchArea() }),
        }.Colored("ground_color");
    }

    protected abstract BaseEventLevelModeWidget ModeWidget();
    protected abstract BaseModeStartButtonWidget StartButton();
    protected abstract NoLevelsRootBaseWidget NoLevels();

    /// <summary>What the start button keeps free on both sides of the level's number.</summary>
    protected virtual float BesideNumber => 20;

    /// <summary>What else this kind of book has on its screen.</summary>
    protected virtual IEnumerable<Node> Additions(T panel) => [];

    static Node Book(ThematicsEventBook book)
    {
        var flipper = book.m_eventBookFlipper = new() { m_flipBookMarkController = new(), m_curl = new() };
        (book.m_pageTemplate, book.m_markTemplate) = (Template.Of<BookPageTemplate>(), Template.Of<BookMarkTemplate>());
        var cover = new Shape { Color = Kit.Plum, Corners = new(20, 48, 48, 20), Shadow = new(Kit.Ink.WithAlpha(0.2f), new(0, -14), 44) };
        var (left, right) = (Kit.IconButton("chevron-left", UiRect.Box(96, 96, -36, 60, Anchor.Left), out _),
            Kit.IconButton("chevron-right", UiRect.Box(96, 96, 44, 60, Anchor.Right), out _));
        book.m_buttonShadows = [.. new[] { left, right }.Select(button => button.Children.Single(part => part.Name == "Face").GetComponent<Shape>()!)];
        return new("Book", rect: UiRect.Box(940, 1270, 0, -530, Anchor.Top))
        {
            book,
            flipper,
            new Node("Marks", rect: UiRect.Row(110, 88, left: 60, right: 30))
            {
                flipper.m_flipBookMarkController,
                new RowLayout { Alignment = Anchor.Center, Spacing = 18 },
            },
            new Node("Cover", rect: UiRect.Fill()) { cover }.Colored("accent_color"),
            new Node("Frame", rect: UiRect.Fill()) { (book.m_frame = new Image { Type = ImageType.Sliced, RaycastTarget = false, Enabled = false }) },
            // The pages that are still to come stand out a little below each other.
            SidePage(16, 16, out book.m_rightSidePage),
            SidePage(22, 20, out book.m_bottomSidePage2),
            SidePage(28, 26, out book.m_bottomSidePage1),
            new Node("Pages", rect: UiRect.Fill(44, 32, 34, 24))
            {
                (book.m_pagesRoot = new Node("Lying", rect: UiRect.Fill())),
                new Node("Turning", rect: BookPageTemplate.Page) { flipper.m_curl },
            },
            left.With(out flipper.m_leftButton),
            right.With(out flipper.m_rightButton),
        };
    }

    static Node SidePage(float right, float bottom, out Shape paper) => new("SidePage", rect: UiRect.Fill(44, bottom, right, 30))
    {
        (paper = new Shape { Color = Kit.PaperEdge, Corners = new(6, 32, 32, 6), RaycastTarget = false }),
    };

    Node Levels(T panel)
    {
        var (start, waiting) = (StartButton(), NoLevels());
        start.m_showAtStart = false;
        var button = Kit.MainButton(UiRect.Fill(), out start.m_targetButton,
            Kit.Text("", 70, out start.m_levelNumberText, FontWeight.ExtraBold, Color.White, UiRect.Row(94, -28, left: BesideNumber, right: BesideNumber)).OneLine(),
            Kit.Text("", 38, out start.m_playText, FontWeight.SemiBold, Color.White, UiRect.Row(50, 34, 0)));
        button.AsDefault().Add(start);
        panel.m_levelModeWidget = ModeWidget();
        (panel.m_levelModeWidget.m_startButtonWidget, panel.m_levelModeWidget.m_noLevelsRootBaseWidget) = (start, waiting);
        panel.m_tutorialLockerRoot = new TutorialPointerTemplate(UiRect.Fill(), isLeft: true).Create();
        panel.m_tutorialLockerRoot.Node.ActiveSelf = false;
        // As wide as the button is, a wave of the usual size would run off the screen.
        panel.m_tutorialLockerRoot.m_showWaveScaleUpParameters.Scale = new(1.2f);
        return new("Levels", active: false, rect: Way) { panel.m_levelModeWidget, panel.m_tutorialLockerRoot.Node, button, Waiting(waiting) };
    }

    static Node Waiting(NoLevelsRootBaseWidget widget)
    {
        var (refresh, loading) = (Kit.Icon("restart", UiRect.Box(64, 64), Color.White), Kit.Icon("restart", UiRect.Box(64, 64), Color.White));
        (widget.m_refreshIcon, widget.m_loadingIcon) = (refresh.GetComponent<Graphic>()!, loading.GetComponent<Graphic>()!);
        return new("NoLevels", active: false, rect: UiRect.Fill(-60, -30, -60, -20))
        {
            widget,
            (widget.m_canvasGroup = new CanvasGroup()),
            Kit.Card(UiRect.Fill(),
                Kit.Text("", 42, out widget.m_titleText, FontWeight.Bold, rect: UiRect.Row(60, -36, left: 50, right: 220), alignment: HorizontalAlignment.Left).OneLine(),
                Kit.Text("", 34, out widget.m_descriptionText, color: Kit.SoftInk, rect: UiRect.Row(110, -104, left: 50, right: 220), alignment: HorizontalAlignment.Left),
                Kit.MainButton(UiRect.Box(140, 130, -44, anchor: Anchor.Right), out _, refresh, loading).With(out widget.m_refreshButtonWidget).AsDefault()),
        };
    }
}
