/*
 * Answers questions about the months and days of the calendar from three sources: the months read
 * into the settings, the saves of solved levels, and the calendar's own storage. Two forms of key
 * are in play: files are found by "2026_5", while the saves are searched by "2026_05", with which
 * the ids of levels begin. The total of GetCompletedLevelsCount is worked out once and then kept
 * in the storage; the other counts are taken from the saves at each call.
 */
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Flow;

/// <summary>Knows the level of the day that the player chose, and counts what is solved.</summary>
public sealed class MonthlyLevelBundleProvider(
    MonthlyEventLevelsConfig config, User user, SaveLevelsController saveLevelsController, MonthlyStorageModel storageModel,
    MonthlyRemoteLevelsLoader levelsLoader, MonthlyDateTimeProvider dateTimeProvider, MonthlyMonths months)
{
    MonthlyStorage Storage => storageModel.Data;

    public string GetCurrentBundleId() => user.Data.LevelsData.CurrentLevelsBundle.Value;

    /// <summary>The day of the month.</summary>
    public int GetCurrentLevelNumber() => Storage.LastSelectedLevelIndex + 1;

    public LevelData? GetCurrentLevelData()
    {
        // Without a chosen month the first one that was read takes its place. The stored index
        // starts at -1, which the clamp turns into the first level; a month without levels gives
        // null.
        var bundle = Storage.LastSelectedBundleId == "" ? config.Bundles.FirstOrDefault() : config.FindBundle(Storage.LastSelectedBundleId);
        return bundle is { Levels: [_, ..] levels } ? levels[Math.Clamp(Storage.LastSelectedLevelIndex, 0, levels.Count - 1)] : null;
    }

    /// <summary>Null for a month that is not on the device.</summary>
    public MonthlyEventBundle? GetBundle(string bundleFileName) => config.FindBundleByFile(bundleFileName) ?? TryFillLoadedBundle(bundleFileName);

    /// <summary>
    /// Goes to the local directory without looking into the settings. GetBundle looks there first
    /// and comes here only when the month is missing.
    /// </summary>
    public MonthlyEventBundle? TryFillLoadedBundle(string bundleFileName) => levelsLoader.LoadBundleFromLocalDirectory(bundleFileName);

    /// <summary>Its English name; empty for a month that was not read.</summary>
    public string GetMonth(string bundleId) => config.FindBundle(bundleId)?.Month.ToString() ?? "";

    /// <summary>Also of a month that is not on the device.</summary>
    public int GetCompletedLevelsCountInBundle(string bundleFileName, DateTime bundleDate)
    {
        // A month that is saved as completed counts with all its levels, whether or not each has a
        // save of its own.
        if (config.FindBundleByFile(bundleFileName) is { } bundle)
            return bundle.Levels.Count(level => saveLevelsController.IsBundleCompleted(bundle.BundleId) || saveLevelsController.IsLevelCompleted(level.GetLevelId()));
        // Without the bundle only the saved ids are left to count. The two digits of the month
        // matter: "2026_1" would also match October to December, "2026_01" matches January alone.
        var prefix = bundleDate.ToLevelPrefix();
        return saveLevelsController.GetCompletedLevelsIdList().Count(id => id.StartsWith(prefix, StringComparison.Ordinal));
    }

    /// <summary>
    /// The id is built from the date, so the month need not be loaded: 3 May 2026 gives
    /// "2026_05_03".
    /// </summary>
    public bool IsDayCompleted(DateTime day) =>
        saveLevelsController.IsBundleCompleted(day.ToLevelPrefix()) || saveLevelsController.IsLevelCompleted($"{day.ToLevelPrefix()}_{day.Day:d2}");

    public int GetCompletedLevelsCount()
    {
        // Without meta data there are no months to go through. The stored number is returned and
        // the flag stays unset, so that the count is made once the data has arrived.
        if (Storage.AllCompletedLevelsInitialized || config.MonthlyEventMetaData is null) return Storage.AllCompletedLevelsCount;
        Storage.AllCompletedLevelsCount = GetMonthsSoFar().Sum(month => GetCompletedLevelsCountInBundle(month.ToFileKey(), month));
        Storage.AllCompletedLevelsInitialized = true;
        storageModel.Save();
        return Storage.AllCompletedLevelsCount;
    }

    /// <summary>The days up to today that are still open.</summary>
    public int GetUncompletedLevelsCount()
    {
        var today = dateTimeProvider.GetCurrentDateTime();
        return GetMonthsSoFar().Where(month => month <= today && !saveLevelsController.IsBundleCompleted(month.ToLevelPrefix())).Sum(month =>
        {
            // The current month counts only up to today. On 10 June, with 4 days solved in June
            // and 25 in May, the sum is 6 + 6 = 12. Solved days ahead of today could push a month
            // below zero, hence the Max.
            var days = month.IsSameMonth(today) ? today.Day : DateTime.DaysInMonth(month.Year, month.Month);
            return Math.Max(days - GetCompletedLevelsCountInBundle(month.ToFileKey(), month), 0);
        });
    }

    /// <summary>
    /// Gives 0 only when there is no level or its id is empty. The first call for a level stores 0
    /// and saves it, yet returns 1, as the attempt under way counts.
    /// </summary>
    public int GetAttemptsCount()
    {
        if (GetCurrentLevelData() is not { Id: not "" and var levelId }) return 0;
        var attempts = user.Data.LevelsData.Current.LevelAttemptsCount;
        if (attempts.TryAdd(levelId, 0)) user.Save();
        return Math.Max(attempts[levelId], 1);
    }

    public int GetRevivesCount() => GetCurrentLevelData() is { } level ? Storage.RevivesCountDictionary.GetValueOrDefault(level.GetLevelId()) : 0;

    /// <summary>
    /// A month without a stored time gives its first day, and no month at all gives the present
    /// time.
    /// </summary>
    public DateTime GetCompletedBundleTime(MonthlyEventBundle? bundle) =>
        bundle is null ? dateTimeProvider.Now : Storage.TryGetCompletedBundleDateTime(bundle.BundleId, out var time) ? time : bundle.FirstDay;

    IEnumerable<DateTime> GetMonthsSoFar() => months.Until(dateTimeProvider.GetCurrentDateTime());
}
