/*
 * Prepares buying as one step of the start: currency rates first, then the migration of purchase
 * data, then the store. The store reports through IsInitialized or a failure event, and Execute
 * waits for either or for the deadline. Each of these outcomes is logged and returns true, so a
 * store that can't be reached doesn't stop the start.
 */
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Lets the menu open with prices and possessions known, but waits no longer than a few seconds for them.</summary>
sealed class IapInitWaiter(InAppManager inAppManager, InAppPurchaseConfig config, CurrencyLoader currencyLoader, CurrencyLoaderBackground backgroundLoader,
    PurchaseDataModelMigration migration, GameTime time) : AbstractWaiter
{
    public override int Order => -30;

    public override async Task<bool> Execute(CancellationToken token)
    {
        // When the rates don't come, loading goes on in the background and nobody waits for it.
        if (!await currencyLoader.LoadRates(token)) backgroundLoader.LoadRates().Forget();
        Log.Try(migration.Start);
        if (!inAppManager.IsActive) return true;

        string? failure = null;
        var deadline = time.Now + config.InitTimeoutSec;
        // Subscribed before Initialize, so that no failure is missed.
        inAppManager.EventPurchasesInitializeFailed += OnFailed;
        try
        {
            inAppManager.Initialize();
            // Passing the deadline ends just the waiting: the store goes on connecting and may
            // still become ready later.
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
