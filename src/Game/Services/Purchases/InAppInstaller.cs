/*
 * Registers what buying needs in the container: the manager with its presenter, the settings, the
 * analytics, the processors and the currency loaders. Two startup waiters are bound only when the
 * settings ask for them. A subclass can replace the manager through BindManager and keep the rest.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Binds buying as such, without the game's catalogues.</summary>
public class InAppInstaller : Installer
{
    public override void InstallBindings()
    {
        BindManager();
        Container.BindSettings<InAppPurchaseConfig>();
        Container.Bind<PurchaseAnalytics>();
        // An earlier binding of the interface has to go before NoAdsProcessor is bound, or the two
        // would stand side by side.
        Container.Unbind<INoAdsProcessor>();
        Container.BindAll<NoAdsProcessor>();
        Container.Bind<SubscriptionProcessor>();
        Container.Bind<ProductPurchaseProcessor>();
        Container.Bind<PurchaseDataModelMigration>();
        Container.Bind<CurrencyRatesData>();
        Container.Bind<CurrencyLoader>();
        Container.Bind<CurrencyLoaderBackground>();
        Container.Bind<RestorePurchasesService>();
        var config = GameSettings.Get<InAppPurchaseConfig>();
        if (config.m_bindInitWaiter) Container.Bind<IWaiter, IapInitWaiter>();
        if (config.m_bindSubscriptionWaiter) Container.Bind<IWaiter, SubscriptionOfferWaiter>();
        Container.Signals.Declare<NoAdsPurchasedSignal>(SignalRule.Optional);
    }

    /// <summary>
    /// An override has to provide both, as the manager has its presenter injected.
    /// </summary>
    protected virtual void BindManager()
    {
        Container.BindAll<InAppManager>();
        Container.Bind<InAppUIPresenter>();
    }
}
