/*
 * Puts the question with two buttons and hands the answer to the callback in its data. Confirming
 * answers true, while cancelling just hides the panel and leaves the answer to HidePanel. This
 * relies on the data passing on the first answer and dropping a later one.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Duels;

/// <summary>Asks whether a duel is to be given up. The opponent waits for the answer.</summary>
public sealed class DuelTowersLevelExitPopupPanel : UiPanelAnimated<DuelTowersLevelExitPopupPanelData>, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_confirmButton = null!, m_cancelButton = null!;
    [Wired] internal Glyphora m_messageText = null!;

    [Inject] EnergyController Energy { get; set; } = null!;
    [Inject] AnalyticsProvider Analytics { get; set; } = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        // Giving up is called free only while the player has infinite life.
        m_messageText.SetText(Terms.Translate(Energy.IsInfinityLife ? "duel.give_up_free" : "duel.give_up_costs"));
        Subscribe(m_confirmButton.EventButtonClick, _ => OnConfirmed());
        Subscribe(m_cancelButton.EventButtonClick, _ => InvokeHidePanel());
    }

    /// <summary>Whoever closes it without an answer plays on.</summary>
    public override void HidePanel(bool hideInstant)
    {
        // After a confirmation this does nothing, as the answer is already given. In the other
        // cases it is the only answer the asker gets.
        Data?.FireResultAction(false);
        base.HidePanel(hideInstant);
    }

    void OnConfirmed()
    {
        Analytics.SendFailScreenUiEvent("give_up");
        // Must go out before the panel is hidden, or the false from HidePanel would be the first
        // answer and the duel would go on.
        Data?.FireResultAction(true);
        InvokeHidePanel();
    }
}
