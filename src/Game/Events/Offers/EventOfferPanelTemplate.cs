using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <param name="title">A term.</param>
abstract class EventOfferPanelTemplate<T>(string title) : Template<T> where T : BaseEventOfferPanel, new()
{
    protected override Node Build(T panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("cart", Kit.Plum).Colored("accent_color"),
        [
            Kit.Title(title),
            new Node("Time", rect: UiRect.Box(100, 76))
            {
                Kit.Box(UiRect.Box(300, 76), Kit.Paper, Corners.Round,
                    Kit.Icon("clock", UiRect.Box(44, 44, 26, anchor: Anchor.Left), Kit.Plum).Colored("accent_color"),
                    Kit.Text("", 38, out panel.m_timerText, FontWeight.Bold, rect: UiRect.Fill(left: 70, right: 16)).OneLine()),
            },
            EventKit.Stage(UiRect.Box(100, 280), RewardTemplates.Row(UiRect.Box(560, 200), out panel.m_rewardWidget)).Colored("ground_color"),
            Kit.Text("", 38, out panel.m_saleText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 54)).OneLine(),
            .. ShopKit.PriceButton(out panel.m_purchaseButton),
            Kit.CloseButton(out _, "offer.later").With(out panel.m_closeButton),
        ]);
        root.Add(panel.m_canvasGroup = new CanvasGroup());
        return root.AboveEventPanels(panel);
    }
}
