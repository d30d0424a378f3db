/*
 * Builds the name popup and fills the panel's wired members through out parameters, which is why
 * the field is created before its limit and focus behaviour are set.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

sealed class ChangeUsernamePanelTemplate : Template<ChangeUsernamePanel>
{
    /// <summary>
    /// Limits the field's own text, which the panel trims only afterwards.
    /// </summary>
    const int LongestName = 22;

    protected override Node Build(ChangeUsernamePanel panel)
    {
        var field = Kit.Field("Player", out panel.m_textEditable);
        panel.m_textEditable.MaxLength = LongestName;
        // Most names are new ones, not longer ones.
        panel.m_textEditable.m_editor.Behaviors.Add(new SelectAllOnFocusBehavior());
        return Kit.Popup(panel, Kit.Title("contest.your_name"), field, Kit.MainButton("contest.keep_name", out _).With(out panel.m_saveButton),
            EventKit.CloseCross(out panel.m_closeButton)).AboveEventPanels(panel);
    }
}
