/*
 * Builds the consent popup and hands its agree and refuse buttons to ConsentFormPanel, which turns
 * a click into an answer.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

sealed class ConsentFormPanelTemplate : Template<ConsentFormPanel>
{
    protected override Node Build(ConsentFormPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("quill", Kit.Teal),
            Kit.Title("consent.title"),
            Kit.Message(out _, "consent.note", 40),
            Kit.MainButton("consent.yes", out panel.m_agreeButton),
            Kit.PlainButton("consent.no", out panel.m_refuseButton));
        // The back key needs the refuse button, which is set only once the popup above is built.
        root.Add(new BackKey(panel.m_refuseButton));
        return root.OverLoadingScreen(panel);
    }
}
