/*
 * Gathers what the flag rules can ask about a player into one dictionary. GetAttributes first
 * notes the first launch, then adds the device facts, and then lets one helper for each theme add
 * its figures. Those turn the analytics history into TimedValue arrays and cut windows from them
 * with AttributesProviderUtils. Gathering also writes: the first launch and the list of sign-up
 * days are saved in Model. A subclass can add to the result or change the form of the sign-up day.
 */
using System.Globalization;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using static Zarnock.Game.Services.AttributesProviderUtils;
using Attributes = System.Collections.Generic.Dictionary<string, object?>;

namespace Zarnock.Game.Services;

/// <summary>What the rules of the flags may ask about a player.</summary>
public interface IGrowthbookAttributesProvider
{
    /// <summary>Texts, numbers and truth values, gathered anew each time.</summary>
    Attributes GetAttributes();
}

/// <summary>The device, the country, and the player's history of sessions, videos and purchases.</summary>
public class GrowthbookAttributesProvider : IGrowthbookAttributesProvider
{
    [Inject] readonly GeoData m_geoData = null!;
    [Inject] readonly GrowthbookConfig m_config = null!;
    [Inject] readonly ICompletedLevelsCountProvider m_completedLevelsCountProvider = null!;
    [Inject] readonly AnalyticsModel m_analyticsModel = null!;
    [Inject] readonly ConversionData m_conversionData = null!;

    [Inject] protected GrowthbookDataModel Model { get; private set; } = null!;
    [Inject] protected GameTime Time { get; private set; } = null!;

    /// <summary>
    /// In UTC seconds since 1970, the unit of the history's times, so the two can be subtracted.
    /// </summary>
    protected long Now => Time.Clock.GetUtcNow().ToUnixTimeSeconds();

    AnalyticsData History => m_analyticsModel.Data;

    public virtual Attributes GetAttributes()
    {
        // Must run before the dictionary is built, which reads the version and time that it may
        // write.
        NoteFirstLaunch();
        var device = Device.Current;
        var attributes = new Attributes
        {
            ["id"] = device.Id,
            ["deviceId"] = device.Id,
            ["loggedIn"] = true,
            ["country"] = m_geoData.Country,
            ["app_version_first_launch"] = Model.Data.AppVersionFirstLaunch,
            ["install_dttm"] = Model.Data.InstallTime,
            ["app_version"] = device.AppVersion,
            ["platform"] = device.Platform switch
            {
                PlatformKind.Ios => "iOS",
                PlatformKind.Android => m_config.AmazonPlatform ? "AndroidAmazon" : "Android",
                _ => "Unknown",
            },
            ["player_level"] = m_completedLevelsCountProvider.GetCompletedLevelsCount().ToString(CultureInfo.InvariantCulture),
        };
        // Converted once, as revenue, LTV and payments share them.
        var (purchases, ads) = (Timed(History.InappPurchases), Timed(History.AdsRevenue));
        AddRevenue(attributes, purchases, ads);
        attributes.Add("media_source", m_conversionData.MediaSource);
        attributes.Add("campaign", m_conversionData.Campaign);
        attributes.Add("deep_link_value", m_conversionData.DeepLinkValue);
        SetSignUpAttribute(attributes);
        AddVideos(attributes);
        // Lifetime leaves out entries dated after today, which inapp_revenue keeps, so the totals
        // can differ. A half is rounded to the even digit: 1.125 becomes 1.12.
        attributes.Add("LTV", DecimalToString(purchases.Lifetime(Now).Sum() + ads.Lifetime(Now).Sum(), 2));
        AddPayments(attributes, purchases);
        AddSessions(attributes);
        AddCpm(attributes, "rw", History.RewardCPM);
        AddCpm(attributes, "inter", History.InterCPM);
        return attributes;
    }

    /// <summary>
    /// Uses the UTC date, so the day changes at the same moment for every player.
    /// </summary>
    protected virtual void SetSignUpAttribute(Attributes attributes) => AddSignUpDay(attributes, Time.UtcNow.ToString("dd.MM.yyyy", CultureInfo.InvariantCulture));

    /// <summary>Tells every day on which the attributes were gathered.</summary>
    protected void AddSignUpDay(Attributes attributes, string today)
    {
        // Dropping empty entries makes an empty list yield no days, so the first one is stored
        // without a leading comma.
        var days = Model.Data.SignUpList.Split(',', StringSplitOptions.RemoveEmptyEntries);
        if (!days.Contains(today))
        {
            // The list "3,5" becomes "3,5,7" on day 7. Gathering again on the same day changes and
            // saves nothing.
            Model.Data.SignUpList = string.Join(',', [.. days, today]);
            Model.Save();
        }
        attributes.Add("signUp", Model.Data.SignUpList);
    }

    void NoteFirstLaunch()
    {
        var data = Model.Data;
        // One that is yet to come was noted by a clock that was ahead.
        var isKnown = data.InstallTime != 0 && data.InstallTime <= Now;
        // With both facts in place nothing is written, so the usual call costs no save.
        if (isKnown && data.AppVersionFirstLaunch != "") return;
        // The time and the version are filled in separately: a time that is renewed leaves a known
        // version as it was.
        if (!isKnown) data.InstallTime = Now;
        if (data.AppVersionFirstLaunch == "") data.AppVersionFirstLaunch = Device.Current.AppVersion;
        Model.Save();
    }

    void AddRevenue(Attributes attributes, TimedValue[] purchases, TimedValue[] ads)
    {
        // The windows roll with the clock. Seven days are 604,800 seconds, and a purchase exactly
        // that old is already out.
        attributes.AddWindows("inapp_revenue_last_{0}", DaysList, days => DecimalToString(purchases.LastDays(Now, days).Sum()));
        // Counts go out as numbers, while amounts are texts.
        attributes.AddWindows("number_of_inapp_last_{0}", DaysList, days => purchases.LastDays(Now, days).Length);
        attributes.Add("inapp_revenue", DecimalToString(purchases.Sum()));
        // Comes from a running total, not from the dated history behind the windows below.
        attributes.Add("ads_revenue", DecimalToString(History.CumulativeRevenue));
        attributes.AddWindows("ads_revenue_last_{0}", DaysList, days => DecimalToString(ads.LastDays(Now, days).Sum()));
    }

    /// <summary>
    /// For the median over 3 days, a player with two active days of 4 and 2 videos gets 4, 2 and an
    /// added 0, so the result is 2. The cast cuts a half: 2.5 becomes 2.
    /// </summary>
    void AddVideos(Attributes attributes)
    {
        // Each video has the value 1, so a sum over a day is its number of videos.
        TimedValue[] videos = [.. History.RewardVideoWatches.Select(time => new TimedValue(time, 1))];
        attributes.Add("rv_views_sum_lt", videos.Lifetime(Now).Length);
        // Today is no active day yet, so its videos are missing here but count in the windows
        // below.
        attributes.AddWindows("rv_views_sum_active_days_last_{0}", [1, 3, 5, 7, 14, 30], days => videos.OnDays(ActiveDays(days)).Length);
        attributes.AddWindows("rv_views_sum_days_last_{0}", DaysList, days => videos.LastDays(Now, days).Length);
        // Days that the player doesn't have yet count as days without a video.
        attributes.AddWindows("rv_views_median_active_days_last_{0}", [3, 5, 7, 14, 30],
            days => (int)GetMedian(ActiveDays(days).Select(day => videos.OnDays(day).Sum()).Concat(new decimal[days]).Take(days)));
    }

    void AddPayments(Attributes attributes, TimedValue[] purchases)
    {
        Add("check_inapp_average", DaysListSmaller, entries => DecimalToString(entries.Average(), 2));
        Add("check_inapp_median", DaysListSmaller, entries => DecimalToString(entries.Median(), 2));
        Add("check_inapp_max", DaysListSmaller, entries => DecimalToString(entries.Largest(), 2));
        // Counts days with a payment, not payments: days 1, 4 and 10 give (10 - 1) / 2 = 4.5. With
        // fewer than two such days the result is 0.
        Add("interval_between_payments_average", [7, 14, 30], entries => DecimalToString(entries.AverageInterval(), 1));

        // Adds one figure over the whole history and one for each window, all by the same formula.
        void Add(string name, int[] daysList, Func<TimedValue[], string> value)
        {
            attributes.Add($"{name}_lt", value(purchases.Lifetime(Now)));
            attributes.AddWindows(name + "_last_{0}", daysList, days => value(purchases.LastDays(Now, days)));
        }
    }

    void AddSessions(Attributes attributes)
    {
        TimedValue[] sessions = [.. History.GameSessions.Select(session => new TimedValue(session.Key, session.Value))];
        // Counts the full days missed in between: 3 days since the last login give 2, while 1 or 0
        // give 0.
        attributes.Add("last_login_days_ago", Math.Max((Time.LocalNow - History.PrevLoginDay).Days - 1, 0));
        // The cast cuts the fraction, so 90.8 becomes 90. Without sessions it is 0.
        attributes.Add("session_duration_average_lt", (int)sessions.Lifetime(Now).Average());
        attributes.AddWindows("session_duration_average_last_{0}", [1, 3, 7, 14, 30], days => (int)sessions.LastDays(Now, days).Average());
        // Covers the last active calendar day before today, where the 1-day window above covers
        // the last 24 hours.
        attributes.AddWindows("session_duration_average_active_days_last_{0}", [1], days => (int)sessions.OnDays(ActiveDays(days)).Average());
        attributes.AddWindows("session_count_last_{0}", DaysListSmaller, days => sessions.LastDays(Now, days).Length);
    }

    void AddCpm(Attributes attributes, string kind, CpmData cpm)
    {
        var all = Timed(cpm.All);
        // A negative value is sent as 0.
        attributes.Add($"{kind}_ecpm_first", DecimalToString(Math.Max(cpm.First, 0)));
        attributes.Add($"{kind}_ecpm_last", DecimalToString(Math.Max(cpm.Last, 0)));
        // Each entry weighs the same in the average, which is rounded to 4 places.
        attributes.AddWindows(kind + "_ecpm_last_{0}d", DaysListSmaller, days => DecimalToString(all.LastDays(Now, days).Average(), 4));
    }

    /// <summary>
    /// Gives day numbers, not times, as OnDays expects them. There are fewer than count when the
    /// history is short.
    /// </summary>
    long[] ActiveDays(int count) => GetLastNActiveDays(History.ActiveDays, Now, count);

    /// <summary>
    /// The key is the time in seconds, so the history holds at most one entry for each second.
    /// </summary>
    static TimedValue[] Timed(Dictionary<long, decimal> history) => [.. history.Select(entry => new TimedValue(entry.Key, entry.Value))];
}
