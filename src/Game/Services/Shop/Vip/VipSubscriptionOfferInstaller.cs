/*
 * Registers the pass's settings, purchase signal, services and start-up waiter with the container,
 * which then supplies them to each other's constructors and injected properties.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public sealed class VipSubscriptionOfferInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<VipSubscriptionOfferConfig>();
        Container.Signals.Declare<VipSubscriptionOfferPurchasedSignal>(SignalRule.Optional);
        Container.Bind<IWaiter, VipSubscriptionOfferWaiter>();
        Container.Bind<VipSubscriptionPurchaseProcessor>();
        // Bound by its interfaces, IPreLoadInit and ILateDisposable, through which its
        // subscriptions are made and dropped.
        Container.BindInterfaces<VipSubscriptionOfferModule>();
        Container.Bind<VipSubscriptionOfferProvider>();
        Container.Bind<VipSubscriptionOfferAnalytics>();
        Container.Bind<VipSubscriptionOffer>();
        Container.Bind<VipSubscriptionTriggerFactory>();
    }
}
