/*
 * Builds the full-screen panel that shows a Notice: a card with picture, title and words, a
 * progress bar, and a button each to continue and to leave. Build makes the controls and stores
 * them in the panel's fields in the same pass, so that the panel can reach them afterwards.
 * Picture, title and words are still empty when it returns.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.LocalServices;

sealed class NoticeTemplate : Template<Notice>
{
    protected override Node Build(Notice panel)
    {
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.CoverOrder + 1, new UIAnimationAlpha(Kit.ArriveTime));
        // Both buttons are made ahead of the tree, because the back keys and the default button
        // below take them from the fields that these calls fill.
        var next = Kit.MainButton("common.continue", out panel.m_continueButton, UiRect.Box(780, 170, 0, 380, Anchor.Bottom));
        var leave = Kit.TextButton("notice.leave", out panel.m_leaveButton, UiRect.Box(780, 100, 0, 230, Anchor.Bottom));
        next.Add(new BackKey(panel.m_continueButton));
        leave.Add(new BackKey(panel.m_leaveButton));
        panel.m_defaultButton = panel.m_continueButton;
        return new("Notice", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.Text("notice.board", 38, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(60, -230)),
            Kit.Card(UiRect.Box(920, 1180, 0, -360, Anchor.Top),
                new Node("Front", rect: UiRect.Box(840, 640, 0, -40, Anchor.Top)) { (panel.m_picture = new Image()) },
                Kit.Text("", 64, out panel.m_title, FontWeight.ExtraBold, rect: UiRect.Row(96, -740, left: 60, right: 60)).OneLine(),
                Kit.Text("", 44, out panel.m_words, color: Kit.SoftInk, rect: UiRect.Row(260, -850, left: 80, right: 80))),
            // On the card's edge, as a pin holds it.
            Kit.Box(UiRect.Box(44, 44, 0, -338, Anchor.Top), Kit.Coral, Corners.Round),
            Kit.Progress(UiRect.Box(700, 22, 0, 630, Anchor.Bottom), out panel.m_progress),
            next,
            leave,
        };
    }
}
