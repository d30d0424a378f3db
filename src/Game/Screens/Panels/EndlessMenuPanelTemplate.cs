using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

sealed class EndlessMenuPanelTemplate : Template<EndlessMenuPanel>
{
    protected override Node Build(EndlessMenuPanel panel)
    {
        panel.m_panelAnimation = new UIAnimationAlpha(Kit.ArriveTime);
        panel.m_layerOrder = Kit.ScreenOrder;
        var logo = new MenuLogoWidget();
        var events = EventEnterButtonTemplates.Row(new(60, -660), out var eventButtons, last: ChainOffersButton.Create());
        panel.m_uiWidgets = [logo, eventButtons, panel.m_endlessModeWidget = new EndlessModeWidget()];
        var campaign = EndlessMode(panel.m_endlessModeWidget);
        var month = MonthlyCardTemplate.Build(out panel.m_monthlyEventPopup);
        var chapter = panel.m_monthlyEventPopup.m_standIn = Chapter(panel.m_endlessModeWidget.m_chapterCard = new());
        var tasks = DailyTaskMenuTemplate.Build(UiRect.Box(960, 324, 0, -290, Anchor.Top), out var taskWidget);
        panel.m_uiWidgets.Add(taskWidget);
        panel.m_defaultButton = panel.m_endlessModeWidget.m_startButtonWidget.m_targetButton;
        return new("EndlessMenuPanel", rect: UiRect.Fill())
        {
            panel,
            new BannerRoom(),
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Landscape(),
            new Node("Logo", rect: UiRect.Row(140, -300)) { logo, Kit.GameName(UiRect.Box(868, 140)) },
            events,
            tasks,
            campaign,
            new Node("Cards", rect: UiRect.Box(960, MenuCard.Height, 0, 600, Anchor.Bottom))
            {
                new RowLayout { Spacing = 20, ControlsWidth = true }, chapter, month, (panel.m_cards = new(ScreenPlace.MenuCards)),
            },
            SessionBoosterWidget.Create(UiRect.Box(0, 60, 0, -166, Anchor.Top), isInLevel: false, height: 60),
            GameplayTutorialMenuHandWidget.Over(panel.m_defaultButton.Node, out panel.m_gameplayTutorialMenuHandWidget),
            // Over the hand, which would cover what a locked button says.
            MenuFooterTemplate.Build(panel),
            // Where there is a pass, that is offered instead.
            ShopKit.OfferButton<NoAdsButtonController, NoAdsButtonWidget>("no-notices", UiRect.Box(0, 60, -40, -166, Anchor.TopRight), "main", "shop.no_ads"),
            ShopKit.OfferButton<VipSubscriptionButtonController, VipSubscriptionButtonWidget>("anchor", UiRect.Box(0, 60, -40, -166, Anchor.TopRight), "main", "vip.name"),
            FooterInAppHintShopButtonWidget.Create(UiRect.Box(96, 96, -156, -56, Anchor.TopRight), panel.m_footerButtons),
            Kit.IconButton("gear", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out _).With<SettingsButtonWidget>(out _),
            new Node("Parts", rect: UiRect.Fill()) { (panel.m_parts = new(ScreenPlace.Menu)) },
        };
    }

    static Node EndlessMode(EndlessModeWidget widget)
    {
        var button = new EndlessModeStartButtonWidget();
        widget.m_startButtonWidget = button;
        widget.m_startButtonRoot = new("Next", rect: UiRect.Fill()) { StartButton(widget, button) };
        return new("Campaign", rect: UiRect.Row(340, 248, 0)) { widget, widget.m_startButtonRoot, NoLevels(widget.m_noEndlessLevelsRoot = new()) };
    }

    static Node Chapter(ChapterCardWidget widget)
    {
        var card = MenuCard.Wide(
            MenuCard.Tile(Kit.PaleSky,
                MenuCard.Icon("book", Kit.Teal),
                new Node("Portrait", rect: UiRect.Fill()) { (widget.m_portrait = new Shape { Corners = 32, RaycastTarget = false }) }),
            MenuCard.Title("", -46, out widget.m_titleText),
            // Beside another card there is room for half of it in a line.
            Kit.Text("", 34, out widget.m_speakerText, color: Kit.SoftInk, rect: UiRect.Row(96, -106, left: MenuCard.Left, right: MenuCard.Right),
                alignment: HorizontalAlignment.Left));
        (widget.m_speakerText.WordWrap, widget.m_speakerText.VerticalAlignment) = (true, VerticalAlignment.Top);
        card.Add(widget);
        return card;
    }

    static Node StartButton(EndlessModeWidget mode, EndlessModeStartButtonWidget widget)
    {
        const float Width = 780, Height = 220, PartHeight = 56;
        var rect = UiRect.Box(Width, Height, anchor: Anchor.Bottom);
        mode.m_makeRoom = new RectActivity { m_targetSource = rect, m_sizeDeltas = new(new(Width, Height + PartHeight), new(Width, Height)) }.SetActive;
        var root = Kit.MainButton(rect, out var button,
            new Node("Number", rect: UiRect.Row(100, -34))
            {
                Kit.Text("", 76, out widget.m_levelNumberText, FontWeight.ExtraBold, Color.White, UiRect.Fill(30, 0, 30, 0)).OneLine(),
            },
            new Node("Play", rect: UiRect.Row(50, -128)) { Kit.Text("", 38, out widget.m_playText, FontWeight.SemiBold, Color.White) }).Glaring();
        (widget.m_targetButton, widget.m_showAtStart, widget.m_showAtEnable) = (button, false, false);
        root.AsDefault().Add(widget);
        // Not on the button's face, which greys everything on it while a level is being started.
        root.Add(Badge(out widget.m_levelModeContainer));
        root.Add(new Node("Parts", rect: UiRect.Fill()) { (mode.m_parts = new(ScreenPlace.CampaignButton)) });
        root.Add(new AlbumEventEndlessLevelsRewardWidget().Build(AlbumRewardWidget.OnCorner));
        return root;
    }

    /// <summary>Sits on the upper edge of the button, and tells of a level that is out of the ordinary.</summary>
    public static Node Badge(out StartLevelModeContainer container)
    {
        var label = Kit.Text("", 32, out var text, FontWeight.Bold, Color.White, UiRect.Box(100, 44));
        label.Add(new ManualPreferredSizeFitter { HorizontalSizing = ManualSizingMode.FitContent, VerticalSizing = ManualSizingMode.Fixed });
        var ground = new Shape { Corners = Corners.Round, RaycastTarget = false };
        var layout = new HorizontalManualLayoutGroup { HorizontalSizing = ManualSizingMode.FitContent, CrossAlignment = CrossAxisAlignment.Center };
        var view = new LevelModeDifficultyWidget
        {
            m_labelLayoutGroup = layout, m_titleText = text, m_images = [ground],
            m_difficultyVisualDatas =
            [
                // Near the colours in which such levels are played.
                new(ELevelDifficulty.Hard, Color.Hex("AE5D1D"), "difficulty.hard", 34),
                new(ELevelDifficulty.VeryHard, Color.Hex("9A4076"), "difficulty.very_hard", 34),
            ],
        };
        var presenter = new DifficultiesStartLevelModePresenter { m_view = view };
        var masterMind = MasterMindStartLevelWidget.Create(out var masterMindPresenter);
        var parts = new ScreenParts(ScreenPlace.StartBadge);
        container = new StartLevelModeContainer { m_presenters = [presenter, masterMindPresenter], m_parts = parts };
        return new("Badge", rect: UiRect.Box(200, 64, anchor: Anchor.Top, pivot: Anchor.Center))
        {
            container,
            presenter,
            masterMind,
            new Node("Parts", rect: UiRect.Fill()) { parts },
            new Node("View", active: false, rect: UiRect.Box(200, 64)) { view, ground, layout, label },
        };
    }

    static Node NoLevels(NoEndlessLevelsRootWidget widget)
    {
        var refresh = Kit.Icon("restart", UiRect.Box(64, 64), Color.White);
        var loading = Kit.Icon("restart", UiRect.Box(64, 64), Color.White);
        (widget.m_refreshIcon, widget.m_loadingIcon) = (refresh.GetComponent<Graphic>()!, loading.GetComponent<Graphic>()!);
        const float Side = 46, Button = 150;
        return new("NoLevels", active: false, rect: UiRect.Fill())
        {
            widget,
            (widget.m_canvasGroup = new CanvasGroup()),
            Kit.Card(UiRect.Box(960, 276, anchor: Anchor.Bottom),
                Kit.Text("", 46, out widget.m_titleText, FontWeight.Bold, rect: UiRect.Row(70, -50, left: Side, right: Button + 2 * Side), alignment: HorizontalAlignment.Left)
                    .OneLine(),
                Kit.Text("", 34, out widget.m_descriptionText, color: Kit.SoftInk, rect: UiRect.Row(104, -124, left: Side, right: Button + 2 * Side),
                    alignment: HorizontalAlignment.Left),
                Kit.MainButton(UiRect.Box(Button, 130, -Side, anchor: Anchor.Right), out _, refresh, loading).With(out widget.m_refreshButtonWidget).AsDefault()),
        };
    }
}
