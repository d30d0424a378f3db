/*
 * Builds the rating popup and hands its star and decline buttons to the panel. The order of the
 * stars matters, because the panel takes the rating from a star's position in its list.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class RateUsRatingPanelTemplate : Template<RateUsRatingPanel>
{
    protected override Node Build(RateUsRatingPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("heart-full", Kit.Coral),
            Kit.Title("rating.title"),
            Kit.Message(out _, "rating.note"),
            new Node("Stars", rect: UiRect.Box(100, 160)) { Enumerable.Range(-2, 5).Select(Star) },
            Kit.CloseButton(out panel.m_declineButton, "update_popup_skipbutton"));
        // Who presses Enter to get past the result has given no rating.
        panel.m_defaultButton = panel.m_declineButton;
        return root;

        // Places run from -2 to 2 and are 148 apart, so the first star sits at -296, the middle
        // one at 0 and the last at 296.
        Node Star(int place)
        {
            var (button, full) = (new Button { Transition = ControlTransition.None }, Kit.Icon("star-full", UiRect.Box(124, 124), Kit.Gold));
            full.ActiveSelf = false;
            panel.m_stars.Add((button, full));
            // The outline stays on under the full star, so an emptied star can still be seen.
            return new("Star", rect: UiRect.Box(148, 148, place * 148)) { new TouchArea(), button, new ButtonClickSound(), Kit.Icon("star", UiRect.Box(124, 124), Kit.Gold), full };
        }
    }
}
