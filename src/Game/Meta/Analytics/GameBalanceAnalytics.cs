using Zarnock.Engine;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Services;

namespace Zarnock.Game.Meta;

/// <summary>Reports what the player owns each time the game is entered.</summary>
[Unfinished("the tokens that save watching a video are always told as 0")]
public sealed class GameBalanceAnalytics(IAnalytics analytics, HintStorageModel hintStorageModel) : IPreLoadInit
{
    public int Order => 1;

    public void PostLoadInit() => analytics.CustomEvent("game_balance", new() { ["hints"] = hintStorageModel.Data.HintCount, ["skipits"] = 0 });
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
