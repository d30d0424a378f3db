using Zarnock.Engine.Composition;

namespace Zarnock.Game.Services;

/// <summary>Binds what all services may rely on, before their own installers run.</summary>
sealed class ServicesInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<INoAdsProcessor, DefaultNoAdsProcessor>();
        Container.BindInterfaces<ABTestService>();
        Container.Signals.Declare<AdsInitedSignal>(SignalRule.Optional);
        Container.Signals.Declare<InAppPurchaseStarted>(SignalRule.Optional);
        Container.Signals.Declare<InAppPurchaseFinished>(SignalRule.Optional);
        Container.Bind<GeoRequest.Factory>();
    }
}
