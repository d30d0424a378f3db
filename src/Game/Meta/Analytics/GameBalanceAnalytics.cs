using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Features.Offers;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

/// <summary>Reports what the player owns each time the game is entered.</summary>
public sealed class GameBalanceAnalytics(IAnalytics analytics, HintStorageModel hintStorageModel, ISkipItsCounter skipIts) : IPreLoadInit
{
    public int Order => 1;

    public void PostLoadInit() =>
        analytics.CustomEvent("game_balance", new() { ["hints"] = hintStorageModel.Data.HintCount, ["skipits"] = skipIts.SkipItsCountReactive.CurrentValue });
}

/// <summary>Events that go to other services than their features say.</summary>
public sealed class AnalyticsTypeRemapperController(AnalyticsTypeRemapper analyticsTypeRemapper, InAppShopConfig inAppShopConfig) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit()
    {
        analyticsTypeRemapper.RemapEvent("inapp_purchase", inAppShopConfig.EnableSendInAppPurchaseInAf ? AnalyticsType.All : AnalyticsType.Default);
        analyticsTypeRemapper.RemapEvent("max_ad_impression", AnalyticsType.Default);
        analyticsTypeRemapper.RemapEvent("ad_impression_roas_value", AnalyticsType.UA);
        analyticsTypeRemapper.RemapEvent("ad_impression_click_max", AnalyticsType.Firebase);
    }
}
