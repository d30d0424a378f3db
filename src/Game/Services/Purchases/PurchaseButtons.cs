using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Services;

/// <summary>Lets the button of its node buy the end of advertisements, and goes once that is bought.</summary>
public sealed class NoAdsButton : UiComponent
{
    [Inject] InAppPurchaseConfig Config { get; set; } = null!;
    [Inject] PurchasesDataModel Purchases { get; set; } = null!;
    [Inject] InAppManager InAppManager { get; set; } = null!;

    public void NoAdsPurchase(string placement = "lobby") => InAppManager.TryPurchaseProduct(Config.NoAdsProductInfo.AndroidId, placement).Forget();

    protected override void OnAwake() => GetComponent<Button>()!.Clicked += () => NoAdsPurchase();

    protected override void OnEnabled()
    {
        InAppManager.EventPurchasesUpdated += UpdateVisibility;
        UpdateVisibility();
    }

    protected override void OnDisabled() => InAppManager.EventPurchasesUpdated -= UpdateVisibility;

    void UpdateVisibility() => Node.ActiveSelf = InAppManager.IsActive && !Purchases.Data.NoAds;
}

/// <summary>Lets the button of its node bring back what the player has bought for good.</summary>
public sealed class RestorePurchasesButton : UiComponent
{
    [Inject] InAppManager InAppManager { get; set; } = null!;

    protected override void OnAwake() => GetComponent<Button>()!.Clicked += () => InAppManager.RestorePurchases(null, "settings_restore");

    protected override void OnEnabled() => Node.ActiveSelf = InAppManager.IsActive;
}
