/*
 * Supplies a "qty" parameter for level events: the whole days between now and LastSelectedBundle,
 * or −1 outside the calendar's mode.
 */
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Tells with the events of a level how many days late it is played.</summary>
public sealed class MonthlyEventAnalyticsProvider(MonthlyStorageModel storageModel, LevelModeProvider levelModeProvider, MonthlyDateTimeProvider dateTimeProvider)
    : IAnalyticsEventParametersProvider
{
    /// <summary>
    /// Goes by the order of the enum, so a member placed between these two would get the parameter
    /// as well.
    /// </summary>
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        analyticsEvent is >= EAnalyticsEvent.StartLevel and <= EAnalyticsEvent.ExitLevel ? GetMonthlyQty() : null;

    /// <summary>
    /// Days drops the hours: 2 days and 15 hours give 2. Abs keeps real distances at 0 or more,
    /// apart from the −1.
    /// </summary>
    public Dictionary<string, object> GetMonthlyQty() => new()
    {
        ["qty"] = levelModeProvider.GetCurrentLevelMode() == ELevelMode.MonthlyEvent ? Math.Abs((dateTimeProvider.Now - storageModel.Data.LastSelectedBundle).Days) : -1,
    };
}
