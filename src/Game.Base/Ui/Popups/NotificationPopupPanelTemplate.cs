/*
 * Builds the card of a short notice, with its animations for coming and going. Build fills the
 * panel's wired fields; the panel itself later sets the text and moves m_place. The animation
 * works on the card's own rect inside that place, so the height chosen by the panel and the slide
 * don't overwrite each other.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Popups;

sealed class NotificationPopupPanelTemplate : Template<NotificationPopupPanel>
{
    protected override Node Build(NotificationPopupPanel panel)
    {
        panel.m_layerOrder = Kit.NoticeOrder;
        var message = Kit.Message(out panel.m_message, size: 42);
        (panel.m_message.Color, panel.m_message.Padding) = (Kit.CardColor, default);
        // Kept in locals because the card and the animation must share the same instances. With
        // BlocksRaycasts off, the card doesn't catch touches meant for what lies beneath.
        var (rect, group) = (UiRect.Box(900, 100, anchor: Anchor.Top), new CanvasGroup { BlocksRaycasts = false });
        var card = new Node("Notice", rect: rect)
        {
            group,
            new Shape { Color = Kit.Ink, Corners = 44, Shadow = new(Kit.Ink.WithAlpha(0.25f), new(0, -10), 40) },
            new ColumnLayout { Padding = new(50, 36, 50, 36), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            message,
        };
        return new Node("NotificationPopupPanel", rect: UiRect.Fill())
        {
            panel, new MayCover("It goes by itself."), new Node("Place", rect: panel.m_place = UiRect.Row(0)) { card },
        }.Animate(panel,
            new CustomUIPanelCombinedAnimation(
                new CustomUIAlphaAnimation(group, Kit.Fade(1), Kit.Fade(0)),
                new CustomUIAnchoredPositionAnimation(rect, Kit.Slide(0, 0), Kit.Slide(0, 170, TweenEase.InQuad))));
    }
}
