/*
 * Counts the reasons to hold the combo's timer. Purchases, ads, pausing panels and pauses of the
 * host add one when they begin and take one away when they end, all through SetTimerFreeze.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Stops the time of a combo while anything keeps the player from the board. It goes on when the last reason has ended.</summary>
public sealed class ComboTimerListener(IComboModuleCore comboModuleCore, SignalBus signalBus, GameHost host) : IInitializable, IDisposable
{
    readonly CompositeDisposable m_signals = [];
    /// <summary>
    /// An ad over a pausing panel takes it through 1, 2, 1 and 0; a plain flag would let the timer
    /// run when the ad ends.
    /// </summary>
    int m_freezeCount;

    public void Initialize()
    {
        signalBus.Listen<InAppPurchaseStatusChangedSignal>(m_signals, OnPurchase);
        signalBus.Listen<AdsShowStatusChangedSignal>(m_signals, OnAds);
        signalBus.Listen<ShowPanelSignal>(m_signals, OnPanelShown);
        signalBus.Listen<HidePanelSignal>(m_signals, OnPanelHidden);
        // Not a signal of the bus, so m_signals doesn't cover it and Dispose removes it by itself.
        host.PauseChanged.Add(SetTimerFreeze);
    }

    public void Dispose()
    {
        m_signals.Clear();
        host.PauseChanged.Remove(SetTimerFreeze);
    }

    void OnPurchase(InAppPurchaseStatusChangedSignal signal) => SetTimerFreeze(signal.IsPurchaseActive);

    void OnAds(AdsShowStatusChangedSignal signal) => SetTimerFreeze(signal.IsAdsShowing);

    void OnPanelShown(ShowPanelSignal signal)
    {
        if (signal.Panel is IGameplayPauseElement) SetTimerFreeze(true);
    }

    void OnPanelHidden(HidePanelSignal signal)
    {
        if (signal.Panel is IGameplayPauseElement) SetTimerFreeze(false);
    }

    void SetTimerFreeze(bool freeze)
    {
        // Stays at 0 when an end comes without its beginning; at −1 the next reason would only
        // bring it to 0 and freeze nothing.
        m_freezeCount = Math.Max(m_freezeCount + (freeze ? 1 : -1), 0);
        comboModuleCore.Timer.SetFreezeTimerStatus(m_freezeCount > 0);
    }
}
