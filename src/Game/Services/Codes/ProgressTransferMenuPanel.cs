/*
 * Lets the player choose between sending progress and entering a code for it. Either button closes
 * this menu and opens the matching panel through ChangeTo.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>Offers both directions of a transfer.</summary>
public sealed class ProgressTransferMenuPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal Button m_saveButton = null!, m_loadButton = null!, m_closeButton = null!;

    protected override void OnAwake()
    {
        m_saveButton.Clicked += ChangeTo<GetTransferPromocodePanel>;
        m_loadButton.Clicked += ChangeTo<EnterPromoCodePanel>;
        m_closeButton.Clicked += () => InvokeHidePanel();
    }

    void ChangeTo<T>() where T : AbstractUiPanel
    {
        // The menu goes first, so the two panels aren't both left open.
        InvokeHidePanel();
        // With a WayBack on the node, the next panel is opened through it; without one, it is
        // shown directly.
        if (Node.GetComponent<WayBack>() is { } wayBack) wayBack.ShowNext<T>(UIManager).Forget();
        else UIManager.ShowPanel<T>();
    }
}

sealed class ProgressTransferMenuPanelTemplate : Template<ProgressTransferMenuPanel>
{
    protected override Node Build(ProgressTransferMenuPanel panel) => Kit.BadgePopup(panel, Kit.Badge("share", Kit.Teal),
        Kit.Title("settings.progress"),
        Kit.Message(out _, "transfer.note"),
        Kit.MainButton("transfer.save", out panel.m_saveButton),
        Kit.PlainButton("transfer.load", out panel.m_loadButton),
        Kit.CloseButton(out panel.m_closeButton));
}
