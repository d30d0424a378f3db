/*
 * Shows a notice in place of the language choice, with Ok as its one button. The template makes
 * the button and ties the back key to it, and the panel hides itself on the click.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Tells that the language can't be changed in the middle of a level.</summary>
public sealed class FakeChangeLanguagePanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal Button m_okButton = null!;

    protected override void OnAwake() => m_okButton.Clicked += () => InvokeHidePanel();
}

sealed class FakeChangeLanguagePanelTemplate : Template<FakeChangeLanguagePanel>
{
    protected override Node Build(FakeChangeLanguagePanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("globe", Kit.Teal),
            Kit.Title("settings.language"),
            Kit.Message(out _, "language.in_menu"),
            Kit.MainButton("Ok", out panel.m_okButton));
        // This popup has no close button, so the back key is given to Ok. It can be added only
        // once BadgePopup's arguments have created the button.
        panel.m_okButton.Node.Add(new BackKey(panel.m_okButton));
        return root;
    }
}
