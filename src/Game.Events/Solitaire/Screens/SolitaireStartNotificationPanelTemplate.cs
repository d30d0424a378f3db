/*
 * Builds the start popup: a fan of cards and the gift's plate on one stage, with the analytics and
 * the animation added to the root. The cards are the fan's children, while the gift is a separate
 * node that the animation adds to its wave itself.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Solitaire;

sealed class SolitaireStartNotificationPanelTemplate : Template<SolitaireStartNotificationPanel>
{
    protected override Node Build(SolitaireStartNotificationPanel panel)
    {
        var fan = SolitaireEventTutorialPanelTemplate.Fan();
        var animation = new SolitaireStartNotificationPanelAnimation
        {
            m_panel = panel, m_analytics = SolitaireEventTutorialPanel.CreateAnalytics(), m_cardsMovementRoots = fan.Children,
        };
        // The animation must exist by now, because the text of the plate is written straight into
        // its field.
        animation.m_giftMovementRoot = Kit.Box(UiRect.Box(520, 76, 0, -20, Anchor.Bottom), Kit.Plum, Corners.Round, Kit.ButtonText("", out animation.m_giftLevelSource, size: 36));
        var root = panel.Build(EventKit.Stage(UiRect.Box(100, 380), fan, animation.m_giftMovementRoot));
        root.Add(animation.m_analytics);
        root.Add(animation);
        return root;
    }
}
