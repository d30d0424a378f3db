/*
 * Takes a code from the player and hands it to one of three paths, chosen by its prefix: a
 * progress transfer, promo levels or a gift. OnApplyCode locks the controls, awaits that path and
 * cleans up in one place, whatever the outcome. Each path returns true only when the code was
 * accepted, which closes the panel. Otherwise the controls come back, and the message, the note or
 * both say why.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>Takes a code of any kind, and tells them apart by how they begin. One that fails stays in the field.</summary>
public sealed class EnterPromoCodePanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal TextField m_field = null!;
    [Wired] internal Button m_applyButton = null!, m_pasteButton = null!, m_closeButton = null!;
    [Wired] internal PromoCodeMessagePopupWidget m_promoCodeMessagePopupWidget = null!;
    [Wired] internal Glyphora m_transferNote = null!;

    [Inject] PromoCodes PromoCodes { get; set; } = null!;
    [Inject] ProgressTransfer Transfer { get; set; } = null!;
    [Inject] RewardModuleController RewardModuleController { get; set; } = null!;
    [Inject] GetItemAnalyticsService GetItemAnalytics { get; set; } = null!;
    [Inject] PoolablePanelsPresenter PoolablePanels { get; set; } = null!;

    string Code => m_field.Text.Trim();
    /// <summary>
    /// Case matters here, while the prefix for levels is compared without regard to it. A transfer
    /// code typed in the wrong case is therefore treated as another kind.
    /// </summary>
    bool IsTransferCode => Code.StartsWith(ProgressTransfer.CodePrefix, StringComparison.Ordinal);

    public override void ShowPanel(bool showInstant)
    {
        m_closeButton.Clicked += () => InvokeHidePanel();
        m_pasteButton.Clicked += OnPasteCode;
        m_applyButton.Clicked += () => OnApplyCode().Forget();
        m_field.Submitted += m_applyButton.Click;
        m_field.Changed += _ => OnInputValueChanged();
        // Called once by hand, so that the button and the note fit the field's text before its
        // first change.
        OnInputValueChanged();
        m_field.Select();
        base.ShowPanel(showInstant);
        PromoCodes.SendPromoCodeEvent("", "open_promocode_popup");
    }

    void OnInputValueChanged()
    {
        (m_applyButton.IsInteractable, m_transferNote.Node.ActiveSelf) = (Code != "", IsTransferCode);
        m_transferNote.SetText(Terms.Translate("transfer.replaces"));
    }

    void OnPasteCode()
    {
        // Emptied first, so that the pasted text replaces what was there.
        m_field.Clear();
        m_field.Paste();
        m_field.Select();
    }

    /// <summary>Nothing can be pressed until the service has answered.</summary>
    async Task OnApplyCode()
    {
        // The code is read once, before the wait, so the request and the failure event speak of
        // the same text. The list of controls is kept to switch the same ones on again.
        var (code, controls) = (Code, Node.FindAllBelow<Selectable>());
        controls.ForEach(control => control.IsInteractable = false);
        UIManager.ShowPanel<LoadingPanel>();
        var (isApplied, canWrite) = (false, true);
        try
        {
            // The transfer prefix is checked first, then the one for levels; whatever is left is
            // tried as a gift.
            isApplied = await (IsTransferCode ? ApplyTransfer(code)
                : code.StartsWith(PromoCodes.LevelsPrefix, StringComparison.OrdinalIgnoreCase) ? ApplyLevels(code)
                : ApplyGift(code));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Set apart from a refused code: the code may be good, but the disk wouldn't take what
            // it brought.
            canWrite = false;
            Log.Write(new(LogSeverity.Warning, $"What a code brings can't be written: {e.Message}", e));
        }
        finally
        {
            // Being in the finally block, this also runs for exceptions that aren't caught above,
            // so the loading panel can't stay up and the controls can't stay locked.
            UIManager.HidePanel<LoadingPanel>();
            if (isApplied)
            {
                InvokeHidePanel();
            }
            else
            {
                PromoCodes.SendPromoCodeEvent(code, "fail");
                controls.ForEach(control => control.IsInteractable = true);
                if (canWrite) m_promoCodeMessagePopupWidget.Show();
                // A refused gift shows just the failure message, and a refused transfer shows the
                // message and this note. If writing failed, only the note is shown, with the other
                // text.
                m_transferNote.Node.ActiveSelf = IsTransferCode || !canWrite;
                // Mostly a transfer's code has yet to be brought here, and only this computer knows where to.
                m_transferNote.SetText(Terms.Translate(canWrite ? "transfer.missing" : "saving.failed", Folders.Persistent));
                m_field.Select();
            }
        }
    }

    async Task<bool> ApplyTransfer(string code)
    {
        // True means that the progress has been checked and put aside. The saves themselves are
        // replaced by ProgressTransfer.Execute at the next start.
        if (!await Transfer.Receive(code)) return false;
        UIManager.ShowPanel<TransferSuccessPanel>();
        return true;
    }

    async Task<bool> ApplyLevels(string code)
    {
        if (!await PromoCodes.ApplyPromoLevels(code)) return false;
        // An endless menu that is already open has to be refreshed to take account of the new
        // levels.
        if (PoolablePanels.IsPanelShown<EndlessMenuPanel>()) PoolablePanels.TryGetPanel<EndlessMenuPanel>()!.UpdatePanel(null);
        UIManager.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = Terms.Translate("Promo levels loaded! Let's get it!") });
        return true;
    }

    async Task<bool> ApplyGift(string code)
    {
        // Null stands for a refused code. The rewards are used here only for the analytics event;
        // CheckRewards is called without them.
        if (await PromoCodes.TakeGift(code) is not { } rewards) return false;
        RewardModuleController.CheckRewards();
        GetItemAnalytics.SendGetItemAnalyticsEvent(rewards, "free", "promocode", "");
        return true;
    }
}
