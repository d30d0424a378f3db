/*
 * Listens to the game's signals and decides when the pass or its daily gift may appear.
 * PostLoadInit subscribes once for the module's life. A popup trigger can add the offer and the
 * gift to the queue, while entering a level sets up triggers that open the offer directly. Those
 * last for the level and are cleared when it is left, won or ended.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

/// <summary>Brings the offer, and a pass holder's daily gift, at the moments that the settings name.</summary>
sealed class VipSubscriptionOfferModule(VipSubscriptionOfferProvider provider, VipSubscriptionOfferConfig config, VipSubscriptionOfferAnalytics analytics,
    VipSubscriptionTriggerFactory triggerFactory, UIManager uiManager, SignalBus signalBus) : IPreLoadInit, ILateDisposable
{
    /// <summary>
    /// Clear disposes what a set holds but leaves the set usable, so m_triggers can be filled again
    /// for the next level. Dispose would end that.
    /// </summary>
    readonly CompositeDisposable m_signals = [], m_triggers = [];

    /// <summary>Who has come to play is not met by an offer.</summary>
    bool m_hasWon;

    public int Order => -100;

    bool CanShowOffer => provider.CanShowOffer && !uiManager.IsShow<VipSubscriptionOfferPanel>();

    public void PostLoadInit()
    {
        m_signals.Add(signalBus.Observe<PopupTriggerSignal>().Subscribe(OnPopupTriggered));
        m_signals.Add(signalBus.Observe<LevelEnterSignal>().Subscribe(OnLevelEnter));
        m_signals.Add(signalBus.Observe<LevelExitSignal>().Subscribe(_ => m_triggers.Clear()));
        m_signals.Add(signalBus.Observe<LevelCompletedSignal>().Subscribe(_ =>
        {
            m_hasWon = true;
            m_triggers.Clear();
        }));
        m_signals.Add(signalBus.Observe<LevelEndSignal>().Subscribe(_ => m_triggers.Clear()));
    }

    public void LateDispose()
    {
        m_signals.Clear();
        m_triggers.Clear();
    }

    void OnPopupTriggered(PopupTriggerSignal signal)
    {
        // The win is needed for this queued offer alone. The gift below and the triggers in a
        // level don't ask for it.
        if (m_hasWon && CanShowOffer && config.TriggerTypes.Contains(signal.TriggerType))
        {
            var trigger = VipSubscriptionOfferAnalytics.GetAnalyticsTrigger(signal.TriggerType);
            // The event is handed over as a callback and not sent here, because a popup in the
            // queue hasn't been seen yet.
            signal.AddPopupInfo(new(PopupCategoryType.VipSubscription, provider.Settings.PopupPriority, uiManager.GetGuidByPanelType<VipSubscriptionOfferPanel>(),
                new VipSubscriptionOfferPanelData(trigger), () => analytics.SenOfferShowPopupEvent("main", trigger)));
        }
        // Independent of the offer above, so one signal can be given both. The second check keeps
        // the gift out of the queue while its panel exists.
        if (provider.IsRewardAvailableForReceive && uiManager.TryGetPanel<VipSubscriptionOfferRewardPanel>() is null)
            signal.AddPopupInfo(new(PopupCategoryType.VipSubscription, PopupInfo.Always, uiManager.GetGuidByPanelType<VipSubscriptionOfferRewardPanel>()));
    }

    void OnLevelEnter(LevelEnterSignal signal)
    {
        // Comes before the check, so that triggers left from another level can't fire in one where
        // the offer isn't allowed.
        m_triggers.Clear();
        if (!provider.CanShowOnLevel(signal.LevelId)) return;
        // Settings without triggers give an empty loop. Each trigger has its own subscription and
        // passes on the placement to report.
        foreach (var data in provider.Settings.Triggers ?? []) m_triggers.Add(triggerFactory.Create(data).Subscribe(OnPopupInLevelTriggered));
    }

    void OnPopupInLevelTriggered(string placement)
    {
        // Asked again when the trigger fires, since the pass may have been bought or the panel
        // opened after the level began.
        if (!CanShowOffer) return;
        analytics.SenOfferShowPopupEvent("level", placement);
        uiManager.ShowPanel<VipSubscriptionOfferPanel>(new VipSubscriptionOfferPanelData(placement));
    }
}
