/*
 * Sets up advertisements in three layers and starts them. The order of the installers matters:
 * AdsCoreInstaller binds the simulator as IAds, ApplovinAdInstaller takes that binding away and
 * puts its manager there, and VelkAdsInstaller decorates the keys provider that
 * ApplovinAdInstaller has bound. While the game starts, ApplovinWaiter asks the shared
 * IAdsAllowedChecker and, if it agrees, sets the manager's SDK going.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Binds advertisements without a network: they are simulated until one is installed.</summary>
public sealed class AdsCoreInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AdsData>();
        Container.Bind<AdsSimulationConfig>();
        Container.Bind<IAds, AdsSimulator>();
        Container.Bind<IAdsStateChecker, AdsStateCheckerUi>();
        Container.Bind<VideoRewardsComparer>();
        // Leaves a checker that is already bound in place, so one that should win has to be bound
        // before this runs.
        if (!Container.Has<IAdsAllowedChecker>()) Container.Bind<IAdsAllowedChecker, DefaultAdsAllowedChecker>();
        Container.BindDebugPanel<AdsDebugPanel>();
    }
}

/// <summary>Binds the mediation service's advertisements, and the books of what they earn.</summary>
public sealed class ApplovinAdInstaller : Installer
{
    public override void InstallBindings()
    {
        var config = GameSettings.Get<ApplovinAdConfig>();
        Container.BindSettings<ApplovinAdConfig>();
        // Binds this very object, so whoever injects AbstractAdConfig sees the cooldowns added
        // below.
        Container.Bind<AbstractAdConfig>().From(config);
        // AbstractAdManager.Initialize copies this list into its table, so the entries have to be
        // here by then. Each id may occur once, because the copy uses Dictionary.Add, which throws
        // on a duplicate.
        config.CooldownConfigs.AddRange(Cooldown<AdCooldownСonfig>(RewardedVideos.CooldownId, AdType.Reward), Cooldown<AppOpenCooldownConfig>("app_open", AdType.AppOpen));
        config.AppOpenAdsConditions.AddRange(Condition<AppOpenCanShowCondition>(), Condition<AppOpenAvailableCondition>(), Condition<CustomAppOpenNoAdsCondition>(),
            Condition<AppOpenSessionCondition>(), Condition<CustomAppOpenSessionAndLevelNumberCondition>());

        // Frees IAds from an earlier binding, such as the simulator of AdsCoreInstaller, before
        // the manager is bound.
        Container.Unbind<IAds>();
        Container.BindAll<ApplovinAdManager>();
        Container.Bind<IApplovinKeysProvider, DefaultApplovinKeysProvider>();
        Container.Bind<IProjectKeysProvider, ApplovinProjectKeysProvider>();
        // An extension bound beforehand is kept; the dummy only fills the gap.
        if (!Container.Has<IApplovinExtension>()) Container.Bind<IApplovinExtension, ApplovinDummyExtension>();
        Container.Bind<IWaiter, ApplovinWaiter>();

        Container.BindSettings<AdValueActualEventConfig>();
        Container.BindSettings<AnalyticsEventFilterConfig>();
        Container.Bind<AdAnalytics>();
        Container.Bind<AdRevenueAccounting>();
        Container.Bind<MaxAdRevenueEventsSender>();
        Container.Bind<MaxAdImpressionEventsSender>();
        Container.Bind<MaxAdFirstImpressionsEventSender>();
        Container.Bind<RoasValueSender>();
        Container.BindDebugPanel<ApplovinDebugPanel>();
        Container.BindDebugPanel<ApplovinUAEventsDebugPanel>();
    }

    /// <summary>
    /// Writes the id and the type into the settings object itself. The manager files a cooldown
    /// under its id, and finds it by its type when a caller names no id.
    /// </summary>
    static T Cooldown<T>(string id, AdType adType) where T : AbstractAdCooldownConfig, new()
    {
        var config = GameSettings.Get<T>();
        (config.Id, config.AdsType) = (id, adType);
        return config;
    }

    /// <summary>
    /// Unlike Cooldown it can't be static, because it also binds the settings in this installer's
    /// container.
    /// </summary>
    T Condition<T>() where T : AbstractAppOpenCondition, new()
    {
        Container.BindSettings<T>();
        return GameSettings.Get<T>();
    }
}

/// <summary>Nobody waits for advertisements: they start beside the rest.</summary>
sealed class ApplovinWaiter(ApplovinAdManager adManager, IAdsAllowedChecker adsAllowedChecker, SignalBus signalBus) : AbstractWaiter
{
    /// <summary>
    /// Comes after DeviceBlacklistWaiter with its −50, because AreAdsAllowed depends on the device
    /// having been looked up.
    /// </summary>
    public override int Order => -44;

    public override Task<bool> Execute(CancellationToken token)
    {
        if (adsAllowedChecker.AreAdsAllowed)
        {
            // The task isn't awaited, so the signal below says that initialization was begun, and
            // not that the SDK is ready.
            adManager.InitializeSdk().Forget();
            signalBus.Fire(new AdsInitedSignal(adManager.AdSystemName));
        }
        // The same answer is given at once whether or not advertisements are allowed, so startup
        // isn't held up by the SDK.
        return Task.FromResult(true);
    }
}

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
        // Wraps the provider that ApplovinAdInstaller binds, so that installer has to run first.
        Container.Decorate<IApplovinKeysProvider, ApplovinKeysProviderDecorator>();

        Container.BindSettings<NoAdsRemoteConfig>();
        Container.BindInterfaces<NoAdsModule>();
        Container.Bind<NoAdsProvider>();
        Container.Bind<NoAdsAnalyticsProvider>();
        Container.Bind<NoAdsShowProcessorFactory>();
        Container.Bind<NoAdsOffer>();
        Container.Bind<TimedNoAdsPurchaseProcessor>();
        Container.Bind<IWaiter, NoAdsWaiter>();

        Container.Signals.Declare<AdsShowStatusChangedSignal>(SignalRule.Optional);
        Container.Signals.Declare<InterstitialShowedSignal>(SignalRule.Optional);
        Container.Signals.Declare<RewardedAdWatchedSignal>(SignalRule.Optional);
        Container.Signals.Declare<BannerStatusChangeSignal>(SignalRule.Optional);
        Container.Signals.Declare<NoAdsNeedShowSignal>(SignalRule.Optional);
        Container.BindDebugPage<AdsDebugGameController>();
        Container.BindDebugPanel<NoAdsDebug>();
    }
}
