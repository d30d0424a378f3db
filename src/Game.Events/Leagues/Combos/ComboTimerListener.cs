using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Stops the time of a combo while anything keeps the player from the board. It goes on when the last reason has ended.</summary>
public sealed class ComboTimerListener(IComboModuleCore comboModuleCore, SignalBus signalBus, GameHost host) : IInitializable, IDisposable
{
    int m_freezeCount;

    public void Initialize()
    {
        signalBus.Subscribe<InAppPurchaseStatusChangedSignal>(OnPurchase);
        signalBus.Subscribe<AdsShowStatusChangedSignal>(OnAds);
        signalBus.Subscribe<ShowPanelSignal>(OnPanelShown);
        signalBus.Subscribe<HidePanelSignal>(OnPanelHidden);
        host.PauseChanged.Add(SetTimerFreeze);
    }

    public void Dispose()
    {
        signalBus.Unsubscribe<InAppPurchaseStatusChangedSignal>(OnPurchase);
        signalBus.Unsubscribe<AdsShowStatusChangedSignal>(OnAds);
        signalBus.Unsubscribe<ShowPanelSignal>(OnPanelShown);
        signalBus.Unsubscribe<HidePanelSignal>(OnPanelHidden);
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
        m_freezeCount = Math.Max(m_freezeCount + (freeze ? 1 : -1), 0);
        comboModuleCore.Timer.SetFreezeTimerStatus(m_freezeCount > 0);
    }
}
