using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>A way of playing whose next levels are known.</summary>
public interface IOpenLevels
{
    /// <summary>Those that are on the device and may be played now. Some may have been solved.</summary>
    IEnumerable<BaseLevelData> GetOpenLevels();
}

/// <summary>Lists the levels that are on the device and still to be solved.</summary>
public sealed class AllAvailableLevelsListDataProvider(SaveLevelsController saveLevelsController, List<IOpenLevels> modes)
{
    public IEnumerable<BaseLevelData> CollectAllInCompletedLevelsDataList() =>
        modes.SelectMany(mode => mode.GetOpenLevels()).Where(level => !saveLevelsController.IsLevelCompleted(level.GetLevelId()));
}

public sealed class MonthlyOpenLevels(
    SaveLevelsController saveLevelsController, MonthlyEventLevelsConfig config, MonthlyEventAvailableProvider availableProvider, MonthlyDateTimeProvider time) : IOpenLevels
{
    public IEnumerable<BaseLevelData> GetOpenLevels()
    {
        if (!availableProvider.IsAvailable()) return [];
        var (language, today) = (LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage(), time.GetCurrentDateTime());
        return config.Bundles.Where(month => month.ContainsLanguage(language) && !saveLevelsController.IsBundleCompleted(month.BundleId))
            .SelectMany(month => month.Levels.Where((_, index) => month.FirstDay.AddDays(index) <= today));
    }
}

public sealed class EndlessOpenLevels(EndlessRemoteLevelsLoader loader) : IOpenLevels
{
    /// <summary>More of the device's levels are ahead, but a task is for today.</summary>
    const int LevelsOfAnEvening = 5;

    public IEnumerable<BaseLevelData> GetOpenLevels() => loader.GetLevelsAhead().Take(LevelsOfAnEvening);
}
