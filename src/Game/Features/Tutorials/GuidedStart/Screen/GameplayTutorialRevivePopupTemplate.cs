/*
 * Builds the node tree of the revive popup and fills the panel's wired fields with the button, the
 * header, the mask and the hand, which the panel then uses without creating anything itself.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Tutorials;

sealed class GameplayTutorialRevivePopupTemplate : Template<GameplayTutorialRevivePopup>
{
    protected override Node Build(GameplayTutorialRevivePopup panel)
    {
        var revive = Kit.MainButton("play.one_more_try", out var button).With(out panel.m_reviveButton);
        revive.Add(new BackKey(button));
        // Has no size, because the hand needs just a position. As a child of the button it moves
        // along with it, offset by (300, -30).
        revive.Add(new Node("Hand", rect: panel.m_reviveButtonTutorPoint = UiRect.Box(0, 0, 300, -30)));
        // The header starts empty: ShowPanel sets its translated text.
        var popup = Kit.BadgePopup(panel, Kit.Badge("cross-bold", Kit.Coral),
            Kit.Text("", 64, out panel.m_headerText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            Kit.Message(out _, "guide.revive_note", 40),
            revive);
        panel.m_maskRoot = Kit.LitPlace(popup);
        popup.Add((panel.m_handController = Template.Of<TutorialHandTemplate>().Create()).Node);
        return popup;
    }
}
