/*
 * Builds the popup for a player without hints: a badge, two texts, and buttons to pay with a
 * skip-it, watch a video or decline. Build fills the panel's wired fields, to which the presenter
 * later subscribes.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

sealed class HintsRefillBySkipItPanelTemplate : Template<HintsRefillBySkipItPanel>
{
    protected override Node Build(HintsRefillBySkipItPanel panel)
    {
        var close = Kit.TextButton("result.no_thanks", out var back).With(out panel.m_closeButton);
        // The back key acts through the refusing button, so it needs no handling of its own.
        close.Add(new BackKey(back));
        var popup = Kit.BadgePopup(panel, Kit.Badge("bulb", Kit.Teal),
            Kit.Title("skipit.no_hints"),
            Kit.Note("skipit.no_hints_note", lines: 2),
            SkipItButtonWidget.Create(UiRect.Box(100, 170), "skipit.use", out panel.m_skipItButtonWidget),
            Kit.SecondButton(UiRect.Box(100, 170), out _, NoticeLabel.Create("offer.watch", "shop.take")).With(out panel.m_adButtonWidget),
            close);
        // The node is looked up by name and must exist in what BadgePopup returns.
        popup.FindName("popup_scale_root")!.Add(SkipItsCounterWidget.Create(
            UiRect.Box(SkipItsCounterWidget.Width, 112, 40, -56, Anchor.TopLeft), SkipItPlacementType.BuyHintOnLevel, HintsRefillBySkipItPresenter.PopupId, priority: 1, out _));
        return popup;
    }
}
