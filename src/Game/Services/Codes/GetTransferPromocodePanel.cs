/*
 * Uploads the player's progress and shows the code for fetching it elsewhere. Showing the panel
 * starts GenerateCode, which puts up a placeholder, awaits ProgressTransfer.Send and then shows
 * either the code or a note that it wasn't sent. The copy button is enabled only in the first
 * case.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Sends the progress, anew each time it is shown, and tells its code once the service has it.</summary>
public sealed class GetTransferPromocodePanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal Glyphora m_code = null!, m_note = null!;
    [Wired] internal Button m_copyButton = null!, m_closeButton = null!;

    [Inject] ProgressTransfer Transfer { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        m_copyButton.Clicked += OnCopyCode;
        m_closeButton.Clicked += () => InvokeHidePanel();
        // Not awaited, so the panel opens at once and the upload goes on behind it.
        GenerateCode().Forget();
        base.ShowPanel(showInstant);
    }

    async Task GenerateCode()
    {
        (m_code.Text, m_copyButton.IsInteractable) = ("…", false);
        m_note.SetText(Terms.Translate("transfer.code_note", Folders.Persistent));
        // Null comes back both when the snapshot lacks some of the saves and when the service
        // doesn't take it.
        var code = await Transfer.Send();
        // The player may have closed the panel during the wait, and its texts must not be touched
        // then.
        if (IsDestroyed) return;
        (m_code.Text, m_copyButton.IsInteractable) = (code ?? "—", code is not null);
        if (code is null) m_note.SetText(Terms.Translate("transfer.not_sent"));
    }

    void OnCopyCode()
    {
        // Copies the label itself. That works because the button is off while the label shows "…"
        // or "—".
        GameHost.Current.Platform.Clipboard.Text = m_code.Text;
        UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("common.copied") });
    }
}

sealed class GetTransferPromocodePanelTemplate : Template<GetTransferPromocodePanel>
{
    protected override Node Build(GetTransferPromocodePanel panel) => Kit.BadgePopup(panel, Kit.Badge("key", Kit.Teal),
        Kit.Title("codes.your_code"),
        Kit.Box(UiRect.Box(100, 170), Kit.Paper, 32, Kit.Text("", 40, out panel.m_code, FontWeight.SemiBold, rect: UiRect.Fill(left: 110, right: 110))),
        Kit.Message(out panel.m_note, size: 38),
        Kit.MainButton("transfer.copy", out panel.m_copyButton),
        Kit.CloseButton(out panel.m_closeButton));
}
