using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

sealed class AlbumEventPanelTemplate : Template<AlbumEventPanel>
{
    static UiRect Way => UiRect.Box(780, 180, 0, 130, Anchor.Bottom);

    protected override Node Build(AlbumEventPanel panel)
    {
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.ScreenOrder);
        var (categories, cards) = (panel.m_categories, panel.m_cards) = (new(), new());
        return new("AlbumEventPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.FarTown(),
            Side(categories, itemsTop: 750,
                EventKit.Timer(UiRect.Row(56, -310), out categories.m_eventTimerWidget),
                AlbumKit.Bars(UiRect.Box(960, 280, 0, -420, Anchor.Top), out categories.m_progressBarWidget, out categories.m_wildCardProgressWidget),
                Kit.Text("album.description", 38, color: Kit.SoftInk, rect: UiRect.Row(110, 490, 0, left: 100, right: 100)).WithEvenLines(),
                Kit.MainButton(Way, out _, Kit.ButtonText("Play", size: 66)).With(out categories.m_playButtonWidget)),
            Side(cards, itemsTop: 630,
                Kit.Card(UiRect.Box(960, 170, 0, -380, Anchor.Top), (cards.m_progressBarWidget = new()).Build(UiRect.Fill(44, 30, 50, 30))),
                Kit.PlainButton(Way, out _, Kit.ButtonText("album.all_pages", Kit.Teal, 56)).With(out cards.m_backButtonWidget)),
            Kit.IconButton("question", UiRect.Box(96, 96, -156, -56, Anchor.TopRight), out _).With(out panel.m_infoPopupButtonWidget),
            Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out _).With(out panel.m_homeButtonWidget),
        };
    }

    static Node Side<TItem>(AlbumEvenPanelPageController<TItem> side, float itemsTop, params IEnumerable<Node> parts) where TItem : AlbumPageItem =>
        new("Side", active: false, rect: UiRect.Fill())
        {
            side,
            (side.m_groupAlpha = new CanvasGroup()),
            Kit.Text("", 76, out side.m_titleText, FontWeight.ExtraBold, rect: UiRect.Row(104, -200, left: 60, right: 60)).OneLine(),
            (side.m_itemsRoot = new("Items", rect: UiRect.Box(0, 0, 0, -itemsTop, Anchor.Top))),
            Flipper(side.m_pagesFlipperWidget = new()),
            parts,
        };

    static Node Flipper(PagesFlipperWidget flipper)
    {
        flipper.m_markersLayoutGroup = new() { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center, Spacing = 22 };
        return new("Flipper", rect: UiRect.Box(780, 112, 0, 364, Anchor.Bottom))
        {
            flipper,
            new Node("Dots", rect: UiRect.Box(520, 40)) { flipper.m_markersLayoutGroup },
            Kit.IconButton("chevron-left", UiRect.Box(112, 112, anchor: Anchor.Left), out _).With(out flipper.m_previousPageButton),
            Kit.IconButton("chevron-right", UiRect.Box(112, 112, anchor: Anchor.Right), out _).With(out flipper.m_nextPageButton),
        };
    }
}
