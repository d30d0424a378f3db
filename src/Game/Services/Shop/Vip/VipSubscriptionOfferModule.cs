using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Services;

public sealed record VipSubscriptionOfferPurchasedSignal;

/// <summary>Brings the offer, and a pass holder's daily gift, at the moments that the settings name.</summary>
sealed class VipSubscriptionOfferModule(VipSubscriptionOfferProvider provider, VipSubscriptionOfferConfig config, VipSubscriptionOfferAnalytics analytics,
    VipSubscriptionTriggerFactory triggerFactory, UIManager uiManager, SignalBus signalBus) : IPreLoadInit, ILateDisposable
{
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
        if (m_hasWon && CanShowOffer && config.TriggerTypes.Contains(signal.TriggerType))
        {
            var trigger = VipSubscriptionOfferAnalytics.GetAnalyticsTrigger(signal.TriggerType);
            signal.AddPopupInfo(new(PopupCategoryType.VipSubscription, provider.Settings.PopupPriority, uiManager.GetGuidByPanelType<VipSubscriptionOfferPanel>(),
                new VipSubscriptionOfferPanelData(trigger), () => analytics.SenOfferShowPopupEvent("main", trigger)));
        }
        if (provider.IsRewardAvailableForReceive && uiManager.TryGetPanel<VipSubscriptionOfferRewardPanel>() is null)
            signal.AddPopupInfo(new(PopupCategoryType.VipSubscription, PopupInfo.Always, uiManager.GetGuidByPanelType<VipSubscriptionOfferRewardPanel>()));
    }

    void OnLevelEnter(LevelEnterSignal signal)
    {
        m_triggers.Clear();
        if (!provider.CanShowOnLevel(signal.LevelId)) return;
        foreach (var data in provider.Settings.Triggers ?? []) m_triggers.Add(triggerFactory.Create(data).Subscribe(OnPopupInLevelTriggered));
    }

    void OnPopupInLevelTriggered(string placement)
    {
        if (!CanShowOffer) return;
        analytics.SenOfferShowPopupEvent("level", placement);
        uiManager.ShowPanel<VipSubscriptionOfferPanel>(new VipSubscriptionOfferPanelData(placement));
    }
}

/// <summary>What all ways to the pass have in common.</summary>
sealed class VipSubscriptionOffer(VipSubscriptionOfferAnalytics analytics, UIManager uiManager, PopupStackManager popupStackManager, SignalBus signalBus)
{
    /// <summary>The player has asked for it.</summary>
    public void Open(string placement)
    {
        popupStackManager.RemovePopupFromStack(uiManager.GetGuidByPanelType<VipSubscriptionOfferPanel>());
        uiManager.ShowPanel<VipSubscriptionOfferPanel>(new VipSubscriptionOfferPanelData(placement));
        analytics.SendOfferPushEvent(placement);
        analytics.SenOfferShowPopupEvent(placement, "icon_tap");
    }

    /// <summary>The first gift follows at once.</summary>
    public void OnPurchased()
    {
        signalBus.Fire<VipSubscriptionOfferPurchasedSignal>();
        signalBus.Fire<ForceUpdatePopupQueueSignal>();
    }
}

/// <summary>A pass begins with its purchase, whatever was left of another.</summary>
sealed class VipSubscriptionPurchaseProcessor(VipSubscriptionOfferProvider provider, VipSubscriptionOfferStorageModel storageModel, TimeController timeController, SignalBus signalBus)
    : IPurchaseProcessor
{
    public bool IsRestorable => false;

    public void ProcessPurchase(StoreProduct product)
    {
        storageModel.Data.IsSubscriptiobBought = true;
        storageModel.Data.TimeToEnableAdsTimestamp = timeController.GetCurrentTimestamp() + provider.DaysDuration * (int)TimeSpan.SecondsPerDay;
        storageModel.Save();
        signalBus.Fire<NoAdsPurchasedSignal>();
    }
}

/// <summary>Has the store offer the pass.</summary>
sealed class VipSubscriptionOfferWaiter(VipSubscriptionOfferProvider provider, VipSubscriptionPurchaseProcessor processor, InAppPurchaseConfig purchaseConfig, InAppManager inAppManager)
    : AbstractWaiter
{
    public override int Order => -31;

    public override Task<bool> Execute(CancellationToken token)
    {
        if (provider.IsModuleEnabled)
        {
            var product = provider.GetShopProduct();
            purchaseConfig.AddProduct(product.ProductInfo);
            inAppManager.AddPurchaseProcessor(processor, product.ProductInfo);
        }
        return Task.FromResult(true);
    }
}

public sealed class VipSubscriptionOfferInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<VipSubscriptionOfferConfig>();
        Container.Signals.Declare<VipSubscriptionOfferPurchasedSignal>(SignalRule.Optional);
        Container.Bind<IWaiter, VipSubscriptionOfferWaiter>();
        Container.Bind<VipSubscriptionPurchaseProcessor>();
        Container.BindInterfaces<VipSubscriptionOfferModule>();
        Container.Bind<VipSubscriptionOfferProvider>();
        Container.Bind<VipSubscriptionOfferAnalytics>();
        Container.Bind<VipSubscriptionOffer>();
        Container.Bind<VipSubscriptionTriggerFactory>();
    }
}
