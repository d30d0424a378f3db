/*
 * Builds the popup of the offer with its card switched off and the gift beside it, and wires the
 * panel's fields on the way.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

sealed class SessionBoosterActivationPanelTemplate : Template<SessionBoosterActivationPanel>
{
    protected override Node Build(SessionBoosterActivationPanel panel)
    {
        var popup = Kit.BadgePopup(panel, Kit.Badge("clock", Kit.Teal),
            Kit.Title("session.title"),
            SessionBoosterTemplates.List(out panel.m_boosterPopupWidget),
            Kit.MainButton("booster.take", out _).With(out panel.m_yesButton),
            Kit.TextButton("result.no_thanks", out _).With(out panel.m_noButton));
        // The card is found as the parent of the yes button, so the popup must be built first.
        panel.m_card = panel.m_yesButton.Node.Parent!;
        panel.m_card.ActiveSelf = false;
        popup.FindBelow<WindowGround>(inactive: true)!.Node.GetComponent<CanvasGroup>()!.Alpha = Kit.DimWithoutCard;
        // The gift is added to the card's parent, not to the card: as a child it would be hidden
        // along with it.
        panel.m_card.Parent!.Add(RewardTemplates.Gift("session.title", out panel.m_rewardGiftWidget));
        // Above the popup of a defeat, with which it may come.
        (panel.m_layerOrder, panel.m_defaultButton) = (Kit.NoticeOrder, panel.m_rewardGiftWidget.m_openButton);
        return popup;
    }
}
