/*
 * Builds the announcer's popup: a card at the bottom with an optional title, the message and a
 * button that covers it all. It fills in the fields that AnnouncerPopupPanel animates and listens
 * to, so the panel depends on each of them being set here.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Play;

/// <summary>Between the buttons over the keys: there it lies on nothing that the player looks at or presses.</summary>
sealed class AnnouncerPopupPanelTemplate : Template<AnnouncerPopupPanel>
{
    const float Width = 560;

    protected override Node Build(AnnouncerPopupPanel panel)
    {
        panel.m_layerOrder = Kit.PopupOrder;
        var title = Kit.Text("", 34, out panel.m_difficultyTitleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 46)).OneLine();
        var message = Kit.Message(out panel.m_messageText, size: 34);
        panel.m_messageText.Padding = default;
        var card = Kit.Card(UiRect.Box(Width, 190, anchor: Anchor.Bottom, pivot: Anchor.Bottom), title, message);
        card.Add(panel.m_canvasGroup = new CanvasGroup());
        card.Add(new ColumnLayout { Padding = new(24, 18, 24, 18), ControlsWidth = true, ExpandsWidth = true });
        // The height follows the content, so the card shrinks when the panel hides the title.
        card.Add(new SizeFitter { Height = SizeFit.Preferred });
        // Fills the whole card, so a tap anywhere on it dismisses the note. IgnoresLayout keeps
        // the column from giving it a row of its own.
        card.Add(new Node("Tap", rect: UiRect.Fill())
        {
            new LayoutElement { IgnoresLayout = true }, new TouchArea(), (panel.m_hideButton = new Button { Transition = ControlTransition.None, Navigation = default }),
        });
        // The card moves, not the root, which fills the screen. The panel's start and end
        // positions are therefore measured from the card's bottom anchor.
        panel.m_moveTransform = card.Rect!;
        return new Node("AnnouncerPopupPanel", rect: UiRect.Fill())
        {
            panel,
            new MayCover("It goes by itself."),
            card,
        };
    }
}
