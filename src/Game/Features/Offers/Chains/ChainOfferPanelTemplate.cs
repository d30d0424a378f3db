/*
 * Builds the popup for ChainOfferPanel and fills its wired fields on the way. The steps are not
 * made here: the panel adds them to the empty content row when it is shown.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

sealed class ChainOfferPanelTemplate : Template<ChainOfferPanel>
{
    protected override Node Build(ChainOfferPanel panel)
    {
        // Only the height follows the steps; the panel recalculates it once they are listed.
        var content = new Node("Steps", rect: panel.m_contentRoot = UiRect.Row(0)) { (panel.m_contentFitter = new() { AdaptHorizontal = false, Padding = new(Bottom: 30) }) };
        // A child of the list and not of its content, so it stays in place while the steps scroll.
        // Tick decides when it is seen.
        var focus = Kit.IconButton("flag", UiRect.Box(104, 104, 0, 10, Anchor.Bottom), out _).With(out panel.m_focusOnBeginButton);
        focus.ActiveSelf = false;
        var close = Kit.TextButton("offer.later", out var back).With(out panel.m_closeButton);
        close.Add(new BackKey(back));
        var popup = Kit.BadgePopup(panel, Kit.Badge("gift", Kit.Plum),
            Kit.Title("chain.title"),
            new Node("Time", rect: UiRect.Box(100, 76))
            {
                Kit.Box(UiRect.Box(300, 76), Kit.Paper, Corners.Round,
                    Kit.Icon("clock", UiRect.Box(44, 44, 26, anchor: Anchor.Left), Kit.Plum),
                    CountdownText.Create(40, Kit.Ink, UiRect.Fill(left: 70, right: 16), out panel.m_timer)),
            },
            // It ends with the link below a step, which shows that there are more.
            new Node("List", rect: panel.m_viewport = UiRect.Box(100, 4 * ChainOfferWidget.Pitch))
            {
                new TouchArea(), new RectMask(), new ScrollRect { Content = content.Rect, Movement = ScrollMovement.Clamped }, content, focus,
            },
            panel.m_notice = Kit.Message(out _, size: 36).WithStoreNotice(),
            close);
        // The close button is the default until the panel's Tick finds a step's button to take its
        // place.
        panel.m_defaultButton = back;
        return popup;
    }
}
