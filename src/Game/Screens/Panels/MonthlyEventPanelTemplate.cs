using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

sealed class MonthlyEventPanelTemplate : Template<MonthlyEventPanel>
{
    const int Columns = MonthlyCalendarBundleWidget.DaysOfWeek, Rows = 6;
    const float Tile = 132, Gap = 5, Margin = 28, Weekdays = 76;
    const float CardTop = 660, CardWidth = Columns * Tile + 2 * Margin, CardHeight = Rows * Tile + Weekdays + Margin;

    protected override Node Build(MonthlyEventPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.ScreenOrder);
        var calendar = panel.m_monthlyCalendarController = new();
        var close = Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out var back).With(out panel.m_closeButton);
        close.Add(new BackKey(back));

        return new("MonthlyEventPanel", rect: UiRect.Fill())
        {
            panel,
            calendar,
            (calendar.m_swipeDetector = new() { m_swipeDetectionMagnitude = 0.15f }),
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Landscape(),
            Header(calendar.m_headerWidget = new()),
            Month(calendar.m_bundleWidget = new()),
            Download(calendar.m_downloadWidget = new()),
            close,
        };
    }

    static UiRect CardPlace() => UiRect.Box(CardWidth, CardHeight, 0, -CardTop - CardHeight / 2, Anchor.Top, Anchor.Center);

    /// <summary>Where the menu has its own.</summary>
    static UiRect ButtonPlace() => UiRect.Box(780, 220, 0, 210, Anchor.Bottom);

    /// <summary>The arrows stand together: at the left edge, where other screens have the way back, one of them would be taken for it.</summary>
    static Node Header(MonthlyCalendarHeaderWidget header) => new("Header", rect: UiRect.Row(170, -270, left: 50, right: 50))
    {
        header,
        new Node("Arrows", rect: UiRect.Box(244, 112, anchor: Anchor.Right))
        {
            new RowLayout { Alignment = Anchor.Right, Spacing = 20 },
            Kit.IconButton("chevron-left", UiRect.Box(112, 112), out _).With(out header.m_previousButton),
            Kit.IconButton("chevron-right", UiRect.Box(112, 112), out _).With(out header.m_nextButton),
        },
        new Node("Names", rect: UiRect.Fill(left: 20, right: 264))
        {
            (header.m_layoutGroup = new VerticalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Start }),
            Kit.Text("", 76, out header.m_monthText, FontWeight.ExtraBold, rect: UiRect.Box(690, 100), alignment: HorizontalAlignment.Left).OneLine(),
            Kit.Text("", 40, out header.m_bundleText, FontWeight.SemiBold, Kit.Ink.WithAlpha(0.75f), UiRect.Box(690, 56), HorizontalAlignment.Left).OneLine(),
        },
    };

    static Node Month(MonthlyCalendarBundleWidget month)
    {
        month.m_monthlyCellsView = [.. Enumerable.Range(0, Columns * Rows).Select(_ => new MonthlyCellView())];
        month.m_effectPoint = new("Picture", rect: UiRect.Box(Columns * Tile, Rows * Tile, 0, Margin + Rows * Tile / 2, Anchor.Bottom, Anchor.Center))
        {
            new Node("Image", rect: UiRect.Fill(Gap, Gap, Gap, Gap)) { (month.m_picture = new RevealedPicture { Color = Color.Clear, RaycastTarget = false }) },
            // A border that is wider than the gap around the picture rounds its corners.
            new Node("Mount", rect: UiRect.Fill(-20, -20, -20, -20))
            {
                new Shape { Color = Color.Clear, Corners = Kit.CardCorner, BorderColor = Kit.CardColor, BorderWidth = 20 + Gap + 1, RaycastTarget = false },
            },
            Cover(Anchor.Top, out month.m_monthlyCellsPlugTop),
            Cover(Anchor.Bottom, out month.m_monthlyCellsPlugDown),
            new Node("Days", rect: month.m_cellsRoot = UiRect.Box(Columns * Tile, Rows * Tile)) { month.m_monthlyCellsView.Select(Cell) },
        };
        month.m_frame = Kit.Card(CardPlace(), month.m_effectPoint, new Node("Week", rect: UiRect.Fill()) { Enumerable.Range(0, Columns).Select(Weekday) });
        var arrival = Arrival(month.m_frame);
        month.m_showTweens = [arrival];

        var description = Kit.Text("", 40, out month.m_descriptionText, FontWeight.Italic, Kit.SoftInk, UiRect.Row(240, -CardTop - CardHeight - 50, left: 90, right: 90));
        month.m_descriptionText.WordWrap = true;

        return new("Month", rect: UiRect.Fill())
        {
            month,
            arrival,
            month.m_frame,
            description,
            DayButton(month.m_playButton = new(), Kit.Teal, Kit.TealEdge, Kit.Text("", 38, out var action, FontWeight.SemiBold, Color.White), action),
            DayButton(month.m_rewardedButton = new(), Kit.Gold, Kit.GoldEdge, NoticeLabel.Create("shop.watch", "Start", 38, Kit.Ink)),
            Kit.MainButton(ButtonPlace(), out _, Kit.ButtonText("monthly.to_menu", size: 66)).With(out month.m_menuButton).AsDefault(),
        };
    }

    static TweenBounceComponent Arrival(Node card) => new()
    {
        m_scaleRoot = card,
        m_bounceInParameters = new TweenScaleParameters { Scale = new(0.94f) }.Lasting(0, TweenEase.Linear),
        m_bounceOutParameters = Kit.PopIn(),
    };

    static Node Weekday(int column) =>
        Kit.Text($"weekday.{Terms.Week[column]}", 30, FontWeight.Bold, Kit.SoftInk, UiRect.Box(Tile, Weekdays - 12, Margin + column * Tile, -12, Anchor.TopLeft));

    /// <summary>Hides the half row that five weeks leave free.</summary>
    static Node Cover(Vector2 anchor, out Graphic cover) => new("Cover", rect: UiRect.Box(Columns * Tile, Tile / 2, anchor: anchor))
    {
        new CanvasGroup { Alpha = Kit.Veil },
        (cover = new Image { Color = Kit.CardColor, RaycastTarget = false }),
    };

    static Node Cell(MonthlyCellView cell, int index)
    {
        var ring = new Image(Resources.Load<Sprite>("ring")) { RaycastTarget = false };
        var face = new Node("Face", rect: UiRect.Fill())
        {
            (cell.m_canvasGroup = new CanvasGroup()),
            new Image { Color = Kit.CardColor.WithAlpha(Kit.Veil), RaycastTarget = false },
            (cell.m_lockRoot = Kit.Box(UiRect.Fill(Gap, Gap, Gap, Gap), Kit.PaleInk.WithAlpha(0.12f), 26,
                Kit.Text("", 38, out cell.m_closedDayText, FontWeight.SemiBold, Kit.Ink.WithAlpha(0.75f)))),
            (cell.m_contentRoot = new Node("Content", rect: UiRect.Fill(Gap, Gap, Gap, Gap))
            {
                (cell.m_internalBackground = new Shape { Corners = 26 }),
                new Node("Track", rect: UiRect.Box(100, 100)) { (cell.m_progressBackground = ring) },
                Ring(out cell.m_progressImage),
                Kit.Text("", 42, out cell.m_dayNumberText, FontWeight.Bold),
                (cell.m_button = new Button { Transition = ControlTransition.None }),
            }.Lit(26)),
        };
        var gift = Kit.Icon("gift", UiRect.Box(36, 36, -12, -12, Anchor.TopRight), Kit.Plum);
        face.Add(gift);

        var (row, column) = Math.DivRem(index, Columns);
        return new("Day", rect: UiRect.Box(Tile, Tile, column * Tile, -row * Tile, Anchor.TopLeft))
        {
            cell,
            (cell.m_albumRewardActivity = new SceneObjectActivity { m_targetSource = gift }),
            face,
            Completion(cell.m_animationController = new()),
        };
    }

    static Node Completion(MonthlyCellAnimationController animation)
    {
        var check = Kit.Icon("check", UiRect.Box(56, 56));
        animation.m_doneIcon = check.GetComponent<Graphic>()!;
        animation.m_scaleRoot = Kit.Box(UiRect.Fill(Gap, Gap, Gap, Gap), Kit.Gold, 26, Ring(out animation.m_progressImage), check);
        return new("Completion", active: false, rect: UiRect.Fill())
        {
            animation,
            (animation.m_canvasGroup = new CanvasGroup()),
            new Image { Color = Kit.CardColor, RaycastTarget = false },
            animation.m_scaleRoot,
        };
    }

    static Node Ring(out Image image) => new("Progress", rect: UiRect.Box(100, 100))
    {
        (image = new Image(Resources.Load<Sprite>("ring")) { Type = ImageType.Filled, FillOrigin = 2, RaycastTarget = false }),
    };

    /// <param name="action">Says below the day what the button does.</param>
    static Node DayButton(MonthlyDayButtonWidget widget, Color color, Color edge, Node action, Glyphora? actionText = null)
    {
        var button = Kit.RaisedButton(ButtonPlace(), color, edge, out _,
            Kit.Text("", 76, out widget.m_dayText, FontWeight.ExtraBold, Color.White, UiRect.Row(100, -34)),
            new Node("Action", rect: UiRect.Row(50, 42, 0)) { action }).With(out widget.m_button).AsDefault();
        widget.m_button.m_buttonText = actionText;
        button.Add(widget);
        button.Add((widget.m_albumReward = new()).Build(AlbumRewardWidget.OnCorner));
        return button;
    }

    static Node Download(MonthlyCalendarDownloadWidget widget)
    {
        widget.m_mainState = new("Offer", rect: UiRect.Fill()) { Kit.Text("monthly.not_loaded", 40, color: Kit.SoftInk, rect: UiRect.Box(760, 130, 0, -170)) };
        widget.m_loadingState = new("Loading", rect: UiRect.Fill()) { Kit.Text("monthly.loading", 40, color: Kit.SoftInk, rect: UiRect.Box(760, 130, 0, -170)) };
        var card = Kit.Card(CardPlace(), Kit.Box(UiRect.Box(300, 300, 0, 90), Kit.PaleSky, 64, Kit.Icon("calendar", UiRect.Box(160, 160), Kit.Teal)), widget.m_mainState,
            widget.m_loadingState);
        var arrival = Arrival(card);
        widget.m_showTweens = [arrival];
        return new("Download", active: false, rect: UiRect.Fill())
        {
            widget,
            arrival,
            card,
            Kit.MainButton(ButtonPlace(), out _, Kit.ButtonText("monthly.download", size: 62)).With(out widget.m_downloadButton).AsDefault(),
        };
    }
}
