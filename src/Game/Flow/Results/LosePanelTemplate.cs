/*
 * Builds one popup layout for two kinds of lose panel, which differ in the button text that their
 * subclasses return. The out arguments wire the buttons and the timer's parts into the panel while
 * the nodes are being made.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

abstract class LosePanelTemplate<T> : Template<T> where T : LosePanel, new()
{
    protected abstract string ReviveText { get; }

    /// <summary>
    /// Both main buttons are built with the same text; the panel's Initialize later leaves active
    /// the one that m_isReviveButtonSmall asks for.
    /// </summary>
    protected override Node Build(T panel)
    {
        // Created ahead of the popup, because its text and progress bar are wired into it among
        // the popup's children.
        var timer = panel.m_timerWidget = new TimerWidget();
        return Kit.Popup(panel,
            Kit.Title("result.try_again"),
            new Node("Timer", rect: UiRect.Box(100, 130))
            {
                timer,
                Kit.Text("", 56, out timer.m_text, FontWeight.Bold, rect: UiRect.Fill(bottom: 50)),
                Kit.Progress(UiRect.Box(600, 36, anchor: Anchor.Bottom), out timer.m_progress),
            },
            Kit.MainButton(ReviveText, out panel.m_reviveDefaultButton),
            Kit.MainButton(ReviveText, out panel.m_reviveSmallButton, UiRect.Box(100, 120)),
            Kit.TextButton("result.no_thanks", out panel.m_closeButton));
    }
}

/// <summary>Kept for its name: players meet the <see cref="RevivePopup"/>.</summary>
sealed class LosePanelTemplate : LosePanelTemplate<LosePanel>
{
    protected override string ReviveText => "result.watch_and_restart";
}

sealed class RestartPanelTemplate : LosePanelTemplate<RestartPanel>
{
    protected override string ReviveText => "common.start_again";
}
