using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Binds buying as such, without the game's catalogues.</summary>
public class InAppInstaller : Installer
{
    public override void InstallBindings()
    {
        BindManager();
        Container.BindSettings<InAppPurchaseConfig>();
        Container.Bind<PurchaseAnalytics>();
        Container.Unbind<INoAdsProcessor>();
        Container.BindAll<NoAdsProcessor>();
        Container.Bind<SubscriptionProcessor>();
        Container.Bind<ProductPurchaseProcessor>();
        Container.Bind<PurchaseDataModelMigration>();
        Container.Bind<CurrencyRatesData>();
        Container.Bind<CurrencyLoader>();
        Container.Bind<CurrencyLoaderBackground>();
        Container.Bind<RestorePurchasesService>();
        Container.Bind<IWaiter, IapInitWaiter>();
        if (GameSettings.Get<InAppPurchaseConfig>().m_bindSubscriptionWaiter) Container.Bind<IWaiter, SubscriptionOfferWaiter>();
        Container.Signals.Declare<NoAdsPurchasedSignal>(SignalRule.Optional);
    }

    protected virtual void BindManager()
    {
        Container.BindAll<InAppManager>();
        Container.Bind<InAppUIPresenter>();
    }
}

public sealed class CustomInAppInstaller : InAppInstaller
{
    public override void InstallBindings()
    {
        base.InstallBindings();
        Container.BindSettings<InAppProductsConfig>();
        Container.Bind<InAppProductsProvider>();
        Container.Bind<CustomNonConsumablePurchaseProcessor>();
        Container.Bind<CustomInAppNoAdsPurchaseProcessor>();
        Container.Bind<CustomInAppProductPurchaseProcessor>();
        Container.Bind<IWaiter, CustomInAppWaiter>();
        Container.Signals.Declare<ProductPurchasedSignal>(SignalRule.Optional);
        Container.Signals.Declare<ProductPurchaseEndedSignal>(SignalRule.Optional);
        Container.Signals.Declare<InAppPurchaseStatusChangedSignal>(SignalRule.Optional);
        Container.BindDebugPage<InAppDebugGameController>();
    }

    protected override void BindManager()
    {
        Container.Bind(typeof(CustomInAppManager), [typeof(InAppManager), typeof(IInAppDebug), typeof(ILateDisposable)]);
        Container.Bind<InAppUIPresenter, CustomInAppUIPresenter>();
    }
}

/// <summary>Claims the shop's lasting products before any other step gives them a processor.</summary>
sealed class CustomInAppWaiter(InAppManager inAppManager, InAppShopProvider shopProvider, CustomNonConsumablePurchaseProcessor processor) : AbstractWaiter
{
    public override int Order => -100;

    public override Task<bool> Execute(CancellationToken token)
    {
        inAppManager.AddPurchaseProcessor(processor, shopProvider.GetNonConsumableProducts());
        return Task.FromResult(true);
    }
}

/// <summary>Lets the menu open with prices and possessions known, but waits no longer than a few seconds for them.</summary>
sealed class IapInitWaiter(InAppManager inAppManager, InAppPurchaseConfig config, CurrencyLoader currencyLoader, CurrencyLoaderBackground backgroundLoader,
    PurchaseDataModelMigration migration, GameTime time) : AbstractWaiter
{
    public override int Order => -30;

    public override async Task<bool> Execute(CancellationToken token)
    {
        if (!await currencyLoader.LoadRates(token)) backgroundLoader.LoadRates().Forget();
        migration.Start();
        if (!inAppManager.IsActive) return true;

        string? failure = null;
        var deadline = time.Now + config.InitTimeoutSec;
        inAppManager.EventPurchasesInitializeFailed += OnFailed;
        try
        {
            inAppManager.Initialize();
            await Wait.Until(() => inAppManager.IsInitialized || failure is not null || time.Now >= deadline, token);
        }
        finally
        {
            inAppManager.EventPurchasesInitializeFailed -= OnFailed;
        }

        var logger = MetaLogger.Get(LogCategories.Iap);
        if (inAppManager.IsInitialized) logger.Log("IapInitWaiter -> OnPurchasesInitialized!");
        else if (failure is not null) logger.LogWarning($"IapInitWaiter -> OnPurchasesInitializeFailed, reason: {failure}!");
        else logger.LogWarning($"IapInitWaiter -> Init fail, timeout {config.InitTimeoutSec} sec was reached!");
        return true;

        void OnFailed(string reason) => failure = reason;
    }
}
