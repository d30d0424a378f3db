/*
 * Shows the panels for saving and loading progress by code: a menu, the panel that sends the
 * progress and displays its code, and the last one, whose button quits the game. The menu leads
 * either to the sending panel or to the panel where a code is entered. Each template builds the
 * nodes and fills the panel's button and text fields through out parameters. The panels subscribe
 * to those buttons in OnAwake or ShowPanel, so the fields have to be filled by then.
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

    /// <summary>
    /// Hides the menu and opens the chosen panel, through the WayBack on this node if there is one,
    /// otherwise directly through UIManager.
    /// </summary>
    void ChangeTo<T>() where T : AbstractUiPanel
    {
        InvokeHidePanel();
        if (Node.GetComponent<WayBack>() is { } wayBack) wayBack.ShowNext<T>(UIManager).Forget();
        else UIManager.ShowPanel<T>();
    }
}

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
        // Nothing waits for this task, so the panel appears while the progress is still being
        // sent. The part before the first await runs at once, so the placeholder and the disabled
        // copy button are set before the panel is shown.
        GenerateCode().Forget();
        base.ShowPanel(showInstant);
    }

    async Task GenerateCode()
    {
        (m_code.Text, m_copyButton.IsInteractable) = ("…", false);
        m_note.SetText(Terms.Translate("transfer.code_note", Folders.Persistent));
        var code = await Transfer.Send();
        // The panel may have been closed and destroyed while Send was running, and its labels must
        // not be touched then.
        if (IsDestroyed) return;
        (m_code.Text, m_copyButton.IsInteractable) = (code ?? "—", code is not null);
        // Null means there is no code: the label shows a dash, the copy button stays disabled, and
        // the note gives way to the failure text.
        if (code is null) m_note.SetText(Terms.Translate("transfer.not_sent"));
    }

    void OnCopyCode()
    {
        // The label is the only place that holds the code, and the button works only while a real
        // code stands there, so a placeholder is not copied.
        GameHost.Current.Platform.Clipboard.Text = m_code.Text;
        UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("common.copied") });
    }
}

/// <summary>The progress has arrived, and is there at the next start: there is no way on but out.</summary>
public sealed class TransferSuccessPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal Button m_okButton = null!;

    protected override void OnAwake() => m_okButton.Clicked += GameHost.Current.Quit;
}

sealed class ProgressTransferMenuPanelTemplate : Template<ProgressTransferMenuPanel>
{
    /// <summary>
    /// The note's label is discarded because its text stays as built, while the three buttons go to
    /// the panel, which listens to them.
    /// </summary>
    protected override Node Build(ProgressTransferMenuPanel panel) => Kit.BadgePopup(panel, Kit.Badge("share", Kit.Teal),
        Kit.Title("settings.progress"),
        Kit.Message(out _, "transfer.note"),
        Kit.MainButton("transfer.save", out panel.m_saveButton),
        Kit.PlainButton("transfer.load", out panel.m_loadButton),
        Kit.CloseButton(out panel.m_closeButton));
}

sealed class GetTransferPromocodePanelTemplate : Template<GetTransferPromocodePanel>
{
    /// <summary>
    /// The code and the note start without text, because GenerateCode writes both whenever the
    /// panel is shown.
    /// </summary>
    protected override Node Build(GetTransferPromocodePanel panel) => Kit.BadgePopup(panel, Kit.Badge("key", Kit.Teal),
        Kit.Title("codes.your_code"),
        Kit.Box(UiRect.Box(100, 170), Kit.Paper, 32, Kit.Text("", 40, out panel.m_code, FontWeight.SemiBold, rect: UiRect.Fill(left: 110, right: 110))),
        Kit.Message(out panel.m_note, size: 38),
        Kit.MainButton("transfer.copy", out panel.m_copyButton),
        Kit.CloseButton(out panel.m_closeButton));
}

sealed class TransferSuccessPanelTemplate : Template<TransferSuccessPanel>
{
    protected override Node Build(TransferSuccessPanel panel)
    {
        var root = Kit.BadgePopup(panel, Kit.Badge("check", Kit.Teal),
            Kit.Title("transfer.arrived"),
            Kit.Message(out _, "transfer.arrived_note"),
            Kit.MainButton("transfer.quit", out panel.m_okButton));
        panel.m_layerOrder = Kit.CoverOrder;
        return root;
    }
}
