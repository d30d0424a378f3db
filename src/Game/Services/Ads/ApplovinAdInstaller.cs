/*
 * Puts the mediation service's manager in the place of whatever answered for IAds, and binds the
 * senders of revenue and impression events. It first completes one settings object with cooldowns
 * and app open conditions, which then serves as AbstractAdConfig.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Binds the mediation service's advertisements, and the books of what they earn.</summary>
public sealed class ApplovinAdInstaller : Installer
{
    public override void InstallBindings()
    {
        var config = GameSettings.Get<ApplovinAdConfig>();
        Container.BindSettings<ApplovinAdConfig>();
        Container.Bind<AbstractAdConfig>().From(config);
        // Each id may be in the list once, because AbstractAdManager.Initialize adds them with
        // Dictionary.Add, which throws on a duplicate.
        config.CooldownConfigs.AddRange(Cooldown<AdCooldownСonfig>(RewardedVideos.CooldownId, AdType.Reward), Cooldown<AppOpenCooldownConfig>("app_open", AdType.AppOpen));
        config.AppOpenAdsConditions.AddRange(Condition<AppOpenCanShowCondition>(), Condition<AppOpenAvailableCondition>(), Condition<CustomAppOpenNoAdsCondition>(),
            Condition<CustomAppOpenSessionAndLevelNumberCondition>());

        // Has to follow the installer that binds the simulator, or that binding would not be there
        // to remove.
        Container.Unbind<IAds>();
        Container.BindAll<ApplovinAdManager>();
        Container.Bind<IApplovinKeysProvider, DefaultApplovinKeysProvider>();
        Container.Bind<IProjectKeysProvider, ApplovinProjectKeysProvider>();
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
    /// The id becomes the key in the manager's table, and the type serves requests that name no id.
    /// </summary>
    static T Cooldown<T>(string id, AdType adType) where T : AbstractAdCooldownConfig, new()
    {
        var config = GameSettings.Get<T>();
        (config.Id, config.AdsType) = (id, adType);
        return config;
    }

    /// <summary>
    /// Binds the condition's settings as well as returning them for the list, and so needs the
    /// instance's container.
    /// </summary>
    T Condition<T>() where T : AbstractAppOpenCondition, new()
    {
        Container.BindSettings<T>();
        return GameSettings.Get<T>();
    }
}
