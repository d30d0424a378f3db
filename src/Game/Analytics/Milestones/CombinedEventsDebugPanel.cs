/*
 * Shows the counts behind the combined milestones and lets a tester change them. Each setter goes
 * through Change, which ends in the real Check, so a raised value can send real milestones during
 * the first week. Lowering a value takes none back, as the sent names are kept elsewhere.
 */
using System.ComponentModel;
using System.Globalization;
using Zarnock.Engine.Assets;

namespace Zarnock.Game.Analytics;

sealed class CombinedEventsDebugPanel(CombinedEvents combinedEvents, AnalyticsModel model)
{
    const string Name = "Combined Events";

    [Category(Name)] public int HoursSinceFirstLaunch => (int)Math.Round(model.SinceFirstLaunch.TotalHours);
    /// <summary>
    /// Rounded, not cut off: after 6.6 days this shows 7 while IsFirstWeek is still true.
    /// </summary>
    [Category(Name)] public int DaysSinceFirstLaunch => (int)Math.Round(model.SinceFirstLaunch.TotalDays);

    [Category(Name), DisplayName("Levels DEBUG")]
    public int Levels
    {
        // Shows −1 when no value is stored under the key.
        get => Preferences.GetInt(CompletedLevelsCountProviderTest.Key, -1);
        // Goes to the preferences instead of AnalyticsData, so the argument is ignored, but the
        // check still runs.
        set => Change(_ => Preferences.SetInt(CompletedLevelsCountProviderTest.Key, value));
    }

    [Category(Name), DisplayName("RW Count")]
    public int Videos { get => model.Data.RewardVideoWatchCount; set => Change(data => data.RewardVideoWatchCount = value); }

    [Category(Name)]
    public int Inters { get => model.Data.IntersWatchCount; set => Change(data => data.IntersWatchCount = value); }

    /// <summary>
    /// Negative input becomes 0, since a plain cast to uint would wrap −1 to 4294967295.
    /// </summary>
    [Category(Name)]
    public int ActiveDays { get => (int)model.Data.ActiveDaysCount; set => Change(data => data.ActiveDaysCount = (uint)Math.Max(value, 0)); }

    [Category(Name)]
    public string Revenue
    {
        get => model.Data.CumulativeRevenue.ToString(CultureInfo.InvariantCulture);
        // Text that can't be parsed leaves the revenue as it was. The invariant culture takes the
        // point as the decimal sign and the comma as a group separator.
        set => Change(data => data.CumulativeRevenue = decimal.TryParse(value, CultureInfo.InvariantCulture, out var revenue) ? revenue : data.CumulativeRevenue);
    }

    void Change(Action<AnalyticsData> change)
    {
        change(model.Data);
        model.Save();
        combinedEvents.Check();
    }
}
