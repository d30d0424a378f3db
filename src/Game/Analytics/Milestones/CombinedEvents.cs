/*
 * Sends a milestone to analytics once two counts, such as finished levels and watched videos, have
 * both reached a pair of values. After Init, signals for revenue, videos and interstitials, a
 * finished level and a new day all lead to Check, which goes over s_tables and hands each reached
 * pair to SendEvent. CombinedEventsModel keeps the names already sent, so a pair goes out once
 * however often Check runs. The segments have to be loaded before Init, or its first Check finds
 * no revenue segment. Once the first week is seen to be over, Check does nothing.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Services;

namespace Zarnock.Game.Analytics;

/// <summary>Milestones of the first week that join two counts: "levels50_rw30" are fifty levels and thirty videos.</summary>
sealed class CombinedEvents(AnalyticsModel analyticsModel, CombinedEventsModel eventsModel, CombinedEventsJSONLoader segments, GeoData geoData,
    ICompletedLevelsCountProvider completedLevels, IAnalytics analytics, SignalBus signalBus, GameTime time) : ILevelCompleteListener, IEverySecondTickable, IDisposable
{
    /// <summary>
    /// These words become part of the event names, which are also saved as sent, so changing one
    /// would let old milestones go out again under a new name.
    /// </summary>
    const string Levels = "levels", Videos = "rw", Inters = "inter", Days = "active", Segment = "revenuesegm";

    /// <summary>
    /// Has to stand above s_tables, because static fields are set in textual order and s_tables
    /// reads these.
    /// </summary>
    static readonly int[] s_levels = [40, 50, 60, 70, 80], s_videos = [40, 45, 50, 55, 60, 70, 80, 90], s_days = [6, 7];

    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>
    /// The first table pairs 30 videos only with 50 and 60 levels: s_levels[1..] gives 50 to 80,
    /// and the filter drops 30 above 60, so levels60_rw30 exists and levels70_rw30 does not.
    /// </summary>
    static readonly (string First, string Second, (int First, int Second)[] Values)[] s_tables =
    [
        (Levels, Videos, [.. from levels in s_levels[1..] from videos in s_videos.Prepend(30) where videos > 30 || levels <= 60 select (levels, videos)]),
        (Videos, Days, Each(s_videos, s_days)),
        (Videos, Inters, Each([10, 15], [15, 20, 25])),
        (Videos, Levels, Each([10, 15], [10, 15, 18, 20, 25])),
        (Levels, Days, Each(s_levels, s_days)),
        (Levels, Segment, Each(s_levels, RevenueSegment.All)),
        (Videos, Segment, Each(s_videos, RevenueSegment.All)),
    ];

    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.UACombinedEvents);
    /// <summary>
    /// m_isListening stays false until Init finds the week still open, which keeps EverySecondTick
    /// idle. The expiry is remembered in memory only.
    /// </summary>
    bool m_isListening, m_timeExpiredCache;

    AnalyticsData Data => analyticsModel.Data;

    /// <summary>Turning the clock back doesn't open the week again.</summary>
    bool TimeExpired => m_timeExpiredCache |= !analyticsModel.IsFirstWeek;

    public void Init()
    {
        if (TimeExpired)
        {
            m_logger.Log("time expired");
            return;
        }
        signalBus.Listen<CumulativeRevenueUpdate>(m_subscriptions, Check);
        signalBus.Listen<RewardVideoWatchedUpdate>(m_subscriptions, Check);
        signalBus.Listen<InterWatchedUpdate>(m_subscriptions, Check);
        m_isListening = true;
        // Today is counted first, so that the check after it already sees the new number of days.
        CalculateActiveDays();
        Check();
    }

    public void OnLevelComplete(int levelNumber) => Check();

    /// <summary>Notices midnight, also one that passed while the game was away.</summary>
    public void EverySecondTick()
    {
        if (m_isListening && CalculateActiveDays()) Check();
    }

    public void Dispose() => m_subscriptions.Clear();

    /// <summary>Sends every milestone that is reached and was not sent yet.</summary>
    public void Check()
    {
        if (TimeExpired) return;
        var (levels, segment) = (completedLevels.GetCompletedLevelsCount(), GetCurrentRevenueSegment());
        foreach (var (first, second, values) in s_tables)
            foreach (var value in values.Where(value => IsReached(first, value.First) && IsReached(second, value.Second)))
                SendEvent($"{first}{value.First}_{second}{value.Second}");

        // A null segment compares as false with every value, so no segment milestone is reached.
        // Segment 10 reaches 10, 15, 20, 25 and 50, but not 5.
        bool IsReached(string count, int value) => count switch
        {
            Levels => levels >= value,
            Videos => Data.RewardVideoWatchCount >= value,
            Inters => Data.IntersWatchCount >= value,
            Days => Data.ActiveDaysCount >= value,
            // Who is among the best five of a hundred is among the best ten, too.
            _ => segment <= value,
        };
    }

    void SendEvent(string name)
    {
        // The name is stored before the event goes out, so a repeated Check stops here.
        if (!eventsModel.TryAddSent(name)) return;
        m_logger.Log($"Combined event \"{name}\" sent");
        analytics.SendMilestone(name);
    }

    /// <summary>True when a new day was counted.</summary>
    bool CalculateActiveDays()
    {
        // A day equal to or earlier than the last counted one is ignored, so a clock turned back
        // adds nothing. A new save holds the default date, and its first call counts.
        if (Data.LastCountedDay >= time.LocalNow.Date) return false;
        (Data.LastCountedDay, Data.LastLaunch) = (time.LocalNow.Date, time.LocalNow);
        // The count goes up inside the log text, so removing this line would stop the counting.
        m_logger.Log($"Active days value is {++Data.ActiveDaysCount}");
        analyticsModel.Save();
        return true;
    }

    int? GetCurrentRevenueSegment()
    {
        if (string.IsNullOrEmpty(geoData.Country) || segments.Result.Count == 0) return null;
        // The first entry that fits wins. An entry without a country or platform never matches.
        var config = segments.Result.Find(segment => IsSame(segment.CountryCode, geoData.Country) && IsSame(segment.Platform, AnalyticsPlatform.Name));
        if (config is null) m_logger.LogWarning($"Can't find revenue segment for country {geoData.Country} and platform {AnalyticsPlatform.Name.ToLowerInvariant()}");
        return config?.SegmentOf(Data.CumulativeRevenue);

        static bool IsSame(string? a, string b) => string.Equals(a, b, StringComparison.OrdinalIgnoreCase);
    }

    static (int, int)[] Each(int[] firsts, int[] seconds) => [.. from second in seconds from first in firsts select (first, second)];
}
