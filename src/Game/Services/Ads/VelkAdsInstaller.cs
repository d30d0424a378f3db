/*
 * Registers what the game needs to show ads and to sell their absence. The first group holds the
 * banner, rewarded and interstitial modules with their data and analytics; the second holds the
 * no-ads offer with its configuration, purchase processor and waiter. The signals and debug views
 * of both follow.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Binds the game's own rules of when they come, and the offer to be rid of them.</summary>
public sealed class VelkAdsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AdsConfig>();
        Container.Bind<IAdsModule, AdsModule>();
        Container.BindAll<BannerAdsModule>();
        Container.BindAll<RewardedAdsModule>();
        Container.BindAll<InterstitialAdsModule>();
        Container.BindAll<AdModuleDataProvider>();
        Container.BindInterfaces<InterstitialAdModuleInitializer>();
        Container.BindInterfaces<InterstitialAdModuleAnalytics>();
        Container.BindInterfaces<AdsAnalyticsProvider>();
        Container.Bind<IInterstitialBehaviour, InterstitialBehaviourFactory>();
        // This wraps a keys provider instead of binding one. None is bound in this method, so the
        // binding has to come from elsewhere.
        Container.Decorate<IApplovinKeysProvider, ApplovinKeysProviderDecorator>();

        Container.BindSettings<NoAdsRemoteConfig>();
        Container.BindInterfaces<NoAdsModule>();
        Container.Bind<NoAdsProvider>();
        Container.Bind<NoAdsAnalyticsProvider>();
        Container.Bind<NoAdsShowProcessorFactory>();
        Container.Bind<NoAdsOffer>();
        Container.Bind<TimedNoAdsPurchaseProcessor>();
        Container.Bind<IWaiter, NoAdsWaiter>();

        // Each signal is declared here under the same rule; a new one for ads or the no-ads offer
        // belongs beside them.
        Container.Signals.Declare<AdsShowStatusChangedSignal>(SignalRule.Optional);
        Container.Signals.Declare<InterstitialShowedSignal>(SignalRule.Optional);
        Container.Signals.Declare<RewardedAdWatchedSignal>(SignalRule.Optional);
        Container.Signals.Declare<BannerStatusChangeSignal>(SignalRule.Optional);
        Container.Signals.Declare<NoAdsNeedShowSignal>(SignalRule.Optional);
        Container.BindDebugPage<AdsDebugGameController>();
        Container.BindDebugPanel<NoAdsDebug>();
    }
}
