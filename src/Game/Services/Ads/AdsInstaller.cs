/*
 * Binds IAds and the modules for interstitials, rewarded videos and banners, which AdsModule gets
 * through its constructor and hands on as one object.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Services;

public sealed class AdsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<IAds, Ads>();
        Container.Bind<IInterstitialAdsModule, InterstitialAdsModule>();
        Container.Bind<IRewardedAdsModule, RewardedAdsModule>();
        Container.Bind<IBannerAdsModule, BannerAdsModule>();
        Container.Bind<IAdsModule, AdsModule>();
        Container.Signals.Declare<AdsShowStatusChangedSignal>(SignalRule.Optional);
    }
}
