/*
 * Builds the language popup around a list that is empty at first; ChangeLanguagePanel.ShowPanel
 * adds the rows to m_contentParent. The column layout stacks them, and the size fitter lets the
 * list's height follow their number.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class ChangeLanguagePanelTemplate : Template<ChangeLanguagePanel>
{
    protected override Node Build(ChangeLanguagePanel panel) => Kit.BadgePopup(panel, Kit.Badge("globe", Kit.Teal),
        Kit.Title("settings.language"),
        panel.m_contentParent = new("Languages", rect: UiRect.Box(100, 100))
        {
            new ColumnLayout { Spacing = 8, ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
        },
        Kit.Message(out _, "language.note", size: 36),
        Kit.MainButton("common.continue", out panel.m_applyButton),
        Kit.CloseButton(out panel.m_closeButton));
}
