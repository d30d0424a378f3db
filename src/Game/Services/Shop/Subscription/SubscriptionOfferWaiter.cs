/*
 * Decides while the game starts whether to offer the subscription, and remembers that it did.
 * Execute first asks the store, the settings and the purchases, then how long ago the offer was
 * last shown. If nothing stands in the way it stores the new state and waits for the panel. A
 * skipped offer and a finished one both return true.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Save;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public sealed class SubscriptionDataModel
{
    /// <summary>The offer was never shown.</summary>
    public bool FirstShow { get; set; } = true;

    /// <summary>UTC.</summary>
    [HappenedAt] public DateTime LastShowTime { get; set; }
    public bool FirstLaunch { get; set; } = true;
}

[StoredAs("Zarnock.Shop.SubscriptionData")]
public sealed class SubscriptionData : DataModel<SubscriptionDataModel>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>Offers the store's subscription while the game starts: with all its pages the first time, later only the last.</summary>
sealed class SubscriptionOfferWaiter(InAppManager inAppManager, InAppPurchaseConfig config, PurchasesDataModel purchases, SubscriptionData model, UIManager uiManager,
    GameTime time)
    : AbstractWaiter
{
    public override int Order => -29;

    public override async Task<bool> Execute(CancellationToken token)
    {
        // Read before the flag is overwritten below, because the panel needs the old value to
        // choose its first page.
        var isFirst = model.Data.FirstShow;
        if (!inAppManager.IsInitialized || !config.SubscriptionOfferEnabled || purchases.Data.HasSubscription) return true;
        // With a period of 24 hours, a showing 20 hours ago stops here and one 24 hours ago
        // passes.
        if (!isFirst && (time.UtcNow - model.Data.LastShowTime).TotalHours < config.SubscriptionOfferPeriodHours) return true;
        (model.Data.FirstShow, model.Data.LastShowTime) = (false, time.UtcNow);
        // Saved before the wait, so a game closed with the panel open still counts as a showing.
        model.Save();
        await uiManager.AskAtStart<SubscriptionPanel>(new SubscriptionPanelData { ShowInfoWindows = isFirst, ScreenPlacement = "game_open" }, token);
        return true;
    }
}
