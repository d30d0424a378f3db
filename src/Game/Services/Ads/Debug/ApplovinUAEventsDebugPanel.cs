/*
 * Drives the revenue reports with invented amounts, so that their thresholds can be reached
 * without watching advertisements. Most actions go through Feed, which draws an amount per event
 * and hands it to one of the injected senders. AddMaxAdRevenue goes through the accounting with
 * the amount and format chosen on the page, and AdRevenueAllAdTypesTest runs until a total is
 * passed instead of a count.
 */
using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Feeds made-up revenue to the sums that are reported now and then.</summary>
sealed class ApplovinUAEventsDebugPanel : BaseModuleDebug
{
    const string Events = "ApplovinUAEvents";

    [Inject] readonly AdRevenueAccounting m_accounting = null!;
    [Inject] readonly MaxAdRevenueEventsSender m_revenue = null!;
    [Inject] readonly MaxAdImpressionEventsSender m_impressions = null!;
    [Inject] readonly MaxAdFirstImpressionsEventSender m_firstImpressions = null!;

    public enum ApplovinUaEventsType
    {
        Inter = AdFormat.Interstitial,
        Rv = AdFormat.Rewarded,
        Banner = AdFormat.Banner,
    }

    [Category(Events)] public float AdRevenueValue { get; set; } = 0.01f;
    [Category(Events)] public int AdEventsCount { get; set; } = 1;
    [Category(Events)] public ApplovinUaEventsType AdType { get; set; }

    /// <summary>
    /// Feed serves as a mere counter here; its random amount is discarded in favour of
    /// AdRevenueValue.
    /// </summary>
    [Category(Events)] public void AddMaxAdRevenue() => Feed(AdEventsCount, _ => m_accounting.Aggregate((decimal)AdRevenueValue, (AdFormat)AdType));
    [Category(Events)] public void EventMaxAdNFirstImpressionsTest() => Feed(80, m_firstImpressions.AddEventFirstImpressions);
    [Category(Events)] public void EventMaxAdNFirstImpressionsWithBannerTest() => Feed(500, m_firstImpressions.AddEventFirstImpressionsWithBanner);
    [Category(Events)] public void MaxAdNImpressionsWithBannerTest() => Feed(500, m_impressions.AddMaxAdImpressionWithBannerEvent);

    [Category(Events)]
    public void AdRevenueAllAdTypesTest()
    {
        // The limit is tested before each event, so a sum of exactly 7 still sends one more.
        for (decimal sum = 0, revenue; sum <= 7; sum += revenue) m_revenue.AddMaxAdRevenueEvent(revenue = DrawRevenue());
    }

    static decimal DrawRevenue() => Math.Round((decimal)RandomSource.Shared.Range(0.001f, 0.05f), 5);

    static void Feed(int count, Action<decimal> add)
    {
        for (var i = 0; i < count; i++) add(DrawRevenue());
    }
}
