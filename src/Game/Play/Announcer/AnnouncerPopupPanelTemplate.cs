using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Play;

sealed class AnnouncerPopupPanelTemplate : Template<AnnouncerPopupPanel>
{
    protected override Node Build(AnnouncerPopupPanel panel)
    {
        panel.m_layerOrder = Kit.PopupOrder;
        var title = Kit.Text("", 44, out panel.m_difficultyTitleText, FontWeight.ExtraBold, Kit.Coral, UiRect.Box(100, 60));
        var message = Kit.Message(out panel.m_messageText);
        panel.m_messageText.Padding = default;
        var card = Kit.Card(UiRect.Box(900, 200, anchor: Anchor.Bottom, pivot: Anchor.Bottom), title, message);
        card.Add(panel.m_canvasGroup = new CanvasGroup());
        card.Add(new ColumnLayout { Padding = new(60, 40, 60, 40), Spacing = 10, ControlsWidth = true, ExpandsWidth = true });
        card.Add(new SizeFitter { Height = SizeFit.Preferred });
        panel.m_moveTransform = card.Rect!;
        return new Node("AnnouncerPopupPanel", rect: UiRect.Fill())
        {
            panel,
            card,
            new Node("Tap", rect: UiRect.Fill()) { new TouchArea(), (panel.m_hideButton = new Button { Transition = ControlTransition.None }) },
        };
    }
}
