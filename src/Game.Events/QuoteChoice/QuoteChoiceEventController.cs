using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.QuoteChoice;

public static class QuoteChoiceConstants
{
    public const string LogFormat = "[QUOTE CHOICE]", EventName = "QuoteChoice";
    public const int EventPanelPriority = 90;

    /// <summary>As reports call them.</summary>
    public const string Placement = "pick_a_quote_event", Ink = "quote_charge", Reroll = "reroll", SkipTimer = "quote_charge_skip_timer";
}

/// <summary>Gives the player what a run begins with, and clears away what it leaves.</summary>
public sealed class QuoteChoiceEventController(
    QuoteChoiceDataProvider provider, QuoteChoiceStorageModel storage, QuoteChoiceInkRefillProcessor ink, QuoteChoiceContentLoader content,
    QuoteChoiceRemoveSavesProcessor saves, AnalyticsProvider analytics)
{
    public void StartEvent()
    {
        ink.SetInk(provider.GetMaxInkCount());
        if (provider.IsFreeRerollEnabled) ReportGift(QuoteChoiceConstants.Reroll, provider.GetRemoteData().FreeRerollCount);
        ReportGift(QuoteChoiceConstants.Ink, provider.GetMaxInkCount());

        void ReportGift(string item, int count) => analytics.SendGetItemEvent(item, item, "free", count, QuoteChoiceConstants.Placement, "");
    }

    /// <summary>Before the event is finished: that has the next run's content fetched.</summary>
    public void ClearEvent(bool releaseAddressableContent)
    {
        saves.ProcessRemoveSaves();
        content.ReleaseAllAssets(releaseAddressableContent);
        storage.ResetAllData();
        ink.ForceUpdateProgress();
    }
}
