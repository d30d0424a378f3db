using Zarnock.Game.App;

namespace Zarnock.Game.Services;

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
