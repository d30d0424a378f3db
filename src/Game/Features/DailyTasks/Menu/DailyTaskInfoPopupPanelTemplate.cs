/*
 * Builds the nodes of the score popup and stores its two texts and its close button in the panel,
 * which fills them when it is shown.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.DailyTasks;

sealed class DailyTaskInfoPopupPanelTemplate : Template<DailyTaskInfoPopupPanel>
{
    protected override Node Build(DailyTaskInfoPopupPanel panel)
    {
        var close = Kit.MainButton("tasks.ok", out var button).With(out panel.m_closeButtonWidget);
        // The back key is given the same button, so both ways of closing go through one control.
        close.Add(new BackKey(button));
        return Kit.BadgePopup(panel, Kit.Badge("spark", Kit.Gold),
            Kit.Text("", 76, out panel.m_targetIqText, FontWeight.ExtraBold, rect: UiRect.Box(100, 96)),
            Kit.Text("", 40, out panel.m_infoText, FontWeight.SemiBold, Kit.Teal, UiRect.Box(100, 112)).WithEvenLines(),
            Kit.Note("tasks.rule", lines: 4),
            close);
    }
}
